-- @id obby_game
-- @title Parkour obby whole game: stages that get harder, checkpoints, a run timer and fastest times
-- @tags obby game, full obby, parkour game, stages, stage, difficulty chart, speedrun, speed run, fastest time, run timer, tower obby
-- @use The whole game: Workspace.BVL_ObbyGame runs to +Z from its start pad, each stage harder than the last, with checkpoints, a run timer on the screen and the fastest time in leaderstats.Best. Players are brought to the start by themselves, winners 2 s after the finish. Running it again replaces it; another Seed gives other obstacles. With Save the best time is kept in a published game. Add decoration, music or a shop around it; its steps are the parts named Pad, and Stage1, Stage2 and so on save; leave them where they are, and the lava sea under it (90 wide), which puts back whoever falls.
-- @config Position:Vector3=0,0.5,40 centre of the start pad
-- @config Stages:number=8 1 to 30
-- @config Seed:number=1 another number, another course
-- @config Save:boolean=true keeps the best times

-- A parkour game against the clock.
local CONFIG = {
	Position = Vector3.new(0, 0.5, 40),
	Stages = 8,
	Seed = 1,
	Save = true,
}

--+ settings

local SERVER = [==[
-- Runs the course of Workspace.BVL_ObbyGame.
local Players = game:GetService("Players")
local RunService = game:GetService("RunService")
local course = workspace:WaitForChild("BVL_ObbyGame")
local start, last = course:GetAttribute("Start"), course:GetAttribute("Stages")

--+ player-of

--+ stat

--+ every-player

--+ try

local store
if course:GetAttribute("Save") and not RunService:IsStudio() then
	local opened, result = pcall(function()
		return game:GetService("DataStoreService"):GetDataStore("BVL_ObbyBest")
	end)
	store = if opened then result else nil
end

local pads = { [0] = start }
for _, part in course:GetDescendants() do
	if part:GetAttribute("Stage") then
		pads[part:GetAttribute("Stage")] = part.Position
	end
end

local function putBack(player)
	local character = player.Character
	if character then
		local at = (pads[stat(player, "Stage").Value] or start) + Vector3.new(0, 4, 0)
		character:PivotTo(CFrame.lookAlong(at, Vector3.zAxis))
	end
end

local function bestOf(player)
	stat(player, "Stage")
	local best = player.leaderstats:FindFirstChild("Best")
	if not best then
		best = Instance.new("NumberValue")
		best.Name = "Best"
		best.Parent = player.leaderstats
	end
	return best
end

-- Only the faster time is kept, whatever was loaded or not.
local function keep(player, time)
	local best = bestOf(player)
	if best.Value == 0 or time < best.Value then
		best.Value = time
	end
	if store then
		try(function()
			store:UpdateAsync(tostring(player.UserId), function(old)
				return if type(old) == "number" and old > 0 and old <= time then nil else time
			end)
		end)
	end
end

-- Who stands on the course: before that a new character is still at another spawn.
local placed = {}
-- Who stands in the finish, until the next run.
local finished = {}

local function finish(player)
	if finished[player] then
		return
	end
	finished[player] = true
	-- Whoever came back to a stage that was saved has no time to beat.
	local began = player:GetAttribute("BVL_ObbyStart")
	if began then
		local time = math.floor((workspace:GetServerTimeNow() - began) * 10) / 10
		player:SetAttribute("BVL_ObbyTime", time)
		task.spawn(keep, player, time)
	end
	task.wait(2)
	stat(player, "Stage").Value = 0
	placed[player] = nil
	player:SetAttribute("BVL_ObbyStart", nil)
	player:SetAttribute("BVL_ObbyTime", nil)
	if player.Parent then
		player:LoadCharacter()
	end
	finished[player] = nil
end

for _, part in course:GetDescendants() do
	local stage, kind = part:GetAttribute("Stage"), part:GetAttribute("Kind")
	if stage or kind then
		part.Touched:Connect(function(hit)
			local player, humanoid = playerOf(hit)
			if not player then
				return
			elseif kind == "lava" then
				humanoid.Health = 0
			elseif kind == "sea" then
				putBack(player)
			elseif stage == last then
				finish(player)
			elseif stat(player, "Stage").Value < stage then
				stat(player, "Stage").Value = stage
			end
		end)
	end
end

everyPlayer(function(player)
	local best = bestOf(player)
	local function place(character)
		placed[player] = nil
		if character:WaitForChild("HumanoidRootPart", 10) then
			task.wait(0.1)
			putBack(player)
			placed[player] = character
		end
	end
	player.CharacterAdded:Connect(place)
	if player.Character then
		task.spawn(place, player.Character)
	end
	if store then
		local _, time = try(function()
			return store:GetAsync(tostring(player.UserId))
		end)
		if type(time) == "number" and time > 0 and (best.Value == 0 or time < best.Value) then
			best.Value = time
		end
	end
end)
Players.PlayerRemoving:Connect(function(player)
	placed[player] = nil
end)

RunService.Heartbeat:Connect(function(step)
	for _, bar in course.Spinners:GetChildren() do
		bar.CFrame *= CFrame.Angles(0, 2 * step, 0)
	end
	for player, character in placed do
		local root = character:FindFirstChild("HumanoidRootPart")
		if not root then
			continue
		elseif root.Position.Y < course:GetAttribute("KillY") then
			putBack(player)
		elseif not player:GetAttribute("BVL_ObbyStart") and (root.Position - start).Magnitude > 9
			and stat(player, "Stage").Value == 0 then
			player:SetAttribute("BVL_ObbyStart", workspace:GetServerTimeNow())
		end
	end
end)
]==]

local CLIENT = [==[
-- Shows how long this player has been running.
local Players = game:GetService("Players")
local player = Players.LocalPlayer

--+ hud

local text = hud("BVL_ObbyTimer", 0, Color3.fromRGB(110, 70, 210))
while true do
	local began, time = player:GetAttribute("BVL_ObbyStart"), player:GetAttribute("BVL_ObbyTime")
	if time then
		text.Text = string.format("Finished in %.1f!", time)
	elseif began then
		local stats = player:FindFirstChild("leaderstats")
		local stage = stats and stats:FindFirstChild("Stage")
		text.Text = string.format(
			"Stage %d   Time %.1f", if stage then stage.Value else 0, math.max(workspace:GetServerTimeNow() - began, 0))
	else
		text.Text = "Run to start the timer"
	end
	task.wait(0.1)
end
]==]

--+ part

--+ shared

--+ label

local V = Vector3.new
local LAVA = Color3.fromRGB(255, 80, 30)

local function build()
	local stages = math.clamp(math.floor(CONFIG.Stages), 1, 30)
	local start = CONFIG.Position
	local old = workspace:FindFirstChild("BVL_ObbyGame")
	if old then
		old.Parent = nil
	end
	local course = new("Model", "BVL_ObbyGame", workspace)
	local spinners = new("Folder", "Spinners", course)
	local random = Random.new(CONFIG.Seed)
	local parts = 0
	-- The middle of the last edge, at the middle of the pads' height.
	local edge = start + V(0, 0, 6)

	local function add(name, size, at, color, properties)
		parts += 1
		return part(name, course, size, at, color, properties)
	end
	local function deadly(name, size, at, parent)
		local bar = add(name, size, at, LAVA, { Material = Enum.Material.Neon })
		bar:SetAttribute("Kind", "lava")
		bar.Parent = parent or course
	end
	label(add("Start", V(12, 1, 12), start, Color3.fromRGB(245, 245, 250)), "START", 6)

	for stage = 1, stages do
		local hard = (stage - 1) / math.max(1, stages - 1)
		local color = Color3.fromHSV(stage * 0.11 % 1, 0.6, 1)
		for _ = 1, 3 do
			local kind = random:NextInteger(1, 2 + math.floor(3 * hard))
			if kind <= 2 then
				local width = 6 - 3 * hard
				local gap = 4 + 4 * hard + random:NextNumber(0, 1.5)
				local up = random:NextNumber(-0.5, 1)
				edge += V(random:NextNumber(-3, 3), math.max(up, start.Y - edge.Y), gap)
				add("Pad", V(width, 1, width), edge + V(0, 0, width / 2), color)
				edge += V(0, 0, width)
			elseif kind == 3 then
				add("Floor", V(8, 1, 14), edge + V(0, 0, 7), color)
				deadly("Lava", V(8, 0.4, 2.5), edge + V(0, 0.5, 7))
				edge += V(0, 0, 14)
			elseif kind == 4 then
				add("Beam", V(1.2, 1, 16), edge + V(0, 0, 8), color)
				edge += V(0, 0, 16)
			else
				add("Floor", V(12, 1, 12), edge + V(0, 0, 6), color)
				add("Hub", V(1.2, 2, 1.2), edge + V(0, 1.5, 6), Color3.fromRGB(245, 245, 250))
				deadly("Bar", V(11, 0.8, 0.8), edge + V(0, 1.3, 6), spinners)
				edge += V(0, 0, 12)
			end
		end
		local isLast = stage == stages
		local green, gold = Color3.fromRGB(70, 220, 120), Color3.fromRGB(255, 205, 50)
		local pad = add(`Stage{stage}`, V(10, 1, 8), edge + V(0, 0, 4), if isLast then gold else green)
		label(pad, if isLast then "FINISH" else `Stage {stage}`, 6)
		pad:SetAttribute("Stage", stage)
		edge += V(0, 0, 8)
	end

	-- Without it, one could walk to the finish beside the course. It lies on the ground, in pieces: no part is
	-- longer than 2048.
	local from, to = start.Z + 6, edge.Z + 10
	for z = from, to, 1000 do
		local long = math.min(1000, to - z)
		local sea = part("Sea", course, V(90, 0.3, long), V(start.X, start.Y - 0.34, z + long / 2), LAVA, {
			Material = Enum.Material.Neon, CanQuery = false,
		})
		sea:SetAttribute("Kind", "sea")
	end

	course:SetAttribute("Start", start)
	course:SetAttribute("Stages", stages)
	course:SetAttribute("Save", CONFIG.Save)
	course:SetAttribute("KillY", start.Y - 30)
	shared("Script", "BVL_ObbyGame", game:GetService("ServerScriptService"), SERVER)
	shared("LocalScript", "BVL_ObbyTimer", game:GetService("StarterPlayer").StarterPlayerScripts, CLIENT)
	return `{stages} stages, {parts} parts, finish at z {math.round(edge.Z - 4)}`
end

--+ install
return install("obby_game", build)
