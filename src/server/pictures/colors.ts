/** Hue in degrees; saturation and lightness from 0 to 1. */
export interface Hsl {
  h: number;
  s: number;
  l: number;
}

export function toHsl(hex: string): Hsl {
  const [r, g, b] = partsOf(hex) as [number, number, number];
  const most = Math.max(r, g, b);
  const range = most - Math.min(r, g, b);
  const l = most - range / 2;
  if (range === 0) return { h: 0, s: 0, l };
  const s = range / (1 - Math.abs(2 * l - 1));
  const sector =
    most === r ? ((g - b) / range + 6) % 6 : most === g ? (b - r) / range + 2 : (r - g) / range + 4;
  return { h: sector * 60, s, l };
}

function toHex({ h, s, l }: Hsl): string {
  const part = (n: number) => {
    const k = (n + h / 30) % 12;
    const value = l - s * Math.min(l, 1 - l) * Math.max(-1, Math.min(k - 3, 9 - k, 1));
    return Math.round(255 * value)
      .toString(16)
      .padStart(2, '0');
  };
  return `#${part(0)}${part(8)}${part(4)}`;
}

/** The same colour, this much lighter or darker. */
export function shade(hex: string, by: number): string {
  const { h, s, l } = toHsl(hex);
  return toHex({ h, s, l: Math.min(0.97, Math.max(0.04, l + by)) });
}

const FILL = /(fill|stop-color)="(#[0-9a-f]{3,6})"/gi;
/** Shades of one colour lie this close together, in degrees. */
const SAME_HUE = 40;

/**
 * Gives a drawing another colour: the one that most of it has changes, and eyes and claws stay. `dots`
 * are the drawing's pixels, four bytes each.
 */
export function recolor(body: string, dots: Uint8Array, color: string): string {
  const main = mainColor(dots);
  const wanted = toHsl(color);
  const belongs = ({ h, s, l }: Hsl) =>
    main.s < 0.15 ? s < 0.15 && l > 0.25 : s >= 0.15 && isNear(h, main.h);
  return body.replace(FILL, (whole, attribute: string, hex: string) => {
    const old = toHsl(hex);
    if (!belongs(old)) return whole;
    const l = Math.min(0.95, Math.max(0.06, wanted.l + (old.l - main.l) * 0.8));
    return `${attribute}="${toHex({ h: wanted.h, s: wanted.s, l })}"`;
  });
}

/** The most frequent bright colour; in a drawing without one, the most frequent grey. */
function mainColor(dots: Uint8Array): Hsl {
  const counts = new Map<string, number>();
  for (let at = 0; at < dots.length; at += 4) {
    if (dots[at + 3]! < 200) continue;
    const hex = `#${Buffer.from(dots.subarray(at, at + 3)).toString('hex')}`;
    counts.set(hex, (counts.get(hex) ?? 0) + 1);
  }
  const colors = [...counts].sort((a, b) => b[1] - a[1]).map(([hex]) => toHsl(hex));
  return colors.find(({ s, l }) => s >= 0.15 && l > 0.15) ?? colors[0] ?? { h: 0, s: 0, l: 0.5 };
}

function isNear(hue: number, other: number): boolean {
  const apart = Math.abs(hue - other);
  return Math.min(apart, 360 - apart) < SAME_HUE;
}

function partsOf(hex: string): number[] {
  const digits = hex.replace('#', '');
  const long = digits.length === 3 ? [...digits].map((digit) => digit + digit).join('') : digits;
  return [0, 2, 4].map((at) => Number.parseInt(long.slice(at, at + 2), 16) / 255);
}
