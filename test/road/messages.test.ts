/*
 * Lets two people write to each other from two windows at the same time, with reactions, edits and
 * unsent messages in between, and checks that both end up with the same thread. They sign up in
 * the windows, but become friends and exchange greetings through the server before the chat
 * begins. read turns the bubbles of a window into lines with names in place of mine and theirs,
 * which makes the two views comparable.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Application, startApplication } from '../helpers/application';
import { type LocalServer, localServer } from '../server/local-server';
import { befriend, teen } from '../server/people';
import { Player } from './player';

/**
 * The place in this list is also the place in apps, and 1 - at gives the other person: 1 for 0,
 * and 0 for 1.
 */
const NAMES = ['ann', 'bob'] as const;
const EACH = 25;

let server: LocalServer;
const apps: Application[] = [];
beforeAll(async () => {
  server = await localServer();
  for (const _ of NAMES) apps.push(await startApplication({ server: server.url() }));
});
afterAll(async () => {
  await Promise.all(apps.map((app) => app.quit()));
  await server?.close();
});

/** The thread as somebody reads it; what is theirs is marked by the name. */
async function read(page: Page, name: string, other: string): Promise<string[]> {
  // all() does not wait for bubbles to appear; it takes what is there now, so callers have to
  // poll.
  const bubbles = await page.locator('#socialMount .vs-talk .vs-msg').all();
  return Promise.all(
    bubbles.map((bubble) =>
      bubble.evaluate(
        (element, [me, them]) => {
          const from = element.matches('.vs-mine') ? me : them;
          if (element.matches('.vs-muted')) return `${from} unsent`;
          // Looks at direct children alone, so a text of the same kind deeper inside the bubble is
          // not taken by mistake.
          const part = (kind: string) => element.querySelector(`:scope > .${kind}`)?.textContent;
          const edited = element.textContent?.includes('· Edited') ? ' (edited)' : '';
          // A greeting with a reaction becomes "ann: Hi bob 🎉". Without a reaction the line would
          // end in a space, which trim removes.
          return `${from}: ${part('vs-text')}${edited} ${part('vs-reacts') ?? ''}`.trim();
        },
        [name, other],
      ),
    ),
  );
}

test('two at two computers write 50 messages, change some, and read the same in the end', async () => {
  const people = [];
  for (const [at, name] of NAMES.entries()) {
    await new Player(apps[at]!.page).signUp(name);
    people.push(await teen(server, name));
  }
  const [ann, bob] = people as [(typeof people)[0], (typeof people)[0]];
  await befriend(ann, bob);
  // One greeting after the other, so that ann's comes first in the thread; the last expectation
  // relies on it.
  for (const [from, to] of [
    [ann, bob],
    [bob, ann],
  ] as const) {
    await from(`POST /social/messages/${to.username}`, { text: `Hi ${to.username}` });
  }

  async function chat(at: number): Promise<void> {
    const { page } = apps[at]!;
    const panel = page.locator('#socialMount');
    const other = NAMES[1 - at]!;
    const player = new Player(page);
    await player.press('◫ Small panel');
    await panel.locator('.vs-chatrow', { hasText: other }).click();
    const field = panel.getByLabel('Message', { exact: true });
    const menu = async (text: string) => {
      const bubble = panel.locator('.vs-msg', { hasText: text }).first();
      await bubble.getByLabel('React and more').click();
      return panel.getByRole('dialog');
    };
    for (let count = 1; count <= EACH; count++) {
      await field.fill(`${NAMES[at]} ${count} 🎮`);
      await field.press('Enter');
      await expect.poll(() => field.inputValue()).toBe('');
      // "Hi ann" was written by bob, so each person reacts to the greeting they received.
      if (count === 8) await (await menu(`Hi ${NAMES[at]}`)).getByLabel('React 🎉').click();
      if (count === 12) {
        await (await menu(`${NAMES[at]} 5 `)).getByText('✏️ Edit').click();
        await panel.getByLabel('Edit message', { exact: true }).last().fill(`${NAMES[at]} five`);
        await panel.getByRole('button', { name: 'Save' }).click();
        // The next message waits until the dialog is gone, since it could cover the field.
        await panel.getByRole('dialog').waitFor({ state: 'detached' });
      }
      if (count === 16) {
        await (await menu(`${NAMES[at]} 6 `)).getByText('🗑️ Unsend').click();
        await panel.getByRole('button', { name: 'Unsend', exact: true }).click();
        await panel.getByRole('dialog').waitFor({ state: 'detached' });
      }
    }
  }
  // Both chats run side by side, so messages, edits and reactions from the two windows mix.
  await Promise.all([chat(0), chat(1)]);

  const both = () =>
    Promise.all([read(apps[0]!.page, 'ann', 'bob'), read(apps[1]!.page, 'bob', 'ann')]);
  // 25 messages from each and the two greetings make 52. Unsent messages still count, because a
  // bubble stays in their place.
  await expect
    .poll(async () => (await both()).map(({ length }) => length))
    .toEqual([2 * EACH + 2, 2 * EACH + 2]);
  // The right number is not enough: edits, reactions and the order have to agree as well, and they
  // may arrive later.
  await expect
    .poll(async () => {
      const [one, other] = await both();
      return JSON.stringify(one) === JSON.stringify(other);
    })
    .toBe(true);
  // Both threads are equal by now, so looking at one of them is enough.
  const [thread] = await both();
  for (const name of NAMES) {
    expect(thread).toContain(`${name}: ${name} five (edited)`);
    expect(thread).toContain(`${name} unsent`);
    // Message 20 stands for an untouched one: it has to be there once, neither lost nor doubled.
    expect(thread.filter((line) => line.startsWith(`${name}: ${name} 20 `))).toHaveLength(1);
  }
  expect(thread.slice(0, 2)).toEqual(['ann: Hi bob 🎉', 'bob: Hi ann 🎉']);
});
