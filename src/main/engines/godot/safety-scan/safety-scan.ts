import { createHash } from 'node:crypto';
import {
  closeSync,
  type Dirent,
  lstatSync,
  openSync,
  readdirSync,
  readFileSync,
  readSync,
} from 'node:fs';
import { join } from 'node:path';
import { setImmediate as nextTurn } from 'node:timers/promises';
import { binaryResourceText, isBinaryResource } from './binary-resource';
import { dangersIn } from './danger';
import { scriptLines } from './script-lines';

export interface ScanOptions {
  /** The most files that are checked; pictures, sounds and the like do not count. */
  maxFiles?: number;
  trusted?: TrustedFiles;
}

/** Files that the application itself ships or writes: the path in the project, and the SHA-256 of its bytes. */
export type TrustedFiles = ReadonlyMap<string, string>;

/** Gives the trusted files for one project: some are trusted only in the company of others. */
export type TrustedFilesOf = (root: string) => TrustedFiles;

const MAX_FILES = 2000;
const MAX_FINDINGS = 20;
/** How long the scan may hold up everything else in the main process. */
const TURN_MS = 15;

/** Godot and the application write these themselves; the AI and copied games cannot. */
const OWN_FOLDERS = new Set(['.godot', '.bvl', '.bvl-undo']);
const NATIVE_CODE = /\.(?:gdextension|dll|so|dylib|gdc)$/i;
const SCRIPT = /\.gd$/i;
/**
 * Scenes and text resources, with scripts embedded in them. Godot turns an `.escn` into a scene, and
 * a project file or a `.remap` can name a script that lies outside the game.
 */
const TEXT_RESOURCE = /\.(?:tscn|tres|escn|godot|remap)$|^override\.cfg$/i;
const EDITOR_CODE = /@tool\b|^\s*enabled\s*=\s*PackedStringArray\(\s*"/;

/**
 * Looks for code that a game must never contain here, before Godot sees the project. Answers one
 * line for each finding, none when the project is fine; changes nothing.
 */
export async function scanProject(
  root: string,
  { maxFiles = MAX_FILES, trusted = new Map() }: ScanOptions = {},
): Promise<string[]> {
  const findings: string[] = [];
  let checked = 0;
  for await (const path of files(root)) {
    if (findings.length > MAX_FINDINGS) break;
    const kind = kindOf(root, path);
    if (kind === 'other') continue;
    if (++checked > maxFiles) {
      findings.push('too many script / scene files to check');
      break;
    }
    if (!isTrusted(root, path, trusted)) findings.push(...findingsIn(root, path, kind));
  }
  return findings;
}

/**
 * Whether Godot's editor may run code of this project by itself, just by opening it: tool scripts,
 * add-ons that are switched on, native libraries, and whatever cannot be looked into.
 */
export async function runsInEditor(root: string): Promise<boolean> {
  for await (const path of files(root)) {
    const kind = kindOf(root, path);
    if (kind === 'native') return true;
    if (kind === 'other') continue;
    const lines = linesOf(root, path, kind);
    if (!lines || lines.some((line) => EDITOR_CODE.test(line))) return true;
  }
  return false;
}

type Kind = 'native' | 'script' | 'resource' | 'binary' | 'other';

function kindOf(root: string, path: string): Kind {
  const name = path.slice(path.lastIndexOf('/') + 1);
  if (NATIVE_CODE.test(name)) return 'native';
  if (startsAsBinaryResource(join(root, path))) return 'binary';
  if (SCRIPT.test(name)) return 'script';
  return TEXT_RESOURCE.test(name) ? 'resource' : 'other';
}

/** What there is to search in a file; null when a binary resource cannot be unpacked. */
function linesOf(root: string, path: string, kind: 'script' | 'resource' | 'binary') {
  const bytes = readFileSync(join(root, path));
  if (kind === 'script') return scriptLines(bytes.toString());
  if (kind === 'resource') return bytes.toString().split('\n');
  const text = binaryResourceText(bytes);
  return text === null ? null : [text];
}

function findingsIn(root: string, path: string, kind: Exclude<Kind, 'other'>): string[] {
  if (kind === 'native') return [`${path}: native code file`];
  const lines = linesOf(root, path, kind);
  if (!lines) return [`${path}: packed resource that cannot be checked`];
  return lines.flatMap((line, index) => {
    const place = kind === 'binary' ? path : `${path}:${index + 1}`;
    return dangersIn(line, path).map((reason) => `${place}: ${reason}`);
  });
}

function isTrusted(root: string, path: string, trusted: TrustedFiles): boolean {
  const digest = trusted.get(path);
  if (!digest) return false;
  try {
    return (
      createHash('sha256')
        .update(readFileSync(join(root, path)))
        .digest('hex') === digest
    );
  } catch {
    return false;
  }
}

function startsAsBinaryResource(file: string): boolean {
  const start = Buffer.alloc(4);
  let handle: number | undefined;
  try {
    handle = openSync(file, 'r');
    readSync(handle, start, 0, 4, 0);
  } catch {
    return false;
  } finally {
    if (handle !== undefined) closeSync(handle);
  }
  return isBinaryResource(start);
}

interface Entry {
  path: string;
  folder: boolean;
}

/** Every plain file of the game by its path with `/`, however deep. Links are never followed. */
async function* files(root: string): AsyncGenerator<string> {
  let turn = performance.now();
  const waiting = entriesOf(root, '');
  while (waiting.length > 0) {
    const entry = waiting.pop()!;
    if (entry.folder) {
      waiting.push(...entriesOf(root, `${entry.path}/`));
      continue;
    }
    yield entry.path;
    if (performance.now() - turn > TURN_MS) {
      await nextTurn();
      turn = performance.now();
    }
  }
}

/** The last one first, so that popping them keeps the folder's order. */
function entriesOf(root: string, folder: string): Entry[] {
  const found: Entry[] = [];
  for (const entry of listFolder(join(root, folder))) {
    const path = `${folder}${entry.name}`;
    // Windows lists what OneDrive keeps like links; only a closer look tells them apart.
    const kind = entry.isSymbolicLink()
      ? lstatSync(join(root, path), { throwIfNoEntry: false })
      : entry;
    if (kind?.isFile()) found.push({ path, folder: false });
    if (kind?.isDirectory() && !OWN_FOLDERS.has(path)) found.push({ path, folder: true });
  }
  return found.reverse();
}

function listFolder(folder: string): Dirent[] {
  try {
    return readdirSync(folder, { withFileTypes: true });
  } catch {
    return [];
  }
}
