/*
 * Plays a player at the “My games” dialog: replies are given to the page by name, buttons are
 * pressed, events are pushed, and the tests read the shown words and the calls that went out.
 * `card` and `listOf` build the replies, and `openList` opens the page, presses the button and
 * waits until the list is drawn. A reply is swapped with `answer` before the `push` that makes the
 * page load again, since the new load reads whatever is set by then. Text that comes after a reply
 * is awaited with `expect.poll` or `waitFor`, because a plain read sees just the present moment.
 */
import { expect, test } from 'vitest';
import type { ConnInfo } from '../../src/common/connection';
import type { MyGamesCard, MyGamesReply } from '../../src/common/games/my-games';
import { READY } from './page';
import { later, usePages } from './use-pages';

const openPage = usePages();

/**
 * The defaults are a saved Godot game that lies on this PC. `more` is spread last, so it can
 * replace any default, also the name that is made from the id: `card('gdt1')` is called “Game
 * gdt1”.
 */
function card(id: string, more: Partial<MyGamesCard> = {}): MyGamesCard {
  return {
    id,
    name: `Game ${id}`,
    engine: 'godot',
    from: 'pc',
    updated: Date.now(),
    saved: true,
    here: true,
    robloxAsked: false,
    remix: null,
    remixOff: false,
    remixKnown: true,
    ...more,
  };
}

function listOf(games: MyGamesCard[], more: object = {}): MyGamesReply {
  return {
    ok: true,
    signedIn: true,
    auto: true,
    note: '',
    games,
    current: null,
    engine: 'godot',
    robloxImport: false,
    ...more,
  };
}

/**
 * A connection with a Godot folder open. It is pushed as an event in one test and handed back as
 * the new state by `myGamesOpen` in another.
 */
const GODOT = { ...(READY.connState as ConnInfo), engine: 'godot', folder: '/games' } as const;

/**
 * `answers` comes after the list, so a test may replace even `myGamesList`; `more` changes fields
 * of the list reply and `host` goes to `openPage`.
 */
async function openList(games: MyGamesCard[], answers = {}, more = {}, host = {}) {
  const open = await openPage({ myGamesList: listOf(games, more), ...answers }, host);
  await open.page.click('#myGamesBtn');
  const window = open.page.getByRole('dialog', { name: 'My games' });
  // An empty list shows `.nothing` and no card, so either one counts as loaded. Without this wait
  // a test could press before the cards are there.
  await window.locator('.myCard, .nothing').first().waitFor();
  // Takes the first button whose name contains the words, so with several cards it presses the
  // topmost one.
  const press = (name: string) => window.getByRole('button', { name }).first().click();
  const message = () => window.locator('#myMsg').textContent();
  return { ...open, window, press, message };
}

test('games stand in sections, each with the buttons of its kind', async () => {
  const open = await openList(
    [
      card('web1', { engine: 'web', remixOff: true }),
      card('gdt1', { from: 'phone', remix: { username: 'tom' } }),
      card('imp1', { imported: true }),
      card('rbx1', { engine: 'roblox', saved: false }),
    ],
    {},
    { current: 'gdt1' },
  );
  // The Roblox game is last in the reply and still comes first here: sections have a fixed order.
  // The 3 counts the web game, the Godot game and the imported one.
  expect(await open.window.locator('#myList h3').allTextContents()).toEqual([
    '🟥 Roblox games (1)',
    '🎮 Godot / Web games (3)',
  ]);
  const buttons = (id: string) => open.window.locator(`[data-id=${id}] button`).allTextContents();
  const share = ['📣 Share with friends', '📰 Post to my feed', '🗑 Delete'];
  // The tail that the web and Godot cards share. A Roblox card has only `share` of it after its
  // own Save.
  const rest = ['🕘 Versions', '🔁 Remix: On', '✏️ Rename', '☁️ Save', ...share];
  expect(await buttons('rbx1')).toEqual([
    ...['🟥 Build it on Roblox', '🔨 Continue Build', '☁️ Save', ...share],
  ]);
  // `with` returns a copy, so “Remix: On” is still in `rest` for the Godot card below. A web game
  // gets neither the Roblox button nor the one for the Godot editor.
  expect(await buttons('web1')).toEqual([
    ...['▶ Play', '🔨 Continue Build', ...rest.with(1, '🔁 Remix: Off')],
  ]);
  expect(await buttons('gdt1')).toEqual([
    ...['▶ Play', '🟥 Build it on Roblox', '🔨 Continue Build', '🛠 Open in Godot editor', ...rest],
  ]);
  expect(await buttons('imp1')).not.toContain('🟥 Build it on Roblox');
  // `.cur` is the card whose id the reply names as `current`, here gdt1, the one with a remix.
  expect(await open.window.locator('.cur').innerText()).toContain('🔁 Remixed from @tom');
});

test('two changes at once load the list once, and none while the window is closed', async () => {
  const open = await openList([card('gdt1')], {}, {}, { clock: true });
  const loads = () => open.callsOf('myGamesList').length;
  // Time stands still before the pushes, so a reload that waits a moment cannot slip in between
  // them on a slow machine.
  await open.stopClock();
  await open.push('onMyGamesChanged', { id: 'gdt1' });
  await open.push('onMyGamesChanged', { id: 'gdt1', saved: true });
  await open.page.clock.runFor(1000);
  // One load at the opening and one for both pushes together make 2.
  await expect.poll(loads).toBe(2);
  await open.press('Close');
  await open.push('onMyGamesChanged', { id: 'gdt1' });
  // A whole second passes, so a load that was merely delayed would have come by the time the count
  // is read.
  await open.page.clock.runFor(1000);
  expect(loads()).toBe(2);
});

test('the next player sees their own games, also while the window is open', async () => {
  const open = await openList([card('mia1')]);
  // Set before the push, because the sign-out makes the open window load again and that load must
  // find the next player's list.
  open.answer({ myGamesList: listOf([card('tom1')], { signedIn: false }) });
  await open.push('onSignedOut');
  await open.window.locator('[data-id=tom1]').waitFor();
});

test('while one thing is done, or a Build runs, the other buttons wait', async () => {
  // This reply stays open until `give`, which keeps Play running while Delete is pressed.
  const play = later<{ ok: boolean; text: string }>();
  const open = await openList([card('gdt1')], { myGamesPlay: () => play.reply });
  await open.press('▶ Play');
  await open.press('🗑 Delete');
  // The press on Delete did reach the page, but no question may come up while Play is unanswered.
  expect(await open.page.isVisible('#askPanel')).toBe(false);
  play.give({ ok: false, text: 'Godot is not downloaded yet.' });
  await open.window.getByText('Godot is not downloaded yet.').waitFor();
  // Starts a Build from outside the dialog. Now the press is refused in words, not just ignored.
  await open.push('onRemoteJob', { type: 'start', prompt: 'a boat', project: '' });
  await open.press('🗑 Delete');
  expect(await open.message()).toBe('Please wait until the Build finishes.');
});

test('what came of a press stays to be read while the list loads anew', async () => {
  const open = await openList(
    [card('gdt1')],
    { myGamesSave: { ok: false, text: 'No internet.' } },
    { note: 'Sign in.' },
  );
  let loads = 0;
  const reload = async () => {
    // Each load carries a new name, such as “Loaded again: 1”. Waiting for it proves that the new
    // list is drawn; with an unchanged name the old card would end the wait at once.
    const name = `Loaded again: ${++loads}`;
    open.answer({ myGamesList: listOf([card('gdt1', { name })], { note: 'Sign in.' }) });
    await open.push('onMyGamesChanged', { id: 'gdt1' });
    await open.window.getByText(name).waitFor();
  };
  await open.press('☁️ Save');
  await expect.poll(open.message).toBe('No internet.');
  await reload();
  // The reloaded list brings its own note, “Sign in.”, and that must not push out the reason why
  // the save failed.
  expect(await open.message()).toBe('No internet.');
  // A refresh by hand does drop the old result, and the note of the list shows again.
  await open.press('↻ Refresh');
  await expect.poll(open.message).toBe('Sign in.');
  await open.window.locator('#mgAuto').click();
  await reload();
  // Here the result and the note stand together, the result on the first line and the note on the
  // second.
  expect(await open.message()).toMatch(/^Auto-save is .*\nSign in\.$/);
});

test('a double click on Delete does not answer its question', async () => {
  const open = await openList([card('gdt1')], { myGamesDelete: { ok: true, folder: null } });
  await open.press('🗑 Delete');
  await open.page.locator('#askPanel').getByRole('button', { name: 'Delete' }).hover();
  // Plays just the second half of a double click: the question has come up, the pointer is over
  // its Delete button, and the press says it is click number 2. Such a press must not count as a
  // yes.
  await open.page.mouse.down({ clickCount: 2 });
  await open.page.mouse.up({ clickCount: 2 });
  expect(await open.page.isVisible('#askPanel')).toBe(true);
  expect(open.callsOf('myGamesDelete')).toEqual([]);
});

test.each([
  [true, 'It is removed from your account'],
  [false, 'This PC will not show it any more.'],
])('signed in %s: Delete says what happens, and that the files stay', async (signedIn, text) => {
  const open = await openList([card('gdt1')], { myGamesDelete: { ok: true, folder: '/games' } });
  // The list reply goes on saying `signedIn: true`, so the other wording depends on this push.
  if (!signedIn) await open.push('onSignedOut');
  await open.press('🗑 Delete');
  const question = open.page.locator('#askPanel');
  await question.getByText(text).waitFor();
  // Shown before `myGamesDelete` is called, so the promise about the files does not come from its
  // reply.
  await question.getByText('The game files on this PC are kept in its folder.').waitFor();
  await question.getByRole('button', { name: 'Delete' }).click();
  await open.window.getByText('Deleted “Game gdt1” from My Games.').waitFor();
  expect(open.callsOf('myGamesDelete')).toEqual([['gdt1']]);
});

test('an earlier version comes back after a yes', async () => {
  const open = await openList([card('gdt1')], {
    myGamesVersions: {
      ok: true,
      here: true,
      versions: [
        { v: 'v2', at: 2e12, label: 'a shop', files: 3 },
        { v: 'v1', at: 1e12, label: 'a race', files: 2 },
      ],
    },
    myGamesRestore: { ok: true, at: 1e12, label: 'a race', text: 'Restored the version.' },
  });
  await open.press('🕘 Versions');
  await open.window.getByText('a shop (newest)').waitFor();
  // Counts from 0, so this is the second button, that of the older version v1.
  await open.window.getByRole('button', { name: '↩ Restore this version' }).nth(1).click();
  // Without `exact` the name would also match the “Restore this version” buttons, and Playwright
  // refuses a click that fits several elements.
  await open.page.getByRole('button', { name: 'Restore', exact: true }).click();
  await expect.poll(open.message).toBe('Restored the version.');
  expect(open.callsOf('myGamesRestore')).toEqual([['gdt1', 'v1']]);
  // The result is told twice: in the dialog, and with an arrow among the lines of the builder.
  expect(await open.lines('.st')).toContain('↩ Restored the version.');
});

test('a name is counted as a child counts, and Escape leaves only its form', async () => {
  const open = await openList([card('gdt1')], {
    myGamesRename: { ok: false, text: 'Please pick another name: others may read it.' },
  });
  await open.press('✏️ Rename');
  const field = open.window.getByLabel('Name your game');
  await field.fill('');
  // Each cat is one character to a child but two UTF-16 units. Fifteen cats fill 30 units and the
  // sixteenth would make 32, so it is not taken, while the counter says 15.
  await field.pressSequentially('🐱'.repeat(16));
  await open.window.getByText('15/30').waitFor();
  await field.press('Enter');
  await open.window.getByText('Please pick another name').waitFor();
  // A refused name stays in the field, so the player can change it and need not type it again.
  expect(await field.inputValue()).toBe('🐱'.repeat(15));
  // The first one leaves the words.
  await open.page.keyboard.press('Escape');
  await open.page.keyboard.press('Escape');
  await field.waitFor({ state: 'detached' });
  expect(await open.window.isVisible()).toBe(true);

  await open.press('✏️ Rename');
  await field.fill(' Game ');
  // A save has ended meanwhile.
  open.answer({ myGamesList: listOf([card('new1'), card('gdt1')]) });
  await open.push('onMyGamesChanged', { id: 'gdt1' });
  await open.window.getByText('Game new1').waitFor();
  // Typed on the keyboard and not into `field`, so it lands there only if focus and caret outlived
  // the redraw, in which a new card moved in front.
  await open.page.keyboard.type('gdt1 ');
  await field.press('Enter');
  await field.waitFor({ state: 'detached' });
  // The field held “ Game gdt1 ”, which is the present name once the outer spaces are cut. Enter
  // then closes the form without a call, and the refused cats remain the only one.
  expect(open.callsOf('myGamesRename')).toEqual([['gdt1', '🐱'.repeat(15)]]);
});

test('the open game stands beside the chat with its name', async () => {
  const open = await openPage({
    myGamesCurrent: { ok: true, id: 'gdt1', engine: 'godot', name: 'Lava' },
    myGamesRename: (id, name) => ({
      ok: true,
      id,
      name,
      synced: 1,
      links: 0,
      text: `Renamed to “${name}”.`,
    }),
  });
  const bar = open.page.locator('#pcGameBar');
  await bar.getByText('Lava').waitFor();
  await bar.getByRole('button').click();
  await open.page.getByLabel('Name your game').last().fill('Lava Run');
  await open.page.keyboard.press('Enter');
  await expect.poll(() => open.lines('.st')).toContain('✏️ Renamed to “Lava Run”.');
  // The form is opened again and left open while the game changes under it.
  await bar.getByRole('button').click();
  open.answer({ myGamesCurrent: { ok: true, id: 'place-1', engine: 'roblox', name: 'Shop' } });
  await open.push('onMyGamesChanged', { id: 'place-1' });
  await bar.getByText('Shop').waitFor();
  // The form belonged to Lava. If it stayed, the name typed into it could go to Shop.
  expect(await open.page.locator('#pcGameBar + .nameBox').count()).toBe(0);
  expect(await bar.getByRole('button').isVisible()).toBe(false);
  open.answer({ myGamesCurrent: { ok: false } });
  await open.push('onConnState', { ...GODOT });
  await bar.waitFor({ state: 'hidden' });
});

test('Import leads to the own games; the one that is picked opens in the builder', async () => {
  const open = await openPage({
    myGamesList: listOf([card('gdt1')]),
    myGamesOpen: { ok: true, root: '/games', name: 'Lava', state: GODOT },
    webState: { on: false },
  });
  await open.page.click('#importBtn');
  await open.page.getByRole('button', { name: 'Import from My games' }).click();
  await open.page.getByText('📥 Import: pick a game below').waitFor();
  await open.page.getByRole('button', { name: '🔨 Continue Build' }).click();
  // Polls the newest line, since the opening is answered some time after the press.
  await expect.poll(async () => (await open.lines('.st')).at(-1)).toContain('Opened “Lava”.');
  expect(await open.page.isVisible('#mgPanel')).toBe(false);
  expect(await open.page.textContent('#build')).toBe('Build');
});

test('a game for Roblox is asked for in words, and built only after a yes', async () => {
  const open = await openList([card('gdt1')], {
    myGamesRoblox: { ok: true, name: 'Lava', prompt: 'Make a Roblox version of Lava.' },
    buildEstimate: {
      normal: 0.02,
      fast: 0.01,
      quick: 0.01,
      fromHistory: false,
      ownKey: false,
      ownerFree: false,
      costRate: false,
    },
    build: { ok: true, done: true, text: 'Built.', canContinue: true },
  });
  await open.press('🟥 Build it on Roblox');
  // The amount is `normal` from the estimate, 0.02. The wish already stands in the prompt, yet no
  // build call has gone out.
  await open.page.locator('#askPanel').getByText('This Build: about $0.02').waitFor();
  expect(open.callsOf('build')).toEqual([]);
  expect(await open.page.inputValue('#prompt')).toBe('Make a Roblox version of Lava.');
  // `exact` keeps this apart from “Build it on Roblox”, which contains the same words.
  await open.page.getByRole('button', { name: 'Build it', exact: true }).click();
  await expect.poll(() => open.callsOf('build').length).toBe(1);
});
