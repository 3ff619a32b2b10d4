import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import type { MiniPlayer } from '../../src/renderer/player';
import type { SocialController, ViewName } from '../../src/renderer/social';
import { makeClip } from '../helpers/clip';
import { describeWith } from '../helpers/programs';
import { standInForYouTube } from '../helpers/youtube';
import { type LocalServer, localServer } from '../server/local-server';
import { type Person, teen } from '../server/people';
import { sendVideo } from '../server/send-video';
import { replies, type TestPanel, usePanels } from './social-panel';

declare const BvlMini: MiniPlayer;

let server: LocalServer;
let ann: Person;
let panel: TestPanel;

beforeEach(async () => {
  server = await localServer();
  ann = await teen(server, 'ann');
});
afterEach(() => server.close());
const openPage = usePanels();

const FILM = 'aqz-KE-bpKQ';
const SPRING = 'WhWc3b3KhnY';

async function openPanel(view: ViewName): Promise<void> {
  const frame = replies({});
  const ask = (request: string, body?: object) =>
    / \/(?:playlists|music|social\/media)/.test(request)
      ? ann(request, body)
      : frame(request, body);
  panel = await openPage(ask, { view: 'sounds', height: 900 });
  const { page } = panel;
  await standInForYouTube(page);
  // Where the application has it: under the player.
  await page
    .locator('.vs')
    .last()
    .evaluate((host) => {
      host.style.zIndex = '';
    });
  await show(view);
}

async function playlist(name: string, ...ids: string[]): Promise<number> {
  const { id } = (await ann('POST /playlists', { name })).j.playlist;
  for (const each of ids) await ann(`POST /playlists/${id}/items`, { source: 'youtube', id: each });
  return id;
}

const show = (view: ViewName, id?: number) =>
  panel.page.evaluate(
    ([to, what]) => (window as unknown as { panel: SocialController }).panel.show(to, what),
    [view, id] as const,
  );
const press = (name: string | RegExp) =>
  panel.page.getByRole('button', { name, exact: true }).first().click();
const choose = (name: string) => panel.page.getByRole('dialog').getByText(name).click();
const says = (text: string | RegExp) => panel.page.getByText(text).first().waitFor();
const state = () => panel.page.evaluate(() => BvlMini.state);
const poll = <T>(read: () => T) => expect.poll(read, { interval: 20 });
const nowPlaying = () => panel.page.locator('.vs-now b').allTextContents();
const titles = () => panel.page.locator('.vs-plitem b').allTextContents();
const asked = (path: string) => panel.asked.filter(([request]) => request.includes(path)).length;

test('a search plays from any of its songs on, is there again later, and a song goes into a playlist', async () => {
  await playlist('Films', FILM);
  await openPanel('music');
  const { page } = panel;
  const field = page.getByPlaceholder('Search songs, artists or shows');
  await field.fill('  a ');
  await field.press('Enter');
  await says('Type a song, an artist or a show to search.');
  expect(asked('/music/search')).toBe(0);

  await field.fill('camin');
  await field.press('Enter');
  await says('Results for “camin”');
  await page.locator('.vs-song').getByRole('button', { name: 'Play Caminandes 3' }).click();
  await poll(state).toMatchObject({ index: 1, total: 2, music: true, mode: 'big', paused: false });
  // In the search and among the picked songs.
  await poll(nowPlaying).toEqual(['Caminandes 3', 'Caminandes 3']);

  await press('Add Caminandes 2 to a playlist');
  await choose('Films');
  await says('Added “Caminandes 2” to Films.');
  await press('Add Caminandes 2 to a playlist');
  await choose('Films');
  await says('It’s already in Films.');

  await show('sounds');
  await poll(state).toMatchObject({ mode: 'mini', paused: false });
  await show('music');
  await says('Results for “camin”');
  await poll(state).toMatchObject({ mode: 'big', index: 1 });
  expect([asked('/music/search'), asked('/music/home')]).toEqual([1, 1]);
});

test('a button for songs that are not there shows those that are', async () => {
  await openPanel('music');
  await says('🎬 Five free films');
  await press('Piano');
  await says('No songs found for that. You can play these:');
  await panel.page.locator('.vs-song').getByRole('button', { name: 'Play Spring' }).click();
  await poll(nowPlaying).toContain('Spring');
  const field = panel.page.getByPlaceholder('Search songs, artists or shows');
  await field.fill('my own words');
  await field.press('Enter');
  await says('No songs found for that. Try other words!');
});

test('a playlist is filled and put in order, plays, and ends with its player', async () => {
  const id = await playlist('Films', FILM, SPRING);
  await openPanel('watch');
  const { page } = panel;
  await press(/^Films/);
  await says('2 videos');
  await press('+ Add');
  await says('Paste a YouTube link first.');
  await page.getByLabel('YouTube link').fill('https://youtu.be/abcdefghijk');
  await press('+ Add');
  await says('Added “YouTube video”.');
  await page.getByRole('button', { name: 'Move down' }).nth(1).click();
  await poll(titles).toEqual(['Big Buck Bunny', 'YouTube video', 'Spring']);
  // It is the last one now: by keyboard the next press can only bring it back.
  await poll(() => page.evaluate(() => document.activeElement?.ariaLabel)).toBe('Move up');

  await press('Play Spring');
  await poll(state).toMatchObject({ index: 2, playlist: id, mode: 'big', paused: false });
  await poll(nowPlaying).toEqual(['Spring']);
  await press('Next video');
  await poll(nowPlaying).toEqual(['Big Buck Bunny']);
  await page.getByRole('button', { name: 'Move down' }).first().click();
  await poll(titles).toEqual(['YouTube video', 'Big Buck Bunny', 'Spring']);
  expect(await nowPlaying()).toEqual(['Big Buck Bunny']);

  // The player's own button leads back here from anywhere.
  await show('sounds');
  await press('Open the playlist');
  await says('🎵 Films');
  // Both taps at one spot, wherever the screen has moved meanwhile.
  const bin = panel.page.getByRole('button', { name: 'Delete this playlist' });
  await bin.scrollIntoViewIfNeeded();
  const { x, y, width, height } = (await bin.boundingBox())!;
  const tap = () => panel.page.mouse.click(x + width / 2, y + height / 2);
  await tap();
  await says('Tap 🗑 again to delete “Films”.');
  expect((await state()).on).toBe(true);
  await tap();
  await says('Playlist deleted.');
  expect((await state()).on).toBe(false);
});

test('playlists that an older version kept on the device move into the account', async () => {
  await openPanel('sounds');
  await panel.page.evaluate(
    ([film, spring]) => {
      const many = Array.from({ length: 60 }, (_, n) => ({ id: `video-${1000 + n}` }));
      const lists = [
        { vids: [{ id: film }, { id: spring }, { id: 'gone' }] },
        { name: 'B', vids: many },
      ];
      localStorage.setItem('bvl.watch.v1', JSON.stringify({ lists }));
    },
    [FILM, SPRING],
  );
  await show('watch');
  await says(/You have 63 videos saved on this device from 📺 Watch. Move those playlists to/);
  await press('Move them');
  await says(
    'Moved 2 videos to your account. 51 couldn’t play inside Vellumo, so we left them out.',
  );
  await says('My Videos');
  expect(await panel.page.getByText('Move them').count()).toBe(0);
});

describeWith(['ffmpeg'], 'own videos', () => {
  // While it is made nothing else runs here, and the server's open connections would end.
  let clip: Buffer;
  beforeAll(() => {
    clip = makeClip(3, '320x240', 'webm');
  });

  test('a posted video is added and plays, and says so once it is gone', async () => {
    await playlist('Mine', FILM);
    await sendVideo(ann, clip, clip, { mime: 'video/webm', caption: 'My obby' });
    await openPanel('watch');
    await press(/^Mine/);
    await press('🎬 Add my Vellumo video');
    await press('Add My obby');
    await says('Added “My obby”.');
    await says('🎬 Vellumo · 0:03');
    await press('Play My obby');
    await poll(state).toMatchObject({ source: 'vellumo', index: 1, paused: false });
    await poll(async () => (await state()).time).toBeGreaterThan(0);

    const [{ id }] = (await ann('GET /social/feed')).j.posts;
    await ann(`POST /social/posts/${id}/delete`, {});
    await show('playlist', 1);
    await says('Can’t play any more');
  });
});
