import { expect, test } from 'vitest';
import { WebSocket } from 'ws';
import { measureWork } from '../helpers/processes';
import { befriend, teen } from './people';
import { publisher, publishPack } from './publish-pack';
import { useServer } from './use-server';

/** What would keep the server from answering everybody else. */
const { server, clock } = useServer();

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
  if (what !== 'chat') return;
  await tom(`POST /social/chat/${all[0]!.j.id}/leave`);
  expect([(await make()).status, (await make()).status]).toEqual([200, 400]);
});
