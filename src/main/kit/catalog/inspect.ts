/*
 * Describes models from two places: those fetched into the kit's state and those lying in the game
 * as files. Both ways parse the GLB's description with readGltf and list the nodes that show a
 * mesh, but only the project's way counts geometry and hashes the file. Neither writes anything.
 */
import { readFileSync, statSync } from 'node:fs';
import type { ToolArgs } from '../../engines';
import type { Kit } from '../kit-build';
import { KitError } from '../kit-error';
import { LIMITS } from '../model/limits';
import { sha256 } from '../stable-json';
import { onlyArgument, shownAsset } from './fetch-asset';
import { meshNodes, meshSizes, readGltf } from './glb';
import { request } from './request';

/**
 * readGltf starts on the description at byte 20, so a shorter file cannot hold one.
 */
const SMALLEST = 20;

/** What the catalog knows of an asset; of a fetched model also what its file is made of. */
export async function inspectAsset({ asset_id: id }: ToolArgs, kit: Kit): Promise<unknown> {
  const asset = kit.state.fetched.get(String(id ?? ''));
  // Until the asset is fetched there are no bytes to parse, so the catalog's own record is the
  // answer and carries no node list made here.
  if (!asset) return request(kit, 'info', { id: String(id ?? '') });
  if (!asset.filename.endsWith('.glb')) return shownAsset(asset);
  const gltf = readGltf(asset.data);
  return {
    ...shownAsset(asset),
    nodes: meshNodes(gltf).map(({ name, mesh, translation, scale }) => ({
      name,
      mesh,
      translation,
      scale,
    })),
    materials: gltf.materials.map(({ name }) => name),
    usage:
      'Blender node transforms/brushes use Z-up after import. Edit only named meshes and inspect the resulting previews.',
  };
}

/** A model that is in the game already. */
export function inspectProjectModel(args: ToolArgs, { sandbox }: Kit): unknown {
  const path = onlyArgument(args, 'path');
  if (typeof path !== 'string' || !path.endsWith('.glb')) {
    throw new KitError('Use an existing project GLB path.');
  }
  if (!sandbox) throw new KitError('No Godot project is selected.');
  const file = sandbox.resolve(path);
  const { size } = statSync(file);
  // Tested on the file's status, before its bytes are read into memory.
  if (size < SMALLEST || size > LIMITS.outputBytes) throw new KitError('Unsupported model size');
  const bytes = readFileSync(file);
  const gltf = readGltf(bytes);
  const sizes = meshSizes(gltf);
  const nodes = meshNodes(gltf).map(({ name, mesh }) => ({
    name,
    ...(sizes[mesh as number] ?? { vertices: 0, triangles: 0 }),
  }));
  // Adds per node, not per mesh: a mesh of 24 vertices shown by three nodes contributes 72.
  const total = (key: 'vertices' | 'triangles') => nodes.reduce((sum, node) => sum + node[key], 0);
  return {
    project_path: `res://${path.replace(/^res:\/\//, '')}`,
    sha256: sha256(bytes),
    bytes: size,
    nodes,
    vertices: total('vertices'),
    triangles: total('triangles'),
    changed: false,
    note: 'Existing project file inspected. This does not claim a new Blender render or establish its original license/provenance.',
  };
}
