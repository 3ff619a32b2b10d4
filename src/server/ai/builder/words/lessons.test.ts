import { expect, test } from 'vitest';
import { firstGame } from '../first-game';
import { lesson } from './lessons';

test.each([
  [
    'A simple maths game for a 7 year old, times tables 2, 5 and 10',
    'the 2, 5 and 10 times tables',
  ],
  ['Something to help my daughter practise her times tables, she is 9', 'times tables'],
  ['the 7 times table with 3 monsters', 'the 7 times table'],
  ['plus and minus up to 20', 'plus and minus up to 20'],
  ['a maths quiz for my 5 year old', 'plus and minus up to 10'],
  ['abc game for my little sister', 'the alphabet'],
  ['counting to 10', 'counting up to 10'],
  ['my son is learning to read', 'reading'],
  ['teach my daughter letters', 'the alphabet'],
  ['help my 4 year old son with numbers', 'counting up to 10'],
  // Nobody wants to learn here.
  ['a maths teacher that chases you', ''],
  ['a mailman that brings letters', ''],
  ['help my friend find letters', ''],
  ['a cat called Abc', ''],
  ['a wizard with spells', ''],
  ['a girl with 3 tables and many books', ''],
  ['school game', ''],
])('“%s” is about “%s”', (wish, about) => {
  expect(firstGame(wish, '3d').settings.LEARN.about).toBe(about);
  // A later change goes on from these words.
  if (about) expect(lesson(about).about).toBe(about);
});

const SUM = /^(\d+) (.) (\d+) = \?$/;
const RESULTS: Record<string, (a: number, b: number) => number> = {
  '+': (a, b) => a + b,
  '−': (a, b) => a - b,
  '×': (a, b) => a * b,
  '÷': (a, b) => a / b,
};

test.each([
  'plus and minus up to 20',
  'plus up to 5',
  'the 2, 5 and 10 times tables',
  'times tables and division',
  'counting up to 30',
  'the alphabet',
  'spelling',
  'reading',
])('in %s one answer is right, and the others come near', (about) => {
  const { tasks, pictures } = lesson(about);
  expect(tasks.length).toBeGreaterThanOrEqual(10);
  const places = new Set<number>();
  for (const [ask, right, ...others] of tasks.flatMap(({ steps }) => steps)) {
    expect(new Set([right, ...others]).size, ask).toBe(5);
    const [, a, sign, b] = SUM.exec(ask!) ?? [];
    if (sign) expect(RESULTS[sign]!(Number(a), Number(b)), ask).toBe(Number(right));
    if (sign)
      expect(
        Math.min(...others.map((other) => Math.abs(Number(other) - Number(right)))),
      ).toBeLessThan(3);
    places.add(others.slice(0, 2).filter((other) => Number(other) < Number(right)).length);
  }
  // Whoever always takes the number in the middle must not win by that.
  if (/\d|division/.test(about)) expect(places.size).toBeGreaterThan(1);
  for (const name of tasks.flatMap(({ shows = [] }) => shows))
    expect(pictures).toHaveProperty(name);
});

test('long words are fewer', () => {
  const count = (wish: string) => firstGame(wish, '3d').settings.ITEMS[0]!.count;
  expect(count('spelling long words')).toBeLessThan(count('spelling short words'));
});
