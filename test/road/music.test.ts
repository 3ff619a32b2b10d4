import { afterAll, beforeAll, expect, test } from 'vitest';
import type { MiniPlayer } from '../../src/renderer/player';
import { type Application, startApplication } from '../helpers/application';
import { standInForYouTube } from '../helpers/youtube';
import { Player } from './player';

declare const BvlMini: MiniPlayer;

let app: Application;
beforeAll(async () => {
  app = await startApplication();
});
afterAll(() => app?.quit());

test('a song plays on wherever its player goes, until they sign out', async () => {
  const { page } = app;
  const player = new Player(page);
  const poll = <T>(read: () => T) => expect.poll(read, { interval: 50 });
  const state = () => page.evaluate(() => BvlMini.state);
  const goesOn = async () => {
    const { time } = await state();
    await poll(async () => (await state()).time).toBeGreaterThan(time);
  };

  await standInForYouTube(page);
  await player.signUp('mia');
  await page.click('#friendsBtn');
  await player.press(/13 or older/);
  await player.press(/^🎵\s*Music$/);
  await player.press('Play Spring');
  await poll(state).toMatchObject({ mode: 'big', paused: false, ytState: 1 });
  await player.press('◫ Small panel');
  await goesOn();
  await player.press('Build only');
  await poll(state).toMatchObject({ mode: 'mini' });
  await goesOn();
  await player.press('Open the playlist');
  await goesOn();
  // Moved to another place in the page, its frame would have loaded anew.
  expect((await state()).log.filter((entry) => entry === 'ready')).toHaveLength(1);

  await player.press('Settings');
  await player.press('Sign out');
  await poll(state).toMatchObject({ on: false });
});
