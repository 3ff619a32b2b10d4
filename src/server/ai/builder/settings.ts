import { COLORS } from './words/colors';
import { creature, type Look } from './words/creatures';
import { type Item, item } from './words/items';

export type Kind = 'jump' | 'collect' | 'race' | 'shoot' | 'maze';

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
  HEARTS: number;
  ITEM: Item;
  ITEMS: number;
  ENEMY: Look;
  ENEMIES: number;
  ENEMY_SPEED: number;
  WORLD: string;
  SKY: string;
  GROUND: string;
  WEATHER: string;
  /** The time limit; 0 for none. */
  SECONDS: number;
  MUSIC: boolean;
  DANGER: { name: string; color: string };
  /** The platforms, the walls, the kart or the zaps. */
  PAINT: string;
  /** How long it is: platforms, laps, waves, or the cells of a maze from side to side. */
  LENGTH: number;
}

const COMMON = {
  HERO: creature('cat')!,
  HERO_SPEED: 1,
  HERO_JUMP: 1,
  HERO_SIZE: 1,
  HEARTS: 5,
  ITEM: item('coin')!,
  ENEMY_SPEED: 1,
  WORLD: 'meadow',
  SKY: '4aa3f0',
  GROUND: '58a848',
  WEATHER: 'none',
  SECONDS: 0,
  MUSIC: true,
  DANGER: { name: 'water', color: '2f8fe0' },
};

export const DEFAULTS: Record<Kind, Omit<Settings, 'KIND' | 'TITLE'>> = {
  jump: {
    ...COMMON,
    ITEMS: 16,
    ENEMY: creature('slime')!,
    ENEMIES: 0,
    PAINT: '8d7bd8',
    LENGTH: 16,
  },
  collect: {
    ...COMMON,
    ITEMS: 15,
    ENEMY: creature('ghost')!,
    ENEMIES: 2,
    SECONDS: 100,
    PAINT: COLORS.orange!,
    LENGTH: 40,
  },
  race: {
    ...COMMON,
    HEARTS: 0,
    ITEMS: 12,
    ENEMY: creature('penguin')!,
    ENEMIES: 3,
    PAINT: COLORS.red!,
    LENGTH: 2,
  },
  shoot: {
    ...COMMON,
    ITEMS: 6,
    ENEMY: creature('alien')!,
    ENEMIES: 4,
    PAINT: '5ce1ff',
    LENGTH: 3,
  },
  maze: {
    ...COMMON,
    ITEMS: 8,
    ENEMY: creature('ghost')!,
    ENEMIES: 2,
    PAINT: '9a6be0',
    LENGTH: 7,
  },
};

/** What `PAINT` and `LENGTH` mean in each kind of game. */
export const MEANING: Record<Kind, { paint: string; length: string }> = {
  jump: { paint: 'the platforms', length: 'platforms' },
  collect: { paint: 'the blocks', length: 'metres from side to side' },
  race: { paint: 'your kart', length: 'laps' },
  shoot: { paint: 'your zaps', length: 'waves' },
  maze: { paint: 'the walls', length: 'cells from side to side' },
};

export function defaultSettings(kind: unknown): Settings {
  const KIND = Object.hasOwn(DEFAULTS, String(kind)) ? (kind as Kind) : 'collect';
  return { KIND, TITLE: 'My Game', ...DEFAULTS[KIND] };
}
