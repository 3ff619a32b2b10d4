import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Bridge } from '../../src/common/bridge';
import type { MyGamesCard, MyGamesReply } from '../../src/common/games/my-games';
import { type RunningServer, type ScriptedReply, startServer } from '../../src/server';
import { type Application, startApplication } from '../helpers/application';
import { newFolder } from '../helpers/folder';

declare const window: { bvl: Bridge; changes: unknown[] };

/** What stays when the application is killed. */
const computer = newFolder();
const gamesFolder = join(computer, 'home', 'Desktop', 'MyWebGame');
const replies: ScriptedReply[] = [];
let server: RunningServer;
let app: Application;

beforeAll(async () => {
  server = await startServer({
    stateFolder: join(computer, 'server'),
    log: () => {},
    script: () => replies.shift()!,
    intercept: ({ path }) =>
      path === '/remix/game/abcdef' ? { status: 200, json: REMIX } : undefined,
  });
  await start({ engine: 'godot' });
  await app.signUp('mia');
});
afterAll(async () => {
  await app.quit();
  await server.close();
});

async function start(settings?: { engine: 'godot' }): Promise<void> {
  app = await startApplication({
    userData: join(computer, 'user-data'),
    home: join(computer, 'home'),
    server: server.url,
    ...(settings && { settings }),
  });
}

/** Another creator's game, with what must not come along. */
const REMIX = {
  name: 'Coin Run',
  engine: 'godot',
  credit: { username: 'tom', title: 'Coin Run' },
  files: {
    'project.godot':
      '[application]\nconfig/use_custom_user_dir=true\nconfig/custom_user_dir_name="Vellumo/games/toms"\n',
    'main.gd': 'extends Node\n',
    '.brimvale.json': '{"id": "abcdef"}',
  },
};

async function build(prompt: string, path: string, content: string, at = app): Promise<void> {
  replies.push({ calls: [{ name: 'write_file', args: { path, content } }] }, { text: 'Done.' });
  const result = await at.page.evaluate((text) => window.bvl.build(text), prompt);
  expect(result).toMatchObject({ ok: true, done: true });
}

async function list(): Promise<Extract<MyGamesReply, { ok: true }>> {
  const reply = await app.ask((bvl) => bvl.myGamesList());
  if (!reply.ok) throw new Error(reply.text);
  return reply;
}

const ask = <Reply>(method: keyof Bridge, ...args: unknown[]): Promise<Reply> =>
  app.page.evaluate(
    ([name, values]) => (window.bvl[name] as (...args: unknown[]) => Promise<never>)(...values),
    [method, args] as const,
  );

test('a folder without a game is none; a built one is listed, kept and saved by itself', async () => {
  expect(await list()).toMatchObject({ games: [], signedIn: true, current: null });
  await build('a red tower', 'tower.gd', 'extends Node # red\n');
  await expect.poll(async () => (await list()).games).toMatchObject([{ saved: true }]);
  const [game] = (await list()).games as [MyGamesCard];
  expect((await list()).current).toBe(game.id);
  expect(await ask('myGamesVersions', game.id)).toMatchObject({
    here: true,
    versions: [{ label: 'a red tower' }],
  });
});

test('the list tells nobody that it was asked for; a new name reaches list and memory', async () => {
  await app.page.evaluate(() => {
    window.changes = [];
    window.bvl.onMyGamesChanged((change) => window.changes.push(change));
  });
  const { current } = await list();
  await list();
  expect(await ask('myGamesRename', current, 'my ass')).toMatchObject({ ok: false });
  expect(await ask('myGamesRename', current, ' Red Tower ')).toMatchObject({
    text: 'Renamed to “Red Tower”.',
    synced: 1,
  });
  expect(await app.page.evaluate(() => window.changes)).toEqual([{ id: current }]);
  expect(await ask('myGamesCurrent')).toMatchObject({ name: 'Red Tower', engine: 'godot' });
  expect((await list()).games[0]!.name).toBe('Red Tower');
  expect(await ask('shareTarget')).toMatchObject({ name: 'Red Tower' });
  expect(await ask('shareCopy')).toMatchObject({ text: expect.stringContaining('"Red Tower"') });
  const { key } = await ask<{ key: string }>('memoryGet');
  expect(await ask('memoryClear', key)).toMatchObject({ name: 'Red Tower', view: { empty: true } });
});

test('an earlier version of the first game leaves the games inside its folder alone', async () => {
  const first = (await list()).current!;
  await build('a blue tower', 'tower.gd', 'extends Node # blue\n');
  await app.ask((bvl) => bvl.newGame());
  await build('a race', 'car.gd', 'extends Node\n');
  const race = readdirSync(join(gamesFolder, 'Game-1'));

  const { versions } = await ask<{ versions: { v: string; label: string }[] }>(
    'myGamesVersions',
    first,
  );
  const red = versions.find(({ label }) => label === 'a red tower')!;
  expect(await ask('myGamesRestore', first, red.v)).toMatchObject({ ok: true });
  expect(readFileSync(join(gamesFolder, 'tower.gd'), 'utf8')).toContain('red');
  expect(readdirSync(join(gamesFolder, 'Game-1'))).toEqual(race);

  // Killed at once: the list, the versions and the way back are whole.
  await app.kill();
  await start();
  await ask('signIn', 'mia', 'my secret');
  expect((await list()).games).toHaveLength(2);
  expect(await ask('myGamesVersions', first)).toMatchObject({
    versions: [{ label: 'a blue tower' }, { label: 'a red tower' }],
  });
  expect(await ask('myGamesOpen', first)).toMatchObject({ ok: true, name: 'Red Tower' });
  expect(await ask('undoInfo')).toMatchObject({ label: 'Restored: a red tower' });
});

test("a remix is a game of one's own, with the creator's credit and nothing of its place", async () => {
  const reply = await ask<{ id: string; root: string }>('remixFeed', 'abcdef');
  expect(reply).toMatchObject({
    ok: true,
    text: 'Your own copy of “Coin Run” is in My games (Remixed from @tom). Press ▶ Play, or type what to change and press Build.',
  });
  expect(readdirSync(reply.root)).not.toContain('.brimvale.json');
  const project = readFileSync(join(reply.root, 'project.godot'), 'utf8');
  expect(project).toMatch(/custom_user_dir_name="Vellumo\/games\/[0-9a-f-]{36}"/);
  await expect
    .poll(async () => (await list()).games[0])
    .toMatchObject({ id: reply.id, saved: true, remix: { username: 'tom' } });
  expect(await ask('memoryGet')).toMatchObject({
    view: { summary: 'Remixed from @tom “Coin Run”.' },
  });
  expect((await list()).current).toBe(reply.id);
});

test('another computer of the player has the game with one press', async () => {
  // The application was killed just after the restore, perhaps before it had reached the account.
  const { id } = (await list()).games.find(({ name }) => name === 'Red Tower')!;
  expect(await ask('myGamesSave', id)).toMatchObject({ ok: true });
  const other = await startApplication({ server: server.url });
  try {
    await other.ask((bvl) => bvl.signIn('mia', 'my secret'));
    const reply = await other.ask(async (bvl) => {
      const list = await bvl.myGamesList();
      const tower = list.ok ? list.games.find(({ name }) => name === 'Red Tower')! : null!;
      return { tower, opened: await bvl.myGamesOpen(tower.id), memory: await bvl.memoryGet() };
    });
    expect(reply.tower).toMatchObject({ saved: true, here: false });
    expect(reply.opened).toMatchObject({ ok: true, state: { engine: 'godot' } });
    const root = reply.opened.ok ? reply.opened.root : '';
    expect(readFileSync(join(root, 'tower.gd'), 'utf8')).toContain('red');
    expect(reply.memory).toMatchObject({ view: { name: 'Red Tower' } });
    // It came with the first change to Godot, which tells of no other folder.
    const told = await other.page.getByText('Your game is saved in').allTextContents();
    expect(told).toEqual([expect.stringContaining(root)]);

    // What is built here while nobody is signed in there comes with the sign-in.
    await other.ask((bvl) => bvl.signOut());
    await ask('myGamesOpen', id);
    await build('a green tower', 'tower.gd', 'extends Node # green\n');
    expect(await ask('myGamesSave', id)).toMatchObject({ ok: true });
    await other.ask((bvl) => bvl.signIn('mia', 'my secret'));
    await expect.poll(() => readFileSync(join(root, 'tower.gd'), 'utf8')).toContain('green');

    // More is built here on top of what was built there, though this window was open all the time.
    await build('a roof', 'roof.gd', 'extends Node\n', other);
    expect(await other.ask((bvl) => bvl.myGamesSave())).toMatchObject({ ok: true });
    await build('a door', 'door.gd', 'extends Node\n');
    expect(readdirSync(gamesFolder)).toEqual(expect.arrayContaining(['roof.gd', 'door.gd']));
  } finally {
    await other.quit();
  }
});

test('a renamed web game has one name everywhere', async () => {
  expect(await ask('webImport', '<html><canvas></canvas></html>', 'Snake')).toMatchObject({
    state: { name: 'Snake' },
  });
  const { id } = await ask<{ id: string }>('myGamesCurrent');
  expect(await ask('myGamesRename', id, 'Sea Snake')).toMatchObject({ ok: true });
  const named = { name: 'Sea Snake' };
  expect(await ask('webState')).toMatchObject(named);
  expect(await ask('myGamesCurrent')).toMatchObject(named);
  expect(await ask('shareTarget')).toMatchObject(named);
  expect(await ask('memoryGet')).toMatchObject({
    ...named,
    where: expect.stringContaining('in your project folder'),
  });
});
