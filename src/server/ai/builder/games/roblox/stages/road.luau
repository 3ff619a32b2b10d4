-- A road around the gates of the race, with trees inside.
local POINTS = {
	Vector3.new(60, 0, -20), Vector3.new(60, 0, -120), Vector3.new(100, 0, -160), Vector3.new(180, 0, -160),
	Vector3.new(220, 0, -120), Vector3.new(220, 0, 0), Vector3.new(180, 0, 40), Vector3.new(100, 0, 40),
}
local WIDTH = 24

local old = workspace:FindFirstChild("RacingTrack")
if old then
	old:Destroy()
end
local track = Instance.new("Folder")
track.Name = "RacingTrack"

local function part(name, size, at, color, shape)
	local made = Instance.new("Part")
	made.Name = name
	made.Anchored = true
	made.Shape = shape or Enum.PartType.Block
	made.Size = size
	made.CFrame = at
	made.Color = color
	made.Material = Enum.Material.SmoothPlastic
	made.Parent = track
	return made
end

for i, from in POINTS do
	local to = POINTS[i % #POINTS + 1]
	local middle = CFrame.lookAt((from + to) / 2, to)
	local length = (to - from).Magnitude
	-- Each piece lies a little higher than the last, so that none flickers through another.
	local height = 0.1 + i * 0.01
	part("Road", Vector3.new(WIDTH, height, length), middle + Vector3.new(0, height / 2, 0), Color3.fromRGB(70, 74, 84))
	part("Corner", Vector3.new(height, WIDTH, WIDTH), CFrame.new(to) * CFrame.Angles(0, 0, math.rad(90)) + Vector3.new(0, height / 2, 0), Color3.fromRGB(70, 74, 84), Enum.PartType.Cylinder)
	for _, side in { -1, 1 } do
		part("Edge", Vector3.new(1, height + 0.1, length - 8), middle * CFrame.new(side * WIDTH / 2, 0, 0) + Vector3.new(0, height / 2, 0), if i % 2 == 0 then Color3.fromRGB(220, 50, 50) else Color3.new(1, 1, 1))
	end
end
for i = 1, 14 do
	local at = Vector3.new(140, 0, -60) + CFrame.Angles(0, i / 14 * math.pi * 2, 0) * Vector3.new(0, 0, 26 + i % 4 * 7)
	part("Trunk", Vector3.new(2, 8, 2), CFrame.new(at + Vector3.new(0, 4, 0)), Color3.fromRGB(120, 80, 50))
	part("Leaves", Vector3.new(10, 10, 10), CFrame.new(at + Vector3.new(0, 11, 0)), Color3.fromRGB(70, 170, 80), Enum.PartType.Ball)
end
track.Parent = workspace
return "Built the road."
