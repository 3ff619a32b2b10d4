import { join } from 'node:path';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { newFolder } from '../../../test/helpers/folder';
import { type Studio, startStudio } from '../../../test/studio/studio';
import type { ConnInfo } from '../../common/connection';
import type { Engine } from '../../common/settings';
import { EngineManager } from './engine-manager';
import { NewPlaceGate, newRobloxGame } from './new-game';
import { newGameHandlers } from './new-game-handlers';
import { StudioConnection } from './roblox/studio-connection';
import { resultText, type ToolConnection, type ToolResult, textResult } from './tool-connection';

const base = newFolder();

describe('in a place of Roblox Studio', () => {
  const studioConn = new StudioConnection(() => {});
  let program: Studio;
  let places = 0;
  beforeAll(async () => {
    program = await startStudio();
    await studioConn.connect(program.exe);
  });
  afterAll(async () => {
    await studioConn.close();
    await program.close();
  });

  test.each([
    ['return', 'READY'],
    ['Instance.new("Folder", game.ServerStorage).Name = "BVL_Undo"', 'READY'],
    ['Instance.new("Texture", workspace.Baseplate)', 'READY'],
    ['playing', 'REQUIRED Stop playtesting first.'],
    ['studio.set(game, "PlaceId", 5)', 'REQUIRED Open a new unpublished Baseplate'],
    ['Instance.new("Part", workspace)', 'REQUIRED The connected place already contains your work.'],
    [
      'Instance.new("Model", workspace).Name = "Baseplate"',
      'REQUIRED The connected place already contains',
    ],
    [
      'Instance.new("Part", workspace.Baseplate)',
      'REQUIRED The connected place contains custom content.',
    ],
    [
      'Instance.new("Script", workspace.Camera)',
      'REQUIRED The connected place contains custom content.',
    ],
    [
      'workspace.Terrain:FillBall(Vector3.zero, 20, Enum.Material.Grass)',
      'REQUIRED Use a new Baseplate with empty terrain.',
    ],
    ['Instance.new("Team", game.Teams)', 'REQUIRED The connected place has existing scripts'],
    [
      'Instance.new("Folder", game.StarterGui).Name = "BVL_Undo"',
      'REQUIRED The connected place has',
    ],
    [
      'Instance.new("Folder", game.StarterPlayer.StarterPlayerScripts)',
      'REQUIRED The connected place has existing player content.',
    ],
  ])('with %j: %s', async (scene, answer) => {
    const id = `place-${++places}`;
    const playing = scene === 'playing';
    program.control({ windows: [{ id, name: 'Place1' }], playing });
    if (!playing) expect(await program.window(id).prepare(scene)).toMatchObject({ errors: [] });
    let text = '';
    const reply = await newRobloxGame({
      connected: true,
      tools: studioConn.tools,
      callTool: async (name, args) => {
        // Older releases of Studio run every script where the game is being played.
        const where = playing ? { datamodel_type: 'Server' } : {};
        const result = await studioConn.callTool(name, { ...args, ...where });
        text = resultText(result);
        return result;
      },
    });
    expect(text).toMatch(`BVL_NEW_PLACE_${answer}`);
    expect(reply.ok).toBe(answer === 'READY');
    if (!reply.ok) expect(reply.code).toBe('new_place_required');
  });

  test('the new place is found while the old one is still open', async () => {
    const [old, blank] = [`place-${++places}`, `place-${++places}`];
    program.control({ windows: [{ id: old, name: 'Place1', active: true }] });
    await program.window(old).prepare('Instance.new("Part", workspace)');
    const gate = new NewPlaceGate();
    expect(await gate.check(studioConn)).toMatchObject({ code: 'new_place_required' });
    program.control({
      windows: [
        { id: old, name: 'Place1', active: true },
        { id: blank, name: 'Place2' },
      ],
    });
    expect(await gate.check(studioConn)).toMatchObject({ ok: true });
    expect(studioConn.studioId).toBe(blank);
    expect(gate.refusal('roblox')).toBeNull();
  });
});

/** A Studio that gives one answer, or none. */
function studio(answer: () => ToolResult) {
  const conn = {
    connected: true,
    tools: [{ name: 'run_code', inputSchema: {} }],
    callTool: async () => answer(),
  };
  return conn;
}

test.each([
  [textResult('BVL_NEW_PLACE_READY \n'), true],
  [textResult('BVL_NEW_PLACE_READY', true), false],
  [textResult('BVL_NEW_PLACE_READY\nmore'), false],
])('only the one word opens the way: %j', async (result, ok) => {
  expect(await newRobloxGame(studio(() => result))).toMatchObject({ ok });
});

test('a Studio that goes away is not connected, another failure is told', async () => {
  const conn = studio(() => {
    throw new Error('took too long');
  });
  expect(await newRobloxGame(conn)).toMatchObject({
    code: 'error',
    text: 'Could not check the new place. Nothing was changed. took too long',
  });
  conn.callTool = async () => {
    conn.connected = false;
    throw new Error('closed');
  };
  expect(await newRobloxGame(conn)).toMatchObject({ code: 'not_connected' });
  expect(await newRobloxGame({ ...conn, connected: true, tools: [] })).toMatchObject({
    code: 'no_tool',
  });
});

function setUp(engine: Engine, conn: ToolConnection) {
  const notes: string[] = [];
  const note = (text: string) => async () => notes.push(text);
  let building = false;
  const engines = new EngineManager({
    auto: {
      state: { state: 'off', message: '' },
      inflight: null,
      start: () => {},
      stop: () => {},
    },
    conn: { ...conn, abort: () => {}, close: () => {} },
    session: { setEngine: () => {} },
    persist: () => {},
    engine,
    godotFolder: base,
  });
  const newPlace = new NewPlaceGate();
  const handlers = newGameHandlers({
    engines,
    studio: conn,
    newPlace,
    isBuilding: () => building,
    holdBuilds: () => {
      building = true;
      return () => {
        building = false;
      };
    },
    connInfo: (state) => state as unknown as ConnInfo,
    leaveWeb: note('web left'),
    newConversation: () => notes.push(`new conversation, building ${building}`),
    blankStudioMemory: note('blank memory'),
    undoInfo: () => ({ count: 0, label: '', max: 5 }),
    keepGame: note('kept'),
    testPart: async () => ({ tool: 'run_code', result: textResult('made') }),
  });
  return { handlers, engines, newPlace, notes, isBuilding: () => building };
}

test('Builds in Roblox pause until the new place was seen', async () => {
  let answer = 'BVL_NEW_PLACE_REQUIRED x';
  const { handlers, newPlace, notes, isBuilding } = setUp(
    'roblox',
    studio(() => textResult(answer)),
  );
  expect(await handlers['test-part']()).toEqual({ ok: true, tool: 'run_code', text: 'made' });
  expect(await handlers['new-game']()).toMatchObject({ ok: false, code: 'new_place_required' });
  expect(notes).toEqual(['web left']);
  expect(newPlace.refusal('godot')).toBeNull();
  expect(await handlers['test-part']()).toEqual(newPlace.refusal('roblox'));

  answer = 'BVL_NEW_PLACE_READY';
  expect(await handlers['new-game']()).toMatchObject({ ok: true, undo: { count: 0 } });
  expect(newPlace.refusal('roblox')).toBeNull();
  expect(isBuilding()).toBe(false);
  expect(notes.slice(2)).toEqual(['new conversation, building true', 'blank memory']);
  await expect.poll(() => notes.slice(4)).toEqual(['kept']);
});

test('a new Godot game gets a folder of its own', async () => {
  const { handlers, engines } = setUp(
    'godot',
    studio(() => textResult('')),
  );
  const folder = join(base, 'Game-1');
  expect(await handlers['new-game']()).toMatchObject({
    ok: true,
    text: `New game folder: ${folder}`,
    state: { folder },
    welcome: 'What are we building today? Pick a template or describe your game.',
  });
  expect(engines.godotRoot()).toBe(folder);
  expect(await handlers['test-part']()).toMatchObject({ ok: false });
});
