-- Players: how they come, spawn, die and go.
local CFrame = require("types/cframe")
local Enum = require("types/enums")
local Humanoids = require("humanoids")
local Objects = require("objects")
local Physics = require("physics")
local Scheduler = require("scheduler")
local Scripts = require("scripts")
local Tree = require("tree")

local KEY = Objects.KEY
local methods, set, put = Tree.methods, Tree.set, Humanoids.put
local Players = {}

local function service() return Tree.game:GetService("Players") end

local function present()
	local found = {}
	for _, child in service()[KEY].children do
		if child[KEY].class.name == "Player" then
			table.insert(found, child)
		end
	end
	return found
end
Scripts.players = present

-- ---- What a player's own computer decides for everybody ----

-- Its own character moves there, and so does what the server handed over to it.
local MOVES = {
	CFrame = true, AssemblyLinearVelocity = true, AssemblyAngularVelocity = true, Sit = true, Jump = true,
	WalkToPoint = true, WalkToPart = true, PlatformStand = true, AutoRotate = true,
}
Tree.simulates = function(object, record, side, name)
	if name == "Parent" then
		-- The backpack's tools go to the hand and back.
		return record.class.name == "Tool" and (Tree.isInside(object, side)
			or Tree.isInside(object, side[KEY].properties.Character))
	elseif not MOVES[name] then
		return false
	end
	return record.networkOwner == side or Tree.isInside(object, side[KEY].properties.Character)
		or (record.body ~= nil and record.body.root.networkOwner == side)
end
methods.BasePart.SetNetworkOwner = function(part, player)
	if part.Anchored then
		error("Network Ownership API cannot be called on Anchored parts or parts welded to Anchored parts.", 2)
	end
	part[KEY].networkOwner = player
end
methods.BasePart.GetNetworkOwner = function(part) return part[KEY].networkOwner end

-- ---- Spawning ----

local function spawnFor(player)
	if player.RespawnLocation then
		return player.RespawnLocation
	end
	for _, spawn in Tree.workspace:GetDescendants() do
		if spawn:IsA("SpawnLocation") and spawn.Enabled
			and (spawn.Neutral or (player.Team and spawn.TeamColor == player.TeamColor)) then
			return spawn
		end
	end
	return nil
end

local function copyInto(from, parent, owner)
	for _, object in from[KEY].children do
		if object[KEY].properties.Archivable ~= false and not object[KEY].class.is.StarterPlayerScripts then
			-- What a player's computer copies for itself, the server does not see.
			Scheduler.callAs({ side = owner }, function()
				Tree.copy(object).Parent = parent
			end)
		end
	end
end

local function fillScreens(player)
	local screens = player:FindFirstChildOfClass("PlayerGui")
	Scheduler.callAs({ side = player }, function()
		for _, screen in screens:GetChildren() do
			if screen[KEY].owner and (not screen:IsA("LayerCollector") or screen.ResetOnSpawn) then
				screen:Destroy()
			end
		end
	end)
	for _, screen in Tree.game:GetService("StarterGui")[KEY].children do
		local stays = false
		for _, there in screens[KEY].children do
			stays = stays or (there[KEY].from == screen)
		end
		if not stays and screen[KEY].properties.Archivable ~= false then
			Scheduler.callAs({ side = player }, function()
				local copy = Tree.copy(screen)
				copy[KEY].from = screen
				copy.Parent = screens
			end)
		end
	end
end

local REGENERATES = [[
local humanoid = script.Parent:WaitForChild("Humanoid")
while task.wait(1) do
	if humanoid.Health > 0 and humanoid.Health < humanoid.MaxHealth then
		humanoid.Health = math.min(humanoid.MaxHealth, humanoid.Health + humanoid.MaxHealth / 100)
	end
end]]

local load
local function spawnCharacter(player)
	if player.Character then
		Tree.fire(player, "CharacterRemoving", player.Character)
		player.Character:Destroy()
	end
	local starter, spawn = Tree.game:GetService("StarterPlayer"), spawnFor(player)
	-- Not all on one spot of the pad.
	local aside = ({ 0, 3, -3 })[(player.UserId - 1) % 3 + 1]
	local at = if spawn
		then spawn.CFrame * vector.create(math.clamp(aside, -spawn.Size.X / 2, spawn.Size.X / 2), spawn.Size.Y / 2 + 3, 0)
		else vector.create(aside, 5, 0)
	local own = starter:FindFirstChild("StarterCharacter")
	local model
	if own then
		model = Tree.copy(own)
		model.Name = player.Name
	else
		model = Humanoids.body(player.Name, at, Humanoids.clothes)
	end
	-- It looks where the front of its spawn points.
	local _, turn = (if spawn then spawn.CFrame else CFrame.new()):ToOrientation()
	model:PivotTo(CFrame.new(at) * CFrame.Angles(0, turn, 0))
	local humanoid = model:FindFirstChildOfClass("Humanoid")
	humanoid.DisplayName = player.DisplayName
	humanoid.WalkSpeed = starter.CharacterWalkSpeed
	humanoid.UseJumpPower = starter.CharacterUseJumpPower
	humanoid.JumpPower, humanoid.JumpHeight = starter.CharacterJumpPower, starter.CharacterJumpHeight
	for _, script in starter:FindFirstChildOfClass("StarterCharacterScripts")[KEY].children do
		Tree.copy(script).Parent = model
	end
	if not model:FindFirstChild("Health") then
		put("Script", "Health", model)[KEY].properties.Source = REGENERATES
	end
	if not model:FindFirstChild("Animate") then
		put("LocalScript", "Animate", model)
	end
	set(player, "Character", model)
	local tools = player:FindFirstChildOfClass("Backpack")
	tools:ClearAllChildren()
	for _, from in { Tree.game:GetService("StarterPack"), player:FindFirstChildOfClass("StarterGear") } do
		copyInto(from, tools, nil)
	end
	fillScreens(player)
	model.Parent = Tree.workspace
	if spawn and spawn.Duration > 0 then
		local field = put("ForceField", "ForceField", model)
		Scheduler.delay(spawn.Duration, function() field:Destroy() end)
	end
	Tree.fire(player, "CharacterAdded", model)
	Tree.fire(player, "CharacterAppearanceLoaded", model)
	humanoid.Died:Once(function()
		Scheduler.wait(service().RespawnTime)
		if player.Parent and player.Character == model and service().CharacterAutoLoads then
			load(player)
		end
	end)
end
-- Whichever script asks for it, the character is the server's.
load = function(player) Scheduler.callAs({}, spawnCharacter, player) end

-- ---- Coming and going ----

-- Whoever comes back under a name is the same user.
local users = {}
function Players.forget() table.clear(users) end

function Players.join(name)
	if not table.find(users, name) then
		table.insert(users, name)
	end
	local player = Tree.new("Player")
	set(player, "Name", name)
	set(player, "DisplayName", name)
	set(player, "UserId", table.find(users, name))
	for _, class in { "Backpack", "StarterGear", "PlayerGui", "PlayerScripts" } do
		Tree.new(class, player)
	end
	local teams = {}
	for _, team in Tree.game:GetService("Teams"):GetTeams() do
		if team.AutoAssignable then
			table.insert(teams, team)
		end
	end
	if #teams > 0 then
		table.sort(teams, function(a, b) return #a:GetPlayers() < #b:GetPlayers() end)
		player.Team = teams[1]
	end
	player.Parent = service()
	Tree.fire(service(), "PlayerAdded", player)
	copyInto(Tree.game:GetService("StarterPlayer"):FindFirstChildOfClass("StarterPlayerScripts"),
		player:FindFirstChildOfClass("PlayerScripts"), player)
	Scripts.begin()
	if service().CharacterAutoLoads then
		load(player)
	else
		fillScreens(player)
	end
	return player
end

function Players.leave(player)
	Tree.fire(service(), "PlayerRemoving", player)
	Scheduler.defer(function()
		if player.Character then
			Tree.fire(player, "CharacterRemoving", player.Character)
			player.Character:Destroy()
		end
		player:Destroy()
	end)
end

methods.Players = {
	GetPlayers = present,
	GetPlayerFromCharacter = function(_, model) return model and Physics.playerOf(model) end,
	GetPlayerByUserId = function(_, id)
		for _, player in present() do
			if player.UserId == id then
				return player
			end
		end
		return nil
	end,
	GetNameFromUserIdAsync = function(_, id)
		return users[id] or error("Players:GetNameFromUserIdAsync() failed: Unable to get the name for the specified user id", 2)
	end,
	GetUserIdFromNameAsync = function(_, name)
		return table.find(users, name) or error("Players:GetUserIdFromNameAsync() failed: Unknown user", 2)
	end,
	GetUserThumbnailAsync = function(_, id) return `rbxthumb://type=AvatarHeadShot&id={id}&w=150&h=150`, true end,
	CreateHumanoidModelFromDescription = function(_, description)
		return Humanoids.body("Model", vector.create(0, 3, 0), Humanoids.described(description))
	end,
	GetHumanoidDescriptionFromUserId = function() return Tree.new("HumanoidDescription") end,
}
methods.Players.CreateHumanoidModelFromDescriptionAsync = methods.Players.CreateHumanoidModelFromDescription
Tree.computed.Players = { LocalPlayer = { function() return Scheduler.context.side end } }

methods.Player = {
	LoadCharacter = load,
	LoadCharacterAsync = load,
	Kick = Players.leave,
	HasAppearanceLoaded = function() return true end,
	GetMouse = function(player) return require("clients").mouse(player) end,
	IsInGroup = function() return false end,
	GetRankInGroup = function() return 0 end,
	DistanceFromCharacter = function(player, point)
		return if player.Character then vector.magnitude(player.Character:GetPivot().Position - point) else 0
	end,
}
Tree.computed.Player = {
	Team = {
		function(player) return Tree.get(player, "Team") end,
		function(player, team)
			local before = player.Team
			set(player, "Team", team)
			set(player, "Neutral", team == nil)
			if before then
				Tree.fire(before, "PlayerRemoved", player)
			end
			if team then
				set(player, "TeamColor", team.TeamColor)
				Tree.fire(team, "PlayerAdded", player)
			end
		end,
	},
}
methods.Team = {
	GetPlayers = function(team)
		local found = {}
		for _, player in present() do
			if player.Team == team then
				table.insert(found, player)
			end
		end
		return found
	end,
}

return Players
