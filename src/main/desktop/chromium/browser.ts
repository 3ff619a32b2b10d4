import { type ChildProcess, spawn } from 'node:child_process';
import type { Readable, Writable } from 'node:stream';
import { SLOW_TIMERS } from '../slow-timers';
import { DevTools } from './devtools';
import { findBrowser } from './find-browser';

interface BrowserOptions {
  /** The folder of its profile. */
  profile: string;
  /** The address of its first window, which opens without tabs and address bar. */
  start: string;
  width: number;
  height: number;
  headless: boolean;
  /** Other programs may drive the browser through this port of this computer; 0 takes a free one. */
  debugPort?: string;
  /** Further switches of the browser's command line. */
  switches?: string[];
}

export interface Browser {
  readonly devTools: DevTools;
  /** Settles when its process has ended. */
  readonly ended: Promise<void>;
  /** Ends it and waits until it has gone. */
  close(): Promise<void>;
}

/** What a browser does by itself, and an application's window must not. */
const QUIET = [
  '--no-first-run',
  '--no-default-browser-check',
  '--no-service-autorun',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-default-apps',
  '--disable-domain-reliability',
  '--disable-extensions',
  '--disable-search-engine-choice-screen',
  '--disable-sync',
  // What the profile's settings leave open is refused; nobody is ever asked.
  '--deny-permission-prompts',
  `--disable-features=Translate,MediaRouter,OptimizationHints,GlobalMediaControls,${SLOW_TIMERS}`,
  '--hide-crash-restore-bubble',
  '--metrics-recording-only',
  // The profile keeps no secrets, so no key ring has to be unlocked for it.
  '--password-store=basic',
  '--use-mock-keychain',
];

/** As in Electron: sounds play without a click first, and every asked-for window reaches the host, which refuses it. */
const LIKE_ELECTRON = ['--autoplay-policy=no-user-gesture-required', '--disable-popup-blocking'];

/**
 * For the application's own window alone. An embedded player posts its messages to the page's origin,
 * which for a file is "file://": without this switch, and unlike Electron, Chromium drops them unsaid.
 */
export const FILE_MESSAGES = ['--allow-file-access-from-files'];

const PATIENCE_MS = 3000;

export function startBrowser(options: BrowserOptions): Browser {
  const program = findBrowser();
  if (!program) {
    throw new Error(
      'No browser found for the window: install Chromium, Chrome or Edge, or name one in BVL_BROWSER.',
    );
  }
  const child = spawn(program, argumentsFor(options), {
    stdio: ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'],
    // A group of its own: Ctrl+C in the terminal reaches the main process alone, which ends the browser in its turn.
    detached: process.platform !== 'win32',
  });
  // A browser has much to say while all is well; its last words matter only when it fails.
  let lastWords = '';
  child.stderr!.setEncoding('utf8').on('data', (chunk: string) => {
    lastWords = (lastWords + chunk).slice(-2000);
  });
  const ended = new Promise<void>((resolve) => {
    child.once('error', (error) => {
      console.error(`The browser could not be started: ${error.message}`);
      resolve();
    });
    child.once('exit', (code) => {
      if (code) console.error(`The browser ended with code ${code}. ${lastWords}`.trim());
      resolve();
    });
  });
  const devTools = new DevTools(child.stdio[3] as Writable, child.stdio[4] as Readable);
  return { devTools, ended, close: () => close(child, devTools, ended) };
}

function argumentsFor(options: BrowserOptions): string[] {
  const { profile, start, width, height, headless, debugPort, switches = [] } = options;
  const asRoot = process.getuid?.() === 0;
  return [
    '--remote-debugging-pipe',
    ...(debugPort ? [`--remote-debugging-port=${debugPort}`] : []),
    `--user-data-dir=${profile}`,
    `--app=${start}`,
    `--window-size=${width},${height}`,
    ...(headless ? ['--headless=new'] : []),
    // Chromium has no sandbox for root, and warns of that in a bar over the page unless it is a test.
    ...(asRoot ? ['--no-sandbox', '--test-type'] : []),
    ...QUIET,
    ...LIKE_ELECTRON,
    ...switches,
  ];
}

async function close(child: ChildProcess, devTools: DevTools, ended: Promise<void>): Promise<void> {
  devTools.browser.send('Browser.close').catch(() => {});
  const impatient = setTimeout(() => kill(child), PATIENCE_MS);
  await ended;
  clearTimeout(impatient);
}

function kill(child: ChildProcess): void {
  try {
    if (process.platform === 'win32') child.kill();
    else process.kill(-child.pid!, 'SIGKILL');
  } catch {
    // It has just ended by itself.
  }
}
