import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';

/** The little of the font library that is used here: its own types would bring the page's along. */
interface Font {
  getAdvanceWidth(text: string, size: number): number;
  getPath(text: string, x: number, y: number, size: number): { toPathData(digits: number): string };
  charToGlyphIndex(letter: string): number;
}

let fonts: Font[] | null = null;

/** Each holds the letters that the other lacks. */
function loadFonts(): Font[] {
  if (fonts) return fonts;
  const require = createRequire(import.meta.url);
  const opentype = require('opentype.js') as { parse(file: ArrayBufferLike): Font };
  fonts = ['latin', 'latin-ext'].map((letters) => {
    const file = `@fontsource/lilita-one/files/lilita-one-${letters}-400-normal.woff`;
    return opentype.parse(new Uint8Array(readFileSync(require.resolve(file))).buffer);
  });
  return fonts;
}

const CAPITALS = 0.7;
const BETWEEN_LINES = 0.95;

export interface Box {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** The outline of a title that fills its box, on one line or two. Letters that no font has are left out. */
export function lettering(title: string, { x, y, w, h }: Box): { path: string; size: number } {
  const text = [...title]
    .filter((letter) => letter === ' ' || fontOf(letter))
    .join('')
    .trim();
  if (!text) return { path: '', size: 0 };
  const sizeOf = (lines: string[]) => {
    const widest = Math.max(...lines.map((line) => widthOf(line, 1)));
    return Math.min(w / widest, h / (CAPITALS + BETWEEN_LINES * (lines.length - 1) + 0.2));
  };
  const [lines] = splits(text).sort((a, b) => sizeOf(b) - sizeOf(a)) as [string[]];
  const size = sizeOf(lines);
  const height = size * (CAPITALS + BETWEEN_LINES * (lines.length - 1));
  const path = lines.map((line, row) => {
    let left = x + (w - widthOf(line, size)) / 2;
    const base = y + (h - height) / 2 + size * (CAPITALS + BETWEEN_LINES * row);
    return [...line].map((letter) => {
      const font = fontOf(letter) ?? loadFonts()[0]!;
      const outline = font.getPath(letter, left, base, size).toPathData(1);
      left += font.getAdvanceWidth(letter, size);
      return outline;
    });
  });
  return { path: path.flat().join(''), size };
}

function fontOf(letter: string): Font | undefined {
  return loadFonts().find((font) => font.charToGlyphIndex(letter) > 0);
}

function widthOf(line: string, size: number): number {
  return [...line].reduce(
    (sum, letter) => sum + (fontOf(letter) ?? loadFonts()[0]!).getAdvanceWidth(letter, size),
    0,
  );
}

/** The text on one line, and broken at each of its spaces. */
function splits(text: string): string[][] {
  const words = text.split(/\s+/);
  return words.map((_word, at) =>
    at === 0 ? [words.join(' ')] : [words.slice(0, at).join(' '), words.slice(at).join(' ')],
  );
}
