-- What lies there to be found, about 2 studs wide: size, place, turn and kind of each piece, and its own colour or how
-- light it is. The first one carries the tag.
local FLAT, ROUND = Enum.PartType.Cylinder, Enum.PartType.Ball
local GREEN, BROWN = Color3.fromRGB(76, 179, 82), Color3.fromRGB(150, 100, 60)
local THINGS = {
	coin = { { V(0.4, 2.3, 2.3), V(), V(0, 90, 0), FLAT }, { V(0.5, 1.5, 1.5), V(), V(0, 90, 0), FLAT, 0.5 } },
	heart = {
		{ V(1.3, 1.3, 0.7), V(), V(0, 0, 45) },
		{ V(0.7, 1.3, 1.3), V(-0.46, 0.46, 0), V(0, 90, 0), FLAT },
		{ V(0.7, 1.3, 1.3), V(0.46, 0.46, 0), V(0, 90, 0), FLAT },
	},
	gem = { { V(1.3, 1.3, 1.3), V(), V(45, 0, 35) }, { V(0.9, 0.9, 0.9), V(0, 0.5, 0), V(45, 0, 35), nil, 0.5 } },
	fruit = {
		{ V(2, 2, 2), V(), V(), ROUND }, { V(0.25, 0.7, 0.25), V(0, 1.1, 0), V(), nil, BROWN },
		{ V(0.9, 0.15, 0.5), V(0.45, 1.25, 0), V(0, 0, 25), nil, GREEN },
	},
	long = {
		{ V(0.8, 1.4, 0.8), V(0, 0.2, 0) }, { V(0.5, 0.8, 0.5), V(0, -0.8, 0) },
		{ V(0.3, 0.9, 0.3), V(-0.2, 1.2, 0), V(0, 0, 15), nil, GREEN }, { V(0.3, 0.9, 0.3), V(0.2, 1.2, 0), V(0, 0, -15), nil, GREEN },
	},
	fish = {
		{ V(1.9, 1.1, 0.6), V() }, { V(0.9, 0.9, 0.3), V(1.2, 0, 0), V(0, 0, 45) }, { V(0.3, 0.3, 0.7), V(-0.6, 0.2, 0), V(), nil, DARK },
	},
	bone = {
		{ V(1.6, 0.5, 0.5), V() }, { V(0.7, 0.7, 0.7), V(0.8, 0.3, 0), V(), ROUND }, { V(0.7, 0.7, 0.7), V(0.8, -0.3, 0), V(), ROUND },
		{ V(0.7, 0.7, 0.7), V(-0.8, 0.3, 0), V(), ROUND }, { V(0.7, 0.7, 0.7), V(-0.8, -0.3, 0), V(), ROUND },
	},
	mushroom = { { V(2.2, 0.9, 2.2), V(0, 0.4, 0) }, { V(1.4, 0.5, 1.4), V(0, 1, 0) }, { V(0.8, 1.2, 0.8), V(0, -0.5, 0), V(), nil, 0.85 } },
	key = {
		{ V(0.35, 1.5, 0.3), V(0, -0.4, 0) }, { V(0.3, 1.3, 1.3), V(0, 0.8, 0), V(0, 90, 0), FLAT },
		{ V(0.7, 0.25, 0.3), V(0.35, -1, 0) }, { V(0.6, 0.25, 0.3), V(0.3, -0.5, 0) },
	},
	donut = {
		{ V(0.6, 2.1, 2.1), V(), V(0, 90, 0), FLAT }, { V(0.5, 2.3, 2.3), V(), V(0, 90, 0), FLAT, BROWN },
		{ V(0.7, 0.8, 0.8), V(), V(0, 90, 0), FLAT, DARK },
	},
	cake = {
		{ V(0.7, 2, 2), V(0, 0.3, 0), V(0, 0, 90), FLAT }, { V(0.8, 1.8, 1.8), V(0, -0.4, 0), V(0, 0, 90), FLAT, BROWN },
		{ V(0.6, 0.6, 0.6), V(0, 0.9, 0), V(), ROUND, Color3.fromRGB(230, 30, 50) },
	},
	box = {
		{ V(1.8, 1.5, 1.8), V() }, { V(0.4, 1.6, 1.9), V(), V(), nil, 0.75 }, { V(1.9, 1.6, 0.4), V(), V(), nil, 0.75 },
		{ V(0.6, 0.6, 0.3), V(0.3, 1, 0), V(0, 0, 45), nil, 0.75 }, { V(0.6, 0.6, 0.3), V(-0.3, 1, 0), V(0, 0, 45), nil, 0.75 },
	},
	cup = { { V(1.3, 1.8, 1.3), V() }, { V(1.5, 0.25, 1.5), V(0, 0.95, 0), V(), nil, 0.9 }, { V(0.15, 1.2, 0.15), V(0.2, 1.4, 0), V(0, 0, -12), nil, PINK } },
	burger = {
		{ V(0.4, 2.1, 2.1), V(0, -0.1, 0), V(0, 0, 90), FLAT }, { V(0.6, 2, 2), V(0, 0.5, 0), V(0, 0, 90), FLAT, Color3.fromRGB(232, 158, 77) },
		{ V(0.2, 2.3, 2.3), V(0, 0.15, 0), V(0, 0, 90), FLAT, GREEN }, { V(0.4, 2, 2), V(0, -0.5, 0), V(0, 0, 90), FLAT, Color3.fromRGB(232, 158, 77) },
	},
	rainbow = {},
	star = { { V(1.3, 1.3, 0.6), V() } },
	flower = { { V(0.9, 0.9, 0.9), V(), V(), ROUND, GOLD } },
}
for i = 0, 4 do
	local way = CFrame.Angles(0, 0, i * math.pi * 0.4) * V(0, 1, 0)
	table.insert(THINGS.star, { V(0.88, 0.88, 0.5), way * 0.72, V(0, 0, i * 72 + 45) })
	table.insert(THINGS.flower, { V(1, 1, 1), way * 0.75, V(), ROUND })
end
for i, hue in RAINBOW do
	for k = -1, 1 do
		local at = CFrame.Angles(0, 0, k * -0.9) * V(0, 1.9 - i * 0.25, 0) - V(0, 0.7, 0)
		table.insert(THINGS.rainbow, { V(1.75 - i * 0.23, 0.26, 0.4), at, V(0, 0, k * -51), nil, hue })
	end
end
local function thing(look, at)
	at += Vector3.yAxis
	local paint = color(look.color)
	local pieces = THINGS[look.shape] or { { V(2, 2, 2), V(), V(), ROUND } }
	local made
	for _, one in pieces do
		local size, place, turn, kind, tint = one[1], one[2], one[3] or V(), one[4], one[5]
		local tone = if typeof(tint) == "Color3" then tint else paint:Lerp(LIGHT, tint or 0)
		if made then
			piece({ part = made, frame = CFrame.new(at), size = 1 }, size, place, tone, turn, kind)
		else
			made = part(look.name, size, at, tone, "GameItem", if isDark then Enum.Material.Neon else nil)
			made.Shape = kind or Enum.PartType.Block
			made.CFrame = CFrame.new(at + place) * CFrame.Angles(math.rad(turn.X), math.rad(turn.Y), math.rad(turn.Z))
			made.CanCollide = false
			Tags:AddTag(made, "GameSpins")
		end
	end
	return made
end

local function item(look, at)
	if look.shape == "friend" then
		local somebody = creature(look, 0.6 * (look.size or 1), at - Vector3.yAxis * 1.5, "GameItem")
		somebody:SetAttribute("Runs", runsOff(look))
		somebody:SetAttribute("Home", somebody.Position)
		return somebody
	end
	return thing(look, at)
end
