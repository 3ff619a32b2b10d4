local half = S.LENGTH * 1.6
part("Lawn", Vector3.new(half * 2, 0.3, half * 2), Vector3.zero, color(S.GROUND), nil, Enum.Material.Grass)
for side = 0, 3 do
	local way = CFrame.Angles(0, side * math.pi / 2, 0) * Vector3.new(0, 0, half)
	part("Hedge", Vector3.new(if side % 2 == 0 then half * 2 else 3, 5, if side % 2 == 0 then 3 else half * 2), way, color(S.GROUND):Lerp(Color3.new(), 0.2), nil, Enum.Material.Grass)
end
local hue, saturation, value = color(S.PAINT):ToHSV()
local blocks = {}
local function place()
	for _ = 1, 50 do
		local at = Vector3.new(random:NextNumber(-0.85, 0.85) * half, 0.3, random:NextNumber(-0.85, 0.85) * half)
		local isFree = at.Magnitude > 20
		for _, block in blocks do
			isFree = isFree and (block - at).Magnitude > 9
		end
		if isFree then
			return at
		end
	end
	return Vector3.new(0, 0.3, 14)
end
local things = if #S.LEARN.tasks > 0 then {} else each(S.ITEMS)
local placed = 0
for i = 1, 9 do
	local at = place()
	table.insert(blocks, at)
	if S.DANGER.falls or (S.ITEMS[1] or {}).falls then
		break
	end
	local high = if i % 3 == 0 then 10 else 5
	for step = 1, high / 5 do
		local size = 14 - step * 4
		part("Block", Vector3.new(size, 5, size), at + Vector3.new(0, (step - 1) * 5, 0), Color3.fromHSV((hue + i % 4 * 0.06) % 1, saturation * 0.8, value))
	end
	if things[placed + 1] and not things[placed + 1].deed and not runsOff(things[placed + 1]) then
		placed += 1
		item(things[placed], at + Vector3.new(0, high + 1.5, 0))
	end
end
for i = placed + 1, #things do
	local at = place()
	table.insert(blocks, at)
	item(things[i], at + Vector3.new(0, if things[i].falls then 20 + i * 4 else 1.5, 0)):SetAttribute("Falls", things[i].falls)
end
-- What falls comes down again and again, near who plays: the rules move it.
if S.DANGER.falls then
	for i = 1, (S.DANGER.count or 5) + 2 do
		local thing = part(S.DANGER.name, Vector3.one * 4 * (S.DANGER.size or 1), Vector3.new(i * 8 - 32, 40 + i * 8, -16), color(S.DANGER.color), "GameFalling")
		thing.Shape = Enum.PartType.Ball
		thing.CanCollide = false
	end
end
local foes = each(S.ENEMIES)
for i, look in foes do
	if growth(S) == "bigger" then
		-- They are of all sizes: one after the other can be eaten, the last one in the end.
		look = table.clone(look)
		look.size = math.min((look.size or 1) * (1.1 + 1.1 * (i - 0.5) / #foes), 2.3)
	end
	enemy(look, CFrame.Angles(0, i / #foes * math.pi * 2, 0) * Vector3.new(0, 0.3, half * 0.8))
end
sign(if #S.LEARN.tasks > 0 then "Run to the right answer!" else whatToDo() .. (if S.DANGER.falls then " and dodge the " .. S.DANGER.name else "") .. "!" .. (if S.GROWS then " Each one makes you " .. growth(S) .. "." else ""), Vector3.new(-18, 2, -12))
