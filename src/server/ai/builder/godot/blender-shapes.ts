import { colorIn, COLORS as NAMED } from '../words/colors';
import shapes from './blender-shapes.json';

/** A primitive of Blender with its colour, place, size and turn. Z is up, and the front looks along -Y. */
interface Piece {
  primitive: string;
  color: keyof typeof COLORS;
  position: number[];
  scale: number[];
  rotation: number[];
}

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

/** A line tells one piece, or two that are the same on the left and on the right. */
function piecesOf(line: string): Piece[] {
  const [count, primitive = '', color, ...numbers] = line.split(' ');
  const [x = 0, y = 0, z = 0, width = 0, depth = 0, height = 0, a = 0, b = 0, c = 0] =
    numbers.map(Number);
  return (count === 'two' ? [1, -1] : [1]).map((side) => ({
    primitive,
    color: color as keyof typeof COLORS,
    position: [x * side, y, z],
    scale: [width, depth, height],
    rotation: [a, b * side, c * side],
  }));
}

const SHAPES: Shape[] = Object.entries(shapes).map(([name, { asked, pieces }]) => ({
  name,
  asked: new RegExp(`\\b(?:${asked})\\b`, 'i'),
  pieces: pieces.flatMap(piecesOf),
}));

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
  paint = COLORS[pieces[0]!.color] as number[],
): Record<string, unknown> {
  const colors = [...new Set(pieces.map(({ color }) => color))];
  return {
    name,
    materials: colors.map((color, i) => ({
      name: color,
      asset_id: assetId,
      color: i === 0 ? paint : COLORS[color],
    })),
    objects: pieces.map(({ color, ...piece }, i) => ({
      name: `${color} ${piece.primitive} ${i + 1}`,
      ...piece,
      material: colors.indexOf(color),
      ...(piece.primitive === 'cube' && { bevel: 0.03 }),
    })),
  };
}
