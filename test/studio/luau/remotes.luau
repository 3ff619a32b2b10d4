-- What the server and the players' computers tell each other. Each side gets a copy, a moment later, and
-- only of what can travel.
local Objects = require("objects")
local Scheduler = require("scheduler")
local Signals = require("signals")
local Tree = require("tree")

local KEY = Objects.KEY
local methods = Tree.methods

-- A table travels as a list or by its text keys; functions and what the other side does not see are lost.
local function carried(value, side, depth)
	local kind = Objects.typeof(value)
	if kind == "function" or kind == "thread" then
		return nil
	elseif kind == "Instance" then
		local record = value[KEY]
		return if (record.owner == nil or record.owner == side) and not (side and record.class.serverOnly)
			then value else nil
	elseif kind ~= "table" then
		return value
	elseif depth > 100 then
		error("tables cannot be cyclic", 4)
	end
	local copy = {}
	if #value > 0 then
		for i, item in ipairs(value) do
			copy[i] = carried(item, side, depth + 1)
		end
	else
		for key, item in value do
			copy[if type(key) == "string" then key else tostring(key)] = carried(item, side, depth + 1)
		end
	end
	return copy
end
local function pack(side, ...)
	local values = table.pack(...)
	for i = 1, values.n do
		values[i] = carried(values[i], side, 0)
	end
	return values
end

local function clientOnly(name)
	return Scheduler.context.side or error(`{name} can only be called from the client`, 3)
end
local function serverOnly(name)
	if Scheduler.context.side then
		error(`{name} can only be called from the server`, 3)
	end
end

-- ---- Events: what nobody hears yet waits for the first who connects ----

local function deliver(event, name, audience, values)
	Scheduler.callAs({}, Scheduler.delay, 0, function()
		if not Tree.fireTo(audience, event, name, table.unpack(values, 1, values.n)) then
			local record = event[KEY]
			record.late = record.late or {}
			table.insert(record.late, { name = name, audience = audience, values = values })
		end
	end)
end
local function onlyOn(server)
	return function(event, signal)
		signal.check = function(side)
			if (side == nil) ~= server and Tree.plays then
				error(`{signal.name} can only be used on the {if server then "server" else "client"}`, 4)
			end
		end
		signal.onConnect = function()
			local late = event[KEY].late or {}
			event[KEY].late = nil
			for _, each in late do
				deliver(event, each.name, each.audience, each.values)
			end
		end
	end
end
Tree.signalRules.OnServerEvent = onlyOn(true)
Tree.signalRules.OnClientEvent = onlyOn(false)

local function toClient(event, player, ...)
	if Objects.typeof(player) ~= "Instance" or not player:IsA("Player") then
		error("FireClient: player argument must be a Player object", 3)
	end
	deliver(event, "OnClientEvent", player, pack(player, ...))
end
methods.BaseRemoteEvent = {
	FireServer = function(event, ...)
		local player = clientOnly("FireServer")
		deliver(event, "OnServerEvent", Signals.SERVER, pack(nil, player, ...))
	end,
	FireClient = function(event, ...)
		serverOnly("FireClient")
		toClient(event, ...)
	end,
	FireAllClients = function(event, ...)
		serverOnly("FireAllClients")
		for _, player in Tree.game:GetService("Players"):GetPlayers() do
			toClient(event, player, ...)
		end
	end,
}

-- ---- Functions: the callback runs for whoever set it ----

local function callback(name)
	return {
		function() error(`{name} is a callback member of RemoteFunction; you can only set the callback value, get is not available`, 3) end,
		function(object, run)
			local record = object[KEY]
			record.callbacks = record.callbacks or {}
			record.callbacks[`{name} {Scheduler.context.side or ""}`] = run and { run = run, context = Scheduler.context }
		end,
	}
end
Tree.computed.RemoteFunction = {
	OnServerInvoke = callback("OnServerInvoke"), OnClientInvoke = callback("OnClientInvoke"),
}
Tree.computed.BindableFunction = { OnInvoke = callback("OnInvoke") }

local function invoke(object, name, side, asker, values)
	local found
	repeat
		local callbacks = object[KEY].callbacks
		found = callbacks and callbacks[`{name} {side or ""}`]
		if not found then
			Scheduler.wait()
		end
	until found
	local answer = table.pack(Scheduler.callAs(found.context, found.run, table.unpack(values, 1, values.n)))
	return table.unpack(pack(asker, table.unpack(answer, 1, answer.n)), 1, answer.n)
end
methods.RemoteFunction = {
	InvokeServer = function(object, ...)
		local player = clientOnly("InvokeServer")
		Scheduler.wait()
		return invoke(object, "OnServerInvoke", nil, player, pack(nil, player, ...))
	end,
	InvokeClient = function(object, player, ...)
		serverOnly("InvokeClient")
		Scheduler.wait()
		return invoke(object, "OnClientInvoke", player, nil, pack(player, ...))
	end,
}
methods.BindableEvent = { Fire = function(event, ...) Tree.fireTo(Scheduler.context.side or Signals.SERVER, event, "Event", ...) end }
methods.BindableFunction = {
	Invoke = function(object, ...)
		local side = Scheduler.context.side
		return invoke(object, "OnInvoke", side, side, table.pack(...))
	end,
}
