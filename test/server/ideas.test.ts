/*
 * Feeds the text of each idea card and challenge to `firstGame` and checks that the hero is a
 * known creature, the title is not the fallback, and titles seldom repeat.
 */
import { expect, test } from 'vitest';
import { CHALLENGES } from '../../src/renderer/ideas/challenges';
import { IDEAS } from '../../src/renderer/ideas/idea-cards';
import { firstGame } from '../../src/server/ai/builder/first-game';
import { creature } from '../../src/server/ai/builder/words/creatures';

test('the small builder makes a game of its own of every idea and challenge that is offered', () => {
  const games = [...IDEAS.map(({ text }) => text), ...CHALLENGES].map((text) => {
    const { TITLE, HERO } = firstGame(text, '3d').settings;
    return { text, title: TITLE, hero: HERO.name };
  });
  expect(games.filter(({ hero }) => !creature(hero))).toEqual([]);
  // What it falls back to when it understood next to nothing.
  expect(games.filter(({ title }) => title === 'Cat and the Coins')).toEqual([]);
  // Some titles may coincide: of 20 games, at least 15 need different ones, as 14 is not more than
  // 0.7 × 20.
  expect(new Set(games.map(({ title }) => title)).size).toBeGreaterThan(games.length * 0.7);
});
