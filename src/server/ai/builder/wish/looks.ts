import { an, goalOf, whoOneIs } from '../replies/talk';
import { type Group, rulesOf, type Settings } from '../settings';
import { COLORS, colorName } from '../words/colors';
import {
  creature,
  drawnAs,
  driving,
  type Look,
  mixed,
  pluralOf,
  unknownCreature,
} from '../words/creatures';
import { oneOf } from '../words/english';
import { friendItem, type Item, item, unknownItem } from '../words/items';
import { isFoe, type Noun, nounIn } from '../words/noun';
import { DANGERS, WORLDS } from '../words/worlds';
import { wear } from './clothes';
import {
  areOrIs,
  bring,
  type Crowd,
  called,
  calledInColor,
  changeMeant,
  crowdOf,
  groupsMeant,
  isHero,
  isRide,
  setCount,
  theyAre,
  usualFoe,
} from './crowds';
import { armed, isWeapon } from './fights';
import type { Told } from './index';
import {
  goTo,
  growsLeaves,
  isDanger,
  isNight,
  isPaint,
  jumpOver,
  moveTo,
  skyOf,
  switched,
} from './places';
import { isStranger } from './ways-of-asking';

// Who somebody is, how he looks and on whose side he is. `null`: the game has nothing of the kind.

export function paint(settings: Settings, noun: Noun, color: string): Told[] | null {
  if (noun.cloth) return wear(settings, { ...noun, color }, true);
  const text = `${theyAre(settings, noun)} ${colorName(color)} now.`;
  if (isWeapon(settings, noun) && !crowdOf(settings, noun)) {
    settings.WEAPON = { ...settings.WEAPON, color };
    // "to breathe blue fire"
    const shots = /(\w+) at$/.exec(noun.word)?.[1];
    return [
      {
        about: 'WEAPON',
        text: shots
          ? `The ${shots} ${areOrIs({ word: shots, isOne: false })} ${colorName(color)} now.`
          : text,
      },
    ];
  }
  if (growsLeaves(settings, noun.word)) {
    settings.LEAVES = color;
    return [{ about: 'LEAVES', text }];
  }
  // "make the garden purple" leaves the sky above it.
  if (noun.part === 'all' || noun.part === 'world') {
    const isAll = noun.part === 'all';
    if (isAll) settings.SKY = skyOf(settings, color);
    for (const name of ['GROUND', 'PAINT'] as const) settings[name] = color;
    return [
      {
        about: isAll ? 'SKY' : 'GROUND',
        text: isAll ? `Everything is ${colorName(color)} now.` : text,
      },
    ];
  }
  if (noun.part === 'sky') {
    const wasNight = isNight(settings);
    settings.SKY = skyOf(settings, color);
    const isDay = wasNight && !isNight(settings);
    const how =
      settings.SKY === color || color === COLORS.black
        ? colorName(color)
        : `dark ${colorName(color)}`;
    return [
      { about: 'SKY', text: `The ${noun.word} is ${how} now${isDay ? ', and it is day' : ''}.` },
    ];
  }
  // "make the snow blue", where it covers everything
  if (noun.part === 'ground' || (noun.part === 'snow' && settings.WORLD === 'snow')) {
    settings.GROUND = color;
    return [{ about: 'GROUND', text }];
  }
  // A kart is the game's, a car may be the hero's or somebody himself.
  // "my car should be pink", in a race against other cars
  const isOwnKart = settings.KIND === 'race' && noun.part === 'paint' && noun.isOne;
  const isSomebody =
    isHero(settings, noun) ||
    isRide(settings, noun) ||
    (crowdOf(settings, noun) && !(isOwnKart && isPaint(settings, noun.word)));
  const isMaze = noun.part === 'maze' && settings.KIND === 'maze';
  if (isMaze || (noun.part === 'paint' && !isSomebody)) {
    if (!isMaze && !isPaint(settings, noun.word)) return null;
    settings.PAINT = color;
    const own = isOwnKart ? `The ${noun.word} is ${colorName(color)} now.` : text;
    return [{ about: 'PAINT', text: own }];
  }
  if (isDanger(settings, noun)) {
    settings.DANGER = { ...settings.DANGER, color };
    return [{ about: 'DANGER', text }];
  }
  if (isHero(settings, noun) || (noun.part === 'it' && !/^ones?$/.test(noun.word))) {
    settings.HERO = { ...settings.HERO, ...painted(settings.HERO, color) };
    return [{ about: 'HERO', text: `The ${settings.HERO.name} is ${colorName(color)} now.` }];
  }
  const { ride } = settings.HERO;
  // "make the horse white", below its rider
  if (isRide(settings, noun)) {
    settings.HERO = { ...settings.HERO, ride: { ...ride, color } };
    return [{ about: 'HERO', text: `The ${ride!.name} is ${colorName(color)} now.` }];
  }
  const some = paintSome(settings, noun, color);
  if (some) return some;
  const crowd = changeMeant(settings, noun, (group) => painted(group as Look, color));
  return crowd && [{ about: crowd, text }];
}

/** "red and yellow flowers" are some of each colour; whoever is one has the first of them. */
export function paintAll(settings: Settings, noun: Noun, colors: string[]): Told[] | null {
  const [color = '', ...others] = colors;
  const crowd = crowdOf(settings, noun);
  const meant = crowd && !noun.count ? groupsMeant(settings, crowd, noun) : [];
  const many = meant.reduce((sum, { count }) => sum + count, 0);
  const one = meant[0] && withoutColor(meant[0]);
  const areOneKind = meant.every((group) => withoutColor(group).name === one?.name);
  const isMixed = meant.length > 1 && areOneKind;
  if (!crowd || !one || !areOneKind || (colors.length === 1 && !isMixed) || many < colors.length) {
    const told = paint(settings, noun, color);
    return told && others.length > 0
      ? [...told, { ...told[0]!, text: 'That can have only one colour at a time.' }]
      : told;
  }
  const next = colors.map((each, i) => ({
    ...(others.length > 0 ? calledInColor(one, each) : one),
    ...painted(one as Look, each),
    count: Math.floor((many + i) / colors.length),
  }));
  const all: object[] = settings[crowd].flatMap((group: Group<Look | Item>) =>
    group === meant[0] ? next : meant.includes(group) ? [] : [group],
  );
  Object.assign(settings, { [crowd]: all });
  const names = colors.map(colorName);
  const said = [names.slice(0, -1).join(', '), names.at(-1)].filter(Boolean).join(' and ');
  return [{ about: crowd, text: `The ${one.plural} are ${said} now.` }];
}

/** "red flowers", of several colours, are flowers. */
function withoutColor<T extends Look | Item>(look: T): T {
  const bare = (name: string) =>
    name.replace(/^(\w+) (?=\w)/, (all, first) => (COLORS[first] ? '' : all));
  return { ...look, name: bare(look.name), plural: bare(look.plural) };
}

/** "make the stars rainbow"; null for whoever wears it, and for what has one colour. */
export function rainbow(settings: Settings, noun: Noun): Told[] | null {
  if (noun.part === 'all') {
    const [thing, ...others] = settings.ITEMS;
    const ground = another(settings, nounIn('the ground')!) ?? [];
    const parts = ['platforms', ...(thing && others.length === 0 ? [thing.plural] : [])];
    const told = parts
      .flatMap((part) => nounIn(`the ${part}`) ?? [])
      .flatMap((part) => rainbow(settings, part) ?? []);
    return [...told, ...ground, ...(paint(settings, nounIn('the trees')!, COLORS.pink!) ?? [])];
  }
  const crowd = crowdOf(settings, noun);
  const meant = crowd === 'ITEMS' ? groupsMeant(settings, crowd, noun) : [];
  const many = meant.reduce((sum, { count }) => sum + count, 0);
  // One ball has one colour.
  if (many >= 3 && !meant.some(isFriend))
    return paintAll(settings, noun, [COLORS.red!, COLORS.yellow!, COLORS.blue!]);
  // From platform to platform the colour goes on a little, and a bright one farther.
  const isCar = /^(?:car|kart)s?$/.test(noun.word);
  if (noun.part !== 'paint' || isCar || rulesOf(settings) !== 'jump') return null;
  settings.PAINT = COLORS.red!;
  return [{ about: 'PAINT', text: 'Each platform has another colour now.' }];
}

/** "one of the dogs should be black": the others stay as they are. */
function paintSome(settings: Settings, noun: Noun, color: string): Told[] | null {
  const crowd = crowdOf(settings, noun);
  if (!crowd || !noun.count) return null;
  const [group, ...others] = groupsMeant(settings, crowd, noun) as Group<Look>[];
  const { name, plural, count } = group!;
  if (count <= noun.count && others.length === 0) return null;
  setCount(settings, crowd, group!, count - noun.count);
  const some = { ...calledInColor(group!, color), ...painted(group!, color), count: 0 };
  setCount(settings, crowd, some, noun.count);
  const they = noun.count === 1 ? `One ${name} is` : `${noun.count} ${plural} are`;
  return [{ about: crowd, text: `${they} ${colorName(color)} now.` }];
}

/** "turn the ghosts into zombies", "change the coins to stars", "make the cat a dog". */
export function swap(settings: Settings, old: Noun, next: Noun): Told[] | null {
  // In a shooting game whoever is beaten leaves one of the first things.
  if (old.word === 'loot') {
    const thing = next.item ?? item('coin')!;
    const [{ count } = { count: 6 }, ...others] = settings.ITEMS;
    if (settings.KIND !== 'shoot') return null;
    settings.ITEMS = [{ ...thing, count }, ...others];
    return [{ about: 'ITEMS', text: `Whoever you beat leaves ${thing.plural} now.` }];
  }
  const color = COLORS[next.word];
  if (color) return paint(settings, old, color);
  // "change the background to night"
  const hour = old.part === 'sky' && switched(settings, next, true);
  if (hour) return [hour];
  // "a crown, not a hat"
  if (old.cloth && next.cloth) {
    wear(settings, old, false);
    return wear(settings, next, true);
  }
  // "the puddles should be mud" are still to be jumped over.
  const [was, is] = [old, next].map(({ danger }) => DANGERS[danger ?? '']);
  if (was && is && !was.shape === !is.shape && settings.KIND === 'jump') {
    return [jumpOver(settings, next.danger!)];
  }
  if (isWeapon(settings, old)) {
    const other = armed(settings, next, false);
    return other && [other];
  }
  if (isHero(settings, old)) return become(settings, next, Boolean(old.creature));
  if (isRide(settings, old)) return drive(settings, next);
  const crowd = crowdOf(settings, old);
  // "lava instead of water": another place, where neither is in the way.
  if (!crowd && next.world && !next.creature && (old.world || old.danger)) {
    return [goTo(settings, next.world)];
  }
  const look = crowd && lookFor(crowd, next);
  const meant = crowd ? groupsMeant(settings, crowd, old) : [];
  if (!look) return null;
  const isSame = meant.every(({ name }) => name === look.name);
  if (isSame && next.color) return paint(settings, old, next.color);
  // "make one ghost a zombie"
  const last = meant.at(-1);
  if (!isSame && old.count && last && last.count > old.count) {
    setCount(settings, crowd!, last, last.count - old.count);
    return bring(settings, crowd!, { ...next, count: next.count ?? old.count }, look, true);
  }
  const they = theyAre(settings, old);
  const swapped = settings[crowd].map((group) => {
    if (!(meant as object[]).includes(group)) return group;
    // Whoever waits for something still does, and whoever is eaten, too.
    const { deed, verb, falls } = group as Item;
    const same = isFriend(group) &&
      isFriend(look) && { ...(deed && { deed }), ...(verb && { verb }) };
    // What comes from above instead of the sweets does so, too.
    const down = falls && { falls, ...(verb && { verb }) };
    return { ...look, ...same, ...down, count: next.count ?? group.count };
  });
  // "eat apples", where one does
  if (isSame) return [{ about: crowd, text: goalOf(settings) }];
  Object.assign(settings, { [crowd]: swapped });
  const { count } = next;
  const now = they.endsWith(' is') && !count ? an(look.name) : look.plural;
  return [{ about: crowd, text: `${they} ${count ? `${count} ` : ''}${now} now.` }];
}

const isFriend = (look: Look | Item) => 'shape' in look && look.shape === 'friend';

function lookFor(crowd: Crowd, noun: Noun): Look | Item | null {
  if (crowd === 'ITEMS' && noun.purpose === 'find' && isStranger(noun))
    return unknownItem(oneOf(noun.word));
  if (crowd === 'ITEMS') return noun.item ?? (noun.creature && friendItem(lookOf(noun)));
  const { creature: who, item } = noun;
  // Whoever is called a cupcake gets its name and its colour.
  const look = who ? lookOf(noun) : item && unknownCreature(item.name, item);
  return look && (crowd === 'ENEMIES' ? { ...look, mood: 'cross' } : look);
}

/** Whom one can ride. */
const MOUNTS = /^(?:horse|pony|camel|elephant|donkey|unicorn|zebra|llama|ostrich|reindeer)$/;

/** The hero gets in or on; whoever is a truck becomes a bus. */
export function drive(settings: Settings, noun: Noun): Told[] | null {
  const { HERO } = settings;
  const isVehicle = HERO.ride && !HERO.ride.name;
  // "i drive the train", where one does
  if (isVehicle && noun.isThe && isHero(settings, noun))
    return [{ about: 'HERO', text: `${whoOneIs(HERO)}.` }];
  if (!noun.creature || (isVehicle && noun.creature.ride)) return become(settings, noun, false);
  // "can i have a girl riding on me": nobody sits on her.
  if (noun.creature.coat && !noun.creature.ride) return null;
  // No camel sits on an elephant.
  const isMount = !HERO.ride && MOUNTS.test(HERO.name);
  settings.HERO = driving(
    isVehicle || isMount || isHero(settings, noun) ? creature('kid')! : HERO,
    lookOf(noun),
  );
  return [{ about: 'HERO', text: `${whoOneIs(settings.HERO)} now.` }];
}

/** "take the horse away", where one sits on it */
export function getOff(settings: Settings): Told[] {
  const { ride, ...rider } = settings.HERO;
  settings.HERO = rider;
  return [{ about: 'HERO', text: `You got off the ${ride?.name} now.` }];
}

/**
 * An animal that becomes a ninja stays the animal. Who becomes "the ghost" of this game changes places with it;
 * whoever hunted the mice hunts the one who becomes "the mouse".
 */
export function become(settings: Settings, noun: Noun, stays: boolean): Told[] | null {
  const { HERO } = settings;
  // "i want to be the bad guy"
  const look = noun.creature ? lookOf(noun) : noun.part === 'enemy' ? usualFoe(settings) : null;
  if (!look) return null;
  // A sheriff is none of the police that hunts.
  const crowd =
    noun.isThe &&
    noun.creature &&
    called(settings, noun.word) &&
    !isHero(settings, noun) &&
    crowdOf(settings, noun);
  const isSaved = groupsMeant(settings, 'ITEMS', noun).some((one) => 'deed' in one);
  const place = crowd === 'ITEMS' && !isSaved ? nounIn('enemies')! : noun;
  const others = crowd && swap(settings, place, { ...nounIn('hero')!, creature: HERO });
  // "make it a white horse", where it is one
  if (noun.color && !noun.size && look.name === HERO.name) return paint(settings, noun, noun.color);
  const isDressed =
    stays && !crowd && look.coat && !HERO.coat && !(look.name.includes(' ') || isAnybody(look));
  const isStill = !crowd && HERO.coat && isAnybody(look) && !isAnybody(HERO);
  const next = isDressed ? mixed(look, HERO) : isStill ? asPerson(HERO, look) : look;
  // Whoever sits on a horse does so as somebody else, too.
  const keeps = !crowd && HERO.ride?.name && !next.ride;
  settings.HERO = keeps ? { ...next, ride: HERO.ride } : next;
  return [{ about: 'HERO', text: `${whoOneIs(settings.HERO)} now.` }, ...(others || [])];
}

const isAnybody = ({ name }: Look) => /^(?:boy|girl|person|grand\w+)$/.test(drawnAs(name));
const ROYAL: Record<string, string> = {
  'boy princess': 'prince',
  'boy queen': 'king',
  'girl prince': 'princess',
  'girl king': 'queen',
};

/** A superhero who becomes a girl is a superhero still. */
function asPerson(hero: Look, { name: who, extra: hair = '' }: Look): Look {
  const role = hero.name.replace(/^(?:boy|girl) | (?:boy|girl)$/, '');
  const royal = creature(ROYAL[`${drawnAs(who)} ${role}`] ?? '');
  if (royal) return royal;
  const worn = (hero.extra ?? '').replace(/\b(?:long)?hair\b(?:=\w+)? ?/, '');
  // Below a helmet there is no room for it.
  const extra = worn.includes('knight') ? worn : `${hair} ${worn}`.trim();
  const plural = `${who} ${pluralOf(role)}`;
  return { ...hero, name: `${who} ${role}`, plural, extra };
}

const OTHER_HEROES = ['fox', 'panda', 'robot', 'unicorn', 'ninja', 'dragon'];
const OTHER_FOES = ['wolf', 'spider', 'robot', 'snake', 'ghost'];
const OTHER_COLORS = ['purple', 'orange', 'turquoise', 'pink', 'yellow', 'blue'];

/** "another place", "a different animal", "change the colour of the sky": the builder picks one. */
export function another(settings: Settings, noun: Noun): Told[] | null {
  const after = (all: string[], now: string) => all[(all.indexOf(now) + 1) % all.length]!;
  if (noun.part === 'hero') {
    return become(settings, nounIn(after(OTHER_HEROES, settings.HERO.name))!, false);
  }
  // "i want different enemies"
  if (noun.part === 'enemy')
    return swap(settings, noun, nounIn(after(OTHER_FOES, settings.ENEMIES[0]?.name ?? ''))!);
  if (noun.part === 'world') return [moveTo(settings, after(Object.keys(WORLDS), settings.WORLD))];
  const old = colorOf(settings, noun);
  const isNow = (name: string) =>
    [COLORS[name]!, skyOf(settings, COLORS[name]!)].includes(old ?? '');
  const color = after(OTHER_COLORS, OTHER_COLORS.find(isNow) ?? '');
  return paint(settings, noun, COLORS[color]!);
}

/** What colour something has now. */
function colorOf(settings: Settings, noun: Noun): string | undefined {
  const { SKY, GROUND, PAINT, LEAVES, DANGER } = settings;
  const crowd = crowdOf(settings, noun);
  const [look] = isHero(settings, noun)
    ? [settings.HERO]
    : ((crowd && groupsMeant(settings, crowd, noun)) ?? []);
  if (look) return ('coat' in look && look.coat) || look.color;
  if (noun.part === 'sky') return SKY;
  if (noun.part === 'ground') return GROUND;
  if (growsLeaves(settings, noun.word)) return LEAVES;
  if (isDanger(settings, noun)) return DANGER.color;
  return noun.part === 'paint' && isPaint(settings, noun.word) ? PAINT : undefined;
}

/** "make the grass darker": its own colour with less light, or with more. */
export function shaded(settings: Settings, noun: Noun, darker: boolean): Told[] | null {
  const old = colorOf(settings, noun);
  const shade = old?.replace(/../g, (part) => {
    const value = Number.parseInt(part, 16);
    const next = Math.round(darker ? value * 0.65 : value + (255 - value) * 0.4);
    return next.toString(16).padStart(2, '0');
  });
  const [told] = (shade && paint(settings, noun, shade)) || [];
  const text = `${theyAre(settings, noun)} ${darker ? 'darker' : 'lighter'} now.`;
  return told ? [{ ...told, text }] : null;
}

/** "make the dragon nice": it goes over to the other side. */
export function feel(settings: Settings, noun: Noun, mood: 'nice' | 'cross'): Told[] | null {
  if (isHero(settings, noun) && !groupsMeant(settings, 'ENEMIES', noun).length) {
    const { mood: _, ...look } = settings.HERO;
    settings.HERO = mood === 'nice' ? look : { ...look, mood };
    const how = mood === 'nice' ? 'happy' : 'angry';
    return [{ about: 'HERO', text: `The ${settings.HERO.name} looks ${how} now.` }];
  }
  const [from, to] =
    mood === 'nice' ? (['ENEMIES', 'FRIENDS'] as const) : (['FRIENDS', 'ENEMIES'] as const);
  const groups = groupsMeant(settings, from, noun);
  const [there] = groupsMeant(settings, to, noun);
  if (!groups.length && there) return [setCount(settings, to, there, there.count)];
  if (!groups.length || settings.KIND === 'shoot') return null;
  // "one wasp is nice", and "make the enemies nice" speaks of all of them.
  return groups.slice(0, noun.count ? 1 : groups.length).map((group) => {
    const { mood: _, ...look } = group as Look & { count: number };
    const count = Math.min(noun.count ?? group.count, group.count);
    setCount(settings, from, group, group.count - count);
    return setCount(settings, to, mood === 'nice' ? look : { ...look, mood }, count);
  });
}

/** People keep their skin: a red knight wears red. */
export function painted(look: Look, color: string): Partial<Look> {
  return look.coat ? { coat: color } : { color };
}

export function colored({ color }: Noun) {
  return color ? { color } : {};
}

/** "a huge carrot", "a baby walrus" */
export function sized({ size, isBaby }: Noun, usual = 1) {
  if (!size && !isBaby) return {};
  return { size: isBaby || size === 'smaller' ? 0.7 : Math.max(1.5, usual) };
}

/** How somebody looks whom the player named, in the colour and the size of the player's words. */
export function lookOf(noun: Noun): Look {
  const { creature: look, color } = noun;
  const isLast = noun.isLast && isFoe(noun);
  return {
    ...look!,
    ...(color && painted(look!, color)),
    ...sized(isLast ? { size: 'bigger', ...noun } : noun, look!.size),
    ...(isLast && { last: true }),
  };
}
