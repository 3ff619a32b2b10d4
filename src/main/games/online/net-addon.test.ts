import { mkdirSync, readFileSync, symlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { completeNet, installNet, NET_CONFIG, NET_SCRIPT, trustedNet } from './net-addon';

const SERVER = 'https://play.example';
const NET = 'Net="*res://addons/bvl_net/net.gd"';

function project(text: string): string {
  const root = newFolder();
  writeFileSync(join(root, 'project.godot'), text);
  return root;
}
const read = (root: string, file = 'project.godot') => readFileSync(join(root, file), 'utf8');

test.each([
  ['no autoloads', 'config_version=5\n\n\n', `config_version=5\n\n[autoload]\n\n${NET}\n`],
  ['others', '[autoload]\n\nA="*res://a.gd"\n', `[autoload]\n\n${NET}\n\nA="*res://a.gd"\n`],
  ['its own Net', '[autoload]\nNet ="*res://my.gd"\n', '[autoload]\nNet ="*res://my.gd"\n'],
])('a project with %s gets the add-on once', (_name, before, after) => {
  const root = project(before);
  installNet(root, { api: SERVER });
  installNet(root, { api: SERVER });
  expect(read(root)).toBe(after);
});

test('the id that a publish wrote stays until another one is given', () => {
  const root = project('');
  const game = () => JSON.parse(read(root, NET_CONFIG)).game;
  installNet(root, { api: SERVER, gameId: 'abc123' });
  installNet(root);
  expect(game()).toBe('abc123');
  installNet(root, { gameId: '' });
  expect(game()).toBe('');
});

test('a game that counts on the add-on gets it; its publish record says which game it is', () => {
  const plain = project('[autoload]\nNet="*res://my.gd"\n');
  completeNet(plain, SERVER);
  expect(() => read(plain, NET_SCRIPT)).toThrow();
  const root = project(`[autoload]\n${NET}\n`);
  writeFileSync(join(root, '.brimvale.json'), '{"id":"abc123"}');
  completeNet(root, SERVER);
  expect(JSON.parse(read(root, NET_CONFIG))).toMatchObject({ api: SERVER, game: 'abc123' });
});

test('the add-on is not trusted with settings that lead to another server', () => {
  const root = project('');
  installNet(root, { api: SERVER });
  expect(trustedNet(root, SERVER).size).toBe(1);
  installNet(root, { api: 'https://evil.example' });
  expect(trustedNet(root, SERVER).size).toBe(0);
});

test('nothing is written through a link that came with a game', () => {
  const root = project('');
  const elsewhere = newFolder();
  mkdirSync(join(root, 'addons'));
  symlinkSync(elsewhere, join(root, 'addons', 'bvl_net'));
  expect(() => installNet(root)).toThrow();
});
