-- Events of objects. As in places that Studio makes, a handler does not run inside the line that fires
-- the event, but at the next pause.
local Objects = require("objects")
local Scheduler = require("scheduler")

local KEY = Objects.KEY
-- `SERVER` is the audience of what only the server's scripts hear.
local Signals = { SERVER = {} }

local connectionEvents = {
	__index = function(connection, key)
		local entry = connection[KEY]
		if key == "Connected" then
			return entry.connected
		elseif key == "Disconnect" then
			return function()
				entry.connected, entry.dropped = false, true
			end
		end
		error(`{key} is not a valid member of RBXScriptConnection`, 2)
	end,
}

local function add(signal, entry)
	local record = signal[KEY]
	entry.kind, entry.connected, entry.context = "RBXScriptConnection", true, Scheduler.context
	if record.check then
		record.check(Scheduler.context.side)
	end
	if #record.handlers > 8 then
		-- Those that ended are swept out now and then, never while the event fires.
		local left = {}
		for _, handler in record.handlers do
			if handler.connected and not handler.context.ended then
				table.insert(left, handler)
			end
		end
		record.handlers = left
	end
	table.insert(record.handlers, entry)
	if record.onConnect then
		record.onConnect(signal)
	end
	return entry
end

local function connect(signal, handler, once)
	if type(handler) ~= "function" then
		error("Attempt to connect failed: Passed value is not a function", 3)
	end
	return Objects.new(add(signal, { run = handler, once = once }), connectionEvents)
end

local members = {
	Connect = function(signal, handler) return connect(signal, handler, false) end,
	ConnectParallel = function(signal, handler) return connect(signal, handler, false) end,
	Once = function(signal, handler) return connect(signal, handler, true) end,
	Wait = function(signal)
		add(signal, { thread = coroutine.running(), once = true })
		return coroutine.yield()
	end,
}

local signalEvents = {
	__index = function(signal, key)
		return members[key] or error(`{key} is not a valid member of {signal[KEY].name}`, 2)
	end,
	__tostring = function(signal) return `Signal {signal[KEY].name}` end,
}

function Signals.new(name)
	return Objects.new({ kind = "RBXScriptSignal", name = name, handlers = {} }, signalEvents)
end

-- `audience` is a player for that one's own computer, `Signals.SERVER`, or nil for everybody. Answers
-- whether somebody heard it.
function Signals.fire(signal, audience, ...)
	local record, heard = signal[KEY], false
	local handlers = record.handlers
	for i = 1, #handlers do
		local entry = handlers[i]
		if entry.connected and (audience == nil or (entry.context.side or Signals.SERVER) == audience) then
			if entry.once then
				entry.connected = false
			end
			heard = true
			Scheduler.queue(entry, record.name, ...)
		end
	end
	return heard
end

-- What was fired before still arrives.
function Signals.disconnectAll(signal)
	for _, entry in signal[KEY].handlers do
		entry.connected = false
	end
end

return Signals
