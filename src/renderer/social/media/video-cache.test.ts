/*
 * Checks the cache with a clock and a list of watched addresses that each test sets by hand, so no
 * waiting and no real object URLs are needed. Addresses are numbered in the order in which videos
 * were taken in, which tells a new load from a held one.
 */
import { expect, test } from 'vitest';
import { createVideoCache } from './video-cache';

function cacheOf(more = {}) {
  const state = { now: 0, inUse: [] as string[], revoked: [] as string[], loads: 0 };
  let made = 0;
  const cache = createVideoCache({
    now: () => state.now,
    isInUse: (url) => state.inUse.includes(url),
    createURL: () => `video${++made}`,
    revokeURL: (url) => state.revoked.push(url),
    ...more,
  });
  const load =
    (size = 10) =>
    async () => {
      state.loads++;
      return new Blob([new Uint8Array(size)]);
    };
  return { cache, state, load };
}

test('one load for all who ask at once, and never more than two together', async () => {
  const { cache, state, load } = cacheOf();
  // The first two keys take both loading places, so "c" gets null, and the second "a" joins the
  // load that is already running.
  const asked = ['a', 'b', 'c', 'a'].map((key) => cache.get(key, load()));
  expect(await Promise.all(asked)).toEqual(['video1', 'video2', null, 'video1']);
  expect(await cache.get('c', load())).toBe('video3');
  expect(await cache.get('a', load())).toBe('video1');
  expect(state.loads).toBe(3);
});

test('what is watched stays, and the one that was used longest ago makes way', async () => {
  const { cache, state, load } = cacheOf();
  for (const key of ['a', 'b', 'c']) await cache.get(key, load());
  // Two seconds on, none is fresh any more, so only being watched keeps all three.
  state.now = 2_000;
  state.inUse = ['video1', 'video2', 'video3'];
  expect(await cache.get('d', load())).toBeNull();
  // Asking for "a" again makes "b" the one used longest ago.
  await cache.get('a', load());
  state.inUse = [];
  state.now = 4_000;
  expect(await cache.get('d', load())).toBe('video4');
  expect(state.revoked).toEqual(['video2']);
  // The newest, "d", was taken in at 4,000 and reaches exactly the 60 seconds of idleness.
  state.now = 64_000;
  expect(cache.prune()).toBe(true);
  expect(cache.stats()).toEqual({ bytes: 0, entries: 0, pending: 0 });
});

test('takes nothing that is empty, too large or failed, and loads that again', async () => {
  const { cache, state, load } = cacheOf({ maxItemBytes: 20, maxBytes: 30 });
  const failed = async () => {
    throw new Error('no');
  };
  expect(await cache.get('a', load(0))).toBeNull();
  expect(await cache.get('a', load(21))).toBeNull();
  expect(await cache.get('a', failed)).toBeNull();
  expect(await cache.get('a', load(20))).toBe('video1');
  // Just given out: it may be about to play.
  expect(await cache.get('b', load(11))).toBeNull();
  // The 20 bytes held and 11 more exceed 30, so "a" must go, which it may after one second.
  state.now = 1_000;
  expect(await cache.get('b', load(11))).toBe('video2');
});
