import type { FileKind } from '../files';
import { readBinary } from './binary';
import { type Line, type Passage, rowsOf, unescaped, wholeText } from './passage';
import { readResource, type Setting } from './resource';
import { readScript, type Word } from './script';

export type { Setting };

/** What a file says, as Godot understands it. */
export interface Reading {
  /** The backslashes in texts are undone. */
  lines: Line[];
  /** What stands in quotes. */
  texts: Text[];
  settings: Setting[];
  /** Of its scripts. */
  words: Word[];
}

export interface Text extends Line {
  /** As the path of a file it begins at the top of the game, not where the text stands. */
  fromTop?: boolean;
}

/** An object that Godot makes when it reads a text with `ConfigFile` or `str_to_var`. */
const OBJECT = /\bObject(?:\s|;[^\n]*\n)*\((?:\s|;[^\n]*\n)*(\w+)/g;

/** A file that Godot loads when it reads such a text, also from another computer. */
const RESOURCE = /\bResource(?:\s|;[^\n]*\n)*\((?:\s|;[^\n]*\n)*"([^"\n]*)/g;

/** No program writes plain letters like this. */
const HIDDEN_LETTER = /\\u00[4-7]/i;

/** Null when the file cannot be looked into. `names` are the settings to look for. */
export function read(
  bytes: Buffer,
  kind: Exclude<FileKind, 'native' | 'link' | 'other'>,
  names: readonly string[],
): Reading | null {
  if (kind === 'data') return { ...valuesIn(bytes), settings: [], words: [] };
  if (kind === 'script') {
    return withScripts({ lines: [], texts: [], settings: [] }, [wholeText(bytes.toString())]);
  }
  const resource =
    kind === 'binary' ? readBinary(bytes) : readResource(wholeText(bytes.toString()), names);
  return resource && withScripts(resource, resource.scripts);
}

function withScripts(rest: Omit<Reading, 'words'>, sources: Passage[]): Reading {
  const scripts = sources.map(readScript);
  const words = scripts.flatMap((script) => script.words);
  const texts = words.flatMap(({ kind, value, line }, at): Text[] => {
    if (kind !== 'text') return [];
    const [before, beforeThat] = [words[at - 1]?.value, words[at - 2]?.value];
    // `folder + "/door.tscn"` names no place by itself.
    const text = before === '+' ? `…${value}` : value;
    const fromTop = before !== 'extends' && beforeThat !== 'preload';
    return [{ number: line, text, fromTop }];
  });
  return {
    lines: [...rest.lines, ...scripts.flatMap(({ lines }) => lines)],
    texts: [...rest.texts, ...texts],
    settings: rest.settings,
    words,
  };
}

/** Levels, words and the like: of these only the objects matter, and the files that come with them. */
function valuesIn(bytes: Buffer): Pick<Reading, 'lines' | 'texts'> {
  const isHidden = HIDDEN_LETTER.test(bytes.toString('latin1'));
  if (!isHidden && !bytes.includes('Object') && !bytes.includes('Resource')) {
    return { lines: [], texts: [] };
  }
  const whole = wholeText(bytes.toString());
  const { text, numbers } = isHidden ? unescaped(whole) : whole;
  const found = (pattern: RegExp) => {
    const rowAt = rowsOf(text);
    return Array.from(text.matchAll(pattern), ({ 1: value = '', index }) => ({
      number: numbers[rowAt(index)]!,
      text: value,
    }));
  };
  return {
    lines: found(OBJECT).map((line) => ({ ...line, text: `Object(${line.text})` })),
    texts: found(RESOURCE).map(({ number, text: path }) => ({
      number,
      text: unescaped(wholeText(path)).text,
      fromTop: true,
    })),
  };
}
