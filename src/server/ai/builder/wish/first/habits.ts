import { DEFAULTS, type Kind, type Settings } from '../../settings';
import { canFly, creature, isLong, isSameCreature, type Look } from '../../words/creatures';
import { verbFor } from '../../words/deeds';
import { type Item, item } from '../../words/items';
import { DANGERS, WORLDS } from '../../words/worlds';
import { goTo } from '../places';
import HABITS from './habits.json';

// What a game is like where the player's words leave it open: a mouse looks for cheese in a maze, a knight
// fights skeletons. So two wishes seldom make the same game.

interface Habit {
  kind: Kind;
  things: string;
  foe: string;
  world?: string;
}

/** Who does what there, with what to collect, whom to flee or fight, and where. */
const HABIT = new Map(
  Object.entries(HABITS).flatMap(([who, does]) => {
    const [kind, things = '', foe = '', world] = does.split(' ');
    const habit: Habit = { kind: kind as Kind, things, foe, ...(world && { world }) };
    return who.split('|').map((name): [string, Habit] => [name, habit]);
  }),
);

/** Who lives in each world, and what lies about there for whoever was not named. */
const AT_HOME: Record<string, [who: string, thing?: string]> = {
  meadow: ['fox cat bunny dog panda bear squirrel duck frog pig koala hedgehog'],
  snow: ['penguin wolf seal deer snowman', 'snowflake'],
  desert: ['kangaroo giraffe zebra lion pirate', 'gem'],
  candy: ['unicorn clown fairy mouse princess', 'candy'],
  space: ['astronaut robot alien', 'star'],
  lava: ['dragon dinosaur knight firefighter', 'ruby'],
  water: ['fish turtle mermaid dolphin octopus', 'pearl'],
};
/** Who likes to do what, for "a maze" or "racing". */
const LIKES: Partial<Record<Kind, string>> = {
  jump: 'frog ninja bunny monkey kangaroo squirrel goat',
  race: 'fox turtle pig dog robot bunny panda',
  shoot: 'knight ninja wizard superhero soldier samurai',
  maze: 'mouse hamster king raccoon owl pirate',
};

/** Who "I" am, or "you", in each world; elsewhere a child. */
const SOMEBODY: Record<string, string> = { space: 'astronaut', water: 'diver' };
const SPEAKS_OF_ME = /\b(?:i|me|my|you|your|we)\b|@HERO/;

function habitOf({ name }: Look): Habit | undefined {
  const who = [...HABIT.keys()].find((each) => isSameCreature(each, name)) ?? '';
  return HABIT.get(name) ?? HABIT.get(who);
}

/** On skis one races in the snow, whoever one is. */
function rideOf({ ride }: Look): Habit | undefined {
  return ride?.name ? habitOf(ride as Look) : undefined;
}

/** Whether somebody is at home in the water. */
function atSea(name: string): boolean {
  const look = creature(name);
  return look !== null && habitOf(look)?.world === 'water';
}

/** "a mouse steals cheese while the cat sleeps": the cat is no friend of hers. */
export function isFoeOf(hero: Look, other: Look): boolean {
  const foe = habitOf(hero)?.foe;
  return foe !== undefined && isSameCreature(foe, other.name);
}

/** "a cat and a golden fish": everybody knows what cats want of fish. */
export function isPreyOf(hero: Look, other: Look): boolean {
  const things = habitOf(hero)?.things;
  return things !== undefined && isSameCreature(things, other.name);
}

const FOOD =
  /^(?:fish|bone|carrot|berry|apple|flower|cheese|nut|acorn|mushroom|banana|cookie|cake|candy)$/;

/** What somebody likes to eat. */
export function foodOf(name: string): Item[] {
  const look = creature(name);
  const liked = (look && habitOf(look)?.things) ?? '';
  return [item(FOOD.test(liked) ? liked : 'apple')!];
}

/** The kind of game that suits a hero of whom nothing else is said. */
export function usualKind(hero: Look | null, number: number): Kind {
  const habit = hero && (rideOf(hero) ?? habitOf(hero));
  return habit?.kind ?? (['collect', 'jump', 'collect', 'maze'] as const)[number % 4]!;
}

const IN_THE_WAY: Record<string, string> = { snow: 'log', desert: 'cactus' };
const PLATFORMS = /\b(?:obby|parkour|platform\w*|climb\w*|clouds?)\b/;

/** Fills in what the player's words have not decided. */
export function asUsual(
  settings: Settings,
  decided: Set<keyof Settings>,
  asked: string,
  number: number,
): void {
  const { KIND } = settings;
  const free = (name: keyof Settings) => !decided.has(name);
  // Whales are saved in the sea, and sharks attack there.
  const [met] = [
    ...(free('ITEMS') ? [] : settings.ITEMS),
    ...(free('ENEMIES') ? [] : settings.ENEMIES),
  ];
  if (met && !item(met.name) && atSea(met.name) && free('HERO') && free('WORLD')) {
    goTo(settings, 'water');
    decided.add('WORLD');
  }
  const { WORLD } = settings;
  if (free('HERO')) {
    const likely = (!decided.has('WORLD') && LIKES[KIND]) || AT_HOME[WORLD]![0];
    const isMe =
      !/^(?:race|shoot)$/.test(KIND) &&
      (SPEAKS_OF_ME.test(asked) || settings.ITEMS.some(({ deed }) => deed));
    const usual = isMe ? (SOMEBODY[WORLD] ?? 'girl boy') : likely;
    const others = [...settings.ENEMIES, ...settings.ITEMS, ...settings.FRIENDS];
    const names = usual
      .split(' ')
      .filter((name) => !others.some((other) => isSameCreature(name, other.name)))
      // Whoever flies has nothing to jump over.
      .filter((name) => KIND !== 'jump' || !canFly(creature(name)!));
    settings.HERO = creature(names[number % names.length] ?? 'cat')!;
  }
  const habit = habitOf(settings.HERO);
  const world = rideOf(settings.HERO)?.world ?? habit?.world;
  const isFree = free('DANGER') || settings.DANGER.shape;
  // A boat is on the sea, and not below.
  if (world === 'sailing' && WORLD === 'water') decided.delete('WORLD');
  if (world && free('WORLD') && free('WEATHER') && isFree && world in WORLDS) {
    goTo(settings, world);
    // The sea is blue at every hour.
    if (world === 'sailing') decided.add('GROUND');
  }
  const isHorse = [settings.HERO, settings.HERO.ride].some((who) =>
    isSameCreature('horse', who?.name ?? ''),
  );
  const isAnything = settings.DANGER.name === 'obstacles';
  if (isAnything || (isHorse && KIND === 'jump' && free('DANGER') && !PLATFORMS.test(asked)))
    settings.DANGER = DANGERS[IN_THE_WAY[settings.WORLD] ?? 'fence']!;
  const others = [...settings.ENEMIES, ...settings.FRIENDS, settings.HERO.ride];
  const isThere = (name: string) => others.some((other) => isSameCreature(name, other?.name ?? ''));
  const things = habit?.things ?? '';
  const foe = habit?.foe ?? '';
  const count = settings.ITEMS[0]?.count;
  if (free('ITEMS') && KIND !== 'ball' && things && count && !isThere(things)) {
    const found = free('HERO') && decided.has('WORLD') ? AT_HOME[WORLD]?.[1] : undefined;
    const thing = item(found ?? things);
    settings.ITEMS = [
      thing ? { ...thing, count } : { ...creature(things)!, shape: 'friend', count: 6 },
    ];
  }
  const [usual] = settings.ENEMIES;
  // Neither the hero nor whom one catches hunts as well.
  const isElse = (name: string) =>
    name === settings.HERO.name || settings.ITEMS.some((it) => isSameCreature(name, it.name));
  if (free('ENEMIES') && KIND === 'jump' && settings.DANGER.name === 'traffic') {
    settings.ENEMIES = ['car', 'truck', 'bus'].map((name) => ({ ...creature(name)!, count: 3 }));
  } else if (free('ENEMIES') && usual && KIND !== 'race') {
    const own = foe && !isThere(foe) ? foe : usual.name;
    const after = [own, usual.name, 'skeleton', 'wolf'].find((name) => !isElse(name));
    if (after && after !== usual.name)
      settings.ENEMIES = [{ ...creature(after)!, mood: 'cross', count: usual.count }];
  }
  // Nobody flees the police in a police car.
  const [after] = settings.ENEMIES;
  if (free('ENEMIES') && after && settings.HERO.name.startsWith(`${after.name} `))
    settings.ENEMIES = [];
  if (free('ENEMIES') && KIND === 'race') {
    // In "a dog race" run dogs; in a kart anybody can sit.
    const isOfKind =
      (!free('HERO') || /\brunning\b/.test(asked)) &&
      !settings.HERO.ride?.name &&
      !/\bkarts?\b/.test(asked);
    const { size: _, ...own } = settings.HERO;
    const others = LIKES.race!.split(' ').filter((name) => !isSameCreature(name, own.name));
    const rival = isOfKind ? own : creature(others[(number + 2) % others.length]!)!;
    settings.ENEMIES = [{ ...rival, mood: 'cross', count: DEFAULTS.race.ENEMIES[0]!.count }];
  }
}

/** What the hero does with all that lies there, and whether he grows by that. */
export function takeThings(settings: Settings, wish: string, grows: boolean): void {
  const { HERO, ITEMS, ENEMIES } = settings;
  const isOfKind = isLong(HERO) || /^(?:black hole|snowball)$/.test(HERO.name);
  settings.GROWS = (grows || settings.GROWS || isOfKind) && !ITEMS.some(({ deed }) => deed);
  if (settings.GROWS && /\blonger\b|\b(?:dragon|lion) dance\b/.test(wish) && !HERO.coat)
    settings.HERO = { ...HERO, body: 'long' };
  const eats = settings.GROWS ? /^/ : new RegExp(`\\beat|\\bhungry ${HERO.name}`);
  // "wolves eat my sheep": that is not what the hero does.
  const foes = ENEMIES.flatMap(({ name, plural }) => [name, plural]).join('|') || 'nobody';
  const own = wish.replace(new RegExp(`\\b(?:${foes}) [a-z]+`, 'g'), '');
  settings.ITEMS = ITEMS.map((thing) => {
    const isRider = HERO.ride && thing.shape === 'friend';
    const usual = isRider ? 'pick up' : !HERO.ride && eats.test(own) ? 'eat' : undefined;
    const verb = verbFor(thing, own) ?? thing.verb ?? usual;
    return verb && !thing.deed ? { ...thing, verb } : thing;
  });
}

/** Always the same number for the same words. */
export function numberOf(text: string): number {
  const sum = [...text].reduce((all, letter) => Math.imul(all, 31) + letter.charCodeAt(0), 7);
  return (sum >>> 3) % 9973;
}
