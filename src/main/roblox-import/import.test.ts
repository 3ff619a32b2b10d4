import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { newFolder } from '../../../test/helpers/folder';
import type { Send } from '../../common/bridge';
import type { ImportDone } from '../../common/games/roblox-import';
import type { Answer, ApiRequest } from '../../server/http';
import { type RobloxWorld, startRoblox } from '../../server/roblox';
import { type PlaceItem, writePlace } from '../../server/roblox/write-place';
import type { SecretStore } from '../desktop';
import { API, catchRedirect, type RedirectCatcher } from './cloud';
import { createRobloxImport, type RobloxImportOptions } from './service';

const MINE = { userId: '42' };
const PNG = Buffer.from('\x89PNG\r\n\x1a\n....', 'latin1');
const decal = (id: string) =>
  Buffer.from(
    `<roblox version="4"><Content name="Texture"><url>rbxassetid://${id}</url></Content>`,
  );

const place = (...children: PlaceItem[]) => writePlace([{ cls: 'Workspace', children }]);
const decalOf = (id: string): PlaceItem => ({
  cls: 'Decal',
  props: { Texture: ['string', `rbxassetid://${id}`] },
});

function worldWith(...children: PlaceItem[]): RobloxWorld {
  const asset = (id: string, type: string, bytes: Buffer, creator = MINE) => ({
    id,
    type,
    bytes,
    creator,
    name: `${type} ${id}`,
  });
  return {
    player: { userId: '42', name: 'mia_builds', displayName: 'Mia' },
    games: [
      { universeId: '10', name: 'Lava Run 2: Night!!', placeId: '1001' },
      { universeId: '20', name: 'Shop', placeId: '2001' },
      { universeId: '30', name: "Tom's", placeId: '3001' },
    ],
    assets: [
      asset('1001', 'Place', place(...children)),
      asset('2001', 'Place', place()),
      asset('3001', 'Place', place(), { userId: '7' }),
      asset('501', 'Decal', decal('601')),
      asset('502', 'Decal', decal('602')),
      asset('503', 'Image', PNG),
      asset('601', 'Image', PNG),
      asset('602', 'Image', PNG, { userId: '7' }),
    ],
  };
}

const SECRETS: SecretStore = {
  available: () => true,
  // Not secret, but not to be read by chance either.
  encrypt: (text) => Buffer.from(text).map((byte) => byte ^ 0x55) as Buffer,
  decrypt: (bytes) => Buffer.from(bytes.map((byte) => byte ^ 0x55)).toString(),
};

let requests: string[];
let answerInstead: (request: ApiRequest) => Answer | undefined;
let close: () => Promise<void>;
let folder: string;

beforeEach(() => {
  vi.stubEnv('ROBLOX_OAUTH_CLIENT_ID', 'of-this-test');
  requests = [];
  answerInstead = () => undefined;
  folder = newFolder();
});
afterEach(() => {
  vi.unstubAllEnvs();
  return close();
});

async function open(world = worldWith(), options: Partial<RobloxImportOptions> = {}) {
  const roblox = await startRoblox({
    world,
    log: () => {},
    intercept: (request) => {
      requests.push(`${request.method} ${request.path}`);
      return answerInstead(request);
    },
  });
  close = roblox.close;
  const events: Record<string, unknown>[] = [];
  const logged: string[] = [];
  let done: ImportDone | null = null;
  let catcher: RedirectCatcher;
  const service = createRobloxImport({
    file: join(folder, 'roblox-import.json'),
    secrets: SECRETS,
    openExternal: async (url) => {
      const reply = await fetch(url.replace(API, roblox.url), { redirect: 'manual' });
      const back = new URL(reply.headers.get('location')!);
      back.host = `127.0.0.1:${await catcher.ready}`;
      await fetch(back);
    },
    gamesDir: () => join(folder, 'games'),
    register: ({ name }) => `id of ${name}`,
    send: ((channel: string, value: never) => {
      if (channel === 'roblox-import-done') done = value;
      else events.push(value);
    }) as Send,
    log: (text) => logged.push(text),
    fetch: (address, init) => fetch(String(address).replace(API, roblox.url), init),
    catchRedirect: (asked) => {
      // On any free port, as other tests may sign in at the same time.
      catcher = catchRedirect({ ...asked, port: 0, hosts: ['127.0.0.1'] });
      return catcher;
    },
    ...options,
  });
  const bring = async (...ids: string[]) => {
    expect(service.run(ids)).toMatchObject({ ok: true });
    await service._wait();
    return done!.results;
  };
  return { service, events, logged, bring, done: () => done };
}

const LAVA_RUN = 'roblox-10-lava-run-2-night';
const read = (...path: string[]) => JSON.parse(readFileSync(join(folder, ...path), 'utf8'));

test('brings what the player owns, and what that needs; the rest is listed', async () => {
  const script: PlaceItem = {
    cls: 'Script',
    props: { Source: ['string', 'local seed = 123456789'] },
  };
  const { service, bring } = await open(
    worldWith(decalOf('501'), decalOf('502'), decalOf('503'), decalOf('404404'), script),
  );
  await service.signIn();
  expect(await bring('10', '30')).toMatchObject([
    { ok: true, id: 'id of Lava Run 2: Night!!', assets: 3, placeholders: 2, failed: 0, text: '' },
    { ok: false, text: 'That game belongs to another account, so it was not imported.' },
  ]);
  const dir = join('games', LAVA_RUN);
  expect(read(dir, 'srcmap.json').assets).toMatchObject({
    501: { file: 'rbxassets/img/601.png' },
    503: { file: 'rbxassets/img/503.png', key: 'Image 503' },
    601: { file: 'rbxassets/img/601.png' },
  });
  expect(read(dir, 'placeholders.json').items).toMatchObject([
    { id: '404404', reason: 'not readable (http 404)' },
    { id: '602', reason: 'not yours (catalog / other creator): never downloaded', where: [] },
  ]);
  const bytes = readFileSync(join(folder, dir, 'original', '1001.rbxl'));
  const placeSha256 = createHash('sha256').update(bytes).digest('hex');
  expect(read(dir, 'game.json')).toMatchObject({ source: 'roblox-import', placeSha256 });
  expect(requests.filter((line) => line.endsWith('/content/602'))).toEqual([]);
  const text = readFileSync(join(folder, dir, 'place.json'), 'utf8');
  expect(text).toBe(`${JSON.stringify(JSON.parse(text), null, 1)}\n`);
  expect(readdirSync(join(folder, 'games'))).toEqual([LAVA_RUN]);

  const target = newFolder();
  await service.exportTo(join(folder, dir), target);
  const exported = join(target, 'lava-run-2-night-export');
  expect(readdirSync(exported)).toEqual(['lava-run-2-night.rbxl', 'vellumo-project']);
  const project = join(exported, 'vellumo-project');
  expect(existsSync(join(project, 'rbxassets', 'img', '503.png'))).toBe(true);
  expect(existsSync(join(project, 'original'))).toBe(false);
  expect(existsSync(join(project, 'rbxassets', 'raw'))).toBe(false);
});

test('a second import takes a version first and downloads nothing again', async () => {
  const changed: string[] = [];
  const { service, bring } = await open(worldWith(decalOf('503')), {
    beforeChange: (root) => changed.push(root),
  });
  await service.signIn();
  expect(await bring('10')).toMatchObject([{ again: false }]);
  expect(changed).toEqual([]);
  requests = [];
  expect(await bring('10')).toMatchObject([{ ok: true, assets: 1, again: true }]);
  expect(changed).toEqual([join(folder, 'games', LAVA_RUN)]);
  expect(requests.filter((line) => line.includes('/content/'))).toEqual([]);
});

test('a damaged asset costs only itself, and is fetched anew the next time', async () => {
  const { service, bring } = await open(worldWith(decalOf('503'), decalOf('601')));
  await service.signIn();
  const damaged = Buffer.from([0x1f, 0x8b, 1, 2, 3]);
  answerInstead = ({ path }) =>
    path === '/content/503' ? { status: 200, type: 'x', content: damaged } : undefined;
  expect(await bring('10')).toMatchObject([{ ok: true, assets: 1, failed: 1 }]);
  expect(read('games', LAVA_RUN, 'import-log.json').failed).toHaveLength(1);
  answerInstead = () => undefined;
  expect(await bring('10')).toMatchObject([{ ok: true, assets: 2, failed: 0 }]);
});

test('what was cut off on its way is asked for again', async () => {
  const { service, bring } = await open(worldWith(decalOf('503')));
  await service.signIn();
  const cut = new Set(['/assets/v1/assets/1001', '/content/1001', '/content/503']);
  answerInstead = ({ path }) => (cut.delete(path) ? { broken: 'cut-off' } : undefined);
  expect(await bring('10')).toMatchObject([{ ok: true, assets: 1, failed: 0 }]);
  expect(cut.size).toBe(0);
});

test('a damaged place is fetched anew the next time, and what it left is no game to keep', async () => {
  const changed: string[] = [];
  const { service, bring } = await open(undefined, { beforeChange: (root) => changed.push(root) });
  await service.signIn();
  for (const [damaged, text] of [
    ['<html>Please come back later', 'Something went wrong: not a Roblox place or model file'],
    [place().subarray(0, 60), 'The place did not arrive whole. Import it again.'],
    [gzipSync(place()).subarray(0, 60), 'The place did not arrive whole. Import it again.'],
  ] as const) {
    const content = Buffer.from(damaged);
    answerInstead = ({ path }) =>
      path === '/content/1001' ? { status: 200, type: 'x', content } : undefined;
    expect(await bring('10')).toMatchObject([{ ok: false, text }]);
  }
  answerInstead = () => undefined;
  expect(await bring('10')).toMatchObject([{ ok: true, again: false }]);
  expect(changed).toEqual([]);
});

test('a full disk is told in words', async () => {
  const full = Object.assign(new Error('ENOSPC: no space left, write'), { code: 'ENOSPC' });
  const { service, bring } = await open(worldWith(), {
    steps: { buildProject: () => Promise.reject(full) },
  });
  await service.signIn();
  const text = 'Something went wrong: The disk is full. Make some room, then try again.';
  expect(await bring('10')).toMatchObject([{ ok: false, text }]);
});

test('the player reads why Roblox did not tell whose place it is', async () => {
  const { service, bring } = await open();
  await service.signIn();
  answerInstead = ({ path }) =>
    path === '/assets/v1/assets/1001' ? { status: 403, json: {} } : undefined;
  expect(await bring('10')).toMatchObject([
    { ok: false, dir: null, text: 'Something went wrong: http 403' },
  ]);
  expect(existsSync(join(folder, 'games'))).toBe(false);
});

test('without internet one reads so', async () => {
  const { service } = await open();
  await service.signIn();
  await close();
  const text = 'Roblox cannot be reached. Check your internet.';
  expect(await service.refreshGames()).toEqual({ ok: false, text });
});

test('an import ends with the sign-in, and calls nothing somebody else’s', async () => {
  let time = 1_000_000;
  const { service, bring } = await open(worldWith(decalOf('503')), { now: () => time });
  await service.signIn();
  answerInstead = ({ path }) => {
    // Once the place is there, the token runs out and Roblox gives no other.
    if (path === '/content/1001') time += 10_000_000;
    return path === '/oauth/v1/token'
      ? { status: 400, json: { error: 'invalid_grant' } }
      : undefined;
  };
  expect(await bring('10')).toMatchObject([
    { ok: false, text: 'Your Roblox sign-in ended. Sign in again.' },
  ]);
  expect(existsSync(join(folder, 'games', LAVA_RUN, 'placeholders.json'))).toBe(false);
});

test('nor does a sign-in that was taken back on the website make them somebody else’s', async () => {
  const { service, bring } = await open(worldWith(decalOf('503'), decalOf('601')));
  await service.signIn();
  let isOver = false;
  answerInstead = ({ path }) => {
    if (path === '/content/1001') isOver = true;
    else if (isOver) return { status: 401, json: {} };
    return undefined;
  };
  expect(await bring('10')).toMatchObject([
    { ok: false, text: 'Your Roblox sign-in ended. Sign in again.' },
  ]);
  // One piece that Roblox hides is no reason to stop.
  answerInstead = ({ path }) => (path.endsWith('/601') ? { status: 401, json: {} } : undefined);
  expect(await bring('10')).toMatchObject([{ ok: true, assets: 1, placeholders: 1 }]);
});

test('Stop ends the running game and begins no other', async () => {
  const { service, events, done } = await open(worldWith(decalOf('503')));
  await service.signIn();
  answerInstead = ({ path }) => {
    if (path === '/assets/v1/assets/503') service.stop();
    return undefined;
  };
  expect(service.run(['10', '20'])).toEqual({ ok: true, started: 2 });
  const busy = { ok: false, text: 'An import is already running.' };
  expect(service.run(['10'])).toEqual(busy);
  // The second game too, which is not begun yet.
  for (const name of [LAVA_RUN, 'roblox-20-shop']) {
    expect(service.isWriting(join(folder, 'games', name))).toBe(true);
  }
  await service._wait();
  expect(done()).toMatchObject({
    stopped: true,
    results: [{ universeId: '10', text: 'Stopped.' }],
  });
  expect(events.at(-1)).toMatchObject({ step: 'stopped', name: 'Lava Run 2: Night!!' });
  expect(service.isWriting(join(folder, 'games', LAVA_RUN))).toBe(false);
});

test('five requests with an expired token ask for one new', async () => {
  let time = Date.now();
  const { service } = await open(worldWith(), { now: () => time });
  await service.signIn();
  time += 10_000_000;
  requests = [];
  await Promise.all(Array.from({ length: 5 }, () => service.refreshGames()));
  expect(requests.filter((line) => line === 'POST /oauth/v1/token')).toHaveLength(1);
});

test('a sign-in outlasts a restart, tells the page no token, and goes with the sign-out', async () => {
  let first = await open();
  const status = await first.service.signIn();
  expect(status).toMatchObject({
    ok: true,
    signedIn: true,
    user: { name: 'mia_builds', displayName: 'Mia' },
    games: [{ name: 'Lava Run 2: Night!!', rootPlaceId: '1001', visibility: 'PUBLIC' }, {}, {}],
  });
  expect(JSON.stringify(status)).not.toContain('token');
  await close();

  first = await open();
  expect(first.service.status()).toMatchObject({ signedIn: true, games: [] });
  expect(first.service.run(['10'])).toEqual({ ok: false, text: 'Tick at least one game.' });
  answerInstead = () => ({ status: 500, json: {} });
  expect(await first.service.signOut()).toMatchObject({ signedIn: false, user: null });
  expect(existsSync(join(folder, 'roblox-import.json'))).toBe(false);
});

test('a token that comes after the sign-out is given back', async () => {
  let time = Date.now();
  const { service } = await open(worldWith(), { now: () => time });
  await service.signIn();
  time += 10_000_000;
  let signOut: Promise<unknown> = Promise.resolve();
  answerInstead = ({ path }) => {
    if (path === '/oauth/v1/token') signOut = service.signOut();
    return undefined;
  };
  requests = [];
  expect(await service.refreshGames()).toEqual({
    ok: false,
    text: 'Your Roblox sign-in ended. Sign in again.',
  });
  await signOut;
  expect(requests.filter((line) => line.endsWith('/revoke'))).toHaveLength(2);
  expect(service.status().signedIn).toBe(false);
  expect(existsSync(join(folder, 'roblox-import.json'))).toBe(false);
});

test('one sign-in at a time, which can be given up', async () => {
  const { service } = await open(worldWith(), { openExternal: async () => {} });
  const first = service.signIn();
  expect(await service.signIn()).toEqual({
    ok: false,
    text: 'The Roblox sign-in page is already open in your browser.',
  });
  service.cancelSignIn();
  const second = service.signIn();
  expect(await first).toEqual({ ok: false, text: 'Roblox sign-in was cancelled.' });
  service.cancelSignIn();
  expect(await second).toMatchObject({ ok: false });
});
