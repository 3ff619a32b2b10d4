/*
 * Reads the text of a Wavefront model and its material file into meshes of triangles. `readFaces`
 * goes through the lines once, gathering points, picture places and the faces of each object.
 * `readObj` then gives each object one `SurfaceMaker` per material and feeds it the faces. Every
 * maker works on the same list of points, and places in the lists count from 0 from here on.
 * Normals in the file are not used: they are worked out from the faces.
 */
import { SurfaceMaker } from './surface-maker';
import type { Material, Mesh, Model, Picture } from './write-glb';

const NAME_MAX = 60;

/** A corner of a face: the places of its point and of its picture's point in their lists. */
export type Corner = [point: number, uv: number];
export type Vector = [number, number, number];

export interface Face {
  corners: Corner[];
  material: string;
  /** Faces of one group may look round together; those of none keep their edges. */
  group: string;
  /** Its direction, and as long as it is big. */
  normal: Vector;
  /**
   * Twice the area, from the cross products in `faceOf`. Only the proportion between faces
   * matters, as their weight in a rounded normal; `normal` itself has length 1.
   */
  size: number;
}

type PictureOf = (file: string) => Picture | undefined;

/** Reads a Wavefront model and its materials. */
export function readObj(obj: string, mtl: string, pictureOf: PictureOf): Model {
  const { points, uvs, objects } = readFaces(obj);
  const all = readMaterials(mtl, pictureOf);
  const materials: Material[] = [];
  const meshes: Mesh[] = [];
  for (const [name, faces] of objects) {
    // Made per object, so faces of two objects never look round together, even where they use the
    // same point.
    const around = facesAround(faces);
    const surfaces = new Map<string, SurfaceMaker>();
    for (const face of faces) {
      let maker = surfaces.get(face.material);
      if (!maker) {
        const material = all.get(face.material) ?? plain(face.material);
        // Only materials that some face uses get into the model, in the order of first use. A
        // surface refers to its material by the place in this list.
        if (!materials.includes(material)) materials.push(material);
        maker = new SurfaceMaker(
          materials.indexOf(material),
          points,
          material.picture ? uvs : null,
        );
        surfaces.set(face.material, maker);
      }
      maker.add(face, around);
    }
    // An object without faces is dropped, such as the unnamed first one when the file starts with
    // `o`. A glTF mesh must have at least one primitive.
    if (faces.length > 0) {
      meshes.push({ name, surfaces: [...surfaces.values()].map(({ surface }) => surface) });
    }
  }
  return { meshes, materials };
}

function readFaces(obj: string) {
  const points: Vector[] = [];
  const uvs: [number, number][] = [];
  const objects = new Map<string, Face[]>();
  let faces: Face[] = [];
  let material = '';
  let group = '';
  const begin = (name: string) => {
    // Names that agree in their first 60 characters fall together, and a name that comes again
    // goes on with its old list. So four objects called `Leg` end up as one mesh.
    const short = name.slice(0, NAME_MAX) || 'Model';
    faces = objects.get(short) ?? [];
    objects.set(short, faces);
  };
  // Faces may come before any `o` or `g` line and need a list to go to.
  begin('');
  for (const line of obj.split('\n')) {
    const [word, ...rest] = line.trimEnd().split(' ').filter(Boolean);
    switch (word) {
      case 'v':
        points.push([Number(rest[0]), Number(rest[1]), Number(rest[2])]);
        break;
      case 'vt':
        // Here a picture begins at its bottom, in the file to be written at its top.
        uvs.push([Number(rest[0]), 1 - Number(rest[1])]);
        break;
      case 'f': {
        const corners = rest.map((corner): Corner => {
          const [point, uv] = corner.split('/');
          // Only the first two parts of `1/2/3` are used. Without a second part the picture's
          // place becomes -1, where the list has nothing.
          return [placeIn(points, point), placeIn(uvs, uv)];
        });
        const face = faceOf(corners, points);
        // A face takes the material and smoothing group in force at its line, so these lines have
        // to be handled in the file's order.
        if (face) faces.push({ ...face, material, group });
        break;
      }
      case 'o':
      case 'g':
        begin(rest.join(' '));
        break;
      case 'usemtl':
        material = rest.join(' ');
        break;
      case 's':
        group = rest[0] === 'off' || rest[0] === '0' ? '' : rest[0]!;
    }
  }
  return { points, uvs, objects };
}

/** Counted from 1, or from the end of what has been read so far. */
function placeIn(list: unknown[], text: string | undefined): number {
  // With 6 points read, `3` gives 2 and `-1` gives 5. A place counted from the end is only right
  // while the list has the length it had at that line.
  const number = Number(text || 0);
  return number < 0 ? list.length + number : number - 1;
}

/**
 * Keyed by the point's place in the list, not by where it lies: two points listed at the same spot
 * don't connect their faces.
 */
function facesAround(faces: Face[]): Map<number, Face[]> {
  const around = new Map<number, Face[]>();
  for (const face of faces) {
    for (const [point] of face.corners) {
      const known = around.get(point);
      if (known) known.push(face);
      else around.set(point, [face]);
    }
  }
  return around;
}

/** None when it has no area, or a corner that is nowhere. */
function faceOf(
  corners: Corner[],
  points: Vector[],
): Pick<Face, 'corners' | 'normal' | 'size'> | null {
  const first = points[corners[0]?.[0] ?? -1];
  if (!first || corners.some(([point]) => !points[point])) return null;
  let [x, y, z] = [0, 0, 0];
  // Adds up the cross products of a fan of triangles from the first corner. A flat square of 2 by
  // 2 gives 4 + 4 = 8 along Y, so its size is 8 and its normal [0, 1, 0].
  for (let i = 2; i < corners.length; i++) {
    const [ax, ay, az] = between(first, points[corners[i - 1]![0]]!);
    const [bx, by, bz] = between(first, points[corners[i]![0]]!);
    x += ay * bz - az * by;
    y += az * bx - ax * bz;
    z += ax * by - ay * bx;
  }
  const size = Math.hypot(x, y, z);
  // Fewer than three corners give 0. An unreadable coordinate gives NaN, which is not above 0
  // either, so such a face is dropped too.
  return size > 0 ? { corners, size, normal: [x / size, y / size, z / size] } : null;
}

function between(from: Vector, to: Vector): Vector {
  return [to[0] - from[0], to[1] - from[1], to[2] - from[2]];
}

/**
 * A new object every time, since `readMaterials` goes on to change it.
 */
function plain(name: string): Material {
  return { name, color: [0.8, 0.8, 0.8, 1], roughness: 0.8 };
}

function readMaterials(mtl: string, pictureOf: PictureOf): Map<string, Material> {
  const materials = new Map<string, Material>();
  // Takes what stands before the first `newmtl`; it is in no map and so has no effect.
  let material = plain('');
  for (const line of mtl.split('\n')) {
    const [word, ...rest] = line.trim().split(/\s+/);
    switch (word) {
      case 'newmtl':
        material = plain(rest.join(' '));
        materials.set(material.name, material);
        break;
      case 'Kd':
        // Keeps the alpha, so that `d` may stand before or after `Kd`.
        material.color = [...rest.slice(0, 3).map(Number), material.color[3]!];
        break;
      case 'd':
        material.color[3] = Number(rest[0]);
        break;
      case 'Ns':
        // A high shininess means a smooth surface: 0 gives a roughness of 1, 10 gives about 0.41
        // and 998 about 0.04.
        material.roughness = Math.sqrt(2 / (Number(rest[0]) + 2));
        break;
      case 'map_Kd': {
        const picture = pictureOf(rest.join(' '));
        // The colour beside it would only darken the picture.
        if (picture) Object.assign(material, { picture, color: [1, 1, 1, material.color[3]] });
      }
    }
  }
  return materials;
}
