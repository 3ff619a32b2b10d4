import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { newFolder, writeFiles } from '../../../../test/helpers/folder';
import { mainScene, windowSize } from './project-file';

let game: string;
beforeEach(() => {
  game = newFolder();
});

function write(file: string, text = ''): void {
  writeFiles(game, { [file]: text });
}

test.each([
  ['the one that is set', 'res://scenes/menu.tscn', 'res://scenes/menu.tscn'],
  ['none when Godot finds it by its id', 'uid://abc', null],
  ['a main scene at the top when the set one is missing', 'res://gone.tscn', 'res://main.tscn'],
  ['never one outside the game', 'res://../outside.tscn', 'res://main.tscn'],
])('Play names %s', (_name, set, expected) => {
  const root = join(game, 'game');
  write('outside.tscn');
  for (const scene of ['a/main', 'arena', 'main', 'scenes/menu']) write(`game/${scene}.tscn`);
  write('game/project.godot', `[application]\nrun/main_scene="${set}"\n`);
  expect(mainScene(root)).toBe(expected);
});

test('takes the window size from the project, within reason', () => {
  write('project.godot', 'window/size/viewport_width = 5000\n');
  expect(windowSize(game)).toBe('3840x648');
});
