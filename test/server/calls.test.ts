/*
 * Tests voice and video calls between friends against a local server whose clock the tests move by
 * hand. One server lasts for the whole file, so its store and the clock carry over, while each
 * test gets new users under a new round number. Requests go through ask, which finds a person by
 * short name in a shared table; start and ring open a call with it, and standing reads the outcome
 * through the polls of both sides. Those polls also keep a call alive, so when a test polls
 * matters as much as what it asks.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import { type LocalServer, localServer } from './local-server';
import { befriend, openKid, type Person, parentOf, teen } from './people';
import { publisher } from './publish-pack';

let server: LocalServer;
/**
 * Begins at the real time and then moves in passes alone. The server reads it through now, so 45 s
 * of ringing take no real waiting.
 */
let clock = Date.now();
function passes(seconds: number): void {
  clock += seconds * 1000;
}
/**
 * Short name to the user of the running test; the entries are replaced before each one.
 */
const all: Record<string, Person> = {};
let round = 0;

/** ann and bob are friends; tom is ann's friend alone. */
beforeEach(async () => {
  // Started once and kept. Since its store lives on, names carry the round (ann1, then ann2), and
  // nobody has calls or notifications left from an earlier test.
  server ??= await localServer({ now: () => clock });
  round += 1;
  for (const name of ['ann', 'bob', 'tom']) all[name] = await teen(server, `${name}${round}`);
  await befriend(all.ann!, all.bob!);
  await befriend(all.ann!, all.tom!);
});
afterAll(() => server?.close());

const ask = (who: string, request: string, body?: object) => all[who]!(request, body);
/**
 * Both names are keys of the table, not user names. The reply comes back as it is, so a test can
 * read a refusal from its status or error.
 */
const start = (who: string, whom: string, video = false) =>
  ask(who, 'POST /social/calls/start', { username: all[whom]!.username, video });
const ring = async () => (await start('ann', 'bob')).j.call.id as string;
const offer = { kind: 'offer', body: { type: 'offer', sdp: 'v=0' } };

/** How the call stands, for both. */
const standing = async (id: string) => {
  // Bob polls first, and ann must then read the very same call. Until the call ends, end_reason
  // has to be an empty string: trim makes 'ringing' of 'ringing ', but a null would leave 'ringing
  // null'.
  const { call } = (await ask('bob', `POST /social/calls/${id}/poll`, { after: 0 })).j;
  expect((await ask('ann', `POST /social/calls/${id}/poll`, { after: 0 })).j.call).toEqual(call);
  return `${call.status} ${call.end_reason}`.trim();
};

test('a friend finds the call, accepts it, and both read what the other sends from any place', async () => {
  expect((await ask('bob', 'GET /social/calls/incoming')).j).toEqual({
    call: null,
    ice: [],
    next: 4000,
  });
  const { id, other } = (await start('ann', 'bob', true)).j.call;
  expect(other.username).toBe(all.bob!.username);
  expect((await ask('bob', 'GET /social/calls/incoming')).j.call).toMatchObject({
    id,
    video: true,
    role: 'callee',
    status: 'ringing',
    dating: false,
    other: { username: all.ann!.username },
  });
  // Nobody's address is told before the answer.
  expect((await ask('ann', `POST /social/calls/${id}/signal`, offer)).status).toBe(409);
  // The caller cannot answer their own call and gets 404. Bob's second accept gets 409, since the
  // call no longer rings.
  expect((await ask('ann', `POST /social/calls/${id}/accept`)).status).toBe(404);
  expect((await ask('bob', `POST /social/calls/${id}/accept`)).status).toBe(200);
  expect((await ask('bob', `POST /social/calls/${id}/accept`)).status).toBe(409);
  expect((await ask('bob', 'GET /social/calls/incoming')).j.call).toBeNull();

  for (const kind of ['offer', 'ice']) {
    await ask('ann', `POST /social/calls/${id}/signal`, { ...offer, kind });
  }
  await ask('bob', `POST /social/calls/${id}/signal`, { ...offer, kind: 'answer' });
  const read = async (who: string, after: number) =>
    (await ask(who, `POST /social/calls/${id}/poll`, { after })).j.signals;
  const [first, second] = await read('bob', 0);
  expect([first.kind, second.kind, first.body]).toEqual(['offer', 'ice', offer.body]);
  // The n of the last signal read brings just the newer ones. Reading removes nothing, so asking
  // from 0 again still gives both.
  expect(await read('bob', first.n)).toEqual([second]);
  expect(await read('bob', 0)).toHaveLength(2);
  expect(await read('ann', 0)).toMatchObject([{ kind: 'answer' }]);
  expect((await ask('tom', `POST /social/calls/${id}/poll`, { after: 0 })).status).toBe(404);
  expect((await ask('tom', `POST /social/calls/${id}/end`, {})).status).toBe(404);

  await ask('bob', `POST /social/calls/${id}/end`, { reason: 'hangup' });
  expect(await standing(id)).toBe('ended hangup');
  // The signals go with the call: what bob could read twice before is now empty.
  expect(await read('bob', 0)).toEqual([]);
});

test('a computer asks less often while no friend is there to call, and learns nothing of one who hides', async () => {
  const { username } = all.bob!;
  const atPc = await publisher(server, username, { 'x-bvl-client': 'pc' });
  const next = async (bob = atPc) => (await bob('GET /social/calls/incoming')).j.next;
  // The same user is told 15 s at a computer and 4 s elsewhere. Ann is a friend already, but until
  // she polls she does not count as there.
  expect([await next(), await next(all.bob)]).toEqual([15_000, 4000]);
  await ask('ann', 'GET /social/poll');
  expect(await next()).toBe(4000);
  passes(80);
  expect(await next()).toBe(15_000);
  // Ann has not polled again, yet once she hides bob gets the short interval, so the pace does not
  // show whether she is there.
  await ask('ann', 'POST /social/privacy', { hide_online: true });
  expect(await next()).toBe(4000);
  const alone = await publisher(server, 'alone', { 'x-bvl-client': 'pc' });
  expect(await next(alone)).toBe(30_000);
});

// Each row holds the end, the cause for the title and the step that brings it about. In the first,
// nobody polls for 6 s, and that is enough to cancel the call.
test.each([
  ['canceled', 'the caller’s page is gone', async () => passes(6)],
  [
    'missed',
    'it has rung for 45 s',
    async (id: string) => {
      // Nine steps of 5 s, each with a poll from both, stay below the 6 s of silence that cancel a
      // call. The last check here is at 40 s; the step after it makes 45, and the test body then
      // expects 'missed'.
      for (let at = 0; at < 45; at += 5) {
        expect(await standing(id)).toBe('ringing');
        passes(5);
      }
    },
  ],
  ['canceled', 'the caller hangs up', (id: string) => ask('ann', `POST /social/calls/${id}/end`)],
  [
    'declined',
    'the friend says no',
    (id: string) => ask('bob', `POST /social/calls/${id}/decline`),
  ],
  [
    'ended no_mic',
    'the friend has no microphone',
    (id: string) => ask('bob', `POST /social/calls/${id}/end`, { reason: 'no_mic' }),
  ],
])('a ringing call is %s when %s', async (end, _why, happens) => {
  const id = await ring();
  await happens(id);
  expect(await standing(id)).toBe(end);
  expect((await ask('bob', 'GET /social/calls/incoming')).j.call).toBeNull();
  const { items } = (await ask('bob', 'GET /social/notifications')).j;
  // Bob is notified when the ringing stopped without him, not when he declined or had no
  // microphone.
  const isMissed = end === 'missed' || end === 'canceled';
  expect(items.some(({ kind }: { kind: string }) => kind === 'missed_call')).toBe(isMissed);
});

test('an answered call ends when one side is silent for 30 s, and after an hour', async () => {
  const lost = await ring();
  await ask('bob', `POST /social/calls/${lost}/accept`);
  passes(29);
  // One second after this poll ann has been silent for 1 s, but bob for 30, counted from his
  // accept. As standing polls for bob first, his late return must not revive the call.
  await ask('ann', `POST /social/calls/${lost}/poll`);
  passes(1);
  expect(await standing(lost)).toBe('ended lost');

  const long = await ring();
  await ask('bob', `POST /social/calls/${long}/accept`);
  // Steps of 25 s stay under the 30 s of silence, so that just the hour can end this call. It is
  // last seen active at 3575 s, and the next step reaches 3600.
  for (let at = 0; at < 3600; at += 25) {
    expect(await standing(long)).toBe('active');
    passes(25);
  }
  expect(await standing(long)).toBe('ended too_long');
});

const about = (name: string) => ({ username: all[name]!.username });
/**
 * The steps are functions because these rows are built before beforeEach has filled the table or
 * started the server.
 */
const PARTED: [string, () => Promise<unknown>][] = [
  ['are friends no more', () => ask('bob', 'POST /social/friends/remove', about('ann'))],
  ['have a block between them', () => ask('bob', 'POST /social/friends/block', about('ann'))],
  [
    'may not call, for a parent',
    async () => {
      const parent = await parentOf(server, all.bob!, `parent${round}`);
      await parent(`POST /parent/kids/${all.bob!.username}/switches`, { voice_ok: false });
    },
  ],
];

test.each(PARTED)('two who %s cannot start or accept a call', async (_why, part) => {
  const id = await ring();
  // The call rings already when they part, so the right to call has to be checked again after the
  // start.
  await part();
  expect((await ask('bob', 'GET /social/calls/incoming')).j.call).toBeNull();
  expect((await ask('bob', `POST /social/calls/${id}/accept`)).status).toBe(409);
  for (const [from, to] of [
    ['ann', 'bob'],
    ['bob', 'ann'],
  ] as const) {
    // The ways to part need not be refused with the same status, so either one will do.
    expect([403, 404]).toContain((await start(from, to)).status);
  }
});

test.each(PARTED)(
  'a running call of two who %s is over, and nobody is told why',
  async (_why, part) => {
    const id = await ring();
    await ask('bob', `POST /social/calls/${id}/accept`);
    await part();
    expect((await ask('ann', `POST /social/calls/${id}/signal`, offer)).status).toBe(409);
    // Each way to part ends as 'blocked', so the reason does not tell a lost friendship from a
    // block or a parent's switch.
    expect(await standing(id)).toBe('ended blocked');
  },
);

test('a report from a call says which call it was, and with a block it ends it', async () => {
  const id = await ring();
  await ask('bob', `POST /social/calls/${id}/accept`);
  // These 20 s between accept and report are the seconds that the page must show.
  passes(20);
  const said = { kind: 'user', reason: 'mean', note: '', block: true, call: true };
  expect((await ask('bob', 'POST /social/report', { ...about('ann'), ...said })).status).toBe(200);
  // The address is taken from the last line logged, so nothing else may log between the report and
  // this.
  const address = server.logged.at(-1)!.match(/reported a call of ann\d+\. .*(http:\S+)/)![1]!;
  const caller = all.ann!.username;
  const page = (await (await fetch(address)).text()).replaceAll('&quot;', '"');
  expect(page).toContain(`"caller": "${caller}"`);
  expect(page).toContain('"seconds": 20');
  expect(await standing(id)).toBe('ended blocked');
});

test('who talks or calls already is not rung, and a closed page can call anew', async () => {
  const id = await ring();
  // Ann's call to bob is still ringing. Bob hears that it is he whom she calls; tom, her friend
  // too, that she is in another call.
  expect((await start('bob', 'ann')).j.error).toMatch(/is calling you right now/);
  expect((await start('tom', 'ann')).j.error).toMatch(/is in another call/);
  await ask('bob', `POST /social/calls/${id}/accept`);
  // Starting again from an active call is allowed, and closes the old one as a hangup.
  expect((await start('ann', 'bob')).status).toBe(200);
  expect(await standing(id)).toBe('ended hangup');
});

test('a parent sees whom their kid has called this week, and for how long', async () => {
  const kid = await openKid(server, `kid${round}`);
  await befriend(kid, all.ann!);
  // ask and start look people up in the table, so the kid has to be in it first.
  all.kid = kid;
  const { id } = (await start('ann', 'kid', true)).j.call;
  await ask('kid', `POST /social/calls/${id}/accept`);
  passes(20);
  await ask('kid', `POST /social/calls/${id}/end`, { reason: 'hangup' });
  // Sets the two calls apart in time, so that the kid's own, later call surely comes first in the
  // list.
  passes(1);
  await ask('kid', `POST /social/calls/${(await start('kid', 'ann')).j.call.id}/end`);
  const parent = await publisher(server, `kid${round}_parent`);
  const { activity } = (await parent(`GET /parent/kids/kid${round}/activity`)).j;
  const other = all.ann!.username;
  // Directions are seen from the kid. The unanswered call is counted but adds no time: 2 calls, 0
  // + 20 = 20 s.
  expect(activity.calls).toEqual({
    count: 2,
    secs: 20,
    list: [
      { dir: 'out', other, answered: false, secs: 0, video: false },
      { dir: 'in', other, answered: true, secs: 20, video: true },
    ],
  });
});
