import type { Engine } from '../follows';
import type { Settings } from '../settings';
import { an } from '../talk';
import { COLORS, colorName } from '../words/colors';
import { creature, type Look, mixed, unknownCreature } from '../words/creatures';
import { friendItem, type Item } from '../words/items';
import { isFoe, type Noun, nounIn } from '../words/noun';
import { pieceName } from '../words/ready-pieces';
import { DANGERS, WORLDS } from '../words/worlds';
import { amountOf, askAmount, set, tell } from './amounts';
import { type Ask, isEquipment, isUnknown } from './asks';
import { dress, regrown, wear } from './clothes';
import {
  bring,
  type Crowd,
  changeMeant,
  crowdOf,
  groupsMeant,
  inThisGame,
  isHero,
  setCount,
  usualFoe,
} from './crowds';
import { areOrIs, graded, isPaint, usual } from './grades';
import type { Told } from './index';
import { THEM } from './patterns';
import { built, equipped, goTo, growsLeaves, jumpOver, planted, switched } from './places';

// What each way of asking does to a game that is there. `null`: that game has nothing of the kind.

export function doAsked(settings: Settings, asked: Ask, engine: Engine): Told[] | null {
  // Whoever comes new is called by the right name.
  const isThere =
    'what' in asked && asked.act !== 'be' && (asked.act !== 'add' || speaksOfThose(asked));
  const ask = isThere ? ({ ...asked, what: inThisGame(settings, asked.what) } as Ask) : asked;
  switch (ask.act) {
    case 'grade':
      // "the pink one" is somebody, and nobody knows who.
      if (ask.what?.part === 'it' && (ask.what.color || /^ones?$/.test(ask.what.word))) return null;
      if (ask.what?.cloth) return regrown(settings, ask.what, ask.how);
      if (ask.what?.creature && /^(?:nicer|scarier)$/.test(ask.how)) {
        return feel(settings, ask.what, ask.how === 'nicer' ? 'nice' : 'cross');
      }
      return graded({ ...ask, settings }) ?? bringGraded(settings, ask);
    case 'add':
      return !ask.to || isOfGame(settings, ask.to) ? add(settings, ask.what, ask.adds) : null;
    case 'remove':
      return remove(settings, ask.what);
    case 'dislike':
      return dislike(settings, ask);
    case 'paint':
      return paint(settings, ask.what, ask.color);
    case 'swap':
      return swap(settings, ask.what, ask.into);
    case 'be':
      return become(settings, ask.what, false);
    case 'wear':
      return dress(settings, inThisGame(settings, ask.who), ask.what);
    case 'mood':
      // "can they be nice": whoever is in the way.
      return feel(settings, THEM.test(ask.what.word) ? nounIn('enemies')! : ask.what, ask.mood);
    case 'other':
      return another(settings, ask.what);
    case 'usual':
      return usual(settings, ask.what);
    case 'turn':
      return turn(settings, ask.into, engine);
  }
}

/** What is given to the hero or to the game comes; "give the ghosts more lives" is another matter. */
function isOfGame(settings: Settings, to: Noun): boolean {
  return (
    isHero(settings, inThisGame(settings, to)) ||
    // "the lava needs a crocodile"
    Boolean(to.danger || to.world) ||
    /^(?:it|game|world|level|maze|all|sky|ground)$/.test(to.part ?? '')
  );
}

/** "a bigger boss", where there is none yet */
function bringGraded(
  settings: Settings,
  { what, how }: Extract<Ask, { act: 'grade' }>,
): Told[] | null {
  if (!what || what.isThe || !/^(?:bigger|smaller)$/.test(how)) return null;
  if (!what.creature && !what.item && !isEquipment(what)) return null;
  if (isHero(settings, what) || crowdOf(settings, what)) return null;
  const told = add(settings, { ...what, size: how }, true);
  const [first] = told ?? [];
  return told && first && !what.creature
    ? [...told, { ...first, text: 'I cannot change how big that is, though.' }]
    : told;
}

/** "fewer coins" */
function speaksOfThose({ what, adds }: { what: Noun; adds: boolean }): boolean {
  return !adds && /^(?:fewer|half|double|only)$/.test(what.amount ?? '');
}

function add(settings: Settings, noun: Noun, adds: boolean): Told[] | null {
  const { part, color, size, how } = noun;
  const isColored = color && !adds && !noun.count;
  // "blue trees", "pink lava"
  if (isColored && (growsLeaves(settings, noun.word) || isDanger(settings, noun))) {
    return paint(settings, noun, color);
  }
  const stands =
    planted(settings, noun, false) ??
    built(settings, noun, false) ??
    equipped(settings, noun, false);
  if (stands) return [stands];
  // Where no pad fits in, it is the hero who gets faster.
  if (pieceName(noun.word) === 'speed pad') {
    return graded({ settings, what: null, how: 'faster', strong: false });
  }
  if (
    /^(?:fewer|only)$/.test(noun.amount ?? '') &&
    !crowdOf(settings, noun) &&
    !amountOf(noun, settings.KIND)
  )
    return null;
  if (noun.cloth && !noun.creature) return wear(settings, noun, true);
  const last = settings.ENEMIES.at(-1);
  // "another one"
  if (part === 'it')
    return noun.amount === 'more' && last
      ? [setCount(settings, 'ENEMIES', last, last.count + 1)]
      : null;
  // "pink cat", "a bigger dog": about those that are there.
  const isThere = isHero(settings, noun) || crowdOf(settings, noun) !== null;
  if (isColored && (isThere || part)) return paint(settings, noun, color);
  // "a nice wolf": the one that is there changes sides.
  if (noun.mood && crowdOf(settings, noun) && !adds && !noun.count) {
    return feel(settings, noun, noun.mood);
  }
  const grade = size ?? how;
  if (grade && isThere && !adds && !noun.count)
    return graded({ settings, what: noun, how: grade, strong: false });
  const amount = amountOf(noun, settings.KIND);
  if (amount && (amount !== 'LENGTH' || noun.count || noun.amount || adds)) {
    return askAmount(settings, amount, noun, adds);
  }
  const feature = switched(settings, noun, true);
  if (feature) return [feature];
  if (noun.danger && settings.KIND === 'jump') return [jumpOver(settings, noun.danger)];
  // "add a volcano"
  if (noun.world && !noun.item && !noun.creature && !noun.amount && !noun.size)
    return [goTo(settings, noun.world)];
  // "i want the fox to eat the gems" asks for no second one.
  if (noun.isThe && isHero(settings, noun)) return null;
  const newcomer = placeOf(settings, noun);
  if (!newcomer) return null;
  const [crowd, look] = newcomer;
  return bring(settings, crowd, noun, look, adds);
}

/** Where somebody or something new belongs, and how it looks. */
function placeOf(settings: Settings, noun: Noun): [Crowd, Look | Item] | null {
  const { part, creature: who, item, world } = noun;
  if (part === 'enemy') return ['ENEMIES', settings.ENEMIES[0] ?? usualFoe(settings)];
  if (/^(?:girl|boy)friend$/.test(noun.word)) return ['FRIENDS', settings.HERO];
  if (part === 'friend') {
    return [
      'FRIENDS',
      settings.FRIENDS[0] ?? creature(settings.HERO.name === 'dog' ? 'cat' : 'dog')!,
    ];
  }
  if (part === 'item') return settings.ITEMS[0] ? ['ITEMS', settings.ITEMS[0]] : null;
  // "add a moon" wants it in the sky.
  if (item && !(world && noun.isOne)) return ['ITEMS', { ...item, ...colored(noun) }];
  if (!who) return null;
  const there = crowdOf(settings, noun);
  if (there === 'ITEMS') return [there, friendItem(lookOf(noun))];
  // Whoever is in a race drives along.
  const isRival = settings.KIND === 'race' || there === 'ENEMIES' || isFoe(noun);
  if (isRival && noun.mood !== 'nice') return ['ENEMIES', { ...lookOf(noun), mood: 'cross' }];
  const { mood: _, ...friendly } = lookOf(noun);
  return ['FRIENDS', friendly];
}

function remove(settings: Settings, named: Noun): Told[] | null {
  // "no scary things"
  const isFoes = named.part === 'item' && named.mood === 'cross';
  const noun: Noun = isFoes ? { ...named, part: 'enemy' } : named;
  if (noun.cloth && !noun.creature) return wear(settings, noun, false);
  const stands =
    planted(settings, noun, true) ?? built(settings, noun, true) ?? equipped(settings, noun, true);
  if (stands) return [stands];
  const amount = amountOf(noun, settings.KIND);
  if (amount === 'HEARTS' && noun.count) {
    return askAmount(settings, amount, { ...noun, amount: 'fewer' }, false);
  }
  if (amount === 'SECONDS') {
    set(settings, amount, 0);
    return [tell(settings, amount)];
  }
  const feature = switched(settings, noun, false);
  if (feature) return [feature];
  if (settings.KIND === 'jump' && isDanger(settings, noun)) {
    return [jumpOver(settings, noun.danger === 'water' ? 'clouds' : 'water')];
  }
  const crowd = crowdOf(settings, noun);
  // "not a robot": somebody has to play.
  if (!crowd && noun.isOne && noun.part !== 'hero' && isHero(settings, noun))
    return another(settings, nounIn('hero')!);
  if (!crowd) return null;
  // "delete half of the stars"
  const isHalf = noun.amount === 'half';
  return groupsMeant(settings, crowd, noun).map((group) =>
    setCount(
      settings,
      crowd,
      group,
      isHalf ? group.count / 2 : group.count - (noun.count ?? group.count),
    ),
  );
}

function isDanger({ DANGER }: Settings, { danger }: Noun): boolean {
  return danger !== null && DANGERS[danger]![0] === DANGER.name;
}

/** Noise, weather and friends go; whoever is in the way gets weaker, and a scary one nice. */
function dislike(
  settings: Settings,
  { what: noun, scares, isUgly }: Extract<Ask, { act: 'dislike' }>,
): Told[] | null {
  const crowd = crowdOf(settings, noun);
  if (crowd === 'FRIENDS' || switched({ ...settings }, noun, false)) return remove(settings, noun);
  if (crowd !== 'ENEMIES' || isUgly) return null;
  return (
    (scares && feel(settings, noun, 'nice')) ||
    graded({ settings, what: noun, how: 'slower', strong: false })
  );
}

function paint(settings: Settings, noun: Noun, color: string): Told[] | null {
  if (noun.cloth) return wear(settings, { ...noun, color }, true);
  const text = `The ${noun.word} ${areOrIs(noun)} ${colorName(color)} now.`;
  if (growsLeaves(settings, noun.word)) {
    settings.LEAVES = color;
    return [{ about: 'LEAVES', text }];
  }
  if (noun.part === 'all') {
    for (const name of ['SKY', 'GROUND', 'PAINT'] as const) settings[name] = color;
    return [{ about: 'SKY', text: `Everything is ${colorName(color)} now.` }];
  }
  if (noun.part === 'sky' || noun.part === 'ground') {
    const about = noun.part === 'sky' ? 'SKY' : 'GROUND';
    settings[about] = color;
    return [{ about, text }];
  }
  if (noun.part === 'paint') {
    if (!isPaint(settings, noun.word)) return null;
    settings.PAINT = color;
    return [{ about: 'PAINT', text }];
  }
  if (isDanger(settings, noun)) {
    settings.DANGER = { name: settings.DANGER.name, color };
    return [{ about: 'DANGER', text }];
  }
  if (isHero(settings, noun) || (noun.part === 'it' && !/^ones?$/.test(noun.word))) {
    settings.HERO = { ...settings.HERO, ...painted(settings.HERO, color) };
    return [{ about: 'HERO', text: `The ${settings.HERO.name} is ${colorName(color)} now.` }];
  }
  const crowd = changeMeant(settings, noun, (group) => painted(group as Look, color));
  return crowd && [{ about: crowd, text }];
}

/** "turn the ghosts into zombies", "change the coins to stars", "make the cat a dog". */
function swap(settings: Settings, old: Noun, next: Noun): Told[] | null {
  const color = COLORS[next.word];
  if (color) return paint(settings, old, color);
  if (old.danger && next.danger && settings.KIND === 'jump') {
    return [jumpOver(settings, next.danger)];
  }
  if (isHero(settings, old))
    return trade(settings, next) ?? become(settings, next, Boolean(old.creature));
  const crowd = crowdOf(settings, old);
  // "lava instead of water": another place, where neither is in the way.
  if (!crowd && next.world && !next.creature && (old.world || old.danger)) {
    return [goTo(settings, next.world)];
  }
  const look = crowd && lookFor(crowd, next);
  const meant = crowd ? groupsMeant(settings, crowd, old) : [];
  if (!look) return null;
  if (meant.every(({ name }) => name === look.name)) {
    return next.color ? paint(settings, old, next.color) : null;
  }
  const swapped = settings[crowd].map((group) =>
    (meant as object[]).includes(group) ? { ...look, count: next.count ?? group.count } : group,
  );
  Object.assign(settings, { [crowd]: swapped });
  const called = old.part === 'item' ? meant[0]!.plural : old.word;
  const now = areOrIs(old) === 'is' ? `is ${an(look.name)}` : `are ${look.plural}`;
  return [{ about: crowd, text: `The ${called} ${now} now.` }];
}

function lookFor(crowd: Crowd, noun: Noun): Look | Item | null {
  if (crowd === 'ITEMS') return noun.item ?? (noun.creature && friendItem(lookOf(noun)));
  const { creature: who, item } = noun;
  // Whoever is called a cupcake gets its name and its colour.
  const look = who ? lookOf(noun) : item && { ...unknownCreature(item.name), color: item.color };
  return look && (crowd === 'ENEMIES' ? { ...look, mood: 'cross' } : look);
}

/** "swap the cat and the dog": each takes the place of the other. */
function trade(settings: Settings, noun: Noun): Told[] | null {
  const crowd = noun.isThe && noun.creature ? crowdOf(settings, noun) : null;
  const { HERO } = settings;
  const told = crowd && become(settings, noun, false);
  if (told)
    changeMeant(settings, noun, () => (crowd === 'ENEMIES' ? { ...HERO, mood: 'cross' } : HERO));
  return told;
}

/** An animal that becomes a ninja stays the animal. */
function become(settings: Settings, noun: Noun, stays: boolean): Told[] | null {
  // "i want to be the bad guy"
  const look = noun.creature ? lookOf(noun) : noun.part === 'enemy' ? usualFoe(settings) : null;
  if (!look) return null;
  const isDressed = stays && look.coat && !settings.HERO.coat && !look.name.includes(' ');
  settings.HERO = isDressed ? mixed(look, settings.HERO) : look;
  return [{ about: 'HERO', text: `You are ${an(settings.HERO.name)} now.` }];
}

const OTHER_HEROES = ['fox', 'panda', 'robot', 'unicorn', 'ninja', 'dragon'];
const OTHER_COLORS = ['purple', 'orange', 'turquoise', 'pink', 'yellow', 'blue'];

/** "another place", "a different animal", "change the colour of the sky": the builder picks one. */
function another(settings: Settings, noun: Noun): Told[] | null {
  const after = (all: string[], now: string) => all[(all.indexOf(now) + 1) % all.length]!;
  if (noun.part === 'hero') {
    return become(settings, nounIn(after(OTHER_HEROES, settings.HERO.name))!, false);
  }
  if (noun.part === 'world') return [goTo(settings, after(Object.keys(WORLDS), settings.WORLD))];
  const now = { sky: settings.SKY, ground: settings.GROUND, hero: settings.HERO.color };
  const color = after(OTHER_COLORS, colorName(now[noun.part as keyof typeof now] ?? ''));
  return paint(settings, noun, COLORS[color]!);
}

/** "make the dragon nice": it goes over to the other side. */
function feel(settings: Settings, noun: Noun, mood: 'nice' | 'cross'): Told[] | null {
  if (isHero(settings, noun) && !groupsMeant(settings, 'ENEMIES', noun).length) {
    const { mood: _, ...look } = settings.HERO;
    settings.HERO = mood === 'nice' ? look : { ...look, mood };
    const how = mood === 'nice' ? 'happy' : 'angry';
    return [{ about: 'HERO', text: `The ${settings.HERO.name} looks ${how} now.` }];
  }
  const [from, to] =
    mood === 'nice' ? (['ENEMIES', 'FRIENDS'] as const) : (['FRIENDS', 'ENEMIES'] as const);
  const [group] = groupsMeant(settings, from, noun);
  const [there] = groupsMeant(settings, to, noun);
  if (!group && there) return [setCount(settings, to, there, there.count)];
  if (!group || settings.KIND === 'shoot') return null;
  const { mood: _, ...look } = group as Look & { count: number };
  setCount(settings, from, group, 0);
  return [setCount(settings, to, mood === 'nice' ? look : { ...look, mood }, group.count)];
}

/** "make it night", "make it a dragon", "make it candyland". */
function turn(settings: Settings, into: string, _engine: Engine): Told[] | null {
  const where = into.replace(/^(?:in|on|at|under|into|to) (?:the )?/, '').replace(/ instead$/, '');
  const noun = nounIn(where);
  const piece = noun && equipped(settings, noun, false);
  if (piece) return [piece];
  if (!noun || isUnknown(noun)) return null;
  const color = COLORS[noun.word];
  if (color) return null;
  if (noun.world && !noun.count) {
    const told = [goTo(settings, noun.world)];
    if (noun.danger && settings.KIND === 'jump') told.push(jumpOver(settings, noun.danger));
    return told;
  }
  const feature = switched(settings, noun, true);
  if (feature) return [feature];
  if (noun.part === 'hearts' || noun.part === 'seconds' || noun.part === 'minutes') {
    return add(settings, noun, false);
  }
  return noun.creature ? become(settings, noun, false) : null;
}

/** People keep their skin: a red knight wears red. */
export function painted(look: Look, color: string): Partial<Look> {
  return look.coat ? { coat: color } : { color };
}

function colored({ color }: Noun) {
  return color ? { color } : {};
}

/** How somebody looks whom the player named, in the colour and the size of the player's words. */
export function lookOf({ creature: look, color, size }: Noun): Look {
  return {
    ...look!,
    ...(color && painted(look!, color)),
    ...(size && { size: size === 'bigger' ? 1.5 : 0.7 }),
  };
}
