import { expect, test } from 'vitest';
import { unfitIn } from './words';

test.each([
  ['my number is five five five one two three four', 'phone'],
  ['5 5 5 1 2 3 4 5 6 7', 'phone'],
  ['mia at gmail dot com', 'email'],
  ['my snap is mia_b', 'other_app'],
  ['whatsapp me', 'other_app'],
  ['meet me at 12 Oak Street', 'address'],
  ['look at bit.ly/3xYz', 'link'],
  ['f u c k', 'bad_word'],
  ['kys', 'bad_word'],
  ['1 2 3 4 5 6 7 8 9 10 here I come', null],
  ['10 9 8 7 6 5 4 3 2 1 0 lift off', null],
  ['I have 1000000 coins', null],
  ['a b c d e f g', null],
  ['look at my dot art', null],
  ['Made it.Red and/or blue?', null],
  ['The cockpit has three doors, four seats and one engine', null],
])('“%s” is stopped as %s', (text, unfit) => {
  expect(unfitIn(text)).toBe(unfit);
});
