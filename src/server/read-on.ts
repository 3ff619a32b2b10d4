/** The first `most` rows that `isShown`, however many others stand between them. */
export function readOn<Row>(
  most: number,
  rows: (limit: number, skip: number) => Row[],
  isShown: (row: Row) => boolean,
): Row[] {
  const found: Row[] = [];
  let skip = 0;
  // More each time: every query goes through what it skips once more.
  for (let limit = most; found.length < most; limit *= 2) {
    const read = rows(limit, skip);
    found.push(...read.filter(isShown));
    if (read.length < limit) break;
    skip += limit;
  }
  return found.slice(0, most);
}
