import { wordList } from './word-list';

/** The colours that a player names, in shades that look good together. */
export const COLORS = wordList({
  red: 'e8323c',
  orange: 'ff8f2e',
  yellow: 'ffd43a',
  green: '48b850',
  blue: '3a86f0',
  purple: '9a55e0',
  violet: '9a55e0',
  pink: 'ff7ab8',
  brown: '8f6038',
  black: '2a2a34',
  white: 'f6f7fa',
  gray: '98a0ac',
  grey: '98a0ac',
  gold: 'ffc62e',
  golden: 'ffc62e',
  silver: 'c4ccd6',
  turquoise: '35c8c0',
  teal: '23a39b',
  cyan: '4adcf0',
  lime: 'a4e03a',
  beige: 'e8d5b0',
});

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
