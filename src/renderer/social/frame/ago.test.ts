/*
 * Checks `ago` on both sides of its unit borders; a future time reads "now".
 */
import { expect, test } from 'vitest';
import { ago } from './ago';

test.each([
  [-5, 'now'],
  [59, 'now'],
  [60, '1m'],
  [3599, '59m'],
  [86_399, '23h'],
  [86_400, '1d'],
])('%i s ago is "%s"', (seconds, text) => {
  expect(ago(1_000_000, 1_000_000 + seconds * 1000)).toBe(text);
});
