/*
 * Tries describing and drawing pictures, with what each costs and when it is refused. Pictures
 * travel as data URLs in JSON, and the wallet and the hourly count are read back to see that a
 * refusal took nothing. Most tests use the shared server, which measures and draws by itself. The
 * last one starts a second server with a provider that the test plays, to see when its answers are
 * used and when the server falls back on its own.
 */
import { expect, test } from 'vitest';
import { makePng } from '../helpers/png';
import { startWebServer } from '../helpers/web-server';
import { localServer } from './local-server';
import { useServer } from './use-server';

const { server, clock } = useServer();

const url = (png: Buffer) => `data:image/png;base64,${png.toString('base64')}`;

/** Blue above, green below. */
function landscape(width = 60, height = 30): string {
  // Three bytes for each dot: red, green and blue.
  const dots = Buffer.alloc(width * height * 3);
  for (let at = 0; at < width * height; at++) {
    // `at` counts dots, so its bytes begin at `at * 3`. With 60 by 30 there are 1800 dots, and the
    // first 900 are the upper 15 rows.
    dots.set(at < (width * height) / 2 ? [40, 90, 230] : [40, 190, 60], at * 3);
  }
  return url(makePng(width, height, dots));
}

test('a picture is measured, charged once, and one that cannot be read costs nothing', async () => {
  const mia = await server.player();
  const { status, j } = await mia.post('/vision/describe', { image: landscape(), kind: 'image' });
  expect(status).toBe(200);
  expect(j.description).toMatchObject({
    setting: 'a medium bright, wide picture, blue at the top, green at the bottom',
    colors: ['blue', 'green'],
    style_notes: expect.stringContaining('What the picture shows is not known'),
  });
  // A player starts with 5 dollars and 60 looks an hour; this one took 0.001 and one look.
  expect(j.bvl).toMatchObject({ charged_usd: 0.001, balance_usd: 4.999, left_this_hour: 59 });

  // It begins like a PNG, so the first bytes alone must not be enough to pass.
  const broken = url(Buffer.from('\x89PNG no picture at all', 'latin1'));
  expect((await mia.post('/vision/describe', { image: broken })).status).toBe(422);
  // Only 20,000 dots in all, but 5000 wide: a long side is enough for a refusal.
  const bomb = landscape(5000, 4);
  expect((await mia.post('/vision/describe', { image: bomb })).status).toBe(422);
  // What follows the comma is not base64, so the request itself is wrong: 400, not 422.
  const markup = 'data:image/png;base64,"/><text>';
  expect((await mia.post('/vision/describe', { image: markup })).status).toBe(400);
  // Still the numbers from after the first picture, so the three refusals used up neither money
  // nor looks.
  expect((await mia.get('/wallet')).j.balance_usd).toBe(4.999);
  expect((await mia.get('/vision/status')).j.left_this_hour).toBe(59);
});

test('a picture is drawn from the words, the same one for the same seed', async () => {
  const mia = await server.player();
  const make = (prompt: string, more = {}) => mia.post('/image/generate', { prompt, ...more });
  const dragon = { size: 'square512', seed: 7 };
  const { j } = await make('Red Dragon, flying!', dragon);
  expect(j).toMatchObject({ width: 512, height: 512, seed: 7, bvl: { charged_usd: 0.002 } });
  // The whole data URL is compared, so drawing has to give the same bytes for the same words, size
  // and seed.
  expect((await make('Red Dragon, flying!', dragon)).j.image).toBe(j.image);
  expect((await make('Red Dragon, flying!', { ...dragon, seed: 8 })).j.image).not.toBe(j.image);

  // The drawing goes back in to be measured, which shows that the word `Red` reached the dots.
  const seen = (await mia.post('/vision/describe', { image: j.image })).j.description;
  expect(seen.colors).toContain('red');
  expect(seen.colors).not.toContain('green');

  // Nothing that it could draw: nothing is charged.
  const { balance_usd } = (await mia.get('/wallet')).j;
  // Earlier calls have charged already, so the balance is compared with the one read just before
  // and not with a fixed sum.
  expect(await make('blorp')).toMatchObject({ status: 422, j: { category: 'unknown' } });
  expect((await mia.get('/wallet')).j.balance_usd).toBe(balance_usd);
});

// The last three rows have to pass. They come close to a rule without breaking it: a rude word
// inside `peacock` and `cockpit`, numbers that are no address or phone number, and a fight without
// gore.
test.each([
  ['a shitty dragon', 'bad_words'],
  ['a bloody corpse', 'violence'],
  ['my house, 12 Long Street', 'private'],
  ['a peacock in a cockpit with a water pistol', undefined],
  ['4 cars drive to a castle, with the numbers 10 20 30 40', undefined],
  ['a zombie knight with a sword in lava', undefined],
])('“%s” is refused for: %s', async (prompt, category) => {
  const mia = await server.player();
  const { status, j } = await mia.post('/image/generate', { prompt, size: 'square512' });
  // Without a category the answer must be 200 and name none, so one line checks both kinds of
  // rows.
  expect([status, j.category]).toEqual([category ? 422 : 200, category]);
});

test('the hourly limit holds, also when all ask at once, and begins anew', async () => {
  const mia = await server.player();
  const { per_hour } = (await mia.get('/image/status')).j;
  const order = { prompt: 'a star', size: 'square512' };
  const make = () => mia.post('/image/generate', order).then(({ status }) => status);
  // The limit comes from the server, so the test follows it when it changes. Three more than
  // allowed go out together; if the count were only raised after drawing, all of them would get
  // through.
  const all = await Promise.all(Array.from({ length: per_hour + 3 }, make));
  expect(all.filter((status) => status === 200)).toHaveLength(per_hour);
  expect(await make()).toBe(429);
  // One millisecond past the hour, so that even the last of the pictures no longer counts.
  clock.time += 60 * 60 * 1000 + 1;
  expect(await make()).toBe(200);
});

test('a provider sees and draws; where it cannot, the server does it in its own way', async () => {
  const asked: { path?: string; body: Record<string, unknown> }[] = [];
  const replies: Record<string, unknown>[] = [];
  // Each request takes the next reply from the queue; when it is empty the provider answers 404. A
  // test thus queues a reply for each call that should succeed.
  const provider = await startWebServer(async (request, response) => {
    let body = '';
    for await (const chunk of request) body += chunk;
    asked.push({ path: request.url, body: JSON.parse(body) });
    const reply = replies.shift();
    response.writeHead(reply ? 200 : 404).end(JSON.stringify(reply ?? { error: 'No such model' }));
  });
  const seeing = await localServer({ provider: { url: provider.url, key: 'k', model: 'm' } });
  try {
    const mia = await seeing.player();
    // Deliberately untidy: a number among the objects, and a colour that is no list. The 7 has to
    // go, and `pink` has to become `['pink']`.
    const record = { genre: 'a kart race', objects: ['karts', 7], colors: 'pink', other: 'x' };
    // The record sits in a code block after some talk, so the server has to find the JSON in the
    // text.
    const content = `Sure!\n\`\`\`json\n${JSON.stringify(record)}\n\`\`\``;
    replies.push({ choices: [{ message: { content } }] });
    const image = landscape();
    const read = () => mia.post('/vision/describe', { image, hint: 'like this' });
    expect((await read()).j.description).toMatchObject({
      genre: 'a kart race',
      objects: ['karts'],
      colors: ['pink'],
    });
    expect(JSON.stringify(asked[0])).toContain(image);
    // Nothing is queued now. The provider fails, and the colours are those that the server
    // measures itself.
    expect((await read()).j.description.colors).toEqual(['blue', 'green']);

    const make = () => mia.post('/image/generate', { prompt: 'a star' });
    // The provider sends bare base64, and the server has to put the start of the data URL back.
    replies.push({ data: [{ b64_json: image.split(',')[1] }] });
    expect((await make()).j.image).toBe(image);
    expect((await make()).j).toMatchObject({ width: 1024, bvl: { charged_usd: 0.004 } });
    // Four calls and four requests: a failed one is not tried again at the provider.
    expect(asked.map(({ path }) => path)).toEqual([
      ...Array(2).fill('/chat/completions'),
      ...Array(2).fill('/images/generations'),
    ]);
  } finally {
    await seeing.close();
    await provider.close();
  }
});
