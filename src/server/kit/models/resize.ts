/*
 * Turns a model if asked, measures the box around all its surfaces together and then moves and
 * stretches them to the wanted size. The turn must come first, because width, height and depth are
 * those of the turned model. Each axis has its own scale, so proportions may change.
 */
import type { Model } from './write-glb';

const AXES = [0, 1, 2];

/**
 * Brings a model to this size in metres, standing in the middle of the floor. `turn` is a matrix, row by
 * row. Changes the model in place.
 */
export function resize({ meshes }: Model, size: number[], turn?: number[]): void {
  const surfaces = meshes.flatMap((mesh) => mesh.surfaces);
  if (turn) {
    for (const { positions, normals } of surfaces) {
      turnAll(positions, turn);
      turnAll(normals, turn);
    }
  }
  const low = [Infinity, Infinity, Infinity];
  const high = [-Infinity, -Infinity, -Infinity];
  for (const { positions } of surfaces) {
    positions.forEach((value, i) => {
      if (value < low[i % 3]!) low[i % 3] = value;
      if (value > high[i % 3]!) high[i % 3] = value;
    });
  }
  // A model that is flat along an axis has an extent of 0 there; dividing by 1 instead keeps the
  // scale finite.
  const scale = AXES.map((axis) => size[axis]! / (high[axis]! - low[axis]! || 1));
  // Width and depth are centred, but the height is taken from the lowest point, which puts the
  // bottom at 0.
  const middle = [(low[0]! + high[0]!) / 2, low[1]!, (low[2]! + high[2]!) / 2];
  for (const { positions, normals } of surfaces) {
    for (let i = 0; i < positions.length; i++) {
      positions[i] = (positions[i]! - middle[i % 3]!) * scale[i % 3]!;
    }
    for (let i = 0; i < normals.length; i += 3) {
      // Normals are divided by the scale to stay upright on a stretched surface. Doubling the
      // width turns [0.6, 0.8, 0] into [0.3, 0.8, 0], which becomes about [0.35, 0.94, 0] at
      // length 1.
      const stretched = AXES.map((axis) => normals[i + axis]! / scale[axis]!);
      const length = Math.hypot(...stretched);
      for (const axis of AXES) normals[i + axis] = stretched[axis]! / length;
    }
  }
}

function turnAll(vectors: number[], turn: number[]): void {
  for (let i = 0; i < vectors.length; i += 3) {
    // All three are read before the first is overwritten, as each new value needs the old ones.
    const [x, y, z] = [vectors[i]!, vectors[i + 1]!, vectors[i + 2]!];
    for (const axis of AXES) {
      const row = 3 * axis;
      vectors[i + axis] = turn[row]! * x + turn[row + 1]! * y + turn[row + 2]! * z;
    }
  }
}
