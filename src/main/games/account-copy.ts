import { createHash } from 'node:crypto';
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { isRecord } from '../../common/record';
import type { ServerRecord } from '../../common/server-reply';
import type { GameEngine } from '../../common/settings';
import { ASSET_MAX, FileSandbox, KIT_ASSET, PUBLISH_RECORD, putFile } from '../engines';
import { writeWhole } from '../whole-file';
import { engineOf } from './game-list';
import { writeTexts } from './put-texts';

/** One game as the account gives it back. */
export interface AccountCopy {
  engine: GameEngine;
  name: string;
  summary: string;
  files: Record<string, string>;
  /** The account's publish record, if it holds one. */
  record?: string;
  /** Pictures and models. */
  assets: Record<string, Buffer>;
  memory: AccountMemory | null;
}

/** What the AI remembers of a game, as it travels. */
export interface AccountMemory {
  summary?: string;
  style?: string[];
  decisions?: string[];
}

const GENERATED = /^assets\/generated\/[\w-]+\.(?:jpg|png|webp)$/;

/** Reads the server's record of a game. Raises what is wrong with a picture or model in it. */
export function accountCopy(record: ServerRecord): AccountCopy {
  const { [PUBLISH_RECORD]: published, ...files } = textsOf(record.files);
  return {
    engine: engineOf(record.engine),
    name: textOf(record.name),
    summary: textOf(record.summary),
    files,
    ...(published !== undefined && { record: published }),
    assets: assetsOf(record.binary_assets),
    memory: isRecord(record.memory) ? record.memory : null,
  };
}

/** Writes a game into a new folder of its own. Raises what the disk says against it. */
export function writeCopy(root: string, copy: Pick<AccountCopy, 'files' | 'record' | 'assets'>) {
  // Until it is there, the game around this folder would take the files for its own.
  const { 'project.godot': project, ...files } = copy.files;
  const texts = {
    ...(project !== undefined && { 'project.godot': project }),
    ...files,
    ...(copy.record !== undefined && { [PUBLISH_RECORD]: copy.record }),
  };
  const count = writeTexts(root, texts);
  writeAssets(root, copy.assets);
  return count;
}

/** Adds the pictures and models that a game lacks; their names say what is in them. */
export function writeAssets(root: string, assets: AccountCopy['assets']): void {
  const sandbox = new FileSandbox(root);
  for (const [path, bytes] of Object.entries(assets)) {
    const target = sandbox.resolve(path, { forWrite: true });
    if (existsSync(target)) continue;
    putFile(target, bytes);
  }
}

/** The publish record comes along when this computer has none. Answers whether it did. */
export function writeRecord(root: string, { record }: Pick<AccountCopy, 'record'>): boolean {
  const file = join(root, PUBLISH_RECORD);
  if (record === undefined || existsSync(file)) return false;
  writeWhole(file, record);
  return true;
}

export function textsOf(value: unknown): Record<string, string> {
  const texts = Object.entries(isRecord(value) ? value : {});
  return Object.fromEntries(
    texts.filter((entry): entry is [string, string] => typeof entry[1] === 'string'),
  );
}

/** The pictures and models of a game as it travels; `others`: besides the kit's. Raises what is wrong with one. */
export function assetsOf(value: unknown, others = GENERATED): Record<string, Buffer> {
  const assets: Record<string, Buffer> = {};
  for (const [path, data] of Object.entries(isRecord(value) ? value : {})) {
    const digest = KIT_ASSET.exec(path)?.[1];
    const fits = typeof data === 'string' && data.length <= ASSET_MAX;
    if (!fits || !(digest || others.test(path))) throw new Error('Invalid account asset.');
    const bytes = Buffer.from(data, 'base64');
    if (digest && createHash('sha256').update(bytes).digest('hex') !== digest) {
      throw new Error('Account KIT checksum mismatch.');
    }
    assets[path] = bytes;
  }
  return assets;
}

function textOf(value: unknown): string {
  return typeof value === 'string' ? value : '';
}
