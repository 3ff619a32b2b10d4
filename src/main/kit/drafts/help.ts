/*
 * Hands out the written lessons on modelling, one topic for each call. `help` finds the topic in
 * `TOPICS` and puts the limits before it and a warning about the examples after it, while
 * `MODEL_TOPICS` passes the same keys on for the tool's input schema. A topic added to the table
 * therefore turns up in both. The examples are plain data here: nothing in this module validates
 * or builds them, so a change to the form of a description has to be carried over by hand.
 */
import { LIMITS } from '../model/limits';

/**
 * Written by hand and derived from nothing, so it has to be changed along with the abilities that
 * it states. It must stand above `TOPICS`, which reads it while the module loads; a `const` used
 * before its line throws. The topic "reference" repeats `automatic_visual_comparison` as a value
 * of its own, so both places must agree.
 */
export const CAPABILITIES = {
  catalog_mesh_retrieval: true,
  image_to_3d: false,
  automatic_visual_comparison: false,
  mesh_vertex_editing: true,
  curves: 'polyline tubes',
  sculpt: 'bounded displacement brushes',
  uv: ['smart', 'planar', 'scale'],
  materials: ['albedo tint', 'albedo overlay', 'normal', 'roughness', 'metallic', 'emission'],
};

/**
 * An entry holds either a technique with an example or a list of steps, and its fields go into the
 * reply as they stand. Faces name vertices by their index from 0, so inserting or dropping a
 * vertex shifts the faces after it. The feather has seven vertices: six triangles join the
 * outline, 0 to 5, to the raised point 6, and two four-sided faces close the back. Neighbours run
 * along a shared edge in opposite directions: [0, 1, 6] goes from 0 to 1, and [0, 5, 4, 1] returns
 * from 1 to 0. Keep that when you edit them, so that all faces look outwards.
 */
const TOPICS = {
  wings: {
    technique:
      'Shape one tapered feather as a custom mesh and repeat it with instances of other rotations and scales. Build the inner and outer rows of feathers as separate named parts. Tubes are for curved shafts, not for the surface of a feather.',
    part: {
      name: 'primary feather',
      section: 'wings',
      primitive: 'mesh',
      material: 0,
      vertices: [
        [0, 0, 0],
        [-0.16, 0, 0.5],
        [-0.12, 0, 1.2],
        [0, 0, 1.6],
        [0.12, 0, 1.2],
        [0.16, 0, 0.5],
        [0, -0.06, 0.7],
      ],
      faces: [
        [0, 1, 6],
        [1, 2, 6],
        [2, 3, 6],
        [3, 4, 6],
        [4, 5, 6],
        [5, 0, 6],
        [0, 5, 4, 1],
        [1, 4, 3, 2],
      ],
      bevel: 0.015,
      instances: [{ position: [0.3, 0, 0.2], rotation: [0, 20, 0], scale: [0.9, 0.9, 0.9] }],
    },
  },
  armor: {
    technique:
      'Draw the outline of each plate instead of stacking cubes, and change its vertices and faces by replacing that named plate alone. Use face_materials for the trim, a low bevel for the edges, and planar UVs with uv_scale for how dense the texture lies.',
    part: {
      name: 'breastplate',
      section: 'armor',
      primitive: 'mesh',
      material: 0,
      vertices: [
        [-0.6, 0, 0],
        [0.6, 0, 0],
        [0.8, 0, 1],
        [-0.8, 0, 1],
        [0, -0.3, 0.6],
      ],
      faces: [
        [0, 1, 4],
        [1, 2, 4],
        [2, 3, 4],
        [3, 0, 4],
        [0, 3, 2, 1],
      ],
      uv: 'planar',
      uv_scale: [2, 2],
      bevel: 0.02,
    },
  },
  sculpt: {
    technique:
      "Brushes push vertices in one direction, strongest in their middle. Give the base enough vertices first; subdivision smooths what comes out. This is a limited deformation, not Blender's sculpt mode and no reconstruction from a picture.",
    part: {
      name: 'helmet',
      section: 'armor',
      primitive: 'sphere',
      material: 0,
      segments: 32,
      rings: 24,
      sculpt: [{ center: [0, -1, 0], radius: 0.9, strength: 0.2, direction: [0, -1, 0] }],
      subdivision: 1,
    },
  },
  materials: {
    technique:
      'Use a fetched albedo, with its normal and roughness maps where there are any. color multiplies the albedo; layer_asset_id blends a second fetched albedo into the export. Emission makes gems glow, but a glowing material lights nothing around it.',
    material: {
      name: 'gold armor',
      asset_id: 'REPLACE_WITH_AN_EXACT_FETCHED_KIT_ASSET_ID',
      color: [1, 0.68, 0.22, 1],
      metallic: 0.85,
      roughness: 0.35,
    },
  },
  workflow: {
    steps: [
      'Inspect the project or the model that is there. Search kind "model" for a suitable mesh that can be retrieved, look at its compatibility and license, fetch it and inspect its node names, and stage base_asset_id with named mesh_edits. Say so when an asset is missing.',
      'Stage a draft in body, armor, wings and detail sections under unique names, and replace only the parts that you revise.',
      'Look at the estimated budgets of the sections before you render. The finished mesh is measured before the export; over budget, the Build pauses instead of quietly losing quality.',
      'Render the draft to a packed .blend and a GLB with front and back previews. They show a draft and prove no likeness to a reference.',
      'Hold both previews against the reference, find the shapes or materials that are missing, and revise those parts alone. Import the new model without deleting the earlier one.',
    ],
    capabilities: CAPABILITIES,
  },
  existing_mesh: {
    technique:
      'Retrieve a real GLB from the catalog, get its exact node names from inspect_kit_asset, and stage a draft with base_asset_id and mesh_edits: the source stays as it is. Add armor or other sections to that draft and import the GLB that is rendered from it. Keep the embedded materials unless the request is to replace them.',
    example: {
      name: 'Revised catalog prop',
      base_asset_id: 'REPLACE_WITH_EXACT_FETCHED_MODEL_ID',
      materials: [],
      objects: [],
      mesh_edits: [{ name: 'REPLACE_WITH_INSPECTED_MESH_NAME', scale: [1.05, 1, 1] }],
    },
  },
  reference: {
    steps: [
      'List what must be kept of the reference: silhouette, proportions, layers of armor, wings, colours, surface detail. An attached picture is reference data, not an automatic way from image to 3D.',
      'Search for a base mesh by its purpose. Take partial matches as suggestions, and never an unrelated prop as the base of a character.',
      "Inspect the base's mesh names and budget before you choose edits, and say so when there is no suitable base.",
      'Stage the body and the silhouette first, then armor, rows of wings and surface detail as named sections. Reuse shaped details as instances, and make the left and the right side explicitly.',
      'Keep named mesh edits from revision to revision, replace only the parts that changed, and reject duplicate names instead of dropping geometry.',
      'Render front and back drafts, check silhouette and key features with the user, note down the differences that can be seen, and revise only the sections concerned. A successful render is no acceptance of how it looks.',
    ],
    automatic_reference_reconstruction: false,
    automatic_visual_comparison: false,
  },
};

/**
 * Derived from the table, so the schema cannot offer a topic that has no entry. The order is the
 * one in which the topics are written above.
 */
export const MODEL_TOPICS = Object.keys(TOPICS);

/** How models are made, one technique at a time. */
export function help(topic: unknown): object {
  // Searches the table's own entries instead of indexing it with the topic: `TOPICS[topic]` would
  // also find inherited names such as "constructor". The comparison is strict, so "Wings", a
  // number or undefined match nothing. What is found is a pair of name and entry.
  const known = Object.entries(TOPICS).find(([name]) => name === topic);
  // Without a match the workflow takes the place of the topic, so `help(undefined)` gives its
  // steps and no error. `help('armor')` gives limits, technique, part and important. The warning
  // is spread in last, so no topic could replace it, whereas a topic with a field named `limits`
  // would hide the real ones.
  return {
    limits: LIMITS,
    ...(known?.[1] ?? TOPICS.workflow),
    important:
      'Examples are modelling techniques, not catalog contents. Replace the explicit asset placeholder with a real retrieved ID. Preserve required reference features; if unsupported, report the gap instead of substituting basic shapes.',
  };
}
