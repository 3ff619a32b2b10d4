/**
 * The lines of a GDScript file without their comments. A `#` inside a text is no comment, and a text
 * may go on over several lines, whatever its quotes.
 */
export function scriptLines(source: string): string[] {
  let openQuote = '';
  return source.split(/\r?\n/).map((line) => {
    let at = 0;
    while (at < line.length) {
      const char = line[at]!;
      if (openQuote) {
        if (line.startsWith(openQuote, at)) {
          at += openQuote.length;
          openQuote = '';
        } else {
          at += char === '\\' ? 2 : 1;
        }
      } else if (char === '#') {
        return line.slice(0, at);
      } else if (char === '"' || char === "'") {
        const triple = char.repeat(3);
        openQuote = line.startsWith(triple, at) ? triple : char;
        at += openQuote.length;
      } else {
        at++;
      }
    }
    return line;
  });
}
