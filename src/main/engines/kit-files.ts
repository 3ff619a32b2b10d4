import { existsSync, mkdirSync, readdirSync, readFileSync, utimesSync } from 'node:fs';
import { basename, dirname, join, parse } from 'node:path';
import { renamePatiently } from '../whole-file';
import type { FileSandbox } from './sandbox/file-sandbox';

/** A picture or model of the kit lies in a game under the digest of its bytes. */
export const KIT_ASSET = /^assets\/kit\/([0-9a-f]{64})\.(?:jpg|png|webp|glb)$/;
export const KIT_FOLDER = 'assets/kit';
/** What Undo has taken, hidden from Godot and the AI: a version may still name it. */
const ASIDE = '.bvl/kit';
const UID = /^uid="(.+)"/m;
/** A script that names the folder itself looks there for what it needs. */
const NAMES_FOLDER = /["']res:\/\/assets\/kit\/?["']/;

interface KitFiles {
  named: string[];
  /** No text names them: they were only tried out, and are no part of the game. */
  triedOut: string[];
}

/** The kit's files in a game's folder, by whether the game's texts name them. */
export function kitFiles(root: string, texts: Record<string, string>): KitFiles {
  const found: KitFiles = { named: [], triedOut: [] };
  const all = Object.values(texts).join('\n');
  const isNamedWhole = NAMES_FOLDER.test(all);
  for (const path of pathsIn(join(root, KIT_FOLDER))) {
    // Godot's editor lets a script name a file by its number alone.
    const uid = UID.exec(textOf(join(root, `${path}.import`)))?.[1];
    const isNamed =
      isNamedWhole || all.includes(parse(path).name) || (uid !== undefined && all.includes(uid));
    found[isNamed ? 'named' : 'triedOut'].push(path);
  }
  return found;
}

/** Answers whether the file was there. */
export function putKitAside(sandbox: FileSandbox, path: string): boolean {
  const file = sandbox.resolve(path);
  const isThere = existsSync(file);
  if (isThere) move(file, sandbox.resolve(`${ASIDE}/${basename(path)}`));
  return isThere;
}

/** Gives a game what its texts are about to name, and Undo once took. */
export function bringKitBack(sandbox: FileSandbox, texts: Record<string, string>): void {
  const all = Object.values(texts).join('\n');
  for (const path of pathsIn(sandbox.resolve(ASIDE))) {
    const target = sandbox.resolve(path, { forWrite: true });
    if (all.includes(parse(path).name) && !existsSync(target)) {
      move(sandbox.resolve(`${ASIDE}/${basename(path)}`), target);
    }
  }
}

function move(from: string, to: string): void {
  mkdirSync(dirname(to), { recursive: true });
  renamePatiently(from, to);
  // What Godot had made of it has gone, and only a file that has changed is imported again.
  const now = new Date();
  utimesSync(to, now, now);
}

/** The kit's files in a folder, by the path that each has in a game. */
function pathsIn(folder: string): string[] {
  const names = existsSync(folder) ? readdirSync(folder) : [];
  return names.map((name) => `${KIT_FOLDER}/${name}`).filter((path) => KIT_ASSET.test(path));
}

function textOf(file: string): string {
  return existsSync(file) ? readFileSync(file, 'utf8') : '';
}
