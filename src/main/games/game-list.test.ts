import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../test/helpers/folder';
import { GameList } from './game-list';

let folder: string;
let file: string;
let list: GameList;
beforeEach(() => {
  folder = newFolder();
  file = join(folder, 'my-games.json');
  list = open();
});

function open(): GameList {
  return new GameList({ file, versionsDir: join(folder, 'versions'), now: () => 5, log: () => {} });
}

const KEY = 'godot:C:/Games/Game-3';

test('a game keeps its id, the one of its folder or the one it came with', () => {
  // As an older application may have left it.
  list.store({ auto: true, games: { pcc21e97c1973a05: { id: 'pcc21e97c1973a05' } } });
  expect(list.register({ engine: 'godot', key: KEY, name: 'Lava' })).toBe('pcc21e97c1973a05');
  expect(list.register({ engine: 'godot', key: KEY })).toBe('pcc21e97c1973a05');
  expect(list.load().games).toEqual({
    pcc21e97c1973a05: {
      id: 'pcc21e97c1973a05',
      engine: 'godot',
      key: KEY,
      root: null,
      name: 'Lava',
      updated: 5,
    },
  });

  list.adopt('abc123', folder, 'Race');
  list.setRemix('abc123', { username: 'tom' });
  expect(list.register({ engine: 'godot', key: `godot:${folder}` })).toBe('abc123');
  list.adopt('abc123', folder, 'Race 2');
  expect(list.entry('abc123')).toMatchObject({ name: 'Race 2', remix: { username: 'tom' } });
  expect(Object.keys(list.load().games)).toHaveLength(2);
});

test('a game that lies elsewhere by now keeps its id from the next one in its first folder', () => {
  const id = list.register({ engine: 'godot', key: KEY, root: 'C:/Games/Game-3' });
  list.adopt(id, 'C:/Games/Game-5');
  const next = list.register({ engine: 'godot', key: KEY, root: 'C:/Games/Game-3' });
  expect(list.idForKey(KEY)).toBe(next);
  expect(list.entry(id)!.root).toBe('C:/Games/Game-5');
});

test('a damaged list is set aside, and one that cannot be read now stays as it is', () => {
  writeFileSync(file, '{"auto": false, "games": {"abc1');
  expect(list.load()).toEqual({ auto: true, games: {} });
  list.setAuto(false);
  const aside = readdirSync(folder).find((name) => name.endsWith('.bad'));
  expect(readFileSync(join(folder, aside!), 'utf8')).toContain('abc1');
  expect(JSON.parse(readFileSync(file, 'utf8'))).toEqual({ auto: false, games: {} });

  // What reading a folder gives is an error like that of a locked file.
  file = join(folder, 'locked');
  mkdirSync(file);
  list = open();
  expect(list.readable).toBe(false);
  expect(list.register({ engine: 'godot', key: KEY })).toBe('pcc21e97c1973a05');
  expect(readdirSync(file)).toEqual([]);
});

test('a game that gets another id takes its versions along, also after a crash in between', () => {
  const id = list.register({ engine: 'godot', key: KEY });
  mkdirSync(join(folder, 'versions', id), { recursive: true });
  // The list was written, and then the power went.
  list.store({ auto: true, games: { pcnew: { id: 'pcnew', key: KEY, was: id } } });
  expect(open().load().games).toEqual({ pcnew: { id: 'pcnew', key: KEY } });
  expect(readdirSync(join(folder, 'versions'))).toEqual(['pcnew']);

  const fresh = list.renew('pcnew');
  expect(list.idForKey(KEY)).toBe(fresh);
  expect(existsSync(join(folder, 'versions', fresh))).toBe(true);
});
