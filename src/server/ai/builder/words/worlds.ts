import { pluralOf } from './creatures';
import type { Item } from './items';
import { byWord, wordList } from './word-list';
import tables from './worlds.json';

/** What one must not touch. It lies below, and may rise, or else it has a shape and stands in the way. */
export type Danger = Partial<Item> & Pick<Item, 'name' | 'color'> & { rises?: boolean };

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
  Object.entries(tables.places).map(([world, place]) => [
    world,
    { world, danger: { name: 'water', color: tables.dangers.water }, ...place },
  ]),
);

/** What the player may call them. */
export const WORLD_WORDS = byWord<string>(tables.words);

/** What one may fall into, whatever the world around it. */
export const DANGERS = wordList<Danger>({
  ...Object.fromEntries(
    Object.entries(tables.dangers).map(([name, color]) => [name, { name, color }]),
  ),
  ...inTheWay(tables.inTheWay),
});

/** What one jumps over on the way, besides all that lies elsewhere to be found. */
function inTheWay(looks: Record<string, string>): Record<string, Danger> {
  const all = Object.entries(looks).flatMap(([look, names]) => {
    const [shape, color = ''] = look.split(' ');
    return names.split(' ').map((name) => [name, { name: pluralOf(name), color, shape }]);
  });
  return Object.fromEntries(all);
}
