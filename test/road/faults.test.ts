/*
 * Breaks AI steps, the server, the application and a folder's permissions at chosen moments, and
 * checks what becomes of the wish and the half-built game. The tests inside the describe block
 * share one server, one account and one folder and build on each other's game, so their order
 * matters. openServer and start can run again on the same folders, which is how a test brings back
 * what it has closed or killed. willFail arms a fault just before the action it should hit. The
 * last test stands apart, with a home and an application of its own.
 */
import { chmodSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import type { Bridge } from '../../src/common/bridge';
import { type RunningServer, type ServerOptions, startServer } from '../../src/server';
import { type Application, startApplication } from '../helpers/application';
import { newFolder } from '../helpers/folder';
import { Player } from './player';

/**
 * Types the page's window for the callback given to evaluate, which runs in the page and not in
 * Node.
 */
declare const window: { bvl: Bridge };

type Fault = NonNullable<ServerOptions['intercept']>;

describe('on the way to a Godot game, without a Godot program', () => {
  let server: RunningServer;
  let app: Application;
  let player: Player;
  /** What stays on the computer between two starts. */
  const computer = newFolder();
  const settingsFile = join(computer, 'home', 'Desktop', 'MyWebGame', 'settings.gd');
  const settings = () => readFileSync(settingsFile, 'utf8');

  /** What happens to one of the next AI steps, and to which. */
  let fault: { step: number; happens: Fault } | null = null;
  let steps = 0;
  // Counting starts anew with each call, so step 1 is the next request to /build, however many
  // came before.
  function willFail(step: number, happens: Fault): void {
    fault = { step, happens };
    steps = 0;
  }
  // Port 0 lets the system pick a free one. To bring back a closed server, pass its old port,
  // since the running application still uses the old address.
  async function openServer(port = 0): Promise<void> {
    server = await startServer({
      stateFolder: join(computer, 'server'),
      port,
      log: () => {},
      // Enough to begin a game, not to finish it.
      starterUsd: 0.01,
      intercept: (request) => {
        // Requests to other paths go through unchanged and do not count as steps.
        if (request.path !== '/build') return;
        steps += 1;
        // A fault strikes once, because the count moves past it. With willFail(3, …) the first two
        // requests get undefined, the third gets the fault, and the fourth goes through again. The
        // count lives outside the server, so reopening the server does not arm the fault again.
        return steps === fault?.step ? fault.happens(request) : undefined;
      },
    });
  }
  async function start(): Promise<void> {
    app = await startApplication({
      userData: join(computer, 'user-data'),
      home: join(computer, 'home'),
      server: server.url,
    });
    player = new Player(app.page);
  }

  beforeAll(async () => {
    await openServer();
    await start();
  });
  afterAll(async () => {
    await app?.quit();
    await server?.close();
  });

  test('the credits run out: with new ones the Build goes on', async () => {
    await player.signUp('mia');
    await player.press(/^Mobile Builder/);
    await player.build('a game where a cat jumps over lava');
    await player.sees('Writing game code…');
    await app.page.getByText('You are out of Build Credits.').waitFor();
    await player.press('See plans');
    await app.page.getByLabel('Have a code?').fill('PLAYTIME');
    await player.press('Redeem');
    await player.reads('Code added!');
    await app.page.keyboard.press('Escape');
    await player.press('Continue Build');
    await player.reads('“Cat Jumps over Lava” is ready!');
    await player.reads('I could not test it, because Godot is not on this computer yet.');
    await player.press('OK');
    await player.press('▶ Play');
    await player.reads('Godot is not downloaded yet.');
    await app.page.getByText('Download Godot 4 (free').waitFor();
  });

  test('the server is gone: a wish that never began waits in the box, a half-built one goes on', async () => {
    const unreachable = "Couldn't reach our AI. Check the internet connection and try again.";
    // Read while the server still runs; both later restarts need this same port.
    const port = Number(new URL(server.url).port);
    // The callback does not wait for the close and returns undefined, so it puts no reply of its
    // own in place of the step.
    willFail(1, () => void server.close());
    await player.build('add 3 ghosts that chase me');
    await player.reads(unreachable);
    await expect.poll(() => player.typed()).toBe('add 3 ghosts that chase me');

    await openServer(port);
    // Failing at step 4 leaves work from the earlier steps behind. That is why Continue Build is
    // offered here, while the failure at step 1 gave the wish back to the box.
    willFail(4, () => void server.close());
    await player.press('Build');
    await player.reads('Continue Build goes on where it broke off.');
    expect(await player.typed()).toBe('');
    await openServer(port);
    await player.press('Continue Build');
    await player.reads('All done!');
    expect(settings()).toMatch(/"ghost".*"count":3/);

    // With the m flag, ^ matches at the start of any line, and the lazy .*? stops at the first
    // number after LENGTH.
    const platforms = () => Number(/^const LENGTH.*?(\d+)/m.exec(settings())![1]);
    const before = platforms();
    // This time the server stays up and answers one step with an error, so nothing has to be
    // reopened.
    willFail(3, () => ({ status: 500, json: { error: 'Our AI is busy.' } }));
    const quick = () => app.ask((bvl) => bvl.build('add 5 more platforms', { fast: true }));
    expect(await quick()).toMatchObject({ ok: false, halfBuilt: true });
    expect(await app.ask((bvl) => bvl.build(''))).toMatchObject({ done: true });
    // The second call has to finish the broken wish without repeating what was done: 30 platforms
    // would become 35, not 40.
    expect(platforms()).toBe(before + 5);
  });

  test('the line is full: the player sees the wait, and may leave without a charge', async () => {
    // The 60 seconds given here come back in the text that the player sees.
    const queued = { error: 'The line is full.', code: 'queued', retry_after_sec: 60 };
    willFail(1, () => ({ status: 503, json: queued }));
    await player.build('make the sky green');
    await player.sees("You're in line, starting in about 60 seconds.");
    await player.press('Stop');
    await player.reads('Stopped while waiting in line. Nothing was charged.');
    await expect.poll(() => player.typed()).toBe('make the sky green');
  });

  test('the application is killed: the next start can undo what was half done', async () => {
    const before = settings();
    // The broken fourth step holds the Build there, so that the application can be killed in the
    // middle of it.
    willFail(4, () => ({ broken: 'silence' }));
    await player.build('make the sky green');
    await player.sees('Thinking (step 4/');
    // Makes sure that the earlier steps did change the file; otherwise the comparison after Undo
    // would prove nothing.
    expect(settings()).not.toBe(before);
    await app.kill();

    // Starts on the same user data and home, where the killed application left its traces.
    await start();
    await player.press(/^↶ Undo last Build/);
    await player.press('Undo');
    await player.reads('Undid "make the sky green"');
    expect(settings()).toBe(before);
  });

  test('the application is killed while it puts an earlier version back: the next start does the rest', async () => {
    const now = settings();
    const { id, v } = await app.ask(async (bvl) => {
      const { id = '' } = (await bvl.myGamesCurrent()) as { id?: string };
      const { versions } = (await bvl.myGamesVersions(id)) as { versions: { v: string }[] };
      // Takes the last entry of the list; the check after the restore makes sure that it differs
      // from the present game.
      return { id, v: versions.at(-1)!.v };
    });
    // The values go in as an argument, because the function is sent to the page and cannot see
    // variables of the test.
    await app.page.evaluate(([id, v]) => window.bvl.myGamesRestore(id, v), [id, v] as const);
    const old = settings();
    expect(old).not.toBe(now);
    await app.kill();
    // A restore is too quick to be met in the middle, so its last file goes back by hand.
    writeFileSync(settingsFile, now);
    const work = [{ kind: 'restore', name: 'Cat Jumps over Lava', id, v }];
    // Together with the file put back above, this looks like a restore cut short. Both are written
    // after the kill, so that no running application works on the folder meanwhile.
    writeFileSync(join(computer, 'user-data', 'under-way.json'), JSON.stringify(work));

    await start();
    await player.reads('an earlier version of “Cat Jumps over Lava” back. That is done now.');
    expect(settings()).toBe(old);
  });
});

// The root user may write everywhere, unless it gives that right away.
const asAnyone =
  process.getuid?.() === 0 ? ['setpriv', '--inh-caps=-all', '--bounding-set=-all'] : [];

// Skipped on Windows, where these permission bits do not keep anyone from creating files in a
// folder.
test.skipIf(process.platform === 'win32')(
  'a folder that may not be written: no Build begins, and the wish waits in the box',
  async () => {
    const home = newFolder();
    const game = join(home, 'Desktop', 'MyWebGame');
    mkdirSync(game, { recursive: true });
    // 0o555 lets everyone read and enter the folder but not write to it; 0o755 further down gives
    // the owner the right to write back.
    chmodSync(game, 0o555);
    const app = await startApplication({ home, through: asAnyone });
    // This application is not covered by the afterAll above, so it has to quit here even when an
    // expectation fails.
    try {
      const player = new Player(app.page);
      await player.signUp('mia');
      await player.press(/^Mobile Builder/);
      await player.build('a game where a cat jumps over lava');
      await player.reads('MyWebGame” may not be written. Pick another folder in Settings.');
      await expect.poll(() => player.typed()).toBe('a game where a cat jumps over lava');
      expect(await app.page.locator('#accountBar').innerText()).toContain('$5.00');

      // The same window goes on without a restart, and the wish still in the box is sent by
      // pressing Build.
      chmodSync(game, 0o755);
      await player.press('Build');
      await player.reads('“Cat Jumps over Lava” is ready!');
    } finally {
      await app.quit();
    }
  },
);
