import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { buildFixture, hosts, Run } from './hosts';
import { openScreen, type Screen } from './screen';

let fixture: string;
let screen: Screen | null;

beforeAll(async () => {
  [fixture, screen] = await Promise.all([buildFixture(), openScreen()]);
});

afterAll(() => {
  screen?.close();
  rmSync(fixture, { recursive: true, force: true, maxRetries: 10 });
});

for (const host of hosts.filter(({ program }) => program)) {
  test(`the ${host.name} host: focus, flashing and coming to the front`, {
    timeout: 60_000,
  }, async (context) => {
    if (!screen && process.env.CI !== 'true') {
      context.skip('Xvfb or openbox is not on this machine');
    }
    const file = join(fixture, 'page.html');
    writeFileSync(file, '<title>Front</title><iframe srcdoc="<input autofocus>"></iframe>');
    const runs: Run[] = [];
    const start = (userData = mkdtempSync(join(fixture, 'user-data-'))) => {
      const env = { TEST_PAGE: file, BVL_HEADLESS: '', DISPLAY: screen!.display };
      const run = new Run(host, fixture, userData, env);
      runs.push(run);
      return run;
    };
    const hasFocus = (run: Run, focused: boolean) =>
      expect.poll(() => run.call('window.focused'), { timeout: 10_000 }).toBe(focused);

    try {
      const first = start();
      await first.next('focus');
      await hasFocus(first, true);
      await first.call('desktop.copyText', 'a "text"');
      const page = await first.page();
      await expect.poll(() => page.evaluate(() => navigator.clipboard.readText())).toBe('a "text"');
      await first.letGo();

      const other = start();
      await other.next('focus');
      await hasFocus(first, false);
      // Neither takes the focus from the other window.
      await first.call('window.focusPage');
      await first.call('window.flash', true);
      await hasFocus(other, true);

      // Electron has no such command for its windows.
      if (host.name === 'chromium') await minimise(first);
      expect(await start(first.userData).exit).toBe(0);
      await hasFocus(first, true);
      await hasFocus(other, false);
    } finally {
      await Promise.all(runs.map((run) => run.stop()));
    }
  });
}

async function minimise(run: Run): Promise<void> {
  const page = await run.page();
  const session = await page.context().newCDPSession(page);
  const { windowId } = await session.send('Browser.getWindowForTarget');
  await session.send('Browser.setWindowBounds', { windowId, bounds: { windowState: 'minimized' } });
  await run.letGo();
}
