import { wordList } from './word-list';

/** What a game can have more and less of, by the word that asks for more of it and the one for less. */
const PAIRS: [more: string, all: string, less: string, all: string][] = [
  [
    ...(['faster', 'fast quick quicker speedy speedier fastest'] as const),
    ...(['slower', 'slow slowest slowly'] as const),
  ],
  [
    'bigger',
    'big large larger huge giant wide wider widest tall taller tallest massive gigantic enormous fat fatter fattest biggest ginormous',
    'smaller',
    'small tiny tinier little littler mini smallest narrow narrower thin thinner skinny skinnier slim',
  ],
  ['higher', 'high highest', 'lower', 'low'],
  ['longer', 'long longest', 'shorter', 'short'],
  [
    'harder',
    'hard difficult tricky trickier tough tougher challenging impossible hardest',
    'easier',
    'easy simple simpler easiest',
  ],
  ['brighter', 'bright light lighter', 'darker', 'dark'],
  ['scarier', 'scary spooky spookier creepy creepier scariest', 'nicer', ''],
  ['louder', 'loud noisy', 'quieter', 'quiet'],
  ['more', 'many much', 'fewer', 'few less'],
];

/** Each quality as the word that asks for more of it, and the word that asks for its opposite. */
const GRADES = wordList<[same: string, opposite: string]>(
  Object.fromEntries(
    PAIRS.flatMap(([more, allMore, less, allLess]) => [
      ...entries(more, allMore, less),
      ...entries(less, allLess, more),
    ]),
  ),
);

function entries(same: string, words: string, other: string): [string, [string, string]][] {
  return `${same} ${words}`
    .trim()
    .split(' ')
    .map((word) => [word, [same, other]]);
}

/** "big", "bigger" and "huge" are all "bigger"; null for what is no quality. */
export function gradeOf(word: string): string | null {
  return GRADES[word]?.[0] ?? null;
}

export function opposite(word: string): string {
  return GRADES[word]![1];
}

/** Any word for a quality, to be put into a pattern. */
export const GRADE = `(?:${Object.keys(GRADES)
  .sort((a, b) => b.length - a.length)
  .join('|')})`;
