/*
 * Checks that seconds are rounded before they are split, and that unknown lengths give nothing.
 */
import { expect, test } from 'vitest';
import { fmtDur } from './words';

test.each([
  [59, '0:59'],
  [61, '1:01'],
  [3599.6, '1:00:00'],
  [3725, '1:02:05'],
  [0, '0:00'],
  [-1, ''],
  [Number.NaN, ''],
  [undefined, ''],
])('%s seconds are "%s"', (seconds, text) => {
  expect(fmtDur(seconds)).toBe(text);
});
