/*
 * Tests the shelf of templates: what it lists, when a press on a template asks first, and what is
 * left on the page after the run. Each test opens a page with set answers, some of which
 * open.answer changes midway, and plays the app by pushing events such as onConnState and
 * onTemplateProgress. Whether a question comes depends on the state so far: signed in or not, a
 * fresh project or an older game, a local starter or an AI build.
 */
import { expect, test } from 'vitest';
import type { TemplateInfo, TemplateResult } from '../../src/common/templates';
import { READY } from './page';
import { later, type OpenPage, usePages } from './use-pages';

const openPage = usePages();
let open: OpenPage;

/**
 * Not a local starter, so it needs the AI; its two stage titles give the '2 AI stages' on the
 * card.
 */
const TYCOON: TemplateInfo = {
  id: 'tycoon',
  engine: 'roblox',
  label: 'Tycoon',
  emoji: '🏭',
  description: 'Build a cash factory',
  localStarter: false,
  stageTitles: ['Plots', 'Cash'],
};
const BASEPLATE: TemplateInfo = {
  id: 'godot-baseplate',
  engine: 'godot',
  label: '3D Baseplate',
  emoji: '🟩',
  description: 'A 3D world',
  localStarter: true,
  stageTitles: [],
};
const GODOT = { ...READY.connState, engine: 'godot', folder: 'C:\\Games\\Game-1' } as never;

test('a template is built after a question, and its stages are told in the chat', async () => {
  // The run stays open until run.give, so the stage events can arrive while it is under way.
  const run = later<TemplateResult>();
  open = await openPage({
    listTemplates: [TYCOON],
    newChat: true,
    runTemplate: () => run.reply,
  });
  const { page } = open;
  expect(await page.textContent('#tplHead .lbl')).toBe('▸ Templates (1)');
  await page.click('#tplHead');
  const card = page.locator('.tpl');
  expect(await card.textContent()).toBe('🏭TycoonBuild a cash factory - 2 AI stages');
  await card.click();
  expect(await page.textContent('#askPanel')).toContain(
    'This will build "Tycoon" into your open place. Use a blank Baseplate.',
  );
  expect(open.callsOf('runTemplate')).toEqual([]);
  await page.click('#askPanel button:text-is("OK")');
  await expect.poll(() => open.callsOf('runTemplate')).toEqual([['tycoon', { openEditor: false }]]);

  await page.fill('#prompt', 'my next change');
  const [index, total] = [1, 2];
  const text = 'Stage 1 of 2: Plots';
  const prompt = 'Build 4 plots.\n- Each is green.';
  await open.push('onTemplateProgress', {
    type: 'stage',
    index,
    total,
    title: 'Plots',
    prompt,
    text,
  });
  // The text of a continue event goes to the progress line, while the chat gets a plain
  // 'Continuing...'. Of the stage's prompt only the first line is expected among the chat lines.
  await open.push('onTemplateProgress', { type: 'continue', index, total, text: `${text} (…)` });
  expect(await page.textContent('#progress')).toBe('Stage 1 of 2: Plots (…)');
  expect(await open.lines()).toEqual([
    '🏭 Tycoon - building automatically. Press Stop to cancel.',
    text,
    'Build 4 plots.',
    'Continuing...',
  ]);

  // ok together with stopped is neither an error nor a finish: the text comes as a bot line,
  // nothing of the class finish shows, and canContinue leaves the button usable.
  run.give({ ok: true, done: false, stopped: true, text: 'Template stopped.', canContinue: true });
  await expect.poll(() => open.lines('.bot')).toEqual(['Template stopped.']);
  expect(await open.lines('.finish')).toEqual([]);
  expect(await page.isVisible('#progress')).toBe(false);
  expect(await page.isEnabled('#cont')).toBe(true);
  expect(await page.inputValue('#prompt')).toBe('my next change');
});

test('a template that needs the AI waits for the sign-in', async () => {
  open = await openPage({ listTemplates: [TYCOON] });
  const { page } = open;
  await open.push('onSignedOut');
  await page.click('#tplHead');
  await page.click('.tpl');
  expect(await page.isVisible('#signPanel')).toBe(true);
  // The sign-in comes in place of the question, not on top of it.
  expect(await page.isVisible('#askPanel')).toBe(false);
});

test('another engine brings its own templates, and a free starter closes the shelf', async () => {
  const root = 'C:\\Games\\Game-2';
  const text = `3D Baseplate is ready in ${root}.`;
  open = await openPage({
    listTemplates: [TYCOON],
    newChat: true,
    runTemplate: { ok: true, localStarter: true, done: false, text, root },
    starterInfo: {
      engine: 'godot',
      empty: false,
      games: 2,
      first: 'sg-obby',
      cards: [
        {
          id: 'sg-obby',
          label: 'Obby',
          emoji: '🏃',
          blurb: 'Jump!',
          thumb: 'starters/sg-obby.jpg',
        },
      ],
    },
  });
  const { page } = open;
  // The new list has to be in place before the event, because the event makes the page ask for the
  // templates again.
  open.answer({ listTemplates: [BASEPLATE, { ...BASEPLATE, id: 'godot-empty' }] });
  await open.push('onConnState', GODOT);
  await expect.poll(() => page.textContent('#tplHead .lbl')).toBe('▸ Templates (2)');
  await page.click('#tplHead');
  // No question is answered here: a local starter runs at once from the shelf.
  await page.click('.tpl >> nth=0');
  await expect.poll(() => open.lines('.bot')).toEqual([text]);
  expect(await page.isVisible('#templates')).toBe(false);

  // One that fails takes nothing away that the player could go on with.
  await page.click('#tplHead');
  await page.click('#sgOpen');
  await page.locator('#sgPanel').waitFor();
  open.answer({ runTemplate: { ok: false, text: 'The disk is full.' } });
  // The same template by another way: this button asks, and the chosen answer sets openEditor to
  // true.
  const baseplate = async () => {
    await page.click('#godotBaseplate');
    await page.click('#askPanel button:text-is("New baseplate + editor")');
  };
  await baseplate();
  await expect.poll(() => open.lines('.err')).toEqual(['The disk is full.']);
  expect(open.callsOf('runTemplate').at(-1)).toEqual(['godot-baseplate', { openEditor: true }]);
  expect(await page.isVisible('#sgPanel')).toBe(true);
  expect(await page.isVisible('#templates')).toBe(true);

  open.answer({ runTemplate: { ok: true, localStarter: true, done: false, text, root } });
  await baseplate();
  await expect.poll(() => open.lines('.bot')).toEqual([text]);
  expect(await page.isVisible('#sgPanel')).toBe(false);
  expect(await page.isVisible('#templates')).toBe(false);
});

test('after New project the shelf is open, and its first template asks nothing', async () => {
  open = await openPage({
    listTemplates: [TYCOON],
    newGame: { ok: true, text: 'A blank place.', undo: { count: 0, label: '', max: 5 } } as never,
    newChat: true,
    runTemplate: { ok: true, done: true, text: 'Tycoon is built!', canContinue: true },
  });
  const { page } = open;
  await page.click('#newGame');
  await page.click('#askPanel button:text-is("Check new place")');
  // The place is still blank, so the first press runs without a question. The second press would
  // build over the first result and therefore asks.
  await page.click('.tpl');
  await expect.poll(() => open.lines('.bot')).toEqual(['Tycoon is built!']);
  expect(await open.lines('.finish')).toHaveLength(1);
  await page.click('.tpl');
  expect(await page.textContent('#askPanel')).toContain('Start now?');
});

test('each new project has its templates, and an older game is not built over unasked', async () => {
  open = await openPage({
    connState: GODOT,
    listTemplates: [{ ...TYCOON, engine: 'godot' }],
    newChat: true,
    // Game-1 is the folder of the start, so the count goes up before it is used: the projects are
    // Game-2 and Game-3. games is declared further down, which works because this runs only after
    // a press on New project.
    newGame: () => ({
      ok: true,
      text: 'New.',
      undo: { count: 0, label: '', max: 5 },
      state: { ...(GODOT as object), folder: `C:\\Games\\Game-${++games}` } as never,
    }),
  });
  let games = 1;
  const { page } = open;
  const newProject = async () => {
    await page.click('#newGame');
    await page.click('#askPanel button:text-is("Create separate project")');
    await page.locator('.tpl').waitFor();
  };
  await newProject();
  // The shelf is closed by hand, so that the wait inside the next newProject proves it opens
  // again.
  await page.click('#tplHead');
  await page.locator('.tpl').waitFor({ state: 'hidden' });
  await newProject();

  // Opened from My games.
  await open.push('onConnState', GODOT);
  // Game-1 was not made by New project on this page, so the question is back.
  await page.click('.tpl');
  expect(await page.textContent('#askPanel')).toContain('Start now?');
  await page.click('#askPanel button:text-is("Cancel")');
  // The words ask for a new game while an older one is open, so the question about a separate
  // folder must come before any build call.
  await page.fill('#prompt', 'make a new racing game');
  await page.click('#build');
  expect(await page.textContent('#askPanel')).toContain('Create a separate project folder?');
  expect(open.callsOf('build')).toEqual([]);
});
