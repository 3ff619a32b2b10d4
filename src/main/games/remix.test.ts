/*
 * Checks what leaves a creator's folder for a remix and what arrives in the other player's. Each
 * `player` has a library in a fresh folder and a server that gives one fixed reply and notes what
 * it was asked. A creator's noted request body can therefore serve as the next player's reply,
 * which takes a game through the whole way from `sendRemixSource` to `remix`. Other tests hand
 * `buildOn` a made-up reply to reach the refusals.
 */
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { folderWith, newFolder } from '../../../test/helpers/folder';
import { BUSY } from '../../common/build';
import type { ServerRecord } from '../../common/server-reply';
import { folderGame } from '../build';
import { openLibrary } from './library';
import { checkRemixes, remix, sendRemixSource } from './remix';

/** A player whose server answers `j`. */
function player(j: ServerRecord = {}, signedIn = true) {
  // Filled by `call` below. Tests compare it whole, so a request too many fails them as well.
  const asked: { path: string; body?: unknown }[] = [];
  const library = openLibrary({
    userData: newFolder(),
    call: async (path, options) => {
      asked.push({ path, body: options?.body });
      return { ok: true, status: 200, j, stale: false };
    },
    // Null stands for being signed out, which `checkRemixes` answers with a 401.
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
  // The last two must be missing from `files` below: the record of which published game this is,
  // and a file of a kind that is not sent.
  for (const name of ['project.godot', 'main.gd', '.brimvale.json', 'hero.psd']) {
    writeFileSync(join(root, name), 'x');
  }
  await sendRemixSource(library, 'abcdef', folderGame('godot', root, 'Game-1'), 'Lava');
  // This is no published id, so the list below has one request and not two.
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

/** Builds on the game that this player's server answers, in a new folder. */
function buildOn({ library }: ReturnType<typeof player>, folder = newFolder(), isBuilding = false) {
  // The default folder is made anew for each call, so two copies do not share one. With
  // `isBuilding`, opening the finished copy is refused with `BUSY`, while the copying before it
  // goes on.
  return remix(
    {
      library,
      keeper: { keepVersion: () => null, saveToAccount: async () => ({ ok: true }) },
      newFolder: () => folder,
      openMyGame: async (id) =>
        isBuilding ? BUSY : { ok: true, root: folder, name: id, state: null as never },
    },
    'abcdef',
  );
}

test('pictures and 3D models come along: without them a game would not start', async () => {
  // Text in the form of a recorded location. It serves as the content of both the model and the
  // sound, to show that the two are treated differently.
  const place = 'location=+51.5007-000.1246/';
  // The model's file name is the hash of its content, so changing a single byte of it would make
  // the name wrong.
  const path = `assets/kit/${createHash('sha256').update(place).digest('hex')}.glb`;
  // No script names this one, and it is 5,000,000 bytes big; the copy has to succeed with it in
  // the folder.
  const triedOut = `assets/kit/${'e'.repeat(64)}.glb`;
  const root = folderWith({
    'project.godot': '',
    'main.gd': `load("res://${path}")`,
    'art/cat.png': 'a cat',
    'meow.ogg': place,
    'pixel.ttf': 'letters',
    [path]: place,
    [triedOut]: Buffer.alloc(5_000_000),
  });
  const creator = player();
  await sendRemixSource(creator.library, 'abcdef', folderGame('godot', root, 'Game-1'), 'Lava');
  const source = creator.asked[0]!.body as ServerRecord;
  const copy = await buildOn(player(source));
  const texts = [path, 'art/cat.png', 'meow.ogg', 'pixel.ttf'].map(
    (name) => copy.ok && readFileSync(join(copy.root, name), 'utf8'),
  );
  // In the sound the digits of the place are zeroed at the same length, while the model arrives
  // unchanged and still fits its name.
  expect(texts).toEqual([place, 'a cat', 'location=+00.0000-000.0000/', 'letters']);

  // Four base64 characters hold three bytes at most, so they cannot be the content that the first
  // name is the hash of. The second name has an ending that is not accepted.
  for (const name of [path, 'art/cat.exe']) {
    const wrong = { ...source, binary_assets: { [name]: 'eA==' } };
    expect(await buildOn(player(wrong))).toMatchObject({ text: 'That game could not be copied.' });
  }
});

test('of a game from Roblox nobody gets what it is made of', async () => {
  const { library, asked } = player();
  // Other tests send a folder with `project.godot`, so it is the two JSON files beside it that
  // must keep the request from being made.
  const root = folderWith({ 'project.godot': '', 'place.json': '', 'vellumo-import.json': '' });
  await sendRemixSource(library, 'abcdef', folderGame('godot', root, 'Game-1'), 'Lava');
  expect(asked).toEqual([]);
});

test('only real ids are asked for, at most 40, each once; signed out, none', async () => {
  // These run from `game100` to `game144`. The call puts an invalid id and a second `game100` in
  // front, and the request must still name `game100` to `game139`, each once.
  const ids = Array.from({ length: 45 }, (_, index) => `game${100 + index}`);
  const { library, asked } = player();
  await checkRemixes(library, ['x&y=1', 'game100', ...ids]);
  expect(asked).toEqual([{ path: `/remix/check?ids=${ids.slice(0, 40).join(',')}` }]);
  expect(await checkRemixes(player({}, false).library, ids)).toMatchObject({ status: 401 });
});

test('copies that the server gives no id are games apart', async () => {
  // The reply has no game id, so each copy needs one made on this computer; a shared one would let
  // the second copy replace the first in the list.
  const mia = player({ engine: 'godot', files: { 'project.godot': '' } });
  const ids = [await buildOn(mia), await buildOn(mia)].map((reply) => reply.ok && reply.id);
  expect(new Set(ids).size).toBe(2);
  expect(Object.keys(mia.library.games.load().games)).toEqual(ids);
});

test('a copy that comes in the middle of a Build is in My games, and one reads so', async () => {
  const mia = player({ engine: 'godot', name: 'Lava', files: { 'project.godot': '' } });
  // Opening fails, but the copy is already in the library, so the text names it and adds the
  // reason for the refusal.
  expect(await buildOn(mia, newFolder(), true)).toMatchObject({
    ok: false,
    text: `Your own copy of “Lava” is in My games. ${BUSY.text}`,
  });
  expect(Object.values(mia.library.games.load().games)).toMatchObject([{ name: 'Lava' }]);
});

// Each reply names an engine but lacks the file which that engine starts from, and brings the
// other engine's instead.
test.each([
  ['without a project', { engine: 'godot', files: { 'index.html': '<html>' } }],
  ['without a page', { engine: 'web', files: { 'project.godot': '' } }],
])('a copy %s makes no folder', async (_what, reply) => {
  // Only the parent exists beforehand. Finding it empty at the end shows that no half-made folder
  // under another name was left either.
  const folder = join(newFolder(), 'Game-1');
  const copy = await buildOn(player(reply), folder);
  expect(copy).toMatchObject({ ok: false, text: 'That game could not be copied.' });
  expect([existsSync(folder), readdirSync(join(folder, '..'))]).toEqual([false, []]);
});
