import { valuesOf } from './names';
import { endOfText, type Line, linesOf, type Passage, partOf, unescaped } from './passage';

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
