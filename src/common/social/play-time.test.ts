/*
 * Drives playTime with a clock moved by hand.
 */
import { expect, test } from 'vitest';
import { playTime } from './play-time';

test('a page reports while a game is played: at once, then every minute', () => {
  const sent: number[] = [];
  let time = Date.UTC(2026, 0, 1);
  const clock = playTime({ report: (seconds) => sent.push(seconds), now: () => time });
  // Tick 1 reports 15, as nothing was sent before; ticks 5 and 9 each complete 60.
  for (let tick = 1; tick <= 9; tick++) {
    time += 15_000;
    clock.tick(true);
  }
  expect(sent).toEqual([15, 60, 60]);
});
