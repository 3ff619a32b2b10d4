/*
 * Drives the Friends, profile and game screens of the social panel in a browser page, against
 * replies that the tests write by hand. open() mounts a panel and keeps it in the shared `panel`,
 * which sent(), searches(), field() and rows() read, so they work once open() has resolved. Input
 * goes through the page or the panel's controller, and the checks compare what is drawn with what
 * was requested. Where the order of answers matters, later() holds a reply back until the test
 * gives it.
 */
import { expect, test } from 'vitest';
import { type PanelPlace, replies, type TestPanel, usePanels } from './social-panel';
import { later } from './use-pages';

/**
 * Has to run at module level, since it registers the hooks that start the browser, close the
 * panels after a test and fail it if a page had problems.
 */
const openPanel = usePanels();
let panel: TestPanel;

async function open(given: Parameters<typeof replies>[0], place: PanelPlace = { view: 'friends' }) {
  panel = await openPanel(
    replies({ 'GET /social/friends': {}, 'GET /social/active': {}, ...given }),
    place,
  );
  return panel;
}
const sent = (path: string) =>
  panel.asked.filter(([request]) => request === `POST ${path}`).map(([, body]) => body);
/**
 * For 'GET /social/search?q=abc' the split gives ['GET ', 'abc'], so 'abc' is kept; other requests
 * have no second part, and flatMap drops the empty array.
 */
const searches = () =>
  panel.asked.flatMap(([request]) => request.split('/social/search?q=')[1] ?? []);
const person = (username: string, more = {}) => ({
  username,
  display_name: username.toUpperCase(),
  avatar: {},
  online: false,
  ...more,
});
const found = (username: string) => person(username, { can_add: true, friend: 'none' });
const field = () => panel.page.getByPlaceholder('Search a name or username');
const rows = () =>
  panel.page
    .locator('.vs-hits [data-user]')
    .evaluateAll((all) => all.map((row) => (row as HTMLElement).dataset.user));

test('the rows are those of the newest search, however late an older one is answered', async () => {
  const late = later<object>();
  await open({
    'GET /social/search?q=abc': () => late.reply,
    'GET /social/search?q=abcd': { results: [found('abcdef')] },
  });
  await field().fill('abc');
  // 'abc' has to be on its way before more is typed, or there would be no older search to come
  // late.
  await expect.poll(searches).toEqual(['abc']);
  await field().fill('abcd');
  await expect.poll(rows).toEqual(['abcdef']);
  late.give({ results: [found('abcxyz')] });
  // Awaiting a poll gives the late answer time to reach the panel before the rows are read just
  // once.
  await panel.control((ctl) => ctl.poll());
  expect(await rows()).toEqual(['abcdef']);
});

test('Enter asks whom the text names, never a stranger who was found for a shorter one', async () => {
  // A key without a query answers any search through the fallback in replies(), so 'bobby' finds
  // bob as well. The request must still name bobby.
  await open({
    'GET /social/search': { results: [found('bob')] },
    'POST /social/friends/request': { friend: 'requested' },
  });
  await field().fill('bob');
  await expect.poll(rows).toEqual(['bob']);
  await field().fill('bobby');
  await field().press('Enter');
  await panel.page.getByText('Friend request sent!').waitFor();
  expect(sent('/social/friends/request')).toEqual([{ username: 'bobby' }]);
});

test('a part of a name is enough once it has found one person, also while Friends is drawn anew', async () => {
  // The first search finds bob, and later ones stay open until give(). Enter after the redraw
  // therefore has to work with the hit from before.
  const again = later<object>();
  let asked = 0;
  await open({
    'GET /social/search': () => (asked++ === 0 ? { results: [found('bob')] } : again.reply),
    'POST /social/friends/request': { friend: 'requested' },
  });
  await field().fill('bo');
  await expect.poll(rows).toEqual(['bob']);
  await panel.control((ctl) => ctl.render());
  await field().press('Enter');
  await expect.poll(() => sent('/social/friends/request')).toEqual([{ username: 'bob' }]);
  again.give({ results: [] });
});

test('what is no name is not searched, and an invite link is taken', async () => {
  await open({
    'POST /social/invite/accept': { friend: 'friends', inviter: person('tom') },
    'GET /social/feed': { posts: [], more: false },
  });
  const says = async (text: string, answer: string) => {
    await field().fill(text);
    await panel.page.getByText(answer).waitFor();
  };
  await says('a', 'Type at least 2 letters.');
  await says('ab!', 'Use letters, numbers or _ only.');
  await says('https://vellumo.example/i/ABCDEFGHIJ', 'Use letters, numbers or _ only.');
  await field().fill('https://vellumo.example/i/abcdefghij');
  await panel.page.getByText('You and TOM are friends!').waitFor();
  // The two links differ in the case of their codes alone. Checked at the end, the lists show that
  // no text was searched and that just the lower-case code was accepted.
  expect(searches()).toEqual([]);
  expect(sent('/social/invite/accept')).toEqual([{ code: 'abcdefghij' }]);
});

test('a list of friends that comes late does not land on the next screen', async () => {
  const late = later<object>();
  await open(
    {
      'GET /social/friends': () => late.reply,
      'GET /social/notifications': { items: [] },
      'GET /social/feed': { posts: [], more: false },
    },
    { view: 'feed' },
  );
  await panel.page.locator('#tested [data-view="friends"]').click();
  // Leaving before the request is out would leave no late answer to test.
  await expect.poll(() => panel.asked.map(([request]) => request)).toContain('GET /social/friends');
  await panel.page.locator('#tested [data-view="notifs"]').click();
  late.give({ friends: [person('tom')] });
  await panel.page.getByText('🔔 Notifications').waitFor();
  expect(await panel.page.locator('#tested .vs-body [data-user]').count()).toBe(0);
});

/**
 * Counts of one bring out the singular wordings: '1 play', 'with 1 friend'. `with` is empty, so
 * that friend comes from with_more alone.
 */
const GAME = {
  id: 'g1',
  title: 'Obby',
  badges: [],
  plays: 1,
  reactions: {},
  my_reaction: '',
  with: [],
  with_more: 1,
  with_me: false,
};
const PROFILE = {
  ...person('mia', { friend: 'self', bio: '', blocked: false, cover: 0, views: 1, about: [] }),
  friend_count: 1,
  pins: [],
  games: [GAME],
  cocreated: [],
  posts: [],
};

test('friends are tagged one after the other, up to the first who may not be', async () => {
  const { page, control } = await open({
    'GET /social/profile/mia': PROFILE,
    'GET /social/friends': { friends: ['ann', 'bob', 'cat'].map((name) => person(name)) },
    'GET /social/games/g1/cocreators': { cocreators: [person('ann')], max: 5 },
    'POST /social/games/g1/cocreators/remove': { cocreators: [] },
    'POST /social/games/g1/cocreators': (body) =>
      body?.username === 'bob' ? { status: 403, error: 'Not Bob.' } : {},
  });
  await control((ctl) => ctl.show('profile', 'mia'));
  await page.getByText('👫 1 friend', { exact: true }).waitFor();
  await page.getByText('🤝 with 1 friend', { exact: true }).waitFor();
  await page.getByRole('button', { name: '🤝 Tag who helped' }).click();
  await page.getByRole('button', { name: 'Remove', exact: true }).click();
  await page.getByText('Nobody tagged yet.').waitFor();
  await page.getByRole('button', { name: '➕ Tag friends' }).click();
  for (const name of ['ann', 'bob', 'cat'])
    await page.locator(`input[data-user="${name}"]`).check();
  await page.getByRole('button', { name: 'Tag', exact: true }).click();
  await page.getByText('Not Bob.').waitFor();
  const tagged = sent('/social/games/g1/cocreators');
  // Bob's 403 ends the run: cat was ticked too, but no request has that name. The removal is not
  // in the list because sent() compares the whole path.
  expect(tagged).toEqual([{ username: 'ann' }, { username: 'bob' }]);
});

test('the page of a game leads back to where the player came from', async () => {
  const { page, control } = await open({
    'GET /social/profile/mia': PROFILE,
    'GET /social/games/g1/page': { game: GAME, followers: 0, mine: true },
    'GET /social/games/g2/page': { status: 404, error: 'That game is gone.' },
  });
  const back = async () => {
    await page.getByRole('button', { name: 'Back', exact: true }).click();
    return control(({ state }) => state.view);
  };
  await control((ctl) => ctl.show('profile', 'mia'));
  await page.getByRole('button', { name: '⭐ Page' }).click();
  await page.getByText('▶ 1 play').waitFor();
  await control((ctl) => ctl.show('game', 'g2'));
  await page.getByText('That game is gone.').waitFor();
  // Back from g2 leads neither to g1 nor to an error, even though g2 could not be loaded.
  expect(await back()).toBe('friends');

  await control((ctl) => ctl.show('post', 7));
  await control((ctl) => ctl.show('game', 'g1'));
  expect(await back()).toBe('post');
  expect(await control(({ state }) => state.with)).toBe('7');
});

test('a profile offers only what the two may do', async () => {
  const theyAsk = 'They can add you, or send you their invite link.';
  // PROFILE overwrites the name from person(), so all four have the display name MIA and are told
  // apart by data-user. `more` comes last and replaces friend: 'self'.
  const other = (name: string, more: object) =>
    person(name, { ...PROFILE, username: name, games: [], ...more });
  const { page, control } = await open({
    'GET /social/profile/kid': other('kid', { friend: 'none', can_add: false, note: theyAsk }),
    'GET /social/profile/tom': other('tom', { friend: 'none', can_add: true }),
    'GET /social/profile/ann': other('ann', {
      friend: 'friends',
      can_message: true,
      can_call: false,
    }),
    'GET /social/profile/bob': other('bob', {
      friend: 'friends',
      can_message: true,
      can_call: true,
    }),
  });
  // Makes calls look ready in the page, so whether 📞 Call appears hangs on can_call: ann lacks it,
  // bob has it.
  await page.evaluate(() => Object.assign(window, { BvlCall: { ready: () => true } }));
  const offered = async (name: string) => {
    // control() sends the function as source text to run in the page, so it cannot see `name` from
    // here and gets it as `who`.
    await control((ctl, who) => ctl.show('profile', who), name);
    const head = page.locator(`.vs-profile[data-user="${name}"]`);
    await head.waitFor();
    return (await head.locator('.vs-profilebtns').innerText()).split('\n').filter(Boolean);
  };
  expect(await offered('kid')).toEqual([theyAsk, 'Block', 'Report']);
  expect(await offered('tom')).toEqual(['➕ Add friend', 'Block', 'Report']);
  expect(await offered('ann')).toEqual(['💬 Message', '👉 Poke', 'Block', 'Report']);
  expect(await offered('bob')).toEqual(['💬 Message', '📞 Call', '👉 Poke', 'Block', 'Report']);
});
