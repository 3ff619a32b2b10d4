import { readSettings } from '../../../common/games/game-settings';
import { isRecord } from '../../../common/record';
import { COLORS } from './words/colors';
import { creature, type Look, unknownCreature } from './words/creatures';
import { friendItem, type Item, item } from './words/items';
import type { Lesson } from './words/lessons';
import { NO_WEAPON, type Weapon, weaponIn, ZAPS } from './words/weapons';
import type { Danger } from './words/worlds';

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
  /** With all that it eats the hero gets bigger, or its tail longer. */
  GROWS: boolean;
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
  /** What the hero fights with. */
  WEAPON: Weapon;
  /** What the hero can do or use besides: a map, a second jump in the air, a car beside the start. */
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
  DANGER: Danger;
  /** The platforms, the walls, the kart or the blocks. */
  PAINT: string;
  /** How long it is: platforms, laps, waves, goals, or the cells of a maze from side to side. */
  LENGTH: number;
  /** What the hero calls out now and then; empty for nothing. */
  SAYS: string;
  /** What stands there for whoever has won; empty for no more than the usual. */
  PRAISE: string;
  /** How wide the platforms, the road, the goal or the hoop are; 1 is usual. */
  ROOM: number;
  /** What the ball is for: the first of `ITEMS` is kicked into a goal or kept out of one, thrown into a hoop or rolled at pins. */
  TARGET: 'goal' | 'keeper' | 'hoop' | 'pins';
  /** Round which tower, tree or mountain the platforms lead up; empty when they lead ahead. */
  CLIMB: string;
  LEARN: Lesson;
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
  GROWS: false,
  FRIENDS: [],
  HEARTS: 5,
  ENEMY_SPEED: 1,
  WORLD: 'meadow',
  SKY: '4aa3f0',
  GROUND: '58a848',
  WEATHER: 'none',
  BUILT: [],
  WEAPON: NO_WEAPON,
  PIECES: [],
  VIEW: 1,
  TREES: 1,
  LEAVES: GREEN_LEAVES,
  PICTURE: '',
  SECONDS: 0,
  MUSIC: true,
  DANGER: { name: 'water', color: '2f8fe0' },
  ROOM: 1,
  SAYS: '',
  PRAISE: '',
  TARGET: 'goal' as const,
  CLIMB: '',
  LEARN: { about: '', tasks: [], pictures: {} },
};

/** Such a game with what is its own: things to find, foes, the colour of its walls or karts, and how long it is. */
const kind = (
  ITEMS: Settings['ITEMS'],
  ENEMIES: Settings['ENEMIES'],
  PAINT: string,
  LENGTH: number,
) => ({ ...COMMON, ITEMS, ENEMIES, PAINT, LENGTH });

export const DEFAULTS: Record<Kind, Omit<Settings, 'KIND' | 'TITLE'>> = {
  jump: kind(coins(16), [], '8d7bd8', 16),
  collect: { ...kind(coins(15), foes('ghost', 2), COLORS.orange!, 40), SECONDS: 100 },
  race: { ...kind(coins(12), foes('penguin', 3), COLORS.red!, 2), HEARTS: 0 },
  shoot: { ...kind(coins(6), foes('alien', 4), '5ce1ff', 3), WEAPON: ZAPS },
  maze: kind(coins(8), foes('ghost', 2), '9a6be0', 7),
  ball: kind([{ ...item('football')!, count: 1 }], foes('robot', 3), COLORS.orange!, 5),
};

const means = (paint: string, length: string, many: string, one = '') => ({
  paint,
  length,
  tell: (count: number) => (count === 1 ? one : many.replace('%', String(count))),
});

/** What `PAINT` and `LENGTH` mean in each kind of game, and how one tells the length. */
export const MEANING: Record<Kind, ReturnType<typeof means>> = {
  jump: means('the platforms', 'platforms', 'There are % platforms now.'),
  collect: means('the blocks', 'metres from side to side', 'The world is % metres wide now.'),
  race: means('your kart', 'laps', 'The race has % laps now.', 'The race has one lap now.'),
  shoot: means('the blocks', 'waves', 'There are % waves now.', 'There is one wave now.'),
  maze: means('the walls', 'cells from side to side', 'The maze is % cells wide now.'),
  ball: means('the goals', 'goals you need', 'You need % to win now.', 'You need one to win now.'),
};

/** Without any there is nothing to win. */
export function isNeeded({ KIND, TARGET, LEARN }: Settings, crowd: keyof Settings): boolean {
  if (crowd === 'ITEMS') return /^(?:collect|maze|ball)$/.test(KIND) || LEARN.about !== '';
  const isShotAt = KIND === 'ball' && TARGET === 'keeper';
  return crowd === 'ENEMIES' && (KIND === 'shoot' || isShotAt);
}

/** The same game, with the usual where it has none of what it needs. */
export function withNeeded(settings: Settings): Settings {
  const { ITEMS, ENEMIES } = DEFAULTS[settings.KIND];
  const isMissing = (name: 'ITEMS' | 'ENEMIES') =>
    settings[name].length === 0 && isNeeded(settings, name);
  return {
    ...settings,
    ...(isMissing('ITEMS') && { ITEMS }),
    ...(isMissing('ENEMIES') && { ENEMIES }),
  };
}

/** Dogs run against dogs. Who is not of one kind meets in karts. */
export function isOnFoot({ KIND, HERO, ENEMIES }: Settings): boolean {
  return KIND === 'race' && !HERO.ride && (HERO.runs ?? ENEMIES[0]?.name === HERO.name);
}

/** By whose rules it is played: over what stands in the way one jumps otherwise than over water. */
export function rulesOf({ KIND, DANGER }: Settings): string {
  return KIND === 'jump' && DANGER.shape ? 'hurdles' : KIND;
}

/** The settings that a game tells; what it does not tell is as usual. */
export function completeSettings(found: Record<string, unknown>): Settings {
  const { KIND: kind, ITEM, ENEMY, FRIEND, ...rest } = found;
  const KIND = Object.hasOwn(DEFAULTS, String(kind)) ? (kind as Kind) : 'collect';
  // Games used to hold one kind of each, and its number on a line of its own.
  const grouped = <T>(one: unknown, count: unknown) =>
    count ? [{ ...(one as T), count: count as number }] : [];
  const earlier = ITEM !== undefined &&
    typeof rest.ITEMS === 'number' && {
      ITEMS: grouped<Item>(ITEM, rest.ITEMS),
      ENEMIES: grouped<Look>(ENEMY, rest.ENEMIES),
    };
  const { name } = (FRIEND ?? {}) as Partial<Look>;
  const friends = name !== undefined && { FRIENDS: grouped<Look>(FRIEND, 1) };
  const sword = hasSwordPiece(found) && {
    WEAPON: weaponIn('sword')!,
    PIECES: (rest.PIECES as Piece[]).filter(({ name }) => name !== 'sword'),
  };
  const told = { ...friends, ...rest, ...earlier, ...sword };
  const usual = { TITLE: 'My Game', ...DEFAULTS[KIND] };
  return withNeeded({ ...usual, ...inForm(told, usual), KIND });
}

const known = (name: string) => creature(name) ?? unknownCreature(name);
/** How those are of whom somebody wrote no more than the name. */
const LOOKS: Record<string, (name: string) => Look | Group<Look | Item>> = {
  HERO: known,
  FRIENDS: (name) => ({ ...known(name), count: 1 }),
  ENEMIES: (name) => ({ ...known(name), mood: 'cross', count: 1 }),
  ITEMS: (name) => ({ ...(item(name) ?? friendItem(known(name))), count: 1 }),
};

/** Without what somebody wrote in a form that no game can play by, such as a number in place of a list. */
function inForm(told: Record<string, unknown>, usual: Record<string, unknown>) {
  const formOf = (value: unknown) => (Array.isArray(value) ? 'list' : typeof value);
  const whole = (name: string, value: unknown) => {
    const look = LOOKS[name];
    if (!look) return value;
    const all = [value].flat().flatMap((each) => {
      const said = typeof each === 'string' ? { name: each } : each;
      if (!isRecord(said) || typeof said.name !== 'string') return [];
      return said.plural && said.color ? said : { ...look(said.name), ...said };
    });
    return Array.isArray(value) ? all : all[0];
  };
  return Object.fromEntries(
    Object.entries(told)
      .map(([name, value]) => [name, whole(name, value)] as const)
      .filter(([name, value]) => !(name in usual) || formOf(value) === formOf(usual[name])),
  );
}

/** The game of which a text holds the settings; null where there are none. */
export function gameIn(text: string): Settings | null {
  const found = readSettings(text);
  return found.KIND ? completeSettings(found) : null;
}

/** A sword used to be a ready script. */
const hasSwordPiece = ({ PIECES }: Record<string, unknown>) =>
  Array.isArray(PIECES) && PIECES.some(({ name }) => name === 'sword');

/** Made by an earlier builder: the rest of the game must be written anew with its settings. */
export function isEarlier(found: Record<string, unknown>): boolean {
  return typeof found.ITEMS === 'number' || hasSwordPiece(found);
}
