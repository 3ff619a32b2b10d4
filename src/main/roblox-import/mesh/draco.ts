import type { DecoderModule, Mesh } from 'draco3d';
import type { MeshGeometry } from './geometry';

let decoder: { module: Promise<DecoderModule>; isUsed: boolean } | undefined;

/** Decodes a mesh that was compressed with Draco. The decoder is loaded with the first of them. */
export async function dracoDecode(bytes: Uint8Array): Promise<MeshGeometry> {
  for (;;) {
    decoder ??= { module: load(), isUsed: false };
    const mine = decoder;
    const draco = await mine.module;
    // Another mesh has broken it meanwhile.
    if (mine !== decoder) continue;
    const { isUsed } = mine;
    mine.isUsed = true;
    try {
      return decodeWith(draco, bytes);
    } catch (error) {
      // A damaged mesh can leave its memory in disorder, also when it was read without an error. So
      // only what a new decoder says of a mesh is true.
      decoder = undefined;
      if (!isUsed) throw error;
    }
  }
}

async function load(): Promise<DecoderModule> {
  const { default: draco } = await import('draco3d');
  return draco.createDecoderModule({});
}

function decodeWith(draco: DecoderModule, bytes: Uint8Array): MeshGeometry {
  const made: object[] = [];
  const own = <T extends object>(object: T): T => {
    made.push(object);
    return object;
  };
  try {
    const decoder = own(new draco.Decoder());
    const mesh = own(new draco.Mesh());
    const buffer = own(new draco.DecoderBuffer());
    buffer.Init(new Int8Array(bytes.buffer, bytes.byteOffset, bytes.length), bytes.length);
    const status = own(decoder.DecodeBufferToMesh(buffer, mesh));
    if (!status.ok()) throw new Error(`draco: ${status.error_msg()}`);

    const attribute = (kind: number, width: number) => {
      const id = decoder.GetAttributeId(mesh, kind);
      if (id < 0) return undefined;
      const found = decoder.GetAttribute(mesh, id);
      const stored = found.num_components();
      const count = mesh.num_points();
      const values = copyOut(draco, count * stored * 4, (size, at) =>
        decoder.GetAttributeDataArrayForAllPoints(mesh, found, draco.DT_FLOAT32, size, at),
      );
      return withWidth(new Float32Array(values), stored, width);
    };
    const P = attribute(draco.POSITION, 3);
    if (!P) throw new Error('draco: the mesh has no positions');
    const UV = attribute(draco.TEX_COORD, 2);
    return { P, ...(UV && { UV }), F: trianglesOf(mesh) };

    function trianglesOf(mesh: Mesh): Uint32Array {
      const size = mesh.num_faces() * 12;
      return new Uint32Array(
        copyOut(draco, size, (bytes, at) => decoder.GetTrianglesUInt32Array(mesh, bytes, at)),
      );
    }
  } finally {
    for (const object of made) draco.destroy(object);
  }
}

/** Lets the decoder write into its own memory, and takes the bytes out of there. */
function copyOut(
  draco: DecoderModule,
  size: number,
  write: (size: number, at: number) => unknown,
): ArrayBuffer {
  const at = draco._malloc(size);
  if (at === 0) throw new Error('draco: the mesh is too big');
  try {
    if (write(size, at) === false) throw new Error('draco: the mesh cannot be read');
    return new Uint8Array(draco.HEAPF32.buffer, at, size).slice().buffer;
  } finally {
    draco._free(at);
  }
}

/** Values with as many numbers each as are wanted; missing ones are 0. */
function withWidth(values: Float32Array, stored: number, wanted: number): Float32Array {
  if (stored === wanted) return values;
  const out = new Float32Array((values.length / stored) * wanted);
  for (let i = 0; i < out.length; i++) {
    const part = i % wanted;
    if (part < stored) out[i] = values[Math.floor(i / wanted) * stored + part]!;
  }
  return out;
}
