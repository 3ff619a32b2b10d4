-- @id tag_game
-- @title Tag / freeze tag whole game: rounds, taggers, bots that chase and run, freeze and unfreeze
-- @tags tag, tag game, freeze tag, play tag, you're it, chase game, tagger, unfreeze, playground game, tig
-- @use The whole game: rounds of tag or freeze tag in the arena Workspace.BVL_TagGame, with bots that chase, run and free their friends, so one player is enough. Players are brought in at the start of each round; winners get leaderstats.Wins. Change its attributes Mode ("freeze" or "tag"), Taggers and RoundTime for the next round. Running it again replaces it.
-- @config Position:Vector3=0,0.5,-90 centre of the floor
-- @config Mode:string=freeze freeze or tag
-- @config Bots:number=6 0 to 12
-- @config Taggers:number=0 0 = a quarter of all
-- @config RoundTime:number=60 seconds
-- @config ArenaSize:number=90 40 to 300

-- Tag and freeze tag, with bots.
local CONFIG = {
	Position = Vector3.new(0, 0.5, -90),
	Mode = "freeze",
	Bots = 6,
	Taggers = 0,
	RoundTime = 60,
	ArenaSize = 90,
}

--+ settings

local SERVER = [==[
-- Plays the rounds of Workspace.BVL_TagGame. A member is a player or a bot.
local Players = game:GetService("Players")
local RunService = game:GetService("RunService")
local arena = workspace:WaitForChild("BVL_TagGame")
local center, half = arena:GetAttribute("Center"), arena:GetAttribute("Half")
local REACH, SEES, FLEES = 4, 22, 10
local RED = Color3.fromRGB(255, 60, 60)

--+ stat

--+ every-player

local members, freeze = {}, true

-- ---- Members ----

local function modelOf(member)
	return if member.player then member.player.Character else member.bot
end
local function rootOf(member)
	local model = modelOf(member)
	local humanoid = model and model:FindFirstChildOfClass("Humanoid")
	return if humanoid and humanoid.Health > 0 then model:FindFirstChild("HumanoidRootPart") else nil
end

-- How a member looks and moves, after each change and in each new character.
local function dress(member)
	local model, root = modelOf(member), rootOf(member)
	if not root then
		return
	end
	local humanoid = model:FindFirstChildOfClass("Humanoid")
	-- Only when it changes, or a boost pad would end at once. Players keep the speed that they bought.
	local usual = if member.player then member.player:GetAttribute("BVL_WalkSpeed") or 16 else 14
	local speed = if not member.it then usual elseif member.player then usual + 2 else usual * 1.05
	if member.speed ~= speed or member.body ~= humanoid then
		member.speed, member.body, humanoid.WalkSpeed = speed, humanoid, speed
	end
	root.Anchored = member.frozen
	local light, ice = model:FindFirstChild("BVL_It"), model:FindFirstChild("BVL_Ice")
	if member.it and not light then
		light = Instance.new("Highlight")
		light.Name = "BVL_It"
		light.FillColor, light.OutlineColor = RED, RED
		light.Parent = model
	elseif light and not member.it then
		light:Destroy()
	end
	if member.frozen and not ice then
		ice = Instance.new("Part")
		ice.Name = "BVL_Ice"
		ice.Anchored, ice.CanCollide, ice.CanTouch = true, false, false
		ice.Size = Vector3.new(4.6, 6, 3.6)
		ice.Color, ice.Material, ice.Transparency = Color3.fromRGB(150, 225, 255), Enum.Material.Glass, 0.45
		ice.CFrame = root.CFrame
		ice.Parent = model
	elseif ice and not member.frozen then
		ice:Destroy()
	end
end

local function change(member, it, frozen, safe)
	member.it, member.frozen, member.safe = it, frozen, os.clock() + safe
	dress(member)
end

local function isFree(member)
	return not member.it and not member.frozen
end

-- The nearest member that a test accepts, and how far it is.
local function nearest(from, accepts, range)
	local root, found, best = rootOf(from), nil, range or math.huge
	for _, member in members do
		local other = member ~= from and accepts(member) and rootOf(member)
		if root and other then
			local far = (other.Position - root.Position).Magnitude
			if far <= best then
				found, best = member, far
			end
		end
	end
	return found
end

local function add(player, bot)
	local member = { player = player, bot = bot, it = false, frozen = false, safe = 0 }
	member.name = if player then player.DisplayName else bot.Name
	table.insert(members, member)
end

local function gather()
	members = {}
	for _, bot in arena.Bots:GetChildren() do
		add(nil, bot)
	end
	for _, player in Players:GetPlayers() do
		add(player, nil)
	end
end

local function bringIn(member)
	local root = rootOf(member)
	local away = root and root.Position - center
	if away and (math.abs(away.X) > half or math.abs(away.Z) > half or math.abs(away.Y) > 40) then
		local spot = Vector3.new(math.random(-5, 5), 4, math.random(-5, 5))
		modelOf(member):PivotTo(CFrame.new(center + spot))
	end
end

-- ---- What they do ----

local function reach(member)
	local now = os.clock()
	local function isOpen(other)
		return isFree(other) and now >= other.safe
	end
	if member.it and now >= member.safe then
		local caught = nearest(member, isOpen, REACH)
		if caught and freeze then
			change(caught, false, true, 0)
		elseif caught then
			change(member, false, false, 0)
			change(caught, true, false, 1)
		end
	elseif freeze and isFree(member) then
		local friend = nearest(member, function(other)
			return other.frozen
		end, REACH)
		if friend then
			change(friend, false, false, 1.5)
		end
	end
end

local function isIt(member)
	return member.it
end

local function think(member)
	local root = rootOf(member)
	if not root or member.frozen then
		return
	end
	local goal
	local danger = not member.it and nearest(member, isIt, SEES)
	if member.it then
		local prey = nearest(member, isFree)
		goal = prey and rootOf(prey).Position
	elseif danger then
		local away = (root.Position - rootOf(danger).Position) * Vector3.new(1, 0, 1)
		goal = root.Position + (if away.Magnitude > 0.1 then away.Unit else Vector3.xAxis) * FLEES
		-- Along the wall instead of into it.
		local limit = half - 3
		if math.abs(goal.X - center.X) > limit or math.abs(goal.Z - center.Z) > limit then
			goal += (center - root.Position).Unit * FLEES
		end
	else
		local friend = freeze and nearest(member, function(other)
			return other.frozen
		end)
		goal = friend and rootOf(friend).Position
	end
	if not goal then
		if not member.way or (member.way - root.Position).Magnitude < 5 or math.random() < 0.03 then
			member.way = center + Vector3.new(math.random() * 2 - 1, 0, math.random() * 2 - 1) * (half - 5)
		end
		goal = member.way
	end
	local limit = half - 2
	local humanoid = member.bot:FindFirstChildOfClass("Humanoid")
	humanoid:MoveTo(Vector3.new(
		math.clamp(goal.X, center.X - limit, center.X + limit), goal.Y, math.clamp(goal.Z, center.Z - limit, center.Z + limit)))
	if member.at and (member.at - root.Position).Magnitude < 0.6 then
		humanoid.Jump = true
	end
	member.at = root.Position
end

-- ---- Rounds ----

local function say(text)
	arena:SetAttribute("Status", text)
end

local function names(test)
	local found = {}
	for _, member in members do
		if test(member) then
			table.insert(found, member.name)
		end
	end
	return found
end

local function choose()
	local taggers = arena:GetAttribute("Taggers")
	taggers = math.clamp(if taggers > 0 then taggers else #members // 4, 1, #members - 1)
	local left = table.clone(members)
	for _ = 1, taggers do
		change(table.remove(left, math.random(#left)), true, false, 0)
	end
end

local function playRound(title)
	local left = arena:GetAttribute("RoundTime")
	local ends, nextThought, nextSecond = os.clock() + left, 0, 0
	while os.clock() < ends do
		for _, member in members do
			if not member.frozen then
				reach(member)
			end
		end
		local now = os.clock()
		if now >= nextThought then
			nextThought = now + 0.2
			for _, member in members do
				if member.bot then
					think(member)
				end
			end
		end
		if now >= nextSecond then
			nextSecond = now + 1
			for i = #members, 1, -1 do
				if members[i].player and not members[i].player.Parent then
					table.remove(members, i)
				else
					bringIn(members[i])
					dress(members[i])
				end
			end
			-- Whoever comes late plays along at once.
			for _, player in Players:GetPlayers() do
				local plays = false
				for _, member in members do
					plays = plays or member.player == player
				end
				if not plays then
					add(player, nil)
				end
			end
			if #members < 2 then
				return "Everyone has left", function() return false end
			elseif #names(isIt) == 0 then
				choose()
			end
			say(`{title}   Time {math.ceil(ends - now)}   Running {#names(isFree)}`)
		end
		if freeze and #names(isFree) == 0 then
			return "Everyone is frozen! Taggers win", isIt
		end
		RunService.Heartbeat:Wait()
	end
	if freeze then
		return "Time! Runners win", function(member)
			return not member.it
		end
	end
	return `Time! {table.concat(names(isIt), ", ")} was IT`, function(member)
		return not member.it
	end
end

everyPlayer(function(player)
	stat(player, "Wins")
end)

while true do
	while #Players:GetPlayers() == 0 do
		task.wait(0.5)
	end
	gather()
	if #members < 2 then
		say("Waiting for players...")
		task.wait(1)
		continue
	end
	freeze = arena:GetAttribute("Mode") ~= "tag"
	local title = if freeze then "Freeze tag" else "Tag"
	for _, member in members do
		bringIn(member)
		dress(member)
	end
	for count = 3, 1, -1 do
		say(`{title} starts in {count}`)
		task.wait(1)
	end
	choose()
	local result, wins = playRound(title)
	say(result)
	for _, member in members do
		if member.player and member.player.Parent and wins(member) then
			stat(member.player, "Wins").Value += 1
		end
	end
	for _, member in members do
		change(member, false, false, 0)
	end
	task.wait(5)
end
]==]

local CLIENT = [==[
-- Shows how the round stands.
local Players = game:GetService("Players")
local arena = workspace:WaitForChild("BVL_TagGame")

--+ hud

local text = hud("BVL_TagHud", 0, Color3.fromRGB(220, 80, 60))
local function show()
	text.Text = arena:GetAttribute("Status") or ""
end
arena:GetAttributeChangedSignal("Status"):Connect(show)
show()
]==]

--+ part

--+ shared

--+ creature

local V = Vector3.new
local BOTS = {
	{ "Red", 235, 70, 70 }, { "Blue", 70, 120, 240 }, { "Lime", 150, 230, 60 }, { "Pink", 255, 130, 190 },
	{ "Sky", 110, 200, 255 }, { "Sunny", 255, 215, 60 }, { "Mint", 120, 235, 190 }, { "Grape", 150, 90, 220 },
	{ "Coco", 150, 100, 70 }, { "Ziggy", 255, 150, 50 }, { "Pip", 240, 240, 245 }, { "Nova", 70, 75, 110 },
}

local function makeBot(parent, at, name, color)
	local bot, add = creature(name, parent, at, 100, 1)
	local white, dark = Color3.new(1, 1, 1), Color3.fromRGB(35, 35, 50)
	add("Head", 0, 0.6, 0, V(3, 3, 3), color, Enum.PartType.Ball)
	add("Belly", 0, -0.5, 0, V(2.4, 2.4, 2.4), color:Lerp(white, 0.3), Enum.PartType.Ball)
	for _, side in { -1, 1 } do
		add("Eye", 0.5 * side, 1, -1.2, V(0.8, 0.8, 0.8), white, Enum.PartType.Ball)
		add("Pupil", 0.5 * side, 1, -1.5, V(0.4, 0.4, 0.4), dark, Enum.PartType.Ball)
		add("Foot", 0.7 * side, -1.7, -0.2, V(0.9, 0.6, 1.3), dark)
	end
end

local function build()
	local at, size = CONFIG.Position, math.clamp(CONFIG.ArenaSize, 40, 300)
	local mode = if string.lower(CONFIG.Mode) == "tag" then "tag" else "freeze"
	local old = workspace:FindFirstChild("BVL_TagGame")
	if old then
		old.Parent = nil
	end
	-- Its attributes reach players from the start, also where Roblox streams the place in.
	local arena = new("Model", "BVL_TagGame", workspace, { ModelStreamingMode = Enum.ModelStreamingMode.Persistent })
	part("Floor", arena, V(size, 1, size), at, Color3.fromRGB(105, 190, 85), { Material = Enum.Material.Grass })
	for _, side in { V(1, 0, 0), V(-1, 0, 0), V(0, 0, 1), V(0, 0, -1) } do
		local across = V(math.abs(side.Z), 0, math.abs(side.X))
		local middle = at + side * (size / 2 - 0.5) + V(0, 4.5, 0)
		part("Wall", arena, V(1, 8, 1) + across * (size - 1), middle, Color3.fromRGB(150, 215, 255), {
			Material = Enum.Material.Glass, Transparency = 0.6,
		})
	end
	local random, crates = Random.new(11), 0
	for _ = 1, size // 9 do
		local spot = V(random:NextNumber(-0.5, 0.5), 0, random:NextNumber(-0.5, 0.5)) * (size - 12)
		local width = random:NextNumber(4, 7)
		if math.abs(spot.X) >= 8 or math.abs(spot.Z) >= 8 then
			crates += 1
			local box = part("Crate", arena, V(width, 4, width), at + spot + V(0, 2.5, 0), Color3.fromRGB(205, 145, 85), {
				Material = Enum.Material.WoodPlanks,
			})
			part("Lid", box, V(width + 0.4, 0.5, width + 0.4), box.Position + V(0, 1.9, 0), Color3.fromRGB(150, 95, 50))
		end
	end
	new("SpawnLocation", "TagSpawn", arena, {
		Anchored = true, Neutral = true, Size = V(8, 0.4, 8), Position = at + V(0, 0.6, 0), Color = Color3.fromRGB(255, 225, 110),
		Duration = 0,
	})
	local folder, bots = new("Folder", "Bots", arena), math.clamp(math.floor(CONFIG.Bots), 0, #BOTS)
	for i = 1, bots do
		local turn = i / bots * 2 * math.pi
		local name, red, green, blue = table.unpack(BOTS[i])
		makeBot(folder, at + V(math.cos(turn) * 7, 3, math.sin(turn) * 7), name, Color3.fromRGB(red, green, blue))
	end
	arena:SetAttribute("Mode", mode)
	arena:SetAttribute("Taggers", math.max(math.floor(CONFIG.Taggers), 0))
	arena:SetAttribute("RoundTime", math.max(CONFIG.RoundTime, 5))
	arena:SetAttribute("Center", at)
	arena:SetAttribute("Half", size / 2)
	shared("Script", "BVL_TagGame", game:GetService("ServerScriptService"), SERVER)
	shared("LocalScript", "BVL_TagHud", game:GetService("StarterPlayer").StarterPlayerScripts, CLIENT)
	return `{mode} arena at {at}, {bots} bots, {crates} crates`
end

--+ install
return install("tag_game", build)
