/*
 * Checks what the builder offers for the game that is open: undoing a Build, fixing mistakes, the
 * game memory, and a web page that is imported. The tests set replies, act with mouse and
 * keyboard, and compare the lines in the chat and the recorded calls. What costs or destroys
 * something goes through a question first, so these tests try both the no, given with Escape, and
 * the yes, and then count the calls. Pushed connection events change the open game midway, to see
 * that a panel or button does not keep the state of another one.
 */
import { expect, test } from 'vitest';
import type { FixCheckReply } from '../../src/common/build';
import type { ConnInfo } from '../../src/common/connection';
import type { MemoryReply } from '../../src/common/games/game-memory';
import { READY } from './page';
import { later, usePages } from './use-pages';

const openPage = usePages();

/**
 * Two Builds of a Roblox game can be undone, “Add a door” being the latest. It serves as the reply
 * to `undoInfo` and as the state that comes back with a fix.
 */
const STEPS = { ok: true, engine: 'roblox', count: 2, label: 'Add a door', max: 5 } as const;

test('Undo says what it undoes, and only a yes does it', async () => {
  const open = await openPage({
    undoInfo: STEPS,
    undoLast: { ok: true, text: 'Undone.', undo: { count: 0, label: '', max: 5 } },
  });
  const undo = open.page.locator('#undoBtn');
  await expect.poll(() => undo.textContent()).toBe('↶ Undo last Build (2)');
  await undo.click();
  await open.page.getByText('Undo the last Build ("Add a door")?').waitFor();
  // This is the no. The question has to come again at the next click.
  await open.page.keyboard.press('Escape');
  await undo.click();
  // The Undo button of the page contains the same word, so only an exact name finds the one in the
  // question.
  await open.page.getByRole('button', { name: 'Undo', exact: true }).click();
  // The reply to `undoLast` carries count 0, while `undoInfo` would still say 2. The button must
  // follow the newer one: no number, and locked.
  await expect.poll(() => undo.textContent()).toBe('↶ Undo last Build');
  expect(open.callsOf('undoLast')).toHaveLength(1);
  expect(await undo.isEnabled()).toBe(false);
  expect(await open.lines('.st')).toContain('Undone.');
});

test('Undo belongs to the game that is open now', async () => {
  const open = await openPage({ undoInfo: STEPS });
  const undo = open.page.locator('#undoBtn');
  await expect.poll(() => undo.textContent()).toBe('↶ Undo last Build (2)');
  const conn = { ...(READY.connState as ConnInfo), engine: 'godot' as const };
  // Both folders use the same engine, so a change of folder alone must make the page ask again.
  // The reply is set before the push, since the push starts that request.
  open.answer({ undoInfo: { ...STEPS, engine: 'godot', count: 0 } });
  await open.push('onConnState', { ...conn, folder: '/games/Game-1' });
  await expect.poll(() => undo.isEnabled()).toBe(false);
  open.answer({ undoInfo: { ...STEPS, engine: 'godot', count: 1 } });
  await open.push('onConnState', { ...conn, folder: '/games/Game-2' });
  await expect.poll(() => undo.textContent()).toBe('↶ Undo last Build (1)');
});

test('Fix my game asks before it uses anything', async () => {
  const check = { ok: true, ran: true, clean: false, costNote: 'Checking is free.' };
  const open = await openPage({
    fixCheck: { ...check, count: 1, text: 'Found 1 mistake:\n• a' },
    fixRun: { ok: true, fixed: true, text: 'Fixed the mistake ✅', undo: STEPS },
  });
  await open.page.click('#fixBtn');
  await open.page.getByText('Fix it now?').waitFor();
  await open.page.keyboard.press('Escape');
  // A no is answered in words, so the player knows that the check itself did not use anything.
  await expect
    .poll(async () => (await open.lines()).at(-1))
    .toBe('OK, nothing was changed and nothing was used.');
  expect(open.callsOf('fixRun')).toEqual([]);

  // Two mistakes now, so the question says “them”, and here Enter is taken as the yes.
  open.answer({ fixCheck: { ...check, count: 2, text: 'Found 2 mistakes:\n• a\n• b' } });
  await open.page.click('#fixBtn');
  await open.page.getByText('Fix them now?').waitFor();
  await open.page.keyboard.press('Enter');
  await expect.poll(() => open.lines('.bot')).toEqual(['Fixed the mistake ✅']);
  // The number comes from the `undo` in the reply to the fix, which this test sets to `STEPS`.
  expect(await open.page.textContent('#undoBtn')).toBe('↶ Undo last Build (2)');
});

test('who types while the game is checked does not pay for a fix by accident', async () => {
  const open = await openPage();
  // Two moments of typing: words that were in the prompt before the question came, and words that
  // are typed after it has opened.
  for (const [before, after] of [
    ['add a door', ''],
    ['', 'add a door'],
  ] as const) {
    // A new reply for each round, held back until the prompt has the focus.
    const check = later<FixCheckReply>();
    open.answer({ fixCheck: () => check.reply });
    await open.page.click('#fixBtn');
    // Even an empty `fill` puts the focus in the prompt, which is where the player is when the
    // question appears.
    await open.page.fill('#prompt', before);
    check.give({ ok: true, ran: true, clean: false, count: 1, text: 'Found 1', costNote: '' });
    await open.page.locator('#askPanel').waitFor();
    await open.page.keyboard.type(after);
    await open.page.keyboard.press('Space');
    // Space and Enter would press a yes button that had taken the focus. The question must still
    // be open after both.
    await open.page.keyboard.press('Enter');
    expect(await open.page.isVisible('#askPanel')).toBe(true);
    // Clears the question away, so the next round starts without one.
    await open.page.keyboard.press('Escape');
  }
  expect(open.callsOf('fixRun')).toEqual([]);
});

const FIELDS = {
  summary: 'A lava obby',
  style: 'neon',
  decisions: '',
  objects: '',
  scripts: '',
  recipes: 'lava_floor',
  history: 'Build: a → b',
};
const MEMORY: MemoryReply = {
  ok: true,
  key: 'place-1',
  name: 'Lava',
  engine: 'roblox',
  where: 'Saved on this computer for this place.',
  view: { ...FIELDS, name: 'Lava', engine: 'roblox', chars: 90, updated: 1, empty: false },
};

test('the memory panel saves only what was changed, for the game that it shows', async () => {
  const open = await openPage({
    memoryGet: MEMORY,
    // Throws for any other key, so a save for the wrong game cannot pass unseen. The reply differs
    // from what was sent: the summary is tidied, and a line has been added to the style, as if a
    // Build had learned it meanwhile.
    memorySave: ({ key }) => {
      if (key !== 'place-1') throw new Error(`Another game: ${key}`);
      const view = { ...MEMORY.view, summary: 'A race', style: 'neon\nlearned by a Build' };
      return { ...MEMORY, view, text: 'Game memory saved.' };
    },
    memoryClear: { ok: false, text: 'Another game is open now. Open Game memory again.' },
  });
  await open.page.click('#memBtn');
  const panel = open.page.getByRole('dialog', { name: 'Game memory: Lava' });
  await panel.getByLabel('What this game is').fill('A  race');
  await panel.getByRole('button', { name: 'Save' }).click();
  await panel.getByText('Game memory saved.').waitFor();
  // Only the key and the changed field go out, exactly as typed, with both spaces. Sending the old
  // style along would overwrite what a Build has added.
  expect(open.callsOf('memorySave')).toEqual([[{ key: 'place-1', summary: 'A  race' }]]);
  expect(await panel.getByLabel('What this game is').inputValue()).toBe('A race');
  // The player did not touch this field, yet it takes the text from the reply as well.
  expect(await panel.getByLabel('Style choices').inputValue()).toBe('neon\nlearned by a Build');

  await panel.getByRole('button', { name: 'Clear memory' }).click();
  // Escape belongs to the question on top. It must leave the panel behind it open.
  await open.page.keyboard.press('Escape');
  expect(await panel.isVisible()).toBe(true);
  await panel.getByRole('button', { name: 'Clear memory' }).click();
  await open.page.keyboard.press('Enter');
  await panel.getByText('Another game is open now.').waitFor();
  // Cleared by the key of the game that the panel shows, and only once, although the button was
  // pressed twice.
  expect(open.callsOf('memoryClear')).toEqual([['place-1']]);
});

test('without an open game there is no memory panel', async () => {
  const open = await openPage({ memoryGet: { ok: false, text: 'Open a project folder first.' } });
  await open.page.click('#memBtn');
  // The reason for the refusal is shown among the chat lines, as there is no panel to hold it.
  await expect.poll(() => open.lines('.err')).toEqual(['Open a project folder first.']);
  expect(await open.page.isVisible('#memPanel')).toBe(false);
});

test('a web page becomes the open game until it is closed', async () => {
  const state = { on: true, name: 'Stars', root: '/games/Game-1' } as const;
  const open = await openPage({
    undoInfo: STEPS,
    webState: { on: false },
    // Gives back the name that it was called with, so the bar and the chat line show what the page
    // made of the file name.
    webImport: (_html, name) => ({ ok: true, name, root: state.root, removed: ['an x'], state }),
    webPlay: { ok: true, text: '▶ Playing “Stars” in its own window.' },
    webClose: { ok: true },
  });
  await open.page.click('#importBtn');
  const panel = open.page.getByRole('dialog', { name: 'Import a game' });
  await panel.getByRole('button', { name: 'Paste HTML' }).click();
  const make = panel.getByRole('button', { name: 'Make it my game' });
  await make.click();
  await panel.getByText('Paste the HTML page first.').waitFor();
  // The content is one ASCII sign repeated, so the size in bytes is also the number of characters.
  const file = (size: number, name: string) => ({
    name,
    mimeType: 'text/html',
    buffer: Buffer.alloc(size, '<'),
  });
  // One byte over the limit. The file of 200,000 bytes further down is just let in, which fixes
  // the border from both sides.
  await panel.locator('[type=file]').setInputFiles(file(200_001, 'big.html'));
  await panel.getByText('That file is too big (the limit is 200 KB).').waitFor();
  // In Latin-1 the ö and ß are single bytes that are not valid UTF-8, so reading the file as UTF-8
  // alone would spoil them.
  const old = { ...file(0, 'index.html'), buffer: Buffer.from('<p>Größe', 'latin1') };
  await panel.locator('[type=file]').setInputFiles(old);
  const pasted = panel.getByLabel('Paste the whole HTML page');
  await expect.poll(() => pasted.inputValue()).toBe('<p>Größe');
  await panel.locator('[type=file]').setInputFiles(file(200_000, 'Stars.HTM'));
  await panel.getByText('Loaded Stars.HTM.').waitFor();
  await make.click();

  const bar = open.page.locator('#webBar');
  await bar.getByText('Stars').waitFor();
  // The ending is cut from the name also in capitals: “Stars.HTM” becomes “Stars”.
  expect(open.callsOf('webImport')).toEqual([['<'.repeat(200_000), 'Stars']]);
  expect((await open.lines('.st')).at(-1)).toBe(
    '🌐 “Stars” is now your web game (in My games). For safety I removed: an x. Press ▶ Play to try it, or type what to change and press Build.',
  );
  expect(await open.page.isEnabled('#cont')).toBe(true);
  // `undoInfo` still reports two steps, but they belong to the other game. Undo is locked while
  // the web game is open, and its title points to Versions.
  expect(await open.page.isEnabled('#undoBtn')).toBe(false);
  expect(await open.page.getAttribute('#undoBtn', 'title')).toContain('press 🕘 Versions');

  await bar.getByText('▶ Play').click();
  await expect.poll(async () => (await open.lines('.st')).at(-1)).toContain('Playing “Stars”');
  await bar.getByText('Close').click();
  await bar.waitFor({ state: 'hidden' });
  expect(await open.page.isEnabled('#cont')).toBe(false);
  // Closing the web game brings back the earlier state: Undo can be used again, and Continue is
  // off.
  expect(await open.page.isEnabled('#undoBtn')).toBe(true);
});

test('a web page that is dropped on the builder is imported', async () => {
  const state = { on: true, name: 'Stars', root: '/games/Game-1' } as const;
  const refusal = 'This is not the whole game: it also needs script.js.';
  const open = await openPage({ webImport: { ok: false, text: refusal } });
  // Playing a drop of a file from the desktop means building the event by hand. It bubbles, so a
  // listener further up than the target hears it too.
  const drop = (where: string, name: string) =>
    open.page.evaluate(
      ([selector, file]) => {
        const dataTransfer = new DataTransfer();
        dataTransfer.items.add(new File(['<canvas>'], file));
        const drop = new DragEvent('drop', { bubbles: true, cancelable: true, dataTransfer });
        document.querySelector(selector)!.dispatchEvent(drop);
      },
      [where, name] as const,
    );
  await drop('#prompt', 'Frog.html');
  const panel = open.page.getByRole('dialog', { name: 'Import a game' });
  await panel.getByText(refusal).waitFor();
  // The refused page is not lost: the dialog opens with its text filled in.
  expect(await panel.getByLabel('Paste the whole HTML page').inputValue()).toBe('<canvas>');
  await open.page.keyboard.press('Escape');

  const missing = 'hero.png and jump.mp3';
  open.answer({
    webImport: { ok: true, name: 'Stars', root: state.root, removed: [], missing, state },
  });
  await drop('#lines', 'index (1).htm');
  await open.page.locator('#webBar').getByText('Stars').waitFor();
  expect(await panel.isVisible()).toBe(false);
  // “Frog.html” gives a name, but “index (1).htm” says nothing about the game, so an empty name is
  // sent.
  expect(open.callsOf('webImport')).toEqual([
    ['<canvas>', 'Frog'],
    ['<canvas>', ''],
  ]);
  // The import has worked, and still the files that are missing are told as an error line.
  expect(await open.lines('.err')).toEqual([expect.stringContaining(missing)]);
});
