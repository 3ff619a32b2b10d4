/*
 * Runs Godot templates from start to end in one application whose AI answers come from a queue. A
 * test queues replies, starts a template or a Build through the bridge, and then reads the
 * progress lines, the last message to the AI or the files in the game's folder. The queue, the
 * progress list and the open game pass from test to test, so replies must be used up where they
 * were queued, and the order of the tests matters.
 */
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Bridge } from '../../src/common/bridge';
import type { TemplateProgress } from '../../src/common/templates';
import type { ScriptedReply } from '../../src/server';
import { type Application, startApplication } from '../helpers/application';

declare const window: { bvl: Bridge; told: TemplateProgress[] };

let app: Application;
const replies: ScriptedReply[] = [];

beforeAll(async () => {
  app = await startApplication({
    settings: { engine: 'godot' },
    server: { script: () => replies.shift()! },
  });
  await app.signUp('mia');
  await app.page.evaluate(() => {
    window.told = [];
    window.bvl.onTemplateProgress((progress) => window.told.push(progress));
  });
});
afterAll(() => app.quit());

/**
 * Reading empties the list in the page, so a call returns only the lines since the call before.
 */
const told = () => app.page.evaluate(() => window.told.splice(0).map(({ text }) => text));
const asked = () => app.server!.aiRequests.at(-1)!.chat.messages.at(-1)!.content ?? '';

test('a template begins with its tested starter, and is one step of Undo', async () => {
  const write = { name: 'write_file', args: { path: 'slimes.gd', content: 'extends Node\n' } };
  // Stage 1 takes two replies, the file to write and its closing text; stages 2 and 3 take one
  // each.
  replies.push({ calls: [write] }, { text: 'Slimes.' }, { text: 'Towers.' }, { text: 'The end.' });
  expect(await app.ask((bvl) => bvl.runTemplate('godot-td'))).toMatchObject({
    ok: true,
    done: true,
    text: '2D Tower Defense is built!',
    canContinue: true,
    undo: { count: 1, label: '2D Tower Defense' },
  });
  expect(await told()).toEqual([
    'Wrote tested starter files: project.godot, main.tscn, main.gd, README.md',
    'Stage 1 of 3: Path, base and slime waves',
    'Stage 2 of 3: Towers and shooting',
    'Stage 3 of 3: Win, lose and polish',
    expect.stringContaining('Tower Defense is built! Press ▶ Play'),
  ]);
  const [first] = app.server!.aiRequests;
  expect(first!.chat.messages.at(-1)!.content).toContain(
    'Vellumo already wrote tested starter files for this stage: project.godot, main.tscn',
  );
  const { folder } = await app.ask((bvl) => bvl.connState());
  const project = readFileSync(join(folder!, 'project.godot'), 'utf8');
  expect(project).toContain('config/name="Slime Defense"');
  expect(project).toContain('config/use_custom_user_dir=true');
  expect(await app.ask((bvl) => bvl.memoryGet())).toMatchObject({
    view: { history: expect.stringContaining('Template: 2D Tower Defense') },
  });

  // Whoever starts another game now finds this one again, here and on other devices.
  const games = () => app.ask((bvl) => bvl.myGamesList());
  // The name is the config/name of project.godot. The saving may end after the template has
  // answered, hence the polling.
  await expect.poll(games).toMatchObject({ games: [{ name: 'Slime Defense', saved: true }] });
  const versions = await app.ask(async (bvl) => {
    const open = await bvl.myGamesCurrent();
    return open.ok && bvl.myGamesVersions(open.id);
  });
  expect(versions).toMatchObject({ versions: [{ label: '2D Tower Defense' }] });

  // One step takes back all three stages and the starter files with them.
  expect(await app.ask((bvl) => bvl.undoLast())).toMatchObject({ ok: true });
  expect(existsSync(join(folder!, 'project.godot'))).toBe(false);
});

test('a stage that fails ends the template, and the next one is not kept out', async () => {
  replies.push(
    { text: 'A course.' },
    { status: 402, error: 'No credits.', code: 'out_of_credits' },
  );
  expect(await app.ask((bvl) => bvl.runTemplate('godot-obby'))).toMatchObject({
    ok: false,
    code: 'out_of_credits',
  });
  // One line before the stages, then stage 1 and the failing stage 2, but no closing line. Reading
  // them also clears the list, so that index 1 below is the first stage of the new run.
  expect(await told()).toHaveLength(3);

  replies.push({ text: 'A course.' }, { text: 'A timer.' });
  expect(await app.ask((bvl) => bvl.runTemplate('godot-obby'))).toMatchObject({ done: true });
  expect((await told())[1]).toBe('Stage 1 of 2: Course with checkpoints and lava');
  expect(asked()).toMatch(/^Stage 2 of the 3D obby\. Polish it\./);
  // The same name starts a template when the engine is Roblox; here the engine is Godot.
  expect(await app.ask((bvl) => bvl.runTemplate('tycoon'))).toEqual({
    ok: false,
    text: 'Unknown template.',
  });
});

test('a template that broke off goes on with Continue Build, through its later stages', async () => {
  const write = { name: 'write_file', args: { path: 'lava.gd', content: 'extends Node\n' } };
  replies.push({ calls: [write] }, { status: 500, error: 'Our AI is busy.' });
  expect(await app.ask((bvl) => bvl.runTemplate('godot-obby'))).toMatchObject({ halfBuilt: true });
  replies.push({ text: 'A course with a timer.' });
  expect(await app.ask((bvl) => bvl.build(''))).toMatchObject({ done: true });
  // Only one reply is queued, so a single request has to cover the rest: it names the timer of the
  // later stage as well as the point of the break. The s flag lets the dot cross line breaks.
  expect(asked()).toMatch(/Timer.*where you left off/s);
});

test('a free starter opens in a folder of its own, without the AI', async () => {
  const requests = app.server!.aiRequests.length;
  const before = await app.ask((bvl) => bvl.connState());
  const reply = await app.ask((bvl) => bvl.runTemplate('godot-baseplate'));
  expect(reply).toMatchObject({ ok: true, localStarter: true, done: false, editor: null });
  const root = reply.root!;
  expect(root).not.toBe(before.folder);
  expect(reply.text).toBe(
    `3D Baseplate is ready in ${root}. No AI used and no AI credits charged. Press Play, or type your idea and press Build.`,
  );
  expect(reply.state).toMatchObject({ state: 'connected', folder: root });
  const project = readFileSync(join(root, 'project.godot'), 'utf8');
  expect(project).toContain(`config/name="${basename(root)} - Baseplate"`);
  expect(project).toContain('avatar_kit="3d"');
  expect(project).toContain('config/use_custom_user_dir=true');
  expect(app.server!.aiRequests).toHaveLength(requests);
  const { games } = (await app.ask((bvl) => bvl.myGamesList())) as { games: { name: string }[] };
  expect(games.map(({ name }) => name)).toContain(`${basename(root)} - Baseplate`);
});

test('a picked starter stays, unless the first wish plainly says 2D or 3D', async () => {
  // Each answer only asks back and writes nothing, so the starter stays untouched between the
  // three Builds.
  for (let i = 0; i < 3; i++) replies.push({ text: 'What kind of boat?' });
  // The Baseplate was picked by the test before. The word "pixel" hints at 2D but does not say it,
  // so the starter stays.
  await app.ask((bvl) => bvl.build('a pixel boat'));
  expect(asked()).toContain('the tested 3D Baseplate starter');
  await app.ask((bvl) => bvl.runTemplate('godot-empty'));
  await app.ask((bvl) => bvl.build('a boat'));
  expect(asked()).toContain('the tested Empty starter');
  await app.ask((bvl) => bvl.build('a boat in 3D'));
  expect(asked()).toContain('the tested 3D Baseplate starter');

  // Nor is a template's own picked, when the AI has never answered.
  replies.push({ status: 500, error: 'Our AI is busy.' }, { text: 'What kind of boat?' });
  await app.ask((bvl) => bvl.runTemplate('godot-platformer'));
  await app.ask((bvl) => bvl.build('a boat'));
  expect(asked()).toContain('the tested 3D Baseplate starter');
});

test("a template's own starter takes the place of one that nobody has touched, until Undo", async () => {
  const { root } = await app.ask((bvl) => bvl.runTemplate('godot-empty'));
  const main = () => readFileSync(join(root!, 'main.tscn'), 'utf8');
  const empty = main();
  // The player's own, and no beginning of a game.
  const drawing = join(root!, 'hero.svg');
  writeFileSync(drawing, '<svg/>');
  replies.push({ text: 'A course.' }, { text: 'A timer.' });
  // Drops earlier lines, so that index 0 below belongs to this run.
  await told();
  expect(await app.ask((bvl) => bvl.runTemplate('godot-obby'))).toMatchObject({ done: true });
  expect((await told())[0]).toContain('Wrote tested starter files: project.godot');
  expect([main(), existsSync(drawing)]).toEqual([expect.stringContaining('type="Node3D"'), true]);
  // Undo has to bring back the old text of main.tscn exactly and leave no player.gd behind.
  await app.ask((bvl) => bvl.undoLast());
  expect([main(), existsSync(join(root!, 'player.gd'))]).toEqual([empty, false]);

  // Now the AI has written boat.gd, so the folder counts as touched: the obby is built on the
  // Node2D scene that is there, although its own starter would bring a Node3D one.
  const write = { name: 'write_file', args: { path: 'boat.gd', content: 'extends Node\n' } };
  replies.push(
    { calls: [write] },
    { text: 'A boat.' },
    { text: 'A course.' },
    { text: 'A timer.' },
  );
  await app.ask((bvl) => bvl.build('a boat'));
  await app.ask((bvl) => bvl.runTemplate('godot-obby'));
  expect([main(), existsSync(join(root!, 'boat.gd'))]).toEqual([
    expect.stringContaining('type="Node2D"'),
    true,
  ]);
});
