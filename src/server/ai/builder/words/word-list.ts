/** A list to look a player's words up in. Unlike a plain object it knows no "constructor". */
export function wordList<T>(words: Record<string, T>): Record<string, T> {
  return Object.assign(Object.create(null), words);
}

/** Such a list, written by meaning: each stands before all words for it. */
export function byWord<Meaning extends string>(
  table: Record<Meaning, string>,
): Record<string, Meaning> {
  const meanings = Object.keys(table) as Meaning[];
  return wordList(
    Object.fromEntries(
      meanings.flatMap((meaning) => table[meaning].split(' ').map((word) => [word, meaning])),
    ),
  );
}

/** A pattern with what its words in capitals stand for. */
export function spelled(way: string, words: Record<string, string>): string {
  return way.replace(/\b[A-Z]+\b/g, (name) =>
    words[name] ? `(?:${spelled(words[name], words)})` : name,
  );
}

/** What is said and what it means, with all its words written out. */
export function spelledOut({ words, meant }: Record<'words' | 'meant', Record<string, string>>) {
  return Object.fromEntries(Object.entries(meant).map(([way, to]) => [spelled(way, words), to]));
}
