import { AiError } from './ai-error';
import { NetworkError } from './fetch-text';
import type { WireOptions } from './wire';

/** For a host whose connection comes and goes: repeats a request that the network lost. */
export interface NetRetry {
  delays?: number[];
  /** Awaited before each new try, and not counted as one. */
  waitReady?(): Promise<void>;
  onReconnecting?(attempt: number, total: number): void;
  /** Is handed a function that gives up the running attempt, and null when there is none any more. */
  onPending?(cancel: (() => void) | null): void;
}

const DEFAULT_DELAYS = [2000, 5000, 10_000, 15_000, 25_000];

export const sleep = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));

/** Runs `attempt`, again after each delay while the network fails. Without `netRetry`, once. */
export async function withNetRetry<T>(
  { netRetry, shouldStop, sleepImpl = sleep }: WireOptions,
  attempt: () => Promise<T>,
): Promise<T> {
  if (!netRetry) return attempt();
  const delays = netRetry.delays ?? DEFAULT_DELAYS;
  for (let tries = 0; ; tries++) {
    try {
      return await attempt();
    } catch (error) {
      if (!(error instanceof NetworkError)) throw error;
      if (tries === delays.length) {
        throw new AiError(
          'Lost the connection to the internet. Your Build is saved: it will keep going when you are back online.',
          { code: 'net_lost' },
        );
      }
    } finally {
      netRetry.onPending?.(null);
    }
    netRetry.onReconnecting?.(tries + 1, delays.length);
    for (let left = delays[tries]!; left > 0; left -= 1000) {
      if (shouldStop?.()) {
        throw new AiError('Stopped. Press Continue Build to keep going.', {
          code: 'stopped_offline',
        });
      }
      await sleepImpl(Math.min(left, 1000));
    }
    await netRetry.waitReady?.();
  }
}
