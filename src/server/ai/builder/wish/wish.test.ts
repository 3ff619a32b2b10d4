import { expect, test } from 'vitest';
import type { Settings } from '../settings';
import { COLORS } from '../words/colors';
import { changeGame, newGame } from './index';

const named = (settings: Settings) => ({
  kind: settings.KIND,
  hero: settings.HERO.name,
  item: settings.ITEM.name,
  enemy: settings.ENEMIES > 0 ? `${settings.ENEMIES} ${settings.ENEMY.name}` : '',
});

test.each([
  ['a game where a cat jumps over lava', { kind: 'jump', hero: 'cat', item: 'coin', enemy: '' }],
  [
    'a blue bunny collects 10 carrots and runs away from foxes',
    { kind: 'collect', hero: 'bunny', item: 'carrot', enemy: '2 fox' },
  ],
  [
    'a maze with 3 ghosts where a mouse looks for cheese',
    { kind: 'maze', hero: 'mouse', item: 'cheese', enemy: '3 ghost' },
  ],
  [
    'zombies attack! I want to shoot them with a laser',
    { kind: 'shoot', hero: 'cat', item: 'coin', enemy: '4 zombie' },
  ],
  [
    'a girl who rescues kittens from robots',
    { kind: 'collect', hero: 'girl', item: 'kitten', enemy: '2 robot' },
  ],
  // No list knows these two.
  [
    'a broccoli that hops over chocolate and collects wombats',
    { kind: 'jump', hero: 'broccoli', item: 'wombat', enemy: '' },
  ],
])('makes a new game of "%s"', (wish, expected) => {
  expect(named(newGame(wish))).toEqual(expected);
});

test('follows colours, numbers, the place and the name', () => {
  const race = newGame('a pink unicorn race in the snow, a black kart, 5 laps, called Ice Cup');
  expect(race).toMatchObject({
    TITLE: 'Ice Cup',
    HERO: { color: COLORS.pink },
    PAINT: COLORS.black,
    LENGTH: 5,
    WORLD: 'snow',
    WEATHER: 'snow',
  });
});

test.each<[string, Partial<Settings> | object]>([
  ['make the cat faster', { HERO_SPEED: 1.35 }],
  ['make the ghosts slower', { ENEMY_SPEED: 0.7, HERO_SPEED: 1 }],
  ['add more coins', { ITEMS: 25 }],
  ['20 coins and 5 lives', { ITEMS: 20, HEARTS: 5 }],
  ['remove the ghosts', { ENEMIES: 0 }],
  ['make the platforms red and the sky black', { PAINT: COLORS.red, SKY: COLORS.black }],
  [
    'the cat should be blue',
    { HERO: expect.objectContaining({ name: 'cat', color: COLORS.blue }) },
  ],
  ['turn the ghosts into zombies', { ENEMY: expect.objectContaining({ name: 'zombie' }) }],
  ['make it a dragon', { HERO: expect.objectContaining({ name: 'dragon' }) }],
  ['change the lava to water', { DANGER: expect.objectContaining({ name: 'water' }) }],
  ['make it night', { SKY: '1a2350', WORLD: 'lava' }],
  ['turn it into a race', { KIND: 'race', HERO: expect.objectContaining({ name: 'cat' }) }],
])('changes a game: "%s"', (wish, expected) => {
  const game = newGame('a cat jumps over lava and collects 16 coins, with 2 ghosts');
  const { settings, said } = changeGame(game, wish);
  expect(settings).toMatchObject(expected);
  expect(said.length).toBeGreaterThan(0);
});

test('changes nothing that it does not understand', () => {
  const game = newGame('a cat jumps over lava');
  for (const wish of [
    'add a helicopter',
    'make the ghosts slower',
    'write a poem',
    'make the door bigger',
    'add a constructor',
  ]) {
    expect(changeGame(game, wish)).toEqual({ settings: game, said: [] });
  }
});
