/*
 * Checks what codeIn accepts: a pasted address, a padded bare code, and wrong case or length.
 */
import { expect, test } from 'vitest';
import { codeIn } from './group-link';

test.each([
  ['https://vellumo.example/Vellumo?glink=abc123&x=1', 'abc123'],
  [' abc123 ', 'abc123'],
  ['ABC123', null],
  ['abc12', null],
  ['a2345678901234567', null],
])('of "%s" the code is %s', (pasted, code) => {
  expect(codeIn(pasted)).toBe(code);
});
