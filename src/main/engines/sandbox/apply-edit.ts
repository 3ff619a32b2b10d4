/**
 * Tries three ways to find the passage, from strict to lenient: the exact text, then whole lines
 * without regard to their ends, then both again with leading blanks turned into tabs. A step
 * returns null to hand over to the next one, while a result or an error ends the search. If every
 * step returns null, the error tries to name the line where the passage seems to begin.
 */
type EditResult = { text: string; how: string } | { error: string };

/**
 * Replaces the one place where `find` stands. An AI often copies lines with other line ends, other
 * trailing blanks or blanks in place of tabs, so whole lines are compared when the exact text is not
 * there.
 */
export function applyEdit(
  text: string,
  find: string | undefined,
  replace: string | undefined,
  label = 'the file',
): EditResult {
  const from = find ?? '';
  const to = replace ?? '';
  return (
    replaceOnce(text, from, to, label) ??
    retryWithTabs(text, from, to, label) ?? { error: notFound(text, from, label) }
  );
}

/** Null when `find` is nowhere in the text. */
function replaceOnce(
  text: string,
  find: string,
  replace: string,
  label: string,
): EditResult | null {
  if (!find) {
    return { error: '"find" is empty. Copy the exact lines to change from read_file.' };
  }
  if (find === replace) {
    return { error: '"find" and "replace" are the same, so nothing would change.' };
  }
  const count = text.split(find).length - 1;
  if (count === 1) {
    const at = text.indexOf(find);
    // Slicing puts `replace` in literally; `String.replace` would read `$&` and the like in it as
    // patterns.
    return {
      text: text.slice(0, at) + replace + text.slice(at + find.length),
      how: 'exact match',
    };
  }
  return count > 1 ? { error: tooMany(count, label) } : replaceLines(text, find, replace, label);
}

function replaceLines(
  text: string,
  find: string,
  replace: string,
  label: string,
): EditResult | null {
  const lines = text.split('\n');
  const bare = lines.map(withoutTail);
  // At least one line is left even if all are blank. With an empty list, `every` below would match
  // at each line.
  const wanted = withoutBlankEnds(linesOf(find)).map(withoutTail);
  const hits = bare.flatMap((_, start) =>
    wanted.every((line, i) => bare[start + i] === line) ? [start] : [],
  );
  if (hits.length === 0) return null;
  if (hits.length > 1) return { error: tooMany(hits.length, label) };

  const put = linesOf(replace);
  // A final line break in both texts leaves an empty last entry in `put`, while `wanted` has lost
  // its own. Kept, it would insert a blank line.
  if (find.endsWith('\n') && put.length > 1 && put.at(-1) === '') put.pop();
  lines.splice(hits[0]!, wanted.length, ...put);
  return { text: lines.join('\n'), how: 'matched whole lines' };
}

function retryWithTabs(
  text: string,
  find: string,
  replace: string,
  label: string,
): EditResult | null {
  if (!/^ {4}/m.test(find) || !/^\t/m.test(text)) return null;
  const result = replaceOnce(text, tabbed(find), tabbed(replace), label);
  // An error from the changed text is dropped, so the caller reports that the original `find` is
  // missing.
  return result && 'text' in result
    ? { text: result.text, how: `${result.how}, spaces turned into tabs` }
    : null;
}

function tooMany(count: number, label: string): string {
  return `The "find" text appears ${count} times in ${label}; include more of the lines around it so it appears once.`;
}

function notFound(text: string, find: string, label: string): string {
  const error = `The "find" text is not in ${label} (copy it exactly from read_file, with the same tabs).`;
  const first = find
    .split('\n')
    .map((line) => line.trim())
    .find(Boolean);
  // Compared without indentation, so a line copied with other tabs is still found.
  const at = first ? text.split('\n').findIndex((line) => line.trim() === first) : -1;
  return at < 0
    ? error
    : `${error} Its first line is at line ${at + 1} but the lines after it differ; read_file again and copy them exactly.`;
}

function linesOf(text: string): string[] {
  return text.replaceAll('\r', '').split('\n');
}

function withoutTail(line: string): string {
  return line.replace(/[ \t\r]+$/, '');
}

function withoutBlankEnds(lines: string[]): string[] {
  let end = lines.length;
  while (end > 1 && !lines[end - 1]!.trim()) end--;
  let start = 0;
  while (start < end - 1 && !lines[start]!.trim()) start++;
  return lines.slice(start, end);
}

function tabbed(text: string): string {
  // Only whole groups of four count: six blanks become one tab and two blanks.
  return text.replace(/^(?: {4})+/gm, (blanks) => '\t'.repeat(blanks.length / 4));
}
