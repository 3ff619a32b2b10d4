import { makePng } from '../helpers/png';

type Triple = [number, number, number];

/** What stands before a camera. */
export interface View {
  camera: Frame;
  fieldOfView: number;
  parts: DrawnPart[];
}

/** A position and the three axes of a turned frame. */
export type Frame = [at: Triple, x: Triple, y: Triple, z: Triple];

/** More than this module draws: `quarnel/addon/parts.gd` tells the rest. */
interface DrawnPart {
  frame: Frame;
  size: Triple;
  /** Each part from 0 to 255. */
  color: Triple;
  transparency: number;
}

const WIDTH = 192;
const HEIGHT = 108;
const SKY: Triple = [140, 190, 235];
const SUN: Triple = [0.4, 0.8, -0.45];

const dot = (a: Triple, b: Triple) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
const minus = (a: Triple, b: Triple): Triple => [a[0] - b[0], a[1] - b[1], a[2] - b[2]];

/** Draws the view as a small PNG, every part as a box, with a ray for each point. */
export function drawView({ camera, fieldOfView, parts }: View): Buffer {
  const boxes = parts.filter(({ transparency }) => transparency < 0.9);
  const [from, right, up, back] = camera;
  const reach = Math.tan((fieldOfView * Math.PI) / 360);
  const pixels = Buffer.alloc(HEIGHT * WIDTH * 3);
  for (let row = 0; row < HEIGHT; row++) {
    for (let column = 0; column < WIDTH; column++) {
      const x = (((column + 0.5) / WIDTH) * 2 - 1) * reach * (WIDTH / HEIGHT);
      const y = (1 - ((row + 0.5) / HEIGHT) * 2) * reach;
      const ray = [0, 1, 2].map((i) => right[i]! * x + up[i]! * y - back[i]!) as Triple;
      pixels.set(colorAlong(from, ray, boxes), (row * WIDTH + column) * 3);
    }
  }
  return makePng(WIDTH, HEIGHT, pixels);
}

function colorAlong(from: Triple, ray: Triple, boxes: DrawnPart[]): Triple {
  let nearest = Number.POSITIVE_INFINITY;
  let color = SKY;
  for (const box of boxes) {
    const hit = meet(from, ray, box);
    if (!hit || hit.at >= nearest) continue;
    nearest = hit.at;
    const light = 0.65 + 0.35 * Math.max(0, dot(hit.normal, SUN));
    color = box.color.map((part) => part * light) as Triple;
  }
  return color;
}

function meet(from: Triple, ray: Triple, { frame, size }: DrawnPart) {
  const [at, ...axes] = frame;
  const offset = minus(from, at);
  let first = 0;
  let last = Number.POSITIVE_INFINITY;
  let normal: Triple | null = null;
  for (const [i, axis] of axes.entries()) {
    const start = dot(offset, axis);
    const along = dot(ray, axis) || 1e-12;
    const toward = Math.sign(along);
    const enter = (-toward * (size[i]! / 2) - start) / along;
    if (enter > first) {
      first = enter;
      normal = axis.map((part) => part * -toward) as Triple;
    }
    last = Math.min(last, (toward * (size[i]! / 2) - start) / along);
    if (first > last) return null;
  }
  return normal && { at: first, normal };
}
