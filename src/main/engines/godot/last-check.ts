import { createHash, randomUUID } from 'node:crypto';
import { lstat, readdir } from 'node:fs/promises';
import { join } from 'node:path';
import type { GodotRunResult } from '../../../common/godot-run';
import { BY_GODOT } from './import-mark';
import { CLOSED_GAME } from './reports';

/** How each file of a game is, by its path. Whoever writes one changes that, whatever they write. */
type Files = [path: string, state: string][];

/**
 * Spares a check right after another one: the AI has often just made the one that follows each Build.
 * Only a game without mistakes is taken as known; whoever looks for one once more means it.
 */
export class LastCheck {
  private sound: { key: string; report: GodotRunResult } | null = null;

  /** `program`: the Godot that checks. */
  async orCheck(
    root: string,
    program: string,
    check: () => Promise<GodotRunResult>,
  ): Promise<GodotRunResult> {
    const keyOf = (files: Files) => digestOf([program, root, ...files.flat()]);
    const before = await filesOf(root);
    if (this.sound?.key === keyOf(before)) return this.sound.report;
    this.sound = null;
    const report = await check();
    const after = await filesOf(root);
    // What others changed meanwhile, Godot may have missed.
    const isSame = keyOf(before.filter(notByGodot)) === keyOf(after.filter(notByGodot));
    if (report.ok && isSame && !report.text.includes(CLOSED_GAME)) {
      this.sound = { key: keyOf(after), report };
    }
    return report;
  }
}

function digestOf(parts: string[]): string {
  return createHash('sha1').update(parts.join('\n')).digest('hex');
}

function notByGodot([path]: Files[number]): boolean {
  return !BY_GODOT.test(path);
}

/** Folders that begin with a dot are none of the game's, for Godot neither. */
async function filesOf(root: string, folder = ''): Promise<Files> {
  const entries = await readdir(join(root, folder), { withFileTypes: true }).catch(() => []);
  entries.sort((a, b) => (a.name < b.name ? -1 : 1));
  const found = await Promise.all(
    entries.map(async (entry): Promise<Files> => {
      const path = folder + entry.name;
      if (entry.isDirectory()) return entry.name.startsWith('.') ? [] : filesOf(root, `${path}/`);
      return [[path, await stateOf(join(root, path))]];
    }),
  );
  return found.flat();
}

async function stateOf(file: string): Promise<string> {
  const info = await lstat(file, { bigint: true }).catch(() => null);
  // What lies behind a link changes unseen.
  if (!info?.isFile()) return randomUUID();
  // Programs can set the time of a change back, but not that of this very act.
  return [info.ino, info.size, info.mtimeNs, info.ctimeNs].join(' ');
}
