import { COLORS } from '../../ai/builder/words/colors';
import { WORLD_WORDS, WORLDS } from '../../ai/builder/words/worlds';
import { type Icon, iconFor, iconOf, painted } from './icons';

/** What the words of a description ask for. */
export interface Idea {
  /** The words to write on it; empty for none. */
  title: string;
  /** Their colour, as `#rrggbb`. */
  letters: string | null;
  things: Icon[];
  /** The place around them: a scene, or one colour. */
  place: { sky: string; ground: string; night: boolean } | null;
}

const MOST_THINGS = 6;
const MOST_OF_ONE = 5;
const NUMBERS: Record<string, number> = { a: 1, an: 1, one: 1, two: 2, three: 3, four: 4, five: 5 };
/** These say how or what for, and are no things to draw. */
const NO_THINGS = new Set(
  'a an the and or with without of for in on at to from by my our your his her its is are as like that this big small little tiny huge cool cute nice funny scary happy sad angry new old good best super very bold bright dark light shiny round flat simple game games logo icon icons picture image photo drawing thumbnail texture sign decal sticker button background letters letter text word words title name named called titled font writing style color colour colors colours roblox godot left right up down back front top bottom side next end over under behind between'.split(
    ' ',
  ),
);

const QUOTED = /["“”„«»]([^"“”„«»]{1,40})["“”„«»]/;
const SAYS =
  /\b(?:called|named|titled|saying|says|that reads|with the (?:words?|text|title|name))\s+([\p{L}\p{N}][\p{L}\p{N}' -]{0,39})/iu;
const LETTERS = /\b(?:letters|text|font|writing|words)\b/i;
/** Where the name of a game ends and what the picture shows begins. */
const AFTER_TITLE = /\s+(?:in|with|on|and a|for|logo|icon|sign|thumbnail)\b|[,.;:!?\n]/i;
const TITLE_LENGTH = 28;

/** "in the snow" says where it is; a volcano alone is a thing. */
const IN_A_PLACE = new RegExp(
  `\\b(?:in|on|at|under|through|over)\\s+(?:an?\\s+|the\\s+)?(${Object.keys(WORLD_WORDS).join('|')})\\b`,
  'i',
);
/** What stands behind these has a colour of its own. */
const ENDS_COLOR = /^(?:[.,;!?]|letters?|text|words?|font|writing|background|sky|wall|with|on|in)$/;

export function ideaFrom(prompt: string, use: string): Idea {
  const title = titleOf(prompt, use);
  // The title's own words are drawn only when nothing else is: "Lava Run with flames" shows flames.
  const others = title ? prompt.replace(title, ' . ') : prompt;
  const found = thingsIn(others);
  const things = found.length > 0 ? found : thingsIn(prompt);
  const place = placeIn(prompt, use === 'thumbnail');
  return { title, letters: colorBefore(prompt, LETTERS), things, place };
}

function titleOf(prompt: string, use: string): string {
  const said = QUOTED.exec(prompt)?.[1] ?? SAYS.exec(prompt)?.[1]?.split(AFTER_TITLE, 1)[0];
  if (said) return short(said);
  const isName = use === 'logo' || use === 'thumbnail' || LETTERS.test(prompt);
  if (!isName) return '';
  const start = prompt
    .trim()
    .replace(/^(?:(?:a|an|the|my|logo|thumbnail|picture|sign|for|of|game)\s+)+/i, '')
    .split(AFTER_TITLE, 1)[0]!;
  const words = start.split(/\s+/);
  // A name is short, and in a thumbnail it shows by its capital letters.
  const isCapital = words.every((word) => /^[\p{Lu}\p{N}]/u.test(word));
  return words.length <= 4 && (isCapital || use === 'logo') ? short(start) : '';
}

function short(title: string): string {
  const words = title.trim().split(/\s+/);
  while (words.length > 1 && words.join(' ').length > TITLE_LENGTH) words.pop();
  return words.join(' ').slice(0, TITLE_LENGTH);
}

/** The colour that stands up to three words before one of these. */
function colorBefore(prompt: string, words: RegExp): string | null {
  const tokens = wordsOf(prompt);
  const at = tokens.findIndex((token) => words.test(token));
  const found = tokens.slice(Math.max(0, at - 3), Math.max(0, at)).findLast((word) => COLORS[word]);
  return found ? `#${COLORS[found]}` : null;
}

function thingsIn(text: string): Icon[] {
  const things: Icon[] = [];
  for (const emoji of text.match(
    /\p{Extended_Pictographic}(?:\ufe0f|\u200d\p{Extended_Pictographic})*/gu,
  ) ?? []) {
    const icon = iconOf(emoji);
    if (icon) things.push(icon);
  }
  const words = wordsOf(text.replace(IN_A_PLACE, ' . '));
  let color: string | undefined;
  let count = 1;
  for (let at = 0; at < words.length; at++) {
    const word = words[at]!;
    const found = /^\p{L}/u.test(word) && !NO_THINGS.has(word) ? longest(words, at) : null;
    if (found) {
      const { icon, length } = found;
      const thing = color ? painted(icon, `#${color}`) : icon;
      for (let i = 0; i < count; i++) things.push(thing);
      at += length - 1;
    }
    if (found || ENDS_COLOR.test(word)) {
      color = undefined;
      count = 1;
    } else {
      color = COLORS[word] ?? color;
      const number = NUMBERS[word] ?? Number.parseInt(word, 10);
      if (number > 0) count = Math.min(MOST_OF_ONE, number);
    }
  }
  return things.slice(0, MOST_THINGS);
}

/** "ice cream cone" is one thing, not ice. */
function longest(words: string[], at: number): { icon: Icon; length: number } | null {
  for (let length = Math.min(3, words.length - at); length > 0; length--) {
    const name = words.slice(at, at + length);
    // "orange letters" are no fruit: a colour before another word is a colour.
    if (length === 1 && COLORS[name[0]!] && /^\p{L}/u.test(words[at + 1] ?? '')) return null;
    const icon = name.every((word) => /^\p{L}/u.test(word)) ? iconFor(name) : null;
    if (icon) return { icon, length };
  }
  return null;
}

function placeIn(text: string, anyWord: boolean): Idea['place'] {
  const night = /\b(?:night|midnight|dark sky)\b/i.test(text);
  const plain = colorBefore(text, /^(?:background|sky|wall)$/);
  if (plain) return { sky: plain, ground: plain, night };
  const said = IN_A_PLACE.exec(text)?.[1]?.toLowerCase();
  const word = said ?? (anyWord ? wordsOf(text).find((each) => WORLD_WORDS[each]) : undefined);
  const world = WORLDS[WORLD_WORDS[word ?? ''] ?? (night ? 'meadow' : '')];
  if (!world) return null;
  const isDark = night || world.world === 'space';
  return { sky: isDark ? '#1b1840' : `#${world.sky}`, ground: `#${world.ground}`, night: isDark };
}

function wordsOf(text: string): string[] {
  return text.toLowerCase().match(/[\p{L}\p{N}][\p{L}\p{N}'-]*|[.,;!?]/gu) ?? [];
}
