import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { builtFile } from '../../app-files';
import type { Desktop } from '../desktop';
import { removeForeignLock } from '../foreign-lock';
import { hasDisplay } from '../has-display';
import { callRecorder, recordedShows } from '../recorder';
import { ShutDown } from '../shut-down';
import { userDataFolder } from '../user-data';
import { type Browser, FILE_MESSAGES, startBrowser } from './browser';
import { systemDialogs } from './dialogs';
import { takeLock } from './lock';
import { settlePermissions } from './permissions';
import { type BrowserPlayWindow, openPlayWindow } from './play-window';
import { openWithSystem, showWithSystem, systemFolders } from './system';
import { ChromiumWindow, type PageServices, startPage } from './window';

/** The desktop on plain Node, with an installed browser as the application's window. */
export function openChromium(): Desktop {
  const userData = userDataFolder();
  const asked = process.env.BVL_HEADLESS === '1';
  const headless = asked || !hasDisplay();
  const record = callRecorder(userData);
  const services: Partial<PageServices> = { guard: null };
  /** One for each window. */
  const browsers = new Set<Browser>();
  const openWindows = new Set<Browser>();
  let window: ChromiumWindow | null = null;
  let played: BrowserPlayWindow | null = null;

  const shutDown = new ShutDown(async () => {
    await Promise.all([...browsers].map((browser) => browser.close()));
    process.exit();
  });
  const opened = (browser: Browser) => {
    browsers.add(browser);
    openWindows.add(browser);
    // A window is also gone when its browser was ended.
    browser.ended.then(() => closed(browser));
  };
  const closed = (browser: Browser) => {
    if (openWindows.delete(browser) && openWindows.size === 0) void shutDown.begin();
  };

  return {
    name: 'chromium',
    folders: systemFolders(userData),
    installed: false,

    async lock(onSecondStart) {
      const isMine = await takeLock(userData, () => {
        // Then the second start opens a window of its own as soon as this one has gone.
        if (shutDown.begun) return false;
        if (window && !window.usable) played?.bringToFront();
        else onSecondStart();
        return true;
      });
      return isMine === true;
    },
    setAppId() {
      // The taskbar button is the browser's own.
    },
    whenReady: (run) => void setImmediate(() => shutDown.start(run)),
    onShutDown: (run) => shutDown.before(run),
    quit: () => void shutDown.begin(),

    serve: (handlers, messages) => void Object.assign(services, { handlers, messages }),
    guardPage: (guard) => void Object.assign(services, { guard }),
    async openWindow(options) {
      if (headless && !asked) console.log('No display was found: running without a window.');
      const profile = join(userData, 'chromium');
      removeForeignLock(profile);
      settlePermissions(profile, services.guard ?? null, pathToFileURL(options.page).href);
      const browser = startBrowser({
        profile,
        start: startPage(options),
        width: options.width,
        height: options.height,
        headless,
        debugPort: process.env.BVL_DEBUG_PORT,
        switches: FILE_MESSAGES,
      });
      services.bridge = readFileSync(builtFile('preload', 'chromium.js'), 'utf8');
      opened(browser);
      window = await ChromiumWindow.open(browser, options, services as PageServices, () =>
        closed(browser),
      );
      return window;
    },
    async openPlayWindow(options) {
      if (headless) record('openPlayWindow', { title: options.title });
      played = await openPlayWindow(options, headless);
      opened(played.browser);
      return played;
    },

    ...(headless
      ? recordedShows(record)
      : {
          dialogs: systemDialogs(() => window?.bringToFront()),
          openLink: async (url: string) => {
            const problem = await openWithSystem(url);
            if (problem) console.error(problem);
          },
          openFolder: openWithSystem,
          showFile: showWithSystem,
          copyText: (text: string) => window?.copyText(text),
        }),
    secrets: {
      available: () => false,
      encrypt: noSecrets,
      decrypt: noSecrets,
    },
    pictures: {
      toJpeg: async (picture, box, quality) => window?.toJpeg(picture, box, quality) ?? null,
    },
  };
}

function noSecrets(): never {
  throw new Error('A browser offers no secure string storage.');
}
