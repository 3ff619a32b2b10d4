import { closeSync, mkdirSync, openSync, readSync, rmSync, statfsSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { LIMITS } from '../../../common/games/publishing';
import { TEMPLATE } from '../../../common/games/web-engine';
import { DISK_FULL } from '../../../common/message-of';
import { type GodotRunner, hasProject } from '../../engines';
import { PRESET_NAME, withPreset } from './export-presets';
import { PublishError } from './publish-error';
import type { OnProgress } from './template';

export interface ExportOptions {
  runner: Pick<GodotRunner, 'precheck' | 'importChanges' | 'run'>;
  root: string;
  templateZip: string;
  outDir: string;
  onProgress: OnProgress;
}

/** What a pack's header takes up to the numbers of the Godot that made it. */
const HEADER_BYTES = 16;
/** Godot's last word when something could not be written. Half a pack may lie there then. */
const FAILED = /Project export for preset .* failed/;
/** With less room than this, a file that does not fit is the reason. */
const LEAST_ROOM = 1_000_000;
const ERROR_LINES = 3;
const ERROR_LENGTH = 300;

/** Packs a project as a web game; answers the one file that makes it this game. */
export async function exportGodot(options: ExportOptions): Promise<{ file: string; size: number }> {
  const { runner, root, templateZip, outDir, onProgress } = options;
  const refusal = await runner.precheck(root);
  if (refusal) {
    const text = hasProject(root)
      ? refusal.replace(/Remove that code.*$/s, 'Remove that code and try again.')
      : 'There is no game to publish yet. Build a game first!';
    throw new PublishError('precheck', text);
  }

  rmSync(outDir, { recursive: true, force: true });
  mkdirSync(outDir, { recursive: true });
  onProgress({ phase: 'import' });
  const imported = await runner.importChanges(root);
  if (imported?.notInstalled) throw noGodot(imported.message);

  const page = join(outDir, 'index.html');
  const exported = await withPreset(root, templateZip, () => {
    onProgress({ phase: 'export' });
    return runner.run(['--headless', '--path', root, '--export-release', PRESET_NAME, page], {
      cwd: root,
      timeoutMs: LIMITS.exportMs,
    });
  });
  if (exported.notInstalled) throw noGodot(exported.message);
  if (exported.timedOut) {
    throw new PublishError('export', 'Packing the game took too long and was stopped.');
  }
  const file = join(outDir, 'index.pck');
  const size = statSync(file, { throwIfNoEntry: false })?.size ?? 0;
  if (size < HEADER_BYTES || FAILED.test(exported.out)) {
    const { bavail, bsize } = statfsSync(outDir);
    if (bavail * bsize < LEAST_ROOM) throw new PublishError('export', DISK_FULL);
    const errors = exported.out.split(/\r?\n/).filter((line) => line.includes('ERROR'));
    const why = errors.slice(0, ERROR_LINES).join(' ').slice(0, ERROR_LENGTH);
    const text = 'Godot could not pack the game for the web.';
    throw new PublishError('export', why ? `${text} ${why}` : text);
  }
  refuseNewer(file);
  return { file, size };
}

/** The engine that plays the game opens no pack of a newer Godot: everybody would see a black page. */
function refuseNewer(pack: string): void {
  const header = Buffer.alloc(HEADER_BYTES);
  const file = openSync(pack, 'r');
  readSync(file, header, 0, HEADER_BYTES, 0);
  closeSync(file);
  const [major, minor] = [header.readUInt32LE(8), header.readUInt32LE(12)];
  const { godot } = TEMPLATE;
  if (major < godot.major || (major === godot.major && minor <= godot.minor)) return;
  throw new PublishError(
    'export',
    `Your Godot (${major}.${minor}) is newer than the one that plays games on the web (${godot.major}.${godot.minor}), so nobody could play this game. Choose Godot ${godot.major}.${godot.minor} in Settings and publish again.`,
  );
}

function noGodot(message = 'Godot is not installed yet.'): PublishError {
  return new PublishError('no_godot', message);
}
