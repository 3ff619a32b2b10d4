/*
 * Drives the page with scripted replies and pushed events, to check how it starts, follows and
 * ends a list of Builds, and how a plan from the chat becomes such a list. The state of a list
 * reaches the page in two ways, as the reply to a call and as an event, and several tests change
 * the order of the two. The page must tell each piece of news once and must not let an older reply
 * undo a newer event. The states themselves come from listOf, and callsOf shows what the page
 * asked of its host.
 */
import { expect, test } from 'vitest';
import type { BuildResult } from '../../src/common/build';
import {
  type BatchItemView,
  type BatchStatus,
  type BatchView,
  STATUS_WORDS,
} from '../../src/common/build-list';
import { later, type OpenPage, usePages } from './use-pages';

const openPage = usePages();

/** A list of "thing 1", "thing 2" and so on, each in the state given for it. */
function listOf(states: BatchStatus[], more: Partial<BatchView> = {}): BatchView {
  const items = states.map(
    (status, index): BatchItemView => ({
      n: index + 1,
      text: `thing ${index + 1}`,
      fast: false,
      status,
      word: STATUS_WORDS[status],
      result: status === 'done' ? `Built ${index + 1}.` : '',
      charged: 0,
      check: null,
    }),
  );
  // For done, running, waiting this gives current 1, total 3 and done 1. Failed and cancelled
  // items count as done too, and current is -1 when nothing runs. The fields in more come last, so
  // they win over the computed ones.
  return {
    id: 1,
    paused: false,
    cancelled: false,
    finished: false,
    current: states.indexOf('running'),
    total: states.length,
    done: states.filter((status) => status !== 'waiting' && status !== 'running').length,
    note: '',
    charged: 0,
    items,
    ...more,
  };
}

/**
 * Returns after the press on the button, without waiting for the reply, so a test has to wait for
 * the effect it needs.
 */
async function startList({ page }: OpenPage, typed: string): Promise<void> {
  await page.click('#modeBuild');
  await page.click('#listBtn');
  await page.getByLabel('What should I build?').fill(typed);
  await page.getByRole('button', { name: 'Start building' }).click();
}

test('sends ten of eleven lines, with one Fast choice for equal lines', async () => {
  const open = await openPage({
    batchStart: { ok: false, text: 'Please wait until the current Build finishes.' },
  });
  await open.page.click('#modeBuild');
  await open.page.fill('#prompt', 'make it red\nadd a shop');
  await open.page.click('#listBtn');
  const panel = open.page.getByRole('dialog', { name: 'Build list' });
  const box = panel.getByLabel('What should I build?');
  expect(await box.inputValue()).toBe('make it red\nadd a shop');

  const more = Array.from({ length: 8 }, (_, index) => `add tree ${index}`).join('\n');
  // The dash and the "2)" are list marks that the page takes off, so two lines become the same
  // wish and get checkboxes of the same name. With eight trees and the last line that makes
  // eleven, one over the limit.
  await box.fill(`- make it red\n2) make it red\n${more}\none too many`);
  const fast = panel.getByRole('checkbox', { name: 'Fast mode for make it red' });
  expect(await fast.first().isChecked()).toBe(true);
  // The choice belongs to the wish and not to its line: clearing the first box has to clear the
  // second as well.
  await fast.first().uncheck();
  expect(await fast.last().isChecked()).toBe(false);
  await panel.getByText('Only the first 10 will be built.').waitFor();

  await panel.getByRole('button', { name: 'Start building' }).click();
  await panel.getByText('Please wait until the current Build finishes.').waitFor();
  const [[items]] = open.callsOf('batchStart') as [[{ text: string; fast: boolean }[]]];
  expect(items).toHaveLength(10);
  expect(items[1]).toEqual({ text: 'make it red', fast: false });
  // The start was refused, so there is no list that Stop could end.
  expect(await open.page.isEnabled('#stop')).toBe(false);
});

test('a web game has no Fast mode, and the choice for the game behind it stays', async () => {
  const open = await openPage({
    build: { ok: false, text: 'No.' },
    batchStart: { ok: false, text: 'Wait.' },
  });
  await open.page.click('#modeBuild');
  await open.page.click('#fastBtn');
  // Fast was switched on just before, for the game that this web game now covers.
  await open.push('onWebState', { on: true, root: '/stars', name: 'Stars' });
  await open.page.fill('#prompt', 'make it red');
  await open.page.click('#build');
  await open.page.getByText('No.', { exact: true }).waitFor();
  await startList(open, 'make it red');
  await open.page.getByText('Wait.').waitFor();
  // Both ways of building have to send fast as false, though the choice behind them is still on.
  expect(open.callsOf('build')).toEqual([['make it red', { fast: false }]]);
  expect(open.callsOf('batchStart')).toEqual([[[{ text: 'make it red', fast: false }]]]);
  // The lookahead leaves out the words "Fast mode is on"; no other visible text may speak of Fast.
  expect(
    await open.page
      .getByText(/Fast(?! mode is on)/)
      .filter({ visible: true })
      .count(),
  ).toBe(0);

  await open.push('onWebState', { on: false });
  expect(await open.page.textContent('#fastBtn')).toBe('⚡ Fast: on');
});

test('tells of every item once, whether its event or a reply comes first', async () => {
  // The real main process pushes the first state before it answers.
  const open: OpenPage = await openPage({
    batchStart: async () => {
      await open.push('onBatch', listOf(['running', 'waiting', 'waiting']));
      return { ok: true, batch: listOf(['running', 'waiting', 'waiting']) };
    },
    batchControl: listOf(['done', 'running', 'waiting']),
  });
  await startList(open, 'thing 1\nthing 2\nthing 3');
  // No event follows this press, so the reply alone has to bring the news that the first item is
  // done.
  await open.page.getByRole('button', { name: 'Skip' }).click();
  await expect.poll(() => open.lines('.bot')).toEqual(['Built 1.']);
  // The 0 is the place of the running item, counted from 0, though its number on the page is 1.
  expect(open.callsOf('batchControl')).toEqual([['skip', 0]]);
  expect(await open.page.isEnabled('#stop')).toBe(true);

  const note = 'The list stopped: no credits.';
  const end = { cancelled: true, finished: true, note };
  await open.push('onBatch', listOf(['done', 'failed', 'cancelled'], end));
  // The same end is pushed twice, and the lines below may still tell of it once.
  await open.push('onBatch', listOf(['done', 'failed', 'cancelled'], end));
  await open.push('onBuildFinished', {
    kind: 'list',
    label: '1 of 3 built',
    ok: 1,
    total: 3,
    cancelled: true,
    note,
    celebrate: false,
  });
  // The cancelled third item gets no line of its own, and the first item is told here although its
  // news came with a reply and not an event.
  expect((await open.lines()).filter((line) => line.startsWith('📋'))).toEqual([
    '📋 Build list started: 3 changes. They run one after another; you can keep chatting or look around.',
    '📋 1. thing 1: Done',
    '📋 2. thing 2: Did not work',
    '📋 Build list finished: 1 of 3 built.',
  ]);
  // The note came with both onBatch pushes and with onBuildFinished, yet it stands here once.
  expect(await open.lines('.err')).toEqual(['📋 2. thing 2: Did not work', note]);
  expect(await open.page.isEnabled('#stop')).toBe(false);
  await open.page.click('#batchBubble >> text=Close');
  expect(await open.page.isVisible('#batchBubble')).toBe(false);
});

test('after Pause and Resume it says what is built now, which can be skipped', async () => {
  // In the first state nothing runs, so there is nothing to skip; in the second, thing 2 has
  // begun.
  const [paused, going] = [
    listOf(['done', 'waiting'], { paused: true }),
    listOf(['done', 'running']),
  ];
  const open: OpenPage = await openPage({
    batchStart: { ok: true, batch: paused },
    // The event comes first and is the newer of the two. The reply still has thing 2 waiting, so a
    // page that simply took it over would lose the running item.
    batchControl: async () => {
      await open.push('onBatch', going);
      return { ...paused, paused: false };
    },
  });
  await startList(open, 'thing 1\nthing 2');
  await open.page.getByRole('button', { name: 'Resume' }).click();
  await open.page.locator('#batchBubble').getByText('thing 2', { exact: false }).first().waitFor();
  await open.page.getByRole('button', { name: 'Pause' }).waitFor();
  // Skip needs a running item, so an enabled button shows that the older reply did not replace the
  // event.
  expect(await open.page.getByRole('button', { name: 'Skip' }).isEnabled()).toBe(true);
});

test('a list that ended before the reply to its start does not come back', async () => {
  const failed = listOf(['failed'], { finished: true });
  const open: OpenPage = await openPage({
    // The whole life of the list passes before the reply, which then still says that thing 1 is
    // running. Taking it at its word would bring the list back and enable Stop.
    batchStart: async () => {
      await open.push('onBatch', listOf(['running']));
      await open.push('onBatch', failed);
      const event = {
        kind: 'list',
        label: '',
        ok: 0,
        total: 1,
        cancelled: false,
        note: '',
      } as const;
      await open.push('onBuildFinished', { ...event, celebrate: false });
      return { ok: true, batch: listOf(['running']) };
    },
  });
  await startList(open, 'thing 1');
  await open.page.locator('#listPanel').waitFor({ state: 'hidden' });
  expect(await open.page.isEnabled('#stop')).toBe(false);
  // The failed item counts in done, which is 1 here, but not as built, so the page has to say 0 of
  // 1.
  expect(await open.page.textContent('#batchBubble p')).toBe('Build list finished: 0 of 1 built.');
});

test('a page loaded anew follows the running list, without its old news', async () => {
  // The first item already has the result "Built 1.", which must not be told again to someone who
  // loads the page in the middle of a list. The running item has index 1 and is shown as 2 of 2.
  const open = await openPage({ batchState: listOf(['done', 'running']) });
  await open.page.getByText('Build list: 2 of 2 · thing 2').waitFor();
  expect(await open.page.isEnabled('#stop')).toBe(true);
  expect(await open.lines('.bot')).toEqual([]);
});

const WISH = 'make a whole game with a shop and a boss';

test('a plan is shown, changed and built step by step', async () => {
  // The greeting before the steps is not a step, so the box below has to begin with the first
  // numbered line.
  const open = await openPage({
    chat: { ok: true, text: 'Sure!\n1. Make the map\n2. Add a shop\n3. Add a boss' },
    batchStart: { ok: true, batch: listOf(['running', 'waiting']) },
  });
  await open.page.click('#modeBuild');
  await open.page.fill('#prompt', WISH);
  await open.page.click('text=Make a plan first');
  const panel = open.page.getByRole('dialog', { name: 'The plan' });
  const box = panel.getByLabel('The plan, one step per line');
  await expect.poll(() => box.inputValue()).toBe('1. Make the map\n2. Add a shop\n3. Add a boss');
  // Nothing was typed while the plan was made, so Go has the focus and one key starts the list.
  // Compare the test where someone types on.
  expect(await open.page.locator('button:focus').textContent()).toBe('▶ Go');

  await panel.getByText('✏️ Edit').click();
  await box.fill('');
  expect(await panel.getByText('▶ Go').isEnabled()).toBe(false);
  // The number at the start of a line is taken off as a mark, but the 2.5 inside the second step
  // has to stay.
  await box.fill('1. Make the map\n2. Add a shop that sells 2.5 hats');
  await panel.getByText('▶ Go').click();
  await panel.waitFor({ state: 'hidden' });
  expect(open.callsOf('batchStart')).toEqual([
    [
      [
        { text: 'Make the map', fast: false },
        { text: 'Add a shop that sells 2.5 hats', fast: false },
      ],
    ],
  ]);
});

test('a stopped plan waits in the chat; who types on does not start one by accident', async () => {
  // later holds the reply back until give is called, so the test can press Stop while the page is
  // still thinking.
  const stopped = later<BuildResult>();
  const open = await openPage({ chat: () => stopped.reply, stop: true });
  await open.page.click('#modeBuild');
  await open.page.fill('#prompt', WISH);
  await open.page.click('#planBtn');
  await expect.poll(() => open.callsOf('chat')).toHaveLength(1);
  expect(await open.page.getAttribute('#prompt', 'placeholder')).toMatch(/^Thinking…/);
  await open.page.click('#stop');
  expect(open.callsOf('stop')).toHaveLength(1);
  // A stopped answer can still carry a plan. It goes into the chat and opens no panel, and the
  // wish returns to the box.
  stopped.give({ ok: true, stopped: true, text: '1. Make the map' });
  await expect.poll(() => open.lines('.bot')).toEqual(['📝 The plan:\n1. Make the map']);
  await expect.poll(() => open.page.inputValue('#prompt')).toBe(WISH);
  expect(await open.page.isVisible('#planPanel')).toBe(false);

  const plan = later<BuildResult>();
  open.answer({ chat: () => plan.reply });
  await open.page.click('#planBtn');
  // Typing moves the focus to the box while the plan is still on its way.
  await open.page.fill('#prompt', 'and then');
  plan.give({ ok: true, text: '1. Make the map' });
  await open.page.locator('#planPanel').waitFor();
  // These keys stand for someone who has not noticed the panel yet. If Go had taken the focus,
  // either of them would start the list.
  await open.page.keyboard.press('Space');
  await open.page.keyboard.press('Enter');
  expect(open.callsOf('batchStart')).toEqual([]);
  await open.page.keyboard.press('Escape');
  // The wish may return to an empty box, but not over words typed in the meantime.
  expect(await open.page.inputValue('#prompt')).toBe('and then');
});

test('an answer without steps gives the wish back, and what it offers can be built', async () => {
  // This answer has no numbered steps, so it makes no plan, but its last line still offers
  // something to build.
  const text = 'I have one ready. Press “Build this”.\nBuild prompt: a block world';
  const open = await openPage({ chat: { ok: true, text } });
  await open.page.click('#modeBuild');
  await open.page.fill('#prompt', WISH);
  await open.page.click('#planBtn');
  await expect.poll(() => open.lines('.err')).toHaveLength(1);
  expect(await open.page.inputValue('#prompt')).toBe(WISH);
  expect(await open.page.isVisible('#planPanel')).toBe(false);
  await open.page.getByRole('button', { name: 'Build this' }).click();
  // The box holds the wish again, so the offer is added on a new line and does not replace it.
  expect(await open.page.inputValue('#prompt')).toBe(`${WISH}\na block world`);
});
