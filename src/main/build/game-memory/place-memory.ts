import { readdirSync, rmSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import type { PlaceScan } from './facts';
import { blank, type GameMemory } from './memory';
import { type GameIdentity, load, save } from './store';

/** What every new place has. */
const STANDARD = /^(?:Baseplate \(Part\)|SpawnLocation \(SpawnLocation\))$/;
/** A memory whose place has lost its name to another one; that name and a time name the file. */
const SPARE = /^(.*)_[0-9a-z]+\.json$/;

/**
 * Sees to it that a place has its own memory. A place that was never published is known by its name
 * alone: a new "Place1" is not yesterday's, and one that was saved under another name is still itself.
 * Answers the key under which the memory lay so far; null for a place whose name was another's.
 */
export function fitMemory(file: string, game: GameIdentity, place: PlaceScan): string | null {
  const own = load(file, game);
  const isKnown = own.updated > 0 || own.editRev > 0;
  const isOurs =
    isKnown && (place.placeId > 0 || thingsOf(own).length === 0 || holds(place, own, 1));
  if (isOurs) return game.key;

  const other = memoriesBeside(file)
    .filter(({ memory }) => holds(place, memory, thingsOf(memory).length / 2))
    .sort((a, b) => b.memory.updated - a.memory.updated)[0];
  if (!isKnown && !other) return game.key;
  if (isKnown) {
    const key = `${game.key}_${own.updated.toString(36)}`;
    save(join(dirname(file), `${key}.json`), { ...own, key });
  }
  // Raised, so that the conversation is told again.
  const editRev = Math.max(own.editRev, other?.memory.editRev ?? 0) + 1;
  const memory = other?.memory ?? blank();
  save(file, { ...memory, ...game, editRev });
  if (other && SPARE.test(basename(other.file))) rmSync(other.file, { force: true });
  return other?.memory.key ?? null;
}

function memoriesBeside(file: string): { file: string; memory: GameMemory }[] {
  const folder = dirname(file);
  try {
    return readdirSync(folder)
      .filter((name) => name.endsWith('.json') && name !== basename(file))
      .map((name) => {
        const identity = { key: name.slice(0, -5), name: '', engine: 'roblox' } as const;
        return { file: join(folder, name), memory: load(join(folder, name), identity) };
      });
  } catch {
    return [];
  }
}

/** The place held more than a new one does when the AI had last worked in it. */
export function holdsBuild(memory: GameMemory): boolean {
  return thingsOf(memory).length > 0;
}

function thingsOf({ objects, scripts }: Pick<GameMemory, 'objects' | 'scripts'>): string[] {
  return [...objects, ...scripts].filter((thing) => !STANDARD.test(thing));
}

/** Whether at least `most` of the things that a memory names stand in the place. */
function holds(place: PlaceScan, memory: GameMemory, most: number): boolean {
  const there = new Set([...place.objects, ...place.scripts]);
  const found = thingsOf(memory).filter((thing) => there.has(thing)).length;
  return found > 0 && found >= most;
}
