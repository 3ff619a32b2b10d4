import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { installCode } from '../../src/main/content/recipes/install';
import { createLibrary } from '../../src/main/content/recipes/library';
import { withRecipeTool } from '../../src/main/content/recipes/recipe-tool';
import { resultText } from '../../src/main/engines';
import { openPlace, type Place, type ScriptAnswer } from '../studio/place';
import { openStudio } from '../studio/place-conn';

const recipes = createLibrary().list('roblox');
const PLAYS = join(import.meta.dirname, 'roblox');
const recipe = (id: string) => recipes.find((each) => each.id === id)!;

/** What every play has: two players, and a way to say what must hold. On one line, so that errors name the play's own. */
const BEGIN = `
  local function text(value)
    if type(value) ~= "table" then return tostring(value) end
    local all = {}
    for i = 1, 5 do all[i] = tostring(value[i]) end
    return table.concat(all, ", ")
  end
  local function check(what, is, should)
    if text(is) ~= text(should) then error(\`{what}: {text(is)} instead of {text(should)}\`, 2) end
  end
  local function near(player, place, reach)
    local at = if typeof(place) == "Vector3" then place else place.Position
    return (player.Character:GetPivot().Position - at).Magnitude < (reach or 8)
  end
  local mia, tom = studio.join("Mia"), studio.join("Tom")
  task.wait(1)
`.replaceAll('\n', ' ');

function expectFine({ error, errors }: ScriptAnswer) {
  expect({ error, errors }).toEqual({ error: undefined, errors: [] });
}

async function install(place: Place, id: string, settings: object = {}): Promise<string> {
  const answer = await place.run(installCode(recipe(id), settings));
  expectFine(answer);
  const { values } = answer;
  expect(values![0]).toMatch(new RegExp(`^BVL_RECIPE_OK ${id} `));
  return values![0]!.slice(`BVL_RECIPE_OK ${id} `.length);
}

test('every recipe has its play', () => {
  expect(readdirSync(PLAYS)).toEqual(recipes.map(({ id }) => `${id}.luau`));
});

test.each(recipes)('$id works alone, and one undo takes it back', async ({ id }) => {
  const play = readFileSync(join(PLAYS, `${id}.luau`), 'utf8');
  const place = await openPlace();
  const before = await place.describe('');
  await install(place, id, JSON.parse(/^-- (\{.*)/.exec(play)?.[1] ?? '{}'));
  expectFine(await place.play(BEGIN + play));
  await place.run('game:GetService("ChangeHistoryService"):Undo()');
  expect(await place.describe('')).toEqual(before);
});

test("the game's own script finds its stats, and the recipes' beside them", async () => {
  const place = await openPlace();
  await install(place, 'coin');
  // As beginners are shown it: without a look at what is there.
  await place.run(`
    local script = Instance.new("Script")
    script.Name = "Gold"
    script.Source = [[
      game.Players.PlayerAdded:Connect(function(player)
        local stats = Instance.new("Folder")
        stats.Name = "leaderstats"
        stats.Parent = player
        for _, name in { "Gold", "Coins" } do
          local value = Instance.new("IntValue")
          value.Name = name
          value.Parent = stats
        end
        task.wait(0.5)
        player.leaderstats.Gold.Value += 5
      end)
    ]]
    script.Parent = game.ServerScriptService`);
  expectFine(
    await place.play(`${BEGIN}
      local found = {}
      for _, each in mia:GetChildren() do
        if each.Name == "leaderstats" then table.insert(found, #each:GetChildren()) end
      end
      check("one folder with both", found, { 2 })
      check("and it counts", mia.leaderstats.Gold.Value, 5)`),
  );
});

test('an install says what became of a list in a guessed form', async () => {
  const place = await openPlace();
  const Items = [
    { name: 'Sword', cost: 50 },
    { Name: 'Hat', Price: 5, Kind: 'Tool', Amount: 1 },
  ];
  expect(await install(place, 'shop_ui', { Items })).toBe(
    'items: Sword (Price 0*, Kind WalkSpeed*, Amount 24*); Hat (Price 5, Kind Tool). * = by default',
  );
  const Eggs = ['Cloud Egg and Thunder Egg'];
  expect(await install(place, 'pet_sim', { Eggs })).toContain('Basic Egg* (Price 0*); ');
});

test('a text in place of a list is told, with the list that is there', async () => {
  const tools = withRecipeTool(await openStudio(), 'roblox');
  const config = { leaderboard: { Stats: 'Apples' } };
  const call = { names: ['leaderboard'], install: true, config };
  const answer = resultText(await tools!.callTool('get_recipe', call));
  expect(answer).toContain('stats=Coins,Wins');
  expect(answer).toContain(
    '(Not taken as given; instead: Stats = {"Coins","Wins"} (table) names in the order shown.)',
  );
});

test('a leaderboard that is installed again keeps and saves what it had', async () => {
  const place = await openPlace();
  await install(place, 'leaderboard', { Stats: ['Gems'], StoreName: 'Mine' });
  expect(await install(place, 'leaderboard', { Stats: ['Coins'] })).toBe(
    'stats=Coins,Gems save=true',
  );
  const { values } = await place.run(
    'return game.ServerScriptService.BVL_Leaderboard:GetAttribute("StoreName")',
  );
  expect(values).toEqual(['Mine']);
});

test('what saved coins have bought is still there at the next visit', async () => {
  const place = await openPlace();
  await install(place, 'leaderboard', { Stats: ['Coins'] });
  await install(place, 'shop_ui');
  const visit = () =>
    place.play(
      `local mia = studio.join("Mia")
       task.wait(2)
       local humanoid = mia.Character.Humanoid
       local before = humanoid.WalkSpeed
       mia.leaderstats.Coins.Value += 10
       studio.press(mia, "SHOP")
       studio.press(mia, "Speed Boost")
       task.wait(1)
       local coins, gate = mia.leaderstats.Coins.Value, mia:GetAttribute("BoughtGate")
       mia:SetAttribute("BoughtGate", true)
       mia:SetAttribute("BoughtAt", Vector3.one) -- No data store takes it.
       studio.leave(mia)
       return before, humanoid.WalkSpeed, coins, gate`,
      { published: true },
    );
  expect((await visit()).values).toEqual(['16', '24', '0', 'nil']);
  expect((await visit()).values).toEqual(['24', '24', '10', 'true']);
});

test('all building blocks play together for a minute', async () => {
  const blocks = recipes.filter(({ id }) => !/_(game|sim)$/.test(id));
  const place = await openPlace();
  for (const { id } of blocks) await install(place, id);
  expect(await place.history()).toHaveLength(blocks.length);
  expectFine(await place.play(`${BEGIN} task.wait(60)`));
  // A minute with thirty things going on is seconds of work, and many of them on a busy machine.
});

test.each([
  ['', 'nothing is left of an install that fails'],
  [
    'game:GetService("ChangeHistoryService"):TryBeginRecording("Another")',
    'also while Studio records something else',
  ],
])('%s%s', async (first) => {
  const place = await openPlace();
  const before = await place.describe('');
  await place.run(first);
  const failed = await place.run(installCode(recipe('shop_ui'), {}), { failAfter: 12 });
  expect(failed.error).toBeTruthy();
  expect(failed.values).toBeUndefined();
  expect(await place.describe('')).toEqual(before);
  await install(place, 'coin');
});

test('settings are values, whatever they say', async () => {
  const given = { Position: [0, 0, -20], Color: '#ffcc00', Speed: 9 };
  expect(installCode(recipe('door'), given).split('\n')[0]).toBe(
    'local OVERRIDES = {Position = Vector3.new(0, 0, -20), Color = Color3.fromRGB(255, 204, 0)}',
  );
  const tools = withRecipeTool(await openStudio(), 'roblox');
  const settings = { ...given, Name: 'A "door"\\\r\n]==] 🚪 .. error("ran")' };
  const answer = await tools!.callTool('get_recipe', {
    names: ['Doors'],
    install: true,
    config: { door: settings },
  });
  const lines = resultText(answer).split('\n');
  const name = 'A "door"\\ ]==]  .. error("ran")';
  expect(lines[0]).toBe(`### door: installed. BVL_RECIPE_OK door Workspace.${name} at 0, 0, -20`);
  expect(lines.at(-1)).toBe(
    '(Ignored unknown config: Speed. Options: Position, Size, Color, Name, AutoClose, Prompt.)',
  );
});

test('installed twice, there are two of them and one script', async () => {
  const place = await openPlace();
  await install(place, 'door');
  await install(place, 'door', { Name: 'Gate', Position: [20, 0, -20] });
  await install(place, 'checkpoint', { Count: 5 });
  // What Studio keeps of deleted things is no part of the game.
  await place.run(`
    local kept = Instance.new("Folder", game.ServerStorage)
    workspace.Checkpoints.Parent = kept`);
  expect(await install(place, 'checkpoint', { Count: 0 })).toBe(
    'stages 1-1 in Workspace.Checkpoints',
  );
  const played = await place.play(`${BEGIN}
    check("scripts", #game.ServerScriptService:GetChildren(), 2)
    for _, door in { workspace.Door, workspace.Gate } do
      local low = door.Position.Y
      studio.put(mia, door.Position + Vector3.new(0, -4, 5))
      studio.press(mia, door.Prompt)
      task.wait(2)
      check("open", door.Position.Y > low + 5, true)
      task.wait(3)
      check("closed", door.Position.Y, low)
    end`);
  expectFine(played);
});

test.each([
  {
    id: 'leaderboard',
    store: 'BVL_PlayerStats',
    key: 'Player_1',
    kept: '{ Coins = 40, Wins = 2 }',
    shown: 'mia.leaderstats.Coins.Value + mia.leaderstats.Wins.Value',
    loaded: '42',
    plays: 'mia.leaderstats.Coins.Value += 1',
    warns: ['Could not load stats for Mia; they will not be saved this visit.'],
  },
  {
    id: 'pet_sim',
    store: 'BVL_PetSim',
    key: '1',
    kept: `'{"coins":70,"pets":[{"kind":"Fox","r":5}]}'`,
    shown: 'mia.leaderstats.Coins.Value + mia:GetAttribute("BVL_PetPower")',
    loaded: '90',
    plays: 'studio.put(mia, workspace.BVL_PetSim.EggStand) task.wait(2)',
    warns: ['Could not load the pets of Mia; they will not be saved this visit.'],
  },
  {
    id: 'obby_game',
    store: 'BVL_ObbyBest',
    key: '1',
    kept: '1.5',
    shown: 'mia.leaderstats.Best.Value',
    loaded: '1.5',
    plays: `local course = workspace.BVL_ObbyGame
      studio.put(mia, course.Stage7) task.wait(3) studio.put(mia, course.Stage8) task.wait(1)`,
    warns: [],
  },
])('$id keeps what players have, also when it could not be loaded', async (row) => {
  const place = await openPlace();
  await install(place, row.id);
  const visit = (how: string) =>
    place.play(
      `${how}
       local mia = studio.join("Mia")
       task.wait(8)
       studio.data({})
       local shown = ${row.shown}
       ${row.plays}
       studio.leave(mia)
       task.wait(2)
       return shown, game:GetService("HttpService"):JSONEncode(studio.saved("${row.store}")["${row.key}"])`,
      { published: true },
    );
  const first = await visit(`studio.save("${row.store}", { ["${row.key}"] = ${row.kept} })`);
  expectFine(first);
  expect(first.values![0]).toBe(row.loaded);
  const second = await visit('studio.data({ fails = "Roblox is busy" })');
  expectFine(second);
  expect(second.values).toEqual(['0', first.values![1]]);
  expect(second.printed).toEqual(row.warns);
  const third = await visit('');
  expect(third.values![0]).not.toBe('0');
});
