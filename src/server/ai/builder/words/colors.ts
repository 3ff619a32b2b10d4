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
