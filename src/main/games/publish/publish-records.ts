import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { isRecord } from '../../../common/record';
import { writeWhole } from '../../whole-file';
import { PUBLISH_RECORD } from '../account-copy';

const PUBLISHED_ID = /^[a-z0-9]{6,12}$/;

/** In a Godot project: which published game it is. */
export function projectMetaFile(root: string): string {
  return join(root, PUBLISH_RECORD);
}

/** In the user-data folder: the listings of Roblox games by their links, and which was the last. */
export function robloxStoreFile(userData: string): string {
  return join(userData, 'published-roblox.json');
}

/** What an earlier publish noted; null when there is nothing that can be read. */
export function readMeta(file: string): Record<string, unknown> | null {
  try {
    const value: unknown = JSON.parse(readFileSync(file, 'utf8'));
    return isRecord(value) ? value : null;
  } catch {
    return null;
  }
}

/** A game's earlier publish; null when none has come to its end. */
export function publishedBefore(root: string): Record<string, unknown> | null {
  const record = readMeta(projectMetaFile(root));
  return record && 'begun' in record && !idIn(record) ? null : record;
}

/**
 * The published game that the next publish updates: also one whose answer never arrived, or the same game
 * would be online twice.
 */
export function idToUpdate(root: string): string | null {
  const record = readMeta(projectMetaFile(root));
  return idIn(record) ?? idIn({ id: record?.begun });
}

/** Notes the id of a game's first publish, before anybody knows how that ends. */
export function noteBegun(root: string, id: string): void {
  const record = readMeta(projectMetaFile(root));
  if (!idIn(record)) writeWhole(projectMetaFile(root), JSON.stringify({ begun: id }, null, 2));
}

/** The published game that a record names. */
export function idIn(record: unknown): string | null {
  const id = isRecord(record) ? record.id : null;
  return typeof id === 'string' && PUBLISHED_ID.test(id) ? id : null;
}
