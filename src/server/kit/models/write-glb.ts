/** Triangles of one material: three numbers for each corner's place and normal, two for its picture. */
export interface Surface {
  /**
   * The material's place in the model's list of materials.
   */
  material: number;
  positions: number[];
  normals: number[];
  /** None where the material has no picture. */
  uvs: number[];
  /**
   * Three for each triangle, counting whole corners: index 2 means the numbers 6 to 8 in
   * `positions`.
   */
  indices: number[];
}

export interface Mesh {
  name: string;
  surfaces: Surface[];
}

export interface Material {
  name: string;
  /** Red, green, blue and alpha as a screen shows them, from 0 to 1. */
  color: number[];
  roughness: number;
  picture?: Picture;
}

export interface Picture {
  type: 'image/png' | 'image/jpeg';
  bytes: Uint8Array;
}

export interface Model {
  meshes: Mesh[];
  materials: Material[];
}

const FLOAT = 5126;
const UNSIGNED_INT = 5125;

/** A model with all that it needs in one file, in metres, with Y up. */
export function writeGlb({ meshes, materials }: Model): Buffer {
  const chunks: Uint8Array[] = [];
  const bufferViews: object[] = [];
  const accessors: object[] = [];
  // Where the next piece will begin. It has to equal the total length of `chunks` at all times,
  // since each view's offset is taken from it.
  let length = 0;

  function addBytes(bytes: Uint8Array, more: object = {}): number {
    // The view has the length without the padding, so a picture's bytes end exactly where its file
    // did.
    bufferViews.push({ buffer: 0, byteOffset: length, byteLength: bytes.length, ...more });
    chunks.push(bytes, padding(bytes.length));
    length += bytes.length + padding(bytes.length).length;
    return bufferViews.length - 1;
  }
  function addNumbers(values: number[], type: 'VEC3' | 'VEC2', more: object = {}): number {
    const bufferView = addBytes(bytesOf(new Float32Array(values)), { target: 34962 });
    // Counted in corners: 24 numbers of type VEC3 make 8.
    const count = values.length / (type === 'VEC3' ? 3 : 2);
    return accessors.push({ bufferView, componentType: FLOAT, count, type, ...more }) - 1;
  }
  function addIndices(values: number[]): number {
    const bufferView = addBytes(bytesOf(new Uint32Array(values)), { target: 34963 });
    const count = values.length;
    return accessors.push({ bufferView, componentType: UNSIGNED_INT, count, type: 'SCALAR' }) - 1;
  }

  // Adds its numbers to the binary part as it runs, so it must run just once per surface. Without
  // picture places the attribute is left out altogether.
  const primitive = ({ material, positions, normals, uvs, indices }: Surface) => ({
    material,
    attributes: {
      POSITION: addNumbers(positions, 'VEC3', boundsOf(positions)),
      NORMAL: addNumbers(normals, 'VEC3'),
      ...(uvs.length > 0 && { TEXCOORD_0: addNumbers(uvs, 'VEC2') }),
    },
    indices: addIndices(indices),
  });
  // Materials that hold the very same picture object share one image; equal bytes in two objects
  // are written twice.
  const pictures = [...new Set(materials.flatMap(({ picture }) => picture ?? []))];
  // The order of the properties matters: `meshes` and `images` add bytes while they are worked
  // out, so `buffers` has to come after them to get the full length. Colours go from screen values
  // to linear light, which makes 0.5 about 0.22; alpha stays as it is.
  const gltf = {
    asset: { version: '2.0' },
    scene: 0,
    scenes: [{ nodes: meshes.map((_, i) => i) }],
    nodes: meshes.map(({ name }, mesh) => ({ name, mesh })),
    meshes: meshes.map(({ name, surfaces }) => ({ name, primitives: surfaces.map(primitive) })),
    materials: materials.map(({ name, color, roughness, picture }) => ({
      name,
      pbrMetallicRoughness: {
        baseColorFactor: color.map((value, i) => (i < 3 ? value ** 2.2 : value)),
        ...(picture && { baseColorTexture: { index: pictures.indexOf(picture) } }),
        metallicFactor: 0,
        roughnessFactor: roughness,
      },
      ...alphaOf(color[3]!, picture),
      // Leaves and cloth have one side only.
      doubleSided: true,
    })),
    ...(pictures.length > 0 && {
      textures: pictures.map((_, source) => ({ source, sampler: 0 })),
      samplers: [{}],
      images: pictures.map(({ type, bytes }) => ({ mimeType: type, bufferView: addBytes(bytes) })),
    }),
    accessors,
    bufferViews,
    buffers: [{ byteLength: length }],
  };
  return glbFile(Buffer.from(JSON.stringify(gltf)), Buffer.concat(chunks));
}

function alphaOf(alpha: number, picture: Picture | undefined): object {
  // A see-through colour wins over the kind of picture. An otherwise solid PNG is cut out by its
  // own alpha, and the rest gets no entry, which glTF takes as opaque.
  if (alpha < 1) return { alphaMode: 'BLEND' };
  return picture?.type === 'image/png' ? { alphaMode: 'MASK' } : {};
}

function glbFile(text: Buffer, data: Buffer): Buffer {
  // Filled up with spaces, which JSON allows at its end. A text of 10 bytes gets 2, and the length
  // in the head counts them.
  const blanks = Buffer.alloc(padding(text.length).length, ' ');
  const textLength = text.length + blanks.length;
  const head = Buffer.alloc(20);
  head.write('glTF', 0, 'latin1');
  head.writeUInt32LE(2, 4);
  // The 28 are 12 bytes for the file's head and 8 for the head of each of the two chunks. `data`
  // needs no filling, as each piece in it was padded already.
  head.writeUInt32LE(28 + textLength + data.length, 8);
  head.writeUInt32LE(textLength, 12);
  head.write('JSON', 16, 'latin1');
  const dataHead = Buffer.alloc(8);
  dataHead.writeUInt32LE(data.length, 0);
  dataHead.write('BIN\0', 4, 'latin1');
  return Buffer.concat([head, text, blanks, dataHead, data]);
}

function boundsOf(positions: number[]): { min: number[]; max: number[] } {
  const min = [Infinity, Infinity, Infinity];
  const max = [-Infinity, -Infinity, -Infinity];
  positions.forEach((given, i) => {
    // As the file has it: readers compare.
    const value = Math.fround(given);
    if (value < min[i % 3]!) min[i % 3] = value;
    if (value > max[i % 3]!) max[i % 3] = value;
  });
  return { min, max };
}

function bytesOf({ buffer }: Float32Array | Uint32Array): Uint8Array {
  // Takes the whole buffer behind the array. That fits arrays just made from a list of numbers;
  // one that shows only part of a buffer would bring the rest along.
  return new Uint8Array(buffer);
}

/** Every piece begins at a multiple of four. */
function padding(length: number): Uint8Array {
  // The outer remainder turns 4 into 0: a length of 5 gets 3 bytes, a length of 8 none.
  return new Uint8Array((4 - (length % 4)) % 4);
}
