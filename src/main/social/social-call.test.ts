import { expect, test, vi } from 'vitest';
import type { AccountCallOptions } from '../app/account';
import { socialCall } from './social-call';

const BUY = '0123456789abcdef01234567';
const REQUEST = BUY.slice(0, 16);

async function send(path: unknown, options = {}, token: string | null = 'token') {
  const call = vi.fn(async (_path: string, _options?: AccountCallOptions) => ({
    ok: true,
    status: 200,
    j: {},
    stale: false,
  }));
  const { status } = await socialCall({ call, token }, path, options);
  return { status, sent: call.mock.calls[0]?.[1] };
}

test.each([
  ['/social/feed?sort=best&flair=help&page=2', 200],
  ['/social/feed?a=1&b=2&c=3&d=', 200],
  ['/social/feed?a=1&b=2&c=3&d=4&e=5', 400],
  [`/social/feed?flair=${'a'.repeat(24)}`, 200],
  [`/social/feed?flair=${'a'.repeat(25)}`, 400],
  ['/social/feed?Sort=best', 400],
  ['/social/feed?before=1-2', 400],
  ['/social/', 400],
  ['/social/profile/../../wallet', 400],
  ['/social/profile/%2e%2e/wallet', 400],
  ['/parent/kids/mia/switches', 200],
  ['/wallet', 400],
  [null, 400],

  ['/social/birthdays?d=12-24&y=2026', 200],
  ['/social/birthdays?y=2026&d=12-24', 400],
  ['/social/birthdays?d=12-24&y=2026&tz=60', 400],
  ['/social/memories?d=12-24&y=2026&tz=-300', 200],
  ['/social/memories?d=12-24&y=2026&tz=--30', 400],

  ['/social/alarms?tz=America%2FNew_York', 200],
  ['/social/alarms?tz=Etc%2FGMT%2B7', 200],
  ['/social/alarms?tz=..%2F..%2Fwallet', 400],
  ['/social/alarms?tz=%2E%2E', 400],
  ['/social/alarms?tz=%2', 400],
  ['/social/alarms?tz=a%2Fb&tz=a', 400],
  ['/social/alarms?tz=a%2Fb&x=1', 400],
  ['/social/chat-search?q=h%C3%A9+you&with=mia', 200],
  [`/social/chat-search?q=${'%20'.repeat(40)}&chat=123456789012`, 200],
  ['/social/chat-search?q=a%21&with=mia&chat=1', 400],
  ['/social/chat-search?q=%21&with=mia', 400],
  ['/social/chat-search?q=a%0Ab&with=mia', 400],
  ['/social/chat-search?q=wait...&with=mia', 200],
  ['/social/../wallet?q=wait...&with=mia', 400],
  ['/social/find?q=h%C3%A9', 400],

  ['/earn/summary?peek=1', 200],
  ['/earn/summary?peek=2', 400],
  [`/earn/buy/${BUY}/ask`, 200],
  [`/earn/buy/${REQUEST}`, 400],
  [`/earn/requests/${REQUEST}/pay`, 200],
  [`/earn/requests/${BUY}/pay`, 400],
  ['/payouts/link-kid', 200],
  ['/payouts/status', 400],
  ['/mp/passes/../mine', 400],

  ['/playlists/12/items/7/remove', 200],
  ['/playlists/12/items/7', 400],
  ["/music/search?q=don't%20stop!", 200],
  ['/music/search?q=wait...', 200],
  ['/music/search?q=a b', 400],
])('%s is answered with %i', async (path, status) => {
  expect((await send(path)).status).toBe(status);
});

test.each([
  ['/social/saved/folders/12', 'delete', 200],
  ['/social/posts/12', 'DELETE', 400],
  ['/social/posts/12', 'PATCH', 400],
])('%s with the method %s is answered with %i', async (path, method, status) => {
  expect((await send(path, { method })).status).toBe(status);
});

test('how much may be sent', async () => {
  const post = (path: string, length: number) =>
    send(path, { method: 'POST', body: 'x'.repeat(length - 2) });
  expect((await post('/social/posts', 12_288)).status).toBe(200);
  expect((await post('/social/posts', 12_289)).status).toBe(413);
  expect((await post('/social/media/7/part', 2_200_000)).sent).toMatchObject({ timeoutMs: 90_000 });
  expect((await post('/social/media/7/part', 2_200_001)).status).toBe(413);
  expect((await send('/social/posts', { method: 'POST', body: '🎉'.repeat(5000) })).status).toBe(
    200,
  );
  const asked = await send('/social/feed', { body: 'x'.repeat(20_000) });
  expect(asked).toMatchObject({ status: 200, sent: { body: undefined } });
});

test('who is signed out learns only that a route is not allowed', async () => {
  expect((await send('/social/feed', {}, null)).status).toBe(401);
  expect((await send('/wallet', {}, null)).status).toBe(400);
});
