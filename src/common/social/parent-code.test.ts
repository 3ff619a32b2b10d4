/*
 * Feeds cleanCode links, loose text and null; of two `parent=` in a link, the last counts.
 */
import { expect, test } from 'vitest';
import { cleanCode } from './parent-code';

test.each([
  ['https://vellumo.example/Vellumo?parent=AbCde-FGhjk', 'abcdefghjk'],
  ['see http://x/?parent=old&parent=abcde fghjk!', 'abcdefghjk'],
  [' abc ', 'abc'],
  [null, ''],
])('the code in %s', (typed, code) => {
  expect(cleanCode(typed)).toBe(code);
});
