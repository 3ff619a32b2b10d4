import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type Browser, chromium, type Page } from 'playwright-core';
import { FILE_MESSAGES } from '../../src/main/desktop/chromium/browser';
import { findBrowser } from '../../src/main/desktop/chromium/find-browser';
import { PATIENCE_MS } from './patience';

/** Drives the window on this user-data folder. It was started with the debugging port 0: any free one. */
export async function driveWindow(userData: string): Promise<Browser> {
  const [port] = readFileSync(portFile(userData), 'utf8').split('\n');
  return chromium.connectOverCDP(`http://127.0.0.1:${port}`);
}

/**
 * Waits until that window shows its page. Who attaches too early may never see the page, so each look
 * attaches anew. Null when it does not come.
 */
export async function openedWindow(
  userData: string,
  isComing: () => boolean = () => true,
): Promise<{ browser: Browser; page: Page } | null> {
  const start = Date.now();
  while (isComing() && Date.now() - start < PATIENCE_MS) {
    const browser = await driveWindow(userData).catch(() => null);
    const page = browser?.contexts()[0]?.pages()[0];
    if (browser && page?.url().startsWith('file:')) {
      page.setDefaultTimeout(PATIENCE_MS);
      return { browser, page };
    }
    await browser?.close().catch(() => {});
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
  return null;
}

/** Where the browser writes its port; Electron's browser keeps no folder of its own. */
export function portFile(userData: string): string {
  const profile = join(userData, 'chromium');
  return join(existsSync(profile) ? profile : userData, 'DevToolsActivePort');
}

/** A browser of the test's own, without a window. */
export function launchBrowser(): Promise<Browser> {
  return chromium.launch({
    executablePath: findBrowser() ?? undefined,
    chromiumSandbox: process.getuid?.() !== 0,
    // As the application's window.
    args: FILE_MESSAGES,
  });
}
