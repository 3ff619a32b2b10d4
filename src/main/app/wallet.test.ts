import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import { newFolder } from '../../../test/helpers/folder';
import type { ServerReply } from '../../common/server-reply';
import { Account } from './account';
import type { ServerCallOptions } from './server-client';
import { Settings } from './settings';
import { walletHandlers } from './wallet-handlers';

let settings: Settings;
let asked: [string, ServerCallOptions][];
let answer: (path: string) => Partial<ServerReply> | Promise<Partial<ServerReply>>;
let handlers: ReturnType<typeof walletHandlers>;
const openLink = vi.fn(async () => {});

beforeEach(() => {
  settings = new Settings({
    file: join(newFolder(), 'settings.json'),
    secrets: {
      available: () => false,
      encrypt: () => Buffer.alloc(0),
      decrypt: () => '',
    },
    gamesFolder: '/games',
    log: () => {},
  });
  settings.setAccount('token', 'mia');
  asked = [];
  openLink.mockClear();
  const api = async (path: string, options: ServerCallOptions = {}): Promise<ServerReply> => {
    asked.push([path, options]);
    return { ok: true, status: 200, j: {}, ...(await answer(path)) };
  };
  const account = new Account({ settings, api, siteUrl: '' });
  handlers = walletHandlers({ settings, account, openLink });
});

test('a wallet says who pays, and what is missing or odd in it has a plain value', async () => {
  answer = () => ({
    j: {
      username: 'mia',
      balance_usd: 1.5,
      owner: true,
      owner_free: true,
      monthly_left_usd: 'much',
      game_dev_since: 0,
    },
  });
  expect(await handlers.wallet()).toMatchObject({
    balance: 1.5,
    packs: [],
    plans: [],
    plan: null,
    monthlyLeft: 0,
    gameDevSince: null,
  });
  expect(settings.publicSettings()).toMatchObject({
    owner: true,
    ownerFree: true,
    costRate: false,
  });
});

test('a refused token ends the sign-in that sent it, and no other', async () => {
  answer = () => ({ ok: false, status: 401 });
  expect(await handlers.wallet()).toEqual({ ok: false, signedIn: false });
  expect(settings.getAccountToken()).toBeNull();

  settings.setAccount('old', 'mia');
  answer = () => {
    if (asked.at(-1)![1].token === 'new') return { j: { username: 'leo', balance_usd: 2 } };
    settings.setAccount('new', 'leo');
    return { ok: false, status: 401 };
  };
  expect(await handlers.wallet()).toMatchObject({ username: 'leo', balance: 2 });
  expect(settings.getAccountToken()).toBe('new');
});

test.each([
  [{ plan: 'ultra', pack: 'big' }, { plan: 'ultra' }],
  [{ pack: 'pack_10' }, { pack: 'pack_10' }],
  [{ pack: 'a'.repeat(17) }, { plan: 'basic' }],
  [{ pack: 'BIG', plan: 'gold' }, { plan: 'basic' }],
  [undefined, { plan: 'basic' }],
])('buying %o asks for %o', async (choice, body) => {
  answer = () => ({ ok: false, j: {} });
  await handlers.upgrade(choice as never);
  expect(asked).toEqual([['/stripe/checkout', { method: 'POST', token: 'token', body }]]);
});

test.each([
  ['https://checkout.stripe.com/c/pay/1', true],
  ['http://checkout.stripe.com/c/pay/1', false],
  ['https://evil-checkout.stripe.com/', false],
  ['https://checkout.stripe.com.evil.example/', false],
  ['checkout', false],
])('the payment page %s opens: %s', async (url, opens) => {
  answer = () => ({ j: { url } });
  expect(await handlers.upgrade({})).toEqual(
    opens ? { ok: true } : { ok: false, message: 'Could not open the payment page.' },
  );
  expect(openLink).toHaveBeenCalledTimes(opens ? 1 : 0);
});

test('a code is sent trimmed and cut, and an empty one not at all', async () => {
  answer = () => ({ j: { wallet: { balance_usd: 5 } } });
  expect(await handlers['promo-redeem']({ code: '   ' })).toMatchObject({ ok: false });
  expect(await handlers['promo-redeem']({ code: `  ${'A'.repeat(30)} ` })).toMatchObject({
    ok: true,
    balance: 5,
  });
  expect(asked.map(([, { body }]) => body)).toEqual([{ code: 'A'.repeat(24) }]);
});
