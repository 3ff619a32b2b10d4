import { join } from 'node:path';
import type { AutoUpdateState } from '../../../common/app-config';
import { installedClient, testClient } from './update-client';
import { FEED, Updater } from './updater';

export { Updater } from './updater';

export interface UpdaterServices {
  desktop: { installed: boolean; folders: { userData: string }; quit(): void };
  version: string;
  log(line: string): void;
  onState(state: AutoUpdateState): void;
  env?: NodeJS.ProcessEnv;
  platform?: NodeJS.Platform;
}

const OWN_FEED = /^http:\/\/(?:127\.0\.0\.1|localhost)(?::\d+)?(?:\/|$)/;
const TEST_FIRST_CHECK_MS = 1000;

/**
 * The updater of the installed Windows application; null for every other copy.
 *
 * BVL_UPDATE_TEST=1     runs it in any copy, on any system; the feed may then lie on this computer
 * BVL_UPDATE_FEED       another feed
 * BVL_UPDATE_FIRST_MS   when a test's first check comes
 */
export function createUpdater(services: UpdaterServices): Updater | null {
  const {
    desktop,
    version,
    log,
    onState,
    env = process.env,
    platform = process.platform,
  } = services;
  const test = env.BVL_UPDATE_TEST === '1';
  if (!test && !(desktop.installed && platform === 'win32')) return null;
  const feed = (env.BVL_UPDATE_FEED || FEED).replace(/\/$/, '');
  if (!feed.startsWith('https://') && !(test && OWN_FEED.test(feed))) return null;
  if (!test) return new Updater({ loadClient: installedClient, feed, log, onState });

  const folder = join(desktop.folders.userData, 'update-test');
  return new Updater({
    loadClient: testClient({ version, folder, quit: () => desktop.quit() }),
    feed,
    log,
    onState,
    firstCheckMs: Number(env.BVL_UPDATE_FIRST_MS ?? TEST_FIRST_CHECK_MS),
  });
}
