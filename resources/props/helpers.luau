-- What the props are made with. Lengths are studs, the ground is at 0, and the front faces -Z.
local V = Vector3.new
local model = Instance.new("Model")
local parts, radius = 0, 2

local function col(number)
	local red, green = bit32.rshift(number, 16), bit32.band(bit32.rshift(number, 8), 255)
	return Color3.fromRGB(red, green, bit32.band(number, 255))
end

local CLASSES = { Wedge = "WedgePart", Spawn = "SpawnLocation", Seat = "Seat" }
local function part(kind, name, size, at, color, material, turn, more)
	local made = Instance.new(CLASSES[kind] or "Part")
	if kind == "Cyl" then
		made.Shape = Enum.PartType.Cylinder
	elseif kind == "Ball" then
		made.Shape = Enum.PartType.Ball
	end
	made.Name, made.Size, made.CFrame = name, size, CFrame.new(at)
	if turn then
		made.CFrame *= CFrame.Angles(math.rad(turn.X), math.rad(turn.Y), math.rad(turn.Z))
	end
	made.Color, made.Material = col(color), Enum.Material[material or "SmoothPlastic"]
	made.Anchored = true
	made.TopSurface, made.BottomSurface = Enum.SurfaceType.Smooth, Enum.SurfaceType.Smooth
	for property, value in more or {} do
		made[property] = value
	end
	made.Parent = model
	parts += 1
	radius = math.max(radius, V(at.X, 0, at.Z).Magnitude + size.Magnitude / 2)
	return made
end

local function blk(...) return part("Block", ...) end
local function wdg(...) return part("Wedge", ...) end
-- The engine's cylinders lie along X; without a turn of its own, one stands upright.
local function cyl(name, length, width, at, color, material, turn, more)
	return part("Cyl", name, V(length, width, width), at, color, material, turn or V(0, 0, 90), more)
end
local function ball(name, width, at, color, material, more)
	return part("Ball", name, V(width, width, width), at, color, material, nil, more)
end

local function light(inside, range, color, brightness)
	local made = Instance.new("PointLight")
	made.Range, made.Color, made.Brightness = range, col(color), brightness or 1.5
	made.Parent = inside
end

local function label(on, face, text, color)
	local gui = Instance.new("SurfaceGui")
	gui.Face = Enum.NormalId[face]
	gui.SizingMode, gui.PixelsPerStud = Enum.SurfaceGuiSizingMode.PixelsPerStud, 40
	local made = Instance.new("TextLabel")
	made.Size, made.BackgroundTransparency = UDim2.fromScale(1, 1), 1
	made.Text, made.TextScaled, made.Font = text, true, Enum.Font.FredokaOne
	made.TextColor3 = col(color or 0x3b2a1a)
	made.Parent = gui
	gui.Parent = on
end

local function addScript(inside, name, source)
	local made = Instance.new("Script")
	made.Name, made.Source = name, source
	made.Parent = inside
end
