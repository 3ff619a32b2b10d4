-- Bots that walk the map, chase and shoot their enemies, take cover when badly hurt, and come back after
-- their death. The attributes of this script are their settings; most may change while the game runs.
local Collection = game:GetService("CollectionService")
local Debris = game:GetService("Debris")
local Paths = game:GetService("PathfindingService")
local Players = game:GetService("Players")
local Teams = game:GetService("Teams")

local DEFAULTS = {
	Count = 6, Mode = "teams", Health = 100, WalkSpeed = 16, Accuracy = 0.45, Damage = 12, FireRate = 3,
	Range = 200, RespawnTime = 4,
}
local NAMES = {
	"Bolt", "Pixel", "Nova", "Turbo", "Echo", "Zip", "Comet", "Blitz",
	"Rocket", "Spark", "Orbit", "Flash", "Jet", "Volt", "Dash", "Fizz",
}
-- Whoever stands close to a wall can only be reached by somebody slim.
local AGENT_RADII = { 2, 1 }
-- What the legs of Roblox's own characters do.
local RUN = "rbxassetid://507767714"
local FLAT = Vector3.new(1, 0, 1)
local COVER_REACH = 60

local folder = workspace:FindFirstChild("BVL_Bots")
if not folder then
	folder = Instance.new("Folder")
	folder.Name = "BVL_Bots"
	folder.Parent = workspace
end
folder:ClearAllChildren()

-- Neither bots nor their shots hide anybody or give cover.
local sight, solid = RaycastParams.new(), OverlapParams.new()
sight.FilterDescendantsInstances = { folder }
solid.FilterDescendantsInstances = { folder }

-- The living bots: by model, what each is about to do.
local bots = {}

local function cfg(name)
	local value, default = script:GetAttribute(name), DEFAULTS[name]
	if type(default) == "number" then
		value = tonumber(value)
	end
	return if value == nil or value ~= value then default else value
end

local function between(low, high)
	return low + math.random() * (high - low)
end

-- A script that is switched off or taken out sends nobody any more.
local function isOn()
	return script.Enabled and script:IsDescendantOf(game)
end

-- ---- Who fights whom ----

local function hasTeams()
	return string.lower(tostring(cfg("Mode"))) == "teams" and #Teams:GetTeams() > 0
end

local function teamOf(model)
	local player = Players:GetPlayerFromCharacter(model)
	if player then
		return if player.Team then player.Team.Name else ""
	end
	return model:GetAttribute("Team") or ""
end

local function isEnemy(model, other)
	if other == model then
		return false
	end
	local own, theirs = teamOf(model), teamOf(other)
	return not hasTeams() or own == "" or theirs == "" or own ~= theirs
end

-- The smallest team; the first of them when several are.
local function pickTeam()
	local best, fewest = nil, math.huge
	for _, team in if hasTeams() then Teams:GetTeams() else {} do
		local count = #team:GetPlayers()
		for model in bots do
			if model:GetAttribute("Team") == team.Name then
				count += 1
			end
		end
		if count < fewest then
			best, fewest = team, count
		end
	end
	return best
end

-- The humanoid and the root part of somebody who is alive and in the game.
local function bodyOf(model)
	local humanoid = model:FindFirstChildOfClass("Humanoid")
	local root = model:FindFirstChild("HumanoidRootPart")
	if humanoid and humanoid.Health > 0 and root and model:IsDescendantOf(workspace) then
		return humanoid, root
	end
	return nil
end

local function eyesOf(model)
	return (model:FindFirstChild("Head") or model.HumanoidRootPart).Position
end

local function canSee(model, target)
	local from = eyesOf(model)
	local hit = workspace:Raycast(from, eyesOf(target) - from, sight)
	return not hit or hit.Instance:IsDescendantOf(target)
end

-- The nearest enemy in sight, or else the nearest that is hidden.
local function nearestTarget(model, root)
	local range = cfg("Range")
	local best, isSeen, nearest = nil, false, math.huge
	local function consider(other)
		local _, otherRoot = bodyOf(other)
		if not otherRoot or not isEnemy(model, other) then
			return
		end
		local distance = (otherRoot.Position - root.Position).Magnitude
		if distance > range * 2 or (isSeen and distance >= nearest) then
			return
		end
		local sees = distance <= range and canSee(model, other)
		if (sees and not isSeen) or (sees == isSeen and distance < nearest) then
			best, isSeen, nearest = other, sees, distance
		end
	end
	for _, player in Players:GetPlayers() do
		if player.Character then
			consider(player.Character)
		end
	end
	for other in bots do
		consider(other)
	end
	return best, isSeen, nearest
end

-- ---- Shooting ----

local function drawBeam(from, to, color)
	local beam = Instance.new("Part")
	beam.Name = "Shot"
	beam.Anchored, beam.CanCollide, beam.CanQuery, beam.CanTouch = true, false, false, false
	beam.CastShadow = false
	beam.Material, beam.Color = Enum.Material.Neon, color
	beam.Size = Vector3.new(0.15, 0.15, (to - from).Magnitude)
	beam.CFrame = CFrame.lookAt(from:Lerp(to, 0.5), to)
	beam.Parent = folder
	Debris:AddItem(beam, 0.08)
end

local function shoot(model, bot, target)
	local now = os.clock()
	if now - bot.shotAt < 1 / math.max(cfg("FireRate"), 0.5) then
		return
	end
	bot.shotAt = now
	local from, aim = eyesOf(model), eyesOf(target)
	local nearness = math.clamp(1.15 - (aim - from).Magnitude / cfg("Range"), 0.25, 1)
	local hits = math.random() < math.clamp(cfg("Accuracy"), 0.05, 0.95) * nearness
	if not hits then
		aim += Vector3.new(between(-4, 4), between(-2, 3), between(-4, 4))
	end
	drawBeam(from, aim, bot.beam)
	local humanoid = bodyOf(target)
	if hits and humanoid and not target:FindFirstChildWhichIsA("ForceField") then
		humanoid:SetAttribute("LastHitBy", model.Name)
		humanoid:TakeDamage(cfg("Damage"))
	end
end

-- ---- Moving ----

local function findWay(from, goal)
	for _, radius in AGENT_RADII do
		local path = Paths:CreatePath({ AgentRadius = radius, AgentHeight = 5, AgentCanJump = true, WaypointSpacing = 6 })
		if pcall(path.ComputeAsync, path, from, goal) and path.Status == Enum.PathStatus.Success then
			return path:GetWaypoints()
		end
	end
	return {}
end

local function followPath(bot, humanoid, root, goal)
	local now = os.clock()
	if not bot.way or now - bot.pathAt > 1.5 or (goal - bot.goal).Magnitude > 12 then
		bot.way, bot.pathAt, bot.goal = nil, now, goal
		local way = findWay(root.Position, goal)
		if #way == 0 then
			humanoid:MoveTo(goal)
			return
		end
		-- The first one is where the bot stands.
		bot.way, bot.next = way, math.min(2, #way)
	end
	while bot.next < #bot.way and ((bot.way[bot.next].Position - root.Position) * FLAT).Magnitude < 4 do
		bot.next += 1
	end
	local point = bot.way[bot.next]
	if point.Action == Enum.PathWaypointAction.Jump then
		humanoid.Jump = true
	end
	humanoid:MoveTo(point.Position)
end

-- The nearest spot behind something that is big enough to hide a bot from the threat.
local function findCover(root, threat)
	local best, nearest = nil, COVER_REACH
	for _, part in workspace:GetPartBoundsInRadius(root.Position, COVER_REACH, solid) do
		local size = part.Size
		local hides = part.Anchored and part.CanCollide and part.Name ~= "Baseplate"
		local away = (part.Position - threat) * FLAT
		if hides and size.Y >= 3 and size.Y <= 30 and size.Magnitude < 60 and away.Magnitude > 1 then
			local behind = part.Position + away.Unit * (math.max(size.X, size.Z) / 2 + 3)
			local spot = Vector3.new(behind.X, root.Position.Y, behind.Z)
			local distance = (spot - root.Position).Magnitude
			if distance < nearest then
				best, nearest = spot, distance
			end
		end
	end
	return best
end

local function strafe(bot, humanoid, root)
	local now = os.clock()
	if now - bot.strafeAt > 0.8 then
		bot.strafeAt, bot.side = now, if math.random() < 0.5 then -1 else 1
	end
	humanoid:MoveTo(root.Position + root.CFrame.RightVector * 6 * bot.side)
end

-- ---- A bot's life ----

local function think(model, bot)
	local humanoid, root = bodyOf(model)
	if not humanoid then
		return
	end
	local target, isSeen, distance = nearestTarget(model, root)
	-- Whoever aims walks sideways and backwards, too.
	humanoid.AutoRotate = not isSeen
	local now = os.clock()
	if not target then
		if now - bot.pathAt > 4 then
			followPath(bot, humanoid, root, root.Position + Vector3.new(between(-40, 40), 0, between(-40, 40)))
		end
		return
	end

	local threat = target.HumanoidRootPart.Position
	if humanoid.Health >= humanoid.MaxHealth * 0.35 then
		bot.cover = nil
	elseif isSeen and now - bot.coverAt > 2 then
		bot.coverAt, bot.cover = now, findCover(root, threat)
	end
	if not isSeen then
		followPath(bot, humanoid, root, threat)
		return
	end
	local ahead = (threat - root.Position) * FLAT
	if ahead.Magnitude > 0.1 then
		root.CFrame = CFrame.lookAt(root.Position, root.Position + ahead)
	end
	shoot(model, bot, target)
	if bot.cover then
		followPath(bot, humanoid, root, bot.cover)
	elseif distance < 25 then
		strafe(bot, humanoid, root)
	else
		followPath(bot, humanoid, root, threat)
	end
end

-- For when Roblox gives no character.
local function newBlockBot(color)
	local model = Instance.new("Model")
	local root
	local function add(name, size, height)
		local part = Instance.new("Part")
		part.Name, part.Size, part.Position = name, size, Vector3.new(0, height, 0)
		part.Color, part.Material = color, Enum.Material.SmoothPlastic
		part.Parent = model
		if root then
			part.CanCollide, part.Massless = false, true
			local weld = Instance.new("WeldConstraint")
			weld.Part0, weld.Part1 = root, part
			weld.Parent = part
		end
		return part
	end
	root = add("HumanoidRootPart", Vector3.new(2, 2, 1), 3)
	root.Transparency = 1
	add("Torso", Vector3.new(2, 2, 1), 3)
	add("Head", Vector3.new(1.6, 1.2, 1.2), 4.6)
	add("Legs", Vector3.new(1.8, 2, 1), 1)
	local humanoid = Instance.new("Humanoid")
	humanoid.RigType, humanoid.HipHeight = Enum.HumanoidRigType.R15, 2
	-- It has no neck that could break.
	humanoid.RequiresNeck = false
	humanoid.Parent = model
	model.PrimaryPart = root
	return model
end

-- Roblox moves the legs of players only.
local function moveLegs(humanoid)
	local animator = humanoid:FindFirstChildOfClass("Animator")
	if not animator then
		return
	end
	local animation = Instance.new("Animation")
	animation.AnimationId = RUN
	local track = animator:LoadAnimation(animation)
	track.Looped = true
	humanoid.Running:Connect(function(speed)
		if speed < 1 then
			track:Stop()
		elseif not track.IsPlaying then
			track:Play()
		end
	end)
end

local function newBody(color)
	local isMade, model = pcall(function()
		local look = Instance.new("HumanoidDescription")
		for _, piece in { "Head", "Torso", "LeftArm", "RightArm", "LeftLeg", "RightLeg" } do
			look[`{piece}Color`] = color
		end
		return Players:CreateHumanoidModelFromDescription(look, Enum.HumanoidRigType.R15)
	end)
	return if isMade and model then model else newBlockBot(color)
end

local function spawnPoint(team)
	local all, fitting = {}, {}
	local function offer(part, fits)
		table.insert(all, part)
		if fits then
			table.insert(fitting, part)
		end
	end
	local points = workspace:FindFirstChild("BVL_BotSpawns")
	for _, point in if points then points:GetChildren() else {} do
		if point:IsA("BasePart") then
			local name = point:GetAttribute("Team") or ""
			offer(point, not team or name == "" or name == team.Name)
		end
	end
	if #fitting == 0 then
		for _, object in workspace:GetDescendants() do
			if object:IsA("SpawnLocation") and object.Enabled then
				offer(object, not team or object.Neutral or object.TeamColor == team.TeamColor)
			end
		end
	end
	if #all == 0 then
		return CFrame.new(between(-30, 30), 6, between(-30, 30))
	end
	local choice = if #fitting > 0 then fitting else all
	local point = choice[math.random(#choice)]
	return point.CFrame * CFrame.new(between(-3, 3), point.Size.Y / 2 + 4, between(-3, 3))
end

local function spawnBot(number)
	local team = pickTeam()
	local color = if team then team.TeamColor.Color else Color3.fromHSV(math.random(), 0.7, 0.95)
	local model = newBody(color)
	model.Name = `{NAMES[(number - 1) % #NAMES + 1]}Bot{if number > #NAMES then number else ""}`
	model:SetAttribute("Team", if team then team.Name else "")
	model:SetAttribute("BVLBotIndex", number)
	Collection:AddTag(model, "BVLBot")

	local humanoid = model:FindFirstChildOfClass("Humanoid")
	humanoid.DisplayName = model.Name
	humanoid.MaxHealth = cfg("Health")
	humanoid.Health = humanoid.MaxHealth
	humanoid.WalkSpeed = cfg("WalkSpeed")
	humanoid.BreakJointsOnDeath = false
	model:PivotTo(spawnPoint(team))
	model.Parent = folder
	pcall(function()
		model.PrimaryPart:SetNetworkOwner(nil)
	end)
	task.spawn(moveLegs, humanoid)

	local bot = {
		shotAt = 0, pathAt = 0, coverAt = 0, strafeAt = 0, side = 1, beam = color:Lerp(Color3.new(1, 1, 1), 0.4),
		way = nil, next = 0, goal = nil, cover = nil,
	}
	bots[model] = bot
	local function comeBack()
		if not bots[model] then
			return
		end
		bots[model] = nil
		task.wait(cfg("RespawnTime"))
		model:Destroy()
		if isOn() then
			spawnBot(number)
		end
	end
	humanoid.Died:Connect(comeBack)

	task.spawn(function()
		-- Not all in the same frame.
		task.wait(between(0, 0.3))
		while bots[model] and isOn() and model:IsDescendantOf(workspace) and model:FindFirstChild("HumanoidRootPart") do
			local worked, problem = pcall(think, model, bot)
			if not worked then
				warn(`[BVL bots] {problem}`)
				task.wait(1)
			end
			task.wait(0.25)
		end
		-- Who fell off the map is gone without having died.
		comeBack()
	end)
end

for number = 1, math.clamp(math.floor(cfg("Count")), 0, 30) do
	spawnBot(number)
	task.wait(0.1)
end
