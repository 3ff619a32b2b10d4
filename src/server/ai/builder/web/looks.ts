import { parseRecord } from '../../../../common/record';
import type { Edit } from '../code/edits';
import type { Ask } from '../wish/asks';
import { COLORS, colorName } from '../words/colors';
import { ADDED, atStart, filled, isEmpty } from './add-ons';
import { nameEdits } from './name';
import { SETTINGS } from './own-game';

type Looks = Record<string, { color?: string; size?: number }>;

/** What can look otherwise in any page: how one calls it, and by what a page tells that it has it. */
const PARTS: Record<string, [called: RegExp, there: RegExp]> = {
  background: [/^(?:background|sky)$/, /^/],
  text: [
    /^(?:text|letter|writing|font|word)s?$/,
    /fillText|textContent|inner(?:Text|HTML)|>(?!=)[^<>{};=]{0,40}\p{L}{2}[^<>{};=]{0,200}<(?!\/(?:title|script|style))/iu,
  ],
  // A heading with letters. What else says the name of the page is one, too.
  title: [
    /^headline$/,
    /<h1\b[^<>]{0,300}>(?:[^<]{0,99}<(?!\/h1)[^<>]{0,200}>){0,3}[^<]{0,99}\p{L}{2}/iu,
  ],
  // "Score: 0" in the page, or in a text of its scripts; `"score"` alone names something.
  score: [
    /^(?:score|points)$/,
    /(?<!=)>[^<>{};]{0,40}\b(?:score|points)\b\W{0,3}[<\d]|["'`][^"'`\n]{0,40}(?:\bscore|points): ?["'`$\d]|["'`]Score\b/i,
  ],
  buttons: [/^buttons?$/, /<button\b|\btype=["']?(?:button|submit)\b|Element\(["'`]button["'`]/i],
};
/** Such games draw the whole picture themselves, in a way that nobody can look into. */
const OWN_PICTURE = /["'`](?:experimental-)?webgl2?["'`]/;

/** Of what lies behind everything one sees whether it is only nearly black. */
const PURE: Record<string, string> = { [COLORS.black!]: '000000', [COLORS.white!]: 'ffffff' };

const BLACK = '(?:black\\b|#(?:000|111)\\b|#0[\\da-f]0[\\da-f][0-3][\\da-f]\\b)';
/** What is painted over the whole picture, or else stands in the styles of the page. */
const PAINTS_BLACK = new RegExp(
  `fillStyle ?= ?["'\`]${BLACK}["'\`];?\\s*\\w+\\.fillRect\\(0, ?0,|\\b(?:body|canvas) ?\\{[^}]*\\bbackground(?:-color)?: ?${BLACK}`,
  'i',
);

/** Whether all lies on black already, or nearly so. */
export function isBlack(page: string): boolean {
  const looks = parseRecord(PIECE.exec(page)?.[2] ?? '{}') as Looks;
  const color = looks.background?.color;
  return color ? /^#(?:0.){3}$/.test(color) : PAINTS_BLACK.test(page);
}

const isWhite = (page: string, { background }: Looks) =>
  background?.color
    ? background.color === '#ffffff'
    : isEmpty(page) && !/background/i.test(page.replace(ADDED, ''));

/** Letters grow and shrink by as much, and stay letters. */
const STEP = 1.3;
const [SMALLEST, BIGGEST] = [0.6, 2.2];

const PIECE =
  /(<!-- Added: colours and [^>]*-->\s*<script>[\s\S]*?const looks = )(\{.*\})(?=;)[\s\S]*?<\/script>\n?/;

/**
 * "make the background pink", "make the text bigger": how a page looks is known only while it runs. So a
 * piece of our own sees to it there, and no line of the game is touched.
 */
export function changeLooks(page: string, ask: Ask): { edits: Edit[]; said: string } | null {
  if (ask.act !== 'paint' && ask.act !== 'add' && ask.act !== 'grade' && ask.act !== 'usual')
    return null;
  // Over it lies a game of our own, and nobody would see it.
  if (SETTINGS.test(page)) return null;
  // "pink sky"
  const color = ask.act === 'paint' ? ask.color : ask.act === 'add' && !ask.adds && ask.what.color;
  // "with big letters"
  const grade =
    ask.act === 'grade' ? ask : ask.act === 'add' && { how: ask.what.size ?? '', strong: false };
  if (ask.act === 'add' && !color && !ask.what.size) return null;
  const word = ask.what?.word ?? '';
  const [part, about] = Object.entries(PARTS).find(([, [called]]) => called.test(word)) ?? [];
  if (!part || !about) return null;
  const there = PIECE.exec(page);
  const looks = parseRecord(there?.[2] ?? '{}') as Looks;
  const name = part === 'title' ? part : word;
  const are = /s$/.test(name) ? 'are' : 'is';
  const own = page.replace(PIECE, '');
  const isThere = about[1].test(own) || (part === 'title' && nameEdits(own, '').length > 1);
  if (!isThere) return { edits: [], said: `I see no ${name} in this game.` };
  if (part === 'background' && OWN_PICTURE.test(page))
    return { edits: [], said: `I cannot change the ${name} of this game.` };

  const old = looks[part] ?? {};
  let how = 'as before';
  // Of a page without any colour of its own nobody could read it.
  if (part === 'text' && color === COLORS.white && isWhite(page, looks))
    return { edits: [], said: 'The page is white: white letters nobody could read there.' };
  if (color) {
    how = colorName(color);
    looks[part] = { ...old, color: `#${PURE[color] ?? color}` };
    // White letters, and then a white page: they get whatever one can read on it.
    if (part === 'background' && looks.text?.color === looks.background?.color)
      delete looks.text?.color;
  } else if (grade) {
    if (part === 'background' || part === 'buttons' || !/^(?:bigger|smaller)$/.test(grade.how))
      return null;
    how = grade.how;
    const size = (old.size ?? 1) * (how === 'bigger' ? STEP : 1 / STEP) ** (grade.strong ? 2 : 1);
    if (size < SMALLEST || size > BIGGEST)
      return { edits: [], said: `The ${name} cannot get any ${how}.` };
    looks[part] = { ...old, size: Math.round(size * 100) / 100 };
  } else if (looks[part]) delete looks[part];
  else return null;
  return { edits: [looksEdit(page, there, looks)], said: `The ${name} ${are} ${how} now.` };
}

function looksEdit(page: string, there: RegExpExecArray | null, looks: object): Edit {
  const LOOKS = JSON.stringify(looks);
  if (!there) return atStart(page, filled('looks.html', { LOOKS }));
  const { index, 0: all, 1: before, 2: old } = there;
  if (LOOKS === '{}') return { at: index, end: index + all.length, text: '' };
  const at = index + before!.length;
  return { at, end: at + old!.length, text: LOOKS };
}
