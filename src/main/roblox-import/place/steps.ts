import { setImmediate } from 'node:timers/promises';

/** Work that pauses often, for whoever wants to do something else in between. */
export type Steps<T> = Generator<void, T, void>;

/** As long as a player does not notice that everything else waits. */
const TURN_MS = 15;

export function atOnce<T>(steps: Steps<T>): T {
  for (;;) {
    const { done, value } = steps.next();
    if (done) return value;
  }
}

/** Does the work in short turns, between which the application does its other work. */
export async function inTurns<T>(steps: Steps<T>): Promise<T> {
  for (let until = performance.now() + TURN_MS; ; ) {
    const { done, value } = steps.next();
    if (done) return value;
    if (performance.now() < until) continue;
    await setImmediate();
    until = performance.now() + TURN_MS;
  }
}
