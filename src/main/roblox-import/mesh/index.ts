import { decodeMesh } from './mesh';
import { type ObjResult, toObj } from './obj';

export type { MeshGeometry } from './geometry';
export { decodeMesh, type ObjResult, toObj };

/** Turns a Roblox mesh file into a Wavefront OBJ file. */
export async function meshToObj(bytes: Uint8Array): Promise<ObjResult> {
  return toObj(await decodeMesh(bytes));
}
