-- What gen-reflection.luau asks of Lune, answered from the public reflection database. The program that
-- runs it sets `classNames`, `enumNames`, `class`, `enum`, `brickColor`, `instance`, `version`, `output` and `write`.

local KIND = {}

local function value(kind, fields)
	local name = fields.Name
	fields[KIND] = kind
	return setmetatable(fields, { __tostring = function() return name or kind end })
end

-- Asked for, the environment counts as changed, and the script takes this `typeof` and not the built-in one.
local plainTypeof = typeof
getfenv().typeof = function(any)
	return type(any) == "table" and any[KIND] or plainTypeof(any)
end

local function color3(r, g, b)
	return value("Color3", { R = r, G = g, B = b })
end

local function udim(scale, offset)
	return value("UDim", { Scale = scale, Offset = offset })
end

-- A default as the database writes it: its kind and its numbers.
local MAKERS = {
	Vector3 = function(x, y, z) return value("Vector3", { X = x, Y = y, Z = z }) end,
	Vector2 = function(x, y) return value("Vector2", { X = x, Y = y }) end,
	Color3 = color3,
	BrickColor = function(number) return value("BrickColor", { Number = number }) end,
	UDim = udim,
	UDim2 = function(xScale, xOffset, yScale, yOffset)
		return value("UDim2", { X = udim(xScale, xOffset), Y = udim(yScale, yOffset) })
	end,
	NumberRange = function(min, max) return value("NumberRange", { Min = min, Max = max }) end,
	CFrame = function(...)
		local numbers = { ... }
		return value("CFrame", { GetComponents = function() return table.unpack(numbers) end })
	end,
	EnumItem = function(enum, item)
		return value("EnumItem", { Name = item, EnumType = value("Enum", { Name = enum }) })
	end,
}

local function run(text)
	return compile(`local make = ...; return {text}`, "=database")(function(kind, ...)
		return MAKERS[kind](...)
	end)
end

local function quoted(text)
	return '"' .. string.gsub(text, '[%c"\\]', function(char)
		return string.format("\\u%04x", string.byte(char))
	end) .. '"'
end

local function encode(any)
	if type(any) == "string" then
		return quoted(any)
	elseif type(any) == "number" then
		return if math.abs(any) < math.huge then string.format("%.17g", any) else "null"
	elseif type(any) ~= "table" then
		return tostring(any)
	end
	local parts = {}
	if #any > 0 then
		for _, item in any do
			table.insert(parts, encode(item))
		end
		return `[{table.concat(parts, ",")}]`
	end
	for key, item in any do
		table.insert(parts, `{quoted(key)}:{encode(item)}`)
	end
	return `\{{table.concat(parts, ",")}}`
end

-- Kept, as every class is asked for once more by each of its heirs.
local classes = {}

local database = {
	Version = version(),
	GetClassNames = function() return run(classNames()) end,
	GetClass = function(_, name)
		classes[name] = classes[name] or run(class(name))
		return classes[name]
	end,
	GetEnumNames = function() return run(enumNames()) end,
	GetEnum = function(_, name) return run(enum(name)) end,
}

local modules = {
	["@lune/fs"] = { writeFile = function(_, text) write(text) end },
	["@lune/process"] = { args = { output() } },
	["@lune/serde"] = { encode = function(_, any) return encode(any) end },
	["@lune/roblox"] = {
		getReflectionDatabase = function() return database end,
		Instance = {
			new = function(name)
				return run(instance(name)) or error(`{name} cannot be created`)
			end,
		},
		BrickColor = {
			new = function(number)
				local color = run(brickColor(number)) or error("no such colour")
				return { Number = number, Color = color }
			end,
		},
	},
}

function require(name)
	return modules[name]
end
