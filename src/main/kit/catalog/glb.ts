import { isRecord } from '../../../common/record';
import { KitError } from '../kit-error';

/** What a model's file says of itself, as far as the kit reads it. */
interface Gltf {
  nodes: GltfNode[];
  meshes: Record<string, unknown>[];
  materials: Record<string, unknown>[];
  accessors: Record<string, unknown>[];
}

interface GltfNode {
  mesh?: unknown;
  [field: string]: unknown;
}

const MAGIC = 0x46546c67;
const TEXT_AT = 20;

/** The description in a binary glTF file, which comes right behind its header. */
export function readGltf(bytes: Buffer): Gltf {
  try {
    const isWhole = bytes.readUInt32LE(0) === MAGIC && bytes.readUInt32LE(8) === bytes.length;
    const text = bytes.toString('utf8', TEXT_AT, TEXT_AT + bytes.readUInt32LE(12));
    const gltf: unknown = JSON.parse(text);
    if (isWhole && isRecord(gltf)) {
      const { nodes, meshes, materials, accessors } = gltf;
      return {
        nodes: records(nodes),
        meshes: records(meshes),
        materials: records(materials),
        accessors: records(accessors),
      };
    }
  } catch {
    // Cut off, or no JSON.
  }
  throw new KitError('Invalid GLB');
}

/** The nodes that show something. */
export function meshNodes({ nodes }: Gltf) {
  return nodes.filter((node) => Number.isInteger(node.mesh));
}

/** The size of each mesh. Counted once, however many nodes show it: a file may have millions of both. */
export function meshSizes({ meshes, accessors }: Gltf) {
  const count = (accessor: unknown) => Number(accessors[Number(accessor)]?.count) || 0;
  return meshes.map(({ primitives }) => {
    let vertices = 0;
    let triangles = 0;
    for (const { attributes, indices } of records(primitives)) {
      const corners = count(isRecord(attributes) ? attributes.POSITION : undefined);
      vertices += corners;
      triangles += (indices === undefined ? corners : count(indices)) / 3;
    }
    return { vertices, triangles };
  });
}

/** A file may come from anybody: what is no record stays in its place as an empty one. */
function records(value: unknown): Record<string, unknown>[] {
  return Array.isArray(value) ? value.map((each) => (isRecord(each) ? each : {})) : [];
}
