import { existsSync, readdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { folderWith, newFolder } from '../../../test/helpers/folder';
import type { ServerRecord } from '../../common/server-reply';
import { folderGame } from '../build';
import { openLibrary } from './library';
import { checkRemixes, remix, sendRemixSource } from './remix';

/** A player whose server answers `j`. */
function player(j: ServerRecord = {}, signedIn = true) {
  const asked: { path: string; body?: unknown }[] = [];
  const library = openLibrary({
    userData: newFolder(),
    call: async (path, options) => {
      asked.push({ path, body: options?.body });
      return { ok: true, status: 200, j, stale: false };
    },
    player: () => (signedIn ? { username: 'mia', token: 'x' } : null),
    isBuilding: () => false,
    tell() {},
    log() {},
  });
  return { library, asked };
}

test('a creator sends the texts of the game, and not whose published game it is', async () => {
  const { library, asked } = player();
  const root = newFolder();
  for (const name of ['project.godot', 'main.gd', '.brimvale.json', 'hero.png']) {
    writeFileSync(join(root, name), 'x');
  }
  await sendRemixSource(library, 'abcdef', folderGame('godot', root, 'Game-1'), 'Lava');
  await sendRemixSource(library, '../wallet', folderGame('godot', root, 'Game-1'), 'Lava');
  expect(asked).toEqual([
    {
      path: '/remix/src/abcdef',
      body: {
        game_id: library.games.idForKey(`godot:${root}`),
        name: 'Lava',
        engine: 'godot',
        files: { 'main.gd': 'x', 'project.godot': 'x' },
      },
    },
  ]);
});

test('of a game from Roblox nobody gets what it is made of', async () => {
  const { library, asked } = player();
  const root = folderWith({ 'project.godot': '', 'place.json': '', 'vellumo-import.json': '' });
  await sendRemixSource(library, 'abcdef', folderGame('godot', root, 'Game-1'), 'Lava');
  expect(asked).toEqual([]);
});

test('only real ids are asked for, at most 40, each once; signed out, none', async () => {
  const ids = Array.from({ length: 45 }, (_, index) => `game${100 + index}`);
  const { library, asked } = player();
  await checkRemixes(library, ['x&y=1', 'game100', ...ids]);
  expect(asked).toEqual([{ path: `/remix/check?ids=${ids.slice(0, 40).join(',')}` }]);
  expect(await checkRemixes(player({}, false).library, ids)).toMatchObject({ status: 401 });
});

test('copies that the server gives no id are games apart', async () => {
  const { library } = player({ engine: 'godot', files: { 'project.godot': '' } });
  const copy = () =>
    remix(
      {
        library,
        keeper: { keepVersion: () => null, saveToAccount: async () => ({ ok: true }) },
        newFolder,
        openMyGame: async (id) => ({ ok: true, root: '', name: id, state: null as never }),
      },
      'abcdef',
    );
  const ids = [await copy(), await copy()].map((reply) => reply.ok && reply.id);
  expect(new Set(ids).size).toBe(2);
  expect(Object.keys(library.games.load().games)).toEqual(ids);
});

test.each([
  ['without a project', { engine: 'godot', files: { 'index.html': '<html>' } }],
  ['without a page', { engine: 'web', files: { 'project.godot': '' } }],
])('a copy %s makes no folder', async (_what, reply) => {
  const { library } = player(reply);
  const folder = join(newFolder(), 'Game-1');
  const copy = await remix(
    {
      library,
      keeper: { keepVersion: () => null, saveToAccount: async () => ({ ok: true }) },
      newFolder: () => folder,
      openMyGame: async () => ({ ok: false, text: '' }),
    },
    'abcdef',
  );
  expect(copy).toMatchObject({ ok: false, text: 'That game could not be copied.' });
  expect([existsSync(folder), readdirSync(join(folder, '..'))]).toEqual([false, []]);
});
