/*
 * Checks the text that robloxPrompt makes of a game's files and memory: first line by line for a
 * small 2D game, then for a 3D one, for one with a settings file and for one that is far too long.
 * Both tests start from the same small set of files, and the second replaces or adds single files
 * in it.
 */
import { expect, test } from 'vitest';
import { withoutPictures } from '../../common/pictures/reading';
import { robloxPrompt } from './roblox-prompt';

const FILES = {
  'project.godot': '',
  'main.tscn': '[node name="Main" type="Node2D"]',
  'player.gd':
    'func _ready():\n\tadd_to_group("heroes")\nfunc double_jump():\n\tif Input.is_action_just_pressed("ui_accept"): pass\n',
  'main.gd': 'func start_wave(): pass',
};

test('a game is told in words: what it is, what it can do, how it is played', () => {
  // The summary's double space and line break come out as single spaces, the empty style is
  // dropped, and of nine decisions the first six are told.
  const memory = {
    summary: 'A  frog\njumps.',
    style: ['neon', { text: 'big letters' }, ''],
    decisions: Array.from({ length: 9 }, (_, index) => `d${index}`),
  };
  const prompt = robloxPrompt({ name: 'Frog', memory, files: FILES });
  // `_ready` is missing among the abilities, as a name must begin with a letter, and `main` is
  // told once though it is both scene and script.
  expect(prompt.split('\n')).toEqual([
    'Make a Roblox version of my phone game "Frog".',
    'What it is: A frog jumps.',
    'Style: neon; big letters',
    'Decided on the phone: d0; d1; d2; d3; d4; d5',
    'From the phone game (2D): parts main, player; it can start wave, double jump; things: heroes; controls: accept.',
    'Rebuild the same gameplay the Roblox way (turn the 2D game into a 3D Roblox game, Roblox controls, server scripts for scoring and winning, a leaderboard if it has a score). Keep the same name, goal and feel.',
  ]);
});

test('a 3D game of this computer stays one; a long prompt ends at its limit', () => {
  const files = { ...FILES, 'main.tscn': 'type="Node3D"' };
  const own = robloxPrompt({ name: '', files, from: 'Godot' });
  expect(own).toMatch(/^Make a Roblox version of my Godot game "My game"\.\nFrom .*\(3D\)/);
  expect(own).not.toContain('turn the 2D game');

  // With settings, their line takes the place of the one that begins "From".
  const settings = { 'settings.gd': 'const KIND := "maze"\n' };
  const small = robloxPrompt({ files: { ...files, ...settings }, from: 'Godot' });
  expect(small).toContain('\nSettings: {"KIND":"maze"}\n');
  expect(withoutPictures(small)).not.toContain('KIND');

  const many = Array.from({ length: 24 }, (_, index) => `func ${'x'.repeat(60)}${index}(): pass`);
  const long = robloxPrompt({
    name: 'x'.repeat(99),
    memory: {
      summary: 'x'.repeat(400),
      style: Array.from({ length: 5 }, (_, index) => String(index).repeat(99)),
      decisions: Array.from({ length: 6 }, (_, index) => String(index).repeat(99)),
    },
    files: { 'a.gd': many.join('\n'), 'b.gd': 'add_to_group("'.concat('g'.repeat(200), '")') },
  });
  // The limit includes the ellipsis: at most 1899 characters of text, then one more.
  expect([long.length, long.at(-1)]).toEqual([1900, '…']);
});
