import { expect, test } from 'vitest';
import { type PanelPlace, replies, type TestPanel, usePanels } from './social-panel';

const openPanel = usePanels();
let panel: TestPanel;

async function open(given: Parameters<typeof replies>[0], place: PanelPlace): Promise<void> {
  panel = await openPanel(replies(given), place);
}
const sent = (request: string) =>
  panel.asked.filter(([each]) => each === request).map(([, b]) => b);

const PRIVACY = { msg: 'friends', poke: 'friends', tag: 'friends', see: 'friends' };

test('a kid sees what the parent has set, and sends only what is theirs to choose', async () => {
  await open(
    {
      'GET /social/privacy': {
        privacy: { ...PRIVACY, hide_online: false },
        access: { age: 'kid' },
        parent: [{ key: 'friends_ok', label: 'Friends', on: true }],
      },
      'POST /social/privacy': {},
      'GET /social/tags/review': { reviewer: 'parent', self_on: false, tags: [] },
      'GET /social/birthday': { birthday: null, can_share: false, kid: true },
    },
    { view: 'privacy' },
  );
  const { page } = panel;
  const choice = (group: string, name: string) =>
    page.getByRole('radiogroup', { name: group }).getByRole('radio', { name });
  expect(await choice('Who can message me', 'requests').count()).toBe(0);
  expect(await choice('Who can see my profile details', 'Everyone').isDisabled()).toBe(true);
  await choice('Who can poke me', 'Nobody').click();
  await page.getByLabel('Hide when I’m online').check();
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await page.getByText('Saved!').waitFor();
  expect(sent('POST /social/privacy')).toEqual([
    { msg: 'friends', poke: 'nobody', tag: 'friends', hide_online: true },
  ]);
  // What is chosen now is not saved yet.
  await choice('Who can message me', 'Nobody').click();
  expect(await page.getByText('Saved!').count()).toBe(0);
  await page.getByText('🔒 Your parent checks tags of you before they show.').waitFor();
  expect(await choice('Who sees it on the day', 'My friends').isDisabled()).toBe(true);
});

test('a birthday has a day that its month has', async () => {
  await open(
    {
      'GET /social/privacy': { privacy: PRIVACY, access: { age: 'teen' } },
      'GET /social/birthday': { birthday: null, can_share: true },
      'POST /social/birthday': { birthday: { month: 4, day: 30, show: 'off' } },
    },
    { view: 'privacy' },
  );
  const { page } = panel;
  const day = page.getByLabel('Day', { exact: true });
  await page.getByLabel('Month').selectOption('January');
  await day.selectOption('31');
  await page.getByLabel('Month').selectOption('April');
  await page.getByRole('button', { name: 'Save birthday' }).click();
  await page.getByText('Pick a month and a day.').waitFor();
  await day.selectOption('30');
  await page.getByRole('radio', { name: 'My friends' }).click();
  await page.getByRole('button', { name: 'Save birthday' }).click();
  await page.getByText('Saved!').waitFor();
  expect(sent('POST /social/birthday')).toEqual([{ month: 4, day: 30, show: 'friends' }]);
  // The server has lowered it.
  await page.getByRole('radio', { name: 'Only me', checked: true }).waitFor();
  await day.selectOption('29');
  expect(await page.getByText('Saved!').count()).toBe(0);
});

test('a search shows what was looked for last', async () => {
  let answerFirst = () => {};
  const first = new Promise<void>((resolve) => {
    answerFirst = resolve;
  });
  const group = (name: string) => ({ groups: [{ id: 1, name, avatar: {}, members: 1 }] });
  await open(
    {
      'POST /social/find': async ({ q } = {}) => {
        if (q === 'slow words') await first;
        return group(`Club of ${q}`);
      },
      'GET /social/search': { results: [] },
    },
    { view: 'search' },
  );
  const { page } = panel;
  const field = page.getByRole('searchbox', { name: 'Search' });
  const look = async (words: string) => {
    await field.fill(words);
    await field.press('Enter');
  };
  await look('x');
  await page.getByText('Type 2 or more letters.').waitFor();
  await look('slow words');
  await look('cats');
  await page.getByText('Club of cats').waitFor();
  answerFirst();
  await panel.control((ctl) => ctl.poll());
  expect(await page.getByText('Club of slow').count()).toBe(0);
  // No user name holds a blank.
  expect(panel.asked.filter(([request]) => request.includes('/search'))).toHaveLength(1);
});

test('a post of one’s own is found page by page, and deleted for everyone', async () => {
  const item = (id: number, more = {}) => ({ id, post_id: id, text: '', at: Date.now(), ...more });
  await open(
    {
      'GET /social/activity': {
        items: [item(2, { text: 'hi @[tom]', where: 'Pets' }), item(1, { game: 'Maze' })],
        more: true,
        next: 'a1',
      },
      'GET /social/activity?kind=posts&before=a1': { status: 500, error: 'No more today.' },
      'POST /social/posts/1/delete': {},
    },
    { view: 'activity' },
  );
  const { page } = panel;
  await page.getByText('hi tom').waitFor();
  await page.getByText('in Pets · now').waitFor();
  await page.getByRole('button', { name: 'Show more' }).click();
  await page.getByText('No more today.').waitFor();
  const maze = page.locator('[data-item="1"]');
  await maze.getByRole('button', { name: '🗑 Delete' }).click();
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  await page.getByText('Deleted.').waitFor();
  expect(await maze.count()).toBe(0);
});
