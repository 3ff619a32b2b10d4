import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { isAlive } from '../../../../test/helpers/processes';
import { type Studio, startStudio } from '../../../../test/studio/studio';
import { resultText } from '../tool-connection';
import { aiSchema } from './ai-schema';
import { StudioConnection } from './studio-connection';
import { buildTestPart } from './test-part';

let studio: Studio;
let conn: StudioConnection;
let log: string[];
let drops: string[];
beforeAll(async () => {
  studio = await startStudio();
});
beforeEach(() => {
  log = [];
  drops = [];
  conn = new StudioConnection((line) => log.push(line));
  conn.onDisconnect = (why) => drops.push(why);
});
afterEach(async () => {
  vi.useRealTimers();
  await conn.close();
  studio.control({});
});
afterAll(() => studio.close());

const lastArgs = () => {
  const last = studio.log().at(-1);
  return last?.did === 'call' ? last.args : null;
};
const started = () => studio.log().filter(({ did }) => did === 'start');

test('a new Studio gets the ids that it asks for, and nobody else sees them', async () => {
  studio.control({
    windows: [
      { id: 'a', name: 'Old' },
      { id: 'b', name: 'New', active: true },
    ],
  });
  const tools = await conn.connect(studio.exe);
  const picture = tools.find(({ name }) => name === 'screen_capture')!;
  expect(picture.inputSchema.required).toEqual(['capture_id', 'studio_id']);
  const seen = aiSchema(picture.inputSchema);
  expect(Object.keys(seen.properties!)).toEqual(['camera_position', 'look_at_position']);
  expect(seen.required).toEqual([]);

  for (const n of [1, 2]) {
    expect(resultText(await conn.callTool('screen_capture', { studio_id: 'a' }))).toBe('[image]');
    expect(lastArgs()).toEqual({ studio_id: 'b', capture_id: `ScreenCapture_${n}` });
  }
  await conn.callTool('execute_luau', { code: 'return 1' });
  expect(lastArgs()).toEqual({ code: 'return 1', studio_id: 'b', datamodel_type: 'Edit' });
  expect(log).toContain('Roblox Studio window: New (2 open)');
});

test('a Studio that was closed and opened again is found', async () => {
  studio.control({ windows: [{ id: 'a', name: 'Car' }] });
  await conn.connect(studio.exe);
  await conn.checkReady();
  studio.control({ windows: [{ id: 'b', name: 'Car' }] });
  expect(resultText(await conn.callTool('execute_luau', { code: 'return 2' }))).toBe('2');
  expect(conn.studioId).toBe('b');

  const calls = studio.log().length;
  const failing = { code: 'error("unknown studio")' };
  expect(await conn.callTool('execute_luau', failing)).toMatchObject({ isError: true });
  // The script, and one look at the windows: nothing runs twice in the same one.
  expect(studio.log()).toHaveLength(calls + 2);
});

test('a Build never goes on in another game', async () => {
  const other = { id: 'other', name: 'Shop' };
  studio.control({ windows: [{ id: 'a', name: 'Car', active: true }, other] });
  await conn.connect(studio.exe);
  await conn.checkReady();
  const letGo = conn.holdWindow();
  const call = async () => resultText(await conn.callTool('execute_luau', { code: 'return 1' }));
  studio.control({ windows: [other, { id: 'b', name: 'Car' }] });
  expect(await call()).toBe('1');
  expect(conn.studioId).toBe('b');
  studio.control({ windows: [other] });
  for (let i = 0; i < 2; i++) {
    expect(await call()).toMatch(/^ERROR: /);
    expect(await conn.checkReady()).toMatchObject({ reason: 'no-studio' });
  }
  letGo();
  expect(await call()).toBe('1');
  expect(conn.studioId).toBe('other');
});

test.each([
  [{}, 'ok', 'Edit'],
  [{ playing: true }, 'playing', 'Client'],
  [{ windows: [] }, 'no-studio', 'No Roblox Studio window is connected.'],
  [{ without: ['list_roblox_studios'] }, 'error', 'Missing required argument'],
  [{ without: ['get_studio_state'] }, 'ok', 'Vellumo ping'],
  [{ without: ['get_studio_state', 'execute_luau'] }, 'ok', 'no ping tool'],
])('a Studio with %j is %s', async (control, reason, text) => {
  studio.control(control);
  await conn.connect(studio.exe);
  expect(conn.ready).toBeNull();
  const info = await conn.checkReady();
  expect(info).toMatchObject({ ok: reason === 'ok', reason, text: expect.stringContaining(text) });
  expect(conn.ready).toBe(info.ok);
  expect(conn.readyInfo).toEqual(info);
});

test('a refusal is an answer, a lost connection is not', async () => {
  await expect(conn.callTool('execute_luau')).rejects.toThrow('Not connected to Studio');
  expect(await conn.checkReady()).toMatchObject({ reason: 'not-connected' });
  await conn.connect(studio.exe);
  const refused = await conn.callTool('fly');
  expect(refused.isError).toBe(true);
  expect(resultText(refused)).toMatch(/^ERROR: .*Unknown tool: fly/);
  expect(drops).toEqual([]);

  studio.control({ exits: true });
  const calls = [conn.callTool('execute_luau'), conn.callTool('get_console_output')];
  const connected = await Promise.all(calls.map((call) => call.catch(() => conn.connected)));
  expect(connected).toEqual([false, false]);
  expect(drops).toEqual(['closed']);
  expect(conn.tools).toEqual([]);
  await expect(conn.connect(studio.exe)).rejects.toThrow(
    /closed Close other AI tools like Wexley and try again\.$/,
  );
});

test('a script may take two minutes', async () => {
  await conn.connect(studio.exe);
  await conn.checkReady();
  studio.control({ silent: true });
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const outcome = vi.fn();
  const call = conn.callTool('execute_luau', { code: '' }).catch(outcome);
  await vi.advanceTimersByTimeAsync(119_999);
  expect(outcome).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  await call;
  expect(outcome.mock.calls[0]![0]).toMatchObject({
    code: 'TIMEOUT',
    message: 'Tool execute_luau timed out',
  });
  expect(conn.connected).toBe(true);
});

test('the program never stays behind, also one that has not answered yet', async () => {
  studio.control({ ignoresEnd: true });
  await conn.connect(studio.exe);
  const { pid } = conn;
  await conn.close();
  expect(isAlive(pid!)).toBe(false);
  expect(drops).toEqual([]);

  studio.control({ ignoresEnd: true, silent: true });
  await expect(conn.connect(studio.exe, [], 700)).rejects.toMatchObject({
    code: 'TIMEOUT',
    message: expect.stringMatching(/^Studio did not answer in time\. Close other/),
  });
  const before = started().length;
  const connecting = conn.connect(studio.exe);
  const cancelled = expect(connecting).rejects.toMatchObject({ code: 'CANCELLED' });
  await expect.poll(() => started().length).toBeGreaterThan(before);
  conn.abort();
  await cancelled;
  expect(started().filter((event) => isAlive(event.pid))).toEqual([]);

  // Ended before the program was even started.
  const early = conn.connect(studio.exe);
  conn.abort();
  await expect(early).rejects.toMatchObject({ code: 'CANCELLED' });
  expect(started()).toHaveLength(before + 1);
});

test('a program that complains a lot still works', async () => {
  const noisy = `head -c 1000000 /dev/zero | tr '\\0' x >&2; exec '${studio.exe}'`;
  await conn.connect('/bin/sh', ['-c', noisy]);
  expect(log[0]).toMatch(/^\[studio-mcp stderr\] x+$/);
});

test('the tools of Studio change while it is open', async () => {
  await conn.connect(studio.exe);
  const changed = new Promise((resolve) => {
    conn.onToolsChanged = resolve;
  });
  studio.control({ without: ['execute_luau'] });
  await conn.callTool('get_studio_state');
  expect(await changed).toBe(conn.tools);
  await expect(buildTestPart(conn)).rejects.toThrow(
    'No Luau run tool found in Studio tools: script_read, multi_edit, ',
  );
});

test('the test part stands in the open place', async () => {
  await conn.connect(studio.exe);
  await buildTestPart(conn);
  expect(await buildTestPart(conn)).toMatchObject({
    tool: 'execute_luau',
    args: ['datamodel_type', 'code'],
  });
  const count =
    'local n = 0 for _, o in workspace:GetChildren() do if o.Name == "BrimvaleTest" then n += 1 end end return n';
  expect(resultText(await conn.callTool('execute_luau', { code: count }))).toBe('1');
});

test('whoever started a playtest ends it, also after the connection was lost', async () => {
  await conn.connect(studio.exe);
  const start = () => conn.callTool('start_stop_play', { is_start: true });
  await start();
  expect(await studio.playing()).toBe(true);
  await conn.close();
  await conn.connect(studio.exe);
  expect(await conn.checkReady()).toMatchObject({ ok: true });
  expect(await studio.playing()).toBe(false);

  await start();
  await studio.playtest(false);
  await conn.endPlaytest();
  await studio.playtest(true);
  expect(await start()).toMatchObject({ isError: true });
  await conn.endPlaytest();
  expect(await conn.checkReady()).toMatchObject({ reason: 'playing' });
  await studio.playtest(false);
});
