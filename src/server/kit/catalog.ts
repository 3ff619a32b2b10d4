import type { Entry } from './entry';

const PAGE = 12;

export interface Found {
  entry: Entry;
  /** Words of the search that it has nothing of. */
  missing: string[];
}

/** The entries of a kind that have every word, the best first; where there are none, those that have some. */
export function search(entries: Entry[], query: string, kind: string): Found[] {
  const terms = wordsOf(query);
  const found = entries
    .filter(({ kinds }) => kind === 'all' || kinds.includes(kind))
    .map((entry) => {
      const inTitle = wordsOf(entry.title);
      const words = [...inTitle, ...wordsOf(`${entry.tags} ${entry.kinds.join(' ')}`)];
      const missing =
        entry.id === query ? [] : terms.filter((term) => !words.some((word) => isLike(word, term)));
      const titled = terms.filter((term) => inTitle.includes(term)).length;
      // Whoever asks for a table means a plain one before a bedside table.
      return { entry, missing, rank: 10 * missing.length - titled + inTitle.length / 10 };
    })
    .filter(({ missing }) => terms.length === 0 || missing.length < terms.length)
    .sort((a, b) => a.rank - b.rank);
  const whole = found.filter(({ missing }) => missing.length === 0);
  return whole.length > 0 ? whole : found;
}

export function pageOf(found: Found[], offset: number) {
  const next = offset + PAGE;
  return { page: found.slice(offset, next), next: next < found.length ? next : null };
}

function wordsOf(text: string): string[] {
  return text
    .toLowerCase()
    .split(/[^\p{L}\p{N}]+/u)
    .filter(Boolean)
    .map((word) => (word.length > 3 ? word.replace(/s$/, '') : word));
}

/** A longer word may hold it: "plane" finds the biplane, but "car" no card. */
function isLike(word: string, term: string): boolean {
  return word === term || (term.length > 4 && word.includes(term));
}
