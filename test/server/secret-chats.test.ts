/*
 * Checks secret chats between two friends on their phones, with a clock that the tests move by
 * hand. The server starts before the first test and is kept; every test gets a new ann and bob
 * with the round number in their names, so chats of earlier tests do not get in the way. Most
 * tests open a chat with `start`, send into it from ann's phone and look at it with `read`, which
 * is not neutral: reading as the receiver marks a message as seen. The clock runs on from test to
 * test, so times are compared with `clock` and not with fixed values.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import { type LocalServer, localServer } from './local-server';
import { befriend, grownUp, onPhone, openKid, type Person, PHONE, parentOf, teen } from './people';
import { publisher } from './publish-pack';

let server: LocalServer;
/**
 * The server gets a function that reads this variable, so adding to it is enough to let time pass.
 */
let clock = Date.now();
let round = 0;
/** At their computers, and on their phones. ann and bob are friends. */
let ann: Person;
let bob: Person;
let annsPhone: Person;
let bobsPhone: Person;
const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

beforeEach(async () => {
  server ??= await localServer({ now: () => clock });
  round += 1;
  [ann, bob] = [await teen(server, `ann${round}`), await teen(server, `bob${round}`)];
  await befriend(ann, bob);
  [annsPhone, bobsPhone] = [await onPhone(server, ann), await onPhone(server, bob)];
});
// If the server could not be started, `server` is still undefined here, and the first error should
// not be covered by a second one.
afterAll(() => server?.close());

/**
 * Ann's phone opens the chat, since her computer would be refused. `ttl` is a time such as '1h' or
 * '7d', or 'seen'.
 */
const start = async (ttl: string) =>
  (await annsPhone('POST /social/secret/start', { username: bob.username, ttl })).j.id as string;
const read = async (who: Person, id: string) => (await who(`GET /social/secret/${id}`)).j.messages;

test('a message is there until its time has come, and then for nobody', async () => {
  const id = await start('1h');
  await annsPhone(`POST /social/secret/${id}/send`, { text: ' The treasure is in the cave ' });
  const { chats, unread } = (await bobsPhone('GET /social/secret')).j;
  // Listing the chats tells bob that something is unread but does not count as seeing it: ann's
  // copy still says `seen: false` right after.
  expect([unread, chats]).toMatchObject([1, [{ id, ttl: '1h', messages: 1, unread: 1 }]]);
  expect(await read(annsPhone, id)).toMatchObject([
    { mine: true, text: 'The treasure is in the cave', seen: false, expires_at: clock + HOUR },
  ]);
  expect(await read(bobsPhone, id)).toMatchObject([{ mine: false }]);
  expect(await read(annsPhone, id)).toMatchObject([{ seen: true, expires_at: clock + HOUR }]);
  // The hour runs from the sending, and seeing the message did not change it. The end is
  // exclusive: when the clock equals `expires_at`, the message is already gone.
  clock += HOUR;
  for (const who of [annsPhone, bobsPhone]) expect(await read(who, id)).toEqual([]);
});

test('one that goes after it was seen has a time even before that, and a minute from then on', async () => {
  const id = await start('seen');
  await annsPhone(`POST /social/secret/${id}/send`, { text: 'Boo' });
  // After five hours unread there is still more than an hour left, so the limit for unseen
  // messages is well above the minute that follows the reading.
  clock += 5 * HOUR;
  const [unseen] = await read(annsPhone, id);
  expect(unseen.expires_at).toBeGreaterThan(clock + HOUR);
  await read(bobsPhone, id);
  // One millisecond before the minute is over the message is still there: 59,999 ms after the
  // first reading it shows, at 60,000 ms it does not.
  clock += MINUTE - 1;
  // Reading it again wins no time.
  expect(await read(bobsPhone, id)).toHaveLength(1);
  clock += 1;
  expect(await read(bobsPhone, id)).toEqual([]);
});

test('neither a computer, nor a phone that was not signed in as one, gets anything', async () => {
  const id = await start('24h');
  // Both are signed in as ann, so the account is right and just the device is wrong: `unknown`
  // sends the headers of a phone without having come through `onPhone`, and `shell` calls itself a
  // pc.
  const unknown = await publisher(server, ann.username, PHONE);
  const shell = await publisher(server, ann.username, { ...PHONE, 'x-bvl-client': 'pc' });
  const requests = [
    ...['GET /social/secret', `GET /social/secret/${id}`],
    ...[`GET /social/secret/can?username=${bob.username}`, `POST /social/secret/${id}/send`],
    ...[`POST /social/secret/${id}/end`, `POST /social/secret/${id}/report`],
    'POST /social/secret/start',
  ];
  // The chat is ann's own and the requests carry no body. A 403 with `phone_only` therefore shows
  // that the device is checked before missing fields are complained about.
  for (const who of [ann, unknown, shell]) {
    for (const request of requests) {
      expect(await who(request)).toMatchObject({ status: 403, j: { code: 'phone_only' } });
    }
  }
  for (const who of [ann, shell]) expect((await who('POST /social/secret/phone')).status).toBe(403);
});

// Each row has the reason, the step that ends the chat and, where there is one, the step that
// takes the reason away again. In the last row `start` is called a second time for the same pair;
// it has to answer the id of the running chat, because the checks below look at the first id.
test.each<[string, () => Promise<unknown>, (() => Promise<unknown>)?]>([
  [
    'they are friends no more',
    () => bob('POST /social/friends/remove', { username: ann.username }),
    () => befriend(ann, bob),
  ],
  [
    'one has blocked the other',
    () => bob('POST /social/friends/block', { username: ann.username }),
  ],
  [
    'a parent has switched them off',
    async () => {
      const parent = await parentOf(server, bob, `parent${round}`);
      await parent(`POST /parent/kids/${bob.username}/secret`, { secret_ok: false });
    },
    async () => {
      // Signs in again to the parent's account made in the step before, by the same name.
      const parent = await publisher(server, `parent${round}`);
      await parent(`POST /parent/kids/${bob.username}/secret`, { secret_ok: true });
    },
  ],
  ['one of the two ends it', async () => bobsPhone(`POST /social/secret/${await start('7d')}/end`)],
])('a chat is over, with all it held, once %s', async (_why, part, again) => {
  const id = await start('7d');
  await annsPhone(`POST /social/secret/${id}/send`, { text: 'Boo' });
  await part();
  // Nobody asks in between: what comes back is not the old chat.
  await again?.();
  // The old id stays a 404 even where the two are friends again or the parent has allowed it
  // again.
  expect((await annsPhone(`GET /social/secret/${id}`)).status).toBe(404);
  expect((await annsPhone(`POST /social/secret/${id}/send`, { text: 'Boo' })).status).toBe(404);
  expect((await bobsPhone('GET /social/secret')).j.chats).toEqual([]);
});

test('no secrets with a kid, with a stranger, between a grown-up and somebody younger, or in somebody else’s chat', async () => {
  const kid = await openKid(server, `kid${round}`);
  const tom = await teen(server, `tom${round}`);
  await befriend(kid, ann);
  // Nothing that a grown-up writes to somebody who may be a child disappears.
  const eve = await grownUp(server, `eve${round}`);
  await befriend(eve, ann);
  const kidsPhone = await onPhone(server, kid);
  const tomsPhone = await onPhone(server, tom);
  const evesPhone = await onPhone(server, eve);
  // The one who asks is on a phone in every pair, or the 403 would come from the device and prove
  // nothing about the people. Kid and grown-up are tried in both directions; tom is a teen like
  // ann but not her friend.
  for (const [who, whom] of [
    [annsPhone, kid],
    [kidsPhone, ann],
    [tomsPhone, ann],
    [evesPhone, ann],
    [annsPhone, eve],
  ] as const) {
    const body = { username: whom.username, ttl: 'seen' };
    expect((await who('POST /social/secret/start', body)).status).toBe(403);
    const asked = await who(`GET /social/secret/can?username=${whom.username}`);
    expect(asked.j).toMatchObject({ can: false, text: expect.any(String) });
  }
  expect((await kidsPhone('GET /social/secret')).j.allowed).toBe(false);
  // The chat exists and belongs to ann and bob, so tom's 404 is about him. The body has both
  // `text` and `reason`, so that it serves for sending and reporting alike.
  const id = await start('7d');
  for (const what of ['send', 'end', 'report']) {
    const body = { text: 'Hi', reason: 'mean' };
    expect((await tomsPhone(`POST /social/secret/${id}/${what}`, body)).status).toBe(404);
  }
  // Ann may write in this chat, so what is refused is the phone number in her text.
  const number = await annsPhone(`POST /social/secret/${id}/send`, { text: 'call 555 123 4567' });
  expect(number.status).toBe(400);
});

test('a report keeps the words that vanish, and a block with it ends the chat', async () => {
  const id = await start('seen');
  await annsPhone(`POST /social/secret/${id}/send`, { text: 'You smell like a troll' });
  // Reading starts the minute after which the message vanishes, and the report is made within it.
  // The hour added later puts the message far beyond its time before the report is opened.
  await read(bobsPhone, id);
  const body = { reason: 'mean', note: '', block: true };
  expect((await bobsPhone(`POST /social/secret/${id}/report`, body)).status).toBe(200);
  expect((await annsPhone(`GET /social/secret/${id}`)).status).toBe(404);
  clock += HOUR;
  // The address of the report is found in the last line of the server's log.
  const address = server.logged.at(-1)!.match(/http:\S+\/report\/\w+/)![0];
  expect(await (await fetch(address)).text()).toContain('You smell like a troll');
});
