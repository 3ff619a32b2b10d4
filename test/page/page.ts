import { pathToFileURL } from 'node:url';
import type { Browser, BrowserContextOptions, Page } from 'playwright-core';
import type { bvl } from '../../src/renderer/bridge';
import { launchBrowser } from '../helpers/browser';
import { built } from '../helpers/built';
import { PATIENCE_MS } from '../helpers/patience';

type Bvl = Required<typeof bvl>;
type Method = keyof Bvl & string;
type EventName = Extract<Method, `on${string}`>;

/** What the main process would say: a reply for each method, or a function that makes it. */
export type Answers = {
  [M in Exclude<Method, EventName>]?:
    | Awaited<ReturnType<Bvl[M]>>
    | ((...args: Parameters<Bvl[M]>) => ReturnType<Bvl[M]> | Awaited<ReturnType<Bvl[M]>>);
};

export interface TestPage {
  page: Page;
  /** Every request of the page, as `[method, ...arguments]`. */
  calls: [Method, ...unknown[]][];
  /** The arguments of the requests by one method. */
  callsOf(method: Method): unknown[][];
  /** Changes what the main process says from now on. */
  answer(answers: Answers): void;
  /** Sends the page an event, as the main process does. */
  push<E extends EventName>(event: E, ...value: Parameters<Parameters<Bvl[E]>[0]>): Promise<void>;
  /**
   * From now on the page's time passes only by `page.clock.runFor()`. One that ran on by itself would add
   * the seconds that a busy machine takes for the test's own steps.
   */
  stopClock(): Promise<void>;
  /** What went wrong in the page: uncaught errors and messages of its content policy. */
  problems: string[];
}

export interface PageBrowser {
  /** Where the built page lies. */
  address: string;
  /** Opens the page in a window of its own, with a bridge that the test answers. */
  open(answers?: Answers, host?: Partial<Host>): Promise<TestPage>;
  /** Leaves the browser to the next test file of this process. */
  closePages(): Promise<void>;
  close(): Promise<void>;
}

export interface Host {
  size: { width: number; height: number };
  /** The events that its bridge does not have. */
  lacks: EventName[];
  /** The page makes its own social panel, as it does for a player. Most tests are about something else. */
  social: boolean;
  /** The test will stop its clock. A frame that is loading while the page gets one would be left without. */
  clock: boolean;
  /** Another device than a computer in the dark. */
  device: Pick<BrowserContextOptions, 'userAgent' | 'colorScheme' | 'hasTouch'>;
}

/** A player who is signed in and connected to Studio. */
export const READY: Answers = {
  getSettings: {
    model: '',
    maxSteps: 15,
    hasKey: false,
    setupSeen: true,
    encryptionAvailable: true,
    useOwnKey: false,
    ownKeySetting: false,
    owner: false,
    ownerFree: false,
    costRate: false,
    autoCheck: true,
    buildShots: true,
    phoneRemote: false,
    signedIn: true,
    username: 'mia',
    engine: 'roblox',
    godotFolder: 'C:\\Users\\mia\\Desktop\\Vellumo Games',
    godotGame: null,
    lastConnection: null,
    blenderExe: null,
    godotExe: null,
    godotScreenshots: true,
  },
  connState: {
    engine: 'roblox',
    state: 'connected',
    message: 'Connected to Roblox Studio.',
    tools: ['run_code', 'insert_model'],
    luauTool: 'run_code',
    ready: true,
    readyReason: 'ok',
  },
  undoInfo: { ok: true, engine: 'roblox', count: 0, label: '', max: 5 },
  refocus: true,
  listProps: [],
  firstRun: { show: false, installed: true, version: '1.0.0' },
  firstRunDone: true,
};

let running: Promise<Browser> | undefined;

/** The one browser of this process, with which it ends. One that has crashed is followed by another. */
export async function pageBrowser(): Promise<Browser> {
  if (!(await running?.catch(() => null))?.isConnected()) running = launchBrowser();
  return running!;
}

/** The page as it is built, in a real browser. */
export async function startPageBrowser(): Promise<PageBrowser> {
  const browser = await pageBrowser();
  const address = pathToFileURL(built('renderer', 'index.html')).href;
  return {
    address,
    open: (answers = READY, host = {}) =>
      openPage(browser, address, answers, {
        size: { width: 980, height: 720 },
        lacks: [],
        social: false,
        clock: false,
        device: {},
        ...host,
      }),
    closePages: async () => {
      for (const context of browser.contexts()) await context.close();
    },
    close: () => browser.close(),
  };
}

async function openPage(
  browser: Browser,
  address: string,
  first: Answers,
  { size, lacks, social, clock, device }: Host,
): Promise<TestPage> {
  const page = await browser.newPage({ viewport: size, ...device });
  page.setDefaultTimeout(PATIENCE_MS);
  if (clock) await page.clock.install();
  const answers: Record<string, unknown> = { ...first };
  const calls: TestPage['calls'] = [];
  const problems: string[] = [];
  page.on('pageerror', (error) => problems.push(error.message));
  page.on('console', (message) => {
    if (message.type() === 'error') problems.push(message.text());
  });

  await page.exposeFunction('askTest', async (method: Method, args: unknown[]) => {
    calls.push([method, ...args]);
    if (!(method in answers)) throw new Error('No answer in this test.');
    const answer = answers[method];
    return typeof answer === 'function' ? answer(...args) : answer;
  });
  await page.addInitScript((missing: string[]) => {
    const scope = window as unknown as Record<string, unknown>;
    const listeners: Record<string, ((value: unknown) => void)[]> = {};
    scope.pushTest = (event: string, value: unknown) => {
      for (const listener of listeners[event] ?? []) listener(value);
    };
    scope.bvl = new Proxy(
      {},
      {
        has: () => true,
        get(_bridge, method: string) {
          if (missing.includes(method)) return undefined;
          if (!method.startsWith('on')) {
            const ask = scope.askTest as (method: string, args: unknown[]) => unknown;
            return (...args: unknown[]) => ask(method, args);
          }
          return (listener: (value: unknown) => void) => {
            listeners[method] = [...(listeners[method] ?? []), listener];
          };
        },
      },
    );
  }, lacks);
  // The page waits for a moment when it has nothing to do.
  if (!social) await page.addInitScript('window.requestIdleCallback = () => 0');
  await page.goto(address);

  return {
    page,
    calls,
    callsOf: (method) => calls.filter(([each]) => each === method).map(([, ...args]) => args),
    answer: (more) => void Object.assign(answers, more),
    push: (event, ...[value]) =>
      page.evaluate(
        ([name, given]) => {
          const scope = window as unknown as { pushTest(name: string, value: unknown): void };
          scope.pushTest(name as string, given);
        },
        [event, value],
      ),
    stopClock: async () => {
      if (!clock) throw new Error('Open the page with `clock: true`.');
      await page.clock.pauseAt(Date.now() + 60_000);
    },
    problems,
  };
}
