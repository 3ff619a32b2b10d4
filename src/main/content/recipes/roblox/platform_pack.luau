-- @id platform_pack
-- @title Platform pack: sliding, spinning, falling, bouncy (trampoline), blinking and conveyor platforms for obbies
-- @tags platform pack, platforms, falling platform, spinning platform, bouncy, trampoline, bounce pad, blinking platform, disappearing platform, conveyor, conveyor belt, sliding platform, obby platforms
-- @use One platform, Workspace.<Name>, centred on Position; install again for each of a course, with another Kind. Kinds: slide (to Position + Offset and back), spin, fall (drops under a player, back after 3 s), bounce, blink, conveyor (pushes along Offset). The attributes Kind, Offset, Period and Power belong to the tag BVLPlatform, which works on any part; Kind counts from the start of the game.
-- @config Position:Vector3=0,5,-30 centre
-- @config Kind:string=bounce slide, spin, fall, bounce, blink or conveyor
-- @config Size:Vector3=8,1,8 of the platform
-- @config Color:Color3=255,80,180 of the platform
-- @config Offset:Vector3=16,0,0 way of a slide, direction of a conveyor
-- @config Period:number=3 seconds of one slide, turn or blink
-- @config Power:number=90 how hard it bounces
-- @config Name:string=Platform part name

-- A platform with a trick.
local CONFIG = {
	Position = Vector3.new(0, 5, -30),
	Kind = "bounce",
	Size = Vector3.new(8, 1, 8),
	Color = Color3.fromRGB(255, 80, 180),
	Offset = Vector3.new(16, 0, 0),
	Period = 3,
	Power = 90,
	Name = "Platform",
}

--+ settings

local SERVER = [==[
-- Runs every part with the tag BVLPlatform; its attributes are Kind, Offset, Period and Power.
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")

--+ each

--+ player-of

--+ drive

local function period(platform)
	return math.max(platform:GetAttribute("Period") or 3, 0.2)
end
local function offsetOf(platform)
	return platform:GetAttribute("Offset") or Vector3.new(16, 0, 0)
end

-- Not a head that bumps into it from below.
local function isOn(humanoid, platform)
	return humanoid.RootPart.Position.Y > platform.Position.Y
end

local KINDS = {}

function KINDS.slide(platform)
	local from, move, away = platform.Position, drive(platform), false
	while platform:IsDescendantOf(workspace) do
		away = not away
		move.MaxVelocity = offsetOf(platform).Magnitude / period(platform)
		move.Position = if away then from + offsetOf(platform) else from
		task.wait(period(platform))
	end
end

function KINDS.spin(platform)
	local _, turn = drive(platform)
	local start, angle = turn.CFrame, 0
	while platform:IsDescendantOf(workspace) do
		angle += task.wait() / period(platform) * 2 * math.pi
		turn.CFrame = CFrame.Angles(0, angle, 0) * start
	end
end

function KINDS.fall(platform)
	local home, falling = platform.CFrame, false
	platform.Touched:Connect(function(hit)
		local player, humanoid = playerOf(hit)
		if falling or not player or not isOn(humanoid, platform) then
			return
		end
		falling = true
		for i = 1, 10 do
			platform.CFrame = home * CFrame.new(if i % 2 == 0 then 0.15 else -0.15, 0, 0)
			task.wait(0.05)
		end
		platform.CanCollide = false
		for i = 1, 20 do
			platform.CFrame = home * CFrame.new(0, -0.08 * i * i, 0)
			platform.Transparency = i / 20
			task.wait(0.03)
		end
		task.wait(3)
		platform.CFrame, platform.Transparency, platform.CanCollide = home, 0, true
		falling = false
	end)
end

function KINDS.bounce(platform)
	local resting = {}
	platform.Touched:Connect(function(hit)
		local player, humanoid = playerOf(hit)
		if not player or resting[player] or not isOn(humanoid, platform) then
			return
		end
		resting[player] = true
		local root = humanoid.RootPart
		local speed = root.AssemblyLinearVelocity
		root.AssemblyLinearVelocity = Vector3.new(speed.X, platform:GetAttribute("Power") or 90, speed.Z)
		local sound = platform:FindFirstChild("Boing")
		if sound then
			sound:Play()
		end
		task.wait(0.3)
		resting[player] = nil
	end)
end

function KINDS.blink(platform)
	while platform:IsDescendantOf(workspace) do
		platform.Transparency, platform.CanCollide = 0, true
		task.wait(period(platform) * 0.75)
		-- A warning before it goes.
		platform.Transparency = 0.5
		task.wait(period(platform) * 0.25)
		platform.Transparency, platform.CanCollide = 0.9, false
		task.wait(period(platform))
	end
end

function KINDS.conveyor(platform)
	local function push()
		platform.AssemblyLinearVelocity = offsetOf(platform)
	end
	platform:GetAttributeChangedSignal("Offset"):Connect(push)
	push()
end

each("BVLPlatform", function(platform)
	task.spawn(KINDS[platform:GetAttribute("Kind")] or KINDS.bounce, platform)
end)
]==]

--+ part

--+ shared

-- What tells the kinds apart at a glance.
local MARKS = {
	slide = "< >", spin = "O", fall = "!", bounce = "^", blink = "?", conveyor = ">>>",
}

local function build()
	local kind = string.lower(CONFIG.Kind)
	kind = if MARKS[kind] then kind else "bounce"
	local at = CFrame.new(CONFIG.Position)
	if kind == "conveyor" and (CONFIG.Offset * Vector3.new(1, 0, 1)).Magnitude > 0.1 then
		-- Its arrows run the way it pushes.
		at = CFrame.lookAlong(CONFIG.Position, CONFIG.Offset * Vector3.new(1, 0, 1)) * CFrame.Angles(0, math.pi / 2, 0)
	end
	local platform = part(CONFIG.Name, workspace, CONFIG.Size, at, CONFIG.Color)
	local top = new("SurfaceGui", "Mark", platform, {
		Face = Enum.NormalId.Top, SizingMode = Enum.SurfaceGuiSizingMode.PixelsPerStud, PixelsPerStud = 20,
	})
	new("TextLabel", "Text", top, {
		Text = MARKS[kind], Size = UDim2.fromScale(1, 1), BackgroundTransparency = 1, TextScaled = true,
		Font = Enum.Font.FredokaOne, TextColor3 = Color3.new(1, 1, 1), TextTransparency = 0.2,
	})
	if kind == "bounce" then
		new("Sound", "Boing", platform, { SoundId = "rbxasset://sounds/action_jump.mp3", Volume = 0.6 })
	end
	platform:SetAttribute("Kind", kind)
	platform:SetAttribute("Offset", CONFIG.Offset)
	platform:SetAttribute("Period", CONFIG.Period)
	platform:SetAttribute("Power", CONFIG.Power)
	platform:AddTag("BVLPlatform")
	shared("Script", "BVL_Platforms", game:GetService("ServerScriptService"), SERVER)
	return `{kind} Workspace.{platform.Name} at {CONFIG.Position}`
end

--+ install
return install("platform_pack", build)
