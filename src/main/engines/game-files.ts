import { isUtf8 } from 'node:buffer';
import { createHash } from 'node:crypto';
import { existsSync, lstatSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { holdsGame } from './holds-game';
import { importNotes } from './sandbox/imported-game';

/** The texts that a game is made of. */
interface GameTexts {
  /** By their path in the game, with `/` between folders. */
  files: Record<string, string>;
  /** Texts of the game that could not be taken: too big, unreadable, or in another encoding. */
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
export const KIT_ASSET = /^assets\/kit\/([0-9a-f]{64})\.(?:jpg|png|webp|glb)$/;
/** The pictures, sounds and models that a game loads. */
export const MEDIA = /\.(?:png|jpe?g|webp|svg|ogg|wav|mp3|glb)$/i;
/** The most Base64 that one model may have, and all of a game with its texts. */
export const ASSET_MAX = 6_000_000;
const ASSETS_MAX = 6_500_000;

const TEXT_EXT = /\.(?:gd|tscn|tres|godot|cfg|json|md|txt|gdshader|shader|csv|ini|gdignore)$/i;
/** What others wrote, and what was made from the game. */
const SKIP_DIRS = new Set(['addons', 'bvl', 'node_modules', 'export', 'build']);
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

/**
 * What lies in a game's folder and is its maker's alone. Nobody who plays the game or builds on it gets
 * any of it, and of all this the account keeps the publish record only.
 */
export function makersOwn(root: string): string[] {
  return [PUBLISH_RECORD, PRESETS, ...importNotes(root)];
}

/** The game's own texts, for whatever stays on this computer or goes to other players. */
export function gameTexts(root: string): GameTexts {
  const files: Record<string, string> = {};
  const left: string[] = [];
  const own = makersOwn(root);
  let room = MAX_BYTES;
  for (const path of pathsOf(root)) {
    if (own.includes(path) || !isText(path)) continue;
    const text = readText(join(root, path), room);
    if (typeof text === 'string') {
      files[path] = text;
      room -= text.length;
    } else left.push(path);
  }
  return { files, left };
}

/** Everything that is saved to the player's account. Raises what is wrong with a model's file. */
export function collectFiles(root: string, skipDir?: string): CollectedFiles {
  const files: Record<string, string> = {};
  const binaryAssets: Record<string, string> = {};
  const own = makersOwn(root).filter((path) => path !== PUBLISH_RECORD);
  let bytes = 0;
  let big = false;
  for (const path of pathsOf(root, skipDir)) {
    if (own.includes(path)) continue;
    const file = join(root, path);
    const digest = KIT_ASSET.exec(path)?.[1];
    if (digest) {
      binaryAssets[path] = readAsset(file, digest, bytes);
      bytes += binaryAssets[path].length;
    } else if (isText(path)) {
      const text = readText(file, MAX_BYTES - bytes);
      if (typeof text === 'string') {
        files[path] = text;
        bytes += text.length;
      } else big ||= text.tooBig;
    }
  }
  return isWebGame(root) ? { files, bytes, big } : { files, binaryAssets, bytes, big };
}

function isWebGame(root: string): boolean {
  return existsSync(join(root, WEB_PAGE)) && !existsSync(join(root, PROJECT));
}

function isText(path: string): boolean {
  return path === WEB_PAGE || (TEXT_EXT.test(path) && path.length <= PATH_LENGTH);
}

/** The plain files of a game, in one order on every computer. Links are neither followed nor named. */
function* pathsOf(root: string, skipDir = ''): Generator<string> {
  if (!isWebGame(root)) yield* walk(root, '', 0, skipDir);
  else if (lookAt(join(root, WEB_PAGE))?.isFile()) yield WEB_PAGE;
}

function* walk(root: string, folder: string, depth: number, skipDir: string): Generator<string> {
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
      entry.name !== skipDir &&
      !entry.name.startsWith('.');
    if (enters && !holdsGame(join(root, path))) {
      yield* walk(root, `${path}/`, depth + 1, skipDir);
    }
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

function readAsset(file: string, digest: string, taken: number): string {
  const bytes = readFileSync(file);
  if (createHash('sha256').update(bytes).digest('hex') !== digest) {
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
