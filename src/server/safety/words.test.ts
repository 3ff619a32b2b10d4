import { expect, test } from 'vitest';
import { measureWork } from '../../../test/helpers/processes';
import { hasBadWord, unfitIn } from './words';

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
  ['f_u_c_k', 'bad_word'],
  ['b00b5', 'bad_word'],
  ['you are a spic', 'bad_word'],
  ['wetbacks go home', 'bad_word'],
  ['a jap', 'bad_word'],
  // What looks like a letter or a digit is one, and what nobody sees is not there.
  ['𝓯𝓾𝓬𝓴', 'bad_word'],
  ['f\u200bu\u00adc\u0336k', 'bad_word'],
  ['mia＠home．com', 'email'],
  ['call 5️⃣5️⃣5️⃣ 1️⃣2️⃣3️⃣4️⃣', 'phone'],
  ['➎➎➎➊➋➌➍', 'phone'],
  ['٥٥٥١٢٣٤', 'phone'],
  ['5,5,5,1,2,3,4', 'phone'],
  ['613, 555, 0199', 'phone'],
  ['613 - 555 - 0199', 'phone'],
  ['613–555–0199', 'phone'],
  ['I have 1,000,000 coins, and you 100, 250 and 300', null],
  ['Get 100, 250, 300 or 100 - 250 - 300 coins', null],
  ['3, 2, 1, 0 and (until then) wait for the bus/utility van', null],
  ['An assorted lot of booby traps for Dick Whittington', null],
  ['The cock crows, and there is a chink in the armour', null],
  ['Shiitake soup, spicy, from Japan', null],
  ['1 2 3 4 5 6 7 8 9 10 here I come', null],
  ['10 9 8 7 6 5 4 3 2 1 0 lift off', null],
  ['I have 1000000 coins', null],
  ['01001000 01101001 and 0,1,0,0,1,1,0', null],
  ['a b c d e f g', null],
  ['look at my dot art', null],
  ['Made it.Red and/or blue?', null],
  ['The cockpit has three doors, four seats and one engine', null],
])('“%s” is stopped as %s', (text, unfit) => {
  expect(unfitIn(text)).toBe(unfit);
});

test('a number is no word, however it looks', () => {
  const numbers = Array.from({ length: 100_000 }, (_, number) => number);
  for (let from = 0; from < numbers.length; from += 100) {
    const text = numbers.slice(from, from + 100).join(' coins, ');
    expect(hasBadWord(text), text).toBe(false);
  }
  expect(hasBadWord('I have 455coins at level455')).toBe(false);
});

test('a long text is read quickly, and to its end', () => {
  const pieces = ['assort ', 'a b ', '5, ', '1 ', 'a@b ', '1 a a ', 'mia at ', 'one ', '🎉', 'ﷺ'];
  const worked = measureWork();
  for (const piece of pieces) unfitIn(piece.repeat(20_000));
  expect(worked()).toBeLessThan(5000);
  const text = 'The cock crows, and I like assorted sweets. '.repeat(200);
  expect([unfitIn(text), unfitIn(`${text}Shit`)]).toEqual([null, 'bad_word']);
});
