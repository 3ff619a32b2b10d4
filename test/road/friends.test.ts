import { readFileSync } from 'node:fs';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { type Application, startApplication } from '../helpers/application';
import { type LocalServer, localServer } from '../server/local-server';
import { teen } from '../server/people';
import { Player } from './player';

vi.setConfig({ testTimeout: 60_000 });

let server: LocalServer;
let app: Application;
beforeAll(async () => {
  server = await localServer();
  app = await startApplication({ server: server.url() });
});
afterAll(async () => {
  await app?.quit();
  await server?.close();
});

test('who signs up with a friend’s link is their friend, and the next one at this computer is not', async () => {
  const tom = await teen(server, 'tom');
  const { url } = (await tom('POST /social/invite', {})).j;
  const player = new Player(app.page);
  await player.signUp('mia', { invite: url });
  await player.press("I'm 13 or older");
  const friends = async () =>
    (await tom('GET /social/friends')).j.friends.map(
      ({ username }: { username: string }) => username,
    );
  await expect.poll(friends, { timeout: 30_000 }).toEqual(['mia']);
  const panel = app.page.locator('#socialMount');
  await panel.getByText('tom').first().waitFor();

  await app.page.click('#gear');
  await player.press('Sign out');
  await app.page.getByRole('dialog', { name: 'Settings' }).getByText('Not signed in.').waitFor();
  await expect.poll(() => panel.textContent()).not.toMatch(/tom|mia/i);
});

test('an account takes its data along, and nothing of it stays', async () => {
  const player = new Player(app.page);
  await app.page.keyboard.press('Escape');
  await player.signUp('zoe', { firstStart: false });
  await player.press("I'm 13 or older");
  await app.page.getByRole('button', { name: 'Menu', exact: true }).click();
  await player.press(/Delete account/);
  const download = app.page.waitForEvent('download');
  await player.press('⬇️ Download my data');
  const file = await (await download).path();
  expect(JSON.parse(readFileSync(file, 'utf8'))).toMatchObject({ username: 'zoe', friends: [] });
  await app.page.getByText('0 posts, 0 pictures, 0 friends, 0 games.').waitFor();

  await app.page.getByLabel('Your password').fill('a long secret');
  await app.page.getByLabel('Type DELETE to confirm').fill(' delete ');
  await player.press('Delete my account');
  await app.page.getByText('👋 Account deleted').waitFor();
  await app.page.getByRole('button', { name: 'Sign in' }).first().waitFor();
});
