import { configDefaults, defineConfig } from 'vitest/config';
import { findBrowser } from './src/main/desktop/chromium/find-browser';
import { PATIENCE_MS } from './test/helpers/patience';

/** These open the application's window or its page. */
const NEED_BROWSER = [
  'test/builds/**',
  'test/page/**',
  'test/road/**',
  'test/web-game/**',
  'test/online-play/publish.test.ts',
  'test/start-up.test.ts',
  'test/server/web-games.test.ts',
];

/** These ask for the built application: only a run with one of them waits for its bundles. */
const NEED_BUILD = [
  'test/builds/**/*.test.ts',
  'test/road/**/*.test.ts',
  'test/online-play/publish.test.ts',
  'test/safety/hostile-games.test.ts',
  'test/server/accounts.test.ts',
  'test/start-up.test.ts',
];

// Under CI nothing is skipped: there a missing browser is a failure.
const skipped = process.env.CI === 'true' || findBrowser() ? [] : NEED_BROWSER;
if (skipped.length > 0) {
  console.log(`Skipped, as no Chromium, Chrome or Edge was found: ${skipped.join(', ')}`);
}

/** Ends only what hangs: on a busy machine a test may take many times as long as on an idle one. */
const WHOLE_TEST_MS = 10 * 60_000;

/** A part of the tests. They begin in the order of their names, so the longest come first. */
function part(name: string, include: string[], more: object = {}, elsewhere: string[] = []) {
  const test = {
    name,
    include,
    exclude: [...configDefaults.exclude, ...skipped, ...elsewhere],
    pool: 'forks' as const,
    // What a test waits for is given up long before the test, and so is named.
    expect: { poll: { timeout: PATIENCE_MS } },
    testTimeout: WHOLE_TEST_MS,
    hookTimeout: WHOLE_TEST_MS,
    ...more,
  };
  return { test };
}

const BUILD = { globalSetup: 'scripts/prepare-build.mjs' };
/** Their files run one after another in the same few processes, which have all modules from the first on. */
const SHARED = { isolate: false };

export default defineConfig({
  test: {
    // Many tests start a browser or a game, which take cores of their own.
    maxWorkers: '50%',
    globalSetup: 'scripts/prepare-run.mjs',
    projects: [
      part('application', NEED_BUILD, BUILD),
      part('page', ['test/page/**/*.test.ts'], { ...BUILD, ...SHARED }),
      part('rest', ['test/**/*.test.ts'], {}, [...NEED_BUILD, 'test/page/**', 'test/server/**']),
      part('server', ['test/server/**/*.test.ts'], SHARED, NEED_BUILD),
      part('unit', ['src/**/*.test.ts'], SHARED),
    ],
  },
});
