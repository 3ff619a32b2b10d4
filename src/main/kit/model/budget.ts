/*
 * Estimates the size of a model from its declared parts and holds it against the limits.
 * estimate() multiplies the mesh size of a part by its copies and adds it to the total and to its
 * section; isOverBudget() judges such counts, and budgetError() turns them into a failure that
 * pauses the Build.
 */
import { CallError } from '../kit-error';
import type { KitModelSpec, KitPart } from './description';
import { LIMITS } from './limits';

export interface GeometryCounts {
  objects: number;
  vertices: number;
  triangles: number;
}

interface GeometryEstimate extends GeometryCounts {
  /** By the name of the section, in the order in which they first appear. */
  sections: Record<string, GeometryCounts>;
  measurement: string;
}

/** What the declared parts hold. Only Blender can tell what subdivision and bevels make of them. */
export function estimate({ objects: parts }: KitModelSpec): GeometryEstimate {
  const total = { objects: 0, vertices: 0, triangles: 0 };
  const sections: Record<string, GeometryCounts> = {};
  for (const part of parts) {
    // The part itself counts as well: three instances make four objects.
    const copies = 1 + part.instances.length;
    const [vertices, triangles] = meshSize(part);
    sections[part.section] ??= { objects: 0, vertices: 0, triangles: 0 };
    // Both are raised together, so the sections add up to the total.
    for (const counts of [total, sections[part.section]!]) {
      counts.objects += copies;
      counts.vertices += copies * vertices;
      counts.triangles += copies * triangles;
    }
  }
  return {
    ...total,
    sections,
    measurement:
      'Base topology estimate; subdivision/bevel are checked on evaluated Blender geometry before export. Not a visual-fidelity score.',
  };
}

export function isOverBudget({ objects, vertices, triangles }: GeometryCounts): boolean {
  // Counts that equal a limit are still allowed.
  return objects > LIMITS.objects || vertices > LIMITS.vertices || triangles > LIMITS.triangles;
}

/** `phase` names the geometry that was counted. */
export function budgetError(counts: GeometryCounts, phase = 'base mesh'): CallError {
  const { objects, vertices, triangles } = counts;
  return new CallError(
    `Model geometry budget exceeded (${phase}): ${objects} objects / ${LIMITS.objects}, ${vertices} vertices / ${LIMITS.vertices}, ${triangles} triangles / ${LIMITS.triangles}. Preserve the last model. Do not retry unchanged or simplify the reference without the user agreeing.`,
    { code: 'model_geometry_budget', stopBuild: true, counts, limits: LIMITS },
  );
}

/** Vertices and triangles of one copy. */
function meshSize(part: KitPart): [number, number] {
  const { segments, rings, points = [], vertices = [], faces = [] } = part;
  switch (part.primitive) {
    case 'cube':
      return [8, 12];
    case 'sphere':
      // Two poles and rings - 1 circles between them: 8 segments and 4 rings give 26 vertices and
      // 48 triangles.
      return [segments * (rings - 1) + 2, 2 * segments * (rings - 1)];
    case 'cylinder':
      // With 8 segments the side has 16 triangles and the two caps 6 each, 28 together.
      return [2 * segments, 4 * segments - 4];
    case 'cone':
      return [segments + 1, 2 * segments - 2];
    case 'torus':
      return [segments * rings, 2 * segments * rings];
    case 'tube':
      // Each point carries a circle of 16 vertices. Three points give 48 vertices, and 64 side
      // triangles plus 28 for the two ends make 92.
      return [16 * points.length, 32 * points.length - 4];
    case 'mesh':
      // A face of n corners splits into n - 2 triangles, so a quad counts as two.
      return [vertices.length, faces.reduce((sum, face) => sum + face.length - 2, 0)];
  }
}
