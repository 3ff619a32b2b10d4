import { spawn } from 'node:child_process';
import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import type { Bridge } from '../../src/common/bridge';
import { type RunningServer, type ServerOptions, startServer } from '../../src/server';
import { openedWindow, portFile } from './browser';
import { built } from './built';
import { newFolder } from './folder';

declare const window: { bvl: Bridge };

const PASSWORD = 'my secret';

interface ApplicationOptions {
  /** A folder to go on with; it is not deleted at the end then. */
  userData?: string;
  /** A home folder to go on with, likewise. */
  home?: string;
  /** The server's options; or the address of one that the test runs itself. */
  server?: Partial<ServerOptions> | string;
  /** Written to `settings.json` before the start. */
  settings?: Record<string, unknown>;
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
  /** Asks the main process as the page does. */
  ask<T>(request: (bvl: Bridge) => Promise<T>): Promise<T>;
  /** Makes an account, which is signed in then. */
  signUp(username: string): ReturnType<Bridge['createAccount']>;
  /** Ends it as a signal does; answers its exit code. */
  quit(): Promise<number | null>;
  /** Ends it as a power cut does. */
  kill(): Promise<void>;
}

export async function startApplication(options: ApplicationOptions = {}): Promise<Application> {
  const folder = newFolder();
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
  // A killed run on this folder has left its own port behind.
  rmSync(portFile(userData), { force: true });
  const env = {
    HOME: home,
    BVL_USER_DATA: userData,
    BVL_SERVER_URL: url,
    BVL_SITE_URL: url,
    BVL_HEADLESS: '1',
    BVL_DEBUG_PORT: '0',
    ...options.env,
  };
  const app = run(env, options.through);
  const opened = await openedWindow(userData, () => app.child.exitCode === null);
  if (!opened) {
    app.child.kill('SIGKILL');
    throw new Error(`The application did not open its window:\n${app.output()}`);
  }
  const { browser, page } = opened;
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
    ask: (request) => page.evaluate(`(${request})(window.bvl)`) as ReturnType<typeof request>,
    signUp: (username) =>
      page.evaluate(
        ([name, password]) => window.bvl.createAccount(name, password, password, true),
        [username, PASSWORD] as const,
      ),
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
  const [program, ...args] = [...through, process.execPath, built('main', 'index.js')];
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
