import { afterAll, beforeAll, expect, test } from 'vitest';
import { type LocalServer, localServer } from '../server/local-server';
import { befriend, type Person, teen } from '../server/people';
import { publishPack } from '../server/publish-pack';
import { replies, type TestPanel, usePanels } from './social-panel';

const openPanel = usePanels();
let server: LocalServer;
let tom: Person;

beforeAll(async () => {
  server = await localServer();
  tom = await teen(server, 'tom');
  const ann = await teen(server, 'ann');
  await befriend(ann, tom);
  await ann('POST /social/posts', { game_id: (await publishPack(ann)).id });
});
afterAll(() => server?.close());

const open = (view: 'feed' | 'saved') =>
  openPanel((request, body) => tom(request, body), { view, width: 300 });
const handsOn = ({ page }: TestPanel) => ({
  press: (name: string) => page.getByRole('button', { name }).click(),
  tab: (name: string) => page.getByRole('tab', { name }),
  chosen: page.locator('[aria-selected="true"]'),
});

test("a friend's game and post are kept, and put into a folder that is made for them", async () => {
  const panel = await open('feed');
  const { page } = panel;
  const { press, tab, chosen } = handsOn(panel);
  await press('🕒 Play later');
  await page.getByRole('button', { name: '✔ Play later' }).waitFor();
  await press('More options');
  await press('🔖 Save post');
  await page.getByText('Saved. Only you can see it.').waitFor();
  await press('More options');
  await press('📁 Move to folder');
  const folders = page.getByRole('dialog', { name: 'Put in a folder' });
  await folders.waitFor();
  expect(await folders.locator('.vs-postmenu button').allTextContents()).toEqual([
    '+ New folder',
    'Cancel',
  ]);
  await press('+ New folder');
  await page.getByLabel('Folder name').fill('Fun');
  await page.keyboard.press('Enter');
  await page.getByText('Now in “Fun”.').waitFor();
  await press('More options');
  await press('📁 Move to folder');
  await page.getByRole('button', { name: '✔ 📁 Fun' }).waitFor();
  await page.getByRole('button', { name: 'No folder' }).waitFor();

  await panel.control((it) => it.show('saved'));
  // Made from the menu, the folder is not the one that shows.
  await tab('All').and(chosen).waitFor();
  await tab('📁 Fun · 1').click();
  await page.locator('.vs-post').waitFor();
});

test('folders are made, chosen and deleted, and a game leaves the list at once', async () => {
  await tom('POST /social/saved/folders', { name: 'Later' });
  const panel = await open('saved');
  const { page } = panel;
  const { press, tab, chosen } = handsOn(panel);
  await tab('📁 Later').click();
  await tab('🕒 Games').click();
  await tab('All').and(chosen).waitFor();
  await tab('📁 Later · 0').click();
  await page.getByText('Nothing in “Later” yet.').waitFor();
  await tab('All').click();
  await press('✔ Play later');
  await page.getByText('Tap 🕒 Play later on a game').waitFor();

  await press('+ New folder');
  await page.getByLabel('Folder name').fill('Races');
  await press('Make folder');
  await tab('📁 Races · 0').and(chosen).waitFor();
  await press('Rename or delete Races');
  await press('🗑️ Delete folder');
  await press('Delete folder');
  await tab('📁 Races · 0').waitFor({ state: 'detached' });
});

test('a folder that another device has deleted leads back to everything', async () => {
  const panel = await openPanel(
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
