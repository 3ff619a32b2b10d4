import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { createThumbs } from './thumbs';

const KIB = 1024;
const asked: string[] = [];
const ANSWERS: Record<string, [status: number, type: string, size: number]> = {
  1: [200, 'image/png; charset=x', 3],
  2: [200, 'image/gif', 3],
  3: [302, 'image/png', 3],
  4: [200, 'image/webp', 0],
  5: [200, 'image/webp', KIB * KIB],
  6: [200, 'image/webp', KIB * KIB + 1],
};
const server = createServer(({ url }, response) => {
  asked.push(url!);
  const [status, type, size] = ANSWERS[url!.at(-1)!]!;
  response.writeHead(status, { 'Content-Type': type, Location: '/g/abc123/thumb?v=1' });
  response.end(Buffer.alloc(size));
});
let thumb: ReturnType<typeof createThumbs>;
beforeAll(async () => {
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  thumb = createThumbs(`http://127.0.0.1:${(server.address() as AddressInfo).port}`);
});
afterAll(() => server.close());

test.each([
  ['a picture', 1, 'data:image/png;base64,AAAA'],
  ['another kind', 2, null],
  ['one that lies elsewhere', 3, null],
  ['an empty one', 4, null],
  ['a large one', 5, expect.stringMatching(/^data:image\/webp;base64,A/)],
  ['a too large one', 6, null],
])('%s', async (_what, version, picture) => {
  expect(await thumb(`/g/abc123/thumb?v=${version}`)).toEqual(picture);
});

test('a picture is fetched once, and nothing else is asked for', async () => {
  asked.length = 0;
  await thumb('/gs/abcdef2/img.jpg?v=11');
  await thumb('/gs/abcdef2/img.jpg?v=11');
  expect(await thumb('/wallet?v=1')).toBe(null);
  expect(await thumb('//evil.example/g/abc123/thumb?v=1')).toBe(null);
  expect(asked).toEqual(['/gs/abcdef2/img.jpg?v=11']);
});
