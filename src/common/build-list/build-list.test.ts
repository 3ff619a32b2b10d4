/*
 * Exercises the build list's rules through the folder's index: which requests count as small, how
 * typed lines are split, how prices are quoted and what the player reads. Each call gets plain
 * arguments and its result is compared directly, so the tests need no setup and no order among
 * themselves. The tables run one test per row, while the cost and bubble tests build one literal
 * and vary it by spreading.
 */
import { expect, test } from 'vitest';
import {
  type BatchView,
  bubbleText,
  estimateBasis,
  estimateLine,
  isQuickFix,
  parseList,
  shareText,
  singleEstimate,
  suggestFast,
  usd,
} from '.';

// Near twins mark the boundary: one extra word before "door" turns the dark blue request from true
// to false, and "shop" outweighs "bigger". The repeated tail makes a request of 96 characters and
// 22 words, which is refused although "paint" alone passes.
test.each([
  ['make it red', true],
  ['rename the door to Lava Gate', true],
  ['Set the jump power to 80', true],
  ['turn the big door dark blue', false],
  ['turn the door dark blue', true],
  ['make the front gate a bit taller', true],
  ['change his walk speed', true],
  ['add a red door', false],
  ['make the shop bigger', false],
  ['make everything blue', false],
  ['paint', true],
  [`paint it${' so that it looks nice'.repeat(4)}`, false],
  ['colour. it. red. now.', false],
  ['recolouring the sky', true],
])('Fast mode is offered for "%s": %s', (request, offered) => {
  expect(suggestFast(request)).toBe(offered);
});

/**
 * 75 characters with no fault word and no full stop, so repeating it changes only the length. The
 * trailing space keeps the copies apart. Four copies plus the short ending give 317 characters,
 * ten give 767.
 */
const LONG = 'Every time I walk up to the old castle gate with the golden key in my hand ';

// Fault words alone don't decide: "stuck" or "broken" counts as a fault in the open game, but not
// where the sentence tells the story of a new one. Apostrophes may be straight, curly or left out.
test.each([
  ['the door gets stuck when I open it', true],
  ['fix the jump and add a boss', false],
  ['fix the new boss', true],
  ['the lift doesn’t work', true],
  ['the lift is not working', true],
  ['1. fix the door. 2. fix the lights. 3. fix the fence.', false],
  ['The door jams. I push it. It shakes. It is broken.', true],
  ['I like the door. It is red. It is tall. It is nice.', false],
  ['fix the door and hide golden apples everywhere', false],
  ['the door is stuck and the lamp stays dark', true],
  ['make the coins bigger', true],
  ['make the coins bigger and add a shop', false],
  ['a tree', false],
  ['the lava doesnt kill me', true],
  ['coins dont count', true],
  ['nothing happens', true],
  ['when i click buy nothing happens', true],
  ['why does the sword not hurt them', true],
  ['i keep dying', true],
  ['the boss is invisible', true],
  ['the game is too hard', true],
  ['theres no sound', true],
  ['a maze with invisible walls that never ends', false],
  ['make a game where you dont die', false],
  ['i dont like the sky', false],
  ['the train goes through a tunnel', false],
  ['the king does nothing until you bring him his crown', false],
  ['the pirate ship is stuck and we push it out', false],
  ['the queen is missing and everybody looks for her', false],
  ['the robot is broken and you have to find his parts', false],
  ['the dragon never sleeps', false],
  ['i have to fix the rocket to fly home', false],
  ['zombies that cant jump', false],
  ['dont touch the lava', false],
  ['the cat gets bigger when it eats fish', false],
  ['make a bigger castle with a moat', false],
  ['i win but nothing happens', true],
  ['when i touch a coin nothing happens', true],
  ['the game freezes when you jump', true],
  ['its too dark', true],
  ['can you make the car a bit faster', true],
  [`${LONG.repeat(4)}the gate freezes.`, true],
  [`${LONG.repeat(4)}the gate freezes, also the sky is wrong.`, false],
  [`${LONG.repeat(10)}the gate freezes.`, false],
  ['  ', false],
])('a quick fix is "%s": %s', (request, quick) => {
  expect(isQuickFix(request, true)).toBe(quick);
  // Without an open game there is nothing to mend, so even the rows marked true must give false.
  expect(isQuickFix(request, false)).toBe(false);
});

test('the list box loses its bullets and numbers, not the figures in its text', () => {
  const typed = '- add a shop\r\n2) add coins\n x\n\n• 3 lives\n2 ) more trees\n1.5 times faster';
  // " x" trims to one character, below the minimum of two. Only one marker is removed, so "• 3
  // lives" keeps its figure; "2 )" has a space before the bracket and "1.5" a digit after the dot,
  // so neither is a marker.
  expect(parseList(typed)).toEqual([
    'add a shop',
    'add coins',
    '3 lives',
    '2 ) more trees',
    '1.5 times faster',
  ]);
});

test('two Builds of a kind make its own estimate', () => {
  // A single amount is no average, so 0.09 is ignored and the quick figure is 0.3 × 0.02.
  expect(estimateBasis({ normal: [0.09], fast: [], quick: [] })).toEqual({
    normal: 0.02,
    fast: 0.005,
    quick: 0.006,
    fromHistory: false,
  });
  // The lone quick amount of 0.5 is ignored too, leaving 0.3 × 0.05 = 0.015.
  const basis = estimateBasis({ normal: [0.04, 0.06], fast: [], quick: [0.5] });
  expect(basis).toMatchObject({ normal: 0.05, fast: 0.005, fromHistory: true });
  expect(basis.quick).toBeCloseTo(0.015);
});

// 0.0201 is 2.01 cents and goes up to 3. 0.07 × 100 lands a hair above 7 in floating point, and
// the small subtraction in usd keeps that from becoming $0.08. From 0.995 on, rounding is to the
// nearest cent.
test.each([
  [0, '$0.00'],
  [-1, '$0.00'],
  [undefined, '$0.00'],
  [0.005, 'less than $0.01'],
  [0.0201, '$0.03'],
  [0.07, '$0.07'],
  [0.995, '$1.00'],
  [1.234, '$1.23'],
])('%s dollars read "%s"', (amount, text) => {
  expect(usd(amount)).toBe(text);
});

test('says what Builds will cost, and who pays', () => {
  const normal = { fast: false };
  const fast = { fast: true };
  const basis = { normal: 0.02, fast: 0.004, quick: 0.01, fromHistory: true };
  expect(estimateLine([], basis, null)).toBe('');
  // 2 × 0.02 + 0.005 = 0.045, rounded up to $0.05.
  expect(estimateLine([normal, normal, fast], null, null)).toBe(
    'Total estimate: about $0.05 of Build Credits for 3 Builds (2 normal, 1 Fast). Bigger changes can use a bit more.',
  );
  expect(estimateLine([fast], basis, { ownKey: false })).toBe(
    'Total estimate: less than $0.01 of Build Credits for 1 Build (1 Fast). Bigger changes can use a bit more.',
  );
  // The flag on the basis is enough, even with no payer given.
  expect(estimateLine([normal], { ...basis, costRate: true }, null)).toBe(
    '1 Build: AI provider cost, no markup. Server costs tracked separately.',
  );
  expect(singleEstimate(null)).toBe(
    'This Build: about $0.02 of Build Credits. Big builds can use more.',
  );
  expect(singleEstimate(null, { fast: true })).toBe(
    'This ⚡ Fast Build: less than $0.01 of Build Credits.',
  );
  // The basis's own quick figure wins; 0.3 × 0.02 would read "less than $0.01".
  expect(singleEstimate(basis, { quick: true })).toBe(
    'Quick fix · about $0.01 of Build Credits (up to 5 steps).',
  );
});

test('the bubble follows a list from its first item to its end', () => {
  const item = { result: '', charged: 0, check: null, word: '' };
  const view: BatchView = {
    id: 1,
    paused: true,
    cancelled: false,
    finished: false,
    current: 1,
    total: 2,
    done: 1,
    note: '',
    charged: 0,
    items: [
      { ...item, n: 1, text: 'a shop', fast: false, status: 'partial' },
      { ...item, n: 2, text: 'red coins', fast: true, status: 'running' },
    ],
  };
  expect(bubbleText(view)).toBe('Build list: 2 of 2 · Paused (after this one) · ⚡ red coins');
  // With no running item the position comes from the finished ones: one done, so the next is 2.
  expect(bubbleText({ ...view, current: -1, paused: false })).toBe('Build list: 2 of 2');
  // A partly done item doesn't count as built.
  expect(bubbleText({ ...view, finished: true, cancelled: true, current: -1 })).toBe(
    'Build list finished: 0 of 2 built (cancelled).',
  );
});

test('shares a game by its name', () => {
  // The line break becomes one space, and the site's closing slash is dropped so that it isn't
  // doubled.
  expect(shareText(' Lava\r\nRun ', 'https://games.example/')).toBe(
    'I just built "Lava Run" with Vellumo! 🎮 Make your own game just by typing: https://games.example/Vellumo',
  );
  expect(shareText('')).toContain('I just built a game with Vellumo!');
});
