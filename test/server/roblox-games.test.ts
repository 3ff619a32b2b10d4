import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { BuildSession, runBuild } from '../../src/main/ai';
import { getTemplate, withRecipeTool } from '../../src/main/content';
import { buildPropLuau } from '../../src/main/content/props/catalogue';
import { getProp } from '../../src/main/content/props/insert-prop';
import { gameCode } from '../../src/server/ai/builder/roblox';
import { changeGame, newGame } from '../../src/server/ai/builder/wish';
import { openPlace, type Place } from '../studio/place';
import { openStudio } from '../studio/place-conn';
import { type LocalServer, localServer } from './local-server';

let place: Place;
beforeAll(async () => {
  place = await openPlace();
});

const WISHES = {
  jump: 'a frog hops over lava with 20 platforms and 2 snakes',
  collect: 'a girl rescues 12 kittens from robots',
  race: 'a race in the snow with 1 lap',
  shoot: 'a knight fights 2 skeletons at night, 2 waves',
  maze: 'a mouse looks for 4 cheeses in a maze with a cat',
};
const BALL_GAMES = ['a soccer game', 'a basketball game', 'a bowling game'];

/** Joins, touches everything that can be touched, and hits whoever can be hit. */
const PLAY = `
  local Tags = game:GetService("CollectionService")
  local player = studio.join("Mia")
  task.wait(1)
  local root = player.Character.HumanoidRootPart
  for _, tag in { "GameItem", "GameCheckpoint", "GameGate", "GameGoal" } do
    local parts = Tags:GetTagged(tag)
    table.sort(parts, function(a, b)
      return (a:GetAttribute("Order") or 0) < (b:GetAttribute("Order") or 0)
    end)
    for _, part in parts do
      studio.touch(root, part)
    end
  end
  local weapon = player.Character:FindFirstChildOfClass("Tool")
  if weapon then
    for _ = 1, 20 do
      studio.fire(weapon, "Activated")
      task.wait(0.5)
    end
  end
  return player.leaderstats.Wins.Value`;

/** Runs with the ball before the goal, or to the line, and kicks it into the other corner, or at a pin. */
const PLAY_BALL = `
  local Tags = game:GetService("CollectionService")
  local player = studio.join("Mia")
  local ball = Tags:GetTagged("GameBall")[1]
  local pins = Tags:GetTagged("GamePin")
  local line, side = if #pins > 0 then -20 else -96, 9
  for i = 1, 2000 do
    task.wait(0.1)
    for _, pin in pins do
      side = if pin.Anchored then pin.Position.X else side
    end
    local here = Vector3.new(ball.Position.X, 3, ball.Position.Z)
    if player.leaderstats.Wins.Value > 0 then
      break
    elseif not ball.ProximityPrompt.Enabled or not player.Character then
      continue
    elseif here.Z > line then
      local to = Vector3.new(side, 3, line - 6)
      player.Character.HumanoidRootPart.CFrame = CFrame.lookAt(here - (to - here).Unit * 2, to)
    else
      player.Character.HumanoidRootPart.CFrame = CFrame.lookAt(here + Vector3.new(0, 0, 5), Vector3.new(-side, 3, -118))
      pcall(studio.press, player, ball.ProximityPrompt)
      side = if #pins > 0 then side else -side
    end
  end
  return player.leaderstats.Wins.Value`;

describe('a Roblox game', () => {
  test.for(Object.entries(WISHES))('%s is built and can be won', async ([kind, wish]) => {
    const settings = newGame(wish);
    expect(settings.KIND).toBe(kind);
    const built = await place.run(gameCode(settings));
    expect(built.error ?? built.values).toEqual([expect.stringMatching(/^Built /)]);
    const played = await place.play(PLAY);
    expect(played).toMatchObject({ errors: [], values: ['1'] });
  });

  test.for(['jump', 'collect', 'maze'] as const)('the boss comes last: %s', async (kind) => {
    const { settings } = changeGame(newGame(WISHES[kind]), 'add a boss at the end', 'roblox');
    await place.run(gameCode(settings));
    const played = await place.play(`${PLAY.replace('return player', 'local before = player')}
      for _ = 1, 4 do
        studio.touch(root, workspace.VellumoGame.Star)
      end
      return before, player.leaderstats.Wins.Value`);
    expect(played).toMatchObject({ errors: [], values: ['0', '1'] });
  });

  test('whoever is beaten in a fight leaves something to pick up', async () => {
    await place.run(gameCode(newGame(WISHES.shoot)));
    const played = await place.play(`${PLAY.replace(/return .*$/, '')}
      local like, found = Tags:GetTagged("GameItem")[1], 0
      for _, stat in player.leaderstats:GetChildren() do
        found -= if stat.Name == "Wins" then 0 else stat.Value
      end
      root = player.Character.HumanoidRootPart
      for _, thing in workspace.VellumoGame:GetChildren() do
        if thing.Name == like.Name and not Tags:HasTag(thing, "GameItem") then
          studio.touch(root, thing)
        end
      end
      for _, stat in player.leaderstats:GetChildren() do
        found += if stat.Name == "Wins" then 0 else stat.Value
      end
      return found`);
    expect(played).toMatchObject({ errors: [], values: ['4'] });
  });

  test('whoever leaves the road of a Roblox race comes back to it', async () => {
    await place.run(gameCode(newGame(WISHES.race)));
    const played = await place.play(`
      local character = studio.join("Mia").Character
      local root = character.HumanoidRootPart
      local function after(x)
        character:PivotTo(CFrame.new(x, 4, -50))
        task.wait(1)
        return math.round(math.abs(root.Position.X))
      end
      return after(-20), after(-70)`);
    expect(played).toMatchObject({ errors: [], values: ['20', '0'] });
  });

  test('a Roblox race can be lost: whoever stops is overtaken, and all begin anew', async () => {
    await place.run(gameCode(newGame('a race with horses', 'roblox')));
    const played = await place.play(`
      local player = studio.join("Mia")
      task.wait(1)
      local rival = game:GetService("CollectionService"):GetTagged("GameRival")[1]
      local before = rival.Position
      task.wait(2)
      local waits = (rival.Position - before).Magnitude < 1
      local character = player.Character
      studio.put(player, Vector3.new(0, 1, -40))
      task.wait(90)
      return waits, player.Character ~= character, player.leaderstats.Wins.Value`);
    expect(played).toMatchObject({ errors: [], values: ['true', 'true', '0'] });
  });

  test('after a win the next level comes, with one foe more and at another time of day', async () => {
    await place.run(gameCode(newGame('a girl collects 3 apples, watch out for 2 bats', 'roblox')));
    const played = await place.play(`
      local Tags, Lighting = game:GetService("CollectionService"), game:GetService("Lighting")
      local player = studio.join("Mia")
      task.wait(1)
      local function left()
        local count = 0
        for _, thing in Tags:GetTagged("GameItem") do
          count += if thing:GetAttribute("Gone") then 0 else 1
        end
        return count
      end
      local hour = Lighting.ClockTime
      for _, thing in Tags:GetTagged("GameItem") do
        studio.touch(player.Character.HumanoidRootPart, thing)
      end
      local atFeast = left()
      task.wait(7)
      local new = Tags:GetTagged("GameEnemy")[3]
      studio.touch(player.Character.HumanoidRootPart, new)
      return atFeast, left(), Lighting.ClockTime ~= hour, player.Character.Humanoid.Health < 100`);
    expect(played).toMatchObject({ errors: [], values: ['0', '3', 'true', 'true'] });
  });

  test('whoever waits for something in a Roblox game gets it from its stand', async () => {
    await place.run(gameCode(newGame('a restaurant', 'roblox')));
    const played = await place.play(`
      local Tags = game:GetService("CollectionService")
      local player = studio.join("Mia")
      task.wait(1)
      local root = player.Character.HumanoidRootPart
      local customers = Tags:GetTagged("GameItem")
      studio.touch(root, customers[1])
      local before = player.leaderstats.customers.Value
      for _, customer in customers do
        for _, stand in Tags:GetTagged("GameStand") do
          if stand.Name == customer:GetAttribute("Wants") then
            studio.touch(root, stand)
          end
        end
        task.wait(1.1)
        studio.touch(root, customer)
      end
      return before, player.leaderstats.customers.Value, player.leaderstats.Wins.Value`);
    expect(played).toMatchObject({ errors: [], values: ['0', '8', '1'] });
  });

  test('in a Roblox game to learn with, right answers win, and what went wrong comes again', async () => {
    await place.run(gameCode(newGame('counting to 10', 'roblox')));
    const played = await place.play(`
      local player = studio.join("Mia")
      task.wait(1)
      local right, asked = {}, 0
      for _, task in game:GetService("HttpService"):JSONDecode(workspace.VellumoGame:GetAttribute("Settings")).LEARN.tasks do
        for _, step in task.steps do
          right[(if task.shows then #task.shows else "") .. step[1]] = step[2]
        end
      end
      while player.leaderstats.Wins.Value == 0 and asked < 40 do
        task.wait(1)
        local answers = game:GetService("CollectionService"):GetTagged("GameAnswer")
        local text = player.PlayerGui.VellumoTask.TextLabel.Text
        local pictures, sum = string.match(text, "^(.-)  (.+)$")
        local answer = right[(if pictures == "" then "" else utf8.len(pictures)) .. sum]
        if #answers > 1 and answer then
          asked += 1
          for _, part in answers do
            if (part.Name == answer) == (asked ~= 2) then
              studio.touch(player.Character.HumanoidRootPart, part)
              break
            end
          end
        end
      end
      return asked, player.leaderstats.Wins.Value`);
    expect(played).toMatchObject({ errors: [], values: ['11', '1'] });
  });

  test('whoever runs into a fence stumbles back, and whoever jumps gets over', async () => {
    const settings = newGame('a horse that jumps over fences', 'roblox');
    await place.run(gameCode(settings));
    const played = await place.play(`
      local Tags = game:GetService("CollectionService")
      local player = studio.join("Mia")
      task.wait(1)
      local root = player.Character.HumanoidRootPart
      local fence = Tags:GetTagged("GameHurdle")[1]
      local function after(high)
        root.CFrame = CFrame.new(fence.Position + Vector3.new(0, high, 0))
        studio.touch(root, fence)
        task.wait(1.1)
        return root.Position.Z > fence.Position.Z + 3
      end
      local low, high = after(1), after(6)
      studio.touch(root, Tags:GetTagged("GameGoal")[1])
      return low, high, player.leaderstats.Wins.Value`);
    expect(played).toMatchObject({ errors: [], values: ['true', 'false', '1'] });
  });

  test('whoever eats grows, and can then eat those that were too big before', async () => {
    await place.run(gameCode(newGame('a shark that eats 4 fish and gets bigger', 'roblox')));
    const played = await place.play(`
      local Tags = game:GetService("CollectionService")
      local player = studio.join("Mia")
      task.wait(1)
      local root, humanoid = player.Character.HumanoidRootPart, player.Character.Humanoid
      local small, crabs = player.Character:GetScale(), Tags:GetTagged("GameEnemy")
      studio.touch(root, crabs[1])
      local wasHurt = humanoid.Health < humanoid.MaxHealth
      for _, fish in Tags:GetTagged("GameItem") do
        studio.touch(root, fish)
      end
      local wins = player.leaderstats.Wins.Value
      task.wait(1.1)
      for _, crab in crabs do
        studio.touch(root, crab)
      end
      return wasHurt, player.Character:GetScale() > 2 * small, wins, player.leaderstats.Wins.Value`);
    expect(played).toMatchObject({ errors: [], values: ['true', 'true', '0', '1'] });
  });

  test('a snake has a tail that follows it, and gets longer with each apple', async () => {
    await place.run(gameCode(newGame('a snake', 'roblox')));
    const played = await place.play(`
      local apples = game:GetService("CollectionService"):GetTagged("GameItem")
      local player = studio.join("Mia")
      task.wait(1)
      local root = player.Character.HumanoidRootPart
      for i = 1, 5 do
        studio.touch(root, apples[i])
      end
      root.CFrame += Vector3.new(0, 0, 20)
      task.wait(0.5)
      local links, far = 0, 0
      for _, part in workspace.VellumoGame:GetChildren() do
        if part.Name == "Link" then
          links += 1
          far = math.max(far, (part.Position - root.Position).Magnitude)
        end
      end
      return links, far < 18`);
    expect(played).toMatchObject({ errors: [], values: ['8', 'true'] });
  });

  test('what rises in a Roblox game sinks again for whoever it caught', async () => {
    await place.run(gameCode(newGame('the lava is rising and you climb a tower', 'roblox')));
    const played = await place.play(`
      local Tags = game:GetService("CollectionService")
      local player = studio.join("Mia")
      local lava = Tags:GetTagged("GameDanger")[1]
      task.wait(30)
      local high = lava.Position.Y
      studio.touch(player.Character.HumanoidRootPart, lava)
      local low = lava.Position.Y
      task.wait(6)
      studio.touch(player.Character.HumanoidRootPart, Tags:GetTagged("GameGoal")[1])
      return high > 25, low < 1, player.leaderstats.Wins.Value`);
    expect(played).toMatchObject({ errors: [], values: ['true', 'true', '1'] });
  });

  test('what falls comes down to be caught, and hurts whoever was to dodge it', async () => {
    const down = `
      local Tags = game:GetService("CollectionService")
      local player = studio.join("Mia")
      local thing = Tags:GetTagged("GameFalling")[1] or Tags:GetTagged("GameItem")[1]
      local before = thing.Position.Y
      task.wait(1)
      local fell = thing.Position.Y < before - 9
      studio.touch(player.Character.HumanoidRootPart, thing)
      return fell, thing:GetAttribute("Gone") == true, player.Character.Humanoid.Health`;
    await place.run(gameCode(newGame('oranges fall from the tree and i catch them', 'roblox')));
    expect(await place.play(down)).toMatchObject({ errors: [], values: ['true', 'true', '100'] });
    await place.run(gameCode(newGame('dodge the meteors', 'roblox')));
    expect(await place.play(down)).toMatchObject({ errors: [], values: ['true', 'false', '80'] });
  });

  test.for(BALL_GAMES)('%s can be won', async (wish) => {
    const built = await place.run(gameCode(newGame(wish)));
    expect(built.error ?? built.values).toEqual([expect.stringMatching(/^Built /)]);
    expect(await place.play(PLAY_BALL)).toMatchObject({ errors: [], values: ['1'] });
  });

  test('brings a player back to the last checkpoint after a fall', async () => {
    await place.run(gameCode(newGame(WISHES.jump)));
    const played = await place.play(`
      local Tags = game:GetService("CollectionService")
      local player = studio.join("Mia")
      task.wait(1)
      local flag = Tags:GetTagged("GameCheckpoint")[1]
      studio.touch(player.Character.HumanoidRootPart, flag)
      studio.touch(player.Character.HumanoidRootPart, Tags:GetTagged("GameDanger")[1])
      local fell = player.Character.Humanoid.Health == 0
      return fell, player.RespawnLocation:IsDescendantOf(flag)`);
    expect(played).toMatchObject({ errors: [], values: ['true', 'true'] });
  });

  test('sends cars over the road that somebody crosses, and from its end back to its beginning', async () => {
    await place.run(gameCode(newGame('a girl on a horse crosses the road', 'roblox')));
    const played = await place.play(`
      local player = studio.join("Mia")
      local car = game:GetService("CollectionService"):GetTagged("GameEnemy")[1]
      local far, last, turns = 0, car.Position.X, 0
      for _ = 1, 70 do
        task.wait(0.1)
        local step = car.Position.X - last
        last = car.Position.X
        far += if math.abs(step) < 20 then math.abs(step) else 0
        turns += if math.abs(step) > 100 then 1 else 0
      end
      return far > 150, turns, player.Character.HumanoidRootPart:FindFirstChild("Ride") ~= nil`);
    expect(played).toMatchObject({ errors: [], values: ['true', '1', 'true'] });
  });

  test('has friends that go along with the player', async () => {
    await place.run(gameCode(newGame('a girl with her pet dog collects 12 eggs', 'roblox')));
    const played = await place.play(`
      local player = studio.join("Mia")
      task.wait(1)
      studio.put(player, Vector3.new(40, 4, 20))
      task.wait(4)
      local dog = game:GetService("CollectionService"):GetTagged("GameFriend")[1]
      return dog.Name, (dog.Position - player.Character.HumanoidRootPart.Position).Magnitude < 9`);
    expect(played).toMatchObject({ errors: [], values: ['dog', 'true'] });
  });
});

describe('over the whole road', () => {
  let server: LocalServer;
  let apiKey: string;
  beforeAll(async () => {
    server = await localServer();
    await server.register('Mia');
    apiKey = (await server.login('Mia')).j.token;
  });
  afterAll(() => server.close());

  /** A new place, and what the builder says of each wish there. */
  async function openPlaceOfMia() {
    const conn = await openStudio();
    const session = new BuildSession('roblox');
    const build = async (prompt: string) => {
      const { reply } = await runBuild({
        apiKey,
        server: true,
        baseUrl: server.url(),
        path: '/build',
        conn: withRecipeTool(conn, 'roblox'),
        session,
        prompt,
      });
      return reply;
    };
    return { place: conn.place, build };
  }

  test('a Roblox game is built and changed', async () => {
    const { place, build } = await openPlaceOfMia();
    expect(await build('a panda jumps over chocolate')).toMatch(/^“Panda Jumps over Chocolate” is/);
    expect(await build('add 3 ghosts and make the platforms blue')).toBe(
      'There are 3 ghosts now. The platforms are blue now. Press Play in Studio to try it!',
    );
    const game = await place.describe('Workspace.VellumoGame');
    expect(game!.children!.filter(({ name }) => name === 'ghost')).toHaveLength(3);
  });

  const OTHER = 'There is another game in this place';
  const NONE = 'There is no game here yet';
  const TOWER = 'local tower = Instance.new("Part", workspace)';
  const COIN = buildPropLuau(getProp('coin'));
  test.each([
    ['the first stage of a template', 'make the sky pink', OTHER, ''],
    ['the first stage of a template', 'a panda jumps over chocolate', OTHER, ''],
    ['a script in a part', 'a cat race', OTHER, `${TOWER} Instance.new("Script", tower)`],
    ['only a tower', 'make the sky pink', NONE, TOWER],
    ['only a tower', 'a cat race', null, TOWER],
    ['only a coin of the shelf', 'a cat race', null, COIN],
    ['only terrain', 'make the sky pink', null, 'workspace.Baseplate:Destroy()'],
  ])('where there is %s, “%s” is refused with: %s', async (_, wish, refusal, prepare) => {
    const { place, build } = await openPlaceOfMia();
    if (prepare) expect((await place.run(prepare)).errors).toEqual([]);
    else await build(getTemplate('obby-course')!.stages[0]!.prompt);
    if (refusal) await expect(build(wish)).rejects.toThrow(refusal);
    else expect(await build(wish)).toContain('is ready!');
    expect((await place.describe('Workspace.VellumoGame')) === null).toBe(refusal !== null);
  });
});
