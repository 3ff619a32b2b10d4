/*
 * Checks what the chat of the main window shows during and after a Build. The host is faked: its
 * answers are given to openPage or set later, and its events are sent with push(). A Build that
 * stays pending keeps the page in its working state, while one that is answered ends in a reply or
 * a finish card, and the tests then look at which lines, buttons and pictures are really in sight.
 */
import { expect, test } from 'vitest';
import type { BuildResult } from '../../src/common/build';
import type { ConnInfo } from '../../src/common/connection';
import { makePng } from '../helpers/png';
import { READY } from './page';
import { later, usePages } from './use-pages';

const openPage = usePages();

test('the steps of a Build fold away beside what the AI says, and a press shows them', async () => {
  // A promise that does not settle keeps the Build running, so the steps are seen as they look
  // during the work.
  const open = await openPage({ build: () => new Promise(() => {}) });
  const visible = () => open.page.locator('#lines .line.st:visible').allTextContents();
  await open.page.click('#modeBuild');
  await open.page.fill('#prompt', 'add a door');
  await open.page.click('#build');
  // Lines that were there before the first step are kept apart, so the checks hold whatever the
  // page writes at the start.
  const before = await visible();
  await open.push('onStatus', 'Reading House.lua');
  await open.push('onStatus', 'Writing Door.lua');
  // The first step is still in the page but folded away; the newest one stands for them all.
  expect(await visible()).toEqual([...before, 'Writing Door.lua']);

  // Words of the AI between two steps must not start a second group: the press below finds a
  // single button, and it brings back the steps from before and after these words.
  await open.push('onProgress', { step: 2, maxSteps: 15, phase: 'say', say: 'Now the key.' });
  await open.push('onStatus', 'Writing Key.lua');
  expect(await visible()).toEqual([...before, 'Writing Key.lua']);
  await open.page.getByRole('button', { name: 'Steps of the AI' }).click();
  expect(await visible()).toEqual([
    ...before,
    'Reading House.lua',
    'Writing Door.lua',
    'Writing Key.lua',
  ]);
});

test('what a played game reports is no step that folds away', async () => {
  const open = await openPage();
  const errors = ['⚠️ Your game reported: no coin', '⚠️ Your game reported: no lava'];
  // Sent through the same event as the steps. Had they been taken for steps, the second would have
  // hidden the first.
  for (const error of errors) await open.push('onStatus', error);
  for (const error of errors) expect(await open.page.getByText(error).isVisible()).toBe(true);
});

test('a stopped Build leaves in sight how it goes on', async () => {
  const guide = 'Stopped. Press Continue Build to keep going.';
  // Holds the answer back until give(), so that both status lines arrive while the Build is still
  // running.
  const build = later<BuildResult>();
  const open = await openPage({ build: () => build.reply });
  await open.page.click('#modeBuild');
  await open.page.fill('#prompt', 'add a door');
  await open.page.click('#build');
  await open.push('onStatus', 'Writing Door.lua');
  // Comes as an ordinary status and last of all, yet has to outlive the end of the Build, which
  // folds the real step away.
  await open.push('onStatus', guide);
  build.give({ ok: true, done: false, text: 'Stopped.', canContinue: true });
  await expect.poll(() => open.lines('.bot')).toEqual(['Stopped.']);
  expect(await open.page.getByText(guide).isVisible()).toBe(true);
  expect(await open.page.getByText('Writing Door.lua').isVisible()).toBe(false);
});

test('the newest finish card plays the open game', async () => {
  const open = await openPage({
    connState: { ...(READY.connState as ConnInfo), engine: 'godot', folder: '/games/Game-1' },
    build: { ok: true, done: true, text: 'Built.', canContinue: true },
    godotPlay: { ok: true, text: 'Playing.' },
  });
  await open.page.click('#modeBuild');
  // Each round waits for its own card, one and then two, so the second Build does not start before
  // the first has ended.
  for (const [index, wish] of ['add a door', 'add a key'].entries()) {
    await open.page.fill('#prompt', wish);
    await open.page.click('#build');
    await expect.poll(() => open.lines('.finish')).toHaveLength(index + 1);
  }
  // A click fails when several buttons match, so this also proves that the older card no longer
  // offers to play.
  await open.page.getByRole('button', { name: 'Play your game' }).click();
  await expect.poll(() => open.callsOf('godotPlay')).toHaveLength(1);
  expect(await open.page.locator('.finish').last().getByRole('button').count()).toBe(1);
});

test('in a window as it first opens, the card of a finished Build shows the whole game', async () => {
  // Three zero bytes for each pixel make a plain black picture of 480 by 270, the shape of a wide
  // game window.
  const png = makePng(480, 270, Buffer.alloc(480 * 270 * 3)).toString('base64');
  const open = await openPage({
    connState: { ...(READY.connState as ConnInfo), engine: 'godot', folder: '/games/Game-1' },
    build: {
      ok: true,
      done: true,
      text: 'You are a cat. '.repeat(9),
      canContinue: true,
      undo: { count: 1, label: 'a cat game', max: 5 },
      shots: { engine: 'godot', before: null, after: `data:image/png;base64,${png}` },
    },
  });
  // Set apart from the answers above, since undoLast is needed only at the end; its count of 0
  // says that nothing is left to undo.
  open.answer({ undoLast: { ok: true, text: 'Undone.', undo: { count: 0, label: '', max: 5 } } });
  // Without the frame that Windows draws around it.
  await open.page.setViewportSize({ width: 964, height: 681 });
  await open.page.click('#modeBuild');
  await open.page.fill('#prompt', 'a cat game');
  await open.page.click('#build');
  const picture = open.page.getByAltText('Your game', { exact: true });
  // The height is polled because the picture has to load first. Over 100 pixels means that it was
  // not squeezed to a strip.
  await expect.poll(() => picture.evaluate((game) => game.clientHeight)).toBeGreaterThan(100);
  const chat = await open.page.locator('#chat').boundingBox();
  // The chat scrolls to its newest line, so a card that is too tall would have its picture pushed
  // out over the upper edge.
  expect((await picture.boundingBox())!.y).toBeGreaterThan(chat!.y);
  await open.page.click('#buildSmall');
  expect(await picture.isVisible(), 'beside the friends').toBe(true);
  await open.page.click('#undoBtn');
  // The first press only asks; this button, found by its exact name, confirms.
  await open.page.getByRole('button', { name: 'Undo', exact: true }).click();
  // The picture shows a game that has just been taken back, so it has to leave the page and not
  // merely be hidden.
  await picture.waitFor({ state: 'detached' });
});
