/** What one model may hold. The AI sees these too. */
export const LIMITS = Object.freeze({
  objects: 256,
  materials: 16,
  vertices: 100_000,
  triangles: 200_000,
  descriptionBytes: 750_000,
  outputBytes: 15 * 1024 * 1024,
});
