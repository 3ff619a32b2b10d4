-- @id obby_parts
-- @title Obby course builder: a whole obby from parts (stairs, jumps, lava runs, spinners, trusses, tightropes, wall hops, checkpoints, finish)
-- @tags obby course, obby builder, obby parts, full obby, build an obby, obstacle course, tower of hell, parkour course, jumps, tightrope, spinner, truss, wall hop
-- @use A course in Workspace.<Name> that runs to -Z from Position, the ground under its start. Parts in any order: stairs, jumps, checkpoint, lava_run, spinner, truss, tightrope, wall_hop, finish. Or let RandomCount choose. Lava resets players to their last checkpoint (leaderstats.Stage); the finish gives 1 Win and brings them back to the start. For a whole game with a timer use obby_game.
-- @config Position:Vector3=0,0,-20 ground under the start
-- @config Parts:table={"stairs","jumps","checkpoint","lava_run","spinner","checkpoint","truss","tightrope","wall_hop","finish"} in this order
-- @config RandomCount:number=0 so many random parts instead, up to 40
-- @config Seed:number=1 another number, another random course
-- @config Color:Color3=90,160,255 of the course
-- @config Name:string=Obby model name

-- An obstacle course, put together from parts.
local CONFIG = {
	Position = Vector3.new(0, 0, -20),
	Parts = {
		"stairs", "jumps", "checkpoint", "lava_run", "spinner", "checkpoint", "truss", "tightrope", "wall_hop", "finish",
	},
	RandomCount = 0,
	Seed = 1,
	Color = Color3.fromRGB(90, 160, 255),
	Name = "Obby",
}

--+ settings

local SERVER = [==[
-- Runs all courses: lava, turning bars, checkpoints and the finish, each by its tag.
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")

--+ each

--+ player-of

--+ stat

--+ every-player

--+ respawn

each("BVLObbyLava", function(lava)
	lava.Touched:Connect(function(hit)
		local _, humanoid = playerOf(hit)
		if humanoid then
			humanoid.Health = 0
		end
	end)
end)

each("BVLObbySpin", function(bar)
	while bar:IsDescendantOf(workspace) do
		bar.CFrame *= CFrame.Angles(0, task.wait() * 2, 0)
	end
end)

each("BVLObbyCheckpoint", function(pad)
	pad.Touched:Connect(function(hit)
		local player = playerOf(hit)
		if player and stat(player, "Stage").Value < pad:GetAttribute("Stage") then
			player:SetAttribute("BVL_Respawn", pad.Position)
			stat(player, "Stage").Value = pad:GetAttribute("Stage")
			pad.Material = Enum.Material.Neon
			task.wait(0.6)
			pad.Material = Enum.Material.SmoothPlastic
		end
	end)
end)

each("BVLObbyFinish", function(pad)
	local resting = {}
	pad.Touched:Connect(function(hit)
		local player = playerOf(hit)
		if not player or resting[player] then
			return
		end
		resting[player] = true
		stat(player, "Wins").Value += 1
		task.wait(1)
		stat(player, "Stage").Value = 0
		player:SetAttribute("BVL_Respawn", nil)
		if player.Character then
			player.Character:PivotTo(CFrame.new(pad:GetAttribute("Start") + Vector3.new(0, 4, 0)))
		end
		task.wait(1)
		resting[player] = nil
	end)
end)

everyPlayer(function(player)
	stat(player, "Wins")
	follow(player, "BVLObbyCheckpoint")
end)
]==]

--+ part

--+ shared

--+ label

--+ last-stage

local course, start, stage
-- Where the next part begins: the middle of the last edge, on top.
local edge

-- `ahead` and `up` are seen from there, to the middle of the top.
local function block(name, ahead, up, size, color, properties)
	local at = edge + Vector3.new(0, up - size.Y / 2, -ahead)
	return part(name, course, size, at, color or CONFIG.Color, properties)
end
local function go(ahead, up)
	edge += Vector3.new(0, up or 0, -ahead)
end

local LAVA, WHITE, V = Color3.fromRGB(255, 80, 30), Color3.fromRGB(245, 245, 250), Vector3.new
local function lava(name, ahead, up, size)
	local strip = block(name, ahead, up, size, LAVA, { Material = Enum.Material.Neon })
	strip:AddTag("BVLObbyLava")
	return strip
end

local PARTS = {
	stairs = function()
		for i = 1, 6 do
			block("Step", 1.5, 1.2, V(8, 1.2, 3), CONFIG.Color:Lerp(WHITE, i / 10))
			go(3, 1.2)
		end
	end,
	jumps = function()
		for i = 1, 4 do
			block("Pad", 7, 0.5, V(5, 1, 5), CONFIG.Color:Lerp(WHITE, i % 2 * 0.4))
			go(9.5, 0.5)
		end
		go(3)
	end,
	checkpoint = function()
		stage += 1
		local pad = block("Checkpoint", 4, 0, V(10, 1, 8), Color3.fromRGB(70, 220, 120))
		label(pad, `Checkpoint {stage}`, 6)
		pad:SetAttribute("Stage", stage)
		pad:AddTag("BVLObbyCheckpoint")
		go(8)
	end,
	lava_run = function()
		block("Floor", 14, 0, V(8, 1, 28))
		for i = 0, 2 do
			lava("Lava", 7 + 7 * i, 0.2, V(8, 0.4, 2.5))
		end
		go(28)
	end,
	spinner = function()
		block("Floor", 8, 0, V(16, 1, 16))
		block("Hub", 8, 2.5, V(1.5, 2.5, 1.5), WHITE)
		lava("Bar", 8, 1.4, V(14, 0.8, 0.8)):AddTag("BVLObbySpin")
		go(16)
	end,
	truss = function()
		new("TrussPart", "Truss", course, {
			Anchored = true, Size = V(2, 14, 2), Position = edge + V(0, 6, -1), Color = WHITE,
		})
		go(2, 12)
		block("Ledge", 4, 0, V(8, 1, 8))
		go(8)
	end,
	tightrope = function()
		block("Rope", 10, 0, V(1.2, 0.6, 20), Color3.fromRGB(230, 190, 110))
		go(20)
		block("Ledge", 3, 0, V(8, 1, 6))
		go(6)
	end,
	wall_hop = function()
		block("Floor", 14, 0, V(8, 1, 28))
		for i = 0, 2 do
			block("Wall", 7 + 7 * i, 4, V(8, 4, 1), Color3.fromHSV(0.1 + 0.12 * i, 0.6, 1))
		end
		go(28)
	end,
	finish = function()
		local pad = block("Finish", 6, 0, V(14, 1, 12), Color3.fromRGB(255, 205, 50))
		for _, side in { -1, 1 } do
			part("Post", course, V(1, 10, 1), pad.Position + V(6 * side, 5, 0), WHITE)
		end
		part("Banner", course, V(13, 2.5, 1), pad.Position + V(0, 10.5, 0), Color3.fromRGB(240, 70, 80))
		label(pad, "FINISH", 11)
		pad:SetAttribute("Start", start)
		pad:AddTag("BVLObbyFinish")
		go(12)
	end,
}

local function chosen()
	local names = {}
	local count = math.clamp(math.floor(CONFIG.RandomCount), 0, 40)
	if count > 0 then
		local kinds = { "stairs", "jumps", "lava_run", "spinner", "truss", "tightrope", "wall_hop" }
		local random = Random.new(CONFIG.Seed)
		for i = 1, count do
			table.insert(names, kinds[random:NextInteger(1, #kinds)])
			if i % 3 == 0 and i < count then
				table.insert(names, "checkpoint")
			end
		end
		table.insert(names, "finish")
		return names
	end
	for _, name in CONFIG.Parts do
		name = string.gsub(string.lower(tostring(name)), " ", "_")
		if PARTS[name] then
			table.insert(names, name)
		end
	end
	return names
end

local function build()
	stage = lastStage()
	course = new("Model", CONFIG.Name, workspace)
	edge = CONFIG.Position + V(0, 1, 5)
	start = CONFIG.Position + V(0, 0.5, 0)
	label(block("Start", 5, 0, V(12, 1, 10), WHITE), "START", 6)
	go(10)
	local names = chosen()
	for _, name in names do
		PARTS[name]()
	end
	shared("Script", "BVL_ObbyCourse", game:GetService("ServerScriptService"), SERVER)
	return `{#names} parts in Workspace.{course.Name}`
end

--+ install
return install("obby_parts", build)
