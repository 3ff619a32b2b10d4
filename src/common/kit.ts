/** A model that Blender has just made, as the AI's run shows it. */
export interface KitPreview {
  /** Data addresses of the two views; null where there is no picture that the page can show. */
  front: string | null;
  back: string | null;
  /** What the model holds: objects, vertices, triangles. */
  geometry: Record<string, unknown>;
  quality: string;
}
