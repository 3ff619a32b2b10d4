const letters = new Intl.Segmenter();

/** The start of a text, `length` long at most. An emoji of several parts stays whole or goes. */
export function cut(text: string, length: number): string {
  const end = letters.segment(text).containing(length)?.index ?? length;
  return text.slice(0, end);
}
