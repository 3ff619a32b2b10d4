import { endOfText, type Passage, partOf, rowsOf, unescaped } from './passage';

/** A value that a settings file or a resource gives to a name. */
export interface Named {
  name: string;
  line: number;
  /** Empty for what is no text. */
  value: Passage;
}

const BLANK = /\s/;
const BLANK_OR_QUOTE = /[\s"]/;
const IN_FEATURE = /[\w\s".\\]/;
const WRAPPER = /[&^@]|\w+/y;

/**
 * Finds all that one of the names gets, in every way to spell a name: Godot passes over blanks, quotes
 * and comments inside it. `name.windows` holds on Windows only, and counts as well.
 */
export function valuesOf(source: Passage, names: readonly string[]): Named[] {
  const { text, numbers } = source;
  const gap = stepper(text, BLANK_OR_QUOTE);
  const feature = stepper(text, IN_FEATURE);
  const blank = stepper(text, BLANK);

  const endOfName = (name: string, start: number): number => {
    let at = start;
    for (const letter of name) {
      const next = afterLetter(text, at === start ? at : gap(at), letter);
      if (next === 0) return 0;
      at = next;
    }
    at = gap(at);
    return text[at] === '.' || text[at] === '\\' ? feature(at) : at;
  };
  /** Some texts are wrapped, as in `&"…"` and `NodePath("…")`. */
  const startOfText = (equals: number): number => {
    const at = blank(equals + 1);
    WRAPPER.lastIndex = at;
    const wrapped = WRAPPER.test(text) ? blank(WRAPPER.lastIndex) : at;
    const quote = text[wrapped] === '(' ? blank(wrapped + 1) : wrapped;
    return text[quote] === '"' ? quote + 1 : 0;
  };

  const found: Named[] = [];
  const rowAt = rowsOf(text);
  /** Where the last one of each name ends: `path.path="…"` is only one. */
  const last = new Map<string, number>();
  for (let at = 0; at < text.length; at++) {
    const char = text[at]!;
    for (const name of names) {
      if (char !== name[0] && char !== '\\') continue;
      // `other_name` is another name; so is the `path` of something, but not a setting in its section.
      if (text[at - 1] === '_' || (name === 'path' && text[at - 1] === '/')) continue;
      const end = endOfName(name, at);
      if (end === 0 || end === last.get(name) || !/^[=:]$/.test(text[end] ?? '')) continue;
      last.set(name, end);
      const start = startOfText(end);
      const row = rowAt(start || end);
      const value = partOf(source, start, start && endOfText(text, start, '"'), row);
      found.push({ name, line: numbers[row]!, value: unescaped(value) });
    }
  }
  return found;
}

/** The place after a letter, which may be written with a backslash; 0 when it is another one. */
function afterLetter(text: string, at: number, letter: string): number {
  if (text[at] === letter) return at + 1;
  if (text[at] !== '\\') return 0;
  if (text[at + 1] === letter) return at + 2;
  const digits = { u: 4, U: 6 }[text[at + 1]!];
  if (!digits) return 0;
  const end = at + 2 + digits;
  return Number.parseInt(text.slice(at + 2, end), 16) === letter.charCodeAt(0) ? end : 0;
}

/**
 * Steps over comments and over the characters that fit. It remembers where the last steps led, or a
 * file made for it would take for ever.
 */
function stepper(text: string, fits: RegExp): (at: number) => number {
  const overLine = remembering((at) => {
    const end = text.indexOf('\n', at);
    return end < 0 ? text.length : end + 1;
  });
  const overFitting = remembering((start) => {
    let at = start;
    while (at < text.length && fits.test(text[at]!)) at++;
    return at;
  });
  const overLines = remembering((start) => {
    let at = start;
    for (let before = -1; at !== before; ) {
      before = at;
      at = overFitting(at);
      if (text[at] === ';') at = overLine(at);
    }
    return at;
  });
  return (start) => {
    const at = overFitting(start);
    // Only from the next line on is it sure what is a comment.
    return text[at] === ';' ? overLines(overLine(at)) : at;
  };
}

/** For steps that lead to the same place from everywhere on their way. */
function remembering(step: (at: number) => number): (at: number) => number {
  let [from, to] = [0, 0];
  return (at) => {
    if (at < from || at >= to) [from, to] = [at, step(at)];
    return to;
  };
}
