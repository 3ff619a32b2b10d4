import { beforeEach, expect, test } from 'vitest';
import { openPlace, type Place } from '../../../../test/place';
import { textResult } from '../tool-connection';
import { luauText, snapshotLuau } from './roblox-scripts';
import { RobloxUndo } from './roblox-undo';

let place: Place;
let undo: RobloxUndo;
beforeEach(async () => {
  place = await openPlace();
  undo = new RobloxUndo(() => place);
});

const show = () => place.run('return show()');
const steps = () =>
  place.run('return #game:GetService("ServerStorage"):FindFirstChild("BVL_Undo"):GetChildren()');

test('a Build is taken back in one step of Studio’s own history', async () => {
  await place.run(`
    local car = put(workspace, "Model", "Car")
    put(car, "Part", "Wheel")
    put(game:GetService("StarterPlayer").StarterPlayerScripts, "LocalScript", "Run")
    workspace.Gravity = 50`);
  const before = await show();
  expect(await undo.begin('Add "fog"\n', 'place')).toMatchObject({ ok: true });
  await place.run(`
    workspace.Car:Destroy()
    put(workspace, "Part", "New")
    game:GetService("StarterPlayer").StarterPlayerScripts.Run.Name = "Walk"
    game:GetService("Lighting").FogEnd = 5
    workspace.Gravity = 0`);
  expect(await undo.commit()).toMatchObject({ label: 'Add "fog"', placeKey: 'place' });
  expect(undo.list('other')).toEqual([]);

  expect(await undo.undoLast('place')).toEqual({
    ok: true,
    label: 'Add "fog"',
    restored: 4,
    removed: 4,
    left: 0,
    text: 'Undid "Add "fog"". Your game is back to how it was before that Build.',
  });
  expect(await show()).toBe(before);
  expect(await place.run('return game:GetService("Lighting").FogEnd + workspace.Gravity')).toBe(
    1050,
  );
  expect(await place.run('return table.concat(recordings, ", ")')).toBe(
    'Vellumo: Undo last Build, Commit',
  );
  expect(await steps()).toBe(0);
});

test('what joins two objects joins their copies', async () => {
  await place.run(`
    local storage = game:GetService("ReplicatedStorage")
    local a = put(put(workspace, "Model", "A"), "Part", "Twin", { Archivable = false })
    a = put(workspace.A, "Part", "Twin")
    local weld = put(workspace, "Weld", "Weld", { Part0 = a, Part1 = put(workspace, "Part", "B") })
    put(storage, "ObjectValue", "Pointer", { Value = weld })
    put(storage, "Highlight", "Highlight", { Adornee = workspace.Baseplate })`);
  await undo.begin('x');
  await undo.commit();
  expect(await undo.undoLast()).toMatchObject({ ok: true });
  expect(
    await place.run(`
      local storage, weld = game:GetService("ReplicatedStorage"), workspace.Weld
      return weld.Part0 == workspace.A.Twin and weld.Part1 == workspace.B
        and storage.Pointer.Value == weld and storage.Highlight.Adornee == workspace.Baseplate`),
  ).toBe(true);
});

test('what cannot be copied stays, and what is new goes', async () => {
  await place.run(
    'put(workspace, "Stubborn", "Old") put(workspace, "Part", "Draft", { Archivable = false })',
  );
  const before = await show();
  await undo.begin('x');
  await place.run('put(workspace, "Stubborn", "New")');
  await undo.commit();
  expect(await undo.undoLast()).toMatchObject({ ok: true, restored: 2, removed: 3 });
  expect(await show()).toBe(before);
});

test('an Undo that fails half-way changes nothing and can be pressed again', async () => {
  await place.run('put(workspace, "Part", "Old")');
  const before = await show();
  await undo.begin('x');
  await place.run('workspace.Old:Destroy() put(workspace, "Part", "New")');
  await undo.commit();
  const built = await show();
  // Three objects go out, three copies come in, and the step itself is removed.
  for (const change of [1, 3, 4, 6, 7]) {
    await place.run(`recordings = {} failAfter(${change})`);
    expect(await undo.undoLast()).toEqual({
      ok: false,
      text: expect.stringMatching(/^Could not undo: .*Something went wrong in Studio/),
    });
    expect(await show()).toBe(built);
    expect(await place.run('return recordings[2]')).toBe('Cancel');
    expect(undo.list()).toHaveLength(1);
  }
  expect(await undo.undoLast()).toMatchObject({ ok: true, left: 0 });
  expect(await show()).toBe(before);
});

test('the last five Builds are kept, and one that changed nothing costs none of them', async () => {
  for (const name of ['1', '2', '3', '4', '5', '6']) {
    await undo.begin(name);
    await place.run(`put(workspace, "Part", "${name}")`);
    await undo.commit();
  }
  await undo.begin('nothing');
  expect(await undo.commit(false)).toBeNull();
  expect(undo.list().map(({ label }) => label)).toEqual(['6', '5', '4', '3', '2']);
  for (let left = 4; left >= 0; left--) {
    expect(await undo.undoLast()).toMatchObject({ ok: true, left });
  }
  expect(await undo.undoLast()).toEqual({ ok: false, text: 'There is nothing to undo yet.' });
  expect(await place.run('return workspace:FindFirstChild("1") ~= nil')).toBe(true);
  expect(await place.run('return workspace:FindFirstChild("2") ~= nil')).toBe(false);
});

test('a Build goes on without a step when there can be none', async () => {
  expect(await place.run(snapshotLuau('u1', 'x', 5, 2))).toBe('BVL_UNDO_OK u1 2');
  const tooBig = String(await place.run(snapshotLuau('u2', 'x', 5, 1)));
  expect(tooBig).toBe('BVL_UNDO_SKIP too_big 2');
  expect(await steps()).toBe(1);

  const big = new RobloxUndo(() => ({ ...place, callTool: async () => textResult(tooBig) }));
  expect(await big.begin('x')).toEqual({ ok: false, skipped: 'too_big', text: tooBig });
  expect(await big.commit()).toBeNull();
  place.connected = false;
  const text = 'Studio is not connected.';
  expect(await undo.begin('x')).toEqual({ ok: false, skipped: 'error', text });
});

test('a step that Studio no longer has is forgotten', async () => {
  await undo.begin('x');
  await undo.commit();
  place = await openPlace();
  expect(await undo.undoLast()).toMatchObject({ ok: false, missing: true, left: 0 });
  expect(undo.list()).toEqual([]);
});

test.each([
  ['say "hi" \\ bye', 'say "hi" \\ bye'],
  ['a\r\n\nb\tü', 'a b??'],
  ['"'.repeat(100), '"'.repeat(60)],
  [`a${'\\'.repeat(100)}`, `a${'\\'.repeat(59)}`],
])('%j is a text in Luau', async (text, read) => {
  expect(await place.run(`return ${luauText(text)}`)).toBe(read);
  expect(luauText(text).length).toBeLessThanOrEqual(122);
});
