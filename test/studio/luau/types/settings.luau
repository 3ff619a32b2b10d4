-- The data types that describe something to another member: sizes on the screen, tweens, ray filters.
local Enum = require("types/enums")
local Objects = require("objects")
local Values = require("types/values")

local makeUDim
makeUDim = Values.define("UDim", { "Scale", "Offset" }, nil, nil, {
	__add = function(a, b) return makeUDim(a.Scale + b.Scale, a.Offset + b.Offset) end,
	__sub = function(a, b) return makeUDim(a.Scale - b.Scale, a.Offset - b.Offset) end,
})
local makeUDim2
makeUDim2 = Values.define("UDim2", { "X", "Y" }, {
	Lerp = function(a, b, alpha)
		local function between(from, to)
			return makeUDim(from.Scale + (to.Scale - from.Scale) * alpha, from.Offset + (to.Offset - from.Offset) * alpha)
		end
		return makeUDim2(between(a.X, b.X), between(a.Y, b.Y))
	end,
}, {
	Width = function(a) return a.X end,
	Height = function(a) return a.Y end,
}, {
	__add = function(a, b) return makeUDim2(a.X + b.X, a.Y + b.Y) end,
	__sub = function(a, b) return makeUDim2(a.X - b.X, a.Y - b.Y) end,
	__tostring = function(a) return `\{{a.X}}, \{{a.Y}}` end,
})
local function udim2(a, b, c, d)
	if Objects.typeof(a) == "UDim" then
		return makeUDim2(a, b)
	end
	return makeUDim2(makeUDim(a or 0, b or 0), makeUDim(c or 0, d or 0))
end

local makeRange = Values.define("NumberRange", { "Min", "Max" })
local makeRect = Values.define("Rect", { "Min", "Max" }, nil, {
	Width = function(a) return a.Max.X - a.Min.X end,
	Height = function(a) return a.Max.Y - a.Min.Y end,
})
local makeRay
makeRay = Values.define("Ray", { "Origin", "Direction" }, nil, {
	Unit = function(a) return makeRay(a.Origin, a.Direction.Unit) end,
})
local makeRegion = Values.define("Region3", { "CFrame", "Size" })
local makePhysical = Values.define("PhysicalProperties", {
	"Density", "Friction", "Elasticity", "FrictionWeight", "ElasticityWeight",
})
local makeTween = Values.define("TweenInfo", {
	"Time", "EasingStyle", "EasingDirection", "RepeatCount", "Reverses", "DelayTime",
})
local makeFont = Values.define("Font", { "Family", "Weight", "Style" })

-- Filters are filled after they are made, so unlike the other types they can be written.
local function filter(kind, defaults)
	local events = {
		__index = function(object, key)
			local record = Objects.record(object)
			if key == "AddToFilter" then
				return function(_, more)
					record.values.FilterDescendantsInstances = table.clone(record.values.FilterDescendantsInstances)
					for _, each in if Objects.typeof(more) == "table" then more else { more } do
						table.insert(record.values.FilterDescendantsInstances, each)
					end
				end
			elseif record.values[key] == nil then
				error(`{key} is not a valid member of {kind}`, 2)
			end
			return record.values[key]
		end,
		__newindex = function(object, key, value)
			local values = Objects.record(object).values
			if values[key] == nil then
				error(`{key} is not a valid member of {kind}`, 2)
			end
			values[key] = Objects.check(value, Objects.typeof(values[key]), `Unable to assign {key}`)
		end,
	}
	return Values.library(kind, {
		new = function()
			return Objects.new({ kind = kind, values = table.clone(defaults) }, events)
		end,
	})
end

-- The same seed gives the same numbers, though not Studio's own.
local randomMembers = {
	NextNumber = function(random, low, high)
		local record = Objects.record(random)
		record.state = (record.state * 1103515245 + 12345) % 2147483648
		local part = record.state / 2147483648
		return if low then low + part * (high - low) else part
	end,
	NextInteger = function(random, low, high) return math.floor(random:NextNumber(low, high + 1)) end,
	NextUnitVector = function(random)
		local turn, height = random:NextNumber(0, 2 * math.pi), random:NextNumber(-1, 1)
		local flat = math.sqrt(1 - height * height)
		return vector.create(flat * math.cos(turn), height, flat * math.sin(turn))
	end,
	Shuffle = function(random, list)
		for i = #list, 2, -1 do
			local other = random:NextInteger(1, i)
			list[i], list[other] = list[other], list[i]
		end
	end,
}
local randomEvents = {
	__index = function(_, key)
		return randomMembers[key] or error(`{key} is not a valid member of Random`, 2)
	end,
}

return {
	Random = Values.library("Random", {
		new = function(seed)
			local state = (seed or math.random(2 ^ 30)) % 2147483648
			return Objects.new({ kind = "Random", state = state }, randomEvents)
		end,
	}),
	UDim = Values.library("UDim", { new = function(scale, offset) return makeUDim(scale or 0, offset or 0) end }),
	UDim2 = Values.library("UDim2", {
		new = udim2,
		fromScale = function(x, y) return udim2(x, 0, y, 0) end,
		fromOffset = function(x, y) return udim2(0, x, 0, y) end,
	}),
	NumberRange = Values.library("NumberRange", {
		new = function(low, high) return makeRange(low, high or low) end,
	}),
	Rect = Values.library("Rect", { new = makeRect }),
	Ray = Values.library("Ray", { new = makeRay }),
	Region3 = Values.library("Region3", {
		new = function(low, high)
			return makeRegion(require("types/cframe").new((low + high) / 2), high - low)
		end,
	}),
	PhysicalProperties = Values.library("PhysicalProperties", {
		new = function(density, friction, elasticity, frictionWeight, elasticityWeight)
			return makePhysical(density, friction or 0.3, elasticity or 0.5, frictionWeight or 1, elasticityWeight or 1)
		end,
	}),
	TweenInfo = Values.library("TweenInfo", {
		new = function(time, style, direction, count, reverses, delay)
			return makeTween(time or 1, style or Enum.EasingStyle.Quad, direction or Enum.EasingDirection.Out,
				count or 0, reverses or false, delay or 0)
		end,
	}),
	Font = Values.library("Font", {
		new = function(family, weight, style)
			return makeFont(family, weight or Enum.FontWeight.Regular, style or Enum.FontStyle.Normal)
		end,
		fromEnum = function(font)
			return makeFont(`rbxasset://fonts/families/{font.Name}.json`, Enum.FontWeight.Regular, Enum.FontStyle.Normal)
		end,
	}),
	RaycastParams = filter("RaycastParams", {
		FilterDescendantsInstances = {}, FilterType = Enum.RaycastFilterType.Exclude,
		IgnoreWater = false, RespectCanCollide = false, CollisionGroup = "Default",
	}),
	OverlapParams = filter("OverlapParams", {
		FilterDescendantsInstances = {}, FilterType = Enum.RaycastFilterType.Exclude,
		MaxParts = 0, RespectCanCollide = false, CollisionGroup = "Default",
	}),
}
