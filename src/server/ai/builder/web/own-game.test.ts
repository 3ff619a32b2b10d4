import { expect, test } from 'vitest';
import { currentTurn } from '../conversation';
import { digestOf } from '../scripts';
import { template } from '../templates';
import { webWork } from './index';
import { ownGame } from './own-game';

const ask = (page: string, wish: string) =>
  ownGame(page, currentTurn([{ role: 'user', content: wish }]), wish)!;

test('the script of an earlier builder is written anew, unless somebody has changed it', () => {
  const page = ask('', 'a game where a cat jumps over lava').html!;
  const script = template('web', 'arcade.html');
  const older = (text: string) => text.replace('const ctx', 'let ctx');
  const old = older(page).replace(digestOf(script), digestOf(older(script)));
  const isAnew = (text: string) => ask(text, 'make the cat bigger').edit!.text.includes('<script>');
  expect([page, old, old.replace('const keys', 'let keys')].map(isAnew)).toEqual([
    false,
    true,
    false,
  ]);
});

test.each([
  ['a game where a cat collects stars', 'make the stars bigger', '"sizes":{"⭐":1.4'],
  ['a fox catches mice', 'make the mice bigger', '"sizes":{"🐭":1.4'],
  ['a game where a robot shoots monsters', 'add a boss', '"sizes":{"💎":1,"👾":1}'],
  ['a game where a cat collects stars', 'make the trees pink', '"LEAVES":"ff7ab8"'],
  ['a game where a whale collects pearls', 'make the whale a puppy', '"hero":"🐶"'],
  // There is none: one drives a picture.
  ['a race with a car', 'make the kart blue', undefined],
])('in %s “%s” changes only what one sees', (game, wish, line) => {
  const changed = ask(ask('', game).html!, wish)?.edit?.text;
  expect(changed).toEqual(line && expect.stringContaining(line));
});

test('a game over a page answers questions', () => {
  const page = ask('', 'a game where a cat collects stars').html!;
  const turn = currentTurn([{ role: 'user', content: 'who am i' }]);
  const work = webWork(turn);
  work.next();
  expect(() => work.next([page])).toThrow(/You are a cat\./);
});

test('settings that somebody left unreadable are no reason to fail', () => {
  const page = ask('', 'a game where a cat jumps over lava').html!;
  const broken = page.replace(/(const game = \{.*)\};/, '$1,};');
  expect(broken).not.toBe(page);
  expect(ask(broken, 'make the cat bigger')).toBeNull();
});
