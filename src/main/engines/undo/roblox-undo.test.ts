import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import type { Place, PlaceObject } from '../../../../test/studio/place';
import { type Studio, startStudio } from '../../../../test/studio/studio';
import { StudioConnection } from '../roblox/studio-connection';
import { textResult } from '../tool-connection';
import { luauText, snapshotLuau } from './roblox-scripts';
import { RobloxUndo } from './roblox-undo';

let studio: Studio;
let place: Place;
let undo: RobloxUndo;
let failAfter: (move?: number) => void;
let places = 0;
const conn = new StudioConnection(() => {});

beforeAll(async () => {
  studio = await startStudio();
  await conn.connect(studio.exe);
});
beforeEach(() => {
  openNewPlace();
  undo = new RobloxUndo(() => conn);
});
afterAll(async () => {
  await conn.close();
  await studio.close();
});

function openNewPlace(): void {
  const windows = [{ id: `place-${++places}`, name: 'Place1' }];
  failAfter = (move) => studio.control({ windows, failAfter: move });
  failAfter();
  place = studio.window(windows[0]!.id);
}

/** What a script that must not fail returns. */
async function run(code: string): Promise<string> {
  const { values, error } = await place.run(code);
  expect(error).toBeUndefined();
  return values!.join(' ');
}

/** The whole place, the undo steps left out; the order among children is no part of it. */
async function show() {
  const sorted = ({ children = [], ...object }: PlaceObject): string => {
    const inside = children.filter(({ name }) => name !== 'BVL_Undo').map(sorted);
    return JSON.stringify([object, inside.sort()]);
  };
  return sorted((await place.describe(''))!);
}

const steps = () => run('return #game.ServerStorage.BVL_Undo:GetChildren()');

test('a Build is taken back in one step of Studio’s own history', async () => {
  await run(`
    local car = Instance.new("Model", workspace)
    car.Name = "Car"
    Instance.new("Part", car).Name = "Wheel"
    Instance.new("LocalScript", game.StarterPlayer.StarterPlayerScripts).Name = "Run"
    workspace.Gravity = 50`);
  const before = await show();
  expect(await undo.begin('Add "fog"\n')).toMatchObject({ ok: true });
  await run(`
    workspace.Car:Destroy()
    Instance.new("Part", workspace).Name = "New"
    game.StarterPlayer.StarterPlayerScripts.Run.Name = "Walk"
    game.Lighting.FogEnd = 5
    workspace.Gravity = 0`);
  const built = await show();
  expect(await undo.commit()).toMatchObject({ label: 'Add "fog"' });

  expect(await undo.undoLast()).toEqual({
    ok: true,
    label: 'Add "fog"',
    // The player's objects, and the five effects that light every new place.
    restored: 9,
    removed: 9,
    left: 0,
    text: 'Undid "Add "fog"". Your game is back to how it was before that Build.',
  });
  expect(await show()).toBe(before);
  expect(await steps()).toBe('0');
  expect((await place.history()).at(-1)).toBe('Vellumo: Undo last Build');
  await run('game:GetService("ChangeHistoryService"):Undo()');
  expect(await show()).toBe(built);
});

test('what joins two objects joins their copies', async () => {
  await run(`
    local model = Instance.new("Model", workspace)
    model.Name = "A"
    Instance.new("Part", model).Archivable = false
    local weld = Instance.new("Weld", workspace)
    weld.Part0, weld.Part1 = Instance.new("Part", model), Instance.new("Part", workspace)
    weld.Part1.Name = "B"
    local pointer = Instance.new("ObjectValue", game.ReplicatedStorage)
    pointer.Name, pointer.Value = "Pointer", weld
    Instance.new("Highlight", game.ReplicatedStorage).Adornee = workspace.Baseplate`);
  await undo.begin('x');
  await undo.commit();
  expect(await undo.undoLast()).toMatchObject({ ok: true });
  expect(
    await run(`
      local storage, weld = game.ReplicatedStorage, workspace.Weld
      return weld.Part0 == workspace.A.Part, weld.Part1 == workspace.B,
        storage.Pointer.Value == weld, storage.Highlight.Adornee == workspace.Baseplate`),
  ).toBe('true true true true');
});

test('what cannot be copied stays, and what is new goes', async () => {
  const addStubborn = (name: string) =>
    place.prepare(`studio.new("Backpack", workspace).Name = "${name}"`);
  await addStubborn('Old');
  await run('Instance.new("Part", workspace).Archivable = false');
  const before = await show();
  await undo.begin('x');
  await addStubborn('New');
  await undo.commit();
  expect(await undo.undoLast()).toMatchObject({ ok: true, restored: 7, removed: 8 });
  expect(await show()).toBe(before);
});

test('an Undo that fails half-way changes nothing and can be pressed again', async () => {
  await run('Instance.new("Part", workspace).Name = "Old"');
  const before = await show();
  await undo.begin('x');
  await run('workspace.Old:Destroy() Instance.new("Part", workspace).Name = "New"');
  await undo.commit();
  const built = await show();
  // Eight objects go out, eight copies come in, and then the step itself is removed.
  for (const move of [1, 3, 4, 16, 17]) {
    failAfter(move);
    expect(await undo.undoLast()).toEqual({
      ok: false,
      text: expect.stringMatching(/^Could not undo: .*Something went wrong in Studio/),
    });
    expect(await show()).toBe(built);
    expect(await place.history()).not.toContain('Vellumo: Undo last Build');
    expect(
      await run('return game:GetService("ChangeHistoryService"):IsRecordingInProgress()'),
    ).toBe('false');
    expect(undo.list()).toHaveLength(1);
  }
  failAfter();
  expect(await undo.undoLast()).toMatchObject({ ok: true, left: 0 });
  expect(await show()).toBe(before);
});

test('the last five Builds are kept, and one that changed nothing costs none of them', async () => {
  for (const name of ['1', '2', '3', '4', '5', '6']) {
    await undo.begin(name);
    await run(`Instance.new("Part", workspace).Name = "${name}"`);
    await undo.commit();
  }
  await undo.begin('nothing');
  expect(await undo.commit(false)).toBeNull();
  expect(undo.list().map(({ label }) => label)).toEqual(['6', '5', '4', '3', '2']);
  for (let left = 4; left >= 0; left--) {
    expect(await undo.undoLast()).toMatchObject({ ok: true, left });
  }
  expect(await undo.undoLast()).toEqual({ ok: false, text: 'There is nothing to undo yet.' });
  expect(
    await run('return workspace:FindFirstChild("1") ~= nil, workspace:FindFirstChild("2")'),
  ).toBe('true nil');
});

test('a Build goes on without a step when there can be none', async () => {
  expect(await run(snapshotLuau('u1', 'x', 5, 7))).toBe('BVL_UNDO_OK u1 7');
  const tooBig = await run(snapshotLuau('u2', 'x', 5, 6));
  expect(tooBig).toBe('BVL_UNDO_SKIP too_big 7');
  expect(await steps()).toBe('1');

  const big = new RobloxUndo(() => ({
    connected: true,
    tools: conn.tools,
    callTool: async () => textResult(tooBig),
  }));
  expect(await big.begin('x')).toEqual({ ok: false, skipped: 'too_big', text: tooBig });
  expect(await big.commit()).toBeNull();
  const text = 'Studio is not connected.';
  expect(await new RobloxUndo(() => null).begin('x')).toEqual({
    ok: false,
    skipped: 'error',
    text,
  });
});

test('no search through the scripts finds the way back, and Undo brings their text back', async () => {
  await run(`
    local main = Instance.new("Script", game.ServerScriptService)
    main.Name, main.Source = "Main", "print(1)"
    local part = Instance.new("ModuleScript", main)
    part.Name, part.Source = "Part", "return 5"`);
  await undo.begin('x');
  await undo.commit();
  const texts = `
    local found = {}
    for _, object in game:GetDescendants() do
      if object:IsA("LuaSourceContainer") and object.Source ~= "" then
        table.insert(found, object.Name .. "=" .. object.Source)
      end
    end
    return table.concat(found, ", ")`;
  expect(await run(texts)).toBe('Main=print(1), Part=return 5');
  await run('game.ServerScriptService.Main.Source = "broken"');
  expect(await undo.undoLast()).toMatchObject({ ok: true });
  expect(await run(texts)).toBe('Main=print(1), Part=return 5');
  expect(await run('return #game.ServerScriptService.Main.Part:GetChildren()')).toBe('0');
});

test('a step that Studio no longer has is forgotten', async () => {
  await undo.begin('x');
  await undo.commit();
  openNewPlace();
  expect(await undo.undoLast()).toMatchObject({ ok: false, missing: true, left: 0 });
  expect(undo.list()).toEqual([]);
});

test.each([
  ['say "hi" \\ bye', 'say "hi" \\ bye'],
  ['a\r\n\nb\tü', 'a b??'],
  ['"'.repeat(100), '"'.repeat(60)],
  [`a${'\\'.repeat(100)}`, `a${'\\'.repeat(59)}`],
])('%j is a text in Luau', async (text, read) => {
  expect(await run(`return ${luauText(text)}`)).toBe(read);
  expect(luauText(text).length).toBeLessThanOrEqual(122);
});
