-- The threads of a place. Their clock stands still unless everybody waits: then it moves on frame by
-- frame to whatever is due next, so `task.wait(60)` costs next to no time.
local Scheduler = {
	frame = 0, now = 0,
	-- For whom the running thread works: `side` is the player on whose computer it runs, nil on the
	-- server; with `ended` none of its threads goes on.
	context = { side = nil, ended = false },
	-- How deep the running handler is in events that fire events.
	depth = 0,
	-- How often loops went round since a thread last waited.
	rounds = 0,
	onError = nil, onFrame = nil,
}

-- A touch longer than a sixtieth, since a second of waiting is never a second too short.
local FRAME = 1 / 60 + 1e-6
local DEEPEST = 10
-- What a tool's script may wait in all before Studio gives it up.
Scheduler.PATIENCE = 120

-- `waiting` holds a list for each frame. Of `deferred`, what lies before `first` has run.
local waiting, deferred, first = {}, {}, 1
-- Where a waiting thread stands, to cancel it.
local entries = setmetatable({}, { __mode = "k" })

local function resume(thread, context, ...)
	if context.ended then
		return
	end
	local before = Scheduler.context
	Scheduler.context, Scheduler.rounds = context, 0
	local ok, problem = coroutine.resume(thread, ...)
	Scheduler.context = before
	if not ok then
		Scheduler.onError(problem, debug.traceback(thread))
	end
end

local function threadOf(run)
	if type(run) == "thread" then
		return run
	elseif type(run) ~= "function" then
		error("invalid argument #1 (function or thread expected)", 3)
	end
	return coroutine.create(run)
end

-- Runs a function or goes on with a thread, until it waits or ends.
function Scheduler.spawn(run, ...)
	local thread = threadOf(run)
	resume(thread, Scheduler.context, ...)
	return thread
end

function Scheduler.defer(run, ...)
	local thread = threadOf(run)
	local entry = { thread = thread, context = Scheduler.context, values = table.pack(...), depth = 0 }
	entries[thread] = entry
	table.insert(deferred, entry)
	return thread
end

-- An event's handler, which runs at the next pause. `connection.dropped` says that it no longer wants to.
function Scheduler.queue(connection, name, ...)
	local depth = Scheduler.depth + 1
	if depth > DEEPEST then
		Scheduler.onError(`Maximum event re-entrancy depth exceeded for {name}`, "")
		return
	end
	table.insert(deferred, {
		connection = connection, context = connection.context, values = table.pack(...), depth = depth,
	})
end

function Scheduler.delay(seconds, run, ...)
	local thread = threadOf(run)
	local at = Scheduler.frame + math.max(1, math.ceil((tonumber(seconds) or 0) / FRAME - 1e-6))
	local entry = { thread = thread, context = Scheduler.context }
	if select("#", ...) > 0 then
		entry.values = table.pack(...)
	end
	entries[thread] = entry
	local list = waiting[at]
	if list then
		table.insert(list, entry)
	elseif at < math.huge then
		waiting[at] = { entry }
	end
	return thread
end

function Scheduler.wait(seconds)
	local from = Scheduler.now
	Scheduler.delay(seconds, coroutine.running())
	coroutine.yield()
	return Scheduler.now - from
end

function Scheduler.cancel(thread)
	if entries[thread] then
		entries[thread].thread = nil
	end
	if coroutine.status(thread) == "suspended" then
		coroutine.close(thread)
	end
end

-- Calls a function for somebody else, such as a callback that the other side has set.
function Scheduler.callAs(context, run, ...)
	local before = Scheduler.context
	Scheduler.context = context
	local answer = table.pack(pcall(run, ...))
	Scheduler.context = before
	if not answer[1] then
		error(answer[2], 0)
	end
	return table.unpack(answer, 2, answer.n)
end

local function go(entry)
	local thread, values = entry.thread, entry.values
	if thread and coroutine.status(thread) == "suspended" then
		if values then
			resume(thread, entry.context, table.unpack(values, 1, values.n))
		else
			resume(thread, entry.context)
		end
	end
end

-- Runs what was put off, with all that it puts off in its turn.
function Scheduler.settle()
	while deferred[first] do
		local entry = deferred[first]
		deferred[first] = false
		first += 1
		local connection = entry.connection
		Scheduler.depth = entry.depth
		if connection and not connection.dropped then
			entry.thread = connection.thread or coroutine.create(connection.run)
		end
		go(entry)
		Scheduler.depth = 0
	end
	table.clear(deferred)
	first = 1
end

local function step()
	Scheduler.frame += 1
	Scheduler.now = Scheduler.frame * FRAME
	local due = waiting[Scheduler.frame]
	if due then
		waiting[Scheduler.frame] = nil
		for _, entry in due do
			go(entry)
		end
		Scheduler.settle()
	end
	Scheduler.onFrame(FRAME)
	Scheduler.settle()
end

-- Lets this much time pass, with everything that is due in it.
function Scheduler.advance(seconds)
	Scheduler.settle()
	local stop = Scheduler.now + seconds - 1e-9
	while Scheduler.now < stop do
		step()
	end
end

-- Runs a script to its end, with all that it waits for, and answers { whether it ended well, values … }.
-- What it leaves running goes on when the next one waits.
function Scheduler.run(main, context, patience)
	local answer
	local thread = coroutine.create(function()
		answer = table.pack(xpcall(main, function(problem)
			return { text = problem, trace = debug.traceback(nil, 2) }
		end))
	end)
	resume(thread, context)
	Scheduler.settle()
	local from = Scheduler.now
	while not answer do
		if Scheduler.now - from > (patience or Scheduler.PATIENCE) then
			Scheduler.cancel(thread)
			error("Script timeout: exhausted allowed execution time", 0)
		end
		step()
	end
	return answer
end

-- The time of day, in seconds since 1970: it goes on with the place's clock, and a little at each look, so
-- that a script which only waits for it to pass comes to an end.
local looks, began = 0, os.time()
function Scheduler.clock()
	looks += 1
	return began + Scheduler.now + looks * 1e-6
end

-- Begins with nobody waiting, as a playtest does, and answers what takes up the old threads again.
function Scheduler.fresh()
	local before = { waiting, deferred, first, Scheduler.frame }
	waiting, deferred, first = {}, {}, 1
	return function()
		waiting, deferred, first, Scheduler.frame = table.unpack(before)
		Scheduler.now = Scheduler.frame * FRAME
	end
end

return Scheduler
