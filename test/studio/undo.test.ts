import { afterAll, beforeAll, expect, test } from 'vitest';
import { StudioConnection } from '../../src/main/engines/roblox/studio-connection';
import { RobloxUndo } from '../../src/main/engines/undo/roblox-undo';
import type { PlaceObject } from './place';
import { type Studio, startStudio } from './studio';

let studio: Studio;
let conn: StudioConnection;
beforeAll(async () => {
  studio = await startStudio();
  conn = new StudioConnection(() => {});
  await conn.connect(studio.exe);
});
afterAll(async () => {
  await conn.close();
  await studio.close();
});

/** The whole place but for the undo steps. What Undo puts back stands last among its siblings. */
async function wholePlace() {
  const tidy = ({ children = [], ...object }: PlaceObject): PlaceObject => ({
    ...object,
    children: children
      .filter(({ name }) => name !== 'BVL_Undo')
      .sort((a, b) => (a.name < b.name ? -1 : 1))
      .map(tidy),
  });
  return tidy((await studio.describe(''))!);
}

test('wherever an Undo breaks off, the place stays as it was, and the next one takes it all back', async () => {
  await studio.prepare(`
    local function put(class, parent, name, properties)
      local object = studio.new(class)
      object.Name = name
      for key, value in properties or {} do object[key] = value end
      object.Parent = parent
      return object
    end
    local car, post = put("Model", workspace, "Car"), put("Part", workspace, "Post")
    local body = put("Part", car, "Body")
    car.PrimaryPart = body
    post:AddTag("Post")
    post:SetAttribute("Offset", Vector3.new(1, 2, 3))
    put("RopeConstraint", post, "Rope", {
      Attachment0 = put("Attachment", body, "Hook"), Attachment1 = put("Attachment", post, "Ring"),
    })
    put("WeldConstraint", workspace, "Weld", { Part0 = body, Part1 = post })
    put("ObjectValue", game.ReplicatedStorage, "Target", { Value = car })
    put("Script", game.ServerScriptService, "Main", { Source = "print(1)" })
    put("LocalScript", game.StarterPlayer.StarterPlayerScripts, "Client")
    put("Part", workspace, "Draft", { Archivable = false })
    put("Backpack", workspace, "CannotBeCloned")`);
  const before = await wholePlace();
  const undo = new RobloxUndo(() => conn);
  expect(await undo.begin('Race')).toMatchObject({ ok: true });
  await studio.run(`
    workspace.Car:Destroy()
    workspace.Post.Name = "Pole"
    workspace.Gravity = 10
    Instance.new("Part", workspace.Baseplate)
    game.ServerScriptService.Main.Source = ""
    game.ReplicatedStorage:ClearAllChildren()
    game.Lighting.Sky:Destroy()
    game.Lighting.ClockTime = 0`);
  await undo.commit();
  const built = await wholePlace();

  let failAfter = 1;
  for (; ; failAfter++) {
    studio.control({ failAfter });
    const { ok, text } = await undo.undoLast();
    if (ok) break;
    expect(text).toMatch('Something went wrong in Studio');
    expect(undo.list()).toHaveLength(1);
    expect(await wholePlace()).toEqual(built);
  }
  expect(failAfter).toBeGreaterThan(20);
  expect(await wholePlace()).toEqual(before);
  const { values } = await studio.run(`
    return workspace.Weld.Part0 == workspace.Car.Body, game.ReplicatedStorage.Target.Value == workspace.Car,
      workspace.Post.Rope.Attachment0 == workspace.Car.Body.Hook,
      game:GetService("ChangeHistoryService"):IsRecordingInProgress()`);
  expect(values).toEqual(['true', 'true', 'true', 'false']);
  expect((await studio.history()).at(-1)).toBe('Vellumo: Undo last Build');
});
