/*
 * Drives the social panel in a browser and checks the feed: writing, drafts, polls, comments,
 * pictures, scrolling and what is counted as seen. The first test puts two children on a real
 * local server; the others answer the panel's requests from a table of canned replies. An entry in
 * that table is a function where its answer must change during the test or be held back. Tests act
 * through labels and buttons or call the panel through `control`, then look at the page, at the
 * recorded requests or at what reached the host. Since drawing and sending run asynchronously,
 * many checks poll until the expected state is there.
 */
import { expect, test } from 'vitest';
import type { Post } from '../../src/common/social/feed';
import { JPEG } from '../helpers/clip';
import { localServer } from '../server/local-server';
import { befriend, openKid, type Person } from '../server/people';
import { publishPack } from '../server/publish-pack';
import { replies, type TestPanel, usePanels } from './social-panel';
import { later } from './use-pages';

const open = usePanels();

/**
 * Taken once, so that posts made at different moments of a run have the same time, and `NOW - 1`
 * is in the past for a poll that has closed.
 */
const NOW = Date.now();

/**
 * Makes a plain post by somebody else that allows nothing special. `more` is spread last and so
 * wins over the defaults: `post(2, { mine: true })` is an own post that still reads “Post 2”, the
 * text by which tests find it.
 */
function post(id: number, more: Partial<Post> = {}): Post {
  return {
    id,
    kind: 'text',
    at: NOW,
    text: `Post ${id}`,
    mentions: {},
    photos: [],
    author: { username: 'tom', display_name: 'Tom', avatar: {}, online: false },
    reactions: {},
    my_reaction: '',
    comment_count: 0,
    mine: false,
    saved: false,
    pinned: false,
    pending: false,
    folder_id: null,
    can_pin: false,
    can_edit: false,
    can_delete: false,
    tagged_me: false,
    privacy: 'friends',
    flair: null,
    genre: null,
    weekly: false,
    ...more,
  };
}

/**
 * A feed of a single page: `more: false` tells the panel that nothing older follows.
 */
const feed = (...posts: Post[]) => replies({ 'GET /social/feed': { posts, more: false } });
/**
 * The bodies of the recorded requests that match method and path exactly, in the order they were
 * sent; an empty list if there were none.
 */
const requests = ({ asked }: TestPanel, what: string) =>
  asked.filter(([request]) => request === what).map(([, body]) => body);

test('one child shows a game and asks a question, another plays, votes, likes and answers', async () => {
  const server = await localServer();
  const [mia, tom] = [
    await openKid(server, 'mia', ['friends_ok']),
    await openKid(server, 'tom', ['friends_ok']),
  ];
  await befriend(mia, tom);
  await publishPack(mia);
  // Lets a panel send its requests as this child, so that both panels talk to the same server and
  // see each other's posts.
  const person = (who: Person) => (request: string, body?: object) => who(request, body);

  const hers = (await open(person(mia), { layout: 'page', width: 900 })).page;
  await hers.getByLabel('What’s on your mind?').fill('Which dragon for my game?');
  await hers.getByRole('button', { name: '📊 Poll' }).click();
  await hers.getByLabel('Poll choice 1').fill('Red');
  // “Red” and “red” differ only in case and count as the same choice, so this poll is refused
  // until the second one becomes “Blue”.
  await hers.getByLabel('Poll choice 2').fill('red');
  await hers.getByRole('button', { name: 'Post', exact: true }).click();
  await hers.getByText('A poll needs 2 to 4 different, non-empty choices.').waitFor();
  await hers.getByLabel('Poll choice 2').fill('Blue');
  await hers.getByRole('button', { name: 'Post', exact: true }).click();
  await hers.locator('.vs-post').getByText('Which dragon for my game?').waitFor();
  // It stands far below the composer, and still she sees that it is there.
  const top = () => hers.locator('.vs-post').evaluate((card) => card.getBoundingClientRect().top);
  await expect.poll(top).toBeLessThan(600);
  // The composer has to be empty again, or the game that is shared next would start with the words
  // of the poll.
  expect(await hers.getByLabel('What’s on your mind?').inputValue()).toBe('');
  await hers.getByRole('button', { name: '📣 Share a game' }).click();
  await hers.getByRole('button', { name: /Lava Run/ }).click();
  await hers.locator('.vs-post [data-game]').waitFor();

  const his = await open(person(tom), { width: 300 });
  await his.page.locator('.vs-post').getByRole('button', { name: 'Web' }).click();
  // The panel does not open the game itself but asks its host to, with a link that ends in
  // `/play/` and an id.
  await expect.poll(() => his.host).toEqual([['open', expect.stringMatching(/\/play\/\w+$/)]]);
  await his.page.getByRole('button', { name: 'Blue' }).click();
  await his.page.getByText('1 vote · ').waitFor();
  const question = his.page.locator('.vs-post', { hasText: 'Which dragon' });
  await question.getByRole('button', { name: 'Love' }).click();
  // The count becomes part of the button's name, so waiting for “Love (1)” in its pressed state
  // covers both the number and whose reaction it is.
  await question.getByRole('button', { name: 'Love (1)', pressed: true }).waitFor();
  await question.getByRole('button', { name: '💬 Comment' }).click();
  await his.page.getByLabel('Comment', { exact: true }).fill('Blue ones are rare!');
  await his.page.locator('.vs-commentbox').getByRole('button', { name: 'Send' }).click();
  await his.page.locator('.vs-comment').getByText('Blue ones are rare!').waitFor();

  await hers.getByRole('button', { name: '💬' }).first().waitFor();
  // Her page was drawn before he wrote his comment; the button with the count is looked for only
  // after this new drawing.
  await hers.evaluate('panel.render()');
  await hers.getByRole('button', { name: '💬 1 comment' }).click();
  await hers.getByRole('button', { name: '↩ Reply' }).click();
  await hers.getByPlaceholder('Reply to tom…').fill('Then blue');
  // Drawing anew in the middle of a reply must keep both the open reply box and the words in it.
  await hers.evaluate('panel.render()');
  // Typed on at the end rather than filled in, as `fill` would replace the text and hide that
  // “Then blue” had been lost. Together they make “Then blue it is”.
  await hers.getByPlaceholder('Reply to tom…').pressSequentially(' it is');
  await hers.locator('.vs-commentbox').getByRole('button', { name: 'Send' }).click();
  await hers.locator('.vs-replies').getByText('Then blue it is').waitFor();
  await server.close();
});

test('whoever comes for the comments of a tall post sees them', async () => {
  // 99 lines make the post taller than the view, so its comments lie out of sight unless the panel
  // scrolls to them.
  const tall = post(1, { text: 'Another line\n'.repeat(99) });
  const comments = [{ ...post(5, { text: 'So tall!' }), parent_id: null }];
  const { page, control } = await open(
    replies({
      'GET /social/feed': { posts: [tall], more: false },
      'GET /social/posts/1': { post: { ...tall, comments, can_comment: true } },
      'GET /social/notifications': {
        items: [
          { id: 1, kind: 'comment', text: 'a', at: 1, target: { kind: 'post', id: 1 } },
          { id: 2, kind: 'tag', text: 'b', at: 1, target: { kind: 'post', id: 1, comment: 5 } },
        ],
      },
    }),
  );
  // The button under the post, a notice that names only the post, and a notice that also names
  // comment 5.
  const ways = ['💬 Comment', /^a/, /^b/];
  for (const name of ways) {
    await page.getByRole('button', { name }).click();
    const said = page.locator('.vs-comment').getByText('So tall!');
    const bottom = () => said.evaluate((it) => it.getBoundingClientRect().bottom);
    // The lower edge of the comment has to come within 760 pixels of the top of the window. It is
    // polled because the scrolling may end after the click returns.
    await expect.poll(bottom).toBeLessThan(760);
    // The second and third way start from the list of notices, so it is opened again after each
    // round.
    await control((ctl) => ctl.show('notifs'));
  }
});

test('a composer keeps all that it holds until it is sent, each account’s for itself', async () => {
  // Each request to post puts its own resolver here and waits; the test calls `send()` to let the
  // answer go. That leaves time to look at the composer while a post is under way.
  let send: () => void = () => {};
  let isRefused = true;
  // Read anew by each request for the account, so changing it and calling `accountChanged` amounts
  // to another login.
  let username = 'ann';
  const panel = await open(
    replies({
      'GET /social/me': () => ({
        username,
        display_name: username,
        avatar: {},
        access: { age: 'teen', friends: true, messages: true, pokes: true, groups: true },
      }),
      'GET /social/feed': { posts: [post(1)], more: false },
      'POST /social/posts': async () => {
        await new Promise<void>((resolve) => {
          send = resolve;
        });
        // Read after the wait, so what counts is its value when `send()` is called, not when the
        // button was clicked.
        return isRefused ? { status: 400, error: 'Not like that.' } : { post: { id: 2 } };
      },
    }),
  );
  const { page } = panel;
  const box = page.getByLabel('New post');
  await box.fill('Only for my diary');
  await page.getByRole('radio', { name: 'Only me' }).click();
  await page.getByLabel('Tag', { exact: true }).selectOption('wip');
  // The draft is stored a little after the change, hence the poll. Its key holds the account and
  // the place, here `ann` and `feed`.
  await expect
    .poll(() => page.evaluate(() => localStorage['bvl.draft.ann.feed']))
    .toContain('"wip"');
  // Another panel has sent a post of its own.
  await page.evaluate(() => localStorage.removeItem('bvl.draft.ann.feed'));
  // The stored copy is gone now, so the words and the choice of “Only me” have to survive this
  // drawing from what the panel itself still holds.
  await panel.control((each) => each.render());
  expect(await page.getByRole('radio', { checked: true }).textContent()).toBe('🔒 Only me');
  expect(await box.inputValue()).toBe('Only for my diary');
  await box.fill('Only for my diary!');
  // At once, before anything was stored by itself.
  await panel.control((each) => each.render());
  expect(await page.getByRole('radio', { checked: true }).textContent()).toBe('🔒 Only me');
  const back = page.getByText('📝 Your unfinished post is back.');
  // A mere redraw is no return to an unfinished post and is not announced; opening the feed again
  // is.
  expect(await back.isVisible()).toBe(false);
  await panel.control((each) => each.show('feed'));
  await back.waitFor();

  await page.getByRole('button', { name: 'Post', exact: true }).click();
  // The answer is still held back, and until it comes the text is locked: words typed now would
  // belong to neither the sent post nor the next one.
  expect(await box.isEditable()).toBe(false);
  send();
  await page.getByText('Not like that.').waitFor();
  // A refused post stays in the composer, so that it can be changed and sent again.
  expect(await box.inputValue()).toBe('Only for my diary!');

  // A text that is handed over is a post of its own; the unfinished one comes after it.
  await panel.control((each) => each.postDraft('I made a game!'));
  expect(await box.inputValue()).toBe('I made a game!');
  // The handed-over post starts with the usual audience and does not take over “Only me” from the
  // one it pushed aside.
  expect(await page.getByRole('radio', { checked: true }).textContent()).toBe('👫 Friends');
  isRefused = false;
  await page.getByRole('button', { name: 'Post', exact: true }).click();
  send();
  // Once the handed-over post is sent, the one below it returns with its own audience. Had that
  // fallen back to “Friends”, diary words would go to others with the next click.
  await expect.poll(() => box.inputValue()).toBe('Only for my diary!');
  expect(await page.getByRole('radio', { checked: true }).textContent()).toBe('🔒 Only me');
  isRefused = true;

  // Filled in right before the account changes, so these words must be stored under `ann` during
  // the change and not lost with the old view.
  await box.fill('Ann’s secret');
  username = 'bob';
  await panel.control((each) => each.accountChanged());
  await panel.control((each) => each.show('feed'));
  // Neither Ann's words nor her choice of audience may show for Bob.
  expect(await box.inputValue()).toBe('');
  expect(await page.getByRole('radio', { checked: true }).textContent()).toBe('👫 Friends');
  // The one draft key left is Ann's: Bob has written nothing, and her text was not stored under
  // his name.
  await expect
    .poll(() => page.evaluate(() => Object.keys(localStorage).filter((key) => /draft/.test(key))))
    .toEqual(['bvl.draft.ann.feed']);

  username = 'ann';
  await panel.control((each) => each.accountChanged());
  await panel.control((each) => each.show('feed'));
  expect(await box.inputValue()).toBe('Ann’s secret');
  isRefused = false;
  await page.getByRole('button', { name: 'Post', exact: true }).click();
  send();
  await expect.poll(() => box.inputValue()).toBe('');
  // The audience and the flair were chosen at the very start and have come through redraws, a
  // refusal, a handed-over post and two account changes.
  expect(requests(panel, 'POST /social/posts').at(-1)).toEqual({
    text: 'Ann’s secret',
    privacy: 'me',
    flair: 'wip',
    genre: null,
  });
  // A draft that was sent leaves storage, or it would come back as unfinished the next time.
  expect(await page.evaluate(() => localStorage.getItem('bvl.draft.ann.feed'))).toBeNull();
});

test('words for “Only me” stay that without storage, too', async () => {
  const { page, control } = await open(feed(post(1)));
  await page.evaluate(() => {
    // Replaced on the prototype, so that writing to `localStorage` and to `sessionStorage` both
    // fail as they do when storage is full.
    Storage.prototype.setItem = () => {
      throw new DOMException('Full.', 'QuotaExceededError');
    };
  });
  await page.getByLabel('New post').fill('Only for my diary');
  await page.getByRole('radio', { name: 'Only me' }).click();
  // Nothing could be stored, so the words and the audience have to come through this drawing by
  // another way. Falling back to “Friends” would show the diary to others.
  await control((panel) => panel.render());
  expect(await page.getByLabel('New post').inputValue()).toBe('Only for my diary');
  expect(await page.getByRole('radio', { checked: true }).textContent()).toBe('🔒 Only me');
});

test('a post about a game leaves those alone that were begun, and is shared outside only by itself', async () => {
  // Requests for the account that are still waiting; calling an entry lets its answer go.
  const late: (() => void)[] = [];
  // The id given out last. The first post sent becomes 2, which is the id that the share reply is
  // set up for.
  let next = 1;
  const panel = await open(
    replies({
      'GET /social/me': async () => {
        // While `next` is 1 the account is known at once. After the first post each such request
        // waits, so the panel can be caught not knowing who is logged in.
        if (next > 1) await new Promise<void>((resolve) => late.push(resolve));
        const access = { age: 'teen', friends: true, messages: true, pokes: true, groups: true };
        return { username: 'ann', display_name: 'Ann', avatar: {}, access };
      },
      'GET /social/feed': { posts: [post(1)], more: false },
      'POST /social/posts': () => ({ post: { id: ++next } }),
      'POST /social/posts/2/share': { url: 'https://vellumo.example/g/2' },
    }),
  );
  const { page } = panel;
  const box = page.getByLabel('New post');
  const send = () => page.getByRole('button', { name: 'Post', exact: true }).click();
  const facebook = page.getByLabel('Also share to Facebook');
  await box.fill('Hello world');
  await facebook.check();
  await send();
  await page.getByText('Facebook opened').waitFor();
  // The tick holds for one post only. If it stayed, the diary and the posts about games would be
  // offered to Facebook as well.
  expect(await facebook.isChecked()).toBe(false);

  await box.fill('My diary');
  await page.getByRole('radio', { name: 'Only me' }).click();
  await expect
    .poll(() => page.evaluate(() => localStorage['bvl.draft.ann.feed']))
    .toContain('"me"');
  // My games is open while the panel does not know yet whose it is.
  await panel.control((each) => each.accountChanged());
  // Kept as a promise and awaited only after the waiting answers were given, as the panel has yet
  // to learn whose drafts it may show.
  const shown = panel.control((each) => each.postDraft('I made a game!'));
  await expect.poll(() => late.length).toBeGreaterThan(0);
  // `splice(0)` empties the list while handing its entries out, so none of them is called twice.
  for (const give of late.splice(0)) give();
  await shown;
  expect(await box.inputValue()).toBe('I made a game!');
  // These words belong to the handed-over post. The next one must push it aside in this form, not
  // as it was first handed over.
  await box.pressSequentially(' Try it.');
  await panel.control((each) => each.postDraft('And another!'));
  expect(await box.inputValue()).toBe('And another!');
  // Whoever takes one out again finds the one before.
  await panel.control((each) => each.postDraft('Not this one'));
  // Emptying the composer gives up “Not this one”; the drawing after it is what brings up the post
  // underneath.
  await box.fill('');
  await panel.control((each) => each.render());
  // The posts come back in reverse order, the one put aside last first, and the diary that was
  // begun before them at the end.
  for (const text of ['And another!', 'I made a game! Try it.', 'My diary']) {
    await expect.poll(() => box.inputValue()).toBe(text);
    await send();
  }
  await expect.poll(() => box.inputValue()).toBe('');
  // Each post went out once and with its own audience: the handed-over ones to friends, the diary
  // to its writer alone.
  expect(requests(panel, 'POST /social/posts')).toMatchObject([
    { text: 'Hello world' },
    { text: 'And another!', privacy: 'friends' },
    { text: 'I made a game! Try it.', privacy: 'friends' },
    { text: 'My diary', privacy: 'me' },
  ]);
  // Of the four posts sent, only the first opened a window to share it.
  expect(panel.host.filter(([what]) => what === 'open')).toHaveLength(1);
});

test('a post and a comment that arrived without an answer are not sent again', async () => {
  const posts = [post(1)];
  const comments: object[] = [];
  // Plays a server that stores what it gets but whose answer is lost: the entry is put in the
  // list, then the panel hears 504. To the panel this looks like a failure, though a second try
  // would make a double.
  const arrives = (list: object[]) => (body?: Record<string, unknown>) => {
    list.unshift(post(9, { text: String(body?.text), mine: true, at: Date.now() }));
    return { status: 504 };
  };
  const panel = await open(
    replies({
      'GET /social/feed': () => ({ posts, more: false }),
      'POST /social/posts': arrives(posts),
      'GET /social/posts/1': () => ({ post: { ...post(1), comments, can_comment: true } }),
      'POST /social/posts/1/comments': arrives(comments),
      'GET /social/groups/1': {
        group: { id: 1, name: 'Pets', about: '', avatar: {}, role: 'member', members: 2 },
        members: [],
      },
    }),
  );
  const { page } = panel;
  const places = [
    ['feed', 'New post', 'Post'],
    ['group', 'New post', 'Post'],
    ['post', 'Comment', 'Send'],
  ] as const;
  // Opens one of the three views with id 1 and finds its text box. A group has several tabs, so
  // its posts are asked for by name.
  const boxAt = async ([view, label]: (typeof places)[number]) => {
    await panel.control(
      (each, name) => each.show(name, 1, name === 'group' ? 'posts' : null),
      view,
    );
    return page.locator('#tested').getByLabel(label, { exact: true });
  };
  for (const place of places) {
    const box = await boxAt(place);
    await box.fill('Only once');
    const send = page.locator('#tested').getByRole('button', { name: place[2], exact: true });
    await send.click();
    await page.getByText('Could not reach Vellumo.').waitFor();
    // Other words that are taken out again change nothing for these.
    for (const each of places.filter((other) => other !== place)) {
      const other = await boxAt(each);
      // Writing and deleting in another box must not make the panel forget which words it has
      // already tried to send here.
      await other.fill('Hm');
      await other.fill('');
    }
    await boxAt(place);
    // The second click should find that the words have arrived and empty the box as after a
    // success, without another request to store them.
    await send.click();
    await expect.poll(() => box.inputValue()).toBe('');
  }
  // The list began with one post and gained one each from the feed and the group, which makes 3;
  // the single comment makes 1. A text sent twice would raise a number.
  expect([posts.length, comments.length]).toEqual([3, 1]);
});

test('whoever has shared pictures sees that they are there, with the words that were typed before', async () => {
  const posts = [post(1)];
  const panel = await open(
    replies({
      'GET /social/config': { media: true, media_post: true, reactions: ['like'] },
      'GET /social/reels': { reels: [] },
      'GET /social/feed': () => ({ posts, more: false }),
      'POST /social/media': { id: 7 },
      'POST /social/photos/post': () => {
        posts.unshift(post(2, { mine: true }));
        return { status: 'approved' };
      },
    }),
    { height: 400 },
  );
  const { page } = panel;
  const box = page.getByLabel('New post');
  const caption = page.getByLabel('Caption (optional)');
  // Forty times five characters make 200, which is more than a caption takes over.
  await box.fill('word '.repeat(40));
  await page.getByRole('button', { name: '📷 Photo / video' }).click();
  // Too long for a picture, they stay a post.
  expect(await caption.inputValue()).toBe('');
  await page.keyboard.press('Escape');
  // The line break becomes a space on the way into the caption, as the request further down shows.
  await box.fill('Our dog\nat the lake');
  await page.getByRole('button', { name: '📷 Photo / video' }).click();
  // `JPEG` is a data URL, and the part after the comma is the picture in base64.
  const buffer = Buffer.from(JPEG.split(',')[1]!, 'base64');
  const pictures = ['1.jpg', '2.jpg'].map((name) => ({ name, mimeType: 'image/jpeg', buffer }));
  await page.getByLabel(/^Pick a picture or video/).setInputFiles(pictures);
  await page.getByRole('button', { name: 'Share', exact: true }).click();
  const top = () =>
    page.locator('[data-post="2"]').evaluate((card) => card.getBoundingClientRect().top);
  // The view is only 400 high, so the new card gets this near to the top only if the panel scrolls
  // to it.
  await expect.poll(top).toBeLessThan(300);
  // Two pictures but one entry: they were shared together as a single post. `toMatchObject` also
  // compares the length of the list.
  expect(requests(panel, 'POST /social/photos/post')).toMatchObject([
    { caption: 'Our dog at the lake' },
  ]);
  // The words went out as the caption, so they must not wait in the composer to be posted again.
  expect(await box.inputValue()).toBe('');
});

test('words go with a picture only to whom they were written for, and stay unless they went', async () => {
  // Holds back the first upload until `give` is called. Uploads after that find the answer ready
  // and go through at once.
  const sent = later<object>();
  const posts = [post(1)];
  const panel = await open(
    replies({
      'GET /social/config': { media: true, media_post: true, reactions: ['like'] },
      'GET /social/reels': { reels: [] },
      'GET /social/groups': { groups: [{ id: 7, name: 'Builders', status: 'member' }] },
      'GET /social/feed': () => ({ posts, more: false }),
      'POST /social/media': async () => {
        const reply = await sent.reply;
        posts.unshift(post(posts.length + 1, { mine: true }));
        return reply;
      },
    }),
    { height: 900 },
  );
  const { page } = panel;
  const box = page.getByLabel('New post');
  const caption = page.getByLabel('Caption (optional)');
  const choosePicture = () => page.getByRole('button', { name: '📷 Photo / video' }).click();
  await box.fill('I like Tom');
  // Each audience with the caption it should lead to. Words for oneself or for a group are not
  // carried over to a picture; words for friends are.
  for (const [who, words] of [
    ['🔒 Only me', ''],
    ['👥 Group', ''],
    ['👫 Friends', 'I like Tom'],
  ] as const) {
    await page.getByRole('radio', { name: who }).click();
    if (who === '👥 Group') await page.getByRole('button', { name: '👥 Builders' }).click();
    await choosePicture();
    expect(await caption.inputValue()).toBe(words);
    await page.keyboard.press('Escape');
    // The first Escape may leave a dialog open, and a second one is sent only in that case.
    if (await page.getByRole('dialog').count()) await page.keyboard.press('Escape');
    // Going back without sharing must leave the text where it was, whether or not it had been
    // carried over.
    expect(await box.inputValue()).toBe('I like Tom');
  }

  const share = async (words: string) => {
    await choosePicture();
    const buffer = Buffer.from(JPEG.split(',')[1]!, 'base64');
    const picture = { name: '1.jpg', mimeType: 'image/jpeg', buffer };
    await page.getByLabel(/^Pick a picture or video/).setInputFiles(picture);
    // Replaces whatever the caption took over from the composer, so each call decides for itself
    // what goes out with the picture.
    await caption.fill(words);
    await page.getByRole('button', { name: 'Share', exact: true }).click();
  };
  await share('I like Tom');
  // Whoever does not wait for the end writes something else.
  await page.keyboard.press('Escape');
  // The upload still runs with the old words. Its late success must clear only the text that it
  // took along, not this new one.
  await box.fill('What a day');
  sent.give({ status: 'approved' });
  await page.getByText('Post 2').waitFor();
  expect(await box.inputValue()).toBe('What a day');
  await share('Our dog');
  // The dialog goes away when sharing is done; without this wait the next check could pass before
  // anything had a chance to clear the text.
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(await box.inputValue()).toBe('What a day');
  // The composer says “What a day” and the caption adds only an exclamation mark. That still
  // counts as the same words having gone out, unlike “Our dog” before, so the composer is emptied.
  await share('What a day!');
  await expect.poll(() => box.inputValue()).toBe('');
});

test('a post to a group that was written in the feed is told of', async () => {
  // `pop` takes from the end, so the first post gets the empty reply and the second one the reply
  // that says a mod has to look. The messages expected below therefore stand in the opposite
  // order.
  const answers = [{ pending: true, text: 'Sent! A mod looks at it first.' }, {}];
  const { page } = await open(
    replies({
      'GET /social/groups': { groups: [{ id: 7, name: 'Builders', status: 'member' }] },
      'GET /social/feed': { posts: [post(1)], more: false },
      'POST /social/posts': () => ({ post: { id: 9 }, ...answers.pop() }),
    }),
  );
  for (const told of ['Posted in “Builders”!', 'Sent! A mod looks at it first.']) {
    await page.getByLabel('New post').fill('Who builds a castle?');
    await page.getByRole('radio', { name: '👥 Group' }).click();
    await page.getByRole('button', { name: '👥 Builders' }).click();
    await page.getByRole('button', { name: 'Post', exact: true }).click();
    await page.getByText(told).waitFor();
  }
});

test('a post that was handed over and comes late takes the keyboard from nobody who writes', async () => {
  // While this is true the feed cannot be fetched, so a post that is handed over has no composer
  // to go to yet.
  let isAway = true;
  const { page, control } = await open(
    replies({
      'GET /social/feed': () => (isAway ? { status: 504 } : { posts: [post(1)], more: false }),
    }),
    { view: 'sounds' },
  );
  const box = page.getByLabel('New post');
  // Hands a post over while the feed is out of reach, then lets a poll succeed. The composer thus
  // appears well after the call that asked for it.
  const comes = async () => {
    await control((panel) => panel.postDraft('I made a game!'));
    isAway = false;
    await control((panel) => panel.poll());
    await box.waitFor();
  };
  // A field outside the panel that has the focus, like a text somebody is writing elsewhere on the
  // page.
  await page.evaluate(() => {
    const wish = document.createElement('textarea');
    wish.id = 'wish';
    document.body.append(wish);
    wish.focus();
  });
  await comes();
  // Typed slowly, so that a composer that took the focus late would swallow some of the letters.
  await page.keyboard.type('A dragon that can fly', { delay: 10 });
  expect(await page.locator('#wish').inputValue()).toBe('A dragon that can fly');
  await page.locator('#wish').blur();
  // Away from the feed again, so that the second round also begins without a composer. This time
  // nothing has the focus, and the new composer should take it.
  await control((panel) => panel.show('sounds'));
  isAway = true;
  await comes();
  await expect.poll(() => box.evaluate((field) => field === document.activeElement)).toBe(true);
});

test('others’ posts that were looked at for a second are counted, thirty at a time', async () => {
  // One more than fits into a single report of thirty.
  const others = Array.from({ length: 31 }, (_, at) => post(at + 1));
  // These two are drawn as well but must not be counted: one is the reader's own, the other still
  // waits for approval.
  const own = [post(98, { mine: true }), post(99, { pending: true })];
  // At this height all 33 cards are on screen together, so how long each was looked at depends on
  // the clock alone.
  const panel = await open(feed(...own, ...others), { height: 9000, view: 'sounds', clock: true });
  const seen = () => requests(panel, 'POST /social/posts/seen') as { ids: number[] }[];
  const { page } = panel;
  const draw = async () => {
    await panel.control((each) => each.show('feed'));
    // The first to be told of a card on screen is the panel, and then this one.
    await page.evaluate(
      () => new Promise((told) => new IntersectionObserver(told).observe(document.body)),
    );
  };
  // Stopped before the feed is drawn, so that only `runFor` decides how long a card has been on
  // screen.
  await panel.stopClock();
  await draw();
  const before = seen().length;
  await page.clock.runFor(900);
  // Post 1 goes after 900 milliseconds, short of the full second. Of the 31 posts by others, 30
  // stay long enough to be reported.
  await page.evaluate(() => document.querySelector('[data-post="1"]')?.remove());
  await page.clock.runFor(3_200);
  await expect.poll(() => seen().length).toBe(before + 1);
  await page.clock.runFor(3_000);
  // Now post 1 is on screen again and gets its full second. The other thirty are back too, but
  // have been reported already.
  await draw();
  await page.clock.runFor(1_000);
  await page.clock.runFor(3_000);
  await expect.poll(() => seen().flatMap(({ ids }) => ids).length).toBe(31);
  // A report of thirty and a report of one. Repeated ids or own posts would make these numbers
  // larger.
  expect(seen().map(({ ids }) => ids.length)).toEqual([30, 1]);
});

test('whoever has read on for pages writes a post at once, and finds the best ones from the first on', async () => {
  // Ids run from 40 down to 1, newest first. The first page holds 40 to 21 and the second 20 to 1,
  // which is why the second is asked for with `before=21`.
  const posts = Array.from({ length: 40 }, (_, at) => post(40 - at));
  posts[39]!.flair = { key: 'wip', label: 'In the making' };
  const [first, second] = [posts.slice(0, 20), posts.slice(20)];
  // A variable, because the reply for the best posts reads it on each request and the test swaps
  // the page later.
  let best = first;
  const panel = await open(
    replies({
      'GET /social/feed': { posts: first, more: true },
      'GET /social/feed?before=21': { posts: second, more: false },
      'GET /social/feed?sort=best': () => ({ posts: best, more: true }),
    }),
    { layout: 'page' },
  );
  const { page } = panel;
  await page.getByText('Show more').click();
  await page.getByText('Post 1', { exact: true }).scrollIntoViewIfNeeded();
  await page.getByLabel('New post or game').click();
  await page.getByText('Write a post').click();
  // Typed without clicking into the box first: the button has to bring the reader up from post 1
  // and put the focus there as well.
  await page.keyboard.type('Hello');
  expect(await page.getByLabel('What’s on your mind?').inputValue()).toBe('Hello');

  await page.locator('#tested > .vs-body').evaluate((body) => body.scrollTo(0, 60));
  await page.getByRole('tab', { name: '⭐ Best' }).click();
  await page.getByText('Best = most played').waitFor();
  // 20 and not 60: the best posts replace the pages read so far and are not added below them.
  expect(await page.locator('.vs-post').count()).toBe(20);
  // What the others like meanwhile shows there, too.
  best = second;
  // Back to the top, where a poll may redraw the list without moving what somebody is reading.
  await page.locator('#tested > .vs-body').evaluate((body) => body.scrollTo(0, 0));
  await panel.control((each) => each.poll());
  // Post 1 is only in the second half, so its appearance shows that the list was fetched again.
  await page.getByText('Post 1', { exact: true }).waitFor();

  await panel.control((each) => each.show('feed'));
  await page.getByText('Show more').click();
  await expect.poll(() => page.locator('.vs-post').count()).toBe(40);
  // Only post 1 carries this flair, and it stands on the second page, so “Show more” has to come
  // first. Choosing it begins the list anew, and the 40 cards become 20.
  await page.getByRole('button', { name: 'In the making' }).click();
  await expect.poll(() => page.locator('.vs-post').count()).toBe(20);
});

test('draws names that are no tags, ties of a closed poll, and new posts without moving the reader', async () => {
  // One vote each out of three gives 33% for all, so each choice is a winner with a cup. `mine: 1`
  // counts from 0 and puts the tick on B.
  const poll = {
    options: ['A', 'B', 'C'].map((text) => ({ text, count: 1 })),
    total: 3,
    mine: 1,
    can_vote: false,
    closed: true,
    closes_at: NOW - 1,
    can_end: false,
  };
  // `constructor` and `__proto__` exist on plain objects, so looking them up carelessly in the
  // empty `mentions` would find something that is no mention. The nine posts at the end, with ids
  // from 0 down to -8, make the page long enough to scroll.
  const posts = [
    post(3, { text: '@[constructor] @[__proto__] @[ab] <b>hi</b>' }),
    post(2, { poll }),
    ...Array.from({ length: 9 }, (_, at) => post(-at)),
  ];
  const panel = await open(replies({ 'GET /social/feed': () => ({ posts, more: false }) }), {
    layout: 'page',
  });
  const { page } = panel;
  // `textContent` shows the tags as typed, so `<b>` was drawn as text and made no element.
  expect(await page.locator('.vs-text').first().textContent()).toBe(
    'constructor __proto__ @[ab] <b>hi</b>',
  );
  expect(await page.locator('.vs-polloption').allTextContents()).toEqual([
    '🏆 A33% (1)',
    '🏆 ✔ B33% (1)',
    '🏆 C33% (1)',
  ]);
  await page.getByText('3 votes · 🏁 Poll ended: final results').waitFor();

  const scroll = (top: number) =>
    page.evaluate((to) => {
      document.querySelector('.vs-body')!.scrollTop = to;
    }, top);
  await scroll(400);
  // Such as after an edit of a post far down.
  await panel.control((each) => each.render());
  expect(await page.evaluate(() => document.querySelector('.vs-body')!.scrollTop)).toBe(400);
  posts.unshift(post(4, { text: 'Brand new' }));
  await panel.control((each) => each.poll());
  // Asked twice, since a new post must stay back on later polls too, not just on the one that
  // first finds it. The reader at 400 gets a button instead.
  await panel.control((each) => each.poll());
  expect(await page.getByText('Brand new').count()).toBe(0);
  await page.getByRole('button', { name: '⬆ New posts' }).click();
  const shown = (text: string) => page.locator('.vs-text', { hasText: text }).waitFor();
  await shown('Brand new');
  posts.unshift(post(5, { text: 'Newer still' }));
  await page.evaluate(() => (document.activeElement as HTMLElement | null)?.blur());
  // So near to the top, and with nothing in focus, the reader loses no place: the next poll draws
  // the new post straight away without the button.
  await scroll(39);
  await panel.control((each) => each.poll());
  await shown('Newer still');
});

test('the portal’s game shows when it has said how tall it is, and not where it cannot be reached', async () => {
  const panel = await open(feed(post(1)), { width: 900, view: 'sounds', clock: true });
  const { page } = panel;
  const card = page.locator('.vs-flagship');
  const title = card.locator('.vs-flagcover');
  // Leaving for another view first makes the feed and the game's frame start afresh, so each round
  // gets the newest reply.
  const draw = async () => {
    await panel.control((each) => each.show('sounds'));
    await panel.control((each) => each.show('feed'));
    // The game is asked for after the posts have been drawn.
    await page.clock.runFor(100);
  };
  await panel.stopClock();
  // What the game says and how tall the card gets: 300.2 is rounded up to 301, 100 is raised to
  // 180, and 700 is cut to 520.
  for (const [said, shown] of [
    [300.2, 301],
    [100, 180],
    [700, 520],
  ]) {
    const size = `{ type: 'vellumo-flagship-size', height: ${said} }`;
    // Playwright asks the route added last first, so each round's page takes the place of the one
    // before, as does the aborted request further down.
    await page.route('https://vellumo.example/**', (route) =>
      route.fulfill({
        contentType: 'text/html',
        body: `<script>parent.postMessage(${size}, '*')</script>`,
      }),
    );
    await draw();
    // The cover hides once the size has arrived; measuring earlier would give the height of the
    // card with its cover.
    await title.waitFor({ state: 'hidden' });
    expect((await card.boundingBox())?.height).toBe(shown);
  }
  // It goes on when something else is drawn anew.
  await panel.control((each) => each.render());
  await page.clock.runFor(100);
  expect(await title.isVisible()).toBe(false);

  await page.route('https://vellumo.example/**', (route) => route.abort());
  await draw();
  // Nor does another page's word count.
  await page.evaluate(() => postMessage({ type: 'vellumo-flagship-size', height: 300 }, '*'));
  await page.clock.runFor(9_000);
  expect(await title.isVisible()).toBe(true);
  // The page's clock is stopped, so each try moves it on by two seconds until the panel gives up
  // on the game and takes the card away.
  await expect
    .poll(async () => {
      await page.clock.runFor(2_000);
      return card.count();
    })
    .toBe(0);
  // Once given up, the card must not return with the next drawing, while the post below stays.
  await panel.control((each) => each.render());
  expect([await card.count(), await page.locator('.vs-post').count()]).toEqual([0, 1]);
});

test('a long feed that was read to its end keeps no boxes for the posts far above', async () => {
  const posts = Array.from({ length: 80 }, (_, at) => post(at + 1, { text: 'Word\n'.repeat(9) }));
  posts[0]!.photos = [7, 8, 9].map((id) => ({ id, kind: 'picture', w: 4, h: 3 }));
  const { page } = await open(feed(...posts));
  const strip = page.locator('.vs-photostrip');
  // Scrolls to the third picture, a position that would be lost if the strip were built anew
  // later.
  await strip.evaluate((each) => each.scrollTo(each.scrollWidth, 0));
  await page.getByText('3/3').waitFor();

  const devTools = await page.context().newCDPSession(page);
  // Chromium reports these numbers only after they have been switched on.
  await devTools.send('Performance.enable');
  const boxes = async () => {
    // Boxes of elements that are already gone may still count until memory is cleaned up, so that
    // is forced before each measurement.
    await devTools.send('HeapProfiler.collectGarbage');
    const { metrics } = await devTools.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'LayoutObjects')!.value;
  };
  const atFirst = await boxes();
  const body = page.locator('.vs-body');
  const end = await body.evaluate(async (box) => {
    // Goes down in steps of 500 and waits a frame after each, so that the posts on the way really
    // get drawn. At the end `scrollTop` stops growing, equals `before` and ends the loop; -1 lets
    // the first round run from 0.
    for (let before = -1; box.scrollTop !== before; ) {
      before = box.scrollTop;
      box.scrollTop += 500;
      await new Promise(requestAnimationFrame);
    }
    return [box.scrollTop, box.scrollHeight];
  });
  // 80 long posts have been passed by now, yet the number of boxes may be at most half as large
  // again as at the start.
  await expect.poll(boxes).toBeLessThan(1.5 * atFirst);
  // Posts that give up their boxes must keep their height, or the page would shrink and the reader
  // would be moved.
  expect(await body.evaluate((box) => [box.scrollTop, box.scrollHeight])).toEqual(end);

  // Whoever comes back finds the picture that they left.
  await body.evaluate((box) => box.scrollTo(0, 0));
  // How many pictures wide the strip is scrolled: 2 means that two lie to the left and the third
  // is showing.
  const left = () => strip.evaluate((each) => each.scrollLeft / each.clientWidth);
  await expect.poll(left).toBe(2);
});

test('a feed that stays open is told the birthdays of the next day', async () => {
  const panel = await open(
    replies({
      'GET /social/feed': { posts: [], more: false },
      'GET /social/birthdays': {},
    }),
    { clock: true },
  );
  // Counts different queries, not requests: polling again with the same day in the query adds
  // nothing to the set.
  const days = () =>
    new Set(panel.asked.flatMap(([path]) => path.match(/birthdays\?(.*)/)?.[1] ?? [])).size;
  await expect.poll(days).toBe(1);
  await panel.stopClock();
  // 25 hours lead into the next day at whatever time the test runs. The poll after it gives the
  // panel the occasion to notice.
  await panel.page.clock.fastForward(25 * 3_600_000);
  await panel.control((ctl) => ctl.poll());
  await expect.poll(days).toBe(2);
});
