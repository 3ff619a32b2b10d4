-- @id vehicle
-- @title Drivable kart: sit in the seat, drive with WASD or the phone thumbstick
-- @tags vehicle, vehicles, car, cars, kart, drive, driving, racing, truck, ride
-- @use The model Workspace.<Name> stands on Position and looks to -Z. Walking into the seat sits down, jumping leaves; W/S or the thumbstick is gas and reverse, A/D steers. The attributes MaxSpeed and TurnSpeed of the model change it at any time. Install again for more karts; race works with them, and so do boost pads.
-- @config Name:string=Kart model name
-- @config Position:Vector3=0,0,-15 ground under the middle
-- @config Color:Color3=230,40,40 of the body
-- @config MaxSpeed:number=60 studs per second
-- @config TurnSpeed:number=2.5 radians per second

-- A kart to drive.
local CONFIG = {
	Name = "Kart",
	Position = Vector3.new(0, 0, -15),
	Color = Color3.fromRGB(230, 40, 40),
	MaxSpeed = 60,
	TurnSpeed = 2.5,
}

--+ settings

local SERVER = [==[
-- Drives every model with the tag BVLKart that has a VehicleSeat. It slides on its flat bottom, and cannot flip.
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")
local RunService = game:GetService("RunService")

--+ each

each("BVLKart", function(kart)
	local seat, body = kart:FindFirstChildWhichIsA("VehicleSeat", true), kart.PrimaryPart
	if not seat or not body then
		return
	end
	local middle = Instance.new("Attachment")
	middle.Parent = body
	-- Only along the ground: falling stays with gravity.
	local push = Instance.new("LinearVelocity")
	push.Attachment0 = middle
	push.VelocityConstraintMode = Enum.VelocityConstraintMode.Plane
	push.PrimaryTangentAxis, push.SecondaryTangentAxis = Vector3.xAxis, Vector3.zAxis
	push.MaxForce = math.huge
	push.Parent = body
	local turn = Instance.new("AngularVelocity")
	turn.Attachment0 = middle
	turn.MaxTorque = math.huge
	turn.Parent = body
	for _, part in kart:GetDescendants() do
		if part:IsA("BasePart") then
			part.Anchored = false
		end
	end

	seat:GetPropertyChangedSignal("Occupant"):Connect(function()
		local driver = seat.Occupant and Players:GetPlayerFromCharacter(seat.Occupant.Parent)
		if driver then
			body:SetNetworkOwner(driver)
		else
			body:SetNetworkOwnershipAuto()
		end
	end)

	local speed, home = 0, kart:GetPivot()
	local loop
	loop = RunService.Heartbeat:Connect(function(step)
		if not body:IsDescendantOf(workspace) then
			loop:Disconnect()
			return
		elseif body.Position.Y < math.min(workspace.FallenPartsDestroyHeight + 100, home.Y - 20) then
			-- Off the map: back to where it stood, with whoever sits in it.
			speed, body.AssemblyLinearVelocity = 0, Vector3.zero
			kart:PivotTo(home)
		end
		local most = math.max(kart:GetAttribute("MaxSpeed") or 60, 0) * (kart:GetAttribute("BVL_Boost") or 1)
		local gas = if seat.Occupant then seat.ThrottleFloat else 0
		local goal = gas * (if gas < 0 then most / 2 else most)
		speed += math.clamp(goal - speed, -most * step * 1.5, most * step)
		local ahead = body.CFrame.LookVector
		push.PlaneVelocity = Vector2.new(ahead.X, ahead.Z) * speed
		-- No turning on the spot, and the other way round in reverse.
		local grip = math.clamp(speed / 12, -1, 1)
		turn.AngularVelocity = Vector3.new(0, -seat.SteerFloat * (kart:GetAttribute("TurnSpeed") or 2.5) * grip, 0)
	end)
end)
]==]

--+ part

--+ shared

local function build()
	local at, color = CONFIG.Position, CONFIG.Color
	local kart = new("Model", CONFIG.Name, workspace)
	local dark, white = Color3.fromRGB(40, 42, 52), Color3.fromRGB(245, 245, 250)
	local smooth = PhysicalProperties.new(0.7, 0, 0, 100, 1)
	local body = part("Body", kart, Vector3.new(5, 1, 8), at + Vector3.new(0, 1, 0), color, {
		CustomPhysicalProperties = smooth,
	})
	kart.PrimaryPart = body
	local function join(piece)
		new("WeldConstraint", "Weld", piece, { Part0 = body, Part1 = piece })
	end
	local function add(name, x, y, z, size, pieceColor, shape, turn)
		join(part(name, kart, size, CFrame.new(at + Vector3.new(x, y, z)) * (turn or CFrame.identity), pieceColor, {
			CanCollide = false, Massless = true, Shape = shape or Enum.PartType.Block,
		}))
	end
	-- It slides on this; the wheels only look like it.
	join(part("Skid", kart, Vector3.new(4.6, 0.6, 7.6), at + Vector3.new(0, 0.3, 0), dark, {
		CustomPhysicalProperties = smooth, Transparency = 1,
	}))
	join(new("VehicleSeat", "Seat", kart, {
		Anchored = true, Size = Vector3.new(2.4, 0.6, 2.4), CFrame = CFrame.new(at + Vector3.new(0, 1.8, 1.2)), Color = dark,
		HeadsUpDisplay = false, Material = Enum.Material.Fabric,
	}))
	add("Back", 0, 3, 2.6, Vector3.new(2.6, 2.6, 0.6), dark)
	add("Hood", 0, 1.8, -2.4, Vector3.new(3.4, 0.8, 2.8), color)
	add("Stripe", 0, 2.25, -2.4, Vector3.new(0.9, 0.1, 2.8), white)
	add("Wing", 0, 3.4, 3.8, Vector3.new(5.2, 0.3, 1.3), color)
	add("Column", 0, 2.4, -0.6, Vector3.new(0.3, 1.4, 0.3), dark, nil, CFrame.Angles(math.rad(35), 0, 0))
	add("Wheel", 0, 3, -0.2, Vector3.new(0.25, 1.5, 1.5), white, Enum.PartType.Cylinder,
		CFrame.Angles(0, math.pi / 2, math.rad(30)))
	for _, side in { -1, 1 } do
		add("Light", 1.4 * side, 1.8, -3.85, Vector3.new(0.7, 0.5, 0.2), Color3.fromRGB(255, 245, 170))
		add("Stand", 2 * side, 2.6, 3.8, Vector3.new(0.3, 1.4, 0.5), dark)
		for _, z in { -2.6, 2.6 } do
			add("Tyre", 2.9 * side, 1, z, Vector3.new(1, 2, 2), dark, Enum.PartType.Cylinder)
			add("Rim", 3.2 * side, 1, z, Vector3.new(0.5, 1.1, 1.1), white, Enum.PartType.Cylinder)
		end
	end
	kart:SetAttribute("MaxSpeed", CONFIG.MaxSpeed)
	kart:SetAttribute("TurnSpeed", CONFIG.TurnSpeed)
	kart:AddTag("BVLKart")
	shared("Script", "BVL_Karts", game:GetService("ServerScriptService"), SERVER)
	return `Workspace.{kart.Name} at {CONFIG.Position}`
end

--+ install
return install("vehicle", build)
