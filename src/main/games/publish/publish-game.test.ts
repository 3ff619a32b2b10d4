/*
 * Publishes Godot and Roblox games to a local server and checks what arrives there, what is
 * written down on this computer and what a failure leaves behind. Requests pass through
 * `intercept`, which notes them and lets `fault` answer in place of the server. Godot is played by
 * `runner`, which writes `pack` and says `lastWords`. Each test gets a new project folder and
 * fresh values for these, while the server, the template folder and the file of begun publishes
 * are shared by them all.
 */
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, truncateSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { pretendTemplate } from '../../../../test/helpers/web-engine';
import { localServer } from '../../../../test/server/local-server';
import { ENGINE, TEMPLATE } from '../../../common/games/web-engine';
import type { Answer, ApiRequest } from '../../../server/http';
import type { GodotRunner } from '../../engines';
import { PRESETS } from '../../engines';
import { PRESETS_BACKUP } from './export-presets';
import { publishGodot, publishRoblox } from './publish-game';
import { robloxListing, robloxStoreFile } from './publish-records';
import { ensureTemplate } from './template';

type Run = Awaited<ReturnType<GodotRunner['run']>>;

let server: Awaited<ReturnType<typeof localServer>>;
let token: string;
let root: string;
let requests: string[];
/** Answers in place of the server. */
let fault: (request: ApiRequest) => Answer | undefined;
/** What Godot leaves as the pack. */
let pack: Buffer;
/** What it says at its end. */
let lastWords: string;
const templateDir = newFolder();
const packs = join(newFolder(), 'packs');
const begunFile = join(newFolder(), 'begun.json');

beforeAll(async () => {
  server = await localServer({
    intercept: (request) => {
      // The text before the first slash is an empty piece, so `slice(3)` drops two segments:
      // `/x/y/pck/1/0` is noted as `pck/1/0` after its method.
      requests.push(`${request.method} ${request.path.split('/').slice(3).join('/')}`);
      return fault(request);
    },
  });
  // Set here as well as in `beforeEach`, which runs only after this hook: the requests of
  // `register` and `login` may already need them.
  requests = [];
  fault = () => undefined;
  await server.register('mia');
  token = String((await server.login('mia')).j.token);
  pretendTemplate(templateDir);
});
afterAll(() => server.close());

beforeEach(() => {
  root = newFolder();
  writeFileSync(join(root, 'project.godot'), '');
  requests = [];
  fault = () => undefined;
  pack = packOf(1000);
  lastWords = 'fine';
});

/**
 * A pack as far as `refuseNewer` reads it: the major number at byte 8 and the minor at byte 12,
 * both little-endian. The other bytes after the first four stay zero.
 */
function packOf(size: number, minor = 6): Buffer {
  const bytes = Buffer.alloc(size);
  bytes.write('GDPC');
  bytes.writeUInt32LE(4, 8);
  bytes.writeUInt32LE(minor, 12);
  return bytes;
}

const runner = {
  precheck: async () => null,
  importChanges: async () => null,
  run: async (args: string[]) => {
    // Checked during the run, because `withPreset` takes the settings away as soon as it ends.
    expect(readFileSync(join(root, PRESETS), 'utf8')).toContain('platform="Web"');
    // The last argument is the page, so `index.html` becomes `index.pck` beside it. An empty
    // `pack` writes no file, which `exportGodot` sees as size 0.
    if (pack.length > 0) writeFileSync(args.at(-1)!.replace(/html$/, 'pck'), pack);
    // The ERROR line is there in good runs too: such a line alone must not fail a publish, it only
    // explains one that failed.
    return { out: `ERROR: no lava\n${lastWords}\n` } as Run;
  },
};
const META = {
  title: 'Lava',
  description: '',
  kind: 'single' as const,
  asNew: false,
  robloxUrl: '',
};

function publish(more: Partial<typeof META> = {}) {
  const meta = { ...META, ...more };
  const common = { serverUrl: server.url(), token, meta, thumb: null, onProgress() {} };
  return publishGodot({ ...common, runner, root, templateDir, packs, begunFile });
}

test('a game keeps its link, until it is published as a new one', async () => {
  const place = 'location=+51.5007-000.1246/';
  // Written into the middle of the pack, the position must not be found in what the server hands
  // out.
  pack.write(place, 500);
  const first = await publish();
  expect(await (await fetch(`${first.url}/game.pck`)).text()).not.toContain(place);
  expect(first).toMatchObject({ updated: false, bytes: 1000 });
  expect(await publish({ title: 'Lava 2' })).toMatchObject({ url: first.url, updated: true });
  expect((await publish({ asNew: true })).url).not.toBe(first.url);
  // The file holds the last publish, and that one had the title of `META` again, not `Lava 2`.
  expect(JSON.parse(readFileSync(join(root, '.brimvale.json'), 'utf8'))).toMatchObject({
    title: 'Lava',
    publishedAt: expect.stringMatching(/T.*\.\d{3}Z$/),
  });
});

test('a game is not online twice when nobody heard that its first publish had worked', async () => {
  let finalize = '';
  fault = ({ path }) => {
    if (!path.endsWith('/finalize')) return undefined;
    finalize = path;
    // Refused at the last step, the publish has noted its id in `begunFile` but has not written
    // `.brimvale.json`.
    return { status: 403, json: {} };
  };
  await expect(publish()).rejects.toThrow('Press Publish to try again.');
  const first = finalize;
  // The upload that never ended is taken up, in place of a second one.
  await expect(publish()).rejects.toThrow('Press Publish to try again.');
  expect(finalize).toBe(first);
  fault = () => undefined;
  // Sent by hand, the last step now works on the server while the project still knows nothing of
  // it, as when the reply is lost on its way.
  const arrived = await fetch(server.url() + finalize, {
    method: 'POST',
    headers: { authorization: `Bearer ${token}` },
    body: JSON.stringify({ version: 2 }),
  });
  const { url } = await arrived.json();
  // The project has no record yet, so the id comes from `begunFile` and leads to the game that is
  // already online.
  expect(await publish()).toMatchObject({ url, updated: true });
  expect(readFileSync(begunFile, 'utf8')).toBe('{}');
});

test.each([
  ['none', null],
  ['their own', '[preset.0]\r\nname="Phone"'],
])('players with %s export settings have them again, also after a failure', async (_name, own) => {
  if (own) writeFileSync(join(root, PRESETS), own);
  // Matches by the start of the name, so a backup or its `.tmp` left behind would show up in the
  // list too.
  const now = () => readdirSync(root).filter((name) => name.startsWith(PRESETS));
  pack = Buffer.alloc(0);
  await expect(publish()).rejects.toThrow('Godot could not pack the game for the web. ERROR: no');
  expect(now()).toEqual(own ? [PRESETS] : []);
  if (own) expect(readFileSync(join(root, PRESETS), 'utf8')).toBe(own);

  // A publish that was cut off has left ours in its place.
  pack = packOf(99);
  writeFileSync(join(root, PRESETS), 'ours');
  // An empty backup stands for a project without settings, so `ours` is deleted; one with text is
  // moved over `ours`.
  writeFileSync(join(root, PRESETS_BACKUP), own ?? '');
  await publish();
  expect(now()).toEqual(own ? [PRESETS] : []);
});

test('half a pack, as a full disk leaves it, does not take the place of the game', async () => {
  // The pack itself has its full 1000 bytes and a good header, so only these words tell that the
  // export failed.
  lastWords = 'ERROR: Project export for preset "Brimvale Web" failed.';
  await expect(publish()).rejects.toThrow('Godot could not pack the game for the web.');
  expect(requests).toEqual([]);
});

test('a pack of a newer Godot is refused before everybody sees a black page', async () => {
  // At 99 bytes the pack is longer than the 16 of the header, so it gets past the size check and
  // is refused for its version.
  pack = packOf(99, TEMPLATE.godot.minor + 1);
  await expect(publish()).rejects.toMatchObject({
    code: 'export',
    message: expect.stringContaining('is newer'),
  });
  expect(requests).toEqual([]);
});

test('parts are as big as the server takes them; what may pass is tried again', async () => {
  pack = packOf(1_572_865);
  let busy = 2;
  // The first two tries of part 1 find `busy` at 2 and 1 and get a 503; the third finds 0 and
  // reaches the server. So part 1 is sent three times and part 0 once.
  fault = ({ path }) => (path.endsWith('/1') && busy-- > 0 ? { status: 503, json: {} } : undefined);
  await publish();
  expect(requests.filter((request) => request.includes('pck'))).toEqual([
    'PUT pck/1/0',
    ...Array(3).fill('PUT pck/1/1'),
  ]);
});

test.each([
  ['pck', 403, { error: 'No.' }, 'No.', { code: 'server', status: 403 }],
  [
    'pck',
    401,
    {},
    'Uploading the game stopped. Press Publish to try again.',
    { code: 'signed_out' },
  ],
  ['finalize', 200, { url: 'URL/play/abc123?x=1' }, 'The server sent back an unexpected link.', {}],
  ['finalize', 200, { url: 'https://evil.example/play/abc123' }, 'The server sent back', {}],
])('a server that answers %s with %i', async (step, status, json, message, error) => {
  // The table is built before the server runs, so its address is put in for `URL` only here.
  const own = JSON.parse(JSON.stringify(json).replace('URL', server.url()));
  fault = ({ path }) => (path.includes(step) ? { status, json: own } : undefined);
  await expect(publish()).rejects.toMatchObject({
    message: expect.stringContaining(message),
    ...error,
  });
  // Unlike the 503 above, these answers are final: the step is asked for once and not tried again.
  expect(requests.filter((request) => request.includes(step))).toHaveLength(1);
  expect(existsSync(join(root, '.brimvale.json'))).toBe(false);
});

test('a Roblox game is listed under the one way to write its link', async () => {
  const storeFile = join(newFolder(), 'deep', 'published-roblox.json');
  const list = (robloxUrl: string) =>
    publishRoblox({
      serverUrl: server.url(),
      token,
      storeFile,
      thumb: null,
      onProgress() {},
      place: undefined,
      meta: { ...META, robloxUrl },
    });
  const link = 'https://www.roblox.com/games/12345';
  // Spaces, capitals, another subdomain, the game's name and the query all fall away, so this is
  // stored under the same key as `link`, and the second call finds the id of the first.
  const { url } = await list(' https://WEB.Roblox.com/games/12345/My-Game?x=1 ');
  expect((await list(link)).url).toBe(url);
  expect(JSON.parse(readFileSync(storeFile, 'utf8'))).toMatchObject({
    last: link,
    [link]: { url },
  });
  for (const wrong of [
    'https://www.roblox.com/games/12',
    `${link}x`,
    'http://roblox.com/games/123',
  ]) {
    await expect(list(wrong)).rejects.toMatchObject({ code: 'bad_link' });
  }
});

test('two Roblox games have a listing each', async () => {
  const userData = newFolder();
  const list = (place: string | undefined, number: number) =>
    publishRoblox({
      serverUrl: server.url(),
      token,
      thumb: null,
      onProgress() {},
      place,
      storeFile: robloxStoreFile(userData),
      meta: { ...META, robloxUrl: `https://www.roblox.com/games/${number}` },
    });
  // The numbers used here have five digits, so the end of the link tells which game was found.
  const linkOf = (place?: string) => robloxListing(userData, place)?.robloxUrl?.slice(-5);
  await list(undefined, 11111); // as earlier releases wrote it
  expect(linkOf('place-1')).toBe('11111');
  await list('place-2', 22222);
  await list('place-3', 33333);
  // An entry without a place answered for `place-1` only while it was the last one. Now `place-1`
  // finds nothing, and asking without a place gives the last listing, 33333.
  expect(['place-1', 'place-2', 'place-3', undefined].map(linkOf)).toEqual([
    undefined,
    '22222',
    '33333',
    '33333',
  ]);
});

test('the web engine is downloaded once, and only the very file is used', async () => {
  const bytes = Buffer.from('an engine');
  const template = {
    name: 'engine.zip',
    bytes: bytes.length,
    sha256: createHash('sha256').update(bytes).digest('hex'),
  };
  const baseDir = newFolder();
  // Ten bytes where nine are expected, so the size gives it away; `an ENGINE` below has the right
  // size and fails by its hash.
  let sent: string | null = 'an engine!';
  fault = () =>
    sent === null
      ? { status: 500, json: {} }
      : { status: 200, type: 'application/zip', content: sent };
  const get = () => ensureTemplate({ baseDir, serverUrl: server.url(), onProgress() {}, template });
  await expect(get()).rejects.toThrow('The web game maker download was the wrong size.');
  sent = 'an ENGINE';
  await expect(get()).rejects.toThrow('did not match its safety check');
  expect(readdirSync(join(baseDir, ENGINE))).toEqual([]);
  sent = 'an engine';
  const zip = await get();
  // From here on a download can only end in error 500, so the next call can succeed only with the
  // file it already has.
  sent = null;
  expect(await get()).toBe(zip);
  // Cut to three bytes, the file is no longer accepted, and the error shows that a new download
  // was tried.
  truncateSync(zip, 3);
  await expect(get()).rejects.toThrow('(error 500)');
});
