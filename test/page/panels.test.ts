/*
 * Drives the built page through its account, wallet, settings, engine and prop panels, with a
 * bridge that the test answers. Each test puts its page into the shared `open`, which the helpers
 * below read when they are called, so none of them works before `openPage`. A test pushes events
 * as the main process does, changes later replies with `answer`, and reads the requests back with
 * `callsOf`. Results that need a reply are polled; a plain `expect` stands where the state must
 * hold at once.
 */
import { expect, test } from 'vitest';
import type { ConnInfo } from '../../src/common/connection';
import type { GodotStatus } from '../../src/common/godot-status';
import type { PropReply } from '../../src/common/props';
import type { PublicSettings } from '../../src/common/settings';
import type { Plan, WalletInfo } from '../../src/common/wallet';
import { READY } from './page';
import { later, type OpenPage, usePages } from './use-pages';

const openPage = usePages();
let open: OpenPage;

/**
 * `Answers` allows a reply or a function that makes it. The casts pick the reply, so that tests
 * can spread it and change a field or two.
 */
const SETTINGS = READY.getSettings as PublicSettings;
const STUDIO = READY.connState as ConnInfo;
const PLAN: Plan = {
  id: 'mid',
  name: 'Maker',
  left_usd: 8,
  monthly_credits_usd: 11,
  resets_label: 'Jan 20',
};
const WALLET: WalletInfo = {
  ok: true,
  signedIn: true,
  username: 'mia',
  balance: 4.2,
  ownerFree: false,
  costRate: false,
  outOfCredits: false,
  subscription: null,
  packs: [{ id: 'p5', label: '$5 pack' }],
  testMode: true,
  plans: [
    { id: 'basic', name: 'Basic', price_usd: 5, credit_usd: 5, bonus_pct: 0, perks: [] },
    { id: 'mid', name: 'Maker', price_usd: 10, credit_usd: 11, bonus_pct: 10, perks: [] },
  ],
  plan: null,
  monthlyLeft: 0,
  nextResetLabel: '',
  ultra: null,
  badge: null,
  gameDev: false,
  gameDevSince: null,
  savedTemplatesLimit: null,
};

/**
 * Playwright otherwise takes every name that contains the words, and a click fails when two
 * buttons match. `within` narrows the search to one part of the page.
 */
const button = (name: string, within = 'body') =>
  open.page.locator(within).getByRole('button', { name, exact: true });
const field = (name: string) => open.page.getByPlaceholder(name, { exact: true });
/**
 * Does not wait for the element: a hidden wallet gives an empty list at once, which is how a test
 * sees that nobody is signed in.
 */
const pill = () => open.page.locator('#wallet:visible').allTextContents();

/**
 * Returns after the key press, not after the reply, so callers poll for what follows. In the form
 * for a new account Enter in this field sends nothing.
 */
async function signIn(name: string, password: string): Promise<void> {
  await field('Username').fill(name);
  await field('Password').fill(password);
  await field('Password').press('Enter');
}

test('a Build without an account waits for the sign-in, and runs once', async () => {
  open = await openPage({
    signIn: { ok: false, message: 'Wrong username or password.' },
    build: { ok: true, done: true, text: 'Built.', canContinue: true },
  });
  // `READY` describes a player who is signed in; this event turns the page into that of a guest.
  await open.push('onSignedOut');
  await open.page.click('#modeBuild');
  await open.page.fill('#prompt', 'add a door');
  await open.page.click('#build');
  await signIn(' mia ', ' wrong ');
  await expect.poll(() => open.page.textContent('#signMsg')).toBe('Wrong username or password.');
  // The name loses the spaces around it, but the password is sent as typed, since a space can
  // belong to it.
  expect(open.callsOf('signIn')).toEqual([['mia', ' wrong ']]);
  expect(await field('Password').inputValue()).toBe('');
  expect(open.callsOf('build')).toEqual([]);

  open.answer({
    signIn: { ok: true, username: 'mia', balance: 5, starterUsd: 5, settings: SETTINGS },
  });
  // Build is not pressed again. The page has kept the request and sends it by itself after the
  // sign-in, exactly once.
  await signIn('mia', 'right');
  await expect.poll(() => open.callsOf('build')).toHaveLength(1);
  expect(await open.page.isVisible('#signPanel')).toBe(false);
  expect(await open.lines()).toContain('🎁 Welcome! You have $5.00 free to try your first build.');
});

test('a new account is checked before the server is asked', async () => {
  open = await openPage({ createAccount: { ok: false, message: 'That name is taken.' } });
  await open.push('onSignedOut');
  await button('Sign in').click();
  await button('New here? Create a free account').click();
  await signIn('mia-1', 'password');
  expect(await open.page.textContent('#signMsg')).toBe('');
  // Five characters are long enough, but the hyphen in `mia-1` is not allowed. The name is checked
  // before the box, which is not ticked yet either.
  await button('Create account').click();
  expect(await open.page.textContent('#signMsg')).toBe(
    'Pick a username of 3 to 20 letters, numbers or _.',
  );
  await field('Username').fill('mia_1');
  await field('Type the password again').fill('password');
  await field('Type the password again').press('Enter');
  expect(await open.page.textContent('#signMsg')).toBe(
    'Please tick the box to agree to the privacy policy.',
  );
  expect(open.callsOf('createAccount')).toEqual([]);

  await field('Password').fill('password');
  await field('Type the password again').fill('password');
  // Space ticks the box and Enter on it sends the form. The tick arrives as the last argument of
  // `createAccount`.
  await open.page.locator('#signAgree').press('Space');
  await open.page.locator('#signAgree').press('Enter');
  await expect.poll(() => open.page.textContent('#signMsg')).toBe('That name is taken.');
  expect(open.callsOf('createAccount')).toEqual([['mia_1', 'password', 'password', true]]);
});

test('nothing of one account shows beside the next: plan, badge, talk or half-typed words', async () => {
  open = await openPage({
    wallet: { ...WALLET, plan: PLAN, gameDev: true },
    chat: { ok: true, text: 'Hi Mia!' },
    newChat: true,
  });
  await expect
    .poll(pill)
    .toEqual(['👤 mia 🎮 Game Developer · Maker: $8.00 left · Credits: $4.20']);
  await open.page.fill('#prompt', 'Hi');
  await open.page.press('#prompt', 'Enter');
  await expect.poll(() => open.lines('.bot')).toEqual(['Hi Mia!']);
  await open.page.fill('#prompt', 'a secret');
  // Setting `value` works whether the panel is open or not, while `fill` would wait for a visible
  // field.
  await open.page.locator('#listPanel textarea').evaluate((box: HTMLTextAreaElement) => {
    box.value = 'a list';
  });
  await open.push('onSignedOut');
  // Not polled: the page's listeners have been called by the time `push` is done, and the old name
  // may not stay even for a moment.
  expect(await pill()).toEqual([]);
  open.answer({
    signIn: {
      ok: true,
      username: 'leo',
      balance: 1,
      starterUsd: 0,
      settings: { ...SETTINGS, username: 'leo' },
    },
    wallet: { ok: false, signedIn: true },
  });
  await button('Sign in').click();
  await signIn('leo', 'secret');
  // The wallet request fails for Leo, so the $1.00 can only come from the sign-in reply. A plan or
  // badge here would be left over from Mia.
  await expect.poll(pill).toEqual(['👤 leo · Credits: $1.00']);
  expect(await open.lines()).toEqual(['Signed in as leo. Credits: $1.00']);
  for (const box of ['#prompt', '#listPanel textarea'])
    expect(await open.page.inputValue(box)).toBe('');
  // The main process has to forget the talk as well, not just the page. Signing out and in again
  // asks for that once, not twice.
  expect(open.callsOf('newChat')).toHaveLength(1);
});

test('new credits show when the player comes back from the payment page', async () => {
  open = await openPage({ wallet: WALLET, upgrade: { ok: true } });
  await button('Settings').click();
  await button('$5 pack').click();
  await expect.poll(() => open.callsOf('upgrade')).toEqual([['p5', undefined]]);
  // The reply to `upgrade` holds no balance. The page has to ask for the wallet again when its
  // window gets the focus, and finds 9.2 instead of 4.2.
  open.answer({ wallet: { ...WALLET, balance: 9.2 } });
  await open.push('onWindowFocus');
  await expect.poll(pill).toEqual(['👤 mia · Credits: $9.20']);
});

test('a plan ends only after a second press, which says what happens', async () => {
  open = await openPage({
    wallet: { ...WALLET, plan: PLAN },
    changePlan: { ok: true, message: 'Done.' },
  });
  await button('Settings').click();
  await button('Cancel plan').click();
  // The first press only changes the button into one that tells the consequences, with the date
  // from `resets_label`. The request leaves with the second.
  expect(open.callsOf('changePlan')).toEqual([]);
  await button(
    'Yes, cancel: keep this month’s credits until Jan 20, then stop. No more charges.',
  ).click();
  await expect.poll(() => open.callsOf('changePlan')).toEqual([[undefined, true]]);
});

test('Save keeps the dialog and its words when it is refused, and sends no key of others', async () => {
  open = await openPage({ saveSettings: { ok: false, message: 'The disk is full.' } });
  await button('Settings').click();
  await open.page.fill('#maxSteps', '80');
  await button('Save', '#settings').click();
  await expect.poll(() => open.page.textContent('#setMsg')).toBe('The disk is full.');
  expect(await open.page.inputValue('#maxSteps')).toBe('80');
  // `toEqual` fails on any further field that has a value, so a setting that this player cannot
  // see may not slip in. The steps travel as the typed text, not as a number.
  expect(open.callsOf('saveSettings')).toEqual([
    [
      {
        maxSteps: '80',
        godotScreenshots: true,
        autoCheck: true,
        buildShots: true,
        phoneRemote: false,
      },
    ],
  ]);
  // It is no news any more once the next choice has worked.
  await button('Use downloaded Godot').click();
  await expect.poll(() => open.page.textContent('#setMsg')).toBe('');
});

test('after a change to another folder there is nothing to continue', async () => {
  // Both folders are called `Game-1` and differ only in their path, so a page that compared just
  // the names would miss the change.
  const godot = (folder: string): ConnInfo => ({ ...STUDIO, engine: 'godot', folder });
  open = await openPage({
    connState: godot('/games/Game-1'),
    chat: { ok: true, text: 'Hi!', canContinue: true },
    chooseFolder: async () => {
      // The main process tells of the new connection before it answers.
      await open.push('onConnState', godot('/other/Game-1'));
      // The page knows the new folder by the time this arrives. If it compared folders only now,
      // it would find no change and leave Continue enabled.
      return { ok: true, state: godot('/other/Game-1'), settings: SETTINGS };
    },
  });
  await open.page.fill('#prompt', 'hello');
  await open.page.press('#prompt', 'Enter');
  await expect.poll(() => open.page.isEnabled('#cont')).toBe(true);
  await button('Settings').click();
  await button('Change folder…').click();
  await expect.poll(() => open.page.isEnabled('#cont')).toBe(false);
});

test('what an event says of the new engine is newer than the answer to the switch', async () => {
  const studio = (state: ConnInfo['state']) => ({ ...STUDIO, state, message: '' });
  open = await openPage({
    connState: { ...STUDIO, engine: 'godot', folder: '/games/Game-1' },
    // The reply is older than the last event: it still says `connecting` after `not-found` was
    // told. A page that took over each reply would go back to a state that has passed.
    setEngine: async () => {
      await open.push('onConnState', studio('connecting'));
      await open.push('onConnState', studio('not-found'));
      return { ok: true, state: studio('connecting') };
    },
  });
  await open.page.click('#engRoblox');
  await button('Use Mobile Builder instead').waitFor();
  await expect.poll(() => open.lines('.st')).toContain('Switched to Roblox Studio.');
  // Only means something after the line "Switched to Roblox Studio." has shown, because the reply
  // with the old state has been handled by then.
  expect(await open.page.textContent('#statusText')).not.toContain('Connecting');
});

test('a refused engine switch leaves the engine as it was', async () => {
  open = await openPage({
    setEngine: { ok: false, text: 'Please wait until the build finishes.', state: STUDIO },
  });
  await open.page.click('#engGodot');
  await expect.poll(() => open.lines('.err')).toEqual(['Please wait until the build finishes.']);
  // The refusal is on the page by now, so the reply has been handled, and the pressed button must
  // still be the old one.
  expect(await open.page.getAttribute('#engRoblox', 'aria-pressed')).toBe('true');
  expect(await open.page.textContent('#statusText')).toBe('Connected to Studio');
});

test('a cancelled Godot download hides its card, until Play needs the program', async () => {
  const godot: GodotStatus = {
    installed: false,
    custom: false,
    exe: null,
    message: null,
    version: '4.7.2-stable',
    supported: true,
    downloadBytes: 86e6,
    consentText: 'Download Godot 4 (free, about 86 MB)?',
    downloading: false,
    progress: null,
    licenseUrl: '',
    screenshots: false,
    playing: false,
  };
  open = await openPage({
    connState: { ...STUDIO, engine: 'godot', folder: '/games/Game-1' },
    godotStatus: godot,
    godotDownload: { ok: false, code: 'cancelled', text: 'Cancelled.', status: godot },
    godotPlay: { ok: false, text: 'Godot is not downloaded yet.', notInstalled: true },
  });
  const card = open.page.locator('#godotCard');
  await button('Download Godot', '#godotCard').click();
  await card.waitFor({ state: 'hidden' });
  // The cancelled download has hidden the card. Play brings it back, as its reply says
  // `notInstalled`.
  await button('▶ Play').click();
  await card.waitFor();
});

test('a download that was begun before the page was loaded anew ends on it, too', async () => {
  const progress = { phase: 'done', received: 86e6, total: 86e6, percent: 100 } as const;
  const godot = { installed: false, downloading: true, progress } as GodotStatus;
  open = await openPage({
    connState: { ...STUDIO, engine: 'godot', folder: '/games/Game-1' },
    godotStatus: godot,
  });
  const card = open.page.locator('#godotCard');
  await card.waitFor();
  // The last news comes while it is still being put in its place.
  await open.push('onGodotProgress', progress);
  // No event comes after this. The page has to ask for `godotStatus` again by itself, or the card
  // would stay although the program is in place.
  open.answer({ godotStatus: { ...godot, installed: true, downloading: false } });
  await card.waitFor({ state: 'hidden' });
});

test('a prop is added by one press, one at a time, and only in Roblox', async () => {
  const tree = {
    id: 'tree',
    label: 'Tree',
    cat: 'Nature',
    svg: '<svg xmlns="http://www.w3.org/2000/svg"><circle r="9"/></svg>',
  };
  const adding = later<PropReply>();
  open = await openPage({
    listProps: [tree, { ...tree, id: 'car', label: 'Car' }],
    // Stays open until `adding.give`, which leaves time to see that the other prop is disabled
    // meanwhile.
    insertProp: () => adding.reply,
  });
  const prop = (label: string) => open.page.getByRole('button', { name: label, exact: true });
  await expect.poll(() => open.page.locator('#propsHead span').textContent()).toBe('▸ Props (2)');
  expect(await prop('Tree').isVisible()).toBe(false);
  await open.page.locator('#propsHead').click();
  // One circle for each of the two props shows that the SVG text of the reply became real
  // elements.
  expect(await open.page.locator('.prop svg circle').count()).toBe(2);
  await prop('Tree').click();
  expect(await prop('Car').isDisabled()).toBe(true);
  adding.give({ ok: true, text: 'Added a Tree in front of your camera!' });
  await expect.poll(() => open.lines()).toContain('Added a Tree in front of your camera!');
  expect(open.callsOf('insertProp')).toEqual([['tree']]);
  expect(await open.lines('.st')).toContain('Adding a Tree...');

  // The list was open until now. The change of engine alone has to close it and say why.
  await open.push('onConnState', { ...STUDIO, engine: 'godot' });
  expect(await open.page.locator('#propsMsg').textContent()).toBe('Roblox only for now.');
  expect(await prop('Tree').isVisible()).toBe(false);
});
