-- The threads of a place. Their clock stands still unless everybody waits: then it jumps to the next
-- one due, so `task.wait(60)` costs no time.
local Scheduler = { now = 0, onError = nil, onFrame = nil }

local FRAME = 1 / 60
-- What a script may wait in all before Studio gives it up.
local PATIENCE = 120

local waiting, deferred = {}, {}

local function report(thread, problem)
	Scheduler.onError(problem, debug.traceback(thread))
end

-- Runs a function or goes on with a thread, until it waits or ends.
function Scheduler.spawn(run, ...)
	local thread = if type(run) == "thread" then run else coroutine.create(run)
	local ok, problem = coroutine.resume(thread, ...)
	if not ok then
		report(thread, problem)
	end
	return thread
end

function Scheduler.defer(run, ...)
	local thread = if type(run) == "thread" then run else coroutine.create(run)
	table.insert(deferred, { thread = thread, values = table.pack(...) })
	return thread
end

function Scheduler.delay(seconds, run, ...)
	local thread = if type(run) == "thread" then run else coroutine.create(run)
	table.insert(waiting, {
		thread = thread, at = Scheduler.now + math.max(seconds or 0, FRAME), values = table.pack(...),
	})
	return thread
end

function Scheduler.wait(seconds)
	local from = Scheduler.now
	Scheduler.delay(seconds, coroutine.running())
	coroutine.yield()
	return Scheduler.now - from
end

function Scheduler.cancel(thread)
	for _, list in { waiting, deferred } do
		for i = #list, 1, -1 do
			if list[i].thread == thread then
				table.remove(list, i)
			end
		end
	end
	if coroutine.status(thread) == "suspended" then
		coroutine.close(thread)
	end
end

local function resume(entry)
	Scheduler.spawn(entry.thread, table.unpack(entry.values, 1, entry.values.n))
end

local function runDeferred()
	while #deferred > 0 do
		resume(table.remove(deferred, 1))
	end
end

-- Lets this much time pass, frame by frame, with everything that is due in it.
function Scheduler.advance(seconds)
	local stop = Scheduler.now + seconds
	runDeferred()
	while Scheduler.now < stop - 1e-9 do
		local step = math.min(FRAME, stop - Scheduler.now)
		Scheduler.now += step
		Scheduler.onFrame(step)
		local due = {}
		for i = #waiting, 1, -1 do
			if waiting[i].at <= Scheduler.now + 1e-9 then
				table.insert(due, 1, table.remove(waiting, i))
			end
		end
		table.sort(due, function(a, b) return a.at < b.at end)
		for _, entry in due do
			resume(entry)
		end
		runDeferred()
	end
end

-- Runs a script to its end, with all that it waits for. What it leaves running goes on when the
-- next one waits.
function Scheduler.run(main)
	local answer
	local thread = coroutine.create(function()
		answer = table.pack(xpcall(main, function(problem)
			return { text = problem, trace = debug.traceback(nil, 2) }
		end))
	end)
	Scheduler.spawn(thread)
	runDeferred()
	local from = Scheduler.now
	while not answer do
		if Scheduler.now - from > PATIENCE then
			Scheduler.cancel(thread)
			error("Script timeout: exhausted allowed execution time", 0)
		end
		Scheduler.advance(FRAME)
	end
	return answer
end

function Scheduler.clear()
	waiting, deferred = {}, {}
end

return Scheduler
