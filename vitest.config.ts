import { configDefaults, defineConfig } from 'vitest/config';
import { findBrowser } from './src/main/desktop/chromium/find-browser';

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

// Under CI nothing is skipped: there a missing browser is a failure.
const skipped = process.env.CI === 'true' || findBrowser() ? [] : NEED_BROWSER;
if (skipped.length > 0) {
  console.log(`Skipped, as no Chromium, Chrome or Edge was found: ${skipped.join(', ')}`);
}

export default defineConfig({
  test: {
    include: ['src/**/*.test.ts', 'test/**/*.test.ts'],
    exclude: [...configDefaults.exclude, ...skipped],
    pool: 'forks',
    // Many tests start a browser or a game, which take cores of their own.
    maxWorkers: '50%',
    globalSetup: 'scripts/prepare-run.mjs',
    // Real windows on a busy machine: one slip in thousands of tests must not turn away good work. The
    // report names every test that needed it.
    retry: process.env.CI === 'true' ? 1 : 0,
    testTimeout: 20_000,
    hookTimeout: 60_000,
  },
});
