/*
 * Drives `Studio`, the engine manager and the handlers together against a helper program that
 * `startStudio` provides and `control` makes misbehave. Each test gets new objects but shares that
 * program, so the number of starts is compared with a count taken before. Pauses between attempts
 * do not pass by themselves: the clock puts the waiting attempt into `next`, and the test runs it.
 * What the page would be told gathers in `pushed`.
 */
import { rmSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { isAlive } from '../../../../test/helpers/processes';
import { type Studio as StudioProgram, startStudio } from '../../../../test/studio/studio';
import type { ConnInfo } from '../../../common/connection';
import { EngineManager } from '../engine-manager';
import { Studio } from './studio';
import { studioHandlers } from './studio-handlers';

let program: StudioProgram;
let studio: Studio;
let engines: EngineManager;
let handlers: ReturnType<typeof studioHandlers>;
let pushed: ConnInfo[];
let kept: string[];
let logged: string[];
let exe: string | null;
let building: boolean;
let onConnected: () => void;

/** The passed-in clock: the attempt that waits, and how long its pause is. */
let next: { run: () => void; ms: number } | null;

beforeAll(async () => {
  program = await startStudio();
});
beforeEach(() => {
  pushed = [];
  kept = [];
  logged = [];
  exe = program.exe;
  building = false;
  onConnected = () => {};
  next = null;
  const isBuilding = () => building;
  studio = new Studio({
    // A function, because `engines` is created only after `studio`, whose `auto` and `conn` it
    // needs.
    engines: () => engines,
    isBuilding,
    lastExe: () => exe,
    keepExe: (path) => {
      kept.push(path);
      onConnected();
    },
    push: (info) => pushed.push(info),
    log: (line) => logged.push(line),
    clock: {
      schedule: (run, ms) => {
        next = { run, ms };
        return next;
      },
      cancel: () => {
        next = null;
      },
    },
  });
  engines = new EngineManager({
    auto: studio.auto,
    conn: studio.conn,
    session: { setEngine: () => {} },
    persist: () => {},
    onState: (state) => pushed.push(studio.connInfo(state)),
    godotFolder: join(dirname(program.exe), 'games'),
  });
  handlers = studioHandlers({ studio, engines, isBuilding });
});
afterEach(async () => {
  await studio.close();
  // The program is shared, so its behaviour is set back for the next test.
  program.control({});
});
afterAll(() => program.close());

const starts = () => program.log().filter(({ did }) => did === 'start');
const states = () => pushed.map(({ state }) => state);

/** Lets the pause pass, and waits for the attempt behind it. */
async function passPause(): Promise<number> {
  // Both are read before `run`, as an attempt that fails schedules the next one and replaces
  // `next`.
  const { run, ms } = next!;
  run();
  await studio.auto.inflight;
  return ms;
}

async function connect(): Promise<void> {
  await engines.start();
  await studio.auto.inflight;
}

test('a Studio that cannot be reached is tried again after a growing pause', async () => {
  program.control({ exits: true });
  const before = starts().length;
  await connect();
  const at = [0];
  while (at.length < 5) at.push(at.at(-1)! + (await passPause()));
  // The pauses are 2000, 4000, 8000 and 16,000, added up here from the first attempt. Doubling
  // once more would give 32,000, but the pause that waits now is 30,000.
  expect(at).toEqual([0, 2000, 6000, 14_000, 30_000]);
  expect(starts()).toHaveLength(before + 5);
  expect(next!.ms).toBe(30_000);
  expect(states()).toEqual(['connecting', 'connecting', ...Array(5).fill('waiting')]);
  expect(pushed.at(-1)!.error).toMatch(/closed Close other AI tools/);
  // Five attempts leave only two lines, because `Studio` drops a line it has already logged until
  // a connection succeeds.
  expect(logged).toEqual([
    expect.stringMatching(/^Starting /),
    expect.stringMatching(/^Connect failed: .*closed Close other AI tools/),
  ]);
  expect(kept).toEqual([]);
});

test('a lost connection comes back after two seconds', async () => {
  await connect();
  expect(handlers['conn-state']()).toEqual({
    engine: 'roblox',
    state: 'connected',
    message: 'Connected to Roblox Studio',
    tools: expect.arrayContaining(['execute_luau', 'screen_capture']),
    luauTool: 'execute_luau',
    ready: true,
    readyReason: null,
  });
  expect(kept).toEqual([program.exe]);

  process.kill(studio.conn.pid!, 'SIGKILL');
  // The end of the killed process is noticed later, not within `kill`.
  await expect.poll(() => next).not.toBeNull();
  expect(handlers['conn-state']()).toMatchObject({ state: 'reconnecting', tools: [], ready: null });
  program.control({ exits: true });
  expect([await passPause(), await passPause(), await passPause()]).toEqual([2000, 4000, 8000]);
  // The loss and the first two failures count as `reconnecting`; the third failure turns it into
  // `waiting`.
  expect(states().slice(-4)).toEqual(['reconnecting', 'reconnecting', 'reconnecting', 'waiting']);
  program.control({});
  expect(await passPause()).toBe(16_000);
  expect(states().at(-1)).toBe('connected');
});

test('a games folder that is back opens when the player tries again', async () => {
  writeFileSync(engines.godotFolder, 'in the way');
  await engines.setEngine('godot');
  expect(await handlers.connect()).toMatchObject({ engine: 'godot', state: 'error' });
  rmSync(engines.godotFolder);
  expect(await handlers.connect()).toMatchObject({ engine: 'godot', state: 'connected' });
});

test('a Studio that ends while it is being checked was never connected', async () => {
  // `keepExe` runs after the helper has connected and before it is asked for readiness, so the
  // program ends just between the two.
  onConnected = () => program.control({ exits: true });
  await connect();
  expect(pushed.at(-1)!.error).toBe('Studio closed the connection right away.');
  const pauses: number[] = [];
  for (const _ of [1, 2, 3]) {
    program.control({});
    pauses.push(await passPause());
  }
  // The pause keeps growing: a connection that did not outlive its check does not start the pauses
  // over.
  expect(pauses).toEqual([2000, 4000, 8000]);
  expect(states()).not.toContain('reconnecting');
});

test('a Studio without its program is waited for, and tried at once when the player asks', async () => {
  exe = `${program.exe}-gone`;
  await connect();
  await passPause();
  expect(pushed.at(-1)).toMatchObject({
    state: 'not-found',
    error: 'Roblox Studio was not found.',
  });
  expect(await handlers.connect()).toMatchObject({ state: 'not-found' });
  expect(next!.ms).toBe(2000);
  exe = program.exe;
  const before = starts().length;
  // Two requests at the same time share one attempt, so the helper starts once.
  const both = await Promise.all([handlers.connect(), handlers.connect()]);
  expect(both).toMatchObject([{ state: 'connected' }, { state: 'connected' }]);
  expect(starts()).toHaveLength(before + 1);
});

test('a playtest is noticed before a Build, and its end too', async () => {
  program.control({ playing: true });
  await connect();
  expect(pushed.at(-1)).toMatchObject({ state: 'connected', ready: false, readyReason: 'playing' });
  const before = pushed.length;
  // The playtest still runs, so the answer is the same and nothing is pushed.
  await studio.recheck();
  program.control({});
  building = true;
  // The playtest is over, but during a Build `recheck` returns without asking.
  await studio.recheck();
  expect(pushed).toHaveLength(before);
  building = false;
  await studio.recheck();
  expect(pushed.slice(before)).toMatchObject([{ ready: true, readyReason: null }]);

  // Nobody asks a Studio that was ready, but the player can.
  program.control({ playing: true });
  // `recheck` asks only while the last answer was not ready, so the old `true` stays.
  await studio.recheck();
  expect(handlers['conn-state']()).toMatchObject({ ready: true });
  expect(await handlers['studio-check']()).toMatchObject({ ready: false });
});

test('Reconnect does not end the connection that a Build runs on', async () => {
  await connect();
  const { pid } = studio.conn;
  building = true;
  // The answer comes from the live connection; the unchanged `pid` shows that no new helper took
  // its place.
  expect(await handlers.connect()).toMatchObject({ state: 'connected' });
  expect(studio.conn.pid).toBe(pid);
  building = false;
  await handlers.connect();
  expect(studio.conn.pid).not.toBe(pid);
  expect(studio.conn.connected).toBe(true);
});

test('to Godot and back while Studio starts, and the end of the application', async () => {
  program.control({ silent: true, ignoresEnd: true });
  const before = starts().length;
  const hasStarted = (count: number) => expect.poll(starts).toHaveLength(before + count);
  await engines.start();
  await hasStarted(1);
  const first = studio.auto.inflight;
  await engines.setEngine('godot');
  await engines.setEngine('roblox');
  await first;
  // Coming back to Roblox schedules a new attempt without a pause, and the interrupted one does
  // not count as a failure that waits.
  expect(next!.ms).toBe(0);
  expect(states()).not.toContain('waiting');

  next!.run();
  await hasStarted(2);
  const attempt = studio.auto.inflight;
  // Closes while the second attempt is still under way, so `close` has to end a helper that never
  // finished connecting.
  await studio.close();
  await attempt;
  // No helper of this test may outlive `close`, the one from the first attempt included.
  expect(
    starts()
      .slice(before)
      .filter(({ pid }) => isAlive(pid)),
  ).toEqual([]);
  expect(studio.auto.state.state).toBe('off');
  expect(next).toBeNull();
});
