/*
 * Takes games through publishing: upload in parts, new versions, pictures, refusals and the plans
 * for multiplayer servers. One server with two accounts, mia and tom, serves the whole file, so
 * games pile up and tests look theirs up by id. Tests that restart the server or need other
 * settings start their own as `home` and close it. Results are read where players would meet them,
 * at the play address, or in the folder of the server.
 */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { CHUNK } from '../../src/server/games/published';
import { browse } from '../helpers/browse';
import { JPEG, jpegWith } from '../helpers/clip';
import { writeFiles } from '../helpers/folder';
import { localServer } from './local-server';
import { grownUp } from './people';
import { GAME, packOf, publisher, publishPack } from './publish-pack';

let server: Awaited<ReturnType<typeof localServer>>;
let mia: Awaited<ReturnType<typeof publisher>>;
let tom: typeof mia;

beforeAll(async () => {
  server = await localServer();
  mia = await publisher(server, 'mia');
  tom = await publisher(server, 'tom');
});
afterAll(() => server.close());

test('a game goes up in parts, and plays as it was until the next one is whole', async () => {
  // One byte more than a part holds, so that two parts are needed.
  const { id, begun, ended } = await publishPack(mia, packOf(CHUNK + 1));
  expect(begun.j.updated).toBe(false);
  expect(ended.j.url).toBe(`${server.url()}/play/${id}`);
  const pack = async () => (await fetch(`${server.url()}/play/${id}/game.pck`)).text();
  expect(await pack()).toBe(packOf(CHUNK + 1).toString());

  // Another letter and another length, so the two versions cannot be mistaken for each other.
  const next = packOf(CHUNK + 9, 'y');
  const { j } = await mia('POST /games/publish', { ...GAME, id, pckBytes: next.length });
  expect(j).toMatchObject({ id, updated: true });
  await mia(`PUT /games/${id}/pck/${j.version}/0`, next.subarray(0, CHUNK));
  // Part 1 is still missing, so the version cannot be finished and the old pack must go on
  // playing. The refusal keeps part 0: sending part 1 is enough to complete it below.
  expect(await mia(`POST /games/${id}/finalize`, { version: j.version })).toMatchObject({
    status: 404,
  });
  expect(await pack()).toBe(packOf(CHUNK + 1).toString());
  await mia(`PUT /games/${id}/pck/${j.version}/1`, next.subarray(CHUNK));
  // Two at once: the first one took too long for whoever asked.
  const finalize = () => mia(`POST /games/${id}/finalize`, { version: j.version });
  // Both must succeed, so finalizing a version that is being or has been finalized is no error.
  const replies = await Promise.all([finalize(), finalize()]);
  expect(replies.map(({ status }) => status)).toEqual([200, 200]);
  expect(await pack()).toBe(next.toString());
  // The answer got lost on its way, so it is asked for again.
  expect(await finalize()).toMatchObject({
    status: 200,
    j: { url: `${server.url()}/play/${id}` },
  });
  expect((await tom(`POST /games/${id}/finalize`, { version: j.version })).status).toBe(404);
});

test('a link leads to the game’s own address, where one can read the licence of the engine', async () => {
  const home = await localServer({ engineNotice: 'Free for everybody' });
  const { id } = await publishPack(await publisher(home, 'ann'), packOf(9));
  const page = `http://${id}.localhost:${new URL(home.url()).port}/play/${id}`;
  // `fetch` would follow the redirect by itself; `manual` keeps the first answer, whose `location`
  // is what is tested.
  const shared = await fetch(`${home.url()}/play/${id}`, { redirect: 'manual' });
  expect(shared.headers.get('location')).toBe(page);
  const [, link] = /<a id="engine" href="([^"]+)"/.exec(await browse(page))!;
  // The link may be relative, so it is resolved against the page that it was found on.
  expect(await browse(new URL(link!, page).href)).toBe('Free for everybody');
  await home.close();
});

test('links go on working after a restart, for which the server keeps its port', async () => {
  const home = await localServer({ port: undefined });
  const before = home.url();
  await home.restart();
  // The address includes the port, so equal addresses mean that the port is the same.
  expect(home.url()).toBe(before);
  await home.close();
});

/**
 * The thumb address takes raw bytes, so the start of the data URL is cut off and the rest decoded.
 */
const bytesOf = (picture: string) => Buffer.from(picture.split(',')[1]!, 'base64');

test('the picture of a game goes the way of all others', async () => {
  const { id } = await publishPack(mia, packOf(99));
  const put = (picture: string) => mia(`PUT /games/${id}/thumb`, bytesOf(picture));
  expect((await put(jpegWith({ side: 23_000 }))).status).toBe(400);
  // A note about a place is no reason to refuse a picture, but it must not reach those who see it.
  // The upload succeeds, and the picture that is shown lacks the note.
  expect((await put(jpegWith({ note: 'GPS 53 N 4 E' }))).status).toBe(200);
  expect(server.logged.at(-1)).toContain('nobody looked');
  const shown = await fetch(`${server.url()}/g/${id}/thumb`);
  expect(shown.headers.get('content-type')).toBe('image/jpeg');
  expect(await shown.text()).not.toContain('GPS');
});

test('packs of publishes that were killed go at the next start', async () => {
  let hours = 0;
  // `hours` is read at each call, so raising it later moves the clock of a server that is already
  // running.
  const home = await localServer({ now: () => Date.now() + hours * 3_600_000 });
  const maker = await publisher(home);
  const { id } = await publishPack(maker);
  // Begun and given its one part, but never finalized, as if the publish had been killed there.
  const { j } = await maker('POST /games/publish', { ...GAME, id, pckBytes: 99 });
  await maker(`PUT /games/${id}/pck/${j.version}/0`, packOf(99));
  // Plants a pack of an older version, such as a replacement could leave behind.
  writeFiles(home.stateFolder, { [`published/${id}/0.pck`]: 'replaced' });
  const files = () => readdirSync(join(home.stateFolder, 'published', id)).sort();
  await home.restart();
  // The old pack goes at once. `2` holds the unfinished upload and stays for now, since its maker
  // may still be sending; two hours later it goes too. `1.pck` is the version that plays and has
  // to survive both starts.
  expect(files()).toEqual(['1.pck', '2']);
  hours = 2;
  await home.restart();
  expect(files()).toEqual(['1.pck']);
  await home.close();
});

test('nobody changes the game of another player', async () => {
  const { id } = await publishPack(mia, packOf(99));
  // Naming the id of somebody else is not refused: tom gets a new game with its own id, and mia's
  // is left alone.
  const stolen = await publishPack(tom, packOf(50), { id });
  expect(stolen.id).not.toBe(id);
  // Mia begins a real upload first, so that the version exists and tom's 404 can only come from
  // whose game it is.
  const { j } = await mia('POST /games/publish', { ...GAME, id, pckBytes: 50 });
  expect((await tom(`PUT /games/${id}/pck/${j.version}/0`, packOf(50))).status).toBe(404);
  expect((await tom(`PUT /games/${id}/thumb`, bytesOf(JPEG))).status).toBe(404);
  expect((await tom('POST /mp/plan', { gameId: id, plan: 'free' })).status).toBe(404);
});

// Each row spoils one thing in a game that would pass, and the first column has to appear in the
// error. 52,428,801 is one byte over 50 MiB (50 × 1,048,576), and the last address only begins
// like Roblox but belongs to another domain.
test.each([
  ['a word that is not OK', { title: 'shit game' }],
  ['phone numbers', { description: 'call me: 555 123 4567' }],
  ['at least 3 letters', { title: 'ab' }],
  ['too big', { pckBytes: 52_428_801 }],
  ['no link', { engine: 'roblox', robloxUrl: 'https://roblox.evil.example/games/12345' }],
])('a game is refused for %s: %o', async (why, wrong) => {
  const { status, j } = await mia('POST /games/publish', { ...GAME, pckBytes: 9, ...wrong });
  expect(status).toBeGreaterThanOrEqual(400);
  expect(j.error).toContain(why);
});

test('a paid server starts by its page, once, and survives a new version of the game', async () => {
  // The helper confirms ann's age first; mia and tom never went through that.
  const ann = await grownUp(server, 'ann');
  const { id } = await publishPack(ann, packOf(99));
  const plan = async () => {
    const { j } = await ann('GET /mp/mine');
    return j.games.find((game: { id: string }) => game.id === id).plan;
  };
  expect(await plan()).toBe(null);
  const { j } = await ann('POST /mp/plan', { gameId: id, plan: 'paid', maxPlayers: 8 });
  expect((await plan()).status).toBe('pending');
  // Opening the page only shows it. It takes the POST to turn `pending` into `active`.
  const page = await fetch(j.url);
  expect(await page.text()).toContain('No money moves');
  await fetch(j.url, { method: 'POST' });
  expect(await plan()).toEqual({ plan: 'paid', status: 'active', max_players: 8 });
  // The page is used up by the first POST, so pressing twice cannot start the plan twice.
  expect(await (await fetch(j.url, { method: 'POST' })).text()).toContain('not there any more');

  // The plan belongs to the game and not to a version, so publishing under the same id keeps it.
  await publishPack(ann, packOf(98), { id });
  expect((await plan()).status).toBe('active');
});

test('the free server goes on until the paid one is paid for', async () => {
  const eve = await grownUp(server, 'eve');
  const { id } = await publishPack(eve, packOf(99));
  // Eve has just this one game, so the first in the list is the right one.
  const plan = async () => (await eve('GET /mp/mine')).j.games[0].plan;
  await eve('POST /mp/plan', { gameId: id, plan: 'free', maxPlayers: 4 });
  const { j } = await eve('POST /mp/plan', { gameId: id, plan: 'paid', maxPlayers: 4 });
  // An order that is not paid for must not replace what runs: the free plan is still shown, with
  // its 4 players.
  expect(await plan()).toEqual({ plan: 'free', status: 'active', max_players: 4 });
  await fetch(j.url, { method: 'POST' });
  // The order said 4 players, but the paid plan starts with 8.
  expect(await plan()).toEqual({ plan: 'paid', status: 'active', max_players: 8 });
});
