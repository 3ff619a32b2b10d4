import { colorIn, COLORS as NAMED } from '../words/colors';

type Vector = [number, number, number];

/** A primitive of Blender with its colour, place, size and turn. Z is up, and the front looks along -Y. */
type Piece = [
  primitive: 'sphere' | 'cube' | 'cylinder' | 'cone' | 'torus',
  color: keyof typeof COLORS,
  position: Vector,
  scale: Vector,
  rotation?: Vector,
];

export interface Shape {
  asked: RegExp;
  name: string;
  pieces: Piece[];
}

const COLORS = {
  white: [1, 1, 1, 1],
  black: [0.05, 0.05, 0.07, 1],
  red: [0.8, 0.08, 0.08, 1],
  orange: [1, 0.4, 0.05, 1],
  green: [0.12, 0.5, 0.15, 1],
  lime: [0.55, 0.8, 0.2, 1],
  blue: [0.1, 0.35, 0.85, 1],
  brown: [0.35, 0.18, 0.08, 1],
  gray: [0.4, 0.42, 0.46, 1],
  gold: [1, 0.7, 0.1, 1],
} satisfies Record<string, number[]>;

/** The same on the left and on the right. */
const both = ([primitive, color, [x, y, z], scale, [a, b, c] = [0, 0, 0]]: Piece): Piece[] => [
  [primitive, color, [x, y, z], scale, [a, b, c]],
  [primitive, color, [-x, y, z], scale, [a, -b, -c]],
];

const SHAPES: Shape[] = [
  {
    asked: /\bsnow ?(?:man|men)\b/i,
    name: 'snowman',
    pieces: [
      ['sphere', 'white', [0, 0, 0.5], [0.55, 0.55, 0.5]],
      ['sphere', 'white', [0, 0, 1.2], [0.4, 0.4, 0.38]],
      ['sphere', 'white', [0, 0, 1.75], [0.28, 0.28, 0.28]],
      ['cone', 'orange', [0, -0.4, 1.75], [0.06, 0.06, 0.3], [90, 0, 0]],
      ...both(['sphere', 'black', [0.1, -0.25, 1.85], [0.04, 0.04, 0.04]]),
      ['cylinder', 'black', [0, 0, 1.98], [0.34, 0.34, 0.04]],
      ['cylinder', 'black', [0, 0, 2.15], [0.22, 0.22, 0.32]],
      ['torus', 'red', [0, 0, 1.5], [0.27, 0.27, 0.3]],
    ],
  },
  {
    asked: /\brockets?\b|\bspace ?ships?\b/i,
    name: 'rocket',
    pieces: [
      ['cylinder', 'white', [0, 0, 1.5], [0.5, 0.5, 2]],
      ['cone', 'red', [0, 0, 3], [0.5, 0.5, 1]],
      ['cylinder', 'gray', [0, 0, 0.35], [0.35, 0.35, 0.3]],
      ['torus', 'gold', [0, -0.47, 1.9], [0.2, 0.2, 0.2], [90, 0, 0]],
      ['sphere', 'blue', [0, -0.42, 1.9], [0.19, 0.12, 0.19]],
      ...both(['cube', 'red', [0.65, 0, 0.6], [0.5, 0.08, 0.9], [0, -18, 0]]),
      ['cube', 'red', [0, 0.65, 0.6], [0.08, 0.5, 0.9], [18, 0, 0]],
    ],
  },
  {
    asked: /\bdragons?\b/i,
    name: 'dragon',
    pieces: [
      ['sphere', 'green', [0, 0.2, 0.9], [0.5, 0.85, 0.5]],
      ['sphere', 'lime', [0, -0.05, 0.78], [0.4, 0.7, 0.42]],
      ['cylinder', 'green', [0, -0.75, 1.35], [0.2, 0.2, 0.9], [35, 0, 0]],
      ['sphere', 'green', [0, -1.1, 1.8], [0.28, 0.42, 0.26]],
      ['sphere', 'lime', [0, -1.42, 1.72], [0.18, 0.2, 0.13]],
      ['cone', 'green', [0, 1.45, 0.85], [0.3, 0.3, 1.4], [-80, 0, 0]],
      ...both(['cone', 'orange', [0.85, 0.25, 1.6], [0.6, 0.06, 1.3], [0, 50, 0]]),
      ...both(['cylinder', 'green', [0.32, -0.3, 0.3], [0.14, 0.14, 0.6]]),
      ...both(['cylinder', 'green', [0.32, 0.65, 0.3], [0.16, 0.16, 0.6]]),
      ...both(['cone', 'gold', [0.13, -0.95, 2.12], [0.06, 0.06, 0.32], [-20, 0, 0]]),
      ...both(['sphere', 'white', [0.17, -1.34, 1.92], [0.08, 0.06, 0.09]]),
      ...both(['sphere', 'black', [0.18, -1.4, 1.92], [0.04, 0.03, 0.05]]),
    ],
  },
  {
    asked: /\brobots?\b/i,
    name: 'robot',
    pieces: [
      ['cube', 'gray', [0, 0, 1.1], [0.8, 0.5, 0.8]],
      ['cube', 'white', [0, 0, 1.85], [0.6, 0.5, 0.5]],
      ['cube', 'blue', [0, -0.26, 1.15], [0.45, 0.04, 0.35]],
      ...both(['sphere', 'lime', [0.14, -0.26, 1.9], [0.08, 0.05, 0.08]]),
      ['cylinder', 'gray', [0, 0, 1.55], [0.14, 0.14, 0.2]],
      ...both(['cylinder', 'gray', [0.49, 0, 1.05], [0.1, 0.1, 0.8]]),
      ...both(['cylinder', 'gray', [0.22, 0, 0.36], [0.13, 0.13, 0.72]]),
      ['cylinder', 'gray', [0, 0, 2.25], [0.02, 0.02, 0.3]],
      ['sphere', 'red', [0, 0, 2.42], [0.07, 0.07, 0.07]],
    ],
  },
  {
    asked: /\b(?:castles?|towers?)\b/i,
    name: 'castle tower',
    pieces: [
      ['cylinder', 'gray', [0, 0, 1.75], [1, 1, 3.5]],
      ['cylinder', 'gray', [0, 0, 3.6], [1.2, 1.2, 0.4]],
      ['cone', 'red', [0, 0, 4.7], [1.3, 1.3, 1.8]],
      ['cube', 'brown', [0, -0.96, 0.6], [0.7, 0.2, 1.2]],
      ...both(['cube', 'black', [0.35, -0.9, 2.5], [0.2, 0.2, 0.5]]),
    ],
  },
  {
    asked: /\b(?:cars?|trucks?)\b/i,
    name: 'car',
    pieces: [
      ['cube', 'red', [0, 0, 0.55], [1.5, 3, 0.5]],
      ['cube', 'blue', [0, 0.2, 1], [1.25, 1.5, 0.5]],
      ...both(['cylinder', 'black', [0.72, -0.95, 0.35], [0.35, 0.35, 0.25], [0, 90, 0]]),
      ...both(['cylinder', 'black', [0.72, 0.95, 0.35], [0.35, 0.35, 0.25], [0, 90, 0]]),
      ...both(['sphere', 'gold', [0.5, -1.5, 0.6], [0.15, 0.06, 0.12]]),
    ],
  },
  {
    asked: /\btrees?\b/i,
    name: 'tree',
    pieces: [
      ['sphere', 'green', [0, 0, 2.1], [0.95, 0.95, 0.8]],
      ['cylinder', 'brown', [0, 0, 0.8], [0.2, 0.2, 1.6]],
      ['sphere', 'lime', [0.4, -0.3, 2.6], [0.6, 0.6, 0.55]],
    ],
  },
];

export const SHAPE_NAMES = SHAPES.map(({ name }) => name);

/** What this builder can shape of a wish. */
export function shapesIn(wish: string): Shape[] {
  return SHAPES.filter(({ asked }) => asked.test(wish));
}

/** The colour that a wish names. */
export function paintIn(wish: string): number[] | undefined {
  const named = colorIn(wish);
  const parts = named && NAMED[named]!.match(/../g);
  return parts ? [...parts.map((part) => Number.parseInt(part, 16) / 255), 1] : undefined;
}

/**
 * The shape as Blender's tool wants it described; `assetId` is the picture on all of it, and `paint` takes
 * the place of its first piece's colour.
 */
export function descriptionOf(
  { name, pieces }: Shape,
  assetId: string,
  paint = COLORS[pieces[0]![1]] as number[],
): Record<string, unknown> {
  const colors = [...new Set(pieces.map(([, color]) => color))];
  return {
    name,
    materials: colors.map((color, i) => ({
      name: color,
      asset_id: assetId,
      color: i === 0 ? paint : COLORS[color],
    })),
    objects: pieces.map(([primitive, color, position, scale, rotation = [0, 0, 0]], i) => ({
      name: `${color} ${primitive} ${i + 1}`,
      primitive,
      position,
      scale,
      rotation,
      material: colors.indexOf(color),
      ...(primitive === 'cube' && { bevel: 0.03 }),
    })),
  };
}
