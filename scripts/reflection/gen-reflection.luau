-- Asks Roblox's reflection database for the properties that scripts can read, and a new instance of every
-- class for their defaults: `lune run gen-reflection <output>`. The first half of the place reader's table;
-- make-reflection.mjs makes the other. Without Lune: gen-from-database.mjs.
local fs = require("@lune/fs")
local process = require("@lune/process")
local roblox = require("@lune/roblox")
local serde = require("@lune/serde")

local output = process.args[1] or error("usage: gen-reflection <output>", 0)
local database = roblox.getReflectionDatabase()
local HIGHEST_BRICK_COLOR = 1032

local SKIPPED = {}
for _, name in
	{
		"Parent", "ClassName", "Archivable", "Name", "UniqueId", "HistoryId", "SourceAssetId", "Tags",
		"Attributes", "AttributesSerialize", "DefinesCapabilities", "Capabilities", "Sandboxed", "ScriptGuid",
		"LinkedSource", "Position", "Orientation", "Rotation", "WorldPivot", "PivotOffset",
		"LocalTransparencyModifier", "BrickColor",
	}
do
	SKIPPED[name] = true
end
local HIDDEN = { Deprecated = true, NotScriptable = true, Hidden = true }

local function isReadable(property)
	for _, tag in property.Tags do
		if HIDDEN[tag] then
			return false
		end
	end
	return not SKIPPED[property.Name]
end

local function ownProperties(class)
	local readable = {}
	for name, property in class.Properties do
		if isReadable(property) then
			readable[name] = property.Datatype
		end
	end
	return readable
end

local function enumName(enum)
	return (string.gsub(tostring(enum), "^Enum%.", ""))
end

-- What has no entry here has no default.
local ENCODERS = {
	number = function(value) return value end,
	boolean = function(value) return value end,
	string = function(value) return value end,
	Vector3 = function(value) return { t = "V3", v = { value.X, value.Y, value.Z } } end,
	CFrame = function(value) return { t = "CF", v = { value:GetComponents() } } end,
	Color3 = function(value) return { t = "C3", v = { value.R, value.G, value.B } } end,
	BrickColor = function(value) return { t = "BC", v = value.Number } end,
	EnumItem = function(value) return { t = "E", e = enumName(value.EnumType), v = value.Name } end,
	UDim2 = function(value)
		return { t = "UD2", v = { value.X.Scale, value.X.Offset, value.Y.Scale, value.Y.Offset } }
	end,
	UDim = function(value) return { t = "UD", v = { value.Scale, value.Offset } } end,
	Vector2 = function(value) return { t = "V2", v = { value.X, value.Y } } end,
	NumberRange = function(value) return { t = "NR", v = { value.Min, value.Max } } end,
}

local function defaultsOf(class, instance)
	local defaults = {}
	while class do
		for name in ownProperties(class) do
			local readable, value = pcall(function() return instance[name] end)
			local encode = ENCODERS[typeof(value)]
			if readable and encode and defaults[name] == nil then
				defaults[name] = encode(value)
			end
		end
		class = class.Superclass and database:GetClass(class.Superclass)
	end
	return defaults
end

local classes = {}
for _, name in database:GetClassNames() do
	local class = database:GetClass(name)
	local made, instance = pcall(roblox.Instance.new, name)
	classes[name] = {
		s = class.Superclass,
		p = ownProperties(class),
		d = if made then defaultsOf(class, instance) else {},
		made = made,
	}
end

local enums = {}
for _, name in database:GetEnumNames() do
	enums[name] = {}
	for item, number in database:GetEnum(name).Items do
		enums[name][tostring(number)] = item
	end
end

local brick = {}
for number = 1, HIGHEST_BRICK_COLOR do
	local made, color = pcall(roblox.BrickColor.new, number)
	if made and color.Number == number then
		brick[tostring(number)] = { color.Color.R, color.Color.G, color.Color.B }
	end
end

local result = { version = database.Version, classes = classes, enums = enums, brick = brick }
fs.writeFile(output, serde.encode("json", result))
