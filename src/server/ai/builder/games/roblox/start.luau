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
local model = Instance.new("Model")
model.Name = "VellumoGame"
model:SetAttribute("Settings", SETTINGS)

local function color(hex)
	return Color3.fromHex(hex)
end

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

-- "Find all the stars and feed all the horses".
local function whatToDo()
	local said = {}
	for _, look in S.ITEMS do
		local does = if look.deed then look.deed.does else "find"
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

local function item(look, at)
	local made = part(look.name, Vector3.new(2, 2, 2), at, color(look.color), "GameItem", Enum.Material.Neon)
	made.Shape = Enum.PartType.Ball
	made.CanCollide = false
	return made
end

local function creature(look, size, at, tag)
	local body = part(look.name, Vector3.new(3, 4, 3) * size, at, color(look.color), tag)
	body.CanCollide = false
	seat(look, body, 2 * size)
	for _, side in { -0.7, 0.7 } do
		join(part("Eye", Vector3.new(0.8, 0.8, 0.4) * size, at + Vector3.new(side, 2.4, -1.5) * size, Color3.new(1, 1, 1)), body)
	end
	return body
end

local function enemy(look, at)
	local size = look.size or 1
	local body = creature(look, size, at, "GameEnemy")
	body:SetAttribute("Home", at + Vector3.new(0, 2 * size, 0))
	return body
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
	label.Font = Enum.Font.FredokaOne
	label.Text = text
	label.Parent = screen
end

local function paintSky()
	local air = Lighting:FindFirstChildOfClass("Atmosphere") or Instance.new("Atmosphere")
	air.Color = color(S.SKY)
	air.Decay = color(S.SKY)
	air.Density = 0.35
	air.Haze = 1.6
	air.Parent = Lighting
	local _, _, brightness = color(S.SKY):ToHSV()
	Lighting.ClockTime = if brightness < 0.45 then 0 else 14
end
