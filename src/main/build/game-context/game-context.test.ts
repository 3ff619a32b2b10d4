import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { openStudio } from '../../../../test/studio/place-conn';
import { BuildSession } from '../../ai';
import { FileSandbox, RobloxUndo, type ToolConnection } from '../../engines';
import { applyEdit, save } from '../game-memory';
import { BuildUndo, godotHasGame, nameGame, OpenGame } from '.';

let folder: string;
let root: string;
beforeEach(() => {
  folder = newFolder();
  root = join(folder, 'Game-1');
});

function openGame(engine: 'godot' | 'roblox', conn: ToolConnection | null = null) {
  const session = new BuildSession(engine);
  const sandbox = engine === 'godot' ? new FileSandbox(root) : null;
  const log: string[] = [];
  const web: { root: string; name: string; session: BuildSession }[] = [];
  const game = new OpenGame({
    engines: {
      engine,
      activeConn: () => conn,
      readySandbox: () => sandbox,
    },
    session,
    webGame: () => web[0] ?? null,
    userData: folder,
    log: (line) => log.push(line),
  });
  return { game, session, sandbox, web, log };
}

test('a conversation gets the memory of its game once, and again when it lost it', async () => {
  const { game, session, log } = openGame('godot');
  const ctx = (await game.gameCtx())!;
  expect(ctx).toMatchObject({ key: `godot:${root}`, name: 'Game-1', root });

  const turn = async (request: { fast?: boolean } = {}, shortened = false) => {
    const memory = game.memoryFor(ctx)!;
    session.turnStart = null;
    session.beginTurn('a change');
    if (shortened) session.memKey = '';
    await game.rememberTurn(
      ctx,
      memory,
      { kind: 'build', prompt: 'a change', ...request },
      { reply: 'Done.', toolTexts: ['### pet: wrote res://pet.gd (tested).'] },
    );
    return memory.text;
  };

  writeFileSync(join(root, 'pet.gd'), 'extends Node3D\n');
  expect(await turn({ fast: true })).toBe('');
  expect(await turn()).toContain('Recipes installed: pet');
  expect(await turn()).toBe('');
  expect(await turn({}, true)).toBe('');
  expect(await turn({ fast: true })).toContain('Recent:');
  expect(await turn()).toContain('Recent:');
  expect(await turn()).toBe('');
  save(ctx.file, applyEdit(game.loadMem(ctx), { summary: 'A race' }));
  expect(await turn()).toContain('Game: A race');
  rmSync(join(root, 'pet.gd'));
  expect(game.memoryFor({ ...ctx, key: 'another' })!.text).not.toContain('Recipes installed');
  expect(log).toEqual([]);
});

test('the digest tells of a game only where there is one', async () => {
  const { game, sandbox, web } = openGame('godot');
  const ctx = await game.gameCtx();
  expect(game.openGameDigest(ctx)).toBe('');
  sandbox!.write_file({ path: 'project.godot', content: '' });
  sandbox!.write_file({ path: 'scripts/main.gd', content: 'extends Node3D' });
  expect(godotHasGame(root)).toBe(false);
  sandbox!.write_file({ path: 'main.gd', content: 'extends Node3D' });
  expect(godotHasGame(root)).toBe(true);
  nameGame(ctx!, 'Lava Run');
  expect(game.openGameDigest(ctx)).toMatch(/^\[Open game: "Lava Run" \(Godot 4, 3D\)/);

  const page = join(folder, 'Game-2');
  mkdirSync(page);
  writeFileSync(join(page, 'index.html'), '<canvas></canvas>');
  web.push({ root: page, name: 'Snake', session: new BuildSession('web') });
  expect(game.gameEngine()).toBe('web');
  const webCtx = await game.gameCtx();
  expect(webCtx).toMatchObject({ engine: 'web', key: `web:${page}`, name: 'Snake' });
  expect(game.openGameDigest(webCtx)).toMatch(/^\[Open game: "Snake" \(Web game/);
  expect((await game.engineCtx())!.key).toBe(`godot:${root}`);
  // Nothing of the game itself goes with its memory.
  expect(game.clearMemory(ctx!).name).toBe('Lava Run');
});

test('a Roblox place is known by the last look at it', async () => {
  const conn = await openStudio();
  const { game } = openGame('roblox', conn);
  await conn.place.run(`
    local script = Instance.new("Script")
    script.Name = "Main"
    script.Parent = game:GetService("ServerScriptService")`);
  const ctx = (await game.gameCtx())!;
  expect(ctx).toMatchObject({ engine: 'roblox', key: 'name-place1', name: 'Place1', root: null });
  expect(await ctx.facts()).toMatchObject({
    objects: expect.arrayContaining(['Baseplate (Part)']),
    scripts: ['Main (Script in ServerScriptService)'],
  });

  await conn.place.run(`
    local made = Instance.new("Model")
    made.Name = "VellumoGame"
    made:SetAttribute("Settings", '{"KIND":"race","TITLE":"Snail Cup"}')
    made.Parent = workspace`);
  await game.gameCtx();
  conn.connected = false;
  expect(await game.gameCtx()).toMatchObject({ key: 'name-place1' });
  expect(game.openGameDigest(ctx)).toContain('Settings: {"KIND":"race","TITLE":"Snail Cup"}');
  await game.rememberUndo(ctx, 'a race');
  const file = join(folder, 'game-memory', 'name-place1.json');
  expect(JSON.parse(readFileSync(file, 'utf8')).history).toMatchObject([
    { k: 'undo', u: 'a race', a: 'undone' },
  ]);
  expect(game.clearMemory(ctx)).toMatchObject({ history: [], editRev: 1, name: 'Place1' });
  expect(await openGame('roblox').game.gameCtx()).toBeNull();
});

test('a place has the memory of what stands in it, whatever its name', async () => {
  const conn = await openStudio();
  const { game, session } = openGame('roblox', conn);
  session.hasRun = true;
  const open = async (name: string, things: string) => {
    await conn.place.prepare(`
      studio.set(game, "Name", "${name}")
      for _, child in workspace:GetChildren() do
        if child:IsA("Model") then child:Destroy() end
      end
      for thing in string.gmatch("${things}", "%a+") do
        local model = Instance.new("Model")
        model.Name = thing
        model.Parent = workspace
      end`);
    session.notes = [];
    const ctx = (await game.gameCtx())!;
    return { ctx, ...game.loadMem(ctx), isNews: session.notes.length > 0 };
  };
  const remember = async (name: string, things: string, summary: string) => {
    const { ctx } = await open(name, things);
    game.beginWork(ctx);
    session.hasRun = true;
    const turn = { kind: 'build', prompt: summary } as const;
    await game.rememberTurn(ctx, game.memoryFor(ctx), turn, { memoryLine: summary });
  };

  await remember('Place1', 'Dropper Shop', 'A tycoon');
  expect(await open('Place1', 'Dropper')).toMatchObject({ summary: 'A tycoon', isNews: false });
  expect(await open('Place1', '')).toMatchObject({ summary: '', editRev: 1, isNews: true });
  await remember('Place1', 'Lava', 'An obby');
  expect(await open('My Obby', 'Lava')).toMatchObject({
    name: 'My Obby',
    summary: 'An obby',
    isNews: false,
  });
  expect(await open('Place1', 'Dropper Shop')).toMatchObject({ summary: 'A tycoon', isNews: true });
  expect(await open('My Obby', 'Lava Tower')).toMatchObject({ summary: 'An obby' });
});

test('before the AI builds in another place, the talk about the last one is packed, and nothing is a change', async () => {
  const conn = await openStudio();
  const { game, session } = openGame('roblox', conn);
  const build = async (wish: string) => {
    game.beginWork(await game.gameCtx());
    const isChange = session.hasRun;
    session.beginTurn(wish);
    session.messages.push({ role: 'assistant', content: `${wish}!` });
    session.hasRun = true;
    return { isChange, turns: session.messages.length };
  };
  expect(await build('a tycoon')).toEqual({ isChange: false, turns: 3 });
  expect(await build('a shop')).toEqual({ isChange: true, turns: 5 });
  await conn.place.prepare('studio.set(game, "Name", "Place2")');
  expect(await build('an obby')).toEqual({ isChange: false, turns: 5 });
  expect(session.messages[1]!.content).toContain('- "a shop" -> a shop!');
  expect(await build('some lava')).toEqual({ isChange: true, turns: 7 });
});

test('a Godot game goes back to before the Build', async () => {
  const { game, sandbox, log } = openGame('godot');
  const saved: string[] = [];
  const undo = new BuildUndo({
    game,
    roblox: new RobloxUndo(() => null),
    note: (kind, _root, step) => {
      saved.push(`${kind} ${step.slice(0, 1)}`);
      return () => saved.push('done');
    },
    saveVersion: async (label) => saved.push(label),
    status: () => {},
    log: (line) => log.push(line),
  });
  const step = await undo.undoBegin('a race');
  sandbox!.write_file({ path: 'main.gd', content: '' });
  await step!.commit({ edits: 0 });
  expect(await undo.undoInfo()).toEqual({ count: 1, label: 'a race', max: 5 });
  expect(await undo.undoLast()).toMatchObject({ ok: true, label: 'a race' });
  expect(existsSync(join(root, 'main.gd'))).toBe(false);
  expect(await undo.undoInfo()).toEqual({ count: 0, label: '', max: 5 });
  expect(saved).toEqual(['Before: a race', 'build u', 'done', 'undo u', 'done']);
});

test('a Roblox Build that changed nothing leaves no step', async () => {
  const conn = await openStudio();
  const { game } = openGame('roblox', conn);
  const roblox = new RobloxUndo(() => conn);
  const undo = new BuildUndo({
    game,
    roblox,
    note: () => () => {},
    saveVersion: async () => {},
    status: () => {},
    log: () => {},
  });
  await game.gameCtx();
  await (await undo.undoBegin('a race'))!.commit({ edits: 2 });
  await (await undo.undoBegin('only a try-out'))!.commit({ edits: 0 });
  expect(await undo.undoInfo()).toEqual({ count: 1, label: 'a race', max: 5 });
  // Saved under another name it is the same place; a new place holds no steps of the old one.
  await conn.place.prepare('studio.set(game, "Name", "Race")');
  expect(await game.gameCtx()).toMatchObject({ key: 'name-race' });
  expect(undo.undoInfo()).toMatchObject({ count: 1 });
  await conn.place.run('game.ServerStorage.BVL_Undo.Parent = game.Lighting');
  await game.gameCtx();
  expect(undo.undoInfo()).toMatchObject({ count: 0 });
  expect(await undo.undoLast()).toMatchObject({ ok: false, missing: true });
  await conn.place.run('game.Lighting.BVL_Undo.Parent = game.ServerStorage');
  expect(await undo.undoLast()).toMatchObject({ ok: true, label: 'a race', left: 0 });
});
