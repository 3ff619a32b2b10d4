import {
  DataSet,
  englishDataset,
  englishRecommendedTransformers,
  parseRawPattern,
  RegExpMatcher,
} from 'obscenity';
import type { Account } from '../accounts/accounts';

/**
 * What the dataset does not know, and no child should read. `|` is the edge of a word and `[s]` may be
 * missing. A letter counts once however often it is written; b, e, g, l, o and s may stand twice.
 */
const ALSO_BAD = [
  ...['|kys|', '|cuming', 'kil[l] [y][o]ur[ ]self', '|nude[s]|', 'ching chong'],
  // Slurs against peoples.
  ...['|spic[k][s]|', '|jap[s]|', '|wetback', '|gook[s]|', '|paki[s]|', '|raghead', '|towelhead'],
  ...['|beaner[s]|', '|dago[s]|', '|wog[s]|', '|gol[l]iwog', '|polack[s]|', '|chinaman|'],
  ...['|squaw[s]|', '|coon[s]|', '|kafir[s]|', '|injun[s]|', '|gypo[s]|', '|pikey[s]|', '|yid[s]|'],
  '|redskin',
];

/** What is harmless although a bad word seems to stand in it. */
const HARMLESS = [
  ...['analects', 'analges', 'annals', 'coriolanus', 'eridanus', 'georgy', 'oceanus'],
  ...['assonan', 'assort', 'assyria', 'feckless', 'fukuoka', 'fukush', 'fukuyama', 'niggard'],
  ...['booboo', 'booby prize', 'booby trap', 'booby-trap', 'boobytrap', 'footed boob'],
  ...['chink of light', 'chinks of light', 'chink in the armo', 'chinks in the armo'],
  ...['chink in his armo', 'chink in her armo', 'chink in its armo', 'chink in my armo'],
  ...['chink in your armo', 'chink in their armo', 'chink in our armo'],
  ...['cock crow', 'cocks crow', 'cock-crow', 'cock-a-', 'cock a doodle', 'cock robin'],
  ...['cockpit', 'cockscomb', 'cocksure', 'cum laude', 'cumin', 'cummerbund', 'cummings'],
  ...['cumquat', 'dickerson', 'dickey', 'dickie', 'dickinson', 'dickson', 'chappaquiddick'],
  ...['dick and harry', 'dick and jane', 'dick grayson', 'dick tracy', 'dick turpin'],
  ...['dick van dyke', 'dick whit', 'moby dick', 'riddick', 'spotted dick', 'klondyke', 'vandyke'],
  ...['fagin', 'jaap', 'kaffir lime', 'maine coon', 'penistone', 'pissaro', 'pissarro', 'schinken'],
  ...['prick her finger', 'prick his finger', 'prick my finger', 'prick your finger', 'prick up'],
  ...['pussy cat', 'pussy willow', 'pussycat', 'pussyfoot', 'rapeseed', 'rapped', 'retardant'],
  ...['redskin potato', 'shiitake', 'spic and span', 'spick and span', 'traffick'],
  ...['blue tit', 'blue tits', 'coal tit', 'great tit', 'marsh tit', 'tailed tit', 'willow tit'],
  ...['tit for tat', 'gondwanaland', 'wankel'],
];

const dataset = new DataSet<{ originalWord: string }>()
  .addAll(englishDataset)
  .addPhrase((phrase) => {
    for (const word of ALSO_BAD) phrase.addPattern(parseRawPattern(word));
    for (const term of HARMLESS) phrase.addWhitelistedTerm(term);
    return phrase;
  });
const badWords = new RegExpMatcher({ ...dataset.build(), ...englishRecommendedTransformers });
const STRETCH = 2000;
const AROUND = 60;

/** Whether others may read what somebody wrote; what is stopped from a kid is told to its parents. */
export type TextCheck = (author: Account, text: string) => boolean;

/** What a text has that other children may not read. */
export type Unfit = 'bad_word' | 'email' | 'link' | 'phone' | 'address' | 'other_app';

/** What tells strangers who or where a child is, or leads it away from here. */
const PERSONAL: [Unfit, RegExp][] = [
  [
    'email',
    /\S@\S{1,99}\.\w{2,}|\b(?:g|hot)mail\b.{0,3}(?:\.|dot).{0,3}com|\w \(?at\)? \w{1,30} \(?dot\)? (?:com|net|org|ca|uk|de|fr|io)\b/i,
  ],
  [
    'link',
    /\bhttps?:\/\/|\bwww\.|[\w-]\.(?:com|net|org|io|gg|me|tv|ca|uk|de)\b|[\w-]\.[a-z]{2,24}\/\w/i,
  ],
  ['address', /\b\d{1,5} (?:\w{1,30} ){1,3}(?:street|st|road|rd|avenue|ave|lane|drive|court)\b/i],
  [
    'other_app',
    /\b(?:my|ur|your) (?:snap(?:chat)?|insta(?:gram)?|discord|whats ?app|telegram|kik|skype)\b|\b(?:snap|insta|discord|whats ?app|telegram|kik|skype) me\b|\b(?:add|dm|text|message|find|follow|call) (?:me|us) (?:on|in|at) (?:snap|insta|discord|whats ?app|telegram|kik|skype|tik ?tok|face(?:book|time))/i,
  ],
];

const DIGITS = ['zero', 'one', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight', 'nine'];
const DIGIT = new RegExp(`\\b(?:${DIGITS.join('|')})\\b`, 'gi');
/** With commas only digit by digit or in the groups of a number: "12, 15, 20" are three levels. */
const PHONE =
  /\+?\d(?:[\s().·•\p{Pd}]{0,2}\d){6,}|(?<![\d.])\d(?:, ?\d(?![\d.])){6,}|(?<![\d.])(?:\d{3}(?:, ?| ?[/\p{Pd}] ?)){2}\d{4}(?!\d)/gu;
const UP = Array.from({ length: 30 }, (_, i) => i + 1);

/** Also in words. Counting, having a million coins, or writing in bits, is none. */
function hasPhone(text: string): boolean {
  const inDigits = text.replace(DIGIT, (word) => String(DIGITS.indexOf(word.toLowerCase())));
  return (inDigits.match(PHONE) ?? []).some((found) => {
    const digits = found.replace(/\D/g, '');
    const isCounting =
      UP.join('').startsWith(digits) || UP.toReversed().join('').endsWith(digits.replace(/0$/, ''));
    return !isCounting && !/^(?:\d{1,3}0{4,}|[01]+)$/.test(digits);
  });
}

/** Signs for the digits 1 to 9 that have no plain form of their own, by the first of each row. */
const ROWS_OF_DIGITS = [0x24f5, 0x2776, 0x2780, 0x278a];
const isDigit = (code: number): boolean => /\p{Nd}/u.test(String.fromCodePoint(code));

function plainDigit(sign: string): string {
  const code = sign.codePointAt(0)!;
  const row = ROWS_OF_DIGITS.find((first) => code >= first && code < first + 9);
  if (row) return String(code - row + 1);
  // Every script has its ten digits in a row.
  let zero = code;
  while (isDigit(zero - 1)) zero--;
  return String((code - zero) % 10);
}

/** A text as people read it: without what nobody sees, and with plain letters and digits. */
function asRead(text: string): string {
  return text
    .normalize('NFKC')
    .replace(/[\p{Cf}\p{M}\p{Default_Ignorable_Code_Point}]/gu, '')
    .replace(/(?!\d)\p{Nd}|[\u24f5-\u24fd\u2776-\u277e\u2780-\u2788\u278a-\u2792]/gu, plainDigit);
}

/**
 * Some write digits for letters ("b00"), but "455 coins" are coins: a number stands alone, or
 * is too long for the end of a word. The matcher takes a 9 for no letter.
 */
const withoutNumbers = (text: string): string =>
  text.replace(/\d+/g, (digits, at: number) => {
    const sides = [text[at - 1], text[at + digits.length]];
    const letters = sides.filter((side) => side && /[a-z]/i.test(side)).length;
    return letters === 2 || (letters === 1 && digits.length < 3) ? digits : '9';
  });

/**
 * The matcher holds each bad word against all harmless ones of a text. So a long text is read in stretches,
 * each with a little of what stands around it.
 */
function hasMatch(text: string): boolean {
  for (let from = 0; from < text.length; from += STRETCH) {
    const start = Math.max(0, from - AROUND);
    const matches = badWords.getAllMatches(text.slice(start, from + STRETCH + AROUND));
    const isHere = (at: number) => at >= from && at < from + STRETCH;
    if (matches.some(({ startIndex }) => isHere(start + startIndex))) return true;
  }
  return false;
}

function hasBadWordIn(read: string): boolean {
  // The matcher takes "(" for a "c", also in "(until", and "/" for an "l", also in "bus/utility".
  const text = withoutNumbers(read).replace(/(?<![a-z])\(|\//gi, ' ');
  // Written l i k e this, too.
  const joined = text.replace(/(?<![a-z\d])[a-z](?:[\s._*-]{1,3}[a-z](?![a-z\d])){2,}/gi, (word) =>
    word.replace(/[^a-z]/gi, ''),
  );
  return hasMatch(text) || (joined !== text && hasMatch(joined));
}

export const hasBadWord = (text: string): boolean => hasBadWordIn(asRead(text));

/** The first thing that other children may not read, if there is any. */
export function unfitIn(text: string): Unfit | null {
  const read = asRead(text);
  if (hasBadWordIn(read)) return 'bad_word';
  if (hasPhone(read)) return 'phone';
  return PERSONAL.find(([, pattern]) => pattern.test(read))?.[0] ?? null;
}

/** Whether other children may read a text. */
export function isFitToRead(text: string): boolean {
  return unfitIn(text) === null;
}
