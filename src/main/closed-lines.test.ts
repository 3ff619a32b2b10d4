import { setImmediate } from 'node:timers/promises';
import { Worker } from 'node:worker_threads';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { fetchText } from './ai/fetch-text';
import { createServerClient } from './app';

/** Answers, and closes each line soon after, as servers do; here without saying so before. */
const SERVER = `
  const { createServer } = require('node:net');
  const reply = 'HTTP/1.1 200 OK\\r\\nContent-Length: 2\\r\\n\\r\\n{}';
  const server = createServer((line) => {
    line.on('error', () => {});
    line.on('data', () => {
      line.write(reply);
      setTimeout(() => line.end(), 50);
    });
  });
  server.listen(0, '127.0.0.1', () =>
    require('node:worker_threads').parentPort.postMessage(server.address().port));
`;
let server: Worker;
let url: string;
beforeAll(async () => {
  server = new Worker(SERVER, { eval: true });
  url = `http://127.0.0.1:${await new Promise((done) => server.once('message', done))}`;
});
afterAll(() => server.terminate());

test.each([
  ['the AI', () => fetchText(url, { method: 'POST', body: '{}' }, { timeoutMs: 5000 })],
  ['the server', () => createServerClient(url, '1.0.0')('/', { method: 'POST', body: {} })],
])('a long write of files does not cut the line to %s', async (_to, ask) => {
  for (const pause of [async () => {}, setImmediate, async () => {}]) {
    expect(await ask()).toMatchObject({ status: 200 });
    await pause();
    // As hundreds of files do.
    Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, 300);
  }
});
