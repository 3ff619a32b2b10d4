local edge = Vector3.new(0, 2.5, -7)
local length = 0
local spots = {}
-- Where there is traffic, one walks over the road between the cars.
local crosses = S.DANGER.name == "traffic"
if crosses then
	edge = Vector3.new(0, 0.5, -14)
end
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
local goal = edge - Vector3.new(0, 0, 16)
part("Golden island", Vector3.new(24, 2, 24), goal - Vector3.new(0, 2, 0), Color3.fromRGB(255, 205, 70))
part("Goal", Vector3.new(6, 6, 6), goal, Color3.fromRGB(255, 225, 90), "GameGoal", Enum.Material.Neon).CanCollide = false
sign(if crosses then "Cross the road!" else "Jump to the golden island!", Vector3.new(-18, 2, -9))
