import type { Corner, Face, Vector } from './read-obj';
import type { Surface } from './write-glb';

/** Faces that meet at less than this angle look like one round surface. */
const ROUND = Math.cos((44 * Math.PI) / 180);
const SAME = 0.9995;

/** Turns faces into triangles, whose corners share what they have in common. */
export class SurfaceMaker {
  readonly surface: Surface;
  /** By point: the corners that are there already. */
  private readonly known = new Map<number, { uv: number; normal: Vector; index: number }[]>();

  constructor(
    material: number,
    private readonly points: Vector[],
    private readonly uvs: [number, number][] | null,
  ) {
    this.surface = { material, positions: [], normals: [], uvs: [], indices: [] };
  }

  /** `around` has the faces of the object that meet in each point. */
  add(face: Face, around: Map<number, Face[]>): void {
    const corners = face.corners.map((corner) =>
      this.corner(corner, face.group ? roundNormal(face, around.get(corner[0])!) : face.normal),
    );
    for (let i = 2; i < corners.length; i++) {
      this.surface.indices.push(corners[0]!, corners[i - 1]!, corners[i]!);
    }
  }

  private corner([point, uv]: Corner, normal: Vector): number {
    let known = this.known.get(point);
    if (!known) {
      known = [];
      this.known.set(point, known);
    }
    const same = known.find(
      (corner) => (!this.uvs || corner.uv === uv) && dot(corner.normal, normal) > SAME,
    );
    if (same) return same.index;
    const { positions, normals, uvs } = this.surface;
    const index = positions.length / 3;
    known.push({ uv, normal, index });
    positions.push(...this.points[point]!);
    normals.push(...normal);
    if (this.uvs) uvs.push(...(this.uvs[uv] ?? [0, 0]));
    return index;
  }
}

/** Between the faces that meet here and look round together. Bigger ones count for more. */
function roundNormal(face: Face, around: Face[]): Vector {
  let [x, y, z] = [0, 0, 0];
  for (const { normal, size, group } of around) {
    if (group !== face.group || dot(normal, face.normal) < ROUND) continue;
    x += normal[0] * size;
    y += normal[1] * size;
    z += normal[2] * size;
  }
  const length = Math.hypot(x, y, z);
  return [x / length, y / length, z / length];
}

function dot(a: Vector, b: Vector): number {
  return a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
}
