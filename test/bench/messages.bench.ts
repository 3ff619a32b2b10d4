import type { Page } from 'playwright-core';
import { type Application, startApplication } from '../helpers/application';
import { Player } from '../road/player';
import { localServer } from '../server/local-server';
import { befriend, teen } from '../server/people';
import { median, type Report } from './report';

const SENT = 8;
const OPENED = 9;
const LONG = 500;
const SHORT = 5;
/** How often an open conversation is asked for news. */
const POLL_S = 5;

/** Two windows on one server: how soon a message is there, and how soon a long thread. */
export default async function messages(report: Report): Promise<void> {
  const server = await localServer();
  const apps: Application[] = [];
  try {
    for (const name of ['ann', 'bob']) {
      const app = await startApplication({ server: server.url() });
      apps.push(app);
      const player = new Player(app.page);
      await player.signUp(name);
      await player.press('◫ Small panel');
    }
    const ann = await teen(server, 'ann');
    const bob = await teen(server, 'bob');
    const cyd = await teen(server, 'cyd');
    await befriend(ann, bob);
    await befriend(ann, cyd);
    for (let count = 0; count < SHORT; count++) {
      await bob('POST /social/messages/ann', { text: `Message ${count}` });
    }
    for (let count = 0; count < LONG; count++) {
      await cyd('POST /social/messages/ann', { text: `Message ${count} about our castle` });
    }

    const [annPage, bobPage] = apps.map(({ page }) => page) as [Page, Page];

    const opened = { bob: [] as number[], cyd: [] as number[] };
    for (let time = 0; time < OPENED; time++) {
      for (const name of ['bob', 'cyd'] as const) opened[name].push(await open(annPage, name));
    }
    report(`Messages, a thread of ${SHORT} opened`, median(opened.bob), 'ms');
    report(`Messages, a thread of ${LONG} opened`, median(opened.cyd), 'ms', 'under 500');

    await open(annPage, 'bob');
    await open(bobPage, 'ann');
    const taken: number[] = [];
    for (let count = 0; count < SENT; count++) {
      // At any moment between two polls.
      await new Promise((done) => setTimeout(done, (count * POLL_S * 1000) / SENT));
      const text = `On its way ${count}`;
      await bobPage.locator('#socialMount .vs-write textarea').fill(text);
      const start = performance.now();
      await bobPage.locator('#socialMount .vs-write .vs-gold').click();
      await annPage.locator('#socialMount .vs-msg', { hasText: text }).waitFor();
      taken.push((performance.now() - start) / 1000);
    }
    report(`Messages, to the other window, asked every ${POLL_S} s`, median(taken), 's', 'under 5');
  } finally {
    await Promise.all(apps.map((app) => app.quit()));
    await server.close();
  }
}

/** From the press on a chat to its newest message on screen, in milliseconds. */
async function open(page: Page, name: string): Promise<number> {
  const back = page.locator('#socialMount').getByLabel('Back to chats');
  if (await back.count()) await back.click();
  const row = page.locator('#socialMount .vs-chatrow', { hasText: name });
  await row.waitFor();
  return row.evaluate(async (button: HTMLElement) => {
    const start = performance.now();
    button.click();
    while (!document.querySelector('#socialMount .vs-talk .vs-msg')) {
      await new Promise((drawn) => requestAnimationFrame(drawn));
    }
    await new Promise((drawn) => requestAnimationFrame(drawn));
    return performance.now() - start;
  });
}
