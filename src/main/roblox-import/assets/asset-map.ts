/** A mesh within a model. */
export interface ModelPiece {
  name: string;
  /** The ids of its mesh and its picture. */
  mesh: string;
  tex: string | null;
  size: number[];
  /** Its position and rotation. */
  cf: number[];
}

/** One of the player's own assets, as the imported game finds it. */
export interface AssetMapEntry {
  kind: 'mesh' | 'model' | 'image' | 'audio';
  key: string;
  file?: string;
  /** The asset that has the file, until that one is converted too. */
  ref?: string;
  size?: number[];
  centre?: number[];
  tex?: string | null;
  pieces?: ModelPiece[];
}

export type AssetMap = Record<string, AssetMapEntry>;

/** Gives each entry the file of the asset that it stands for. What leads nowhere goes. */
export function resolveRefs(assets: AssetMap): AssetMap {
  for (const entry of Object.values(assets)) {
    if (entry.ref === undefined) continue;
    const target = assets[entry.ref];
    if (target?.file) {
      entry.file = target.file;
      entry.size ??= target.size;
    }
    delete entry.ref;
  }
  for (const [id, entry] of Object.entries(assets)) {
    if (!entry.file && entry.kind !== 'model') delete assets[id];
  }
  for (const entry of Object.values(assets)) {
    if (entry.pieces) entry.pieces = entry.pieces.filter((piece) => assets[piece.mesh]);
  }
  return assets;
}
