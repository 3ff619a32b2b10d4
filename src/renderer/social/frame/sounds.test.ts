import { afterAll, afterEach, expect, test, vi } from 'vitest';
import { setSound, soundPrefs } from './sounds';

const kept = new Map<string, string>();
vi.stubGlobal('localStorage', {
  getItem: (key: string) => kept.get(key) ?? null,
  setItem: (key: string, value: string) => kept.set(key, value),
});
afterEach(() => {
  kept.clear();
  vi.useRealTimers();
});
afterAll(() => void vi.unstubAllGlobals());

const DEFAULTS = { mute: false, msg: true, sent: true, notif: true, online: false, ring: true };

test.each(['{', 'null', '7', '{"msg":"false","online":1}'])(
  'kept switches that read %s are those of a new device',
  (text) => {
    kept.set('bvl.sounds', text);
    expect(soundPrefs()).toEqual(DEFAULTS);
  },
);

test('only the six switches are kept', () => {
  expect(setSound('constructor', true)).toEqual(DEFAULTS);
  expect(kept.size).toBe(0);
  setSound('online', true);
  expect(soundPrefs()).toEqual({ ...DEFAULTS, online: true });
});

test('a sound is heard once in three seconds, a sent message more often, and none while muted', async () => {
  // Others may just have played a sound in the same process.
  vi.resetModules();
  const { playSound, setSound } = await import('./sounds');
  vi.useFakeTimers();
  const after = (ms: number, gap?: number) => {
    vi.advanceTimersByTime(ms);
    return playSound(gap ? 'sent' : 'msg', gap);
  };
  expect([after(0), after(2000), after(1000)]).toEqual([true, false, true]);
  expect([after(0, 150), after(100, 150), after(50, 150)]).toEqual([true, false, true]);
  setSound('mute', true);
  expect(after(9000)).toBe(false);
});
