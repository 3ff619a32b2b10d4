type Vector = readonly [number, number, number];

const NORMALS: readonly Vector[] = [
  [1, 0, 0],
  [0, 1, 0],
  [0, 0, 1],
  [-1, 0, 0],
  [0, -1, 0],
  [0, 0, -1],
];

/** The rotation, row by row, that a place file names by a number from 1 to 36 in place of nine. */
export function basicRotation(id: number): number[] | undefined {
  const r = NORMALS[Math.floor((id - 1) / 6)];
  const u = NORMALS[(id - 1) % 6];
  if (!r || !u) return undefined;
  const b = [r[1] * u[2] - r[2] * u[1], r[2] * u[0] - r[0] * u[2], r[0] * u[1] - r[1] * u[0]];
  // Adding 0 turns a negative zero into a plain one.
  return [r[0], u[0], b[0]!, r[1], u[1], b[1]!, r[2], u[2], b[2]!].map((each) => each + 0);
}
