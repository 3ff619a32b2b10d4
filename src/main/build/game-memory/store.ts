import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { GameEngine } from '../../../common/settings';
import { FileSandbox } from '../../engines';
import { writeWhole } from '../../whole-file';
import { blank, type GameMemory, normalize } from './memory';

/** Whose memory a file is; it counts where the file is missing or broken. */
export interface GameIdentity {
  key: string;
  name: string;
  engine: GameEngine;
}

export function load(file: string, { key, name, engine }: GameIdentity): GameMemory {
  try {
    return normalize(JSON.parse(readFileSync(file, 'utf8')), key, name, engine);
  } catch {
    return blank(key, name, engine);
  }
}

/** Raises what the disk says against it. */
export function save(file: string, memory: GameMemory): void {
  writeWhole(file, JSON.stringify(memory, null, 1));
}

/** The memory of a Godot or web game moves with its folder. Throws when a link leads out of that. */
export function godotFile(root: string): string {
  return new FileSandbox(root).resolve('.bvl/memory.json');
}

export function robloxFile(userData: string, key: string): string {
  return join(userData, 'game-memory', `${key.replace(/[^A-Za-z0-9-]/g, '_')}.json`);
}

/** A place that was never published has no number, only its name. */
export function robloxKey(place: { placeId: number; name: string } | null): string {
  if (!place) return '';
  if (place.placeId > 0) return `place-${place.placeId}`;
  const slug = place.name
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-+|-+$/g, '')
    .slice(0, 40);
  return `name-${slug || 'place'}`;
}
