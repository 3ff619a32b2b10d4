import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Display, openDisplay } from '../helpers/display';
import { newFolder } from '../helpers/folder';
import { describeWith } from '../helpers/programs';
import { buildFixture, hosts, Run } from './hosts';

describeWith(['Xvfb', 'openbox'], 'the window among others', () => {
  let fixture: string;
  let display: Display;
  beforeAll(async () => {
    [fixture, display] = await Promise.all([buildFixture(), openDisplay({ windowManager: true })]);
  });
  afterAll(() => display.close());

  test.each(hosts.filter(({ program }) => program))(
    'of the $name host has the focus, flashes and comes to the front',
    async (host) => {
      const file = join(fixture, 'page.html');
      writeFileSync(file, '<title>Front</title><iframe srcdoc="<input autofocus>"></iframe>');
      const runs: Run[] = [];
      const start = (userData = newFolder()) => {
        const env = { TEST_PAGE: file, BVL_HEADLESS: '', DISPLAY: display.env.DISPLAY! };
        const run = new Run(host, fixture, userData, env);
        runs.push(run);
        return run;
      };
      const hasFocus = (run: Run, focused: boolean) =>
        expect.poll(() => run.call('window.focused')).toBe(focused);

      try {
        const first = start();
        await first.next('focus');
        await hasFocus(first, true);
        await first.call('desktop.copyText', 'a "text"');
        const page = await first.page();
        await expect
          .poll(() => page.evaluate(() => navigator.clipboard.readText()))
          .toBe('a "text"');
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
    },
  );
});

async function minimise(run: Run): Promise<void> {
  const page = await run.page();
  const session = await page.context().newCDPSession(page);
  const { windowId } = await session.send('Browser.getWindowForTarget');
  await session.send('Browser.setWindowBounds', { windowId, bounds: { windowState: 'minimized' } });
  await run.letGo();
}
