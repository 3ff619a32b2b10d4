import type { Item } from './items';
import { byWord, wordList } from './word-list';
import lists from './worlds.json';

/** What one must not touch. It lies below, and may rise, or else it has a shape and stands in the way. */
export type Danger = Partial<Item> &
  Pick<Item, 'name' | 'color'> & {
    rises?: boolean;
    /** How many fall, where they do. */
    count?: number;
  };

/** Where a game plays: sky, ground, what lies below the platforms, and what else the place brings. */
export interface World {
  world: string;
  sky: string;
  ground: string;
  danger: Danger;
  /** What the player reads when the game moves there. */
  said: string;
  weather?: string;
  /** The colour of the leaves, where it is not the usual green. */
  leaves?: string;
}

/** Most have looks of their own, and water below the platforms. */
export const WORLDS: Record<string, World> = Object.fromEntries(
  Object.entries<Omit<World, 'world' | 'danger'>>(lists.places).map(([world, place]) => [
    world,
    { world, danger: lists.dangers.water, ...place },
  ]),
);

/** What the player may call them. */
export const WORLD_WORDS = byWord<string>(lists.words);

/** What one may fall into, whatever the world around it, and what one jumps over on the way. */
export const DANGERS = wordList<Danger>(lists.dangers);
