import { cpSync, existsSync, mkdirSync, renameSync, symlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { GodotFolders } from './godot-folder';

let folders: GodotFolders;
let keyFile: string;
let game: string;
beforeEach(() => {
  keyFile = join(newFolder(), 'data', 'key');
  folders = new GodotFolders(keyFile);
  game = join(newFolder(), 'game');
  mkdirSync(join(game, '.godot'), { recursive: true });
  writeFileSync(join(game, '.godot', 'cache'), '');
});
const cached = (root = game) => existsSync(join(root, '.godot', 'cache'));
const cache = () => writeFileSync(join(game, '.godot', 'cache'), '');

test('what came with a game goes, what was made here stays', () => {
  expect(folders.isOwn(game)).toBe(false);
  folders.claim(game);
  expect(cached()).toBe(false);

  cache();
  new GodotFolders(keyFile).claim(game);
  expect(cached()).toBe(true);
  new GodotFolders(join(newFolder(), 'key')).claim(game);
  expect(cached()).toBe(false);
});

test('a copy of the folder counts in no other game', () => {
  folders.claim(game);
  cache();
  const copy = join(newFolder(), 'copy');
  cpSync(game, copy, { recursive: true });
  expect(folders.isOwn(copy)).toBe(false);
  folders.claim(copy);
  expect(cached(copy)).toBe(false);
});

test('a link in its place goes, and nothing behind it', () => {
  const elsewhere = join(newFolder(), 'elsewhere');
  folders.claim(game);
  cache();
  renameSync(join(game, '.godot'), elsewhere);
  symlinkSync(elsewhere, join(game, '.godot'), 'junction');
  folders.claim(game);
  expect(cached()).toBe(false);
  expect(existsSync(join(elsewhere, 'cache'))).toBe(true);
});

test.each([
  ['res://addons/physics/physics.gdextension\n', true],
  ['res://notes.txt\n', false],
  ['res://.godot/a.gdextension\n', false],
  ['res://a/../.godot/a.gdextension\n', false],
  ['/evil/a.gdextension\n', false],
])('a game that lists the library %j keeps the folder: %s', (list, keeps) => {
  folders.claim(game);
  writeFileSync(join(game, '.godot', 'extension_list.cfg'), list);
  expect(folders.isOwn(game)).toBe(keeps);
});
