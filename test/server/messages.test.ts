import { afterEach, beforeEach, expect, test } from 'vitest';
import type { ChatMessage } from '../../src/common/social/messages';
import { type LocalServer, localServer } from './local-server';
import { befriend, grownUp, openKid, type Person, teen } from './people';
import { publishPack } from './publish-pack';

let server: LocalServer;
let time: number;

beforeEach(async () => {
  time = Date.parse('2026-03-10T12:00:00Z');
  server = await localServer({ now: () => time });
});
afterEach(() => server.close());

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
  time += 6000;
  expect((await thread(bob, ann)).typing).toBe(true);
  time += 2000;
  expect((await thread(bob, ann)).typing).toBe(false);

  const { j: reacted } = await bob('POST /social/msg/react', { kind: 'dm', id: hi, emoji: '👍' });
  expect(reacted.reactions).toEqual([{ e: '👍', n: 1, mine: true }]);
  await ann('POST /social/msg/edit', { kind: 'dm', id: hi, text: 'Hello Bob!' });
  const next = await idOf(write(ann, bob, 'Come and play', { quote_id: hi }));
  const news = await thread(bob, ann, `?after=${hi}&since=${open.now}`);
  expect(news).toMatchObject({
    messages: [{ id: next, quote: { id: hi, name: 'ann', text: 'Hello Bob!' } }],
    updates: [{ id: hi, text: 'Hello Bob!', edited_at: time, reactions: [{ e: '👍', n: 1 }] }],
  });
  time += 1;
  expect((await thread(bob, ann, `?after=${next}&since=${time}`)).updates).toEqual([]);

  await ann('POST /social/msg/unsend', { kind: 'dm', id: hi });
  const gone = await thread(bob, ann, `?after=${next}&since=${time}`);
  expect(gone.updates).toMatchObject([{ id: hi, kind: 'unsent', text: 'Message unsent' }]);
  await server.restart();
  const left = await thread(bob, ann);
  expect(left.messages[1].quote).toMatchObject({ gone: true });
  expect(JSON.stringify(left)).not.toContain('Hello Bob');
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
        ...{ kind: 'game', id: game, to: `u:${username}`, text: '' },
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
  time += 15 * 60_000;
  expect((await ann('POST /social/msg/edit', { kind: 'dm', id, text: 'Hey' })).status).toBe(403);
  expect(textsOf(await thread(bob, ann))).toEqual(['Hi']);
});
