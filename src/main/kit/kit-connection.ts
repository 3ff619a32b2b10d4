/*
 * Wraps the tool connection of a game so that the AI sees one list of tools, the game's and the
 * kit's. A call first meets the remembered failures, then the evidence gate, and then goes to the
 * kit's own tool or on to the base connection. What succeeds may change the proof, and a changed
 * summary is published. Errors raised on the way become tool results, so the AI can read them.
 * kitBegin must run before a Build's calls, since it sets what the gate demands.
 */
import { readFileSync } from 'node:fs';
import { sep } from 'node:path';
import { isDeepStrictEqual } from 'node:util';
import { cut } from '../../common/cut';
import { messageOf } from '../../common/message-of';
import { isRecord } from '../../common/record';
import { requestText } from '../ai';
import {
  shownPath,
  type ToolArgs,
  type ToolConnection,
  type ToolResult,
  textResult,
} from '../engines';
import { IMPORT_TOOL, RENDER_TOOL } from './blender/blender-tools';
import { askedOfKit, isAssetPath } from './catalog/asset-files';
import { CATALOG_TOOLS } from './catalog/catalog-tools';
import { DRAFT_TOOLS, MODEL_HELP } from './drafts/draft-tools';
import { proofFor } from './evidence/evidence-gate';
import { guidance } from './guidance';
import { type Kit, type KitOptions, type KitTool, stateFor } from './kit-build';
import { CallError, KitError } from './kit-error';
import { sha256, stableJson } from './stable-json';

/**
 * The order here is the order in which the AI is offered the tools.
 */
const TOOLS: KitTool[] = [...CATALOG_TOOLS, MODEL_HELP, RENDER_TOOL, ...DRAFT_TOOLS, IMPORT_TOOL];

/** Tools whose call with the same arguments on the same draft can only fail again. */
const MODEL_CALLS = new Set(['render_kit_model', 'render_kit_draft', 'stage_kit_model']);
/**
 * Tools of the base that work on one file by its path. list_files is left out, so the kit's folder
 * can still be listed.
 */
const FILE_CALLS = new Set(['read_file', 'write_file', 'edit_file', 'delete_file']);
/** Files in which a game names its models and pictures. */
const NAMES_ASSETS = /\.(?:tscn|gd|tres)$/;
const STATUS_MAX = 160;

/** The tools of a Godot game with the model kit's around them. */
export function createKitConnection(base: ToolConnection, options: KitOptions): ToolConnection {
  return new KitConnection(base, options);
}

/**
 * Several connections may hold the same state when they have the same owner, so the state is
 * changed in place and not replaced.
 */
class KitConnection implements ToolConnection {
  readonly kitGuidance: string;
  private readonly kit: Kit;
  private readonly own: KitTool[];

  constructor(
    private readonly base: ToolConnection,
    options: KitOptions,
  ) {
    // The state is chosen once, here; another account or folder takes effect with a new
    // connection.
    this.kit = { ...options, state: stateFor(options) };
    this.kitGuidance = guidance(options);
    const isThere = { blender: options.blenderExe !== null, project: options.sandbox !== null };
    // A tool that names no needs passes, because every() is true for an empty list.
    this.own = TOOLS.filter(({ needs = [] }) => needs.every((need) => isThere[need]));
  }

  get connected(): boolean {
    return this.base.connected;
  }

  get tools() {
    return [...this.base.tools, ...this.own.map(({ descriptor }) => descriptor)];
  }

  /** A continued Build keeps what it has gathered; every other begins with nothing. */
  kitBegin(request: string, messages: unknown[], run: { continuation: boolean }): void {
    const { state, sandbox } = this.kit;
    // A continuation whose state has not started, for example after a change of account, goes on
    // below and begins like a new Build.
    if (run.continuation && state.started) return;
    const asked = askedOfKit(request || lastRequest(messages), sandbox);
    state.workflow = proofFor(asked, messages, sandbox !== null);
    // Taken as already told, so that the first publish reports a change made by this Build and not
    // the empty beginning.
    state.told = state.workflow.summary();
    state.started = true;
    const { fetched, models, drafts, renders, failures } = state;
    for (const gathered of [fetched, models, drafts, renders, failures]) gathered.clear();
  }

  kitAvailability(request: string): string | null {
    const { blenderExe, sandbox } = this.kit;
    // Null lets the Build go ahead. The request is judged without touching the state, so this may
    // be asked before kitBegin.
    if (blenderExe || !askedOfKit(request, sandbox).blender) return null;
    return 'Choose your installed Blender in Settings before this Build. No Build Credits were spent.';
  }

  kitCompletion(answer = ''): string | null {
    const { workflow } = this.kit.state;
    const missing = workflow.completion();
    const { searched, assets } = workflow.proof;
    // Whoever has searched and found nothing tells the player what there is instead.
    return missing && answer && searched && assets.length === 0
      ? `${answer}\n\n${missing}`
      : missing;
  }

  kitEvidence() {
    return this.kit.state.workflow.summary();
  }

  statusFor(name: string): string | undefined {
    return toolOf(name)?.status ?? this.base.statusFor?.(name);
  }

  doneStatus(name: string, out: string, isError: boolean): string | undefined {
    const failure = isError ? cut(out, STATUS_MAX) : undefined;
    if (toolOf(name)) return failure ?? `KIT: ${name} completed.`;
    // The base's sentence comes before the raw output, which may be written for the AI. A success
    // without a sentence gives undefined.
    return this.base.doneStatus?.(name, out, isError) ?? failure;
  }

  async callTool(name: string, args: ToolArgs = {}, timeoutMs?: number): Promise<ToolResult> {
    const { failures, workflow } = this.kit.state;
    // Declared outside the try so that the catch can store a failure under it. It stays null for
    // calls whose failures are not remembered.
    let key: string | null = null;
    try {
      if (MODEL_CALLS.has(name)) key = this.callKey(name, args);
      const known = key === null ? undefined : failures.get(key);
      // The tool is not run again. The stored answer returns, now with a stop, even if the first
      // failure did not pause the Build.
      if (known) return { ...known, stopBuild: true };
      const refusal = workflow.before(name);
      if (refusal) {
        const stopBuild = workflow.repeatBlocked();
        // The player reads what the request still lacks, while the AI gets the refusal itself.
        const stopText = workflow.completion() ?? refusal;
        throw new KitError(refusal, { code: 'kit_requirement_unmet', stopBuild, stopText });
      }
      const tool = toolOf(name);
      // The await keeps a rejected base call inside this try; returning the bare promise would let
      // it escape the catch.
      if (!tool) return await this.callBase(name, args, timeoutMs);
      const answer = await tool.call(args, this.kit);
      this.publish();
      // The replacer visits nested values too, so paths deep inside an answer are shortened as
      // well.
      return textResult(JSON.stringify(answer, (_, value) => this.withoutFolders(value)));
    } catch (error) {
      const failure = failureResult(error);
      // Other failures, such as a draft that is not there yet, may pass later and are not stored.
      if (key !== null && error instanceof CallError) failures.set(key, failure);
      return failure;
    }
  }

  /** The whole path of a rendered model names the player's account on this computer. */
  private withoutFolders(value: unknown): unknown {
    const { outputRoot } = this.kit;
    // The separator keeps a sibling folder out: with the root /data/kit, /data/kit/a/m.glb becomes
    // a/m.glb, while /data/kit2/m.glb stays whole.
    const isInside = typeof value === 'string' && value.startsWith(outputRoot + sep);
    return isInside ? value.slice(outputRoot.length + 1).replaceAll(sep, '/') : value;
  }

  private callKey(name: string, args: ToolArgs): string {
    const { draft_id: draft } = args;
    const content = this.kit.state.drafts.get(String(draft)) ?? null;
    // The draft's content is part of the key, so once the draft has changed, the same arguments
    // make a new call and are tried again.
    return sha256(name + stableJson(args) + (draft === undefined ? '' : stableJson(content)));
  }

  private async callBase(name: string, args: ToolArgs, timeoutMs?: number): Promise<ToolResult> {
    if (FILE_CALLS.has(name) && isAssetPath(args.path)) {
      throw new KitError('KIT binary files are managed by the asset tools, not text tools.');
    }
    const result = await this.base.callTool(name, args, timeoutMs);
    if (result.isError) return result;
    // Reading counts too, since the scene may already name the asset. After a deletion there is no
    // file left to search.
    if (FILE_CALLS.has(name) && name !== 'delete_file') this.lookForAssets(args.path);
    this.publish();
    return result;
  }

  /** Whether a scene or script, as it is now, names something that this Build brought into the game. */
  private lookForAssets(path: unknown): void {
    const { sandbox, state } = this.kit;
    const { proof } = state.workflow;
    if (!sandbox || proof.imported.length === 0 || !NAMES_ASSETS.test(shownPath(path))) return;
    const text = readFileSync(sandbox.resolve(path), 'utf8');
    const named = proof.imported.filter((asset) => text.includes(asset));
    // Once true, both stay true for this Build, so a later file without assets does not undo an
    // earlier link.
    proof.linked ||= named.length > 0;
    proof.linkedModels ||= named.some((asset) => asset.endsWith('.glb'));
  }

  private publish(): void {
    const evidence = this.kitEvidence();
    const { state, onEvidence } = this.kit;
    // Compared by content, so calls that change nothing about the proof stay silent.
    if (isDeepStrictEqual(evidence, state.told)) return;
    state.told = evidence;
    onEvidence?.(evidence);
  }
}

/**
 * Searches the whole list and not just the offered tools, so a kit name is not passed to the base
 * when Blender is missing.
 */
function toolOf(name: string): KitTool | undefined {
  return TOOLS.find(({ descriptor }) => descriptor.name === name);
}

/** What the player asked for last, for a Build that has no text of its own. */
function lastRequest(messages: unknown[]): string {
  const last = messages.findLast((message) => isRecord(message) && message.role === 'user');
  return isRecord(last) ? requestText(String(last.content ?? '')) : '';
}

function failureResult(error: unknown): ToolResult {
  const { code: fileError } = error as NodeJS.ErrnoException;
  // A kit error's own code comes first, then that of a failed file operation, then the general
  // one.
  const { code = fileError ?? 'kit_tool_error', ...details } =
    error instanceof KitError ? error.details : {};
  const { stopBuild = false, stopText, counts, limits } = details;
  const record = {
    // The message of a failed file operation names folders of the player's computer.
    error: fileError ? `File error: ${fileError}` : messageOf(error),
    code,
    counts,
    limits,
    previous_model_preserved: true,
    can_retry_unchanged: false,
  };
  // The stop and its text lie beside the JSON, and stopText is left out when there is none.
  return { ...textResult(JSON.stringify(record), true), stopBuild, ...(stopText && { stopText }) };
}
