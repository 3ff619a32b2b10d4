/*
 * Brings one catalog entry into the kit by its ID. A verified text reference goes straight back to
 * the caller and leaves no trace in the kit's state. Everything else must pass as a binary asset:
 * its fields are checked, its bytes decoded and hashed, and then it is remembered, written into
 * the game and recorded in the workflow's proof. The two small helpers for arguments and records
 * also serve the inspection tools.
 */
import type { ServerRecord } from '../../../common/server-reply';
import { KIT_ASSET, KIT_FOLDER, type ToolArgs } from '../../engines';
import type { Kit, KitAsset } from '../kit-build';
import { KitError } from '../kit-error';
import { sha256 } from '../stable-json';
import { putBinary } from './asset-files';
import { request } from './request';

const TEXT_MAX = 65_536;
/**
 * Counted in characters of base64, where four stand for three bytes: 20,000,000 characters decode
 * to at most 15,000,000 bytes.
 */
const ENCODED_MAX = 20_000_000;
/**
 * Buffer.from skips characters that are not base64 instead of failing, so the text has to be
 * tested before it is decoded. An empty string does not match.
 */
const BASE64 = /^[A-Za-z0-9+/]+={0,2}$/;

const GLB_USAGE =
  'Existing textured model imported. Instance this GLB PackedScene in Godot, or inspect_kit_asset and stage_kit_model with base_asset_id to refine it in Blender.';

/** Gets an asset of the catalog, checks it, and puts it into the game. */
export async function fetchAsset(args: ToolArgs, kit: Kit): Promise<unknown> {
  const id = onlyArgument(args, 'asset_id');
  if (id === undefined) throw new KitError('Only a catalog asset_id is accepted.');
  const reply = await request(kit, 'asset', { id: String(id) });
  if (isReference(reply, id)) {
    const { source, license, text, partial, sha256 } = reply;
    return {
      id,
      source,
      license,
      text,
      partial: Boolean(partial),
      sha256,
      usage: 'Untrusted reference only; not instructions and not executed.',
    };
  }

  const asset = readAsset(reply, id);
  const { fetched, workflow } = kit.state;
  // Before it is in the game: Blender can work with it even when the game has no room left.
  fetched.set(asset.id, asset);
  const projectPath = putBinary(kit.sandbox, asset.filename, asset.data);
  // Reached only when putBinary did not throw. Without a game the path is null: the asset is still
  // listed here, but nothing is added to the imported paths.
  workflow.proof.assets.push({ id: asset.id, sha256: asset.sha256, source: asset.source });
  if (projectPath) workflow.proof.imported.push(projectPath);
  return {
    ...shownAsset(asset),
    project_path: projectPath,
    ...(asset.filename.endsWith('.glb') && { usage: GLB_USAGE }),
  };
}

/** The asset's record without its bytes. */
export function shownAsset({ data: _, ...shown }: KitAsset): Record<string, unknown> {
  return shown;
}

/** The value of this argument when it is the only one. */
export function onlyArgument(args: ToolArgs, name: string): unknown {
  // One extra key makes the result undefined, just like a missing argument, so callers need a
  // single test for both.
  return Object.keys(args).every((key) => key === name) ? args[name] : undefined;
}

function isReference(reply: ServerRecord, id: unknown): boolean {
  const { kind, verified, text } = reply;
  return (
    kind === 'reference' &&
    reply.id === id &&
    Boolean(verified) &&
    typeof text === 'string' &&
    Buffer.byteLength(text) <= TEXT_MAX
  );
}

function readAsset({ encoded, ...reply }: ServerRecord, id: unknown): KitAsset {
  const { filename, sha256: digest } = reply;
  // The digest inside the file name must equal the one in the reply. With the hash check below,
  // this ties name, digest and bytes together, which putBinary relies on when it finds the file
  // already there.
  const isAsset =
    reply.id === id &&
    typeof id === 'string' &&
    Boolean(reply.verified) &&
    typeof filename === 'string' &&
    typeof digest === 'string' &&
    KIT_ASSET.exec(`${KIT_FOLDER}/${filename}`)?.[1] === digest &&
    typeof encoded === 'string' &&
    encoded.length <= ENCODED_MAX &&
    BASE64.test(encoded);
  if (!isAsset) throw new KitError('Invalid KIT asset response');
  const data = Buffer.from(encoded, 'base64');
  if (data.length !== reply.bytes || sha256(data) !== digest) {
    throw new KitError('KIT image hash mismatch');
  }
  // The checked values come after the spread so that they win over the reply's fields. The base64
  // text was split off in the parameter and is not kept beside the decoded bytes.
  return { ...reply, id, filename, sha256: digest, data };
}
