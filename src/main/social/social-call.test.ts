import { expect, test } from 'vitest';
import { socialCall } from './social-call';

const BUY = '0123456789abcdef01234567';
const REQUEST = BUY.slice(0, 16);

async function statusOf(path: unknown, options = {}, token: string | null = 'token') {
  const call = async () => ({ ok: true, status: 200, j: {}, stale: false });
  return (await socialCall({ call, token }, path, options)).status;
}

test.each([
  ['/earn/summary?peek=1', 200],
  ['/earn/summary?peek=2', 400],
  [`/earn/buy/${BUY}/ask`, 200],
  [`/earn/buy/${REQUEST}`, 400],
  [`/earn/requests/${REQUEST}/pay`, 200],
  [`/earn/requests/${BUY}/pay`, 400],
  ['/payouts/link-kid', 200],
  ['/payouts/status', 400],
  ['/mp/passes/../mine', 400],
  ['/wallet', 400],
  [null, 400],
])('%s is answered with %i', async (path, status) => {
  expect(await statusOf(path)).toBe(status);
});

test('how long a body may be, and which methods there are', async () => {
  const body = 'x'.repeat(12_286);
  expect(await statusOf('/mp/passes', { method: 'post', body })).toBe(200);
  expect(await statusOf('/mp/passes', { method: 'POST', body: `${body}x` })).toBe(413);
  expect(await statusOf('/mp/passes', { method: 'DELETE' })).toBe(400);
  expect(await statusOf('/mp/passes', {}, null)).toBe(401);
});
