-- Color3, the named BrickColors, and the sequences that particles and gradients use.
local Objects = require("objects")
local Values = require("types/values")

local function byte(part) return math.round(math.clamp(part, 0, 1) * 255) end

local function toHSV(color)
	local r, g, b = color.R, color.G, color.B
	local high, low = math.max(r, g, b), math.min(r, g, b)
	local span, hue = high - low, 0
	if span > 0 then
		if high == r then
			hue = ((g - b) / span) % 6
		elseif high == g then
			hue = (b - r) / span + 2
		else
			hue = (r - g) / span + 4
		end
	end
	return hue / 6, if high > 0 then span / high else 0, high
end

local make
make = Values.define("Color3", { "R", "G", "B" }, {
	Lerp = function(a, b, alpha)
		return make(a.R + (b.R - a.R) * alpha, a.G + (b.G - a.G) * alpha, a.B + (b.B - a.B) * alpha)
	end,
	ToHSV = toHSV,
	ToHex = function(a) return string.format("%02x%02x%02x", byte(a.R), byte(a.G), byte(a.B)) end,
})

local function fromRGB(r, g, b) return make((r or 0) / 255, (g or 0) / 255, (b or 0) / 255) end

local Color3 = Values.library("Color3", {
	new = function(r, g, b) return make(r or 0, g or 0, b or 0) end,
	fromRGB = fromRGB,
	fromHSV = function(hue, saturation, value)
		local function part(n)
			local k = (n + hue * 6) % 6
			return value - value * saturation * math.max(0, math.min(k, 4 - k, 1))
		end
		return make(part(5), part(3), part(1))
	end,
	fromHex = function(hex)
		local r, g, b = string.match(hex, "^#?(%x%x)(%x%x)(%x%x)$")
		if not r then
			error(`Unable to convert characters to hex value: {hex}`, 2)
		end
		return fromRGB(tonumber(r, 16), tonumber(g, 16), tonumber(b, 16))
	end,
	toHSV = toHSV,
})

local BRICK_COLORS = {
	White = { 242, 243, 243 }, Grey = { 161, 165, 162 }, ["Light yellow"] = { 249, 233, 153 },
	["Brick yellow"] = { 215, 197, 154 }, ["Light green (Mint)"] = { 194, 218, 184 },
	["Light reddish violet"] = { 232, 186, 200 }, ["Pastel Blue"] = { 128, 187, 219 },
	["Light orange brown"] = { 203, 132, 66 }, Nougat = { 204, 142, 105 },
	["Bright red"] = { 196, 40, 28 }, ["Med. reddish violet"] = { 196, 112, 160 },
	["Bright blue"] = { 13, 105, 172 }, ["Bright yellow"] = { 245, 205, 48 },
	["Earth orange"] = { 98, 71, 50 }, Black = { 27, 42, 53 }, ["Dark grey"] = { 109, 110, 108 },
	["Dark green"] = { 40, 127, 71 }, ["Medium green"] = { 161, 196, 140 },
	["Lig. Yellowich orange"] = { 243, 207, 155 }, ["Bright green"] = { 75, 151, 75 },
	["Dark orange"] = { 160, 95, 53 }, ["Light bluish violet"] = { 193, 202, 222 },
	["Light blue"] = { 180, 210, 228 }, ["Medium blue"] = { 110, 153, 202 },
	["Light grey"] = { 199, 193, 183 }, ["Bright violet"] = { 107, 50, 124 },
	["Br. yellowish orange"] = { 226, 155, 64 }, ["Bright orange"] = { 218, 133, 65 },
	["Bright bluish green"] = { 0, 143, 156 }, ["Earth green"] = { 39, 70, 45 },
	["Bright reddish violet"] = { 146, 57, 120 }, ["Medium stone grey"] = { 163, 162, 165 },
	["Dark stone grey"] = { 99, 95, 98 }, ["Light stone grey"] = { 229, 228, 223 },
	["Reddish brown"] = { 105, 64, 40 }, ["Sand blue"] = { 116, 134, 157 },
	["Sand green"] = { 120, 144, 130 }, ["Sand red"] = { 149, 121, 119 },
	["Dark red"] = { 123, 46, 47 }, ["Dark blue"] = { 0, 16, 176 }, Brown = { 124, 92, 70 },
	["Navy blue"] = { 0, 32, 96 }, Cyan = { 4, 175, 236 }, Magenta = { 170, 0, 170 },
	["Lime green"] = { 0, 255, 0 }, ["Really black"] = { 17, 17, 17 }, ["Really red"] = { 255, 0, 0 },
	["Really blue"] = { 0, 0, 255 }, ["New Yeller"] = { 255, 255, 0 }, ["Hot pink"] = { 255, 0, 191 },
	["Deep orange"] = { 255, 176, 0 }, ["Toothpaste"] = { 0, 255, 255 },
	["Institutional white"] = { 248, 248, 248 }, ["Pastel green"] = { 204, 255, 204 },
	["Pastel yellow"] = { 255, 255, 204 }, Gold = { 239, 184, 56 }, ["Royal purple"] = { 98, 37, 209 },
	["Neon orange"] = { 213, 115, 61 }, ["Pink"] = { 255, 102, 204 }, ["Teal"] = { 18, 238, 212 },
	["Alder"] = { 180, 128, 255 }, ["Forest green"] = { 31, 128, 29 }, Camo = { 58, 125, 21 },
	Shamrock = { 91, 154, 76 }, ["Olivine"] = { 148, 190, 129 }, ["Electric blue"] = { 9, 137, 207 },
	["Storm blue"] = { 51, 88, 130 }, ["Lavender"] = { 140, 91, 159 }, Maroon = { 117, 0, 0 },
	Crimson = { 151, 0, 0 }, ["CGA brown"] = { 170, 85, 0 }, ["Mid gray"] = { 205, 205, 205 },
	["Fossil"] = { 159, 161, 172 },
}

local makeNamed = Values.define("BrickColor", { "Name", "Color" }, nil, {
	r = function(a) return a.Color.R end,
	g = function(a) return a.Color.G end,
	b = function(a) return a.Color.B end,
}, {
	__tostring = function(a) return a.Name end,
})

local function named(name)
	local rgb = BRICK_COLORS[name]
	if not rgb then
		error(`This Studio does not know the BrickColor {name}`, 3)
	end
	return makeNamed(name, fromRGB(unpack(rgb)))
end

local function nearest(color)
	local best, distance = nil, math.huge
	for name, rgb in BRICK_COLORS do
		local off = (rgb[1] / 255 - color.R) ^ 2 + (rgb[2] / 255 - color.G) ^ 2 + (rgb[3] / 255 - color.B) ^ 2
		if off < distance or (off == distance and name < best) then
			best, distance = name, off
		end
	end
	return named(best)
end

local BrickColor = {
	new = function(value, g, b)
		if type(value) == "string" then
			return named(value)
		elseif g then
			return nearest(make(value, g, b))
		end
		return nearest(Objects.check(value, "Color3", "invalid argument #1"))
	end,
	random = function()
		local names = {}
		for name in BRICK_COLORS do
			table.insert(names, name)
		end
		return named(names[math.random(#names)])
	end,
}
for short, name in {
	White = "White", Gray = "Medium stone grey", DarkGray = "Dark stone grey", Black = "Black",
	Red = "Bright red", Yellow = "Bright yellow", Green = "Dark green", Blue = "Bright blue",
} do
	BrickColor[short] = function() return named(name) end
end

-- A sequence is made of one value, of two, or of a list of keypoints from time 0 to time 1.
local function sequence(kind, keypoint)
	local makeSequence = Values.define(kind, { "Keypoints" }, nil, nil, {
		__eq = function(a, b)
			local first, second = a.Keypoints, b.Keypoints
			for i = 1, math.max(#first, #second) do
				if first[i] ~= second[i] then
					return false
				end
			end
			return true
		end,
		__tostring = function(a)
			local parts = {}
			for _, point in a.Keypoints do
				table.insert(parts, tostring(point))
			end
			return table.concat(parts, " ")
		end,
	})
	return Values.library(kind, {
		new = function(first, last)
			local points = first
			if Objects.typeof(first) ~= "table" then
				points = { keypoint(0, first), keypoint(1, if last == nil then first else last) }
			end
			if #points < 2 or points[1].Time ~= 0 or points[#points].Time ~= 1 then
				error(`{kind}: must start at time 0 and end at time 1`, 2)
			end
			return makeSequence(table.freeze(table.clone(points)))
		end,
	})
end

local makeNumberPoint = Values.define("NumberSequenceKeypoint", { "Time", "Value", "Envelope" })
local function numberPoint(time, value, envelope) return makeNumberPoint(time, value, envelope or 0) end
local colorPoint = Values.define("ColorSequenceKeypoint", { "Time", "Value" })

return {
	Color3 = Color3,
	BrickColor = Values.library("BrickColor", BrickColor),
	nearestBrickColor = nearest,
	NumberSequence = sequence("NumberSequence", numberPoint),
	NumberSequenceKeypoint = Values.library("NumberSequenceKeypoint", { new = numberPoint }),
	ColorSequence = sequence("ColorSequence", colorPoint),
	ColorSequenceKeypoint = Values.library("ColorSequenceKeypoint", { new = colorPoint }),
}
