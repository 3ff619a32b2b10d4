import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { WebSocket } from 'ws';
import { JPEG } from '../helpers/clip';
import { measureWork } from '../helpers/processes';
import { befriend, grownUp, kid, onPhone, openKid, type Person, parentOf, teen } from './people';
import { publisher, publishPack } from './publish-pack';
import { useServer } from './use-server';

/** What somebody who means no good could try past the page. */
const { server, clock } = useServer();

const rename = (who: Person, display_name: string) =>
  who('PUT /social/profile', { display_name, bio: '', avatar: {} });
const alertsOf = async (who: Person): Promise<string[]> =>
  (await who('GET /social/notifications')).j.items.map(({ text }: { text: string }) => text);
const linkOf = async (who: Person): Promise<string> =>
  (await who('POST /social/invite', {})).j.url.match(/[a-z0-9]+$/)[0];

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
  expect((await tom(`POST /social/chat/${id}/add`, { username: 'zoe' })).status).toBe(403);
  const chat = (await mia(`GET /social/chat/${id}`)).j;
  expect(chat.problem).toBe('kid_friends');
  expect(JSON.stringify(chat)).not.toContain('old park');
  const seen = (await tom(`GET /social/chat/${id}`)).j.members;
  expect(seen.map(({ read_id }: { read_id: number }) => read_id)).toEqual([0, 0, 0]);

  // Her no holds, for her link and for her group.
  const code = await linkOf(mia);
  const knock = () => tom('POST /social/invite/accept', { code });
  await knock();
  expect(await alertsOf(mia)).toContain('tom wants to be your friend');
  await mia('POST /social/friends/decline', { username: 'tom' });
  expect((await knock()).status).toBe(404);
  expect(await alertsOf(mia)).not.toContain('tom wants to be your friend');

  const den = (await mia('POST /social/groups', { name: 'Den', privacy: 'invite' })).j.group.id;
  await mia(`POST /social/groups/${den}/invite`, { username: 'ann' });
  await ann(`POST /social/groups/${den}/accept`, {});
  await mia(`POST /social/groups/${den}/settings`, { questions: ['Why?'], member_approval: true });
  const answers = ['Come to the old park'];
  await ann(`POST /social/groups/${den}/invite`, { username: 'tom' });
  expect((await tom(`POST /social/groups/${den}/accept`, { answers })).status).toBe(403);
  await befriend(zoe, ann);
  await rename(zoe, 'Come to the old park');
  await ann(`POST /social/groups/${den}/invite`, { username: 'zoe' });
  expect((await zoe(`POST /social/groups/${den}/accept`, { answers })).j.pending).toBe(true);
  expect(await alertsOf(mia)).toContain('zoe asks to join “Den”');
  const { requests } = (await mia(`GET /social/groups/${den}/requests`)).j;
  expect(requests).toMatchObject([{ username: 'zoe', answers: [] }]);
  await mia(`POST /social/groups/${den}/requests/zoe/decline`, {});
  expect((await zoe(`POST /social/groups/${den}/accept`, { answers })).status).toBe(403);
  // That was no no to her friendship.
  const asked = await zoe('POST /social/invite/accept', { code: await linkOf(mia) });
  expect(asked.j.friend).toBe('requested');

  // An invite to his group ends when he gives it other words.
  const lair = (await tom('POST /social/groups', { name: 'Lair', privacy: 'invite' })).j.group.id;
  await tom(`POST /social/groups/${lair}/invite`, { username: 'ann' });
  await ann(`POST /social/groups/${lair}/accept`, {});
  const invited = async () =>
    (await mia('GET /social/groups')).j.invites.map(({ name }: { name: string }) => name);
  await ann(`POST /social/groups/${lair}/invite`, { username: 'mia' });
  expect(await invited()).toEqual(['Lair']);
  await tom(`POST /social/groups/${lair}/update`, { name: 'The old park', privacy: 'invite' });
  expect(await invited()).toEqual([]);

  // In a group where both are.
  const club = (await ann('POST /social/groups', { name: 'Club', privacy: 'invite' })).j.group.id;
  for (const who of [mia, tom]) {
    await ann(`POST /social/groups/${club}/invite`, { username: who.username });
    await who(`POST /social/groups/${club}/accept`, {});
  }
  const starts_at = clock.time + 60_000;
  const races = { title: 'Races', group_id: club, starts_at, ends_at: starts_at + 1 };
  await tom('POST /social/events', races);
  expect(await alertsOf(mia)).toContain('tom planned “Races”');
});

test.each([
  // [what mia did before, what comes of it when tom follows her newest invite link]
  ['takes her own request back', ['request', 'remove'], 'requested'],
  ['makes up with somebody she blocked', ['accept', 'block', 'unblock'], 'requested'],
  ['says no, and asks him later', ['decline', 'request'], 'friends'],
  ['says no', ['decline'], undefined],
  ['ends the friendship', ['accept', 'remove'], undefined],
])('when a child %s, her link makes of a stranger: %j, %s', async (_name, did, friend) => {
  const [mia, tom] = [await openKid(server, 'mia'), await teen(server, 'tom')];
  const follow = async () =>
    (await tom('POST /social/invite/accept', { code: await linkOf(mia) })).j;
  if (did[0] !== 'request') await follow();
  for (const act of did) await mia(`POST /social/friends/${act}`, { username: 'tom' });
  expect((await follow()).friend).toBe(friend);
});

test("a child's no ends her links for a stranger's other names, and nobody knocks twice", async () => {
  const mia = await openKid(server, 'mia');
  const [tom, zoe] = [await teen(server, 'tom'), await teen(server, 'zoe')];
  const code = await linkOf(mia);
  const follow = async (who: Person) => (await who('POST /social/invite/accept', { code })).status;
  const knocks = async () => (await alertsOf(mia)).filter((text) => text.includes('wants to be'));
  await follow(tom);
  await tom('POST /social/friends/remove', { username: 'mia' });
  expect(await follow(tom)).toBe(200);
  expect(await knocks()).toEqual([]);
  expect((await mia('GET /social/friends')).j.incoming).toMatchObject([{ username: 'tom' }]);
  await mia('POST /social/friends/decline', { username: 'tom' });
  expect(await follow(zoe)).toBe(404);
  // Another child comes back by its user name anyway.
  const [kim, fresh] = [await openKid(server, 'kim'), await linkOf(mia)];
  await kim('POST /social/friends/request', { username: 'mia' });
  await mia('POST /social/friends/decline', { username: 'kim' });
  expect(await linkOf(mia)).toBe(fresh);
});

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
    const { id } = (await ann('POST /social/chat', { name: '', usernames: ['tom'] })).j;
    const leave = async (when: string) =>
      when === leaves && (await tom(`POST /social/chat/${id}/leave`));
    await (namer === 'tom' ? tom : ann)(`POST /social/chat/${id}/rename`, { name: 'Lava crew' });
    await leave('before she comes');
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
  await ann(`POST /social/groups/${den}/ban`, { username: 'tom' });
  expect((await zoe(`POST /social/groups/${den}/accept`, {})).status).toBe(403);
});

test('no grown-up becomes a kid among kids', async () => {
  const eve = await grownUp(server, 'eve');
  expect((await eve('POST /social/age', { over13: false })).j.access.age).toBe('teen');
});

test('a block hides the new name, too', async () => {
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  await tom('POST /social/mute', { username: 'ann', days: 0 });
  await ann('POST /social/friends/block', { username: 'tom' });
  await rename(ann, 'Annabel');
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
  expect((await mia('POST /social/invite-all', { game_id: id })).status).toBe(200);
});

test("a parent's no to sharing ends every link that is out, also when it becomes a yes again", async () => {
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  const mum = await parentOf(server, ann, 'mum');
  const { id } = (await ann('POST /social/groups', { name: 'Den', privacy: 'invite' })).j.group;
  await ann(`POST /social/groups/${id}/link`, { on: true });
  const { post } = (await ann('POST /social/posts', { text: 'My castle is done' })).j;
  const shared = (await ann(`POST /social/posts/${post.id}/share`, {})).j.url;
  const code = await linkOf(ann);
  const group = (await ann(`GET /social/groups/${id}`)).j.group.link.code;
  const statuses = async () => [
    (await fetch(server.url() + new URL(shared).pathname)).status,
    (await tom(`GET /social/group-link/${group}`)).status,
    (await tom('POST /social/invite/accept', { code })).status,
  ];
  for (const share_ok of [false, true]) {
    await mum('POST /parent/kids/ann/switches', { share_ok });
  }
  expect(await statuses()).toEqual([404, 404, 404]);
});

test('whoever deletes their account leaves no word on the disk', async () => {
  const [ann, bob] = [await teen(server, 'ann'), await teen(server, 'bob')];
  await befriend(ann, bob);
  const phone = await onPhone(server, ann);
  await onPhone(server, bob);
  const { id } = (await phone('POST /social/secret/start', { username: 'bob', ttl: '7d' })).j;
  const told = { text: 'The treasure is in the cave' };
  await phone(`POST /social/secret/${id}/send`, told);
  const { message } = (await ann('POST /social/messages/bob', told)).j;
  await ann('POST /social/msg/unsend', { kind: 'dm', id: message.id });
  await ann('POST /social/messages/bob', told);
  await ann('POST /social/posts', told);
  const onDisk = () =>
    ['store.db', 'store.db-wal'].some((name) =>
      readFileSync(join(server.stateFolder, name)).includes('treasure'),
    );
  expect(onDisk()).toBe(true);
  await ann('POST /social/account/delete', { password: 'a long secret', confirm: 'DELETE' });
  expect(onDisk()).toBe(false);
});

test('what is no text in a body gets a plain no', async () => {
  const ann = await teen(server, 'ann');
  const { post } = (await ann('POST /social/posts', { text: 'Hello' })).j;
  const endless = new TextEncoder().encode(`{"id":${'['.repeat(100_000)}${']'.repeat(100_000)}}`);
  expect((await ann('POST /social/react', endless)).status).toBe(400);
  for (const message of [null, { role: 'user', content: ['a cat'] }]) {
    expect((await ann('POST /build', { messages: [message] })).status).toBe(400);
  }
  for (const odd of [{ toString: 1 }, [{ toString: 1 }]]) {
    for (const [request, body] of [
      ['POST /social/react', { target: 'post', id: odd }],
      ['POST /social/msg/edit', { kind: 'dm', id: odd }],
      ['POST /social/posts/seen', { ids: [post.id, odd] }],
      ['POST /games/publish', { engine: 'godot', title: 'Lava', pckBytes: odd }],
    ] as const) {
      expect((await ann(request, body)).status, request).toBe(400);
    }
  }
});

test('whoever once got a code of a child is no parent for ever', async () => {
  const mia = await kid(server, 'mia');
  const parent = await parentOf(server, mia, 'mum');
  const link = async (name: string) => {
    const stranger = await publisher(server, name);
    const { code } = (await mia('POST /parent/code', {})).j;
    await stranger('POST /parent/link', { code, adult: true });
    return async () => (await stranger('GET /parent/me')).j.kids.length;
  };
  const kidsOfTom = await link('tom');
  expect((await alertsOf(parent))[0]).toContain('@tom has linked @mia');
  const [card] = (await parent('GET /parent/me')).j.kids;
  expect(card.newcomers).toMatchObject([{ username: 'tom' }]);
  const end = { parent: 'tom' };
  expect((await parent('POST /parent/kids/mia/unlink', end)).j.kid).not.toHaveProperty('newcomers');
  expect(await kidsOfTom()).toBe(0);

  const kidsOfEve = await link('eve');
  await mia('POST /social/friends/block', { username: 'eve' });
  expect(await kidsOfEve()).toBe(0);
  // Nobody gets rid of a confirmed one like this.
  await mia('POST /social/friends/block', { username: 'mum' });
  expect((await parent('GET /parent/me')).j.kids).toHaveLength(1);

  await mia('POST /social/account/delete', { password: 'a long secret', confirm: 'DELETE' });
  expect((await alertsOf(parent))[0]).toBe('@mia has deleted their account here.');
  expect((await parent('GET /parent/me')).j.gone).toMatchObject([{ username: 'mia' }]);
});

test('who says they are a parent is called one when that is confirmed, at an address written anew', async () => {
  const mia = await kid(server, 'mia');
  const mum = await publisher(server, 'mum');
  await rename(mia, 'Mia Miller');
  const names = async () => [
    (await mum('GET /parent/me')).j.kids[0].display_name,
    (await mum('GET /social/profile/mia')).j.display_name,
  ];
  const link = async () => {
    const { code } = (await mia('POST /parent/code', {})).j;
    return (await mum('POST /parent/link', { code, adult: true })).j.text;
  };
  // She closes the terminal, and tries again.
  for (const _ of [1, 2]) expect(await link()).toContain('has to confirm');
  expect(await alertsOf(mia)).toEqual([
    '@mum says they are your parent. Somebody checks that first.',
  ]);
  for (const [route, body] of [
    ['switches', { friends_ok: true }],
    ['unlink', { parent: 'eve' }],
    ['tags', { kind: 'post', id: 1, action: 'approve' }],
  ] as const) {
    server.logged.length = 0;
    const refused = await mum(`POST /parent/kids/mia/${route}`, body);
    expect(refused.j.error).toContain('at the address in its terminal');
    expect(server.logged).toEqual([expect.stringContaining('mum is the parent of mia, open http')]);
  }
  expect(await names()).toEqual(['mia', 'mia']);
  await fetch(server.logged[0]!.match(/http:.*/)![0], { method: 'POST' });
  expect(await names()).toEqual(['Mia Miller', 'Mia Miller']);
  expect(await alertsOf(mia)).toEqual(['@mum is your parent here']);
  expect(await link()).toBe('Linked with @mia.');
  expect(await alertsOf(mia)).toEqual(['@mum is your parent here']);
});

test.each([
  ['ann blocks them', (ann: Person) => ann('POST /social/friends/block', { username: 'tom' })],
  ['they end it', (_: Person, tom: Person) => tom('POST /parent/kids/ann/unlink', {})],
  [
    'they delete their account',
    (_: Person, tom: Person) =>
      tom('POST /social/account/delete', { password: 'a long secret', confirm: 'DELETE' }),
  ],
])("an unconfirmed parent's link holds back nothing more when %s", async (_name, end) => {
  const [ann, bob] = [await teen(server, 'ann'), await teen(server, 'bob')];
  const tom = await publisher(server, 'tom');
  const { code } = (await ann('POST /parent/code', {})).j;
  await tom('POST /parent/link', { code, adult: true });
  const invite = await linkOf(ann);
  for (const set of [{ review_tags: true }, { friends_ok: false }]) {
    await tom('POST /parent/kids/ann/switches', set);
  }
  expect((await bob('POST /social/invite/accept', { code: invite })).j.pending).toBe(true);
  expect((await ann('GET /social/tags/review')).j.reviewer).toBe('parent');
  await end(ann, tom);
  expect((await ann('GET /social/tags/review')).j.reviewer).toBe('self');
  expect((await ann('GET /social/friends')).j.friends).toMatchObject([{ username: 'bob' }]);
  expect((await alertsOf(ann)).filter((text) => text.includes('@tom'))).toEqual([]);
});

const WAYS = 'words, search, answers, chat, to the chat, den, alerts, photo, pokes, reminder'.split(
  ', ',
);
test.each([
  // [what a parent switches off, which of these ways it closes]
  ['friends_ok', WAYS],
  ['messages_ok', ['words', 'search', 'answers', 'chat', 'to the chat', 'den']],
  ['groups_ok', ['chat', 'to the chat', 'den', 'alerts', 'reminder']],
  ['media_ok', ['photo']],
  ['pokes_ok', ['pokes']],
])('what a parent switches off by %s is gone, and comes back whole: %j', async (key, closed) => {
  const [mia, ann, tom] = [
    await openKid(server, 'mia'),
    await teen(server, 'ann'),
    await teen(server, 'tom'),
  ];
  const mum = await publisher(server, 'mia_parent');
  await befriend(mia, ann);
  await befriend(ann, tom);
  await mia('POST /social/profile/photo', { slot: 'cover', image: JPEG });
  const { id } = (await ann('POST /social/messages/mia', { text: 'Hello' })).j.message;
  const chat = (await ann('POST /social/chat', { name: '', usernames: ['mia'] })).j.id;
  const den = (await mia('POST /social/groups', { name: 'Den', privacy: 'invite' })).j.group.id;
  await mia(`POST /social/groups/${den}/invite`, { username: 'ann' });
  await ann(`POST /social/groups/${den}/accept`, {});
  await ann(`POST /social/groups/${den}/invite`, { username: 'tom' });
  await tom(`POST /social/groups/${den}/accept`, {});
  const status = async (asked: ReturnType<Person>) => (await asked).status === 200;
  const open = async () => {
    const ways = {
      words: await status(mia('GET /social/messages/ann')),
      search: await status(mia('GET /social/chat-search?q=hello&with=ann')),
      answers: await status(mia(`GET /social/thread/dm/${id}`)),
      chat: await status(mia(`GET /social/chat/${chat}`)),
      'to the chat': await status(ann(`POST /social/chat/${chat}/messages`, { text: 'Hi' })),
      den: await status(mia(`GET /social/groups/${den}/messages`)),
      alerts: (await alertsOf(mia)).includes('tom asks to join “Den”'),
      photo: await status(ann('GET /social/photo/mia/cover')),
      pokes: (await mia('GET /social/pokes')).j.incoming.length === 1,
      reminder: (await mia('GET /social/alarms?tz=UTC')).j.alarms.length === 1,
    };
    return Object.entries(ways).flatMap(([way, isOpen]) => (isOpen ? [way] : []));
  };
  await ann('POST /social/poke', { username: 'mia' });
  const starts_at = clock.time + 3_600_000;
  const races = { title: 'Races', group_id: den, starts_at, ends_at: starts_at + 1 };
  const { event } = (await ann('POST /social/events', races)).j;
  await mia('POST /social/alarms', { event_id: event.id, before_min: 15, tz: 'UTC' });
  await mum('POST /parent/kids/mia/switches', { [key]: false });
  expect(await open()).toEqual(WAYS.filter((way) => !closed.includes(way)));
  await mia('POST /social/notifications/read', {});
  await mum('POST /parent/kids/mia/switches', { [key]: true });
  expect(await open()).toEqual(WAYS);
  // Whoever has read all alerts has not read those that were away.
  const { items } = (await mia('GET /social/notifications')).j;
  const news = items.filter(({ unread }: { unread: boolean }) => unread);
  expect(JSON.stringify(news).includes('tom asks to join')).toBe(closed.includes('alerts'));
});

test('what somebody unconfirmed has switched off comes back when their link ends', async () => {
  const [ann, mia] = [await teen(server, 'ann'), await openKid(server, 'mia')];
  const mum = await publisher(server, 'mia_parent');
  await mum('POST /parent/kids/mia/switches', { voice_ok: false });
  const tom = await publisher(server, 'tom');
  for (const kid of [ann, mia]) {
    const before = (await kid('GET /parent/me')).j.works ?? (await kid('GET /social/me')).j.access;
    const { code } = (await kid('POST /parent/code', {})).j;
    await tom('POST /parent/link', { code, adult: true });
    for (const key of ['friends_ok', 'groups_ok', 'friends_ok', 'voice_ok']) {
      await tom(`POST /parent/kids/${kid.username}/switches`, { [key]: false });
    }
    expect((await kid('GET /social/me')).j.access.friends).toBe(false);
    // What a confirmed parent says meanwhile stays.
    await mum(`POST /parent/kids/${kid.username}/switches`, { groups_ok: true });
    await kid('POST /social/friends/block', { username: 'tom' });
    const after = (await kid('GET /parent/me')).j.works ?? (await kid('GET /social/me')).j.access;
    expect(after).toEqual(before);
  }
});

test('after ten wrong passwords a name rests for ten minutes', async () => {
  const mia = await publisher(server, 'mia');
  const forget = { password: 'wrong', confirm: 'DELETE' };
  // All at once, as somebody would who tries many.
  const wrong = Array.from({ length: 9 }, () => server.login('MIA', 'wrong'));
  const tried = [...(await Promise.all(wrong)), await mia('POST /social/account/delete', forget)];
  expect(tried.map(({ status }) => status)).toEqual([...Array(9).fill(401), 403]);
  expect((await server.login('mia')).status).toBe(429);
  expect((await mia('POST /social/account/delete', forget)).status).toBe(429);
  expect((await mia('GET /social/me')).status).toBe(200);
  clock.time += 10 * 60_000;
  expect((await server.login('mia')).status).toBe(200);
});

test('nobody sends much where no files arrive, and no name is read before its length', async () => {
  const long = 'a'.repeat(1_000_000);
  const worked = measureWork();
  expect((await server.register(long)).status).toBe(400);
  expect((await server.register(long.repeat(2))).status).toBe(413);
  expect((await server.call('POST', '/nowhere', { long: long.repeat(2) })).status).toBe(413);
  const mia = await teen(server, 'mia');
  expect((await mia('PUT /social/profile', { display_name: 'ﷺ'.repeat(300_000) })).status).toBe(
    400,
  );
  // Only where files arrive.
  const game = { game_id: 'x', name: long.repeat(2) };
  expect((await mia('POST /mygames/rename', game)).status).toBe(413);
  expect((await mia('PUT /sync/games/lava', game)).status).toBe(200);
  expect(worked()).toBeLessThan(5000);
});

test('no conversation with the AI keeps everybody waiting', async () => {
  const mia = await teen(server, 'mia');
  const built = [
    { role: 'user', content: 'make it red' },
    { role: 'assistant', content: '[Build step: used edit_file]' },
  ];
  const worked = measureWork();
  const all = Array.from({ length: 30_000 }, () => built).flat();
  expect((await mia('POST /build', { messages: [...all, built[0]] })).status).toBe(200);
  const endless = { role: 'user', content: '\n'.repeat(15_000_000) };
  expect((await mia('POST /build', { messages: [endless] })).status).toBe(413);
  expect(worked()).toBeLessThan(5000);
});

test('many long texts pass, as a game has them; millions of tiny values are not even read', async () => {
  const mia = await teen(server, 'mia');
  const tiny = `{"name":"a \\\\","over13":[${'{},'.repeat(300_000)}{}]}`;
  expect((await mia('PUT /sync/games/lava', new TextEncoder().encode(tiny))).status).toBe(413);
  const commas = { over13: true, files: [','.repeat(300_000), '\\",'.repeat(300_000)] };
  expect((await mia('PUT /sync/games/lava', commas)).status).toBe(200);
});

test('the server goes on when a game is taken down while somebody plays it', async () => {
  const mia = await teen(server, 'mia');
  const { id } = await publishPack(mia);
  await mia('POST /mp/plan', { gameId: id, plan: 'free' });
  const socket = new WebSocket(`${server.url().replace('http', 'ws')}/mp/${id}/ws?mode=quick`);
  await new Promise((done) => socket.on('message', done));
  await mia('POST /social/account/delete', { password: 'a long secret', confirm: 'DELETE' });
  socket.close();
  await new Promise((done) => socket.on('close', done));
  expect((await server.register('kim')).status).toBe(200);
});

test('a deleted user name is never given to anybody else', async () => {
  const mia = await teen(server, 'mia');
  const end = mia('POST /social/account/delete', { password: 'a long secret', confirm: 'DELETE' });
  // Nor to who asks for it at that very moment.
  const asked = Array.from({ length: 8 }, () => server.register('MIA'));
  await end;
  for (const { j } of await Promise.all(asked)) expect(j.error).toContain('taken');
  await server.restart();
  expect((await server.register('mia')).j.error).toContain('taken');
});

test('a block gives new links, and who waits on an old one goes on waiting', async () => {
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  const kim = await publisher(server, 'kim');
  const code = await linkOf(ann);
  const follow = (who: Person) => who('POST /social/invite/accept', { code });
  await follow(tom);
  expect((await follow(kim)).j.pending).toBe(true);
  await ann('POST /social/friends/block', { username: 'tom' });
  expect((await follow(await teen(server, 'tom2'))).status).toBe(404);
  await kim('POST /social/age', { over13: true });
  expect((await ann('GET /social/friends')).j.friends).toMatchObject([{ username: 'kim' }]);
});

test('whoever blocks the unknown maker of a game does not learn who that is', async () => {
  const mia = await openKid(server, 'mia');
  const eve = await teen(server, 'eve');
  const { id } = await publishPack(mia);
  await eve('POST /social/report', { kind: 'game', id, reason: 'other', block: true });
  const blocked = async () => (await eve('GET /social/friends')).j.blocked;
  expect(await blocked()).toEqual([{ username: `maker-of-${id}` }]);
  await eve('POST /social/friends/unblock', { username: `maker-of-${id}` });
  expect(await blocked()).toEqual([]);
});

test('no answer of a child switches on what its parent has seen off', async () => {
  const mia = await publisher(server, 'mia');
  const parent = await parentOf(server, mia, 'pat');
  await parent('POST /parent/kids/mia/switches', { friends_ok: true });
  await mia('POST /social/age', { over13: true });
  const { access } = (await mia('GET /social/me')).j;
  expect(access).toMatchObject({ age: 'teen', friends: true, messages: false, groups: false });
  expect((await parent('GET /parent/me')).j.kids).toMatchObject([{ secret_ok: false }]);
});

test('what a group asks of a child, and who reads the answer', async () => {
  const [mia, ann, tom] = [
    await openKid(server, 'mia'),
    await teen(server, 'ann'),
    await teen(server, 'tom'),
  ];
  await befriend(mia, ann);
  await befriend(ann, tom);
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
  expect(requests).toMatchObject([{ username: 'mia', answers: ['Dragons'] }]);
  await tom(`POST /social/groups/${id}/settings`, { member_approval: true });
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
  const ask = async () => (await zoe(`POST /social/groups/${den}/accept`, {})).status;
  expect(await ask()).toBe(200);
  await mia(`POST /social/groups/${den}/requests/zoe/decline`, {});
  expect(await ask()).toBe(403);
  clock.time += 1000;
  await befriend(mia, zoe);
  expect(await ask()).toBe(200);
  // As her friend she has her no as well.
  clock.time += 1000;
  await mia(`POST /social/groups/${den}/requests/zoe/decline`, {});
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
  for (const key of ['friends_ok', 'groups_ok']) {
    await parent('POST /parent/kids/mia/switches', { [key]: true });
  }
  expect((await ann(`GET /social/groups/${club}`)).j.members).toHaveLength(1);
  expect((await mia('GET /social/groups')).j.groups).toMatchObject([
    { id: den, privacy: 'invite' },
  ]);
});

test('a hundred alerts of friends push out none for parents', async () => {
  const [mia, ann] = [await openKid(server, 'mia'), await teen(server, 'ann')];
  const pat = await parentOf(server, mia, 'pat');
  await pat('POST /social/age', { over13: true });
  await befriend(ann, pat);
  await mia('PUT /social/profile', { display_name: 'Call 0171 555 0199', bio: '', avatar: {} });
  const starts_at = clock.time + 60_000;
  for (let number = 0; number < 101; number++) {
    await ann('POST /social/events', {
      title: `Race ${number}`,
      starts_at,
      ends_at: starts_at + 1,
    });
    const { post } = (await pat('POST /social/posts', { text: `Day ${number}` })).j;
    await ann('POST /social/react', { target: 'post', id: post.id, kind: 'like' });
  }
  const alerts = await alertsOf(pat);
  expect(alerts.filter((text) => /Race|like your post/.test(text))).toHaveLength(100);
  expect(alerts.at(-1)).toContain('We stopped a phone number');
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
    const asked = ['feed', 'inbox', 'messages/bob', 'active', 'profile/bob'];
    const link = { u: `https://vellumo.example/g/${toms}` };
    const all = [
      ...asked.map((path) => ann(`GET /social/${path}`)),
      ann('POST /social/preview', link),
    ];
    return (await Promise.all(all)).filter(({ j }) => JSON.stringify(j).includes(words)).length;
  };
  for (const game_id of [mias, toms]) {
    await bob('POST /social/playing', { game_id });
    await bob('GET /social/poll');
    expect(await places('Lava castle')).toBe(0);
  }
  expect(await places('Ann smells')).toBe(6);
  await ann('POST /social/friends/block', { username: 'tom' });
  expect(await places('Ann smells')).toBe(0);
  const phone = await onPhone(server, ann);
  const refused = await phone('POST /social/secret/start', { username: 'mia', ttl: '7d' });
  expect(refused.j.error).toContain('with mia.');
});

test('a block changes no word of what somebody wrote themselves', async () => {
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  await befriend(ann, tom);
  const text = 'My castle, with @[ann]';
  const { id } = (await tom('POST /social/posts', { text })).j.post;
  await ann('POST /social/friends/block', { username: 'tom' });
  expect((await tom(`GET /social/posts/${id}`)).j.post.text).toBe(text);
});

const HOUR = 3_600_000;
test.each<[string, (at: number) => object]>([
  ['groups', () => ({ name: 'Den', privacy: 'invite' })],
  ['chat', () => ({ name: '', usernames: ['ann'] })],
  ['events', (at) => ({ title: 'Races', starts_at: at, ends_at: at + HOUR })],
  ['posts/1/comments', () => ({ text: 'Hello' })],
])('nobody makes so many %s that all others wait for them', async (what, made) => {
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  await befriend(ann, tom);
  await ann('POST /social/posts', { text: 'My castle' });
  const make = () => tom(`POST /social/${what}`, made(clock.time + HOUR));
  const all = await Promise.all(Array.from({ length: 201 }, make));
  expect(all.filter(({ status }) => status !== 200)).toMatchObject([{ status: 400 }]);
});
