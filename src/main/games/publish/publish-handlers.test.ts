import { join } from 'node:path';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { localServer } from '../../../../test/server/local-server';
import type { PublishRequest } from '../../../common/games/publishing';
import type { Answer } from '../../../server/http';
import type { BuildSession } from '../../ai';
import { BuildState } from '../../build';
import { type PublishServices, publishHandlers } from './publish-handlers';

let server: Awaited<ReturnType<typeof localServer>>;
let answer: () => Promise<Answer | undefined>;
let token: string;
/** Who is signed in by now. */
let current: string;
let sent: string[];
let copied: string[];
let webGame: unknown;
let engine: string;
let state: BuildState;
let handlers: ReturnType<typeof publishHandlers>;

beforeAll(async () => {
  server = await localServer({
    intercept: ({ path }) => (path === '/games/publish' ? answer() : undefined),
  });
  await server.register('mia');
  token = String((await server.login('mia')).j.token);
});
afterAll(() => server.close());

beforeEach(() => {
  answer = async () => undefined;
  current = token;
  sent = [];
  copied = [];
  webGame = null;
  engine = 'roblox';
  state = new BuildState(() => ({}) as BuildSession);
  handlers = publishHandlers({
    state,
    game: {
      curEngine: () => engine,
      godotSandbox: () => ({ root: 'a game from Roblox' }),
      webGame: () => webGame,
      gameCtx: async () => null,
    },
    isImporting: () => true,
    settings: { getAccountToken: () => current, publicSettings: () => ({ signedIn: true }) },
    account: { endSignIn: (refused: string) => refused === current },
    serverUrl: server.url(),
    userData: join(newFolder(), 'user-data'),
    copyText: (text: string) => copied.push(text),
    send: (event: string) => sent.push(event),
    log() {},
  } as unknown as PublishServices);
});

const GAME: PublishRequest = {
  title: 'My Obby',
  description: '',
  kind: 'multiplayer',
  thumb: '',
  asNew: false,
  robloxUrl: 'https://www.roblox.com/games/12345',
};

test('while a game is published, nothing else begins; then its link can be copied', async () => {
  let go = () => {};
  const slow = new Promise<undefined>((resolve) => {
    go = () => resolve(undefined);
  });
  answer = () => slow;
  const published = handlers['publish-game'](GAME);
  expect(state.hold()).toBe(null);
  expect(await handlers['publish-game'](GAME)).toEqual({ ok: false, text: 'Already publishing…' });
  go();
  const reply = await published;
  expect(reply).toMatchObject({ ok: true, kind: 'multiplayer' });
  expect(state.building).toBe(false);

  const { url } = reply as { url: string };
  const { saved } = await handlers['publish-info']();
  expect(saved).toMatchObject({ url, title: GAME.title, robloxUrl: GAME.robloxUrl });
  expect([handlers['publish-copy'](url), handlers['publish-copy'](`${url}abcdef`)]).toEqual([
    true,
    false,
  ]);
  expect(copied).toEqual([url]);
});

test('a refused account is signed out, but never the one that came after it', async () => {
  answer = async () => ({ status: 401, json: {} });
  expect(await handlers['publish-game'](GAME)).toMatchObject({ code: 'signed_out' });
  expect(sent).toEqual(['signed-out']);
  answer = async () => {
    current = 'another';
    return { status: 401, json: {} };
  };
  expect(await handlers['publish-game'](GAME)).toEqual({
    ok: false,
    text: 'Could not publish the game.',
  });
  expect(sent).toEqual(['signed-out']);
});

test('what cannot be published says why', async () => {
  const text = async (more = {}) => {
    const reply = await handlers['publish-game']({ ...GAME, ...more });
    return reply.ok ? '' : reply.text;
  };
  expect(await text({ title: 'x'.repeat(90) })).toBe('The title can be 60 characters at most.');
  webGame = {};
  expect(await text()).toContain('Web games cannot be published');
  webGame = null;
  const letGo = state.hold()!;
  expect(await text()).toBe('Please wait until the build finishes.');
  letGo();
  engine = 'godot';
  expect(await text()).toContain('wait until the import has ended');
  current = '';
  expect(await text()).toBe('Sign in to publish your game.');
});
