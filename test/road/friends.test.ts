/*
 * Tests friendship, blocking and the deletion of an account through the social pages. One server
 * lasts for the whole file while each test gets a new application, so the tests use different
 * usernames. In the first test the friend acts through requests to the server; in the second both
 * people have a window. What one side does reaches the other with a delay, hence the polls and the
 * waits for a text.
 */
import { readFileSync } from 'node:fs';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { type Application, startApplication } from '../helpers/application';
import { type LocalServer, localServer } from '../server/local-server';
import { teen } from '../server/people';
import { Player } from './player';

let server: LocalServer;
let app: Application;
beforeAll(async () => {
  server = await localServer();
});
// Returning the promise makes the runner wait for the close.
afterAll(() => server?.close());
// A computer for each test: one that fails would leave its player signed in for the next.
beforeEach(async () => {
  app = await startApplication({ server: server.url() });
});
afterEach(() => app?.quit());

test('who signs up with a friend’s link is their friend, and the next one at this computer is not', async () => {
  const tom = await teen(server, 'tom');
  // tom takes a method with a path and sends it as that person; j holds the body of the answer.
  const { url } = (await tom('POST /social/invite', {})).j;
  const player = new Player(app.page);
  await player.signUp('mia', { invite: url });
  await player.press("I'm 13 or older");
  const friends = async () =>
    (await tom('GET /social/friends')).j.friends.map(
      ({ username }: { username: string }) => username,
    );
  await expect.poll(friends).toEqual(['mia']);
  const panel = app.page.locator('#socialMount');
  // The friend's name has to be on the screen before signing out, or its absence afterwards would
  // prove nothing.
  await panel.getByText('tom').first().waitFor();

  await app.page.click('#gear');
  await player.press('Sign out');
  await app.page.getByRole('dialog', { name: 'Settings' }).getByText('Not signed in.').waitFor();
  await expect.poll(() => panel.textContent()).not.toMatch(/tom|mia/i);
  const columns = () => app.page.locator('#socialPage aside').allTextContents();
  // The columns are joined into one text, so a name left in any of them keeps the poll going until
  // it fails.
  await expect.poll(async () => (await columns()).join()).not.toMatch(/tom|mia/i);
});

test('two at two computers find each other and poke; after a block neither finds the other', async () => {
  const second = await startApplication({ server: server.url() });
  // afterEach knows just the first application; the second has to quit in the finally block, also
  // after a failure.
  try {
    const ann = app.page.locator('#socialPage');
    const bob = second.page.locator('#socialPage');
    for (const [page, name] of [
      [app.page, 'ann_1'],
      [second.page, 'bob_2'],
    ] as const) {
      await new Player(page).signUp(name);
      const social = page.locator('#socialPage');
      // isVisible answers at once without waiting, so the button is pressed just when the page is
      // not open already.
      if (!(await social.isVisible())) await page.click('#friendsBtn');
      await social.getByRole('button', { name: "I'm 13 or older" }).click();
      await social.locator('[data-view="friends"]').click();
    }
    // Opens the friends view first, because the search field is looked for in its middle column
    // and another view may be open.
    const find = async (who: typeof ann, name: string) => {
      await who.locator('[data-view="friends"]').click();
      await who.locator('#spCenter').getByPlaceholder('Search a name or username').fill(name);
    };
    await find(ann, 'bob');
    await ann.getByRole('button', { name: '➕ Add' }).click();
    await ann.getByText('Friend request sent!').waitFor();

    // By now ann's window has confirmed the request, so opening the view again can show it to bob.
    await bob.locator('[data-view="friends"]').click();
    await bob.locator('#spCenter').getByRole('button', { name: 'Accept' }).click();
    await bob.getByText('Friends (1)').first().waitFor();

    await ann.locator('[data-view="friends"]').click();
    await ann.getByRole('button', { name: 'Poke bob_2' }).click();
    await ann.getByText('✔ Poked').waitFor();

    await bob.locator('[data-view="friends"]').click();
    await bob.getByText('ann_1 poked you!').waitFor();
    // The name may stand on several buttons of the list; the last one is taken.
    await bob.locator('#spCenter .vs-list').getByRole('button', { name: 'ann_1' }).last().click();
    await bob.getByRole('button', { name: 'Block', exact: true }).click();
    await bob.locator('[data-act="doBlock"]').click();
    await bob.getByText('Blocked (1)').waitFor();

    // Searches in both directions: ann was blocked and bob did the blocking, and neither may find
    // the other.
    for (const [who, name] of [
      [ann, 'bob_2'],
      [bob, 'ann_1'],
    ] as const) {
      await find(who, name);
      await who.getByText('No one found.').waitFor();
    }
  } finally {
    await second.quit();
  }
});

test('an account takes its data along, and nothing of it stays', async () => {
  const player = new Player(app.page);
  await player.signUp('zoe');
  await app.page.click('#friendsBtn');
  await player.press("I'm 13 or older");
  await app.page.getByRole('button', { name: 'Menu', exact: true }).click();
  await player.press(/Delete account/);
  // The wait begins before the press and is awaited after it; otherwise a quick download could
  // start before anyone listens.
  const download = app.page.waitForEvent('download');
  await player.press('⬇️ Download my data');
  const file = await (await download).path();
  // An empty array matches just an empty array, so a friend in the file would fail the test.
  expect(JSON.parse(readFileSync(file, 'utf8'))).toMatchObject({ username: 'zoe', friends: [] });
  await app.page.getByText('0 posts, 0 pictures, 0 friends, 0 games.').waitFor();

  await app.page.getByLabel('Your password').fill('a long secret');
  // The small letters and the spaces are on purpose: the confirmation is accepted in this form as
  // well.
  await app.page.getByLabel('Type DELETE to confirm').fill(' delete ');
  await player.press('Delete my account');
  await app.page.getByText('👋 Account deleted').waitFor();
  await app.page.getByRole('button', { name: 'Sign in' }).first().waitFor();
});
