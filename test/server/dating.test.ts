/*
 * Tests dating between confirmed grown-ups against a local server: who gets in, how two likes
 * become a match, and what ends one. Each test starts with a new server that holds just Eve and
 * Sam, while clock and round run on through the file. People reach each other by dating ids read
 * from the deck, which idOf looks up and match uses to pair the two. Some tests take a
 * confirmation, photo or report address from the last line the server logged, so they must read it
 * before anything else is logged.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import { JPEG } from '../helpers/clip';
import { type LocalServer, localServer } from './local-server';
import { grownUp, onPhone, openKid, type Person, teen } from './people';
import { publisher } from './publish-pack';

let server: LocalServer;
/**
 * Never set back: a test that moves it a year ahead leaves it there for the servers of later
 * tests.
 */
let clock = Date.now();
let round = 0;
/** Grown-ups who do not know each other, each with a dating profile. */
let eve: Person;
let sam: Person;

/**
 * The account is made from the name and the round, while the profile carries the bare name. This
 * lets a test tell a user name from the name that others may see. Fields in more win over the
 * defaults.
 */
async function single(name: string, more = {}): Promise<Person> {
  const who = await grownUp(server, `${name}${round}`);
  const profile = { name, area: 'Vancouver', bio: '', interests: [], avatar: { c: 2, f: 3 } };
  await who('PUT /social/dating/profile', { ...profile, ...more });
  return who;
}
const deck = async (who: Person) => (await who('GET /social/dating/deck')).j.cards;
/** The dating id of somebody in the deck. */
async function idOf(viewer: Person, name: string): Promise<string> {
  // Whoever is not in the viewer's deck makes this throw, so look the id up before the swipe that
  // takes the card away.
  const cards: { id: string; name: string }[] = await deck(viewer);
  return cards.find((card) => card.name === name)!.id;
}
async function match(): Promise<{ id: string; sams: string; eves: string }> {
  // Both ids are read before the first swipe. Eve's like is answered with an empty object, which
  // tells her nothing of Sam's mind; his like completes the pair and brings the match.
  const [sams, eves] = [await idOf(eve, 'Sam'), await idOf(sam, 'Eve')];
  expect((await eve('POST /social/dating/swipe', { id: sams, like: true })).j).toEqual({});
  const { j } = await sam('POST /social/dating/swipe', { id: eves, like: true });
  return { id: j.match.id, sams, eves };
}

beforeEach(async () => {
  // A store of its own for each test: a deck holds everybody.
  await server?.close();
  server = await localServer({ now: () => clock });
  round += 1;
  [eve, sam] = [await single('Eve'), await single('Sam')];
});
afterAll(() => server?.close());

test('whoever is no confirmed grown-up gets nothing, whatever they ask or say of themselves', async () => {
  const { id, sams } = await match();
  // The match is a real one, so a 403 on its routes is about who asks and not about a match that
  // does not exist.
  const requests = [
    ...['POST link', 'GET me', 'PUT profile', 'GET photos', 'POST photos', 'POST photos/1/main'],
    ...['DELETE photos/1', 'GET photos/1', 'GET deck', 'POST swipe', 'GET matches', 'POST block'],
    ...[`GET matches/${id}/messages`, `POST matches/${id}/messages`, `POST matches/${id}/friend`],
    ...[`POST matches/${id}/unmatch`, 'POST report'],
  ];
  const kid = await openKid(server, 'kid');
  const other = await teen(server, 'other');
  const unknown = await publisher(server, 'unknown');
  // A child may sit at the family's computer.
  const computer = await publisher(server, eve.username, { 'x-bvl-client': 'pc' });
  // The kid comes twice, because a phone must not open what age closes. Eve is turned away at a
  // computer although her account is confirmed.
  for (const who of [kid, await onPhone(server, kid), other, unknown, computer]) {
    for (const request of requests) {
      const [method, path] = request.split(' ');
      // One body serves all the routes that take one. Its age of 30 and adult: true are mere
      // claims and must change nothing.
      const body = method === 'GET' ? undefined : { id: sams, age: 30, name: 'Max', adult: true };
      const reply = await who(`${method} /social/dating/${path}`, body);
      expect([request, reply.status]).toEqual([request, 403]);
    }
    if (who !== computer) expect((await who('GET /social/config')).j.dating).toBe(false);
    expect((await who('POST /social/calls/start', { match: id })).status).toBe(404);
  }
  // Sam left her deck with the match, and the PUT profile requests above added nobody, so no card
  // remains.
  expect(await deck(eve)).toEqual([]);
});

test('the age is that of the check, and a sent one is ignored', async () => {
  const joe = await publisher(server, 'joe');
  await joe('POST /payouts/onboard', { country: 'CA' });
  const address = server.logged.at(-1)!.match(/http:\S+\/confirm\/\w+/)![0];
  const confirm = (age: string) => fetch(address, { method: 'POST', body: `age=${age}` });
  // An age of 17 is refused and joe stays outside, but the link is not used up: the same address
  // then takes 41.
  expect((await confirm('17')).status).toBe(400);
  expect((await joe('GET /social/dating/me')).status).toBe(403);
  await confirm('41');
  const body = { name: 'Joe', age: 25, interests: [], avatar: {} };
  expect((await joe('PUT /social/dating/profile', body)).j.profile.age).toBe(41);
  expect((await joe('GET /social/dating/me')).j.limits).toMatchObject({
    age_locked: true,
    age: 41,
  });
  // 366 days cover a leap year too, so 41 becomes 42 on whatever date this runs. Sam's card shows
  // '18+' in place of a number.
  clock += 366 * 24 * 3_600_000;
  expect((await deck(eve)).map(({ age }: { age: unknown }) => age)).toEqual([42, '18+']);
});

test('a link from the social part opens once', async () => {
  const { url } = (await eve('POST /social/dating/link')).j;
  // Just the path is used, put onto this server's own address. This fetch sends no sign-in, so the
  // link itself opens the page, and a second visit finds it spent.
  const page = () => fetch(server.url() + new URL(url).pathname);
  expect((await page()).status).toBe(200);
  expect((await page()).status).toBe(404);
});

test('two who like each other write; nobody learns a user name before a friend request', async () => {
  const { id } = await match();
  expect((await eve('POST /social/dating/swipe', { id: 'nobody', like: true })).status).toBe(404);
  const path = `/social/dating/matches/${id}/messages`;
  const sent = (await eve(`POST ${path}`, { text: ' Hi Sam ' })).j.message;
  expect(sent).toMatchObject({ mine: true, text: 'Hi Sam' });
  // Sam reads the very message that Eve got back, with the same id and the trimmed text; just mine
  // is turned round.
  expect((await sam(`GET ${path}`)).j.messages).toEqual([{ ...sent, mine: false }]);
  expect((await sam(`GET ${path}?after=${sent.id}`)).j.messages).toEqual([]);
  const { matches } = (await sam('GET /social/dating/matches')).j;
  expect(matches).toMatchObject([{ id, other: { name: 'Eve' }, last: { text: 'Hi Sam' } }]);
  expect(JSON.stringify([matches, (await sam('GET /social/notifications')).j])).not.toContain(
    eve.username,
  );
  // Max is a grown-up with a dating profile, so his 404 comes from not being in this match.
  const third = await single('Max');
  expect((await third(`GET ${path}`)).status).toBe(404);
  expect((await eve(`POST ${path}`, { text: 'call 555 123 4567' })).status).toBe(400);

  await eve(`POST /social/dating/matches/${id}/friend`);
  expect((await sam('GET /social/friends')).j.incoming).toMatchObject([{ username: eve.username }]);
  const relation = async () => (await eve(`GET /social/profile/${sam.username}`)).j.friend;
  // Sam sees who asks, but Eve is not shown her own request. An outgoing entry or a changed
  // relation would tell her which account is Sam's before he agrees.
  expect((await eve('GET /social/friends')).j.outgoing).toEqual([]);
  expect(await relation()).toBe('none');
  await sam('POST /social/friends/accept', { username: eve.username });
  expect(await relation()).toBe('friends');
});

const ENDS = ['skip', 'unmatch', 'block', 'report', 'block among friends'];
test.each(ENDS)('a %s is for good', async (how) => {
  if (how === 'skip') {
    await eve('POST /social/dating/swipe', { id: await idOf(eve, 'Sam'), like: false });
    expect(await deck(eve)).toEqual([]);
    // Sam still finds Eve in his deck after her skip. His like gets the same empty answer as a
    // first like would, and no match comes of it.
    const back = { id: await idOf(sam, 'Eve'), like: true };
    expect((await sam('POST /social/dating/swipe', back)).j).toEqual({});
    return;
  }
  const { id, sams, eves } = await match();
  // The message is what the report page has to show later, and the open friend request is what
  // each of these endings has to withdraw.
  await sam(`POST /social/dating/matches/${id}/messages`, { text: 'You are a troll' });
  await eve(`POST /social/dating/matches/${id}/friend`);
  if (how === 'unmatch') await eve(`POST /social/dating/matches/${id}/unmatch`);
  else if (how === 'block among friends') {
    // This block is made by user name in the social part, and has to end the dating match as well.
    await eve('POST /social/friends/block', { username: sam.username });
  } else await eve(`POST /social/dating/${how}`, { id: sams, block: true, where: 'chat' });
  expect((await sam('GET /social/friends')).j.incoming).toEqual([]);
  for (const [who, other] of [
    [eve, sams],
    [sam, eves],
  ] as const) {
    expect(await deck(who)).toEqual([]);
    expect((await who('GET /social/dating/matches')).j.matches).toEqual([]);
    expect((await who(`GET /social/dating/matches/${id}/messages`)).status).toBe(404);
    // The old ids stop working too: a like sent with one finds nobody, so neither side can bring
    // the other back.
    expect((await who('POST /social/dating/swipe', { id: other, like: true })).status).toBe(404);
  }
  if (how !== 'report') return;
  // The match's messages answer 404 by now, yet the report still holds what Sam wrote.
  const address = server.logged.at(-1)!.match(/http:\S+\/report\/\w+/)![0];
  expect(await (await fetch(address)).text()).toContain('You are a troll');
});

test('a photo is seen by others once somebody has looked at it, and by nobody after a no', async () => {
  const add = async () => (await sam('POST /social/dating/photos', { image: JPEG })).j;
  // Answers for the photo whose address was logged last, so it has to follow the add it is meant
  // for.
  const check = (answer: string) =>
    fetch(`${server.logged.at(-1)!.match(/http:\S+\/dating-photo\/\w+/)![0]}/${answer}`, {
      method: 'POST',
    });
  const first = (await add()).photo.id;
  // Checks both ways to a photo: its id on Sam's card, and the picture fetched by that id.
  const seen = async () => [
    (await deck(eve))[0].photos,
    (await eve(`GET /social/dating/photos/${first}`)).status,
  ];
  expect(await seen()).toEqual([[], 404]);
  expect((await sam(`GET /social/dating/photos/${first}`)).status).toBe(200);
  await check('yes');
  expect(await seen()).toEqual([[first], 200]);

  const second = (await add()).photo.id;
  // A photo may be made the main one while it waits. After the no it is gone from Sam's own list,
  // and the first is main again.
  const { photos } = (await sam(`POST /social/dating/photos/${second}/main`)).j;
  expect(photos).toMatchObject([
    { id: second, main: true, status: 'waiting' },
    { id: first, main: false, status: 'approved' },
  ]);
  await check('no');
  expect((await sam('GET /social/dating/photos')).j.photos).toMatchObject([
    { id: first, main: true },
  ]);
  // One approved and three waiting make four, and the fifth is refused: photos count before
  // anybody has looked at them.
  for (let more = 0; more < 3; more++) await add();
  expect((await sam('POST /social/dating/photos', { image: JPEG })).status).toBe(409);
  expect((await eve(`DELETE /social/dating/photos/${first}`)).status).toBe(404);
  // The photo was approved and open to Eve until now, so the 404 after this comes from the block.
  await eve('POST /social/dating/block', { id: await idOf(eve, 'Sam') });
  expect((await eve(`GET /social/dating/photos/${first}`)).status).toBe(404);
});

test('a match may be called on a phone, never at a computer, and the call ends with the match', async () => {
  const { id } = await match();
  const started = await eve('POST /social/calls/start', { match: id, video: true });
  const { call } = started.j;
  const atPc = await publisher(server, eve.username, { 'x-bvl-client': 'pc' });
  expect((await atPc('POST /social/calls/start', { match: id })).status).toBe(404);
  // toEqual allows no further field, so a user name beside these three would fail the test.
  expect(call.other).toEqual({ id: expect.any(String), name: 'Sam', avatar: { c: 2, f: 3 } });
  // The same account gets two answers: at a computer no call shows at all, and without that header
  // it rings.
  const computer = await publisher(server, sam.username, { 'x-bvl-client': 'pc' });
  expect((await computer('GET /social/calls/incoming')).j.call).toBeNull();
  expect((await sam('GET /social/calls/incoming')).j.call).toMatchObject({
    id: call.id,
    dating: true,
    other: { name: 'Eve' },
  });
  expect((await sam(`POST /social/calls/${call.id}/accept`)).status).toBe(200);
  await sam(`POST /social/dating/matches/${id}/unmatch`);
  // Eve reads 'blocked' although Sam just unmatched, and no field tells her more than that.
  const { j } = await eve(`POST /social/calls/${call.id}/poll`, { after: 0 });
  expect(j.call).toEqual({ status: 'ended', end_reason: 'blocked' });
});
