import { COLORS } from './colors';
import { creature, type Look } from './creatures';
import { type Item, item } from './items';
import { wordList } from './word-list';
import { DANGERS, WORLD_WORDS } from './worlds';

export type Part = keyof typeof PART_WORDS;

/** Parts of a game that can have a colour, a size or a number of their own, and their names. */
const PART_WORDS = {
  sky: 'sky background',
  ground: 'ground grass floor',
  paint: 'platform block step wall hedge car kart truck laser bullet zap blaster',
  hearts: 'life live lives heart',
  level: 'level maze track course world garden field labyrinth game lap round wave platform',
  seconds: 'second',
  minutes: 'minute',
  hero: 'player character hero me him her',
  enemy: 'enemy enemies baddie baddies opponent rival monster',
  item: 'item thing',
};

const NUMBERS = wordList({
  one: 1,
  two: 2,
  three: 3,
  four: 4,
  five: 5,
  six: 6,
  seven: 7,
  eight: 8,
  nine: 9,
  ten: 10,
  twelve: 12,
  fifteen: 15,
  twenty: 20,
  thirty: 30,
  fifty: 50,
  hundred: 100,
});

/** What may stand between a thing and its colour: "the sky should be bright pink". */
const FILLERS = new Set(
  'is are be to into look looks should as bright dark light very really color colour a all turn'.split(
    ' ',
  ),
);

/** Something that the player named, with the colour and the number that belong to it. */
export interface Mention {
  word: string;
  /** Where it stands among the words of its clause. */
  at: number;
  parts: Part[];
  creature: Look | null;
  item: Item | null;
  danger: string | null;
  world: string | null;
  color?: string;
  count?: number;
}

/** A piece of a wish that speaks of one matter. */
export interface Clause {
  text: string;
  words: string[];
  mentions: Mention[];
}

export function clausesOf(text: string): Clause[] {
  return text
    .toLowerCase()
    .replace(/\bice[- ]cream/g, 'icecream')
    .replace(/\bcandy (?:land|world)\b/g, 'candyland')
    .replace(/['’]s\b/g, '')
    .split(/[.,;!?\n]+|\b(?:and|but|then|while)\b/)
    .map((piece) => piece.trim())
    .filter(Boolean)
    .map((piece) => {
      const words = piece.match(/[\p{L}\d][\p{L}\d'’-]*/gu) ?? [];
      return { text: piece, words, mentions: mentionsIn(words) };
    });
}

function mentionsIn(words: string[]): Mention[] {
  const found = words.flatMap((word, at) => {
    const what = identify(word);
    return what ? [{ word, at, ...what }] : [];
  });
  return found.map((mention, i) => ({
    ...mention,
    ...describe(words, mention.at, (found[i - 1]?.at ?? -1) + 1, found[i + 1]?.at ?? words.length),
  }));
}

function identify(word: string): Omit<Mention, 'word' | 'at'> | null {
  const plain = word === 'icecream' ? 'ice cream' : word;
  const named = (names: string) =>
    names.split(' ').some((name) => plain === name || plain === `${name}s`);
  const what = {
    parts: (Object.keys(PART_WORDS) as Part[]).filter((part) => named(PART_WORDS[part])),
    creature: creature(plain),
    item: item(plain),
    danger: Object.hasOwn(DANGERS, plain) ? plain : null,
    world: WORLD_WORDS.get(plain) ?? null,
  };
  const known = what.parts.length > 0 || what.creature || what.item || what.danger || what.world;
  return known ? what : null;
}

/** "3 red cats" has them before the word, "the cat should be red" behind it. */
function describe(words: string[], at: number, from: number, to: number) {
  const before = words.slice(Math.max(from, at - 4), at);
  const behind = words.slice(at + 1, to);
  const other = behind.findIndex((word) => !FILLERS.has(word));
  // A colour right before the next thing belongs to that one.
  const last = to < words.length && at + 1 + other === to - 1;
  const color = before.findLast((word) => COLORS[word]) ?? (last ? undefined : behind[other]);
  const count = before
    .map((word) => NUMBERS[word] ?? Number(word))
    .findLast((number) => number > 0);
  return { color: color && COLORS[color], count };
}
