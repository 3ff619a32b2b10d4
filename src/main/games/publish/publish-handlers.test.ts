/*
 * Drives the publish handlers as the app would, against a local server whose reply to
 * `/games/publish` each test can hold back or replace through `answer`. The services around them
 * are small objects over the variables below, so a test changes the engine, the account or the web
 * game between calls. What the handlers send and copy is gathered in `sent` and `copied`.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { folderWith, newFolder } from '../../../../test/helpers/folder';
import { pretendTemplate } from '../../../../test/helpers/web-engine';
import { localServer } from '../../../../test/server/local-server';
import type { PublishRequest } from '../../../common/games/publishing';
import type { Answer } from '../../../server/http';
import type { BuildSession } from '../../ai';
import { BuildState, folderGame, gameName } from '../../build';
import { openLibrary } from '../library';
import { type PublishServices, publishHandlers } from './publish-handlers';

let server: Awaited<ReturnType<typeof localServer>>;
/**
 * Undefined passes the request on to the real server; only the publish path asks here.
 */
let answer: () => Promise<Answer | undefined>;
let token: string;
/** Who is signed in by now. */
let current: string;
let sent: string[];
let copied: string[];
let webGame: unknown;
let engine: string;
let state: BuildState;
let services: PublishServices;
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
  services = {
    state,
    game: {
      curEngine: () => engine,
      godotSandbox: () => ({ root: 'a game from Roblox' }),
      webGame: () => webGame,
      gameCtx: async () => null,
    },
    // An import runs by default: it does not hinder the Roblox games here, but a Godot game is
    // refused because of it.
    isImporting: () => true,
    settings: { getAccountToken: () => current, publicSettings: () => ({ signedIn: true }) },
    account: { endSignIn: (refused: string) => refused === current },
    serverUrl: server.url(),
    userData: join(newFolder(), 'user-data'),
    copyText: (text: string) => copied.push(text),
    send: (event: string) => sent.push(event),
    log() {},
  } as unknown as PublishServices;
  handlers = publishHandlers(services);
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
  // Holds the server's reply back, so that the first publish is still under way during the next
  // checks.
  const slow = new Promise<undefined>((resolve) => {
    go = () => resolve(undefined);
  });
  answer = () => slow;
  const published = handlers['publish-game'](GAME);
  // Null means that the state is taken: no build can begin now.
  expect(state.hold()).toBe(null);
  expect(await handlers['publish-game'](GAME)).toEqual({ ok: false, text: 'Already publishing…' });
  go();
  const reply = await published;
  expect(reply).toMatchObject({ ok: true, kind: 'multiplayer' });
  expect(state.building).toBe(false);

  const { url } = reply as { url: string };
  const { saved } = await handlers['publish-info']();
  expect(saved).toMatchObject({ url, title: GAME.title, robloxUrl: GAME.robloxUrl });
  // Only the link of a published game is copied. The longer one begins with it but is refused, and
  // `copied` stays at one entry.
  expect([handlers['publish-copy'](url), handlers['publish-copy'](`${url}abcdef`)]).toEqual([
    true,
    false,
  ]);
  expect(copied).toEqual([url]);
});

test('a game that nobody has named yet takes the name under which it is published', async () => {
  engine = 'godot';
  const userData = newFolder();
  // The template lies ready in the folder where the handlers look for it below `userData`, so
  // nothing has to be downloaded.
  pretendTemplate(join(userData, 'godot', 'web-template'));
  const library = openLibrary({
    userData,
    call: async () => ({ ok: true, status: 200, j: {}, stale: false }),
    player: () => null,
    isBuilding: () => false,
    tell() {},
    log() {},
  });
  // Beyond its first four bytes the pack is all zeros, so its version reads as 0.0 and is not
  // taken for a newer Godot.
  const pack = Buffer.alloc(1000).fill('GDPC', 0, 4);
  const publishAs = async (root: string, title: string) => {
    const reply = await publishHandlers({
      ...services,
      library,
      userData,
      game: {
        ...services.game,
        godotSandbox: () => ({ root }),
        gameCtx: async () => folderGame('godot', root),
      },
      keeper: { saveToAccount: async () => ({ ok: true }) },
      isImporting: () => false,
      runner: {
        precheck: async () => null,
        importChanges: async () => null,
        run: async (args: string[]) => {
          writeFileSync(args.at(-1)!.replace(/html$/, 'pck'), pack);
          return { out: '' };
        },
      },
    } as unknown as PublishServices)['publish-game']({ ...GAME, kind: 'single', title });
    expect(reply).toMatchObject({ ok: true });
    return gameName(folderGame('godot', root));
  };
  const root = folderWith({ 'project.godot': '[application]\nconfig/name="Coin Hunt"\n' });
  expect(gameName(folderGame('godot', root))).toBe('Coin Hunt');
  expect(await publishAs(root, 'Mia’s Coins')).toBe('Mia’s Coins');
  // The first publish has given the game a name, so a later title changes the page but not the
  // name.
  expect(await publishAs(root, 'Mia’s Coins 2')).toBe('Mia’s Coins');
});

test('a refused account is signed out, but never the one that came after it', async () => {
  answer = async () => ({ status: 401, json: {} });
  expect(await handlers['publish-game'](GAME)).toMatchObject({ code: 'signed_out' });
  expect(sent).toEqual(['signed-out']);
  // Another account signs in while the request is on its way. The refused token is then no longer
  // the current one, so no second `signed-out` is sent and the reply has no `signed_out` code.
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
  // 90 characters against the 60 allowed.
  expect(await text({ title: 'x'.repeat(90) })).toBe('The title can be 60 characters at most.');
  webGame = {};
  expect(await text()).toContain('Web games cannot be published');
  webGame = null;
  // `hold` gives back the function that frees the state again; until it is called, a publish has
  // to wait as for a build.
  const letGo = state.hold()!;
  expect(await text()).toBe('Please wait until the build finishes.');
  letGo();
  engine = 'godot';
  expect(await text()).toContain('wait until the import has ended');
  current = '';
  // The engine is still Godot and the import still runs, yet this text comes: the sign-in is
  // checked before the import.
  expect(await text()).toBe('Sign in to publish your game.');
});
