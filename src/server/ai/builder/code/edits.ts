import { type Call, call } from '../work';

/** A piece of source text to replace. */
export interface Edit {
  at: number;
  end: number;
  text: string;
}

/**
 * `edit_file` replaces a piece that stands in the file only once, so each change takes as many lines
 * around it as it needs for that. Changes that touch the same lines become one.
 */
export function editCalls(path: string, source: string, edits: Edit[]): Call[] {
  const spans: { start: number; end: number; edits: Edit[] }[] = [];
  for (const edit of edits.toSorted((a, b) => a.at - b.at)) {
    const last = spans.at(-1);
    const span =
      last && edit.end <= last.end ? last : { ...uniqueSpan(source, edit), edits: [edit] };
    if (last && span.start <= last.end) {
      last.end = Math.max(last.end, span.end);
      last.edits.push(edit);
    } else spans.push(span);
  }
  return spans.map(({ start, end, edits: own }) => {
    const find = source.slice(start, end);
    const moved = own.map(({ at, end: to, text }) => ({ at: at - start, end: to - start, text }));
    return call('edit_file', { path, find, replace: applyEdits(find, moved) });
  });
}

export function applyEdits(source: string, edits: Edit[]): string {
  let done = 0;
  // Of two at one place, the later one stands first.
  const pieces = edits
    .toReversed()
    .toSorted((a, b) => a.at - b.at)
    .map(({ at, end, text }) => {
      const piece = source.slice(done, at) + text;
      done = end;
      return piece;
    });
  return pieces.join('') + source.slice(done);
}

function uniqueSpan(source: string, { at, end }: Edit): { start: number; end: number } {
  let from = source.lastIndexOf('\n', at - 1) + 1;
  let to = lineEnd(source, end);
  while (source.indexOf(source.slice(from, to)) !== source.lastIndexOf(source.slice(from, to))) {
    from = source.lastIndexOf('\n', from - 2) + 1;
    to = lineEnd(source, to + 1);
  }
  return { start: from, end: to };
}

function lineEnd(source: string, at: number): number {
  const end = source.indexOf('\n', at);
  return end < 0 ? source.length : end;
}
