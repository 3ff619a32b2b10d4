/*
 * Checks the part of “My games” where makers run online play, sell memberships and get paid, then
 * the Earnings page and the panel that lies over a played game. `gameOf` and `infoOf` build the
 * `mpMine` reply, `openOnline` waits until that part is drawn, and `openEarnings` goes on from
 * there. The two pages get their data by different ways: the games through `mpMine`, the earnings
 * through `social`, which is asked by path. Many tests therefore count the calls of one or the
 * other to see when something is loaded again.
 */
import { expect, test } from 'vitest';
import type { BuyRecord, EarnSummary } from '../../src/common/games/earnings';
import type { GamePlan, MultiplayerInfo, OnlineGame } from '../../src/common/games/online-play';
import type { ServerReply } from '../../src/common/server-reply';
import type { Answers } from './page';
import { later, usePages } from './use-pages';

const openPage = usePages();

/**
 * A `plan` of null is a game whose online play is off. `more` is spread last and wins over the
 * defaults.
 */
function gameOf(plan: GamePlan | null, more: Partial<OnlineGame> = {}): OnlineGame {
  return {
    id: 'lava12',
    title: 'Lava Run',
    url: 'https://vellumo.example/play/lava12',
    plan,
    usage: { room_hours: 2.5 },
    sales: { count: 3, your_share_usd: 2.4 },
    passes: [],
    live: true,
    ...more,
  };
}

/**
 * The caps are per plan, 100 room-hours for free and 1000 for paid. `true as const` keeps the
 * literal type, which a plain `true` in a returned object would lose.
 */
function infoOf(games: OnlineGame[], more: Partial<MultiplayerInfo> = {}) {
  return {
    ok: true as const,
    test_mode: true,
    games,
    plan_price_usd: 5,
    caps: { free: { room_hours: 100 }, paid: { room_hours: 1000 } },
    pass_price: { min: 0.99, max: 20 },
    payout: null,
    countries: ['CA', 'US'],
    ...more,
  };
}

async function openOnline(mpMine: Answers['mpMine'], answers: Answers = {}) {
  const open = await openPage({
    myGamesList: {
      ok: true,
      signedIn: true,
      auto: true,
      note: '',
      games: [],
      current: null,
      engine: 'godot',
      robloxImport: false,
    },
    mpMine,
    ...answers,
  });
  await open.page.click('#myGamesBtn');
  const part = open.page.locator('#mgCreator');
  // Waits for a first child that does not say “Loading”, be it a game or a message.
  await part.locator('#mgGames > :not(:text("Loading"))').first().waitFor();
  // Names must match whole, and exactly one button may fit. With two games that offer the same
  // button this click would fail, so such tests reach the cards by position.
  const press = (name: string) => part.getByRole('button', { name, exact: true }).click();
  const message = () => part.locator('#mgMsg').textContent();
  return { ...open, part, press, message };
}

/**
 * Payouts that are finished.
 */
const SET_UP = { ready: true, guardian: false, country: 'CA' };

test('each game says what its online play runs on, and offers what can be done', async () => {
  const paid = { plan: 'paid', max_players: 8 } as const;
  const games = [
    gameOf(null),
    gameOf({ ...paid, status: 'pending' }),
    gameOf({ ...paid, status: 'active' }),
  ];
  const open = await openOnline(infoOf(games, { payout: SET_UP }));
  const cards = open.part.locator('article');
  // Reads the plan line and the buttons in the order of the page; those with the class `link` are
  // left out.
  const shown = (at: number) => cards.nth(at).locator('.planLine, button:not(.link)');
  const [server, free, off] = [
    'Multiplayer Server $5/month',
    'Free Server',
    'Turn off online play',
  ];
  expect(await shown(0).allTextContents()).toEqual(['Online play: off', server, free]);
  // While a payment is awaited both servers are still offered, so the player can choose again,
  // check the payment or turn it off.
  expect(await shown(1).allTextContents()).toEqual([
    ...['Online play: waiting for payment…', server, free, 'I paid, check again', off],
  ]);
  // The numbers come from three places: $5 from the plan price, 2.5 from the usage of the game,
  // and 1000 from the cap for paid plans. The plan that runs is not offered again.
  expect(await shown(2).allTextContents()).toEqual([
    'Online play: Multiplayer Server ($5/month) · up to 8 players · this month 2.5 of 1000 room-hours',
    ...[free, off, 'Add membership'],
  ]);
});

test('one thing is asked at a time, and its answer stays when the games are drawn anew', async () => {
  // Held open, so the first request is still running when the next two buttons are pressed.
  const first = later<{ ok: true }>();
  const open = await openOnline(infoOf([gameOf(null)]), { mpPlan: () => first.reply });
  await open.press('Free Server');
  await open.press('Multiplayer Server $5/month');
  await open.press('Set up payouts (Stripe)');
  // One call in all: the second plan was not sent, and it is not sent later either.
  expect(open.callsOf('mpPlan')).toEqual([[{ gameId: 'lava12', plan: 'free', maxPlayers: 4 }]]);
  first.give({ ok: true });
  // The answer makes the page load the games a second time. The message must outlive that redraw.
  await expect.poll(() => open.callsOf('mpMine').length).toBe(2);
  expect(await open.message()).toBe('Online play is on (Free Server).');
});

test('what was refused is said no longer once it has worked', async () => {
  const pending = gameOf({ plan: 'paid', max_players: 8, status: 'pending' });
  const open = await openOnline(infoOf([pending]), {
    mpRefresh: { ok: false, text: 'No payment has come yet.' },
  });
  await open.press('I paid, check again');
  await expect.poll(open.message).toBe('No payment has come yet.');
  // This success brings no text of its own. The page has to clear the old refusal itself, or it
  // would stand beside a payment that has come.
  open.answer({ mpRefresh: { ok: true } });
  await open.press('I paid, check again');
  await expect.poll(open.message).toBe('');
});

test('payouts ask who sets them up, and for the countries that they reach', async () => {
  const onboard = { ok: false as const, text: 'Ask a parent.' };
  const open = await openOnline(infoOf([], { countries: ['DE', 'US'] }), {
    payoutOnboard: onboard,
  });
  // Nobody has been chosen yet, so this press only brings up the advice, and no request leaves the
  // page.
  await open.press('Set up payouts (Stripe)');
  expect(await open.message()).toContain('Under 18? Ask a parent');
  expect(open.callsOf('payoutOnboard')).toEqual([]);
  // Of DE and US only the United States can be picked, so the list from the reply is not shown as
  // it comes.
  expect(await open.part.getByLabel('Country').locator('option').allTextContents()).toEqual([
    'United States',
  ]);
  // With an adult chosen the same button does send the request, and the words of its reply replace
  // the advice.
  await open.part.getByLabel('Who is setting this up?').selectOption('adult');
  await open.press('Set up payouts (Stripe)');
  await expect.poll(open.message).toBe('Ask a parent.');
});

test('after a sign-out nothing of the last player is left', async () => {
  const open = await openOnline(infoOf([gameOf(null)], { payout: SET_UP }));
  // The page was filled for a signed-in player first. The payout part has to be emptied as well as
  // the games, since it tells about the last one's money.
  open.answer({ mpMine: { ok: false, code: 'signed_out', text: 'Sign in first.' } });
  await open.press('Refresh');
  await open.part.getByText('Sign in (top right)').waitFor();
  expect(await open.part.locator('#mgPayout').textContent()).toBe('');
});

/**
 * An account with one sale this month. The sums fit together: 1.99 earned and 23.01 still needed
 * make the 25 of `waive_min_usd`.
 */
const SUMMARY: EarnSummary = {
  enabled: true,
  key_ready: true,
  test_mode: true,
  requests: [],
  payout: null,
  payout_parent: null,
  adult_ok: true,
  has_parent: false,
  kids: [],
  month: '2026-03',
  this_month: { gross_usd: 1.99, qualified: false, need_usd: 23.01 },
  hosting_plans: 1,
  waive_min_usd: 25,
  fee_rule: 'A rule.',
  months: [],
  passes: [],
};
const BUY = '0123456789abcdef01234567';

/** Opens the Earnings page on a server that answers these paths. */
async function openEarnings(paths: Record<string, object>) {
  // Looks only at the path, not at method or body. It reads `paths` at each call, so a test may
  // change an entry later and the next request gets the new one. A path that is not listed is
  // refused with 403 and “Refused.”.
  const social = (path: string): ServerReply =>
    path in paths
      ? { ok: true, status: 200, j: paths[path] as ServerReply['j'] }
      : { ok: false, status: 403, j: { error: 'Refused.' } };
  const open = await openOnline(infoOf([]), { social, socialOpen: true });
  await open.press('💰 Earnings');
  const body = open.page.locator('#earnPanel');
  // The third child exists and does not say “Loading”, which means the summary has been drawn and
  // not just the frame around it.
  await body.locator('[data-act=earn] > :not(:text("Loading")):nth-child(3)').waitFor();
  // Finds elements by their `data-act` mark, so these tests do not hang on the wording of buttons.
  const act = (mark: string) => body.locator(`[data-act=${mark}]`);
  return { ...open, body, act };
}

test('a look at the earnings empties no membership that is being written', async () => {
  const payout = { ready: true, guardian: false, country: 'CA' };
  const plan: GamePlan = { plan: 'free', status: 'active', max_players: 4 };
  const open = await openOnline(infoOf([gameOf(plan)], { payout }));
  const name = open.part.getByLabel('Name (e.g. Gold Hat)');
  await name.fill('Dragon');
  await open.press('💰 Earnings');
  // Taken while Earnings is open. The check below compares with this number, so it sees just the
  // load that leaving the page causes.
  const asked = open.callsOf('mpMine').length;
  await open.page.keyboard.press('Escape');
  await expect.poll(() => open.callsOf('mpMine').length).toBe(asked + 1);
  // That load draws the game anew, and the half-written membership must come through it.
  expect(await name.inputValue()).toBe('Dragon');
});

test('earnings show each month, and the way to the bank', async () => {
  // The three shares add up to the price: 0.36 + 0.82 + 0.81 = 1.99.
  const month = (name: string, sales: number) => ({
    month: name,
    sales,
    gross_usd: 1.99,
    stripe_fee_usd: 0.36,
    vellumo_usd: 0.82,
    you_usd: 0.81,
    waivers: [],
  });
  const paths: Record<string, object> = {
    '/earn/summary': {
      ...SUMMARY,
      payout: { via: 'own', ready: false },
      months: [month('2026-03', 1), month('2026-02', 2), month('2026-01', 0)],
    },
    '/payouts/onboard': { url: 'https://connect.stripe.com/x' },
  };
  const open = await openEarnings(paths);
  // January has no sales and gets no table. One sale is written in the singular.
  expect(await open.body.locator('caption').allTextContents()).toEqual([
    'March 2026 · 1 sale',
    'February 2026 · 2 sales',
  ]);
  // Unfinished, it goes on without asking for the country again.
  expect(await open.act('earnCountry').count()).toBe(0);
  await open.act('earnOnboard').click();
  await expect.poll(() => open.callsOf('socialOpen')).toEqual([['https://connect.stripe.com/x']]);
  // A country still goes along in the body, although the page shows no field for it.
  expect(open.callsOf('social').at(-1)).toEqual([
    '/payouts/onboard',
    { method: 'POST', body: { country: 'CA' } },
  ]);
  // Acts out the player's return from the browser window. `void` drops the result of
  // `dispatchEvent`, which the test has no use for.
  const comeBack = () => open.page.evaluate(() => void dispatchEvent(new Event('focus')));
  await comeBack();
  // Done only at the second try.
  paths['/earn/summary'] = { ...SUMMARY, payout: { via: 'own', ready: true } };
  // The first return found the payouts unfinished. The page must go on listening, or this second
  // one would change nothing.
  await comeBack();
  await open.act('earnDash').waitFor();
});

test('once real money moves, nothing says that it does not', async () => {
  const request = {
    id: BUY.slice(0, 16),
    kid: 'mia',
    item: { name: 'Hat', game: 'Lava', kind: 'monthly', price_usd: 2, perks: '' },
  };
  const open = await openEarnings({
    '/earn/summary': { ...SUMMARY, test_mode: false, requests: [request] },
  });
  // Matches “test” in any case and also inside longer words, so new text on this page that
  // contains those letters makes the test fail.
  expect(await open.body.textContent()).not.toMatch(/test|No real money|costs real money/i);
  // No path for paying is listed above, so the request is refused, and the refusal has to show up
  // among the requests.
  await open.act('earnReqPay').click();
  await open.act('earnRequests').getByText('Refused.').waitFor();
});

test('a maker sees what a child would: an item, and a parent to ask', async () => {
  const item = { name: 'Hat', game: 'Lava', creator: 'mia', perks: '', price_usd: 2 };
  // Someone who cannot pay but may ask. An earlier “no” does not take the asking away, as
  // `can_ask` is still true.
  const buy: BuyRecord = {
    test_mode: true,
    owned: false,
    can_pay: false,
    can_ask: true,
    asked: 'declined',
    item: { ...item, kind: 'once', active: true },
  };
  // `item` is spread into both, so the pass on the Earnings page and the record of the test
  // purchase describe the same thing.
  const pass = { id: BUY.slice(0, 16), code: 'hat', active: true, kind: 'once', ...item };
  const open = await openEarnings({
    '/earn/summary': { ...SUMMARY, payout: { via: 'own', ready: true }, passes: [pass] },
    '/earn/test-buy': { buy: BUY },
    [`/earn/buy/${BUY}`]: buy,
    [`/earn/buy/${BUY}/ask`]: {},
    '/mp/mine': infoOf([gameOf(null), gameOf(null, { id: 'b', title: 'Off', live: false })]),
  });
  const form = open.act('earnAdd').locator('summary');
  // Three clicks open, close and open the form again, so it ends open.
  for (const _ of [1, 2, 3]) await form.click();
  await expect.poll(() => open.body.locator('option').first().textContent()).toBe('Lava Run');
  // The games for the choice are fetched at the first opening and kept. They come through
  // `social`, so they do not add to the `mpMine` count at the end.
  expect(open.callsOf('social').filter(([path]) => path === '/mp/mine')).toHaveLength(1);

  // The reply holds the id of a purchase, and the page goes on to load `/earn/buy/` with that id.
  await open.act('earnTry').click();
  await open.body.getByText('Your parent said no to this one.').waitFor();
  await open.act('earnAsk').click();
  await open.body.getByText('Asked! Your parent').waitFor();
  // Once asked, the button is locked, so the parent does not get the same question twice from
  // here.
  expect(await open.act('earnAsk').isDisabled()).toBe(true);
  await open.act('earnBack').click();
  await open.act('earnSell').waitFor();
  // My games behind it shows what was changed there.
  await open.page.keyboard.press('Escape');
  // One load at the opening, one on the way back from Earnings.
  await expect.poll(() => open.callsOf('mpMine').length).toBe(2);
});

test('a played game opens a service over the page, and closing it goes back', async () => {
  const open = await openPage({ siteUrl: 'https://vellumo.example' });
  const { page } = open;
  // Puts an object in place of `BvlSocial` that writes down what is done to it. It has to be there
  // before the first service is opened.
  await page.evaluate(() => {
    const calls: unknown[] = [];
    const screen = {
      show: (view: string) => calls.push(view),
      setVisible: (visible: boolean) => calls.push(visible),
    };
    // `push` returns the new length, which is at least 1 here, so `&&` goes on and hands back
    // `screen`.
    const BvlSocial = { mount: () => calls.push('mount') && screen };
    Object.assign(window, { calls, BvlSocial });
  });
  const ask = (id: string) =>
    page.evaluate((service) => {
      const { BvlPlayServices, calls } = window as unknown as {
        BvlPlayServices: { open(id: string, options: object): boolean };
        calls: unknown[];
      };
      return BvlPlayServices.open(service, { onClose: () => calls.push('closed') });
    }, id);
  // `splice(0)` empties the log as it reads it, so each check sees only what happened since the
  // one before.
  const calls = () =>
    page.evaluate(() => (window as unknown as { calls: unknown[] }).calls.splice(0));

  // Plain objects inherit a property of this name, so looking the service up without care would
  // find something. The answer must be false, and no panel may be made.
  expect(await ask('constructor')).toBe(false);
  expect(await page.locator('#playServices').count()).toBe(0);
  expect(await ask('music')).toBe(true);
  expect(await calls()).toEqual(['mount', true, 'music']);
  await ask('avatar');
  // Changing the service hides the first view and shows the next without a second mount. “closed”
  // is missing, since the panel was not left.
  expect(await calls()).toEqual([false, true, 'me']);
  await page.keyboard.press('Escape');
  // Now the panel is really left: the view is hidden first, then `onClose` is told.
  expect(await calls()).toEqual([false, 'closed']);
  expect(await page.locator('#playServices').isVisible()).toBe(false);
});

test('over a played game Escape closes a dialog before the panel that it lies in', async () => {
  const access = { age: 'teen', friends: true };
  // One reply serves every path, so it carries the name, the avatar and the access together.
  const social = () => ({ ok: true, status: 200, j: { username: 'mia', avatar: {}, access } });
  const { page } = await openPage({ social });
  await page.evaluate(() => {
    const { BvlPlayServices, bvl } = window as unknown as {
      BvlPlayServices: { open(id: string, options: object): boolean };
      bvl: { social: unknown };
    };
    return BvlPlayServices.open('avatar', { call: bvl.social });
  });
  const panel = page.locator('#playServices');
  await panel.getByRole('button', { name: 'Invite' }).click();
  const dialog = panel.getByRole('dialog', { name: 'Invite friends' });
  await dialog.waitFor();
  await page.keyboard.press('Escape');
  // The second Escape waits until the dialog is gone, or it might be spent on the dialog too.
  await dialog.waitFor({ state: 'detached' });
  expect(await panel.isVisible()).toBe(true);
  await page.keyboard.press('Escape');
  expect(await panel.isVisible()).toBe(false);
});
