import { expect, test } from 'vitest';
import { splitSizes } from './split';

test.each([
  [1000, 80, { panel: 640, shown: 64, compact: true }],
  [600, 20, { panel: 300, shown: 50, compact: true }],
  [1600, 20, { panel: 320, shown: 20, compact: false }],
  [1600, 50, { panel: 800, shown: 50, compact: false }],
])('a window of %i px, %i %% for the panel', (width, share, sizes) => {
  expect(splitSizes(width, share)).toEqual(sizes);
});
