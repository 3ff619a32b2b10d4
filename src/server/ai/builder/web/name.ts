import type { Edit } from '../code/edits';
import { atEnd } from './add-ons';

const lettersOf = (text: string) =>
  text.toLowerCase().replace(/<[^<>]*>|\b(?:document|game|app|over)\b|&#?\w+;|[^\p{L}\d]/gu, '');

const HEADINGS = /(?<=<h1\b[^>]*>)[^<]+(?=<\/h1)/gi;
/** In a link may stand who made the game. Brackets and a plus put something together in a script. */
const TEXTS = /(?<=<(?!a\b|title\b)[^<>]*>)[^<{}+]+(?:<br\b[^<>]*>[^<{}+]+){0,3}(?=<(?!\/a\b))/gi;
/** "Kite Cafe - Soups above the clouds", "Kite Cafe: the game" */
const NAME_ENDS = /\s[-–—|]\s|:\s/;

/** Puts a name into the page's title, by which My games goes, and where the page says the same. */
export function nameEdits(page: string, name: string): Edit[] {
  // A heading may stand in a script, between plain quotes.
  const text = name.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll("'", '&#39;');
  const title = /(?<=<title\b[^>]*>)[^<]*/i.exec(page);
  if (!title) return [atEnd(page, `<title>${text}</title>\n`)];
  const old = lettersOf(title[0]);
  // Other headings tell the score, or that the game is over.
  const headings = [...page.matchAll(HEADINGS)].filter(([heading]) => {
    const letters = lettersOf(heading);
    const isName = old ? old.includes(letters) || letters.includes(old) : !/\d/.test(letters);
    return letters.length > 1 && isName;
  });
  const short = lettersOf(title[0].split(NAME_ENDS)[0]!);
  // "Reach 300!" in a game called "300" is no name.
  const others = /\p{L}{3}/u.test(short)
    ? [...page.matchAll(TEXTS)].filter(([each]) => [short, old].includes(lettersOf(each)))
    : [];
  // Without a name in the title, the first heading is it.
  const all = [title, ...(old ? headings : headings.slice(0, 1)), ...others];
  const each = new Map(all.map(({ index, 0: { length } }) => [index, index + length]));
  return [...each].map(([at, end]) => ({ at, end, text }));
}
