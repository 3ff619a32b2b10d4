import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import type { ReelItem, StoryPerson } from '../../src/common/social/media';
import type { MiniPlayer } from '../../src/renderer/player';
import { JPEG, makeClip, padClip, sha256 } from '../helpers/clip';
import { describeWith } from '../helpers/programs';
import { standInForYouTube } from '../helpers/youtube';
import { localServer } from '../server/local-server';
import { befriend, openKid } from '../server/people';
import { sendVideo } from '../server/send-video';
import { colorsAt, turned } from './media';
import { replies, type TestPanel, usePanels } from './social-panel';

declare const window: {
  BvlMini: MiniPlayer;
  BvlCall: {
    init(options: object): void;
    start(username: string, video: boolean): Promise<unknown>;
  };
};

const open = usePanels();

const PICKER = /^Pick a picture or video/;
const DATA = JPEG.slice(JPEG.indexOf(',') + 1);
const picture = (name: string, buffer: Buffer, mimeType = 'image/jpeg') => ({
  name,
  buffer,
  mimeType,
});
const bodies = ({ asked }: TestPanel, request: string) =>
  asked.filter(([each]) => each === request).map(([, body]) => body as Record<string, never>);

/** A feed without posts, where media can be shared. */
const answers = (more: Parameters<typeof replies>[0]) =>
  replies({
    'GET /social/config': { media: true, media_post: true, reactions: ['like'] },
    'GET /social/feed': { posts: [], more: false },
    'GET /social/reels': { reels: [] },
    'GET /social/stories': { on: false },
    ...more,
  });
/** One that soon ends, for nobody answers. */
const call = (page: Page) =>
  page.evaluate(() => {
    window.BvlCall.init({ call: async () => undefined });
    return window.BvlCall.start('mia', false);
  });
/** The dialog goes by itself once all has arrived. */
const shared = (page: Page) => page.locator('.vs-dialog').waitFor({ state: 'detached' });
const SHARE = { name: 'Share', exact: true };

test('a picture arrives small, upright, on white and without the place where it was taken', async () => {
  const panel = await open(answers({ 'POST /social/media': { status: 'approved', story: false } }));
  const { page } = panel;
  const [large, empty] = await page.evaluate(() => {
    const canvas = document.createElement('canvas');
    [canvas.width, canvas.height] = [2000, 1500];
    const clearPng = canvas.toDataURL('image/png');
    const paper = canvas.getContext('2d')!;
    paper.fillStyle = '#f00';
    paper.fillRect(0, 0, 2000, 750);
    return [canvas.toDataURL('image/jpeg'), clearPng].map((url) => url.replace(/^.*,/, ''));
  });
  const photo = turned(Buffer.from(large!, 'base64'));
  const clear = Buffer.from(empty!, 'base64');
  for (const file of [picture('photo.jpg', photo), picture('clear.png', clear, 'image/png')]) {
    await page.getByRole('button', { name: '📷 Photo / video' }).click();
    await page.getByLabel(PICKER).setInputFiles(file);
    await page.getByAltText('Preview').waitFor();
    await page.getByRole('button', SHARE).click();
    await shared(page);
  }
  const [first, second] = bodies(panel, 'POST /social/media').map(({ image }) => String(image));
  const bytes = Buffer.from(first!.replace(/^.*,/, ''), 'base64');
  expect(bytes.includes('Exif')).toBe(false);
  const [right, left] = await colorsAt(page, first!, [
    [950, 1270],
    [10, 10],
  ]);
  expect([right![0]! > 200, left![0]! < 50]).toEqual([true, true]);
  expect(await colorsAt(page, second!, [[5, 5]])).toEqual([[255, 255, 255]]);
});

test('of several pictures only the refused one is exchanged, and the others are not sent again', async () => {
  let sent = 0;
  const panel = await open(
    answers({
      'POST /social/media': () =>
        ++sent === 2 ? { status: 422, error: 'Not that one.' } : { id: 100 + sent },
      'POST /social/photos/post': { status: 'approved' },
    }),
    { width: 300 },
  );
  const { page } = panel;
  await page.getByRole('button', { name: '📷 Photo / video' }).click();
  const bytes = Buffer.from(DATA, 'base64');
  await page.getByLabel(PICKER).setInputFiles([1, 2, 3].map((n) => picture(`${n}.jpg`, bytes)));
  await page.getByText('⏳ Story').click();
  await page.getByText('Several pictures go in a Post.').waitFor();
  await page.locator('.vs-modes').getByText('📰 Post').click();
  await page.getByRole('button', SHARE).click();
  await page
    .getByText('Picture 2: Not that one. Tap ✕ to take it out, then Share again.')
    .waitFor();
  await page.getByRole('button', { name: 'Take out picture 2' }).click();
  await page.getByText('2 of 10 pictures').waitFor();
  await page.getByRole('button', SHARE).click();
  await shared(page);
  expect(sent).toBe(3);
  expect(bodies(panel, 'POST /social/photos/post')).toEqual([{ ids: [101, 103], caption: '' }]);
});

test('a story waits for a child who writes a report, and goes on by itself otherwise', async () => {
  const user = { username: 'tom', display_name: 'Tom', avatar: {}, online: false };
  const item = (id: number) => ({
    id,
    kind: 'picture' as const,
    parts: 1,
    at: Date.now(),
    close: false,
    seen: false,
    caption: `Story ${id}`,
  });
  const people: StoryPerson[] = [{ user, items: [item(1), item(2)], unseen: true, mine: false }];
  let arrive = () => {};
  const panel = await open(
    answers({
      'GET /social/stories': { on: true, can_post: true, people },
      'GET /social/media/1/part/0': async () => {
        await new Promise<void>((resolve) => {
          arrive = resolve;
        });
        return { data: DATA };
      },
      'GET /social/media/2/part/0': { data: DATA },
      'POST /social/stories/1/seen': {},
      'POST /social/stories/2/seen': {},
    }),
    { layout: 'page', clock: true },
  );
  const { page } = panel;
  const shown = (id: number) =>
    page.getByText(`Story ${id}`, { exact: true }).and(page.locator('p'));
  await panel.stopClock();
  await page.getByRole('button', { name: 'Tom’s story (new)' }).click();
  await shown(1).waitFor();
  // Its time begins when there is something to see.
  await page.clock.runFor(9_000);
  expect(await shown(1).isVisible()).toBe(true);
  arrive();
  await page.getByRole('dialog').getByAltText('Story 1').waitFor();
  await page.clock.runFor(4_000);
  await page.getByLabel('Report this story').click();
  await page.getByPlaceholder('What happened? (optional)').fill('He is mean');
  await page.keyboard.press('ArrowRight');
  await page.clock.runFor(9_000);
  expect(await page.getByPlaceholder('What happened? (optional)').inputValue()).toBe('He is mean');
  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.clock.runFor(4_000);
  expect(await shown(1).isVisible()).toBe(true);
  await call(page);
  await page.clock.runFor(1_500);
  expect(await shown(1).isVisible()).toBe(true);
  await page.clock.runFor(5_000);
  await shown(2).waitFor();
  await page.keyboard.press('ArrowLeft');
  await shown(1).waitFor();
  await page.keyboard.press('Escape');
  await expect.poll(() => page.getByRole('dialog', { name: 'Story' }).count()).toBe(0);
});

test('an album takes the pictures that passed, and says which did not', async () => {
  let sent = 0;
  const album = { id: 5, name: 'Cats', count: 2 };
  const photos = [1, 2].map((id) => ({ id, kind: 'picture' }));
  const panel = await open(
    answers({
      'GET /social/albums/mia/5': () => ({ album, photos, mine: true, can_add: true }),
      'GET /social/media/1/part/0': { data: DATA },
      'GET /social/media/2/part/0': { data: DATA },
      'POST /social/media': () =>
        ++sent === 2 ? { status: 422, error: 'Not that one.' } : { id: 100 + sent },
      'POST /social/albums/5/add': {},
      'POST /social/media/2/delete': () => {
        photos.pop();
        return {};
      },
    }),
    { width: 300 },
  );
  const { page } = panel;
  await panel.control((each) => each.show('album', 'mia', 5));
  const bytes = Buffer.from(DATA, 'base64');
  const files = [1, 2, 3].map((n) => picture(`${n}.jpg`, bytes));
  await page
    .getByLabel('Pick up to 10 pictures')
    .setInputFiles([picture('notes.txt', bytes, 'text/plain'), ...files]);
  await page.getByText('Picture 2: Not that one. The others were added.').waitFor();
  expect(bodies(panel, 'POST /social/albums/5/add')).toEqual([{ ids: [101, 103] }]);

  await page.getByRole('button', { name: 'Picture 2' }).click();
  await page.getByText('2 / 2').waitFor();
  await page.getByLabel('Delete this picture').click();
  await page.getByText('Delete this picture for everyone? This can’t be undone.').waitFor();
  await page.getByRole('button', { name: '🗑️ Delete', exact: true }).click();
  await page.getByText('1 / 1').waitFor();
  await page.keyboard.press('Escape');
  await expect.poll(() => page.locator('.vs-photogrid button').count()).toBe(1);
});

test('a turn of the wheel shows one reel, and the last one of a deleted list closes the view', async () => {
  const reel = (id: number): ReelItem => ({
    post_id: id,
    at: Date.now(),
    media: { id, kind: 'video', parts: 0, caption: `Reel ${id}` },
    author: { username: 'mia', display_name: 'Mia', avatar: {}, online: false },
  });
  const reels = [reel(1), reel(2), reel(3)];
  const panel = await open(
    answers({
      'GET /social/reels': () => ({ reels }),
      'POST /social/posts/3/delete': { status: 500, error: 'Not now.' },
      'POST /social/posts/1/delete': () => {
        reels.length = 0;
        return {};
      },
    }),
  );
  const { page } = panel;
  const shown = (id: number) => page.getByText(`Reel ${id}`).waitFor();
  const wheel = (deltaY: number, timeStamp: number) =>
    page.evaluate(
      ([y, at]) => {
        const event = new WheelEvent('wheel', { deltaY: y!, cancelable: true, bubbles: true });
        Object.defineProperty(event, 'timeStamp', { value: at });
        document.querySelector('dialog[open]')!.dispatchEvent(event);
      },
      [deltaY, timeStamp],
    );
  await page.getByRole('button', { name: 'Reel by Mia' }).first().click();
  await page.getByText('That video couldn’t load.').waitFor();
  await wheel(10, 1_000);
  await shown(1);
  await wheel(100, 2_000);
  await wheel(100, 2_400);
  await shown(2);
  await wheel(100, 3_000);
  await shown(3);
  // Past the end is no step, so the next turn counts at once.
  await wheel(100, 4_000);
  await wheel(-100, 4_100);
  await shown(2);
  await page.keyboard.press('ArrowDown');
  await page.getByLabel('Delete my reel').click();
  await page.getByRole('button', { name: '🗑️ Delete', exact: true }).click();
  await page.getByText('Not now.').waitFor();
  await page.keyboard.press('Escape');

  reels.splice(1);
  await panel.control((each) => each.render());
  await page.getByRole('button', { name: 'Reel by Mia' }).click();
  await page.getByLabel('Delete my reel').click();
  await page.getByRole('button', { name: '🗑️ Delete', exact: true }).click();
  await page.getByText('Reel deleted.').waitFor();
  expect(await page.locator('dialog[open]').count()).toBe(0);
});

test('a reel that was opened without a connection plays once it is back, while a parent allows it', async () => {
  let isAway = true;
  let media = true;
  const access = { age: 'kid', friends: true };
  const author = { username: 'tom', display_name: 'Tom', avatar: {}, online: false };
  const reel = { post_id: 1, at: 1, author, media: { id: 1, kind: 'video', parts: 1 } };
  const panel = await open(
    answers({
      'GET /social/poll': () => ({ unread: 0, requests: 0, access, media }),
      'GET /social/reels': { reels: [reel] },
      'GET /social/media/1/part/0': () => (isAway ? { status: 503 } : { data: 'AAAA' }),
    }),
    { clock: true },
  );
  await panel.stopClock();
  await panel.page.getByRole('button', { name: 'Reel by Tom' }).click();
  await panel.page.getByText('That video couldn’t load.').waitFor();
  isAway = false;
  await panel.page.clock.runFor(5_000);
  await panel.page.locator('.vs-stage video').waitFor();

  await standInForYouTube(panel.page);
  await panel.page.evaluate(() => window.BvlMini.play(['aqz-KE-bpKQ']));
  media = false;
  await panel.control((each) => each.poll());
  expect(await panel.page.locator('.vs-stage').count()).toBe(0);
  expect(await panel.page.evaluate(() => window.BvlMini.state.on)).toBe(false);
});

describeWith(['ffmpeg'], 'videos', () => {
  test('a video goes up in parts while nothing of it can be changed, and arrives whole', async () => {
    const clip = padClip(makeClip(1), 1_200_000);
    const parts: string[] = [];
    const said: string[] = [];
    const panel = await open(
      answers({
        'POST /social/media': { status: 'upload', id: 7, parts: 3, part_size: 500_000 },
        'POST /social/media/7/part': async (body) => {
          said.push((await page.locator('.vs-dialog > .vs-note').textContent())!);
          expect(await page.getByLabel(PICKER).isDisabled()).toBe(true);
          expect(await page.getByLabel('⭐ Close friends only').isDisabled()).toBe(true);
          parts.push(String(body!.data));
          return {};
        },
        'POST /social/media/7/done': { status: 'approved', story: true },
      }),
    );
    const { page } = panel;
    await page.getByRole('button', { name: '📷 Photo / video' }).click();
    await page.getByText('⏳ Story').click();
    await page.getByText('⭐ Close friends only').click();
    await page.getByLabel(PICKER).setInputFiles(picture('clip.mp4', clip, 'video/mp4'));
    await page.getByRole('button', SHARE).click();
    await shared(page);
    expect(said).toEqual(['Uploading… 0%', 'Uploading… 33%', 'Uploading… 67%']);
    const [begun] = bodies(panel, 'POST /social/media');
    expect(begun).toMatchObject({ close: true, story: true, reel: false, w: 320, h: 240 });
    expect(begun!.frames).toMatchObject([{ t: 0.05 }, { t: 0.5 }, { t: 0.75 }]);
    const arrived = Buffer.concat(parts.map((part) => Buffer.from(part, 'base64')));
    expect([sha256(arrived), begun!.sha256]).toEqual([sha256(clip), sha256(clip)]);
  });

  test('a child shares a reel, and a friend watches it in the feed and in the whole window', async () => {
    const server = await localServer();
    const [mia, tom] = [await openKid(server, 'mia'), await openKid(server, 'tom')];
    await befriend(mia, tom);
    const hers = (await open((request, body) => mia(request, body), { width: 300 })).page;
    await hers.getByRole('button', { name: '📷 Photo / video' }).click();
    await hers.getByText('🎬 Reel').click();
    await hers.getByLabel(PICKER).setInputFiles(picture('clip.mp4', makeClip(2), 'video/mp4'));
    await hers.getByLabel('Caption (optional)').fill('My jump');
    await hers.getByRole('button', SHARE).click();
    await hers.locator('.vs-post').getByText('My jump').waitFor();

    await sendVideo(mia, makeClip(2), undefined, { caption: 'My fall' });

    const panel = await open((request, body) => tom(request, body), { width: 300 });
    const his = panel.page;
    const jump = his.locator('.vs-post', { hasText: 'My jump' }).locator('video');
    const isPaused = () => jump.evaluate((video: HTMLVideoElement) => video.paused);
    const plays = (place: string) =>
      expect
        .poll(() =>
          his
            .locator(`${place} video`)
            .evaluate((video: HTMLVideoElement) => video.currentTime > 0),
        )
        .toBe(true);
    await his.getByRole('button', { name: 'Play video' }).last().click();
    await plays('.vs-post');
    await his.getByRole('button', { name: 'Play video' }).click();
    await expect.poll(isPaused).toBe(true);
    const goOn = () => jump.evaluate((video: HTMLVideoElement) => video.play());
    await goOn();
    await panel.control((each) => each.setVisible(false));
    expect(await isPaused(), 'in the builder').toBe(true);
    await panel.control((each) => each.setVisible(true));
    await goOn();
    // A call would have it in the microphone.
    await call(his);
    expect(await isPaused()).toBe(true);
    const endCall = his.getByRole('dialog', { name: 'Call' }).getByRole('button', { name: 'OK' });
    await endCall.click();
    await goOn();
    await his.getByRole('button', { name: 'Reel by mia' }).click();
    await plays('dialog');
    // What played below it would be heard too.
    expect(await isPaused()).toBe(true);
    await call(his);
    const reel = his.locator('dialog video');
    expect(await reel.evaluate((video: HTMLVideoElement) => video.paused)).toBe(true);
    await endCall.click();
    await his.getByLabel('Report this reel').click();
    expect(await his.locator('.vs-dialog :checked').getAttribute('value')).toBe('unsafe');
    await his.getByRole('button', { name: 'Send report' }).click();
    await his.getByText('Thanks for telling us.').waitFor();
    const reels = (await tom('GET /social/reels')).j.reels as ReelItem[];
    expect(reels).toHaveLength(1);
    await server.close();
  });
});
