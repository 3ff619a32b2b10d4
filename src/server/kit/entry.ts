/** One record of the catalog. */
export interface Entry {
  id: string;
  title: string;
  /** What it is found under; its own category comes first. */
  kinds: string[];
  /** More to find it by. */
  tags: string;
  format: 'glb' | 'jpg' | 'png' | 'md';
  /** What it takes in a game; of a model roughly. */
  bytes: number;
  license: string;
  source: string;
  /** A line on what it is. */
  status: string;
  /** How a game gets to use it. */
  usage: string;
  load(): Uint8Array | Promise<Uint8Array>;
}

export const MODEL_USAGE =
  'Fetch it into the game and instance the GLB as a PackedScene. It is in metres and stands on the floor.';
export const MATERIAL_USAGE =
  'Fetch it into the game and use it as the albedo of a material. It repeats without seams.';
