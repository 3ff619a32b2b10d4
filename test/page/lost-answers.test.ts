/*
 * Checks that what is said or made in the social panel exists once, even if the answer to it gets
 * lost and the button is pressed again. The panel talks to a local server as ann, and road decides
 * whether a request arrives and whether its answer comes back. The tests break the road, press,
 * wait for the error, free the road and press again. Then they count on the server directly, past
 * the road. The server and its people are shared by all tests here, so what one test leaves behind
 * is there for the next.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { SocialController } from '../../src/renderer/social';
import { JPEG } from '../helpers/clip';
import { standInForYouTube } from '../helpers/youtube';
import { type LocalServer, localServer } from '../server/local-server';
import { befriend, type Person, teen } from '../server/people';
import { type TestPanel, usePanels } from './social-panel';

const openPanel = usePanels();
let server: LocalServer;
let ann: Person;
let tom: Person;
let group = 0;
let post = 0;

beforeAll(async () => {
  server = await localServer();
  [ann, tom] = [await teen(server, 'ann'), await teen(server, 'tom')];
  // They become friends before tom posts, since his post is for friends and ann is to comment on
  // it.
  await befriend(ann, tom);
  const made = { name: 'Builders', about: '', avatar: { c: 1, e: 1 }, privacy: 'open' };
  group = (await ann('POST /social/groups', made)).j.group.id;
  post = (await tom('POST /social/posts', { text: 'Who comes?', privacy: 'friends' })).j.post.id;
});
afterAll(() => server.close());

/** "one way": all arrives, and no answer to it. "blocked": nothing does. */
let road: 'free' | 'one way' | 'blocked';

const open = async (show: (panel: SocialController, id: number) => unknown, id = 0) => {
  // Each opening starts on a free road, whatever the test before has left.
  road = 'free';
  const panel = await openPanel(
    async (request, body) => {
      // Under "one way" only the answers to POST requests get lost. Reading goes on working, and
      // so does the notice that somebody is typing.
      const isSent = request.startsWith('POST') && !request.endsWith('/typing');
      const away = { status: 504, j: { error: 'No answer.' } };
      if (road === 'blocked') return away;
      // The server has carried out the request before the answer is dropped. The page sees status
      // 504 for something that was in fact stored.
      const answer = await ann(request, body);
      return isSent && road === 'one way' ? away : answer;
    },
    { view: 'sounds', height: 900 },
  );
  await panel.control(show, id);
  return panel;
};
const button = (page: Page, name: string) =>
  page.locator('#tested').getByRole('button', { name, exact: true });

/**
 * The feed can hold posts by others, such as tom's, so only ann's own are counted.
 */
const postsOf = async (path: string) =>
  (await ann(path)).j.posts.filter(({ mine }: { mine: boolean }) => mine);

/**
 * Each row is one way to say something: how to get there, where to type, what to press, and how to
 * ask the server for all there is. The id is a function because this table is built when the
 * module loads, and post gets its value only later, in beforeAll.
 */
const SAID: [
  what: string,
  words: string,
  show: (panel: SocialController, id: number) => unknown,
  id: () => number,
  field: string,
  send: string,
  all: () => Promise<unknown[]>,
  begin?: (page: Page) => Promise<void>,
][] = [
  [
    'a post',
    'Haha',
    (panel) => panel.show('feed'),
    () => 0,
    'New post',
    'Post',
    () => postsOf('GET /social/feed'),
  ],
  [
    'a post to a group from the feed, with a short link to a video',
    'Look! https://youtu.be/aqz-KE-bpKQ',
    (panel) => panel.show('feed'),
    () => 0,
    'New post',
    'Post',
    () => postsOf(`GET /social/feed?group=${group}`),
    async (page) => {
      // This runs again for each new saying, so the pattern has to fit the choice under either
      // name.
      await page.getByRole('radio', { name: /Group|Builders/ }).click();
      await page.getByRole('dialog').getByText('Builders').click();
    },
  ],
  [
    'a comment',
    'Haha',
    (panel, id) => panel.show('post', id),
    () => post,
    'Comment',
    'Send',
    async () => (await ann(`GET /social/posts/${post}`)).j.post.comments,
  ],
  [
    'a message',
    'Haha',
    (panel) => panel.show('chat', 'tom'),
    () => 0,
    'Message',
    'Send',
    async () => (await ann('GET /social/messages/tom')).j.messages,
  ],
];

test.each(SAID)('%s is there as often as it was said', async (_what, words, ...more) => {
  const [show, id, label, send, all, begin] = more;
  const { page } = await open(show, id());
  await standInForYouTube(page);
  const field = page.locator('#tested').getByLabel(label, { exact: true });
  const say = async () => {
    await begin?.(page);
    await field.fill(words);
  };
  // The field is emptied only when the sending has worked; after an error the words stay in it.
  const isSent = () => expect.poll(() => field.inputValue()).toBe('');
  await say();
  await button(page, send).click();
  await isSent();
  // The first saying made 1. Each row adds a single one, however many presses it takes: the last
  // has three, one lost on the way back, one that never arrives and one that works, and the count
  // still goes only from 3 to 4.
  for (const [times, ...roads] of [
    [2, 'blocked'],
    [3, 'one way'],
    // Nobody can tell at the second press whether the first one has arrived.
    [4, 'one way', 'blocked'],
  ] as const) {
    await say();
    for (const each of roads) {
      road = each;
      await button(page, send).click();
      await page.getByText(/No answer|Could not reach/).waitFor();
      await expect.poll(() => button(page, send).isEnabled()).toBe(true);
    }
    expect(await field.inputValue()).toBe(words);
    road = 'free';
    await button(page, send).click();
    await isSent();
    expect(await all()).toHaveLength(times);
  }

  // Whoever has seen that it is there takes the words out. The same ones, typed anew, are others.
  await say();
  road = 'one way';
  await button(page, send).click();
  await page.getByText('No answer.').waitFor();
  road = 'free';
  await field.fill('');
  await say();
  await button(page, send).click();
  await isSent();
  // 4 were there before. The one whose answer got lost was stored as the 5th, and the same words
  // typed anew make the 6th.
  expect(await all()).toHaveLength(6);
});

test('a playlist, a song in it, a folder, an album and a picture are there once', async () => {
  const panel: TestPanel = await open((each) => each.show('watch'));
  const { page, control } = panel;
  await standInForYouTube(page);
  // Presses once while the answer gets lost and once more on a free road. The server has done the
  // work the first time, so a repeat taken for something new would make a second one.
  const twice = async (press: () => Promise<void>) => {
    road = 'one way';
    await press();
    await page.getByText('No answer.').waitFor();
    road = 'free';
    await press();
  };
  await page.getByLabel('New playlist name').fill('Party');
  await twice(() => button(page, '+ New playlist').click());
  await page.getByLabel('YouTube link').fill('https://youtu.be/aqz-KE-bpKQ');
  await twice(() => button(page, '+ Add').click());
  await page.getByText('Added “Big Buck Bunny”.').waitFor();
  expect(await page.locator('.vs-plitem').count()).toBe(1);
  // Now it is there, and that is said.
  await page.getByLabel('YouTube link').fill('https://youtu.be/aqz-KE-bpKQ');
  // After a success the same link is a new request and no longer the repeat of a lost one, so this
  // time the server's refusal is shown.
  await button(page, '+ Add').click();
  await page.getByText('That is already in this playlist.').waitFor();

  await control((each) => each.show('saved'));
  await button(page, '+ New folder').click();
  await page.getByLabel('Folder name').fill('Cats');
  await twice(() => button(page, 'Make folder').click());
  await page.getByRole('tab', { name: '📁 Cats · 0', selected: true }).waitFor();

  await control((each) => each.show('profile', 'ann'));
  await button(page, '+ New album').click();
  await page.getByLabel('Album name').fill('Lake');
  await twice(() => button(page, 'Make album').click());
  await page.getByText('Lake').first().waitFor();
  // Counted here and not taken as zero, because the tests before have left posts by ann on the
  // same server.
  const before = (await postsOf('GET /social/feed')).length;
  await control((each) => each.show('feed'));
  await button(page, '📷 Photo / video').click();
  // JPEG is a data URL, and the picture itself is the base64 text after the comma.
  const buffer = Buffer.from(JPEG.split(',')[1]!, 'base64');
  await page
    .getByLabel(/^Pick a picture or video/)
    .setInputFiles({ name: '1.jpg', mimeType: 'image/jpeg', buffer });
  await twice(() => button(page, 'Share').click());
  // The dialog goes away once the sharing has worked. Counting on the server before that could be
  // too early.
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(await postsOf('GET /social/feed')).toHaveLength(before + 1);
  expect((await ann('GET /social/albums/ann')).j.albums).toHaveLength(1);
  expect((await ann('GET /playlists')).j.playlists).toMatchObject([{ name: 'Party', count: 1 }]);
  expect((await ann('GET /social/saved/folders')).j.folders).toHaveLength(1);
});
