import { describe, expect, test, vi } from 'vitest';
import { measureWork } from '../../../test/helpers/processes';
import type { ConfigInfo } from '../app-config';
import {
  buildHint,
  configBanners,
  createKeyGate,
  godotCard,
  godotReadyText,
  setupCardVisible,
  startsNewProject,
  suggestedPrompt,
} from '.';

test.each([
  ['Make me a new racing game', true],
  ["let's create another game", true],
  ['let’s make a brand-new pirate ship game', true],
  ['new project with dragons', true],
  ['in a new project make a farm', true],
  ['in a new one two three four five six seven game', true],
  ['in a new one two three four five six seven eight game', false],
  ['make a racing game', false],
  ['add a new game mode', false],
  ['build a new level', false],
  ['make a new gameboard', false],
])('"%s" asks for a new project: %s', (text, expected) => {
  expect(startsNewProject(text)).toBe(expected);
});

test.each([
  [
    'Sure!\nBuild prompt: Make a lava obby with 5 stages\nHave fun',
    'Make a lava obby with 5 stages',
  ],
  ['**Build prompt:** "Make a lava obby"', 'Make a lava obby'],
  ['**Build prompt:**\n\n> *Make a lava obby*', 'Make a lava obby'],
  ['**Build prompt:**\n```markdown\nMake a lava obby\n```', 'Make a lava obby'],
  ['Try this: ```Make a lava obby```', 'Make a lava obby'],
  [
    'Maybe "a farm with two cows" or “a farm with cows and a big tractor”?',
    'a farm with cows and a big tractor',
  ],
  ['Maybe "a farm, 2 cow" or "supercalifragilistic"?', null],
  [`Build prompt: ${'x'.repeat(2100)}`, 'x'.repeat(2000)],
  ['What kind of game do you like?', null],
])('the prompt that an answer suggests (%#)', (answer, expected) => {
  expect(suggestedPrompt(answer)).toBe(expected);
});

test('a long answer of blank lines and stars does not hold up the page', () => {
  const answer = `${'\n'.repeat(20_000)}${'*'.repeat(20_000)} build promp`;
  const worked = measureWork();
  expect(suggestedPrompt(answer)).toBeNull();
  expect(worked()).toBeLessThan(1000);
});

describe('the key gate', () => {
  const state = { connected: true, signedIn: false, useOwnKey: false, hasKey: false };

  test('runs only the last action that waited, once, and only when access has come', () => {
    const now = { ...state, engine: 'roblox' as const };
    const open = vi.fn();
    const gate = createKeyGate(() => now, open, vi.fn());
    const chat = vi.fn();
    const build = vi.fn();

    expect(gate.request('chat', chat)).toBe('panel');
    gate.request('build', build);
    gate.saved();
    expect(build).not.toHaveBeenCalled();

    gate.request('chat', chat);
    gate.request('build', build);
    now.signedIn = true;
    gate.saved();
    gate.saved();
    expect(chat).not.toHaveBeenCalled();
    expect(build).toHaveBeenCalledTimes(1);
    expect(open).toHaveBeenLastCalledWith('build', 'signin');
  });

  test('asks for the key while the own key is on, even with an account', () => {
    const open = vi.fn();
    const now = { ...state, signedIn: true, useOwnKey: true, engine: 'godot' as const };
    createKeyGate(() => now, open, vi.fn()).request('build', vi.fn());
    expect(open).toHaveBeenCalledWith('build', 'key');
  });
});

describe('news of updates', () => {
  const status = {
    current: '1.0.0',
    latest: '1.2.0',
    min: '1.1.0',
    update: true,
    belowMin: false,
    updateUrl: '',
  };
  const kinds = (info: Partial<ConfigInfo>) =>
    configBanners({ config: { messages: ['Hello'] }, status, ...info }).map(
      ({ kind, text }) => `${kind}: ${text}`,
    );

  test.each<[string, Partial<ConfigInfo>, string]>([
    ['an update exists', {}, 'New version available: 1.2.0'],
    ['too old', { status: { ...status, belowMin: true } }, 'This version (1.0.0) is out of date'],
    [
      'on its way',
      { autoUpdate: { state: 'downloading', version: '1.2.0', percent: 40 } },
      'Getting Vellumo 1.2.0 in the background (40%)…',
    ],
    [
      'on its way to a version that is too old',
      {
        status: { ...status, belowMin: true },
        autoUpdate: { state: 'downloading', version: '1.2.0', percent: 0 },
      },
      'This version (1.0.0) is out of date',
    ],
    [
      'downloaded, though too old',
      {
        status: { ...status, belowMin: true },
        autoUpdate: { state: 'ready', version: '1.2.0', percent: 100 },
      },
      'Vellumo 1.2.0 is ready.',
    ],
  ])('%s', (_case, info, expected) => {
    const shown = kinds(info);
    expect(shown).toHaveLength(2);
    expect(shown[0]).toContain(expected);
    expect(shown[1]).toBe('message: Hello');
  });
});

test('the Build hint names what is missing', () => {
  const hint = (mode: string, engine: string, state: string, running = false) =>
    buildHint(mode, { engine, state, running });
  expect(hint('build', 'roblox', 'error')).toBe('Connect to Studio first');
  expect(hint('chat', 'roblox', 'error')).toBe('');
  expect(hint('build', 'roblox', 'connecting', true)).toBe('');
  expect(hint('build', 'godot', 'error')).toContain('Pick one in Settings');
});

test('the setup card stays away once Studio was connected, until it is missing', () => {
  const now = {
    engine: 'roblox',
    state: 'connecting',
    everConnected: false,
    setupSeen: true,
    help: false,
    hidden: false,
  };
  expect(setupCardVisible(now)).toBe(false);
  expect(setupCardVisible({ ...now, setupSeen: false })).toBe(true);
  expect(setupCardVisible({ ...now, state: 'waiting' })).toBe(true);
  expect(setupCardVisible({ ...now, state: 'waiting', hidden: true })).toBe(false);
  expect(setupCardVisible({ ...now, state: 'connected', hidden: true, help: true })).toBe(true);
});

test('the Godot card asks only where a download is possible', () => {
  const page = { engine: 'godot' };
  const status = { installed: false, supported: true, downloadBytes: 86e6 };
  expect(godotCard(status, page)).toMatchObject({ view: 'ask', canDownload: true });
  expect(godotCard({ ...status, supported: false }, page)).toMatchObject({ canDownload: false });
  expect(godotCard(status, { ...page, declined: true })).toEqual({ show: false });
  expect(godotCard(status, { ...page, declined: true, error: 'No' })).toMatchObject({
    view: 'error',
  });
  expect(godotReadyText({ installed: true, version: '4.7.2-stable' })).toBe('Godot 4.7.2 ready ✅');
});
