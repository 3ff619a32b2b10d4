import { R } from '../chunk-reader';
import { dracoDecode } from './draco';
import type { MeshGeometry } from './geometry';

/** A vertex begins with its position; the place of its texture is 24 bytes further. */
const TEXTURE_AT = 24;
const VERTEX = 40;
/** What both take. */
const LEAST_VERTEX = 32;

interface PlainHeader {
  vertexSize: number;
  vertices: number;
  faces: number;
  lods: number;
  bones: number;
}

/** Reads the most detailed form of a Roblox mesh. */
export async function decodeMesh(bytes: Uint8Array): Promise<MeshGeometry> {
  const first = Buffer.from(bytes.subarray(0, 12)).toString('latin1');
  const version = first.match(/^version (\d+)\.(\d+)/);
  if (!version) throw new Error('not a Roblox mesh');
  const major = Number(version[1]);
  if (major < 2) {
    throw new Error(`mesh version ${version[1]}.${version[2]} is not supported`);
  }
  const body = bytes.subarray(bytes.indexOf(0x0a) + 1);
  return major > 5 ? chunkedDecode(body) : plainDecode(body, major);
}

function plainDecode(body: Uint8Array, major: number): MeshGeometry {
  const header = new R(body);
  const headerSize = header.u16();
  const { vertexSize, vertices, faces, lods, bones } = HEADERS[major]!(header);
  if (vertexSize < LEAST_VERTEX) throw new Error(`mesh vertex size ${vertexSize}`);

  const r = new R(body.subarray(headerSize));
  const { P, UV } = readVertices(r, vertices, vertexSize);
  if (bones > 0) r.bytes(vertices * 8);
  const F = readFaces(r, faces);
  if (lods < 2) return { P, UV, F };
  const [from, to] = [r.u32(), r.u32()];
  return { P, UV, F: to > from && to <= faces ? F.subarray(from * 3, to * 3) : F };
}

/** The rest of the header, behind its size. */
const HEADERS: Record<number, (r: R) => PlainHeader> = {
  2: (r) => {
    const vertexSize = sizes(r);
    return { vertexSize, vertices: r.u32(), faces: r.u32(), lods: 0, bones: 0 };
  },
  3: (r) => {
    const vertexSize = sizes(r);
    r.u16();
    const lods = r.u16();
    return { vertexSize, lods, vertices: r.u32(), faces: r.u32(), bones: 0 };
  },
  4: withBones,
  5: withBones,
};

function withBones(r: R): PlainHeader {
  r.u16();
  const [vertices, faces] = [r.u32(), r.u32()];
  return { vertexSize: VERTEX, vertices, faces, lods: r.u16(), bones: r.u16() };
}

function sizes(r: R): number {
  const vertexSize = r.u8();
  const faceSize = r.u8();
  if (faceSize !== 12) throw new Error(`mesh face size ${faceSize}`);
  return vertexSize;
}

async function chunkedDecode(body: Uint8Array): Promise<MeshGeometry> {
  const found = chunks(body);
  const core = found.get('COREMESH');
  if (!core) throw new Error('mesh has no COREMESH');
  const mesh = await readCore(core.version, new R(core.body));

  const lods = found.get('LODS')?.body;
  if (!lods || lods.length < 7) return mesh;
  const r = new R(lods);
  r.bytes(3);
  const count = r.u32();
  if (count < 2 || r.left < count * 4) return mesh;
  const [from, to] = [r.u32(), r.u32()];
  const isRange = to > 0 && to <= mesh.F.length / 3;
  return isRange ? { ...mesh, F: mesh.F.subarray(from * 3, to * 3) } : mesh;
}

function chunks(body: Uint8Array): Map<string, { version: number; body: Uint8Array }> {
  const found = new Map<string, { version: number; body: Uint8Array }>();
  const r = new R(body);
  while (r.left >= 16) {
    const name = Buffer.from(r.bytes(8)).toString('latin1').replace(/\0+$/, '');
    const version = r.u32();
    found.set(name, { version, body: r.bytes(Math.min(r.u32(), r.left)) });
  }
  return found;
}

async function readCore(version: number, r: R): Promise<MeshGeometry> {
  if (version === 1) {
    const vertices = readVertices(r, r.u32(), VERTEX);
    return { ...vertices, F: readFaces(r, r.u32()) };
  }
  if (version === 2) return dracoDecode(r.bytes(r.u32()));
  throw new Error(`COREMESH v${version}`);
}

function readVertices(r: R, count: number, size: number): { P: Float32Array; UV: Float32Array } {
  const bytes = r.bytes(count * size);
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.length);
  const P = new Float32Array(count * 3);
  const UV = new Float32Array(count * 2);
  for (let k = 0; k < count; k++) {
    const at = k * size;
    for (let i = 0; i < 3; i++) P[k * 3 + i] = view.getFloat32(at + i * 4, true);
    for (let i = 0; i < 2; i++) UV[k * 2 + i] = view.getFloat32(at + TEXTURE_AT + i * 4, true);
  }
  return { P, UV };
}

function readFaces(r: R, count: number): Uint32Array {
  // Copied, since they may lie at any byte.
  return new Uint32Array(new Uint8Array(r.bytes(count * 12)).buffer);
}
