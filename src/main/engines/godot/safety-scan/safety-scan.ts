import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join, posix } from 'node:path';
import { type FileKind, filesOf, type GameFile } from './files';
import { FILM, IN_LINES, IN_SETTINGS, IN_TEXTS, leavesGame, REASONS } from './findings';
import { findingsInCode } from './in-code';
import { programPacks } from './program-packs';
import { read, type Setting } from './read';
import type { Line } from './read/passage';

interface ScanOptions {
  /** The most files that are checked; pictures, sounds and the like do not count. */
  maxFiles?: number;
  trusted?: TrustedFiles;
  /** The programs that may start the game. */
  programs?: readonly string[];
  /** Whether a folder at the top holds another game, which is scanned by itself. */
  isOtherGame?(folder: string): boolean;
}

/** Files that the application itself ships or writes: the path in the project, and the SHA-256 of its bytes. */
type TrustedFiles = ReadonlyMap<string, string>;

/** Gives the trusted files for one project: some are trusted only in the company of others. */
export type TrustedFilesOf = (root: string) => TrustedFiles;

const MAX_FILES = 2000;
const MAX_FINDINGS = 20;
const COUNTED = new Set<FileKind>(['native', 'script', 'resource', 'settings', 'binary']);
const EDITOR_CODE = /@tool\b|^\s*enabled\s*=\s*PackedStringArray\(\s*"/;

/**
 * Looks for code that a game must never contain here, before Godot sees the project. Answers one
 * line for each finding, none when the project is fine; changes nothing.
 */
export async function scanProject(
  root: string,
  { maxFiles = MAX_FILES, trusted = new Map(), programs = [], isOtherGame }: ScanOptions = {},
): Promise<string[]> {
  const findings: string[] = [];
  const others = new Set<string>();
  const files = filesOf(root, {
    replacesGame: programPacks(programs),
    isLeftOut: (folder) => {
      const isOther = isOtherGame?.(folder) ?? false;
      if (isOther) others.add(folder.toLowerCase());
      return isOther;
    },
  });
  let checked = 0;
  for await (const file of files) {
    if (findings.length > MAX_FINDINGS) break;
    if (COUNTED.has(file.kind) && ++checked > maxFiles) {
      findings.push('too many script / scene files to check');
      break;
    }
    if (!isTrusted(root, file.path, trusted)) findings.push(...findingsIn(root, file, others));
  }
  return findings;
}

/**
 * Whether Godot's editor may run code of this project by itself, just by opening it: tool scripts,
 * add-ons that are switched on, native libraries, and whatever cannot be looked into.
 */
export async function runsInEditor(root: string): Promise<boolean> {
  for await (const { path, kind } of filesOf(root)) {
    if (kind === 'native' || kind === 'link' || kind === 'unnamed') return true;
    if (kind === 'other' || kind === 'data') continue;
    const bytes = readFileSync(join(root, path));
    const said = read(bytes, kind, namesFor(kind));
    if (!said || brokenRules(kind, said.settings, bytes).length > 0) return true;
    if (said.lines.some(({ text }) => EDITOR_CODE.test(text))) return true;
  }
  return false;
}

function findingsIn(root: string, { path, kind }: GameFile, others: ReadonlySet<string>): string[] {
  if (kind === 'other') return [];
  if (kind === 'native') return [`${path}: native code file`];
  if (kind === 'link') return [`${path}: link to another place`];
  if (kind === 'unnamed') return [`${path}: ${REASONS.unnamed}`];
  const bytes = readFileSync(join(root, path));
  const said = read(bytes, kind, namesFor(kind));
  if (!said) return [`${path}: packed resource that cannot be checked`];

  const found: { line: number; reason: string }[] = [];
  const add = ({ number }: Line, reason: string) => found.push({ line: number, reason });
  for (const line of said.lines) {
    for (const { pattern, reason } of IN_LINES) if (pattern.test(line.text)) add(line, reason);
  }
  const films = kind === 'settings' ? said.lines.map((line) => FILM.exec(line.text)?.[1]) : [];
  for (const line of said.texts) {
    if (films.includes(line.text)) continue;
    // A star marks what is loaded at the start.
    const text = line.text.replace(/^\*/, '');
    for (const { pattern, reason } of IN_TEXTS) if (pattern.test(text)) add(line, reason);
    const folder = line.fromTop ? '.' : posix.dirname(path);
    if (leavesGame(text, folder)) add(line, REASONS.outside);
    if (others.size > 0 && others.has(topFolder(text, folder))) add(line, REASONS.hidden);
  }
  found.push(...brokenRules(kind, said.settings, bytes), ...findingsInCode(said.words));

  found.sort((a, b) => a.line - b.line);
  const place = (line: number) => (kind === 'binary' ? path : `${path}:${line}`);
  return [...new Set(found.map(({ line, reason }) => `${place(line)}: ${reason}`))];
}

function namesFor(kind: FileKind): string[] {
  return IN_SETTINGS.filter((rule) => rule.kind === kind).map(({ name }) => name);
}

function brokenRules(kind: FileKind, settings: readonly Setting[], bytes: Buffer) {
  return IN_SETTINGS.flatMap((rule) => {
    const all = settings.filter(({ name }) => rule.kind === kind && rule.name === name);
    const broken = rule.written
      ? // Which of them is written in another way does not matter: the game has one too many.
        all.slice(countOf(rule.written, bytes))
      : all.filter(({ value }) => !rule.allowed?.test(value));
    const reason = rule.reason ?? `sets ${rule.name}, which games may not`;
    return broken.map(({ line }) => ({ line, reason }));
  });
}

function countOf(pattern: RegExp, bytes: Buffer): number {
  return bytes.toString().replaceAll('\r\n', '\n').match(pattern)?.length ?? 0;
}

/** The folder at the top of the game in which a text names a file, seen from `folder`. */
function topFolder(text: string, folder: string): string {
  const path = text.replaceAll('\\', '/');
  const way = path.startsWith('res://') ? path.slice('res://'.length) : posix.join(folder, path);
  const [, top, ...rest] = posix.join('/', way).toLowerCase().split('/');
  return rest.length > 0 ? top! : '';
}

/** By their bytes, and also below another folder: a game can lie around others, and around copies of them. */
function isTrusted(root: string, path: string, trusted: TrustedFiles): boolean {
  const place = [...trusted.keys()].find((each) => `/${path}`.endsWith(`/${each}`));
  const digest = place && trusted.get(place);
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
