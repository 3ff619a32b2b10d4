import { createHash } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseRecord } from '../../../common/record';
import { DEFAULT_SERVER_URL } from '../../../common/sites';
import { appFile } from '../../app-files';
import { FileSandbox, gameTexts } from '../../engines';
import { writeWhole } from '../../whole-file';
import { publishedId } from '../share-target';

export const NET_DIR = 'addons/bvl_net';
export const NET_SCRIPT = `${NET_DIR}/net.gd`;
export const NET_CONFIG = `${NET_DIR}/config.json`;
export const AUTOLOAD = 'Net="*res://addons/bvl_net/net.gd"';

interface NetTarget {
  api?: string;
  /** Of the published game; empty before the first publish. */
  gameId?: string;
}

type InstallReply = { ok: true; files: string[] } | { ok: false; error: string };

const NOTE = 'Vellumo online play settings. "game" is filled in when you publish.';
const PROJECT = 'project.godot';
const HAS_ENTRY = /^Net\s*=/m;
const HEADING = /^\[autoload\][ \t]*$/m;

let script: string | undefined;

/** The add-on's text, as it is written into every game. */
function netScript(): string {
  script ??= readFileSync(appFile('resources', 'godot', 'net', 'net.gd'), 'utf8');
  return script;
}

/**
 * Puts the online-play add-on into a project, or its newest text in place of an older one. Undo takes it
 * away again with the Build that brought it.
 */
export function installNet(folder: FileSandbox, target: NetTarget = {}): InstallReply {
  put(folder, NET_SCRIPT, netScript());
  writeNetConfig(folder, target);
  const project = readText(folder.resolve(PROJECT));
  if (project === null) return { ok: false, error: 'No project.godot here yet.' };
  if (!HAS_ENTRY.test(project)) put(folder, PROJECT, withAutoload(project));
  return { ok: true, files: [NET_SCRIPT, NET_CONFIG] };
}

/** What is not given stays as it was; an add-on that was taken away and comes back knows its game again. */
export function writeNetConfig(folder: FileSandbox, { api, gameId }: NetTarget): void {
  const old = readConfig(folder.root);
  const settings = {
    api: api || old.api || DEFAULT_SERVER_URL,
    game: gameId ?? (old.game || publishedId(folder.root) || ''),
    note: NOTE,
  };
  put(folder, NET_CONFIG, JSON.stringify(settings, null, 2));
}

function put(folder: FileSandbox, path: string, text: string): void {
  const target = folder.resolve(path);
  if (holds(target, text)) return;
  folder.beforeChange?.(target);
  writeWhole(target, text);
}

/** Whether the game is played online: an earlier version of it may have left the add-on without its entry. */
export function hasNet(root: string): boolean {
  return existsSync(join(root, NET_SCRIPT)) && hasEntry(root);
}

/** Whether the game's own scripts send or show anything to other players. */
export function usesNet(root: string): boolean {
  return Object.entries(gameTexts(root).files).some(
    ([path, text]) => path.endsWith('.gd') && /^[^#\n]*(\bNet\.|\/root\/Net\b)/m.test(text),
  );
}

function hasEntry(root: string): boolean {
  return readText(join(root, PROJECT))?.includes(`res://${NET_SCRIPT}`) ?? false;
}

/** An older game has an older add-on, and a stranger's game may have settings that lead it elsewhere. */
export function renewNet(folder: FileSandbox, api: string): void {
  if (!existsSync(join(folder.root, NET_DIR))) return;
  put(folder, NET_SCRIPT, netScript());
  writeNetConfig(folder, { api });
}

/** Gives the add-on to a game that came without it but counts on it: no account holds add-ons. */
export function completeNet(root: string, api: string): void {
  if (!hasEntry(root)) return;
  installNet(new FileSandbox(root), { api, gameId: publishedId(root) ?? '' });
}

/**
 * The add-on may use the network, as long as it is what we write and talks to our own server. So before
 * a game starts, both its text and its settings are written anew where they are anything else. Answers it as
 * a file to trust.
 */
export function ensureOwnNet(root: string, serverUrl: string): ReadonlyMap<string, string> {
  try {
    renewNet(new FileSandbox(root), serverUrl);
  } catch {
    return new Map();
  }
  return new Map([[NET_SCRIPT, createHash('sha256').update(netScript()).digest('hex')]]);
}

function withAutoload(project: string): string {
  return HEADING.test(project)
    ? project.replace(HEADING, (heading) => `${heading}\n\n${AUTOLOAD}`)
    : `${project.trimEnd()}\n\n[autoload]\n\n${AUTOLOAD}\n`;
}

function readConfig(root: string): { api?: string; game?: string } {
  const { api, game } = parseRecord(readText(join(root, NET_CONFIG)) ?? '');
  return {
    api: typeof api === 'string' ? api : undefined,
    game: typeof game === 'string' ? game : undefined,
  };
}

/** Byte for byte. */
function holds(file: string, text: string): boolean {
  try {
    return readFileSync(file).equals(Buffer.from(text));
  } catch {
    return false;
  }
}

function readText(file: string): string | null {
  try {
    return readFileSync(file, 'utf8');
  } catch {
    return null;
  }
}
