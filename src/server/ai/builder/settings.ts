import { COLORS } from './words/colors';
import { creature, type Look } from './words/creatures';
import { type Item, item } from './words/items';

export type Kind = 'jump' | 'collect' | 'race' | 'shoot' | 'maze' | 'ball';

/** A script that goes along with the game: one of the builder's own parts, or a recipe of the application. */
export interface Piece {
  name: string;
  script: string;
  options?: Record<string, string | number | string[]>;
}

/** All that are alike, and how many they are. */
export type Group<T> = T & { count: number };

/**
 * What makes one game different from another. It lies in the game as `settings.gd` (in Roblox as a
 * module), a line for each name, so that a later wish, a player or another AI can change it there.
 * Colours are six hexadecimal digits.
 */
export interface Settings {
  KIND: Kind;
  TITLE: string;
  HERO: Look;
  HERO_SPEED: number;
  HERO_JUMP: number;
  HERO_SIZE: number;
  /** A hat, wings or a cape, besides what the hero has by nature; `parts/looks.gd` draws them. */
  WEARS: string;
  /** Who goes along with the hero. */
  FRIENDS: Group<Look>[];
  HEARTS: number;
  ITEMS: Group<Item>[];
  ENEMIES: Group<Look>[];
  ENEMY_SPEED: number;
  WORLD: string;
  SKY: string;
  GROUND: string;
  WEATHER: string;
  /** What stands there besides: a house, a rainbow; `parts/built.gd` knows them. */
  BUILT: string[];
  /** What the hero can do or use besides: a sword, a second jump in the air, a car beside the start. */
  PIECES: Piece[];
  /** How far away one looks on from; 1 is usual. */
  VIEW: number;
  /** How many trees, or what stands for them in that world, beside the usual number. */
  TREES: number;
  /** The colour of the leaves, where trees or cactuses grow. */
  LEAVES: string;
  /** A picture that the player has made for the game, by its path; empty for none. */
  PICTURE: string;
  /** The time limit; 0 for none. */
  SECONDS: number;
  MUSIC: boolean;
  DANGER: { name: string; color: string };
  /** The platforms, the walls, the kart or the zaps. */
  PAINT: string;
  /** How long it is: platforms, laps, waves, goals, or the cells of a maze from side to side. */
  LENGTH: number;
  /** What the ball is for: the first of `ITEMS` is kicked into a goal or kept out of one, thrown into a hoop or rolled at pins. */
  TARGET: 'goal' | 'keeper' | 'hoop' | 'pins';
}

const foes = (name: string, count: number): Group<Look>[] => [
  { ...creature(name)!, mood: 'cross', count },
];
const coins = (count: number): Group<Item>[] => [{ ...item('coin')!, count }];

export const GREEN_LEAVES = '4cb352';

const COMMON = {
  HERO: creature('cat')!,
  HERO_SPEED: 1,
  HERO_JUMP: 1,
  HERO_SIZE: 1,
  WEARS: '',
  FRIENDS: [],
  HEARTS: 5,
  ENEMY_SPEED: 1,
  WORLD: 'meadow',
  SKY: '4aa3f0',
  GROUND: '58a848',
  WEATHER: 'none',
  BUILT: [],
  PIECES: [],
  VIEW: 1,
  TREES: 1,
  LEAVES: GREEN_LEAVES,
  PICTURE: '',
  SECONDS: 0,
  MUSIC: true,
  DANGER: { name: 'water', color: '2f8fe0' },
  TARGET: 'goal' as const,
};

export const DEFAULTS: Record<Kind, Omit<Settings, 'KIND' | 'TITLE'>> = {
  jump: {
    ...COMMON,
    ITEMS: coins(16),
    ENEMIES: [],
    PAINT: '8d7bd8',
    LENGTH: 16,
  },
  collect: {
    ...COMMON,
    ITEMS: coins(15),
    ENEMIES: foes('ghost', 2),
    SECONDS: 100,
    PAINT: COLORS.orange!,
    LENGTH: 40,
  },
  race: {
    ...COMMON,
    HEARTS: 0,
    ITEMS: coins(12),
    ENEMIES: foes('penguin', 3),
    PAINT: COLORS.red!,
    LENGTH: 2,
  },
  shoot: {
    ...COMMON,
    ITEMS: coins(6),
    ENEMIES: foes('alien', 4),
    PAINT: '5ce1ff',
    LENGTH: 3,
  },
  maze: {
    ...COMMON,
    ITEMS: coins(8),
    ENEMIES: foes('ghost', 2),
    PAINT: '9a6be0',
    LENGTH: 7,
  },
  ball: {
    ...COMMON,
    ITEMS: [{ ...item('football')!, count: 1 }],
    ENEMIES: foes('robot', 3),
    PAINT: COLORS.orange!,
    LENGTH: 5,
  },
};

/** What `PAINT` and `LENGTH` mean in each kind of game, and how one tells the length. */
export const MEANING: Record<
  Kind,
  { paint: string; length: string; tell: (length: number) => string }
> = {
  jump: {
    paint: 'the platforms',
    length: 'platforms',
    tell: (length) => `There are ${length} platforms now.`,
  },
  collect: {
    paint: 'the blocks',
    length: 'metres from side to side',
    tell: (length) => `The world is ${length} metres wide now.`,
  },
  race: {
    paint: 'your kart',
    length: 'laps',
    tell: (length) => `The race has ${length === 1 ? 'one lap' : `${length} laps`} now.`,
  },
  shoot: {
    paint: 'your zaps',
    length: 'waves',
    tell: (length) => (length === 1 ? 'There is one wave now.' : `There are ${length} waves now.`),
  },
  maze: {
    paint: 'the walls',
    length: 'cells from side to side',
    tell: (length) => `The maze is ${length} cells wide now.`,
  },
  ball: {
    paint: 'the goals',
    length: 'goals you need',
    tell: (length) => `You need ${length === 1 ? 'one' : length} to win now.`,
  },
};

/** The settings that a game tells; what it does not tell is as usual. */
export function completeSettings(found: Record<string, unknown>): Settings {
  const { KIND: kind, ITEM, ENEMY, FRIEND, ...rest } = found;
  const KIND = Object.hasOwn(DEFAULTS, String(kind)) ? (kind as Kind) : 'collect';
  // Games used to hold one kind of each, and its number on a line of its own.
  const grouped = <T>(one: unknown, count: unknown) =>
    count ? [{ ...(one as T), count: count as number }] : [];
  const earlier = isEarlier(found) && {
    ITEMS: grouped<Item>(ITEM, rest.ITEMS),
    ENEMIES: grouped<Look>(ENEMY, rest.ENEMIES),
  };
  const { name } = (FRIEND ?? {}) as Partial<Look>;
  const friends = name !== undefined && { FRIENDS: grouped<Look>(FRIEND, 1) };
  return { TITLE: 'My Game', ...DEFAULTS[KIND], ...friends, ...rest, ...earlier, KIND };
}

/** Made by an earlier builder: the rest of the game must be written anew with its settings. */
export function isEarlier(found: Record<string, unknown>): boolean {
  return typeof found.ITEMS === 'number';
}
