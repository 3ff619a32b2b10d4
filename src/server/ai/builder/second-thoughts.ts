import { isDeepStrictEqual } from 'node:util';
import type { Engine } from './follows';
import { meantIn } from './meanings';
import { soundsTold } from './meanings/talk';
import { piecesLeft } from './replies/pieces-left';
import { an } from './replies/talk';
import type { Settings } from './settings';
import { type Changed, changeGame } from './wish';
import { isRule } from './wish/pieces';

/** So sure what was learned must be to do something else than the rules … */
const SURE = 0.75;
/** … so sure where they have understood all of it: "3 lives are gone so quick" is no wish for 3 … */
const CERTAIN = 0.8;
/** … and so sure to do nothing. */
const SURE_OF_TALK = 0.8;

/** … or, where of a sentence without any word of asking only a name was heard: "a girl in my class has the same bike". */
const LIKELY_TOLD = 0.25;

/** What the rules bring where a sentence only names it. */
const NAMED = /^(?:FRIENDS|ENEMIES|ITEMS|BUILT)\W?$/;
const BROUGHT = /^(?:FRIENDS|ENEMIES|ITEMS|BUILT|WEAPON|WEARS)\+?$/;
/** "one bad robot with red eyes" is to come, and tells nothing. */
const ONLY_NAMES = /^(?:an?|one|some|\d+) (?:\w+ ){1,3}with \w+(?: \w+){0,2}\W*$/i;
const isSentence = (wish: string) =>
  !ASKS.test(wish) && !ONLY_NAMES.test(wish) && /\w \w+ \w+ \w+ \w/.test(wish);
/** Whoever heard of these, such as sums or a narrow road, knows more than was learned. */
const RARE = /^(?:LEARN|KIND|PAINT|DANGER|ROOM|CLIMB|PIECES)/;
const ASKS =
  /\b(?:make|give|add|put|take|remove|delete|bring|turn|change|hide|let|want|need|should|can|could|wish|more|another|no|please|play (?:to|until|till))\b/i;
/** What is told and not asked for, in more than "bigger bubbles" or "a boss that is very big": plain wishes the rules read well. */
const isTold = (wish: string) =>
  !ASKS.test(wish) &&
  /^(?!an? |one |\d).*\w \w+ \w+ \w/i.test(wish) &&
  // "the fox isnt slow enough"
  !/\b(?:not|\w+n['’]?t) \w+ enough$/i.test(wish);
const NO_WISH = /^(?:talk: |\? |rude$|a game of its own$|play in )/;
const HUNTS = 'add SOMEBODY who chases me';
/** Whom it means, only the rules know. */
const PRONOUN = /\b(?:he|him|his|she|her|it|they|them|ones?)\b/i;
/** Where somebody is to stand says nothing of what he is like. */
const PLACE = /^(?:at|in|on|near|behind|next to) (?:the|my|an?) \w+$/;

/** What is otherwise in a game, and whether it is more or less: "HEARTS+". */
const changes = (before: Settings, after: Settings) =>
  (Object.keys(after) as (keyof Settings)[])
    .filter((name) => name !== 'TITLE' && !isDeepStrictEqual(before[name], after[name]))
    .map((name) => {
      const more = amountOf(after[name]) - amountOf(before[name]);
      return `${name}${more > 0 ? '+' : more < 0 ? '-' : ''}`;
    });

const nameOf = (change: string) => change.replace(/\W/, '');

function amountOf(value: Settings[keyof Settings]): number {
  if (typeof value === 'number') return value;
  const all: unknown[] = Array.isArray(value) ? value : [];
  return all.reduce<number>((sum, each) => sum + ((each as { count?: number }).count ?? 0), 0);
}

/**
 * "the water gun should shoot quicker and the zombies should fall over": of several wishes at once, what was learned
 * may know one that no rule understood. It changes nothing that the others have changed.
 */
export function withEachMeant(
  before: Settings,
  wish: string,
  changed: Changed,
  engine: Engine,
): Changed {
  const { missed } = changed;
  if (missed.length === 0 || (missed.length === 1 && changed.said.length === 0)) return changed;
  return missed.reduce((all, heard) => {
    const { text } = heard;
    if (!ASKS.test(text) || !/\w \w+ \w/.test(text) || PRONOUN.test(text) || isRule(text))
      return all;
    // "i want to fly" was done as wings, though nobody jumps higher there.
    if (piecesLeft(wish, [heard]).length === 0) return all;
    const { wish: meant, sure } = meantIn(all.settings, text, engine);
    if (!meant || sure < CERTAIN) return all;
    const { settings, said } = changeGame(all.settings, meant, engine);
    const done = changes(before, all.settings).map(nameOf);
    const own = changes(all.settings, settings).map(nameOf);
    if (own.length === 0 || own.some((name) => done.includes(name))) return all;
    return {
      settings,
      said: [...all.said, ...said],
      missed: all.missed.filter((each) => each !== heard),
    };
  }, changed);
}

/**
 * Of "my grandpa has cows" the rules know the cows, and would bring some. Where they understood only a part of a
 * sentence, or a name in it, what was learned may know better: it answers the other change, or `null` for no wish.
 */
export function secondThought(
  before: Settings,
  wish: string,
  earlier: string,
  { settings, missed }: Changed,
  engine: Engine,
): Changed | null | undefined {
  const own = changes(before, settings);
  const isPart = piecesLeft(wish, missed).some((piece) => !PLACE.test(piece));
  const isNamed = own.every((name) => NAMED.test(name)) && !ASKS.test(wish) && !/^\d/.test(wish);
  if (own.length === 0) return undefined;
  const isDoubtful = isPart || isNamed;
  const isBrought = own.every((name) => BROUGHT.test(name));
  if (isPart && isBrought && isSentence(wish) && soundsTold(before, wish) > LIKELY_TOLD)
    return null;
  const meant = meantIn(before, wish, engine);
  // "a fox should steal the chickens", where no more enemies fit in: he is no friend for that.
  const comer = settings.FRIENDS.find(({ name }) =>
    before.FRIENDS.every((one) => one.name !== name),
  );
  if (isDoubtful && meant.matter === HUNTS && meant.sure > SURE && comer)
    return changeGame(before, HUNTS.replace('SOMEBODY', an(comer.name)), engine);
  if (!meant.wish) {
    if (!isDoubtful) return undefined;
    const isTalk = NO_WISH.test(meant.matter ?? '') && !ASKS.test(wish);
    return isTalk && meant.sure > SURE_OF_TALK ? null : undefined;
  }
  if (!isDoubtful && (!isTold(wish) || own.some((name) => RARE.test(name)))) return undefined;
  if (meant.sure < (isDoubtful ? SURE : CERTAIN) || (earlier && PRONOUN.test(wish)))
    return undefined;
  const other = changeGame(before, meant.wish, engine);
  // Who understood all of it may still have done the contrary.
  const whole = (change: string) => (isDoubtful ? nameOf(change) : change);
  const done = own.map(whole);
  return changes(before, other.settings).some((each) => done.includes(whole(each)))
    ? undefined
    : other;
}
