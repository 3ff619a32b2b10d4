import { expect, test } from 'vitest';
import type { ChatMessage } from '../../src/common/social/messages';
import { befriend, grownUp, openKid, type Person, teen } from './people';
import { publishPack } from './publish-pack';
import { useServer } from './use-server';

const { server, clock } = useServer();

const write = (from: Person, to: Person, text: string, more = {}) =>
  from(`POST /social/messages/${to.username}`, { text, ...more });
const idOf = async (sent: ReturnType<Person>): Promise<number> => (await sent).j.message.id;
const thread = async (who: Person, other: Person, query = '') =>
  (await who(`GET /social/messages/${other.username}${query}`)).j;
const textsOf = ({ messages }: { messages: ChatMessage[] }) => messages.map(({ text }) => text);
const poll = async (who: Person) => (await who('GET /social/poll')).j;
const inbox = async (who: Person) => (await who('GET /social/inbox')).j;
async function friends(...names: string[]): Promise<Person[]> {
  const made = [];
  for (const name of names) made.push(await teen(server, name));
  for (const [at, one] of made.entries()) {
    for (const other of made.slice(at + 1)) await befriend(one, other);
  }
  return made;
}

test('two write to each other: unread, typing, seen, and what a poll tells of changes', async () => {
  const [ann, bob] = (await friends('ann', 'bob')) as [Person, Person];
  const hi = await idOf(write(ann, bob, 'Hi Bob!'));
  expect(await poll(bob)).toMatchObject({
    unread: 1,
    newest: { key: String(hi), from: 'ann', username: 'ann' },
  });
  expect((await inbox(bob)).chats).toMatchObject([
    { username: 'ann', unread: 1, last: { text: 'Hi Bob!', mine: false, kind: 'text' } },
  ]);
  expect((await thread(ann, bob)).seen_id).toBe(0);

  const open = await thread(bob, ann);
  expect(open).toMatchObject({
    messages: [{ id: hi, kind: 'text', mine: false, text: 'Hi Bob!' }],
    can_send: true,
    with: { username: 'ann' },
  });
  expect((await poll(bob)).unread).toBe(0);
  expect(await thread(ann, bob)).toMatchObject({ seen_id: hi, messages: [{ read: true }] });

  await ann('POST /social/typing', { username: 'bob' });
  clock.time += 6000;
  expect((await thread(bob, ann)).typing).toBe(true);
  clock.time += 2000;
  expect((await thread(bob, ann)).typing).toBe(false);

  const { j: reacted } = await bob('POST /social/msg/react', { kind: 'dm', id: hi, emoji: '👍' });
  expect(reacted.reactions).toEqual([{ e: '👍', n: 1, mine: true }]);
  await ann('POST /social/msg/edit', { kind: 'dm', id: hi, text: 'Hello Bob!' });
  const next = await idOf(write(ann, bob, 'Come and play', { quote_id: hi }));
  const news = await thread(bob, ann, `?after=${hi}&since=${open.now}`);
  expect(news).toMatchObject({
    messages: [{ id: next, quote: { id: hi, name: 'ann', text: 'Hello Bob!' } }],
    updates: [
      { id: hi, text: 'Hello Bob!', edited_at: clock.time, reactions: [{ e: '👍', n: 1 }] },
    ],
  });
  clock.time += 1;
  expect((await thread(bob, ann, `?after=${next}&since=${clock.time}`)).updates).toEqual([]);

  await ann('POST /social/msg/unsend', { kind: 'dm', id: hi });
  const gone = await thread(bob, ann, `?after=${next}&since=${clock.time}`);
  expect(gone.updates).toMatchObject([{ id: hi, kind: 'unsent', text: 'Message unsent' }]);
  await server.restart();
  const left = await thread(bob, ann);
  expect(left.messages[1].quote).toMatchObject({ gone: true });
  expect(JSON.stringify(left)).not.toContain('Hello Bob');
});

test('a message that was there before is not told as new once a newer one has been read', async () => {
  const [ann, bob, cat] = (await friends('ann', 'bob', 'cat')) as [Person, Person, Person];
  await write(bob, ann, 'Hi');
  await write(cat, ann, 'Hello');
  const { newest } = await poll(ann);
  await thread(ann, cat);
  expect(await poll(ann)).toMatchObject({ unread: 1, newest: { key: newest.key } });
  const next = await idOf(write(bob, ann, 'Are you there?'));
  expect((await poll(ann)).newest).toMatchObject({ key: String(next), username: 'bob' });
});

test('past the page, nobody writes to whom the rules keep away', async () => {
  const mia = await openKid(server, 'mia');
  const [ann, bob] = (await friends('ann', 'bob')) as [Person, Person];
  const tom = await teen(server, 'tom');
  const stranger = await grownUp(server, 'stranger');
  await befriend(ann, mia);
  await befriend(tom, mia);
  const { id: game } = await publishPack(tom);
  const mine = new Map<Person, number>();
  for (const [from, to] of [
    [tom, mia],
    [bob, ann],
  ] as const) {
    mine.set(from, await idOf(write(from, to, 'We are friends')));
  }
  await mia('POST /social/friends/remove', { username: 'tom' });
  await ann('POST /social/friends/block', { username: 'bob' });

  for (const [who, other] of [
    [stranger, mia],
    [stranger, ann],
    [tom, mia],
    [bob, ann],
    [bob, mia],
    [mia, bob],
  ] as const) {
    const { username } = other;
    const id = mine.get(who) ?? 1;
    const tries = {
      send: await write(who, other, 'Hello'),
      reply: await write(who, other, 'Hello', { reply_to: id }),
      typing: await who('POST /social/typing', { username }),
      share: await who('POST /social/share-chat', {
        kind: 'game',
        id: game,
        to: `u:${username}`,
        text: '',
      }),
      'new chat': await who('POST /social/chat', { name: '', usernames: [username] }),
      react: await who('POST /social/msg/react', { kind: 'dm', id, emoji: '👍' }),
      edit: await who('POST /social/msg/edit', { kind: 'dm', id, text: 'Hello' }),
    };
    for (const [act, { status }] of Object.entries(tries)) {
      expect([who.username, act, username, status >= 403]).toEqual([
        ...[who.username, act, username, true],
      ]);
    }
  }
  // Own words can still be taken back.
  const unsend = { kind: 'dm', id: mine.get(tom) };
  expect((await tom('POST /social/msg/unsend', unsend)).status).toBe(200);
  expect(textsOf(await thread(mia, tom))).toEqual(['Message unsent']);
});

test('the filter reads every message, and every edit like a new one', async () => {
  const [ann, bob] = (await friends('ann', 'bob')) as [Person, Person];
  const id = await idOf(write(ann, bob, 'Hi'));
  const phone = 'Call me: 604 555 0123';
  for (const { status, j } of [
    await write(ann, bob, phone),
    await ann('POST /social/msg/edit', { kind: 'dm', id, text: phone }),
    await ann('POST /social/chat', { name: phone.slice(9), usernames: ['bob'] }),
  ]) {
    expect([status, j.code]).toEqual([400, 'filtered']);
  }
  clock.time += 15 * 60_000;
  expect((await ann('POST /social/msg/edit', { kind: 'dm', id, text: 'Hey' })).status).toBe(403);
  expect(textsOf(await thread(bob, ann))).toEqual(['Hi']);
});

test('who is no friend gets one message through, and never learns whether it was read', async () => {
  const ann = await teen(server, 'ann');
  const bob = await teen(server, 'bob');
  expect((await write(ann, bob, 'Hi')).status).toBe(403);
  await bob('POST /social/privacy', { msg: 'requests' });
  expect(await thread(ann, bob)).toMatchObject({ request: 'start', can_send: true });
  expect((await write(ann, bob, 'I liked your game')).status).toBe(200);
  expect((await write(ann, bob, 'Hello?')).status).toBe(403);

  const cat = await teen(server, 'cat');
  const oops = await idOf(write(cat, bob, 'Oops'));
  await cat('POST /social/msg/unsend', { kind: 'dm', id: oops });
  const unsent = await thread(cat, bob);
  expect([unsent.request, unsent.can_send]).toEqual([undefined, false]);
  expect(await inbox(bob)).toMatchObject({ msg_requests: 1, chats: [] });
  expect((await poll(bob)).unread).toBe(0);
  expect(await thread(bob, ann)).toMatchObject({ request: 'incoming', can_send: false });
  expect(await thread(ann, bob)).toMatchObject({ request: 'outgoing', seen_id: 0 });

  await bob('POST /social/msgrequests/accept', { username: 'ann' });
  expect((await write(ann, bob, 'Nice!')).status).toBe(200);
  expect((await write(bob, ann, 'Thanks')).status).toBe(200);
  // Friends for a while, and then no more: what was accepted before counts no longer.
  await befriend(ann, bob);
  await poll(ann);
  await bob('POST /social/friends/remove', { username: 'ann' });
  await thread(bob, ann);
  expect(await thread(ann, bob)).toMatchObject({ request: 'start', seen_id: 0 });
  expect((await write(bob, ann, 'Hello?')).status).toBe(403);

  await write(ann, bob, 'Are you there?');
  await bob('POST /social/msgrequests/delete', { username: 'ann' });
  expect((await bob('GET /social/msgrequests')).j.requests).toEqual([]);
  expect(textsOf(await thread(bob, ann))).toEqual([]);
  const waits = await thread(ann, bob);
  expect(waits).toMatchObject({ request: 'outgoing', can_send: false, seen_id: 0 });
  expect(textsOf(waits)).toContain('Are you there?');
});

test('a group chat pauses while somebody in it is no friend of a kid, and is silent about blocks', async () => {
  const [ann, bob, cyd] = (await friends('ann', 'bob', 'cyd')) as [Person, Person, Person];
  const mia = await openKid(server, 'mia');
  await befriend(ann, mia);
  const made = await ann('POST /social/chat', { name: '', usernames: ['bob', 'cyd'] });
  const chat = `/social/chat/${made.j.id}`;
  const look = async (who: Person, query = '') => (await who(`GET ${chat}${query}`)).j;
  const say = (who: Person, text: string) => who(`POST ${chat}/messages`, { text });
  await say(bob, 'Before Mia came');
  expect(await look(ann)).toMatchObject({ title: 'bob, cyd', can_send: true, i_own: true });
  expect(await poll(cyd)).toMatchObject({ chat_unread: 1, newest: { chat: made.j.id } });

  expect((await bob(`POST ${chat}/add`, { username: 'mia' })).status).toBe(403);
  for (let again = 0; again < 2; again++) {
    expect((await ann(`POST ${chat}/add`, { username: 'mia' })).status).toBe(200);
  }
  expect(await look(bob)).toMatchObject({ can_send: false, problem: 'kid_friends' });
  for (const { status } of [
    await say(bob, 'Hi Mia'),
    await bob(`POST ${chat}/rename`, { name: 'Hi Mia' }),
    await bob('POST /social/typing', { chat: made.j.id }),
  ]) {
    expect(status).toBe(403);
  }
  expect(JSON.stringify(await look(mia))).not.toContain('Before Mia came');
  for (const other of [bob, cyd]) await befriend(other, mia);
  expect((await say(bob, 'Hi Mia')).status).toBe(200);
  expect((await cyd(`POST ${chat}/remove`, { username: 'mia' })).status).toBe(403);
  await ann(`POST ${chat}/remove`, { username: 'mia' });
  expect((await mia(`GET ${chat}`)).status).toBe(404);

  const before = await look(bob);
  const last = before.messages.at(-1).id;
  await bob('POST /social/friends/block', { username: 'cyd' });
  await say(cyd, 'Can you read this?');
  const seen = await look(bob, `?after=${last}&since=${before.now}`);
  expect(seen).toMatchObject({
    can_send: false,
    problem: 'blocked',
    messages: [{ kind: 'hidden' }],
  });
  expect(JSON.stringify(seen)).not.toContain('read this');
  // Whoever was blocked must not learn of it: for them bob has just never been there.
  const cyds = [await look(cyd), await look(cyd, `?after=${last}&since=${before.now}`)];
  expect(cyds[0]).toMatchObject({ can_send: true });
  expect(JSON.stringify([cyds, await inbox(cyd)])).not.toMatch(/hidden|Hi Mia|"bob"/i);
  expect(await look(ann)).not.toHaveProperty('problem');
  expect((await poll(bob)).chat_unread).toBe(0);
});

test('what somebody behind a block did in a group chat stays hidden when they leave, and comes back', async () => {
  const [ann, bob, cyd] = (await friends('ann', 'bob', 'cyd')) as [Person, Person, Person];
  await bob('PUT /social/profile', { display_name: 'Bobby', bio: '', avatar: {} });
  const { id } = (await ann('POST /social/chat', { name: '', usernames: ['cyd'] })).j;
  const chat = `/social/chat/${id}`;
  const say = (who: Person, text: string, more = {}) =>
    idOf(who(`POST ${chat}/messages`, { text, ...more }));
  await ann(`POST ${chat}/add`, { username: 'bob' });
  await bob(`POST ${chat}/rename`, { name: 'The den of Bob' });
  const first = await say(bob, 'Bob was here');
  await say(cyd, 'He was', { quote_id: first });
  const seen = async (who: Person) =>
    JSON.stringify([
      (await who(`GET ${chat}`)).j,
      await inbox(who),
      (await who(`GET /social/chat-search?q=was&chat=${id}`)).j,
      (await who(`GET /social/thread/chat/${first}`)).j,
    ]);
  const before = [await seen(ann), await seen(cyd)];
  expect(before[0]).toContain('ann added Bobby.');
  await ann('POST /social/friends/block', { username: 'bob' });
  await cyd('POST /social/friends/block', { username: 'ann' });
  await say(bob, 'Bob says bye');
  await bob(`POST ${chat}/leave`);
  expect(await seen(ann)).not.toMatch(/bob|cyd/i);
  expect(await seen(cyd)).toMatch(/Bob was here.*Bob says bye.*Bobby left/);
  await ann('POST /social/friends/unblock', { username: 'bob' });
  await cyd('POST /social/friends/unblock', { username: 'ann' });
  expect(await seen(ann)).toMatch(/ann added Bobby.*Bob was here.*Bob says bye/);
});

test('a chat that begins paused stands in the lists, and a kid reads only what she or a friend called it', async () => {
  const [ann, bob] = (await friends('ann', 'bob')) as [Person, Person];
  const mia = await openKid(server, 'mia');
  await befriend(ann, mia);
  const named = { name: 'Lava crew', usernames: ['bob', 'mia'] };
  const { id } = (await ann('POST /social/chat', named)).j;
  const names = async (who: Person) =>
    (await inbox(who)).chats.map((row: { display_name: string }) => row.display_name);
  expect([await names(ann), await names(mia)]).toEqual([['Lava crew'], ['Lava crew']]);
  for (const [namer, read] of [
    [mia, 'Our den'],
    [bob, 'ann, bob'],
  ] as const) {
    await befriend(bob, mia);
    await namer(`POST /social/chat/${id}/rename`, { name: 'Our den' });
    expect(await names(mia)).toEqual(['Our den']);
    await mia('POST /social/friends/remove', { username: 'bob' });
    expect(await names(mia)).toEqual([read]);
  }
});

test('a report keeps the words that their sender takes back', async () => {
  const [ann, bob] = (await friends('ann', 'bob')) as [Person, Person];
  const id = await idOf(write(bob, ann, 'You are so mean'));
  const report = { kind: 'message', username: 'bob', message_id: id, reason: 'mean', note: '' };
  expect((await ann('POST /social/report', report)).status).toBe(200);
  await bob('POST /social/msg/unsend', { kind: 'dm', id });
  expect(JSON.stringify(await thread(ann, bob))).not.toContain('so mean');
  const page = server.logged.flatMap((line) => line.match(/http:\S+/)?.[0] ?? []).at(-1);
  expect(await (await fetch(page!)).text()).toContain('You are so mean');
});

test('threads, search, what is sent into a chat, and chats that are put away', async () => {
  const [ann, bob] = (await friends('ann', 'bob')) as [Person, Person];
  const root = await idOf(write(ann, bob, 'Who builds the castle?'));
  const reply = await idOf(write(bob, ann, 'Me!', { reply_to: root }));
  expect((await bob(`GET /social/thread/dm/${root}`)).j).toMatchObject({
    root: { id: root, thread: { count: 1 } },
    replies: [{ id: reply, text: 'Me!' }],
  });
  const { status, j } = await ann(`GET /social/thread/dm/${reply}`);
  expect([status, j.code, j.root_id]).toEqual([409, 'not_root', root]);
  const cyd = await teen(server, 'cyd');
  expect((await cyd(`GET /social/thread/dm/${root}`)).status).toBe(404);
  expect((await poll(ann)).notif_unread).toBeGreaterThan(0);

  const { id: game } = await publishPack(bob);
  await bob('POST /social/share-chat', { kind: 'game', id: game, to: 'u:ann', text: '' });
  expect((await thread(ann, bob)).messages.at(-1)).toMatchObject({
    text: 'Shared Lava Run',
    card: { kind: 'game', id: game, title: 'Lava Run', by: 'bob' },
  });
  const { post } = (await bob('POST /social/posts', { text: 'My castle', privacy: 'friends' })).j;
  await bob('POST /social/share-chat', { kind: 'post', id: post.id, to: 'u:ann', text: 'Look!' });
  const cardNow = async () => (await thread(ann, bob)).messages.at(-1).card;
  expect(await cardNow()).toMatchObject({ id: post.id, text: 'My castle' });
  await bob(`POST /social/posts/${post.id}/delete`, {});
  expect(await cardNow()).toMatchObject({ kind: 'post', gone: true });
  await bob('POST /social/invite-all', { game_id: game });
  expect((await inbox(ann)).chats[0].last.kind).toBe('invite');

  const found = (await ann('GET /social/chat-search?q=CASTLE&with=bob')).j;
  expect(found).toMatchObject({ results: [{ id: root, mine: true }], more: false });

  await ann('POST /social/chat-pref', { username: 'bob', archive: true });
  expect(await inbox(ann)).toMatchObject({ archived: 1, chats: [] });
  expect((await poll(ann)).unread).toBe(0);
  await write(bob, ann, 'Are you there?');
  expect(await inbox(ann)).toMatchObject({ archived: 0, chats: [{ username: 'bob' }] });
});
