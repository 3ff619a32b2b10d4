/*
 * Turns one call of the AI into a stored draft: it finds the description to start from, reads the
 * revision, merges the two, has the whole validated and puts the result into `drafts`. Refusals
 * are thrown on the way, before that single write. The spec of a model can be the start of a draft
 * too, but `models` is only read.
 */
import { randomUUID } from 'node:crypto';
import { isRecord } from '../../../common/record';
import type { ToolArgs } from '../../engines';
import type { KitState } from '../kit-build';
import { CallError, KitError } from '../kit-error';
import { estimate } from '../model/budget';
import type { KitMeshEdit, KitModelSpec } from '../model/description';
import { LIMITS } from '../model/limits';
import { validate } from '../model/validate';

const DRAFTS_MAX = 4;
const FIELDS = [
  'draft_id',
  'base_model_id',
  'name',
  'materials',
  'objects',
  'remove',
  'base_asset_id',
  'mesh_edits',
  'remove_mesh_edits',
];

/** What a revision may hold of another form than its draft gets. */
interface Named {
  name: string;
  [field: string]: unknown;
}

/** Begins a draft or revises one. A revision that is refused leaves the draft as it was. */
export function stage(
  args: ToolArgs,
  { drafts, models }: Pick<KitState, 'drafts' | 'models'>,
): object {
  if (!Object.keys(args).every((key) => FIELDS.includes(key))) {
    throw new CallError('Unsupported draft fields');
  }
  // Runs before anything is merged, so an unknown id or a full set of drafts is refused first.
  const old = oldDescription(args, { drafts, models });
  const given = readRevision(args);
  const base = args.base_asset_id ?? old?.base_asset_id;
  const edits = mergeEdits(old?.mesh_edits, given.edits, given.removedEdits);
  // The merged whole is checked, not the revision alone, since two valid halves can break a rule
  // together. With `??`, a null counts as not given and keeps the old value.
  const spec = validate({
    name: args.name ?? old?.name,
    materials: args.materials ?? old?.materials ?? [],
    objects: mergeParts(old?.objects, given.parts, given.removed),
    ...(base !== undefined && { base_asset_id: base, mesh_edits: edits }),
  });
  // A draft begun from a base model also gets a new id, so it never takes the place of the model.
  const id = args.draft_id === undefined ? randomUUID() : String(args.draft_id);
  // Nothing above writes to the map, and the merges build new arrays, so a throw up to here leaves
  // the stored spec alone.
  drafts.set(id, spec);
  return {
    draft_id: id,
    estimate: estimate(spec),
    limits: LIMITS,
    parts: spec.objects.map(({ name, section }) => ({ name, section })),
    project_changed: false,
    estimate_scope: spec.base_asset_id
      ? 'Added parts only; imported base geometry must be inspected and is checked after Blender evaluation.'
      : 'Declared parts; evaluated Blender geometry is checked before export.',
    mesh_edits: (spec.mesh_edits ?? []).map(({ name }) => name),
  };
}

function oldDescription(
  { draft_id: draft, base_model_id: model }: ToolArgs,
  { drafts, models }: Pick<KitState, 'drafts' | 'models'>,
): KitModelSpec | undefined {
  if (draft !== undefined && model !== undefined) {
    throw new CallError('Choose a draft or base model, not both');
  }
  // With neither id this looks for a model called "undefined" and normally finds none. The next
  // check lets that pass, as no id was given: the draft starts from nothing.
  const old = draft === undefined ? models.get(String(model))?.spec : drafts.get(String(draft));
  if (!old && (draft ?? model) !== undefined) {
    throw new KitError('Model/draft must belong to this authenticated build');
  }
  // Only a new draft counts against the limit; with four stored, a revision still goes through.
  if (draft === undefined && drafts.size >= DRAFTS_MAX) {
    throw new KitError('At most four drafts per build');
  }
  return old;
}

function readRevision({ objects, mesh_edits, remove, remove_mesh_edits }: ToolArgs) {
  // A list that is absent counts as empty, here and for the others below.
  const removed = texts(remove, 256, 'Invalid part removal list');
  const parts = objects ?? [];
  if (!Array.isArray(parts)) throw new CallError('objects must be an array');
  if (hasTwins(parts)) {
    throw new CallError(
      'Duplicate part names in one revision; use unique names. Previous draft preserved.',
    );
  }
  const edits = mesh_edits ?? [];
  if (!Array.isArray(edits) || !edits.every(isNamed)) {
    throw new CallError('Invalid named mesh edits');
  }
  const removedEdits = texts(remove_mesh_edits, 32, 'Invalid mesh edit removal list');
  return { parts, removed, edits, removedEdits };
}

/** A new edit changes only what it says of its mesh. */
function mergeEdits(old: KitMeshEdit[] = [], edits: Named[], removed: string[]): unknown[] {
  if (hasTwins(edits)) {
    throw new CallError('Duplicate mesh edit names; previous draft preserved.');
  }
  // The map is keyed by the trimmed name, while a removal has to give the name exactly. An edit
  // that is removed and given in the same call starts afresh.
  const merged = new Map<string, Named>(
    old.filter(({ name }) => !removed.includes(name)).map((edit) => [edit.name.trim(), edit]),
  );
  for (const edit of edits) {
    // Fields are merged one level deep: a position from before stays beside a new scale, but a new
    // scale replaces the old one whole.
    const known = merged.get(edit.name.trim());
    // The name as it was first given: blanks around it may stand in the model's file.
    merged.set(edit.name.trim(), { ...known, ...edit, name: known?.name ?? edit.name });
  }
  return [...merged.values()];
}

/** A new part takes the whole place of the one with its name. */
function mergeParts(
  old: KitModelSpec['objects'] = [],
  parts: unknown[],
  removed: string[],
): unknown[] {
  // A Map keeps the place of a key that is set again, so replacing wing in body, wing, tail leaves
  // the order as it was; new names go to the end. A part without a name is its own key, so two of
  // them do not fall together.
  const merged = new Map<unknown, unknown>(
    old.filter(({ name }) => !removed.includes(name)).map((part) => [part.name, part]),
  );
  // One without a name is refused when the whole is checked.
  for (const part of parts) merged.set(isNamed(part) ? part.name : part, part);
  return [...merged.values()];
}

function texts(value: unknown = [], max: number, refusal: string): string[] {
  const isText = (each: unknown) => typeof each === 'string';
  if (Array.isArray(value) && value.length <= max && value.every(isText)) return value;
  throw new CallError(refusal);
}

function isNamed(value: unknown): value is Named {
  return isRecord(value) && typeof value.name === 'string';
}

function hasTwins(values: unknown[]): boolean {
  // Names are compared without the blanks around them: "a" and "a " leave one entry in the set for
  // two names, which makes them twins. Values without a name are left out.
  const names = values.filter(isNamed).map(({ name }) => name.trim());
  return new Set(names).size < names.length;
}
