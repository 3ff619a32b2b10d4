import { expect, test } from 'vitest';
import { changeGame, newGame } from './index';

test.each([
  // By nature, and after the player's words
  ['a dragon game', 'breathe fire at'],
  ['zombies', 'shoot lasers at'],
  ['a shooting game', 'shoot your toy gun at'],
  ['a cat fights aliens', 'zap'],
  ['monkeys throwing coconuts', 'throw coconuts at'],
  ['a pillow fight', 'swing your pillow at'],
  ['a frog that shoots its tongue', 'flick your tongue at'],
  ['an archer shoots skeletons', 'shoot arrows at'],
  ['a dragon breathes fire at me', ''],
  ['a princess with a bow in her hair', ''],
  ['a dragon that breathes fire and collects gems', 'breathe fire at'],
  ['put out the fires', 'squirt water at'],
  // Nobody fights there.
  ['a cat that collects stars', ''],
  ['shooting stars', ''],
  ['shoot the ball into the goal', ''],
])('in “%s” one fights with what belongs there', (wish, does) => {
  expect(newGame(wish).WEAPON.does).toBe(does);
});

const DRAGON = 'a dragon game';
const CAT = 'a cat that collects stars and runs away from ghosts';
test.each([
  [CAT, 'make him breathe fire', { does: 'breathe fire at' }],
  [CAT, 'i want to shoot bananas at the ghosts', { does: 'throw bananas at' }],
  [CAT, 'give the ghosts guns', { does: '' }],
  [CAT, 'the ghosts should throw snowballs', { does: '' }],
  ['a shooting game', 'change the gun to a sword', { held: 'sword' }],
  [DRAGON, 'the dragon should not breathe fire', { does: 'zap' }],
  [DRAGON, 'make the fire blue', { does: 'breathe fire at', color: '3a86f0' }],
  [DRAGON, 'more fire', { does: 'breathe fire at', size: 1.4, count: 1 }],
  [DRAGON, 'i want to be a penguin', { does: 'throw snowballs at' }],
  ['a shooting game', 'give me a better gun', { held: 'gun', size: 1.4 }],
  ['a shooting game', 'more bullets', { held: 'gun', count: 2 }],
  ['a shooting game', 'shoot faster', { held: 'gun', pace: 1.4 }],
])('after “%s”, “%s” changes what one fights with', (game, wish, weapon) => {
  expect(changeGame(newGame(game), wish).settings.WEAPON).toMatchObject(weapon);
});
