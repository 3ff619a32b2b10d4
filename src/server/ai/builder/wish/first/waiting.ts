import { DEFAULTS, type Group, type Settings } from '../../settings';
import { creature } from '../../words/creatures';
import { deedNamed, deedWith, type Row, standing } from '../../words/deeds';
import { oneOf } from '../../words/english';
import { friendItem, type Item, item, unknownItem } from '../../words/items';
import { lookOf } from '../looks';
import { foodOf } from './habits';
import type { Cast } from './roles';

// Games in which one does something for those who are there: feeds, heals or washes them, or brings them what
// they want.

/** So many wait together. */
const MANY = 8;
/** Who is there alone needs something so often. */
const OFTEN = 5;
/** Parts of a body: whoever heals them heals their owner. */
const BODY =
  /^(?:hair|fur|heads?|faces?|eyes?|ears?|noses?|tooth|teeth|backs?|tumm(?:y|ies)|arms?|hands?|fingers?|nails?|legs?|knees?|foot|feet|toes?|paws?|bones?|hearts?|wounds?)$/;
/** Whoever says only "animals" meets several kinds. */
const ANIMALS = ['dog', 'cat', 'bunny'];
export const ANYBODY = /^(?:animals?|people|persons?|customers?|guests?|patients?|everyone)$/;

/**
 * Puts those who wait for the hero into the game, and answers who is left to be placed. `cast` may name them, what
 * they are brought, or only one of both; the rest is as such a game has it.
 */
export function placeWaiting(
  settings: Settings,
  decided: Set<keyof Settings>,
  all: Cast[],
): Cast[] {
  const usual = settings.ITEMS.filter(({ deed }) => deed);
  const cast = withDeeds(all);
  const spoken = [...new Set(cast.flatMap(({ deed }) => deed ?? []))];
  const isPlace = settings.KIND === 'collect' || (settings.KIND === 'maze' && spoken.length > 0);
  if (!isPlace) {
    if (usual.length > 0) settings.ITEMS = DEFAULTS[settings.KIND].ITEMS;
    return cast.filter(({ deed, word }) => settings.KIND === 'ball' || !(deed && standing(word)));
  }
  const isSought = cast.some(({ role, relation }) => role === 'thing' && relation === 'find');
  if (spoken.length === 0 && (usual.length === 0 || isSought)) return cast;
  // "a baby simulator", "a lion in a zoo"
  const isUsual = ({ relation, creature: who }: Cast) =>
    relation !== 'hero' && usual.some(({ name }) => name === who?.name);
  const meant = cast.filter((each) =>
    spoken.length > 0 ? each.deed : isGuest(each) || isUsual(each),
  );
  const names = spoken.length > 0 ? spoken : [usual[0]!.deed!.does];
  settings.ITEMS = names.flatMap((name) => {
    const own = spoken.length > 0 ? meant.filter(({ deed }) => deed === name) : meant;
    return waiting(deedNamed(name), own, usual, Math.ceil(MANY / names.length));
  });
  const { by } = deedNamed(names[0]!);
  const isTo = meant.some(({ relation }) => relation === 'to');
  if (by && !isTo && spoken.length > 0 && usual.length === 0) {
    settings.HERO = creature(by)!;
    decided.add('HERO');
  }
  // Nobody chases whoever is busy with that, unless it is said.
  settings.ENEMIES = [];
  settings.SECONDS = 0;
  decided.add('ITEMS').add('ENEMIES');
  return cast.filter((each) => !meant.includes(each));
}

/** "feed bunnies with carrots" leaves none to be found, whoever buys is served, and so are "people" who come. */
function withDeeds(cast: Cast[]): Cast[] {
  const first = cast.findIndex(({ deed }) => deed);
  if (first < 0) return cast;
  const usual = cast[first]!.deed!;
  const { does, by, way } = deedNamed(usual);
  const isOffered = way === 'brings';
  // "people come and i water the flowers", but not "i feed them soup" or "i heal their legs"
  const isForOthers =
    !does.includes('%') &&
    cast.some(
      ({ deed, creature: who, of, word }) =>
        // "everyone comes" puts nobody there who could wait.
        (!deed && word === 'everyone') ||
        (deed && !(of === 'them' && BODY.test(word)) && (who ? who.name !== by : !isOffered)),
    );
  return cast.map((each, at) => {
    const { deed, relation, item: it, creature: who, word } = each;
    const isBrought = deed ? deed === 'sell' : relation === 'with' && it && !who;
    const comes = !deed && !relation && ANYBODY.test(word);
    if (comes && isForOthers) return { ...each, role: 'friend' };
    return comes || (isOffered && at > first && isBrought) ? { ...each, deed: usual } : each;
  });
}

/** In "a zoo with lions" the lions are who waits there. */
function isGuest({ role, relation, creature: who, item: it, hunts, isPet, of }: Cast): boolean {
  const isNear = relation === null || /^(?:with|about|in|to)$/.test(relation);
  return (
    isNear && role !== 'hero' && !hunts && !isPet && of !== 'me' && !who?.ride && Boolean(who || it)
  );
}

/** Those who wait for one deed. */
function waiting(row: Row, named: Cast[], usual: Group<Item>[], most: number): Group<Item>[] {
  const isAny = row.does.includes('%');
  const isFor = /^(?:sell|deliver)$/.test(row.name);
  const isBrought = ({ creature: who, relation, word, part }: Cast) =>
    row.way === 'brings' &&
    relation !== 'to' &&
    !who &&
    part !== 'friend' &&
    (isAny || relation === 'with' || !standing(word));
  const things = named.filter(isBrought);
  const others = named.filter((each) => !isBrought(each));
  // "bring the kids to school": whoever is brought somewhere waits for nothing.
  const isCarried = isFor && things.length === 0;
  const brought = isCarried ? others.filter(({ relation }) => relation !== 'to') : things;
  const those = others.filter((each) => !brought.includes(each));
  const before = usual.find(({ deed }) => deedNamed(deed!.does) === row);
  const isKnown = !isFor && usual.some(({ shape }) => shape === 'friend');
  const groups =
    those.length > 0 && !(isKnown && those.every(({ word }) => ANYBODY.test(word)))
      ? those.flatMap((each) => groupsOf(each, Math.ceil(most / those.length)))
      : isKnown || before
        ? usual
        : many(row.who, most);
  const own = new Map(brought.map(thingOf).map((thing) => [thing.name, thing]));
  const signs = own.size > 0 ? [...own.values()] : (before?.deed?.signs ?? []);
  const isAlone = groups.length === 1 && groups[0]!.count === 1 && row.way !== 'once';
  return groups.map((group) => {
    const isHungry = row.does === 'feed' && brought.length === 0;
    const deed = deedWith(row, isHungry ? foodOf(group.name) : signs);
    return { ...group, deed: isAlone ? { ...deed, times: OFTEN } : deed };
  });
}

function groupsOf(named: Cast, most: number): Group<Item>[] {
  const count = named.isOne && !named.count ? 1 : (named.count ?? most);
  if (named.part === 'friend') return many('kid', count);
  if (/^animals?$/.test(named.word)) return many('animal', count);
  if (/^(?:city|town|village|everything)$/.test(named.word)) return many('house', most);
  return [{ ...thingOf(named), count }];
}

function many(word: string, count: number): Group<Item>[] {
  if (word === 'animal')
    return ANIMALS.map((kind) => ({ ...friendItem(creature(kind)!), count: Math.ceil(count / 3) }));
  const look = creature(word);
  return [{ ...(look ? friendItem(look) : (standing(word) ?? item(word)!)), count }];
}

function thingOf(named: Cast): Item {
  const { word, creature: who, item: it, color } = named;
  if (who) return friendItem(lookOf(named));
  const look = standing(word) ?? it ?? unknownItem(oneOf(word));
  return { ...look, ...(color && { color }) };
}
