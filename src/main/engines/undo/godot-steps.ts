import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { writeFlushed } from '../../whole-file';
import { FileSandbox } from '../sandbox/file-sandbox';
import { putFile } from '../sandbox/put-file';
import { MAX_LEVELS, shortLabel } from './step';

/** What stood at a path before the Build first touched it; of a saved file there is a copy. */
type FirstState = 'saved' | 'dir' | 'absent';

export interface GodotStep {
  id: string;
  label: string;
  at: number;
  files: Map<string, FirstState>;
  /** Folders that the Build made. */
  dirs: Set<string>;
}

const UNDO_DIR = '.bvl-undo';
const README = `Vellumo "Undo last Build" steps (the last ${MAX_LEVELS}). Safe to delete.\n`;

/** Whether Undo has taken back all of a game. Whoever empties a folder by hand leaves steps, or nothing. */
export function isUndone(root: string): boolean {
  return (
    existsSync(join(root, UNDO_DIR)) && new GodotSteps(new FileSandbox(root)).list().length === 0
  );
}

/**
 * A game's undo steps on disk, in a hidden folder of the project. A game may come from another
 * player, its steps too: every path in there passes the sandbox, which follows no link.
 */
export class GodotSteps {
  constructor(private readonly sandbox: FileSandbox) {}

  /** Newest first; what cannot be read is no step. */
  list(): GodotStep[] {
    return this.ids()
      .flatMap((id) => this.read(id) ?? [])
      .sort((a, b) => b.at - a.at || (a.id < b.id ? 1 : -1));
  }

  /** Makes the step's folder, in which Godot imports nothing. */
  open(id: string): void {
    mkdirSync(this.path(id, 'files'), { recursive: true });
    const folder = this.path();
    for (const [name, text] of [
      ['.gdignore', ''],
      ['README.txt', README],
    ] as const) {
      const file = join(folder, name);
      if (!existsSync(file)) writeFileSync(file, text, { flag: 'wx' });
    }
  }

  write({ id, label, at, files, dirs }: GodotStep): void {
    const manifest = { id, label, at, files: Object.fromEntries(files), dirs: [...dirs] };
    putFile(this.path(id, 'manifest.json'), JSON.stringify(manifest));
  }

  /**
   * Keeps copies of files as they are now, by their paths in the game. A copy that is there already is the
   * older one and stays.
   */
  save(id: string, files: ReadonlyMap<string, string>): void {
    const copyPath = (path: string) => this.copyPath(id, path);
    const copies = function* () {
      for (const [path, file] of files) yield [copyPath(path), readFileSync(file)] as const;
    };
    writeFlushed(copies(), 'wx');
  }

  /** The saved copy; null when it has gone. */
  saved(id: string, path: string): Buffer | null {
    const copy = this.copyPath(id, path);
    return existsSync(copy) ? readFileSync(copy) : null;
  }

  /** Without its manifest a step is no longer listed, even when a locked copy stays behind. */
  drop(id: string): void {
    try {
      rmSync(this.path(id, 'manifest.json'), { force: true });
      rmSync(this.path(id), { recursive: true, force: true, maxRetries: 3 });
    } catch {
      // The next Build or the player clears it away.
    }
  }

  private ids(): string[] {
    try {
      return readdirSync(this.path()).filter((name) => /^u[a-z0-9]+$/.test(name));
    } catch {
      return [];
    }
  }

  private read(id: string): GodotStep | null {
    try {
      const { label, at, files, dirs, ...step } = JSON.parse(
        readFileSync(this.path(id, 'manifest.json'), 'utf8'),
      );
      if (step.id !== id || !files || typeof files !== 'object') return null;
      return {
        id,
        label: shortLabel(label),
        at: typeof at === 'number' ? at : 0,
        files: new Map(Object.entries(files as Record<string, FirstState>)),
        dirs: new Set(Array.isArray(dirs) ? dirs : []),
      };
    } catch {
      return null;
    }
  }

  private path(...parts: string[]): string {
    return this.sandbox.resolve([UNDO_DIR, ...parts].join('/'));
  }

  /** Copies lie as deep as the files themselves, so their folder counts as a project of its own. */
  private copyPath(id: string, path: string): string {
    return new FileSandbox(this.path(id, 'files')).resolve(path);
  }
}
