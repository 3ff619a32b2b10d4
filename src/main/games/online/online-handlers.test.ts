import { beforeEach, expect, test } from 'vitest';
import type { ServerRecord } from '../../../common/server-reply';
import { onlineHandlers } from './online-handlers';

let sent: [string, unknown][];
let opened: string[];
let answer: { status: number; j: ServerRecord };

const handlers = onlineHandlers({
  call: async (path, { body } = {}) => {
    sent.push([path, body]);
    return { ok: answer.status === 200, stale: false, ...answer };
  },
  token: () => 'token',
  serverUrl: 'https://api.example',
  openLink: async (url) => void opened.push(url),
  addNet: () => ({ ok: false, text: '' }),
});
/** The page may send anything. */
const ask = (name: keyof typeof handlers, given?: unknown) =>
  (handlers[name] as (given: unknown) => unknown)(given);

beforeEach(() => {
  sent = [];
  opened = [];
  answer = { status: 200, j: {} };
});

test.each([
  ['mp-plan', { gameId: 'a', plan: 'vip', maxPlayers: 'abc' }, { plan: '', maxPlayers: 4 }],
  ['payout-onboard', { who: 'me', country: 'DE' }, { who: '', country: 'CA' }],
  ['mp-pass-create', { name: 'x'.repeat(70), kind: 'vip' }, { name: 'x'.repeat(60), kind: 'once' }],
  ['mp-plan', undefined, { gameId: '', plan: '' }],
] as const)('%s with %o sends what the server knows', async (name, given, expected) => {
  await ask(name, given);
  expect(sent[0]![1]).toMatchObject(expected);
});

test('an id that is none sends nothing', async () => {
  expect(await ask('mp-pass-active', { id: 'ABCDEF0123456789', active: true })).toEqual({
    ok: false,
  });
  expect(sent).toEqual([]);
});

test.each([
  ['mp-plan', 'Could not open the payment page.'],
  ['payout-onboard', 'Could not open the payout page.'],
  ['payout-dashboard', undefined],
] as const)('%s opens pages of the payment company alone', async (name, text) => {
  answer.j = { url: 'https://checkout.stripe.com.example.com/pay' };
  expect(await ask(name)).toEqual(text ? { ok: false, text } : { ok: false });
  expect(opened).toEqual([]);
  answer.j = { url: 'https://connect.stripe.com/x' };
  expect(await ask(name)).toMatchObject({ ok: true });
  expect(opened).toHaveLength(1);
});

test('a refusal has a text, whatever the server says', async () => {
  answer = { status: 500, j: {} };
  expect(await ask('mp-mine')).toMatchObject({ text: expect.stringContaining('try again') });
  answer = { status: 401, j: {} };
  expect(await ask('mp-mine')).toMatchObject({ code: 'signed_out' });
});
