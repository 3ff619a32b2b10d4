-- The data types that are only a few fields: each is read-only and equal to another with the same fields.
local Objects = require("objects")

local KEY = Objects.KEY
local Values = {}

-- `members` holds methods; `getters` what is worked out from the fields; `operators` metamethods.
-- Answers the function that makes a value of the type from its fields, in their order, and what makes
-- the values behave as they do.
function Values.define(kind, fields, members, getters, operators)
	local isField = {}
	for _, field in fields do
		isField[field] = true
	end
	local events = {
		__index = function(value, key)
			if isField[key] then
				return value[KEY][key]
			elseif members and members[key] then
				return members[key]
			elseif getters and getters[key] then
				return getters[key](value)
			end
			error(`{key} is not a valid member of {kind}`, 2)
		end,
		__newindex = function(_, key)
			error(`{key} member of {kind} is read-only and cannot be assigned to`, 2)
		end,
		__eq = function(a, b)
			local first, second = Objects.record(a), Objects.record(b)
			for _, field in fields do
				if first[field] ~= second[field] then
					return false
				end
			end
			return true
		end,
		__tostring = function(value)
			local parts = {}
			for _, field in fields do
				table.insert(parts, tostring(Objects.record(value)[field]))
			end
			return table.concat(parts, ", ")
		end,
	}
	for event, handler in operators or {} do
		events[event] = handler
	end
	return function(...)
		local record = { kind = kind }
		for i, field in fields do
			record[field] = (select(i, ...))
		end
		return Objects.new(record, events)
	end, events
end

-- A table of constructors and constants that fails on a name that it does not have.
function Values.library(kind, members)
	return setmetatable(members, {
		__index = function(_, key)
			error(`{key} is not a valid member of {kind}`, 2)
		end,
	})
end

return Values
