import { endOfText, type Line, linesOf, type Passage, partOf, unescaped } from './passage';

/** One word of GDScript. Comments and blanks are none; neither are the paths to nodes. */
export interface Word {
  kind: 'name' | 'text' | 'sign';
  /** Of a text, what it says: without its quotes, with its backslashes undone. */
  value: string;
  line: number;
  /** The innermost bracket around it that is open. */
  inside: string;
}

export interface Script {
  /** Without comments; the backslashes in texts are undone. */
  lines: Line[];
  words: Word[];
}

const PIECE =
  /(?<comment>#[^\n]*)|[r&^]?(?<quote>"""|'''|"|')|(?<name>[\p{ID_Start}_]\p{ID_Continue}*)|(?<blank>\\\n|\s)|\.+|./suy;
/** After these words a `%` begins the name of a node; after any other one it divides. */
const BEFORE_VALUE = new Set('and await elif else if in not or return while'.split(' '));
const CLOSING: Record<string, string> = { ')': '(', ']': '[', '}': '{' };

/**
 * Reads GDScript as Godot does, as far as it matters for who is called. Lines need no joining: no
 * statement begins with what could go on with the one before.
 */
export function readScript(source: Passage): Script {
  const { text, numbers } = source;
  const words: Word[] = [];
  const open: string[] = [];
  let row = 0;
  let newStatement = true;
  /** A backslash joins lines across comments, too. */
  let joined = false;
  let plain = '';
  const plainNumbers = [numbers[0]!];

  for (let at = 0; at < text.length; ) {
    PIECE.lastIndex = at;
    const { 0: piece, groups } = PIECE.exec(text)!;
    const { comment, quote, name, blank } = groups!;
    const line = numbers[row]!;
    at += piece.length;
    if (comment) continue;
    if (blank) {
      plain += piece;
      if (!piece.endsWith('\n')) continue;
      plainNumbers.push(numbers[++row]!);
      joined ||= piece !== '\n';
      newStatement ||= !joined && open.length === 0;
      continue;
    }
    const inside = open.at(-1) ?? '';
    if (quote) {
      const end = endOfText(text, at, quote);
      const quoted = partOf(source, at, end, row);
      const said = piece.startsWith('r') ? quoted : unescaped(quoted, { joined: true });
      words.push({ kind: 'text', value: said.text, line, inside });
      plain += `${piece}${said.text}${quote}`;
      for (const number of said.numbers.slice(1)) plainNumbers.push(number);
      row += quoted.numbers.length - 1;
      at = end + quote.length;
    } else {
      plain += piece;
      const nodePath = piece === '$' || (piece === '%' && (newStatement || !isValue(words.at(-1))));
      if (!name && piece in CLOSING && open.at(-1) === CLOSING[piece]) open.pop();
      else if (/^[([{]$/.test(piece)) open.push(piece);
      words.push({ kind: name ? 'name' : 'sign', value: nodePath ? '$' : piece, line, inside });
    }
    newStatement = false;
    joined = false;
  }
  return {
    lines: linesOf({ text: plain, numbers: plainNumbers }),
    words: withoutNodePaths(words),
  };
}

function isValue(token: Word | undefined): boolean {
  if (!token) return false;
  if (token.kind === 'sign') return /^[)\]}\d]$/.test(token.value);
  return token.kind === 'text' || !BEFORE_VALUE.has(token.value);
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
