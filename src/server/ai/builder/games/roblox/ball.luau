-- The field lies before the start: the goal to aim at is at its far end, one's own at this one.
local half = Vector3.new(if S.TARGET == "pins" then 11 else 32, 0, if S.TARGET == "pins" then 36 else 52)
local middle = Vector3.new(0, 0, -half.Z - 14)
local mouth = 10 * S.ROOM
local white, paint = Color3.new(1, 1, 1), color(S.PAINT)
local function stand(name, size, x, y, z, tone)
	return part(name, size, middle + Vector3.new(x, y, z), tone)
end

part("Field", half * 2 + Vector3.new(0, 0.3, 0), middle, color(S.GROUND):Lerp(white, 0.08), nil, Enum.Material.Grass)
stand("Line", Vector3.new(half.X * 2, 0.1, 0.6), 0, 0.25, if S.TARGET == "pins" then half.Z - 20 else 0, white)
for side = -1, 1, 2 do
	stand("Board", Vector3.new(1, 3, half.Z * 2), side * (half.X + 0.5), 0, 0, paint)
	local z = side * half.Z
	if S.TARGET == "goal" then
		for x = -1, 1, 2 do
			stand("Board", Vector3.new(half.X - mouth, 3, 1), x * (half.X + mouth) / 2, 0, z, paint)
			stand("Post", Vector3.new(0.8, 9, 0.8), x * mouth, 0, z, white)
		end
		stand("Bar", Vector3.new(mouth * 2 + 0.8, 0.8, 0.8), 0, 9, z, white)
		-- One walks in through the own goal.
		if side < 0 then
			stand("Net", Vector3.new(mouth * 2, 9, 0.4), 0, 0, z - 6, white).Transparency = 0.6
		end
	elseif side < 0 or S.TARGET == "hoop" then
		stand("Board", Vector3.new(half.X * 2, 3, 1), 0, 0, z, paint)
	end
	if S.TARGET == "hoop" then
		stand("Pole", Vector3.new(1, 17, 1), 0, 0, z, Color3.fromRGB(80, 84, 100))
		stand("Backboard", Vector3.new(11, 7, 0.6), 0, 10, z - side, white)
		for i = 1, 12 do
			local piece = stand("Ring", Vector3.new(1.7 * S.ROOM, 0.4, 0.4), 0, 0, 0, paint)
			piece.CFrame = CFrame.new(middle + Vector3.new(0, 11, z - side * 5)) * CFrame.Angles(0, i * math.pi / 6, 0) * CFrame.new(0, 0, 3 * S.ROOM)
			piece.CanCollide = false
		end
	end
end
if S.TARGET == "pins" then
	for row = 0, 3 do
		for i = 0, row do
			local pin = stand("Pin", Vector3.new(1.4, 4.4, 1.4) * S.ROOM, (i - row / 2) * 3.2, 0.3, 10 - half.Z - row * 2.8, white)
			pin.CanCollide = false
			Tags:AddTag(pin, "GamePin")
		end
	end
end

for i, look in each(S.ITEMS) do
	if look.name ~= S.ITEMS[1].name then
		item(look, middle + Vector3.new(random:NextNumber(-0.8, 0.8) * half.X, 1.5, random:NextNumber(-0.8, 0.8) * half.Z))
		continue
	end
	local made = part(look.name, Vector3.one * 3.4 * (look.size or 1), middle + Vector3.new(i * 5 - 5, 0.3, if S.TARGET == "pins" then half.Z - 14 else 0), color(look.color), "GameBall")
	made.Shape = Enum.PartType.Ball
	made.Anchored = false
	made.CustomPhysicalProperties = PhysicalProperties.new(0.3, 0.4, 0.7)
	local prompt = Instance.new("ProximityPrompt")
	prompt.ActionText = if S.TARGET == "goal" then "Kick" else "Throw"
	prompt.MaxActivationDistance = 9
	prompt.RequiresLineOfSight = false
	prompt.Parent = made
end
for i, look in each(S.ENEMIES) do
	creature(look, look.size or 1, middle + Vector3.new(i % 3 * 8 - 8, 0.3, i * 8 - half.Z), "GameFoe")
end
model:SetAttribute("Middle", middle)
model:SetAttribute("Half", half)
sign(if S.TARGET == "pins" then "Knock all pins down!" else "Score " .. S.LENGTH .. " times!", Vector3.new(-20, 2, -10))
