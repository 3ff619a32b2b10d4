import LINES from './said-most.json';

/** What children say most in their wishes, the most usual words first. */
export const SAID_MOST = LINES.flatMap((line) => line.split(' '));
const PLACES = new Map(SAID_MOST.map((word, place) => [word, place] as const));

/** How rare a word is: near 0 for "the" and "make", 1 for all that are not among the most usual ones. */
export function rarity(word: string): number {
  const place = PLACES.get(word);
  return place === undefined ? 1 : Math.log2(place + 2) / 12;
}
