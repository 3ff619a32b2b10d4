-- Players and their characters, for a playtest. Nobody falls or bumps into anything; a character walks
-- straight to where it is sent.
local Enum = require("types/enums")
local Objects = require("objects")
local Scheduler = require("scheduler")
local Signals = require("signals")
local Tree = require("tree")

local methods, set = Tree.methods, Tree.set
local Players = {}

local function service() return Tree.game:GetService("Players") end

local function put(className, name, parent, properties)
	local object = Tree.new(className)
	object.Name = name
	for property, value in properties or {} do
		object[property] = value
	end
	object.Parent = parent
	return object
end

-- A block figure with the joints and names that scripts look for.
local function character(name, at)
	local model = put("Model", name)
	local root = put("Part", "HumanoidRootPart", model, {
		Size = vector.create(2, 2, 1), Transparency = 1, Position = at,
	})
	for _, limb in { { "Torso", 0, 2 }, { "Head", 1.5, 1 }, { "Left Leg", -2, 2 }, { "Right Leg", -2, 2 } } do
		local part = put("Part", limb[1], model, {
			Size = vector.create(1, limb[3], 1), Position = at + vector.create(0, limb[2], 0),
		})
		put("WeldConstraint", "Joint", part, { Part0 = root, Part1 = part })
	end
	model.PrimaryPart = root
	put("Animator", "Animator", put("Humanoid", "Humanoid", model, {}))
	return model
end

local function spawnPoint()
	local spawn = workspace:FindFirstChildWhichIsA("SpawnLocation", true)
	return if spawn then spawn.Position + vector.create(0, spawn.Size.Y / 2 + 3, 0) else vector.create(0, 5, 0)
end

local function load(player)
	if player.Character then
		Tree.fire(player, "CharacterRemoving", player.Character)
		player.Character:Destroy()
	end
	local model = character(player.Name, spawnPoint())
	set(player, "Character", model)
	model.Parent = workspace
	local tools = player:FindFirstChild("Backpack")
	tools:ClearAllChildren()
	for _, tool in Tree.game:GetService("StarterPack"):GetChildren() do
		tool:Clone().Parent = tools
	end
	Tree.fire(player, "CharacterAdded", model)
	model.Humanoid.Died:Connect(function()
		Scheduler.wait(service().RespawnTime)
		if player.Parent and player.Character == model and service().CharacterAutoLoads then
			load(player)
		end
	end)
end

-- Whoever comes back under a name is the same user.
local users = {}
function Players.join(name)
	if not table.find(users, name) then
		table.insert(users, name)
	end
	local player = Tree.new("Player")
	set(player, "Name", name)
	set(player, "DisplayName", name)
	set(player, "UserId", table.find(users, name))
	for _, class in { "Backpack", "PlayerGui", "PlayerScripts" } do
		Tree.new(class, player)
	end
	local teams = Tree.game:GetService("Teams"):GetTeams()
	if #teams > 0 then
		table.sort(teams, function(a, b) return #a:GetPlayers() < #b:GetPlayers() end)
		player.Team = teams[1]
	end
	player.Parent = service()
	Tree.fire(service(), "PlayerAdded", player)
	if service().CharacterAutoLoads then
		load(player)
	end
	return player
end

function Players.leave(player)
	Tree.fire(service(), "PlayerRemoving", player)
	if player.Character then
		player.Character:Destroy()
	end
	player:Destroy()
end

methods.Players = {
	GetPlayers = function(players)
		local found = {}
		for _, child in players:GetChildren() do
			if child:IsA("Player") then
				table.insert(found, child)
			end
		end
		return found
	end,
	GetPlayerFromCharacter = function(players, model)
		for _, player in players:GetPlayers() do
			if model and player.Character == model then
				return player
			end
		end
		return nil
	end,
	GetPlayerByUserId = function(players, id)
		for _, player in players:GetPlayers() do
			if player.UserId == id then
				return player
			end
		end
		return nil
	end,
	CreateHumanoidModelFromDescription = function()
		return character("Model", vector.create(0, 3, 0))
	end,
}
methods.Player = {
	LoadCharacter = load,
	Kick = Players.leave,
	HasAppearanceLoaded = function() return true end,
	DistanceFromCharacter = function(player, point)
		return if player.Character then (player.Character:GetPivot().Position - point).Magnitude else 0
	end,
}
Tree.computed.Player = {
	Team = {
		function(player) return Tree.get(player, "Team") end,
		function(player, team)
			set(player, "Team", team)
			set(player, "Neutral", team == nil)
			set(player, "TeamColor", team and team.TeamColor)
		end,
	},
}
methods.Team = {
	GetPlayers = function(team)
		local found = {}
		for _, player in service():GetPlayers() do
			if player.Team == team then
				table.insert(found, player)
			end
		end
		return found
	end,
}

-- ---- Humanoids ----

local function rootOf(humanoid)
	return humanoid.Parent and humanoid.Parent:FindFirstChild("HumanoidRootPart")
end

local walks = setmetatable({}, { __mode = "k" })
local function walk(humanoid, goal)
	local turn = {}
	walks[humanoid] = turn
	Scheduler.spawn(function()
		local stop = Scheduler.now + 8
		while walks[humanoid] == turn and humanoid.Health > 0 and rootOf(humanoid) do
			local at = rootOf(humanoid).Position
			local way = vector.create(goal.X - at.X, 0, goal.Z - at.Z)
			if way.Magnitude < 0.5 or Scheduler.now > stop then
				Tree.fire(humanoid, "MoveToFinished", way.Magnitude < 0.5)
				return
			end
			local step = humanoid.WalkSpeed * Scheduler.wait()
			if humanoid.Parent then
				humanoid.Parent:TranslateBy(way.Unit * math.min(step, way.Magnitude))
			end
		end
	end)
end

Tree.computed.Humanoid = {
	RootPart = { rootOf },
	Health = {
		function(humanoid) return Tree.get(humanoid, "Health") end,
		function(humanoid, health)
			local before, now = humanoid.Health, math.clamp(health, 0, humanoid.MaxHealth)
			set(humanoid, "Health", now)
			if now ~= before then
				Tree.fire(humanoid, "HealthChanged", now)
			end
			if now == 0 and before > 0 then
				Tree.fire(humanoid, "Died")
			end
		end,
	},
}
methods.Humanoid = {
	TakeDamage = function(humanoid, damage)
		if not humanoid.Parent:FindFirstChildOfClass("ForceField") then
			humanoid.Health -= damage
		end
	end,
	MoveTo = function(humanoid, goal, part) walk(humanoid, if part then part.CFrame * goal else goal) end,
	Move = function(humanoid, direction) set(humanoid, "MoveDirection", direction) end,
	ChangeState = function(humanoid, state)
		Tree.fire(humanoid, "StateChanged", Enum.HumanoidStateType.None, state)
	end,
	GetState = function(humanoid)
		return if humanoid.Health > 0 then Enum.HumanoidStateType.Running else Enum.HumanoidStateType.Dead
	end,
	SetStateEnabled = function() end,
	ApplyDescription = function() end,
	EquipTool = function(humanoid, tool)
		tool.Parent = humanoid.Parent
		Tree.fire(tool, "Equipped")
	end,
	UnequipTools = function(humanoid)
		local player = service():GetPlayerFromCharacter(humanoid.Parent)
		for _, tool in humanoid.Parent:GetChildren() do
			if player and tool:IsA("Tool") then
				tool.Parent = player.Backpack
				Tree.fire(tool, "Unequipped")
			end
		end
	end,
}
local function sit(seat, humanoid)
	set(seat, "Occupant", humanoid)
	humanoid.Sit = true
end
methods.Seat, methods.VehicleSeat = { Sit = sit }, { Sit = sit }

-- ---- Paths and saved data ----

local function plainObject(kind, members)
	return Objects.new({ kind = "Instance" }, {
		__index = function(_, key) return members[key] or error(`{key} is not a valid member of {kind}`, 2) end,
	})
end

local function waypoint(at)
	return plainObject("PathWaypoint", {
		Position = at, Action = Enum.PathWaypointAction.Walk, Label = "",
	})
end
methods.PathfindingService = {
	CreatePath = function(_, agent)
		local spacing = agent and agent.WaypointSpacing or 4
		local members = {
			Status = Enum.PathStatus.NoPath, Blocked = Signals.new("Blocked"),
			Unblocked = Signals.new("Unblocked"),
		}
		local points = {}
		function members.ComputeAsync(_, from, to)
			points = {}
			local count = math.max(1, math.ceil((to - from).Magnitude / spacing))
			for i = 0, count do
				table.insert(points, waypoint(from + (to - from) * (i / count)))
			end
			members.Status = Enum.PathStatus.Success
		end
		function members.GetWaypoints() return table.clone(points) end
		return plainObject("Path", members)
	end,
}

-- Kept for one playtest, as in a place that was never published.
local stores = {}
function Players.forgetData()
	stores, users = {}, {}
end
local function dataStore(_, name)
	stores[name] = stores[name] or {}
	local data = stores[name]
	return plainObject("DataStore", {
		GetAsync = function(_, key) return data[key] end,
		SetAsync = function(_, key, value) data[key] = value end,
		RemoveAsync = function(_, key)
			local old = data[key]
			data[key] = nil
			return old
		end,
		IncrementAsync = function(_, key, by)
			data[key] = (data[key] or 0) + (by or 1)
			return data[key]
		end,
		UpdateAsync = function(_, key, change)
			local new = change(data[key])
			if new ~= nil then
				data[key] = new
			end
			return data[key]
		end,
	})
end
methods.DataStoreService = {
	GetDataStore = dataStore, GetGlobalDataStore = function() return dataStore(nil, "") end,
}

return Players
