import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { cut } from '../../common/cut';
import { type GameVersion, ID_RE, type RestoreReply } from '../../common/games/my-games';
import { isRecord } from '../../common/record';
import {
  folderTrouble,
  gameTexts,
  hasOthers,
  isAlwaysKept,
  isGameFolder,
  isPlayable,
} from '../engines';
import { writeWhole } from '../whole-file';
import { putTexts } from './put-texts';

export const MAX_VERSIONS = 10;
export const V_RE = /^v[0-9a-z]{6,16}$/;

interface VersionsOptions {
  /** Holds a folder for each game. It lies outside the games, where no tool of the AI reaches. */
  dir: string;
  now(): number;
  /** Gives a game whose texts came back what these count on and no version keeps. */
  complete?(root: string): void;
}

/** A kept state: the game's own texts, without its models and pictures. */
interface VersionFile {
  at: number;
  label: string;
  /** SHA-1 of `files`. */
  sig: string;
  files: Record<string, string>;
  /** Texts of the game that could not be kept; a restore leaves them alone. */
  left?: string[];
  /** Whoever kept it knew of all texts, and not only of those that are always kept. */
  all?: boolean;
}

const LABEL_MAX = 80;
const BEFORE_RESTORE = 'Before restoring an earlier version';
const GONE = { ok: false, text: 'That version is not there any more.' } as const;

/** The earlier states of the games on this computer, at most ten of each. */
export class Versions {
  constructor(private readonly options: VersionsOptions) {}

  /** Newest first. */
  versions(id: string): GameVersion[] {
    return this.names(id)
      .flatMap((v) => {
        const version = this.read(id, v);
        if (!version) return [];
        const { at, label, files } = version;
        return [{ v, at: at || 0, label: label || 'Build', files: Object.keys(files).length }];
      })
      .sort((a, b) => b.at - a.at || (a.v < b.v ? 1 : -1));
  }

  /** The texts of each. */
  texts(id: string): VersionFile['files'][] {
    return this.names(id).map((v) => this.read(id, v)?.files ?? {});
  }

  /**
   * Keeps the game as it lies in its folder. Answers the version that holds this state, which may
   * stand there already; null when there is no game yet.
   */
  snapshot(id: string, root: string, label: string): string | null {
    if (!ID_RE.test(id) || !isGameFolder(root)) return null;
    const { files, left } = gameTexts(root);
    return this.keep(id, { files, left }, label);
  }

  /** The same for a state that lies in no folder, such as the account's. */
  keep(
    id: string,
    { files, left }: Pick<VersionFile, 'files' | 'left'>,
    label: string,
    spared?: string,
  ): string | null {
    if (!ID_RE.test(id) || !isPlayable(files)) return null;
    const names = this.names(id);
    const newest = names[0] ? this.read(id, names[0]) : null;
    const sig = digest(JSON.stringify(files));
    if (newest?.sig === sig && String(newest.left ?? []) === String(left ?? [])) return names[0]!;

    // Never older than the newest, whatever the clock says: the oldest is the next to go.
    const at = Math.max(this.options.now(), names[0] ? timeOf(names[0]) + 1 : 0);
    const v = `v${at.toString(36)}${(names.length % 36).toString(36)}`;
    const all = left !== undefined || hasOthers(files);
    const version: VersionFile = { at, label: cleanLabel(label), sig, files, left, all };
    writeWhole(this.file(id, v), JSON.stringify(version));
    this.prune(id, spared);
    return v;
  }

  /** `begins` is called when the state of now is kept, and right before it changes. */
  restore(id: string, v: string, root: string | null, begins?: () => void): RestoreReply {
    return this.putBack(id, v, root, { begins });
  }

  /** Ends a restore that was cut off after it had begun: the state from before it is kept already. */
  finishRestore(id: string, v: string, root: string | null): RestoreReply {
    return this.putBack(id, v, root, { isBegun: true });
  }

  private putBack(
    id: string,
    v: string,
    root: string | null,
    { begins, isBegun = false }: { begins?: () => void; isBegun?: boolean },
  ): RestoreReply {
    if (!ID_RE.test(id) || !V_RE.test(v)) return GONE;
    if (!root) return { ok: false, text: 'The game folder is not on this PC.' };
    const version = this.read(id, v);
    if (!version) return GONE;
    if (!isPlayable(version.files)) {
      return { ok: false, text: 'That version is damaged, so nothing was changed.' };
    }
    try {
      const now = gameTexts(root);
      if (!isBegun) this.keep(id, now, BEFORE_RESTORE, v);
      putTexts(root, {
        now: now.files,
        next: version.files,
        removes: (path) => !version.left?.includes(path) && (version.all || isAlwaysKept(path)),
        label: isBegun ? null : `Restored: ${version.label || 'Build'}`,
        begins,
      });
      this.options.complete?.(root);
    } catch (error) {
      return { ok: false, text: `Could not restore that version: ${folderTrouble(error)}` };
    }
    this.prune(id);
    const { at, label } = version;
    const when = new Date(at).toLocaleString();
    const text = `Restored the version from ${when}. It is still the same game in My games.`;
    return { ok: true, at, label, text };
  }

  /** The oldest go; `spared` stays until its state lies in the game's folder. */
  private prune(id: string, spared?: string): void {
    for (const v of this.names(id).slice(MAX_VERSIONS)) {
      if (v === spared) continue;
      try {
        rmSync(this.file(id, v), { force: true });
      } catch {
        // It is open elsewhere; the next version tries again.
      }
    }
  }

  /** The names tell the time, so the newest is first without a look into the files. */
  private names(id: string): string[] {
    if (!ID_RE.test(id)) return [];
    try {
      return readdirSync(join(this.options.dir, id))
        .flatMap((name) => /^(v[0-9a-z]+)\.json$/.exec(name)?.[1] ?? [])
        .sort((a, b) => b.length - a.length || (a < b ? 1 : -1));
    } catch {
      return [];
    }
  }

  private read(id: string, v: string): VersionFile | null {
    try {
      const version: unknown = JSON.parse(readFileSync(this.file(id, v), 'utf8'));
      return isRecord(version) && isRecord(version.files) ? (version as never) : null;
    } catch {
      return null;
    }
  }

  private file(id: string, v: string): string {
    return join(this.options.dir, id, `${v}.json`);
  }
}

export function digest(text: string): string {
  return createHash('sha1').update(text).digest('hex');
}

function timeOf(v: string): number {
  return Number.parseInt(v.slice(1, -1), 36) || 0;
}

function cleanLabel(label: string): string {
  return cut(label.replace(/\s+/g, ' ').trim(), LABEL_MAX) || 'Build';
}
