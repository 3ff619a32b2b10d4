/**
 * What to save when another window, or another moderator, may have changed the same thing since it was
 * shown here: what was edited here, and all else as it is now. `clashes` names what both have changed;
 * whoever has been told of them saves again with `seen` in the place of `shown`.
 */
export function joinEdits<T extends object>(
  shown: T,
  edited: T,
  now: T,
): { joined: T; clashes: (keyof T)[]; seen: T } {
  const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);
  const keys = Object.keys(edited) as (keyof T)[];
  const mine = keys.filter((key) => !isSame(edited[key], shown[key]));
  const clashes = mine.filter(
    (key) => !isSame(now[key], shown[key]) && !isSame(now[key], edited[key]),
  );
  const pick = (chosen: (keyof T)[], from: T, otherwise: T) =>
    Object.fromEntries(
      keys.map((key) => [key, (chosen.includes(key) ? from : otherwise)[key]]),
    ) as T;
  return { joined: pick(mine, edited, now), clashes, seen: pick(clashes, now, shown) };
}

export function clashText(what: string[]): string {
  return `Meanwhile somebody else changed ${what.join(' and ')}. Press Save again to have yours, or close this to keep theirs.`;
}
