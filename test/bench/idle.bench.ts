import { type ChildProcess, execFileSync } from 'node:child_process';
import { once } from 'node:events';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import type { Bridge } from '../../src/common/bridge';
import { startServer } from '../../src/server';
import { openedWindow } from '../helpers/browser';
import { newFolder } from '../helpers/folder';
import { application, bareWindow, type Program, startProgram } from './bare-window';
import type { Report } from './report';

declare const window: { bvl: Bridge };

const SETTLE_MS = 30_000;
const MEASURE_MS = 120_000;
const HOUR_MS = 3_600_000;

/** What an application costs that nobody looks at: signed in, used once, and then behind other windows. */
export default async function idle(report: Report): Promise<void> {
  // Only Linux tells the time of a process finely enough.
  if (process.platform !== 'linux') return;
  const folder = newFolder();
  const server = await startServer({ stateFolder: join(folder, 'server'), log: () => {} });
  const open = async (program: Program, name: string, use: (page: Page) => Promise<unknown>) => {
    const child = startProgram(program, join(folder, name), server.url);
    const opened = await openedWindow(join(folder, name), () => child.exitCode === null);
    const { browser, page } = opened!;
    await use(page);
    // From here on the page may make sounds. Whoever lets go of it in the middle of something stops it there.
    await wait(3000);
    await page.mouse.click(1, 1);
    await wait(3000);
    await hide(page);
    await browser.close();
    return child;
  };
  const bare = await open(await bareWindow(), 'bare', async () => {});
  const app = await open(application, 'app', async (page) => {
    await page.waitForFunction(() => window.bvl);
    await page.evaluate(() => window.bvl.createAccount('mia', 'my secret', 'my secret', true));
    await page.reload();
  });

  await wait(SETTLE_MS);
  const before = [bare, app].map(cpuMs);
  await wait(MEASURE_MS);
  const [ofBare, ofApp] = [bare, app].map(
    (child, i) => ((cpuMs(child) - before[i]!) * HOUR_MS) / MEASURE_MS / 1000,
  );
  report('Idle, an hour of a bare window', ofBare!, 's of CPU');
  report('Idle, an hour of the hidden application', ofApp!, 's of CPU');
  report('Idle, beside the bare window', ofApp! / ofBare!, 'times', 'at most 2');

  for (const child of [bare, app]) {
    child.kill();
    await once(child, 'exit');
  }
  await server.close();
}

async function hide(page: Page): Promise<void> {
  const session = await page.context().newCDPSession(page);
  const { windowId } = await session.send('Browser.getWindowForTarget');
  await session.send('Browser.setWindowBounds', { windowId, bounds: { windowState: 'minimized' } });
}

/** The time that a process and all below it have had so far, on all cores. */
function cpuMs({ pid }: ChildProcess): number {
  const table = execFileSync('ps', ['-eo', 'pid=,ppid='], { encoding: 'utf8' });
  const processes = table
    .trim()
    .split('\n')
    .map((line) => line.trim().split(/\s+/));
  const family = new Set([String(pid)]);
  // Children stand behind their parents, but for numbers that began anew.
  for (const _ of processes.slice(0, 5)) {
    for (const [id, parent] of processes) if (family.has(parent!)) family.add(id!);
  }
  return [...family].reduce((sum, id) => sum + ownMs(id), 0);
}

function ownMs(pid: string): number {
  try {
    const tasks = join('/proc', pid, 'task');
    const times = readdirSync(tasks).map((task) =>
      Number(readFileSync(join(tasks, task, 'schedstat'), 'utf8').split(' ')[0]),
    );
    return times.reduce((sum, ns) => sum + ns, 0) / 1e6;
  } catch {
    // It has ended.
    return 0;
  }
}

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
