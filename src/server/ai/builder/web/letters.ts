import type { Edit } from '../code/edits';
import { COLORS } from '../words/colors';
import { ADDED, atStart, filled } from './add-ons';

interface Kind {
  called: RegExp;
  letters: string;
  said: string;
}

const KINDS: Kind[] = [
  {
    called: /round|funny|silly|comic|cute/,
    letters: "'Comic Sans MS', 'Chalkboard SE', 'Comic Neue', cursive",
    said: 'round and funny',
  },
  {
    called: /hand ?writ|curl|curv|swirl|cursive|fancy|princess|prett/,
    letters: "'Segoe Script', 'Bradley Hand', 'Snell Roundhand', cursive",
    said: 'like handwriting',
  },
  {
    called: /thick|fat|bold/,
    letters: "Impact, 'Arial Black', sans-serif",
    said: 'thick',
  },
  {
    called: /robot|computer|typewriter|pixel/,
    letters: "'Courier New', Courier, monospace",
    said: 'like those of a typewriter',
  },
  {
    called: /\bbook|newspaper|old[- ]fashioned/,
    letters: "Georgia, 'Times New Roman', serif",
    said: 'like those in a book',
  },
];

const LETTERS = '(?:letters|fonts?|lettering|handwriting|writing)';
const OTHER =
  '(?:different|other|another|new|cool(?:er)?|nicer?|better|prettier|normal|usual|(?:hand ?)?written)';
const HOW = `(?:${OTHER}|${KINDS.map(({ called }) => `\\w*(?:${called.source})\\w*`).join('|')})`;
/** "different letters please", "the font is weird change it", "make the writing curly", "letters like handwriting" */
const ASKS = [
  new RegExp(`\\b${HOW} (?:kind of )?${LETTERS}\\b`),
  new RegExp(`\\b${LETTERS} .*\\b(?:different|another one|other ones|change (?:it|them))\\b`),
  new RegExp(`^(?:please |can you )*change (?:the |my )?${LETTERS}$`),
  new RegExp(`\\b${LETTERS} (?:(?:should|could|to|be|look|looks|more|like|a|in|are) )*${HOW}\\b`),
];
/** Their colour and size are another matter. */
const OF_LOOKS = new RegExp(
  `\\b(?:${Object.keys(COLORS).join('|')}|colou?rs?|big(?:ger)?|small(?:er)?|large\\w*|tiny|(?:dont|do not|not) (?:want|change|like the new))\\b`,
);

/** Gives all that is written another kind of letters: the one that is asked for, or else the next one. */
export function changeLetters(page: string, text: string): { edits: Edit[]; said: string } | null {
  if (!ASKS.some((way) => way.test(text)) || OF_LOOKS.test(text)) return null;
  const old = [...page.matchAll(ADDED)].find(([, about]) => about === 'letters of another kind');
  const before = old ? page.replace(old[0], '') : page;
  const takeOut = old ? [{ at: old.index, end: old.index + old[0].length, text: '' }] : [];
  if (old && /\b(?:normal|usual)\b/.test(text))
    return { edits: takeOut, said: 'The letters are as before now.' };
  const now = KINDS.findIndex(({ letters }) =>
    old ? old[0].includes(letters) : before.includes(letters.split(',')[0]!),
  );
  const { letters, said } =
    KINDS.find(({ called }) => called.test(text.replace(/\b(?:is|are) .*/, ''))) ??
    KINDS[(now + 1) % KINDS.length]!;
  const html = filled('letters.html', { LETTERS: letters });
  return {
    edits: old ? [{ ...takeOut[0]!, text: html }] : [atStart(page, html)],
    said: `The letters are ${said} now.`,
  };
}
