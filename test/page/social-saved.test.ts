import { afterAll, beforeAll, expect, test } from 'vitest';
import { localServer } from '../server/local-server';
import { befriend, teen } from '../server/people';
import { publishPack } from '../server/publish-pack';
import { panelBrowser, replies } from './social-panel';

let browser: Awaited<ReturnType<typeof panelBrowser>>;
beforeAll(async () => {
  browser = await panelBrowser();
});
afterAll(() => browser?.close());

test('a game and a post of a friend are kept, sorted into folders, and taken off', async () => {
  const server = await localServer();
  const [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  await befriend(ann, tom);
  await ann('POST /social/posts', { game_id: (await publishPack(ann)).id });
  const panel = await browser.open((request, body) => tom(request, body), { width: 300 });
  const { page } = panel;
  const press = (name: string | RegExp) => page.getByRole('button', { name }).click();
  const tab = (name: string) => page.getByRole('tab', { name });

  await press('🕒 Play later');
  await press('✔ Play later');
  await press('🕒 Play later');
  await press('More options');
  await press('🔖 Save post');
  await page.getByText('Saved. Only you can see it.').waitFor();
  await press('More options');
  await press('📁 Move to folder');
  expect(await page.locator('.vs-dialog .vs-postmenu button').allTextContents()).toEqual([
    '＋ New folder',
    'Cancel',
  ]);
  await press('＋ New folder');
  await page.getByLabel('Folder name').fill('Fun');
  await page.keyboard.press('Enter');
  await page.getByText('Now in “Fun”.').waitFor();

  await panel.control((it) => it.show('saved'));
  // Made from the menu, the folder is not the one that shows.
  await tab('All').and(page.locator('[aria-selected="true"]')).waitFor();
  await tab('📁 Fun · 1').click();
  await page.locator('.vs-post').waitFor();
  await tab('🕒 Games').click();
  await tab('All').and(page.locator('[aria-selected="true"]')).waitFor();
  await tab('📁 Fun · 0').click();
  await page.getByText('Nothing in “Fun” yet.').waitFor();
  await tab('All').click();
  await press('✔ Play later');
  await page.getByText('Tap 🕒 Play later on a game').waitFor();

  await press('＋ New folder');
  await page.getByLabel('Folder name').fill('Races');
  await press('Make folder');
  await tab('📁 Races · 0').and(page.locator('[aria-selected="true"]')).waitFor();
  await press('Rename or delete Races');
  await press('🗑️ Delete folder');
  await press('Delete folder');
  await tab('📁 Races · 0').waitFor({ state: 'detached' });
  expect(panel.problems).toEqual([]);
  await server.close();
});

test('a folder that another device has deleted leads back to everything', async () => {
  const panel = await browser.open(
    replies({
      'GET /social/saved?kind=post': { folders: [], posts: [] },
      'GET /social/saved?kind=post&folder=7': { status: 404, error: 'Gone' },
    }),
    { view: 'saved' },
  );
  await panel.control((it) => {
    it.state.savedFolder = 7;
    return it.show('saved');
  });
  await panel.page.getByText('Save a post from its ⋯ menu').waitFor();
  expect(await panel.page.locator('.vs-err').count()).toBe(0);
  expect(await panel.control((it) => it.state.savedFolder)).toBe(null);
});
