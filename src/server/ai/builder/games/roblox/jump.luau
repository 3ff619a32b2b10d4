local edge = Vector3.new(0, 2.5, -7)
local length = 0
local spots = {}
for i = 1, S.LENGTH do
	local size = if i % 5 == 0 then 11 else random:NextNumber(6, 8)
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
part(S.DANGER.name, Vector3.new(120, 1, length + 30), Vector3.new(0, 0, -length / 2 - 23), color(S.DANGER.color), "GameDanger", Enum.Material.Neon)
for i, look in each(S.ITEMS) do
	local spot = spots[(i - 1) % #spots + 1]
	item(look, spot + Vector3.new(math.floor((i - 1) / #spots) * 2.4, 2, 0))
end
for i, look in each(S.ENEMIES) do
	if spots[i * 5] then
		enemy(look, spots[i * 5])
	end
end
local goal = edge - Vector3.new(0, 0, 16)
part("Golden island", Vector3.new(24, 2, 24), goal - Vector3.new(0, 2, 0), Color3.fromRGB(255, 205, 70))
part("Goal", Vector3.new(6, 6, 6), goal, Color3.fromRGB(255, 225, 90), "GameGoal", Enum.Material.Neon).CanCollide = false
sign("Jump to the golden island!", Vector3.new(-18, 2, -9))
