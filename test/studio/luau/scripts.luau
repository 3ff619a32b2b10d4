-- Which scripts of a playtest run, for whom, and when: at its start, when they arrive, and when they are
-- switched on. One that is switched off or destroyed does nothing any more.
local Objects = require("objects")
local Scheduler = require("scheduler")
local Tree = require("tree")

local KEY = Objects.KEY
-- `load` makes a function of a script's text; `players` answers who is there.
local Scripts = { load = nil, players = nil }

-- By script: for each side it runs on, its context.
local running = {}
local SERVER = {}

local function serviceOf(object)
	local record = object[KEY]
	while record.parent and record.parent ~= Tree.game do
		object = record.parent
		record = object[KEY]
	end
	return if record.parent then record.class.name else nil
end

-- The player whose own computer holds this object.
local function holderOf(object)
	local above = object[KEY].parent
	while above and above ~= Tree.game do
		if above[KEY].class.name == "Player" then
			return above
		end
		for _, player in Scripts.players() do
			if player[KEY].properties.Character == above then
				return player
			end
		end
		above = above[KEY].parent
	end
	return nil
end

-- On which sides a script runs where it is now.
local function sidesOf(object)
	local record = object[KEY]
	local service, context = serviceOf(object), record.properties.RunContext
	local where = context and context.Name or "Legacy"
	if record.class.name == "LocalScript" then
		if service == "ReplicatedFirst" then
			return Scripts.players()
		end
		local holder = (service == "Players" or service == "Workspace") and holderOf(object)
		return { holder or nil }
	elseif where == "Client" then
		return if service == "Workspace" or service == "ReplicatedStorage" or service == "ReplicatedFirst"
			then Scripts.players() else { (holderOf(object)) }
	elseif record.owner then
		return {}
	elseif where == "Server" then
		return if service == "ServerStorage" or service == "StarterPack" or service == "StarterGui"
			or service == "StarterPlayer" then {} else { SERVER }
	elseif service == "Workspace" or service == "ServerScriptService" then
		return { SERVER }
	end
	local holder = service == "Players" and holderOf(object)
	return if holder and object:FindFirstAncestorOfClass("Backpack") then { SERVER } else {}
end

local function start(object, side)
	running[object] = running[object] or {}
	if running[object][side] and not running[object][side].ended then
		return
	end
	local context = { side = if side == SERVER then nil else side, ended = false }
	running[object][side] = context
	local chunk, problem = Scripts.load(object[KEY].properties.Source or "", object:GetFullName(), { script = object })
	if not chunk then
		Scheduler.onError(problem, "")
		return
	end
	Scheduler.callAs(context, Scheduler.defer, chunk)
end

local function stop(object)
	for _, context in running[object] or {} do
		context.ended = true
	end
	running[object] = nil
end

-- Starts a script where it should run and does not yet.
local function consider(object)
	local record = object[KEY]
	if not record.class.is.BaseScript or not Tree.isInside(object, Tree.game) then
		return
	elseif record.properties.Enabled == false then
		stop(object)
		return
	end
	for _, side in sidesOf(object) do
		start(object, side)
	end
end

-- Starts what is there: all of it, or what one player's computer gets from the place.
function Scripts.begin()
	Tree.each(Tree.game, consider)
end
function Scripts.reset() table.clear(running) end

Tree.computed.BaseScript = {
	Enabled = {
		function(object) return Tree.get(object, "Enabled") end,
		function(object, enabled) Tree.set(object, "Enabled", enabled) end,
	},
	Disabled = {
		function(object) return not Tree.get(object, "Enabled") end,
		function(object, disabled) Tree.set(object, "Enabled", not disabled) end,
	},
}
Tree.watch("Enabled", function(object, record)
	if Tree.plays and record.class.is.BaseScript then
		consider(object)
	end
end)
table.insert(Tree.onMove, function(object, _, parent)
	if Tree.plays and parent then
		Tree.each(object, consider)
	end
end)
table.insert(Tree.onDestroy, stop)

return Scripts
