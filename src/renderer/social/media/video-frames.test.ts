/*
 * Pins down which moments frameTimes picks for clips of 0.2 to 30 seconds, including short ones
 * where several picks fall together.
 */
import { expect, test } from 'vitest';
import { frameTimes } from './video-frames';

test.each([
  [6, [0.05, 3, 5.75]],
  [1, [0.05, 0.5, 0.75]],
  [0.2, [0.05, 0.1]],
  [30, [0.05, 3, 6, 9, 12, 15, 18, 21, 24, 27, 29.75]],
])('a video of %d s is looked at, at %j', (seconds, times) => {
  expect(frameTimes(seconds)).toEqual(times);
});
