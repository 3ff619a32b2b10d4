import { englishDataset, englishRecommendedTransformers, RegExpMatcher } from 'obscenity';
import type { Account } from '../accounts/accounts';

const badWords = new RegExpMatcher({
  ...englishDataset.build(),
  ...englishRecommendedTransformers,
});
/** Harmless words that the matcher takes for bad ones. */
const HARMLESS =
  /\b(?:cockpits?|peacocks?|cockatoos?|cockatiels?|cocktails?|hancock|woodcocks?|rapeseed|pussy ?(?:cats?|willows?)|moby dick|blue tits?)\b/gi;

/** Whether others may read what somebody wrote; what is stopped from a kid is told to its parents. */
export type TextCheck = (author: Account, text: string) => boolean;

/** What a text has that other children may not read. */
export type Unfit = 'bad_word' | 'email' | 'link' | 'phone' | 'address' | 'other_app';

/** What tells strangers who or where a child is, or leads it away from here. */
const PERSONAL: [Unfit, RegExp][] = [
  ['email', /\S@\S{1,99}\.\w{2,}/],
  ['link', /\bhttps?:\/\/|\bwww\.|[\w-]\.(?:com|net|org|io|gg|me|tv|ca|uk|de)\b/i],
  ['phone', /(?:\+?\d[\s().-]?){7,}/],
  ['address', /\b\d{1,5} (?:\w+ ){1,3}(?:street|st|road|rd|avenue|ave|lane|drive|court)\b/i],
  [
    'other_app',
    /\b(?:my|ur|your) (?:snap(?:chat)?|insta(?:gram)?|discord|whats ?app|telegram|kik|skype)\b|\b(?:add|dm|text|message|find|follow|call) (?:me|us) (?:on|in|at) (?:snap|insta|discord|whats ?app|telegram|kik|skype|tik ?tok|face(?:book|time))/i,
  ],
];

export function hasBadWord(text: string): boolean {
  return badWords.hasMatch(text.replace(HARMLESS, ' '));
}

/** The first thing that other children may not read, if there is any. */
export function unfitIn(text: string): Unfit | null {
  if (hasBadWord(text)) return 'bad_word';
  return PERSONAL.find(([, pattern]) => pattern.test(text))?.[0] ?? null;
}

/** Whether other children may read a text. */
export function isFitToRead(text: string): boolean {
  return unfitIn(text) === null;
}
