/*
 * Tests the frame around the social panel's screens: changes of account, polling, the age and
 * parent gates, badges, dialogs, scrolling and sound. A test opens a panel over canned replies,
 * drives it through control, clicks or keys, and reads its traces: asked holds requests, unread
 * the counts it reported, host the calls to its surroundings. Replies given as functions run for
 * each request, so changing a variable changes the server. Promises from later hold an answer back
 * until the test gives it.
 */
import { expect, test } from 'vitest';
import { replies, type TestPanel, usePanels } from './social-panel';
import { later } from './use-pages';

const openPanel = usePanels();
/**
 * at, body and asked read this when they are called, so a test has to assign it before using them.
 */
let open: TestPanel;

const FREE = { age: 'teen', friends: true, messages: true, pokes: true, groups: true };
const mia = (access: object) => ({ username: 'mia', display_name: 'Mia', avatar: {}, access });
const poll = (access: object, more = {}) => ({ unread: 0, requests: 0, now: 5, access, ...more });
const at = (selector: string) => open.page.locator(`#tested ${selector}`);
const body = () => at('.vs-body').textContent();
/**
 * Compares the whole string, so a request with a query is not counted; the test that goes from
 * screen to screen matches by startsWith to take those in.
 */
const asked = (request: string) => open.asked.filter(([each]) => each === request).length;

test('the next player at this window finds nothing of the last one, nor a late answer to them', async () => {
  const late = later<object>();
  let player = 'ann';
  open = await openPanel(
    replies({
      'GET /social/me': () => ({ ...mia(FREE), username: player, display_name: player }),
      'GET /social/poll': () => poll(FREE, { unread: player === 'ann' ? 7 : 0 }),
      'GET /social/close-friends': () => late.reply,
    }),
    { view: 'sounds' },
  );
  await expect.poll(() => open.unread).toContain(7);
  await open.control((panel) => {
    // Leaves two things that the next player could inherit: a changed findBack, and a screen whose
    // answer is still on the way.
    panel.state.findBack = 'me';
    panel.show('close');
  });
  // The request must be out before the account changes, or the late answer would not be one to
  // ann.
  await expect.poll(() => asked('GET /social/close-friends')).toBe(1);

  player = 'bob';
  // unread keeps growing, so this marks where the reports after the change begin: the first must
  // be 0, and ann's 7 may not turn up again.
  const before = open.unread.length;
  await open.control((panel) => panel.accountChanged());
  expect(open.unread[before]).toBe(0);
  late.give({ count: 1, people: [{ username: 'zoe', display_name: 'Zoe', avatar: {} }] });
  await expect.poll(() => open.control((panel) => panel.state.meId)).toBe('bob');
  expect(await open.control(({ state }) => [state.view, state.unread, state.findBack])).toEqual([
    'sounds',
    0,
    'feed',
  ]);
  await expect.poll(body).toContain('Mute all sounds');
  expect(await body()).not.toContain('Zoe');
  expect(open.unread.slice(before)).not.toContain(7);
});

test('an account that answers in place of the one before makes the panel forget that one', async () => {
  let me: object = mia(FREE);
  open = await openPanel(replies({ 'GET /social/me': () => me }), { view: 'sounds' });
  await open.control((panel) => {
    panel.state.findBack = 'me';
  });
  // The account request is now refused, so the panel must drop the name it knew as well as show
  // the error.
  me = { status: 401, error: 'Sign in first.' };
  await open.control((panel) => panel.refresh());
  await expect.poll(body).toBe('Sign in first.');
  expect(await open.control(({ state }) => [state.meId, state.findBack])).toEqual([null, 'feed']);
});

test('a screen that comes late does not land on the next one; polls do not overlap', async () => {
  const late = later<object>();
  const counters = later<object>();
  open = await openPanel(
    replies({
      'GET /social/close-friends': () => late.reply,
      'GET /social/poll': () => counters.reply,
    }),
    { view: 'theme' },
  );
  await open.control((panel) => {
    panel.show('close');
    panel.show('sounds');
    // counters gets no answer in this test, so the first poll stays under way and may not be
    // joined by another.
    panel.poll();
    panel.poll();
  });
  expect(asked('GET /social/poll')).toBe(1);
  // The answer for close arrives after sounds was chosen, so it has to be dropped, not painted.
  late.give({ count: 0, people: [] });
  await expect.poll(body).toContain('Mute all sounds');
  expect(await body()).not.toContain('Close friends');
  expect(await at('.vs-sub').count()).toBe(1);
});

test('who goes from screen to screen hears of what is new all the same', async () => {
  open = await openPanel(replies({}), { view: 'sounds', clock: true });
  await open.stopClock();
  await open.control((panel) => panel.poll());
  const polls = () => open.asked.filter(([each]) => each.startsWith('GET /social/poll')).length;
  const before = polls();
  // 24 seconds go by, but no screen stays longer than 8. A wait that began anew with each screen
  // would miss the one poll expected here, so it has to run on across them.
  for (const view of ['theme', 'sounds', 'theme'] as const) {
    await open.page.clock.runFor(8_000);
    await open.control((panel, name) => panel.show(name), view);
  }
  await expect.poll(polls).toBe(before + 1);
});

test('the age question comes first, then a parent, whose switch reaches the open screen', async () => {
  let access: object = { ...FREE, age: 'unknown', friends: false };
  open = await openPanel(
    replies({
      'GET /social/me': () => mia(access),
      'GET /social/poll': () => poll(access),
      'GET /parent/me': { age: 'kid', works: true, parents: [], can_link: false },
      'GET /social/close-friends': { count: 0, people: [] },
      'POST /social/age': () => {
        access = { ...FREE, age: 'kid', friends: false };
        return { access };
      },
    }),
    { view: 'close' },
  );
  expect(await at('.vs-body h3').textContent()).toBe('Before you add friends');
  // The question stands in front of the screen, so the list behind it may not be asked for yet.
  // The parent screen, shown next, is not held back by it.
  expect(asked('GET /social/close-friends')).toBe(0);
  await open.control((panel) => panel.show('parent'));
  expect(await at('[data-act="ageKid"]').count()).toBe(0);

  await open.control((panel) => panel.show('close'));
  await at('[data-act="ageKid"]').click();
  await expect.poll(() => at('.vs-body h3').textContent()).toBe('👪 Ask a grown-up');
  await at('[data-act="parentLink"]').click();
  expect(open.host).toEqual([['open', 'https://vellumo.example/Vellumo#parents']]);

  // Nothing is clicked from here on: the poll carries the new access, and the open screen has to
  // turn from the grown-up notice into the list.
  access = { ...FREE, age: 'kid' };
  await open.control((panel) => panel.poll());
  await expect.poll(body).toContain('Nobody on your list yet');
});

test('tabs tell in full what is new beside the builder, and shortly on the page', async () => {
  let reactions = 7;
  open = await openPanel(
    replies({ 'GET /social/poll': () => poll(FREE, { notif_unread: 12, reactions }) }),
    { view: 'sounds' },
  );
  // On a new computer all that there ever were.
  await expect.poll(() => open.unread.at(-1)).toBe(0);
  // The first count is set aside, not used as a base to subtract: 2 after 7 is reported as 2.
  reactions = 2;
  await open.control((panel) => panel.poll());
  const alerts = at('[data-view="notifs"]');
  await expect.poll(() => alerts.locator('.vs-badge').textContent()).toBe('12');
  // Alerts tell of what is counted elsewhere.
  expect(open.unread.at(-1)).toBe(2);
  await open.control((panel) => panel.setLayout('page'));
  // The page layout shortens the badge, while the label for screen readers keeps the exact 12.
  expect(await alerts.locator('.vs-badge').textContent()).toBe('9+');
  expect(await alerts.getAttribute('aria-label')).toBe('Alerts (12 new)');
  // Drawn anew, they keep the keyboard.
  await alerts.focus();
  await open.control((panel) => panel.setLayout('page'));
  expect(await open.page.evaluate(() => document.activeElement?.textContent)).toContain('Alerts');
  // What has come while nobody saw them, too.
  await open.control((panel) => panel.setVisible(false));
  reactions = 5;
  await open.control((panel) => panel.poll());
  await open.control((panel) => panel.setVisible(true));
  expect(await at('[data-view="feed"] .vs-badge').textContent()).toBe('5');
  // What is seen on the feed is no longer new.
  await open.control((panel) => panel.show('feed'));
  expect(open.unread.at(-1)).toBe(0);
});

test('the keyboard stays in a dialog, and is back where it was after the last one', async () => {
  open = await openPanel(replies({}), { view: 'sounds', layout: 'page' });
  await at('[data-act="build"]').click();
  // Opens a second dialog from the first, so the focus has to return past both to the Build button
  // at the end.
  await at('[data-act="buildGodot"]').click();
  const focused = () => open.page.evaluate(() => document.activeElement?.textContent);
  expect(await focused()).toBe('✕ Close');
  // ✕ Close comes first in the dialog and Close last, so a step back from the first and a step on
  // from the last must wrap round inside it.
  await open.page.keyboard.press('Shift+Tab');
  expect(await focused()).toBe('Close');
  await open.page.keyboard.press('Tab');
  expect(await focused()).toBe('✕ Close');
  await open.page.keyboard.press('Enter');
  expect(await at('.vs-layer').isHidden()).toBe(true);
  expect(await focused()).toContain('Build');
});

test('Escape leaves words that were typed into a dialog before it closes it', async () => {
  open = await openPanel(replies({ 'GET /social/groups': { groups: [], can_create: true } }), {
    view: 'groups',
  });
  await open.control((panel) => panel.newGroup());
  const name = at('.vs-dialog input').first();
  await name.fill('Lava club');
  await open.page.keyboard.press('Escape');
  // Reading the value also shows that the first Escape left the dialog open.
  expect(await name.inputValue()).toBe('Lava club');
  await open.page.keyboard.press('Escape');
  expect(await at('.vs-layer').isHidden()).toBe(true);
});

test('a screen that is painted anew stays where its reader was; the next one begins at its top', async () => {
  const friend = (i: number) => ({
    username: `friend_${i}`,
    display_name: `Friend ${i}`,
    avatar: {},
    close: false,
  });
  const people = Array.from({ length: 60 }, (_, i) => friend(i));
  open = await openPanel(replies({ 'GET /social/close-friends': { count: 0, people } }), {
    view: 'close',
  });
  const top = () => at('.vs-body').evaluate((body) => Math.round(body.scrollTop));
  await at('.vs-body').evaluate((body) => {
    body.scrollTop = 700;
  });
  await open.control((panel) => panel.render());
  expect(await top()).toBe(700);
  await open.control((panel) => panel.render('That did not work.'));
  expect(await body()).toContain('That did not work.');
  expect(await top()).toBe(700);
  // Others have come above.
  const seen = open.page.locator('#tested').getByText('Friend 20', { exact: true });
  const place = async () => Math.round((await seen.boundingBox())!.y);
  const before = await place();
  // The canned answer holds this same array, so adding to it in place changes what the next render
  // gets. The new rows push Friend 20 down, and scrollTop has to grow by as much to keep it at the
  // same height on the screen.
  people.unshift(...Array.from({ length: 5 }, (_, i) => friend(60 + i)));
  await open.control((panel) => panel.render());
  expect(await top()).toBeGreaterThan(750);
  expect(await place()).toBe(before);
  await open.control((panel) => panel.show('close'));
  expect(await top()).toBe(0);
});

test('a screen that the server did not answer comes by itself once it is back', async () => {
  let isAway = true;
  open = await openPanel(
    replies({
      'GET /social/close-friends': () =>
        isAway ? { status: 503, error: 'Away.' } : { count: 0, people: [] },
    }),
    { view: 'close' },
  );
  expect(await body()).toContain('Away.');
  isAway = false;
  // A poll that gets through is the sign that the server is back; the test itself does not ask for
  // the screen again.
  await open.control((panel) => panel.poll());
  await expect.poll(body).toContain('Nobody on your list yet');
  expect(await body()).not.toContain('Away.');
});

test('the page’s sound rests when nothing sounds, and comes back for the next tone', async () => {
  open = await openPanel(replies({ 'GET /social/me': mia(FREE) }), { view: 'sounds' });
  await open.page.evaluate(() => {
    const Real = AudioContext;
    const states: string[] = [];
    Object.assign(window, { states });
    // The panel is already open here, so this works because it makes its audio context no earlier
    // than the first tone. The states go into one array on window, where a later evaluate can read
    // them.
    window.AudioContext = class extends Real {
      constructor() {
        super();
        this.addEventListener('statechange', () => states.push(this.state));
      }
    };
  });
  const states = () => open.page.evaluate('states');
  const tone = ['running', 'suspended'];
  await at('[data-act="testSound"]').first().click();
  await expect.poll(states).toEqual(tone);
  // The second tone must add the same pair again: a suspended context has to start once more.
  await at('[data-act="testSound"]').first().click();
  await expect.poll(states).toEqual([...tone, ...tone]);
});

test('an alert that came while a dialog was open is in the list right after it', async () => {
  let unread = 0;
  const item = { id: 1, kind: 'held', text: 'Tom poked you!', at: 5, unread: true };
  open = await openPanel(
    replies({
      'GET /social/poll': () => poll(FREE, { notif_unread: unread }),
      'GET /social/notifications': () => ({ unread, items: unread ? [item] : [] }),
    }),
    { view: 'notifs' },
  );
  await open.control((panel) => panel.builder());
  unread = 1;
  // The counter is 1 in this poll and in the one after Escape. If the panel took the alert as
  // shown while the dialog was open, the second poll would find nothing new and the list would
  // stay empty.
  await open.control((panel) => panel.poll());
  await open.page.keyboard.press('Escape');
  await at('.vs-dialog').waitFor({ state: 'detached' });
  await open.control((panel) => panel.poll());
  await expect.poll(body).toContain('Tom poked you!');
});
