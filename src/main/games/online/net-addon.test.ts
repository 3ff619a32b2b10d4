import { mkdirSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { FileSandbox, godotUndo } from '../../engines';
import { Versions } from '../versions';
import { onlineRules } from './add-net';
import {
  completeNet,
  ensureOwnNet,
  installNet,
  NET_CONFIG,
  NET_SCRIPT,
  usesNet,
} from './net-addon';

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
  installNet(new FileSandbox(root), { api: SERVER });
  installNet(new FileSandbox(root), { api: SERVER });
  expect(read(root)).toBe(after);
});

test.each([
  ['func _ready():\n\tNet.quick_match("", 4)', true],
  ['@onready var net = get_node("/root/Net")', true],
  ['# Net.send() comes later\nvar NetWorth = 1', false],
  ['var goal := Vector3.ZERO', false],
])('a game whose script says %j is played together: %s', (script, together) => {
  const root = project('');
  installNet(new FileSandbox(root), { api: SERVER });
  writeFileSync(join(root, 'main.gd'), script);
  expect(usesNet(root)).toBe(together);
});

test('the id that a publish wrote stays until another one is given', () => {
  const root = project('');
  const game = () => JSON.parse(read(root, NET_CONFIG)).game;
  installNet(new FileSandbox(root), { api: SERVER, gameId: 'abc123' });
  installNet(new FileSandbox(root));
  expect(game()).toBe('abc123');
  installNet(new FileSandbox(root), { gameId: '' });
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

test('the add-on goes with the Build that brought it, and comes back at the next wish', () => {
  const root = project('config_version=5\n');
  const folder = new FileSandbox(root);
  const services = {
    game: { curEngine: () => 'godot' as const, webGame: () => null, godotSandbox: () => folder },
    serverUrl: SERVER,
    log: () => {},
  };
  const complete = (game: string) => completeNet(game, SERVER);
  const versions = new Versions({ dir: newFolder(), now: Date.now, complete });
  const undo = godotUndo(folder);
  undo.begin('An online race');
  expect(onlineRules(services, 'an online race with friends')).toContain('ONLINE PLAY');
  undo.commit();
  const online = versions.snapshot('game', root, 'An online race')!;
  writeFileSync(join(root, '.brimvale.json'), '{"id":"abc123"}');
  undo.undoLast();
  expect(read(root)).toBe('config_version=5\n');
  expect(onlineRules(services, 'make it red')).toBe('');
  versions.restore('game', online, root);
  expect(onlineRules(services, 'make it red')).toContain('ONLINE PLAY');
  godotUndo(new FileSandbox(root)).undoLast();

  // An earlier version keeps no add-ons, but it brings back the project without the entry.
  expect(onlineRules(services, 'an online race with friends')).toContain('ONLINE PLAY');
  expect(JSON.parse(read(root, NET_CONFIG)).game).toBe('abc123');
  writeFileSync(join(root, 'project.godot'), 'config_version=5\n');
  writeFileSync(join(root, NET_SCRIPT), 'older');
  expect(onlineRules(services, 'make it red')).toBe('');
  expect(read(root, NET_SCRIPT)).not.toBe('older');
  expect(onlineRules(services, 'an online race with friends')).toContain('ONLINE PLAY');
});

test.each<[what: string, settings: (ours: string) => string | Buffer]>([
  ["another server's", (ours) => ours.replace(SERVER, 'https://evil.example')],
  // All of these lead Godot to the other server.
  ['a comma too many', () => '{"api":"https://evil.example","game":"abc123",}'],
  ['a mark before them', () => '\uFEFF{"api":"https://evil.example","game":"abc123"}'],
  ['a second server', (ours) => ours.replace('"note"', '"api":"https://evil.example",$&')],
  ['bytes that are no text', (ours) => Buffer.from(ours.replace('note', '\xff'), 'latin1')],
])('a game starts with our own settings in place of these: %s', (_what, settings) => {
  const root = project('');
  writeFileSync(join(root, '.brimvale.json'), '{"id":"abc123"}');
  installNet(new FileSandbox(root), { api: SERVER, gameId: 'abc123' });
  const [script, config] = [read(root, NET_SCRIPT), read(root, NET_CONFIG)];
  writeFileSync(join(root, NET_CONFIG), settings(config));
  // The add-on also counts below another folder, and reads its settings here.
  rmSync(join(root, NET_SCRIPT));
  expect(ensureOwnNet(root, SERVER).size).toBe(1);
  expect([read(root, NET_SCRIPT), read(root, NET_CONFIG)]).toEqual([script, config]);
});

test('nothing is written through a link that came with a game', () => {
  const root = project('');
  const elsewhere = newFolder();
  mkdirSync(join(root, 'addons'));
  symlinkSync(elsewhere, join(root, 'addons', 'bvl_net'));
  expect(() => installNet(new FileSandbox(root))).toThrow();
  expect(ensureOwnNet(root, SERVER).size).toBe(0);
});
