import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { isRecord } from '../../common/record';

const PUBLISHED_ID = /^[a-z0-9]{6,12}$/;

/** The published game that a folder's game is; null when it was never published from here. */
export function publishedId(root: string | null): string | null {
  return root && idIn(readRecord(join(root, '.brimvale.json')));
}

/** The Roblox game that was listed last. */
export function listedRobloxId(userData: string): string | null {
  const listings = readRecord(join(userData, 'published-roblox.json'));
  return idIn(listings[String(listings.last)]);
}

function idIn(record: unknown): string | null {
  const id = isRecord(record) ? record.id : null;
  return typeof id === 'string' && PUBLISHED_ID.test(id) ? id : null;
}

function readRecord(file: string): Record<string, unknown> {
  try {
    const value: unknown = JSON.parse(readFileSync(file, 'utf8'));
    return isRecord(value) ? value : {};
  } catch {
    return {};
  }
}
