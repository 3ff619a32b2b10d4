import { createHash } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseRecord } from '../../../common/record';
import { DEFAULT_SERVER_URL } from '../../../common/sites';
import { appFile } from '../../app-files';
import { FileSandbox } from '../../engines';
import { writeWhole } from '../../whole-file';
import { publishedId } from '../share-target';

export const NET_DIR = 'addons/bvl_net';
export const NET_SCRIPT = `${NET_DIR}/net.gd`;
export const NET_CONFIG = `${NET_DIR}/config.json`;
export const AUTOLOAD = 'Net="*res://addons/bvl_net/net.gd"';

interface NetConfig {
  api: string;
  /** The published game; empty before the first publish. */
  game: string;
  note: string;
}

interface NetTarget {
  api?: string;
  gameId?: string;
}

type InstallReply = { ok: true; files: string[] } | { ok: false; error: string };

const NOTE = 'Vellumo online play settings. "game" is filled in when you publish.';
const PROJECT = 'project.godot';
const HAS_ENTRY = /^Net\s*=/m;
const HEADING = /^\[autoload\][ \t]*$/m;
const LOOPBACK = /^http:\/\/(?:127\.0\.0\.1|localhost):\d+$/;

let script: string | undefined;

/** The add-on's text, as it is written into every game. */
function netScript(): string {
  script ??= readFileSync(appFile('resources', 'godot', 'net', 'net.gd'), 'utf8');
  return script;
}

/** Puts the online-play add-on into a project, or its newest text in place of an older one. */
export function installNet(root: string, target: NetTarget = {}): InstallReply {
  const folder = new FileSandbox(root);
  writeWhole(folder.resolve(NET_SCRIPT), netScript());
  writeNetConfig(root, target);
  const project = folder.resolve(PROJECT);
  if (!existsSync(project)) return { ok: false, error: 'No project.godot here yet.' };
  const text = readFileSync(project, 'utf8');
  if (!HAS_ENTRY.test(text)) writeWhole(project, withAutoload(text));
  return { ok: true, files: [NET_SCRIPT, NET_CONFIG] };
}

/** What is not given stays as it was. */
export function writeNetConfig(root: string, { api, gameId }: NetTarget): NetConfig {
  const old = readConfig(root);
  const config = {
    api: api || old.api || DEFAULT_SERVER_URL,
    game: gameId ?? old.game ?? '',
    note: NOTE,
  };
  writeWhole(new FileSandbox(root).resolve(NET_CONFIG), JSON.stringify(config, null, 2));
  return config;
}

export function hasNet(root: string): boolean {
  return existsSync(join(root, NET_SCRIPT));
}

export function isNewestNet(root: string): boolean {
  return readText(join(root, NET_SCRIPT)) === netScript();
}

/** Gives the add-on to a game that came without it but counts on it: no account holds add-ons. */
export function completeNet(root: string, api: string): void {
  const project = readText(join(root, PROJECT));
  if (!project?.includes(`res://${NET_SCRIPT}`)) return;
  installNet(root, { api, gameId: publishedId(root) ?? '' });
}

/**
 * The add-on may use the network, as long as it is what we wrote and talks to our own server: a game
 * from a stranger could bring settings that lead the player's key elsewhere.
 */
export function trustedNet(root: string, serverUrl: string): ReadonlyMap<string, string> {
  const { api = '' } = readConfig(root);
  const isOurs = ['', serverUrl, DEFAULT_SERVER_URL].includes(api) || LOOPBACK.test(api);
  if (!isOurs) return new Map();
  return new Map([[NET_SCRIPT, createHash('sha256').update(netScript()).digest('hex')]]);
}

function withAutoload(project: string): string {
  return HEADING.test(project)
    ? project.replace(HEADING, (heading) => `${heading}\n\n${AUTOLOAD}`)
    : `${project.trimEnd()}\n\n[autoload]\n\n${AUTOLOAD}\n`;
}

function readConfig(root: string): Partial<NetConfig> {
  const { api, game } = parseRecord(readText(join(root, NET_CONFIG)) ?? '');
  return {
    api: typeof api === 'string' ? api : undefined,
    game: typeof game === 'string' ? game : undefined,
  };
}

function readText(file: string): string | null {
  try {
    return readFileSync(file, 'utf8');
  } catch {
    return null;
  }
}
