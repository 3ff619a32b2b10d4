/*
 * Plays the group routes of one locally started server as five people, each a function that takes
 * a route and a body and gives back `status` and the parsed body `j`. Before each test a new open
 * group is made and its id put in `group`; `at` writes that id into a route, so a test that makes
 * a different group assigns `group` first. The people, their friendships and their blocks outlive
 * a test. That is why a test that blocks somebody also unblocks them, and why groups left by
 * earlier tests are told apart by id, not by name.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { type LocalServer, localServer } from './local-server';
import { befriend, openKid, type Person, teen } from './people';
import { publishPack } from './publish-pack';

/** ann owns the group, ben is a mod, cat a member; dan and eve are not in it. All are friends of ann. */
let server: LocalServer;
/**
 * Undefined until `beforeAll` has run, hence the `!` wherever one of them is used.
 */
let [ann, ben, cat, dan, eve]: Person[] = [];
let group: number;
/**
 * Reads `group` at the moment of the call, so a route kept in a constant goes on pointing at the
 * group of that moment. Just the first GROUP is replaced, and the lower-case `groups` in the path
 * is left as it is: with id 7, `/social/groups/GROUP/join` becomes `/social/groups/7/join`.
 */
const at = (route: string) => route.replace('GROUP', String(group));

beforeAll(async () => {
  server = await localServer();
  // The accounts are made side by side, but the results keep the order of the names, which the
  // destructuring relies on.
  [ann, ben, cat, dan, eve] = await Promise.all(
    ['ann', 'ben', 'cat', 'dan', 'eve'].map((name) => teen(server, name)),
  );
  // Ann is one side of each friendship. Ben and cat are not made friends of each other, so what
  // the tests show between those two does not rest on a friendship.
  for (const other of [ben!, cat!, dan!, eve!]) await befriend(ann!, other);
});
afterAll(() => server.close());

beforeEach(async () => {
  group = await makeGroup({ name: 'Pet Builders', privacy: 'open' });
  // Joining comes before the role, so that ben is already a member when he is made a mod.
  for (const who of [ben!, cat!]) await who(at('POST /social/groups/GROUP/join'), {});
  await ann!(at('POST /social/groups/GROUP/role'), { username: 'ben', role: 'mod' });
});

/**
 * Ann sends the request, which makes her the owner. The id is just returned: a caller has to store
 * it in `group` before `at` and `detail` speak of the new group.
 */
async function makeGroup(made: object): Promise<number> {
  return (await ann!('POST /social/groups', made)).j.group.id;
}
/**
 * Gives the body whatever the status was. A refused request may have no `group` in it, which is
 * why `role` uses `?.`; an undefined role therefore means either no membership or no access.
 */
const detail = async (who: Person) => (await who(at('GET /social/groups/GROUP'))).j;
const role = async (who: Person) => (await detail(who)).group?.role;

test('who may send away whom', async () => {
  const kick = async (who: Person, username: string) =>
    (await who(at('POST /social/groups/GROUP/kick'), { username })).status;
  // The order counts, since a successful kick changes who is left. First come the three refusals:
  // a member against a mod, a mod against the owner, a mod against himself. Then the mod sends
  // away the member, and the owner the mod.
  expect(await kick(cat!, 'ben')).toBe(403);
  expect(await kick(ben!, 'ann')).toBe(403);
  expect(await kick(ben!, 'ben')).toBe(403);
  expect(await kick(ben!, 'cat')).toBe(200);
  expect(await kick(ann!, 'ben')).toBe(200);
  // Ben and cat are both out by now. The former mod gets 404, not the 403 that a member without
  // the right gets elsewhere.
  const byMod = await ben!(at('POST /social/groups/GROUP/role'), { username: 'cat', role: 'mod' });
  expect(byMod.status).toBe(404);
  expect((await detail(ann!)).members.map((one: { username: string }) => one.username)).toEqual([
    'ann',
  ]);
});

test('who is banned stays out until a mod says otherwise', async () => {
  await ben!(at('POST /social/groups/GROUP/ban'), { username: 'cat' });
  // The group is open, so without the ban this join would succeed. The link below is the second
  // way in and has to be shut as well.
  expect((await cat!(at('POST /social/groups/GROUP/join'), {})).status).toBe(403);
  const { code } = (await linkOf(ann!)) ?? {};
  expect((await cat!(`POST /social/group-link/${code}/join`, {})).status).toBe(403);
  expect((await detail(ben!)).bans).toEqual([{ username: 'cat', display_name: 'cat' }]);
  // Lifting the ban does not bring cat back in; she still has to join by herself.
  await ben!(at('POST /social/groups/GROUP/unban'), { username: 'cat' });
  expect((await cat!(at('POST /social/groups/GROUP/join'), {})).status).toBe(200);
});

/**
 * Asks for a link and then takes it from the group's detail, not from the answer to the POST. An
 * empty body asks for a link, `new: true` replaces the code and `on: false` takes the link away.
 * Throws when `who` gets no `group` back.
 */
async function linkOf(who: Person) {
  await who(at('POST /social/groups/GROUP/link'), {});
  return (await detail(who)).group.link;
}

test('a muted member reads and reacts, and writes nowhere, not even after coming back', async () => {
  // Made before the mute, because the edit, the comment and the reply further down need a post and
  // a message that already exist.
  const post = (await cat!('POST /social/posts', { text: 'My pet', group_id: group })).j.post.id;
  const { message } = (await cat!(at('POST /social/groups/GROUP/messages'), { text: 'Hi' })).j;
  await ben!(at('POST /social/groups/GROUP/mute'), { username: 'cat', for: '1h' });
  // Leaving and joining again must not shed the mute, so all that follows is checked on the
  // renewed membership.
  await cat!(at('POST /social/groups/GROUP/leave'));
  await cat!(at('POST /social/groups/GROUP/join'), {});

  // A time in milliseconds, comparable with `Date.now()`: right after a mute of `1h` it lies about
  // 3,600,000 ahead.
  expect((await detail(cat!)).group.muted_until).toBeGreaterThan(Date.now());
  const chat = (await cat!(at('GET /social/groups/GROUP/messages'))).j;
  expect(chat).toMatchObject({ can_send: false, messages: [{ text: 'Hi' }] });
  // One try for each way of writing: a message, a reply, a new post, an edit of an old post and a
  // comment. A 200 in any place would show which way was left open, as the results keep this
  // order.
  const refused = await Promise.all([
    cat!(at('POST /social/groups/GROUP/messages'), { text: 'No' }),
    cat!(at('POST /social/groups/GROUP/messages'), { text: 'No', reply_to: message.id }),
    cat!('POST /social/posts', { text: 'No', group_id: group }),
    cat!(`POST /social/posts/${post}/edit`, { text: 'No' }),
    cat!(`POST /social/posts/${post}/comments`, { text: 'No' }),
  ]);
  expect(refused.map(({ status }) => status)).toEqual([403, 403, 403, 403, 403]);
  const liked = await cat!('POST /social/react', { target: 'post', id: post, kind: 'love' });
  expect(liked.status).toBe(200);
  expect((await cat!(`GET /social/posts/${post}`)).j.post.muted).toBe(true);

  // `off` goes in the same field as a duration and ends the mute early, well before the hour is
  // over.
  await ben!(at('POST /social/groups/GROUP/mute'), { username: 'cat', for: 'off' });
  expect((await cat!(at('POST /social/groups/GROUP/messages'), { text: 'Yes' })).status).toBe(200);
});

test('what a mod takes out of the chat leaves it for everybody', async () => {
  const chat = at('/social/groups/GROUP/messages');
  const { message } = (await cat!(`POST ${chat}`, { text: 'You are no good' })).j;
  // The server's own time, taken after cat's message and before its removal. Used as `since`
  // below, it makes the removal count as news.
  const { now } = (await ann!(`GET ${chat}`)).j;
  const { message: mine } = (await ann!(`POST ${chat}`, { text: 'Be kind' })).j;
  expect((await cat!(`POST ${chat}/${mine.id}/delete`, {})).status).toBe(403);
  expect((await ben!(`POST ${chat}/${message.id}/delete`, {})).status).toBe(200);
  // `after` asks for messages newer than the removed one, so that one cannot turn up in the list
  // itself. Its removal can reach ann just through `updates`, which must hold exactly this one
  // entry; her own later message is not an update.
  const news = (await ann!(`GET ${chat}?after=${message.id}&since=${now}`)).j;
  expect(news.updates).toMatchObject([{ id: message.id, kind: 'removed' }]);
  // Nor does it come back, hidden, for a mod who then blocks its author.
  await ben!('POST /social/friends/block', { username: 'cat' });
  // Cat wrote the message and ben blocks her, so these are the two views in which a trace could
  // remain: the author's own copy, or the `hidden` entry a blocker otherwise gets.
  for (const who of [cat!, ben!]) {
    const { messages } = (await who(`GET ${chat}`)).j;
    expect(messages.map(({ text }: { text: string }) => text)).toEqual(['Be kind']);
  }
  await ben!('POST /social/friends/unblock', { username: 'cat' });
});

test('rules, questions and a mod stand before a new member', async () => {
  await ann!(at('POST /social/groups/GROUP/settings'), {
    rules: ['Be kind'],
    questions: ['Which pet?'],
    member_approval: true,
  });
  // Each try sends the whole body again. The answers follow in a fixed order: agreement to the
  // rules, then answers to the questions, then the word filter, and then the wait for a mod.
  const join = (body: object) => dan!(at('POST /social/groups/GROUP/join'), body);
  expect((await join({})).j.code).toBe('rules_needed');
  expect((await join({ agree_rules: true })).j.code).toBe('answers_needed');
  expect((await join({ agree_rules: true, answers: ['call 555 123 4567'] })).j.code).toBe(
    'filtered',
  );
  expect((await join({ agree_rules: true, answers: ['A cat'] })).j.pending).toBe(true);
  // Dan can read the group and sees that he has asked, yet has no role until somebody approves.
  expect((await detail(dan!)).group).toMatchObject({ requested: true });
  expect(await role(dan!)).toBeUndefined();
  // Neither the one who asks nor a plain member can decide. Dan, from outside, gets 404 on his own
  // request, while cat, who is inside, gets 403.
  expect((await dan!(at('POST /social/groups/GROUP/requests/dan/approve'))).status).toBe(404);
  expect((await cat!(at('GET /social/groups/GROUP/requests'))).status).toBe(403);

  expect((await detail(ben!)).group.requests).toBe(1);
  const asked = (await ben!(at('GET /social/groups/GROUP/requests'))).j;
  expect(asked).toMatchObject({
    questions: ['Which pet?'],
    requests: [{ username: 'dan', answers: ['A cat'] }],
  });
  await ben!(at('POST /social/groups/GROUP/requests/dan/approve'));
  expect(await role(dan!)).toBe('member');

  // Whom a mod invites, a mod has said yes to.
  await ann!(at('POST /social/groups/GROUP/invite'), { username: 'eve' });
  const accepted = { agree_rules: true, answers: ['None'] };
  // Eve sends agreement and answers just as dan did, but `member_approval` does not hold her up,
  // since the owner's invite already counts as the approval.
  const { j } = await eve!(at('POST /social/groups/GROUP/accept'), accepted);
  expect(j.pending).toBe(false);
});

test('a post waits for a mod, also when its words change later', async () => {
  await ann!(at('POST /social/groups/GROUP/settings'), { post_approval: true });
  const { post, pending } = (await cat!('POST /social/posts', { text: 'Pets', group_id: group })).j;
  expect(pending).toBe(true);
  const like = { target: 'post', id: post.id, kind: 'love' };
  // A waiting post takes no reactions, not even from its author, and the refusal names the mod it
  // is waiting for.
  expect((await cat!('POST /social/react', like)).j.error).toContain('A mod');
  const shown = async (who: Person) =>
    (await who(`GET /social/feed?group=${group}`)).j.posts.map((one: { text: string }) => one.text);
  // Dan joins as a plain reader, neither author nor mod: what his feed shows is what the group
  // shows.
  await dan!(at('POST /social/groups/GROUP/join'), {});
  expect(await shown(dan!)).toEqual([]);
  expect((await cat!(at(`POST /social/groups/GROUP/pending/${post.id}/approve`))).status).toBe(403);
  expect((await detail(ben!)).group.pending_posts).toBe(1);
  // A function, because it is called once in each pass of the loop, where it must fail with 404,
  // and once afterwards, where it must work.
  const approve = () => ben!(at(`POST /social/groups/GROUP/pending/${post.id}/approve`));
  // For a mod who has blocked the author, or whom the author has blocked, it is not there.
  for (const [blocker, other] of [
    [ben!, cat!],
    [cat!, ben!],
  ] as const) {
    // Ben blocks cat in the first pass, cat blocks ben in the second. Each pass ends by lifting
    // its block; otherwise the second would prove nothing about its own direction and the approval
    // after the loop would fail.
    await blocker('POST /social/friends/block', { username: other.username });
    expect((await ben!(at('GET /social/groups/GROUP/pending'))).j.posts).toEqual([]);
    // The count has to agree with the empty list: a 1 beside no posts would tell ben that
    // something is being kept from him.
    expect([(await detail(ben!)).group.pending_posts, (await approve()).status]).toEqual([0, 404]);
    await blocker('POST /social/friends/unblock', { username: other.username });
  }
  await approve();
  expect(await shown(dan!)).toEqual(['Pets']);
  const pin = { post_id: post.id, on: true };
  expect((await cat!(at('POST /social/groups/GROUP/pin'), pin)).status).toBe(403);
  await ben!(at('POST /social/groups/GROUP/pin'), pin);
  const { pinned } = (await dan!(`GET /social/feed?group=${group}`)).j;
  expect(pinned).toMatchObject([{ text: 'Pets', pinned: true }]);
  // The edit of an approved post sends it back to waiting, so it leaves dan's feed, although it
  // was approved and pinned a moment ago.
  await cat!(`POST /social/posts/${post.id}/edit`, { text: 'Something else' });
  expect(await shown(dan!)).toEqual([]);
  await ben!(at(`POST /social/groups/GROUP/pending/${post.id}/decline`));
  // Declining removes the post for its author too, not just for the group.
  expect((await cat!(`GET /social/posts/${post.id}`)).status).toBe(404);
});

// Spaces and capitals do not count in a search. "Pet Builders" reads as "petbuilders", in which
// "tbuild" is found across the gap between the two words.
test.each([
  ['PetBuilders', true],
  ['tbuild', true],
  ['dragons', false],
])('the search for "%s" finds "Pet Builders": %s', async (typed, isFound) => {
  const { groups } = (await dan!(`GET /social/groups/find?q=${typed}`)).j;
  // Compared by id, because the groups of earlier tests carry the same name and are still on the
  // server.
  expect(groups.some(({ id }: { id: number }) => id === group)).toBe(isFound);
});

test('a link opens an invite-only group until it is replaced or a kid comes', async () => {
  // Takes the place of the open group from `beforeEach`. Ben and cat are not in this one, hence
  // `members: 1` below.
  group = await makeGroup({ name: 'Secret pets', privacy: 'invite' });
  // 404 and not 403, so that an outsider does not learn that the group exists.
  expect((await dan!(at('POST /social/groups/GROUP/join'), {})).status).toBe(404);
  const { code, url } = await linkOf(ann!);
  expect(url).toMatch(new RegExp(`glink=${code}$`));
  // Looking at a link shows the name and size of the group without joining it.
  expect((await dan!(`GET /social/group-link/${code}`)).j).toMatchObject({
    joined: false,
    can_join: true,
    group: { name: 'Secret pets', members: 1 },
  });
  // Friends can send it to each other.
  expect((await ann!('POST /social/messages/dan', { text: `Join us: ${url}` })).status).toBe(200);
  await ann!(at('POST /social/groups/GROUP/link'), { new: true });
  // A replaced code is dead at once, also for somebody who looked at it earlier.
  expect((await dan!(`POST /social/group-link/${code}/join`, {})).status).toBe(404);

  const leo = await openKid(server, 'leo');
  await befriend(ann!, leo);
  // Sent twice: refused while the link is on, since a link would let strangers in beside a kid,
  // and accepted once the link is off.
  const invite = () => ann!(at('POST /social/groups/GROUP/invite'), { username: 'leo' });
  expect((await invite()).status).toBe(403);
  await ann!(at('POST /social/groups/GROUP/link'), { on: false });
  expect((await invite()).j.status).toBe('invited');
  expect((await leo('GET /social/poll')).j.group_invites).toBe(1);
  expect((await leo('GET /social/groups')).j.invites).toMatchObject([{ by: 'ann' }]);
  // An invite is a friend's: it ends with the friendship.
  await ann!('POST /social/friends/remove', { username: 'leo' });
  expect((await leo(at('POST /social/groups/GROUP/accept'), {})).status).toBe(403);
  // The same invite counts again once they are friends again; no second one is sent before leo
  // gets in below.
  await befriend(ann!, leo);
  // Opened since the invite, it is no place for a kid any more.
  const made = { name: 'Secret pets', about: '' };
  await ann!(at('POST /social/groups/GROUP/update'), { ...made, privacy: 'open' });
  const late = await leo(at('POST /social/groups/GROUP/accept'), {});
  expect([late.status, late.j.error]).toEqual([403, expect.stringContaining('13 and older')]);
  // Back to invite-only, the invite still works, so the refused tries above did not use it up.
  await ann!(at('POST /social/groups/GROUP/update'), { ...made, privacy: 'invite' });
  expect((await leo(at('POST /social/groups/GROUP/accept'), {})).status).toBe(200);
  // With a kid inside, even the owner can make no link, and the note says why.
  expect((await detail(ann!)).group.link).toMatchObject({
    can_make: false,
    note: expect.stringContaining('under 13'),
  });
});

test('a kid chooses who joins its group, also among the friends of its friends', async () => {
  const mia = await openKid(server, 'mia');
  await befriend(mia, ben!);
  // Sent by mia herself, as `makeGroup` would make ann the owner.
  group = (await mia('POST /social/groups', { name: 'Dragons', privacy: 'invite' })).j.group.id;
  await mia(at('POST /social/groups/GROUP/invite'), { username: 'ben' });
  expect((await ben!(at('POST /social/groups/GROUP/accept'), {})).j.pending).toBe(false);
  await ben!(at('POST /social/groups/GROUP/invite'), { username: 'ann' });
  // Nobody turned on `member_approval` here. Ben got in at once because the owner invited him;
  // ann, invited by ben, a mere member, has to wait and cannot read the chat until then.
  expect((await ann!(at('POST /social/groups/GROUP/accept'), {})).j.pending).toBe(true);
  expect((await ann!(at('GET /social/groups/GROUP/messages'))).status).toBe(404);
});

test('for whom the owner has blocked the group is not there', async () => {
  await ann!('POST /social/friends/block', { username: 'eve' });
  const { code } = (await linkOf(ann!)) ?? {};
  // The group's own address and its link are both closed to eve, for reading and for joining. `at`
  // fills in the first path and leaves the second as it is, since that has no GROUP in it.
  for (const path of ['groups/GROUP', `group-link/${code}`]) {
    expect((await eve!(at(`GET /social/${path}`))).status).toBe(404);
    expect((await eve!(at(`POST /social/${path}/join`), {})).status).toBe(404);
  }
  const { groups } = (await eve!('GET /social/groups/find')).j;
  expect(groups.some(({ id }: { id: number }) => id === group)).toBe(false);
  await ann!('POST /social/friends/unblock', { username: 'eve' });
});

test('nothing in a group tells a member that somebody there has blocked them', async () => {
  const messages = at('/social/groups/GROUP/messages');
  const { message } = (await ben!(`POST ${messages}`, { text: 'Hi from Ben' })).j;
  const root = (await ann!(`POST ${messages}`, { text: 'Who is there?' })).j.message.id;
  // What cat sees before the block; its `now` is the starting point for the news she asks for
  // afterwards.
  const before = (await cat!(`GET ${messages}`)).j;
  const { id } = (await ann!('POST /social/posts', { text: 'Pets', group_id: group })).j.post;
  await ben!(`POST /social/posts/${id}/comments`, { text: 'Cute' });
  const [comment] = (await ann!(`GET /social/posts/${id}`)).j.post.comments;
  // Ann's answer hangs under ben's comment. When that comment disappears for cat, the answer has
  // to go with it, or it would point at a gap.
  await ann!(`POST /social/posts/${id}/comments`, { text: 'Thanks', parent_id: comment.id });
  await ben!('POST /social/friends/block', { username: 'cat' });
  await ben!(`POST ${messages}`, { text: 'Me', reply_to: root });
  const news = (await cat!(`GET ${messages}?after=${root}&since=${before.now}`)).j;
  // Turned into one text, so that a trace is found however deep it sits in the answers. The
  // pattern looks for the placeholder `hidden`, ben's username, the text of his reply, and a count
  // of 1, which his single reply to `root` would give.
  const seen = JSON.stringify([
    news,
    (await cat!(`GET ${messages}`)).j,
    (await detail(cat!)).members,
  ]);
  expect(seen).not.toMatch(/hidden|"ben"|:"Me"|"count":1/);
  expect((await cat!(`GET /social/posts/${id}`)).j.post).toMatchObject({
    comments: [],
    comments_hidden: false,
    comment_count: 0,
  });
  // Three are in the group, ann, ben and cat. Cat is told two, in line with the member list she
  // gets.
  expect((await detail(cat!)).group.members).toBe(2);
  // Who has blocked somebody knows it.
  await cat!(`POST ${messages}`, { text: 'Hello?' });
  expect((await ben!(`GET ${messages}`)).j.messages.at(-1)).toMatchObject({ kind: 'hidden' });
  // Proves that cat did see ben's message before the block; without it, the checks above could
  // pass because nothing was there.
  expect(before.messages.some(({ id }: { id: number }) => id === message.id)).toBe(true);
  await ben!('POST /social/friends/unblock', { username: 'cat' });
});

test('a group goes on without its owner, and everything of it ends with the group', async () => {
  const game = await publishPack(cat!);
  await cat!(at('POST /social/groups/GROUP/games/add'), { game_id: game.id });
  // Ben did not add the game, but as a mod he may remove it.
  expect((await detail(ben!)).games).toMatchObject([{ added_by: 'cat', can_remove: true }]);
  const { post } = (await cat!('POST /social/posts', { text: 'My pet', group_id: group })).j;
  await cat!(at('POST /social/groups/GROUP/messages'), { text: 'Hi' });
  expect((await ben!('GET /social/poll')).j.group_unread).toBeGreaterThan(0);

  await ann!(at('POST /social/groups/GROUP/leave'));
  // Ben is the one mod when ann leaves, and the group passes to him and not to cat, who stays a
  // member without the right to delete.
  expect(await role(ben!)).toBe('owner');
  expect((await cat!(at('POST /social/groups/GROUP/delete'))).status).toBe(403);
  await ben!(at('POST /social/groups/GROUP/delete'));
  expect((await cat!(at('GET /social/groups/GROUP'))).status).toBe(404);
  expect((await cat!(`GET /social/posts/${post.id}`)).status).toBe(404);
  expect((await ben!('GET /social/groups')).j.groups).not.toContainEqual(
    expect.objectContaining({ id: group }),
  );
});
