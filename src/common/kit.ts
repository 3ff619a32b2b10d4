/** A model that Blender has just made, as the AI's run shows it. */
export interface KitPreview {
  /** Data addresses of the two views; null where there is no picture that the page can show. */
  front: string | null;
  back: string | null;
  /** What the model holds: objects, vertices, triangles. */
  geometry: Record<string, unknown>;
  quality: string;
}

/** What the page may ask the catalog of 3D models. */
export type CatalogRequest =
  | { action: 'search'; query: string; kind: string; offset: number }
  | { action: 'info' | 'read'; id: string };

/** What the check of the kit found out. */
export interface KitCheckReport {
  client_version: string;
  catalog_version: unknown;
  indexed_objects: unknown;
  asset_id: string;
  asset_sha256: string;
  asset_bytes: number;
  binary_import: true;
  /** False when there is no Godot, or no Blender, to try it with. */
  godot_runtime_import: boolean;
  blender_refinement: boolean;
  /** The folder that it was tried in. */
  project: string;
  owner_project_changed: false;
  paid_ai_calls: 0;
  previews?: { front: string; back: string };
  refined_geometry?: { objects: number; vertices: number; triangles: number };
}

/** `blender`: the player has one. */
export type KitStatus =
  | { ok: true; blender: boolean; report: KitCheckReport; text: string }
  | { ok: false; blender: boolean; text: string };
