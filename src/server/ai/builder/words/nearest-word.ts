import { CREATURE_NAMES, pluralOf } from './creatures';
import { unpacked } from './english';
import words from './english-words.json';
import { ITEM_NAMES } from './items';
import { isNamed } from './named';
import { rarity, SAID_MOST } from './said-most';
import { distance, soundOf } from './sound';
import { NAMES_OF_TOPICS } from './topics';

/** A word that a child may have meant. */
interface Known {
  word: string;
  consonants: number;
  /** Made when a slip comes near it. */
  sound?: string;
}

/** What is heard of a word, each consonant a bit; letters that sound alike have the same. */
const BITS = new Map(
  ['ckqx', 'sz', 'b', 'd', 'f', 'gj', 'l', 'm', 'n', 'p', 'r', 't', 'v'].flatMap((letters, bit) =>
    [...letters].map((letter) => [letter, 1 << bit] as const),
  ),
);
/** Letters with which one sound may begin. */
const BEGINNINGS = ['aeiou', 'ckq', 'csz', 'gj', 'fpv', 'knw', 'rw', 'wh', 'bp', 'dt', 'gk'];
const NAMES = [...CREATURE_NAMES, ...ITEM_NAMES, ...NAMES_OF_TOPICS];
/** How far a slip may be from what was meant, by its length: a short word has many neighbours. */
const MOST = [0, 0, 0, 0.5, 0.5, 0.7, 0.8, 1, 1, 1.4];
/** Of three letters only a usual word is made, with a vowel or a double letter more: "pnk", "les". */
const SHORT = 3;
/** Any letter but the first is left out of a usual word: "higer", "jus". */
const LEFT_OUT = 0.4;

/** A word near a slip, and how unlikely it is that it was meant. */
export interface Near {
  word: string;
  far: number;
}

/** The words that begin with a letter, read when the first slip needs them. */
const byLetter = new Map<string, Known[]>();

/** The word that is nearest to a slip by sound and letters; null when none is near. */
export function nearestWord(slip: string): Near | null {
  const sound = soundOf(slip);
  const consonants = consonantsOf(slip);
  const most = MOST[slip.length] ?? MOST.at(-1)!;
  let nearest: Near | null = null;
  for (const known of beginningLike(slip)) {
    const { word } = known;
    // Most words are so different that nothing more need be compared.
    if (Math.abs(word.length - slip.length) > 3) continue;
    if (difference(known.consonants, consonants) > 2) continue;
    known.sound ??= soundOf(word);
    const written = distance(slip, word);
    const rare = rarity(word);
    const isUsual = rare < 1 && (isShortened(slip, word) || isDoubled(slip, word));
    if (slip.length <= SHORT && !isUsual) continue;
    const heard = Math.min(distance(sound, known.sound), written, isUsual ? LEFT_OUT : most + 1);
    if (heard > most) continue;
    const doubts = Math.min(rare, isNamed(word) ? 0.6 : 1) * 0.35 + (word[0] === slip[0] ? 0 : 0.1);
    const far = heard + written * 0.1 + doubts;
    if (far < (nearest?.far ?? Number.POSITIVE_INFINITY)) nearest = { word, far };
  }
  return nearest;
}

/** Whether a slip is a word without one of its letters behind the first. */
function isShortened(slip: string, word: string): boolean {
  if (slip.length !== word.length - 1) return false;
  return [...slip].some((_, at) => word.slice(0, at + 1) + word.slice(at + 2) === slip);
}

/** "redd", "runn" */
const isDoubled = (slip: string, word: string) =>
  isShortened(word, slip) && /(.)\1/.test(slip) && !/(.)\1/.test(word);

function beginningLike(slip: string): Known[] {
  const letters = BEGINNINGS.filter((group) => group.includes(slip[0]!)).join('');
  return [...new Set(slip[0] + letters)].flatMap((letter) => {
    const known = byLetter.get(letter) ?? beginningWith(letter);
    byLetter.set(letter, known);
    return known;
  });
}

function beginningWith(letter: string): Known[] {
  const usual = words.usual.filter((line) => line.startsWith(letter));
  const names = NAMES.filter((name) => name.startsWith(letter));
  const said = SAID_MOST.filter((word) => word.startsWith(letter));
  const all = new Set([...usual.flatMap(unpacked), ...said, ...names, ...names.map(pluralOf)]);
  return [...all].map((word) => ({ word, consonants: consonantsOf(word) }));
}

function consonantsOf(word: string): number {
  let bits = 0;
  for (const letter of word) bits |= BITS.get(letter) ?? 0;
  return bits;
}

/** In how many bits two numbers differ. */
function difference(one: number, other: number): number {
  let ones = 0;
  for (let left = one ^ other; left !== 0; left &= left - 1) ones++;
  return ones;
}
