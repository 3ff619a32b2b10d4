import { CallError } from '../kit-error';
import {
  assetId,
  choice,
  described,
  type Field,
  index,
  integer,
  list,
  maybe,
  name,
  number,
  or,
  type ReadOf,
  record,
  vector,
} from './fields';
import { LIMITS } from './limits';

/*
 * The AI never writes a script for Blender: it describes a model in this form, in Blender's units with
 * Z up and Y as depth, and angles in degrees. `validate` reads it.
 */

const SECTIONS = ['body', 'armor', 'wings', 'detail', 'other'] as const;
const PRIMITIVES = ['sphere', 'cube', 'cylinder', 'cone', 'torus', 'tube', 'mesh'] as const;
const MAX_CORNERS = 16_384;

export const BAD_PART = 'Unknown primitive or material';
export const BAD_FACE = 'Invalid mesh face';
export const BAD_FACE_MATERIALS = 'One valid material index is required per custom face';
export const BAD_REPLACEMENT = 'Unknown replacement material';
const BAD_MODE = 'Unsupported section or UV mode';
const BAD_MESH = 'Custom mesh needs 3–16,384 vertices and 1–16,384 faces';

const position = vector(-50, 50);
const scale = vector(0.01, 20);
const rotation = vector(-360, 360);
const subdivision = integer(0, 2);
const point = vector(-20, 20);
const material = (refusal: string) => index(LIMITS.materials, refusal);

const TRANSFORM = {
  position: or(position, [0, 0, 0]),
  scale: or(scale, [1, 1, 1]),
  rotation: or(rotation, [0, 0, 0]),
};

const brush = record(
  {
    center: point,
    radius: number(0.01, 20),
    strength: number(-2, 2),
    direction: nonZero(vector(-1, 1)),
  },
  ['center', 'radius', 'strength', 'direction'],
);

export const MATERIAL = record(
  {
    name,
    color: or(vector(0, 1, 4), [1, 1, 1, 1]),
    roughness: or(number(0, 1), 0.65),
    metallic: or(number(0, 1), 0),
    emission: or(vector(0, 1), [0, 0, 0]),
    emission_strength: or(number(0, 5), 0),
    layer_mix: or(number(0, 1), 0.5),
    asset_id: maybe(
      described(assetId, 'Fetched KIT albedo ID; at least one used material requires it.'),
    ),
    normal_asset_id: maybe(assetId),
    roughness_asset_id: maybe(assetId),
    layer_asset_id: maybe(
      described(assetId, 'Fetched albedo overlay, baked into the exported texture.'),
    ),
  },
  ['name'],
);

/** What every part has, whatever its shape. */
export const PART_FIELDS = {
  name,
  section: or(choice(SECTIONS, BAD_MODE), 'other'),
  primitive: choice(PRIMITIVES, BAD_PART),
  material: material(BAD_PART),
  ...TRANSFORM,
  bevel: or(number(0, 0.15), 0),
  subdivision: or(subdivision, 0),
  uv: or(choice(['smart', 'planar'] as const, BAD_MODE), 'smart'),
  uv_scale: or(vector(0.01, 32, 2), [1, 1]),
  instances: or(
    described(
      list(record(TRANSFORM), [0, 127], 'Use at most 127 additional instances per part'),
      'Additional copies with absolute transforms; reuse a shaped feather, plate or ornament compactly.',
    ),
    [],
  ),
  sculpt: or(
    described(
      list(brush, [0, 16], 'Use at most 16 sculpt brushes per part'),
      'Smooth-falloff displacement brushes before subdivision.',
    ),
    [],
  ),
};

/** How finely a part is cut. What holds when they are left out goes by its shape. */
export const CUT_FIELDS = { segments: integer(8, 64), rings: integer(4, 48) };

export const TUBE_FIELDS = {
  points: list(point, [2, 64], 'Tube needs 2–64 points'),
  radius: or(number(0.005, 2), 0.08),
};

export const MESH_FIELDS = {
  vertices: list(point, [3, MAX_CORNERS], BAD_MESH),
  faces: list(list(index(MAX_CORNERS, BAD_FACE), [3, 4], BAD_FACE), [1, MAX_CORNERS], BAD_MESH),
  face_materials: maybe(list(material(BAD_FACE_MATERIALS), [0, MAX_CORNERS], BAD_FACE_MATERIALS)),
};

export const PART = record({ ...PART_FIELDS, ...CUT_FIELDS, ...TUBE_FIELDS, ...MESH_FIELDS }, [
  'name',
  'primitive',
  'material',
]);

export const EDIT = record(
  {
    name: meshName(),
    position: maybe(position),
    scale: maybe(scale),
    rotation: maybe(rotation),
    subdivision: maybe(subdivision),
    material: maybe(material(BAD_REPLACEMENT)),
    sculpt: maybe(list(brush, [0, 16], 'Use at most 16 brushes')),
  },
  ['name'],
);

export type KitMaterial = ReturnType<typeof MATERIAL.read>;
export type KitMeshEdit = ReturnType<typeof EDIT.read>;
export type KitPart = ReadOf<typeof PART_FIELDS & typeof CUT_FIELDS> &
  Partial<ReadOf<typeof TUBE_FIELDS & typeof MESH_FIELDS>>;

/** A description that was checked and has every default filled in. */
export interface KitModelSpec {
  name: string;
  materials: KitMaterial[];
  objects: KitPart[];
  /** The catalog model to refine, and what changes about its meshes. */
  base_asset_id?: string;
  mesh_edits?: KitMeshEdit[];
}

/** What the AI is told of a whole description; its properties also serve the drafts. */
export const DESCRIPTION_SCHEMA = {
  type: 'object',
  additionalProperties: false,
  required: ['name', 'materials', 'objects'],
  properties: {
    name: name.schema,
    materials: { type: 'array', minItems: 0, maxItems: LIMITS.materials, items: MATERIAL.schema },
    objects: { type: 'array', minItems: 0, maxItems: LIMITS.objects, items: PART.schema },
    base_asset_id: {
      ...assetId.schema,
      description:
        'Previously fetched catalog GLB to refine. Inspect its mesh names first. The source file stays unchanged.',
    },
    mesh_edits: { type: 'array', maxItems: 32, items: EDIT.schema },
  },
};

function nonZero(field: Field<number[]>): Field<number[]> {
  return {
    ...field,
    read(value) {
      const direction = field.read(value);
      if (direction.some((part) => part !== 0)) return direction;
      throw new CallError('Sculpt direction cannot be zero');
    },
  };
}

/** Not trimmed: it must be the name that stands in the file. */
function meshName(): Field<string> {
  return {
    schema: { type: 'string', maxLength: 120 },
    read(value) {
      if (typeof value === 'string' && value && value.length <= 120) return value;
      throw new CallError('Use an exact imported mesh name');
    },
  };
}
