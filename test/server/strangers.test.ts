/*
 * Plays several users against a running test server and checks what one of them may learn about,
 * send to or pass on from another, above all when one is a child and the other no friend of hers.
 * A user is a function that takes a request line with an optional body and resolves to the
 * answer's status and JSON. Steps are awaited one by one because the order of friendships,
 * refusals, blocks and renames decides the outcome. The tests register the same few user names
 * again, so each needs a server without the users of the one before.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import {
  alertsOf,
  befriend,
  codeOf,
  grownUp,
  onPhone,
  openKid,
  type Person,
  parentOf,
  rename,
  teen,
} from './people';
import { publisher, publishPack } from './publish-pack';
import { useServer } from './use-server';

/** What somebody who means no good could try past the page. */
const { server, clock } = useServer();

// Ann is the only bridge here: she is a friend of both mia and tom, who are not friends with each
// other. Whatever tom names, himself included, can reach mia only through what ann passes on.
test('no name that a stranger gives himself reaches a child', async () => {
  const mia = await openKid(server, 'mia');
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  await befriend(mia, ann);
  await befriend(ann, tom);
  const named = { name: 'Meet at the old park', usernames: ['ann'] };
  const { id } = (await tom('POST /social/chat', named)).j;
  await ann(`POST /social/chat/${id}/add`, { username: 'mia' });
  await rename(tom, 'Come to the old park');
  const zoe = await teen(server, 'zoe');
  await befriend(tom, zoe);
  // Zoe is a friend of tom, who adds her, and is refused all the same now that mia is in the chat.
  expect((await tom(`POST /social/chat/${id}/add`, { username: 'zoe' })).status).toBe(403);
  const chat = (await mia(`GET /social/chat/${id}`)).j;
  expect(chat.problem).toBe('kid_friends');
  // Searches the whole answer as text, because the words sit in two places, the chat's name and
  // tom's own new name, and could turn up in any field.
  expect(JSON.stringify(chat)).not.toContain('old park');
  const seen = (await tom(`GET /social/chat/${id}`)).j.members;
  // The three entries are tom, ann and mia. A fourth would mean that zoe's refused add had taken
  // effect after all.
  expect(seen.map(({ read_id }: { read_id: number }) => read_id)).toEqual([0, 0, 0]);

  // Her no holds, for her link and for her group.
  const code = await codeOf(mia);
  // Uses the code read once above, so the second knock tries the very link that was in force
  // before mia declined.
  const knock = () => tom('POST /social/invite/accept', { code });
  await knock();
  expect(await alertsOf(mia)).toContain('tom wants to be your friend');
  await mia('POST /social/friends/decline', { username: 'tom' });
  expect((await knock()).status).toBe(404);
  expect(await alertsOf(mia)).not.toContain('tom wants to be your friend');

  const den = (await mia('POST /social/groups', { name: 'Den', privacy: 'invite' })).j.group.id;
  await mia(`POST /social/groups/${den}/invite`, { username: 'ann' });
  await ann(`POST /social/groups/${den}/accept`, {});
  // Set only after ann has joined, so she gets in without an answer, while whoever accepts later
  // meets the question and the approval.
  await mia(`POST /social/groups/${den}/settings`, { questions: ['Why?'], member_approval: true });
  const answers = ['Come to the old park'];
  await ann(`POST /social/groups/${den}/invite`, { username: 'tom' });
  // Tom is turned away outright because mia has declined him before. Zoe, whom she has not, gets
  // as far as pending with the same answer below.
  expect((await tom(`POST /social/groups/${den}/accept`, { answers })).status).toBe(403);
  await befriend(zoe, ann);
  await rename(zoe, 'Come to the old park');
  await ann(`POST /social/groups/${den}/invite`, { username: 'zoe' });
  expect((await zoe(`POST /social/groups/${den}/accept`, { answers })).j.pending).toBe(true);
  expect(await alertsOf(mia)).toContain('zoe asks to join “Den”');
  const { requests } = (await mia(`GET /social/groups/${den}/requests`)).j;
  // Zoe sent one answer, yet mia is given an empty list. Arrays in toMatchObject must agree in
  // length, so an answer that came through would fail here.
  expect(requests).toMatchObject([{ username: 'zoe', answers: [] }]);
  await mia(`POST /social/groups/${den}/requests/zoe/decline`, {});
  expect((await zoe(`POST /social/groups/${den}/accept`, { answers })).status).toBe(403);
  // That was no no to her friendship.
  const asked = await zoe('POST /social/invite/accept', { code: await codeOf(mia) });
  expect(asked.j.friend).toBe('requested');

  // An invite to his group ends when he gives it other words.
  const lair = (await tom('POST /social/groups', { name: 'Lair', privacy: 'invite' })).j.group.id;
  await tom(`POST /social/groups/${lair}/invite`, { username: 'ann' });
  await ann(`POST /social/groups/${lair}/accept`, {});
  // Reads the list anew on each call, so that the same check can run before and after the group is
  // renamed.
  const invited = async () =>
    (await mia('GET /social/groups')).j.invites.map(({ name }: { name: string }) => name);
  await ann(`POST /social/groups/${lair}/invite`, { username: 'mia' });
  expect(await invited()).toEqual(['Lair']);
  await tom(`POST /social/groups/${lair}/update`, { name: 'The old park', privacy: 'invite' });
  // The invite is gone altogether, not shown under the new name, although it was ann, a friend,
  // who sent it.
  expect(await invited()).toEqual([]);

  // In a group where both are.
  const club = (await ann('POST /social/groups', { name: 'Club', privacy: 'invite' })).j.group.id;
  // Both have to be members before the event is planned, since the group is all that connects mia
  // with tom.
  for (const who of [mia, tom]) {
    await ann(`POST /social/groups/${club}/invite`, { username: who.username });
    await who(`POST /social/groups/${club}/accept`, {});
  }
  // Puts the event ahead of the test clock: at 1,000,000 it would start at 1,060,000 and end at
  // 1,060,001.
  const starts_at = clock.time + 60_000;
  const races = { title: 'Races', group_id: club, starts_at, ends_at: starts_at + 1 };
  await tom('POST /social/events', races);
  // Membership lets the event through to her, but the alert calls him by his user name, not by the
  // name he took above.
  expect(await alertsOf(mia)).toContain('tom planned “Races”');
});

// An undefined result means that the answer carries no friend field, so tom gets neither a request
// nor a friendship. Only where mia has asked him herself after her no does following the link make
// them friends at once.
test.each([
  // [what mia did before, what comes of it when tom follows her newest invite link]
  ['takes her own request back', ['request', 'remove'], 'requested'],
  ['makes up with somebody she blocked', ['accept', 'block', 'unblock'], 'requested'],
  ['says no, and asks him later', ['decline', 'request'], 'friends'],
  ['says no', ['decline'], undefined],
  ['ends the friendship', ['accept', 'remove'], undefined],
])('when a child %s, her link makes of a stranger: %j, %s', async (_name, did, friend) => {
  const [mia, tom] = [await openKid(server, 'mia'), await teen(server, 'tom')];
  // Fetches the code inside the function, so that the second call uses the link mia has after her
  // acts and not one that they have ended.
  const follow = async () =>
    (await tom('POST /social/invite/accept', { code: await codeOf(mia) })).j;
  // Mia can accept or decline only what tom has asked for, so he follows her link first, except in
  // the row where she begins with a request of her own.
  if (did[0] !== 'request') await follow();
  for (const act of did) await mia(`POST /social/friends/${act}`, { username: 'tom' });
  expect((await follow()).friend).toBe(friend);
});

test("a child's no ends her links for a stranger's other names, and nobody knocks twice", async () => {
  const mia = await openKid(server, 'mia');
  const [tom, zoe] = [await teen(server, 'tom'), await teen(server, 'zoe')];
  // One code serves both tom and zoe, which is what lets a no to tom be tested on zoe.
  const code = await codeOf(mia);
  const follow = async (who: Person) => (await who('POST /social/invite/accept', { code })).status;
  const knocks = async () => (await alertsOf(mia)).filter((text) => text.includes('wants to be'));
  await follow(tom);
  await tom('POST /social/friends/remove', { username: 'mia' });
  expect(await follow(tom)).toBe(200);
  // Tom has asked, withdrawn and asked again. The empty list shows that the first alert went with
  // his withdrawal and that the second request raised none, though it does wait among the incoming
  // ones below.
  expect(await knocks()).toEqual([]);
  expect((await mia('GET /social/friends')).j.incoming).toMatchObject([{ username: 'tom' }]);
  await mia('POST /social/friends/decline', { username: 'tom' });
  // Zoe has never used this link or been refused. It is dead for her because mia declined tom, who
  // came by it.
  expect(await follow(zoe)).toBe(404);
  // Another child comes back by its user name anyway.
  const [kim, fresh] = [await openKid(server, 'kim'), await codeOf(mia)];
  await kim('POST /social/friends/request', { username: 'mia' });
  await mia('POST /social/friends/decline', { username: 'kim' });
  // Kim asked by user name and not by link, so declining her leaves the current link as it was.
  expect(await codeOf(mia)).toBe(fresh);
});

// A name lasts for mia only while the one who gave it is still in the chat: tom's is blank once he
// has left, whether that was before or after she came.
test.each([
  // [who names the chat and when they leave, what it is called for mia in the end]
  ['tom', 'before she comes', ''],
  ['tom', 'after she came', ''],
  ['ann', 'never', 'Lava crew'],
])(
  'a chat that %s has named, who leaves %s, is called "%s" for mia',
  async (namer, leaves, name) => {
    const mia = await openKid(server, 'mia');
    const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
    await befriend(mia, ann);
    await befriend(ann, tom);
    // Starts without a name, so that the rename below is the only source of what mia reads.
    const { id } = (await ann('POST /social/chat', { name: '', usernames: ['tom'] })).j;
    // Called at both moments, but acts only at the one its row names. With 'never' neither call
    // does anything.
    const leave = async (when: string) =>
      when === leaves && (await tom(`POST /social/chat/${id}/leave`));
    await (namer === 'tom' ? tom : ann)(`POST /social/chat/${id}/rename`, { name: 'Lava crew' });
    await leave('before she comes');
    // Tom stays in this row, so he has to be mia's friend, or the chat would hold a stranger and
    // can_send could not be expected to be true.
    if (leaves === 'never') await befriend(mia, tom);
    await ann(`POST /social/chat/${id}/add`, { username: 'mia' });
    await leave('after she came');
    expect((await mia(`GET /social/chat/${id}`)).j).toMatchObject({ name, can_send: true });
  },
);

test('whom a group has sent away brings nobody into it', async () => {
  const [ann, tom, zoe] = [
    await teen(server, 'ann'),
    await teen(server, 'tom'),
    await teen(server, 'zoe'),
  ];
  await befriend(ann, tom);
  await befriend(tom, zoe);
  const den = (await ann('POST /social/groups', { name: 'Den', privacy: 'invite' })).j.group.id;
  await ann(`POST /social/groups/${den}/invite`, { username: 'tom' });
  await tom(`POST /social/groups/${den}/accept`, {});
  await tom(`POST /social/groups/${den}/invite`, { username: 'zoe' });
  // Zoe's invite is older than the ban and still open. It must fall with the one who sent it, or
  // her accept below would succeed.
  await ann(`POST /social/groups/${den}/ban`, { username: 'tom' });
  expect((await zoe(`POST /social/groups/${den}/accept`, {})).status).toBe(403);
});

test('no grown-up becomes a kid among kids', async () => {
  const eve = await grownUp(server, 'eve');
  // She claims to be under 13, but the access that comes back says teen and not kid.
  expect((await eve('POST /social/age', { over13: false })).j.access.age).toBe('teen');
});

test('a block hides the new name, too', async () => {
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  // Muting ann first puts her on a list of tom's, so there is an entry in which her later name
  // could show up.
  await tom('POST /social/mute', { username: 'ann', days: 0 });
  await ann('POST /social/friends/block', { username: 'tom' });
  await rename(ann, 'Annabel');
  // The first pair has no body, so body is undefined for it. The other two name ann by her user
  // name, which tom knew before the block.
  for (const [request, body] of [
    ['GET /social/mutes'],
    ['POST /social/unmute', { username: 'ann' }],
    ['POST /social/follow', { kind: 'user', username: 'ann', on: false }],
  ] as const) {
    expect(JSON.stringify((await tom(request, body)).j)).not.toContain('Annabel');
  }
});

test('only the child itself passes its game on', async () => {
  const mia = await openKid(server, 'mia');
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  await befriend(mia, ann);
  await befriend(ann, tom);
  const { id } = await publishPack(mia);
  const share = { kind: 'game', id, to: 'u:tom', text: '' };
  const why = 'Only who made that game can share it.';
  expect((await ann('POST /social/invite-all', { game_id: id })).j.error).toBe(why);
  expect((await ann('POST /social/share-chat', share)).j.error).toBe(why);
  // The same request that ann was refused succeeds for mia, so the refusal depends on who asks and
  // not on the game.
  expect((await mia('POST /social/invite-all', { game_id: id })).status).toBe(200);
});

test('whoever deletes their account leaves no word on the disk', async () => {
  const [ann, bob] = [await teen(server, 'ann'), await teen(server, 'bob')];
  await befriend(ann, bob);
  const phone = await onPhone(server, ann);
  await onPhone(server, bob);
  const { id } = (await phone('POST /social/secret/start', { username: 'bob', ttl: '7d' })).j;
  // One sentence goes out by four ways: a secret chat, a direct message that is unsent again, one
  // that stays, and a post. A single search then covers them all.
  const told = { text: 'The treasure is in the cave' };
  await phone(`POST /social/secret/${id}/send`, told);
  const { message } = (await ann('POST /social/messages/bob', told)).j;
  await ann('POST /social/msg/unsend', { kind: 'dm', id: message.id });
  await ann('POST /social/messages/bob', told);
  await ann('POST /social/posts', told);
  // Searches the raw bytes of the database and of its write-ahead log, since SQLite can keep
  // deleted content in either after the rows are gone from every query.
  const onDisk = () =>
    ['store.db', 'store.db-wal'].some((name) =>
      readFileSync(join(server.stateFolder, name)).includes('treasure'),
    );
  // Proves that the search finds the word while the account exists. Without this the false below
  // would also come from looking in the wrong place.
  expect(onDisk()).toBe(true);
  await ann('POST /social/account/delete', { password: 'a long secret', confirm: 'DELETE' });
  expect(onDisk()).toBe(false);
});

test('a deleted user name is never given to anybody else', async () => {
  const mia = await teen(server, 'mia');
  // Not awaited yet, so that the eight sign-ups below are sent while the deletion is still under
  // way.
  const end = mia('POST /social/account/delete', { password: 'a long secret', confirm: 'DELETE' });
  // Nor to who asks for it at that very moment.
  const asked = Array.from({ length: 8 }, () => server.register('MIA'));
  await end;
  for (const { j } of await Promise.all(asked)) expect(j.error).toContain('taken');
  // The name has to stay reserved in what is stored, not just in the memory of the running server.
  await server.restart();
  expect((await server.register('mia')).j.error).toContain('taken');
});

test('a block gives new links, and who waits on an old one goes on waiting', async () => {
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  const kim = await publisher(server, 'kim');
  const code = await codeOf(ann);
  const follow = (who: Person) => who('POST /social/invite/accept', { code });
  await follow(tom);
  // Kim's request is held as pending and stays so through the block below, which ends the link
  // itself.
  expect((await follow(kim)).j.pending).toBe(true);
  await ann('POST /social/friends/block', { username: 'tom' });
  expect((await follow(await teen(server, 'tom2'))).status).toBe(404);
  // Giving her age completes the waiting request. She becomes ann's friend although the link she
  // came by is dead by now.
  await kim('POST /social/age', { over13: true });
  expect((await ann('GET /social/friends')).j.friends).toMatchObject([{ username: 'kim' }]);
});

test('whoever blocks the unknown maker of a game does not learn who that is', async () => {
  const mia = await openKid(server, 'mia');
  const eve = await teen(server, 'eve');
  const { id } = await publishPack(mia);
  await eve('POST /social/report', { kind: 'game', id, reason: 'other', block: true });
  const blocked = async () => (await eve('GET /social/friends')).j.blocked;
  // toEqual allows no further fields, so nothing beside the made-up name may hint at mia. For a
  // game with id 7 it would be maker-of-7, and the same name serves to unblock.
  expect(await blocked()).toEqual([{ username: `maker-of-${id}` }]);
  await eve('POST /social/friends/unblock', { username: `maker-of-${id}` });
  expect(await blocked()).toEqual([]);
});

test('what a group asks of a child, and who reads the answer', async () => {
  const [mia, ann, tom] = [
    await openKid(server, 'mia'),
    await teen(server, 'ann'),
    await teen(server, 'tom'),
  ];
  await befriend(mia, ann);
  await befriend(ann, tom);
  // Kept as one object because an update sends the whole group again: spreading it changes just
  // the field under test.
  const group = { name: 'Lair', privacy: 'invite', avatar: { c: 1, e: 1 } };
  const { id } = (await tom('POST /social/groups', group)).j.group;
  const settings = { questions: ['What do you build?'], member_approval: true };
  await tom(`POST /social/groups/${id}/settings`, settings);
  await tom(`POST /social/groups/${id}/invite`, { username: 'ann' });
  await ann(`POST /social/groups/${id}/accept`, { answers: ['Cars'] });
  await ann(`POST /social/groups/${id}/invite`, { username: 'mia' });

  // Another colour is no new word, nor is a question less.
  await tom(`POST /social/groups/${id}/update`, { ...group, avatar: { c: 2, e: 1 } });
  expect((await mia('GET /social/groups')).j.invites).toHaveLength(1);
  const asked = await mia(`POST /social/groups/${id}/accept`, { answers: ['Dragons'] });
  expect(asked.j.pending).toBe(true);
  const { requests } = (await tom(`GET /social/groups/${id}/requests`)).j;
  // Mia's answer reaches tom in full, while zoe's answer to mia came out empty in the first test.
  expect(requests).toMatchObject([{ username: 'mia', answers: ['Dragons'] }]);
  await tom(`POST /social/groups/${id}/settings`, { member_approval: true });
  // Dropping the question leaves mia's way to the group open. Only the new name below closes it,
  // and then even her pending request does not let her see the group.
  expect((await mia(`GET /social/groups/${id}`)).status).toBe(200);
  await tom(`POST /social/groups/${id}/update`, { ...group, name: 'Come to the old park' });
  expect((await mia(`GET /social/groups/${id}`)).status).toBe(404);
});

test('a no to a group ends with a new friendship', async () => {
  const [mia, kim] = [await openKid(server, 'mia'), await openKid(server, 'kim')];
  await befriend(mia, kim);
  const den = (await mia('POST /social/groups', { name: 'Den', privacy: 'invite' })).j.group.id;
  const zoe = await openKid(server, 'zoe');
  await befriend(kim, zoe);
  await mia(`POST /social/groups/${den}/invite`, { username: 'kim' });
  await kim(`POST /social/groups/${den}/accept`, {});
  await kim(`POST /social/groups/${den}/invite`, { username: 'zoe' });
  // Repeats one and the same accept, so a change in its status can come only from what mia did in
  // between.
  const ask = async () => (await zoe(`POST /social/groups/${den}/accept`, {})).status;
  expect(await ask()).toBe(200);
  await mia(`POST /social/groups/${den}/requests/zoe/decline`, {});
  expect(await ask()).toBe(403);
  // Gives the friendship a later time than the no it is to end.
  clock.time += 1000;
  await befriend(mia, zoe);
  expect(await ask()).toBe(200);
  // As her friend she has her no as well.
  clock.time += 1000;
  await mia(`POST /social/groups/${den}/requests/zoe/decline`, {});
  // The friendship is now older than the no, so it does not lift this one.
  expect(await ask()).toBe(403);
});

test('who turns out to be under 13 leaves the groups that strangers can find', async () => {
  const [ann, mia] = [await teen(server, 'ann'), await teen(server, 'mia')];
  const make = async (who: Person, name: string): Promise<number> =>
    (await who('POST /social/groups', { name, privacy: 'open' })).j.group.id;
  const [club, den] = [await make(ann, 'Club'), await make(mia, 'Den')];
  await mia(`POST /social/groups/${club}/join`, {});
  await mia('POST /social/age', { over13: false });
  const parent = await parentOf(server, mia, 'pat');
  // With both switches on, a missing group below cannot be put down to a parent who has not
  // allowed groups.
  for (const key of ['friends_ok', 'groups_ok']) {
    await parent('POST /parent/kids/mia/switches', { [key]: true });
  }
  // Only ann is left. Mia's own group is kept, but has turned from open to invite.
  expect((await ann(`GET /social/groups/${club}`)).j.members).toHaveLength(1);
  expect((await mia('GET /social/groups')).j.groups).toMatchObject([
    { id: den, privacy: 'invite' },
  ]);
});

test('games show neither what somebody behind a block calls them, nor what an unknown child does', async () => {
  const [ann, bob, tom] = [
    await teen(server, 'ann'),
    await teen(server, 'bob'),
    await teen(server, 'tom'),
  ];
  const mia = await openKid(server, 'mia');
  for (const other of [ann, tom, mia]) await befriend(bob, other);
  await rename(mia, 'Mia Miller');
  const toms = (await publishPack(tom, undefined, { title: 'Ann smells' })).id;
  const mias = (await publishPack(mia, undefined, { title: 'Lava castle' })).id;
  await bob('POST /social/posts', { game_id: toms });
  await bob('POST /social/share-chat', { kind: 'game', id: toms, to: 'u:ann', text: '' });
  await bob('POST /social/invite-all', { game_id: toms });
  /** In how many places ann reads these words. */
  const places = async (words: string) => {
    // These five reads and the link preview make six places, which is the count expected below
    // when the title shows everywhere.
    const asked = ['feed', 'inbox', 'messages/bob', 'active', 'profile/bob'];
    const link = { u: `https://vellumo.example/g/${toms}` };
    const all = [
      ...asked.map((path) => ann(`GET /social/${path}`)),
      ann('POST /social/preview', link),
    ];
    return (await Promise.all(all)).filter(({ j }) => JSON.stringify(j).includes(words)).length;
  };
  // Ends with tom's game, so that this is what bob is playing when the six places are counted.
  for (const game_id of [mias, toms]) {
    await bob('POST /social/playing', { game_id });
    await bob('GET /social/poll');
    expect(await places('Lava castle')).toBe(0);
  }
  expect(await places('Ann smells')).toBe(6);
  await ann('POST /social/friends/block', { username: 'tom' });
  // Bob is still ann's friend and his post and messages remain, but the title is tom's wording and
  // goes with the block.
  expect(await places('Ann smells')).toBe(0);
  const phone = await onPhone(server, ann);
  const refused = await phone('POST /social/secret/start', { username: 'mia', ttl: '7d' });
  // The refusal repeats the user name ann typed and not the name mia has taken since.
  expect(refused.j.error).toContain('with mia.');
});

test('a block changes no word of what somebody wrote themselves', async () => {
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  await befriend(ann, tom);
  const text = 'My castle, with @[ann]';
  const { id } = (await tom('POST /social/posts', { text })).j.post;
  await ann('POST /social/friends/block', { username: 'tom' });
  // Tom reads his own post after ann, whom it mentions, has blocked him. The text must come back
  // exactly as sent, mention included.
  expect((await tom(`GET /social/posts/${id}`)).j.post.text).toBe(text);
});
