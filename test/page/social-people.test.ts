/*
 * Follows invites, alerts, the parents’ page and reports through the panel, from a call or click
 * to the requests sent and the text shown. Each test gives `open` a table of replies. Those that
 * must change midway are functions over a local variable, which stands for what the server knows.
 * `open` also stores the panel in `panel`, where `requests` looks up what was asked, so it has to
 * be called first.
 */
import { expect, test } from 'vitest';
import { PARENTS_URL } from '../../src/common/social/outside';
import { type PanelPlace, replies, type TestPanel, usePanels } from './social-panel';

const openPanel = usePanels();
let panel: TestPanel;

async function open(given: Parameters<typeof replies>[0], place?: PanelPlace) {
  panel = await openPanel(replies(given), place);
  return panel;
}
/**
 * Yields pairs of request and body for every request since the panel opened whose text contains
 * `path`. The counts in the tests are therefore totals, not what came since the last look.
 */
const requests = (path: string) => panel.asked.filter(([request]) => request.includes(path));

const TOM = { username: 'tom', display_name: 'Tom', avatar: { c: 1, f: 3 }, online: false };
const UNKNOWN = { age: 'unknown', friends: false, messages: false, pokes: false, groups: false };
const OPEN = { age: 'teen', friends: true, messages: true, pokes: true, groups: true };

test('an invite waits for the age answer, and then makes friends', async () => {
  let access = UNKNOWN;
  const { page, control } = await open({
    'GET /social/me': () => ({ username: 'mia', display_name: 'Mia', avatar: {}, access }),
    'GET /social/poll': () => ({ unread: 0, requests: 0, now: 1, access }),
    'POST /social/age': () => {
      // The replies compare `access` with `OPEN` by identity, so this very object has to be
      // assigned. A copy with the same fields would leave the invite pending.
      access = OPEN;
      return { access };
    },
    'POST /social/invite/accept': () =>
      access === OPEN
        ? { friend: 'friends', inviter: TOM, text: 'Say hi!' }
        : { pending: true, inviter: TOM, text: 'First, your age.' },
    'GET /social/feed': { posts: [], more: false },
  });
  // Capitals, five characters and a path: none of these may become a request, as the empty list
  // below shows, while `abc123` does.
  for (const wrong of ['ABCDEF', 'abcde', '../../me']) {
    await control((ctl, code) => ctl.acceptInvite(code), wrong);
  }
  expect(requests('/accept')).toEqual([]);

  await control((ctl) => ctl.acceptInvite('abc123'));
  await page.getByText('Tom invited you').waitFor();
  // The card goes, the invite stays.
  await page.getByRole('button', { name: 'Close', exact: true }).click();
  // The age question is answered after the invite card was closed. The friendship must come from
  // the invite that was kept, as nobody calls `acceptInvite` again.
  await page.getByRole('button', { name: "I'm 13 or older" }).click();
  await page.getByText('You and Tom are friends!').waitFor();
  // The first request was answered with `pending`, the second followed the age answer. After that
  // the invite is cleared, so it is not sent a third time.
  expect(requests('/accept')).toHaveLength(2);
  expect(await control((ctl) => ctl.state.invite)).toBe(null);
});

test('who shares before the age question answers it in the sheet, which then has the link', async () => {
  let access = UNKNOWN;
  const { page, control } = await open({
    'GET /social/me': () => ({ username: 'mia', display_name: 'Mia', avatar: {}, access }),
    'GET /social/poll': () => ({ unread: 0, requests: 0, now: 1, access }),
    'POST /social/age': () => {
      access = OPEN;
      return { access };
    },
    'POST /social/invite': () =>
      access === OPEN
        ? { url: 'https://vellumo.example/i/abc123', text: 'Come!' }
        : { note: 'First open Social and say how old you are.' },
    'GET /social/feed': { posts: [], more: false },
    'GET /social/my-games': { games: [] },
  });
  await control((ctl) => ctl.show('me'));
  await page.getByRole('button', { name: 'Character 5', exact: true }).click();
  await control((ctl) => ctl.share({ name: 'Sky Obby' }));
  const sheet = page.getByRole('dialog', { name: 'Invite friends' });
  // Looked for inside the sheet, because the screen beneath may ask the same question.
  await sheet.getByRole('button', { name: "I'm 13 or older" }).click();
  await sheet.getByText('https://vellumo.example/i/abc123').waitFor();
  // The link has taken the place of the question within the same sheet, without `share` being
  // called a second time.
  expect(await sheet.getByText('How old are you?').count()).toBe(0);
});

test('an invite that was taken while the server was away takes effect once it is back', async () => {
  let isBack = false;
  const { page, control } = await open({
    'GET /social/me': { username: 'mia', display_name: 'Mia', avatar: {}, access: OPEN },
    'GET /social/poll': { unread: 0, requests: 0, now: 1, access: OPEN },
    'POST /social/invite/accept': () =>
      isBack ? { friend: 'friends', inviter: TOM, text: 'Say hi!' } : { status: 503 },
    'GET /social/feed': { posts: [], more: false },
  });
  await control((ctl) => ctl.acceptInvite('abc123'));
  // A 503 is no refusal, so the code stays in the state. The next poll that succeeds sends it
  // again and brings the friendship.
  expect(await control((ctl) => ctl.state.invite)).toBe('abc123');
  isBack = true;
  await control((ctl) => ctl.poll());
  await page.getByText('You and Tom are friends!').waitFor();
});

test('a kid with an invite is shown the way to the parents’ page', async () => {
  const access = { ...UNKNOWN, age: 'kid' };
  const { page, control, host } = await open({
    'GET /social/me': { username: 'mia', display_name: 'Mia', avatar: {}, access },
    'GET /social/poll': { unread: 0, requests: 0, now: 1, access },
    'POST /social/invite/accept': { pending: true, inviter: TOM, code: 'parent_needed' },
  });
  await control((ctl) => ctl.acceptInvite('abc123'));
  await page.getByText('We’ll keep Tom’s invite').waitFor();
  await page.locator('.vs-welcome [data-act="parentLink"]').click();
  // Exactly one call reached the host: the request to open the parents’ page.
  expect(host).toEqual([['open', PARENTS_URL]]);
});

test('only a poke that is new makes a note, and not where it is listed', async () => {
  let key = 'old';
  const { page, control } = await open({
    'GET /social/poll': () => ({
      unread: 0,
      requests: 0,
      now: 1,
      access: OPEN,
      poke_newest: { key, from: 'Tom' },
    }),
    'GET /social/feed': { posts: [], more: false },
    'GET /social/notifications': { items: [] },
  });
  const note = page.getByRole('button', { name: '👉 Tom poked you!' });
  await control((ctl) => ctl.poll());
  // The poke with the key `old` was there from the start, so it is not announced. A note needs a
  // key that differs from the one already known.
  expect(await note.isVisible()).toBe(false);
  key = 'new';
  await control((ctl) => ctl.poll());
  // A click on the note leads to the list of alerts. With that list open, the key `newer` makes no
  // note, although it is new as well.
  await note.click();
  await page.getByText('Nothing here yet. Pokes').waitFor();
  key = 'newer';
  await control((ctl) => ctl.poll());
  expect(await note.isVisible()).toBe(false);
});

test('an alert opens what it is about, and is read then', async () => {
  const alert = { text: 'x', at: 1, unread: true, actor: TOM };
  const game = { kind: 'game', id: 'g' };
  const { page, control } = await open(
    {
      'GET /social/notifications': {
        items: [
          { ...alert, id: 1, kind: 'comment', target: { kind: 'post', id: '7' } },
          { ...alert, id: 2, kind: 'cocreator', target: game },
          { ...alert, id: 3, kind: 'play', target: game, unread: false },
          { ...alert, id: 4, kind: 'answer', target: { kind: 'thread', id: 'other:1:2' } },
          { ...alert, id: 5, kind: 'answer', target: { kind: 'thread', id: 'chat:1:2' } },
          { ...alert, id: 6, kind: 'parent_alert', actor: null },
        ],
      },
      'POST /social/notifications/read': {},
    },
    { view: 'notifs' },
  );
  const opened: unknown[] = [];
  for (const id of [1, 2, 3, 4, 5, 6]) {
    await page.locator(`[data-notif="${id}"] [data-act="openNotif"]`).click();
    // Waits until the list has gone, since only then does `state.view` tell where the alert led.
    await page.locator('[data-notif]').first().waitFor({ state: 'detached' });
    opened.push(await control(({ state }) => state.view));
    await control((ctl) => ctl.show('notifs'));
  }
  // The target decides: a post opens the post, a game the profile, a `chat:` thread the group
  // chat. The thread with another prefix ends at the profile, and the alert without a target at
  // the parents’ page.
  expect(opened).toEqual(['post', 'profile', 'profile', 'profile', 'gchat', 'parent']);
  // Each alert is reported by itself when it is opened. Number 3 is missing because it was already
  // read.
  expect(requests('/read').map(([, body]) => body)).toEqual(
    [1, 2, 4, 5, 6].map((id) => ({ ids: [id] })),
  );
});

test('a parent sees who else says to be one, and ends that', async () => {
  const kid = {
    username: 'sam',
    display_name: 'Sam',
    verified: true,
    alerts: true,
    set: {},
    review_tags: false,
    tags_waiting: 0,
  };
  const newcomers = [{ username: 'eve', display_name: 'Eve' }];
  const { page } = await open(
    {
      'GET /parent/me': {
        age: 'teen',
        kids: [{ ...kid, newcomers }],
        gone: [{ username: 'mia', at: Date.now() - 7_200_000 }],
      },
      'POST /parent/kids/sam/unlink': { kid },
    },
    { view: 'parent' },
  );
  // The account went 7,200,000 ms ago, which is 7,200 seconds or 2 hours.
  await page.getByText('@mia deleted their account 2 h ago.').waitFor();
  const eve = page.getByText('@eve says they are a parent, too');
  await eve.waitFor();
  await page.getByRole('button', { name: 'End it' }).click();
  // The reply to `unlink` gives the kid without `newcomers`, and the line about Eve goes with it.
  await eve.waitFor({ state: 'detached' });
  expect(requests('unlink')).toEqual([['POST /parent/kids/sam/unlink', { parent: 'eve' }]]);
});

test('a parent links a kid with the whole link, and a refused switch turns back', async () => {
  const off = { friends: false, messages: false };
  const kid = {
    username: 'sam',
    display_name: 'Sam',
    verified: true,
    alerts: true,
    review_tags: false,
    tags_waiting: 0,
    set: { messages_ok: true },
    works: off,
  };
  const { page } = await open(
    {
      'GET /parent/me': { age: 'teen', kids: [] },
      'POST /parent/link': { text: 'Linked with @sam.', kid },
      'GET /parent/kids/sam/activity': {
        activity: {
          games: {},
          play: { today_s: 3600, week_s: 30 },
          friends: { count: 0 },
          groups: { count: 0 },
          alerts: { count: 0 },
        },
      },
      'POST /parent/kids/sam/switches': { status: 403, error: 'Not yet.' },
    },
    { view: 'parent' },
  );
  // The whole link is pasted. Of it only the `parent` value is sent, in small letters and without
  // the hyphen: `AbCde-FGhjk` becomes `abcdefghjk`, and `ref` is left out.
  const link = 'https://vellumo.example/Vellumo?ref=x&parent=AbCde-FGhjk';
  await page.getByLabel('Code from your kid’s account').fill(link);
  await page.getByLabel('18 or older').check();
  await page.getByRole('button', { name: 'Link', exact: true }).click();
  // The kid’s `messages_ok` is set, yet `works.messages` is false because friends are off. The
  // label has to say what is missing.
  await page.getByText('Messages (needs Friends on)').waitFor();
  expect(requests('/parent/link')).toEqual([
    ['POST /parent/link', { code: 'abcdefghjk', adult: true }],
  ]);
  // From `today_s`: 3600 seconds are one hour and no minutes.
  await page.getByText('1 h 0 min').waitFor();

  const friends = page.locator('input[data-act="friends_ok"]');
  // `click` and not `check`, because `check` fails when the box does not end up ticked, and here
  // the 403 is meant to turn it back.
  await friends.click();
  await page.getByText('Not yet.').waitFor();
  expect(await friends.isChecked()).toBe(false);
  // The switch must not stay locked after the refusal, so that it can be tried again.
  expect(await friends.isEnabled()).toBe(true);
});

const POST = {
  id: 7,
  kind: 'text',
  author: TOM,
  at: 1,
  text: 'Hello',
  mentions: {},
  photos: [],
  reactions: {},
  my_reaction: '',
  comment_count: 0,
  privacy: 'friends',
};

test('a report closes its own dialog, and none that was opened after it', async () => {
  const { page, control, stopClock } = await open(
    {
      'GET /social/feed': { posts: [POST], more: false },
      'POST /social/report': { text: 'Thank you.' },
      'POST /social/invite': { url: 'https://vellumo.example/i/abc123', text: 'Come!' },
    },
    { clock: true },
  );
  await stopClock();
  // Returns as soon as the thanks are shown. The clock stands still, so the dialog’s own closing
  // is still to come at that point.
  const report = async () => {
    await page.getByRole('button', { name: 'More options' }).click();
    await page.getByText('Report post').click();
    await page.getByRole('button', { name: 'Send report' }).click();
    await page.getByText('Thank you.').waitFor();
  };
  await report();
  // The invite sheet opens before the time for closing the report has run out. The three seconds
  // below let that moment pass, and the sheet has to outlast it.
  await control((ctl) => ctl.share({}));
  await page.clock.runFor(3000);
  expect(await page.getByRole('dialog', { name: 'Invite friends' }).isVisible()).toBe(true);

  await page.getByRole('button', { name: 'Done' }).click();
  await report();
  await page.clock.runFor(3000);
  // This time nothing was opened after the report, so its dialog closes by itself and none is
  // left.
  expect(await page.getByRole('dialog').count()).toBe(0);
  // The helper changes nothing in the form, so this is what a report holds by default: the reason
  // `mean`, an empty note and no block.
  expect(requests('/report')[0]![1]).toEqual({
    kind: 'post',
    id: 7,
    reason: 'mean',
    note: '',
    block: false,
  });
});
