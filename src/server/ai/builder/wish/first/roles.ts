import type { Kind } from '../../settings';
import {
  creature,
  isMonster,
  isSameCreature,
  isWild,
  type Look,
  unknownCreature,
} from '../../words/creatures';
import { oneOf } from '../../words/english';
import { isFoe } from '../../words/noun';
import { isUnknown } from '../asks';
import { isAbout, isGuess, isMine, isPlayedByNobody } from './guesses';
import { isFoeOf, isPreyOf } from './habits';
import { type Idea, type Named, SCARY } from './idea';
import { EMPTY } from './no-names';

export type Role = 'hero' | 'friend' | 'enemy' | 'thing' | null;

/** Somebody or something that is named, and what the words round it leave open. */
interface Asked extends Named {
  hasHero: boolean;
  /** A wolf among wolves. */
  isKin: boolean;
  /** Its like is fought already, or hunts the hero by nature. */
  isRival: boolean;
  /** "I" do something of my own. */
  isMeToo: boolean;
  areFriends: boolean;
  /** Of all who are named, this is who one plays. */
  isChosen: boolean;
  /** "dragons in a castle": who is a knight there already is no dragon. */
  start?: Look;
  /** The hero wants it by nature. */
  isPrey: boolean;
  /** "You" are in it, and nobody says who that is. */
  isMe: boolean;
  /** "I" do it, with whoever comes along. */
  isAlong: boolean;
  /** Nobody else is named who could be the hero. */
  isOnly: boolean;
  kind: Kind | null;
}

/** What somebody or something is in a new game: the first line that holds says it. */
const ROLES: [role: Role, when: (asked: Asked) => boolean][] = [
  [
    null,
    (it) =>
      (it.part !== null &&
        !/^(?:enemy|friend)$/.test(it.part) &&
        !(it.item && it.relation === 'find')) ||
      // "a truck jumps over cars"
      (it.relation === 'over' && it.hasHero && !isFoe(it)),
  ],
  ['enemy', (it) => it.hunts || it.part === 'enemy'],
  ['thing', (it) => it.relation === 'find' || (!it.creature && !it.part)],
  ['friend', (it) => it.isPet || it.relation === 'to'],
  ['friend', (it) => it.isKin && it.relation === 'with' && it.kind !== 'race'],
  // "I look for shells with my grandma"
  [
    'friend',
    (it) => (it.isAlong || Boolean(it.creature?.coat)) && it.of === 'me' && it.relation === 'with',
  ],
  // "the mouse and the lion are friends", "a boy and his dragon"
  [
    'friend',
    (it) =>
      (it.areFriends || (it.of === 'them' && it.mood !== 'cross')) &&
      it.hasHero &&
      !it.relation &&
      it.creature !== null &&
      !it.hunts,
  ],
  ['thing', (it) => it.isPrey && !it.areFriends && !it.relation],
  // "people buy cakes" from whoever sells them.
  [
    'friend',
    (it) =>
      (it.hasHero || it.start !== undefined) &&
      /^(?:animal|person|customer|guest|visitor|villager)$/.test(it.creature?.name ?? '') &&
      !it.relation,
  ],
  [
    'hero',
    (it) =>
      !it.hasHero &&
      it.creature !== null &&
      !/^(?:find|flee|fight)$/.test(it.relation ?? '') &&
      isSameCreature(it.start?.name ?? '', it.creature.name),
  ],
  [
    'enemy',
    (it) =>
      Boolean(it.start) &&
      isFoe(it) &&
      /^(?:in|null)$/.test(String(it.relation)) &&
      !it.isSingle &&
      !it.acts,
  ],
  // Over whom one jumps is not who jumps.
  ['enemy', (it) => it.relation === 'over' && isFoe(it)],
  // "a maze with a friendly ghost"
  [
    'friend',
    (it) =>
      it.relation === 'with' &&
      it.mood === 'nice' &&
      it.creature !== null &&
      isMonster(it.creature),
  ],
  ['enemy', (it) => /^(?:flee|fight|from)$/.test(it.relation ?? '')],
  [
    'enemy',
    (it) =>
      (it.hasHero || it.relation === 'with') &&
      it.isAgainst &&
      it.mood !== 'nice' &&
      it.creature !== null &&
      !it.of,
  ],
  // "crocodiles in the river, and you jump on their backs"
  [
    'enemy',
    (it) => it.isMeToo && !it.isOne && !it.relation && !it.acts && !isMine(it) && isFoe(it),
  ],
  ['friend', (it) => it.part === 'friend' && it.creature === null && it.kind !== 'race'],
  ['hero', (it) => !it.hasHero && (it.isChosen || isAbout(it) || isMine(it))],
  // "a zombie game" is about fighting them, "a zombie that collects socks" is not.
  [
    'enemy',
    (it) =>
      it.creature !== null &&
      isMonster(it.creature) &&
      it.mood !== 'nice' &&
      (it.hasHero || !(it.acts || (it.isSingle && (it.isSubject || it.isBusy)) || isDressed(it))),
  ],
  // "a race with snails": these are who races.
  ['hero', (it) => !it.hasHero && (it.relation !== 'with' || it.kind === 'race')],
  // "a forest with owls, and you have a lantern", "a castle with a princess, and you have to jump up"
  ['friend', (it) => it.isMe && it.relation === 'with' && (it.isMeToo || !it.isOne) && !isFoe(it)],
  ['hero', (it) => it.isOnly && !it.start && !isFoe(it)],
  ['enemy', (it) => isFoe(it) || it.kind === 'race' || it.isRival],
  ['friend', () => true],
];

/** "a dancer zombie": of whom so much is told, one plays him. */
function isDressed({ creature: who, isSingle }: Named): boolean {
  return (
    isSingle && Boolean(who && creature(who.name.split(' ')[0]!)?.coat && who.name.includes(' '))
  );
}

/** "the big bad wolf and the three little pigs": one is a pig, unless all of them are friends. */
function besideFoe(open: Named[], { text }: Idea, kind: Kind | null): Named | undefined {
  const [first] = open;
  const isOtherWay = first && isFoe(first) && !first.relation && !first.acts && kind !== 'race';
  return isOtherWay && !/\btogether\b/.test(text)
    ? open.find((named) => !isFoe(named) && !named.relation && named.of !== 'them')
    : undefined;
}

/** "santa is sick and his elf brings the presents": one is who does something. */
function whoActs([first, ...others]: Named[]): Named | undefined {
  const isIdle = first && !first.relation && first.isBusy && !first.acts && !first.isSubject;
  return isIdle
    ? others.find((each) => each.of === 'them' && (each.acts || each.isSubject) && !isFoe(each))
    : undefined;
}

/** "and we @FIND it" */
const I_ACT =
  /\b(?:i|you|we) (?:(?:must|can|have to|need to|want to|try to|will) )*(?:@(?:FIND|FIGHT|FLEE|OVER)\b(?! (?:them|it|him|her)\b)|climb|jump|run|hop|race|drive|shoot)|\b(?:i|you|we) must \b(?!run|be\b)|(?:^|[,.;!] ?)@FIGHT (?:them|him|her|it)\b/;

export interface Cast extends Named {
  role: Role;
  /** Something is said of somebody, and not what they are to the hero. */
  isUnclear: boolean;
}

/** "a game with a princess and a frog": one is who was named first. In a maze the dragon is none to play. */
function gameWith(open: Named[], { text }: Idea): Named | undefined {
  const [, place] = /\b(games?|traffic|maze|obby) @WITH\b/.exec(text) ?? [];
  const isOther = /^(?:maze|obby)$/.test(place ?? '') ? isWild : isMonster;
  return place && open.every(({ relation }) => relation)
    ? open.find(
        ({ relation, creature: who, isPet, mood }) =>
          relation === 'with' && who && !isOther(who) && !isPet && mood !== 'cross',
      )
    : undefined;
}

/** `start` is who one plays where the wish names nobody for that. */
export function withRoles(idea: Idea, kind: Kind | null, start?: Look): Cast[] {
  const isNobody = !idea.named.some(({ creature: who, part }) => who || part);
  const isScary = SCARY.test(idea.text);
  const all = idea.named.map((named) => withLook(named, isNobody, isScary));
  const open = all.filter(
    ({ creature: who, hunts, relation }) =>
      who && !hunts && !/^(?:find|flee|fight|from|to|over)$/.test(relation ?? ''),
  );
  const doer = whoActs(open);
  const chosen =
    open.find(({ relation }) => relation === 'hero') ??
    open.find(isAbout) ??
    open.find(isMine) ??
    doer ??
    besideFoe(open, idea, kind) ??
    (start ? undefined : gameWith(open, idea));
  let hasHero = false;
  let hero: Look | null = null;
  const fought = all.filter(({ relation }) => relation === 'fight' || relation === 'flee');
  const isAlong = kind !== 'race' && !/\b(?:games?|about|maze|obby) @WITH\b/.test(idea.text);
  const isMe =
    kind !== 'race' &&
    /\b(?:i|you|we)\b/.test(idea.text) &&
    !/\b(?:games?|something|story|one) @WITH\b/.test(idea.text);
  const isMeToo = I_ACT.test(idea.text);
  const areFriends = /\b(?:together|friends?)\b/.test(idea.text);
  const cast = all.map((named): Cast => {
    // "a trex game where I am the trex"
    const isAgain =
      hero && !named.relation?.match(/find|flee|fight|from/) && named.creature?.name === hero.name;
    // "bears steal from the bees, and you are the bees"
    const isChosenToo =
      named !== chosen &&
      named.relation === 'from' &&
      chosen?.relation === 'hero' &&
      named.creature?.name === chosen.creature?.name;
    // "walk the dog, but the dog is huge"
    const isSame =
      named.isThe &&
      !named.relation &&
      all
        .slice(0, all.indexOf(named))
        .some((each) => each.deed && each.creature?.name === named.creature?.name);
    if (isChosenToo || isSame) return { ...named, role: null, isUnclear: false };
    if (
      isAgain &&
      (named.isOne || !named.relation || isAbout(named)) &&
      !named.hunts &&
      !named.isPet
    )
      return { ...named, role: null, isUnclear: false };
    const isTaken = hasHero || (chosen !== undefined && chosen !== named);
    const isKin = hero !== null && named.creature?.name === hero.name;
    const isRival =
      !areFriends &&
      !named.of &&
      named.mood !== 'nice' &&
      (fought.some(({ creature: foe }) => foe && foe.name === named.creature?.name) ||
        Boolean(hero && named.creature && isFoeOf(hero, named.creature)));
    const isPrey = Boolean(hero && named.creature && !named.of && isPreyOf(hero, named.creature));
    const isOnly = !isTaken && open.length === 1;
    const asked = {
      ...named,
      kind,
      isKin,
      isRival,
      isMe,
      isMeToo,
      isAlong,
      areFriends,
      isPrey,
      ...(start && { start }),
      isChosen: chosen === named,
      hasHero: isTaken,
      isOnly,
    };
    const found = ROLES.find(([, when]) => when(asked));
    const role = found?.[0] ?? null;
    const isLeftOver = found === ROLES.at(-1) && !doer;
    const isUnclear = isGuess({ ...named, role, hero, idea, isMeToo, isLeftOver });
    if (role === 'hero') hero = named.creature;
    hasHero ||= role === 'hero';
    return { ...named, role, isUnclear };
  });
  return isPlayedByNobody(cast, idea) ? cast.map((each) => ({ ...each, isUnclear: true })) : cast;
}

/** No list knows the broccoli that hops, and a cupcake seldom runs away: each is somebody all the same. */
function withLook(named: Named, isNobody: boolean, isScary: boolean): Named {
  const { item, creature: who, part, relation, hunts, isTold, isSubject, isOne, mood } = named;
  // "a robot in the grass"
  if (named.word === 'grass' && relation === 'in') return { ...named, part: null, world: 'meadow' };
  // "a horror game with a clown", "a scary clown maze"
  const isNear = relation === 'with' ? mood !== 'nice' : !relation && mood === 'cross';
  if (isScary && who && isNear && !named.of && !named.acts) return { ...named, hunts: true };
  // "you are a bad guy"
  if (part === 'enemy' && relation === 'hero' && isOne) {
    return { ...named, part: null, creature: who ?? creature('monster') };
  }
  const isActing =
    item &&
    !who &&
    ((!relation && (hunts || isTold || (isSubject && mood === 'cross'))) ||
      (relation === 'fight' && (isNobody || mood === 'cross')) ||
      /^(?:flee|hero)$/.test(relation ?? ''));
  const isSomebody =
    isActing || (isUnknown(named) && relation !== 'find' && !EMPTY.has(named.word));
  return isSomebody ? { ...named, creature: unknownCreature(oneOf(named.word), item) } : named;
}
