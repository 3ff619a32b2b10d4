/*
 * Drives the page through Playwright and checks what a player meets in the opening minutes: where
 * the cursor goes, which dialog lies in front, what stays in its place and which buttons can be
 * pressed. Each test opens its own page and hands it the answers to requests by name. From then on
 * push sends the page an event, and answer exchanges answers while the page runs. What settles a
 * moment later is polled or waited for; a plain expect is used where the state must already hold.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { READY } from './page';
import { usePages } from './use-pages';

const openPage = usePages();
/**
 * Extract keeps only the union members that have an engine, so that the spread below carries their
 * fields and still passes the type checker.
 */
const conn = READY.connState as Extract<typeof READY.connState, { engine: string }>;
const NOT_FOUND = { ...conn, state: 'not-found' as const, message: 'Not found.', ready: null };
const BUILT = { ok: true, done: true, text: 'Built.', canContinue: true };
const WEB = { on: true as const, name: 'Sketch', root: '/game' };

/** What the player types now lands there. */
const focused = (page: Page) => page.evaluate(() => document.activeElement?.id);
/**
 * boundingBox gives null for an element that is not visible, so a hidden one makes the test fail
 * at the first use of its x or y.
 */
const boxOf = async (page: Page, what: string) => (await page.locator(what).boundingBox())!;

test('typing goes into the prompt box after every press; the arrow keys move along the tabs', async () => {
  const { page, push, answer } = await openPage({ build: BUILT });
  // A new poll for each call: it asks again until the matcher passes, since the focus may move a
  // moment after the press.
  const cursor = () => expect.poll(() => focused(page));
  await page.click('#modeBuild');
  await cursor().toBe('prompt');
  // The press before has moved the cursor to the prompt, and an arrow key there would not reach
  // the tabs. So the focus is put back on the tab by hand.
  await page.focus('#modeBuild');
  await page.keyboard.press('ArrowLeft');
  await cursor().toBe('modeChat');
  await page.click('#modeBuild');

  await page.click('#listBtn');
  await page.getByLabel('What should I build?').press('Escape');
  await cursor().toBe('prompt');

  await push('onSignedOut');
  const settings = { ...READY.getSettings, useOwnKey: false } as never;
  // This has to be set before the press on Build, which leads to signing in. There is no second
  // press afterwards: the Build must go on by itself and end in the text of BUILT.
  answer({ signIn: { ok: true, username: 'mia', balance: 5, starterUsd: 0, settings } });
  // keyboard.type writes to whatever has the focus, so these words reach the prompt only if the
  // cursor is still there after the sign-out.
  await page.keyboard.type('a door');
  await page.click('#build');
  await page.getByPlaceholder('Username').fill('mia');
  await page.getByPlaceholder('Password', { exact: true }).fill('secret');
  await page.keyboard.press('Enter');
  await page.getByText('Built.').waitFor();
  await cursor().toBe('prompt');

  // A promise that never settles keeps the Build running, so that Stop can be pressed in the
  // middle of it.
  answer({ build: () => new Promise<never>(() => {}), stop: true });
  await page.keyboard.type('a window');
  await page.click('#build');
  await page.click('#stop');
  await cursor().toBe('prompt');
});

test('a dialog that opens from another lies in front, and gives the cursor back to it', async () => {
  const { page, push } = await openPage();
  await page.click('#modeBuild');
  await page.fill('#prompt', 'add a shop');
  await page.click('#listBtn');
  await push('onSignedOut');
  await page.getByRole('button', { name: 'Start building' }).click();
  // Playwright clicks an element only if nothing covers it, so this press would time out if the
  // list lay over the dialog.
  await page.getByPlaceholder('Username').click();
  await page.getByRole('button', { name: 'Later' }).click();
  // closest climbs from the focused element to the overlay around it, so any element inside the
  // list will do.
  await expect
    .poll(() => page.evaluate(() => document.activeElement?.closest('.overlay')?.id))
    .toBe('listPanel');
});

test('nothing moves or hides in the window of the first start', async () => {
  const plan = { id: 'mid', name: 'Maker', active: true, left_usd: 9.12, monthly_credits_usd: 11 };
  const wallet = {
    ok: true,
    signedIn: true,
    username: 'mia',
    balance: 5,
    packs: [],
    plans: [],
    plan,
  };
  const { page, push } = await openPage({ wallet: wallet as never, webState: WEB });
  await page.locator('#wallet .plan').waitFor();
  const [pill, gear] = [await boxOf(page, '#wallet span:last-child'), await boxOf(page, '#gear')];
  // The right edge of the pill against the left edge of the gear. Touching edges would fail too,
  // as the two numbers would be equal.
  expect(pill.x + pill.width).toBeLessThan(gear.x);

  // Measured before the push. The comparison below covers place and size, so even a shift by one
  // pixel shows.
  const before = await boxOf(page, '#build');
  await push('onConnState', NOT_FOUND);
  // Asking for this box waits until the card is in the document, so Build is measured after the
  // card has come and not before.
  const card = await boxOf(page, '#setup');
  expect(await boxOf(page, '#build')).toEqual(before);
  expect((await boxOf(page, '#webBar')).y).toBeLessThan(card.y);
  expect(await page.locator('#fixBtn').isEnabled()).toBe(true);
});

test('a pasted sketch without its library says so', async () => {
  const { page, lines } = await openPage({
    webImport: {
      ok: true,
      name: 'Sketch',
      root: '/game',
      removed: ['an outside script'],
      libraries: ['p5.js'],
      state: WEB,
    },
  });
  await page.click('#importBtn');
  await page.getByRole('button', { name: 'Paste HTML' }).click();
  await page.getByLabel('Paste the whole HTML page').fill('<body>');
  await page.getByRole('button', { name: 'Make it my game' }).click();
  // The array has one entry, so a second error line would fail here as well.
  await expect.poll(() => lines('.err')).toEqual([expect.stringContaining('p5.js')]);
  expect((await lines()).join()).not.toContain('Press ▶ Play');
});

test('a page that is loaded anew during a Build has its buttons as before', async () => {
  const undo = { ok: true as const, engine: 'godot' as const, count: 2, label: 'a door', max: 5 };
  const work = { running: true, buildBusy: true, canContinue: true };
  const { page, answer } = await openPage({ undoInfo: { ...undo, work }, batchState: null });
  const may = (name: string) => page.getByRole('button', { name, exact: true }).isEnabled();
  await expect.poll(() => may('Stop')).toBe(true);
  // Only running changes, and no event is pushed: the page has to ask for undoInfo again by itself
  // to learn that the work has ended.
  answer({ undoInfo: { ...undo, work: { ...work, running: false } } });
  await expect.poll(() => may('Stop')).toBe(false);
  expect(await may('Continue Build')).toBe(true);
  expect(await may('↶ Undo last Build (2)')).toBe(true);
});

test('“Fix my game” as the first press ends the welcome, over which no dots lie', async () => {
  const { page, push } = await openPage({
    fixCheck: { ok: true, text: 'No game yet.', ran: false },
  });
  const welcome = page.locator('#lines.untouched');
  for (const step of ['Saving…', 'Saving more…']) await push('onStatus', step);
  // Waiting for the second status gives the zero below its meaning. A count taken at once could be
  // zero just because nothing had been drawn yet.
  await welcome.getByText('Saving more…').waitFor();
  expect(await page.getByRole('button', { name: 'Steps of the AI' }).count()).toBe(0);
  await page.click('#fixBtn');
  await page.getByText('No game yet.').waitFor();
  expect(await welcome.count()).toBe(0);
});

test('credits that could not be asked for at the start show later', async () => {
  const open = await openPage({ wallet: { ok: false, signedIn: true } }, { clock: true });
  const { page } = open;
  // The failed answer must have been given out before it is exchanged. Otherwise the good one
  // could be served at the start, and asking again would not be tested.
  await expect.poll(() => open.callsOf('wallet').length).toBeGreaterThan(0);
  const credits = page.locator('#wallet');
  await credits.getByText('Credits: ...').waitFor();
  open.answer({ wallet: { ok: true, signedIn: true, username: 'mia', balance: 4.2 } as never });
  // With the clock stopped, time moves only by runFor: the timers of ten seconds fire without the
  // test waiting that long.
  await open.stopClock();
  await page.clock.runFor(10_000);
  await credits.getByText('Credits: $4.20').waitFor();
});
