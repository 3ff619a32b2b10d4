import { Resvg, renderAsync } from '@resvg/resvg-js';
import { type Hsl, toHsl } from '../colors';

/** What can be told of a picture without knowing what it shows. */
export interface Measured {
  width: number;
  height: number;
  /** The names of its main colours, the most frequent first. */
  colors: string[];
  /** The main colour of its upper and of its lower third. */
  top: string;
  bottom: string;
  /** From 0 to 1. */
  brightness: number;
}

const SIDE = 96;
const MOST_SIDE = 4096;
const LEAST_SHARE = 0.07;
const MOST_COLORS = 5;

/** Measures a picture, or a sheet of this many frames of a video; null when it cannot be decoded. */
export async function measure(dataUrl: string, frames = 1): Promise<Measured | null> {
  const size = sizeOf(dataUrl);
  // A small file may hold a picture that fills the memory.
  if (!size || Math.max(size.width, size.height) > MOST_SIDE) return null;
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${SIDE}" height="${SIDE}">${image(dataUrl, `width="${SIDE}" height="${SIDE}" preserveAspectRatio="none"`)}</svg>`;
  const { pixels } = await renderAsync(svg, { font: { loadSystemFonts: false } });

  const columns = frames === 1 ? 1 : frames <= 4 ? 2 : 3;
  const rows = frames === 1 ? 1 : 2;
  const all = new Map<string, number>();
  const thirds = [new Map(all), new Map(all), new Map(all)] as const;
  let count = 0;
  let light = 0;
  for (let y = 0; y < SIDE; y++) {
    for (let x = 0; x < SIDE; x++) {
      const row = (y * rows) / SIDE;
      // The last place of a sheet may be empty.
      if (Math.floor(row) * columns + Math.floor((x * columns) / SIDE) >= frames) continue;
      const at = 4 * (y * SIDE + x);
      const hsl = toHsl(`#${Buffer.from(pixels.subarray(at, at + 3)).toString('hex')}`);
      const name = nameOf(hsl);
      for (const counts of [all, thirds[Math.floor((row % 1) * 3)]!]) {
        counts.set(name, (counts.get(name) ?? 0) + 1);
      }
      count += 1;
      light += hsl.l;
    }
  }
  return {
    ...size,
    colors: ranked(all)
      .filter(([, dots]) => dots / count >= LEAST_SHARE)
      .slice(0, MOST_COLORS)
      .map(([name]) => name),
    top: ranked(thirds[0])[0]![0],
    bottom: ranked(thirds[2])[0]![0],
    brightness: light / count,
  };
}

/** Drawn without a size of its own, a picture has the one of its file. */
function sizeOf(dataUrl: string): { width: number; height: number } | null {
  const box = new Resvg(
    `<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9">${image(dataUrl)}</svg>`,
    { font: { loadSystemFonts: false } },
  ).getBBox();
  return box ? { width: Math.round(box.width), height: Math.round(box.height) } : null;
}

/** The address holds letters, digits and "+/=" alone, so it cannot leave its attribute. */
function image(dataUrl: string, attributes = ''): string {
  return `<image href="${dataUrl}" ${attributes}/>`;
}

function ranked(counts: ReadonlyMap<string, number>): [string, number][] {
  return [...counts].sort((a, b) => b[1] - a[1]);
}

/** Where each colour ends on the colour wheel, in degrees. */
const WHEEL: [to: number, name: string][] = [
  [16, 'red'],
  [44, 'orange'],
  [68, 'yellow'],
  [160, 'green'],
  [190, 'turquoise'],
  [255, 'blue'],
  [295, 'purple'],
  [340, 'pink'],
  [360, 'red'],
];

function nameOf({ h, s, l }: Hsl): string {
  if (l < 0.13) return 'black';
  if (l > 0.93) return 'white';
  if (s < 0.14) return 'gray';
  const name = WHEEL.find(([to]) => h <= to)![1];
  if (name === 'orange' && l < 0.42) return 'brown';
  return name === 'red' && l > 0.72 ? 'pink' : name;
}
