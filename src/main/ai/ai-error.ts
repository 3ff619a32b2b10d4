import type { BuildStats } from '../../common/ai-run';
import { messageOf } from '../../common/message-of';

/** A failure whose message is written for the player. */
export class AiError extends Error {
  override readonly name = 'AiError';
  /** A short machine code: our own, or the server's as it came. */
  readonly code?: string;
  readonly status?: number;
  /** Seconds after which the server expects to have room. */
  readonly retryAfter?: number;

  constructor(
    message: string,
    details: { code?: string; status?: number; retryAfter?: number } = {},
  ) {
    super(message);
    Object.assign(this, details);
  }
}

/** What a run had done and used until it broke off. */
interface BrokenRun {
  stats: BuildStats;
  toolTexts: string[];
}

const brokenRuns = new WeakMap<object, BrokenRun>();

export function rememberRun(error: unknown, run: BrokenRun): void {
  if (typeof error === 'object' && error !== null) brokenRuns.set(error, run);
}

/** The run that ended with this error. */
function runOf(error: unknown): BrokenRun | undefined {
  return typeof error === 'object' && error !== null ? brokenRuns.get(error) : undefined;
}

/** The statistics of the run that ended with this error. */
export function statsOf(error: unknown): BuildStats | undefined {
  return runOf(error)?.stats;
}

/** The answer to a request for which nothing will be built, such as one that is not understood. */
const REFUSED = 422;

/** Whether the AI was at work when this ended its run, so that the same request would do some of it twice. */
export function isHalfBuilt(error: unknown): boolean {
  const isRefusal = error instanceof AiError && error.status === REFUSED;
  return !isRefusal && (statsOf(error)?.toolCalls ?? 0) > 0;
}

/** What the game's memory keeps of a run that broke off; null when the AI had not begun. */
export function brokenTurn(error: unknown): { reply: string; toolTexts: string[] } | null {
  const run = isHalfBuilt(error) ? runOf(error) : undefined;
  return run ? { reply: messageOf(error), toolTexts: run.toolTexts } : null;
}
