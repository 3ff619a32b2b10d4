import lists from './no-slips.json';

const inList = (lines: string[]) => lines.flatMap((line) => line.split(' '));
/** Names of people and pets, which no list of English words has. */
const NAMES = new Set(inList(lists.people));
/** With what else players say, and what they leave an apostrophe out of. */
const NO_SLIPS = new Set([...NAMES, ...inList(lists.said)]);

export const isFirstName = (word: string) => NAMES.has(word);

/** Whether an unusual word is meant as it stands. "mias" is what belongs to Mia. */
export function isNoSlip(word: string): boolean {
  return NO_SLIPS.has(word) || NO_SLIPS.has(word.replace(/s$/, ''));
}
