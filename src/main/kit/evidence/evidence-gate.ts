import type { KitIntent } from '../../../common/kit-intent';
import { isRecord } from '../../../common/record';

/** What a Build has really got from the model kit so far. */
export interface KitProof extends KitIntent {
  searched: boolean;
  assets: { id: string; sha256: string; source: unknown }[];
  models: {
    id: string;
    sha256: string;
    blend: string;
    geometry: unknown;
    quality_status: string;
  }[];
  /** Where the game has them: `res://assets/kit/<sha256>.<ext>`. */
  imported: string[];
  /** A scene or script names an imported file, and one that is a model. */
  linked: boolean;
  linkedModels: boolean;
  /** The same refusal in a row, and what it looked like. */
  guardRepeats: number;
  guardRejection: string;
}

export interface KitEvidence {
  assets: KitProof['assets'];
  blender_outputs: KitProof['models'];
  project_assets: string[];
  referenced_in_game: boolean;
}

/** Tools that change the game. */
const GUARDED = new Set([
  'write_file',
  'edit_file',
  'delete_file',
  'make_dir',
  'execute_luau',
  'run_code',
  'run_script_in_play_mode',
]);

const NEEDS_ASSET =
  'This request explicitly needs KIT: search with find_kit_asset and fetch a returned asset ID before changing the game. If no suitable asset exists, report that; do not substitute plain shapes.';
const NEEDS_MODEL =
  'This request needs actual Blender output. Call render_kit_model, then import_kit_model before editing the game. Report an unavailable Blender tool instead of substituting a Godot primitive.';

/**
 * Holds the tools that change the game back until the kit's work that a request asks for has happened,
 * and a Build from calling itself done before its result is in the game.
 */
export class EvidenceGate {
  readonly proof: KitProof;
  /** The reply of the AI in which the last refusal fell. */
  private refusedIn: unknown;

  constructor(
    asked: KitIntent,
    private readonly history: unknown[],
    private readonly project: boolean,
  ) {
    this.proof = {
      ...asked,
      searched: false,
      assets: [],
      models: [],
      imported: [],
      linked: false,
      linkedModels: false,
      guardRepeats: 0,
      guardRejection: '',
    };
  }

  /** Why this tool may not run yet. */
  before(name: string): string | null {
    const refusal = GUARDED.has(name) ? this.missing() : null;
    if (refusal) this.count(refusal);
    return refusal;
  }

  /** The AI has read this refusal and tries again with nothing new in hand. */
  repeatBlocked(): boolean {
    return this.proof.guardRepeats >= 2;
  }

  /** What the finished Build still lacks. */
  completion(): string | null {
    const { required, blender, models, imported, linked, linkedModels } = this.proof;
    if (!required) return null;
    if (!this.hasAsset()) {
      return 'KIT request incomplete: no real catalog asset was retrieved in this build.';
    }
    if (blender && models.length === 0) {
      return 'KIT request incomplete: Blender did not produce a model in this build.';
    }
    if (!this.project) return null;
    if (blender && !linkedModels) {
      return 'The Blender model has not been imported and referenced by a game scene or script yet.';
    }
    if (imported.length === 0 || !linked) {
      return 'KIT files were retrieved, but this build has not connected them to the game scene yet.';
    }
    return null;
  }

  summary(): KitEvidence {
    const { assets, models, imported, linked } = this.proof;
    return {
      assets: [...assets],
      blender_outputs: [...models],
      project_assets: [...imported],
      referenced_in_game: linked,
    };
  }

  private missing(): string | null {
    const { required, blender, models, imported } = this.proof;
    if (!required) return null;
    if (!this.hasAsset()) return NEEDS_ASSET;
    const hasModel =
      models.length > 0 && (!this.project || imported.some((path) => path.endsWith('.glb')));
    return blender && !hasModel ? NEEDS_MODEL : null;
  }

  private hasAsset(): boolean {
    return this.proof.searched && this.proof.assets.length > 0;
  }

  /** Once for each reply: of several calls in one, the AI has read no answer yet. */
  private count(refusal: string): void {
    const { proof } = this;
    const { searched, assets, models, imported } = proof;
    const reply = this.history.findLast(
      (message) => isRecord(message) && message.role === 'assistant',
    );
    const signature = JSON.stringify([refusal, searched, assets, models, imported]);
    if (signature !== proof.guardRejection) proof.guardRepeats = 1;
    else if (!reply || reply !== this.refusedIn) proof.guardRepeats += 1;
    proof.guardRejection = signature;
    this.refusedIn = reply;
  }
}

/** `project`: a game folder is open, so what was fetched must also get there. */
export function proofFor(asked: KitIntent, history: unknown[] = [], project = true): EvidenceGate {
  return new EvidenceGate(asked, history, project);
}
