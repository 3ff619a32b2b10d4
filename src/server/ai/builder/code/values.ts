import { inWords } from '../words/emoji';

/** A number or a colour in a source text, with the words that tell what it is for. */
export interface Found {
  at: number;
  text: string;
  /** The words of its own name: `playerSpeed` gives "player" and "speed". */
  name: string[];
  /** How near each word of the source stands to it. */
  near: Map<string, number>;
  /** It says how many, in the head of a loop. */
  bound?: boolean;
  /** It says how often: a pause between two things. More of it is slower. */
  pause?: boolean;
  /** The pause between two steps of the whole game. */
  step?: boolean;
  /** The size of letters, or of a picture among them: it is that of what stands near, and of nothing else. */
  letters?: boolean;
  /** A colour that fills the whole picture. */
  background?: boolean;
}

// A page may hold a picture, which is one endless word: without a limit each of its letters would
// be tried as the beginning of a name that long.
const NUMBER =
  /([A-Za-z_$][\w$.]{0,60})\s*(?::=|[-+]?=(?!=)|:|(<=?))\s*(-?\d+(?:\.\d+)?)(?![\w.%])/g;
const LOOP = /\b(?:for|while)\s*\([^)]*$/;
const PAUSE = /\bset(?:Interval|Timeout)\(/g;
/** Some games go on only in every so many pictures: `if (++count < 4) return`, `frame % 5 === 0`. */
const EVERY = /(?:\+\+\w+|\w{1,60}\+\+)\s*<=?\s*(\d+)|\w{1,60}\s*%\s*(\d+)\s*={2,3}\s*0/g;
const CSS_LENGTH = /([a-z-]{1,60})\s*:\s*(\d+(?:\.\d+)?)(?=(?:px|em|rem|vw|vh)\b)/g;
const OF_LETTERS = /(?:font-?size|line-?height)\W*$/i;
/** A canvas draws pictures as text: their size is that of the letters. */
const CANVAS_FONT = /\bfont\s*=\s*['"`][a-z ]{0,30}(\d+)(?=px)/g;
const PICTURE = /\p{Extended_Pictographic}/gu;
/** What children call the letters on the screen. */
export const LETTERS = ['text', 'letter', 'writing', 'font', 'word'];
/** What a game calls again and again to go on. */
const GOES_ON =
  /^(?:loop|step|tick|update|draw|render|move|frame|game|main|run|play|next|advance|rect)$/;

export function numbersIn(source: string): Found[] {
  const pauses = pausesIn(source);
  const named = [...source.matchAll(NUMBER)].map((match) => ({
    ...found(source, match, match[3]!),
    bound: Boolean(match[2]) && LOOP.test(source.slice(Math.max(0, match.index - 60), match.index)),
    // A pause may have a name: `setInterval(move, SPEED)`.
    ...pick(pauses.find(({ text }) => text === match[1])),
  }));
  const every = [...source.matchAll(EVERY)].map((match) => {
    const text = (match[1] ?? match[2])!;
    const at = match.index + match[0].lastIndexOf(text, match[0].length - (match[1] ? 0 : 4));
    return { at, text, name: [], near: nearWords(source, at), pause: true, step: true };
  });
  const lengths = [...source.matchAll(CSS_LENGTH)].map((match) => found(source, match, match[2]!));
  const written = pauses.filter(({ text }) => /^\d+$/.test(text));
  const at = new Set(every.map((value) => value.at));
  const all = [...named.filter((value) => !at.has(value.at)), ...written, ...every, ...lengths];
  const sized = all.map((value) =>
    OF_LETTERS.test(source.slice(Math.max(0, value.at - 20), value.at))
      ? { ...value, near: styledAt(source, value.at), letters: true }
      : value,
  );
  return [...sized, ...picturesIn(source)];
}

/** How big the pictures are that a canvas draws, each by what it shows. */
function picturesIn(source: string): Found[] {
  return [...source.matchAll(CANVAS_FONT)].flatMap((match) => {
    const drawn = source.slice(match.index + match[0].length, match.index + REACH);
    const pictures = drawn.split(/\bfont\s*=/, 1)[0]!.match(PICTURE) ?? [];
    const shown = wordsIn(inWords(pictures.join('')));
    if (shown.length === 0) return [];
    const near = new Map(shown.map((word) => [word, 3]));
    return [{ ...found(source, match, match[1]!), name: ['size'], near, letters: true }];
  });
}

/** Whose letters a style sheet, or the element itself, gives their size. */
function styledAt(source: string, at: number): Map<string, number> {
  const [rule, tag] = [source.lastIndexOf('{', at), source.lastIndexOf('<', at)];
  const selector = source.slice(Math.max(0, rule - 100), Math.max(0, rule)).split(/[{}<>;]/);
  const owner = tag > rule ? source.slice(tag, at) : selector.at(-1)!;
  return new Map([...wordsIn(owner), ...LETTERS].map((word) => [word, 3]));
}

/** `setTimeout(move, SPEED)`, also where all that happens then is written between the brackets. */
function pausesIn(source: string) {
  // A bracket in a text closes nothing.
  const plain = source.replace(/'[^'\n]*'|"[^"\n]*"/g, (text) => ' '.repeat(text.length));
  return [...plain.matchAll(PAUSE)].flatMap((match) => {
    const start = match.index + match[0].length;
    const inside = plain.slice(start, closingAt(plain, start));
    const [last, text] = /,\s*([\w$.]+)\s*,?\s*$/.exec(inside) ?? [];
    if (!last || !text) return [];
    const at = start + inside.length - last.length + last.indexOf(text);
    const what = inside.slice(0, -last.length);
    const calls = what.includes('{') ? (what.match(/\w+(?=\s*\()/g) ?? []).join(' ') : what;
    const step = wordsIn(calls).some((word) => GOES_ON.test(word));
    return [{ at, text, name: wordsIn(what), near: nearWords(source, at), pause: true, step }];
  });
}

/** What belongs to a value stands no further from it than this, however long the page is. */
const REACH = 10_000;

/** The lines beside it begin and end no further away. */
const BESIDE = 500;

/** Where the bracket closes that was opened before `start`. */
function closingAt(text: string, start: number): number {
  let open = 1;
  const end = Math.min(text.length, start + REACH);
  for (let at = start; at < end; at++) {
    if (text[at] === '(') open++;
    else if (text[at] === ')' && --open === 0) return at;
  }
  return start;
}

function pick(pause: Found | undefined): Pick<Found, 'pause' | 'step'> {
  return pause ? { pause: true, step: pause.step ?? false } : {};
}

const CSS_NAMES =
  'red|orange|yellow|green|blue|purple|violet|pink|brown|black|white|gray|grey|gold|silver|cyan|lime|navy|teal|skyblue|lightblue|deepskyblue|lightgreen|darkgreen|forestgreen|tomato|crimson|magenta|hotpink|turquoise|darkblue|steelblue|royalblue|limegreen|salmon|coral|khaki|beige|orchid|indigo|maroon|olive';
const COLOR = new RegExp(
  `([\\w$.-]{1,60})\\s*[:=]\\s*['"\`]?(#[0-9a-f]{3,8}\\b|rgba?\\([^)]{0,60}\\)|hsla?\\([^)]{0,60}\\)|\\b(?:${CSS_NAMES})\\b)`,
  'gi',
);

export function colorsIn(source: string): Found[] {
  return [...source.matchAll(COLOR)].map((match) => {
    const color = found(source, match, match[2]!);
    const behind = source
      .slice(color.at, color.at + 120)
      .split('\n', 2)
      .join(' ');
    const isPaint = color.name.some((word) => word === 'style');
    const background =
      color.name.some((word) => /^(?:background|bg|sky)$/.test(word)) ||
      /fillRect\(\s*0\s*,\s*0\s*,/.test(behind);
    return { ...color, ...(isPaint && { near: paintedWith(source, color.at) }), background };
  });
}

function found(source: string, match: RegExpExecArray, text: string): Found {
  const at = match.index + match[0].length - text.length;
  // `paddleX += 7` is how fast it moves.
  const isStep = /[xy]\s*[-+]=/i.test(match[0]) && /^[xy]$/.test(wordsIn(match[1]!).at(-1) ?? '');
  const name = [...wordsIn(match[1]!), ...(isStep ? ['moves'] : [])];
  return { at, text, name, near: nearWords(source, at) };
}

/** What a canvas draws in a colour stands between that colour and the next one. */
function paintedWith(source: string, at: number): Map<string, number> {
  const rest = source.slice(at, at + REACH);
  const behind = source.slice(Math.max(0, at - REACH), at);
  // A comment tells of what is drawn after it.
  const next = rest.search(
    /(?:[^;}\n]{0,200}\{\s*)?[\w.]*\b(?:fill|stroke)Style\s*=|\n\}|\bfunction\s+\w|\n[ \t]*\/\//,
  );
  const near = new Map<string, number>();
  const before = behind.split('\n').at(-2) ?? '';
  if (/^\s*\/\//.test(before)) for (const word of wordsIn(before)) near.set(word, 3);
  const owner = behind.match(/function\s[^\n]*/g)?.at(-1) ?? '';
  for (const word of wordsIn(owner)) near.set(word, 2);
  // "enemies.forEach((each) => {"
  const [block = ''] = /\{[^;{}]*$/.exec(behind) ?? [];
  const opening =
    block &&
    behind
      .slice(0, -block.length)
      .slice(-200)
      .split(/[;}\n]/)
      .at(-1);
  for (const word of wordsIn(`${opening}${block}`)) near.set(word, 3);
  for (const word of wordsIn(rest.slice(0, next < 0 ? 300 : next))) near.set(word, 3);
  return near;
}

/** From here on a value belongs to a thing; less is only told of the lines beside it. */
export const BELONGS = 2;

/** Its statement tells most, then the object, function or loop that it belongs to, then the lines beside it. */
function nearWords(source: string, at: number): Map<string, number> {
  // Some pages are one endless line.
  const behind = source.slice(Math.max(0, at - BESIDE), at).split('\n');
  const ahead = source.slice(at, at + BESIDE).split('\n');
  const line = `${behind.at(-1)}${ahead[0]}`;
  const isLoop = /^\W*(?:for|while)\b/.test(line);
  const own = isLoop ? line : statementAt(line, behind.at(-1)!.length);
  const owner = ownerOf(source.slice(Math.max(0, at - REACH), at));
  const near = new Map<string, number>();
  const after = ahead[1] ?? '';
  for (const word of wordsIn(`${behind.at(-2) ?? ''} ${line} ${after}`)) near.set(word, 1);
  for (const word of wordsIn(isLoop ? `${owner} ${after}` : owner)) near.set(word, BELONGS);
  for (const word of wordsIn(own)) near.set(word, 3);
  return near;
}

function statementAt(line: string, at: number): string {
  const end = line.indexOf(';', at);
  return line.slice(line.lastIndexOf(';', at) + 1, end < 0 ? undefined : end);
}

const CONTROL = /^\W*(?:if|else|for|while|switch|try|do)\b|[-+][-+=]/;

/** What opens the block in which this text ends. */
function ownerOf(text: string): string {
  if (!text.includes('{')) return text.match(/^(?:static )?func [^\n]*/gm)?.at(-1) ?? '';
  for (let at = text.length, closed = 0; at-- > 0; ) {
    if (text[at] === '}') closed++;
    if (text[at] !== '{' || closed-- > 0) continue;
    const opening = /[^;{}\n]*$/.exec(text.slice(Math.max(0, at - 200), at))![0];
    if (!CONTROL.test(opening)) return opening;
    closed = 0;
  }
  return '';
}

/** The words in the names of a piece of source, plurals also in the singular. */
function wordsIn(text: string): string[] {
  return text
    .replace(/([a-z\d])([A-Z])/g, '$1 $2')
    .toLowerCase()
    .split(/[^a-z]+/)
    .flatMap((word) => (word.endsWith('s') && word.length > 3 ? [word, word.slice(0, -1)] : [word]))
    .filter(Boolean);
}
