import { type ChildProcess, spawn } from 'node:child_process';
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import type { Bridge } from '../src/common/bridge';
import { type RunningServer, type ServerOptions, startServer } from '../src/server';

declare const window: { bvl: Bridge };

const BUILD = process.env.BVL_BUILD ?? join(import.meta.dirname, '..', 'dist');
const START_MS = 30_000;

export interface ApplicationOptions {
  /** A folder to go on with; it is not deleted at the end then. */
  userData?: string;
  /** A home folder to go on with, likewise. */
  home?: string;
  /** The server's options; or the address of one that the test runs itself. */
  server?: Partial<ServerOptions> | string;
  /** Written to `settings.json` before the start. */
  settings?: Record<string, unknown>;
  dialogAnswers?: Record<string, string | null>;
  env?: Record<string, string>;
  /** The start of its command line, for a program that starts it with fewer rights. */
  through?: string[];
}

/** The built application as a player has it, in a browser without a window, on folders of its own. */
export interface Application {
  page: Page;
  server: RunningServer | null;
  userData: string;
  /** A home folder of its own, so that no game lands on the machine's desktop. */
  home: string;
  output(): string;
  /** What it would have shown outside the page: dialogs, links, folders, copied texts. */
  desktopCalls(): Record<string, unknown>[];
  /** Asks the main process as the page does. */
  ask<T>(request: (bvl: Bridge) => Promise<T>): Promise<T>;
  /** Ends it as a signal does; answers its exit code. */
  quit(): Promise<number | null>;
  /** Ends it as a power cut does. */
  kill(): Promise<void>;
}

export async function startApplication(options: ApplicationOptions = {}): Promise<Application> {
  const folder = mkdtempSync(join(tmpdir(), 'brimvale-'));
  const userData = options.userData ?? join(folder, 'user-data');
  const home = options.home ?? join(folder, 'home');
  const server =
    typeof options.server === 'string'
      ? null
      : await startServer({
          stateFolder: join(folder, 'server'),
          log: () => {},
          ...options.server,
        });
  const url = server?.url ?? (options.server as string);
  if (options.settings) {
    mkdirSync(userData, { recursive: true });
    writeFileSync(join(userData, 'settings.json'), JSON.stringify(options.settings));
  }
  const answers = join(folder, 'answers.json');
  writeFileSync(answers, JSON.stringify(options.dialogAnswers ?? {}));

  const port = await freePort();
  const env = {
    HOME: home,
    BVL_USER_DATA: userData,
    BVL_SERVER_URL: url,
    BVL_SITE_URL: url,
    BVL_HEADLESS: '1',
    BVL_DEBUG_PORT: String(port),
    BVL_DIALOG_ANSWERS: answers,
    ...options.env,
  };
  const app = run(env, options.through);
  const browser = await connect(port, app);
  const page = browser.contexts()[0]!.pages()[0]!;
  await page.waitForFunction(() => document.readyState === 'complete' && Boolean(window.bvl));

  const end = async (signal: NodeJS.Signals) => {
    app.child.kill(signal);
    const code = await app.ended;
    await browser.close().catch(() => {});
    await server?.close();
    return code;
  };
  return {
    page,
    server,
    userData,
    home,
    output: app.output,
    desktopCalls: () => {
      const file = join(userData, 'desktop-calls.jsonl');
      if (!existsSync(file)) return [];
      return readFileSync(file, 'utf8')
        .trim()
        .split('\n')
        .map((line) => JSON.parse(line));
    },
    ask: (request) => page.evaluate(`(${request})(window.bvl)`) as ReturnType<typeof request>,
    quit: async () => {
      const code = await end('SIGTERM');
      rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
      return code;
    },
    kill: async () => void (await end('SIGKILL')),
  };
}

/** A second copy of the application, or any start whose end is what matters. */
export function run(env: Record<string, string>, through: string[] = []) {
  const [program, ...args] = [...through, process.execPath, join(BUILD, 'main', 'index.js')];
  const child = spawn(program!, args, {
    env: { ...process.env, ...env },
    stdio: ['ignore', 'pipe', 'pipe'],
  });
  let text = '';
  for (const stream of [child.stdout, child.stderr]) {
    stream.on('data', (chunk) => {
      text += chunk;
    });
  }
  const ended = new Promise<number | null>((resolve) => child.on('close', resolve));
  return { child, ended, output: () => text };
}

async function connect(port: number, app: { child: ChildProcess; output(): string }) {
  for (const start = Date.now(); ; ) {
    try {
      const browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`);
      const shown = browser.contexts()[0]?.pages()[0]?.url().startsWith('file:');
      if (shown) return browser;
      await browser.close();
    } catch {
      // Not there yet.
    }
    if (app.child.exitCode !== null || Date.now() - start > START_MS) {
      throw new Error(`The application did not open its window:\n${app.output()}`);
    }
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
}

function freePort(): Promise<number> {
  return new Promise((resolve) => {
    const probe = createServer().listen(0, '127.0.0.1', () => {
      const { port } = probe.address() as { port: number };
      probe.close(() => resolve(port));
    });
  });
}
