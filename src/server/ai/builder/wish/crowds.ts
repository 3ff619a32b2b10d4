import { counted } from '../replies/talk';
import { DEFAULTS, type Group, isNeeded, type Kind, type Settings } from '../settings';
import { COLORS, colorName, nearestName } from '../words/colors';
import { creature, isSameCreature, type Look } from '../words/creatures';
import type { Item } from '../words/items';
import { type Noun, nounIn } from '../words/noun';
import { MAN, WOMAN } from '../words/relatives';
import { topicIn } from '../words/topics';
import type { Told } from './index';

// Who and what is in the game, and how many of each.

export type Crowd = 'ENEMIES' | 'ITEMS' | 'FRIENDS';
const CROWDS: Crowd[] = ['ENEMIES', 'ITEMS', 'FRIENDS'];

export const MOST: Record<Crowd, number> = { ENEMIES: 12, ITEMS: 60, FRIENDS: 8 };
const USUAL: Record<Crowd, number> = { ENEMIES: 3, ITEMS: 10, FRIENDS: 3 };
/** What names all kinds at once. */
const ALL: Record<Crowd, string> = { ENEMIES: 'enemy', ITEMS: 'item', FRIENDS: 'friend' };

/** "trex" is how a t-rex is read. */
const isWord = (name: string, word: string) => name === word || name.replace('-', '') === word;

/** Whom the game itself calls so: "fewer ghosts" means those to catch, and not an angry ghost. */
export function called(settings: Settings, word: string): [Crowd, Group<Look | Item>] | null {
  for (const crowd of CROWDS) {
    const groups: Group<Look | Item>[] = settings[crowd];
    const group = groups.find(({ name, plural }) => isWord(name, word) || isWord(plural, word));
    if (group) return [crowd, group];
  }
  return null;
}

export function isHero(settings: Settings, noun: Noun): boolean {
  const { part, creature: who, word } = noun;
  if (noun.isOther || who?.called || (noun.isNew && crowdOf(settings, noun))) return false;
  // "the horses", of a horse race, are the others.
  const [, others] = called(settings, word) ?? [];
  const isOthers = others && others.count > 1 && others.plural === word && others.name !== word;
  // "the chef", where a baker has one for a friend
  const isGuest = others && !isOthers && !isWord(settings.HERO.name, word);
  const isSame = who !== null && isSameCreature(who.name, settings.HERO.name);
  return part === 'hero' || (isSame && !isOthers && !isGuest);
}

export function isRide({ HERO }: Settings, { creature: who }: Noun): boolean {
  return Boolean(who && HERO.ride?.name && isSameCreature(who.name, HERO.ride.name));
}

/** Those that the player speaks of: one kind by its name, or all of them as "the enemies". */
export function groupsMeant(settings: Settings, crowd: Crowd, noun: Noun): Group<Look | Item>[] {
  const groups: Group<Look | Item>[] = settings[crowd];
  const { item, creature: look, color } = noun;
  if (noun.part === ALL[crowd]) {
    // "the blue ones", beside red ones
    const painted = color ? groups.filter((group) => isColored(group, color)) : [];
    return painted.length > 0 ? painted : groups;
  }
  if (look?.called) return groups.filter(({ called }) => called === look.called);
  const isCalled = (group: Look | Item) =>
    group.name === item?.name ||
    group.name === `${colorName(colorOf(group))} ${item?.name}` ||
    // "20 coins", where there are gold coins
    (item &&
      'shape' in group &&
      group.shape === item.shape &&
      group.plural.endsWith(` ${item.plural}`)) ||
    (look && isSameCreature(group.name, look.name));
  const meant = groups.filter(isCalled);
  // "the black dog", beside a white one
  const own = color ? meant.filter((group) => colorOf(group) === color) : [];
  return own.length > 0 ? own : meant;
}

const colorOf = (look: Look | Item) => ('coat' in look && look.coat) || look.color;
/** Aliens have a green of their own. */
export const isColored = (look: Look | Item, color: string) =>
  nearestName(colorOf(look)) === nearestName(color);

/** The crowd in which the player's words name somebody; null when nobody is meant. */
export function crowdOf(settings: Settings, noun: Noun): Crowd | null {
  const isThere = (crowd: Crowd) => groupsMeant(settings, crowd, noun).length > 0;
  // Angry ghosts are called ghosts, too.
  const [own] = (!noun.mood && called(settings, noun.word)) || [];
  // "friendly aliens", beside others
  if (noun.mood === 'nice' && isThere('FRIENDS')) return 'FRIENDS';
  return own && isThere(own) ? own : (CROWDS.find(isThere) ?? null);
}

/** "The dogs are", "The boss is" */
export function theyAre(settings: Settings, noun: Noun): string {
  const crowd = crowdOf(settings, noun);
  if (!crowd && noun.part === 'hero') return `The ${settings.HERO.name} is`;
  const [first, ...others] = crowd ? groupsMeant(settings, crowd, noun) : [];
  if (!first || others.length > 0 || (noun.part === 'enemy' && !noun.isOne))
    return `The ${noun.word} ${areOrIs({ word: noun.word, isOne: noun.isOne && !noun.count })}`;
  return first.count === 1 ? `The ${first.name} is` : `The ${first.plural} are`;
}

export function areOrIs({ word, isOne }: Pick<Noun, 'word' | 'isOne'>): string {
  return isOne || !/s$|men$|mice$|people$/.test(word) ? 'is' : 'are';
}

const ROCKS = /^(?:rock|stone|boulder|asteroid|meteor|meteorite|comet)s?$/;
const ANY_THING = /^(?:gold|(?:coin|star|gem|point|diamond|treasure)s?)$/;
/** A game has one hero, whatever a child calls it. */
const ANY_ONE =
  /^(?:[a-z]+ )?(?:man|guy|boy|girl|woman|lady|person|kid|child|dude|animal|(?:rid|driv|skat|ski|surf|bik|rac|runn|box|fight|climb|play)er)$/;
const YOUNG = /^(?:bab(?:y|ies)|kids?|child(?:ren)?)$/;
const ANY_FOE = /^(?:(?:monster|beast|creature|villain)s?|animals|people|others|guys)$/;

/** On four legs, with ears and a tail or without. */
function looksLike(one: Look | null, other: Look): boolean {
  const has = ({ ears, tail, coat, ride, body }: Look) =>
    coat || ride || body ? '' : `${Boolean(ears)} ${Boolean(tail)}`;
  return one !== null && has(one) !== '' && has(one) === has(other);
}

/** Who is called so can be no boy, and no girl. */
const NOT_HERO: Record<string, RegExp> = { boy: /^(?:she|her)$/, girl: /^(?:he|him)$/ };

/** "her", where a knight saves a princess */
function ofOtherSex({ HERO, ...others }: Settings, word: string): Group<Look | Item> | undefined {
  const isHer = /^(?:she|her)$/.test(word);
  const isNotHero = isHer ? HERO.coat && !WOMAN.test(HERO.name) : WOMAN.test(HERO.name);
  if (!isNotHero || !(isHer || /^(?:he|him)$/.test(word))) return undefined;
  const alone = CROWDS.flatMap((crowd): Group<Look | Item>[] => others[crowd]).filter(
    ({ count }) => count === 1,
  );
  const [only, ...more] = alone.filter(({ name }) => (isHer ? WOMAN : MAN).test(name));
  if (only || isHer) return more.length === 0 ? only : undefined;
  // "him", where a girl feeds a monster
  const [one, ...rest] = alone;
  const isSomebody = one && (!('shape' in one) || one.shape === 'friend');
  return isSomebody && rest.length === 0 && !WOMAN.test(one.name) ? one : undefined;
}

/** Children say "coins" for whatever is collected, and "monsters" for whoever is in the way. */
export function inThisGame<N extends Noun | null>(settings: Settings, noun: N): N {
  const [one, ...rest] = settings.ENEMIES;
  // "she is too fast", where a boy runs from his teacher
  if (
    noun &&
    one?.count === 1 &&
    rest.length === 0 &&
    NOT_HERO[settings.HERO.name]?.test(noun.word)
  )
    return { ...noun, part: null, word: one.name, creature: one, isThe: true };
  // "the blue ones", beside red ones
  if (noun?.part === 'it' && noun.color) {
    const { color } = noun;
    const crowd = CROWDS.find((each) =>
      settings[each].some((group: Look | Item) => isColored(group, color)),
    );
    return crowd ? { ...noun, part: ALL[crowd] } : noun;
  }
  // "make the animals smaller", where one rescues dogs, cats and bunnies
  const { ITEMS: all } = settings;
  const areAll = noun?.word === 'animals' && all.length > 1;
  if (areAll && all.every(({ shape }) => shape === 'friend'))
    return { ...noun, part: 'item', creature: null };
  const other = noun && ofOtherSex(settings, noun.word);
  if (other)
    return { ...noun, part: null, word: other.name, creature: other, isThe: true, isOne: true };
  if (!noun || isHero(settings, noun) || crowdOf(settings, noun)) return noun;
  // "the babies should be yellow", of a family of ducks
  const kin = YOUNG.test(noun.word)
    ? settings.FRIENDS.find(({ name, player }) => name === settings.HERO.name && !player)
    : undefined;
  if (kin && noun.isThe) return { ...noun, part: 'friend', creature: null };
  if (noun.isThe && ANY_ONE.test(noun.word)) return { ...noun, part: 'hero', creature: null };
  const { ITEMS, ENEMIES } = settings;
  // "the other cars", in a race against trucks
  if (noun.isOther && noun.creature && one) return { ...noun, part: 'enemy', creature: null };
  // "a bigger restaurant", where one serves
  const isPlace = ITEMS.some(({ deed }) => deed) && topicIn(noun.word)?.near === 'does';
  if (isPlace && !noun.creature && !noun.item) return { ...noun, part: 'world' };
  // "the space cat", where one is a cat
  const isUnknown = noun.isThe && !noun.creature && !noun.item && !noun.part;
  const last = isUnknown ? nounIn(`the ${/ (\w+)$/.exec(noun.word)?.[1]}`) : null;
  if (last?.creature && (isHero(settings, last) || crowdOf(settings, last))) return last as N;
  // "make the wombat bigger": whom no list knows, the game may.
  // "my car", of a police car
  const isCalled = ({ name, plural, called }: Look | Item) =>
    called?.toLowerCase() === noun.word ||
    [name, plural].some(
      (each) =>
        ` ${each}`.endsWith(` ${noun.word}`) ||
        // "the drops", of dewdrops
        (noun.word.length > 4 && each.endsWith(noun.word)) ||
        // "the police", in their cars
        (noun.creature !== null && each.startsWith(`${noun.word} `)),
    );
  // "my ship", of a spaceship, and "my board", of a kid on a skateboard
  const { ride } = settings.HERO;
  if (ride?.name && noun.isThe && !noun.creature && !noun.item && ride.name.endsWith(noun.word))
    return inThisGame(settings, nounIn(`the ${ride.name}`)! as N);
  const isDriven = ride && noun.isThe && settings.HERO.name.endsWith(noun.word);
  // "my ship", where one is a robot: that is what one plays.
  const isMine = noun.isMine && noun.isOne && noun.creature?.ride && !isRide(settings, noun);
  if (isDriven || isMine || isCalled(settings.HERO)) return { ...noun, part: 'hero' };
  const somebody = [...ENEMIES, ...settings.FRIENDS].find(isCalled);
  if (somebody) return { ...noun, creature: somebody };
  const thing = ITEMS.find(isCalled);
  if (thing) return { ...noun, item: thing };
  // "the rocks are too fast", of asteroids
  const rocks = ROCKS.test(noun.word)
    ? [...ENEMIES.map(({ plural }) => plural), settings.DANGER.name].find((name) =>
        ROCKS.test(name),
      )
    : undefined;
  if (rocks && rocks !== noun.word) return inThisGame(settings, nounIn(`the ${rocks}`)! as N);
  // "make the boss bigger", of a dinosaur boss
  const boss = /^boss(?:es)?$/.test(noun.word) && ENEMIES.findLast(({ size = 1 }) => size >= 2);
  if (boss) return { ...noun, word: boss.name, creature: boss };
  const [foe, ...others] = ENEMIES;
  // "the dogs are too fast", of wolves; but "my dog is called rex" speaks of none in the game, and "lions should chase
  // me" of others.
  const isMeant =
    foe && others.length === 0 && noun.isOne === (foe.count === 1) && looksLike(noun.creature, foe);
  // A wolf looks like a horse, too, and is not the one that is ridden.
  if (isMeant && noun.isThe && !noun.isMine && noun.mood !== 'cross' && !isRide(settings, noun))
    return { ...noun, word: foe.plural, creature: foe };
  const isBall = settings.KIND === 'ball' && /^(?:ball|puck)s?$/.test(noun.word);
  const [part, groups] =
    ANY_THING.test(noun.word) || isBall
      ? (['item', isBall ? ITEMS.slice(0, 1) : ITEMS] as const)
      : ANY_FOE.test(noun.word)
        ? ENEMIES.length === 0 && noun.word === 'others'
          ? (['item', ITEMS] as const)
          : (['enemy', ENEMIES] as const)
        : [null, []];
  const [only, ...more] = groups;
  const areMany = part === 'enemy' && more.length > 0 && noun.isThe && !noun.isOne;
  if (areMany) return { ...noun, part, word: 'enemies', creature: null };
  if (!part || !only || more.length > 0) return noun;
  const word = only.count === 1 ? only.name : only.plural;
  return { ...noun, part, word, creature: null, item: null, isOne: only.count === 1 };
}

/** Changes those that are meant, and answers which they were. */
export function changeMeant(
  settings: Settings,
  noun: Noun,
  change: (group: Group<Look | Item>) => object,
): Crowd | null {
  const crowd = crowdOf(settings, noun);
  if (!crowd) return null;
  const meant = groupsMeant(settings, crowd, noun);
  const groups: Group<Look | Item>[] = settings[crowd];
  const next = groups.map((group) =>
    meant.includes(group) ? { ...group, ...change(group) } : group,
  );
  Object.assign(settings, { [crowd]: next });
  return crowd;
}

/** "10 coins", "3 more ghosts", "another dog", "fewer bees", "only one zombie". */
export function amountAsked(noun: Noun, old: number, adds: boolean): number | null {
  const { count, amount, isOne } = noun;
  if (amount === 'none') return 0;
  if (amount === 'fewer') return Math.min(old - 1, count ? old - count : Math.round(old * 0.5));
  if (amount === 'double') return old * 2;
  if (amount === 'half') return old * 0.5;
  if (amount === 'only') return count ?? (isOne ? 1 : old);
  if (count) return adds || amount === 'more' ? old + count : count;
  if (amount !== 'more' && !adds) return null;
  return isOne ? old + 1 : old > 0 ? old * 1.5 + 1 : null;
}

/** "robots, and a big robot at the end": the big one is another. */
export function apart<T extends Look | Item>(look: T, there: Group<Look | Item>[]): T {
  const isOther = there.some(({ name, size }) => name === look.name && size !== look.size);
  if (!isOther || !look.size) return look;
  const how = look.size > 1 ? 'big' : 'little';
  return { ...look, name: `${how} ${look.name}`, plural: `${how} ${look.plural}` };
}

/** "a white dog and a black dog": each has its colour in its name, as they are two kinds. */
export function calledInColor<T extends Look | Item>(look: T, color: string): T {
  const named = (name: string) => `${colorName(color)} ${name}`;
  return { ...look, name: named(look.name), plural: named(look.plural) };
}

/** What is red or orange already. */
const REDDISH = /^[c-f].[0-8]/;

/** Where one catches ghosts, those who hunt are angry ones, and red. */
export function unlikeCaught<T extends Look | Item>({ ITEMS }: Settings, look: T): T {
  if (!ITEMS.some(({ name }) => name === look.name)) return look;
  const own = look.coat ? 'coat' : 'color';
  const color = REDDISH.test(look[own]!) ? COLORS.purple : COLORS.red;
  return { ...look, [own]: color, name: `angry ${look.name}`, plural: `angry ${look.plural}` };
}

/** Brings somebody or something into the game, or changes how many of them are there. */
export function bring(
  settings: Settings,
  crowd: Crowd,
  noun: Noun,
  look: Look | Item,
  adds: boolean,
): Told[] {
  const kin = groupsMeant(settings, crowd, noun);
  const { color } = noun;
  const isOther = adds && color && kin.every((group) => colorOf(group) !== color);
  // "my friend leo", beside another one
  const isNamed = look.called !== undefined;
  look = isOther && kin.length > 0 ? calledInColor(look, color) : apart(look, kin);
  if (crowd === 'ENEMIES') look = unlikeCaught(settings, look);
  // Beside Rocky, "another dog" has no name.
  const isOneMore = !isNamed && (adds || noun.amount === 'more' || (noun.isOne && !noun.isThe));
  const there = kin.filter(
    ({ name, called, ...group }) =>
      name === look.name ||
      // "we need a pet", where two play
      !(look.size || isOther || isNamed || (isOneMore && (called || 'player' in group))),
  );
  if (there.length > 0) {
    // "add 3 enemies" does not mean 3 of each kind, and "more robots" no more bosses.
    const others = there.filter((group) => !('last' in group));
    const all = others.length > 0 ? others : there;
    // "5 more apples", where some are red and some are yellow
    const isSome = adds || (noun.count && noun.amount === 'more');
    const meant = isSome ? (adds ? there : all).slice(0, 1) : all;
    // "20 shells", where some are pink and some are purple
    const inAll = isSome || (noun.amount && noun.amount !== 'only') ? undefined : noun.count;
    return meant.map((group, i) => {
      if (inAll && meant.length > 1)
        return setCount(settings, crowd, group, Math.floor((inAll + i) / meant.length));
      // "i want to see the ghosts" asks for no more of them.
      const isSame = noun.isThe && !noun.amount && !noun.count;
      const more = amountAsked(noun, group.count, true);
      const count = isSame
        ? group.count
        : (amountAsked(noun, group.count, adds) ?? more ?? group.count);
      return setCount(settings, crowd, group, count);
    });
  }
  const isAlone = noun.isOne && (crowd !== 'ITEMS' || /^(?:key|egg)$/.test(look.name));
  const many = amountAsked(noun, 0, true) ?? USUAL[crowd];
  // "more gold", "add candy"
  const isMass = / of |^gold |^cand/.test(look.plural);
  const isOne = noun.isOne && !isMass;
  const count = noun.count ?? (isAlone ? 1 : Math.max(many, isOne ? 1 : USUAL[crowd]));
  return [setCount(settings, crowd, { ...look, count: 0 }, count)];
}

/** What such a game has otherwise, for "add enemies" where there are none. */
export function usualFoe({ KIND }: Settings): Look {
  const [usual] = DEFAULTS[KIND].ENEMIES;
  const { count: _, ...look } = usual ?? { ...creature('monster')!, count: 1 };
  return { ...look, mood: 'cross' };
}

export function setCount(
  settings: Settings,
  crowd: Crowd,
  group: Group<Look | Item>,
  wanted: number,
): Told {
  const groups: Group<Look | Item>[] = settings[crowd];
  const isLast = 'last' in group;
  const others = groups.filter((each) => each.name !== group.name && 'last' in each === isLast);
  const most = isLast ? MOST[crowd] : roomFor(settings, crowd);
  const where = most === MOST[crowd] ? 'in' : 'on the platforms: try “add 20 platforms”';
  const room = most - others.reduce((sum, { count }) => sum + count, 0);
  if (room < 1 && wanted > 0)
    return { about: crowd, text: `No more ${group.plural} fit ${where}.` };
  // Without a boss there are still the zombies to beat.
  const rest = isLast ? groups.filter(({ name }) => name !== group.name) : others;
  const least = isNeeded(settings, crowd) && rest.length === 0 ? 1 : 0;
  const count = Math.max(least, Math.min(room, Math.round(wanted)));
  const next = { ...group, count };
  const at = groups.findIndex(({ name }) => name === group.name);
  const all = at < 0 ? [...groups, next] : groups.with(at, next);
  Object.assign(settings, { [crowd]: all.filter((each) => each.count > 0) });
  const full = wanted <= count ? '' : ` No more fit ${where}.`;
  const when = isLast && count > 0 ? FIGHT[settings.KIND] : '';
  const needed = wanted < least ? ' Without any there is nothing to win.' : '';
  const text =
    group.count === 1 && count === 0 ? `The ${group.name} is gone.` : tellGroup(crowd, next);
  return { about: crowd, text: `${text}${when}${full}${needed}` };
}

const STARS = ' At the end comes the big fight: each star you catch hits the boss!';
/** How one beats whoever comes last. */
const FIGHT: Record<Kind, string> = {
  jump: STARS,
  collect: STARS,
  maze: STARS,
  shoot: ' The big fight comes in the last wave.',
  race: ' In a race all start together.',
  ball: ' On the field all play from the start.',
};

/** In a jump game each enemy needs a platform to rest on, which is every fifth. */
function roomFor({ KIND, LENGTH, DANGER }: Settings, crowd: Crowd): number {
  const isOnPlatforms = KIND === 'jump' && crowd === 'ENEMIES' && DANGER.name !== 'traffic';
  return isOnPlatforms ? Math.floor(LENGTH / 5) : MOST[crowd];
}

function tellGroup(crowd: Crowd, { name, plural, count }: Group<Look | Item>): string {
  if (count === 0) return `The ${plural} are gone.`;
  if (crowd === 'FRIENDS') {
    return count === 1
      ? `Your friend the ${name} goes along with you now.`
      : `${count} ${plural} go along with you now.`;
  }
  return `There ${count === 1 ? 'is' : 'are'} ${counted({ name, plural, count })} now.`;
}
