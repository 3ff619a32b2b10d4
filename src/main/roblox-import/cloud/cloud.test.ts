import { createServer } from 'node:http';
import { expect, test } from 'vitest';
import { startRoblox } from '../../../server/roblox/roblox';
import {
  API,
  authorizeUrl,
  catchRedirect,
  createClient,
  createQueue,
  exchangeCode,
  grantedResources,
  makePkce,
  newState,
  refresh,
  revoke,
  userInfo,
} from '.';
import { robloxAddress } from './address';
import { NoUseTrying, type QueueOptions } from './queue';
import { withExpiry } from './sign-in';

const STATE = 'a-state-of-this-test';

/** The local Roblox, and a `fetch` for which it stands at the real one's address. */
async function openRoblox(options: Partial<Parameters<typeof startRoblox>[0]> = {}) {
  const roblox = await startRoblox({
    world: {
      player: { userId: '42', name: 'mia_builds', displayName: 'Mia' },
      groupIds: ['7'],
      games: [{ universeId: '900', name: 'Castle', placeId: '901' }],
      assets: [
        {
          id: '1',
          type: 'Image',
          name: 'Flag',
          creator: { userId: '42' },
          bytes: Buffer.from('hi'),
        },
      ],
    },
    log: () => {},
    ...options,
  });
  const there: typeof fetch = (address, init) =>
    fetch(String(address).replace(API, roblox.url), init);
  return { ...roblox, fetch: there };
}

/** Time passes at once, and is written down. */
function quick(options: QueueOptions = {}) {
  let time = 0;
  const sleeps: number[] = [];
  const queue = createQueue({
    minGapMs: 0,
    random: () => 0,
    now: () => time,
    sleep: async (ms) => {
      sleeps.push(ms);
      time += ms;
    },
    ...options,
  });
  return { queue, sleeps };
}

test('a player signs in, shares their games, goes on with new tokens and signs out', async () => {
  const roblox = await openRoblox();
  const { verifier, challenge } = makePkce();
  const state = newState();
  expect([verifier, challenge, state].map((secret) => secret.length)).toEqual([64, 43, 32]);
  const catcher = catchRedirect({ state, port: 0, hosts: ['127.0.0.1'] });
  try {
    const redirectUri = `http://127.0.0.1:${await catcher.ready}/roblox/callback`;
    const client = { clientId: '123', redirectUri };
    const page = await roblox.fetch(authorizeUrl({ ...client, state, challenge }));
    expect(await page.text()).toContain(
      'Signed in. You can close this tab and go back to Vellumo.',
    );
    const { code } = await catcher.result;
    const tokens = await exchangeCode(roblox.fetch, { ...client, code, verifier });

    expect(await userInfo(roblox.fetch, tokens.access_token)).toEqual({
      userId: '42',
      name: 'mia_builds',
      displayName: 'Mia',
    });
    expect(
      await grantedResources(roblox.fetch, { clientId: '123', accessToken: tokens.access_token }),
    ).toEqual({ userIds: ['42'], groupIds: ['7'], universeIds: ['900'] });

    const again = { clientId: '123', refreshToken: tokens.refresh_token!, save: () => {} };
    const next = await refresh(roblox.fetch, again);
    await expect(refresh(roblox.fetch, again)).rejects.toThrow('roblox oauth 400 invalid_grant');
    const token = next.refresh_token!;
    expect(await revoke(roblox.fetch, { clientId: '123', token })).toBe(true);
    await expect(userInfo(roblox.fetch, next.access_token)).rejects.toThrow('roblox userinfo 401');
  } finally {
    catcher.close();
    await roblox.close();
  }
});

test('the address of the sign-in page', () => {
  const address = authorizeUrl({ clientId: '1', redirectUri: 'x', state: 's', challenge: 'c' });
  expect(address).toBe(
    `${API}/oauth/v1/authorize?client_id=1&redirect_uri=x&scope=openid+profile+universe%3Aread+asset%3Aread+legacy-asset%3Amanage&response_type=code&prompt=login+consent&state=s&code_challenge=c&code_challenge_method=S256`,
  );
  const noId = () => authorizeUrl({ clientId: '', redirectUri: 'x', state: 's', challenge: 'c' });
  expect(noId).toThrow('not set up yet: no Roblox OAuth client id');
});

test.each([
  [undefined, 'https://apis.roblox.com'],
  ['http://127.0.0.1:4000/', 'http://127.0.0.1:4000'],
  ['http://[::1]:4000', 'http://[::1]:4000'],
  // Tokens go there.
  ['https://apis.example.com', 'https://apis.roblox.com'],
  ['http://127.0.0.1.example.com', 'https://apis.roblox.com'],
])('with BVL_ROBLOX_API %s, Roblox stands at %s', (value, address) => {
  expect(robloxAddress({ BVL_ROBLOX_API: value })).toBe(address);
});

test.each([
  [`?state=${STATE}`, 'roblox sign-in: state mismatch'],
  ['?state=another&code=1', 'roblox sign-in: state mismatch'],
  [`?state=${STATE}&error=access_denied&code=1`, 'roblox sign-in: access_denied'],
])('coming back with %s ends the sign-in', async (query, message) => {
  const catcher = catchRedirect({ state: STATE, port: 0, hosts: ['127.0.0.1'] });
  const address = `http://127.0.0.1:${await catcher.ready}/roblox/callback`;
  expect((await fetch(`${address}/other`)).status).toBe(404);
  expect((await fetch(`${new URL(address).origin}//`)).status).toBe(404);
  expect((await fetch(address + query)).status).toBe(400);
  await expect(catcher.result).rejects.toThrow(message);
});

test('nobody comes back, or the port is taken', async () => {
  const slow = catchRedirect({ state: STATE, port: 0, timeoutMs: 1 });
  await expect(slow.result).rejects.toThrow('roblox sign-in timed out');

  const other = createServer();
  await new Promise<void>((done) => other.listen(0, '127.0.0.1', done));
  const { port } = other.address() as { port: number };
  const blocked = catchRedirect({ state: STATE, port, hosts: ['127.0.0.1'] });
  await expect(blocked.ready).rejects.toMatchObject({ code: 'EADDRINUSE' });
  await expect(blocked.result).rejects.toThrow();
  other.close();
});

test('a set of tokens counts as ended half a minute early', () => {
  expect(withExpiry({ expires_in: 20 }, 1000).expires_at).toBe(1000);
  expect(withExpiry({ expires_in: 900 }, 1000).expires_at).toBe(871_000);
  expect(withExpiry({}, 1000).expires_at).toBe(1000);
});

test('few requests run at once, in their order and at a distance', async () => {
  let time = 0;
  const sleep = async (ms: number) => {
    const until = time + ms;
    // The others get their turn first.
    await new Promise(setImmediate);
    time = Math.max(time, until);
  };
  const queue = createQueue({ sleep, now: () => time });
  const starts: [number, number][] = [];
  await Promise.all(
    Array.from({ length: 10 }, (_, i) =>
      queue.run(async () => void starts.push([i, time]), String(i)),
    ),
  );
  expect(starts.map(([i]) => i)).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8, 9]);
  expect(time).toBeGreaterThanOrEqual(9 * 120);
  expect(queue.stats).toMatchObject({ started: 10, ok: 10, maxActive: 3 });
});

test('a busy server is asked again, later and later', async () => {
  const { queue, sleeps } = quick();
  const busy = () => Promise.resolve(new Response('', { status: 503 }));
  const result = await queue.run(busy, 'meta 1');
  expect(result).toEqual({ ok: false, error: 'http 503', tries: 6, label: 'meta 1' });
  expect(sleeps).toEqual([500, 1000, 2000, 4000, 8000]);
  expect(queue.backoff(0, '120')).toBe(30_000);
  expect(queue.backoff(0, '0')).toBe(0);
  expect(queue.backoff(0, new Date(16_500).toUTCString())).toBe(500);
  expect(queue.backoff(0, 'soon')).toBe(500);
});

test('without a network it gives up after ten requests, with an ended sign-in after one', async () => {
  const { queue } = quick({ tries: 2 });
  const lost = () => Promise.reject(new Error('fetch failed'));
  const results = await Promise.all(Array.from({ length: 40 }, () => queue.run(lost, 'meta')));
  expect(results.every((result) => !result.ok && result.error === 'network: fetch failed')).toBe(
    true,
  );
  expect(queue.ended).toBe('network: fetch failed');
  expect(queue.stats.started).toBeLessThan(26);

  const other = quick().queue;
  await other.run(() => Promise.reject(new NoUseTrying('not signed in to Roblox')), 'meta');
  expect([other.ended, other.stats.started]).toEqual(['network: not signed in to Roblox', 1]);
});

test('downloads come unpacked, and what cannot be had says why', async () => {
  let answer: 'plain' | 429 | 'nowhere' = 'plain';
  let tokensSent = 0;
  const roblox = await openRoblox({
    packed: true,
    intercept: ({ path, headers }) => {
      if (path.startsWith('/content') && headers.authorization) tokensSent++;
      if (!path.startsWith('/asset-delivery-api')) return;
      if (answer === 'nowhere') return { status: 200, json: {} };
      if (answer !== 429) return { status: 200, json: { location: `${roblox.url}/content/1` } };
      answer = 'plain';
      return { status: 429, json: {}, headers: { 'retry-after': '0' } };
    },
  });
  const { queue } = quick();
  const client = createClient({ fetch: roblox.fetch, getToken: async () => 'none', queue });
  try {
    expect((await client.download('1')).bytes?.toString()).toBe('hi');
    answer = 429;
    expect((await client.download('1')).bytes?.toString()).toBe('hi');
    expect([queue.stats.retried, tokensSent]).toEqual([1, 0]);
    answer = 'nowhere';
    expect(await client.download('1')).toEqual({ error: 'no location' });
    expect(await client.assetMeta('1')).toEqual({ error: 'http 401' });
  } finally {
    await roblox.close();
  }
});
