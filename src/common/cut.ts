const letters = new Intl.Segmenter();

/** The start of a text, `length` long at most. An emoji of several parts stays whole or goes. */
export function cut(text: string, length: number): string {
  const end = letters.segment(text).containing(length)?.index ?? length;
  return text.slice(0, end);
}

/** One line of at most `max` characters. */
export function clip(text: unknown, max: number): string {
  const line = String(text ?? '')
    .replace(/\s+/g, ' ')
    .trim();
  return line.length > max ? `${cut(line, max - 1).trimEnd()}…` : line;
}
