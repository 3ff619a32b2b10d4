import { afterEach, expect, test } from 'vitest';
import { type ScriptedReply, scriptedAi } from '../../../test/helpers/scripted-ai';
import { aiHandlers } from './ai-handlers';
import { testKey } from './key-check';

let ai: Awaited<ReturnType<typeof scriptedAi>>;
afterEach(() => ai.close());

const euros = [{ currency: 'EUR', total_balance: '4.20' }];
const dollars = [...euros, { currency: 'USD', total_balance: '1.50' }];
const answers = (body: object, status = 200): ScriptedReply => ({ status, body });

test.each<[string, ScriptedReply[], string, string]>([
  ['dollars', [answers({ balance_infos: dollars })], 'ok', 'Key works! Balance: $1.50'],
  ['euros', [answers({ balance_infos: euros })], 'ok', 'Key works! Balance: 4.20 EUR'],
  [
    'nothing left',
    [answers({ is_available: false, balance_infos: [] })],
    'no-balance',
    'The key works, but the balance is empty. Add a small balance to the AI account.',
  ],
  ['no balance to ask for', [answers({}, 404), answers({})], 'ok', 'Key works!'],
  [
    'a refusal',
    [answers({}, 401)],
    'wrong-key',
    "That key didn't work. Make a new key and paste it again.",
  ],
  [
    'words on the balance',
    [answers({ error: 'Insufficient funds' }, 404)],
    'no-balance',
    'The key is right, but the AI account has no money left. Add a small balance to it.',
  ],
  [
    'errors',
    [answers({}, 500), answers({}, 500)],
    'error',
    'Our AI answered with an error (500). Try again in a minute.',
  ],
  [
    'silence after its headers',
    [{ body: '{"is_available": true}', stallAfter: 5 }],
    'network',
    "Couldn't reach our AI. Check the internet connection and try again.",
  ],
])('a provider that answers with %s', async (_, script, code, message) => {
  ai = await scriptedAi(...script);
  // Only silence is worth a short wait: a busy machine takes long enough to answer.
  const timeoutMs = code === 'network' ? 300 : undefined;
  const result = await testKey(' my-key ', { baseUrl: `${ai.url}/`, timeoutMs });
  expect(result).toMatchObject({ ok: code === 'ok', code, message });
  expect(ai.script).toEqual([]);
  expect(ai.requests[0]).toMatchObject({
    path: '/user/balance',
    headers: { authorization: 'Bearer my-key' },
  });
});

test('an empty key, and a player who may not use one, cause no request', async () => {
  ai = await scriptedAi();
  expect(await testKey('  ', { baseUrl: ai.url })).toMatchObject({ ok: false, code: 'empty' });
  const handlers = aiHandlers({ canUseOwnKey: () => false });
  expect(await handlers['test-key']('my-key')).toEqual({
    ok: false,
    message: 'This setting is not available.',
  });
  expect(ai.requests).toEqual([]);
});
