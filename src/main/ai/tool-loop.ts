/*
 * Drives one Build as a loop of AI requests and tool runs. runBuild checks access and connection
 * first; then a Run opens a turn, or finishes the open calls of a resumed one, and goes round:
 * send the session's message list, store the reply, run its calls, store their results. The list
 * belongs to the session, so a later Run can take it up again. The stats and tool texts are made
 * outside the Run, so a thrown error can still carry them. Each ending either returns a RunResult
 * or throws.
 */
import type { BuildStats } from '../../common/ai-run';
import { cut } from '../../common/cut';
import { clampSteps } from '../../common/steps';
import type { ToolConnection } from '../engines';
import { AiError, rememberRun } from './ai-error';
import {
  CUT_OFF_TEXT_MAX,
  MAX_CUT_OFFS_IN_A_ROW,
  MAX_OUTPUT_TOKENS,
  ROUNDS_LEFT_NOTE_AT,
  ROUNDS_LEFT_NOTE_MIN_STEPS,
} from './limits';
import { type AiMessage, type AiToolCall, CUT_OFF_REPLY, replyContent } from './messages';
import {
  CUT_OFF_NOTE,
  changeRequest,
  EMPTY_REPLY_TEXT,
  engineOf,
  GIVE_UP_TEXT,
  NEVER_BEGUN_NOTE,
  roundsLeftNote,
} from './prompts';
import { hideProvider, sayText, splitMemoryLine } from './reply-text';
import { nextRequestId, runPart } from './request-id';
import {
  attach,
  type QuietOptions,
  type RunBuildOptions,
  type RunResult,
  withQuietCallbacks,
} from './run-options';
import { addPrefix, addUsage, debugLine, newStats, prefixCheck } from './run-stats';
import { BuildSession, coldCompact, turnPrefix } from './session';
import { type FunctionTool, runCalls, type ToolRun, toFunctionTools } from './tool-runner';
import { type AiReply, postCompletion, type ReplyMessage } from './wire';

export const DEFAULT_MODEL = 'deepseek-chat';

const STOPPED = 'Stopped. Press Continue Build to keep going.';
const KIT_CUT_OFF_NOTE =
  ' For a detailed Blender model, stage named sections using stage_kit_model. Preserve the requested detail; smaller calls do not mean a simpler model.';

/**
 * How a run ended, as the debug line reports it; the RunResult tells the same through its own
 * flags.
 */
type Outcome =
  | 'done'
  | 'stopped'
  | 'cutoff'
  | 'stopped-early'
  | 'empty'
  | 'kit-incomplete'
  | 'tool-blocked'
  | 'paused'
  | 'disconnected'
  | 'error';

/** Builds with the AI: asks it, runs the tools that it calls, and asks again until it is finished. */
export async function runBuild(given: RunBuildOptions): Promise<RunResult> {
  const options = withQuietCallbacks(given);
  const stats = newStats(clampSteps(options.maxSteps));
  const toolTexts: string[] = [];
  try {
    const session = options.session ?? new BuildSession('roblox');
    // Access is checked before the connection, so someone who lacks both hears about the key or
    // sign-in first.
    refuseWithoutAccess(options);
    const conn = connected(options.conn, session);

    // This text feeds only the kit hooks and the knowledge lookup; the request to the AI is built
    // from `prompt`.
    const typed = (options.kitPrompt ?? options.prompt ?? '').trim();
    const refusal = conn.kitAvailability?.(typed);
    if (refusal) {
      // A refusal is an ordinary result, not an error: no Run exists yet, so no message is added
      // and no request is sent.
      return { done: false, reply: refusal, steps: 0, kitUnavailable: true };
    }
    // The await matters: a bare return would let a rejection pass by the catch below, and the
    // error would lose its stats.
    return await new Run(options, session, conn, stats, toolTexts).run(typed);
  } catch (error) {
    rememberRun(error, { stats, toolTexts });
    throw error;
  }
}

/**
 * An empty key counts as none; `server` only chooses the wording.
 */
export function refuseWithoutAccess({ apiKey, server }: RunBuildOptions): void {
  if (apiKey) return;
  throw new AiError(
    server ? 'Sign in first (top right).' : 'Add your AI key in Settings (gear icon) first.',
    { code: 'no_access' },
  );
}

function connected(conn: ToolConnection | null | undefined, session: BuildSession): ToolConnection {
  if (conn?.connected) return conn;
  throw new AiError(
    session.engine === 'roblox' ? 'Connect to Studio first.' : 'The project folder is not ready.',
    { code: 'not_connected' },
  );
}

/**
 * Serves one run. It is itself the ToolRun handed to runCalls, which pushes to its messages,
 * counts in its stats and sets its pauseText.
 */
class Run implements ToolRun {
  readonly nameMap: Map<string, string>;
  readonly onStatus: QuietOptions['onStatus'];
  /**
   * Compared with undefined, not for truth, so that an empty pause text still pauses.
   */
  pauseText: string | undefined;

  private readonly tools: FunctionTool[];
  private readonly prompt: string;
  /**
   * Needs both a resume point and a session that has run; otherwise the run opens a normal turn.
   */
  private readonly resumed: boolean;
  /**
   * Starts as 'error', so a throw that names no other ending is logged as one.
   */
  private outcome: Outcome = 'error';
  private cutOffs = 0;

  constructor(
    private readonly options: QuietOptions,
    private readonly session: BuildSession,
    readonly conn: ToolConnection,
    readonly stats: BuildStats,
    readonly toolTexts: string[],
  ) {
    this.onStatus = options.onStatus;
    this.prompt = (options.prompt ?? '').trim();
    this.resumed = Boolean(options.resume) && session.hasRun;
    const { tools, nameMap } = toFunctionTools(conn.tools);
    this.tools = tools;
    this.nameMap = nameMap;
  }

  /** The conversation's own list, as a reset replaces it. */
  get messages(): AiMessage[] {
    return this.session.messages;
  }

  async run(typed: string): Promise<RunResult> {
    const { options, session, stats } = this;
    const now = options.now ?? Date.now;
    // Called before this run touches the list, so the kit sees the conversation as earlier turns
    // left it.
    this.conn.kitBegin?.(typed, session.messages, {
      continuation: !this.prompt || this.resumed || options.continuation === true,
    });
    // An empty prompt means "continue", which needs something to continue. Thrown before the try,
    // so neither onEnd nor the debug line follows.
    if (!this.prompt && !session.hasRun) throw new AiError('Type what you want to build first.');

    const startedAt = now();
    try {
      this.useSystemPrompt();
      session.projectDigest = options.projectDigest;
      if (this.resumed) {
        await this.finishCalls();
      } else {
        const cold = {
          now: startedAt,
          coldGapMs: options.coldGapMs,
          digest: options.projectDigest,
        };
        // Compaction comes before beginTurn, so the new request is not yet in the list it works
        // on.
        if (coldCompact(session, cold)) this.countCompaction();
        this.beginTurn(typed);
      }
      // Awaited here so that the finally block runs after the last step; otherwise the time would
      // be taken at the start.
      return attach(await this.steps(now), { stats, toolTexts: this.toolTexts });
    } finally {
      await options.onEnd?.();
      stats.ms = now() - startedAt;
      options.onDebug(debugLine(stats, this.outcome));
    }
  }

  shouldStop(): boolean {
    return this.options.shouldStop?.() ?? false;
  }

  /** Depends only on the engine and the extras, so that it stays the same from Build to Build. */
  private useSystemPrompt(): void {
    const { system, extraSystem } = this.options;
    // A given `system` replaces the engine's prompt and the extras together, even when empty; the
    // kit guidance is added in either case.
    const content = [
      system ?? [engineOf(this.session.engine).system, extraSystem].filter(Boolean).join('\n\n'),
      this.conn.kitGuidance,
    ]
      .filter(Boolean)
      .join('\n\n');
    if (this.messages[0]?.content !== content) this.messages[0] = { role: 'system', content };
  }

  private beginTurn(typed: string): void {
    const { options, session, prompt } = this;
    let request = engineOf(session.engine).continuePrompt;
    if (prompt) {
      const last = this.messages.at(-1)!;
      // A user message at the end means that no reply ever followed it. Cut-off notes are user
      // messages too, but they stand after a stored reply, so they do not count. The list is never
      // empty here, because useSystemPrompt has filled its first place.
      const isUnanswered = last.role === 'user' && !last.content.startsWith(CUT_OFF_NOTE);
      if (isUnanswered) session.addNote(NEVER_BEGUN_NOTE);
      request = options.asChange && session.hasRun ? changeRequest(prompt) : prompt;
      const toolNames = [...this.nameMap.values()];
      const notes = options.knowledge?.(session.engine, typed, session.kpSent, toolNames);
      if (notes?.text) {
        request += `\n\n${notes.text}`;
        // Remembered in the session, so that the next lookup is told what the AI already has.
        session.kpSent.push(...notes.ids);
        this.stats.knowledge = [...notes.ids];
      }
    }
    session.beginTurn(turnPrefix(session, options) + request);
    // Set only after the change request above has read it: the first prompt of a session is never
    // worded as a change.
    session.hasRun = true;
  }

  /** Runs what the last reply before a restart asked for and did not get. */
  private async finishCalls(): Promise<void> {
    // Tool messages trail the reply they answer, so the last message of another role is that
    // reply. If it asked for calls 1, 2 and 3 and only 1 has an answer, 2 and 3 run now. A user
    // message there has no calls, and nothing runs.
    const reply = this.messages.findLast((message) => message.role !== 'tool');
    const answered = new Set(this.messages.map((message) => message.tool_call_id));
    const open = reply?.tool_calls?.filter((call) => !answered.has(call.id)) ?? [];
    await runCalls(this, open);
  }

  private async steps(now: () => number): Promise<RunResult> {
    const { options, session, stats } = this;
    const limit = stats.maxSteps;
    const mark = (step: number) => options.onStep({ step, maxSteps: limit });
    const savedStep = this.resumed ? options.resume!.step : 0;
    mark(savedStep);

    // A half step means that the reply was stored but its tools were not done. From 4.5,
    // finishCalls has completed step 5, so the loop starts at ceil(4.5) + 1 = 6; from 4 it starts
    // at 5, and from 0 at 1.
    for (let step = Math.max(1, Math.ceil(savedStep) + 1); step <= limit; step++) {
      // Calls finished on resuming may have set this before the first round.
      if (this.pauseText !== undefined) return this.blocked(step - 1, this.pauseText);
      if (this.shouldStop()) return this.stopped(step - 1);
      if (session.trim()) this.countCompaction();

      this.onStatus(`Thinking (step ${step}/${limit})...`);
      options.onProgress({ step, maxSteps: limit, phase: 'thinking' });
      const reply = await this.ask(step);
      if (!reply) return this.stopped(step - 1);
      session.lastAt = now();
      // The step's number, not a count: a run resumed at step 6 reports 6 after its first reply.
      stats.rounds = step;

      // Checked before addReply, so half a call never enters the list. A cut-off reply still uses
      // up a step.
      if (isCutOff(reply)) {
        if (this.addCutOff(reply.message)) return this.gaveUp(step);
        mark(step);
        continue;
      }
      this.cutOffs = 0;
      const calls = this.addReply(reply.message);
      if (calls.length === 0) return this.finished(step, reply);

      stats.toolCalls += calls.length;
      const say = sayText(reply.message.content ?? '');
      if (say) options.onProgress({ step, maxSteps: limit, phase: 'say', say });
      mark(step - 0.5);
      await runCalls(this, calls);

      if (this.pauseText !== undefined) {
        mark(step);
        return this.blocked(step, this.pauseText);
      }
      // Equality makes the note appear at one step only. It joins the last tool message, which
      // runCalls has just added, instead of adding a message of its own.
      if (limit >= ROUNDS_LEFT_NOTE_MIN_STEPS && limit - step === ROUNDS_LEFT_NOTE_AT) {
        this.messages.at(-1)!.content += roundsLeftNote(ROUNDS_LEFT_NOTE_AT);
      }
      // Checked once every call has its tool message, if only a "Skipped" one, so the conversation
      // can be continued later.
      if (!this.conn.connected) throw this.disconnected();
      mark(step);
    }
    // Also reached without any request when the resume point is already at the limit.
    return this.shouldStop() ? this.stopped(limit) : this.paused(limit);
  }

  /** Sends the conversation; null when Stop ended the run while it waited in line. */
  private async ask(step: number): Promise<AiReply | null> {
    const { options, session, stats } = this;
    const run = options.runId && runPart(options.runId);
    const pending = session.requestPending;
    // A job is taken up again only by a resumed run with the same run part; a fresh turn must not
    // receive an older request's answer.
    const job = this.resumed && pending?.run === run ? pending?.job : undefined;
    const body = {
      model: options.model ?? DEFAULT_MODEL,
      ...(job && { bvl_job: job }),
      tools: this.tools,
      tool_choice: 'auto',
      max_tokens: MAX_OUTPUT_TOKENS,
      // Last, so that a request is the beginning of the next one to the last byte.
      messages: session.messages,
    };
    addPrefix(stats, prefixCheck(session, body));
    const id = options.runId ? nextRequestId(session, options.runId, body, job) : undefined;
    // Saved as step - 1, because this step has no reply yet.
    await this.checkpoint(step - 1);

    // Worked out before sending: true when this run was resumed or has already had a reply.
    const paidBefore = this.resumed || stats.rounds > 0 || (run && session.answeredRun === run);
    try {
      const reply = await postCompletion(options, body, id);
      // Cleared only after a reply; a failure does not clear it here, so a resumed run can still
      // find its job.
      session.requestPending = null;
      session.answeredRun = run || '';
      addUsage(stats, reply, body);
      return reply;
    } catch (error) {
      // "Nothing was charged" would not be true any more.
      if (paidBefore && error instanceof AiError && error.code === 'stopped_in_line') return null;
      throw error;
    }
  }

  private async checkpoint(step: number): Promise<void> {
    try {
      await this.options.onCheckpoint?.({ step, maxSteps: this.stats.maxSteps });
    } catch {
      // The host could not save; the run itself is fine.
    }
  }

  /** Keeps the beginning of a reply that was cut off; true when that was one too many. */
  private addCutOff({ content }: ReplyMessage): boolean {
    this.cutOffs += 1;
    // Only the text is kept. The calls are dropped, since a stored call without an answer would
    // break the next request. CUT_OFF_REPLY fills in when there was no text.
    this.messages.push(
      { role: 'assistant', content: cut(content ?? '', CUT_OFF_TEXT_MAX) || CUT_OFF_REPLY },
      {
        role: 'user',
        content: CUT_OFF_NOTE + (this.nameMap.has('stage_kit_model') ? KIT_CUT_OFF_NOTE : ''),
      },
    );
    if (this.cutOffs >= MAX_CUT_OFFS_IN_A_ROW) return true;
    this.onStatus('That reply was too long – trying again in smaller pieces…');
    return false;
  }

  private addReply(message: ReplyMessage): AiToolCall[] {
    // The stored calls are also the ones returned to run, so ids and arguments match their
    // results.
    const calls = (message.tool_calls ?? []).map(replayable);
    this.messages.push({
      role: 'assistant',
      content: replyContent(message.content ?? '', calls.length > 0),
      ...(calls.length > 0 && { tool_calls: calls }),
      // An empty one too: thinking models want it back as it came.
      ...(typeof message.reasoning_content === 'string' && {
        reasoning_content: message.reasoning_content,
      }),
    });
    return calls;
  }

  private countCompaction(): void {
    this.stats.compacted = (this.stats.compacted ?? 0) + 1;
  }

  // ---- The ways in which a run ends ----

  private finished(steps: number, { message, finish }: AiReply): RunResult {
    const answer = hideProvider((message.content ?? '').trim());
    // 'length' never gets here, as isCutOff has caught it; a missing finish reason counts as
    // normal.
    if (finish && finish !== 'stop') {
      const text = `The AI stopped early (${finish}). Press Continue Build to try again.`;
      return this.end('stopped-early', text, { done: false, steps, reply: text });
    }
    // Silence is a failure only if nothing was done. After tool calls, or in a resumed run, it
    // ends as done with "Finished!".
    if (!answer && this.stats.toolCalls === 0 && !this.resumed) {
      const reply = EMPTY_REPLY_TEXT;
      return this.end('empty', reply, { done: false, steps, reply, empty: true });
    }
    const { text, memoryLine } = splitMemoryLine(answer);
    // Any text returned here says why the kit is not complete, and replaces the AI's own answer.
    const missing = this.conn.kitCompletion?.(text);
    if (missing) {
      const kit = this.conn.kitEvidence?.();
      return this.end('kit-incomplete', missing, { done: false, steps, reply: missing, kit });
    }
    const result = this.end('done', 'Done!', { done: true, steps, reply: text || 'Finished!' });
    return attach(result, { memoryLine });
  }

  private stopped(steps: number): RunResult {
    return this.end('stopped', STOPPED, { done: false, stopped: true, steps, reply: 'Stopped.' });
  }

  private gaveUp(steps: number): RunResult {
    return this.end('cutoff', 'That was too much at once.', {
      done: false,
      cutOff: true,
      steps,
      reply: GIVE_UP_TEXT,
    });
  }

  private blocked(steps: number, reply: string): RunResult {
    const kit = this.conn.kitEvidence?.();
    return this.end('tool-blocked', reply, {
      done: false,
      blocked: true,
      steps,
      reply,
      ...(kit !== undefined && { kit }),
    });
  }

  private paused(steps: number): RunResult {
    const reply = `Paused after ${steps} steps. Press Continue Build to keep going.`;
    return this.end('paused', reply, { done: false, steps, reply });
  }

  /**
   * Returns the error instead of throwing it, so the caller's `throw` shows that the loop ends
   * there.
   */
  private disconnected(): AiError {
    this.outcome = 'disconnected';
    this.onStatus('Studio disconnected.');
    return new AiError(
      "Studio disconnected during the build. I'll reconnect automatically; then press Continue Build.",
      { code: 'studio_disconnected' },
    );
  }

  /**
   * Every ending that returns a RunResult passes through here, so the outcome is set before the
   * debug line is written.
   */
  private end(outcome: Outcome, status: string, result: RunResult): RunResult {
    this.outcome = outcome;
    this.onStatus(status);
    return result;
  }
}

/** A reply that is not whole: what it asks for may be half of what the AI meant, so none of it runs. */
function isCutOff({ message, finish }: AiReply): boolean {
  // One broken call condemns its neighbours: arguments such as {"path": "a do not parse, so the
  // whole reply is asked for again.
  return finish === 'length' || (message.tool_calls ?? []).some((call) => !isWhole(call));
}

/** A call without arguments may come with nothing at all, which strict providers refuse to get back. */
function replayable(whole: Partial<AiToolCall>): AiToolCall {
  // The cast holds because isCutOff has already turned away calls without a function.
  const call = whole as AiToolCall;
  return { ...call, function: { ...call.function, arguments: call.function.arguments || '{}' } };
}

function isWhole({ function: called }: Partial<AiToolCall>): boolean {
  if (!called) return false;
  try {
    // Whole means valid JSON, not a record: [1] passes, and so do empty arguments.
    if (called.arguments) JSON.parse(called.arguments);
    return true;
  } catch {
    return false;
  }
}
