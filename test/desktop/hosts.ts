import { type ChildProcess, spawn } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { createInterface } from 'node:readline';
import { build } from 'esbuild';
import type { Browser, Page } from 'playwright-core';
import { electronProgram } from '../../scripts/install.mjs';
import { findBrowser } from '../../src/main/desktop/chromium/find-browser';
import { openedWindow } from '../helpers/browser';
import { newFolder } from '../helpers/folder';
import { PATIENCE_MS } from '../helpers/patience';

const ROOT = join(import.meta.dirname, '..', '..');

export interface Host {
  name: string;
  /** Null when it is not on this machine. */
  program: string | null;
}

export const hosts: Host[] = [
  { name: 'chromium', program: findBrowser() && process.execPath },
  { name: 'electron', program: electronProgram() },
];

/** Builds the small application of `fixture/` into a folder of its own. */
export async function buildFixture(): Promise<string> {
  const folder = newFolder();
  const common = { bundle: true, logLevel: 'warning' } as const;
  await Promise.all([
    build({
      ...common,
      entryPoints: [join(import.meta.dirname, 'fixture', 'main.ts')],
      outdir: join(folder, 'main'),
      platform: 'node',
      format: 'esm',
      target: 'node20',
      packages: 'external',
      splitting: true,
    }),
    build({
      ...common,
      entryPoints: [join(ROOT, 'src', 'preload', 'chromium.ts')],
      outdir: join(folder, 'preload'),
      format: 'iife',
    }),
    build({
      ...common,
      entryPoints: [join(ROOT, 'src', 'preload', 'electron.ts')],
      outdir: join(folder, 'preload'),
      outExtension: { '.js': '.cjs' },
      format: 'cjs',
      platform: 'node',
      external: ['electron'],
    }),
  ]);
  const about = { name: 'contract', type: 'module', main: 'main/main.js' };
  writeFileSync(join(folder, 'package.json'), JSON.stringify(about));
  return folder;
}

interface Told {
  event: string;
  value: unknown;
}

/** One run of the small application. */
export class Run {
  readonly told: Told[] = [];
  readonly exit: Promise<number | null>;
  private readonly process: ChildProcess;
  private readonly waiting = new Set<() => void>();
  private browser: Browser | null = null;

  constructor(
    host: Host,
    fixture: string,
    readonly userData: string,
    env: Record<string, string>,
  ) {
    const start = host.name === 'electron' ? fixture : join(fixture, 'main', 'main.js');
    this.process = spawn(host.program!, [start], {
      env: {
        ...process.env,
        BVL_HEADLESS: '1',
        BVL_DEBUG_PORT: '0',
        BVL_USER_DATA: userData,
        ...env,
      },
      stdio: ['pipe', 'pipe', 'inherit'],
    });
    this.exit = new Promise((resolve) => this.process.once('exit', resolve));
    createInterface({ input: this.process.stdout! }).on('line', (line) => {
      if (!line.startsWith('{')) return;
      this.told.push(JSON.parse(line));
      for (const look of this.waiting) look();
    });
  }

  /** Null while it runs. */
  get exitCode(): number | null {
    return this.process.exitCode;
  }

  /** What the application told under this name so far. */
  all(event: string): unknown[] {
    return this.told.filter((each) => each.event === event).map((each) => each.value);
  }

  /** Waits until it has told this so many times, and gives the last one. */
  async next(event: string, times = 1): Promise<unknown> {
    await this.until(() => this.all(event).length >= times, `${event} (${times})`);
    return this.all(event)[times - 1];
  }

  async until(holds: () => boolean, what: string): Promise<void> {
    await new Promise<void>((resolve, reject) => {
      const done = () => {
        clearTimeout(late);
        this.waiting.delete(look);
      };
      const look = () => {
        if (!holds()) return;
        done();
        resolve();
      };
      const late = setTimeout(() => {
        done();
        reject(new Error(`Waited in vain for: ${what}. Told: ${JSON.stringify(this.told)}`));
      }, PATIENCE_MS);
      this.waiting.add(look);
      look();
    });
  }

  /** Runs a method of the window or the desktop, such as `window.flash`, and gives its answer. */
  async call(path: string, ...args: unknown[]): Promise<unknown> {
    const before = this.all(path).length;
    this.process.stdin!.write(`${JSON.stringify({ do: path, with: args })}\n`);
    return this.next(path, before + 1);
  }

  /** The application's page, driven from outside. */
  async page(): Promise<Page> {
    await this.next('opened');
    const opened = await openedWindow(this.userData);
    if (!opened) throw new Error('The window did not show its page.');
    this.browser = opened.browser;
    await opened.page.waitForLoadState();
    return opened.page;
  }

  /** Leaves the page alone again: while it is driven, it believes that it has the focus. */
  async letGo(): Promise<void> {
    await this.browser?.close().catch(() => {});
    this.browser = null;
  }

  signal(signal: NodeJS.Signals): void {
    this.process.kill(signal);
  }

  async stop(): Promise<void> {
    await this.letGo();
    if (this.process.exitCode === null && this.process.signalCode === null) this.signal('SIGTERM');
    await this.exit;
  }
}
