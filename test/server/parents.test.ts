import { expect, test } from 'vitest';
import { JPEG } from '../helpers/clip';
import {
  alertsOf,
  befriend,
  codeOf,
  kid,
  openKid,
  type Person,
  parentOf,
  rename,
  teen,
} from './people';
import { publisher } from './publish-pack';
import { useServer } from './use-server';

/** Who counts as a parent, and what a parent's word holds against. */
const { server, clock } = useServer();

test("a parent's no to sharing ends every link that is out, also when it becomes a yes again", async () => {
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  const mum = await parentOf(server, ann, 'mum');
  const { id } = (await ann('POST /social/groups', { name: 'Den', privacy: 'invite' })).j.group;
  await ann(`POST /social/groups/${id}/link`, { on: true });
  const { post } = (await ann('POST /social/posts', { text: 'My castle is done' })).j;
  const shared = (await ann(`POST /social/posts/${post.id}/share`, {})).j.url;
  const code = await codeOf(ann);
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
  const invite = await codeOf(ann);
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
  const cats = (await mia('POST /social/albums', { name: 'Cats' })).j.album.id;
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
  for (const path of [`groups/${den}`, `albums/mia/${cats}`]) {
    expect((await mia(`GET /social/${path}`)).j.error ?? '').not.toContain('not there any more');
  }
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

test('no answer of a child switches on what its parent has seen off', async () => {
  const mia = await publisher(server, 'mia');
  const parent = await parentOf(server, mia, 'pat');
  await parent('POST /parent/kids/mia/switches', { friends_ok: true });
  await mia('POST /social/age', { over13: true });
  const { access } = (await mia('GET /social/me')).j;
  expect(access).toMatchObject({ age: 'teen', friends: true, messages: false, groups: false });
  expect((await parent('GET /parent/me')).j.kids).toMatchObject([{ secret_ok: false }]);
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
