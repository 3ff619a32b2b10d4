import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Panel } from '../panel';
import { notify, othersNew } from './notices';

let inFront: boolean;
let told: string[];
let panel: Panel;

beforeEach(() => {
  inFront = true;
  told = [];
  // Front and focus are read at each call, so a test can switch inFront halfway.
  vi.stubGlobal('document', { hidden: false, hasFocus: () => inFront });
  panel = {
    state: { visible: true, view: 'chat', with: 'ann', chat: null },
    options: {
      onNotify: (text: string) => told.push(text),
      onAttention() {
        told.push('attention');
        // Throws on purpose: the poll must go on although the host's callback fails.
        throw new Error('The host’s own.');
      },
    },
  } as unknown as Panel;
});
afterEach(() => vi.unstubAllGlobals());

const poll = (key?: string, more = {}) => {
  // Emptied first, so each result holds what this one poll told.
  told = [];
  notify(panel, key ? { newest: { key, from: 'Ann', username: 'ann', ...more } } : {});
  return told;
};

test('a new message is told once, and not what was there at the start', () => {
  // Away from the chat with ann, as her messages would otherwise count as already on screen.
  panel.state.view = 'feed';
  expect(poll('1')).toEqual([]);
  expect(poll('2')).toEqual(['New message from Ann']);
  expect(poll('2')).toEqual([]);
  expect(poll()).toEqual([]);
  expect(poll('3', { chat: 7, chat_name: 'Lava crew' })).toEqual(['Ann in Lava crew']);
});

test('the first message ever is news, too', () => {
  panel.state.view = 'feed';
  // An empty first poll is remembered too, so key 1 is then news.
  expect(poll()).toEqual([]);
  expect(poll('1')).toEqual(['New message from Ann']);
});

test('a message in the open chat is not told, but behind another window it asks for attention', () => {
  poll('1');
  expect(poll('2')).toEqual([]);
  inFront = false;
  expect(poll('3')).toEqual(['attention']);
  inFront = true;
  // The window is in front, but the open chat is the one with ann, not group 7.
  expect(poll('4', { chat: 7, chat_name: 'Lava crew' })).toEqual(['Ann in Lava crew']);
});

test('what the service writes, or somebody takes back, is no new message', () => {
  const kinds = ['system', 'unsent', 'removed'] as const;
  expect(othersNew(kinds.map((kind) => ({ kind, mine: false })))).toBe(false);
  expect(othersNew([{ kind: 'text', mine: true }])).toBe(false);
  expect(othersNew([{ kind: 'invite', mine: false }])).toBe(true);
});
