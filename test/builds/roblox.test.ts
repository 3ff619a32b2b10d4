/*
 * Runs the application with the Roblox engine against a Studio that the tests control and an AI
 * server that answers from a list. Wishes go in through the bridge; the tests then compare the
 * reply, what the AI was asked and what Studio holds. The tests share one application, one Studio
 * and one list of replies, so their order matters and a Build has to use up just the replies
 * queued for it.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { ScriptedReply } from '../../src/server';
import { type Application, run, startApplication } from '../helpers/application';
import { newFolder } from '../helpers/folder';
import { isAlive } from '../helpers/processes';
import { type Studio, startStudio } from '../studio/studio';

let studio: Studio;
let app: Application;
/**
 * These two replies wait for the second test, as the first never gets as far as the AI. The call
 * fails in Studio yet costs 0.01, so that there is a charge to refund. Later tests push to this
 * same array.
 */
const script: ScriptedReply[] = [
  {
    calls: [{ name: 'execute_luau', args: { code: 'error("no")' } }],
    wallet: { charged_usd: 0.01 },
  },
  { text: 'All done!', wallet: { charged_usd: 0 } },
];

beforeAll(async () => {
  studio = await startStudio();
  app = await startApplication({
    settings: { engine: 'roblox', lastConnection: { exe: studio.exe, at: 1 } },
    server: { script },
  });
  await app.signUp('mia');
});
afterAll(async () => {
  await app.quit();
  await studio.close();
});

test('nothing is built or charged while Studio playtests', async () => {
  await expect
    .poll(() => app.ask((bvl) => bvl.connState()))
    .toMatchObject({ state: 'connected', ready: true });
  expect(await app.ask((bvl) => bvl.getSettings())).toMatchObject({
    setupSeen: true,
    lastConnection: { exe: studio.exe },
  });
  studio.control({ playing: true });
  expect(await app.ask((bvl) => bvl.build('a door'))).toEqual({
    ok: false,
    code: 'studio_not_ready',
    reason: 'playing',
    text: 'Roblox Studio is playtesting right now. Press Stop in Studio, then press Build again. Nothing was built and nothing was charged.',
    canContinue: false,
  });
  expect(await app.ask((bvl) => bvl.runTemplate('tycoon'))).toMatchObject({
    code: 'studio_not_ready',
    text: 'Roblox Studio is playtesting right now. Press Stop in Studio, then start the template again. Nothing was built and nothing was charged.',
  });
  // The refusal has to come before the first request to the AI. A request made here would also
  // take a reply that the next test counts on.
  expect(app.server!.aiRequests).toEqual([]);
  studio.control({});
  expect(await app.ask((bvl) => bvl.undoInfo())).toMatchObject({ count: 0 });
});

test('a Build none of whose changes worked is refunded', async () => {
  expect(await app.ask((bvl) => bvl.build('a door'))).toMatchObject({
    ok: false,
    code: 'build_failed',
    text: 'None of the changes worked in Roblox Studio, so your game did not change. Press Build to try again. This Build was not charged (refunded).',
    charged: 0,
  });
  expect(await app.ask((bvl) => bvl.memoryGet())).toMatchObject({
    view: { history: expect.stringContaining('a door → None of the changes worked') },
  });
});

test('a template whose first changes all fail is not paid for to its end', async () => {
  // Earlier tests have made requests too, so this counts from here. The stage takes two, one
  // answered with the failing call and one with the closing text; a second stage would show as a
  // third.
  const { length } = app.server!.aiRequests;
  script.push(
    { calls: [{ name: 'execute_luau', args: { code: 'error("no")' } }] },
    { text: 'All done!' },
  );
  expect(await app.ask((bvl) => bvl.runTemplate('tycoon'))).toMatchObject({
    ok: false,
    code: 'build_failed',
    text: 'None of the changes of stage 1 (Plots, dropper, conveyor and collector) worked in Roblox Studio, so the template stopped there. Start the template again to try once more.',
  });
  expect(app.server!.aiRequests).toHaveLength(length + 2);
});

test('a playtest ends with the Build that began it, and its red lines are mended', async () => {
  const play = { name: 'start_stop_play', args: { is_start: true } };
  // The second write finds the script again, so the mended source replaces the faulty one.
  // JSON.stringify gives a quoted literal with the inner quotes escaped, which Luau reads as well.
  const write = (source: string) => ({
    name: 'execute_luau',
    args: {
      code: `local script = game.ServerScriptService:FindFirstChild("Coins") or Instance.new("Script")
        script.Name, script.Source, script.Parent = "Coins", ${JSON.stringify(source)}, game.ServerScriptService`,
    },
  });
  // The second reply ends the AI's own work. The check then finds the error, as the workspace has
  // no Coin, and asks again, which the last two replies answer.
  script.push(
    { calls: [write('workspace.Coin.Touched:Connect(print)'), play] },
    { text: 'Your coins are ready!' },
    { calls: [write('print("no coin yet")'), play] },
    { text: 'Mended.' },
  );
  expect(await app.ask((bvl) => bvl.build('coins'))).toMatchObject({
    done: true,
    check: { fixed: true, left: 0, text: 'Auto-check: found and fixed a mistake ✅' },
  });
  expect(await studio.playing()).toBe(false);
  // Of the four requests the last one carries the results of the mending calls, so the list of
  // problems stands at the end of the one before it.
  expect(app.server!.aiRequests.at(-2)!.chat.messages.at(-1)).toMatchObject({
    content: expect.stringMatching(/found these problems:\n- .*Coin is not a valid member/),
  });
});

test('what the AI mended in a Build that broke off is nothing to pay for, and the game stays a game', async () => {
  const play = { name: 'start_stop_play', args: { is_start: true } };
  // Needs the Coins script of the test before; without it this Luau would fail.
  const write = (source: string) => ({
    name: 'execute_luau',
    args: { code: `game.ServerScriptService.Coins.Source = ${JSON.stringify(source)}` },
  });
  // Here the AI mends its own mistake within the Build, and the third request fails. The error of
  // the first source is then out of date, and fixCheck must not count it.
  script.push(
    { calls: [write('workspace.Gem.Touched:Connect(print)'), play] },
    { calls: [write('print("no gem yet")'), play] },
    { status: 500, error: 'Our AI is busy.' },
  );
  expect(await app.ask((bvl) => bvl.build('gems'))).toMatchObject({ ok: false, halfBuilt: true });
  expect(await app.ask((bvl) => bvl.fixCheck())).toMatchObject({ count: 0 });
  script.push({ text: 'The gems are there.' });
  expect(await app.ask((bvl) => bvl.build(''))).toMatchObject({
    done: true,
    text: 'The gems are there.',
  });

  await app.ask((bvl) => bvl.newChat());
  script.push({ text: 'Which door?' });
  await app.ask((bvl) => bvl.build('a door'));
  const asked = app.server!.aiRequests.at(-1)!.chat.messages.at(-1)!;
  expect(asked.content).toContain('Change: a door');
});

test('the AI puts bots into the game with one call', async () => {
  script.push(
    { calls: [{ name: 'add_shooter_bots', args: { count: 3, mode: 'ffa' } }] },
    { text: 'Press Play to fight three bots!' },
  );
  const { length } = app.server!.aiRequests;
  expect(await app.ask((bvl) => bvl.build('bots to fight'))).toMatchObject({
    ok: true,
    // Nobody has seen them run.
    check: { clean: true, text: expect.stringMatching(/so far\. Press Play in Studio once/) },
  });
  // The first request must already name the tool; the second brings its result back. The accuracy
  // is not among the arguments of the call, so it is filled in on the way.
  const [asked, answered] = app.server!.aiRequests.slice(length);
  expect(JSON.stringify(asked!.chat.messages)).toContain('call add_shooter_bots once');
  expect(answered!.chat.messages.at(-1)).toMatchObject({
    content: expect.stringMatching(/^BVL_BOTS_OK count=3 mode=ffa accuracy=0.45\n/),
  });
  expect((await studio.describe('ServerScriptService.BVL_ShooterBots'))!.attributes).toMatchObject({
    Count: 3,
    Mode: 'ffa',
  });
});

test('a prop from the shelf stands in the place, free of charge', async () => {
  expect(await app.ask((bvl) => bvl.insertProp('house'))).toEqual({
    ok: true,
    text: 'Added a House in front of your camera! (Ctrl+Z in Studio to undo.)',
  });
  expect((await studio.describe('Workspace.House'))!.children).toHaveLength(15);
});

test('no helper program of Studio outlives the application', async () => {
  // Without a living helper at this point, the last check would pass for an empty list too.
  expect(helpers().some(isAlive)).toBe(true);
  expect(await app.quit()).toBe(0);
  expect(helpers().some(isAlive)).toBe(false);
});

test('nor does one that has not answered yet', async () => {
  // This helper neither answers nor heeds a request to end, so the application has to put an end
  // to it by force.
  studio.control({ silent: true, ignoresEnd: true });
  const userData = newFolder();
  const settings = { lastConnection: { exe: studio.exe, at: 1 } };
  writeFileSync(join(userData, 'settings.json'), JSON.stringify(settings));
  const { child, ended } = run({
    BVL_USER_DATA: userData,
    BVL_SERVER_URL: app.server!.url,
    BVL_HEADLESS: '1',
  });
  // The list also holds helpers of the application that quit before; those are dead, so a living
  // one belongs to this run.
  await expect.poll(() => helpers().some(isAlive)).toBe(true);
  child.kill('SIGTERM');
  expect(await ended).toBe(0);
  expect(helpers().some(isAlive)).toBe(false);
});

/** The process ids of all programs that were started to reach Studio. */
function helpers(): number[] {
  return studio.log().flatMap(({ did, pid }) => (did === 'start' ? pid : []));
}
