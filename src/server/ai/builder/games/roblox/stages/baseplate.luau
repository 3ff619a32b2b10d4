-- A clean place to start: a green ground, soft light and a welcome.
local Lighting = game:GetService("Lighting")

local old = workspace:FindFirstChild("StarterPlace")
if old then
	old:Destroy()
end
local place = Instance.new("Folder")
place.Name = "StarterPlace"

local function part(name, size, at, color, material)
	local made = Instance.new("Part")
	made.Name = name
	made.Anchored = true
	made.Size = size
	made.Position = at
	made.Color = color
	made.Material = material
	made.Parent = place
	return made
end

-- A hair above the Baseplate that the place may have, or both would flicker.
part("Ground", Vector3.new(512, 4, 512), Vector3.new(0, -1.95, 0), Color3.fromRGB(96, 176, 88), Enum.Material.Grass)
if not workspace:FindFirstChildWhichIsA("SpawnLocation", true) then
	local spawnPad = Instance.new("SpawnLocation")
	spawnPad.Anchored = true
	spawnPad.Size = Vector3.new(12, 1, 12)
	spawnPad.Position = Vector3.new(0, 0.5, 0)
	spawnPad.Neutral = true
	spawnPad.Duration = 0
	spawnPad.Parent = place
end

local wood = Color3.fromRGB(150, 105, 65)
local board = part("WelcomeSign", Vector3.new(8, 5, 0.5), Vector3.new(0, 6, -16), wood, Enum.Material.WoodPlanks)
for _, x in { -3, 3 } do
	part("Post", Vector3.new(0.6, 4, 0.6), Vector3.new(x, 2, -16), wood, Enum.Material.Wood)
end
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
label.Text = "Welcome! Type what you want to build"
label.Parent = screen

Lighting.ClockTime = 14
Lighting.Brightness = 2
for class, settings in { Atmosphere = { Density = 0.3 }, BloomEffect = { Intensity = 0.3 }, Sky = {} } do
	local effect = Lighting:FindFirstChildOfClass(class) or Instance.new(class)
	for name, value in settings do
		effect[name] = value
	end
	effect.Parent = Lighting
end
place.Parent = workspace
return "Built the starter place."
