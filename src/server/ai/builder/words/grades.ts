import words from './grades.json';
import { byWord } from './word-list';

/** What a game can have more and less of, in all words for it. Two by two they are opposites. */
const GRADES = byWord(words);
const ALL = Object.keys(words);

/** "big", "bigger" and "huge" are all "bigger"; null for what is no quality. */
export function gradeOf(word: string): string | null {
  return GRADES[word] ?? null;
}

export function opposite(word: string): string {
  const at = ALL.indexOf(GRADES[word]!);
  return ALL[at % 2 === 0 ? at + 1 : at - 1]!;
}

/** Any word for a quality, to be put into a pattern. */
export const GRADE = `(?:${Object.keys(GRADES)
  .sort((a, b) => b.length - a.length)
  .join('|')})`;
