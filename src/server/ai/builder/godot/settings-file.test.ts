import { expect, test } from 'vitest';
import { readSettings } from '../../../../common/games/game-settings';
import { completeSettings, isEarlier } from '../settings';
import { newGame } from '../wish';
import { writeSettings } from './settings-file';

test('reads what it wrote, with a line that somebody changed by hand', () => {
  const game = newGame('a pink unicorn race with 2 dragons and a wolf');
  const file = writeSettings(game);
  expect(completeSettings(readSettings(file))).toEqual(game);
  const changed = file.replace(/^const SKY .*$/m, 'const SKY := Color.RED.darkened(0.2)');
  expect(completeSettings(readSettings(changed)).ENEMIES).toEqual(game.ENEMIES);
});

test('a game in which somebody left nothing to win has the usual', () => {
  const found = readSettings('const KIND := "shoot"\nconst ITEMS := []\nconst ENEMIES := []');
  expect(completeSettings(found)).toMatchObject({ ITEMS: [], ENEMIES: [{ name: 'alien' }] });
});

test('reads a game from before there were several kinds of enemies', () => {
  const found = readSettings(`const KIND := "jump"
const ITEM := {"name":"star","plural":"stars","shape":"star","color":"ffd23c"}
const ITEMS := 7
const ENEMY := {"name":"slime","plural":"slimes","color":"58d68d"}
const ENEMIES := 0`);
  expect(isEarlier(found)).toBe(true);
  expect(completeSettings(found)).toMatchObject({
    KIND: 'jump',
    ITEMS: [{ name: 'star', count: 7 }],
    ENEMIES: [],
  });
});

test('reads a game from before a sword was what one fights with', () => {
  const found = readSettings(`const KIND := "collect"
const PIECES := [{"name":"map","script":"parts/small_map.gd"},{"name":"sword","script":"player_attack.gd"}]`);
  expect(isEarlier(found)).toBe(true);
  const { WEAPON, PIECES } = completeSettings(found);
  expect([WEAPON.held, PIECES.map(({ name }) => name)]).toEqual(['sword', ['map']]);
});
