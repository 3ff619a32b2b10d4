import { beforeEach, expect, test } from 'vitest';
import { openStudio, type PlaceConn } from '../../../../test/studio/place-conn';
import { resultText, type ToolArgs } from '../../engines';
import { RESULT_NOTE, withBotTool } from './bot-tool';
import { BRAIN, installLuau, settingsOf } from './install-luau';

let conn: PlaceConn;
beforeEach(async () => {
  conn = await openStudio();
});

async function add(args: ToolArgs): Promise<string> {
  return resultText(await withBotTool(conn).callTool('add_shooter_bots', args));
}

test('settings are read as numbers and kept in their ranges', () => {
  const usual = settingsOf({});
  expect(settingsOf({ health: 'many', range: undefined, damage: Number.NaN })).toEqual(usual);
  const counts = [0, 31, 2.5, '7', null, '', 'x'].map((count) => settingsOf({ count }).Count);
  expect(counts).toEqual([1, 30, 3, 7, 1, 1, 6]);
  expect(
    settingsOf({ mode: 'FFA', accuracy: 1, fire_rate: 0.1, range: 5, respawn_time: -3 }),
  ).toEqual({
    ...usual,
    Mode: 'teams',
    Accuracy: 0.95,
    FireRate: 0.5,
    Range: 20,
    RespawnTime: 0,
  });
});

test('an install is one step of Studio’s undo, and another one changes the settings', async () => {
  const points = Array.from({ length: 50 }, (_, x) => ({ x, y: 2, z: 0, team: 'Red "Team"!' }));
  expect(await add({ spawn_points: [{ x: 1, y: 2 }, null, ...points] })).toBe(
    `BVL_BOTS_OK count=6 mode=teams accuracy=0.45 spawns=38\n${RESULT_NOTE}`,
  );
  expect(await add({ count: 2, mode: 'ffa' })).toMatch(/^BVL_BOTS_OK count=2 mode=ffa .*0.45\n/);
  expect(await conn.place.history()).toEqual(['Vellumo shooter bots', 'Vellumo shooter bots']);
  const script = await conn.place.describe('ServerScriptService.BVL_ShooterBots');
  expect(script).toMatchObject({
    properties: { Source: BRAIN },
    attributes: { ...settingsOf({}), Count: 2, Mode: 'ffa' },
  });
  const spawns = await conn.place.describe('Workspace.BVL_BotSpawns');
  expect(spawns!.children).toHaveLength(38);
  expect(spawns!.children![37]).toMatchObject({
    name: 'BotSpawn38',
    attributes: { Team: 'Red Team' },
  });

  await add({ spawn_points: [{ x: 0, y: 0, z: 0 }] });
  await conn.place.run('game:GetService("ChangeHistoryService"):Undo()');
  expect(await conn.place.describe('Workspace.BVL_BotSpawns')).toEqual(spawns);
  expect(await conn.place.describe('ServerScriptService.BVL_ShooterBots')).toEqual(script);
});

test('a failed install leaves nothing behind and is told', async () => {
  const before = await conn.place.describe('');
  const luau = installLuau({ spawn_points: [{ x: 0, y: 0, z: 0 }] });
  for (const failAfter of [1, 2, 3]) {
    expect((await conn.place.run(luau, { failAfter })).error).toBeTruthy();
    expect(await conn.place.describe('')).toEqual(before);
  }
  expect(await conn.place.history()).toEqual([]);

  const none = withBotTool({ ...conn, tools: [] });
  expect(none.tools).toEqual([]);
  expect(await none.callTool('add_shooter_bots')).toMatchObject({ isError: true });
  const broken = { ...conn, callTool: async () => ({ content: [{ type: 'text', text: 'no' }] }) };
  expect(resultText(await withBotTool(broken).callTool('add_shooter_bots'))).toBe(
    'ERROR: Adding the bots failed: no',
  );
});

const ARENA = `
  local function wall(x, z, width, depth, height)
    local part = Instance.new("Part", workspace)
    part.Anchored, part.Size = true, Vector3.new(width, height or 12, depth)
    part.Position = Vector3.new(x, part.Size.Y / 2, z)
    return part
  end
  workspace.SpawnLocation.Position = Vector3.new(0, 0.5, 30)`;

test('a bot finds its way round a wall, shoots only what it sees, and comes back until it is switched off', async () => {
  await conn.place.run(`${ARENA} wall(0, 0, 60, 2)`);
  await add({
    count: 1,
    accuracy: 0.95,
    damage: 5,
    respawn_time: 2,
    spawn_points: [{ x: 0, y: 0.5, z: -30 }],
  });
  const { errors, values } = await conn.place.play(`
    local mia = studio.join("Mia")
    local body = mia.Character.Humanoid
    studio.put(mia, Vector3.new(0, 0, 2.3)) -- leaning on the wall
    local shots = {}
    workspace:WaitForChild("BVL_Bots").ChildAdded:Connect(function(object)
      if object.Name == "Shot" then
        local bot = workspace.BVL_Bots.BoltBot.HumanoidRootPart.Position
        table.insert(shots, math.abs(bot.X) > 28 or bot.Z > 0)
      end
    end)
    local from = os.clock()
    repeat task.wait(0.1) until body.Health < 100 or os.clock() - from > 30
    local wasHit = body.Health < 100 and body:GetAttribute("LastHitBy")
    local sawHer = #shots > 0 and not table.find(shots, false)

    local first = workspace.BVL_Bots.BoltBot
    first.Humanoid.Health = 0
    task.wait(1)
    local count = #shots
    task.wait(0.9)
    local restsDead = #shots == count and first.Parent ~= nil
    task.wait(0.5)
    local second = workspace.BVL_Bots.BoltBot
    local isBack = second ~= first and first.Parent == nil and second.Humanoid.Health == 100

    -- Off the map.
    second:PivotTo(CFrame.new(0, -600, 0))
    task.wait(4)
    local third = workspace.BVL_Bots:FindFirstChild("BoltBot")
    local isBackAgain = third ~= nil and third ~= second

    game.ServerScriptService.BVL_ShooterBots.Enabled = false
    task.wait(9)
    local place = third:GetPivot().Position
    count = #shots
    third.Humanoid.Health = 0
    task.wait(4)
    local isOver = #shots == count and (third:GetPivot().Position - place).Magnitude < 1 and #workspace.BVL_Bots:GetChildren() == 1
    return wasHit, sawHer, restsDead, isBack, isBackAgain, isOver`);
  expect({ errors, values }).toEqual({
    errors: [],
    values: ['BoltBot', 'true', 'true', 'true', 'true', 'true'],
  });
});

test('whoever is badly hurt takes cover', async () => {
  await conn.place.run(`${ARENA} wall(0, -30, 8, 2, 8)`);
  await add({ count: 1, damage: 1, spawn_points: [{ x: 20, y: 0.5, z: -20 }] });
  const { errors, values } = await conn.place.play(`
    studio.join("Mia")
    local function hides()
      local at = workspace.BVL_Bots.BoltBot:GetPivot().Position
      return math.abs(at.X) < 5 and at.Z < -31
    end
    task.wait(0.5)
    workspace.BVL_Bots.BoltBot.Humanoid.Health = 30
    local from = os.clock()
    repeat task.wait(0.1) until hides() or os.clock() - from > 8
    return hides()`);
  expect({ errors, values }).toEqual({ errors: [], values: ['true'] });
});

test('teams are even and spare their own', async () => {
  await conn.place.run(`
    for name, color in { Red = "Bright red", Blue = "Bright blue" } do
      local team = Instance.new("Team", game.Teams)
      team.Name, team.TeamColor = name, BrickColor.new(color)
    end`);
  await add({ count: 17, damage: 1 });
  const { errors, values } = await conn.place.play(`
    local mia = studio.join("Mia")
    task.wait(8)
    local size, teamOf = { Red = 0, Blue = 0 }, {}
    for _, bot in game:GetService("CollectionService"):GetTagged("BVLBot") do
      teamOf[bot.Name] = bot:GetAttribute("Team")
      size[teamOf[bot.Name]] += 1
    end
    size[mia.Team.Name] += 1
    local hits, own = 0, 0
    for name, team in teamOf do
      local by = workspace.BVL_Bots[name].Humanoid:GetAttribute("LastHitBy")
      hits += if by then 1 else 0
      own += if by and teamOf[by] == team then 1 else 0
    end
    return size.Red, size.Blue, hits > 5, own, teamOf.BoltBot17 ~= nil`);
  expect({ errors, values }).toEqual({ errors: [], values: ['9', '9', 'true', '0', 'true'] });
});
