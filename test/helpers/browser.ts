import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type Browser, chromium } from 'playwright-core';
import { FILE_MESSAGES } from '../../src/main/desktop/chromium/browser';
import { findBrowser } from '../../src/main/desktop/chromium/find-browser';

/** Drives the window on this user-data folder. It was started with the debugging port 0: any free one. */
export function driveWindow(userData: string): Promise<Browser> {
  const [port] = readFileSync(portFile(userData), 'utf8').split('\n');
  return chromium.connectOverCDP(`http://127.0.0.1:${port}`);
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
