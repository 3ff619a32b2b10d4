import { expect, test } from 'vitest';
import type { Plan } from '../../common/wallet';
import { money, walletPill } from './wallet-texts';

const PLAN: Plan = { id: 'mid', name: 'Maker', left_usd: 8, monthly_credits_usd: 11 };
const MIA = {
  useOwnKey: false,
  signedIn: true,
  username: 'mia',
  balance: 4.2,
  costRate: false,
  gameDev: false,
  plan: null,
};

test.each<[string, Partial<Parameters<typeof walletPill>[0]>, string, string]>([
  ['signed in', {}, '👤 mia · Credits: $4.20', ''],
  ['not known yet', { username: '', balance: null }, '👤 ... · Credits: ...', ''],
  ['little left', { balance: 0.1 }, '👤 mia · Credits: $0.10', 'low'],
  ['a little more', { balance: 0.11 }, '👤 mia · Credits: $0.11', ''],
  [
    'little left beside a plan',
    { balance: 0.05, plan: PLAN },
    '👤 mia · Maker: $8.00 left · Credits: $0.05',
    '',
  ],
  [
    'little left beside a plan that has ended',
    { balance: 0.05, plan: { ...PLAN, active: false } },
    '👤 mia · Credits: $0.05',
    'low',
  ],
  [
    'Ultra, used up, with the badge',
    { balance: 0, gameDev: true, plan: { ...PLAN, id: 'ultra', name: 'Ultra', left_usd: 0 } },
    '👤 mia 🎮 Game Developer · ★ Ultra: $0.00 left · Credits: $0.00',
    'ultra',
  ],
  ['an own key', { useOwnKey: true }, 'Own AI key', ''],
])('the wallet in the header: %s', (_case, more, text, look) => {
  const pill = walletPill({ ...MIA, ...more })!;
  expect(Object.values(pill.parts).filter(Boolean).join(' · ')).toBe(text);
  expect(pill.look).toBe(look);
});

test('nobody is signed in: no wallet', () => {
  expect(walletPill({ ...MIA, signedIn: false })).toBeNull();
});

test('whoever pays the provider’s price sees its small amounts', () => {
  expect(money(0.0123, true)).toBe('$0.0123');
  expect(money(undefined)).toBe('$0.00');
});
