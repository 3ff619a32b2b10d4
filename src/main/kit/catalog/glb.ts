import { isRecord } from '../../../common/record';
import { KitError } from '../kit-error';

/** What a model's file says of itself, as far as the kit reads it. Any of it may be missing. */
interface Gltf {
  nodes?: { name?: string; mesh?: number; translation?: number[]; scale?: number[] }[];
  meshes?: { primitives?: { attributes?: { POSITION?: number }; indices?: number }[] }[];
  materials?: { name?: string }[];
  accessors?: { count?: number }[];
}

const MAGIC = 0x46546c67;
const TEXT_AT = 20;

/** The description in a binary glTF file, which comes right behind its header. */
export function readGltf(bytes: Buffer): Gltf {
  try {
    const isWhole = bytes.readUInt32LE(0) === MAGIC && bytes.readUInt32LE(8) === bytes.length;
    const text = bytes.toString('utf8', TEXT_AT, TEXT_AT + bytes.readUInt32LE(12));
    const gltf: unknown = JSON.parse(text);
    if (isWhole && isRecord(gltf)) return gltf;
  } catch {
    // Cut off, or no JSON.
  }
  throw new KitError('Invalid GLB');
}

/** The nodes that show something. */
export function meshNodes({ nodes = [] }: Gltf) {
  return nodes.filter((node) => Number.isInteger(node.mesh));
}

export function meshSize({ meshes = [], accessors = [] }: Gltf, mesh: number) {
  const count = (accessor: number | undefined) => accessors[accessor ?? -1]?.count ?? 0;
  let vertices = 0;
  let triangles = 0;
  for (const { attributes, indices } of meshes[mesh]?.primitives ?? []) {
    vertices += count(attributes?.POSITION);
    triangles += count(indices ?? attributes?.POSITION) / 3;
  }
  return { vertices, triangles };
}
