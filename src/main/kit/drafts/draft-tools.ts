/*
 * Defines the tools through which the AI builds a model step by step, each pairing a descriptor
 * that it reads with a call that does the work. The draft tools meet in the build's state: staging
 * stores a spec in `state.drafts` under a draft_id, and rendering and inspecting look that id up
 * again. A draft must therefore be staged before it can be rendered. Inspection also reads
 * `state.models`, which nothing here fills.
 */
import type { ToolArgs } from '../../engines';
import { renderModel } from '../blender/render-model';
import { onlyArgument } from '../catalog/fetch-asset';
import { input, type Kit, type KitTool } from '../kit-build';
import { KitError } from '../kit-error';
import { estimate } from '../model/budget';
import { DESCRIPTION_SCHEMA } from '../model/description';
import { LIMITS } from '../model/limits';
import { CAPABILITIES, help, MODEL_TOPICS } from './help';
import { stage } from './stage';

const text = { type: 'string' };
/**
 * Taken from the schema of a whole description, so that staging offers the same form for these
 * fields and a change there reaches both.
 */
const { name, materials, objects, base_asset_id, mesh_edits } = DESCRIPTION_SCHEMA.properties;

export const MODEL_HELP: KitTool = {
  descriptor: {
    name: 'kit_model_help',
    description:
      'Read actual modeling capabilities, budgets, section workflow and worked examples. Includes refinement of catalog meshes. Automatic image-to-3D and automatic visual comparison are not connected.',
    inputSchema: input({ topic: { type: 'string', enum: MODEL_TOPICS } }),
  },
  // The topic goes on unchecked, because `help` takes any value and answers an unknown or absent
  // one with the workflow.
  call: ({ topic }) => help(topic),
};

/** A detailed model is made in steps: staged in sections, rendered, looked at, revised. */
export const DRAFT_TOOLS: KitTool[] = [
  {
    descriptor: {
      name: 'stage_kit_model',
      description:
        'Build or revise a model in small named sections without launching Blender. New draft: provide name, materials, objects (or base_model_id from this build). Existing draft: provide draft_id and upsert changed objects by name; omitted parts stay intact. Mesh edits merge by exact name, preserving other edits; remove_mesh_edits explicitly removes one. Duplicate names are rejected. Can replace materials or explicitly remove named parts. Use body, armor, wings, detail sections. Returns budgets; no project files change.',
      inputSchema: input({
        draft_id: text,
        base_model_id: text,
        name,
        materials,
        objects,
        remove_mesh_edits: { type: 'array', maxItems: 32, items: { ...text, maxLength: 120 } },
        remove: { type: 'array', maxItems: LIMITS.objects, items: { ...text, maxLength: 60 } },
        base_asset_id,
        mesh_edits,
      }),
    },
    needs: ['blender'],
    call: (args, { state }) => stage(args, state),
  },
  {
    descriptor: {
      name: 'render_kit_draft',
      description:
        'Render a staged draft in Blender. Returns exact evaluated geometry and front/back previews. Identical successful drafts reuse their existing outputs. Does not replace any imported model.',
      inputSchema: input({ draft_id: text }, ['draft_id']),
    },
    needs: ['blender'],
    call(args, kit) {
      // The map's keys are strings, so the id is made one before the lookup. An id that no draft
      // has ends in the refusal below, before Blender is started.
      const draft = kit.state.drafts.get(String(onlyArgument(args, 'draft_id')));
      if (!draft) throw new KitError('Use a draft_id from this build');
      return renderModel(draft, kit);
    },
  },
  {
    descriptor: {
      name: 'inspect_kit_model',
      description:
        'Inspect current-build model/draft parts, geometry and explicit limits before revisions. With no ID, lists current drafts and model IDs. Previews need human comparison; visual fidelity is not automatically verified.',
      inputSchema: input({ model_id: text, draft_id: text }),
    },
    needs: ['blender'],
    call: inspectModel,
  },
];

/**
 * Answers in one of three forms. A draft_id comes first and wins if a model_id is given too, then
 * the model_id, and without either comes a list of what the build holds.
 */
function inspectModel({ draft_id, model_id }: ToolArgs, { state }: Kit): object {
  const { drafts, models } = state;
  if (draft_id !== undefined) {
    const draft = drafts.get(String(draft_id));
    if (!draft) throw new KitError('Unknown current-build draft');
    // The parts go out whole, with vertices and all, because a staged part replaces the old one
    // entirely: whoever revises it must send back the fields that should stay.
    return { draft_id, estimate: estimate(draft), limits: LIMITS, parts: draft.objects };
  }
  if (model_id !== undefined) {
    const model = models.get(String(model_id));
    if (!model) throw new KitError('Unknown current-build model');
    // Cut down to three fields, unlike the parts of a draft. `name` is the part's own here and
    // hides the piece of schema at the top.
    const parts = model.spec.objects.map(({ name, section, primitive }) => ({
      name,
      section,
      primitive,
    }));
    // `parts` stands after the spread, so it would win over a field of that name in the result.
    return { ...model.result, parts };
  }
  // An empty build is no error: both lists are then empty, and the limits and capabilities still
  // tell the AI what it can begin with.
  return {
    drafts: [...drafts.keys()],
    models: [...models.values()].map(({ result }) => ({
      model_id: result.model_id,
      geometry: result.geometry,
    })),
    limits: LIMITS,
    capabilities: CAPABILITIES,
  };
}
