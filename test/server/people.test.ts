/*
 * Tries friendships, blocks and a parent's switches over HTTP, from the side of those who use
 * them. People come from helpers that send real requests, so a test begins with an account in a
 * known state of age and parent. A request by one person is then checked through what another one
 * sees: friend lists, the counts of a poll, or a bare status. The server and its clock are shared
 * by the tests below, and moving `clock.time` stands in for waiting.
 */
import { expect, test } from 'vitest';
import { befriend, grownUp, kid, openKid, type Person, parentOf, teen } from './people';
import { publisher } from './publish-pack';
import { useServer } from './use-server';

const { server, clock } = useServer();

const friendsOf = async (who: Person) =>
  (await who('GET /social/friends')).j.friends.map(
    ({ username }: { username: string }) => username,
  );
const poll = async (who: Person) => (await who('GET /social/poll')).j;

test('two ask each other and are friends, see each other online, and one of them ends it', async () => {
  const [ann, bob] = [await teen(server, 'ann'), await teen(server, 'bob')];
  // The name is written in capitals on purpose: `BOB` has to find `bob`.
  expect((await ann('POST /social/friends/request', { username: 'BOB' })).j.friend).toBe(
    'requested',
  );
  expect(await poll(bob)).toMatchObject({ requests: 1, notif_unread: 1 });
  // Asking somebody who has already asked counts as a yes, so no accept call is needed. It also
  // settles what waited: both counts go from 1 back to 0.
  expect((await bob('POST /social/friends/request', { username: 'ann' })).j.friend).toBe('friends');
  expect(await poll(bob)).toMatchObject({ requests: 0, notif_unread: 0 });
  const [seen] = (await ann('GET /social/friends')).j.friends;
  expect(seen).toMatchObject({ username: 'bob', display_name: 'bob', online: true });
  // Bob's last request was the poll above. Ann's own requests must not keep him online, so after
  // two minutes without him he counts as gone.
  clock.time += 2 * 60_000;
  expect((await ann('GET /social/friends')).j.friends[0].online).toBe(false);
  await server.restart();
  // Either side can end it, whoever asked first, and it goes from both lists.
  await bob('POST /social/friends/remove', { username: 'ann' });
  expect([await friendsOf(ann), await friendsOf(bob)]).toEqual([[], []]);
});

test('who is behind the gate neither reaches others nor is reached, and keeps what waits for the yes', async () => {
  const ann = await teen(server, 'ann');
  const mia = await kid(server, 'mia');
  const tom = await publisher(server, 'tom');
  // Mia is a kid without a parent, and tom has never stated an age. Each pair is asker first, so
  // both are tried as the one who asks and as the one who is asked.
  for (const [who, other] of [
    [ann, mia],
    [mia, ann],
    [ann, tom],
    [tom, ann],
  ] as const) {
    const { status } = await who('POST /social/friends/request', { username: other.username });
    // The names are compared along with the status so that a failure shows which pair it was.
    expect([who.username, other.username, status]).toEqual([who.username, other.username, 403]);
  }
  expect((await poll(mia)).access).toMatchObject({ age: 'kid', friends: false, messages: false });

  // `parentOf` also confirms the link, hence `verified`. Only friends are switched on, so messages
  // must stay off.
  const parent = await parentOf(server, mia, 'pat');
  const { kid: linked } = (await parent('POST /parent/kids/mia/switches', { friends_ok: true })).j;
  expect(linked).toMatchObject({ verified: true, works: { friends: true, messages: false } });
  await befriend(ann, mia);
  expect(await friendsOf(ann)).toEqual(['mia']);

  // The switch also works on what exists: the friendship made a moment ago leaves ann's list too.
  await parent('POST /parent/kids/mia/switches', { friends_ok: false });
  expect([await friendsOf(ann), await friendsOf(mia)]).toEqual([[], []]);
});

test('a new parent link only switches off, until whoever runs the server confirms it', async () => {
  const mia = await openKid(server, 'mia');
  // Mia has a confirmed parent from `openKid` already. Eve links as a further one, and nobody
  // confirms her.
  const eve = await publisher(server, 'eve');
  const { code } = (await mia('POST /parent/code', {})).j;
  // The refusal must not use up the code, since the next line links with the same one.
  expect((await eve('POST /parent/link', { code, adult: false })).status).toBe(403);
  expect((await eve('POST /parent/link', { code, adult: true })).j.kid.verified).toBe(false);
  const put = async (body: object) => (await eve('POST /parent/kids/mia/switches', body)).status;
  expect(await put({ voice_ok: false })).toBe(200);
  expect(await put({ voice_ok: true })).toBe(403);
  // What counts is which way is stricter, not the value: for `review_tags` true is let through and
  // false is refused, the reverse of `voice_ok`.
  expect(await put({ review_tags: true })).toBe(200);
  expect(await put({ review_tags: false })).toBe(403);
  const { activity } = (await eve('GET /parent/kids/mia/activity')).j;
  // Until the link is confirmed a parent gets a number of friends but no names, so `list` has to
  // be absent and not just empty.
  expect(activity).toMatchObject({ waiting: true, friends: { count: 0 } });
  expect(activity.friends).not.toHaveProperty('list');
  expect((await eve('POST /parent/kids/eve/switches', { voice_ok: false })).status).toBe(404);
});

test('a block hides each from the other, and is not told', async () => {
  const [ann, eve] = [await teen(server, 'ann'), await grownUp(server, 'eve')];
  await befriend(ann, eve);
  await ann('POST /social/friends/block', { username: 'eve' });
  expect([await friendsOf(ann), await friendsOf(eve)]).toEqual([[], []]);
  // Both answers must be equal, or eve could tell a block from a name that does not exist.
  expect((await eve('POST /social/friends/request', { username: 'ann' })).j).toEqual(
    (await eve('POST /social/friends/request', { username: 'nobody_here' })).j,
  );
  expect((await poll(eve)).notif_unread).toBe(0);
  expect((await ann('GET /social/friends')).j.blocked).toEqual([{ username: 'eve' }]);
  await ann('POST /social/friends/unblock', { username: 'eve' });
  expect((await eve('POST /social/friends/request', { username: 'ann' })).status).toBe(200);
});
