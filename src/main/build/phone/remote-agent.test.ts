import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ServerRecord } from '../../../common/server-reply';
import type { PhoneLink } from '../../app';
import { type AgentEvent, RemoteAgent, type RemoteOutcome } from './remote-agent';
import type { ComputerState } from './remote-job';

type Reply = { status?: number } & ServerRecord;

const LINK: PhoneLink = { id: 'a'.repeat(24), secret: 'b'.repeat(64) };
const JOB = { id: 'j1', prompt: 'add a door', project_key: 'place-7', project_name: 'Castle' };
const BUILT: RemoteOutcome = { result: { ok: true, done: true, text: 'There.' } };

let state: ComputerState;
let link: PhoneLink | null;
let token: string | null;
let enabled: boolean;
let webGame: boolean;
let calls: { call: string; body: Record<string, unknown>; at: number; from?: string }[];
let replies: Record<string, Reply[]>;
let events: AgentEvent['type'][];
let stops: number;
let job: { progress(news: Record<string, unknown>): void; end(outcome: RemoteOutcome): void };
let agent: RemoteAgent;

const callsOf = (name: string) => calls.filter(({ call }) => call === name);
const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms);

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  state = {
    engine: 'roblox',
    studio: true,
    busy: false,
    projects: [],
    estimate: null,
    place: { key: 'place-7', name: 'Castle' },
    version: '1.0.0',
    owner_free: false,
  };
  [link, token, enabled, webGame, stops] = [LINK, 'token', true, false, 0];
  [calls, events, replies] = [[], [], {}];
  agent = new RemoteAgent({
    api: async (path, options = {}) => {
      const call = path.replace('/remote/pc/', '');
      const body = structuredClone(options.body) as Record<string, unknown>;
      calls.push({ call, body, at: Date.now(), from: options.headers?.['X-BVL-PC'] });
      const { status = 200, ...j } = replies[call]?.shift() ?? {};
      return { ok: status === 200, status, j, stale: false };
    },
    getToken: () => token,
    getPc: () => link,
    setPc: (given) => {
      link = given;
    },
    pcName: () => `Mia's   big ${'b'.repeat(40)}`,
    isEnabled: () => enabled,
    getState: async () => structuredClone(state),
    webGameOpen: () => webGame,
    runJob: (_job, { onProgress }) =>
      new Promise((end) => {
        job = { progress: onProgress, end };
      }),
    stopJob: () => {
      stops += 1;
    },
    onEvent: ({ type }) => void events.push(type),
    log: () => {},
  });
});
afterEach(() => {
  vi.useRealTimers();
});

test('of progress in quick succession one goes at once, and the newest when the pause is over', async () => {
  replies = { poll: [{ jobs: [JOB] }] };
  agent.start();
  await wait(2000);
  const start = Date.now();
  job.progress({ step: 1 });
  await wait(500);
  job.progress({ step: 2 });
  await wait(500);
  job.progress({ step: 3 });
  await wait(5000);
  expect(callsOf('progress').map(({ at, body }) => [at - start, body.progress])).toEqual([
    [-2000, { status: 'Starting on your computer', step: 0 }],
    [0, { step: 1 }],
    [2000, { step: 3 }],
  ]);
  // A long step does not look stalled.
  await wait(55_000);
  expect(callsOf('progress')).toHaveLength(4);
});

test.each([
  ['a progress call', { progress: [{ cancel: true }] }],
  ['a poll', { poll: [{ jobs: [JOB] }, { cancel: ['j1'] }] }],
])(
  'a cancel in the reply to %s stops the Build once, and the phone hears of it',
  async (_w, more) => {
    replies = { poll: [{ jobs: [JOB] }], ...more };
    agent.start();
    await wait(4000);
    expect([stops, events]).toEqual([1, ['start', 'stop']]);
    job.end({ result: { ok: true, done: false, stopped: true, text: 'Stopped.' } });
    await wait(0);
    expect(callsOf('finish')[0]!.body).toMatchObject({ job_id: 'j1', cancelled: true });
  },
);

test.each<[string, () => void, string]>([
  [
    'another place is open',
    () => (state.place = { key: 'place-8', name: 'X' }),
    'Open “Castle” in',
  ],
  ['Godot is on', () => (state.engine = 'godot'), 'Switch the Vellumo app'],
  ['a web game is open', () => (webGame = true), 'Switch the Vellumo app'],
  ['Studio is closed', () => (state.studio = false), 'Open Roblox Studio'],
  ['a Build runs', () => (state.busy = true), 'Your computer is finishing'],
])('a job waits while %s, and the next poll says so', async (_why, given, text) => {
  given();
  replies = { poll: [{ jobs: [JOB], interval_ms: 1 }] };
  agent.start();
  await wait(3000);
  expect(callsOf('claim')).toEqual([]);
  expect(callsOf('poll')[1]!.body.waits).toEqual({ j1: expect.stringContaining(text) });
});

test('the Build that runs waits for no other, even where the server still lists it', async () => {
  replies = { poll: [{ jobs: [JOB] }, { jobs: [JOB, { ...JOB, id: 'j2' }] }] };
  agent.start();
  await wait(30_000);
  expect(callsOf('poll')[2]!.body.waits).toEqual({ j2: expect.stringContaining('Yours is next') });
});

test('the end of a Build is told until the server has heard it', async () => {
  replies = {
    poll: [{ jobs: [JOB] }],
    finish: [{ status: 0 }, { status: 502 }, { status: 429 }, { status: 200 }],
  };
  agent.start();
  await wait(0);
  let asked = 0;
  const sent = () => {
    asked = callsOf('finish').length;
  };
  job.end({ ...BUILT, sent });
  await wait(90_000);
  expect([asked, callsOf('finish').length]).toEqual([4, 4]);
  const [first, ...again] = callsOf('finish').map(({ body }) => body);
  expect(first).toMatchObject({ job_id: 'j1', cancelled: false, result: { done: true } });
  expect(again).toEqual([first, first, first]);
});

test('a computer links itself once, and unlinked by the phone it asks no more', async () => {
  link = null;
  replies = {
    register: [
      { status: 0, error: 'No internet.' },
      { pc_id: LINK.id, pc_secret: LINK.secret },
    ],
    poll: [{}, { status: 403, code: 'pc_unlinked' }],
  };
  agent.start();
  await wait(0);
  expect(agent.status()).toMatchObject({ on: true, linked: false, error: 'No internet.' });
  await wait(30_000);
  expect(callsOf('register')[1]!.body).toEqual({ name: `Mia's big ${'b'.repeat(29)}…` });
  expect(callsOf('poll')[0]!.from).toBe(`${LINK.id}.${LINK.secret}`);
  await wait(200_000);
  expect(agent.status()).toMatchObject({ on: false, linked: false });
  expect(events).toEqual(['linked', 'unlinked']);
  expect(callsOf('poll')).toHaveLength(2);
});

test('signed out it asks nobody; switched off it takes itself off the list', async () => {
  token = null;
  agent.start();
  await wait(60_000);
  expect(calls).toEqual([]);
  expect(agent.status().error).toBe('Sign in again on the Vellumo app on your computer.');
  token = 'token';
  await wait(30_000);
  void agent.stop(true);
  expect(link).toBeNull();
  await wait(200_000);
  expect(calls.map(({ call }) => call)).toEqual(['poll', 'unregister']);
});
