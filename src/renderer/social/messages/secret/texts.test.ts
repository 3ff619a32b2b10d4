/*
 * Checks that leftText stops at zero, rounds minutes up and changes units.
 */
import { expect, test } from 'vitest';
import { leftText } from './texts';

test.each([
  [-5, '0s'],
  [59_000, '59s'],
  [61_000, '2m'],
  [3_600_000, '1h'],
  [86_400_000, '1d'],
])('%i ms are %s', (ms, text) => {
  expect(leftText(ms)).toBe(text);
});
