import type { Ask } from '../wish/asks';
import { COLORS } from '../words/colors';

const SHADE = new RegExp(`\\b(dark|light|pale)(?:er)? (${Object.keys(COLORS).join('|')})\\b`, 'g');
const BESIDE = { dark: 0, light: 255, pale: 255 };

interface Shade {
  name: string;
  of: string;
  color: string;
}

/** "dark blue", "a lighter green": what lies between that colour and black or white. */
export const shadesIn = (text: string): Shade[] =>
  [...text.matchAll(SHADE)].map(([, how, name]) => {
    const of = COLORS[name!]!;
    const color = [0, 2, 4]
      .map((at) => (Number.parseInt(of.slice(at, at + 2), 16) + BESIDE[how as 'dark']) / 2)
      .map((part) => Math.round(part).toString(16).padStart(2, '0'))
      .join('');
    return { name: `${how} ${name}`, of, color };
  });

/** The wish for blue as one for dark blue, where that was said. */
export function inShade(ask: Ask, shades: Shade[]): Ask {
  const shadeOf = (color?: string | null) => shades.find(({ of }) => of === color)?.color;
  if (ask.act === 'paint') return { ...ask, color: shadeOf(ask.color) ?? ask.color };
  const color = ask.act === 'add' && shadeOf(ask.what.color);
  return ask.act === 'add' && color ? { ...ask, what: { ...ask.what, color } } : ask;
}

/** Such colours have no other name. */
export const inWords = (said: string, shades: Shade[]): string =>
  shades.reduce((told, { color, name }) => told.replaceAll(`#${color}`, name), said);
