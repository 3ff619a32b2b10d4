/*
 * Tests the button Fix my game from check to run, with a scripted AI and a Studio place from the
 * test helpers. beforeEach builds everything anew around shared variables that the services read
 * through closures, so a test can change web, now or ready midway and the next call sees it. The
 * AI's answers are pushed to ai.script before the run that uses them. Each run needs a check
 * before it that found mistakes, because a run uses up what was found.
 */
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { scriptedAi } from '../../../../test/helpers/scripted-ai';
import { openStudio, type PlaceConn } from '../../../../test/studio/place-conn';
import { BuildSession } from '../../ai';
import { createWebGame, RobloxUndo, webConn } from '../../engines';
import { BuildState } from '../build-state';
import { BuildUndo, OpenGame } from '../game-context';
import { StudioTools } from '../studio-tools';
import { FixMyGame } from './fix-my-game';

let folder: string;
let ai: Awaited<ReturnType<typeof scriptedAi>>;
let studio: PlaceConn;
let session: BuildSession;
let web: { root: string; name: string; session: BuildSession } | null;
let now: number;
let ready: boolean;
let state: BuildState;
let game: OpenGame;
let fix: FixMyGame;
/**
 * Labels from both saveVersion and keep land in this one list, so their order can be tested too.
 */
let kept: string[];

type Call = [name: string, args: Record<string, unknown>];

beforeEach(async () => {
  folder = newFolder();
  ai = await scriptedAi();
  studio = await openStudio();
  session = new BuildSession('roblox');
  web = null;
  now = 0;
  ready = true;
  kept = [];
  game = new OpenGame({
    engines: {
      engine: 'roblox',
      activeConn: () => studio,
      readySandbox: () => null,
    },
    session,
    webGame: () => web,
    userData: folder,
    log: () => {},
  });
  state = new BuildState(() => game.conversation());
  const undo = new BuildUndo({
    game,
    roblox: new RobloxUndo(() => studio),
    note: () => () => {},
    saveVersion: async (label) => kept.push(label),
    status: () => {},
    log: () => {},
  });
  fix = new FixMyGame({
    game,
    undo,
    state,
    gate: { check: async () => (ready ? { ok: true } : { ok: false, reason: 'playing' }) },
    isImporting: () => false,
    newJob: () => {
      const tools = new StudioTools();
      return {
        runId: 'p1',
        studio: tools,
        // Any amount above 0 makes the reply say that the fix was not charged.
        refund: async () => 0.01,
        fixOptions: async (prompt) => ({
          prompt,
          conn: web ? game.gameConn() : tools.around(studio),
          session: game.conversation(),
          apiKey: 'key',
          baseUrl: ai.url,
        }),
        failed: (error) => ({ ok: false, text: (error as Error).message }),
      };
    },
    // The release function that run passes along is left out here; run lets go of the hold itself
    // in its finally.
    keep: async (label) => {
      kept.push(label);
    },
    status: () => {},
    now: () => now,
  });
});
afterEach(() => ai.close());

const AGAIN = { ok: false, text: 'Press Fix my game again to check first.' };

const MEND: Call = ['execute_luau', { code: 'Instance.new("Part", workspace).Name = "Door"' }];
const STOP_PLAY: Call = ['start_stop_play', { is_start: false }];

// The AI mends the door but starts no playtest. Such a mistake shows only in play, so the outcome
// is "unplayed": 1 is still left, and the AI's reply is added below the text.
test('only mistakes that were looked for again count as fixed', async () => {
  await breakGame();
  await fix.check();
  ai.script.push({ calls: [MEND] }, { text: 'The door is back.' });
  expect(await fix.run()).toMatchObject({
    fixed: false,
    left: 1,
    text: 'Tried a fix. Press Play in Studio once, then Fix my game looks again.\nThe door is back.',
  });

  await breakScript('local door = = 1');
  // The door's error is missing here: "unplayed" empties the list of what is left, so the new
  // baseline takes that line in and only the broken script is news.
  expect(await fix.check()).toMatchObject({
    text: "Found 1 mistake:\n• ServerScriptService.Main:1: Expected identifier when parsing expression, got '='",
  });
  const failed: Call = ['execute_luau', { code: 'error("no door is here")' }];
  // First the AI calls no tool at all, which counts as "left" without another check; then its one
  // call fails, and the check finds the mistake again. Both runs are refunded.
  for (const tried of [[], [{ calls: [failed] }]]) {
    ai.script.push(...tried, { text: 'All is well!', extra: { bvl: { charged_usd: 0.01 } } });
    expect(await fix.run()).toMatchObject({
      fixed: false,
      left: 1,
      text: expect.stringMatching(
        /^Some mistakes are still there.*\nAll is well!\nThis fix was not charged/,
      ),
    });
    // The run has used up the found mistakes, so the next round needs a new check.
    await fix.check();
  }
  const code = 'game.ServerScriptService.Main.Source = "local door = 1"';
  ai.script.push({ calls: [['execute_luau', { code }]] }, { text: 'Mended.' });
  expect(await fix.run()).toMatchObject({ fixed: true, left: 0, text: 'Fixed the mistake ✅' });
  // The last run made two requests, one answered with the tool call and one with "Mended.". The
  // one before the last therefore ends with the prompt of the fix.
  const asked = ai.requests
    .at(-2)!
    .body.messages.findLast(({ role }: { role: string }) => role === 'user');
  expect(asked!.content).toContain("got '=' Its line: local door = = 1\n");
});

test('the button finds what a Build has left wrong, and no older mistakes', async () => {
  await breakGame();
  // The text is a heading and one bullet, so the split gives the heading first and the mistake
  // second.
  const [, mistake] = (await fix.check()).text.split('• ');
  const build = new StudioTools();
  build.played = true;
  build.left = [mistake!];
  await fix.refreshCheckBaseline(build);
  expect(await fix.check()).toMatchObject({ count: 1 });
  build.left = [];
  await fix.refreshCheckBaseline(build);
  expect(await fix.check()).toMatchObject({ clean: true });
  // Nobody has looked at what went wrong in its last playtest, as after a template.
  build.playedFrom = [];
  await fix.refreshCheckBaseline(build);
  expect(await fix.check()).toMatchObject({ count: 1 });
  // Without a playtest playedFrom is ignored: the whole Output goes into the baseline, and the
  // count is 0.
  build.played = false;
  await fix.refreshCheckBaseline(build);
  expect(await fix.check()).toMatchObject({ count: 0 });
});

/**
 * The source is pasted into a quoted Luau string, so it must hold no double quotes, backslashes or
 * line breaks.
 */
async function breakScript(source: string) {
  await studio.place.run(`
    local script = Instance.new("Script")
    script.Name, script.Source = "Main", "${source}"
    script.Parent = game.ServerScriptService`);
}

/** A script in the open place fails. */
async function breakGame() {
  await studio.place.run('workspace.Door:Destroy()');
}

/** The place was played, and nothing went wrong. */
async function playWell() {
  await studio.place.run('print("Mia has joined")');
}

test('finds new mistakes for free and mends them in one step that can be undone', async () => {
  // The second press gives the same answer, because a check that is not clean leaves the game
  // marked as unplayed.
  for (const _press of [1, 2]) {
    expect(await fix.check()).toMatchObject({
      ok: true,
      ran: false,
      clean: false,
      count: 0,
      text: 'No mistakes so far. Not played it yet? Press Play in Studio once, then Fix my game looks again.',
    });
  }
  await playWell();
  expect(await fix.check()).toMatchObject({ ok: true, ran: true, clean: true, count: 0 });
  // A clean check leaves nothing waiting, so there is nothing to run.
  expect(await fix.run()).toEqual(AGAIN);
  await breakGame();
  expect(await fix.check()).toMatchObject({
    clean: false,
    count: 1,
    text: expect.stringMatching(/^Found 1 mistake:\n• .*Door is not a valid member/),
  });
  // The playtest in the same reply is what allows "fixed": the second check then reads the Output
  // from where that playtest began, behind the old error.
  ai.script.push(
    { calls: [MEND, ['start_stop_play', { is_start: true }], STOP_PLAY] },
    { text: 'The door is back.\nMemory: A castle | style: -' },
  );
  expect(await fix.run()).toMatchObject({
    ok: true,
    fixed: true,
    left: 0,
    text: 'Fixed the mistake ✅',
    canContinue: true,
    undo: { count: 1, label: 'Fix my game' },
  });
  expect(ai.requests[0]!.body.messages.at(-1).content).toMatch(
    /^The user pressed "Fix my game"\. A check of the game found these problems:\n- /,
  );
  expect(game.loadMem((await game.gameCtx())!)).toMatchObject({
    summary: 'A castle',
    history: [{ k: 'fix', u: 'Fix my game (1 mistake)', a: 'The door is back.' }],
  });
  expect(await fix.run()).toEqual(AGAIN);
  expect(await fix.check()).toMatchObject({ clean: true });
  expect(state.building).toBe(false);
});

test('a fix that Studio could not take is there at the next check', async () => {
  await breakGame();
  await fix.check();
  // The gate refuses before a job is begun, so the AI gets no request, and the baseline goes back
  // to where it was before the check.
  ready = false;
  expect(await fix.run()).toMatchObject({
    ok: false,
    code: 'studio_not_ready',
    reason: 'playing',
    text: expect.stringMatching(/Press Stop in Studio, then press Fix my game again\.$/),
    undo: { count: 0 },
  });
  expect(ai.requests).toEqual([]);
  expect(await fix.check()).toMatchObject({ count: 1 });
  // The mistakes were found at 0 and wait for 15 minutes, so at 16 they have expired. The old
  // baseline returns here too, and the next check finds them again.
  now = 16 * 60_000;
  expect(await fix.run()).toEqual(AGAIN);
  expect(await fix.check()).toMatchObject({ count: 1 });
});

test('mistakes that the player left alone are not called gone', async () => {
  await breakGame();
  expect(await fix.check()).toMatchObject({ count: 1 });
  // The first check moved the baseline behind the error, so the count is 0. That is no proof of a
  // mended game, so it is not called clean until new output without errors appears.
  expect(await fix.check()).toMatchObject({ ran: false, clean: false, count: 0 });
  await playWell();
  expect(await fix.check()).toMatchObject({ clean: true });
});

test('a fix that failed before it changed anything leaves no Undo step', async () => {
  await breakGame();
  await fix.check();
  // The run fails without a tool call, so the mistake is left to the next check. A reply that is
  // not ok skips keep, hence the empty list below.
  ai.script.push({ status: 402, body: { error: 'No credits.', code: 'out_of_credits' } });
  expect(await fix.run()).toMatchObject({ ok: false, undo: { count: 0 } });
  expect(kept).toEqual([]);
  expect(await fix.check()).toMatchObject({ count: 1 });
});

test('with a web game open, it is the web game that is mended', async () => {
  const root = join(folder, 'Game-1');
  createWebGame(root, '<!doctype html><html><script>let a = = 1;</script></html>');
  web = { root, name: 'Snake', session: new BuildSession('web') };
  expect(await fix.check()).toMatchObject({ count: 1 });
  ai.script.push(
    { calls: [['edit_file', { path: 'index.html', find: '= = 1', replace: '= 1' }]] },
    { text: 'Mended.' },
  );
  expect(await fix.run()).toMatchObject({ fixed: true, undo: { count: 0 } });
  // It has no Undo: its versions are the way back.
  expect(kept).toEqual(['Before: Fix my game', 'Fix my game']);
  // A new connection to the same folder shows that the mended page was written to disk.
  expect((await webConn(root).callTool('check_page')).content).toMatchObject([
    { text: expect.stringContaining('OK, no errors') },
  ]);
  expect(game.loadMem((await game.gameCtx())!).history).toHaveLength(1);
});
