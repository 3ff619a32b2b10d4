import type { ServerCall } from '../app';
import type { FileSandbox, JsonSchema, ToolArgs, ToolDescriptor, ToolResult } from '../engines';
import type { Provenance } from './blender/render-request';
import { type EvidenceGate, type KitEvidence, proofFor } from './evidence/evidence-gate';
import type { GeometryCounts } from './model/budget';
import type { KitModelSpec } from './model/description';
import { sha256 } from './stable-json';

/** The conversation that the kit's state of a Build belongs to. */
interface KitOwner {
  messages: unknown[];
}

export interface KitOptions {
  api: ServerCall;
  token: string | null;
  /** The open game's folder; without one nothing is brought into a game. */
  sandbox: FileSandbox | null;
  /** The player's own Blender; without one its tools are not offered. */
  blenderExe: string | null;
  /** Where Blender's models are made. */
  outputRoot: string;
  /** Builds of one owner share their state; without one the connection has its own. */
  stateOwner?: KitOwner;
  onEvidence?(evidence: KitEvidence): void;
  onPreview?(model: KitModelResult): void | Promise<void>;
}

/** A picture or model of the catalog, as the server answered it, with its bytes. */
export interface KitAsset {
  id: string;
  sha256: string;
  /** `<sha256>.<ext>` */
  filename: string;
  license?: unknown;
  source?: unknown;
  /** The picture may serve as an albedo. */
  material_supported?: unknown;
  [field: string]: unknown;
  data: Buffer;
}

interface GeometryReport {
  evaluated: GeometryCounts & Record<string, unknown>;
  limits: GeometryCounts;
  reference_fidelity_verified: false;
}

/** What Blender made of a description. All paths are absolute. */
export interface KitModelResult {
  model_id: string;
  blend: string;
  preview: string;
  glb: string;
  previews: { front: string; back: string };
  sha256: string;
  bytes: number;
  assets: Provenance[];
  geometry: GeometryReport;
  quality_status: string;
  /** Answered from an earlier render of the same description. */
  reused?: true;
}

interface KitModel {
  result: KitModelResult;
  bytes: Buffer;
  spec: KitModelSpec;
}

/** What one Build has gathered. A continued Build goes on with it, every other begins anew. */
export interface KitState {
  readonly scope: string;
  readonly history: unknown[] | undefined;
  readonly fetched: Map<string, KitAsset>;
  readonly models: Map<string, KitModel>;
  readonly drafts: Map<string, KitModelSpec>;
  /** The id of the model that was made of a description, by that description's digest. */
  readonly renders: Map<string, string>;
  /** Calls that can only fail again. */
  readonly failures: Map<string, ToolResult>;
  workflow: EvidenceGate;
  /** What `onEvidence` was told last. */
  told: KitEvidence;
  started: boolean;
}

/** What a tool of the kit works with. */
export interface Kit extends KitOptions {
  state: KitState;
}

export interface KitTool {
  descriptor: ToolDescriptor;
  /** It is offered only with these. */
  needs?: ('blender' | 'project')[];
  /** The progress line while it runs. */
  status?: string;
  /** The answer for the AI; raises a `KitError` when there is none. */
  call(args: ToolArgs, kit: Kit): unknown;
}

/** A tool's arguments: these and no others. */
export function input(properties: Record<string, JsonSchema>, required: string[] = []): JsonSchema {
  return { type: 'object', additionalProperties: false, properties, required };
}

const states = new WeakMap<KitOwner, KitState>();

/** Another account, folder, Blender or conversation begins with a new state. */
export function stateFor({ token, sandbox, blenderExe, stateOwner }: KitOptions): KitState {
  const scope = sha256([token, sandbox?.root, blenderExe].map((part) => part ?? '').join('\n'));
  const history = stateOwner?.messages;
  const known = stateOwner && states.get(stateOwner);
  if (known?.scope === scope && known.history === history) return known;
  const workflow = proofFor({ required: false, blender: false });
  const state: KitState = {
    scope,
    history,
    started: false,
    workflow,
    told: workflow.summary(),
    fetched: new Map(),
    models: new Map(),
    drafts: new Map(),
    renders: new Map(),
    failures: new Map(),
  };
  if (stateOwner) states.set(stateOwner, state);
  return state;
}
