/*
 * Checks in a browser that a player's files and purchases follow a game to a host name of its own.
 * The test buys one pass with the key of the old address, plants that key and some saved files
 * there, and pays for a second pass before the game is first opened. Then it opens the game, waits
 * for the move to the new host and reads back what arrived. The function saves runs inside the
 * page, where it both plants and reads the files.
 */
import type { Browser } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { browse } from '../helpers/browse';
import { launchBrowser } from '../helpers/browser';
import { localServer } from '../server/local-server';
import { grownUp } from '../server/people';
import { publishPack } from '../server/publish-pack';

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
// After a failed launch there is no browser, and the ?. keeps a second error from covering the
// first.
afterAll(() => browser?.close());

const PK = 'ab'.repeat(32);
const HOME = '/userfs/godot/app_userdata';

/** As much of a pack as tells the name of its project. */
function packOf(name: string): Buffer<ArrayBuffer> {
  // For "Lava: Run" the twelve bytes hold 0, 4 and 9 as little-endian numbers, 9 being the length
  // of the name. It counts characters, which equals the bytes just for plain ASCII names.
  const numbers = Buffer.alloc(12);
  numbers.writeUInt32LE(4, 4);
  numbers.writeUInt32LE(name.length, 8);
  return Buffer.concat([Buffer.from('GDPC application/config/name'), numbers, Buffer.from(name)]);
}

/** Works on the browser's files of Godot games: with some it keeps them, and it answers all. */
const saves = (files: Record<string, string>) =>
  new Promise<Record<string, string>>((done) => {
    // The browser gets this function as source text, so it must not use anything from this module.
    const asked = indexedDB.open('/userfs', 21);
    // Runs when the database is new or of a lower version, so a later call finds the store as it
    // was left.
    asked.onupgradeneeded = () =>
      asked.result.createObjectStore('FILE_DATA').createIndex('timestamp', 'timestamp');
    asked.onsuccess = async () => {
      const store = asked.result.transaction('FILE_DATA', 'readwrite').objectStore('FILE_DATA');
      for (const [path, text] of Object.entries(files)) {
        const contents = text ? { contents: new TextEncoder().encode(text) } : {};
        store.put({ timestamp: new Date(), mode: text ? 33206 : 16895, ...contents }, path);
      }
      const found: Record<string, string> = {};
      // The cursor belongs to the same transaction as the puts before it, so the answer includes
      // them. Each continue fires this handler again, until the cursor is null.
      store.openCursor().onsuccess = (event) => {
        const cursor = (event.target as IDBRequest<IDBCursorWithValue | null>).result;
        if (!cursor) {
          done(found);
          return;
        }
        found[String(cursor.key)] = new TextDecoder().decode(cursor.value.contents);
        cursor.continue();
      };
    };
  });

test('what was saved and bought under the old address of a game is there under the new one', async () => {
  const server = await localServer();
  const maker = await grownUp(server, 'ann');
  const { id } = await publishPack(maker, packOf('Lava: Run'));
  await maker('POST /mp/plan', { gameId: id, plan: 'free' });
  await browse((await maker('POST /payouts/onboard', { country: 'CA' })).j.url, {});
  const payPage = async (name: string): Promise<string> => {
    await maker('POST /mp/passes', { gameId: id, name, price_usd: 1.99, kind: 'once' });
    const { passes } = (await maker('GET /earn/summary')).j;
    const { id: passId } = passes.find((pass: { name: string }) => pass.name === name);
    const { buy } = (await maker('POST /earn/test-buy', { passId })).j;
    return (await maker(`POST /earn/buy/${buy}/pay`)).j.url;
  };
  await browse(await payPage('Hat'), { pk: PK });

  const page = await browser.newPage();
  await page.goto(`${server.url()}/privacy.html`);
  await page.evaluate((pk) => localStorage.setItem('bvl_player_key', pk), PK);
  await page.evaluate(saves, {
    '/userfs/godot': '',
    [HOME]: '',
    [`${HOME}/Lava- Run`]: '',
    [`${HOME}/Lava- Run/level.txt`]: '7',
    [`${HOME}/Maze/level.txt`]: '3',
  });

  // Paid under the new address before the game was ever played there.
  await page.goto(await payPage('Cape'));
  await page.getByRole('button', { name: 'Go on without paying' }).click();
  await page.getByText('All done').waitFor();

  await page.goto(`${server.url()}/play/${id}`);
  // Browsers keep storage apart by origin, so nothing planted above is visible here unless it was
  // carried over.
  await page.waitForURL(`http://${id}.localhost:*/play/${id}`);
  await page.getByText('The engine that plays games is not here.').waitFor();
  // The file of Maze, another project, is missing on purpose: what comes along is the folder named
  // after this game, with a dash for the colon.
  expect(await page.evaluate(saves, {})).toEqual({
    '/userfs/godot': '',
    [HOME]: '',
    [`${HOME}/Lava- Run`]: '',
    [`${HOME}/Lava- Run/level.txt`]: '7',
  });
  const owned = await page.evaluate(async () => {
    const pk = localStorage.getItem('bvl_player_key');
    const game = location.pathname.split('/').at(-1);
    const { passes } = await (await fetch(`/games/${game}/passes/mine?pk=${pk}`)).json();
    return [pk, ...passes.map(({ code }: { code: string }) => code).sort()];
  });
  // The key here differs from PK, yet it owns both passes: the one bought with PK and the one paid
  // for later.
  expect(owned).toEqual([expect.not.stringMatching(PK), 'cape', 'hat']);
  await server.close();
});
