import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import type { MadePicture } from '../../../common/pictures/making';
import { type VisionRequest, withoutPictures } from '../../../common/pictures/reading';
import type { ServerRecord } from '../../../common/server-reply';
import type { Account } from '../../app';
import { FileSandbox } from '../../engines';
import { slug } from './image-client';
import { type ImageServices, imageHandlers } from './image-handlers';
import { visionHandlers } from './vision-handlers';

type Options = Parameters<Account['call']>[1];

let calls: { path: string; options: Options }[];
let sent: unknown[][];
let shown: string[];
let reply: { status: number; j: ServerRecord; stale?: boolean };
let folder: string;
let services: ImageServices;

beforeEach(() => {
  calls = [];
  sent = [];
  shown = [];
  folder = newFolder();
  services = {
    account: {
      call: async (path, options) => {
        calls.push({ path, options });
        return { ok: reply.status === 200, stale: false, ...reply };
      },
    },
    signedIn: () => true,
    send: (...event: unknown[]) => void sent.push(event),
    log: () => {},
    isBuilding: () => false,
    game: {
      webGame: () => null,
      curEngine: () => 'godot',
      godotSandbox: () => new FileSandbox(join(folder, 'game')),
    },
    folders: { pictures: join(folder, 'pictures'), documents: join(folder, 'documents') },
    showFile: (path) => void shown.push(path),
  };
});

const IMAGE = `data:image/png;base64,${Buffer.from('picture').toString('base64')}`;
const ASKED: VisionRequest = {
  image: IMAGE,
  kind: 'image',
  frames: 1,
  hint: '',
  text: 'like this',
  mode: 'build',
};
const MADE: MadePicture = { image: IMAGE, prompt: 'Red Dragon, flying!', use: 'any' };
const bodyOf = (at = 0) => calls[at]!.options!.body as Record<string, unknown>;

test.each([
  ['video', 9, 6],
  ['video', 2, 4],
  ['video', undefined, 4],
  ['image', 5, 1],
])('a %s with %s frames is sent with %i', async (kind, frames, count) => {
  reply = { status: 200, j: { description: { genre: 'race' }, bvl: { charged_usd: 0.001 } } };
  const asked = { ...ASKED, kind, frames, hint: 'x'.repeat(500) } as VisionRequest;
  const answer = await visionHandlers(services)['vision-describe'](asked);
  expect(answer).toMatchObject({ ok: true, charged: 0.001 });
  expect(bodyOf()).toMatchObject({ frames: count, hint: 'x'.repeat(300) });
});

test('a description without a word in it is no description', async () => {
  reply = { status: 200, j: { description: { genre: '', objects: [] }, bvl: { balance_usd: 3 } } };
  expect(await visionHandlers(services)['vision-describe'](ASKED)).toMatchObject({
    ok: false,
    text: 'The picture could not be read. Please try another one.',
  });
  expect(sent).toEqual([['wallet', 3]]);
});

test('what comes back for an account that has left changes nothing about the next one', async () => {
  const { 'vision-describe': read } = visionHandlers(services);
  reply = { status: 401, j: {}, stale: true };
  expect(await read(ASKED)).toMatchObject({ ok: false, code: 'no_access' });
  reply = {
    status: 200,
    j: { description: { genre: 'race' }, bvl: { balance_usd: 3 } },
    stale: true,
  };
  expect(await read(ASKED)).toMatchObject({ ok: true });
  expect(sent).toEqual([]);
  reply = { status: 401, j: {} };
  expect(await read(ASKED)).toMatchObject({ ok: false, code: 'signed_out' });
  expect(sent).toEqual([['signed-out']]);
});

test('the request for a picture has its usual values, and no half seed', async () => {
  reply = { status: 200, j: { image: IMAGE, width: 8, height: 8 } };
  const { 'image-generate': make } = imageHandlers(services);
  const asked = { prompt: ` ${'d'.repeat(600)}`, size: '', style: '', use: '', seed: 2.5 };
  expect(await make(asked)).toMatchObject({ ok: true, want: null, charged: 0 });
  expect(bodyOf()).toEqual({
    prompt: 'd'.repeat(500),
    size: 'square1024',
    style: 'none',
    use: 'any',
  });
  expect(await make({ ...asked, prompt: 'd' })).toMatchObject({ code: 'bad_prompt' });
  expect(calls).toHaveLength(1);

  reply = { status: 200, j: { image: 'https://x', bvl: { balance_usd: 1 } } };
  expect(await make(asked)).toMatchObject({ ok: false, code: 'image_error' });
  expect(sent).toEqual([]);
});

test.each([
  ['Red Dragon, flying!', 'any', 'red-dragon-flying'],
  ['Crème brûlée', 'any', 'creme-brulee'],
  ['🐉🔥', 'logo', 'logo'],
  ['🐉🔥', 'any', 'picture'],
  ['🐉', '../../x', 'x'],
  ['CON', 'any', 'picture'],
  ['lpt1', 'any', 'picture'],
  ['console', 'any', 'console'],
  [`${'a'.repeat(31)} b`, 'any', 'a'.repeat(31)],
])('a picture of "%s" for "%s" is called %s', (text, use, name) => {
  expect(slug(text, use)).toBe(name);
});

test('each copy gets a name of its own, and only files of this run are shown', async () => {
  const handlers = imageHandlers(services);
  const dir = join(folder, 'pictures', 'Brimvale');
  for (let i = 0; i < 3; i++) handlers['image-save'](MADE);
  expect(readdirSync(dir).sort()).toEqual(
    ['-2.png', '-3.png', '.png'].map((end) => `red-dragon-flying${end}`),
  );
  const mine = join(dir, 'red-dragon-flying-2.png');
  expect(readFileSync(mine, 'utf8')).toBe('picture');
  const other = join(dir, 'other.png');
  writeFileSync(other, '');
  expect([handlers['image-show'](other), handlers['image-show'](mine)]).toEqual([false, true]);
  expect(shown).toEqual([mine]);
});

test('a picture goes where the open game finds it, and never into a game behind a web game', () => {
  const use = (more: Partial<ImageServices> = {}) =>
    imageHandlers({ ...services, ...more })['image-use']({ ...MADE, width: 8, height: 9 });
  expect(use({ isBuilding: () => true })).toMatchObject({ ok: false });
  const webGame = () => ({}) as never;
  expect(use({ game: { ...services.game, webGame } })).toMatchObject({
    ok: false,
    text: expect.stringContaining('Press Save'),
  });
  expect(existsSync(join(folder, 'game'))).toBe(false);

  const inGodot = use();
  expect(inGodot).toMatchObject({
    file: join(folder, 'game', 'art', 'red-dragon-flying.png'),
    note: '[I made a picture for the game: res://art/red-dragon-flying.png (8×9) — "Red Dragon, flying!". Use it as a picture (load it with load("res://art/red-dragon-flying.png") on a Sprite2D, TextureRect or material).]',
  });
  const inRoblox = use({ game: { ...services.game, curEngine: () => 'roblox' } });
  const file = join(folder, 'documents', 'Brimvale', 'pictures', 'red-dragon-flying.png');
  expect(inRoblox).toMatchObject({
    file,
    note: expect.stringContaining(`computer at ${file} (8×9)`),
  });
  for (const reply of [inGodot, inRoblox]) {
    const message = `${'note' in reply && reply.note}\n\non a flag`;
    expect(withoutPictures(message)).toBe('🎨 “Red Dragon, flying!”\n\non a flag');
  }
});
