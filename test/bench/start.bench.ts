import type { ChildProcess } from 'node:child_process';
import { readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import type { Browser } from 'playwright-core';
import type { Bridge } from '../../src/common/bridge';
import { driveWindow } from '../helpers/browser';
import { newFolder } from '../helpers/folder';
import { application, bareWindow, type Program, startProgram } from './bare-window';
import { median, type Report } from './report';

declare const window: { bvl?: Bridge };

const BUILD = process.env.BVL_BUILD!;
const TIMES = 5;

/** What the application adds to the start of its host, and what it weighs. */
export default async function start(report: Report): Promise<void> {
  const folder = newFolder();
  const bare = await bareWindow();

  const starts = { empty: [] as number[], app: [] as number[] };
  let memory = 0;
  for (let time = 0; time < TIMES; time++) {
    const data = (name: string) => join(folder, `${name}-${time}`);
    const empty = await firstAnswer(bare, data('empty'));
    const app = await firstAnswer(application, data('app'));
    starts.empty.push(empty.ms);
    starts.app.push(app.ms);
    memory = app.memory;
  }
  report('Start, until an empty page has its first answer', median(starts.empty), 'ms');
  report('Start, until the page has its first answer', median(starts.app), 'ms');
  const times = median(starts.app) / median(starts.empty);
  report('Start, beside the empty page', times, 'times', 'at most 1.3');
  report('Start, memory of the main process at rest', memory / 2 ** 20, 'MiB');
  const script = statSync(join(BUILD, 'renderer', 'index.js')).size;
  report("Start, size of the page's script", script / 1024, 'KiB');
}

async function firstAnswer(program: Program, userData: string) {
  const start = performance.now();
  const child = startProgram(program, userData);
  const browser = await windowOf(userData);
  for (;;) {
    const page = browser.contexts()[0]?.pages()[0];
    if (await page?.evaluate(() => window.bvl?.refocus()).catch(() => false)) break;
  }
  const ms = performance.now() - start;
  await new Promise((resolve) => setTimeout(resolve, 1000));
  const memory = residentBytes(child);
  await browser.close();
  child.kill();
  await new Promise((resolve) => child.once('exit', resolve));
  return { ms, memory };
}

async function windowOf(userData: string): Promise<Browser> {
  for (;;) {
    try {
      return await driveWindow(userData);
    } catch {
      // The browser is still starting.
    }
    await new Promise((resolve) => setTimeout(resolve, 5));
  }
}

/** Zero where the system does not tell it. */
function residentBytes({ pid }: ChildProcess): number {
  try {
    const status = readFileSync(`/proc/${pid}/status`, 'utf8');
    return Number(/VmRSS:\s+(\d+)/.exec(status)?.[1] ?? 0) * 1024;
  } catch {
    return 0;
  }
}
