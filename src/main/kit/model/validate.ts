import { CallError } from '../kit-error';
import { budgetError, estimate, isOverBudget } from './budget';
import {
  BAD_FACE,
  BAD_FACE_MATERIALS,
  BAD_PART,
  BAD_REPLACEMENT,
  CUT_FIELDS,
  DESCRIPTION_SCHEMA,
  EDIT,
  type KitMaterial,
  type KitMeshEdit,
  type KitModelSpec,
  type KitPart,
  MATERIAL,
  MESH_FIELDS,
  PART,
  PART_FIELDS,
  TUBE_FIELDS,
} from './description';
import { assetId, name, onlyFields, or, type ReadOf, readFields } from './fields';
import { LIMITS } from './limits';

/** Checks a description and fills in what it leaves out. Checking the answer again changes nothing. */
export function validate(description: unknown): KitModelSpec {
  const given = onlyFields(description, DESCRIPTION_SCHEMA.properties);
  if (Buffer.byteLength(JSON.stringify(given)) > LIMITS.descriptionBytes) {
    throw new CallError('Model description exceeds 750,000 bytes; stage smaller sections.');
  }
  const { base_asset_id: base, mesh_edits: edits } = given;
  const least = base === undefined ? 1 : 0;
  if (
    !isList(given.materials, least, LIMITS.materials) ||
    !isList(given.objects, least, LIMITS.objects)
  ) {
    throw new CallError(
      'Use up to 16 materials and 256 parts; an empty draft needs a fetched base_asset_id',
    );
  }

  const materials = given.materials.map(MATERIAL.read);
  const objects = given.objects.map((part) => readPart(part, materials.length));
  if (new Set(objects.map((part) => part.name)).size < objects.length) {
    throw new CallError('Each part needs a unique name so edits replace the correct part');
  }
  if (base === undefined && !objects.some((part) => usesAlbedo(part, materials))) {
    throw new CallError('Apply a fetched KIT albedo to at least one model object');
  }
  const spec: KitModelSpec = { name: name.read(given.name), materials, objects };
  if (base !== undefined) {
    spec.base_asset_id = assetId.read(base);
    spec.mesh_edits = readEdits(edits, materials.length);
  } else if (edits !== undefined && !isList(edits, 0, 0)) {
    throw new CallError('Mesh edits need a fetched base asset');
  }
  const counts = estimate(spec);
  if (isOverBudget(counts)) throw budgetError(counts);
  return spec;
}

function readPart(value: unknown, materials: number): KitPart {
  const given = onlyFields(value, PART.schema.properties!);
  const primitive = PART_FIELDS.primitive.read(given.primitive);
  refuseUnless(PART_FIELDS.material.read(given.material) < materials, BAD_PART);
  const cut = {
    segments: or(CUT_FIELDS.segments, primitive === 'sphere' ? 32 : 48),
    rings: or(CUT_FIELDS.rings, primitive === 'torus' ? 16 : 24),
  };
  return {
    ...readFields({ ...PART_FIELDS, ...cut }, given),
    ...(primitive === 'tube' && readFields(TUBE_FIELDS, given)),
    ...(primitive === 'mesh' && readMesh(given, materials)),
  };
}

function readMesh(given: Record<string, unknown>, materials: number): ReadOf<typeof MESH_FIELDS> {
  const mesh = readFields(MESH_FIELDS, given);
  const { vertices, faces, face_materials: ofFaces } = mesh;
  for (const face of faces) {
    refuseUnless(new Set(face).size === face.length && exist(face, vertices.length), BAD_FACE);
  }
  if (ofFaces) {
    const fits = ofFaces.length === faces.length && exist(ofFaces, materials);
    refuseUnless(fits, BAD_FACE_MATERIALS);
  }
  return mesh;
}

function readEdits(edits: unknown = [], materials: number): KitMeshEdit[] {
  if (!isList(edits, 0, 32)) throw new CallError('Use at most 32 named mesh edits');
  return edits.map((value) => {
    const edit = EDIT.read(value);
    const { material } = edit;
    refuseUnless(material === undefined || material < materials, BAD_REPLACEMENT);
    return edit;
  });
}

function usesAlbedo(part: KitPart, materials: KitMaterial[]): boolean {
  return [part.material, ...(part.face_materials ?? [])].some((at) => materials[at]!.asset_id);
}

function isList(value: unknown, min: number, max: number): value is unknown[] {
  return Array.isArray(value) && value.length >= min && value.length <= max;
}

function exist(places: number[], count: number): boolean {
  return places.every((place) => place < count);
}

function refuseUnless(right: boolean, refusal: string): void {
  if (!right) throw new CallError(refusal);
}
