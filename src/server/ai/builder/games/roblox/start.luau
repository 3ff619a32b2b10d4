-- What every game is built with. Everything lies in one Model, and its settings are written on it.
local Tags = game:GetService("CollectionService")
local Lighting = game:GetService("Lighting")
-- Each game has a world of its own, the same one every time it is built.
local number = 7
for _, letter in { string.byte(S.TITLE, 1, -1) } do
	number = (number * 31 + letter) % 100003
end
local random = Random.new(number)

local old = workspace:FindFirstChild("VellumoGame")
if old then
	old:Destroy()
end
for _, tool in game:GetService("StarterPack"):GetChildren() do
	if tool:GetAttribute("VellumoGame") then
		tool:Destroy()
	end
end
local model = Instance.new("Model")
model.Name = "VellumoGame"
model:SetAttribute("Settings", SETTINGS)

local function color(hex)
	return Color3.fromHex(hex)
end
local _, _, brightness = color(S.SKY):ToHSV()
local isDark = brightness < 0.45

-- `at` is the middle of the part's bottom. `tag` tells the rules what happens when a player touches it.
local function part(name, size, at, paint, tag, material)
	local made = Instance.new("Part")
	made.Name = name
	made.Anchored = true
	made.Size = size
	made.Position = at + Vector3.new(0, size.Y / 2, 0)
	made.Color = paint
	made.Material = material or Enum.Material.SmoothPlastic
	made.TopSurface = Enum.SurfaceType.Smooth
	made.BottomSurface = Enum.SurfaceType.Smooth
	if tag then
		Tags:AddTag(made, tag)
	end
	made.Parent = model
	return made
end

-- Whoever comes last waits, if there are others before. On a playing field all are there from the start.
local bosses, others = {}, {}
for _, look in S.ENEMIES do
	table.insert(if look.last and S.KIND ~= "ball" then bosses else others, look)
end
if S.KIND ~= "shoot" or #others > 0 then
	S.ENEMIES = others
else
	bosses = {}
end

-- All that a list of the settings counts, one by one.
local function each(groups)
	local all = {}
	for _, group in groups do
		for _ = 1, group.count do
			table.insert(all, group)
		end
	end
	return all
end

-- "ghosts and boss", as one says it of those that are there.
local function names(groups)
	local said = {}
	for _, group in groups do
		table.insert(said, if group.count == 1 then group.name else group.plural)
	end
	return table.concat(said, " and ")
end

-- "Collect all the stars and feed all the horses".
local function whatToDo()
	local said = {}
	for _, look in S.ITEMS do
		local does = if look.deed then look.deed.does else look.verb or (if S.KIND == "maze" then "find" else "collect")
		local isSame = #said > 0 and look.deed and S.ITEMS[1].deed and S.ITEMS[1].deed.does == does
		table.insert(said, (if isSame then "" else does .. " ") .. (if look.count == 1 then "the " else "all the ") .. names({ look }))
	end
	local text = table.concat(said, " and ")
	return text:sub(1, 1):upper() .. text:sub(2)
end

local function join(piece, body)
	piece.Anchored = false
	piece.CanCollide = false
	local weld = Instance.new("WeldConstraint")
	weld.Part0 = body
	weld.Part1 = piece
	weld.Parent = piece
	piece.Parent = body
end

-- `at` is where it stands. Its trunk carries the tag, and all the rest hangs on it.
local function creature(look, size, at, tag)
	local looks = driverOf(look)
	local trunk, middle, shape = trunkOf(looks)
	local body = part(look.name, trunk * size, at + (middle - Vector3.yAxis * trunk.Y / 2) * size, color(looks.coat or looks.color), tag)
	body.Shape = shape
	body.CanCollide = false
	body:SetAttribute("High", middle.Y * size)
	figure(looks, { part = body, frame = CFrame.new(at), size = size })
	seat(look, body, middle.Y * size)
	return body
end

-- Mice that are eaten and butterflies that are caught run away; fish on a plate lie there.
local function runsOff(look)
	return look.shape == "friend" and table.find({ "eat", "swallow", "catch", "chase", "hunt" }, look.verb) ~= nil
end

local function enemy(look, at)
	local size = look.size or 1
	local body = creature(look, size, at, "GameEnemy")
	body:SetAttribute("Home", body.Position)
	body:SetAttribute("Size", size)
	return body
end

-- Something to jump over, as wide as the way; one comes to it from behind `place`. What looks like it carries no
-- weight: a clear part in its middle stops whoever does not jump.
local function hurdle(place, wide)
	local look = S.DANGER
	local tall = look.size or 1
	local high = if look.shape == "puddle" then 0.6 else 3.6 * tall
	local stop = part(look.name, Vector3.new(wide, high, if high < 1 then 5 else 1), Vector3.zero, color(look.color), "GameHurdle")
	stop.CFrame = place * CFrame.new(0, high / 2, 0)
	if look.shape == "wall" or look.shape == "bush" or look.shape == "puddle" then
		stop.Material = if look.shape == "wall" then Enum.Material.Brick elseif look.shape == "bush" then Enum.Material.Grass else Enum.Material.Glass
		return
	end
	stop.Transparency = 1
	local function add(size, at, paint, shape)
		local stretch = Vector3.new(1, tall, 1)
		local piece = part("Piece", size * stretch, Vector3.zero, paint)
		piece.CanCollide = false
		piece.Shape = shape or Enum.PartType.Block
		piece.CFrame = place * CFrame.new(at * stretch)
	end
	if look.shape == "fence" then
		for _, side in { -0.5, 0.5 } do
			add(Vector3.new(0.8, 6, 0.8), Vector3.new(side * wide, 3, 0), Color3.new(1, 1, 1))
		end
		for i = 0, 2 do
			for k = 0, 5 do
				add(Vector3.new(wide / 6, 0.5, 0.5), Vector3.new((k - 2.5) * wide / 6, 1 + i * 1.1, 0), if (i + k) % 2 == 0 then color(look.color) else Color3.new(1, 1, 1))
			end
		end
	elseif look.shape == "log" then
		add(Vector3.new(wide, 3, 3), Vector3.new(0, 1.5, 0), color(look.color), Enum.PartType.Cylinder)
	else
		for k = -2, 2 do
			local at = Vector3.new(k * wide / 5, 0, 0)
			if look.shape == "friend" then
				creature(look, 0.7, (place * CFrame.new(at)).Position)
			elseif look.shape == "cactus" then
				add(Vector3.new(1.2, 4.4, 1.2), at + Vector3.yAxis * 2.2, color(look.color))
				add(Vector3.new(3.4, 1, 1), at + Vector3.yAxis * 2.4, color(look.color))
			else
				local isBox = look.shape == "box" or look.shape == "bin"
				add(Vector3.one * 3.2, at + Vector3.yAxis * 1.6, color(look.color), if isBox then nil else Enum.PartType.Ball)
			end
		end
	end
end

local function sign(text, at)
	local board = part("Sign", Vector3.new(14, 5, 0.6), at, Color3.fromRGB(40, 44, 70))
	board.CanCollide = false
	local screen = Instance.new("SurfaceGui")
	screen.Face = Enum.NormalId.Back
	screen.Parent = board
	local label = Instance.new("TextLabel")
	label.Size = UDim2.fromScale(1, 1)
	label.BackgroundTransparency = 1
	label.TextColor3 = Color3.new(1, 1, 1)
	label.TextScaled = true
	label.TextWrapped = true
	label.Font = Enum.Font.FredokaOne
	label.Text = text
	label.Parent = screen
end
