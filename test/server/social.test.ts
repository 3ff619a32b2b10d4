/*
 * Checks the social side of the portal from the outside: requests go in as one person, and the
 * result is mostly looked at as another, such as a friend, a stranger or a parent. The helpers
 * make people of a certain age and answer functions that send requests for that account. Names
 * such as ann and tom come back in test after test, so the tests count on `useServer` to give them
 * a server without the earlier accounts. Time is moved through `clock`, and the address of a
 * report is taken from the server's log.
 */
import { expect, test } from 'vitest';
import { browse } from '../helpers/browse';
import { jpegWith } from '../helpers/clip';
import { localServer } from './local-server';
import {
  alertsOf,
  befriend,
  codeOf,
  grownUp,
  kid,
  openKid,
  type Person,
  parentOf,
  teen,
} from './people';
import { publisher, publishPack } from './publish-pack';
import { useServer } from './use-server';

const { server, clock } = useServer();

const poll = async (who: Person) => (await who('GET /social/poll')).j;
/** What a browser shows at a link of the portal. */
const page = (link: string) => browse(link.replace(/^https:\/\/[^/]+/, server.url()));

test('an invite makes friends once the age is told, and for a kid once a parent allows it', async () => {
  const ann = await teen(server, 'ann');
  const code = await codeOf(ann);
  // These two have not told their age yet, unlike the people made by `teen`, so their invites have
  // to wait.
  const [tom, mia] = [await publisher(server, 'tom'), await publisher(server, 'mia')];
  const accept = async (who: Person) => (await who('POST /social/invite/accept', { code })).j;

  expect(await accept(tom)).toMatchObject({ pending: true, inviter: { username: 'ann' } });
  // Ann has told her age, so what stops her is that the code is hers.
  expect((await accept(ann)).error).toContain('your own invite');
  await tom('POST /social/age', { over13: true });
  expect((await accept(tom)).friend).toBe('friends');

  await accept(mia);
  await mia('POST /social/age', { over13: false });
  expect(await accept(mia)).toMatchObject({ pending: true, code: 'parent_needed' });
  // Mia does not accept again after this. The parent's switch alone completes her waiting invite,
  // so it must be stored where a restart does not lose it.
  await server.restart();
  const parent = await parentOf(server, mia, 'pat');
  await parent('POST /parent/kids/mia/switches', { friends_ok: true });
  expect((await ann('GET /social/friends')).j.friends).toHaveLength(2);
  expect(await alertsOf(ann)).toContain('You and mia are friends now');
});

test('an old invite link does not bring back a friend who was sent away', async () => {
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  const code = await codeOf(ann);
  const accept = async () => (await tom('POST /social/invite/accept', { code })).j.friend;
  expect(await accept()).toBe('friends');
  // Ann, whose link it is, ends the friendship. From then on the same code gives tom no more than
  // a request, which she has to accept.
  await ann('POST /social/friends/remove', { username: 'tom' });
  expect(await accept()).toBe('requested');
  await ann('POST /social/friends/accept', { username: 'tom' });
  // Now tom leaves by himself. Ann has not sent him away since she accepted him, so her link makes
  // them friends at once again.
  await tom('POST /social/friends/remove', { username: 'ann' });
  expect(await accept()).toBe('friends');
});

test("a kid's invite link makes no friend at once: the kid decides", async () => {
  const mia = await openKid(server, 'mia');
  const tom = await teen(server, 'tom');
  const link = (await mia('POST /social/invite', {})).j.url;
  expect(await page(link)).toContain('A friend invited you');
  const code = await codeOf(mia);
  // Ann's link would give 'friends' here. With a kid's link tom ends up among the incoming
  // requests, and mia's list of friends stays empty.
  expect((await tom('POST /social/invite/accept', { code })).j.friend).toBe('requested');
  expect((await mia('GET /social/friends')).j).toMatchObject({
    friends: [],
    incoming: [{ username: 'tom' }],
  });
  // Made by `kid` and not by `openKid`, zoe gets no link at all, just a note that sends her to a
  // grown-up.
  const zoe = await kid(server, 'zoe');
  const { j } = await zoe('POST /social/invite', {});
  expect([j.url, j.note]).toEqual([undefined, expect.stringContaining('Ask a grown-up')]);
});

test('a game is shared by a link that plays it, and friends see it played', async () => {
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  await befriend(ann, tom);
  // A game that does not exist is refused and does not quietly turn into a plain invite.
  expect((await ann('POST /social/invite', { game_id: 'nothing1' })).status).toBe(404);
  const { id } = await publishPack(ann);
  const { j } = await ann('POST /social/invite', { game_id: id });
  expect(j).toMatchObject({ game: { id, title: 'Lava Run' } });
  expect(await page(j.url)).toContain('Lava Run');
  // Who is new here sees it before the question.
  const accept = { code: await codeOf(ann, { game_id: id }) };
  // Kim has not told her age, so her invite is pending, but the reply already names the game.
  const kim = await publisher(server, 'kim');
  const invited = (await kim('POST /social/invite/accept', accept)).j;
  expect(invited).toMatchObject({ pending: true, game: { id } });

  await poll(tom);
  // Three reports of playing with no time between them count as one play; the game's page below
  // says `plays: 1`.
  for (let time = 0; time < 3; time++) await tom('POST /social/playing', { game_id: id });
  const [active] = (await ann('GET /social/active')).j.friends;
  expect(active).toMatchObject({ username: 'tom', playing: { game_id: id } });
  const { game } = (await ann(`GET /social/games/${id}/page`)).j;
  expect(game).toMatchObject({ plays: 1, badges: [{ kind: 'web' }] });
  expect((await tom('GET /social/profile/ann')).j.stats).toMatchObject({ xp: 51, level: 2 });
  // The game was published before tom began to follow ann, and it is among the updates all the
  // same.
  await tom('POST /social/follow', { kind: 'user', username: 'ann', on: true });
  expect((await tom('GET /social/following')).j.updates).toMatchObject([{ id }]);
});

test('pokes: one alert each, a new key for a new one, and gone when dismissed', async () => {
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  await befriend(ann, tom);
  const keyOf = async () => (await poll(ann)).poke_newest?.key;
  expect(await keyOf()).toBeUndefined();
  await tom('POST /social/poke', { username: 'ann' });
  // Too soon after the first one. A minute later, by the server's clock, the next poke is let
  // through.
  expect((await tom('POST /social/poke', { username: 'ann' })).status).toBe(429);
  const first = await keyOf();
  clock.time += 60_000;
  await tom('POST /social/poke', { username: 'ann' });
  // The same sender stays one entry whose count goes up to 2, so the changed key is what tells a
  // client of a new poke.
  expect(await keyOf()).not.toBe(first);
  expect((await ann('GET /social/pokes')).j.incoming).toMatchObject([
    { username: 'tom', count: 2 },
  ]);
  expect((await alertsOf(ann))[0]).toBe('tom poked you!');
  const second = await keyOf();
  // Nothing is left to show, but the key of the newest poke stays. A client that compares keys
  // would not take the dismissal for a new poke.
  await ann('POST /social/pokes/tom/dismiss', {});
  expect(await poll(ann)).toMatchObject({ pokes: 0, poke_newest: { key: second } });
  expect(await alertsOf(ann)).not.toContain('tom poked you!');
});

test('a photo loses what its file tells besides, and only friends of a kid see it', async () => {
  const mia = await openKid(server, 'mia');
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  await befriend(mia, ann);
  // The note is written into the file of the picture, so it can be looked for in the bytes that a
  // friend receives.
  const image = jpegWith({ note: 'GPS 53 N 4 E' });
  const upload = (slot: string, picture: string) =>
    mia('POST /social/profile/photo', { slot, image: picture });
  // Two pictures are refused before the good one. The first is a few bytes that make no image. The
  // second has 23,000 by 23,000, or 529 million pixels, which at four bytes each is more than 2 GB
  // once unpacked.
  expect((await upload('avatar', 'data:image/png;base64,aaaa')).status).toBe(400);
  // It would take gigabytes in each friend's window.
  expect((await upload('avatar', jpegWith({ side: 23_000 }))).status).toBe(400);
  expect((await upload('avatar', image)).status).toBe(200);
  // The log has to say of an accepted photo that nobody has looked at it.
  expect(server.logged.at(-1)).toContain('nobody looked');
  const seen = await ann('GET /social/photo/mia/avatar');
  expect(Buffer.from(seen.j.data, 'base64').includes('GPS')).toBe(false);
  // A stranger gets the same 404 that a friend gets below, once the photo has been removed, so the
  // status does not tell tom that there is a photo.
  expect((await tom('GET /social/photo/mia/avatar')).status).toBe(404);
  expect((await tom('GET /social/profile/mia')).j.avatar).not.toHaveProperty('p');
  await mia('POST /social/profile/photo/remove', { slot: 'avatar' });
  expect((await ann('GET /social/photo/mia/avatar')).status).toBe(404);
});

test('a tag waits for the parent who reviews it, and both the parent and its writer know', async () => {
  const mia = await openKid(server, 'mia');
  const ann = await teen(server, 'ann');
  await befriend(mia, ann);
  // Signs in to the parent's account that goes with mia; its name is hers with `_parent` added.
  const parent = await publisher(server, 'mia_parent');
  await parent('POST /parent/kids/mia/switches', { review_tags: true });
  const { id } = await publishPack(ann);
  await ann(`POST /social/games/${id}/cocreators`, { username: 'mia' });
  const { post } = (await ann('POST /social/posts', { text: 'Hi @[mia]', privacy: 'friends' })).j;
  const waits = async (who: Person) => (await who(`GET /social/posts/${post.id}`)).j.post.tags_wait;
  // The writer sees whose tag is waiting. Mia, who is tagged, gets no such field at all.
  expect([await waits(ann), await waits(mia)]).toEqual([['mia'], undefined]);
  const calls = async () =>
    (await parent('GET /social/notifications')).j.items.filter(
      ({ kind }: { kind: string }) => kind === 'parent_alert',
    );
  // Two tags wait by now, one on the game and one on the post, but the parent has a single alert.
  // `toMatchObject` also checks the length of an array.
  expect(await calls()).toMatchObject([{ text: 'A tag of @mia waits for your yes' }]);
  // A third tag is made and its post deleted at once. The parent's list below still counts 2, so a
  // tag has to go together with its post.
  const again = (await ann('POST /social/posts', { text: '@[mia]', privacy: 'friends' })).j.post;
  await ann(`POST /social/posts/${again.id}/delete`);
  const helpers = async () => (await ann(`GET /social/games/${id}/page`)).j.game.with;
  expect(await helpers()).toEqual([]);
  expect((await mia('GET /social/tags/review')).j.reviewer).toBe('parent');
  const approve = { kind: 'game', id, action: 'approve' };
  // While the parent is the reviewer, mia cannot approve a tag of herself.
  expect((await mia('POST /social/tags/review', approve)).status).toBe(403);
  expect((await parent('GET /parent/kids/mia/tags')).j).toMatchObject({
    count: 2,
    tags: [{ id, by: { username: 'ann' } }, { kind: 'post' }],
  });
  // It goes with the review, and comes back with the next tag.
  for (const review_tags of [false, true]) {
    await parent('POST /parent/kids/mia/switches', { review_tags });
    expect(await calls()).toEqual([]);
  }
  await parent('POST /parent/kids/mia/tags', approve);
  await parent('POST /parent/kids/mia/tags', { kind: 'post', id: post.id, action: 'approve' });
  // Once the last tag is approved, `tags_wait` is missing for the writer too; it does not stay
  // behind as an empty list.
  expect([await calls(), await waits(ann)]).toEqual([[], undefined]);
  expect(await helpers()).toMatchObject([{ username: 'mia' }]);
  // Approval by the parent does not bind mia: she takes herself off the game without asking.
  await mia('POST /social/tags/remove', { kind: 'game', id });
  expect(await helpers()).toEqual([]);
});

// From 30 December to 2 January is 3 days, across the end of the year. 2026 has no 29 February, so
// on the 28th that birthday is 1 day away, on 1 March. A birthday that was yesterday is nearly a
// year off and in neither list, which `null` stands for.
test.each([
  // [today, born, in days]
  ['12-30', { month: 1, day: 2 }, 3],
  ['02-28', { month: 2, day: 29 }, 1],
  ['03-10', { month: 3, day: 10 }, 0],
  ['03-11', { month: 3, day: 10 }, null],
])('on %s a birthday of %j comes in %j days', async (today, born, days) => {
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  await befriend(ann, tom);
  await tom('POST /social/birthday', { ...born, show: 'friends' });
  const { j } = await ann(`GET /social/birthdays?d=${today}&y=2026`);
  // Both lists are joined, so a birthday that showed up in both would fail the comparison.
  const found = [...j.today, ...j.soon].map(({ in_days }) => in_days);
  expect(found).toEqual(days === null ? [] : [days]);
  await tom('POST /social/birthday', { ...born, show: 'off' });
  expect((await ann(`GET /social/birthdays?d=${today}&y=2026`)).j).toMatchObject({
    today: [],
    soon: [],
  });
});

test('a game published a year ago is a memory on the same day where its maker lives', async () => {
  const ann = await teen(server, 'ann');
  // Set before publishing, because the age of the game is counted from the server's clock at that
  // moment.
  clock.time = Date.parse('2025-03-10T03:00:00Z');
  await publishPack(ann);
  // `tz` is in minutes and positive to the west of UTC. The game came out at 03:00 UTC on 10
  // March; minus 300 minutes that is 22:00 on 9 March, so there the memory belongs to the 9th.
  const memories = async (day: string, tz: number) =>
    (await ann(`GET /social/memories?d=${day}&y=2026&tz=${tz}`)).j.games;
  expect(await memories('03-10', 0)).toMatchObject([{ title: 'Lava Run', years_ago: 1 }]);
  // Five hours west it was still the evening before.
  expect(await memories('03-10', 300)).toEqual([]);
  expect(await memories('03-09', 300)).toHaveLength(1);
});

test('a report keeps what it is about, for whoever runs the server', async () => {
  const [ann, eve] = [await teen(server, 'ann'), await teen(server, 'eve')];
  await eve('PUT /social/profile', { display_name: 'Mean Eve', bio: '', avatar: {} });
  const report = { username: 'eve', kind: 'profile', reason: 'mean', note: '<b>help</b>' };
  // No kind of thing, though every record has one of that name.
  expect((await ann('POST /social/report', { ...report, kind: 'constructor' })).status).toBe(404);
  expect((await ann('POST /social/report', { ...report, block: true })).j.text).toContain(
    'grown-up',
  );
  // Eve renames herself after the report. The report page has to show the old name, so it needs a
  // copy from the time of reporting and cannot look the profile up later.
  await eve('PUT /social/profile', { display_name: 'Nice Eve', bio: '', avatar: {} });
  // This address starts with http, so `page` leaves it as it is; just https links are turned to
  // the local server.
  const address = server.logged.at(-1)!.match(/http:\S+/)![0];
  const shown = await page(address);
  expect(shown).toContain('Mean Eve');
  // The note comes from a user and has to be shown as text, not run as markup.
  expect(shown).not.toContain('<b>help');
  // The report came with `block`, which also shuts eve out of ann's profile.
  expect((await eve('GET /social/profile/ann')).status).toBe(404);
});

test("friends build on each other's games, where a parent allows it", async () => {
  // Mia is given the switch for friends alone, so being ann's friend is not yet enough to build on
  // her games.
  const mia = await openKid(server, 'mia', ['friends_ok']);
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  for (const friend of [mia, tom]) await befriend(friend, ann);
  const { id } = await publishPack(ann);
  const source = { game_id: 'pc1', name: 'Lava Run', engine: 'godot', files: { 'a.gd': '' } };
  // Without the source there would be nothing to build on, so it is stored under the id of the
  // published game.
  await ann(`POST /remix/src/${id}`, source);
  const may = async (who: Person) => (await who(`GET /remix/check?ids=${id}`)).j.games[id].ok;
  expect([await may(tom), await may(mia)]).toEqual([true, false]);
  await (await publisher(server, 'mia_parent'))('POST /parent/kids/mia/switches', {
    remix_ok: true,
  });
  // The two answers change places: tom loses the right with the friendship, and mia has gained it
  // through her parent's switch.
  await ann('POST /social/friends/remove', { username: 'tom' });
  expect([await may(tom), await may(mia)]).toEqual([false, true]);
});

test('a paid server keeps its account until it is switched off', async () => {
  const ann = await grownUp(server, 'ann');
  const { id } = await publishPack(ann);
  const plan = (which: string) => ann('POST /mp/plan', { gameId: id, plan: which, maxPlayers: 4 });
  const { url } = (await plan('paid')).j;
  await fetch(url, { method: 'POST' });
  const blockers = async () => (await ann('GET /social/account/delete-check')).j.blockers;
  expect(await blockers()).toMatchObject([{ text: expect.stringContaining('Lava Run') }]);
  // Both fields are right, so the 409 can only be about the server that is still paid for.
  const gone = { password: 'a long secret', confirm: 'DELETE' };
  expect((await ann('POST /social/account/delete', gone)).status).toBe(409);
  await plan('free');
  expect(await blockers()).toEqual([]);
});

test('who registers after a deleted owner has none of their rights', async () => {
  // Needs a server of its own, because the owner is named when it starts. It also has to be closed
  // here by hand.
  const own = await localServer({ owner: 'boss' });
  const boss = await teen(own, 'boss');
  // The owner's rights are looked at after a restart, when the account already exists.
  await own.restart();
  expect((await boss('GET /admin/promo')).status).toBe(200);
  await boss('POST /social/account/delete', { password: 'a long secret', confirm: 'DELETE' });
  // Eve is the next to register. If the server gave her anything that still pointed to the deleted
  // account, such as its number, she would get in here.
  expect((await (await teen(own, 'eve'))('GET /admin/promo')).status).toBe(403);
  await own.close();
});

test('an account takes its data along, and is gone with all of it', async () => {
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  await befriend(ann, tom);
  const { id } = await publishPack(ann);
  // These are saved to the account but not published; the game from `publishPack` is published.
  for (const [saved, name] of [
    ['pc-1', 'Lava Castle'],
    ['pc-2', 'Cat Race'],
  ]) {
    await ann(`PUT /sync/games/${saved}`, { engine: 'godot', name, files: {} });
  }
  // Links the published game to the saved 'pc-1'. In the export the two therefore make one entry,
  // with the title of the one and the name of the other, and 'pc-2' stands alone.
  await ann(`POST /remix/src/${id}`, { game_id: 'pc-1', name: 'Lava Castle', files: {} });
  // Whoever deletes an account is told that its groups are closed, so nobody becomes their owner.
  const groupOf = async (who: Person, other: Person): Promise<string> => {
    const made = await who('POST /social/groups', { name: 'Castles', privacy: 'invite' });
    const group = `/social/groups/${made.j.group.id}`;
    await who(`POST ${group}/invite`, { username: other.username });
    await other(`POST ${group}/accept`, {});
    return group;
  };
  // One group for each owner, with the other as a member, so that the deletion is seen from both
  // sides: ann's group closes, and tom's goes on without her.
  const [annsGroup, tomsGroup] = [await groupOf(ann, tom), await groupOf(tom, ann)];
  const data = (await ann('GET /social/account/export')).j;
  expect(data).toMatchObject({
    posts: [],
    photos: [],
    friends: [{ username: 'tom' }],
    // Published or only saved to the account, each of them once.
    games: [
      { id, title: 'Lava Run', name: 'Lava Castle' },
      { id: 'pc-2', name: 'Cat Race' },
    ],
  });
  // Parents read it, and a child has nothing to do with that.
  expect(JSON.stringify(data)).not.toContain('dating');
  const remove = (password: string, confirm: string) =>
    ann('POST /social/account/delete', { password, confirm });
  // Password and confirmation are checked separately, and after both refusals the account is still
  // there to be deleted below.
  expect((await remove('a wrong one', 'DELETE')).status).toBe(403);
  expect((await remove('a long secret', 'DELET')).status).toBe(400);
  // Pressed twice.
  const both = [remove('a long secret', ' delete '), remove('a long secret', ' delete ')];
  // The two requests race. The one that comes too late may be refused in any way but must not end
  // in a server error. The 401 after it proves that one of them worked, so blanks and small
  // letters in the confirmation do no harm.
  expect((await Promise.all(both)).map(({ status }) => status)).not.toContain(500);
  expect((await ann('GET /social/me')).status).toBe(401);
  expect((await tom('GET /social/friends')).j.friends).toEqual([]);
  expect((await tom(`GET ${annsGroup}`)).status).toBe(404);
  expect((await tom(`GET ${tomsGroup}`)).j.members).toHaveLength(1);
  expect((await fetch(`${server.url()}/play/${id}`)).status).toBe(404);
  // Whoever comes next has nothing of the old one.
  expect((await (await teen(server, 'eve'))('GET /social/friends')).j.friends).toEqual([]);
});

test('a game is found behind a hundred newer ones that the viewer may not see', async () => {
  const [tom, eve] = [await teen(server, 'tom'), await teen(server, 'eve')];
  const mia = await openKid(server, 'mia');
  const { id } = await publishPack(tom);
  // Eve is no friend of this kid and may not see the games. With 101 of them newer than tom's, a
  // search that took the newest hundred and then dropped the hidden ones would come back empty.
  for (let number = 0; number < 101; number++) await publishPack(mia);
  const { games } = (await eve('POST /social/find', { q: 'lava' })).j;
  expect(games.map((game: { id: string }) => game.id)).toEqual([id]);
});
