/*
 * Drives the chat and Build controls of the page with scripted replies, and checks what a person
 * then finds in the lines, the prompt box and the buttons. A test first puts its page into the
 * shared variable open, on which the small helpers work. Replies come at once or are held back
 * with later, so that typing and pushed events can fall in between. Two rules return in many
 * tests: a refused wish goes back into the box, and the page does not overwrite what was typed or
 * take the focus while someone writes.
 */
import { expect, test } from 'vitest';
import type { BuildResult } from '../../src/common/build';
import type { ConnInfo } from '../../src/common/connection';
import { makePng } from '../helpers/png';
import { READY } from './page';
import { later, type OpenPage, usePages } from './use-pages';

const openPage = usePages();
/**
 * Set anew by each test and read by the helpers below, so the tests must run one after another,
 * and a helper called before openPage would work on an earlier page.
 */
let open: OpenPage;

/**
 * Because canContinue is true, a test that gets this reply expects Continue to be enabled
 * afterwards.
 */
const BUILT: BuildResult = { ok: true, done: true, text: 'The door is there.', canContinue: true };

async function inBuildMode(text: string): Promise<void> {
  await open.page.click('#modeBuild');
  await open.page.fill('#prompt', text);
}

const prompt = () => open.page.inputValue('#prompt');

test('an answer with markup shows its characters and makes no element', async () => {
  // Put in as HTML, this text would make an image and run its handler. As plain text it is shown
  // letter by letter, and the count of images stays 0.
  const text = '<img src=x onerror=alert(1)>';
  open = await openPage({ chat: { ok: true, text } });
  await open.page.fill('#prompt', 'Hi');
  await open.page.press('#prompt', 'Enter');
  await expect.poll(() => open.lines('.bot')).toEqual([text]);
  expect(await open.page.locator('#lines img').count()).toBe(0);
});

test('Enter never builds; the button does, and the page ends idle', async () => {
  // The Build stays open until give is called, which leaves time for progress, a status and more
  // typing.
  const build = later<BuildResult>();
  open = await openPage({ build: () => build.reply });
  await inBuildMode('add a door');
  await open.page.press('#prompt', 'Enter');
  expect(await open.page.textContent('#modeHint')).toBe(
    'Press the Build button to build (Shift+Enter for a new line).',
  );
  expect(await prompt()).toBe('add a door');
  expect(open.callsOf('build')).toEqual([]);

  await open.page.click('#build');
  await open.push('onProgress', { step: 2, maxSteps: 15, phase: 'thinking' });
  await open.push('onStatus', 'Writing Door.lua');
  // The line joins two events: the numbers come from onProgress, and the text from the onStatus
  // that followed it.
  expect(await open.page.textContent('#progLine')).toBe(
    '🔨 Step 2 of 15 · 0:00 · Writing Door.lua',
  );
  // Typed while the Build runs, so its end must neither clear nor replace it.
  await open.page.fill('#prompt', 'and a key');
  build.give(BUILT);

  await expect.poll(() => open.lines('.bot')).toEqual([BUILT.text]);
  expect(await open.lines('.finish')).toHaveLength(1);
  expect(await prompt()).toBe('and a key');
  expect(await open.page.isEnabled('#cont')).toBe(true);
  expect(await open.page.isEnabled('#stop')).toBe(false);
  expect(await open.page.isVisible('#progLine')).toBe(false);
  expect(open.callsOf('build')).toEqual([['add a door', { fast: false }]]);

  // Progress that arrives after the end must not make the page look busy again.
  await open.push('onProgress', { step: 3, maxSteps: 15, phase: 'thinking' });
  expect(await open.page.isVisible('#progLine')).toBe(false);
});

test.each(['before', 'after'])(
  'a Build whose end is pushed %s its reply is told once',
  async (when) => {
    // The end of a Build reaches the page as the reply and as an event. Whichever comes first
    // tells of it, and the other must add nothing.
    const build = later<BuildResult>();
    open = await openPage({ build: () => build.reply });
    await inBuildMode('add a door');
    await open.page.click('#build');
    const end = { kind: 'build', label: 'add a door', fast: false } as const;
    if (when === 'before') await open.push('onBuildFinished', end);
    build.give(BUILT);
    await expect.poll(() => open.lines('.finish')).toHaveLength(1);
    // The wait above makes sure that the reply has been dealt with, so here the event really comes
    // second.
    if (when === 'after') await open.push('onBuildFinished', end);
    expect(await open.page.textContent('#toast')).toContain('✅ Build finished: add a door.');
    expect(await open.lines('.bot')).toEqual([BUILT.text]);
    expect(await open.lines('.finish')).toHaveLength(1);
    expect(await open.page.isEnabled('#stop')).toBe(false);
  },
);

test('why a Build paused stays to be read, also above the line of a monthly plan', async () => {
  const build = later<BuildResult>();
  open = await openPage({ build: () => build.reply });
  await inBuildMode('add a door');
  await open.page.click('#build');
  const text = 'Paused after 15 steps. Press Continue Build to keep going.';
  // The status has the same words as the reply given below. They have to stay readable when the
  // reply comes, even with the line about the plan pushed in between.
  await open.push('onStatus', text);
  const plan = { name: 'Plus', left_usd: 2, monthly_credits_usd: 5 };
  await open.push('onPlanInfo', { ...plan, resets_at: '2026-02-01' });
  build.give({ ok: true, done: false, text, canContinue: true });
  // Hidden lines are left out, because the test is about what can still be read. The reason has to
  // stand just above the line about the credits.
  const seen = () => open.page.locator('#lines .line:visible').allTextContents();
  await expect
    .poll(async () => (await seen()).slice(-2))
    .toEqual([text, expect.stringContaining('Monthly Credits left')]);
});

test('a question beside a running Build leaves the Build alone', async () => {
  // This Build never ends, so if Stop is disabled later, the chat answer has wrongly been taken
  // for the end of the Build.
  open = await openPage({
    build: () => new Promise(() => {}),
    chat: { ok: true, side: true, text: 'Blue is nice.' },
  });
  await inBuildMode('add a door');
  await open.page.click('#build');
  await open.page.click('#modeChat');
  await open.page.fill('#prompt', 'Which colour?');
  await open.page.press('#prompt', 'Enter');
  await expect.poll(() => open.lines('.bot')).toEqual(['Blue is nice.']);
  expect(await open.page.isEnabled('#stop')).toBe(true);
});

test('the prompt that an answer suggests is one press away, and never takes what was typed', async () => {
  open = await openPage({ chat: { ok: true, text: 'Sure!\nBuild prompt: Make a lava obby' } });
  await open.page.fill('#prompt', 'Any ideas?');
  await open.page.press('#prompt', 'Enter');
  const offer = open.page.getByRole('button', { name: '🔨 Build this' });
  // The box was emptied by sending the question, so the suggestion fills it alone. The press also
  // changes to Build mode, which the label of the button shows.
  await offer.click();
  expect(await prompt()).toBe('Make a lava obby');
  expect(await open.page.textContent('#build')).toBe('Build');
  // Now the box has text, and a second press adds the suggestion below it. Neither press may start
  // a Build by itself.
  await open.page.fill('#prompt', 'and a door');
  await offer.click();
  expect(await prompt()).toBe('and a door\nMake a lava obby');
  expect(open.callsOf('build')).toEqual([]);
});

test('a text that sounds like a new game is built in the open one after a No', async () => {
  open = await openPage({ build: BUILT });
  // The words "make a new" are enough for the page to ask whether a new project is meant, though
  // this wish is for the open game.
  await inBuildMode('make a new boss for my game');
  await open.page.click('#build');
  await open.page.click('#askPanel >> text=Cancel');
  expect(await prompt()).toBe('make a new boss for my game');
  // The No is remembered for this text. If the page asked again, this press would open the panel
  // and no Build would be called.
  await open.page.click('#build');
  await expect.poll(() => open.callsOf('build')).toHaveLength(1);
});

test('the idea for a new project waits in the box, and is built there', async () => {
  const refused: BuildResult = { ok: false, text: 'The AI is busy. Please try again.' };
  let builds = 0;
  open = await openPage({
    // The first call is refused and later ones succeed, since builds++ compares the old count and
    // then raises it.
    build: () => (builds++ === 0 ? refused : BUILT),
    newGame: { ok: true, text: 'Using the blank place.', welcome: 'What are we building today?' },
  });
  await inBuildMode('make a new racing game');
  await open.page.click('#build');
  // Enter says yes to a new project. The idea must then wait in the box, for the welcome alone
  // does not build it.
  await open.page.press('#askPanel', 'Enter');
  await expect.poll(() => open.lines('.bot')).toEqual(['What are we building today?']);
  expect(await prompt()).toBe('make a new racing game');
  await open.page.click('#build');
  await expect.poll(() => open.lines('.err')).toEqual([refused.text]);
  // One more press has to be enough after the refusal: a second question about a new project would
  // hold back the second call.
  await open.page.click('#build');
  await expect.poll(() => open.callsOf('build')).toHaveLength(2);
});

// Two refusals with different codes have to end alike: the reason is the last line, the text is
// back, and Continue still works.
test.each<[string, BuildResult, string]>([
  [
    'New project waits for a blank place',
    {
      ok: false,
      code: 'studio_not_ready',
      reason: 'new-project',
      text: 'Finish New project first.',
    },
    'Finish New project first.',
  ],
  [
    'signed out',
    { ok: false, code: 'signed_out', text: 'Please sign in again.' },
    'Please sign in again.',
  ],
])('a refused Build gives the text back and keeps Continue: %s', async (_case, refusal, told) => {
  // A Build has to succeed first, because that is what makes Continue available.
  open = await openPage({ build: BUILT });
  await inBuildMode('add a door');
  await open.page.click('#build');
  await expect.poll(() => open.lines('.finish')).toHaveLength(1);

  open.answer({ build: refusal });
  await open.page.fill('#prompt', 'add a key');
  await open.page.click('#build');
  await expect.poll(async () => (await open.lines()).at(-1)).toBe(told);
  expect(await prompt()).toBe('add a key');
  // The refusal says nothing about canContinue. It did not touch the earlier Build, so the button
  // keeps its state.
  expect(await open.page.isEnabled('#cont')).toBe(true);
});

test('a Build that finds Studio asleep waits for it, and runs once it is ready', async () => {
  const asleep: BuildResult = {
    ok: false,
    code: 'studio_not_ready',
    reason: 'no-studio',
    text: 'Open Studio.',
  };
  open = await openPage();
  await inBuildMode('add a door');
  const awake = READY.connState as ConnInfo;
  // Changed after the page has opened, so the page starts out connected and finds Studio asleep
  // when Build is pressed.
  open.answer({ build: asleep, connState: { ...awake, state: 'waiting' }, studioRunning: false });
  await open.page.click('#build');
  // Cancel gives up the waiting but not the wish, which stays in the box for a later press.
  await open.page.getByRole('dialog').getByText('Cancel').click();
  await expect
    .poll(async () => (await open.lines()).at(-1))
    .toBe('Your Build is waiting. When Roblox Studio is ready, press Build.');
  expect(await prompt()).toBe('add a door');

  // Two replies for one press: the first call finds Studio asleep, and the page, seeing it awake,
  // calls again by itself.
  const replies = [asleep, BUILT];
  open.answer({ build: () => replies.shift()!, connState: awake });
  await open.page.click('#build');
  await expect.poll(() => open.lines('.bot')).toEqual([BUILT.text]);
  expect(await open.lines('.st')).toContain('Roblox Studio is ready. Building now…');
  // An empty list shows that both calls were made.
  expect(replies).toEqual([]);
});

test('a refused wish comes back marked, and the next one takes its place', async () => {
  open = await openPage({ build: { ok: false, text: 'I do not know how to do that.' } });
  await inBuildMode('make me a girl');
  await open.page.click('#build');
  await expect.poll(prompt).toBe('make me a girl');
  // The keys go to whatever has the focus. They replace the old wish without any deleting, because
  // it came back selected.
  await open.page.keyboard.type('i want a pool');
  expect(await prompt()).toBe('i want a pool');
});

test('a wish that broke off half-way leaves the box empty, for Continue Build', async () => {
  // Unlike a refusal, this result has ok false but halfBuilt true: part of the wish is already
  // there. Giving the text back would invite building that part twice, so the box stays empty and
  // Continue is highlighted.
  open = await openPage({
    build: { ...BUILT, ok: false, done: false, halfBuilt: true, text: 'Oh!' },
  });
  await inBuildMode('3 more trees');
  await open.page.click('#build');
  await expect.poll(() => open.lines()).toContain('Continue Build goes on where it broke off.');
  expect(await prompt()).toBe('');
  expect(await open.page.getAttribute('#cont', 'class')).toContain('gold');
});

test.each<[string, BuildResult]>([
  ['is refused', { ok: false, text: 'I do not know how to do that.' } as BuildResult],
  ['has become their first game', { ...BUILT, celebrate: true }],
])('who writes to a friend while a wish %s writes on', async (_what, result) => {
  // Held back so that the answer arrives in the middle of a sentence typed elsewhere.
  const answer = later<BuildResult>();
  open = await openPage({ build: () => answer.reply });
  const { page } = open;
  await inBuildMode('make me a girl');
  await page.click('#build');
  // A text area added by the test takes the place of a message to a friend. It has the focus, as
  // it would while someone writes.
  await page.evaluate(() => {
    const message = document.createElement('textarea');
    message.id = 'message';
    document.getElementById('page')?.append(message);
    message.focus();
  });
  await page.keyboard.type('See you ');
  answer.give(result);
  await page.getByText(result.text).waitFor();
  // Typed after the answer, this lands in the message only if the page left the focus alone. A
  // refused wish that took it would swallow these words.
  await page.keyboard.type('at the ');
  // Only the good result celebrates. That panel comes over the page, and after Escape the focus
  // has to be back in the message for the last word.
  if (result.ok) {
    await page.getByText('officially a Game Developer').waitFor();
    await page.keyboard.press('Escape');
  }
  await page.keyboard.type('lake');
  expect(await page.inputValue('#message')).toBe('See you at the lake');
  // Both rules hold together: the refused wish is back in its box, though the focus never went
  // there.
  expect(await prompt()).toBe(result.ok ? '' : 'make me a girl');
});

test('of two questions the second waits, and Escape answers only the first', async () => {
  open = await openPage({ newGame: { ok: false, text: 'Not now.' } });
  // Both clicks happen inside one call to the page, so the second question is asked before the
  // first can be answered.
  await open.page.evaluate(() => {
    document.getElementById('newGame')!.click();
    document.getElementById('newGame')!.click();
  });
  await open.page.locator('#askPanel').waitFor();
  // If Escape closed both questions, the next wait would find no panel and the test would fail.
  await open.page.keyboard.press('Escape');
  await open.page.locator('#askPanel').waitFor();
  await open.page.keyboard.press('Enter');
  // One error means that newGame was called once: the first question was answered with no and the
  // second with yes.
  await expect.poll(() => open.lines('.err')).toEqual(['Not now.']);
  // When the last question is gone, the focus has to return to the prompt box.
  await expect.poll(() => open.page.locator('#prompt:focus').count()).toBe(1);
});

test('the idea of a birthday game waits in the box where there is no Roblox Studio', async () => {
  const access = { age: 'teen', friends: true, messages: true, pokes: true, groups: true };
  const friend = { username: 'tom', display_name: 'Tom', avatar: {}, month: 1, day: 2, in_days: 0 };
  const answers: Record<string, object> = {
    '/social/me': { username: 'mia', display_name: 'Mia', avatar: {}, access },
    '/social/poll': { unread: 0, requests: 0, now: 1, access },
    '/social/feed': { posts: [], more: false },
    '/social/birthdays': { today: [friend] },
  };
  // Answers by the path without its query. A path that is not in the table gets status 404 and an
  // empty object, since spreading undefined adds no fields.
  const social = (path: string) => {
    const j = answers[path.split('?')[0]!];
    return { ok: !!j, status: j ? 200 : 404, j: { ...j } };
  };
  // With this refusal no project is opened, so the idea has to be kept in the box for later, with
  // Build mode already chosen.
  const newGame = { ok: false as const, text: 'Open Roblox Studio first.' };
  open = await openPage({ social, newGame }, { social: true });
  const { page } = open;
  await page.getByRole('button', { name: '🎂 Make a birthday game' }).click();
  await page.locator('#askPanel .gold').click();
  await expect.poll(() => open.lines('.err')).toEqual(['Open Roblox Studio first.']);
  expect(await page.inputValue('#prompt')).toContain('A happy birthday game for Tom');
  expect(await page.getAttribute('#modeBuild', 'aria-selected')).toBe('true');
});

test('news that was hidden stays hidden while its percentage grows', async () => {
  open = await openPage();
  // Two calls differ in the percentage alone, so the page has to know the second as the same news.
  const news = (percent: number) =>
    open.push('onAppConfig', {
      config: {
        latestVersion: '1.2.0',
        minVersion: '1.0.0',
        updateUrl: '',
        rateLimit: { perMinute: 20 },
        recommendedAI: '',
        messages: [],
      },
      source: 'server',
      autoUpdate: { state: 'downloading', version: '1.2.0', percent },
      version: '1.0.0',
      status: {
        current: '1.0.0',
        latest: '1.2.0',
        min: '1.0.0',
        update: true,
        belowMin: false,
        updateUrl: '',
      },
    });
  await news(40);
  await open.page.click('#banners [aria-label=Hide]');
  await news(60);
  // Hiding has to hold for the update itself. If it were tied to the text with its number, the
  // banner would return at 60.
  expect(await open.page.locator('.banner').count()).toBe(0);
});

test('the first start welcomes, and nothing but its buttons closes it', async () => {
  open = await openPage({ firstRun: { show: true, installed: false, version: '1.0.0' } });
  const welcome = open.page.getByRole('dialog', { name: 'Welcome to Vellumo!' });
  await welcome.waitFor();
  // Escape must do nothing here: the next step still looks for its button inside the welcome.
  await open.page.keyboard.press('Escape');
  await welcome.getByText('Look around first').click();
  await welcome.waitFor({ state: 'hidden' });
  expect(open.callsOf('firstRunDone')).toHaveLength(1);
});

test('a Build from the phone counts as running, and Chat goes on beside it', async () => {
  open = await openPage({ chat: { ok: true, side: true, text: 'Soon.' } });
  // This page did not start the job, yet it has to enable Stop and treat a chat message as a
  // question beside a Build.
  await open.push('onRemoteJob', { type: 'start', prompt: 'add a door', project: 'Castle' });
  await open.page.fill('#prompt', 'Ready?');
  await open.page.press('#prompt', 'Enter');
  await expect.poll(() => open.lines('.bot')).toEqual(['Soon.']);
  expect(await open.page.isEnabled('#stop')).toBe(true);

  // The undo that comes with the end is what enables the Undo button checked below.
  const undo = { count: 1, label: 'add a door', max: 5 };
  const end = { type: 'finish', ok: true, done: true, text: 'The door is there.', undo } as const;
  await open.push('onRemoteJob', end);
  await open.push('onRemoteJob', { type: 'sent' });
  // Lines about the connection are left out, and slice(1) drops the first of the rest. What
  // remains must stand in the order in which it happened, with the chat inside the Build.
  expect((await open.lines()).filter((line) => !line.startsWith('Connected')).slice(1)).toEqual([
    '📱 From your phone (Castle): add a door',
    'Ready?',
    'Soon.',
    'The door is there.',
    '📱 The result was sent to your phone.',
  ]);
  expect(await open.page.isEnabled('#stop')).toBe(false);
  expect(await open.page.isEnabled('#undoBtn')).toBe(true);
});

test('a model from Blender is shown from both sides, as far as there are pictures', async () => {
  open = await openPage({});
  // The buffer has 240 × 240 × 3 = 172,800 bytes, three for each pixel. They all have the value
  // 140, which makes an even grey.
  const picture = `data:image/png;base64,${makePng(240, 240, Buffer.alloc(240 * 240 * 3, 140)).toString('base64')}`;
  const told = { geometry: {}, quality: 'Draft' };
  await open.push('onKitPreview', { ...told, front: picture, back: picture });
  // Neither null nor a web address may lead to an image, but the card still appears, with its text
  // alone.
  await open.push('onKitPreview', { ...told, front: null, back: 'https://example.com/back.png' });
  const cards = open.page.locator('#lines .card');
  await expect.poll(() => cards.count()).toBe(2);
  expect(await cards.first().locator('figcaption').allTextContents()).toEqual(['Front', 'Back']);
  expect(await cards.last().locator('img').count()).toBe(0);
  expect(await cards.last().textContent()).toContain('has not been verified');
});

test('the page builds as well in a host that tells it less', async () => {
  // Events that a host may not offer. The page must start without them, and the end of a Build
  // must not depend on them either.
  const lacks = [
    'onPlanInfo',
    'onProgress',
    'onBuildShots',
    'onKitPreview',
    'onRemoteJob',
    'onGameService',
  ] as const;
  open = await openPage({ build: BUILT }, { lacks: [...lacks] });
  await inBuildMode('add a door');
  await open.page.click('#build');
  // None of the missing events can announce the end, so this line has to come from the reply
  // alone.
  await expect.poll(() => open.lines('.finish')).toHaveLength(1);
});
