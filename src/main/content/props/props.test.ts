import { beforeEach, describe, expect, test } from 'vitest';
import { openStudio, type PlaceConn } from '../../../../test/studio/place-conn';
import { buildPropLuau, PROPS } from './catalogue';
import { insertProp, listProps } from './insert-prop';
import { propHandlers } from './prop-handlers';

let conn: PlaceConn;
beforeEach(async () => {
  conn = await openStudio();
  await conn.place.run('workspace.CurrentCamera.CFrame = CFrame.new(0, 10, 0)');
});

/** How many parts each prop has. */
const PARTS: Record<string, number> = {
  tree: 5,
  pine: 6,
  rock: 3,
  bush: 7,
  mushroom: 8,
  snowman: 13,
  fence: 7,
  bench: 8,
  lamp: 5,
  crate: 14,
  barrel: 5,
  table: 11,
  house: 15,
  tower: 14,
  bridge: 23,
  arch: 6,
  sign: 3,
  fountain: 7,
  chest: 7,
  campfire: 12,
  flag: 5,
  cone: 7,
  car: 16,
  ramp: 4,
  jumppad: 2,
  coin: 1,
  checkpoint: 3,
  spawn: 5,
};

test('each prop stands on the ground before the camera, whole and as one step of Studio’s undo', async () => {
  expect(listProps().map(({ id }) => id)).toEqual(Object.keys(PARTS));
  for (const { id, label } of PROPS) {
    const { values } = await conn.place.run(buildPropLuau(PROPS.find((prop) => prop.id === id)));
    const at = { coin: '0.0,0.0,-12.0', cone: '0.0,0.0,-12.0', bridge: '0.0,0.0,-30.3' }[id] ?? '';
    expect(values![0]).toMatch(
      new RegExp(`^BVL_PROP_OK ${id} parts=${PARTS[id]} where=camera at=${at}`),
    );
    expect((await conn.place.history()).at(-1)).toBe(`Vellumo: Add ${label}`);
    const taken = `
      local model = workspace["${label}"]
      game:GetService("ChangeHistoryService"):Undo()
      return model.ClassName, workspace:FindFirstChild("${label}")`;
    expect((await conn.place.run(taken)).values).toEqual(['Model', 'nil']);
  }
});

test('a prop faces the camera, stands on what is below, and does without a camera', async () => {
  await conn.place.run(`
    workspace.CurrentCamera.CFrame = CFrame.lookAt(Vector3.new(0, 10, 0), Vector3.new(50, 10, 0))
    local roof = Instance.new("Part", workspace)
    roof.Size, roof.Position = Vector3.new(20, 2, 20), Vector3.new(12, 30, 0)`);
  expect(await insertProp(conn, 'sign')).toEqual({
    ok: true,
    text: 'Added a Sign in front of your camera! (Ctrl+Z in Studio to undo.)',
  });
  const front =
    'local p = workspace.Sign:GetPivot() return p.Position.Y, math.round(p.LookVector.X)';
  expect((await conn.place.run(front)).values).toEqual(['31', '-1']);
  await conn.place.run('workspace.CurrentCamera = nil');
  expect((await insertProp(conn, 'car')).text).toContain('in the middle of the map');
});

test('what Studio refuses is told, and nothing of it stays', async () => {
  const luau = buildPropLuau({
    ...PROPS[0]!,
    body: 'blk("Post", V(1, 1, 1), V(0, 0, 0), 0, "Wod")\n',
  });
  expect((await conn.place.run(luau)).values).toEqual([
    expect.stringMatching(/^BVL_PROP_FAIL .*Wod/),
  ]);
  expect(await conn.place.describe('Workspace.Tree')).toBeNull();
  expect(await conn.place.history()).toEqual(['']);
  const broken = { ...conn, callTool: async () => ({ content: [{ type: 'text', text: 'no' }] }) };
  expect(await insertProp(broken, 'tree')).toMatchObject({
    code: 'error',
    text: 'Studio could not add the Tree: no',
  });
  const lost = { ...conn, callTool: () => Promise.reject(new Error('closed')) };
  expect(await insertProp(lost, 'tree')).toMatchObject({ text: 'Could not add the Tree: closed' });
  expect(await insertProp({ ...conn, tools: [] }, 'tree')).toMatchObject({ code: 'no_tool' });
  expect(await insertProp({ ...conn, connected: false }, 'tree')).toMatchObject({
    code: 'not_connected',
  });
  expect(() => buildPropLuau({ ...PROPS[0]!, label: 'A"..' })).toThrow('bad prop');
});

describe('played', () => {
  test('a jump pad throws up, a coin counts and comes back, a checkpoint is where one returns', async () => {
    const put = (id: string, x: number) =>
      conn.place.run(`
        workspace.CurrentCamera.CFrame = CFrame.new(${x}, 10, 0)
        ${buildPropLuau(PROPS.find((prop) => prop.id === id))}`);
    await put('jumppad', 0);
    await put('coin', 40);
    await put('checkpoint', -40);
    await put('checkpoint', -80);
    const { errors, printed } = await conn.place.play(`
      local mia, tom = studio.join("Mia"), studio.join("Tom")
      task.wait(1)
      local function height(player) return player.Character:GetPivot().Position.Y end
      studio.put(mia, workspace["Jump Pad"].Pad)
      local top = 0
      for _ = 1, 90 do
        top = math.max(top, height(mia))
        task.wait()
      end
      print("thrown", top > 20)
      studio.put(mia, Vector3.new(80, 0, 40))

      local coin = workspace.Coin.Coin
      studio.walk(tom, Vector3.new(40, 0, -12))
      studio.put(tom, Vector3.new(0, 0, 40))
      print(tom.leaderstats.Coins.Value, coin.Transparency)
      task.wait(6)
      studio.walk(tom, Vector3.new(40, 0, -12))
      print(tom.leaderstats.Coins.Value, mia:FindFirstChild("leaderstats"))

      local pads = {}
      for _, model in workspace:GetChildren() do
        if model.Name == "Checkpoint" then table.insert(pads, model.CheckpointPad) end
      end
      studio.put(mia, pads[2])
      mia.Character.Humanoid.Health = 0
      tom.Character.Humanoid.Health = 0
      task.wait(7)
      local away = mia.Character:GetPivot().Position - pads[2].Position
      print(math.round(away.X), math.round(away.Z), (tom.Character:GetPivot().Position - pads[2].Position).Magnitude > 30)`);
    expect(errors).toEqual([]);
    expect(printed).toEqual(['thrown true', '1 1', '2 nil', '0 0 true']);
  });
});

test('a prop waits for no Build and holds off the next', async () => {
  let held = false;
  let refusal: ReturnType<Parameters<typeof propHandlers>[0]['newPlace']['refusal']> = null;
  const engines = { engine: 'roblox' as 'roblox' | 'godot' };
  const handlers = propHandlers({
    engines,
    studio: conn,
    newPlace: { refusal: () => refusal },
    isBuilding: () => held,
    holdBuilds: () => {
      if (held) return null;
      held = true;
      return () => {
        held = false;
      };
    },
  });
  const adding = handlers['insert-prop']('tree');
  expect(await handlers['insert-prop']('rock')).toMatchObject({
    text: 'Please wait until the build finishes.',
  });
  expect(await adding).toMatchObject({ ok: true });
  expect(held).toBe(false);
  expect(await handlers['insert-prop']('TREE')).toEqual({ ok: false, text: 'Unknown prop.' });
  engines.engine = 'godot';
  expect(await handlers['insert-prop']('tree')).toMatchObject({
    text: 'Props are Roblox only for now.',
  });
  refusal = { ok: false, code: 'new_place_required', text: 'First' };
  held = true;
  expect(await handlers['insert-prop']('tree')).toBe(refusal);
});
