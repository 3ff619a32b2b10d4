/*
 * Drives the Roblox import dialog of My games in a browser page whose calls into the app get their
 * answers from the test. openPanel goes through the list to the dialog and returns finders that
 * look inside it. A test then lets a held answer go or pushes progress events, and reads what the
 * dialog shows and which calls callsOf has noted. The export test leaves the dialog out and works
 * from a card of the list.
 */
import { expect, test } from 'vitest';
import type { MyGamesCard, MyGamesReply } from '../../src/common/games/my-games';
import type { ImportedGame, RobloxImportStatus } from '../../src/common/games/roblox-import';
import { later, usePages } from './use-pages';

const openPage = usePages();

/**
 * The base state: SIGNED_IN spreads it and changes only the sign-in, the user and the games.
 */
const SIGNED_OUT: RobloxImportStatus = {
  ok: true,
  setUp: true,
  signedIn: false,
  user: null,
  games: [],
  running: false,
  keepsSignIn: true,
};
/**
 * The place id is the universe id with a 1 behind it, so game '2' has root place '21'.
 */
const game = (universeId: string, name: string, visibility = 'PUBLIC') => ({
  universeId,
  name,
  visibility,
  rootPlaceId: `${universeId}1`,
});
const SIGNED_IN: RobloxImportStatus = {
  ...SIGNED_OUT,
  signedIn: true,
  user: { name: 'mia_builds', displayName: 'Mia' },
  games: [game('1', 'Castle'), game('2', 'Race', 'PRIVATE'), game('3', 'Shop')],
};
const LIST: MyGamesReply = {
  ok: true,
  signedIn: true,
  auto: true,
  note: '',
  games: [],
  current: null,
  engine: 'godot',
  robloxImport: true,
};

/**
 * The answers are spread last, so a test can replace the list or the status too. The button and
 * the dialog share one name, which is why the returned finders search in the dialog and not in the
 * whole page.
 */
async function openPanel(status: RobloxImportStatus, answers = {}) {
  const open = await openPage({ myGamesList: LIST, rbxImportStatus: status, ...answers });
  await open.page.click('#myGamesBtn');
  await open.page.getByRole('button', { name: 'Import from Roblox' }).click();
  const panel = open.page.getByRole('dialog', { name: 'Import from Roblox' });
  const button = (name: string | RegExp) => panel.getByRole('button', { name });
  const message = () => panel.locator('#rbxMsg').textContent();
  return { ...open, panel, button, message };
}

test('signs in, imports what is ticked, and tells of each game', async () => {
  const signIn = later<RobloxImportStatus>();
  const open = await openPanel(SIGNED_OUT, {
    rbxImportSignIn: () => signIn.reply,
    rbxImportRun: { ok: true, started: 2 },
  });
  await open.button('Sign in with Roblox').click();
  expect(await open.button('Waiting for Roblox').isDisabled()).toBe(true);
  signIn.give(SIGNED_IN);
  await open.panel.getByText('Signed in to Roblox as Mia (@mia_builds)').waitFor();
  expect(await open.message()).toBe('Pick the games to import.');
  expect(await open.button(/^📥/).textContent()).toBe('📥 Import 3 games');
  await open.panel.getByRole('checkbox', { name: 'Shop' }).uncheck();
  await open.button('📥 Import 2 games').click();
  // One entry for each call, in it the list of arguments, in that the ids: one call, one argument,
  // and Shop's '3' left out.
  expect(open.callsOf('rbxImportRun')).toEqual([[['1', '2']]]);
  expect(await open.button('Importing…').isDisabled()).toBe(true);
  expect(await open.button('Sign out of Roblox').isDisabled()).toBe(true);

  const row = (name: string) => open.panel.locator('.rbxRow', { hasText: name });
  const castle = { game: '1', name: 'Castle' };
  await open.push('onRbxImportProgress', { ...castle, step: 'owner-check', done: 50, of: 200 });
  expect(await row('Castle').textContent()).toContain('which pieces are yours (50 of 200)');
  const bar = row('Castle').getByRole('progressbar');
  // An attribute is text, so the expected number is made text as well. 50 of 200 adds 0.225 here,
  // a little under the plain quarter, which puts the bar at about 0.653.
  expect(await bar.getAttribute('value')).toBe(String((5 + 0.225) / 8));
  const found = { assets: 3, placeholders: 2, failed: 0 };
  await open.push('onRbxImportProgress', { ...castle, step: 'done', ...found });
  expect(await row('Castle').textContent()).toContain(
    'Done! 3 of your assets copied, 2 pieces by other creators shown as stand-ins.',
  );
  const race = { game: '2', name: 'Race' };
  await open.push('onRbxImportProgress', { ...race, step: 'refused', reason: 'not yours' });

  const refusal = 'That game belongs to another account, so it was not imported.';
  const results: ImportedGame[] = [
    {
      ...found,
      universeId: '1',
      name: 'Castle',
      ok: true,
      id: 'x',
      dir: '/x',
      again: false,
      text: '',
    },
    {
      ...found,
      universeId: '2',
      name: 'Race',
      ok: false,
      id: null,
      dir: null,
      again: false,
      text: refusal,
    },
  ];
  await open.push('onRbxImportDone', { results, stopped: false });
  expect(await open.message()).toBe('Imported “Castle”. It is in My games: press ▶ Play on it.');
  // The second report names Castle alone, now with again set, which changes the message. The row
  // of Race must keep its refusal from the first report.
  await open.push('onRbxImportDone', {
    results: [{ ...results[0]!, again: true }],
    stopped: false,
  });
  expect(await open.message()).toMatch(/with your own changes, is under 🕘 Versions\.$/);
  expect(await row('Race').textContent()).toContain(refusal);
  expect(await row('Race').getAttribute('class')).toContain('bad');
  // Asked once to open the list and at least once more by now, so that the new game can show up.
  expect(open.callsOf('myGamesList').length).toBeGreaterThan(1);
});

test('closing it gives up a sign-in that still waits', async () => {
  const signIn = later<{ ok: false; text: string }>();
  const open = await openPanel(SIGNED_OUT, {
    rbxImportSignIn: () => signIn.reply,
    rbxImportCancelSignIn: { ok: true },
  });
  await open.button('Sign in with Roblox').click();
  await open.page.keyboard.press('Escape');
  expect(await open.panel.isVisible()).toBe(false);
  expect(open.callsOf('rbxImportCancelSignIn')).toHaveLength(1);
  // The cancelled sign-in answers only now, with the dialog closed. Opened anew, the dialog must
  // not hang in its waiting state.
  signIn.give({ ok: false, text: 'Roblox sign-in was cancelled.' });
  await open.page.getByRole('button', { name: 'Import from Roblox' }).click();
  await expect.poll(() => open.button('Sign in with Roblox').isEnabled()).toBe(true);
});

test('after a restart it asks for the games by itself', async () => {
  const open = await openPanel({ ...SIGNED_IN, games: [] }, { rbxImportGames: SIGNED_IN });
  await open.panel.getByText('Castle').waitFor();
  // Games that come this way start unticked, unlike those after a sign-in in the dialog. The
  // button has the same words for none and for one, so only its being enabled tells the two apart.
  expect(await open.button('📥 Import selected game').isDisabled()).toBe(true);
  await open.panel.getByText('Race').click();
  expect(await open.button('📥 Import selected game').isEnabled()).toBe(true);
});

test('an imported game is exported from its card', async () => {
  const card: MyGamesCard = {
    id: 'imp1',
    name: 'Castle',
    engine: 'godot',
    from: 'pc',
    updated: Date.now(),
    saved: false,
    here: true,
    robloxAsked: false,
    imported: true,
    remix: null,
    remixOff: false,
    remixKnown: false,
  };
  const text = 'Exported to /x (the .rbxl opens in Roblox Studio).';
  // Taken from the front, one for each press: first cancelled, then exported. A third press would
  // find the list empty.
  const replies = [{ ok: false, cancelled: true } as const, { ok: true, text } as const];
  const open = await openPage({
    myGamesList: { ...LIST, games: [card] } as MyGamesReply,
    rbxImportExport: () => replies.shift()!,
  });
  await open.page.click('#myGamesBtn');
  const press = () => open.page.getByRole('button', { name: 'Export: Castle' }).click();
  await press();
  // A cancelled export is no error and leaves the line empty.
  expect(await open.page.locator('#myMsg').textContent()).toBe('');
  await press();
  await open.page.getByText(text).waitFor();
  expect(open.callsOf('rbxImportExport')).toEqual([['imp1'], ['imp1']]);
});
