local edge = Vector3.new(0, 2.5, -7)
local length = 0
local spots = {}
-- Where there is traffic, one walks over the road between the cars.
local crosses = S.DANGER.name == "traffic"
if crosses then
	edge = Vector3.new(0, 0.5, -14)
end
-- Round a tower, a tree or a mountain the platforms lead up.
local climbs = S.CLIMB and S.CLIMB ~= "" and not crosses
local axis = Vector3.new(0, 0, -28)
for i = 1, S.LENGTH do
	if crosses then
		local isSafe = i % 5 == 0 or i == 3
		local middle = Vector3.new(0, 0, edge.Z - 7)
		part(if isSafe then "Grass" else "Road", Vector3.new(180, 0.3, 14), middle, color(if isSafe then S.GROUND else S.DANGER.color))
		if i % 5 == 0 then
			part("Checkpoint", Vector3.new(8, 0.5, 8), middle, Color3.fromRGB(90, 220, 120), "GameCheckpoint", Enum.Material.Neon).CanCollide = false
		end
		local cars = math.clamp(#each(S.ENEMIES) // 3, 1, 4)
		for k = 1, if isSafe or #S.ENEMIES == 0 then 0 else cars do
			local car = enemy(S.ENEMIES[(i + k) % #S.ENEMIES + 1], middle + Vector3.new((k - random:NextNumber(0.5, 1)) * 180 / cars - 90, 0.3, 0))
			car:SetAttribute("End", if i % 2 == 0 then 90 else -90)
		end
		table.insert(spots, middle)
		edge -= Vector3.new(0, 0, 14)
		continue
	end
	if climbs then
		local place = CFrame.new(axis) * CFrame.Angles(0, i * 0.6, 0) * CFrame.new(0, 2 + i * 4, 15)
		local hue, saturation, value = color(S.PAINT):ToHSV()
		local step = part("Platform " .. i, Vector3.new(9 * S.ROOM, 1.2, 12), Vector3.zero, Color3.fromHSV((hue + i * 0.045) % 1, saturation, value))
		step.CFrame = place * CFrame.new(0, -0.6, 0)
		if i % 5 == 0 then
			part("Checkpoint", Vector3.new(4, 0.3, 4), place.Position, Color3.fromRGB(90, 220, 120), "GameCheckpoint", Enum.Material.Neon).CanCollide = false
		end
		table.insert(spots, place.Position)
		edge, length = place.Position, 60
		continue
	end
	local size = (if i % 5 == 0 then 11 else random:NextNumber(6, 8)) * S.ROOM
	edge += Vector3.new(random:NextNumber(-4, 4), random:NextNumber(-1, 2.2), -random:NextNumber(5, 7))
	edge = Vector3.new(math.clamp(edge.X, -14, 14), math.clamp(edge.Y, 3, 26), edge.Z)
	local middle = edge - Vector3.new(0, 0, size / 2)
	local hue, saturation, value = color(S.PAINT):ToHSV()
	local paint = Color3.fromHSV((hue + i * 0.045) % 1, saturation, value)
	part("Platform " .. i, Vector3.new(size, 1.5, size), middle - Vector3.new(0, 1.5, 0), paint)
	if i % 5 == 0 then
		local flag = part("Checkpoint", Vector3.new(4, 0.3, 4), middle, Color3.fromRGB(90, 220, 120), "GameCheckpoint", Enum.Material.Neon)
		flag.CanCollide = false
	end
	table.insert(spots, middle)
	edge -= Vector3.new(0, 0, size)
	length = -edge.Z
end
if not crosses then
	part(S.DANGER.name, Vector3.new(120, 1, length + 30), Vector3.new(0, 0, -length / 2 - 23), color(S.DANGER.color), "GameDanger", Enum.Material.Neon)
end
for i, look in each(S.ITEMS) do
	local spot = spots[(i - 1) % #spots + 1]
	item(look, spot + Vector3.new(math.floor((i - 1) / #spots) * 2.4, 2, 0))
end
for i, look in if crosses then {} else each(S.ENEMIES) do
	if spots[i * 5] then
		enemy(look, spots[i * 5])
	end
end
local goal = if climbs then axis + Vector3.yAxis * (edge.Y + 4) else edge - Vector3.new(0, 0, 16)
part("Golden island", if climbs then Vector3.new(18, 2, 18) else Vector3.new(24, 2, 24), goal - Vector3.new(0, 2, 0), Color3.fromRGB(255, 205, 70))
if climbs then
	local isTree = S.CLIMB == "tree" or S.CLIMB == "beanstalk"
	local paint = if isTree then Color3.fromRGB(122, 82, 51) elseif S.CLIMB == "mountain" then color(S.GROUND):Lerp(Color3.new(), 0.3) else Color3.fromRGB(188, 184, 198)
	local trunk = part("Trunk", Vector3.new(goal.Y - 2, 19, 19), Vector3.zero, if S.CLIMB == "beanstalk" then Color3.fromRGB(76, 158, 64) else paint, nil, if isTree then Enum.Material.Wood else Enum.Material.Slate)
	trunk.Shape = Enum.PartType.Cylinder
	trunk.CFrame = CFrame.new(axis + Vector3.yAxis * (goal.Y - 2) / 2) * CFrame.Angles(0, 0, math.pi / 2)
	for i = 1, if isTree then 8 else 0 do
		local leaves = part("Leaves", Vector3.one * 14, goal + CFrame.Angles(0, i * 0.785, 0) * Vector3.new(14, -20, 0), Color3.fromRGB(76, 179, 82), nil, Enum.Material.Grass)
		leaves.Shape = Enum.PartType.Ball
		leaves.CanCollide = false
	end
end
part("Goal", Vector3.new(6, 6, 6), goal, Color3.fromRGB(255, 225, 90), "GameGoal", Enum.Material.Neon).CanCollide = false
sign(if crosses then "Cross the road!" elseif climbs then "Climb the " .. S.CLIMB .. "!" else "Jump to the golden island!", Vector3.new(-18, 2, -9))
