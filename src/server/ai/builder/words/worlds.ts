import { pluralOf } from './creatures';
import type { Item } from './items';
import { byWord, wordList } from './word-list';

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

const LAVA = { name: 'lava', color: 'ff5a1f' };
const WATER = { name: 'water', color: '2f8fe0' };

const place = (sky: string, ground: string, said: string, more: Partial<World> = {}) => ({
  sky,
  ground,
  said,
  ...more,
});

const PLACES: Record<string, ReturnType<typeof place>> = {
  meadow: place('4aa3f0', '58a848', 'You are among trees and flowers now.'),
  snow: place('6fb0e8', 'b4c6d8', 'Everything is covered with snow now.', {
    danger: { name: 'icy water', color: '4ab0e0' },
    weather: 'snow',
  }),
  desert: place('58b0f0', 'd0a860', 'You are in the desert now.', {
    danger: { name: 'quicksand', color: 'c8963c' },
  }),
  candy: place('f08ac0', 'd89ac0', 'You are in candyland now.', {
    danger: { name: 'syrup', color: 'e84a9a' },
  }),
  space: place('1b1840', '5a5680', 'You are in space now.', {
    danger: { name: 'stardust', color: '6a4ae0' },
  }),
  lava: place('3b2a5c', '4a3a3e', 'You are on a volcano now.', { danger: LAVA }),
  water: place('2a8ac8', 'c0a878', 'You are at the bottom of the sea now.', {
    danger: { name: 'deep water', color: '1f5fb0' },
  }),
  beach: place('58b8f4', 'dcc084', 'You are at the beach now.', { world: 'desert' }),
  sailing: place('58b8f4', '2f8fe0', 'You are on the sea now.', { world: 'meadow' }),
  autumn: place('7fb4dc', 'b8884a', 'It is autumn now.', { world: 'meadow', leaves: 'e8782a' }),
};
/** Most have looks of their own, and water below the platforms. */
export const WORLDS: Record<string, World> = Object.fromEntries(
  Object.entries(PLACES).map(([world, place]) => [world, { world, danger: WATER, ...place }]),
);

/** What the player may call them. */
export const WORLD_WORDS = byWord<string>({
  meadow: 'forest woods jungle garden park farm meadow summer spring woodland orchard prairie',
  snow: 'snow snowy ice icy winter christmas arctic mountain mountains glacier iceberg antarctica blizzard tundra alps',
  desert: 'desert sand egypt pyramid pyramids oasis dunes sahara savanna savannah canyon',
  candy: 'candyland sweets',
  space:
    'space moon planet planets galaxy mars saturn jupiter pluto neptune uranus cosmos universe solar',
  lava: 'volcano lava fire',
  water: 'underwater ocean sea reef pool seabed lagoon atlantis',
  beach: 'beach seaside seashore',
  autumn: 'autumn',
});

/** What one may fall into, whatever the world around it. */
export const DANGERS = wordList<Danger>({
  lava: LAVA,
  water: WATER,
  river: { name: 'river', color: '2f8fe0' },
  acid: { name: 'acid', color: '9ae03a' },
  slime: { name: 'slime', color: '6fd84a' },
  jelly: { name: 'jelly', color: 'e84a8a' },
  goo: { name: 'goo', color: 'b04ae0' },
  chocolate: { name: 'chocolate', color: '7a4a2a' },
  mud: { name: 'mud', color: '8a6238' },
  clouds: { name: 'clouds', color: 'b4cbe4' },
  traffic: { name: 'traffic', color: '4a4c58' },
  sand: { name: 'sand', color: 'd8b060' },
  quicksand: { name: 'quicksand', color: 'c89a52' },
  ...inTheWay({
    'fence e8503c': 'fence hurdle gate obstacle',
    'log 8a5a34': 'log trunk',
    'wall c86a4a': 'wall',
    'bush 4a9a48': 'bush hedge',
    'puddle 4aa3f0': 'puddle',
    'cactus 4cb352': 'cactus',
    'bin 4a8a7a': 'bin barrel',
  }),
});

/** What one jumps over on the way, besides all that lies elsewhere to be found. */
function inTheWay(looks: Record<string, string>): Record<string, Danger> {
  const all = Object.entries(looks).flatMap(([look, names]) => {
    const [shape, color = ''] = look.split(' ');
    return names.split(' ').map((name) => [name, { name: pluralOf(name), color, shape }]);
  });
  return Object.fromEntries(all);
}
