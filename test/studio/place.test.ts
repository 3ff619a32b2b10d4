import { beforeAll, expect, test } from 'vitest';
import { openPlace, type Place } from './place';

let place: Place;
beforeAll(async () => {
  place = await openPlace();
});

async function values(code: string) {
  const { values, error } = await place.run(code);
  return error ?? values!.join(' | ');
}

test.each([
  // Data types
  [
    '(CFrame.new(1, 2, 3) * CFrame.Angles(0, math.pi / 2, 0)) * Vector3.new(0, 0, -1)',
    /^0.*, 2, 3$/,
  ],
  ['CFrame.lookAt(Vector3.zero, Vector3.new(5, 0, 0)).LookVector', '1, 0, 0'],
  [
    '(CFrame.Angles(0.1, 0.2, 0.3) * CFrame.Angles(0.1, 0.2, 0.3):Inverse()):FuzzyEq(CFrame.new())',
    'true',
  ],
  [
    'Vector3.new(3, 0, 4).Magnitude, Vector3.new(1, 2, 3) == Vector3.one + Vector3.new(0, 1, 2)',
    '5 | true',
  ],
  [
    'Color3.fromHex("#ff8000"):ToHex(), Color3.fromHSV(1 / 3, 1, 1), BrickColor.new("Bright red").Color.R > 0.7',
    'ff8000 | 0, 1, 0 | true',
  ],
  ['UDim2.new(0.5, 10, 1, 0) + UDim2.fromOffset(5, 5)', '{0.5, 15}, {1, 5}'],
  [
    'Enum.Material.Wood, Enum.Material.Wood.Name, typeof(Enum.Material.Wood), #Enum.NormalId:GetEnumItems()',
    'Enum.Material.Wood | Wood | EnumItem | 6',
  ],
  ['game:GetService("HttpService"):JSONDecode(\'{"a":[1,true,"\\\\u00e4\\\\n"]}\').a[3]', 'ä\n'],
  [
    'type(workspace), typeof(workspace), typeof(Vector3.zero), pcall(pairs, workspace)',
    /^userdata \| Instance \| Vector3 \| false/,
  ],
  // What a script gets wrong
  ['Enum.Material.Woood', 'execute_luau:1: Woood is not a valid member of "Enum.Material"'],
  [
    'workspace.Baseplate:Explode()',
    'execute_luau:1: Explode is not a valid member of Part "Workspace.Baseplate"',
  ],
  ['Instance.new("Prat")', 'execute_luau:1: Unable to create an Instance of type "Prat"'],
  ['game:GetService("Workspce")', "execute_luau:1: 'Workspce' is not a valid Service name"],
  ['CFrame.new().Foo', 'execute_luau:1: Foo is not a valid member of CFrame'],
])('%s', async (expression, expected) => {
  const answer = await values(`return ${expression}`);
  if (typeof expected === 'string') expect(answer).toBe(expected);
  else expect(answer).toMatch(expected);
});

test.each([
  ['Size = 3', 'Unable to assign property Size. Vector3 expected, got number'],
  ['Colour = 3', 'Colour is not a valid member of Part "Part"'],
  [
    'Material = Enum.Font.Arial',
    'Unable to assign property Material. Enum.Material expected, got EnumItem',
  ],
  ['ClassName = "Model"', 'Unable to assign property ClassName. Property is read only'],
])('a part refuses %s', async (assignment, problem) => {
  const code = `local part = Instance.new("Part")\npart.${assignment}`;
  expect(await values(code)).toBe(`execute_luau:2: ${problem}`);
});

test('a clone leaves out what is not archivable, and its parts point at each other', async () => {
  expect(
    await values(`
      local car = Instance.new("Model")
      local body, wheel, secret = Instance.new("Part", car), Instance.new("Part", car), Instance.new("Part", car)
      body.Name, wheel.Name, secret.Archivable = "Body", "Wheel", false
      local weld = Instance.new("WeldConstraint", body)
      weld.Part0, weld.Part1 = wheel, workspace.Baseplate
      wheel:SetAttribute("Radius", 2)
      wheel:AddTag("Round")
      local copy = car:Clone()
      local joint = copy.Body.WeldConstraint
      return #copy:GetChildren(), copy.Parent, joint.Part0 == copy.Wheel, joint.Part1 == workspace.Baseplate,
        copy.Wheel:GetAttribute("Radius"), copy.Wheel:HasTag("Round")`),
  ).toBe('2 | nil | true | true | 2 | true');
});

test('what was destroyed stays so, and nothing hangs inside itself', async () => {
  expect(
    await values(`
      local outer = Instance.new("Folder", workspace)
      local inner = Instance.new("Folder", outer)
      local circle = select(2, pcall(function() outer.Parent = inner end))
      outer:Destroy()
      local dead = select(2, pcall(function() inner.Parent = workspace end))
      return inner.Parent, string.match(circle, "circular"), string.match(dead, "is locked")`),
  ).toBe('nil | circular | is locked');
});

test('Studio’s own history takes back a whole recording, and keeps one open at a time', async () => {
  const before = await place.describe('Workspace');
  expect(
    await values(`
      local history = game:GetService("ChangeHistoryService")
      local function change()
        workspace.Baseplate.Size = Vector3.one
        workspace.Baseplate:AddTag("Floor")
        workspace.SpawnLocation:Destroy()
        Instance.new("Part", workspace)
      end
      local first = history:TryBeginRecording("Cancelled")
      local second = history:TryBeginRecording("Refused")
      change()
      history:FinishRecording(first, Enum.FinishRecordingOperation.Cancel)
      local cancelled = workspace.Baseplate.Size.X
      local third = history:TryBeginRecording("Change")
      change()
      history:FinishRecording(third, Enum.FinishRecordingOperation.Commit)
      return second, cancelled, history:GetCanUndo()`),
  ).toBe('nil | 2048 | true | Change');
  expect(await place.describe('Workspace')).not.toEqual(before);
  await place.run('game:GetService("ChangeHistoryService"):Undo()');
  expect(await place.describe('Workspace')).toEqual(before);
});

test('rays meet the nearest turned box, and filters hold', async () => {
  expect(
    await values(`
      local roof = Instance.new("Part")
      roof.Size, roof.CFrame = Vector3.new(10, 2, 10), CFrame.new(50, 20, 0) * CFrame.Angles(0, 0, math.rad(45))
      roof.Parent = workspace
      local params = RaycastParams.new()
      local from, down = Vector3.new(50, 100, 0), Vector3.new(0, -500, 0)
      local hit = workspace:Raycast(from, down, params)
      params.FilterDescendantsInstances = { roof }
      local ground = workspace:Raycast(from, down, params)
      local near = workspace:GetPartBoundsInRadius(Vector3.new(50, 20, 0), 1)
      roof:Destroy()
      return hit.Instance == roof, math.round(hit.Position.Y * 10), math.round(hit.Normal.Y * 10),
        ground.Instance, ground.Position.Y, #near, workspace:Raycast(from, -down)`),
  ).toBe('true | 214 | 7 | Baseplate | 0 | 1 | nil');
});

test('scripts wait without taking time, and a forgotten end is told', async () => {
  const started = Date.now();
  expect(
    await values(`
      local order = {}
      task.delay(2, table.insert, order, "late")
      task.defer(table.insert, order, "deferred")
      task.spawn(function() table.insert(order, "first") task.wait(1) table.insert(order, "second") end)
      task.delay(30, function() Instance.new("Folder", workspace).Name = "Gift" end)
      workspace:WaitForChild("Gift"):Destroy()
      return table.concat(order, " ")`),
  ).toBe('first deferred second late');
  const { error, printed } = await place.run('workspace:WaitForChild("Never")');
  expect(error).toMatch('exhausted allowed execution time');
  expect(printed).toEqual([`Infinite yield possible on 'Workspace:WaitForChild("Never")'`]);
  expect(Date.now() - started).toBeLessThan(100_000);
});

test('a script that never waits is ended, whatever its texts say', async () => {
  expect(
    await values(`
      local text = "while true do" .. 'repeat' .. [[ for do ]] .. \`do {({ "do" })[1]} {\`do\`}\` -- do
      for i = 1, 3 do text ..= i end
      return text`),
  ).toBe('while true dorepeat for do do do do123');
  const { error } = await place.run('local n = 0\nwhile true do n += 1 end');
  expect(error).toBe('execute_luau:2: Script timeout: exhausted allowed execution time');
});
