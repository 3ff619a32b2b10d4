/*
 * Checks that a game survives the trip from settings to the text of a settings file and back. Text
 * comes from `writeSettings`, partly overwritten by hand, or is typed out in an older form.
 * `readSettings` parses it and `completeSettings` turns the result into whole settings, which are
 * compared with the game or with the expected part of it. Where a wish is played through,
 * `changedSettings` edits the text and the result is read once more.
 */
import { expect, test } from 'vitest';
import { readSettings } from '../../../../common/games/game-settings';
import { completeSettings, isEarlier } from '../settings';
import { newGame } from '../wish';
import { changedSettings, writeSettings } from './settings-file';

test('reads what it wrote, with a line that somebody changed by hand', () => {
  const game = newGame('a pink unicorn race with 2 dragons and a wolf');
  const file = writeSettings(game);
  expect(completeSettings(readSettings(file))).toEqual(game);
  const changed = file.replace(/^const SKY .*$/m, 'const SKY := Color.RED.darkened(0.2)');
  expect(completeSettings(readSettings(changed)).ENEMIES).toEqual(game.ENEMIES);
});

test.each([
  ['const ITEMS := 5', { ITEMS: [{ name: 'coin', count: 15 }], ENEMIES: [{ name: 'bear' }] }],
  ['const ENEMIES := 5', { ITEMS: [{ name: 'fish' }], ENEMIES: [{ name: 'ghost' }] }],
  [
    'const ENEMIES := [{"name":"wolf","count":3}, "owl"] # mine',
    {
      ENEMIES: [
        { plural: 'wolves', count: 3 },
        { color: expect.any(String), count: 1 },
      ],
    },
  ],
  ['const HERO: Dictionary = {\n\t# mine\n\t"name": "pig",\n}', { HERO: { plural: 'pigs' } }],
  ['const HERO := {\r\n\t# mine\r\n\t"name": "pig",\r\n}', { HERO: { plural: 'pigs' } }],
  ['const HERO_SPEED := "fast"', { HERO_SPEED: 1 }],
])(
  'a game in which somebody wrote %j goes on, and each wish changes its own line',
  (line, told) => {
    const file = writeSettings(newGame('a cat collects 8 fish and runs away from 2 bears'));
    const [, name] = /^const (\w+)/.exec(line)!;
    // Puts the row's text in place of the one generated line, even if it spans several lines.
    const written = file.replace(new RegExp(`^const ${name} .*$`, 'm'), () => line);
    const game = completeSettings(readSettings(written));
    expect(game).toMatchObject(told);
    // Only HERO differs, so a row's odd line for another setting has to come through the edit,
    // while an odd HERO has to be replaced whole, down to its closing brace.
    const next = { ...game, HERO: newGame('a dragon').HERO };
    expect(completeSettings(readSettings(changedSettings(written, game, next)))).toEqual(next);
  },
);

test('a game in which somebody left nothing to win has the usual', () => {
  const found = readSettings('const KIND := "shoot"\nconst ITEMS := []\nconst ENEMIES := []');
  expect(completeSettings(found)).toMatchObject({ ITEMS: [], ENEMIES: [{ name: 'alien' }] });
});

test('reads a game from before there were several kinds of enemies, also once it is changed', () => {
  // Here ITEM describes the thing and ITEMS is only its number, so 7 stars become one entry with
  // count 7, and 0 enemies an empty list.
  const file = `const KIND := "jump"
const ITEM := {"name":"star","plural":"stars","shape":"star","color":"ffd23c"}
const ITEMS := 7
const ENEMY := {"name":"slime","plural":"slimes","color":"58d68d"}
const ENEMIES := 0`;
  const found = readSettings(file);
  expect(isEarlier(found)).toBe(true);
  const game = completeSettings(found);
  expect(game).toMatchObject({
    KIND: 'jump',
    ITEMS: [{ name: 'star', count: 7 }],
    ENEMIES: [],
  });
  // Nothing is wished for here, yet settings such as TITLE have no line and must be added.
  expect(completeSettings(readSettings(changedSettings(file, game, game)))).toEqual(game);
});

test('reads a game from before a sword was what one fights with', () => {
  // The sword moves from PIECES to `WEAPON.held`, which leaves only the map.
  const found = readSettings(`const KIND := "collect"
const PIECES := [{"name":"map","script":"parts/small_map.gd"},{"name":"sword","script":"player_attack.gd"}]`);
  expect(isEarlier(found)).toBe(true);
  const { WEAPON, PIECES } = completeSettings(found);
  expect([WEAPON.held, PIECES.map(({ name }) => name)]).toEqual(['sword', ['map']]);
});
