import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Panel } from '../panel';
import { sendOnce } from './send-once';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test.each([
  ['has not arrived', 'blocked'],
  ['has arrived', 'one way'],
])(
  'a picture that %s is there once, also when another one was shared meanwhile',
  async (_what, way) => {
    const there: { at: number; image: string }[] = [];
    let road = 'free';
    const call = async (_path: string, sent?: { body: { image: string } }) => {
      if (sent && road !== 'blocked') there.push({ at: Date.now(), image: sent.body.image });
      return road === 'free'
        ? { ok: true, status: 200, j: { posts: [...there] } }
        : { ok: false, status: 504, j: {} };
    };
    const panel = { call, state: { unsure: new Map(), skew: 0 } } as unknown as Panel;
    const share = async (image: string) => {
      vi.advanceTimersByTime(5000);
      // Nothing on the page says which picture it is.
      return sendOnce(panel, '/social/media', { image }, '/social/feed', ({ posts }, isNew) =>
        posts?.some(isNew) ? { status: 'approved' } : null,
      );
    };
    road = way;
    expect((await share('cat')).ok).toBe(false);
    road = 'free';
    await share('dog');
    expect((await share('cat')).ok).toBe(true);
    expect(there.map(({ image }) => image).sort()).toEqual(['cat', 'dog']);
  },
);
