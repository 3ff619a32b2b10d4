import { expect, test } from 'vitest';
import { cut } from './cut';

test.each([
  ['a cat', 9, 'a cat'],
  ['a cat', 3, 'a c'],
  ['a 🐱', 3, 'a '],
  ['a 👩‍🚀 flies', 5, 'a '],
  ['a 👩‍🚀 flies', 7, 'a 👩‍🚀'],
])('cuts "%s" after %i to "%s"', (text, length, start) => {
  expect(cut(text, length)).toBe(start);
});
