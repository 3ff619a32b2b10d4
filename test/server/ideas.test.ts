import { expect, test } from 'vitest';
import { CHALLENGES } from '../../src/renderer/ideas/challenges';
import { IDEAS } from '../../src/renderer/ideas/idea-cards';
import { firstGame } from '../../src/server/ai/builder/first-game';

test('the small builder makes a game of its own of every idea and challenge that is offered', () => {
  const games = [...IDEAS.map(({ text }) => text), ...CHALLENGES].map((text) => ({
    text,
    title: firstGame(text, '3d').settings.TITLE,
  }));
  // What it falls back to when it understood next to nothing.
  expect(games.filter(({ title }) => title === 'Cat and the Coins')).toEqual([]);
  expect(new Set(games.map(({ title }) => title)).size).toBeGreaterThan(games.length * 0.7);
});
