import { lstatSync, mkdirSync, readFileSync, rmdirSync, rmSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { appFile } from '../../app-files';

/** The application's hidden folder in a project. The game's memory lives there too, and stays. */
export const BVL_DIR = '.bvl';
export const HELPER_SCENE = 'res://.bvl/bvl_run.tscn';

const FILES = ['bvl_inspector.gd', 'bvl_run.tscn', 'README.txt'];
/** Beside a file, these make Godot load another one in its place. */
const DETOURS = ['.remap', '.import'];
const MADE_BY_GODOT = ['bvl_inspector.gd.uid', 'bvl_run.tscn.uid'];

/**
 * Puts the test helper into projects for as long as somebody there needs it. A run that was replaced
 * ends while the newer one is under way, so only the last user takes the helper away.
 *
 * All files are written and removed in one go: nobody can come in between.
 */
export class TestHelper {
  private readonly users = new Map<string, number>();

  async with<T>(root: string, work: () => Promise<T>): Promise<T> {
    const project = resolve(root);
    writeHelper(join(project, BVL_DIR));
    this.users.set(project, (this.users.get(project) ?? 0) + 1);
    try {
      return await work();
    } finally {
      const left = this.users.get(project)! - 1;
      if (left > 0) {
        this.users.set(project, left);
      } else {
        this.users.delete(project);
        removeHelper(join(project, BVL_DIR));
      }
    }
  }
}

function writeHelper(folder: string): void {
  mkdirSync(folder, { recursive: true });
  // The folder came with the game: a link there could lead anywhere on the computer.
  if (!lstatSync(folder).isDirectory()) throw new Error(`The ${BVL_DIR} folder is a link.`);
  for (const name of FILES) {
    const file = join(folder, name);
    for (const ending of ['', ...DETOURS]) {
      rmSync(file + ending, { recursive: true, force: true });
    }
    writeFileSync(file, readFileSync(appFile('resources', 'godot', 'inspector', name)), {
      flag: 'wx',
    });
  }
}

function removeHelper(folder: string): void {
  try {
    for (const name of [...FILES, ...MADE_BY_GODOT]) rmSync(join(folder, name), { force: true });
    rmdirSync(folder);
  } catch {
    // It holds the game's memory, or a file is still in use: the next run clears up.
  }
}
