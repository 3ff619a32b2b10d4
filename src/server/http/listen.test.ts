import { request } from 'node:http';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { WebSocket } from 'ws';
import { type Answer, inTime, type Listening, listen, ok, refuse } from '.';

let server: Listening;
beforeAll(async () => {
  server = await listen({
    routes: [{ 'GET /config': () => ok({}), 'GET /play/:id': () => ok({}) }],
    sockets: { 'GET /mp/:id/ws': (_request, socket) => void socket.close() },
    forGames: ['GET /play/:id', 'GET /mp/:id/ws'],
    port: 0,
    log: () => {},
  });
});
afterAll(() => server.close());

test('an answer that takes long begins at once, and ends with what came', async () => {
  let finish = (_: unknown) => {};
  const found = new Promise<Answer>((resolve) => {
    finish = (json) => resolve(refuse(502, String(json)));
  });
  const slow = await listen({
    routes: [{ 'GET /slow': () => inTime(found, 10), 'GET /quick': () => inTime(found, 10_000) }],
    port: 0,
    log: () => {},
  });
  try {
    const reply = await fetch(`${slow.url}/slow`);
    expect(reply.status).toBe(200);
    finish('No AI.');
    expect(await reply.json()).toEqual({ error: 'No AI.' });
    expect((await fetch(`${slow.url}/quick`)).status).toBe(502);
  } finally {
    await slow.close();
  }
});

function statusFor(
  host: string,
  path = '/config',
  headers: Record<string, string> = {},
): Promise<number | undefined> {
  return new Promise((done, fail) => {
    request(server.url + path, { headers: { host, ...headers } }, (reply) => {
      reply.resume();
      done(reply.statusCode);
    })
      .on('error', fail)
      .end();
  });
}

test.each([
  ['127.0.0.1:PORT', 200],
  ['localhost:PORT', 200],
  ['games.evil.example:PORT', 403],
  ['127.0.0.1.evil.example:PORT', 403],
  ['localhost', 403],
  ['localhost:1', 403],
])('a request to %s gets %i', async (host, status) => {
  expect(await statusFor(host.replace('PORT', new URL(server.url).port))).toBe(status);
});

test.each([
  // A published game finds what it needs under its own name, and nothing else there.
  ['lava.localhost:PORT', '/play/lava', undefined, 200],
  ['lava.localhost:PORT', '/play/lava', 'http://lava.localhost:PORT', 200],
  ['lava.localhost:PORT', '/play/maze', undefined, 404],
  ['lava.localhost:PORT', '/config', undefined, 404],
  ['lava.maze.localhost:PORT', '/play/lava', undefined, 403],
  // Nor does any page find it elsewhere.
  ['127.0.0.1:PORT', '/config', 'http://127.0.0.1:PORT', 200],
  ['127.0.0.1:PORT', '/config', 'http://lava.localhost:PORT', 403],
  ['127.0.0.1:PORT', '/config', 'https://evil.example', 403],
  ['127.0.0.1:PORT', '/config', 'null', 403],
])('%s%s, asked by a page of %s, gets %i', async (host, path, origin, status) => {
  const { port } = new URL(server.url);
  const own = (text: string) => text.replace('PORT', port);
  expect(await statusFor(own(host), path, origin ? { origin: own(origin) } : {})).toBe(status);
});

test.each([
  ['127.0.0.1:PORT', 'http://127.0.0.1:PORT', 'lava', true],
  ['127.0.0.1:PORT', 'http://lava.localhost:PORT', 'lava', false],
  ['lava.localhost:PORT', 'http://lava.localhost:PORT', 'lava', true],
  ['lava.localhost:PORT', 'http://lava.localhost:PORT', 'maze', false],
])('a socket to %s from a page of %s about %s opens: %s', async (host, origin, game, opens) => {
  const { port } = new URL(server.url);
  const own = (text: string) => text.replace('PORT', port);
  const headers = { host: own(host), origin: own(origin) };
  const socket = new WebSocket(`ws://127.0.0.1:${port}/mp/${game}/ws`, { headers });
  const opened = await new Promise((done) => {
    socket.on('open', () => done(true));
    socket.on('error', () => done(false));
  });
  expect(opened).toBe(opens);
});

test('an odd address for a connection that stays open does not end the server', async () => {
  const socket = new WebSocket(`${server.url.replace('http', 'ws')}//`);
  await new Promise((done) => socket.on('error', done));
  expect((await fetch(`${server.url}/config`)).status).toBe(200);
});
