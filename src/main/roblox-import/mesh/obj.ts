import type { MeshGeometry } from './geometry';

export interface ObjResult {
  text: string;
  vertices: number;
  faces: number;
  /** The extent of all vertices and its middle, in studs. */
  size: number[];
  centre: number[];
}

/** Writes a mesh as a Wavefront OBJ file, with smooth normals of its own. */
export function toObj({ P, UV, F }: MeshGeometry): ObjResult {
  const vertices = P.length / 3;
  const triangles: [number, number, number][] = [];
  for (let i = 0; i + 2 < F.length; i += 3) {
    const corners: [number, number, number] = [F[i]!, F[i + 1]!, F[i + 2]!];
    // A damaged mesh may name vertices that it does not have.
    if (corners.every((corner) => corner < vertices)) triangles.push(corners);
  }
  const N = normals(P, triangles);

  const lines: string[] = [];
  for (let i = 0; i < P.length; i += 3) {
    lines.push(`v ${fixed(P[i]!, 5)} ${fixed(P[i + 1]!, 5)} ${fixed(P[i + 2]!, 5)}`);
  }
  for (let i = 0; UV && i < UV.length; i += 2) {
    lines.push(`vt ${fixed(UV[i]!, 5)} ${fixed(1 - UV[i + 1]!, 5)}`);
  }
  for (let i = 0; i < N.length; i += 3) {
    const [x, y, z] = [N[i]!, N[i + 1]!, N[i + 2]!];
    const length = Math.max(Math.hypot(x, y, z), 1e-12);
    lines.push(`vn ${fixed(x / length, 4)} ${fixed(y / length, 4)} ${fixed(z / length, 4)}`);
  }
  const corner = UV
    ? (k: number) => `${k + 1}/${k + 1}/${k + 1}`
    : (k: number) => `${k + 1}//${k + 1}`;
  for (const [a, b, c] of triangles) lines.push(`f ${corner(a)} ${corner(b)} ${corner(c)}`);
  return { text: `${lines.join('\n')}\n`, vertices, faces: triangles.length, ...extent(P) };
}

/** The larger a triangle, the more it counts for its corners. */
function normals(P: Float32Array, triangles: [number, number, number][]): Float64Array {
  const N = new Float64Array(P.length);
  for (const corners of triangles) {
    const [a, b, c] = corners.map((corner) => corner * 3) as [number, number, number];
    const side = (to: number, axis: number) => P[to + axis]! - P[a + axis]!;
    const [ux, uy, uz] = [side(b, 0), side(b, 1), side(b, 2)];
    const [vx, vy, vz] = [side(c, 0), side(c, 1), side(c, 2)];
    const cross = [uy * vz - uz * vy, uz * vx - ux * vz, ux * vy - uy * vx];
    for (const corner of [a, b, c]) {
      for (let axis = 0; axis < 3; axis++) N[corner + axis]! += cross[axis]!;
    }
  }
  return N;
}

function extent(P: Float32Array): { size: number[]; centre: number[] } {
  if (P.length === 0) return { size: [1, 1, 1], centre: [0, 0, 0] };
  const least = [Infinity, Infinity, Infinity];
  const most = [-Infinity, -Infinity, -Infinity];
  P.forEach((value, i) => {
    least[i % 3] = Math.min(least[i % 3]!, value);
    most[i % 3] = Math.max(most[i % 3]!, value);
  });
  const round = (value: number) => Math.round(value * 10_000) / 10_000 + 0;
  return {
    size: most.map((value, axis) => round(value - least[axis]!)),
    centre: most.map((value, axis) => round((value + least[axis]!) / 2)),
  };
}

/** Unlike `toFixed` alone, this keeps the sign of a negative zero. */
function fixed(value: number, decimals: number): string {
  return (Object.is(value, -0) ? '-' : '') + value.toFixed(decimals);
}
