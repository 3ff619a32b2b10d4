import { englishDataset, englishRecommendedTransformers, RegExpMatcher } from 'obscenity';

const badWords = new RegExpMatcher({
  ...englishDataset.build(),
  ...englishRecommendedTransformers,
});
/** Harmless words that the matcher takes for bad ones. */
const HARMLESS =
  /\b(?:cockpits?|peacocks?|cockatoos?|cockatiels?|cocktails?|hancock|woodcocks?|rapeseed|pussy ?(?:cats?|willows?)|moby dick|blue tits?)\b/gi;
/** What tells strangers who or where a child is, or leads it away from here. */
const PERSONAL = [
  /\S@\S{1,99}\.\w{2,}/,
  /\bhttps?:\/\/|\bwww\.|[\w-]\.(?:com|net|org|io|gg|me|tv|ca|uk|de)\b/i,
  /(?:\+?\d[\s().-]?){7,}/,
  /\b\d{1,5} (?:\w+ ){1,3}(?:street|st|road|rd|avenue|ave|lane|drive|court)\b/i,
];

export function hasBadWord(text: string): boolean {
  return badWords.hasMatch(text.replace(HARMLESS, ' '));
}

/** Whether other children may read a text. */
export function isFitToRead(text: string): boolean {
  return !hasBadWord(text) && !PERSONAL.some((pattern) => pattern.test(text));
}
