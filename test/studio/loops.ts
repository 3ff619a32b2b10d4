/**
 * Has every loop of a script count its rounds, so that one which never waits ends in an error, as in
 * Studio, and not in a test that hangs. Lines stay where they are.
 */
export function countLoops(source: string, call: string): string {
  let out = '';
  let at = 0;
  const take = (to: number) => {
    out += source.slice(at, to);
    at = to;
  };

  /** Ends after the bracket that closes what an interpolated text opened. */
  function code(inText: boolean): void {
    let depth = 0;
    while (at < source.length) {
      const rest = source.slice(at, at + 64);
      const long = /^(?:--)?\[(=*)\[/.exec(rest);
      const word = /^[A-Za-z_]\w*/.exec(rest);
      const sign = source[at]!;
      if (long) {
        const end = source.indexOf(`]${long[1]}]`, at);
        take(end < 0 ? source.length : end + long[1]!.length + 2);
      } else if (rest.startsWith('--')) {
        const end = source.indexOf('\n', at);
        take(end < 0 ? source.length : end);
      } else if (sign === '"' || sign === "'") {
        quoted(sign);
      } else if (sign === '`') {
        interpolated();
      } else if (word) {
        const name = /^\w+/.exec(source.slice(at))![0];
        take(at + name.length);
        if (name === 'do' || name === 'repeat') out += ` ${call}() `;
      } else {
        if (sign === '{') depth += 1;
        if (sign === '}') depth -= 1;
        take(at + 1);
        if (inText && depth < 0) return;
      }
    }
  }

  function quoted(quote: string): void {
    take(at + 1);
    while (at < source.length && source[at] !== quote && source[at] !== '\n') {
      take(at + (source[at] === '\\' ? 2 : 1));
    }
    take(at + 1);
  }

  function interpolated(): void {
    take(at + 1);
    while (at < source.length && source[at] !== '`') {
      const opens = source[at] === '{';
      take(at + (source[at] === '\\' ? 2 : 1));
      if (opens) code(true);
    }
    take(at + 1);
  }

  code(false);
  return out;
}
