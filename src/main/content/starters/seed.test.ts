import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { FileSandbox } from '../../engines';
import { pickStarterId, saysView, seedForPrompt, seedProject } from './seed';
import { getStarter } from './starters';

let folder: string;
beforeEach(() => {
  folder = newFolder();
});
const read = (file: string) => readFileSync(join(folder, file), 'utf8');

test('a new game gets the whole starter that its request asks for', () => {
  const seed = seedForPrompt('a racing game');
  expect(seed.starterId).toBe('godot-baseplate');
  const starter = getStarter('godot-baseplate')!;
  expect(seed(new FileSandbox(folder))).toEqual(Object.keys(starter));
  expect(readdirSync(folder).sort()).toEqual(Object.keys(starter).sort());
  expect(read('player.gd')).toBe(starter['player.gd']);
});

test("the player's own files stay as they are", () => {
  writeFileSync(join(folder, 'main.gd'), 'mine');
  const sandbox = new FileSandbox(folder);
  expect(seedProject(sandbox)).toEqual(['project.godot', 'main.tscn', 'README.md']);
  expect(read('main.gd')).toBe('mine');
  expect(seedProject(sandbox, 'godot-baseplate')).toBeNull();
});

test('two games from one starter keep their saved coins apart', () => {
  const games = ['one', 'two'].map((name) => {
    seedProject(new FileSandbox(join(folder, name)), 'godot-baseplate');
    return read(join(name, 'project.godot'));
  });
  const folders = games.map((project) => {
    const application = project.split('\n[display]')[0]!;
    expect(application).toContain('\nconfig/use_custom_user_dir=true\n');
    return /config\/custom_user_dir_name="(Vellumo\/games\/[\w-]+)"/.exec(application)?.[1];
  });
  expect(folders[0]).toBeDefined();
  expect(folders[0]).not.toBe(folders[1]);
});

test.each([
  ['', '3D'],
  ['make a 2D platformer', '2D'],
  ['a two-dimensional maze', '2D'],
  ['a 2D game with 3D dice', '3D'],
  ['not 2D please', '3D'],
  ['no pixel art', '3D'],
  ["don't make it 2D", '3D'],
  ['dont make it 2D', '3D'],
  ['don’t make it 2D', '2D'],
  ['pixel art shooter', '2D'],
  ['8-bit runner', '2D'],
  ['keep it flat', '2D'],
  ['flat-style puzzle', '2D'],
  ['a flat world', '3D'],
  ['a top-down racer', '3D'],
])('"%s" starts in %s', (prompt, view) => {
  expect(pickStarterId(prompt)).toBe(view === '2D' ? 'godot-empty' : 'godot-baseplate');
});

test.each([
  ['make a 3D obby', true],
  ['a 2d maze', true],
  ['a boat', false],
  ['a pixel boat', false],
  ['a 2D game with 3D dice', false],
  ['dont make it 3d', false],
  ['add a 2D minimap', false],
  ['show a 2D map', false],
])('"%s" counts more than the picked starter: %s', (prompt, counts) => {
  expect(saysView(prompt)).toBe(counts);
});
