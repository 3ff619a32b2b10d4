/*
 * Opens the social panel in a page, changes what the server replies, and checks when a screen is
 * drawn anew and what outlives the new drawing. The replies are mostly closures over local
 * variables, so a test makes news by changing a variable or an array and then calling `poll` or
 * `render`. A mark on the body tells the two outcomes apart: it stays while the old drawing stands
 * and goes with it. The helpers work on the shared `open`, so a test has to assign it before it
 * calls them. Where the clock is stopped, waiting work moves on through `runFor`.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import type { Post } from '../../src/common/social/feed';
import type { ViewName } from '../../src/renderer/social/panel';
import { type LocalServer, localServer } from '../server/local-server';
import { befriend, type Person, teen } from '../server/people';
import { replies, type TestPanel, usePanels } from './social-panel';
import { later } from './use-pages';

const openPanel = usePanels();
let open: TestPanel;

/**
 * The defaults matter to the tests: the text follows the id, so `post(7)` is found as “Post 7”,
 * and the author is Tom, which is why a reply to it reads “Replying to Tom”.
 */
const post = (id: number, text = `Post ${id}`) =>
  ({
    id,
    kind: 'text',
    at: 1,
    text,
    mentions: {},
    photos: [],
    author: { username: 'tom', display_name: 'Tom', avatar: {}, online: false },
    reactions: {},
  }) as Partial<Post>;

/**
 * A function, because `open` is another panel in each test. The locator looks the element up at
 * every use, so after a new drawing it finds the new body and not the old one.
 */
const body = () => open.page.locator('#tested > .vs-body');
/** What is drawn anew loses its mark. */
const mark = () => body().evaluate((each) => each.setAttribute('data-marked', ''));
/**
 * The mark is an empty string, so it has to be compared with null. A plain truth test would call a
 * marked body unmarked.
 */
const isMarked = async () => (await body().getAttribute('data-marked')) !== null;
const poll = () => open.control((panel) => panel.poll());

/** What somebody may be in the middle of in the feed, and how that ends. */
const MIDDLES: [string, (page: Page) => unknown, (page: Page) => unknown][] = [
  [
    'types a post',
    (page) => page.getByLabel('New post').pressSequentially('Once upon'),
    (page) => page.getByLabel('New post').blur(),
  ],
  [
    'has typed and left the computer',
    (page) => page.getByLabel('New post').pressSequentially('Once upon'),
    (page) => page.clock.runFor(60_000),
  ],
  [
    'chooses a tag',
    (page) => page.getByLabel('Tag', { exact: true }).selectOption('wip'),
    (page) => page.clock.runFor(60_000),
  ],
  [
    'presses a button',
    async (page) => {
      // The button is pressed and not released, so the player stays in the middle of a click while
      // the news arrives.
      await page.getByRole('button', { name: '🎵 Music', exact: true }).hover();
      await page.mouse.down();
    },
    async (page) => {
      // The pointer leaves the button before it is released. Released on the button, it would
      // count as a click and change the screen by itself.
      await page.mouse.move(0, 400);
      await page.mouse.up();
    },
  ],
  [
    'plays in a frame',
    (page) => page.locator('.vs-flagship iframe').focus(),
    (page) => page.locator('.vs-flagship iframe').blur(),
  ],
  [
    'has a dialog open',
    (page) => page.getByRole('button', { name: '🎮 Share a game' }).click(),
    (page) => page.keyboard.press('Escape'),
  ],
  [
    'reads further down',
    (page) => page.locator('#tested > .vs-body').evaluate((each) => each.scrollTo(0, 900)),
    (page) => page.locator('#tested > .vs-body').evaluate((each) => each.scrollTo(0, 0)),
  ],
];

test.each(MIDDLES)('news waits for who %s, and no longer', async (_what, begin, end) => {
  // Ids run from 20 down to 1, newest first. The reply hands out this same array, so the later
  // `unshift` is all it takes to put a new post on the server.
  const posts = Array.from({ length: 20 }, (_, at) => post(20 - at));
  open = await openPanel(
    replies({
      'GET /social/feed': () => ({ posts, more: false }),
      'GET /social/my-games': { games: [] },
    }),
    { clock: true },
  );
  // The flagship frame gets an empty page, so the case that puts the focus into it needs nothing
  // from outside.
  await open.page.route('**/arena/flagship/', (route) => route.fulfill({ body: '' }));
  await open.stopClock();
  await mark();
  // Nothing is new.
  await poll();
  // With the clock stopped, a drawing that waits for a timer would not have happened yet. Two
  // seconds are let pass before each look at the mark, or the check could succeed merely by being
  // early.
  await open.page.clock.runFor(2_000);
  expect(await isMarked()).toBe(true);

  await begin(open.page);
  posts.unshift(post(21, 'Dinner is ready!'));
  await poll();
  await open.page.clock.runFor(2_000);
  // The poll has met the new post, but the mark is still there: the old drawing was left alone for
  // the sake of who is busy.
  expect(await isMarked()).toBe(true);

  // After this the test polls no more by itself. The held-back post has to appear because the
  // occupation ended or, in the cases that end with `runFor(60_000)`, because a minute went by
  // without input.
  await end(open.page);
  await open.page.clock.runFor(2_000);
  await open.page.getByText('Dinner is ready!').waitFor();
});

test('news that is on its way gives way to who begins to choose', async () => {
  // Every feed request awaits whatever promise `wait` holds at that moment. It starts out
  // resolved, so the first drawing is not held up.
  let wait = Promise.resolve();
  const posts = [post(1)];
  const feed = async () => {
    await wait;
    return { posts, more: false };
  };
  open = await openPanel(replies({ 'GET /social/feed': feed }), { clock: true });
  await open.stopClock();
  await open.page.clock.runFor(2_000);
  posts.unshift(post(2));
  await poll();
  // Nothing is awaited between this count and the change of `wait`, so a feed request that raises
  // the count is one that hangs until `give` is called.
  const asked = open.asked.length;
  const { reply, give } = later<void>();
  wait = reply;
  await open.page.clock.runFor(2_000);
  // The choice must fall between question and answer. Without this wait the tag might be chosen
  // before the feed was asked for, which is the case the test above already covers.
  await expect.poll(() => open.asked.length).toBeGreaterThan(asked);
  const tag = open.page.getByLabel('Tag', { exact: true });
  await tag.selectOption('wip');
  // The answer arrives when the tag is already chosen. Drawing it now would put the list back to
  // its first entry, so the drawing has to be dropped or put off, and “Post 2” shows after the
  // minute below.
  give();
  await open.page.clock.runFor(2_000);
  expect(await tag.inputValue()).toBe('wip');
  await open.page.clock.runFor(60_000);
  await open.page.getByText('Post 2').waitFor();
});

const PETS = { id: 3, name: 'Pets', avatar: {}, members: 4 };
/**
 * Three pictures, so that the strip scrolled to its far end reads “3/3”.
 */
const PICTURES = [1, 2, 3].map((id) => ({ id, kind: 'picture', w: 100, h: 100, parts: 1 }));

/** What one may be looking at or have begun, and how it shows that it is still there. */
const KEPT: [string, ViewName, (page: Page) => unknown, (page: Page) => unknown][] = [
  [
    'who is replied to',
    'post',
    (page) => page.getByText('↩ Reply').first().click(),
    (page) => page.getByText('Replying to Tom').waitFor(),
  ],
  [
    'the third picture',
    'feed',
    (page) => page.locator('.vs-photostrip').evaluate((strip) => strip.scrollTo(9999, 0)),
    (page) => page.getByText('3/3').waitFor(),
  ],
  [
    'what was unfolded of a card that comes later',
    'feed',
    (page) => page.getByText('Getting started').click(),
    (page) => page.getByText('Find your friends').waitFor(),
  ],
  [
    'the groups that were found',
    'groups',
    (page) => page.getByRole('button', { name: 'Search', exact: true }).click(),
    (page) => page.getByText('Pets').waitFor(),
  ],
];

test.each(KEPT)('%s stays when the screen is drawn anew', async (_what, view, begin, isThere) => {
  // This array is shared: `given` holds it as its comments, and the feed lists all but its first
  // entry as posts. One `push` therefore brings “News” to the post and to the feed alike, while
  // the groups get theirs from the array below.
  const comments = [{ ...post(5, 'Which day?'), can_reply: true }];
  const given = { ...post(1), comments, can_comment: true, photos: PICTURES } as object;
  const groups: object[] = [];
  open = await openPanel(
    replies({
      'GET /social/feed': () => ({ posts: [given, ...comments.slice(1)], more: false }),
      'GET /social/posts/1': () => ({ post: given }),
      'GET /social/groups': () => ({ groups, can_find: true }),
      'GET /social/groups/find': { groups: [PETS] },
      'GET /social/welcome': { steps: {}, new: true },
    }),
  );
  // The 1 is the id of the post to show. The other views in the table are called with it as well.
  await open.control((panel, name) => panel.show(name, 1), view);
  await begin(open.page);
  await isThere(open.page);
  // Marked only after the beginning has shown its effect, so that a drawing caused by the click
  // itself is not taken for the one the news brings.
  await mark();
  comments.push({ ...post(6, 'News'), can_reply: true });
  groups.push({ ...PETS, id: 4, name: 'News', role: 'member', unread: 0 });
  await poll();
  await open.page.getByText('News', { exact: true }).waitFor();
  // Here the mark has to be gone. If the old drawing were still standing, finding the same thing
  // on it again would prove nothing.
  expect(await isMarked()).toBe(false);
  await isThere(open.page);
});

test('a “Reply” that was left without words does not come back', async () => {
  const given = { ...post(1), comments: [{ ...post(5), can_reply: true }], can_comment: true };
  open = await openPanel(replies({ 'GET /social/posts/1': { post: given } }));
  const { page, control } = open;
  await control((panel) => panel.show('post', 1));
  await page.getByText('↩ Reply').click();
  await page.getByText('Replying to Tom').waitFor();
  await control((panel) => panel.show('feed'));
  await control((panel) => panel.show('post', 1));
  // One more drawing after the return, because what is carried from one drawing to the next could
  // bring the reply back here even if the screen opened without it.
  await control((panel) => panel.render());
  expect(await page.getByText('Replying to Tom').isVisible()).toBe(false);
});

test('on a slow connection a screen that is opened again and again shows once', async () => {
  const waiting: (() => void)[] = [];
  // Makes a reply that stays open: each request adds a function to `waiting`, and calling that
  // function answers it. The test thus decides when all the answers come.
  const late = (reply: object) => () =>
    new Promise<object>((give) => waiting.push(() => give(reply)));
  open = await openPanel(
    replies({
      'GET /social/feed': { posts: [], more: false },
      'GET /social/notifications': late({ items: [{ id: 1, text: 'Hello', at: 1 }] }),
      'GET /social/posts/1': late({ post: { ...post(1), comments: [], can_comment: true } }),
    }),
  );
  for (const [view, part] of [
    ['notifs', '.vs-notif'],
    ['post', '.vs-commentbox'],
  ] as const) {
    for (let time = 1; time <= 3; time++) {
      // Neither promise is awaited. `show` may not finish before its answer comes, and that is
      // given only after the third opening, so waiting here could block the test for good.
      void open.control((panel, name) => void panel.show(name, 1), view);
      // Each opening must have sent its own request before the next one starts, so three answers
      // are due at the end.
      await expect.poll(() => waiting.length).toBe(time);
    }
    // `splice(0)` empties the list while handing it over, so the count for the second view starts
    // from 1 again.
    for (const answer of waiting.splice(0)) answer();
    await open.page.locator(part).first().waitFor();
    // The view stands on both sides so that a failure names the screen on which the part was
    // missing or doubled.
    expect([view, await open.page.locator(part).count()]).toEqual([view, 1]);
  }
});

test('what the server does not answer stays as it was, and the rest goes on', async () => {
  // This pattern matches only an empty request, so at first nothing is lost. Requests that match
  // `lost` get a 503 in place of their reply.
  let lost = /^$/;
  let pending: object[] = [];
  const path = 'GET /social/groups/5';
  const given = replies({
    'GET /social/feed': { posts: [], more: false },
    [path]: { group: { ...PETS, id: 5, role: 'owner' }, members: [] },
    [`${path}/requests`]: {},
    [`${path}/pending`]: () => ({ posts: pending }),
    [`${path}/settings`]: { rules: ['Be kind'], questions: [] },
    [`${path}/weekly`]: { days: ['Monday'], day: 0, topics: ['Builds'], can_edit: true },
    'GET /social/media/1/part/0': { data: 'AAAA' },
  });
  open = await openPanel(async (request, sent) =>
    lost.test(request) ? { status: 503, j: { error: 'Away.' } } : given(request, sent),
  );
  const { page, control } = open;
  await control((panel) => panel.show('group', 5, 'manage'));
  await page.getByLabel('Group rules').fill('Be nice');
  // The waiting post carries the picture with id 1, whose part is then asked for under
  // `media/1/part/0`. That request fails too as long as `lost` names media.
  pending = [{ ...post(7), media: PICTURES[0] }];
  lost = /settings|media/;
  // Drawn twice, since the second drawing can only take over what the first one kept. Something
  // that survives a single failure might still be gone after the next.
  for (let time = 0; time < 2; time++) await control((panel) => panel.render());
  await page.getByText('Post 7').waitFor();
  expect(await page.getByLabel('Group rules').inputValue()).toBe('Be nice');
  lost = /^$/;
  // The field is left first, because typing holds new drawings back. Then the poll can bring the
  // picture that was missing.
  await page.getByLabel('Group rules').blur();
  await poll();
  await page.locator('.vs-post .vs-media img').waitFor({ state: 'attached' });
});

test('what came later than the rest stays, too, when it does not come again', async () => {
  const late = later<object>();
  // The feed is drawn while this promise is still open, so the birthday line joins a screen that
  // already stands. Later the variable is replaced by a failing reply.
  let birthdays = late.reply;
  const posts = [post(1)];
  open = await openPanel(
    replies({
      'GET /social/feed': () => ({ posts, more: false }),
      'GET /social/birthdays': () => birthdays,
    }),
  );
  const { page } = open;
  await page.getByText('Post 1').waitFor();
  late.give({ mine_today: true });
  await page.getByText('Happy birthday').waitFor();
  birthdays = Promise.resolve({ status: 503 });
  posts.unshift(post(2));
  await open.control((panel) => panel.render());
  await page.getByText('Post 2').waitFor();
  // Exactly one: the line was neither lost with the failed request nor added a second time beside
  // the kept one.
  expect(await page.getByText('Happy birthday').count()).toBe(1);
});

test('who turns to “Only me” while older posts are on their way has chosen it', async () => {
  const posts = Array.from({ length: 40 }, (_, at) => post(40 - at));
  let second = later<void>();
  // Given at once, so the first “Show more” is answered without delay. A fresh promise takes its
  // place further down, and from then on the older posts hang.
  second.give();
  open = await openPanel(
    replies({
      'GET /social/feed': { posts: posts.slice(0, 20), more: true },
      'GET /social/feed?before=21': async () => {
        await second.reply;
        return { posts: posts.slice(20), more: false };
      },
      'GET /social/groups': { groups: [PETS] },
    }),
    { clock: true },
  );
  const { page, control } = open;
  await page.getByText('Show more').click();
  await page.getByText('Post 1', { exact: true }).waitFor();
  await page.getByLabel('New post').fill('Dear diary');
  await body().evaluate((each) => each.scrollTo(0, 50));
  second = later();
  const asked = open.asked.length;
  // Not awaited, because this drawing needs the older posts as well: 40 to 21 come first, and
  // `before=21` brings 20 to 1 only when `second` is given.
  const drawn = control((panel) => panel.render());
  // `asked` holds pairs of request and body. Joined into one string, those since the count can be
  // searched for the request that now hangs.
  await expect.poll(() => open.asked.slice(asked).join()).toContain('before=21');
  // Clicked on the old screen while the new one is being fetched. The choice has to be read when
  // the new screen takes over, not when its drawing began.
  await page.getByRole('radio', { name: 'Only me' }).click();
  second.give();
  await drawn;
  expect(await page.getByRole('radio', { checked: true }).textContent()).toBe('🔒 Only me');
  expect(await page.getByLabel('New post').inputValue()).toBe('Dear diary');

  // The list of groups is open when the new screen comes.
  await page.getByRole('radio', { name: 'Group' }).click();
  await open.stopClock();
  const again = control((panel) => panel.render());
  await page.clock.runFor(2_000);
  // The list of groups was opened before the drawing started and must still take this click,
  // whichever of the two drawings it now belongs to.
  await page.getByRole('button', { name: 'Pets' }).click();
  await page.clock.runFor(2_000);
  await again;
  expect(await page.getByRole('radio', { checked: true }).textContent()).toBe('👥 Pets');
});

test('who reads the end of the comments sees the next one come', async () => {
  const comment = (id: number) => post(id, `Comment ${id}`);
  const comments = Array.from({ length: 20 }, (_, at) => comment(at));
  open = await openPanel(
    replies({
      'GET /social/feed': { posts: [], more: false },
      'GET /social/posts/1': () => ({ post: { ...post(1), comments, can_comment: true } }),
    }),
  );
  await open.control((panel) => panel.show('post', 1));
  await body().evaluate((each) => each.scrollTo(0, 9000));
  comments.push(comment(20));
  await poll();
  await open.page.getByText('Comment 20').waitFor();
  // The new comment appears although the reader is far down, unlike news in the feed, which waits
  // there. The position has to stay near the end and not jump back to the top.
  expect(await body().evaluate((each) => each.scrollTop)).toBeGreaterThan(400);
});

test('a parent’s switch keeps no message from who is writing, and what it forbids ends at once', async () => {
  // Both replies read this one object, so changing a field of it is the parent’s switch: the next
  // poll reports it, and `can_send` follows `messages`.
  const access = { age: 'kid', friends: true, messages: true, pokes: false, groups: true };
  const messages = [{ id: 1, kind: 'text', text: 'Hi', at: 1, mine: false }];
  open = await openPanel(
    replies({
      'GET /social/poll': () => ({ unread: 0, requests: 0, now: 5, access }),
      'GET /social/messages/tom': () => ({
        with: post(1).author,
        messages,
        can_send: access.messages,
      }),
    }),
    { layout: 'page' },
  );
  await open.control((panel) => panel.openChat('tom'));
  const field = open.page.getByLabel('Message', { exact: true });
  await field.pressSequentially('Dear Tom');
  // A switch that has nothing to do with writing. After it, the next message still has to reach
  // the conversation while the field is in use.
  access.pokes = true;
  await poll();
  messages.push({ ...messages[0]!, id: 2, text: 'Are you there?' });
  await poll();
  await open.page.getByText('Are you there?').waitFor();
  access.messages = false;
  await poll();
  expect(await field.isEnabled()).toBe(false);
  // With the conversation its way back has gone.
  access.friends = false;
  await poll();
  await open.page.getByRole('button', { name: 'Home' }).click();
});

test('a connection that drops takes nothing from a screen, and neither does its return', async () => {
  let isAway = false;
  let posts = [post(1)];
  const thread = {
    with: { username: 'tom', display_name: 'Tom', avatar: {} },
    messages: [{ id: 1, kind: 'text', text: 'Hi', at: 1, mine: false }],
    can_send: true,
  };
  const given = replies({
    'GET /social/messages/tom': thread,
    'GET /social/feed': () => ({ posts, more: false }),
  });
  open = await openPanel(async (request, sent) =>
    isAway ? { status: 503, j: { error: 'Away.' } } : given(request, sent),
  );
  const { page, control } = open;
  // Three polls fail and two succeed, so both the loss and the return are gone through. It leaves
  // the connection working.
  const dropOut = async () => {
    isAway = true;
    for (let time = 0; time < 3; time++) await poll();
    isAway = false;
    for (let time = 0; time < 2; time++) await poll();
  };

  await control((panel) => panel.openChat('tom'));
  await page.getByLabel('Message', { exact: true }).pressSequentially('I was at the ');
  await mark();
  await dropOut();
  // Typed at the keyboard and not into a located field, so the letters arrive only if the field
  // still has the focus and its caret after the interruption.
  await page.keyboard.type('lake');
  expect(await page.getByLabel('Message', { exact: true }).inputValue()).toBe('I was at the lake');
  // Such as when they answer a friend request beside it.
  await control((panel) => panel.refresh());
  expect(await isMarked()).toBe(true);

  await control((panel) => panel.show('feed'));
  await mark();
  await dropOut();
  expect(await isMarked()).toBe(true);
  // Of what the player does meanwhile, one line says why nothing came of it.
  isAway = true;
  posts = [post(2), ...posts];
  // Tried twice with a drawing in between. `waitFor` fails when the text is found more than once,
  // so a second message beside the first would be noticed.
  for (let time = 0; time < 2; time++) {
    await page.getByRole('tab', { name: '🆕 New' }).click();
    await page.getByText('Away.', { exact: true }).waitFor();
    await control((panel) => panel.render());
  }
  // The one post from before is still there: the failed requests neither emptied the feed nor
  // brought the second post early.
  expect(await page.locator('.vs-post').allTextContents()).toHaveLength(1);
  isAway = false;
  await poll();
  await page.getByText('Post 2').waitFor();
});

test('a parent’s switch shows in the open feed, also to who reads far down in it', async () => {
  let media = true;
  const posts = Array.from({ length: 20 }, (_, at) => post(20 - at));
  open = await openPanel(
    replies({
      'GET /social/config': { media: true, media_post: true, reactions: ['like'] },
      'GET /social/poll': () => ({ unread: 0, requests: 0, now: 5, media }),
      'GET /social/feed': () => ({ posts, more: false, media }),
      'GET /social/reels': { reels: [] },
    }),
  );
  const pictures = open.page.getByRole('button', { name: '📷 Photo / video' });
  await pictures.waitFor();
  // In the first test this scroll position holds news back. A parent’s switch may not wait for
  // that, so the button has to go while the reader stays here.
  await body().evaluate((each) => each.scrollTo(0, 900));
  media = false;
  await poll();
  await pictures.waitFor({ state: 'detached' });
  expect(await body().evaluate((each) => each.scrollTop)).toBeGreaterThan(800);
  await body().evaluate((each) => each.scrollTo(0, 0));
  media = true;
  await poll();
  await pictures.waitFor();
});

test('words and the keyboard’s place go over to a new drawing, and no tick, list or pressed button', async () => {
  const group = { id: 5, name: 'Builders', about: '', avatar: {}, role: 'owner', members: 1 };
  let settings = {
    rules: ['Be kind'],
    questions: [],
    member_approval: false,
    post_approval: false,
  };
  open = await openPanel(
    replies({
      'GET /social/groups/5': { group, members: [] },
      'GET /social/groups/5/requests': {},
      'GET /social/groups/5/pending': {},
      'GET /social/groups/5/settings': () => settings,
      'POST /social/groups/5/settings': {},
      'GET /social/groups/5/weekly': {
        days: ['Monday', 'Friday'],
        day: 0,
        topics: [],
        can_edit: true,
      },
    }),
    { view: 'groups' },
  );
  const { page, control } = open;
  await control((panel) => panel.show('group', 5, 'manage'));
  const rules = page.getByLabel('Group rules');
  await page.getByLabel('Mods approve new members').check();
  await page.getByLabel('Day', { exact: true }).selectOption('1');
  // The rules are the single line “Be kind”, so End puts the caret behind the last word and the
  // typing below continues from there.
  await rules.press('End');
  await page.keyboard.type('\nNo spoilers');
  // Somebody else saves another rule while the first words are still unsaved. Both the typed text
  // and the server’s text now differ from what was loaded.
  settings = { ...settings, rules: ['Be kind', 'No links'] };
  await control((panel) => panel.render());
  await page.keyboard.type('!');
  expect(await rules.inputValue()).toBe('Be kind\nNo spoilers!');
  // The tick and the chosen day were not saved, so the new drawing shows the server’s values
  // again: no approval, and day 0 in place of 1.
  expect(await page.getByLabel('Mods approve new members').isChecked()).toBe(false);
  expect(await page.getByLabel('Day', { exact: true }).inputValue()).toBe('0');

  // What a mod has added meanwhile is not deleted unseen.
  for (let time = 0; time < 2; time++) {
    await page.getByRole('button', { name: 'Save' }).first().click();
    await page.getByText('Meanwhile somebody else changed the rules.').waitFor();
    // It may not have been read.
    await control((panel) => panel.render());
  }
  // Two attempts, each followed by a new drawing, sent nothing. The drawing makes the warning due
  // again, so the other person’s rule is not overwritten.
  expect(open.asked.filter(([request]) => request.startsWith('POST'))).toEqual([]);

  // What is saved is no longer being typed.
  for (const said of ['Meanwhile', 'Saved.']) {
    await page.getByRole('button', { name: 'Save' }).first().click();
    await page.getByText(said).waitFor();
  }
  settings = { ...settings, rules: ['Mods rule'] };
  await control((panel) => panel.render());
  // While typing was unsaved it won over the server’s text. Once saved it no longer does, and the
  // server’s next rules replace it.
  expect(await rules.inputValue()).toBe('Mods rule');
});

test('typing goes on when the small panel becomes the page', async () => {
  open = await openPanel(replies({ 'GET /social/feed': { posts: [], more: false } }));
  const box = open.page.getByRole('textbox', { name: 'New post' });
  await box.pressSequentially('Once');
  // The promise of `render` is returned so that the typing below starts only when the new layout
  // stands. That typing goes to whatever has the focus.
  await open.control((panel) => {
    panel.setLayout('page');
    return panel.render();
  });
  await open.page.keyboard.type(' upon');
  expect(await box.inputValue()).toBe('Once upon');
});

// This one runs against the local server instead of fixed replies, so differences between two real
// answers would show up as needless drawings. Tom’s group membership, post and message give Mia’s
// screens something to show.
test('where nothing is new, nothing is drawn anew', async () => {
  const server: LocalServer = await localServer();
  const [mia, tom] = [await teen(server, 'mia'), await teen(server, 'tom')];
  await befriend(mia, tom);
  const { id } = (
    await mia('POST /social/groups', {
      name: 'Pets',
      about: '',
      avatar: { c: 1, e: 2 },
      privacy: 'open',
    })
  ).j.group;
  await tom(`POST /social/groups/${id}/join`, {});
  await tom('POST /social/posts', { text: 'Hello there', privacy: 'friends' });
  await tom('POST /social/messages/mia', { text: 'Hi' });
  const person = (who: Person) => (request: string, sent?: object) => who(request, sent);
  open = await openPanel(person(mia), { layout: 'page', width: 900 });
  // Each entry holds the arguments of `show`: the view, then whom or what it is about, then the
  // part of it.
  const places: [ViewName, (string | number)?, string?][] = [
    ['feed'],
    ['chats'],
    ['chat', 'tom'],
    ['groups'],
    ['group', id, 'chat'],
    ['group', id, 'members'],
    ['group', id, 'manage'],
    ['friends'],
    ['notifs'],
    ['parent'],
    ['me'],
  ];
  for (const place of places) {
    await open.control((panel, [view, ...more]) => panel.show(view, ...more), place);
    await mark();
    await poll();
    // After a look at Build, too.
    await open.control((panel) => {
      panel.setVisible(false);
      panel.setVisible(true);
    });
    await poll();
    await poll();
    // Three polls and one hiding and showing have passed, and nobody has done anything. The place
    // is compared along with the mark so that a failure says which screen was drawn anew.
    expect([place, await isMarked()]).toEqual([place, true]);
  }
  await server.close();
});
