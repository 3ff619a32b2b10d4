/** One line of a file, or of a text in it, with its number in the file. */
export interface Line {
  number: number;
  text: string;
}

/** A text out of a file, with the number of the line on which each of its own lines stands there. */
export interface Passage {
  text: string;
  numbers: number[];
}

/** A whole file; or, with a number, a text that stands all on that line. */
export function wholeText(source: string, number?: number): Passage {
  const text = source.replaceAll('\r\n', '\n');
  return { text, numbers: text.split('\n').map((_, index) => number ?? index + 1) };
}

/** What stands between two places of a passage, the first of them in its line `row`. */
export function partOf({ text, numbers }: Passage, from: number, to: number, row: number): Passage {
  const part = text.slice(from, to);
  return { text: part, numbers: numbers.slice(row, row + part.split('\n').length) };
}

export function linesOf({ text, numbers }: Passage): Line[] {
  return text.split('\n').map((line, index) => ({ number: numbers[index]!, text: line }));
}

/** Counts the lines up to one place after the other; the places must not go back. */
export function rowsOf(text: string): (index: number) => number {
  let from = 0;
  let row = 0;
  return (index) => {
    for (
      let at = text.indexOf('\n', from);
      at >= 0 && at < index;
      at = text.indexOf('\n', at + 1)
    ) {
      row++;
    }
    from = Math.max(from, index);
    return row;
  };
}

const ESCAPE = /\\(u[\dA-Fa-f]{4}|U[\dA-Fa-f]{6}|.)|\n/gs;
/** Not `\v`: in scenes that is a plain v, and in scripts it makes no difference here. */
const CONTROLS: Record<string, string> = { n: '\n', t: '\t', r: '\r', b: '\b', f: '\f' };

/**
 * Undoes the backslashes, as Godot does when it reads a quoted text. `numbers` belong to the text as
 * it stands in the file; with `joined`, a backslash at the end of a line joins it to the next one.
 */
export function unescaped({ text, numbers }: Passage, { joined = false } = {}): Passage {
  let row = 0;
  const own = [numbers[0]!];
  const plain = text.replace(ESCAPE, (found, code?: string) => {
    if (found.endsWith('\n')) row++;
    const char = !code ? found : code.length > 1 ? characterOf(code) : (CONTROLS[code] ?? code);
    if (code === '\n' && joined) return '';
    if (char === '\n') own.push(numbers[row]!);
    return char;
  });
  return { text: plain, numbers: own };
}

function characterOf(code: string): string {
  const point = Number.parseInt(code.slice(1), 16);
  return point <= 0x10ffff ? String.fromCodePoint(point) : '\ufffd';
}

/** Where the text ends that opened just before `at`: the place of its closing quote, or of the end. */
export function endOfText(source: string, at: number, quote: string): number {
  for (let end = at; end < source.length; end++) {
    if (source[end] === '\\') end++;
    else if (source.startsWith(quote, end)) return end;
  }
  return source.length;
}
