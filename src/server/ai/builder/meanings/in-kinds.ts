import type { Settings } from '../settings';
import { crowdOf, isHero, isRide } from '../wish/crowds';
import { COLORS } from '../words/colors';
import { type Noun, NUMBERS, nounIn } from '../words/noun';
import { RELATIVE } from '../words/relatives';
import { spelled } from '../words/spelling';

/** What a name stands for in a sentence: one says the same of dogs and of ghosts. */
export const KINDS = [
  'HERO',
  'FOES',
  'THINGS',
  'FRIENDS',
  'SOMEBODY',
  'SOMETHING',
  'COLOR',
  'NUMBER',
  'PLACE',
  'CLOTHES',
] as const;
export type Kind = (typeof KINDS)[number];

export type Named = Pick<Noun, 'word' | 'isOne' | 'item'>;

export interface InKinds {
  words: string[];
  /** Who or what the kinds in it were; of several the first. */
  named: Partial<Record<Kind, Named>>;
}

const CROWDS = { ENEMIES: 'FOES', ITEMS: 'THINGS', FRIENDS: 'FRIENDS' } as const;
/** "red, no wait, black", "3 laps are boring, do 10": of these the last one counts. */
const CORRECTED = /^(?:COLOR|NUMBER)$/;
const DENIES = /\bnot(?: an?)?$/i;
/** Whoever plays or looks on, and words that are mostly something else. */
const NO_NAME = new RegExp(
  `^(?:${RELATIVE}s?|fly|flies|guards|fire|sweet|light|ring|man|boss|people)$`,
);

/** The words of a sentence, with each name as the kind of thing that it is in the open game. */
export function inKinds(sentence: string, game: Settings | null): InKinds {
  const named: InKinds['named'] = {};
  const words = spelled(sentence)
    .replace(/['’]/g, '')
    .replace(/\bice[ -]cream/gi, 'icecream')
    .match(/[A-Za-z]+|\d+/g);
  const all = (words ?? []).map((word, i, others) => {
    if ((KINDS as readonly string[]).includes(word)) return word;
    const low = word.toLowerCase();
    const noun = nounIn(low);
    const kind = kindOf(low, noun, game);
    // "brown, not a black one"
    const isDenied = DENIES.test(others.slice(Math.max(0, i - 2), i).join(' '));
    const isNamed = kind && named[kind] && (isDenied || !CORRECTED.test(kind));
    if (kind && !isNamed) named[kind] = noun ?? { word: low, isOne: true, item: null };
    return kind ?? low;
  });
  return { words: all, named };
}

function kindOf(word: string, noun: Noun | null, game: Settings | null): Kind | null {
  if (NUMBERS[word] || /^\d/.test(word)) return 'NUMBER';
  if (COLORS[word]) return 'COLOR';
  if (!noun || noun.part || NO_NAME.test(word)) return null;
  if (game && (isHero(game, noun) || isRide(game, noun))) return 'HERO';
  const crowd = game && crowdOf(game, noun);
  if (crowd) return CROWDS[crowd];
  if (noun.world) return 'PLACE';
  if (noun.cloth) return 'CLOTHES';
  return noun.creature ? 'SOMEBODY' : noun.item ? 'SOMETHING' : null;
}
