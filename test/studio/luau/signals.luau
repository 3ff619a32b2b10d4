-- Events of objects. A handler runs at once, in a thread of its own.
local Objects = require("objects")
local Scheduler = require("scheduler")

-- `made` collects the connections of a playtest, which end with it.
local Signals = { made = nil }

local connectionEvents = {
	__index = function(connection, key)
		local record = Objects.record(connection)
		if key == "Connected" then
			return record.signal[connection] ~= nil
		elseif key == "Disconnect" then
			return function()
				record.signal[connection] = nil
			end
		end
		error(`{key} is not a valid member of RBXScriptConnection`, 2)
	end,
}

local function connect(signal, handler, once)
	if type(handler) ~= "function" then
		error("Attempt to connect failed: Passed value is not a function", 3)
	end
	local record = Objects.record(signal)
	record.count += 1
	local connection = Objects.new({ kind = "RBXScriptConnection", signal = record.handlers }, connectionEvents)
	record.handlers[connection] = { order = record.count, run = handler, once = once }
	if Signals.made then
		table.insert(Signals.made, connection)
	end
	return connection
end

local members = {
	Connect = function(signal, handler) return connect(signal, handler, false) end,
	ConnectParallel = function(signal, handler) return connect(signal, handler, false) end,
	Once = function(signal, handler) return connect(signal, handler, true) end,
	Wait = function(signal)
		local thread = coroutine.running()
		connect(signal, function(...) Scheduler.spawn(thread, ...) end, true)
		return coroutine.yield()
	end,
}

local signalEvents = {
	__index = function(signal, key)
		return members[key] or error(`{key} is not a valid member of {Objects.record(signal).name}`, 2)
	end,
	__tostring = function(signal) return `Signal {Objects.record(signal).name}` end,
}

function Signals.new(name)
	return Objects.new({ kind = "RBXScriptSignal", name = name, handlers = {}, count = 0 }, signalEvents)
end

function Signals.fire(signal, ...)
	local handlers = Objects.record(signal).handlers
	local order = {}
	for connection, handler in handlers do
		table.insert(order, { connection = connection, handler = handler })
	end
	table.sort(order, function(a, b) return a.handler.order < b.handler.order end)
	for _, each in order do
		if handlers[each.connection] then
			if each.handler.once then
				handlers[each.connection] = nil
			end
			Scheduler.spawn(each.handler.run, ...)
		end
	end
end

function Signals.disconnectAll(signal)
	table.clear(Objects.record(signal).handlers)
end

return Signals
