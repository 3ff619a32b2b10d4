/*
 * Checks the columns on both sides of the social page's middle panel: what they show, when they
 * ask the server again, and how they follow changes made in the panel. openSocial answers the
 * page's requests from REPLIES, overlaid with a test's own replies, and logs them for count. Tests
 * that depend on timing stop the page's clock and then move it by hand. Some change their replies
 * while the page is open, as a server would.
 */
import { expect, test } from 'vitest';
import type { SocialOptions } from '../../src/common/social-call';
import { later, usePages } from './use-pages';

const openPage = usePages();

const friend = (username: string, online = false) => ({
  username,
  display_name: username.toUpperCase(),
  avatar: {},
  online,
});
/**
 * kid12, the last of the 13, is the one online. The list must show 12 names with KID12 first, so
 * this set covers both the order and the limit.
 */
const friends = Array.from({ length: 13 }, (_, index) => friend(`kid${index}`, index === 12));
const access = { age: 'teen', friends: true, messages: true, pokes: true, groups: true };
const REPLIES: Record<string, object> = {
  '/social/me': { username: 'mia', display_name: 'Mia', avatar: {}, access },
  '/social/poll': { unread: 0, requests: 0, now: 1, access },
  '/social/config': { media: false, reactions: ['like'] },
  '/social/feed': { posts: [], more: false },
  '/social/friends': { friends, incoming: [friend('bob')] },
  '/social/chats': {
    chats: [{ ...friend('kid1'), unread: 12, last: { mine: true, kind: 'invite', text: 'x' } }],
  },
  '/social/groups': {
    groups: [{ id: 7, name: 'Builders', avatar: {}, members: 1, role: 'mod', unread: 0 }],
    invites: [1, 2],
  },
};

async function openSocial(more: Record<string, object> = {}) {
  const asked: string[] = [];
  const social = async (path: string, { method = 'GET' }: SocialOptions = {}) => {
    asked.push(`${method} ${path}`);
    // Both tables are spread anew for each request, so replies altered after opening take effect,
    // and they win over REPLIES. The await lets a reply be a promise, which holds that request
    // until the test settles it. A path in neither table becomes a 404 with an empty body.
    const j = await { ...REPLIES, ...more }[path.split('?')[0]!];
    return { ok: !!j, status: j ? 200 : 404, j: { ...j } };
  };
  const size = { width: 1440, height: 900 };
  const { page, stopClock } = await openPage({ social }, { social: true, clock: true, size });
  await page.locator('#spRight [data-feat]').first().waitFor();
  // Drops the query, so "GET /social/poll?x=1" counts as "GET /social/poll".
  const count = (request: string) => asked.filter((each) => each.split('?')[0] === request).length;
  const left = page.locator('#spLeft');
  /** From now on only the test lets time pass, and the columns have just been drawn. */
  const standStill = async () => {
    // Out of sight they ask for nothing, however late it gets.
    await page.click('#tabBuild');
    await stopClock();
    // A redraw replaces the marked child, so one without the mark proves that the columns were
    // drawn after the click below.
    await left.evaluate((column) => column.firstElementChild!.classList.add('old'));
    await page.click('#friendsBtn');
    await left.locator('> :not(.old)').waitFor();
  };
  return { page, stopClock, standStill, count, left, right: page.locator('#spRight') };
}

test('the columns show who is there, and lead the panel to them', async () => {
  const people = { friends, incoming: [friend('bob'), friend('ann')] };
  const { page, left, right, count } = await openSocial({
    '/social/friends': people,
    '/social/friends/accept': {},
    '/social/friends/decline': {},
  });
  const names = await left
    .locator('section:has-text("Friends (13)") [data-user] b')
    .allInnerTexts();
  expect([names.length, names[0]]).toEqual([12, 'KID12']);
  const texts = (await right.innerText()).replace(/\s+/g, ' ');
  // The chat's 12 unread messages shrink to 9+, and its last message is told by its kind, not by
  // its text x.
  for (const text of ['1 member · mod', '📩 2 group invites', 'You: 🎮 Game invite 9+']) {
    expect(texts).toContain(text);
  }
  await left.getByRole('button', { name: 'See all friends' }).click();
  const center = page.locator('#spCenter');
  await center.getByText('Friends (13)').waitFor();

  // What is answered there is answered in the middle, too.
  for (const [name, request] of [
    ['Accept', 'accept'],
    ['No thanks', 'decline'],
  ] as const) {
    await center.getByText(`Friend requests (${people.incoming.length})`).waitFor();
    // The list is shortened before the click, so a reload caused by the answer finds one request
    // fewer: 2 becomes 1 after Accept, then 0 after No thanks.
    people.incoming.pop();
    await left.getByRole('button', { name }).first().click();
    await expect.poll(() => count(`POST /social/friends/${request}`)).toBe(1);
  }
  await center.getByText('Friend requests').waitFor({ state: 'detached' });
});

test('many redraws of the panel ask once, and once after them, and a name that is being typed stays', async () => {
  const { page, standStill, left, count } = await openSocial();
  await standStill();
  const field = left.getByPlaceholder('Search a name or username');
  await field.pressSequentially('b');
  const before = count('GET /social/chats');
  // Five clicks with 500 ms after each take 2.5 seconds of page time. Together they may cost one
  // request for the chats; the 5 seconds run afterwards bring the second.
  const redraw = async () => {
    for (const view of ['friends', 'me', 'notifs', 'friends', 'feed']) {
      await page.evaluate((name) => {
        document.querySelector<HTMLElement>(`#spCenter [data-view="${name}"]`)!.click();
      }, view);
      await page.clock.runFor(500);
    }
  };
  await page.clock.runFor(6000);
  await redraw();
  await expect.poll(() => count('GET /social/chats')).toBe(before + 1);
  await page.clock.runFor(5000);
  await expect.poll(() => count('GET /social/chats')).toBe(before + 2);
  // pressSequentially adds to what the field holds, so bo needs the b from before the redraws to
  // be still there.
  await field.pressSequentially('o');
  expect(await field.inputValue()).toBe('bo');
});

test('who has answered the age question is not asked to do so beside it', async () => {
  const unknown = { ...access, age: 'unknown', friends: false, messages: false, groups: false };
  const me = REPLIES['/social/me']!;
  const replies: Record<string, object> = {
    '/social/me': { ...me, access: unknown },
    '/social/poll': { ...REPLIES['/social/poll'], access: unknown },
    '/social/age': { access },
  };
  const { page, left } = await openSocial(replies);
  await left.getByText('Answer the quick age question').waitFor();
  // Changed before the click, so that whatever the page asks after it already gets the new access.
  Object.assign(replies, { '/social/me': me, '/social/poll': REPLIES['/social/poll'] });
  await page.locator('#spCenter').getByRole('button', { name: "I'm 13 or older" }).click();
  // Sooner than by the next look after half a minute.
  await left.getByText('Friends (13)').waitFor();
});

test('a parent’s switch shows beside the panel with its next look, also while the columns are being asked for', async () => {
  const off = { ...access, age: 'kid', groups: false };
  const me = REPLIES['/social/me']!;
  const replies: Record<string, object> = {
    '/social/me': { ...me, access: off },
    '/social/poll': { ...REPLIES['/social/poll'], access: off },
  };
  const { page, stopClock, left, count } = await openSocial(replies);
  await left.getByText('Groups are off').waitFor();
  await page.click('#tabBuild');
  await stopClock();
  const late = later<object>();
  // Set while the columns are hidden and the clock stands, so the request held back is the one
  // sent on showing them. The switch changes during that load, and the groups must appear although
  // it began with them off.
  replies['/social/friends'] = late.reply;
  // They are drawn anew when they are shown.
  const before = count('GET /social/friends');
  await page.click('#friendsBtn');
  await expect.poll(() => count('GET /social/friends')).toBeGreaterThan(before);

  const on = { ...off, groups: true };
  Object.assign(replies, {
    '/social/me': { ...me, access: on },
    '/social/poll': { ...REPLIES['/social/poll'], access: on },
  });
  const polls = count('GET /social/poll');
  await page.clock.runFor(21_000);
  await expect.poll(() => count('GET /social/poll')).toBeGreaterThan(polls);
  late.give({ friends });
  await left.getByText('Builders').waitFor();
});

test('behind other windows the columns ask nothing, and are up to date when they show again', async () => {
  const { page, standStill, count } = await openSocial();
  await standStill();
  const setHidden = (hidden: boolean) =>
    page.evaluate((value) => {
      // An own property covers the browser's read-only getter, and configurable lets the second
      // call define it again. Changing the value fires no event, so that is sent by hand.
      Object.defineProperty(document, 'hidden', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, hidden);
  await page.clock.runFor(6000);
  await setHidden(true);
  const before = count('GET /social/friends');
  await page.clock.runFor(120_000);
  expect(count('GET /social/friends')).toBe(before);
  await setHidden(false);
  await expect.poll(() => count('GET /social/friends')).toBe(before + 1);
});
