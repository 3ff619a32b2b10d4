import { expect, test } from 'vitest';
import { clampSteps } from './steps';

test.each([
  ['0', 15],
  ['abc', 15],
  [-3, 15],
  [undefined, 15],
  [null, 15],
  [1, 1],
  ['7.9', 7],
  [50, 50],
  [51, 50],
])('a step setting of %j gives %i steps', (setting, steps) => {
  expect(clampSteps(setting)).toBe(steps);
});
