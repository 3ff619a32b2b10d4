-- Vector3 is the interpreter's own vector, as in Studio: 32-bit parts, compared and hashed by value.
local Objects = require("objects")
local Values = require("types/values")

local function angle(a, b)
	return math.atan2(vector.magnitude(vector.cross(a, b)), vector.dot(a, b))
end

local methods = {
	Dot = function(a, b) return vector.dot(a, b) end,
	Cross = function(a, b) return vector.cross(a, b) end,
	Lerp = function(a, b, alpha) return a + (b - a) * alpha end,
	FuzzyEq = function(a, b, epsilon)
		return vector.magnitude(a - b) <= (epsilon or 1e-5) * math.max(1, vector.magnitude(a))
	end,
	Angle = function(a, b, axis)
		local between = angle(a, b)
		return if axis and vector.dot(vector.cross(a, b), axis) < 0 then -between else between
	end,
	Abs = function(a) return vector.abs(a) end,
	Floor = function(a) return vector.floor(a) end,
	Ceil = function(a) return vector.ceil(a) end,
	Sign = function(a) return vector.sign(a) end,
	Min = function(a, ...) return vector.min(a, ...) end,
	Max = function(a, ...) return vector.max(a, ...) end,
}

-- Single parts are mostly read by the interpreter itself.
local meta = getmetatable(vector.zero)
meta.__index = function(value, key)
	if key == "Magnitude" then
		return vector.magnitude(value)
	elseif key == "Unit" then
		return vector.normalize(value)
	elseif key == "X" then
		return value.X
	elseif key == "Y" then
		return value.Y
	elseif key == "Z" then
		return value.Z
	end
	return methods[key] or error(`{key} is not a valid member of Vector3`, 2)
end
meta.__tostring = function(value)
	return `{value.X}, {value.Y}, {value.Z}`
end

local NORMALS = {
	Right = vector.create(1, 0, 0), Top = vector.create(0, 1, 0), Back = vector.create(0, 0, 1),
	Left = vector.create(-1, 0, 0), Bottom = vector.create(0, -1, 0), Front = vector.create(0, 0, -1),
}

local function number(value, name)
	if value == nil then
		return 0
	end
	return tonumber(value) or error(`{name}: number expected, got {Objects.typeof(value)}`, 3)
end

local Vector3 = Values.library("Vector3", {
	new = function(x, y, z)
		return vector.create(number(x, "x"), number(y, "y"), number(z, "z"))
	end,
	fromNormalId = function(normal) return NORMALS[normal.Name] end,
	FromNormalId = function(normal) return NORMALS[normal.Name] end,
	FromAxis = function(axis) return NORMALS[({ X = "Right", Y = "Top", Z = "Back" })[axis.Name]] end,
	zero = vector.create(0, 0, 0),
	one = vector.create(1, 1, 1),
	xAxis = vector.create(1, 0, 0),
	yAxis = vector.create(0, 1, 0),
	zAxis = vector.create(0, 0, 1),
})

local make
local function each(combine)
	return function(a, b)
		local first = if type(a) == "number" then make(a, a) else a
		local second = if type(b) == "number" then make(b, b) else b
		return make(combine(first.X, second.X), combine(first.Y, second.Y))
	end
end
make = Values.define("Vector2", { "X", "Y" }, {
	Dot = function(a, b) return a.X * b.X + a.Y * b.Y end,
	Cross = function(a, b) return a.X * b.Y - a.Y * b.X end,
	Lerp = function(a, b, alpha) return a + (b - a) * alpha end,
}, {
	Magnitude = function(a) return math.sqrt(a.X * a.X + a.Y * a.Y) end,
	Unit = function(a) return a / a.Magnitude end,
}, {
	__add = each(function(a, b) return a + b end),
	__sub = each(function(a, b) return a - b end),
	__mul = each(function(a, b) return a * b end),
	__div = each(function(a, b) return a / b end),
	__unm = function(a) return make(-a.X, -a.Y) end,
})
local Vector2 = Values.library("Vector2", {
	new = function(x, y) return make(number(x, "x"), number(y, "y")) end,
	zero = make(0, 0),
	one = make(1, 1),
	xAxis = make(1, 0),
	yAxis = make(0, 1),
})

return { Vector3 = Vector3, Vector2 = Vector2 }
