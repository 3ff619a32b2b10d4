import { expect, test } from 'vitest';
import { currentTurn } from './conversation';
import { isUnderstood, newGame } from './wish';

test('a game like a picture gets its colours, and nothing else that is told of it', () => {
  const picture = [
    'Make a game like this picture.',
    '',
    '[The player attached a picture. What it shows:]',
    '- Setting: a bright, wide picture, pink at the top, yellow at the bottom',
    '- Style notes: The brightness was measured, for a race of dragons.',
    '[Use this as inspiration.]',
  ].join('\n');
  const { wish } = currentTurn([{ role: 'user', content: picture }]);
  expect(isUnderstood(wish)).toBe(true);
  expect(newGame(wish)).toMatchObject({ KIND: 'collect', SKY: 'ff7ab8', GROUND: 'ffd43a' });
});
