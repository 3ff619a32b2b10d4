/*
 * Checks the steps of a Build: what is asked of the AI, what is stored, what is charged and what
 * is given back. player() starts a server with the given options and signs a player in, and
 * afterEach closes that server. A script mostly stands in for the AI. The last two tests use a web
 * server and a builder program instead. A request id is a run id, a hyphen and a step, such as
 * p1-1, and refunds name only the run. Where a test sets no other sum, the player starts with 5
 * dollars.
 */
import { join } from 'node:path';
import { afterEach, expect, test, vi } from 'vitest';
import type { ServerOptions } from '../../src/server';
import { folderWith } from '../helpers/folder';
import { startWebServer } from '../helpers/web-server';
import { type LocalServer, localServer } from './local-server';

let server: LocalServer;
afterEach(() => server.close());

/**
 * Sets the server that the tests and afterEach use, so it comes first in a test and is called
 * once. More players come from server.player.
 */
async function player(options: Partial<ServerOptions>) {
  server = await localServer(options);
  return server.player();
}

const ask = [{ role: 'user', content: 'a cat game' }];
const tools = [{ type: 'function', function: { name: 'check_project', parameters: {} } }];
/**
 * A conversation in which the AI has already written a file for the wish. The ids of the call and
 * its result must match.
 */
const built = (wish: string) => [
  { role: 'user', content: wish },
  { role: 'assistant', tool_calls: [{ id: '1', function: { name: 'write_file' } }] },
  { role: 'tool', content: 'ok', tool_call_id: '1' },
];
/**
 * A million prompt tokens cost 0.30, which takes the balance from 5 to 4.70.
 */
const usage = { prompt_tokens: 1_000_000, completion_tokens: 0 };

test('a repeated request id gets the stored reply and is charged once, also after a restart', async () => {
  // The reply 'two' must never appear. It would show that a repeated id had reached the AI again.
  const mia = await player({ script: [{ text: 'one', usage }, { text: 'two' }] });
  const first = await mia.build(ask, 'p1-1');
  expect(first.j).toMatchObject({
    choices: [{ message: { role: 'assistant', content: 'one' }, finish_reason: 'stop' }],
    bvl: { charged_usd: 0.3, balance_usd: 4.7 },
  });
  expect(await mia.build(ask, 'p1-1')).toEqual(first);
  await server.restart();
  expect(await mia.build(ask, 'p1-1')).toEqual(first);
  expect((await mia.get('/wallet')).j.balance_usd).toBe(4.7);
});

test('the same step asked twice at once runs once', async () => {
  const mia = await player({ script: [{ text: 'one' }, { text: 'two' }] });
  // Neither call finds a stored reply, since none has come yet. The second has to share the step
  // that is already running.
  const [a, b] = await Promise.all([mia.build(ask, 'p1-1'), mia.build(ask, 'p1-1')]);
  expect(a).toEqual(b);
  expect(server.aiRequests()).toHaveLength(1);
});

test('a full line and an error are neither stored nor charged', async () => {
  // All three calls use one id. Each gets the next entry of the script, which shows that the two
  // failures were not kept as replies.
  const mia = await player({
    script: [{ queued: true, retry_after_sec: 7 }, { status: 500, error: 'Oh.' }, { text: 'in' }],
  });
  expect(await mia.build(ask, 'p1-1')).toMatchObject({
    status: 503,
    j: { code: 'queued', retry_after_sec: 7 },
  });
  expect(await mia.build(ask, 'p1-1')).toEqual({ status: 500, j: { error: 'Oh.' } });
  expect((await mia.get('/wallet')).j.balance_usd).toBe(5);
  expect((await mia.build(ask, 'p1-1')).j.choices[0].message.content).toBe('in');
});

test('a Build that the server could not end costs nothing', async () => {
  const mia = await player({
    script: (_, index) => {
      if (index > 0) throw new Error('Oh.');
      return { text: 'ok', usage };
    },
  });
  expect((await mia.build(ask, 'p1-1')).j.bvl.balance_usd).toBe(4.7);
  expect((await mia.build(ask, 'p1-2')).status).toBe(500);
  // The failed second step also gives back the 0.30 of the first, without any request for a
  // refund.
  expect((await mia.get('/wallet')).j.balance_usd).toBe(5);
});

test('a refund gives back all steps of one Build, once', async () => {
  // Here the script names the charge itself, so no token counts are needed.
  const step = { text: 'ok', wallet: { charged_usd: 0.25 } };
  const mia = await player({ script: [step, step, step] });
  await mia.build(ask, 'p1-1');
  await mia.build(ask, 'p1-2');
  // p10 also begins with p1. A match without the hyphen would give back 0.75 and not 0.50.
  await mia.build(ask, 'p10-3');
  const refund = { run_id: 'p1', reason: 'studio' };
  expect((await mia.post('/build/refund', refund)).j).toEqual({ refunded: 0.5 });
  expect((await mia.post('/build/refund', refund)).j).toEqual({ refunded: 0 });
  // 5 less three steps of 0.25, plus the 0.50 given back. The step of p10 stays paid.
  expect((await mia.get('/wallet')).j.balance_usd).toBe(4.75);
});

test('a Build that came to a good end is not given back, nor a failed one twice', async () => {
  const step = { text: 'ok', wallet: { charged_usd: 0.25 } };
  const mia = await player({ script: [step, step, step] });
  // With this reason the refund depends on how the run went.
  const refund = async (run_id: string) =>
    (await mia.post('/build/refund', { run_id, reason: 'autocheck' })).j.refunded;
  await mia.build(built('a cat'), 'p1-a-1', { tools });
  // The run id has a hyphen of its own, so the run is all before the last one. p1 must not match
  // p1-a-1.
  expect([await refund('p1-a'), await refund('p1')]).toEqual([0, 0]);
  // The check has found mistakes, which the AI could not mend.
  const cutOff = { role: 'user', content: 'Your last reply was cut off because it was too long.' };
  // The request to fix is not the last message of the user here. The server still has to see that
  // the check had found mistakes.
  const fix = [...built('Fix only these problems.'), cutOff];
  await mia.build(fix, 'p1-a-2', { tools });
  // Both steps of 0.25 come back, the first build and the try to mend it.
  expect(await refund('p1-a')).toBe(0.5);
  await mia.build(built('a dog'), 'p1-a-3', { tools });
  // The new wish came to a good end, and the 0.50 of the earlier steps is not paid out again.
  expect(await refund('p1-a')).toBe(0);
});

test('what is given back of a Build that was stopped, could not be checked to its end, or is of another', async () => {
  // The reply calls a tool, so the AI was still at work. The second charge takes all that the
  // first leaves: 5 - 0.25 = 4.75.
  const step = { calls: [{ name: 'write_file' }], wallet: { charged_usd: 0.25 } };
  const mia = await player({ script: [step, { ...step, wallet: { charged_usd: 4.75 } }] });
  const tom = await server.player('Tom');
  const refund = async (who: typeof tom, run_id: string) =>
    (await who.post('/build/refund', { run_id, reason: 'autocheck' })).j.refunded;
  await mia.build(built('a cat'), 'p1-1', { tools });
  expect(await refund(mia, 'p1')).toBe(0);
  // The credits end before the AI can mend what the check has found.
  await mia.build(ask, 'p2-1', { tools });
  const fix = [{ role: 'user', content: 'Fix only these problems.' }];
  // The balance is 0, so the request to fix is refused. It still shows that the check had found
  // mistakes, and so the refund below is paid.
  expect((await mia.build(fix, 'p2-2', { tools })).status).toBe(402);
  // Tom asks first and gets nothing for a run of Mia's, nor does his try use up her refund.
  expect([await refund(tom, 'p2'), await refund(mia, 'p2')]).toEqual([0, 4.75]);
});

test('nobody builds for nothing with an application that was changed', async () => {
  let now = Date.UTC(2030, 0, 1);
  const mia = await player({
    script: () => ({ text: 'ok', wallet: { charged_usd: 0.1 } }),
    now: () => now,
  });
  // A step whose reply is kept no more, and with it another wish.
  for (let step = 0; step < 22; step++) await mia.build(ask, `p1-${step % 21}`);
  // The ids go from p1-0 to p1-20, then p1-0 comes again. Its reply is gone by then, so it is
  // charged like a new step: 22 times 0.10 leaves 2.80.
  expect((await mia.get('/wallet')).j.balance_usd).toBe(2.8);

  // Builds and claims back twelve runs and counts those that were paid. The time in the run id
  // keeps the second round apart from the first.
  const claims = async () => {
    const refunds = [];
    for (let run = 0; run < 12; run++) {
      await mia.build(ask, `${now}r${run}-1`);
      const refund = { run_id: `${now}r${run}`, reason: 'studio' };
      refunds.push((await mia.post('/build/refund', refund)).j.refunded);
    }
    return refunds.filter((usd) => usd > 0).length;
  };
  // Ten refunds are paid in a day. The last two claims get 0, although their runs were charged.
  expect(await claims()).toBe(10);
  now += 24 * 60 * 60 * 1000;
  expect(await claims()).toBe(10);
});

test('without credits nothing is asked of the AI; a code gives more, once', async () => {
  const mia = await player({ script: [{ text: 'ok' }], starterUsd: 0 });
  expect(await mia.build(ask, 'p1-1')).toMatchObject({
    status: 402,
    j: { code: 'out_of_credits' },
  });
  // The credits are checked before the AI is asked, so the refused step never reached it.
  expect(server.aiRequests()).toEqual([]);
  expect((await mia.post('/promo/redeem', { code: 'playtime' })).j.wallet.balance_usd).toBe(5);
  // Codes match in any case, so this is the same code a second time.
  expect((await mia.post('/promo/redeem', { code: 'PLAYTIME' })).status).toBe(409);
  // The same id as the refused step: a 402 is not stored as its reply.
  expect((await mia.build(ask, 'p1-1')).status).toBe(200);
});

test('a plan by a code pays first and ends with its month; what it has left outlasts the next code', async () => {
  const day = 24 * 60 * 60 * 1000;
  let now = Date.UTC(2030, 0, 1);
  const mia = await player({
    script: [{ text: 'ok', wallet: { charged_usd: 1 } }],
    now: () => now,
  });
  await mia.post('/promo/redeem', { code: 'TRYBASIC' });
  await mia.build(ask, 'p1-1');
  // The step cost 1 and the plan paid it, so the balance stays at 5.
  expect((await mia.get('/wallet')).j).toMatchObject({ balance_usd: 5, plan: { left_usd: 4 } });

  // No payment can come that would go on with it, or with another one.
  expect((await mia.post('/plans/change', { plan: 'ultra' })).status).toBe(402);
  now += 29 * day;
  await mia.post('/promo/redeem', { code: 'TRYULTRA' });
  const ultra = { id: 'ultra', left_usd: 24, cancel_at_period_end: true };
  // The first plan has 29 days behind it and still holds 4. The new code moves them to the
  // balance, 5 + 4 = 9, and starts ultra with its own 24.
  expect((await mia.get('/wallet')).j).toMatchObject({ balance_usd: 9, plan: ultra });
  now += 31 * day;
  // After 31 more days the plan is over and its 24 are gone. What had moved to the balance stays.
  expect((await mia.get('/wallet')).j).toMatchObject({ balance_usd: 9, plan: null });
});

test('breaks a reply in every way that a network can', async () => {
  const mia = await player({
    script: [
      { broken: 'html' },
      { broken: 'cut-off' },
      { broken: 'stalled' },
      { broken: 'silence' },
    ],
    // Only /config is broken here. For other paths undefined lets the request go on as usual.
    intercept: async ({ path }) => (path === '/config' ? { broken: 'cut-off' } : undefined),
  });
  await expect(mia.build(ask)).rejects.toThrow(/JSON/);
  await expect(mia.build(ask)).rejects.toThrow(/terminated/);
  await expect(fetch(`${server.url()}/config`).then((reply) => reply.json())).rejects.toThrow();
  // Each error becomes a string, so that waiting cannot reject while nothing awaits it.
  const waiting = Promise.all([mia.build(ask), mia.build(ask)].map((reply) => reply.catch(String)));
  // waiting settles only when both calls have ended. If the timer of 100 ms wins, at least one is
  // still open.
  const first = await Promise.race([waiting, new Promise((done) => setTimeout(done, 100, 'open'))]);
  expect(first).toBe('open');
  // The restart ends the calls that hang. Without it the next line would wait for ever.
  await server.restart();
  await waiting;
});

/**
 * The message holds the key and words of a player. Only the status and the code may reach the log.
 */
const REFUSAL = JSON.stringify({
  error: { message: 'The key sk-1 may not ask "I live in Elm Street 5"', code: 'bad_key' },
});

const NO_MONEY = JSON.stringify({ error: { code: 'insufficient_quota' } });

test('sends a step on to a provider with its key and model, and hides its troubles', async () => {
  const seen: unknown[] = [];
  const provider = await startWebServer(async (request, response) => {
    const chunks = await request.toArray();
    seen.push([
      request.url,
      request.headers.authorization,
      JSON.parse(Buffer.concat(chunks).toString()),
    ]);
    // The request was added to seen just before, so the second one is refused, the third has no
    // money and the others succeed.
    if (seen.length === 2) response.writeHead(401).end(REFUSAL);
    else if (seen.length === 3) response.writeHead(429).end(NO_MONEY);
    else response.end('{"choices":[{"message":{"content":"hi"},"finish_reason":"stop"}]}');
  });
  // The slash at the end must not double in the path that the provider sees.
  const url = `${provider.url}/v1/`;
  const log = vi.fn();
  try {
    const mia = await player({ provider: { url, key: 'sk-1', model: 'big' }, log });
    const body = { model: 'small', tools: [{ type: 'function', function: { name: 'x' } }] };
    expect((await mia.build(ask, 'p1-1', body)).j.choices[0].message.content).toBe('hi');
    // The model comes last and wins: the server's 'big' replaces the 'small' that the player sent.
    const sent = { messages: ask, ...body, model: 'big' };
    expect(seen).toEqual([['/v1/chat/completions', 'Bearer sk-1', sent]]);
    const refused = await mia.build(ask, 'p1-2');
    // The provider's 401 becomes a 502, since a 401 would tell the player that their own sign-in
    // had failed.
    expect(refused.status).toBe(502);
    expect(refused.j.error).not.toContain('sk-1');
    expect(log.mock.calls).toEqual([['AI provider: 401 bad_key']]);
    const unpaid = await mia.build(ask, 'p1-3');
    expect(unpaid.j).toEqual({ error: expect.stringContaining('no money left') });
  } finally {
    await provider.close();
  }
});

test('a game that holds or ends a player’s builder costs nobody else theirs', async () => {
  // Stands in for the builder and does what the message says: 'end' leaves without a reply, 'hold'
  // loops for ever and blocks its process, and other words are sent back.
  const program = `process.on('message', ({ chat }) => {
    const { content } = chat.messages[0];
    if (content === 'end') process.exit();
    while (content === 'hold');
    process.send({ completion: { choices: [{ message: { content } }] } });
  });`;
  const folder = folderWith({ 'builder.js': program });
  const mia = await player({ builder: join(folder, 'builder.js') });
  const [tom, ann] = [await server.player('Tom'), await server.player('Ann')];
  const says = (content: string) => [{ role: 'user', content }];
  const stuck = { status: 422, j: { error: expect.stringContaining('I got stuck') } };
  // Only these two are faked, so that network and processes go on in real time. It has to happen
  // before the builds, or their time limit would run on a real timer.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  try {
    // Not awaited: Mia's builder must still hang while Tom and Ann ask.
    const held = mia.build(says('hold'));
    // A builder that exits is noticed at once, without the time limit.
    expect(await tom.build(says('end'))).toMatchObject(stuck);
    expect((await ann.build(says('hi'))).status).toBe(200);
    // The limit of 15 seconds passes in an instant and frees the held call.
    vi.advanceTimersByTime(15_000);
    expect(await held).toMatchObject(stuck);
    // Mia gets a working builder again after the one that was stuck.
    expect((await mia.build(says('hi'))).status).toBe(200);
  } finally {
    vi.useRealTimers();
  }
});
