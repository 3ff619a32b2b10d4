import { wordList } from './word-list';

/** How one asks for more and for less of each quality. */
const MORE_AND_LESS = wordList<[more: string, less: string]>({
  hard: ['harder', 'easier'],
  difficult: ['harder', 'easier'],
  tricky: ['harder', 'easier'],
  easy: ['easier', 'harder'],
  fast: ['faster', 'slower'],
  quick: ['faster', 'slower'],
  speedy: ['faster', 'slower'],
  slow: ['slower', 'faster'],
  big: ['bigger', 'smaller'],
  large: ['bigger', 'smaller'],
  huge: ['bigger', 'smaller'],
  small: ['smaller', 'bigger'],
  tiny: ['smaller', 'bigger'],
  little: ['smaller', 'bigger'],
  high: ['higher', 'lower'],
  low: ['lower', 'higher'],
  long: ['longer', 'shorter'],
  short: ['shorter', 'longer'],
  many: ['more', 'fewer'],
  much: ['more', 'less'],
  few: ['fewer', 'more'],
  dark: ['darker', 'brighter'],
  bright: ['brighter', 'darker'],
  loud: ['louder', 'quieter'],
});
const QUALITY = `(${Object.keys(MORE_AND_LESS).join('|')})\\b`;
const [MORE, LESS] = [0, 1] as const;

/** Many children write "to hard", and "so hard" complains only where it ends a statement. */
const STATES =
  "(?<!\\b(?:that|who|which) )\\b(?:is|are|it['’]?s|was|were|gets?|goes|moves?|runs?) ";
const ENDS = '(?=\\s*(?:$|[.,;:!?]|(?:and|but|for|now|please|when|because|to)\\b))';

/** The first that fits a piece of text says what it asks for; what it does not need is dropped. */
const MEANINGS: [pattern: RegExp, asksFor: typeof MORE | typeof LESS | null][] = [
  // "make it fast, but not too fast" asks for nothing besides.
  [new RegExp(`[, ]*\\bbut not (?:too|so|that|very) ${QUALITY}`, 'g'), null],
  [new RegExp(`\\b(?:not|cannot|\\w+n['’]?t)\\b([^.,;!?]*?)\\b${QUALITY} enough\\b`, 'g'), MORE],
  [new RegExp(`\\b(?:not|\\w+n['’]t) (?:(?:too|so|that|very) )?${QUALITY}`, 'g'), LESS],
  [new RegExp(`\\b(?:(?:way|much|far|a bit|a little) )?too ${QUALITY}`, 'g'), LESS],
  [
    new RegExp(`((?:^|[.,;!?]\\s*|${STATES})(?:way |just )?)(?:so|to) ${QUALITY}${ENDS}`, 'g'),
    LESS,
  ],
];

/** "I don't have enough time" */
const LACKS = /\b(?:not|\w+n['’]?t)(?: (?:have|got|get))? enough\b/g;

const CANNOT_WIN =
  /\bi (?:keep|always) (?:dying|losing|die|lose|fall\w*)\b|\bi (?:can['’]?t|cannot|never) (?:win|do (?:it|this))\b/g;

/** A complaint as the wish that it means: "the ghosts are too fast" as "the ghosts are slower". */
export function asWish(text: string): string {
  return MEANINGS.reduce(
    (told, [pattern, asksFor]) =>
      told.replace(pattern, (_, ...groups: unknown[]) => {
        const words = groups.slice(
          0,
          groups.findIndex((group) => typeof group === 'number'),
        );
        const quality = words.pop() as string;
        return asksFor === null ? '' : `${words.join('')}${MORE_AND_LESS[quality]![asksFor]}`;
      }),
    text.replace(LACKS, 'more').replace(CANNOT_WIN, 'easier'),
  );
}
