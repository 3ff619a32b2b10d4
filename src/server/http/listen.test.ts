import { request } from 'node:http';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Listening, listen, ok } from '.';

let server: Listening;
beforeAll(async () => {
  server = await listen({ routes: [{ 'GET /config': () => ok({}) }], port: 0, log: () => {} });
});
afterAll(() => server.close());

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
