/*
 * Runs the wording functions over tables of connection states and compares exact texts, so a
 * sentence changed there must be changed here too. `studio` and `GODOT` supply the states, and a
 * row alters only what it is about. The first table looks at one state, the second at the step
 * from one state to the next.
 */
import { expect, test } from 'vitest';
import type { ConnInfo } from '../../common/connection';
import { connectionNews, needsAttention, statusText } from './connection-texts';

/**
 * `ready` starts as null, which counts as ready: only false makes a connected Studio unusable.
 */
const studio = (state: ConnInfo['state'], ready: boolean | null = null, why = ''): ConnInfo => ({
  engine: 'roblox',
  state,
  message: '',
  tools: [],
  luauTool: null,
  ready,
  readyReason: why,
});
const GODOT: ConnInfo = { ...studio('connected'), engine: 'godot', folder: '/games/Game-1' };

// The Godot row with `ready: false` pins down that readiness matters for Studio alone: it still
// reads as ready and asks for no attention.
test.each<[ConnInfo, string, boolean]>([
  [studio('connected'), 'Connected to Studio', false],
  [studio('connected', false, 'playing'), 'Studio is playtesting', true],
  [studio('connected', false, 'no-studio'), 'Studio found — turn on MCP', true],
  [studio('connecting'), 'Connecting…', false],
  [studio('waiting'), 'Waiting for Roblox Studio', true],
  [{ ...GODOT, ready: false }, 'Godot project ready', false],
  [{ ...GODOT, state: 'error' }, 'Folder problem', true],
])('%o shows "%s"', (conn, text, attention) => {
  expect(statusText(conn)).toBe(text);
  expect(needsAttention(conn)).toBe(attention);
});

const READY = 'Connected to Roblox Studio! Ready to build.';
const BACK = 'Reconnected to Studio.';
// The boolean is `everReady`, which picks between `READY` and `BACK`. From null to true is no
// news, from false to true is.
test.each<[string, ConnInfo, ConnInfo, boolean, string | null]>([
  ['the first connection', studio('connecting'), studio('connected'), false, READY],
  ['a later one', studio('reconnecting'), studio('connected', true), true, BACK],
  ['the same again', studio('connected'), studio('connected', true), true, null],
  [
    'a playtest begins',
    studio('connected', true),
    studio('connected', false, 'playing'),
    true,
    'Roblox Studio is playtesting. Press Stop in Studio to build.',
  ],
  ['a playtest ends', studio('connected', false), studio('connected', true), true, BACK],
  [
    'Studio closes',
    studio('connected'),
    studio('reconnecting'),
    true,
    'Studio disconnected, reconnecting…',
  ],
  ['it is still looked for', studio('reconnecting'), studio('waiting'), true, null],
  ['another Godot game', GODOT, { ...GODOT, folder: '/games/Game-2' }, false, null],
])('the chat tells when the connection changes: %s', (_case, before, now, everReady, news) => {
  expect(connectionNews(before, now, everReady)).toBe(news);
});
