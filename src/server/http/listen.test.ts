import { request } from 'node:http';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { WebSocket } from 'ws';
import { type Answer, inTime, type Listening, listen, ok, refuse } from '.';

let server: Listening;
beforeAll(async () => {
  server = await listen({ routes: [{ 'GET /config': () => ok({}) }], port: 0, log: () => {} });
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

function statusFor(host: string): Promise<number | undefined> {
  return new Promise((done, fail) => {
    request(`${server.url}/config`, { headers: { host } }, (reply) => {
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

test('an odd address for a connection that stays open does not end the server', async () => {
  const socket = new WebSocket(`${server.url.replace('http', 'ws')}//`);
  await new Promise((done) => socket.on('error', done));
  expect((await fetch(`${server.url}/config`)).status).toBe(200);
});
