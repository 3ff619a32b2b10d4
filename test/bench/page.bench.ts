import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import type { Browser, Page } from 'playwright-core';
import type { PublicSettings } from '../../src/common/settings';
import { newFolder } from '../helpers/folder';
import { type PageBrowser, READY, startPageBrowser } from '../page/page';
import { median, type Report } from './report';

const TIMES = 15;
const LINES = 1000;

/** How fast the page is under the fingers, in a real browser. */
export default async function page(report: Report): Promise<void> {
  const pages = await startPageBrowser();
  try {
    await untilUsable(pages, report);
    const { page } = await pages.open({ ...READY, build: () => new Promise(() => {}) });
    const browser = page.context().browser()!;
    await page.click('#modeBuild');
    await page.fill('#prompt', 'add a door');
    await page.click('#build');
    report(
      `Page, a line added to ${LINES.toLocaleString('en')}`,
      await addLine(page),
      'ms',
      'under 2',
    );
    const forced = await forcedLayouts(browser, page);
    report('Page, forced layouts in 100 progress ticks', forced, '', '0');
  } finally {
    await pages.close();
  }
}

/** With the social panel and without it, by turns, so that both meet the same machine. */
async function untilUsable(pages: PageBrowser, report: Report): Promise<void> {
  const empty = join(newFolder(), 'empty.html');
  writeFileSync(empty, '<!doctype html><title>Empty</title>');
  // Who is signed in would begin on the Social page.
  const getSettings = { ...(READY.getSettings as PublicSettings), signedIn: false };
  const kinds = await Promise.all(
    [true, false].map(async (social) => {
      const { page } = await pages.open({ ...READY, getSettings }, { social });
      await page.addInitScript(noteFirstUse);
      return { page, taken: [] as number[] };
    }),
  );
  for (let time = 0; time < TIMES; time++) {
    for (const { page, taken } of time % 2 ? kinds : kinds.toReversed()) {
      const emptyMs = await timeToUse(page, pathToFileURL(empty).href);
      taken.push((await timeToUse(page, pages.address)) - emptyMs);
    }
  }
  const [whole, alone] = kinds.map(({ taken }) => median(taken));
  const name = 'Page, until its prompt box can be used, after an empty page';
  report(name, whole!, 'ms', 'under 150');
  report(`${name}, without the social panel`, alone!, 'ms', 'the same');
  for (const { page } of kinds) await page.close();
}

declare const window: { usableMs?: number; pushTest(event: string, value: unknown): void };

/** Runs in the page from its start: notes the first frame in which the player could type. */
function noteFirstUse(): void {
  const look = () => {
    const usable = document.querySelector(document.title === 'Empty' ? 'body' : '#prompt:focus');
    if (usable) window.usableMs = performance.now();
    else requestAnimationFrame(look);
  };
  requestAnimationFrame(look);
}

async function timeToUse(page: Page, address: string): Promise<number> {
  await page.goto(address);
  await page.waitForFunction(() => window.usableMs);
  return page.evaluate(() => window.usableMs!);
}

/** The median of adding one line and laying the page out with it. */
async function addLine(page: Page): Promise<number> {
  const taken = await page.evaluate((lines) => {
    const chat = document.getElementById('chat')!;
    const add = () => {
      const start = performance.now();
      // What the AI says: its steps fold away, and would measure nothing.
      const say = 'Now I write a script that makes the lava glow and hurt the player.';
      window.pushTest('onProgress', { step: 1, maxSteps: 15, phase: 'say', say });
      chat.getBoundingClientRect();
      return performance.now() - start;
    };
    for (let line = 0; line < lines; line++) {
      if (line % 3 === 0) window.pushTest('onStatus', 'Writing Lava.lua');
      add();
    }
    return Array.from({ length: 100 }, add);
  }, LINES);
  return median(taken);
}

/** Layouts that a script had to wait for, while the progress of a running Build comes in. */
async function forcedLayouts(browser: Browser, page: Page): Promise<number> {
  await browser.startTracing(page, { categories: ['devtools.timeline'] });
  await page.evaluate(async () => {
    for (let step = 1; step <= 100; step++) {
      window.pushTest('onProgress', { step, maxSteps: 100, phase: 'say', say: 'Now the lava.' });
      window.pushTest('onStatus', `Writing Lava${step}.lua`);
      await new Promise((drawn) => requestAnimationFrame(drawn));
    }
  });
  const { traceEvents } = JSON.parse((await browser.stopTracing()).toString()) as {
    traceEvents: { name: string; ts: number; dur?: number; tid: number }[];
  };
  const scripts = traceEvents.filter(({ name }) =>
    ['FunctionCall', 'EvaluateScript', 'RunMicrotasks', 'FireAnimationFrame'].includes(name),
  );
  return traceEvents.filter(
    ({ name, ts, tid }) =>
      name === 'Layout' &&
      scripts.some((run) => run.tid === tid && run.ts < ts && ts < run.ts + (run.dur ?? 0)),
  ).length;
}
