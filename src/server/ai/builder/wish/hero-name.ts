import { type Engine, hasKeysForTwo } from '../follows';
import type { Group, Settings } from '../settings';
import type { Look } from '../words/creatures';
import { isEnglish } from '../words/english';
import type { Item } from '../words/items';
import { isNamed } from '../words/named';
import { nounIn } from '../words/noun';
import { WOMAN } from '../words/relatives';
import { type Crowd, crowdOf, groupsMeant, inThisGame, isHero, isRide } from './crowds';
import type { Told } from './index';
import { capitals } from './title';
import { isUnknown } from './ways-of-asking';

const WHO = '((?:the|my) (?:other )?(?!game\\b|name\\b)\\w+|him|her|he|she|it|me|i)';
const NAME =
  '(\\p{L}[\\p{L}\\d-]+(?: (?!(?:so|before|after|because|like|if|when|as|for|and|or|please|instead|then)\\b)\\p{L}[\\p{L}\\d-]+)?)';
const WAYS = [
  new RegExp(
    `^(?:(?:can|could) (?:we|you|i) |(?:i|we) (?:want|would like) to |i )?(?:call|name|rename)d? ${WHO} (?:to )?${NAME}$`,
    'u',
  ),
  new RegExp(`^${WHO} (?:is|am|should be|to be) (?:called|named) ${NAME}$`, 'u'),
  // "a dog called rex"
  new RegExp(`^()(?:called|named) ${NAME}$`, 'u'),
  new RegExp(`^give ${WHO} the name ${NAME}$`, 'u'),
  new RegExp(
    `^(?:(?:i want|change|make|can|could|let) )?(his|her|my|(?:the|my) (?:other )?(?!game\\b)\\w+) name (?:is|to be|to|(?:should )?be|into) ${NAME}$`,
    'u',
  ),
];
/** "i want to be gretel": whom nobody knows, one can still be called. */
const BE = /^(?:i want to|can i|could i|let me|i should) be ([a-z]{3,})$/;
const isNobody = (name: string) => isUnknown(nounIn(name) ?? nounIn('me')!) && !isEnglish(name);

/** Behind these words stands a new name. */
const IS_CALLED = /\b(?:call|name|rename|title)/i;

/** "more pots of honey", as the screen calls them, is more honey; and the hero has a name, too. */
export function inShortNames(settings: Settings, wish: string): string {
  const { ITEMS, ENEMIES, FRIENDS } = settings;
  const called = [...FRIENDS, ...ENEMIES, ...ITEMS].flatMap((one) => one.called ?? []);
  // "Mia should say hi"
  const nameless = called.reduce(
    (text, name) =>
      text.replace(new RegExp(`(?<!\\bthe )\\b${name}\\b`, 'gi'), `the ${name.toLowerCase()}`),
    IS_CALLED.test(wish) ? '' : wish,
  );
  const counted = ITEMS.filter(({ plural }) => plural.includes(' of '));
  return counted.reduce(
    (text, { name, plural }) => text.replaceAll(plural, name),
    heroAsMe(
      settings,
      heroByName(settings, withHer(settings, withWhoIsSo(settings, nameless || wish))),
    ),
  );
}

/** "she needs a mask" is the girl one plays, and no robot. */
function withHer({ HERO, ENEMIES, FRIENDS }: Settings, wish: string): string {
  const isOnly =
    WOMAN.test(HERO.name.split(' ').at(-1)!) &&
    ![...ENEMIES, ...FRIENDS].some(({ name }) => WOMAN.test(name));
  return isOnly
    ? wish.replace(/\bshe (?=(?:has|have|needs?|wears?|gets?) )/i, `the ${HERO.name} `)
    : wish;
}

/** "the evil one", "the baby": whoever came last of that kind. */
function withWhoIsSo({ HERO, ENEMIES, FRIENDS }: Settings, wish: string): string {
  const those: [RegExp, Look | undefined][] = [
    [/\bthe (?:evil|bad|mean|scary|angry) one\b/i, ENEMIES.at(-1)],
    [/\bthe (?:nice|good|friendly) one\b/i, FRIENDS.at(-1)],
    [
      /\bthe baby(?= (?:is|can|should|has|needs|wants|says) |$)/i,
      FRIENDS.findLast(({ size = 1 }) => size < 1),
    ],
  ];
  // "santa says ho ho ho"
  const [bare] = /^\w+(?= (?:is|can|should|must|will|has|needs?|wants?|says?)\b)/i.exec(wish) ?? [];
  const isHere = [HERO, ...ENEMIES, ...FRIENDS].some(({ name }) => name === bare?.toLowerCase());
  return those.reduce(
    (text, [way, who]) =>
      who ? text.replace(way, `the ${who.called?.toLowerCase() ?? `other ${who.name}`}`) : text,
    isHere ? `the ${wish}` : wish,
  );
}

/** "the knights always kill my dragon", "faster than my puppy": whom the player plays is "me" there. */
function heroAsMe(settings: Settings, wish: string): string {
  const { name } = settings.HERO;
  // A "grandma grandpa fish" is no noun.
  const own = nounIn(`the ${name}`);
  const isOther = own !== null && crowdOf(settings, own) !== null;
  // "a bee stings the pony" brings a bee, and "a bee stings me" is a complaint.
  return isOther || /^an? /i.test(wish)
    ? wish
    : wish.replace(new RegExp(`${DONE_TO} (?:my|the) ${name}\\b`, 'gi'), '$1 me');
}
const DONE_TO =
  '\\b(than|for|at|(?:kill|catch|eat|get|hit|bite|hurt|attack|find|chase|touch|beat|scare|sting)(?:e?s|ing)?|caught|ate|bit|found|got)';

/** "Amelie", in "Amelie and the Lost Flowers": the name in the title is the hero's. */
export function heroNameIn({ TITLE, HERO, ITEMS, ENEMIES, FRIENDS }: Settings): string | null {
  const others = [...ITEMS, ...ENEMIES, ...FRIENDS].flatMap(({ name, plural }) => [name, plural]);
  // "Captain Banana"
  const isWhole = /^\p{L}+ (?!Race$)\p{L}+$/u.test(TITLE) && TITLE.includes(capitals(HERO.name));
  const found = TITLE.match(/(?<![\p{L}'’-])\p{Lu}\p{Ll}{2,}(?![\p{L}'’-])/gu)?.find((each) => {
    const word = each.toLowerCase();
    // "Girl Kart Race"
    if (word === 'kart') return false;
    // "Hop the Bunny"
    const kinds = [HERO.name, HERO.ride?.name ?? ''].map(capitals);
    if (kinds.some((kind) => TITLE === `${each} the ${kind}`)) return true;
    return !(isEnglish(word) || isNamed(word) || others.includes(word));
  });
  return found ?? (isWhole ? TITLE : null);
}

/** "make Amelie bigger" */
function heroByName(settings: Settings, wish: string): string {
  const name = heroNameIn(settings);
  if (!name || IS_CALLED.test(wish)) return wish;
  // "an Amelie" would be somebody new.
  const alone = new RegExp(
    `(?<!\\b(?:the|my|an?|some|more|add|it|is|be) )\\b${name}\\b(?!['’]s)`,
    'gi',
  );
  return wish.replace(alone, 'the hero');
}

/** "Lightning" is no thunder: a name stays as it was written. */
const WRITTEN =
  /\b(?:called|named|names?(?: (?:is|to|be|into|(?:him|her|the \w+|my \w+)))*|call (?:him|her|(?:the|my) \w+)) ([\p{L}-]+)\W*$/iu;

const NO_NAME = /^(?:back|over|again|here|another|something|a|an|the|different|new|changed)\b/;

interface Named {
  wish: string;
  /** What the wish did before. */
  told: Told[];
  /** Whether all of it was understood so far. */
  isFirst: boolean;
  engine: Engine;
}

/** "call him bob": the hero's name stands in the title, and others say theirs. */
export function callSomebody(
  settings: Settings,
  piece: string,
  { wish, told, isFirst, engine }: Named,
): Told[] | null {
  const [, name = ''] = BE.exec(piece) ?? [];
  const found = WAYS.map((way) => way.exec(piece)).find(Boolean) ?? [];
  const [, who = '', said = ''] = name && isNobody(name) ? ['', 'me', name] : found;
  if (!said || NO_NAME.test(said)) return null;
  const own = WRITTEN.exec(wish)?.[1]?.toLowerCase();
  const called = capitals(own && !wish.toLowerCase().includes(said) ? own : said);
  const comers = told.findLast(({ about }) => /^(?:ENEMIES|FRIENDS|ITEMS)$/.test(about))?.about;
  const isIt = who === 'it' || !who;
  if (/^(?:his|him|her|he|she|it|)$/.test(who) && !(isFirst && !comers && !isIt)) {
    // "my friend should be in it, her name is Ada": that is not the hero.
    return comers ? callOther(settings, comers as Crowd, called, engine) : null;
  }
  const named = nounIn(who.replace(/^his$/, 'him').replace(/^(?:my|i)$/, 'me'));
  // "turn the cat into a dog" may have changed the hero.
  const isThere = named && crowdOf(settings, named);
  const noun = named && inThisGame(settings, isThere ? named : { ...named, isOther: undefined });
  if (!noun) return null;
  // Of several bears it is the friend who has a name.
  const crowd = isHero(settings, noun) ? null : crowdOf(settings, { ...noun, mood: 'nice' });
  if (crowd) return callOther(settings, crowd, called, engine, groupsMeant(settings, crowd, noun));
  // "call my horse Snowflake", on which one rides
  const { ride } = settings.HERO;
  if (ride?.name && !isHero(settings, noun) && isRide(settings, noun)) {
    settings.TITLE = `${called} the ${capitals(ride.name)}`;
    const text = `The ${ride.name} is called ${called} now, and the game “${settings.TITLE}”.`;
    return [{ about: 'TITLE', text }];
  }
  if (!isHero(settings, noun)) return null;
  const kind = capitals(settings.HERO.name);
  // "Cowboy Joe" says who he is.
  settings.TITLE = ` ${called} `.includes(` ${kind} `) ? called : `${called} the ${kind}`;
  const text = `The ${settings.HERO.name} is called ${called} now, and the game “${settings.TITLE}”.`;
  return [{ about: 'TITLE', text }];
}

/** Of several nobody knows which one is meant. */
function callOther(
  settings: Settings,
  crowd: Crowd,
  called: string,
  engine: Engine,
  meant: Group<Look | Item>[] = settings[crowd].slice(-1),
): Told[] | null {
  const [one] = meant;
  const isThing = one && 'shape' in one && one.shape !== 'friend';
  if (one?.count !== 1 || isThing || !hasKeysForTwo(engine)) return null;
  const groups: Group<Look | Item>[] = settings[crowd];
  const next = groups.map((each) => (each.name === one.name ? withName(each, called) : each));
  Object.assign(settings, { [crowd]: next });
  const kind = one.name.replace(`${one.called} `, '');
  return [{ about: crowd, text: `The ${kind} is called ${called} now.` }];
}

/** "Your friend Mia", where one would tell of "the Mia kid" */
export function byName({ FRIENDS, ENEMIES, ITEMS }: Settings, text: string): string {
  return [...FRIENDS, ...ENEMIES, ...ITEMS].reduce(
    (told, { name, called }) =>
      called ? told.replaceAll(`the ${name}`, called).replaceAll(`The ${name}`, called) : told,
    text,
  );
}

/** Somebody with a name of his own, which he says; there may be others of his kind. */
export function withName<T extends Look | Item>(look: T, name: string): T {
  const called = capitals(name);
  const named = (kind: string) => `${called} ${kind.replace(`${look.called} `, '')}`;
  const { name: one, plural } = look;
  return { ...look, name: named(one), plural: named(plural), called, says: `I am ${called}!` };
}
