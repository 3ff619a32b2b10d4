/*
 * Runs `scripts/start.mjs` as a real child process and judges it by its exit code, its stderr and
 * the windows that open. The lock on `local-server` inside the user data folder decides whether a
 * start becomes the first one or hands its player over to the one already running. The tests put
 * different holders behind that lock: the test process itself, a halted process, and a real first
 * start. The last test needs no child and calls `startServer` directly.
 */
import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { text } from 'node:stream/consumers';
import type { Page } from 'playwright-core';
import { expect, onTestFinished, test, vi } from 'vitest';
import type { Bridge } from '../../src/common/bridge';
import { takeLock } from '../../src/main/desktop/chromium/lock';
import { startServer } from '../../src/server';
import { openedWindow, portFile } from '../helpers/browser';
import { newFolder } from '../helpers/folder';

/**
 * Only the types need this here. The functions given to `evaluate` and `waitForFunction` run
 * inside the page, which has the real `window.bvl`.
 */
declare const window: { bvl: Bridge };

/**
 * `env` is spread last, so a test can override what stands before it, and a `BVL_SERVER_URL` from
 * the shell that runs the tests is blanked. Only stderr is a pipe; `stdout` of the child is null.
 */
function start(userData: string, player: string[] = [], env: NodeJS.ProcessEnv = {}): ChildProcess {
  return spawn(process.execPath, [join('scripts', 'start.mjs'), ...player], {
    env: { ...process.env, BVL_USER_DATA: userData, BVL_SERVER_URL: '', ...env },
    stdio: ['ignore', 'ignore', 'pipe'],
  });
}

test('a second `npm start` leaves the open store alone and asks the first for its window', async () => {
  const userData = newFolder();
  const asked = vi.fn();
  // The test process holds the lock, so `asked` is called in place of a first start and shows
  // which player was passed on.
  expect(await takeLock(join(userData, 'local-server'), asked)).toBe(true);
  expect(await once(start(userData, ['mia']), 'exit')).toEqual([0, null]);
  expect(asked.mock.calls).toEqual([['mia']]);
  // The lock is still held here, yet neither it nor the second start has left anything in the
  // folder.
  expect(readdirSync(userData)).toEqual([]);
});

test('beside a first one that was halted, a second `npm start` says so and ends', async () => {
  const userData = newFolder();
  const folder = join(userData, 'local-server');
  // The lock is held by a process of its own, because the test could not halt itself and go on.
  // The interval keeps that process alive after it has printed the result.
  const command = `
    const { sourceModule } = await import('./scripts/source-module.mjs');
    const { takeLock } = await sourceModule('main', 'desktop', 'chromium', 'lock.ts');
    console.log(await takeLock(${JSON.stringify(folder)}, () => {}));
    setInterval(() => {}, 1000);`;
  const first = spawn(process.execPath, ['--input-type=module', '-e', command]);
  // A halted process does not act on SIGTERM until it is continued; SIGKILL ends it at once.
  onTestFinished(() => void first.kill('SIGKILL'));
  // Waiting for the printed `true` makes sure that the lock is held before the process is halted.
  expect(String(await once(first.stdout, 'data'))).toContain('true');
  first.kill('SIGSTOP');
  const second = start(userData);
  // Reading begins before the exit is awaited, so no output is missed.
  const told = text(second.stderr!);
  expect(await once(second, 'exit')).toEqual([1, null]);
  expect(await told).toContain('it does not answer');
});

test('each player has games of their own, and who closes their window takes nothing from the others', async () => {
  const userData = newFolder();
  const env = { HOME: newFolder(), BVL_HEADLESS: '1', BVL_DEBUG_PORT: '0' };
  const first = start(userData, [], env);
  // Listened for from the beginning: `once` on an exit that has already happened would wait
  // forever. The clean-up and the last check share this promise.
  const ended = once(first, 'exit');
  onTestFinished(async () => {
    first.kill();
    await ended;
  });
  const own = await pageOn(userData);
  expect(await once(start(userData, ['mia'], env), 'exit')).toEqual([0, null]);
  const mia = await pageOn(join(userData, 'players', 'mia'));
  const folder = (page: Page) =>
    page.evaluate(async () => (await window.bvl.getSettings()).godotFolder);
  expect(await folder(mia)).not.toBe(await folder(own));

  await own.close();
  // A file found here later belongs to the new window. Without `force` this throws if the file is
  // not there, so it must have outlasted the closed window.
  rmSync(portFile(userData));
  const signUp = () =>
    mia.evaluate(() => window.bvl.createAccount('mia', 'my secret', 'my secret', true));
  // Mia's window still reaches its server, although the window of the first start is closed.
  expect(await signUp()).toMatchObject({ ok: true });
  // At once, while the first window is still closing.
  expect(await once(start(userData, [], env), 'exit')).toEqual([0, null]);
  const back = await pageOn(userData);

  // With these two closed no window is left, and the first process ends by itself, with code 0 and
  // no signal.
  await mia.close();
  await back.close();
  expect(await ended).toEqual([0, null]);
});

// Each row has a title, a step that spoils the folder before the start, and the last line expected
// on stderr. In the second row a plain file stands where the folder belongs, which fails for any
// user, even one whom file permissions do not stop.
test.each<[string, (userData: string) => void, RegExp]>([
  [
    'a damaged store',
    (userData) => {
      mkdirSync(join(userData, 'local-server'));
      writeFileSync(join(userData, 'local-server', 'store.db'), 'no store at all');
    },
    /Move \S+local-server away to begin anew/,
  ],
  [
    'a folder that cannot be written',
    (userData) => writeFileSync(join(userData, 'local-server'), ''),
    /must be able to write to \S+local-server/,
  ],
])('%s is told in a line, with what to do', async (_what, prepare, line) => {
  const userData = newFolder();
  prepare(userData);
  const run = start(userData);
  let told = '';
  run.stderr!.on('data', (text) => {
    told += text;
  });
  // `close` comes after the pipes have ended, while `exit` may come with text still unread, and
  // the last line matters here.
  expect(await once(run, 'close')).toEqual([1, null]);
  expect(told.trim().split('\n').at(-1)).toMatch(line);
  // Lines of a stack trace begin like this.
  expect(told).not.toContain('    at ');
});

test('the server starts although a power cut has spoilt the note of its port', async () => {
  const stateFolder = newFolder();
  // The note holds five NUL characters, so no port can be read from it.
  writeFileSync(join(stateFolder, 'port'), '\0\0\0\0\0');
  const server = await startServer({ stateFolder, log: () => {} });
  expect((await fetch(server.url)).status).toBeLessThan(500);
  await server.close();
});

/**
 * Waits until `bvl` is in the page, because callers use it at once through `evaluate`.
 */
async function pageOn(userData: string): Promise<Page> {
  const opened = await openedWindow(userData);
  await opened!.page.waitForFunction(() => 'bvl' in window);
  return opened!.page;
}
