/*
 * Checks that tags go in at the cursor with the right spaces, that the cursor ends up behind them,
 * and that the length limit holds.
 */
import { expect, test } from 'vitest';
import { withTags } from './rich-text';

test.each([
  ['Hi', 2, 'Hi @[pixel_fox] @[robo22] '],
  ['', 0, '@[pixel_fox] @[robo22] '],
  ['Thanks !', 7, 'Thanks @[pixel_fox] @[robo22] !'],
])('friends tagged in "%s" at %i', (text, at, tagged) => {
  const made = withTags(text, at, ['pixel_fox', 'robo22'], 500);
  expect(made.text).toBe(tagged);
  expect(made.text.slice(0, made.cursor)).toMatch(/@\[robo22\] $/);
});

test('a tag pushes the end of a full text out', () => {
  // The tag and its space take 10 of the 500 characters, which leaves 490.
  const { text } = withTags('x'.repeat(500), 0, ['robo22'], 500);
  expect(text).toBe(`@[robo22] ${'x'.repeat(490)}`);
});
