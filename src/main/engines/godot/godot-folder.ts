import { createHmac, randomBytes } from 'node:crypto';
import { lstatSync, mkdirSync, readFileSync, realpathSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';

const FOLDER = '.godot';
const MARK = 'bvl_here';
/** The native libraries that Godot loads with the game. */
const LIBRARIES = 'extension_list.cfg';
const KEY_BYTES = 32;

/**
 * Godot trusts what it finds in its own folder of a game: imported scenes, lists of classes and of
 * native libraries. So a folder that came with the game goes before Godot starts there; it makes
 * another one. A mark that only this computer can make tells them apart.
 */
export class GodotFolders {
  private key: Buffer | null = null;

  /** Without a file for its key, each run of the application knows only its own folders. */
  constructor(private readonly keyFile?: string) {}

  /** Whether Godot was started in this game on this computer. */
  isOwn(root: string): boolean {
    try {
      const folder = join(root, FOLDER);
      return (
        lstatSync(folder).isDirectory() &&
        readFileSync(join(folder, MARK), 'utf8') === this.markOf(root) &&
        librariesOf(folder).every((path) => /^res:\/\/(?!\.)(?!.*\.\.).*\.gdextension$/i.test(path))
      );
    } catch {
      return false;
    }
  }

  /** Leaves only a folder that may be trusted. Fails when another one cannot be removed. */
  claim(root: string): void {
    if (this.isOwn(root)) return;
    const folder = join(root, FOLDER);
    rmSync(folder, { recursive: true, force: true, maxRetries: 3 });
    mkdirSync(folder);
    writeFileSync(join(folder, '.gdignore'), '');
    writeFileSync(join(folder, MARK), this.markOf(root));
  }

  /** Of no use in another folder, should a game carry it away. */
  private markOf(root: string): string {
    this.key ??= this.keyFile ? keyIn(this.keyFile) : randomBytes(KEY_BYTES);
    return createHmac('sha256', this.key).update(realpathSync.native(root)).digest('hex');
  }
}

function keyIn(file: string): Buffer {
  try {
    const key = readFileSync(file);
    if (key.length === KEY_BYTES) return key;
  } catch {
    // There is none yet.
  }
  const key = randomBytes(KEY_BYTES);
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, key, { mode: 0o600 });
  return key;
}

function librariesOf(folder: string): string[] {
  const list = join(folder, LIBRARIES);
  if (!lstatSync(list, { throwIfNoEntry: false })) return [];
  return readFileSync(list, 'utf8')
    .split(/\r?\n/)
    .filter((line) => line.trim() !== '');
}
