/*
 * Holds the desktop hosts to one behaviour by running the same tests on every entry of hosts. A
 * test writes a page, starts the fixture program with it through Run, and then watches from up to
 * three sides: what the program reports, what the page sees when a driver is attached, and what a
 * local web server was asked. The tests under "its page" share one run, so reports pile up there
 * from test to test; the others start runs of their own. The last test concerns the chromium host
 * alone.
 */
import {
  mkdirSync,
  readdirSync,
  readFileSync,
  statSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import type { Browser, Frame, Page } from 'playwright-core';
import { afterAll, beforeAll, describe, expect, onTestFinished, test, vi } from 'vitest';
import type { Bridge } from '../../src/common/bridge';
import { events, messages, requests } from '../../src/common/bridge';
import { findBrowser } from '../../src/main/desktop/chromium/find-browser';
import { driveWindow } from '../helpers/browser';
import { newFolder } from '../helpers/folder';
import { PATIENCE_MS } from '../helpers/patience';
import { makePng } from '../helpers/png';
import { processesWith } from '../helpers/processes';
import { buildFixture, hosts, Run } from './hosts';

declare const window: { bvl: Bridge; got: unknown[] } & Record<string, unknown>;

const DOCUMENTS: Record<string, string> = {
  // Asks for all its own things at once, the moment that it is there.
  '/player': '<script>for (let i = 0; i < 20; i++) fetch("/inner-" + i)</script>',
  '/around': '<iframe src="/player"></iframe>',
};

let fixture: string;
let server: Server;
let port: number;
/** What the web server was asked, with the referrer that came along. */
const asked: { url: string; referer: string | undefined }[] = [];

beforeAll(async () => {
  fixture = await buildFixture();
  server = createServer(({ url = '', headers }, reply) => {
    asked.push({ url, referer: headers.referer });
    // Lets any origin read the answers, so that a failed fetch is the guard's doing and not that
    // of the browser's cross-origin rules.
    reply.setHeader('Access-Control-Allow-Origin', '*');
    // Sends the browser on to /refused, which shows whether the guard judges the target of a
    // redirect too.
    if (url === '/hop') reply.writeHead(302, { Location: '/refused' }).end();
    else reply.setHeader('Content-Type', 'text/html').end(DOCUMENTS[url]);
  }).listen(0);
  port = (server.address() as AddressInfo).port;
});

afterAll(() => {
  server.closeAllConnections();
  server.close();
});

for (const host of hosts) {
  const why = host.program ? '' : ' (its program is not on this machine)';
  // Electron's program is nowhere to be had on the machines that test every change.
  const skip = !host.program && (host.name === 'electron' || process.env.CI !== 'true');
  // Without its program, the chromium host is skipped on a developer's machine, but with CI set to
  // "true" skip is false, so its tests run all the same and the lack is noticed. Electron is
  // skipped in both cases.
  describe.skipIf(skip)(`the ${host.name} host${why}`, () => contract(host));
}

function contract(host: (typeof hosts)[number]) {
  let pages = 0;
  function launch(body = '', env: Record<string, string> = {}, userData?: string): Run {
    const folder = userData ?? newFolder();
    // The fixture folder is shared, so each launch by a host gets a file of its own: page 1.html,
    // page 2.html and so on.
    const page = join(fixture, `page ${++pages}.html`);
    writeFileSync(page, `<title>Contract</title>${body}`);
    return new Run(host, fixture, folder, { TEST_PAGE: page, ...env });
  }
  /** For one test, which ends it. */
  function start(env?: Record<string, string>, userData?: string): Run {
    const run = launch('', env, userData);
    onTestFinished(() => run.stop());
    return run;
  }

  describe('its page', () => {
    let run: Run;
    let page: Page;
    beforeAll(async () => {
      // The hosts take turns with one server; a /player left over from the host before would end
      // the wait below too early.
      asked.length = 0;
      run = launch(
        `<a id="out" target="_blank" href="https://out.example/link">out</a>
         <iframe srcdoc="inside"></iframe><iframe src="http://localhost:${port}/around"></iframe>`,
      );
      // Who attaches while a frame gets a process of its own may leave it waiting for ever.
      const isThere = () => asked.some(({ url }) => url === '/player');
      await vi.waitUntil(isThere, { timeout: PATIENCE_MS });
      page = await run.page();
    });
    afterAll(() => run.stop());

    test('the page reaches its handlers through the methods of the table, and only so', async () => {
      const table = [requests, messages, events].flatMap((part) => Object.keys(part));
      expect(await page.evaluate(() => Object.keys(window.bvl))).toEqual(table);

      await page.evaluate(() => window.bvl.signIn('anna', 'secret'));
      expect(run.all('sign-in')).toEqual([[{ username: 'anna', password: 'secret' }]]);

      // The call is handed over as source text, and a rejection is turned into its message, so
      // that the test can compare it.
      const failure = (call: string) =>
        page.evaluate(`${call}.then(() => 'no failure', (error) => error.message)`);
      expect(await failure('bvl.firstRun()')).toBe('No first run here.');
      expect(await failure('bvl.signIn("a", () => {})')).toMatch(/could not be cloned/);
      expect(run.all('sign-in')).toHaveLength(1);

      // Awkward for a transport made of text: a character outside the basic plane, a line
      // separator and a null in a list.
      const patch = { text: 'ä 𝄞 \u2028', list: [1, null, { deep: true }] };
      expect(await page.evaluate((sent) => window.bvl.saveSettings(sent as never), patch)).toEqual({
        ok: true,
        got: patch,
      });
    });

    test('events call back with their value, signals without an argument', async () => {
      await page.evaluate(() => {
        window.got = [];
        const note =
          (name: string) =>
          (...args: unknown[]) =>
            window.got.push([name, ...args]);
        window.bvl.onLog(note('log'));
        window.bvl.onLog(note('log again'));
        window.bvl.onWindowFocus(note('focus'));
      });
      await run.call('window.send', 'log', 'a line');
      // The value is sent on purpose: the callback of a signal must not see it, hence ['focus']
      // alone.
      await run.call('window.send', 'window-focus', 'a value');
      await page.waitForFunction(() => window.got.length === 3);
      expect(await page.evaluate(() => window.got)).toEqual([
        ['log', 'a line'],
        ['log again', 'a line'],
        ['focus'],
      ]);
    });

    test('a frame has no bridge, and a call that it forges is ignored', async () => {
      const before = run.all('sign-in').length;
      for (const frame of await framesOf(page)) {
        const hasBridge = await frame.evaluate(() => {
          const forged = JSON.stringify({ request: 1, channel: 'sign-in', args: { length: 0 } });
          const send = window.bvlToHost;
          // The forged request can go out only where the host exposes bvlToHost as a function;
          // elsewhere the frame has nothing to call.
          if (typeof send === 'function') send(forged);
          return 'bvl' in window;
        });
        expect(hasBridge).toBe(false);
      }
      // Whatever the frames sent has arrived before this.
      await page.evaluate(() => window.bvl.signIn('own', 'page'));
      // The one more is the page's own call; a forged one that got through would add another.
      expect(run.all('sign-in')).toHaveLength(before + 1);
    });

    test('the guard judges every request by the frame that made it', async () => {
      const player = (await framesOf(page)).at(-1)!;
      // These go out the moment the player loads, so the guard must know the frame before its
      // first request.
      await expect.poll(() => asked.filter(({ url }) => /inner-/.test(url)).length).toBe(20);
      const reaches = (where: Page | Frame, path: string) =>
        where.evaluate(
          (url) =>
            fetch(url).then(
              () => true,
              () => false,
            ),
          path.startsWith('/') ? `http://localhost:${port}${path}` : path,
        );
      expect(await reaches(page, '/open')).toBe(true);
      expect(await reaches(page, '/refused')).toBe(false);
      expect(await reaches(page, '/hop')).toBe(false);
      // The same address is refused to the page and open to the player, so the address alone does
      // not decide.
      expect(await reaches(page, '/inner')).toBe(false);
      expect(await reaches(player, '/inner')).toBe(true);
      expect(await reaches(page, 'data:text/plain,refused')).toBe(true);

      expect(asked.map(({ url }) => url)).not.toContain('/refused');
      // The player sits inside /around, which a browser would name by itself as the referrer; the
      // application's address has to arrive instead.
      expect(asked.find(({ url }) => url === '/player')?.referer).toBe('https://app.example/');
      expect(asked.find(({ url }) => url === '/open')?.referer).toBeUndefined();
    });

    test('permissions go by the asking frame', async () => {
      const player = (await framesOf(page)).at(-1)!;
      const states = (where: Page | Frame) =>
        where.evaluate(async () => {
          const names = ['camera', 'microphone', 'geolocation', 'notifications'];
          const asked = names.map((name) => navigator.permissions.query({ name: name as never }));
          return (await Promise.all(asked)).map(({ state }) => state);
        });
      expect(await states(page)).toEqual(Array(4).fill('granted'));
      expect(await states(player)).toEqual(Array(4).fill('denied'));
    });

    test('the window keeps its page, and new windows are only reported', async () => {
      const own = page.url();
      for (const away of [`http://localhost:${port}/away`, 'file:///etc/hostname', 'about:blank']) {
        await page.evaluate((address) => {
          window.location = address;
        }, away);
        await expect.poll(() => page.url()).toBe(own);
        // Evaluating can fail while the page is being replaced; that counts as false and is tried
        // again.
        await expect.poll(() => page.evaluate(() => 'bvl' in window).catch(() => false)).toBe(true);
      }
      expect(asked.map(({ url }) => url)).not.toContain('/away');

      await page.evaluate(() => (window.open as (url: string) => void)('https://out.example/open'));
      await page.click('#out');
      await run.next('new-window', 2);
      expect(run.all('new-window')).toEqual([
        'https://out.example/open',
        'https://out.example/link',
      ]);
      await expect.poll(() => page.context().pages().length).toBe(1);

      await page.reload();
      expect(await page.evaluate(() => 'bvl' in window)).toBe(true);
    });

    test('pictures become JPEGs that fit the box', async () => {
      const pack = (picture: Buffer, width: number) =>
        run.call('pictures.toJpeg', picture, { width, height: 100 }, 80);
      const sizeOf = (base64: unknown) =>
        page.evaluate(async (data) => {
          const bytes = Uint8Array.from(atob(String(data)), (letter) => letter.charCodeAt(0));
          const { width, height } = await createImageBitmap(new Blob([bytes]));
          return [bytes[0], width, height];
        }, base64);
      const picture = makePng(60, 30, Buffer.alloc(60 * 30 * 3));
      // The box is 20 by 100, so the width decides: 60 by 30 is divided by three and becomes 20 by
      // 10. The box of 500 by 100 must not enlarge it. The leading 0xff is how a JPEG begins.
      expect(await sizeOf(await pack(picture, 20))).toEqual([0xff, 20, 10]);
      expect(await sizeOf(await pack(picture, 500))).toEqual([0xff, 60, 30]);
      expect(await pack(Buffer.from('no picture'), 20)).toBeNull();
      // Twenty bytes hold the whole PNG signature but end inside the first chunk.
      expect(await pack(picture.subarray(0, 20), 20)).toBeNull();
    });
  });

  // Nobody may drive the page here: who does also lets the new windows go on.
  test('the page goes on when it opens a window, which loads nothing', async () => {
    // The page itself reports the end: it signs in once each popup is null or closed, so a window
    // left open would let the wait run out.
    const run = launch(`<script>
      const popups = ['about:blank', 'http://localhost:${port}/popup'].map((url) => open(url));
      const look = setInterval(() => {
        if (!popups.every((one) => !one || one.closed)) return;
        clearInterval(look);
        bvl.signIn('all closed', '');
      }, 50);
    </script>`);
    onTestFinished(() => run.stop());
    expect(await run.next('sign-in')).toEqual([{ username: 'all closed', password: '' }]);
    expect(asked.map(({ url }) => url)).not.toContain('/popup');
  });

  test('a page that has crashed comes back', async () => {
    const run = launch('<script>bvl.signIn("here", "")</script>');
    onTestFinished(() => run.stop());
    const page = await run.page();
    const session = await page.context().newCDPSession(page);
    // A crashed page may never answer, so the call is not awaited and its failure is dropped.
    session.send('Page.crash').catch(() => {});
    await run.next('sign-in', 2);
  });

  test.skipIf(process.platform === 'win32')(
    'a window opens after a crash, when the computer has another name since',
    async () => {
      const userData = newFolder();
      const profile = host.name === 'chromium' ? join(userData, 'chromium') : userData;
      mkdirSync(profile, { recursive: true });
      // Chromium marks a profile as in use with a link that names the computer and the process.
      // This one names another computer, as if the name had changed after a crash.
      symlinkSync('old-name-12345', join(profile, 'SingletonLock'));
      const run = start({}, userData);
      await run.page();
    },
  );

  test('a second start ends at once, changes nothing and brings the window to the front', async () => {
    const first = start();
    await first.next('opened');
    const before = listing(first.userData);
    const second = start({}, first.userData);
    expect(await second.exit).toBe(0);
    await first.next('second-start');
    expect(second.told).toEqual([]);
    // The listing holds modification times, so even rewriting a file with the same content would
    // show.
    expect(listing(first.userData)).toEqual(before);
  });

  test('of several starts at the same moment one runs, also after a copy was killed', async () => {
    const userData = newFolder();
    const killed = start({}, userData);
    await killed.next('opened');
    // SIGKILL leaves no time to tidy up, so whatever marks the folder as taken stays behind for
    // the three starts to get over.
    killed.signal('SIGKILL');
    await killed.exit;

    const together = [1, 2, 3].map(() => start({}, userData));
    // Counts those still running and those that ended with another code, so a start that failed is
    // not mistaken for one that gave way.
    const still = () => together.filter(({ exitCode }) => exitCode !== 0);
    await expect.poll(() => still().length).toBe(1);
    await still()[0]!.next('opened');
  });

  test('closing the window and a signal both shut down once, and leave no process', async () => {
    const byHand = start();
    const page = await byHand.page();
    await page.close();
    const bySignal = start();
    await bySignal.next('opened');
    bySignal.signal('SIGTERM');
    // Comes right after the first signal and must not begin a second shutdown.
    bySignal.signal('SIGINT');
    for (const run of [byHand, bySignal]) {
      expect(await run.exit).toBe(0);
      expect(run.all('shut-down')).toHaveLength(1);
      expect(run.all('shut-down-done')).toHaveLength(1);
      if (process.platform !== 'win32') {
        await expect.poll(() => processesWith(run.userData)).toEqual([]);
      }
    }
  });

  test('without a window, what would open is written down and dialogs answer from a file', async () => {
    const answers = join(fixture, 'answers.json');
    // An answer is found by the name of the call or, as for the picture, by the title of the
    // dialog.
    writeFileSync(answers, JSON.stringify({ chooseFolder: '/games', 'A picture': '/a.png' }));
    const run = start({ BVL_DIALOG_ANSWERS: answers });
    await run.next('opened');
    expect(await run.call('dialogs.chooseFolder', { title: 'Where?' })).toBe('/games');
    expect(await run.call('dialogs.openFile', { title: 'A picture' })).toBe('/a.png');
    // Rewritten while the program runs, so the answers must be read anew at each call; where none
    // is found, the dialog gives null.
    writeFileSync(answers, '{}');
    expect(await run.call('dialogs.chooseFolder', { title: 'Where?' })).toBeNull();
    await run.call('desktop.openLink', 'https://play.example/');

    const lines = readFileSync(join(run.userData, 'desktop-calls.jsonl'), 'utf8')
      .trim()
      .split('\n');
    expect(lines.map((line) => JSON.parse(line).call)).toEqual([
      'chooseFolder',
      'openFile',
      'chooseFolder',
      'openLink',
    ]);
  });
}

test.skipIf(process.platform === 'win32' || !findBrowser())(
  'the chromium host goes on when the browser is late with its first page',
  async () => {
    const late = join(fixture, 'late-browser');
    // Each round moves one argument from the front to the back, so the order survives and only
    // --app= is swapped: x --app=u y becomes x --no-startup-window y. The browser then starts
    // without a page.
    const script =
      'for a; do shift; case $a in --app=*) a=--no-startup-window; esac; set -- "$@" "$a"; done';
    writeFileSync(late, `#!/bin/sh\n${script}\nexec '${findBrowser()}' "$@"\n`, { mode: 0o755 });
    const page = join(fixture, 'late.html');
    writeFileSync(page, '<script>bvl.signIn("here", "")</script>');
    const [chromium] = hosts;
    const run = new Run(chromium!, fixture, newFolder(), { TEST_PAGE: page, BVL_BROWSER: late });
    onTestFinished(() => run.stop());
    let browser: Browser | null = null;
    await expect.poll(async () => (browser = await driveWindow(run.userData))).toBeTruthy();
    const session = await browser!.newBrowserCDPSession();
    // Only now does the browser get a first page, which the host has to take over and lead to its
    // own.
    await session.send('Target.createTarget', { url: 'data:text/html,' });
    await browser!.close();
    await run.next('sign-in');
  },
);

/** The frames inside the page, the player last. */
async function framesOf(page: Page): Promise<Frame[]> {
  // Frames appear one by one; without the wait the last might still be /around, and callers take
  // the last one for the player.
  await expect.poll(() => page.frames().at(-1)?.url()).toMatch(/player$/);
  return page.frames().filter((frame) => frame !== page.mainFrame());
}

/** The application's own files with their times; the browser's profile lives its own life. */
function listing(folder: string): string[] {
  return readdirSync(folder)
    .filter((name) => name !== 'chromium')
    .map((name) => `${name} ${statSync(join(folder, name)).mtimeMs}`);
}
