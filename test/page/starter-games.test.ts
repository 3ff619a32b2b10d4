import { expect, test } from 'vitest';
import type { StarterInfo, StarterReply } from '../../src/common/games/starter-games';
import { READY } from './page';
import { later, usePages } from './use-pages';

const openPage = usePages();
const conn = READY.connState as Extract<typeof READY.connState, { engine: string }>;
const GODOT = { ...conn, engine: 'godot' as const, message: '', folder: '/games/Game-1' };
const card = (id: string, label: string) => ({
  id,
  label,
  emoji: '🏃',
  blurb: 'Jump!',
  thumb: `starters/${id}.jpg`,
});
const INFO: StarterInfo = {
  engine: 'godot',
  empty: true,
  games: 0,
  first: 'sg-obby',
  cards: [card('sg-farm', 'Farm'), card('sg-obby', 'Obby')],
};
const MADE: StarterReply = {
  ok: true,
  root: '/games/Game-2',
  name: 'Obby',
  id: 'pcs1',
  text: 'Obby is YOUR game now',
  state: { ...GODOT, folder: '/games/Game-2' },
};

test('a new player who comes to Godot is greeted with a first game, and only once', async () => {
  const { page, push, answer, lines, callsOf } = await openPage({
    starterInfo: { ...INFO, engine: 'roblox', empty: false },
    starterStart: { ok: false, text: 'Could not make that game.' },
    godotPlay: { ok: true, text: 'Starting your game' },
  });
  const panel = page.getByRole('region', { name: 'Ready-to-play games' });
  await page.click('#sgOpen');
  await expect.poll(() => lines()).toContainEqual(expect.stringContaining('Switch to Godot'));

  answer({ starterInfo: INFO });
  await push('onConnState', GODOT);
  const first = page.getByRole('button', { name: 'Build my first game' });
  const place = (await first.boundingBox())!;
  expect(place.y + place.height).toBeLessThan(720);
  await first.click();
  await expect.poll(() => lines('.err')).toEqual(['Could not make that game.']);
  expect(await panel.isVisible()).toBe(true);
  const widths = page.locator('#sgRow img').evaluateAll((all: HTMLImageElement[]) => {
    for (const picture of all) picture.loading = 'eager';
    return Promise.all(all.map((picture) => picture.decode().then(() => picture.naturalWidth)));
  });
  expect(await widths).toEqual([320, 320]);

  await page.click('#sgOpen');
  await panel.waitFor({ state: 'hidden' });
  await page.click('#sgOpen');
  await panel.waitFor();
  expect(await page.locator('#firstGameBtn').count()).toBe(0);

  const { reply, give } = later<StarterReply>();
  answer({ starterStart: () => reply });
  const farm = page.getByRole('button', { name: 'Play Farm and make it yours' });
  await farm.click();
  expect(await farm.isEnabled()).toBe(false);
  give(MADE);
  await panel.waitFor({ state: 'hidden' });
  await expect.poll(() => lines()).toEqual(['Obby is YOUR game now', 'Starting your game']);
  expect(callsOf('starterStart')).toEqual([['sg-obby'], ['sg-farm']]);
  expect(await page.locator('#modeBuild').getAttribute('aria-selected')).toBe('true');
});

test('who has a game sees them when asked for, and after New project', async () => {
  const { page, push, answer } = await openPage({
    connState: GODOT,
    starterInfo: { ...INFO, empty: false, games: 2 },
    newGame: { ok: true, text: 'New.', state: GODOT, undo: { count: 0, label: '', max: 5 } },
    chat: { ok: true, text: 'Hello!' },
  });
  const panel = page.getByRole('region', { name: 'Ready-to-play games' });
  await page.click('#newGame');
  expect(await panel.isVisible()).toBe(false);
  await page.getByRole('button', { name: 'Create separate project' }).click();
  await panel.waitFor();
  expect(await page.locator('#firstGameBtn').count()).toBe(0);
  await page.click('#modeChat');
  await page.fill('#prompt', 'hi');
  await page.keyboard.press('Enter');
  await panel.waitFor({ state: 'hidden' });

  await page.click('#sgOpen');
  await panel.waitFor();
  answer({ starterInfo: { ...INFO, engine: 'roblox' } });
  await push('onConnState', conn);
  await panel.waitFor({ state: 'hidden' });
});

test('the player dresses their character, and every choice is told whole', async () => {
  const { page } = await openPage();
  await page.evaluate(() => {
    const { BvlAvatarProfile } = window as unknown as {
      BvlAvatarProfile: {
        editor(look: unknown, told: (look: unknown) => void): HTMLElement;
      };
    };
    const editor = BvlAvatarProfile.editor({ shirt: 2, hair: 99 }, (look) => {
      editor.dataset.told = JSON.stringify(look);
    });
    document.querySelector('#lines')!.replaceChildren(editor);
  });
  const editor = page.locator('.lookEditor');
  const shirt = editor.getByLabel('shirt colour');
  expect(await shirt.inputValue()).toBe('2');
  await shirt.selectOption('Colour 4');
  await editor.getByLabel('pants colour').selectOption('Colour 2');
  const told = JSON.parse((await editor.getAttribute('data-told')) ?? '');
  expect(told).toEqual({ skin: 0, shirt: 3, pants: 1, hair: 0 });
  const colors = editor
    .locator('.doll span')
    .evaluateAll((all) => all.map((piece) => getComputedStyle(piece).backgroundColor));
  expect((await colors).slice(2, 6)).toEqual([
    'rgb(234, 174, 57)',
    ...['rgb(245, 213, 181)', 'rgb(245, 213, 181)'],
    'rgb(55, 78, 105)',
  ]);
});
