-- What a place hands to scripts as userdata. Here they are tables with all their state behind one
-- private key, which is several times faster; `type`, `pairs` and the like do not let a script notice.
local RECORD = newproxy()
local LOCKED = "The metatable is locked"

-- `KEY` is for what runs thousands of times a second; all else takes `record`.
local Objects = { KEY = RECORD }

local function refuse(object)
	error(`attempt to iterate over a {Objects.typeof(object)} value`, 2)
end

-- `events` holds the metamethods that all objects of one kind share.
function Objects.new(record, events)
	if not events.__metatable then
		events.__metatable = LOCKED
		events.__iter = refuse
		events.__len = refuse
	end
	return setmetatable({ [RECORD] = record }, events)
end

function Objects.record(object)
	return object[RECORD]
end

local function isObject(value)
	return type(value) == "table" and getmetatable(value) == LOCKED
end

function Objects.typeof(...)
	assert(select("#", ...) > 0, "missing argument #1 to 'typeof'")
	local value = ...
	if isObject(value) then
		return value[RECORD].kind
	end
	return type(value) == "vector" and "Vector3" or typeof(value)
end

function Objects.check(value, kind, what)
	if Objects.typeof(value) ~= kind then
		error(`{what}: {kind} expected, got {Objects.typeof(value)}`, 3)
	end
	return value
end

-- The interpreter's own functions that would tell an object from userdata.
Objects.globals = {
	typeof = Objects.typeof,
	type = function(...)
		assert(select("#", ...) > 0, "missing argument #1 to 'type'")
		return if isObject((...)) then "userdata" else type((...))
	end,
}
for _, name in { "pairs", "ipairs", "next", "rawget", "rawset", "rawlen" } do
	local original = getfenv()[name]
	Objects.globals[name] = function(value, ...)
		if isObject(value) then
			error(`invalid argument #1 to '{name}' (table expected, got {Objects.typeof(value)})`, 2)
		end
		return original(value, ...)
	end
end

return Objects
