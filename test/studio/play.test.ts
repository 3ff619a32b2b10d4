import { beforeEach, expect, test } from 'vitest';
import { openPlace, type Place } from './place';

let place: Place;
beforeEach(async () => {
  place = await openPlace();
  await place.run(`
    -- What the tests below make their games with.
    function _G.script(class, parent, source, properties)
      local script = Instance.new(class)
      script.Source = source
      for name, value in properties or {} do script[name] = value end
      script.Parent = parent
      return script
    end
    function _G.part(name, size, at, properties)
      local part = Instance.new("Part")
      part.Name, part.Size, part.Position, part.Anchored = name, size, at, true
      for property, value in properties or {} do part[property] = value end
      part.Parent = workspace
      return part
    end`);
});

/** Builds a game, plays it, and answers what it printed. */
async function played(build: string, test: string, options = {}): Promise<string[]> {
  expect((await place.run(build)).error).toBeUndefined();
  const { error, errors, printed } = await place.play(test, options);
  expect(error).toBeUndefined();
  expect(errors).toEqual([]);
  return printed;
}

test('clocks go on while scripts wait', async () => {
  const printed = await played(
    `_G.script("Script", game.ServerScriptService, [[
      local last, shots, from = 0, 0, os.time()
      while task.wait(0.1) do
        if os.clock() - last >= 1 then
          last, shots = os.clock(), shots + 1
        end
        if shots == 15 then break end
      end
      print(shots, os.time() - from >= 14, math.round(time()))
    ]])`,
    'studio.join("Mia") studio.join("Tom") task.wait(60) print(math.round(time()))',
  );
  expect(printed).toEqual(['15 true 14', '60']);
});

test('handlers run at the next pause, and a value object hands over its new value', async () => {
  expect(
    await played(
      `_G.script("Script", workspace, [[
        local coins = Instance.new("IntValue")
        coins.Changed:Connect(function(value) print("now", value) end)
        coins.Value = 2.7
        print("after the line")
      ]])`,
      'task.wait()',
    ),
  ).toEqual(['after the line', 'now 3']);
});

test('scripts start when they arrive or are switched on, and stop for good when switched off', async () => {
  expect(
    await played(
      `_G.script("Script", game.ServerStorage, "print('arrived')", { Name = "Late" })
       local ticking = _G.script("Script", game.ServerScriptService, [[
         workspace.Baseplate.Changed:Connect(function(name) print("saw", name) end)
         while true do print("tick") task.wait(1) end
       ]], { Name = "Ticking", Enabled = false })
       -- Copies that Studio does not save are no part of the game.
       local copies = Instance.new("Folder", game.ServerStorage)
       _G.part("Coin", Vector3.one, Vector3.zero):AddTag("Coin")
       workspace.Coin:Clone().Parent = copies
       copies.Archivable = false`,
      `print(#game:GetService("CollectionService"):GetTagged("Coin"))
       game.ServerStorage.Late:Clone().Parent = workspace
       task.wait(1)
       local ticking = game.ServerScriptService.Ticking
       ticking.Enabled = true
       task.wait(1.5)
       ticking.Enabled = false
       workspace.Baseplate.Transparency = 1
       task.wait(5)`,
    ),
  ).toEqual(['1', 'arrived', 'tick', 'tick']);
});

test('each player’s own scripts run for that player, and reach the server only through remotes', async () => {
  expect(
    await played(
      `Instance.new("RemoteEvent", game.ReplicatedStorage).Name = "Buy"
       _G.script("Script", game.ServerScriptService, [[
         game.ReplicatedStorage.Buy.OnServerEvent:Connect(function(player, item, more)
           print(player, "buys", item, more.count, more.callback)
           game.ReplicatedStorage.Buy:FireClient(player, "SOLD")
         end)
       ]])
       local shop = Instance.new("ScreenGui", game.StarterGui)
       Instance.new("TextButton", shop).Text = "BUY"
       _G.script("LocalScript", shop, [[
         local button, buy = script.Parent.TextButton, game.ReplicatedStorage.Buy
         button.Activated:Connect(function() buy:FireServer("hat", { count = 2, callback = print }) end)
         buy.OnClientEvent:Connect(function(text) button.Text = text end)
         workspace.Baseplate.Transparency = 1
         Instance.new("Part", workspace).Name = game.Players.LocalPlayer.Name
       ]])`,
      `local mia, tom = studio.join("Mia"), studio.join("Tom")
       task.wait(1)
       studio.press(tom, "BUY")
       task.wait(1)
       print(studio.screen(mia)[1], studio.screen(tom)[1])
       print(workspace.Baseplate.Transparency, studio.as(tom, function() return workspace.Baseplate.Transparency end))
       print(workspace.Tom.ClassName, mia.PlayerGui:FindFirstChild("ScreenGui"))`,
    ),
  ).toEqual(['Tom buys hat 2 nil', 'BUY SOLD', '0 1', 'Model nil']);

  const wrong = [
    ['FireServer("a")', 'FireServer can only be called from the client'],
    ['OnClientEvent:Connect(print)', 'OnClientEvent can only be used on the client'],
  ];
  for (const [call, problem] of wrong) {
    const { error } = await place.play(
      `game.ReplicatedStorage.Buy${call!.startsWith('On') ? '.' : ':'}${call}`,
    );
    expect(error).toContain(problem);
  }
});

test('data stays only where the place was published, and is plain', async () => {
  const visit = `
    _G.script("Script", game.ServerScriptService, [[
      local coins = game:GetService("DataStoreService"):GetDataStore("Coins")
      game.Players.PlayerAdded:Connect(function(player)
        print("loaded", pcall(coins.GetAsync, coins, player.UserId .. ""))
      end)
      game:BindToClose(function()
        task.wait(2)
        coins:UpdateAsync("1", function(old) return (old or 0) + 5 end)
      end)
    ]])`;
  await place.run(visit);
  const join = 'studio.join("Mia") task.wait(1) return game:GetService("RunService"):IsStudio()';
  const inStudio = await place.play(join);
  expect(inStudio.errors).toEqual([
    expect.stringContaining('You must publish this place to the web to access DataStore.'),
  ]);
  const published = { published: true };
  expect(await place.play(join, published)).toMatchObject({
    printed: ['loaded true nil'],
    values: ['false'],
    errors: [],
  });
  expect((await place.play(join, published)).printed).toEqual(['loaded true 5']);
  const failing = `studio.data({ fails = "Roblox is busy" }) ${join}`;
  expect((await place.play(failing, published)).printed[0]).toContain('Roblox is busy');
  expect(
    (
      await place.play(
        'return studio.saved("Coins")["1"], pcall(function() game:GetService("DataStoreService"):GetDataStore("Coins"):SetAsync("a", workspace) end)',
        published,
      )
    ).values,
  ).toEqual(['10', 'false', expect.stringContaining('Cannot store')]);
});

test('characters of 15 parts walk round walls and up ramps, stand on things, touch with each part and fall', async () => {
  expect(
    await played(
      `_G.part("Wall", Vector3.new(40, 12, 2), Vector3.new(0, 6, -20))
       _G.part("High", Vector3.new(8, 1, 8), Vector3.new(0, 30, 60))
       _G.part("Pad", Vector3.new(6, 1, 6), Vector3.new(40, 0.5, 0))
       _G.part("Top", Vector3.new(8, 4, 8), Vector3.new(80, 2, 10))
       local ramp = Instance.new("WedgePart", workspace)
       ramp.Size, ramp.Position, ramp.Anchored = Vector3.new(8, 4, 12), Vector3.new(80, 2, 0), true
       _G.part("Ball", Vector3.new(2, 2, 2), Vector3.new(-40, 20, 0), { Anchored = false, Shape = "Ball" })
       _G.script("Script", workspace.Pad, [[
         local touches = {}
         script.Parent.Touched:Connect(function(hit) table.insert(touches, hit.Name) end)
         task.wait(30)
         table.sort(touches)
         print(table.concat(touches, " "))
       ]])`,
      `local mia = studio.join("Mia")
       local function at()
         local p = mia.Character:GetPivot().Position
         return string.format("%d %d %d", math.round(p.X), math.round(p.Y), math.round(p.Z))
       end
       task.wait(1)
       studio.walk(mia, Vector3.new(0, 0, -40))
       print(at())
       mia.Character.Humanoid:MoveTo(Vector3.new(0, 0, 0))
       print(mia.Character.Humanoid.MoveToFinished:Wait(), at())
       print(select(2, pcall(studio.walk, mia, Vector3.new(0, 31, 60))))
       studio.put(mia, workspace.High)
       print(at())
       studio.walk(mia, workspace.High.Position + Vector3.new(0, 0.5, 3))
       mia.Character.Humanoid:MoveTo(Vector3.new(0, 0, 80))
       task.wait(2)
       print(at())
       studio.put(mia, Vector3.new(80, 0, -10))
       mia.Character.Humanoid:MoveTo(workspace.Top.Position)
       mia.Character.Humanoid.MoveToFinished:Wait()
       print(at())
       studio.put(mia, workspace.Pad)
       task.wait(1)
       print(math.round(workspace.Ball.Position.Y))
       studio.put(mia, Vector3.new(5000, 0, 0))
       task.wait(25)
       print(mia.Character.Humanoid.Health, at())`,
    ),
  ).toEqual([
    '0 3 -40',
    'false 0 3 -22',
    expect.stringContaining('Mia finds no way on foot from'),
    '0 34 60',
    '0 3 80',
    '80 7 10',
    '1',
    'LeftFoot RightFoot',
    '100 0 4 0',
  ]);
});

test('a lift carries, and a seat drives what it is joined to', async () => {
  expect(
    await played(
      `local function loose(part)
         part.Anchored = false
         Instance.new("Attachment", part)
         return part
       end
       local lift = loose(_G.part("Lift", Vector3.new(8, 1, 8), Vector3.new(30, 1, 0)))
       local align = Instance.new("AlignPosition", lift)
       align.Mode, align.Attachment0 = Enum.PositionAlignmentMode.OneAttachment, lift.Attachment
       align.MaxVelocity, align.Position = 10, Vector3.new(30, 21, 0)

       local kart = loose(_G.part("Kart", Vector3.new(5, 1, 8), Vector3.new(-30, 1, 0)))
       local seat = Instance.new("VehicleSeat")
       seat.Position, seat.Parent = Vector3.new(-30, 2, 0), workspace
       local weld = Instance.new("WeldConstraint", kart)
       weld.Part0, weld.Part1 = kart, seat
       local push = Instance.new("LinearVelocity", kart)
       push.Attachment0, push.MaxForce = kart.Attachment, math.huge
       push.VelocityConstraintMode = Enum.VelocityConstraintMode.Line
       push.LineDirection = -Vector3.zAxis
       _G.script("Script", seat, [[
         while task.wait() do
           workspace.Kart.LinearVelocity.LineVelocity = 30 * script.Parent.ThrottleFloat
         end
       ]])`,
      `local mia, tom = studio.join("Mia"), studio.join("Tom")
       studio.put(mia, workspace.Lift)
       studio.put(tom, workspace.VehicleSeat)
       task.wait(1)
       studio.drive(workspace.VehicleSeat, 1, 0)
       task.wait(3)
       print(math.round(mia.Character:GetPivot().Position.Y), workspace.VehicleSeat.Occupant.Parent)
       print(math.round(tom.Character:GetPivot().Position.Z / 10))
       studio.press(tom, Enum.KeyCode.Space)
       print(workspace.VehicleSeat.Occupant, workspace.VehicleSeat.Throttle)`,
    ),
  ).toEqual(['25 Tom', '-9', 'nil 0']);
});

test('what the engine refuses is refused, and nothing of a playtest stays', async () => {
  const before = await place.describe('');
  const { printed } = await place.play(`
    studio.join("Mia")
    workspace.Baseplate:Destroy()
    local script = Instance.new("Script", workspace)
    for _, set in {
      function() game.Lighting.Technology = "Future" end,
      function() workspace.StreamingEnabled = false end,
      function() script.Source = "print(1)" end,
      function() Instance.new("MeshPart").MeshId = "rbxassetid://1" end,
    } do print(select(2, pcall(set))) end
    local part = Instance.new("Part")
    part.Size = Vector3.new(5000, 1, 1)
    print(part.Size)`);
  expect(printed).toEqual([
    expect.stringContaining("cannot write 'Technology'"),
    expect.stringContaining("cannot write 'StreamingEnabled'"),
    expect.stringContaining("cannot write 'Source'"),
    expect.stringContaining('MeshId. Property is read only'),
    '2048, 1, 1',
  ]);
  expect(await place.describe('')).toEqual(before);
});
