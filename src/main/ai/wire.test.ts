import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import { type ScriptedReply, scriptedAi } from '../../../test/helpers/scripted-ai';
import { hideProvider } from './reply-text';
import { nextRequestId } from './request-id';
import { BuildSession } from './session';
import { postCompletion, type WireOptions } from './wire';

let ai: Awaited<ReturnType<typeof scriptedAi>>;
beforeEach(async () => {
  ai = await scriptedAi();
});
afterEach(() => ai.close());

const body = { model: 'm', messages: [] };

function post(replies: ScriptedReply[], options: Partial<WireOptions> = {}) {
  ai.script.push(...replies);
  const route = { apiKey: 'token', baseUrl: `${ai.url}/`, path: '/build', server: true };
  return postCompletion({ ...route, ...options }, body, 'prun-7');
}

const queued = (seconds?: number): ScriptedReply => ({
  status: 503,
  body: { error: 'Full', code: 'queued', retry_after_sec: seconds },
});

describe('waiting in line', () => {
  let ticks: number;
  beforeEach(() => {
    ticks = 0;
  });

  test.each([
    ['no estimate', undefined, [10, 15, 23, 34, 51, 76, 90, 90, 90, 90]],
    ['a short one', 1, [5]],
    ['a long one', 200, [90]],
  ])('with %s from the server', async (_, estimate, waits) => {
    const waited: number[] = [];
    const replies = [...waits.map(() => queued(estimate)), { text: 'ok' }];
    const reply = await post(replies, {
      sleepImpl: async () => {
        ticks += 1;
      },
      fetchImpl: (url, init) => {
        if (ai.requests.length) waited.push(ticks);
        ticks = 0;
        return fetch(url, init);
      },
    });
    expect(reply.message.content).toBe('ok');
    expect(waited).toEqual(waits);
    expect(new Set(ai.requests.map(({ headers }) => headers['x-bvl-request-id']))).toEqual(
      new Set(['prun-7']),
    );
  });
  test('ends after ten minutes', async () => {
    const sleepImpl = async () => {
      ticks += 1;
    };
    await expect(post(Array(20).fill(queued()), { sleepImpl })).rejects.toMatchObject({
      code: 'queue_timeout',
    });
    expect([ai.requests.length, ticks]).toEqual([11, 569]);
  });
});

describe('what went wrong', () => {
  const unusable = 'The Vellumo server had a problem (502). Try again in a minute.';
  test.each<[string, ScriptedReply, Partial<WireOptions>, object]>([
    [
      'the server says it',
      { status: 402, body: { error: 'DeepSeek-V3.1 needs credits.', code: 'out_of_credits' } },
      {},
      { message: 'our AI needs credits.', code: 'out_of_credits', status: 402 },
    ],
    ['an HTML page', { status: 502, body: '<html>Bad gateway' }, {}, { message: unusable }],
    [
      'a record too long to read',
      { status: 502, body: { error: 'x'.repeat(600) } },
      {},
      { message: unusable },
    ],
    [
      'an empty answer',
      { body: { choices: [] } },
      {},
      { message: 'The AI sent back an empty answer. Please try again.' },
    ],
    [
      'a refusal in an answer that had begun',
      { body: { error: 'No money is left.', code: 'no_money' } },
      {},
      { message: 'No money is left.', code: 'no_money' },
    ],
    [
      'a wrong key of the owner',
      { status: 401, body: 'deepseek says no' },
      { server: false },
      { message: 'AI error 401 (check your API key): our AI says no', code: undefined },
    ],
    [
      'silence in the middle of the body',
      { text: 'never whole', stallAfter: 20 },
      { timeoutMs: 50 },
      { message: 'The answer took too long. Check the internet connection and try again.' },
    ],
    [
      'words in place of a record',
      { body: 'DeepSeek is busy' },
      {},
      { message: 'The AI sent back an empty answer. Please try again.' },
    ],
    [
      'a key that no request can carry',
      {},
      { apiKey: 'secret\nkey' },
      { message: "Couldn't reach our AI. Check the internet connection and try again." },
    ],
  ])('%s', async (_, reply, options, expected) => {
    await expect(post([reply], options)).rejects.toMatchObject(expected);
  });
});

test('the owner goes straight to the provider, without a request id', async () => {
  const usage = { prompt_tokens: 5 };
  const wallets: unknown[] = [];
  const bvl = { charged_usd: 0.02, balance_usd: 1 };
  const reply = await post([{ text: 'hi', extra: { usage, bvl } }], {
    server: false,
    path: undefined,
    onWallet: (wallet) => wallets.push(wallet),
  });
  expect(reply).toMatchObject({ finish: 'stop', usage, charged: 0.02 });
  expect(wallets).toEqual([bvl]);
  expect(ai.requests[0]).toMatchObject({ path: '/chat/completions', body });
  expect(ai.requests[0]!.headers.authorization).toBe('Bearer token');
  expect(ai.requests[0]!.headers).not.toHaveProperty('x-bvl-request-id');
});

test('half an emoji, left where a text was cut, does not go out', async () => {
  ai.script.push({ text: 'ok' });
  const content = '\u{1f600}\u{1f600}'.slice(0, 3);
  await postCompletion({ apiKey: 'token', baseUrl: ai.url }, { messages: [{ content }] });
  expect(ai.requests[0]!.body.messages).toEqual([{ content: '\u{1f600}\ufffd' }]);
});

test('a body sent again keeps its request id; ids of one run never repeat', () => {
  const [main, side] = [new BuildSession('godot'), new BuildSession('godot')];
  const first = nextRequestId(main, 'prun', body);
  expect(first).toMatch(/^prun-\d{13}$/);
  expect(nextRequestId(main, 'prun', body)).toBe(first);
  const ids = [
    first,
    nextRequestId(side, 'prun', body),
    nextRequestId(main, 'prun', { ...body, model: 'n' }),
  ];
  expect([...new Set(ids)].sort()).toEqual(ids);
});

test('a host that asks for it repeats a request that the network lost', async () => {
  let attempts = 0;
  const options = {
    sleepImpl: async () => {},
    netRetry: { delays: [1000, 1000] },
    fetchImpl: (url: string, init: RequestInit) => {
      attempts += 1;
      return attempts < 3 ? Promise.reject(new TypeError('fetch failed')) : fetch(url, init);
    },
  };
  expect((await post([{ text: 'back' }], options)).message.content).toBe('back');
  attempts = -10;
  await expect(post([], options)).rejects.toMatchObject({ code: 'net_lost' });
  expect(attempts).toBe(-7);
});

test.each([
  ['Ask DeepSeek-V3.1 now', 'Ask our AI now'],
  ['deep_seek chat is busy', 'our AI is busy'],
  ['a deep sea', 'a deep sea'],
])('the provider is not named: %s', (text, shown) => {
  expect(hideProvider(text)).toBe(shown);
});
