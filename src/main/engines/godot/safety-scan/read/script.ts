import { endOfText, type Line, linesOf, type Passage, partOf, unescaped } from './passage';

/** One word of GDScript. Comments and blanks are none; neither are the paths to nodes. */
export interface Word {
  kind: 'name' | 'text' | 'sign';
  /** Of a text, what it says: without its quotes, with its backslashes undone. */
  value: string;
  line: number;
  /** The innermost bracket around it that is open; `enum` for that of one. */
  inside: string;
}

export interface Script {
  /** Without comments; the backslashes in texts are undone. */
  lines: Line[];
  words: Word[];
}

/** What is neither a letter nor a sign that Godot knows is an error there, so it may count as a letter. */
const NAME = /[A-Za-z_\u0080-\uffff][\w\u0080-\uffff]*/y;
const BLANKS = /[ \t\r]+/y;
const QUOTE = /[r&^]?("""|'''|"|')/y;
const MAY_QUOTE = new Set(`"'r&^`);
const SIGN = /\.+|./sy;
/** After these words a `%` begins the name of a node; after any other one it divides. */
const BEFORE_VALUE = new Set('and await elif else if in not or return while'.split(' '));
const OPENS = /^[([{]$/;
const CLOSES = /^[)\]}]$/;

/**
 * Reads GDScript as Godot does, as far as it matters for who is called. Lines need no joining: no
 * statement begins with what could go on with the one before.
 */
export function readScript(source: Passage): Script {
  const { text, numbers } = source;
  const words: Word[] = [];
  const open: string[] = [];
  /** The source but for comments and backslashes, in pieces; `copied` tells how far. */
  const plain: string[] = [];
  let copied = 0;
  const plainNumbers = [numbers[0]!];
  let row = 0;
  let newStatement = true;
  /** A backslash joins lines across comments, too. */
  let joined = false;
  let at = 0;

  const next = (pattern: RegExp): RegExpExecArray | null => {
    pattern.lastIndex = at;
    const found = pattern.exec(text);
    if (found) at = pattern.lastIndex;
    return found;
  };
  const add = (kind: Word['kind'], value: string) => {
    words.push({ kind, value, line: numbers[row]!, inside: open.at(-1) ?? '' });
    newStatement = false;
    joined = false;
  };

  while (at < text.length) {
    const char = text[at]!;
    if (char === '#') {
      plain.push(text.slice(copied, at));
      const end = text.indexOf('\n', at);
      at = end < 0 ? text.length : end;
      copied = at;
      continue;
    }
    if (char === '\n' || text.startsWith('\\\n', at)) {
      joined ||= char !== '\n';
      newStatement ||= !joined && open.length === 0;
      at = text.indexOf('\n', at) + 1;
      plainNumbers.push(numbers[++row]!);
      continue;
    }
    const quote = MAY_QUOTE.has(char) && next(QUOTE);
    if (quote) {
      const end = endOfText(text, at, quote[1]!);
      const quoted = partOf(source, at, end, row);
      const said = char === 'r' ? quoted : unescaped(quoted, { joined: true });
      add('text', said.text);
      plain.push(text.slice(copied, at), said.text);
      copied = end;
      for (const number of said.numbers.slice(1)) plainNumbers.push(number);
      row += quoted.numbers.length - 1;
      at = end + quote[1]!.length;
      continue;
    }
    if (next(BLANKS)) continue;
    const name = next(NAME);
    if (name) {
      add('name', name[0]);
      continue;
    }
    const [piece] = next(SIGN)!;
    const isNode = piece === '$' || (piece === '%' && (newStatement || !isValue(words.at(-1))));
    if (CLOSES.test(piece)) open.pop();
    add('sign', isNode ? '$' : piece);
    if (OPENS.test(piece)) open.push(opensEnum(words) ? 'enum' : piece);
  }
  return {
    lines: linesOf({ text: plain.join('') + text.slice(copied), numbers: plainNumbers }),
    words: withoutNodePaths(words),
  };
}

function opensEnum(words: readonly Word[]): boolean {
  return words.at(-1)!.value === '{' && [-2, -3].some((at) => words.at(at)?.value === 'enum');
}

function isValue(word: Word | undefined): boolean {
  if (!word) return false;
  if (word.kind === 'sign') return /^[)\]}\d]$/.test(word.value);
  return word.kind === 'text' || !BEFORE_VALUE.has(word.value);
}

/** `$Sounds/Engine` and `%Engine` are nodes of the game: the path becomes one word. */
function withoutNodePaths(words: Word[]): Word[] {
  const kept: Word[] = [];
  for (let at = 0; at < words.length; at++) {
    kept.push(words[at]!);
    if (words[at]!.value !== '$' || words[at]!.kind !== 'sign') continue;
    const isSign = (sign: RegExp) =>
      words[at + 1]?.kind === 'sign' && sign.test(words[at + 1]!.value);
    do {
      while (isSign(/^[/%$]$/)) at++;
      if (isSign(/^\.\.$/) || (words[at + 1] && words[at + 1]!.kind !== 'sign')) at++;
    } while (isSign(/^\/$/));
  }
  return kept;
}
