-- The land around the game, and its light. All of it is cheap: few kinds of parts, which nobody touches.
local GROUNDS = { snow = "Snow", desert = "Sand", beach = "Sand", water = "Sand", space = "Slate", lava = "Basalt", candy = "SmoothPlastic", sailing = "Glass" }
local soil = Enum.Material[GROUNDS[S.WORLD] or "Grass"]
local ground, sky = color(S.GROUND), color(S.SKY)
local far = ground:Lerp(sky:Lerp(LIGHT, 0.4), 0.35)

-- The ground of the game itself is of the same soil; what else stands there needs room.
local taken = {}
for _, made in model:GetChildren() do
	if made:IsA("BasePart") then
		if made.Material == Enum.Material.Grass and (made.Name == "Lawn" or made.Name == "Arena") then
			made.Material = soil
		else
			table.insert(taken, made)
		end
	end
end
local function isFree(at, room)
	for _, made in taken do
		local near = made.CFrame:PointToObjectSpace(Vector3.new(at.X, made.Position.Y, at.Z))
		if math.abs(near.X) < made.Size.X / 2 + room and math.abs(near.Z) < made.Size.Z / 2 + room then
			return false
		end
	end
	return Vector3.new(at.X, 0, at.Z).Magnitude > room + 10
end

local function scenery(size, at, paint, kind, material)
	local made = part("Scenery", size, at, paint, nil, material)
	made.Shape = kind or Enum.PartType.Block
	made.CanCollide = false
	made.CanTouch = false
	made.CanQuery = false
	made.CastShadow = size.Y > 2
	return made
end

part("Land", Vector3.new(1600, 0.1, 1600), Vector3.new(0, 0.02, 0), ground, nil, soil)
for i = 1, 18 do
	-- Balls that show no more than their tops.
	local turn = CFrame.Angles(0, i / 18 * math.pi * 2, 0)
	local wide, high = 260 + i % 3 * 70, 26 + i * 7 % 5 * 9
	local hill = scenery(Vector3.one * wide, turn * Vector3.new(0, high - wide, 430 + i % 3 * 60), far:Lerp(sky, i % 3 * 0.12), ROUND, soil)
	hill.CastShadow = false
	if i % 2 == 0 and not isDark and S.WORLD ~= "water" then
		for k = -1, 1 do
			local puff = scenery(Vector3.one * (46 - math.abs(k) * 16), turn * Vector3.new(k * 28, 105 + i % 3 * 22 - k * k * 4, 330), LIGHT, ROUND)
			puff.CastShadow = false
			puff.Transparency = 0.1
		end
	end
end

-- What grows or stands in each world, so many times its usual size.
local leaves = color(S.LEAVES)
local SWEETS = { PINK, Color3.fromRGB(64, 224, 208), GOLD, Color3.fromRGB(160, 120, 230) }
local function grow(i, at, size)
	local function add(x, y, z, up, paint, kind, aside)
		return scenery(Vector3.new(x, y, z) * size, at + Vector3.new(aside or 0, up, 0) * size, paint, kind)
	end
	local sweet = SWEETS[i % 4 + 1]
	if S.WORLD == "snow" then
		add(1.4, 3, 1.4, 0, BROWN)
		for k = 0, 2 do
			add(8 - k * 2.2, 2.6, 8 - k * 2.2, 3 + k * 2.8, Color3.fromRGB(51, 128, 107))
			add(8.2 - k * 2.2, 0.7, 8.2 - k * 2.2, 5.2 + k * 2.8, LIGHT)
		end
	elseif S.WORLD == "desert" then
		add(2, 9, 2, 0, leaves)
		for _, side in { -1, 1 } do
			add(2.4, 1.4, 1.4, 3.4 + side, leaves, nil, side * 1.8)
			add(1.4, 3.4, 1.4, 3.4 + side, leaves, nil, side * 3)
		end
	elseif S.WORLD == "candy" then
		add(0.8, 8, 0.8, 0, LIGHT)
		for k, wide in { 6, 4, 2 } do
			add(0.9 + k * 0.2, wide, wide, 10 - wide / 2, if k % 2 == 1 then sweet else LIGHT, FLAT).CFrame *= CFrame.Angles(0, math.pi / 2, 0)
		end
	elseif S.WORLD == "water" then
		for k = -1, 1 do
			add(1.1, 5 + (i + k) % 3 * 1.6, 1.1, 0, sweet, nil, k * 1.6).CFrame *= CFrame.Angles(0, 0, k * -0.25)
		end
	elseif S.WORLD == "space" or S.WORLD == "lava" then
		local rock = ground:Lerp(if S.WORLD == "space" then LIGHT else DARK, 0.2)
		add(5, 6, 5, -0.6, rock).CFrame *= CFrame.Angles(0.2, i, 0.3)
		add(3.4, 3.4, 3.4, -0.5, rock:Lerp(LIGHT, 0.1), nil, 3).CFrame *= CFrame.Angles(0.4, i, 0)
	else
		add(1.7, 6, 1.7, 0, BROWN)
		add(7.6, 7.6, 7.6, 4.4, leaves, ROUND)
		add(5.4, 5.4, 5.4, 7.6, leaves:Lerp(LIGHT, 0.14), ROUND, 2)
		add(5, 5, 5, 6, leaves:Lerp(DARK, 0.1), ROUND, -2.6)
	end
end
-- Around the middle of all that belongs to the game, and as far as one looks.
local reach = 0
for _, made in taken do
	reach = math.max(reach, math.abs(made.Position.X), math.abs(made.Position.Z))
end
reach = math.min(reach, 260) + 60
local grown = 0
for i = 1, 340 do
	local at = Vector3.new(random:NextNumber(-reach, reach), 0.1, random:NextNumber(-reach, reach))
	if grown < 46 * S.TREES and at.Magnitude > 36 and isFree(at, 6) then
		grown += 1
		grow(i, at, random:NextNumber(0.8, 1.5))
	elseif i > 200 and isFree(at, 1) then
		-- A flower or a tuft; in the cold and in the heat a stone.
		local isBare = S.WORLD ~= "meadow" and S.WORLD ~= "autumn"
		local paint = if isBare then ground:Lerp(LIGHT, 0.25) else Color3.fromHSV((0.83 + i % 4 * 0.11) % 1, if i % 3 == 0 then 0 else 0.5, 1)
		scenery(if isBare then Vector3.new(1.4, 0.6, 1) else Vector3.new(0.2, 1, 0.2), at, if isBare then paint else GREEN)
		if not isBare then
			scenery(Vector3.new(1, 0.35, 1), at + Vector3.yAxis, paint)
		end
	end
end

-- Whoever begins stands on the bare ground.
local pad = workspace:FindFirstChild("SpawnLocation")
if pad and pad:IsA("SpawnLocation") then
	pad.Transparency = 1
	pad.CanCollide = false
	for _, picture in pad:GetChildren() do
		if picture:IsA("Decal") then
			picture.Transparency = 1
		end
	end
end

-- Bright and a little golden by day; at night one still sees where one goes.
local function effect(class, place, values)
	local made = place:FindFirstChildOfClass(class) or Instance.new(class)
	for name, value in values do
		made[name] = value
	end
	made.Parent = place
end
Lighting.ClockTime = if brightness < 0.3 then 0 elseif isDark then 17.4 else 14
Lighting.Brightness = 2.6
Lighting.Ambient = if isDark then Color3.fromRGB(92, 88, 130) else Color3.fromRGB(110, 112, 122)
Lighting.OutdoorAmbient = if isDark then Color3.fromRGB(110, 108, 160) else Color3.fromRGB(140, 145, 155)
effect("Atmosphere", Lighting, { Color = sky:Lerp(LIGHT, if isDark then 0.1 else 0.5), Decay = sky, Density = if S.WORLD == "water" then 0.45 else 0.26, Haze = if isDark then 0.4 else 1.2, Glare = 0.2 })
effect("ColorCorrectionEffect", Lighting, { Saturation = 0.14, Contrast = 0.06, TintColor = Color3.fromRGB(255, 252, 244) })
effect("BloomEffect", Lighting, { Intensity = 0.35, Size = 24, Threshold = 1.4 })
effect("SunRaysEffect", Lighting, { Intensity = 0.08, Spread = 0.7 })
