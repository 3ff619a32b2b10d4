import type { KitAsset } from '../kit-build';
import { KitError } from '../kit-error';
import type { KitMaterial, KitModelSpec } from '../model/description';

/** Where a catalog file that a model uses comes from. */
export interface Provenance {
  id: string;
  sha256: string;
  license: unknown;
  source: unknown;
}

export interface RenderRequest {
  /** The catalog files that it uses, by name. */
  files: Map<string, Buffer>;
  /** What the script in Blender reads: the description, and which file is which. */
  content: KitModelSpec & { base_file?: string; provenance: Provenance[] };
}

/** A material's pictures as the description names them, and as the script does. */
const MAPS = {
  asset_id: 'albedo',
  normal_asset_id: 'normal',
  roughness_asset_id: 'roughness_map',
  layer_asset_id: 'layer',
} as const;

export function requestFor(spec: KitModelSpec, fetched: Map<string, KitAsset>): RenderRequest {
  const files = new Map<string, Buffer>();
  const provenance: Provenance[] = [];
  const use = ({ id, sha256, license, source, filename, data }: KitAsset) => {
    files.set(filename, data);
    provenance.push({ id, sha256, license, source });
    return { file: filename, id, sha256 };
  };

  const { base_asset_id: base } = spec;
  const model = base === undefined ? undefined : fetched.get(base);
  if (base !== undefined && !model?.filename.endsWith('.glb')) {
    throw new KitError('Fetch and inspect a catalog GLB in this build before refining it.');
  }
  const baseFile = model && { base_file: use(model).file };
  const withMaps = (material: KitMaterial) => {
    const maps = Object.entries(MAPS).flatMap(([field, map]) => {
      const id = material[field as keyof typeof MAPS];
      return id === undefined ? [] : [[map, use(pictureOf(fetched.get(id), map))]];
    });
    const [red = 1, green = 1, blue = 1, alpha = 1] = material.color;
    const color = [...[red, green, blue].map(asLight), alpha];
    const emission = material.emission.map(asLight);
    return { ...material, color, emission, ...Object.fromEntries(maps) };
  };
  return {
    files,
    content: { ...spec, ...baseFile, materials: spec.materials.map(withMaps), provenance },
  };
}

/** A part of a colour, as every picture has it, in the measure of light that Blender reckons with. */
function asLight(part: number): number {
  return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
}

function pictureOf(asset: KitAsset | undefined, map: string): KitAsset {
  if (!asset) throw new KitError('Fetch every material ID in this build before rendering.');
  if (!/\.(?:jpg|png|webp)$/.test(asset.filename)) {
    throw new KitError('Material maps must be fetched images, not models or references.');
  }
  if (map === 'albedo' && !asset.material_supported) {
    throw new KitError('Choose a material_supported albedo image.');
  }
  return asset;
}
