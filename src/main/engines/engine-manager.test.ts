/*
 * Runs EngineManager and the handlers around it against a fake Studio, with a fresh temporary
 * folder for each test. The fakes note what they are told in plain arrays, so a test can check
 * which calls came and in what order, what was persisted and which states were pushed. The manager
 * tests call it directly, while the later ones go through engineHandlers with a fake desktop whose
 * dialog answer the test picks. Real files and folders are made on disk, because the decisions
 * about games depend on what lies there.
 */
import { existsSync, mkdirSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../test/helpers/folder';
import type { ConnInfo } from '../../common/connection';
import type { PublicSettings } from '../../common/settings';
import {
  type EngineChanges,
  EngineManager,
  type EngineManagerOptions,
  type EngineState,
} from './engine-manager';
import { engineHandlers } from './engine-manager-handlers';
import type { FileSandbox } from './sandbox/file-sandbox';

let base: string;
let games: string;
beforeEach(() => {
  base = newFolder();
  games = join(base, 'games');
});

/** Studio as the manager sees it: every call is noted, and an attempt ends when the test says so. */
function setUp(options: Partial<EngineManagerOptions> = {}) {
  const calls: string[] = [];
  const saved: EngineChanges[] = [];
  const pushed: EngineState[] = [];
  const studio = {
    state: { state: 'off' as 'off' | 'connected', message: 'Not connected' },
    inflight: null as Promise<unknown> | null,
    // The engine calls go into one shared array, so their order across session, connector and
    // connection can be compared.
    start: () => calls.push('start'),
    stop: () => calls.push('stop'),
  };
  const conn = {
    connected: true,
    tools: [],
    callTool: async () => ({}),
    abort: () => calls.push('abort'),
    // Closing notes itself and then fails. The manager closes in the background and swallows the
    // rejection; if it did not, the unhandled rejection would fail the test run.
    close: () => {
      calls.push('close');
      return Promise.reject(new Error('was gone'));
    },
  };
  const manager = new EngineManager({
    auto: studio,
    conn,
    session: { setEngine: (engine) => calls.push(`ai ${engine}`) },
    persist: (changes) => saved.push(changes),
    onState: (state) => pushed.push(state),
    godotFolder: games,
    ...options,
  });
  return { manager, studio, conn, calls, saved, pushed };
}

test('a start connects to Studio and writes no settings', async () => {
  const { manager, conn, calls, saved, pushed } = setUp();
  // The fake's state stays "off" with its own message. For Roblox the manager shows that as
  // connecting, with this text instead.
  const connecting = {
    engine: 'roblox',
    state: 'connecting',
    message: 'Connecting to Roblox Studio…',
  };
  expect(await manager.start()).toEqual(connecting);
  expect(pushed).toEqual([connecting]);
  // The start is already noted here because inBackground runs its function at once, up to the
  // first wait.
  expect(calls).toEqual(['ai roblox', 'start']);
  expect(saved).toEqual([]);
  expect(manager.activeConn()).toBe(conn);
  // With Roblox as the engine the manager opens no sandbox, so the games folder must not appear on
  // disk.
  expect(existsSync(games)).toBe(false);
});

test('a switch to Godot leaves no Studio connection behind, not even a late one', async () => {
  const { manager, studio, calls, saved } = setUp();
  let connected = () => {};
  // An attempt that stays open until the test calls connected(), so the switch happens in the
  // middle of it.
  studio.inflight = new Promise<void>((done) => {
    connected = done;
  });
  // This resolves although the attempt is still pending: leaving Studio waits for neither the
  // attempt nor the failing close.
  expect(await manager.setEngine('godot')).toMatchObject({ state: 'connected', folder: games });
  expect(calls).toEqual(['ai godot', 'stop', 'abort', 'close']);
  connected();
  await studio.inflight;
  // The manager hung its late close on this promise before the test awaited it, so that close has
  // run by now. It is the fifth call, after the four above.
  expect(calls.slice(4)).toEqual(['close']);
  expect(saved).toEqual([{ engine: 'godot' }]);

  // The same engine without force returns early, so the count stays at five.
  await manager.setEngine('godot');
  expect(calls).toHaveLength(5);
  // An engine name that toEngine does not keep, such as "web", ends up as Roblox, and the switch
  // drops the sandbox.
  expect(await manager.setEngine('web')).toMatchObject({ engine: 'roblox', state: 'connecting' });
  expect(manager.sandbox).toBeNull();
});

test('the open game counts only while it lies directly in the games folder', () => {
  // Only the parent of the game's path is compared with the games folder. For Game-1 the parent is
  // the games folder itself, so it counts; for Game-1/deeper the parent is Game-1, so the games
  // folder is used instead.
  const root = (godotGame: string) => setUp({ godotGame }).manager.godotRoot();
  const game = join(games, 'Game-1');
  expect(root(game)).toBe(game);
  expect(root(join(game, 'deeper'))).toBe(games);
  expect(root(join(base, 'other', 'Game-1'))).toBe(games);
  expect(root(games)).toBe(games);
});

test('a new game or another games folder is opened and remembered', async () => {
  // Spreading makes a new object on each call, so comparing identities shows whether a connection
  // was reused or made again.
  const makeConn = (sandbox: FileSandbox) => ({ ...sandbox, callTool: async () => ({}) });
  const { manager, saved } = setUp({ engine: 'godot', makeConn });
  await manager.start();
  const first = manager.activeConn();
  // The connection is kept for as long as the sandbox stays the same one.
  expect(manager.activeConn()).toBe(first);
  const game = join(games, 'Game-1');
  expect(manager.newGodotGame((folder) => join(folder, 'Game-1'))).toMatchObject({ folder: game });
  // Opening a game makes a new sandbox, which the kept connection no longer matches.
  expect(manager.activeConn()).not.toBe(first);
  const other = join(base, 'other');
  expect(manager.setGodotFolder(other)).toMatchObject({ folder: other });
  // The start is absent, as it changes no engine. Another games folder clears the game in the same
  // write, because the old game does not lie in it.
  expect(saved).toEqual([{ godotGame: game }, { godotFolder: other, godotGame: null }]);
});

test('a folder that failed is tried again before a Build', async () => {
  // A plain file where the folder should be makes opening it fail.
  writeFileSync(games, 'in the way');
  const { manager } = setUp({ engine: 'godot' });
  const message = expect.stringMatching(/^Could not use the project folder: /);
  expect(await manager.start()).toMatchObject({ state: 'error', message, folder: games });
  expect(manager.activeConn()).toBeNull();
  const seed = (sandbox: FileSandbox) => {
    sandbox.write_file({ path: 'project.godot', content: '' });
    return ['project.godot'];
  };
  // The build tries the folder again, but the file is still there, so the seed does not run and
  // the same message comes back.
  expect(await manager.prepareGodotBuild(seed)).toEqual({ seeded: null, error: message });
  rmSync(games);
  // Once the obstacle is gone the next build opens the folder by itself, without another start.
  expect(await manager.prepareGodotBuild(seed)).toEqual({ seeded: ['project.godot'] });
  // An empty list of files is reported as null, the same as a seed that wrote nothing.
  expect(await manager.prepareGodotBuild(() => [])).toEqual({ seeded: null });
  const failing = () => Promise.reject(new Error('disk full'));
  expect(await manager.prepareGodotBuild(failing)).toEqual({
    seeded: null,
    error: 'Could not set up the Godot project: disk full',
  });
});

test('a new game is not begun among the scripts of another one', async () => {
  // The games folder is set to the scripts folder inside a game, as if the player had picked one
  // level too deep.
  const { manager } = setUp({ engine: 'godot', godotFolder: join(games, 'cave', 'scripts') });
  const begin = async () => {
    const { seeded, error } = await manager.prepareGodotBuild(() => ['player.gd']);
    return seeded ?? error;
  };
  mkdirSync(join(manager.godotFolder, 'people'), { recursive: true });
  writeFileSync(join(manager.godotFolder, 'people', 'player.gd'), 'extends Node');
  // No project lies around the scripts yet, so the message can name no game.
  expect(await begin()).toMatch(/scripts in it, but no game/);
  // With a project one level up, the message names the folder to pick.
  writeFileSync(join(games, 'cave', 'project.godot'), '');
  expect(await begin()).toMatch(/pick the folder “cave”/);
  // That game is open, or one folder above it is.
  for (const folder of [join(games, 'cave'), games]) {
    // In cave the project file itself settles it. From the folder above, the search for loose
    // scripts does not enter cave, because that holds a game of its own, and so finds none.
    manager.setGodotFolder(folder);
    expect(await begin()).toEqual(['player.gd']);
  }
});

/**
 * Builds handlers over a Godot manager that is not started yet. `pick` runs while the folder
 * dialog is open and gives its answer, null for a cancelled one.
 */
function handlersWith(pick: () => string | null, isBuilding = () => false) {
  const notes: string[] = [];
  const { manager } = setUp({ engine: 'godot' });
  const home = join(base, 'home');
  for (const name of ['Desktop', 'Documents', 'Games']) {
    mkdirSync(join(home, name), { recursive: true });
  }
  const handlers = engineHandlers({
    engines: manager,
    desktop: {
      dialogs: { openFile: async () => null, chooseFolder: async () => pick() },
      folders: {
        userData: join(base, 'data'),
        home,
        documents: join(base, 'moved', 'Documents'),
        pictures: join(home, 'Pictures'),
      },
      openFolder: async (path) => (path === games ? '' : 'No such folder'),
    },
    isBuilding,
    // Hands the engine state through unchanged, so that tests can compare its fields in a
    // handler's answer.
    connInfo: (state) => state as unknown as ConnInfo,
    settings: () => ({ godotFolder: manager.godotFolder }) as PublicSettings,
    leaveWeb: () => notes.push('web left'),
    newConversation: () => notes.push('new conversation'),
  });
  return { handlers, manager, home, notes };
}

test('only a folder of its own becomes the games folder', async () => {
  let picked: string | null = null;
  const { handlers, manager, home, notes } = handlersWith(() => picked);
  // A cancelled dialog is no error, so there is no text to show.
  expect(await handlers['choose-folder']()).toEqual({ ok: false });

  // The junction type matters on Windows only. A link to the home folder has to be refused like
  // the home folder itself.
  symlinkSync(home, join(base, 'link'), 'junction');
  const personal = [home, base, join(home, 'Desktop'), join(home, 'Documents'), join(base, 'link')];
  // The loop assigns the outer `picked`, which the dialog reads. The moved folder is refused as
  // the parent of the documents folder that the desktop reports, not of the one in home.
  for (picked of [...personal, join(base, 'moved'), join(home, 'Downloads')]) {
    expect(await handlers['choose-folder']()).toEqual({
      ok: false,
      text: 'Make or pick a folder just for your games.',
    });
  }
  expect(manager.godotFolder).toBe(games);
  expect(notes).toEqual([]);

  // A folder inside Desktop is allowed, although Desktop itself is not.
  picked = join(home, 'Desktop', 'Mia');
  expect(await handlers['choose-folder']()).toMatchObject({
    ok: true,
    state: { folder: picked },
    settings: { godotFolder: picked },
  });
  expect(notes).toEqual(['new conversation']);

  // This write works only because choosing the folder has created it; the test never does.
  writeFileSync(join(picked, 'project.godot'), '');
  picked = join(picked, 'scripts');
  expect(await handlers['choose-folder']()).toEqual({
    ok: false,
    text: expect.stringContaining('pick the folder “Mia”'),
  });
});

test('nothing is switched under a running Build', async () => {
  let building = true;
  const { handlers, manager, home, notes } = handlersWith(
    () => {
      // The build begins after the handler's first check has passed, so the handler must ask again
      // once the dialog has closed.
      building = true;
      return join(home, 'Games');
    },
    () => building,
  );
  const text = 'Please wait until the build finishes.';
  expect(await handlers['set-engine']('roblox')).toMatchObject({ ok: false, text, state: {} });
  building = false;
  // The phone starts one while the dialog is open.
  expect(await handlers['choose-folder']()).toEqual({ ok: false, text });
  // A refusal has to leave engine, folder and conversation as they were.
  expect(manager).toMatchObject({ engine: 'godot', godotFolder: games });
  expect(notes).toEqual([]);
});

test('the game folder opens once there is one', async () => {
  const { handlers, manager, notes } = handlersWith(() => null);
  // Before the start there is no sandbox, and so no folder to open.
  expect(await handlers['open-folder']()).toEqual({
    ok: false,
    text: 'The project folder is not ready.',
  });
  await manager.start();
  // The folder vanishes after it was opened; the handler has to make it again before showing it.
  rmSync(games, { recursive: true });
  expect(await handlers['open-folder']()).toEqual({ ok: true, text: games });
  expect(existsSync(games)).toBe(true);
  expect(await handlers['set-engine']('roblox')).toMatchObject({ state: { engine: 'roblox' } });
  expect(notes).toEqual(['web left']);
});
