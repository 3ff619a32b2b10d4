import { afterEach, expect, test } from 'vitest';
import { startPlayClock } from './play-clock';

let clock: ReturnType<typeof startPlayClock>;
afterEach(() => clearInterval(clock.timer));

/** Seconds that go by before each tick, with whether a game is played then; and what was reported. */
function reports(...ticks: [seconds: number, playing: boolean][]): unknown[] {
  const sent: unknown[] = [];
  let time = Date.UTC(2026, 0, 1);
  let isPlaying = false;
  clock = startPlayClock({
    isPlaying: () => isPlaying,
    call: async (_path, { body } = {}) => {
      sent.push(body);
      return { ok: true, status: 200, j: {}, stale: false };
    },
    now: () => time,
  });
  for (const [seconds, playing] of ticks) {
    time += seconds * 1000;
    isPlaying = playing;
    clock.tick();
  }
  return sent;
}

const on: [number, boolean] = [15, true];
const off: [number, boolean] = [15, false];

test.each<[string, [number, boolean][], number[]]>([
  ['a minute of play', [on, on, on, on, on], [60]],
  ['a short game', [on, on, off], [30]],
  ['a rest soon after a report waits', [on, on, on, on, on, off], [60]],
  ['and goes out later', [on, on, on, on, on, ...Array(9).fill(off)], [60, 15]],
  ['the computer slept', [[600, true], off], [30]],
  ['five seconds are kept', [[5, true], off], []],
  ['the clock is set back', [on, on, on, on, [-86_400, true], on, on, off], [60, 30]],
])('%s', (_what, ticks, sent) => {
  expect(reports(...ticks)).toEqual(sent.map((seconds) => ({ seconds })));
});
