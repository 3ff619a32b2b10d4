import { expect, test } from 'vitest';
import type { MiniPlayer } from '../../src/renderer/player';
import { standInForYouTube } from '../helpers/youtube';
import { type PanelPlace, replies, type TestPanel, usePanels } from './social-panel';

declare const BvlMini: MiniPlayer;

const openPanel = usePanels();
let panel: TestPanel;

const tom = { username: 'tom', display_name: 'Tom', avatar: {}, online: false };
const post = (id: number, text: string, author = tom) => ({
  id,
  kind: 'text',
  author,
  at: Date.now(),
  text,
  mentions: {},
  photos: [],
  reactions: {},
  my_reaction: '',
  comment_count: 0,
  mine: false,
  flair: null,
  genre: null,
});
const video = (letter: string) => `https://www.youtube.com/watch?v=${letter.repeat(11)}`;

async function open(posts: object[], more: Parameters<typeof replies>[0] = {}, place?: PanelPlace) {
  // The array itself goes into the reply, not a copy. Two tests count on this: they `unshift` a
  // post later, and the next poll brings it.
  const feed = { 'GET /social/feed': { posts, more: false } };
  panel = await openPanel(replies({ ...feed, ...more }), {
    view: 'sounds',
    height: 700,
    ...place,
  });
  await standInForYouTube(panel.page, { length: 1 });
  await panel.control((it) => it.show('feed'));
}

test('one video plays at a time, until it is scrolled away', async () => {
  await open([
    post(2, `Look (${video('a')}) and ${video('b')}!`),
    post(1, Array.from({ length: 40 }, (_, i) => `line ${i}`).join('\n')),
  ]);
  const { page } = panel;
  await page.getByText('Look ( and !').waitFor();
  const play = page.getByRole('button', { name: 'Play the YouTube' });
  const frames = page.locator('.vs-outcard iframe');
  await play.first().click();
  await frames.waitFor();
  // Without `first()` Playwright wants exactly one match, so this also shows that the card that
  // plays has no such button.
  await play.click();
  await expect.poll(() => frames.count()).toBe(1);
  expect(await frames.getAttribute('src')).toContain('bbbbbbbbbbb');
  const isPaused = () => page.evaluate(() => BvlMini.state.paused);
  await page.evaluate((song) => BvlMini.play([song]), 'c'.repeat(11));
  // YouTube's state 1 means playing. The song must really run before a video can be seen to pause
  // it.
  await expect.poll(() => page.evaluate(() => BvlMini.state.ytState)).toBe(1);
  await play.last().click();
  await expect.poll(isPaused).toBe(true);
  // A press on the song's own picture.
  await page.locator('#bvlMini iframe').evaluate((it: HTMLIFrameElement) => {
    // Goes to the frame directly, past `BvlMini`, so the page learns only from the player itself
    // that the song runs again.
    it.contentWindow!.postMessage(JSON.stringify({ func: 'playVideo' }), '*');
  });
  await expect.poll(() => frames.count()).toBe(0);
  expect(await isPaused()).toBe(false);
  await play.last().click();
  await frames.waitFor();
  await page.evaluate(() => document.querySelector('#tested .vs-body')!.scrollTo(0, 4000));
  await expect.poll(() => frames.count()).toBe(0);
});

test('news waits for the end of a video', async () => {
  const posts = [post(1, video('a'))];
  await open(posts);
  const { page } = panel;
  await page.getByRole('button', { name: 'Play the YouTube' }).click();
  const frame = page.locator('.vs-outcard iframe');
  await frame.waitFor();
  posts.unshift(post(2, 'Dinner is ready!'));
  await panel.control((it) => it.poll());
  await page.locator('.vs-post', { hasText: 'Dinner is ready!' }).waitFor();
  // Not polled: once the news shows, the frame must already be gone.
  expect(await frame.count()).toBe(0);
});

test('news waits no longer than a minute for a video that was stopped', async () => {
  const posts = [post(1, video('a'))];
  await open(posts, {}, { clock: true });
  const { page } = panel;
  // Set anew without a length of one second, so that the stop is what the news waits on, not an
  // early end.
  await standInForYouTube(page);
  await page.getByRole('button', { name: 'Play the YouTube' }).click();
  const frame = page.locator('.vs-outcard iframe');
  const command = (func: string) =>
    frame.evaluate((it: HTMLIFrameElement, name) => {
      it.contentWindow!.postMessage(JSON.stringify({ func: name }), '*');
    }, func);
  // Whoever stops it there has the keyboard in it.
  await frame.focus();
  await page.getByRole('button', { name: '▶ Play', exact: true }).waitFor({ state: 'hidden' });
  await panel.stopClock();
  await command('pauseVideo');
  await page.getByRole('button', { name: '▶ Play', exact: true }).waitFor();
  posts.unshift(post(2, 'Dinner is ready!'));
  await panel.control((it) => it.poll());
  // Just after the stop, 50 seconds are too few; 15 more make 65 and pass the minute.
  await page.clock.runFor(50_000);
  expect(await frame.count()).toBe(1);
  await page.clock.runFor(15_000);
  await page.getByText('Dinner is ready!').waitFor();
});

test('picks are one tile, and play one after the other', async () => {
  const picks = { ...tom, username: 'picks', display_name: ' vellumo picks ' };
  // Post 3 comes twice but counts once, and Tom's post is no pick: 5, 4, 3, 3 make "1 of 2". The
  // 40 lines push the first video far down.
  await open([
    post(5, `${'Watch this\n'.repeat(40)}${video('a')}`, picks),
    post(4, 'Hi from Tom'),
    post(3, 'Just words', picks),
    post(3, 'Just words', picks),
  ]);
  const { page } = panel;
  await page.getByRole('button', { name: '▶ Watch picks' }).click();
  await page.getByText('1 of 2').waitFor();
  // Its one second ends.
  await page.getByText('2 of 2').waitFor();
  // Turned off first, or the one-second video would move on by itself. At the last pick ArrowDown
  // leads nowhere, so one ArrowUp reaches the first.
  await page.getByRole('button', { name: 'Auto-next: On' }).click();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('ArrowUp');
  await page.getByText('1 of 2').waitFor();
  const next = await page.getByRole('button', { name: 'Next pick' }).boundingBox();
  expect(next?.y, 'in sight beside a video far down').toBeGreaterThan(0);
  await page.keyboard.press('Escape');
  expect(await page.locator('iframe[src*=aaaaaaa]').count()).toBe(0);
});

test('links to games and posts are cards, each asked for once', async () => {
  const game = 'https://vellumo.example/g/abc2345';
  await open(
    [
      post(2, `Play ${game} and ${game} or https://vellumo.example/arena!`),
      post(
        1,
        `${game} https://vellumo.example/s/12-0123456789abcdef https://vellumo.example/g/abc0145`,
      ),
    ],
    {
      'POST /social/preview': ({ u } = {}) =>
        u === game
          ? { preview: { kind: 'game', title: 'Maze', by: 'Zoe', play: 'https://x.example/' } }
          : { preview: { kind: 'post', gone: true, text: 'This post isn’t here anymore.' } },
    },
  );
  const { page } = panel;
  await page.getByText('📰 This post isn’t here anymore.').waitFor();
  await page.getByText('Free browser MOBA').waitFor();
  expect(await page.getByText('by Zoe').count()).toBe(2);
  // Six links make two requests: one for the game, linked three times, and one for the post that
  // is gone. The arena card needs none.
  expect(panel.asked.filter(([request]) => request.includes('preview'))).toHaveLength(2);
});
