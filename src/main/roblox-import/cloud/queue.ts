import { setTimeout as wait } from 'node:timers/promises';
import { messageOf } from '../../../common/message-of';

export interface QueueOptions {
  /** How many requests run at once. */
  concurrency?: number;
  /** The least time between the starts of two of them. */
  minGapMs?: number;
  tries?: number;
  baseMs?: number;
  maxMs?: number;
  sleep?: (ms: number) => Promise<unknown>;
  now?: () => number;
  random?: () => number;
}

export type QueueResult<T> =
  | { ok: true; value: T; tries: number }
  | { ok: false; error: string; tries: number; label: string };

export interface RequestQueue {
  /** Never fails: what cannot be had becomes a result. */
  run<T>(request: () => Promise<T>, label: string): Promise<QueueResult<T>>;
  backoff(attempt: number, retryAfter?: string | null): number;
  stats: { started: number; retried: number; failed: number; ok: number; maxActive: number };
  /** Why it gave up on all requests, those to come too. */
  readonly ended: string | null;
}

/** An error after which no other request can work either. */
export class NoUseTrying extends Error {}

/** The answers that mean "try again later". */
export const RETRY_STATUS = new Set([408, 425, 429, 500, 502, 503, 504]);
/** After as many requests in a row that found no network, there is none. */
const MOST_WITHOUT_NETWORK = 10;

/** Asks politely: few at a time, with pauses, and again later where the server says so. */
export function createQueue(options: QueueOptions = {}): RequestQueue {
  const { concurrency = 3, minGapMs = 120, tries = 6, baseMs = 1000, maxMs = 30_000 } = options;
  const { sleep = wait, now = Date.now, random = Math.random } = options;
  const stats = { started: 0, retried: 0, failed: 0, ok: 0, maxActive: 0 };
  const waiting: (() => void)[] = [];
  let active = 0;
  let lastStart = Number.NEGATIVE_INFINITY;
  let withoutNetwork = 0;
  let ended: string | null = null;

  async function takeSlot(): Promise<void> {
    // Whoever gives a slot back hands it on, so it counts as taken all the time.
    if (active >= concurrency) await new Promise<void>((resolve) => waiting.push(resolve));
    else active++;
    stats.maxActive = Math.max(stats.maxActive, active);
  }

  function giveSlot(): void {
    const next = waiting.shift();
    if (next) next();
    else active--;
  }

  async function keepDistance(): Promise<void> {
    const time = now();
    // Noted before the sleep, or all that wait would start together.
    lastStart = Math.max(time, lastStart + minGapMs);
    if (lastStart > time) await sleep(lastStart - time);
  }

  function backoff(attempt: number, retryAfter?: string | null): number {
    const asked = waitAsked(retryAfter, now());
    if (asked !== null) return Math.min(maxMs, Math.max(0, asked));
    const most = Math.min(maxMs, baseMs * 2 ** attempt);
    return Math.round(most / 2 + (random() * most) / 2);
  }

  async function attempts<T>(request: () => Promise<T>, label: string): Promise<QueueResult<T>> {
    for (let attempt = 0; ; attempt++) {
      if (ended === null) await keepDistance();
      if (ended !== null) return { ok: false, error: ended, tries: attempt, label };
      stats.started++;
      const { reason, noNetwork, retryAfter, value } = await once(request);
      if (reason === undefined) {
        withoutNetwork = 0;
        return { ok: true, value: value as T, tries: attempt + 1 };
      }
      if (noNetwork instanceof NoUseTrying) ended ??= reason;
      if (attempt + 1 < tries && ended === null) {
        stats.retried++;
        await sleep(backoff(attempt, retryAfter));
        continue;
      }
      withoutNetwork = noNetwork ? withoutNetwork + 1 : 0;
      if (withoutNetwork >= MOST_WITHOUT_NETWORK) ended ??= reason;
      return { ok: false, error: reason, tries: attempt + 1, label };
    }
  }

  return {
    run: async (request, label) => {
      await takeSlot();
      try {
        const result = await attempts(request, label);
        stats[result.ok ? 'ok' : 'failed']++;
        return result;
      } finally {
        giveSlot();
      }
    },
    backoff,
    stats,
    get ended() {
      return ended;
    },
  };
}

interface Attempt<T> {
  value?: T;
  /** Why it has to be tried again. */
  reason?: string;
  /** The error of a request that never got an answer. */
  noNetwork?: unknown;
  retryAfter?: string | null;
}

async function once<T>(request: () => Promise<T>): Promise<Attempt<T>> {
  try {
    const value = await request();
    const { status, headers } = (value ?? {}) as Partial<Response>;
    if (status === undefined || !RETRY_STATUS.has(status)) return { value };
    return { reason: `http ${status}`, retryAfter: headers?.get('retry-after') };
  } catch (error) {
    return { reason: `network: ${messageOf(error)}`, noNetwork: error };
  }
}

/** What a Retry-After header asks for, in milliseconds: it names seconds or a date. */
function waitAsked(header: string | null | undefined, now: number): number | null {
  if (!header?.trim()) return null;
  const seconds = Number(header);
  if (!Number.isNaN(seconds)) return seconds * 1000;
  const date = Date.parse(header);
  return Number.isNaN(date) ? null : date - now;
}
