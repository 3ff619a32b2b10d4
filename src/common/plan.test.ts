import { expect, test } from 'vitest';
import { featureCount, looksBig, parsePlan, planPrompt, planText, stepsFrom } from './plan';

test.each([
  ['a whole game', false],
  ['I would like a whole game about cats', true],
  ['Make an obby with 3 fun levels', true],
  ['Make an obby with a lot of fun levels', false],
  ['a maze, coins and a timer with music', true],
  ['a maze, coins and a timer please', false],
  ['make the coins spin as well as the stars', true],
  [`a castle ${'that is very tall '.repeat(13)}`, true],
])('a plan is offered for "%s": %s', (request, offered) => {
  expect(looksBig(request)).toBe(offered);
});

test('counts what a request asks for', () => {
  expect(featureCount('a maze, coins and a timer with music')).toBe(4);
  expect(featureCount('a door; it\nand then a key')).toBe(2);
});

test("reads the steps out of an AI's answer", () => {
  const answer = [
    'Here is your **plan**:',
    '**Step 1:** Make the map',
    '2) `Add`  the __player__',
    '3. ok',
    '- Add coins',
    '1.5 times faster',
    ' 4 - Add a timer',
    '12: Add a boss',
    '13. Add music',
    '14. Add a shop',
    '15. Add pets',
  ].join('\r\n');
  expect(parsePlan(answer)).toEqual([
    'Make the map',
    'Add the player',
    'Add a timer',
    'Add a boss',
    'Add music',
    'Add a shop',
  ]);
  expect(parsePlan('What colour should it be?')).toEqual([]);
});

test('a plan that was shown is read back, with what the player changed', () => {
  const steps = ['Make the map', '2.5 times faster lifts'];
  expect(stepsFrom(planText(steps))).toEqual(steps);
  expect(stepsFrom('2 ) add coins\n\n • x\n2.5 times faster')).toEqual([
    'add coins',
    '2.5 times faster',
  ]);
  expect(stepsFrom('jump\n'.repeat(9))).toHaveLength(6);
});

test('asks for a plan with the words of the player, not with all of a very long text', () => {
  expect(planPrompt(' a lava obby ')).toContain('I want: "a lava obby"\n');
  expect(planPrompt('lava '.repeat(1000)).length).toBeLessThan(2000);
});
