-- JSON for HttpService, and for what a test reads of a place.
local Objects = require("objects")

local ESCAPES = { ['"'] = '\\"', ["\\"] = "\\\\", ["\n"] = "\\n", ["\r"] = "\\r", ["\t"] = "\\t" }
local NAMED = { n = "\n", r = "\r", t = "\t", b = "\b", f = "\f" }

local Json = {}

local function quoted(text)
	return '"' .. string.gsub(text, '[%c"\\]', function(char)
		return ESCAPES[char] or string.format("\\u%04x", string.byte(char))
	end) .. '"'
end

function Json.encode(value)
	local kind = Objects.typeof(value)
	if kind == "string" then
		return quoted(value)
	elseif kind == "number" then
		if value ~= value or math.abs(value) == math.huge then
			return "null"
		end
		local whole = value % 1 == 0 and math.abs(value) < 1e15
		return string.format(if whole then "%d" else "%.14g", value)
	elseif kind == "boolean" then
		return tostring(value)
	elseif kind == "nil" then
		return "null"
	elseif kind ~= "table" then
		error(`Can't convert to JSON: {kind}`, 2)
	end
	local parts = {}
	if #value > 0 or next(value) == nil then
		for _, item in ipairs(value) do
			table.insert(parts, Json.encode(item))
		end
		return `[{table.concat(parts, ",")}]`
	end
	local keys = {}
	for key in value do
		table.insert(keys, tostring(key))
	end
	table.sort(keys)
	for _, key in keys do
		table.insert(parts, `{quoted(key)}:{Json.encode(value[key])}`)
	end
	return `\{{table.concat(parts, ",")}}`
end

function Json.decode(text)
	local at = 1
	local function fail() error("Can't parse JSON", 0) end
	local function skip() at = string.find(text, "%S", at) or #text + 1 end
	local function take(pattern)
		skip()
		local found = string.match(text, `^{pattern}`, at)
		if found then
			at += #found
		end
		return found
	end
	local function textValue()
		local parts = {}
		while true do
			local plain = string.match(text, '^[^"\\]*', at)
			table.insert(parts, plain)
			at += #plain
			local mark = string.sub(text, at, at)
			if mark == '"' then
				at += 1
				return table.concat(parts)
			elseif mark ~= "\\" then
				fail()
			end
			local char = string.sub(text, at + 1, at + 1)
			at += 2
			if char == "u" then
				table.insert(parts, utf8.char(tonumber(string.sub(text, at, at + 3), 16) or fail()))
				at += 4
			else
				table.insert(parts, NAMED[char] or char)
			end
		end
	end
	local read
	local function list()
		local items = {}
		if take("%]") then
			return items
		end
		repeat
			table.insert(items, read())
		until not take(",")
		return take("%]") and items or fail()
	end
	local function record()
		local fields = {}
		if take("}") then
			return fields
		end
		repeat
			local key = take('"') and textValue() or fail()
			if not take(":") then
				fail()
			end
			fields[key] = read()
		until not take(",")
		return take("}") and fields or fail()
	end
	function read()
		if take('"') then
			return textValue()
		elseif take("{") then
			return record()
		elseif take("%[") then
			return list()
		elseif take("null") then
			return nil
		elseif take("true") then
			return true
		elseif take("false") then
			return false
		end
		return tonumber(take("-?%d[%d.eE+-]*") or fail()) or fail()
	end
	local value = read()
	skip()
	return if at > #text then value else fail()
end

return Json
