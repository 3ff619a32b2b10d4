import { byWord, wordList } from './word-list';

/** Where a game plays: sky, ground, what lies below the platforms, and what else the place brings. */
export interface World {
  world: string;
  sky: string;
  ground: string;
  danger: [name: string, color: string];
  /** What the player reads when the game moves there. */
  said: string;
  weather?: string;
  /** The colour of the leaves, where it is not the usual green. */
  leaves?: string;
}

const LAVA: World['danger'] = ['lava', 'ff5a1f'];
const WATER: World['danger'] = ['water', '2f8fe0'];

const PLACES: Record<string, Partial<World> & Pick<World, 'sky' | 'ground' | 'said'>> = {
  meadow: {
    sky: '4aa3f0',
    ground: '58a848',
    said: 'You are among trees and flowers now.',
  },
  snow: {
    sky: '6fb0e8',
    ground: 'b4c6d8',
    said: 'Everything is covered with snow now.',
    danger: ['icy water', '4ab0e0'],
    weather: 'snow',
  },
  desert: {
    sky: '58b0f0',
    ground: 'd0a860',
    said: 'You are in the desert now.',
    danger: ['quicksand', 'c8963c'],
  },
  candy: {
    sky: 'f08ac0',
    ground: 'd89ac0',
    said: 'You are in candyland now.',
    danger: ['syrup', 'e84a9a'],
  },
  space: {
    sky: '1b1840',
    ground: '5a5680',
    said: 'You are in space now.',
    danger: ['stardust', '6a4ae0'],
  },
  lava: {
    sky: '3b2a5c',
    ground: '4a3a3e',
    said: 'You are on a volcano now.',
    danger: LAVA,
  },
  water: {
    sky: '2a8ac8',
    ground: 'c0a878',
    said: 'You are at the bottom of the sea now.',
    danger: ['deep water', '1f5fb0'],
  },
  beach: {
    world: 'desert',
    sky: '58b8f4',
    ground: 'dcc084',
    said: 'You are at the beach now.',
  },
  sailing: {
    world: 'meadow',
    sky: '58b8f4',
    ground: '2f8fe0',
    said: 'You are on the sea now.',
  },
  autumn: {
    world: 'meadow',
    sky: '7fb4dc',
    ground: 'b8884a',
    said: 'It is autumn now.',
    leaves: 'e8782a',
  },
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
  space: 'space moon planet planets galaxy mars saturn jupiter pluto neptune uranus cosmos',
  lava: 'volcano lava fire',
  water: 'underwater ocean sea reef pool seabed lagoon atlantis',
  beach: 'beach seaside seashore',
  autumn: 'autumn',
});

/** What one may fall into, whatever the world around it. */
export const DANGERS = wordList<World['danger']>({
  lava: LAVA,
  water: WATER,
  river: ['river', '2f8fe0'],
  acid: ['acid', '9ae03a'],
  slime: ['slime', '6fd84a'],
  jelly: ['jelly', 'e84a8a'],
  goo: ['goo', 'b04ae0'],
  chocolate: ['chocolate', '7a4a2a'],
  mud: ['mud', '8a6238'],
  clouds: ['clouds', 'b4cbe4'],
  traffic: ['traffic', '4a4c58'],
  quicksand: ['quicksand', 'c89a52'],
});
