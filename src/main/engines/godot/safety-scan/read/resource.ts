import { endOfText, type Line, linesOf, type Passage, partOf, rowsOf, unescaped } from './passage';

/** What a scene, a text resource or a settings file says. */
export interface Resource {
  lines: Line[];
  /** All that stands between two quotes, also what is no text. */
  texts: Line[];
  settings: Setting[];
  /** The scripts that it holds. */
  scripts: Passage[];
}

/** A value that the resource gives to one of the names asked for. */
export interface Setting {
  name: string;
  line: number;
  /** Empty for what is no text. */
  value: string;
}

/** In these, Godot keeps the source of a script inside a scene. */
const SOURCES = ['script/source', 'source_code'];

/**
 * Reads Godot's text format. Which quote opens a text and which one closes it, only a whole parser
 * could tell for sure; so names are looked for everywhere, and every part between two quotes counts.
 */
export function readResource(source: Passage, names: readonly string[]): Resource {
  const settings: Setting[] = [];
  const scripts: Passage[] = [];
  for (const { name, line, value } of valuesOf(source, [...SOURCES, ...names])) {
    if (SOURCES.includes(name)) scripts.push(value);
    else settings.push({ name, line, value: value.text });
  }
  return { lines: linesOf(unescaped(source)), texts: textsOf(source), settings, scripts };
}

function textsOf(source: Passage): Line[] {
  const texts: Line[] = [];
  const { text, numbers } = source;
  for (let at = 0, row = 0; at < text.length; ) {
    const end = endOfText(text, at, '"');
    const part = partOf(source, at, end, row);
    texts.push({ number: numbers[row]!, text: unescaped(part).text });
    row += part.numbers.length - 1;
    at = end + 1;
  }
  return texts;
}

/** What Godot passes over inside a name, and in front of a value. */
const GAP = String.raw`(?:[\s"]|;[^\n]*\n)*`;
const BLANK = String.raw`(?:\s|;[^\n]*\n)*`;
const REST_OF_NAME = /(?:[\w\s".]|;[^\n]*\n)*/y;
/** `name.windows` holds on Windows only; `names` is another name. */
const ENDS_OR_FEATURE = new RegExp(`${GAP}(?:\\.|[=:])`, 'y');
/** A text may be wrapped: `&"…"`, `NodePath("…")`. */
const VALUE = new RegExp(`[=:]${BLANK}(?:[&^@]|\\w+${BLANK}\\(${BLANK})?(")?`, 'y');

function* valuesOf(source: Passage, names: readonly string[]) {
  const { text, numbers } = source;
  for (const name of names) {
    const rowAt = rowsOf(text);
    let nameEnd = 0;
    for (const { 0: found, index } of text.matchAll(patternOf(name))) {
      const after = index + found.length;
      if (endOf(ENDS_OR_FEATURE, text, after) === 0) continue;
      if (after > nameEnd) nameEnd = endOf(REST_OF_NAME, text, after);
      const at = endOf(VALUE, text, nameEnd);
      if (at === 0) continue;
      const row = rowAt(at);
      const end = text[at - 1] === '"' ? endOfText(text, at, '"') : at;
      yield { name, line: numbers[row]!, value: unescaped(partOf(source, at, end, row)) };
    }
  }
}

/** Where the pattern ends that begins at this place; 0 when it does not. */
function endOf(pattern: RegExp, text: string, at: number): number {
  pattern.lastIndex = at;
  return pattern.test(text) ? pattern.lastIndex : 0;
}

const patterns = new Map<string, RegExp>();

/** Finds a name in every way to spell it, but not as the end of a longer one. */
function patternOf(name: string): RegExp {
  const known = patterns.get(name);
  if (known) return known;
  const letters = [...name].map((letter) => {
    const code = letter.charCodeAt(0).toString(16);
    const digits = code.replace(/[a-f]/, (digit) => `[${digit}${digit.toUpperCase()}]`);
    return String.raw`(?:\\?${letter}|\\u00${digits}|\\U0000${digits})`;
  });
  const before = name === 'path' ? '(?<![/_])' : '(?<!_)';
  const pattern = new RegExp(before + letters.join(GAP), 'g');
  patterns.set(name, pattern);
  return pattern;
}
