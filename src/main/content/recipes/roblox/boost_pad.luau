-- @id boost_pad
-- @title Boost pads: speed pads that make you run fast for a moment, and jump pads that launch you up
-- @tags boost pad, boost, speed pad, speed boost, dash pad, jump pad, launch pad, launcher, booster, speed strip, turbo
-- @use Pads lie in Workspace.<Name>, centred on Position and facing -Z; turn one by its CFrame. "speed" works on foot and in the kart of the recipe vehicle, "jump" throws players up. To change a pad later set its attributes Kind, Boost, Duration, Power. To make a pad of any part, give it the tag BVLBoostPad and these attributes.
-- @config Position:Vector3=0,0.6,-20 centre of the first pad
-- @config Kind:string=speed speed or jump
-- @config Boost:number=2 how many times faster than 16
-- @config Duration:number=2 seconds of speed
-- @config Power:number=100 how hard a jump pad throws (studs per second)
-- @config Count:number=1 1 to 30 pads in a row
-- @config Step:Vector3=0,0,-40 from one pad to the next
-- @config Name:string=BoostPads folder name

-- Pads that make players fast for a moment or throw them up.
local CONFIG = {
	Position = Vector3.new(0, 0.6, -20),
	Kind = "speed",
	Boost = 2,
	Duration = 2,
	Power = 100,
	Count = 1,
	Step = Vector3.new(0, 0, -40),
	Name = "BoostPads",
}

--+ settings

local SERVER = [==[
-- Runs every part with the tag BVLBoostPad; its attributes say what it does.
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")

--+ each

--+ player-of

-- Who is boosted: the speed before, the speed now, and when it ends. For a kart only the last.
local boosts = {}

local function speedUp(humanoid, pad)
	local boost = boosts[humanoid]
	if not boost then
		boost = {}
		boosts[humanoid] = boost
		task.spawn(function()
			repeat
				task.wait(0.1)
			until os.clock() >= boost.ends
			boosts[humanoid] = nil
			if humanoid.WalkSpeed == boost.speed then
				humanoid.WalkSpeed = boost.before
			end
		end)
	end
	-- A speed that somebody else set meanwhile is the one to come back to.
	if humanoid.WalkSpeed ~= boost.speed then
		boost.before = humanoid.WalkSpeed
	end
	boost.ends = os.clock() + (pad:GetAttribute("Duration") or 2)
	humanoid.WalkSpeed = 16 * (pad:GetAttribute("Boost") or 2)
	boost.speed = humanoid.WalkSpeed
end

-- A kart of the recipe "vehicle" reads the attribute; any other vehicle gets a push.
local function pushVehicle(seat, pad)
	local kart = seat:FindFirstAncestorOfClass("Model")
	if kart and kart:HasTag("BVLKart") then
		local ends = os.clock() + (pad:GetAttribute("Duration") or 2)
		boosts[kart] = ends
		kart:SetAttribute("BVL_Boost", pad:GetAttribute("Boost") or 2)
		task.wait(ends - os.clock())
		-- Another pad may have come after this one.
		if boosts[kart] == ends then
			boosts[kart] = nil
			kart:SetAttribute("BVL_Boost", nil)
		end
	else
		seat.AssemblyLinearVelocity += seat.CFrame.LookVector * 60
	end
end

each("BVLBoostPad", function(pad)
	local resting = {}
	pad.Touched:Connect(function(hit)
		local player, humanoid = playerOf(hit)
		if not player or resting[player] then
			return
		end
		resting[player] = true
		task.delay(0.5, function()
			resting[player] = nil
		end)
		local sound = pad:FindFirstChild("Whoosh")
		if sound then
			sound:Play()
		end
		if humanoid.SeatPart then
			pushVehicle(humanoid.SeatPart, pad)
		elseif pad:GetAttribute("Kind") == "jump" then
			local root = humanoid.RootPart
			root.AssemblyLinearVelocity = Vector3.new(
				root.AssemblyLinearVelocity.X, pad:GetAttribute("Power") or 100, root.AssemblyLinearVelocity.Z)
		else
			speedUp(humanoid, pad)
		end
	end)
end)
]==]

--+ part

--+ join

--+ shared

local function build()
	local jumps = string.lower(CONFIG.Kind) == "jump"
	local kind = if jumps then "jump" else "speed"
	local count = math.clamp(math.floor(CONFIG.Count), 1, 30)
	local folder = new("Folder", CONFIG.Name, workspace)
	local color = if jumps then Color3.fromRGB(120, 230, 90) else Color3.fromRGB(50, 200, 255)
	for i = 1, count do
		local at = CONFIG.Position + CONFIG.Step * (i - 1)
		local pad = part("Pad", folder, Vector3.new(8, 1.2, 10), at, color, {
			CanCollide = false, Material = Enum.Material.Neon, Transparency = 0.6, CastShadow = false,
		})
		-- Arrows that show where it goes.
		for arrow = -1, 1 do
			for _, side in { -1, 1 } do
				local turn = CFrame.new(1.2 * side, 0.2, 3 * arrow) * CFrame.Angles(0, math.rad(-45) * side, 0)
				part("Arrow", pad, Vector3.new(3.8, 0.2, 0.8), CFrame.new(at) * turn, Color3.new(1, 1, 1), {
					CanCollide = false, CanTouch = false, Material = Enum.Material.Neon,
				})
			end
		end
		new("Sound", "Whoosh", pad, { SoundId = "rbxasset://sounds/action_jump.mp3", Volume = 0.6 })
		pad:SetAttribute("Kind", kind)
		pad:SetAttribute("Boost", CONFIG.Boost)
		pad:SetAttribute("Duration", CONFIG.Duration)
		pad:SetAttribute("Power", CONFIG.Power)
		join(pad)
		pad:AddTag("BVLBoostPad")
	end
	shared("Script", "BVL_BoostPads", game:GetService("ServerScriptService"), SERVER)
	return `{kind} x{count} Workspace.{folder.Name}`
end

--+ install
return install("boost_pad", build)
