import type { ObjectExpression } from 'acorn';
import type { Edit } from '../code/edits';
import { COLORS } from '../words/colors';
import { NUMBERS, nounIn } from '../words/noun';
import { wordList } from '../words/word-list';
import { ADDED } from './add-ons';
import { countersIn } from './counters';
import { numberIn, numbersCalled, put, scaled, scaleValue } from './numbers';
import { shownOn } from './page-parts';
import { readScripts } from './read-scripts';
import { GONE } from './reworded';
import { isSame, type Name, type Numeric, type Scripts, type Value, wordsIn } from './script-facts';
import { thingIn } from './things';

interface Change {
  edits: Edit[];
  said: string;
}

/** What a wish says of an amount: how many it shall be, or how many times as many. */
interface Wanted {
  text: string;
  words: Name;
  number: number | null;
  factor: number;
}

const EXACT =
  /^(?:make|set|change) (?!the (?:lives|hearts)\b)(?:the )?([a-z ]+?) (?:up to |to |be )?\d+$|^(?:the )?([a-z ]+?) should (?:be|go up to) \d+$/;

/** "make the upgrade cheaper": each matter that has a number in games, how one speaks of it, and who changes it. */
const MATTERS: [
  spokenOf: RegExp,
  change: (page: string, scripts: Scripts, wanted: Wanted) => Change | null,
][] = [
  [
    /^(?:make|set) the \w*upgrade \d+\b|\b(?:costs?|prices?|cheap\w*|expensive|too dear|free|pay|upgrades? (?:is|are) too (?:much|high)|^(?:it|that|this|thats|its|the \w+) (?:(?:is|was|costs?) )?too (?:much|many) (?:money|coins)|(?:forever|ages|long) (?:to get|until i (?:have|get)) (?:an?|the|my|another) \w*upgrade)\b/,
    changePrice,
  ],
  [
    /\b(?:start|begin)\w* (?:me )?(?:with|at|on|off)\b|\b\d+ \w+ (?:to (?:start|begin)|(?:at|from|in) the (?:start|beginning))\b|^(?:please )?(?:give me|i want|i need) (?:\d+|an? \w+illion|an? thousand|an? hundred) \w+$|^(?:please )?(?:give me|i want to have) \d{2,}$/,
    changeStart,
  ],
  [/\b(?:win|wins|until|up to|first to|to finish|go(?:es)? to)\b/, changeGoal],
  [
    /\b(?:lose|loses|takes?(?: away)?|minus|penalty)\b.*\b(?:points?|coins|score|money)\b/,
    changePenalty,
  ],
  [/\bjump\w*\b/, changeJump],
  [GONE, changeStay],
  [
    // "a hat when i have 50 coins" asks for a hat.
    /^(?!(?:please |can you )*(?:add|put|can there)\b)(?!.*\b(?:bigger|smaller) (?:numbers?|letters)\b)(?!.*\b(?:when|if|once) (?:i|you|we) (?:have|reach|get|got)\b).*\b(?:per|each|every|worth|goe?s? up (?:by )?\d+|gives?|clicking|doubled?|(?:go(?:es)?(?: up)?|counts?) (?:faster|quicker)|be \d+ (?:points|coins)|makes? more|earn|(?:when(?:ever)?|if) (?:i|you|we|it|an? \w+|the \w+)|for (?:an?|the|one|\w+ing))\b/,
    changeWorth,
  ],
  [EXACT, changeExact],
];

/**
 * "i want 100 coins when i click", "the upgrade costs too much": rules that are only a number. The author's names
 * say which; where they do not, nothing is changed.
 */
export function changeNumber(page: string, text: string): Change | null {
  const matter = MATTERS.find(([spokenOf]) => spokenOf.test(text));
  const scripts = matter ? readScripts(page) : null;
  return scripts && matter![1](page, scripts, wantedIn(text));
}

const LESS =
  /\b(?:forever|ages|long) (?:to|until)\b|(?<!\bmore )\bexpensive\b|\b(?:less|fewer|lower|(?<!too )cheap\w*|smaller|(?:too|so) (?:much|many|high|expensive|dear|far|big))\b/;
const MORE =
  /\b(?:more|faster|quicker|higher|bigger|doubled?|further|expensive|too (?:few|little|low|small|short|cheap)|not enough|high)\b/;

const MANY = wordList<number>({
  hundred: 100,
  thousand: 1000,
  million: 1_000_000,
  billion: 1_000_000_000,
});

function wantedIn(text: string): Wanted {
  const words = text.split(/\W+/).filter(Boolean);
  // "10 coins not 1", "5 points when i catch one"
  const asked = text.replace(/\b(?:not|instead of) \d+|\bone$/g, '').split(/\W+/);
  const digits = asked.flatMap((word) => (/^\d{1,10}$/.test(word) ? Number(word) : []));
  const told = asked.flatMap((word) => MANY[word] ?? NUMBERS[word] ?? []);
  const number = /\bfree\b|\bdont want to pay\b(?! so| that| this)/.test(text)
    ? 0
    : ((digits.length > 0 ? digits : told).at(-1) ?? null);
  const factor = LESS.test(text) ? 0.5 : MORE.test(text) ? 2 : 1;
  return { text, words: words.flatMap(wordsIn), number, factor };
}

const next = (old: number, { number, factor }: Wanted) =>
  number ?? (old <= 1 && factor > 1 ? old + 1 : scaled(old, factor));

/** `price = 10`, `prices = { oven: 15 }`, or `cost` beside the name of what one buys. */
function changePrice(page: string, scripts: Scripts, wanted: Wanted): Change | null {
  const entry = entryNamed(scripts, wanted.words);
  const numbers = entry
    ? numbersIn(entry.node, /^(?:price|cost)$/)
    : pricesOf(scripts, wanted.words);
  const [first] = numbers;
  if (!first || (wanted.number === null && wanted.factor === 1)) return null;
  // "a dog costs 100 coins", where one buys no dogs
  if (!entry && namesStranger(page, scripts, wanted.text)) return null;
  const edits = numbers.map((each) => put(each, next(each.value, wanted)));
  // "Upgrade (10 coins)"
  const labels =
    numbers.length === 1 ? labelled(page, scripts, first.value, next(first.value, wanted)) : [];
  const price =
    numbers.length === 1
      ? next(first.value, wanted) === 0
        ? 'costs nothing'
        : `costs ${next(first.value, wanted)}`
      : wanted.factor < 1
        ? 'costs less'
        : 'costs more';
  return { edits: [...edits, ...labels], said: `It ${price} now.` };
}

const PRICE = /^(?:price|cost)$/;

/** Of what the words name, or else of all. */
export function pricesOf({ sets }: Scripts, words: Name): Numeric[] {
  const all = sets.filter(({ name }) => name.some((word) => PRICE.test(word)));
  const own = all.filter(({ name }) =>
    name.some((word) => !PRICE.test(word) && words.includes(word)),
  );
  const those = own.length > 0 ? own : all.filter(({ name }) => PRICE.test(name.at(-1)!));
  return those.flatMap(({ value }) => numberIn(value.node) ?? []);
}

/** `{ name: 'Bakery', cost: 100 }`, where a wish speaks of the bakery. */
export function entryNamed({ entries }: Scripts, words: Name) {
  const found = entries.filter(({ node }) =>
    node.properties.some(
      (each) =>
        each.type === 'Property' &&
        each.value.type === 'Literal' &&
        typeof each.value.value === 'string' &&
        /^(?:name|title|label|id)$/.test(each.key.type === 'Identifier' ? each.key.name : '') &&
        wordsIn(each.value.value).every((word) => words.includes(word)),
    ),
  );
  return found.length === 1 ? found[0]! : null;
}

const GIVES = /^(?:cps|gain|income|power|rate|value|per (?:second|click)|production|profit)$/;

function numbersIn(node: ObjectExpression, called: RegExp): Numeric[] {
  return node.properties.flatMap((each) => {
    const isIt =
      each.type === 'Property' &&
      each.key.type === 'Identifier' &&
      called.test(each.key.name.replace(/([A-Z])/g, ' $1').toLowerCase());
    return isIt ? (numberIn(each.value) ?? []) : [];
  });
}

/** "make the numbers up to 100", "set the gravity to 1": the one number of that name. */
function changeExact(_page: string, scripts: Scripts, { text, number }: Wanted): Change | null {
  const [, made = '', is = ''] = EXACT.exec(text) ?? [];
  const own = wordsIn((made || is).replaceAll(' ', '_'));
  const isIt = (name: Name) =>
    isSame(
      name.filter((word) => !/^(?:max|start|initial)$/.test(word)),
      own,
    );
  const [one, ...others] = own.length > 0 && number !== null ? numbersCalled(scripts, isIt) : [];
  if (!one || others.length > 0 || one.value === 0) return null;
  return {
    edits: [put(one, number!)],
    said: `The ${made || is} ${/[^s]s$/.test(made || is) ? 'go up to' : 'is'} ${number} now.`,
  };
}

/** "bombs take away too many points" */
function changePenalty(_page: string, scripts: Scripts, wanted: Wanted): Change | null {
  const numbers = numbersCalled(scripts, (name) =>
    name.some((word) => /^(?:penalty|loss|damage)$/.test(word)),
  );
  if (numbers.length === 0) return null;
  const isLess =
    wanted.number !== null ||
    /\b(?:nt|not|less|fewer|\w+nt)\b/.test(wanted.text) ||
    wanted.factor < 1;
  const edits = numbers.map((each) =>
    put(each, wanted.number ?? scaled(each.value, isLess ? 0.5 : 2)),
  );
  return { edits, said: `You lose ${isLess ? 'fewer' : 'more'} points now.` };
}

/** What the child calls it: "coins". */
const spokenOf = (counter: Name, { text }: Wanted) =>
  text.split(' ').find((word) => /s$/.test(word) && isSame(wordsIn(word), counter.slice(-1))) ??
  'points';

/** "every 10 points it should get faster" tells when, and not how many one gets. */
const WHEN =
  /\b(?:every|each|after|per|for) \d+\b|\bafter every\b|\btime (?:i|you|we) (?:get|have|reach) \d+ \w+ .*\w+er\b/;
/** "20 coins for the upgrade" is a price. */
const SOLD =
  /^(?!.*\b(?:gets?|gives?|earn|worth)\b).*\b\d+ (?:coins|money|dollars|gold|euros?) for (?:the|an?|another) (?:\w+ )?(\w+)$/;
/** Not all of them. */
const SPECIAL = new RegExp(
  `\\b(?:${Object.keys(COLORS).join('|')}|golden|bonus|special|rare|rotten|bad|good|new|big|small|tiny) (?!points?|coins?|number)`,
);

/** "a star gives 5 points", "a golden apple": somebody whom the game does not know. */
function namesStranger(page: string, scripts: Scripts, text: string): boolean {
  const own = page.replace(ADDED, '');
  const isStranger = (word: string) => {
    const noun = nounIn(word);
    return (
      (noun?.creature || noun?.item) &&
      !thingIn(scripts, noun) &&
      !new RegExp(word.replace(/e?s$/, ''), 'i').test(own)
    );
  };
  return SPECIAL.test(text) || text.split(/\W+/).some(isStranger);
}

/** How much one gets at a time: `score++`, `coins += perClick`. */
function changeWorth(page: string, scripts: Scripts, wanted: Wanted): Change | null {
  // "5 cookies per click": whatever one clicks.
  const isClick = /^(?:i want )?\d+ \w+ (?:per|for (?:each|every)) click\b/.test(wanted.text);
  if (WHEN.test(wanted.text) || (!isClick && namesStranger(page, scripts, wanted.text)))
    return null;
  const sold = SOLD.exec(wanted.text)?.[1];
  if (sold)
    return new RegExp(`<button\\b[^<>]*>[^<]*\\b${sold}\\b`, 'i').test(page)
      ? changePrice(page, scripts, wanted)
      : null;
  const entry = entryNamed(scripts, wanted.words);
  const gives = entry ? numbersIn(entry.node, GIVES) : [];
  if (gives.length > 0 && wanted.factor > 1)
    return {
      edits: gives.map((each) => put(each, next(each.value, wanted))),
      said: 'It gives more now.',
    };
  const isItself = /\b(?:seconds?|itself|auto\w*)\b/.test(wanted.text);
  // "when i click i want 10"
  const words =
    isClick ||
    /\bup (?:by )?\d+|\bclick\b.* (?:get|want|gives?|makes?) \d+$|\bclicking (?:should )?gives? \w+$/.test(
      wanted.text,
    )
      ? ['point']
      : wanted.words;
  const all = countersIn(scripts, words).filter(
    ({ rhythm }) => (rhythm?.how === 'timer') === isItself,
  );
  // "100 points for a mole", where a bomb has points of its own.
  const lineOf = ({ node }: (typeof all)[0]) =>
    wordsIn(page.slice(page.lastIndexOf('\n', node.start), page.indexOf('\n', node.end)));
  const counted = all.map(({ name }) => name.at(-1)!);
  const about = wanted.words.filter((word) => word.length > 2 && !counted.includes(word));
  const [one, ...others] =
    all.length > 1 ? all.filter((each) => lineOf(each).some((word) => about.includes(word))) : all;
  if (!one || others.length > 0 || (wanted.number === null && wanted.factor === 1)) return null;
  const { name, node, by } = one;
  // "play gives more happiness", where something else raises it.
  const asked = about.find((word) => new RegExp(`function ${word}\\b`).test(page));
  if (asked && one.in !== asked) return null;
  // A game that waits for just three coins would wait for ever.
  const isExact = scripts.reckons.some(
    (each) => /^===?$/.test(each.operator) && isSame(each.name, name),
  );
  if (isExact) return null;
  const numbers = by
    ? [
        numberIn(by.node) ??
          numbersCalled(scripts, (each) => isSame(each, by.from) && each.length > 0),
      ].flat()
    : [];
  const [first] = numbers;
  // What grows with each picture is no prize.
  if (by && (!first || (first.value < 1 && !isItself))) return null;
  const old = first?.value ?? 1;
  const much = next(old, wanted);
  // Half a coin is none.
  if (much < 1 && old >= 1) return null;
  const edits = first
    ? numbers.map((each) => put(each, much))
    : node.type === 'UpdateExpression'
      ? [put(node, `${page.slice(node.argument.start, node.argument.end)} += ${much}`)]
      : [];
  return {
    edits,
    said: `You get ${much} ${spokenOf(name, wanted)} each ${isItself ? 'second' : 'time'} now.`,
  };
}

/** `let coins = 0`, also where the game begins anew. */
function changeStart(page: string, scripts: Scripts, wanted: Wanted): Change | null {
  const { number } = wanted;
  // "start with 500"
  const words = /\d$/.test(wanted.text) ? [...wanted.words, 'point'] : wanted.words;
  const [counter] = countersIn(scripts, words);
  if (!counter || number === null) return null;
  const numbers = scripts.sets
    .filter(({ name }) => isSame(name, counter.name))
    .flatMap(({ value }) => numberIn(value.node) ?? []);
  const edits = [
    ...numbers.map((each) => put(each, number)),
    ...labelled(page, scripts, 0, number, counter.name),
  ];
  return numbers.length > 0
    ? { edits, said: `You start with ${number} ${spokenOf(counter.name, wanted)} now.` }
    : null;
}

/** `WINNING_SCORE = 5` */
function changeGoal(page: string, scripts: Scripts, wanted: Wanted): Change | null {
  const isGoal = (name: Name) =>
    name.some((word) => /^(?:win|winning|goal|target|finish)$/.test(word));
  const numbers = numbersCalled(scripts, isGoal);
  const [first] = numbers;
  if (numbers.length !== 1 || !first || !wanted.number) return null;
  const labels = labelled(page, scripts, first.value, wanted.number);
  return {
    edits: [put(first, wanted.number), ...labels],
    said: `You win with ${wanted.number} points now.`,
  };
}

/** "they hide too fast": `setTimeout(hide, 900)`, where the game waits for nothing else so long. */
function changeStay(_page: string, scripts: Scripts): Change | null {
  const isLong = ({ node, from }: Value) =>
    (numberIn(node) ?? numbersCalled(scripts, (name) => isSame(name, from))[0])?.value ?? 0;
  // A whole game may last as long as ten seconds.
  const [one, ...others] = scripts.waits.filter(
    (each) => isLong(each) > 300 && isLong(each) < 8000,
  );
  if (!one || others.length > 0) return null;
  return { edits: scaleValue(scripts, one, 1.6), said: 'It takes longer now.' };
}

const JUMPS = /^(?:jump|leap|lift|flap|hop|bounce)$/;
const HOW_HIGH =
  /^(?:jump|leap|lift|flap|hop|bounce|force|power|strength|speed|velocity|height|impulse|vy|y|player)$/;

/** `JUMP_FORCE = -12`, or the speed that a key gives whoever jumps: `player.vy = -12`. */
function changeJump(_page: string, scripts: Scripts, { factor }: Wanted): Change | null {
  if (factor === 1) return null;
  const [hero] = thingIn(scripts, nounIn('me')!) ?? [];
  const falls = scripts.adds.some(
    ({ name, names }) => name[0] === hero && names.flat().includes('gravity'),
  );
  const named = numbersCalled(
    scripts,
    (name) => name.some((word) => JUMPS.test(word)) && name.every((word) => HOW_HIGH.test(word)),
  );
  const up = scripts.sets.filter(
    ({ name, value }) =>
      falls &&
      name[0] === hero &&
      /^(?:[vd]y|velocity|speed y|velocity y)$/.test(name.slice(1).join(' ')) &&
      value.node.type === 'UnaryExpression',
  );
  const numbers = named.length > 0 ? named : up.flatMap(({ value }) => numberIn(value.node) ?? []);
  const by = factor > 1 ? 1.25 : 0.8;
  const edits = numbers.map((each) => put(each, Number((each.value * by).toFixed(2))));
  return edits.length > 0 ? { edits, said: `You jump ${by > 1 ? 'higher' : 'lower'} now.` } : null;
}

/** Where the page tells the number to the player: "10 coins", "first to 5", `<b id="coins">0</b>`. */
function labelled(
  page: string,
  scripts: Scripts,
  old: number,
  number: number,
  counter: Name = [],
): Edit[] {
  const shown = shownOn(page, scripts);
  const before =
    counter.length > 0 ? `id=["']${counter.at(-1)}s?["'][^<>]*>` : 'first to |reach |get ';
  const behind = counter.length > 0 ? '<' : ' (?:coins|points|cookies|gold|money|wins)|(?= wins)';
  const ways = [
    `(?<=${before})${old}(?![\\d.])`,
    ...(counter.length > 0 ? [] : [`(?<![\\d.])${old}(?=${behind})`]),
  ];
  const found = ways.flatMap((way) => [...shown.matchAll(new RegExp(way, 'gi'))]);
  const each = new Map(
    found.map(({ index }) => [
      index,
      { at: index, end: index + `${old}`.length, text: `${number}` },
    ]),
  );
  return [...each.values()];
}
