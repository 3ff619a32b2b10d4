import { COLORS } from './colors';
import { asWish } from './complaints';
import { creature, type Look, mixed } from './creatures';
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
  level: 'level maze track course world garden field labyrinth game lap round wave platform stage',
  seconds: 'second',
  minutes: 'minute',
  hero: 'player character hero me him her',
  enemy: 'enemy enemies baddie baddies opponent rival villain monster foe',
  item: 'item thing',
};

export const NUMBERS = wordList({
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

/** Nothing but a colour or a quality. */
const ONLY_HOW = new RegExp(
  `^(?:(?:also|very|much|really|a bit|super) )*(?:${Object.keys(COLORS).join('|')}|\\w+er|fast|slow|big|small|huge|tiny|giant)$`,
);

/** What is to be done. "add 3 ghosts and 5 coins" says it once for both. */
const VERB =
  /\b(?:add|put|bring|give|want|have|with|make|turn|change|paint|colou?r|remove|delete|take away|take|get rid)\b/;

/** Words that are written in two, or that say the same in fewer words. */
const SHORTER: [RegExp, string][] = [
  [/\bice[- ]cream/g, 'icecream'],
  [/\bcandy (?:land|world)\b/g, 'candyland'],
  [/\bbad (?:guy|man|boy)\b/g, 'baddie'],
  [/\bbad (?:guys|men|boys)\b/g, 'baddies'],
  [/\b(?:spider|super|bat|iron)[- ]?(?:man|girl|woman)\b/g, 'superhero'],
  [/\bfire fighter/g, 'firefighter'],
  [/\ba second (?=[a-z])/g, 'another '],
  [/\brainbow[- ]colou?red/g, 'colourful'],
  [/['’]s\b/g, ''],
];

/** Something that the player named, with the colour and the number that belong to it. */
export interface Mention {
  word: string;
  /** Where it stands among the words of its clause. */
  at: number;
  /** The words right before it that belong to it, and all that follow. */
  before: string[];
  after: string;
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
  /** Its own, or the one of the clause before. */
  verb: string;
  mentions: Mention[];
}

export function clausesOf(text: string): Clause[] {
  const plain = SHORTER.reduce(
    (short, [long, word]) => short.replace(long, word),
    asWish(text.toLowerCase()),
  );
  let verb = '';
  let subject = '';
  return plain
    .split(/[.,;!?\n]+|\b(?:and|but|then|while)\b/)
    .map((piece) => piece.trim())
    .filter(Boolean)
    .map((own) => {
      // "make the snake slower and blue" says both of the snake.
      const text = subject && ONLY_HOW.test(own) ? `the ${subject} ${own}` : own;
      subject = /\b(?:the|my|an?) (\w+)/.exec(text)?.[1] ?? subject;
      const words = text.match(/[\p{L}\d][\p{L}\d'’-]*/gu) ?? [];
      verb = VERB.exec(text)?.[0] ?? verb;
      return { text, words, verb, mentions: mentionsIn(words) };
    });
}

function mentionsIn(words: string[]): Mention[] {
  const all = words.flatMap((word, at) => {
    const what = identify(word, words[at - 1] ?? '', words[at - 2] ?? '');
    return what ? [{ word, at, ...what }] : [];
  });
  // Two words for one: "a robot dog", "a dragon boss".
  const found = all.flatMap((mention, i) => {
    const [before, next] = [all[i - 1], all[i + 1]];
    if (next?.creature && next.at === mention.at + 1 && mention.creature) return [];
    const first = before?.at === mention.at - 1 ? before.creature : null;
    if (!first || !mention.creature) return [mention];
    const { name, size } = mention.creature;
    const creature = name === 'boss' ? { ...first, size: size! } : mixed(first, mention.creature);
    return [{ ...mention, word: name === 'boss' ? first.name : mention.word, creature }];
  });
  return found.map((mention, i) => {
    const from = Math.max((found[i - 1]?.at ?? -1) + 1, mention.at - 4);
    const before = words.slice(from, mention.at);
    const behind = words.slice(mention.at + 1, found[i + 1]?.at);
    return {
      ...mention,
      before,
      after: words.slice(mention.at + 1).join(' '),
      ...describe(before, behind, i === found.length - 1),
    };
  });
}

/** What comes before a colour or a place that is a thing: "collect gold", "add an orange". */
const BEFORE_THINGS =
  /^(?:an|add|more|some|many|for|\d+|(?:collect|find|gather|grab|steal|eat|catch|hunt|get)\w*)$/;

function identify(word: string, before: string, earlier: string) {
  const plain = word === 'icecream' ? 'ice cream' : word;
  const named = (names: string) =>
    names.split(' ').some((name) => plain === name || plain === `${name}s`);
  const world = WORLD_WORDS.get(plain) ?? null;
  const isPlace = world && [before, earlier].some((near) => /^(?:on|in|at|to)$/.test(near));
  // "let me fly" speaks of no insect, "her lost puppy" of nobody but the puppy.
  const isOther = COLORS[word] || /^(?:fly|flies)$/.test(word);
  const isThing = !isPlace && (!isOther || BEFORE_THINGS.test(before));
  if (word === 'her' && !/^(?:make|let|give|turn|help|after)$/.test(before)) return null;
  const what = {
    parts: (Object.keys(PART_WORDS) as Part[]).filter((part) => named(PART_WORDS[part])),
    creature: creature(plain),
    item: isThing ? item(plain) : null,
    danger: Object.hasOwn(DANGERS, plain) ? plain : null,
    world,
  };
  const known = what.parts.length > 0 || what.creature || what.item || what.danger || what.world;
  return known ? what : null;
}

/** "3 red cats" has them before the word, "the cat should be red" behind it. */
function describe(before: string[], behind: string[], isLast: boolean) {
  const other = behind.findIndex((word) => !FILLERS.has(word));
  // A colour right before the next thing belongs to that one.
  const belongs = isLast || other !== behind.length - 1;
  const color = before.findLast((word) => COLORS[word]) ?? (belongs ? behind[other] : undefined);
  const count = before
    .map((word) => NUMBERS[word] ?? Number(word))
    .findLast((number) => number > 0);
  return { color: color && COLORS[color], count };
}
