import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { isImported, markImported, projectState } from './import-mark';

test.each<[change: string, holds: boolean, file: string, text: string]>([
  ['the body of a script', true, 'enemy.gd', 'class_name Enemy\nextends Node\nvar speed = 2\n'],
  ['a class of another kind', false, 'enemy.gd', 'class_name Enemy\nextends Node2D\n'],
  ['a new script', true, 'main.gd', 'extends Node\n'],
  ['a new class', false, 'coin.gd', '@icon("res://coin.svg")\nclass_name Coin\n'],
  [
    'the nodes of a scene',
    true,
    'main.tscn',
    '[gd_scene load_steps=9 format=3 uid="uid://a"]\n[x]',
  ],
  ['the name of a scene', false, 'main.tscn', '[gd_scene format=3 uid="uid://b"]\n'],
  ['a picture', false, 'coin.svg', '<svg/>'],
  ['another game inside this one', true, 'Game-2/coin.svg', '<svg/>'],
  ['what Godot writes itself', true, 'enemy.gd.uid', 'uid://x'],
])('after a change of %s the last import holds: %s', async (_change, holds, file, text) => {
  const root = newFolder();
  const put = (name: string, content: string) => writeFileSync(join(root, name), content);
  mkdirSync(join(root, '.godot'));
  mkdirSync(join(root, 'Game-2'));
  put('Game-2/project.godot', '');
  put('enemy.gd', 'class_name Enemy\nextends Node\nvar speed = 1\n');
  put('main.tscn', '[gd_scene load_steps=3 format=3 uid="uid://a"]\n');
  await markImported(root, await projectState(root), 1);
  expect(await isImported(root, { sound: true })).toBe(false);

  put(file, text);
  expect(await isImported(root)).toBe(holds);
});

test.each([
  ['scripts and scenes alone', true, 'main.tscn', '[gd_scene format=3]\n'],
  ['a picture', false, 'coin.svg', '<svg/>'],
  ['a translation', false, 'words.csv', 'keys,en\n'],
  ['a named class', false, 'enemy.gd', 'class_name Enemy\n'],
  ['files that know each other by numbers', false, 'main.gd.uid', 'uid://x'],
])('a new game with %s may start without an import: %s', async (_with, holds, file, text) => {
  const root = newFolder();
  writeFileSync(join(root, 'project.godot'), 'config_version=5\n');
  writeFileSync(join(root, 'main.gd'), 'extends Node\n');
  writeFileSync(join(root, file), text);
  expect(await isImported(root, { sound: true })).toBe(holds);
});
