-- @id elevator
-- @title Elevator / lift: a platform that carries players between floors (button prompt or automatic)
-- @tags elevator, lift, moving up, go up, floors, tower lift, platform lift, escalator
-- @use The model Workspace.<Name>: its platform starts at Position and carries players to each of Floors, heights above it. The button Ride goes to the next floor; Auto rides by itself. From code: elevator:SetAttribute("Floor", 2) sends it to the second. Leave a hole as large as Size in the floors that it passes.
-- @config Position:Vector3=20,1,-20 centre of the platform below
-- @config Floors:table={0,20,40} heights above Position
-- @config Speed:number=10 studs per second
-- @config Auto:boolean=false true = rides by itself
-- @config Wait:number=3 seconds at a floor with Auto
-- @config Size:Vector3=8,1,8 of the platform
-- @config Name:string=Elevator model name

-- A lift that carries players between floors.
local CONFIG = {
	Position = Vector3.new(20, 1, -20),
	Floors = { 0, 20, 40 },
	Speed = 10,
	Auto = false,
	Wait = 3,
	Size = Vector3.new(8, 1, 8),
	Name = "Elevator",
}

--+ settings

local SERVER = [==[
-- Runs every model with the tag BVLElevator; its attributes are Floors, Floor, Speed, Auto and Wait.
local Collection = game:GetService("CollectionService")

--+ each

--+ drive

each("BVLElevator", function(elevator)
	local platform = elevator:WaitForChild("Platform", 10)
	if not platform then
		return
	end
	local base = platform.Position
	local floors = {}
	for height in string.gmatch(elevator:GetAttribute("Floors") or "0", "[^,]+") do
		table.insert(floors, tonumber(height) or 0)
	end
	local move = drive(platform)
	local arrives = 0

	local function ride()
		local floor = math.clamp(math.floor(elevator:GetAttribute("Floor") or 1), 1, #floors)
		local goal = base + Vector3.new(0, floors[floor], 0)
		local speed = math.max(elevator:GetAttribute("Speed") or 10, 0.5)
		move.MaxVelocity = speed
		move.Position = goal
		arrives = os.clock() + (goal - platform.Position).Magnitude / speed
	end
	local function nextFloor()
		elevator:SetAttribute("Floor", (elevator:GetAttribute("Floor") or 1) % #floors + 1)
	end
	elevator:GetAttributeChangedSignal("Floor"):Connect(ride)

	local prompt = platform:FindFirstChildWhichIsA("ProximityPrompt", true)
	if prompt then
		prompt.Triggered:Connect(function()
			if os.clock() >= arrives then
				nextFloor()
			end
		end)
	end
	task.spawn(function()
		while elevator:IsDescendantOf(workspace) do
			task.wait(math.max(elevator:GetAttribute("Wait") or 3, 0.1))
			if elevator:GetAttribute("Auto") then
				nextFloor()
				task.wait(0.1)
				task.wait(arrives - os.clock())
			end
		end
	end)
end)
]==]

--+ part

--+ shared

--+ prompt

local function build()
	local floors = {}
	for _, height in CONFIG.Floors do
		if type(height) == "number" then
			table.insert(floors, height)
		end
	end
	if #floors == 0 then
		floors = { 0, 20, 40 }
	end
	local at, size = CONFIG.Position, CONFIG.Size
	local elevator = new("Model", CONFIG.Name, workspace)
	local platform = part("Platform", elevator, size, at, Color3.fromRGB(90, 100, 125), {
		Material = Enum.Material.DiamondPlate,
	})
	elevator.PrimaryPart = platform
	local function decorate(name, offset, pieceSize, color, material)
		local piece = part(name, elevator, pieceSize, at + offset, color, {
			Anchored = false, CanCollide = false, Massless = true, Material = material or Enum.Material.SmoothPlastic,
		})
		new("WeldConstraint", "Weld", piece, { Part0 = platform, Part1 = piece })
		return piece
	end
	local yellow = Color3.fromRGB(255, 205, 50)
	for x = -1, 1, 2 do
		for z = -1, 1, 2 do
			local corner = Vector3.new((size.X / 2 - 0.3) * x, size.Y / 2, (size.Z / 2 - 0.3) * z)
			decorate("Post", corner + Vector3.new(0, 1.5, 0), Vector3.new(0.4, 3, 0.4), yellow)
		end
		decorate("Rail", Vector3.new((size.X / 2 - 0.3) * x, size.Y / 2 + 2.9, 0), Vector3.new(0.4, 0.4, size.Z - 0.4), yellow)
	end
	local button = decorate("Button", Vector3.new(size.X / 2 - 0.5, size.Y / 2 + 2.2, 0), Vector3.new(0.5, 1, 1),
		Color3.fromRGB(90, 255, 130), Enum.Material.Neon)
	prompt(button, "Ride", "Elevator")
	button.Parent = platform
	elevator:SetAttribute("Floors", table.concat(floors, ","))
	elevator:SetAttribute("Floor", 1)
	elevator:SetAttribute("Speed", CONFIG.Speed)
	elevator:SetAttribute("Auto", CONFIG.Auto)
	elevator:SetAttribute("Wait", CONFIG.Wait)
	elevator:AddTag("BVLElevator")
	shared("Script", "BVL_Elevators", game:GetService("ServerScriptService"), SERVER)
	return `Workspace.{elevator.Name} floors {table.concat(floors, ",")}`
end

--+ install
return install("elevator", build)
