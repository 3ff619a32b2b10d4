import { createHash } from 'node:crypto';
import { EventEmitter } from 'node:events';
import { mkdirSync, readdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import type { AutoUpdateState } from '../../../common/app-config';
import { type RunningServer, startServer } from '../../../server';
import { createUpdater, type UpdaterServices } from '.';
import type { UpdateClient } from './update-client';
import { Updater } from './updater';

describe('the state that the page sees', () => {
  const minutes = (count: number) => count * 60_000;

  function start() {
    const client = Object.assign(new EventEmitter(), {
      setFeedURL: vi.fn(),
      checkForUpdates: vi.fn(async () => null),
      quitAndInstall: vi.fn(),
    });
    const clock = { now: 0 };
    const told: AutoUpdateState[] = [];
    const updater = new Updater({
      loadClient: async () => client as unknown as UpdateClient,
      feed: 'https://feed',
      log: () => {},
      onState: (state) => told.push(state),
      now: () => clock.now,
    });
    updater.stop();
    return { client, clock, told, updater };
  }

  test('progress is told in steps of five, and what is ready stays ready', async () => {
    const { client, told, updater } = start();
    await updater.check();
    client.emit('checking-for-update');
    client.emit('update-available', { version: '2.0.0' });
    for (const percent of [1.2, 3, 4.4, 5, 7, 99]) client.emit('download-progress', { percent });
    expect(told.map(({ state, percent }) => `${state} ${percent}`)).toEqual([
      'checking 0',
      'downloading 0',
      'downloading 5',
      'downloading 99',
    ]);
    expect(updater.install()).toBe(false);

    client.emit('update-downloaded', { version: '2.0.0' });
    client.emit('error', new Error('x'.repeat(500)));
    expect(updater.state()).toEqual({
      state: 'ready',
      version: '2.0.0',
      percent: 100,
      error: 'x'.repeat(200),
    });
    await updater.check();
    expect(client.checkForUpdates).toHaveBeenCalledTimes(1);
    expect(updater.install()).toBe(true);
    await new Promise(setImmediate);
    expect(client.quitAndInstall).toHaveBeenCalledWith(true, true);
  });

  test('coming back to the window checks again, five minutes after the last check', async () => {
    const { client, clock, updater } = start();
    const checks = async () => {
      updater.checkOnFocus();
      await new Promise(setImmediate);
      return client.checkForUpdates.mock.calls.length;
    };
    expect(await checks()).toBe(0);
    await updater.check();
    clock.now = minutes(4);
    expect(await checks()).toBe(1);
    clock.now = minutes(6);
    expect(await checks()).toBe(2);
  });
});

test.each<[string, Partial<UpdaterServices>, boolean]>([
  ['the installed Windows application', { platform: 'win32' }, true],
  ['another system', { platform: 'linux' }, false],
  ['a feed without encryption', { env: { BVL_UPDATE_FEED: 'http://127.0.0.1/' } }, false],
  [
    'a test with a feed on this computer',
    { env: { BVL_UPDATE_TEST: '1', BVL_UPDATE_FEED: 'http://localhost:80' } },
    true,
  ],
  [
    'a test with a feed that only begins like this computer',
    { env: { BVL_UPDATE_TEST: '1', BVL_UPDATE_FEED: 'http://localhost.evil.example/' } },
    false,
  ],
])('whether an updater runs in %s', (_case, services, runs) => {
  const updater = createUpdater({
    desktop: { installed: true, folders: { userData: '/nowhere' }, quit() {} },
    version: '1.0.0',
    log: () => {},
    onState: () => {},
    env: {},
    platform: 'win32',
    ...services,
  });
  updater?.stop();
  expect(updater !== null).toBe(runs);
});

describe('the real client with a feed on this computer', () => {
  let folder: string;
  let server: RunningServer | undefined;
  let updater: Updater | null = null;
  beforeEach(() => {
    folder = newFolder();
  });
  afterEach(async () => {
    updater?.stop();
    await server?.close();
  });

  async function update(installer: string, sha512: string): Promise<AutoUpdateState> {
    const feed = join(folder, 'server', 'update');
    mkdirSync(feed, { recursive: true });
    writeFileSync(join(feed, 'Brimvale-2.0.0.exe'), installer);
    writeFileSync(
      join(feed, 'latest.yml'),
      `version: 2.0.0\nfiles:\n  - url: Brimvale-2.0.0.exe\n    sha512: ${sha512}\n    size: ${installer.length}\npath: Brimvale-2.0.0.exe\nsha512: ${sha512}\nreleaseDate: '2026-01-01T00:00:00.000Z'\n`,
    );
    server = await startServer({ stateFolder: join(folder, 'server'), log: () => {} });
    const ended = new Promise<AutoUpdateState>((resolve) => {
      updater = createUpdater({
        desktop: { installed: false, folders: { userData: folder }, quit() {} },
        version: '1.0.0',
        log: () => {},
        onState: (state) => {
          if (state.state === 'ready' || state.error) resolve(state);
        },
        env: {
          BVL_UPDATE_TEST: '1',
          BVL_UPDATE_FEED: `${server!.url}/update/brimvale/`,
          BVL_UPDATE_FIRST_MS: '0',
        },
      });
    });
    return ended;
  }
  const digest = (text: string) => createHash('sha512').update(text).digest('base64');
  const downloaded = () => readdirSync(join(folder, 'update-test', 'installer', 'pending'));

  test('a good installer is taken', async () => {
    const state = await update('the installer', digest('the installer'));
    expect(state).toEqual({ state: 'ready', version: '2.0.0', percent: 100, error: null });
    expect(downloaded()).toContain('Brimvale-2.0.0.exe');
  });

  test('one with a wrong SHA-512 is refused', async () => {
    const state = await update('a changed installer', digest('the installer'));
    expect(state).toMatchObject({ state: 'idle', error: expect.stringContaining('sha512') });
    expect(downloaded()).toEqual([]);
  });
});
