import { closeSync, type Dirent, lstatSync, openSync, readdirSync, readSync } from 'node:fs';
import { join } from 'node:path';
import { setImmediate as nextTurn } from 'node:timers/promises';
import { isBinaryResource } from './read/binary';

/** How long the scan may hold up everything else in the main process. */
const TURN_MS = 15;
/** Enough to tell a text from pictures, sounds and the like. */
const START_BYTES = 256;
const PIECE_BYTES = 1024 * 1024;
/** Without one of these, no object and no other file comes out of it. */
const VALUES = ['Object', 'Resource', '\\u00'];
/** What is searched for may lie across two pieces. */
const OVERLAP = 8;

/** Godot and the application write these themselves; the AI and copied games cannot. */
const OWN_FOLDERS = new Set(['.godot', '.bvl', '.bvl-undo']);
/** Compiled; or, with `.remap`, what leads from a script to a compiled one. */
const NATIVE_CODE = /\.(?:gdextension|dll|so|dylib|gdc|gd\.remap)$/i;
const SCRIPT = /\.gd$/i;
/**
 * Scenes and text resources, with scripts embedded in them. Godot turns an `.escn` into a scene, and a
 * `.remap` or an add-on can name a script that lies outside the game.
 */
const TEXT_RESOURCE = /\.(?:tscn|tres|escn|remap)$|^plugin\.cfg$/i;
/** A scene under another name may get its own one while the game runs. */
const SCENE_TEXT = /^\s*\[gd_(?:scene|resource)\b/;
const SETTINGS = /\.godot$|^override\.cfg$/i;
/** Godot takes these for the whole project, in place of `project.godot`. */
const PROJECT = /^project\.binary$/i;

export type FileKind =
  | 'native'
  | 'script'
  | 'resource'
  | 'settings'
  | 'binary'
  | 'import'
  | 'link'
  | 'unnamed'
  | 'data'
  | 'other';

export interface GameFile {
  /** In the game, with `/`. */
  path: string;
  kind: FileKind;
}

interface WalkOptions {
  /** Whether a file at the top of the game replaces the game when Godot starts there. */
  replacesGame?(name: string): boolean;
  /** Whether a folder at the top is left out. */
  isLeftOut?(folder: string): boolean;
}

/** Every file of the game, however deep. Links are named, never followed. */
export async function* filesOf(root: string, options: WalkOptions = {}): AsyncGenerator<GameFile> {
  let turn = performance.now();
  const waiting = entriesOf(root, '', options);
  while (waiting.length > 0) {
    const entry = waiting.pop()!;
    if (entry.type === 'folder') {
      waiting.push(...entriesOf(root, `${entry.path}/`, options));
      continue;
    }
    const { path, type } = entry;
    yield { path, kind: type === 'file' ? kindOf(root, path, options) : type };
    if (performance.now() - turn > TURN_MS) {
      await nextTurn();
      turn = performance.now();
    }
  }
}

function kindOf(root: string, path: string, { replacesGame }: WalkOptions): FileKind {
  const name = path.slice(path.lastIndexOf('/') + 1);
  const replaces = name === path && (PROJECT.test(name) || replacesGame?.(name));
  if (replaces || NATIVE_CODE.test(name)) return 'native';
  const start = startOf(join(root, path));
  if (isBinaryResource(start)) return 'binary';
  if (SCRIPT.test(name)) return 'script';
  if (TEXT_RESOURCE.test(name)) return 'resource';
  if (SETTINGS.test(name)) return 'settings';
  if (/\.import$/i.test(name)) return 'import';
  if (SCENE_TEXT.test(start.toString('latin1'))) return 'resource';
  return start.includes(0) && !mayHoldObject(join(root, path)) ? 'other' : 'data';
}

/**
 * Godot reads values also out of a file that looks like a picture. Read in pieces: a film may be bigger
 * than the memory.
 */
function mayHoldObject(path: string): boolean {
  const piece = Buffer.alloc(PIECE_BYTES);
  let file: number | undefined;
  try {
    file = openSync(path, 'r');
    for (let at = 0; ; at += PIECE_BYTES - OVERLAP) {
      const size = readSync(file, piece, 0, PIECE_BYTES, at);
      const bytes = piece.subarray(0, size);
      if (VALUES.some((text) => bytes.includes(text))) return true;
      if (size < PIECE_BYTES) return false;
    }
  } catch {
    return false;
  } finally {
    if (file !== undefined) closeSync(file);
  }
}

function startOf(file: string): Buffer {
  const start = Buffer.alloc(START_BYTES);
  let handle: number | undefined;
  try {
    handle = openSync(file, 'r');
    return start.subarray(0, readSync(handle, start, 0, START_BYTES, 0));
  } catch {
    return start.subarray(0, 0);
  } finally {
    if (handle !== undefined) closeSync(handle);
  }
}

interface Entry {
  path: string;
  /** What is unnamed has a name that is no text, so nothing can open it. */
  type: 'file' | 'folder' | 'link' | 'unnamed';
}

/** The last one first, so that popping them keeps the folder's order. */
function entriesOf(root: string, folder: string, { isLeftOut }: WalkOptions): Entry[] {
  const found: Entry[] = [];
  for (const entry of listFolder(join(root, folder))) {
    const path = `${folder}${entry.name}`;
    if (entry.name.includes('\uFFFD') && !lookAt(join(root, path))) {
      found.push({ path, type: 'unnamed' });
      continue;
    }
    // Windows lists what OneDrive keeps like links; only a closer look tells them apart.
    const kind = entry.isSymbolicLink() ? lookAt(join(root, path)) : entry;
    if (kind?.isSymbolicLink()) found.push({ path, type: 'link' });
    if (kind?.isFile()) found.push({ path, type: 'file' });
    if (!kind?.isDirectory() || OWN_FOLDERS.has(path)) continue;
    if (folder !== '' || !isLeftOut?.(entry.name)) found.push({ path, type: 'folder' });
  }
  return found.reverse();
}

function lookAt(path: string) {
  return lstatSync(path, { throwIfNoEntry: false });
}

function listFolder(folder: string): Dirent[] {
  try {
    return readdirSync(folder, { withFileTypes: true });
  } catch {
    return [];
  }
}
