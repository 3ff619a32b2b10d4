import { expect, test } from 'vitest';
import { allowed } from './allowed';
import { type PageState, state } from './state';

const connected = { conn: { ...state.conn, state: 'connected' as const } };
const background = { ...connected, running: true, buildBusy: true };

/** Which of the composer's buttons can be pressed: main button, Continue, Stop, New chat, modes. */
test.each<[string, Partial<PageState>, string]>([
  ['chat, idle, no engine', {}, 'build newChat modes'],
  ['build, idle, no engine', { mode: 'build', canContinue: true }, 'newChat modes'],
  ['build, idle', { ...connected, mode: 'build' }, 'build newChat modes'],
  [
    'build, after a Build',
    { ...connected, mode: 'build', canContinue: true },
    'build cont newChat modes',
  ],
  [
    'build, a web game is open',
    { mode: 'build', webOn: true, canContinue: true },
    'build cont newChat modes',
  ],
  [
    'build, the engine is being switched',
    { ...connected, mode: 'build', switching: true },
    'newChat modes',
  ],
  ['chat, a chat turn runs', { ...connected, running: true }, 'stop'],
  ['chat, a Build runs', background, 'build stop modes'],
  ['chat, a Build runs and a question waits', { ...background, sideBusy: true }, 'stop modes'],
  ['build, a Build runs', { ...background, mode: 'build', canContinue: true }, 'stop modes'],
])('%s', (_case, page, expected) => {
  const may = allowed({ ...state, ...page });
  const buttons = ['build', 'cont', 'stop', 'newChat', 'modes'] as const;
  expect(buttons.filter((button) => may[button]).join(' ')).toBe(expected);
});

test('Undo never changes a game that is not on screen', () => {
  const undo = { count: 2, label: 'Add a door', max: 5 };
  expect(allowed({ ...state, undo }).undo).toBe(true);
  expect(allowed({ ...state, undo, webOn: true }).undo).toBe(false);
});
