import type { Settings } from '../settings';
import { unknownCreature } from '../words/creatures';
import { oneOf } from '../words/english';
import { friendItem, item, unknownItem } from '../words/items';
import { isFoe, type Noun, nounIn } from '../words/noun';
import { type Weapon, weaponIn, weaponOf, withWeapon } from '../words/weapons';
import { amountAsked, bring, crowdOf, isHero, setCount, usualFoe } from './crowds';
import type { Told } from './index';
import { drive, lookOf } from './looks';
import { isStranger } from './ways-of-asking';

// Who and what comes for a purpose: "mice to catch" are no friends, "bombs you must not touch" no weapon.

/** These come from above; so does in a garden whatever one must not touch. */
const COMES_DOWN =
  /^(?:raindrop|meteor|meteorite|asteroid|comet|hailstone|icicle|fireball|bomb|missile)s?$/;
const TAKEN = /^(?:find|collect|eat|drink|catch|pick up|save|rescue|chase|hunt)$/;
const FIGHTS = /^(?:jump|collect|maze|shoot)$/;

/** `null`: such a game has no place for them. `undefined`: they come as anybody does. */
export function comeFor(settings: Settings, noun: Noun, adds: boolean): Told[] | null | undefined {
  const { verb, creature: who, item: thing, part, danger, isLying } = noun;
  if (/^(?:goalie|goal ?keeper)$/.test(noun.word)) return withKeeper(settings);
  // "cows on the road" run along with nobody.
  const isOnRoad = isLying && adds && settings.KIND === 'race' && who && !who.ride && !thing;
  // "my dad should be at the end"
  const isMet =
    noun.isLast && adds && who && !noun.mood && !isFoe(noun) && settings.KIND !== 'race';
  // "add bombs", where all that one catches comes from above
  const isAmongThem =
    adds && !who && COMES_DOWN.test(noun.word) && settings.ITEMS.some(({ falls }) => falls);
  const purpose = noun.purpose ?? (isOnRoad || isAmongThem ? 'flee' : isMet ? 'find' : undefined);
  // "arrows on the floor" are no weapon.
  if (isLying && !who && !thing && weaponIn(noun.word)) return null;
  const { KIND, DANGER, LEARN } = settings;
  // Nobody only looks on.
  if (purpose === 'watch') return null;
  // "7 friends to save", where one saves kids
  const saved = settings.ITEMS.find(({ shape }) => shape === 'friend');
  if (purpose === 'find' && part === 'friend' && saved)
    return [
      setCount(settings, 'ITEMS', saved, amountAsked(noun, saved.count, adds) ?? saved.count),
    ];
  if (!purpose || part || danger) return undefined;
  if (purpose === 'ride') return drive(settings, noun);
  // "i want to sell pizza too", "can i help horses" are for whoever has guests.
  if (purpose === 'serve')
    return settings.ITEMS.some(({ deed }) => deed && (who || deed.way === 'brings'))
      ? undefined
      : null;
  if (purpose === 'throw') {
    const own = thing && FIGHTS.test(KIND) && weaponIn(`throw ${thing.plural} at`);
    return own ? [armedWith(settings, own)] : thing ? null : undefined;
  }
  if (purpose === 'fall' && thing && !COMES_DOWN.test(noun.word)) {
    const told = bring(settings, 'ITEMS', noun, thing, adds);
    if (KIND !== 'collect' || settings.ITEMS.some(({ deed }) => deed)) return told;
    settings.ITEMS = settings.ITEMS.map((each) => ({ ...each, falls: true }));
    return [...told, { about: 'ITEMS', text: 'All that you catch comes from above.' }];
  }
  // "scrolls to find", "survivors to save": a game can have what no list knows.
  if (purpose === 'find' && isStranger(noun) && TAKEN.test(verb ?? '') && KIND !== 'ball') {
    const name = oneOf(noun.word);
    const isSaved = /^(?:rescue|save|chase|hunt)$/.test(verb!);
    const look = isSaved ? friendItem(unknownCreature(name)) : unknownItem(name);
    return bring(settings, 'ITEMS', noun, { ...look, verb: verb! }, adds);
  }
  const isFight = purpose === 'fight';
  // "smaller fish i can eat", where one is a fish
  if (!who || (thing && !isHero(settings, noun))) {
    const isDown = COMES_DOWN.test(noun.word);
    if (purpose === 'find' || !(thing || isDown)) return undefined;
    const look = thing ?? item('rock')!;
    const name = isDown ? noun.word.replace(/([^s])$/, '$1s') : look.plural;
    if (KIND === 'shoot') {
      const ball = { name: name.replace(/s$/, ''), plural: name, color: look.color };
      return bring(settings, 'ENEMIES', noun, { ...ball, body: 'ball', mood: 'cross' }, adds);
    }
    if (KIND !== 'collect' || LEARN.about) return null;
    settings.DANGER = { ...look, name, falls: true, ...(noun.count && { count: noun.count }) };
    const told: Told = { about: 'DANGER', text: `Look out, ${name} fall from above now!` };
    return [told, ...(isFight ? armed(settings) : [])];
  }
  if (purpose === 'find') {
    // Among those who wait for the hero they wait, too.
    if (KIND === 'ball' || settings.ITEMS.some(({ deed, shape }) => deed && shape === 'friend'))
      return undefined;
    // Whom one hunts in a fight, one fights, and who is to be saved there goes along.
    if (KIND === 'shoot')
      return /^(?:catch|chase|hunt|eat)$/.test(verb ?? '')
        ? comeFor(settings, { ...noun, purpose: 'fight' }, adds)
        : undefined;
    if (KIND === 'race' && isFoe(noun)) return undefined;
    const [told] = bring(
      settings,
      'ITEMS',
      { ...noun, count: noun.count ?? (noun.isOne ? 1 : 6) },
      { ...friendItem(lookOf(noun)), ...(verb && { verb }) },
      adds,
    );
    return told && [{ ...told, text: told.text.replace(' now.', ` to ${verb ?? 'find'} now.`) }];
  }
  const isInWay = KIND === 'race' || (KIND === 'jump' && DANGER.shape !== undefined);
  if (isInWay && !isFight && !who.ride) return [putInWay(settings, noun)];
  const foe = { ...lookOf(noun), mood: 'cross' as const };
  return [...bring(settings, 'ENEMIES', noun, foe, adds), ...(isFight ? armed(settings) : [])];
}

/** Whoever is there to be jumped over. */
export function putInWay(settings: Settings, noun: Noun): Told {
  const { plural, ...look } = friendItem(lookOf(noun));
  settings.DANGER = { ...look, plural, name: plural };
  return { about: 'DANGER', text: `Jump over the ${plural} now.` };
}

/** The first of those against whom one plays stands in the goal. */
function withKeeper(settings: Settings): Told[] | null {
  const { KIND, TARGET, ENEMIES } = settings;
  if (KIND !== 'ball' || TARGET !== 'goal') return null;
  const [foe] = ENEMIES;
  return foe
    ? [{ about: 'ENEMIES', text: `${foe.count === 1 ? 'The' : 'A'} ${foe.name} keeps the goal.` }]
    : bring(settings, 'ENEMIES', nounIn('an enemy')!, usualFoe(settings), true);
}

/** Whoever is to fight them needs something for it. */
function armed(settings: Settings): Told[] {
  const { KIND, HERO, WEAPON } = settings;
  if (WEAPON.does || !FIGHTS.test(KIND)) return [];
  return [armedWith(settings, weaponOf(HERO))];
}

function armedWith(settings: Settings, weapon: Weapon): Told {
  settings.WEAPON = weapon;
  return { about: 'WEAPON', text: `You can ${withWeapon(weapon)}: click or press E.` };
}

/** "she has to eat apples", where she does, or "dont hit the dogs", where some come along: that asks for no more. */
export function isTaskHere(settings: Settings, noun: Noun): boolean {
  const { purpose } = noun;
  if (purpose === 'flee') return noun.isThe || crowdOf(settings, noun) !== null;
  return Boolean(purpose) && crowdOf(settings, noun) === (purpose === 'find' ? 'ITEMS' : 'ENEMIES');
}
