import colors from './colors.json';
import { wordList } from './word-list';

/** The colours that a player names, in shades that look good together. */
export const COLORS = wordList<string>(colors);

/** The first colour that a text names. */
export function colorIn(text: string): string | undefined {
  return text
    .toLowerCase()
    .match(/[a-z]+/g)
    ?.find((word) => word in COLORS);
}

export function colorName(color: string): string {
  return Object.keys(COLORS).find((name) => COLORS[name] === color) ?? `#${color}`;
}

export function isNamed(color: string): boolean {
  return Object.values(COLORS).includes(color);
}

/** The name that comes closest to a colour. */
export function nearestName(color: string): string {
  const parts = (each: string) =>
    [0, 2, 4].map((at) => Number.parseInt(each.slice(at, at + 2), 16));
  const own = parts(color);
  const distance = (name: string) =>
    parts(COLORS[name]!).reduce((sum, part, i) => sum + (part - own[i]!) ** 2, 0);
  return Object.keys(COLORS).reduce((a, b) => (distance(b) < distance(a) ? b : a));
}
