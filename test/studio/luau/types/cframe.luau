-- A position and a turn: the turn is kept as the three axes of the turned frame.
local Objects = require("objects")
local Values = require("types/values")

local KEY = Objects.KEY
local X, Y, Z = vector.create(1, 0, 0), vector.create(0, 1, 0), vector.create(0, 0, 1)

-- Frames are made and multiplied more than anything else, so they take the short way.
local events
local function make(at, x, y, z)
	return setmetatable({ [KEY] = { kind = "CFrame", Position = at, XVector = x, YVector = y, ZVector = z } }, events)
end

local function turned(frame, v)
	local record = frame[KEY]
	return record.XVector * v.X + record.YVector * v.Y + record.ZVector * v.Z
end
local function turnedBack(frame, v)
	local record = frame[KEY]
	return vector.create(vector.dot(record.XVector, v), vector.dot(record.YVector, v), vector.dot(record.ZVector, v))
end

local function aroundX(angle)
	local c, s = math.cos(angle), math.sin(angle)
	return make(vector.zero, X, vector.create(0, c, s), vector.create(0, -s, c))
end
local function aroundY(angle)
	local c, s = math.cos(angle), math.sin(angle)
	return make(vector.zero, vector.create(c, 0, -s), Y, vector.create(s, 0, c))
end
local function aroundZ(angle)
	local c, s = math.cos(angle), math.sin(angle)
	return make(vector.zero, vector.create(c, s, 0), vector.create(-s, c, 0), Z)
end
local function anglesXYZ(x, y, z) return aroundX(x) * aroundY(y) * aroundZ(z) end
local function anglesYXZ(x, y, z) return aroundY(y) * aroundX(x) * aroundZ(z) end

local function looking(at, direction, up)
	local back = -vector.normalize(direction)
	local right = vector.cross(up or Y, back)
	if vector.magnitude(right) < 1e-6 then
		right = X
	end
	right = vector.normalize(right)
	return make(at, right, vector.cross(back, right), back)
end

local function fromAxisAngle(axis, angle)
	local unit = vector.normalize(axis)
	local c, s = math.cos(angle), math.sin(angle)
	local function turn(v)
		return v * c + vector.cross(unit, v) * s + unit * vector.dot(unit, v) * (1 - c)
	end
	return make(vector.zero, turn(X), turn(Y), turn(Z))
end

local function fromQuaternion(at, x, y, z, w)
	return make(at,
		vector.create(1 - 2 * (y * y + z * z), 2 * (x * y + z * w), 2 * (x * z - y * w)),
		vector.create(2 * (x * y - z * w), 1 - 2 * (x * x + z * z), 2 * (y * z + x * w)),
		vector.create(2 * (x * z + y * w), 2 * (y * z - x * w), 1 - 2 * (x * x + y * y)))
end

local function clampedAsin(value) return math.asin(math.clamp(value, -1, 1)) end

local members
members = {
	Inverse = function(frame)
		local record = frame[KEY]
		local x, y, z = record.XVector, record.YVector, record.ZVector
		return make(-turnedBack(frame, record.Position),
			vector.create(x.X, y.X, z.X), vector.create(x.Y, y.Y, z.Y), vector.create(x.Z, y.Z, z.Z))
	end,
	ToWorldSpace = function(frame, other) return frame * other end,
	ToObjectSpace = function(frame, other) return frame:Inverse() * other end,
	PointToWorldSpace = function(frame, point) return frame * point end,
	PointToObjectSpace = function(frame, point) return turnedBack(frame, point - frame.Position) end,
	VectorToWorldSpace = turned,
	VectorToObjectSpace = turnedBack,
	GetComponents = function(frame)
		local at, x, y, z = frame.Position, frame.XVector, frame.YVector, frame.ZVector
		return at.X, at.Y, at.Z, x.X, y.X, z.X, x.Y, y.Y, z.Y, x.Z, y.Z, z.Z
	end,
	ToEulerAnglesXYZ = function(frame)
		local x, y, z = frame.XVector, frame.YVector, frame.ZVector
		return math.atan2(-z.Y, z.Z), clampedAsin(z.X), math.atan2(-y.X, x.X)
	end,
	ToEulerAnglesYXZ = function(frame)
		local x, y, z = frame.XVector, frame.YVector, frame.ZVector
		return clampedAsin(-z.Y), math.atan2(z.X, z.Z), math.atan2(x.Y, y.Y)
	end,
	ToOrientation = function(frame) return frame:ToEulerAnglesYXZ() end,
	ToAxisAngle = function(frame)
		local x, y, z = frame.XVector, frame.YVector, frame.ZVector
		local axis = vector.create(y.Z - z.Y, z.X - x.Z, x.Y - y.X)
		local angle = math.acos(math.clamp((x.X + y.Y + z.Z - 1) / 2, -1, 1))
		return if vector.magnitude(axis) < 1e-6 then X else vector.normalize(axis), angle
	end,
	Lerp = function(frame, goal, alpha)
		local axis, angle = (frame:Inverse() * goal):ToAxisAngle()
		return make(frame.Position + (goal.Position - frame.Position) * alpha, X, Y, Z)
			* (frame.Rotation * fromAxisAngle(axis, angle * alpha))
	end,
	FuzzyEq = function(a, b, epsilon)
		for _, axis in { "Position", "XVector", "YVector", "ZVector" } do
			if vector.magnitude(a[axis] - b[axis]) > (epsilon or 1e-5) then
				return false
			end
		end
		return true
	end,
	Orthonormalize = function(frame) return looking(frame.Position, -frame.ZVector, frame.YVector) end,
}
members.components = members.GetComponents

local first
first, events = Values.define("CFrame", { "Position", "XVector", "YVector", "ZVector" }, members, {
	X = function(frame) return frame.Position.X end,
	Y = function(frame) return frame.Position.Y end,
	Z = function(frame) return frame.Position.Z end,
	Rotation = function(frame) return make(vector.zero, frame.XVector, frame.YVector, frame.ZVector) end,
	LookVector = function(frame) return -frame.ZVector end,
	RightVector = function(frame) return frame.XVector end,
	UpVector = function(frame) return frame.YVector end,
}, {
	__mul = function(a, b)
		if type(b) == "vector" then
			return a[KEY].Position + turned(a, b)
		end
		local frame, other = type(a) == "table" and a[KEY], type(b) == "table" and b[KEY]
		if not frame or not other or frame.kind ~= "CFrame" or other.kind ~= "CFrame" then
			Objects.check(a, "CFrame", "invalid argument #1")
			Objects.check(b, "CFrame", "invalid argument #2")
		end
		local x, y, z = frame.XVector, frame.YVector, frame.ZVector
		local at, right, up, back = other.Position, other.XVector, other.YVector, other.ZVector
		return make(frame.Position + x * at.X + y * at.Y + z * at.Z,
			x * right.X + y * right.Y + z * right.Z,
			x * up.X + y * up.Y + z * up.Z,
			x * back.X + y * back.Y + z * back.Z)
	end,
	__add = function(a, offset) return make(a.Position + offset, a.XVector, a.YVector, a.ZVector) end,
	__sub = function(a, offset) return make(a.Position - offset, a.XVector, a.YVector, a.ZVector) end,
	__tostring = function(frame) return table.concat({ frame:GetComponents() }, ", ") end,
})

-- The first one also locks what all of them share.
first(vector.zero, X, Y, Z)

return Values.library("CFrame", {
	new = function(...)
		local count = select("#", ...)
		local a, b, c, d, e, f, g, h, i, j, k, l = ...
		if count == 0 then
			return make(vector.zero, X, Y, Z)
		elseif count == 1 then
			return make(Objects.check(a, "Vector3", "invalid argument #1"), X, Y, Z)
		elseif count == 2 then
			return looking(a, b - a)
		elseif count == 3 then
			return make(vector.create(a, b, c), X, Y, Z)
		elseif count == 7 then
			return fromQuaternion(vector.create(a, b, c), d, e, f, g)
		elseif count == 12 then
			return make(vector.create(a, b, c),
				vector.create(d, g, j), vector.create(e, h, k), vector.create(f, i, l))
		end
		error(`Invalid number of arguments: {count}`, 2)
	end,
	lookAt = function(at, target, up) return looking(at, target - at, up) end,
	lookAlong = looking,
	fromMatrix = function(at, x, y, z) return make(at, x, y, z or vector.normalize(vector.cross(x, y))) end,
	fromAxisAngle = fromAxisAngle,
	Angles = anglesXYZ,
	fromEulerAnglesXYZ = anglesXYZ,
	fromEulerAnglesYXZ = anglesYXZ,
	fromOrientation = anglesYXZ,
	identity = make(vector.zero, X, Y, Z),
})
