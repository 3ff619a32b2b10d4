-- Studio's own undo list. Every change of the tree is noted here; a recording, or a waypoint, makes
-- one step of what was noted.
local History = { enabled = true, recording = nil }

local done, undone, open = {}, {}, {}
local replaying, count = false, 0

-- `apply(object, value, key)` makes the change; with the old value it takes it back.
function History.note(apply, object, old, new, key)
	if History.enabled and not replaying then
		table.insert(open, { apply = apply, object = object, old = old, new = new, key = key })
	end
end

local function replay(changes, from, to, step, side)
	replaying = true
	for i = from, to, step do
		local change = changes[i]
		change.apply(change.object, change[side], change.key)
	end
	replaying = false
end
local function takeBack(changes) replay(changes, #changes, 1, -1, "old") end
local function makeAgain(changes) replay(changes, 1, #changes, 1, "new") end

-- Closes what was noted since the last step. Changes outside any recording are a step without a name.
function History.cut(name)
	if #open > 0 then
		table.insert(done, { name = name or "", changes = open })
		open, undone = {}, {}
	end
end

-- Takes back what was noted since the last step.
function History.discard()
	takeBack(open)
	open = {}
end

function History.begin(name)
	if History.recording then
		return nil
	end
	History.cut()
	count += 1
	History.recording = { id = `recording-{count}`, name = name }
	return History.recording.id
end

-- Answers whether this recording was open.
function History.finish(id, operation)
	local recording = History.recording
	if not recording or (operation ~= "Cancel" and recording.id ~= id) then
		return false
	end
	History.recording = nil
	local last = done[#done]
	if operation == "Cancel" then
		History.discard()
	elseif operation == "Append" and last then
		table.move(open, 1, #open, #last.changes + 1, last.changes)
		open, undone = {}, {}
	else
		History.cut(recording.name)
	end
	return true
end

function History.undo()
	History.cut()
	local step = table.remove(done)
	if step then
		takeBack(step.changes)
		table.insert(undone, step)
	end
	return step and step.name
end

function History.redo()
	local step = table.remove(undone)
	if step then
		makeAgain(step.changes)
		table.insert(done, step)
	end
	return step and step.name
end

function History.last() return if #open > 0 then "" else done[#done] and done[#done].name end
function History.next() return undone[#undone] and undone[#undone].name end
function History.names()
	local names = {}
	for _, step in done do
		table.insert(names, step.name)
	end
	return names
end
function History.reset()
	done, undone, open = {}, {}, {}
end

return History
