import { isUtf8 } from 'node:buffer';
import { createHash } from 'node:crypto';
import {
  closeSync,
  existsSync,
  lstatSync,
  openSync,
  readdirSync,
  readFileSync,
  readSync,
  statSync,
} from 'node:fs';
import { join, parse } from 'node:path';
import { holdsGame, isGodotFile } from './holds-game';
import { kitFiles } from './kit-files';
import { cameWithImport, importNotes } from './sandbox/imported-game';
import { isNoText, isProgram, LIMITS } from './sandbox/path-rules';

/** The texts that a game is made of. */
interface GameTexts {
  /** By their path in the game, with `/` between folders. */
  files: Record<string, string>;
  /** What could not be taken: too big, unreadable, or in another encoding. */
  left: string[];
}

/** All of a game that its account keeps. */
export interface CollectedFiles {
  files: Record<string, string>;
  /** The bytes of its 3D models and their pictures, in Base64; a web game has none. */
  binaryAssets?: Record<string, string>;
  /** Characters of text and Base64. */
  bytes: number;
  /** At least one text was left out because there was no more room. */
  big: boolean;
}

/** The account takes some 8 MB for a game. */
export const MAX_BYTES = 7_500_000;
/** The pictures, sounds, fonts and models that a game loads. */
export const MEDIA = /\.(?:png|jpe?g|webp|svg|ogg|wav|mp3|ttf|otf|glb)$/i;
/** The most Base64 that one model may have, and all of a game with its texts. */
export const ASSET_MAX = 6_000_000;
const ASSETS_MAX = 6_500_000;

/** The texts that no application has ever left out, except in the folders below. Room is for these first. */
const ALWAYS_KEPT = /\.(?:gd|tscn|tres|godot|cfg|json|md|txt|gdshader|shader|csv|ini|gdignore)$/i;
const ONCE_LEFT_OUT = /(?:^|\/)(?:build|export)\//;
/** Of all others: a pack of models from elsewhere would make each save slow. */
const OTHERS_MAX = 2_000_000;
/** What others wrote. */
const SKIP_DIRS = new Set(['addons', 'bvl', 'node_modules']);
/** Says which published game this one is: a copy with it would pass for the original. */
export const PUBLISH_RECORD = '.brimvale.json';
/** Godot's settings for taking the game elsewhere. They name folders, and so people, of this computer. */
export const PRESETS = 'export_presets.cfg';
const PATH_LENGTH = 200;
const DEPTH = 8;
const WEB_PAGE = 'index.html';
const PROJECT = 'project.godot';

const byName = new Intl.Collator('en').compare;

/** A set of files that can be played. */
export function isPlayable(files: Record<string, unknown>): boolean {
  return typeof files[PROJECT] === 'string' || typeof files[WEB_PAGE] === 'string';
}

export function isGameFolder(root: string): boolean {
  return existsSync(join(root, PROJECT)) || existsSync(join(root, WEB_PAGE));
}

/** Whether somebody's scripts or scenes lie here without a project. */
export function hasLooseFiles(root: string): boolean {
  return !existsSync(join(root, PROJECT)) && [...walk(root, '', 0)].some(isGodotFile);
}

/**
 * What lies in a game's folder and is its maker's alone. Nobody who plays the game or builds on it gets
 * any of it, and of all this the account keeps the publish record only.
 */
export function makersOwn(root: string): string[] {
  return [PUBLISH_RECORD, PRESETS, ...importNotes(root)];
}

/** The game's own texts, for whatever stays on this computer or goes to other players. */
export function gameTexts(root: string): GameTexts {
  const { files, left } = readTexts(root, makersOwn(root));
  return { files, left };
}

/** Everything that is saved to the player's account. Raises what is wrong with a model's file. */
export function collectFiles(root: string): CollectedFiles {
  const own = makersOwn(root).filter((path) => path !== PUBLISH_RECORD);
  const { left: _, ...texts } = readTexts(root, own);
  if (isWebGame(root)) return texts;
  const binaryAssets: Record<string, string> = {};
  let taken = 0;
  for (const path of kitFiles(root, texts.files).named) {
    binaryAssets[path] = readAsset(join(root, path), taken);
    taken += binaryAssets[path].length;
  }
  // The models come first: without one of them a scene does not open.
  const room = MAX_BYTES - taken;
  const { files, bytes, big } = texts.bytes > room ? readTexts(root, own, room) : texts;
  return { files, binaryAssets, bytes: bytes + taken, big };
}

/**
 * Whether a state of the game that lacks this text says that it has gone, whoever made it. Of the others an
 * application from before did not know.
 */
export function isAlwaysKept(path: string): boolean {
  return path === WEB_PAGE || (ALWAYS_KEPT.test(path) && !ONCE_LEFT_OUT.test(path));
}

/** Whether a state shows that its maker knew of the others, too. */
export function hasOthers(files: Record<string, string>): boolean {
  return !Object.keys(files).every(isAlwaysKept);
}

function isWebGame(root: string): boolean {
  return existsSync(join(root, WEB_PAGE)) && !existsSync(join(root, PROJECT));
}

/** Every text that the AI may write is the game's, whatever it is called. */
function isText(root: string, path: string): boolean {
  if (path.length > PATH_LENGTH) return false;
  return isAlwaysKept(path) || !(isNoText(path) || isProgram(path) || cameWithImport(root, path));
}

function readTexts(root: string, own: string[], room = MAX_BYTES) {
  const paths = [...pathsOf(root)].filter((path) => !own.includes(path) && isText(root, path));
  const texts = new Map<string, string>();
  const left: string[] = [];
  let bytes = 0;
  let big = false;
  const take = (path: string, most: number) => {
    const text = readText(join(root, path), most - bytes);
    if (typeof text === 'string') {
      texts.set(path, text);
      bytes += text.length;
    } else {
      left.push(path);
      big ||= text.tooBig;
    }
  };
  for (const path of paths) if (isAlwaysKept(path)) take(path, room);
  const most = Math.min(room, bytes + OTHERS_MAX);
  const others = paths
    .filter((path) => !isAlwaysKept(path))
    .map((path) => ({ path, size: lookAt(join(root, path))?.size ?? 0 }))
    .sort((a, b) => a.size - b.size);
  // The small ones first: what the AI writes is small.
  for (const { path, size } of others) {
    if (size <= LIMITS.writeBytes && beginsAsText(join(root, path))) take(path, most);
    else left.push(path);
  }
  const files = Object.fromEntries(
    paths.flatMap((path) => (texts.has(path) ? [[path, texts.get(path)!]] : [])),
  );
  return { files, left, bytes, big };
}

/** The plain files of a game, in one order on every computer. Links are neither followed nor named. */
function* pathsOf(root: string): Generator<string> {
  if (!isWebGame(root)) yield* walk(root, '', 0);
  else if (lookAt(join(root, WEB_PAGE))?.isFile()) yield WEB_PAGE;
}

function* walk(root: string, folder: string, depth: number): Generator<string> {
  for (const entry of entriesOf(join(root, folder))) {
    const path = folder + entry.name;
    // Windows lists what OneDrive keeps like links; only a closer look tells them apart.
    const kind = entry.isSymbolicLink() ? lookAt(join(root, path)) : entry;
    // A Godot project may hold pages, too; they are no part of what it is made of.
    if (kind?.isFile() && path !== WEB_PAGE) yield path;
    const enters =
      kind?.isDirectory() &&
      depth < DEPTH &&
      !SKIP_DIRS.has(entry.name) &&
      !entry.name.startsWith('.');
    if (enters && !holdsGame(join(root, path))) yield* walk(root, `${path}/`, depth + 1);
  }
}

function entriesOf(folder: string) {
  try {
    return readdirSync(folder, { withFileTypes: true }).sort((a, b) => byName(a.name, b.name));
  } catch {
    return [];
  }
}

function lookAt(path: string) {
  return lstatSync(path, { throwIfNoEntry: false });
}

/** A text that came back from the account, or from a version, must be the one that was there. */
function readText(file: string, room: number): string | { tooBig: boolean } {
  try {
    // Three bytes make at least one character.
    if (statSync(file).size / 3 > room) return { tooBig: true };
    // Read as text at once, which is much quicker; only what was put in for bad bytes needs a look.
    const text = readFileSync(file, 'utf8');
    if (text.includes('\uFFFD') && !isUtf8(readFileSync(file))) return { tooBig: false };
    return text.length > room ? { tooBig: true } : text;
  } catch {
    return { tooBig: false };
  }
}

/** Shows most files that are none, without reading the hundreds of megabytes that a game may have of them. */
function beginsAsText(file: string): boolean {
  try {
    const opened = openSync(file, 'r');
    try {
      const start = Buffer.alloc(512);
      return start.subarray(0, readSync(opened, start)).every((byte) => byte > 8);
    } finally {
      closeSync(opened);
    }
  } catch {
    return false;
  }
}

function readAsset(file: string, taken: number): string {
  const bytes = readFileSync(file);
  if (createHash('sha256').update(bytes).digest('hex') !== parse(file).name) {
    throw new Error('KIT asset checksum mismatch; the local copy was not uploaded.');
  }
  const asset = bytes.toString('base64');
  if (asset.length > ASSET_MAX || taken + asset.length > ASSETS_MAX) {
    throw new Error(
      'This game’s KIT assets exceed the account size limit; the complete game remains on this PC.',
    );
  }
  return asset;
}
