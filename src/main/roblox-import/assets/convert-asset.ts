import { link, mkdir, readFile, rm } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { writeWhole } from '../../whole-file';
import { meshToObj } from '../mesh';
import { type PlaceTree, type PlaceValue, readModel } from '../place';
import type { AssetMapEntry, ModelPiece } from './asset-map';
import { isMesh, isRbxBinary, isRbxXml, sniffAudio, sniffImage } from './file-kinds';

interface ConvertOptions {
  /** Only for the text about a file that nobody knows. */
  kind: string;
  id: string;
  /** The asset as it was downloaded. */
  file: string;
  /** The game's folder. */
  dir: string;
  name: string;
}

export type ConversionResult =
  | {
      entry: AssetMapEntry;
      /** Assets that this one needs. */
      more?: string[];
      info?: { vertices: number; faces: number };
      error?: undefined;
    }
  | { error: string; entry?: undefined };

/** Turns a download into the file that the game reads. Fails where the asset itself is damaged. */
export async function convertAsset(options: ConvertOptions): Promise<ConversionResult> {
  const { kind, id, file, dir, name } = options;
  const bytes = await readFile(file);
  if (isMesh(bytes)) {
    const { text, vertices, faces, size, centre } = await meshToObj(bytes);
    const target = join(dir, 'rbxassets', 'obj', `${id}.obj`);
    writeWhole(target, text);
    const entry = { kind: 'mesh' as const, key: name || `mesh_${id}`, file: target, size, centre };
    return { entry, info: { vertices, faces } };
  }
  if (isRbxBinary(bytes)) return convertModel(bytes);
  if (isRbxXml(bytes)) return convertDecal(bytes.toString('utf8'), name || id);

  const picture = sniffImage(bytes);
  const sound = picture ? undefined : sniffAudio(bytes);
  if (!picture && !sound) return { error: `${kind} file type not recognised` };
  const target = picture
    ? join(dir, 'rbxassets', 'img', `${id}.${picture}`)
    : join(dir, 'rbxassets', 'audio', `${id}.${sound}`);
  await mkdir(dirname(target), { recursive: true });
  await rm(target, { force: true });
  // A second name for the same bytes, where the disk knows such a thing.
  await link(file, target).catch(() => writeWhole(target, bytes));
  return { entry: { kind: picture ? 'image' : 'audio', key: name || id, file: target } };
}

function convertModel(bytes: Uint8Array): ConversionResult {
  const { rootName, pieces } = modelPieces(bytes);
  const [first] = pieces;
  if (!first) return { error: 'model without MeshParts (not used by LoadAsset yet)' };
  const needed = pieces.flatMap(({ mesh, tex }) => (tex === null ? [mesh] : [mesh, tex]));
  const more = [...new Set(needed)];
  if (pieces.length > 1) {
    return { entry: { kind: 'model', key: rootName, size: [1, 1, 1], pieces }, more };
  }
  const key = `${first.name}.${rootName}`.replaceAll(' ', '_');
  const { mesh, size, tex } = first;
  return { entry: { kind: 'mesh', key, ref: mesh, size, centre: [0, 0, 0], tex }, more };
}

/** A decal only names its picture. */
function convertDecal(text: string, key: string): ConversionResult {
  const url = text.match(/<Content name="Texture">\s*<url>([^<]*)<\/url>/)?.[1];
  const ref = numId(url ?? '');
  if (ref === null) {
    return { error: 'XML model files are not read yet: save the model as binary (.rbxm)' };
  }
  return { entry: { kind: 'image', key, ref }, more: [ref] };
}

export function modelPieces(bytes: Uint8Array): {
  rootName: string;
  pieces: ModelPiece[];
  tree: PlaceTree;
} {
  const tree = readModel(bytes);
  const pieces = tree.tree.flatMap(({ c, n, props }): ModelPiece[] => {
    const mesh = c === 'MeshPart' ? numId(props.MeshId) : null;
    if (mesh === null) return [];
    const size = numbers(props.Size) ?? [1, 1, 1];
    const cf = numbers(props.CFrame) ?? [0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 1];
    return [{ name: n, mesh, size, cf, tex: numId(props.TextureID) }];
  });
  return { rootName: tree.tree[0]?.n ?? 'Model', pieces, tree };
}

/** The number at the end of an asset's address. */
export function numId(text: PlaceValue | undefined): string | null {
  const last = typeof text === 'string' ? text.match(/(\d+)\D*$/)?.[1] : undefined;
  return last && last.length >= 3 ? last.slice(-20) : null;
}

function numbers(value: PlaceValue | undefined): number[] | undefined {
  return typeof value === 'object' && value && Array.isArray(value.v) ? value.v : undefined;
}
