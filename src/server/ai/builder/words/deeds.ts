import { type Item, item, unknownItem } from './items';
import { wordList } from './word-list';

/** What somebody who waits in a game needs, and what one does about it. */
export interface Deed {
  /** "feed", "bring pizzas to" */
  does: string;
  /** "fed", "delivered to" */
  done: string;
  /** What is seen above those who wait; each shows one of these. */
  signs: Item[];
  /** The hero fetches it from a stand first. */
  brings?: boolean;
  /** It is small before, and grows. */
  grows?: boolean;
  /** It stands there whole, and lies flat afterwards. */
  falls?: boolean;
  /** Flames are on it before. */
  burns?: boolean;
  /** What those wear who have had it, each one of these. */
  wears?: string[];
  /** How often each of them needs it. */
  times?: number;
}

interface Row extends Omit<Deed, 'does' | 'signs' | 'times'> {
  /** The same in other words. */
  also?: string;
  /** How they are who need it. */
  state?: string;
  /** Things, or one of `SIGNS`. */
  shown: string;
  /** Who waits, and who does it, where nobody is named. */
  who: string;
  by?: string;
  /** Whoever is named is brought to somebody else. */
  isFor?: boolean;
  /** Nobody needs it twice. */
  isOnce?: boolean;
}

/**
 * What one does for somebody or something that is there. `%` is what is brought: "serve cakes to". A new verb is a new row, or one more
 * word in `also`.
 */
const DEEDS: Record<string, Row> = {
  feed: { done: 'fed', state: 'hungry|starving', shown: 'apple', who: 'animal', brings: true },
  'serve % to': {
    done: 'served',
    also: 'serve|cook for|bake for',
    shown: 'burger pizza juice',
    who: 'customer',
    by: 'chef',
    brings: true,
  },
  'sell % to': {
    done: 'sold to',
    also: 'sell',
    shown: 'toy',
    who: 'customer',
    brings: true,
    isFor: true,
  },
  'deliver % to': {
    done: 'delivered to',
    also: 'deliver|delivery',
    shown: 'package',
    who: 'house',
    by: 'mailman',
    brings: true,
    isFor: true,
  },
  heal: {
    done: 'healed',
    also: 'cure|treat|bandage|vaccinate|operate on|examine|help(?:s|ing)? sick',
    state: 'sick|ill|hurt|injured|wounded',
    shown: 'medicine',
    who: 'animal',
    by: 'doctor',
  },
  wash: {
    done: 'washed',
    also: 'bathe|bath|shower|scrub|rinse',
    state: 'dirty|muddy|smelly|stinky',
    shown: 'water',
    who: 'dog',
  },
  clean: {
    done: 'cleaned',
    also: 'tidy|polish|dust|vacuum|mop|sweep|wipe',
    shown: 'water',
    who: 'house',
  },
  brush: { done: 'brushed', also: 'comb|groom', shown: 'brush', who: 'pony' },
  'cut the hair of': {
    done: 'cut the hair of',
    also: 'shave|shear|style',
    shown: 'brush',
    wears: ['hair=f07ab8', 'hair=5a8ff0', 'longhair=f5b942', 'hair=8ccf5a'],
    who: 'person',
  },
  'dress up': {
    done: 'dressed up',
    also: 'dress',
    shown: 'heart',
    wears: ['dress crown', 'shirt=5a8ff0 glasses', 'cape ribbon', 'scarf wizard', 'dress=a56ae8'],
    who: 'princess',
  },
  plant: {
    done: 'planted',
    also: 'grow|sow',
    shown: 'water',
    grows: true,
    who: 'flower',
    by: 'farmer',
  },
  water: {
    done: 'watered',
    state: 'thirsty',
    shown: 'water',
    grows: true,
    who: 'flower',
    by: 'farmer',
  },
  build: { done: 'built', shown: 'hammer', grows: true, who: 'house' },
  repair: {
    done: 'repaired',
    also: 'fix|mend|restore',
    state: 'broken',
    shown: 'hammer',
    who: 'car',
  },
  paint: { done: 'painted', shown: 'brush', who: 'house' },
  decorate: { done: 'decorated', shown: 'star', who: 'cake' },
  wrap: { done: 'wrapped', also: 'pack', shown: 'present', who: 'toy' },
  milk: { done: 'milked', shown: 'milk', who: 'cow' },
  'look after': {
    done: 'looked after',
    also: 'help(?= ([A ][NAME ]CREATURE|people)END)|taking_care|care for|raise|adopt|baby ?sit|play with',
    shown: 'apple water heart ball',
    who: 'animal',
  },
  cuddle: {
    done: 'cuddled',
    also: 'hug|stroke|kiss|tickle|cheer up|pet(?= A)',
    state: 'sad|lonely|crying',
    shown: 'heart',
    who: 'animal',
  },
  walk: { done: 'walked', shown: 'heart', who: 'dog' },
  teach: { done: 'taught', also: 'train|educate', shown: 'book', who: 'kid', by: 'teacher' },
  wake: { done: 'woke', also: 'wake up', state: 'sleeping|asleep', shown: 'moon', who: 'bear' },
  free: { done: 'freed', shown: 'key', who: 'animal', isOnce: true },
  rescue: { done: 'rescued', also: 'save', shown: 'heart', who: 'animal', isOnce: true },
  photograph: {
    done: 'photographed',
    also: 'film|tak(?:e|es|ing) (?:photos?|pictures?) of',
    shown: 'star',
    who: 'animal',
  },
  'put out': {
    done: 'put out',
    also: 'extinguish',
    shown: 'water',
    who: 'fire',
    by: 'firefighter',
    burns: true,
  },
  'sing for': {
    done: 'sang for',
    also: 'perform for|dance for',
    shown: 'song',
    who: 'fan',
    by: 'dancer',
  },
  smash: {
    done: 'smashed',
    also: 'crush|stomp on|stomp|trample|destroy|break|burn|burn down|wreck|demolish|knock down|knock over|squash',
    shown: 'hammer',
    who: 'house',
    falls: true,
  },
  scare: {
    done: 'scared',
    also: 'annoy|prank|tease|bother|spit on|spit at|fart on|fart at|splash',
    shown: 'boo',
    who: 'person',
  },
};

/** What there is to see in a bubble besides the things that lie about in games. */
const SIGNS: Record<string, [shape: string, color: string]> = {
  water: ['drop', '3fa8f5'],
  medicine: ['plus', '2fb86a'],
  brush: ['brush', 'f07ab8'],
  hammer: ['tool', '8a93a6'],
  boo: ['mark', 'f0455a'],
  song: ['note', '5a6ff0'],
};

/** Things that stand there and need something, and are found in no game. */
const STANDING: [words: string, shape: string, color: string][] = [
  [
    'house|home|city|town|everything|building|school|window|room|barn|cabin|kitchen|bedroom|village|shop|station',
    'house',
    'fbe6c2',
  ],
  ['castle', 'castle', 'b8bdcc'],
  ['fire|wildfire|flame', 'house', 'f0d8b0'],
  [
    'car|truck|bus|van|taxi|tractor|jeep|train|plane|boat|bike|motorbike|rocket|spaceship|ambulance|engine',
    'car',
    'f0503c',
  ],
  ['tree', 'tree', '4cb352'],
  [
    'plant|flower|seed|garden|rose|sunflower|tulip|lawn|crop|vegetable|bush|carrot|tomato|pumpkin',
    'plant',
    'ff7ab8',
  ],
  ['dish|plate', 'coin', 'e8f0f8'],
  ['table|bed', 'box', 'b87a47'],
];

/** Whatever can stand there, in the words of a pattern. */
export const STANDING_WORDS = `(?:${STANDING.map(([words]) => words).join('|')})(?:e?s)?`;

export function standing(word: string): Item | null {
  const [name, shape, color] = STANDING.flatMap(([words, ...look]) => {
    const found = new RegExp(`^(${words})(?:e?s)?$`).exec(word)?.[1];
    return found ? [found, ...look] : [];
  });
  return name ? { ...unknownItem(name), shape: shape!, color: color! } : null;
}

/** "wash" as one says it: washes, washing, washed. */
function formsOf(verb: string): string {
  const [first = '', ...rest] = verb.split(/(?=[ (])/);
  const stem = first.replace(/e$/, '');
  const last = stem.at(-1);
  const forms = /[^aeiou]y$/.test(first)
    ? `${first.slice(0, -1)}(?:y|ies|ied|ying)`
    : /[^\w]/.test(first)
      ? first
      : `${stem}(?:e|es|ed|ing|s|${last}ing|${last}ed)?`;
  return forms + rest.join('');
}

/** Each deed by the name that a sentence has for it, the words that ask for it, and how they are who need it. */
export const DEED_WORDS = Object.entries(DEEDS).map(
  ([does, { done, also = '', state = 'nothing', falls = false }]) => {
    const verbs = [...(does.includes('%') ? [] : [does]), ...also.split('|').filter(Boolean)];
    const said = [...verbs.map(formsOf), done].join('|');
    return { falls, name: does.split(' ')[0]!, said: `(?:${said})`, state: `(?:${state})` };
  },
);

export type Known = Row & { does: string };
const BY_NAME = wordList<Known>(
  Object.fromEntries(
    Object.entries(DEEDS).map(([does, row]) => [does.split(' ')[0]!, { does, ...row }]),
  ),
);

/** The row of a deed by its name, or by what one does. */
export const deedNamed = (name: string): Known => BY_NAME[name.split(' ')[0]!]!;

export function deedWith(row: Known, things: Item[]): Deed {
  const { does, done, shown, brings, grows, falls, burns, wears } = row;
  const signs = things.length > 0 ? things : shown.split(' ').map(signOf);
  const brought = signs
    .map(({ plural }) => plural)
    .join(', ')
    .replace(/, ([^,]*)$/, ' and $1');
  return {
    does: does.replace('%', brought),
    done,
    signs,
    ...(brings && { brings }),
    ...(grows && { grows }),
    ...(falls && { falls }),
    ...(burns && { burns }),
    ...(wears && { wears }),
  };
}

function signOf(word: string): Item {
  const [shape, color] = SIGNS[word] ?? [];
  return shape ? { name: word, plural: word, shape, color: color! } : item(word)!;
}
