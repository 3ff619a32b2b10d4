import type { BuildStats } from '../../common/ai-run';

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

const statsOfErrors = new WeakMap<object, BuildStats>();

/** Notes on an error what the run had done and used until then. */
export function rememberStats(error: unknown, stats: BuildStats): void {
  if (typeof error === 'object' && error !== null) statsOfErrors.set(error, stats);
}

/** The statistics of the run that ended with this error. */
export function statsOf(error: unknown): BuildStats | undefined {
  return typeof error === 'object' && error !== null ? statsOfErrors.get(error) : undefined;
}

/** The answer to a request for which nothing will be built, such as one that is not understood. */
const REFUSED = 422;

/** Whether the AI was at work when this ended its run, so that the same request would do some of it twice. */
export function isHalfBuilt(error: unknown): boolean {
  const isRefusal = error instanceof AiError && error.status === REFUSED;
  return !isRefusal && (statsOf(error)?.toolCalls ?? 0) > 0;
}
