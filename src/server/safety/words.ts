import { englishDataset, englishRecommendedTransformers, RegExpMatcher } from 'obscenity';
import type { Account } from '../accounts/accounts';

const badWords = new RegExpMatcher({
  ...englishDataset.build(),
  ...englishRecommendedTransformers,
});
/** Harmless words that the matcher takes for bad ones. */
const HARMLESS =
  /\b(?:cockpits?|peacocks?|cockatoos?|cockatiels?|cocktails?|hancock|woodcocks?|rapeseed|pussy ?(?:cats?|willows?)|moby dick|blue tits?)\b/gi;

/** What the matcher does not know, and no child should read. */
const BAD = /\b(?:kys|kill (?:yo)?ur ?self|nudes?)\b/i;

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
  ['address', /\b\d{1,5} (?:\w+ ){1,3}(?:street|st|road|rd|avenue|ave|lane|drive|court)\b/i],
  [
    'other_app',
    /\b(?:my|ur|your) (?:snap(?:chat)?|insta(?:gram)?|discord|whats ?app|telegram|kik|skype)\b|\b(?:snap|insta|discord|whats ?app|telegram|kik|skype) me\b|\b(?:add|dm|text|message|find|follow|call) (?:me|us) (?:on|in|at) (?:snap|insta|discord|whats ?app|telegram|kik|skype|tik ?tok|face(?:book|time))/i,
  ],
];

const DIGITS = ['zero', 'one', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight', 'nine'];
const DIGIT = new RegExp(`\\b(?:${DIGITS.join('|')})\\b`, 'gi');
const PHONE = /\+?\d(?:[\s().-]{0,2}\d){6,}/g;
const UP = Array.from({ length: 30 }, (_, i) => i + 1);

/** Also in words. Counting, or having a million coins, is none. */
function hasPhone(text: string): boolean {
  const inDigits = text.replace(DIGIT, (word) => String(DIGITS.indexOf(word.toLowerCase())));
  return (inDigits.match(PHONE) ?? []).some((found) => {
    const digits = found.replace(/\D/g, '');
    const isCounting =
      UP.join('').startsWith(digits) || UP.toReversed().join('').endsWith(digits.replace(/0$/, ''));
    return !isCounting && !/^\d{1,3}0{4,}$/.test(digits);
  });
}

export function hasBadWord(text: string): boolean {
  // Written l i k e this, too.
  const joined = text.replace(/\b[a-z](?:[\s._-]+[a-z]\b){2,}/gi, (word) =>
    word.replace(/[^a-z]/gi, ''),
  );
  return (
    [text, joined].some((each) => badWords.hasMatch(each.replace(HARMLESS, ' '))) || BAD.test(text)
  );
}

/** The first thing that other children may not read, if there is any. */
export function unfitIn(text: string): Unfit | null {
  if (hasBadWord(text)) return 'bad_word';
  if (hasPhone(text)) return 'phone';
  return PERSONAL.find(([, pattern]) => pattern.test(text))?.[0] ?? null;
}

/** Whether other children may read a text. */
export function isFitToRead(text: string): boolean {
  return unfitIn(text) === null;
}
