/** A list to look a player's words up in. Unlike a plain object it knows no "constructor". */
export function wordList<T>(words: Record<string, T>): Record<string, T> {
  return Object.assign(Object.create(null), words);
}
