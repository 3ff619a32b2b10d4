import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { cut } from '../../../common/cut';
import { LIMITS, type PublishedBefore } from '../../../common/games/publishing';
import { isRecord } from '../../../common/record';
import { PUBLISH_RECORD } from '../../engines';
import { writeWhole } from '../../whole-file';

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

/**
 * The listing of the place with this key; without one, the last listing, as for those that earlier releases
 * wrote without their place.
 */
export function robloxListing(userData: string, place: string | undefined): PublishedBefore | null {
  const { last, ...listings } = readMeta(robloxStoreFile(userData)) ?? {};
  const links = [String(last), ...Object.keys(listings).reverse()];
  for (const robloxUrl of links) {
    const listing = listings[robloxUrl];
    if (!isRecord(listing)) continue;
    const isLast = robloxUrl === last;
    const isOurs =
      place === undefined || listing.place === undefined ? isLast : listing.place === place;
    if (isOurs) return { ...listing, robloxUrl };
  }
  return null;
}

/**
 * In the user-data folder: by the folders of their games, the ids of first publishes whose end nobody knows.
 * The game may be online although the answer never arrived, and the next publish must not put it there twice.
 */
export function begunFile(userData: string): string {
  return join(userData, 'publish-begun.json');
}

/** The id of the game's publish that was begun and has not ended. */
export function begunId(file: string, root: string): string | null {
  return idIn({ id: readMeta(file)?.[root] });
}

export function noteBegun(file: string, root: string, id: string | undefined): void {
  const all = readMeta(file) ?? {};
  if (all[root] !== id) writeWhole(file, JSON.stringify({ ...all, [root]: id }, null, 1));
}

/** The game has another name now, and what is published of it, too. */
export function renamePublished(root: string, title: string): void {
  const record = readMeta(projectMetaFile(root));
  if (!record) return;
  const renamed = { ...record, title: cut(title, LIMITS.titleMax) };
  writeWhole(projectMetaFile(root), JSON.stringify(renamed, null, 2));
}

/** The published game that a record names. */
export function idIn(record: unknown): string | null {
  const id = isRecord(record) ? record.id : null;
  return typeof id === 'string' && PUBLISHED_ID.test(id) ? id : null;
}
