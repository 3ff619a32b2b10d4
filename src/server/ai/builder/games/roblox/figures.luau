-- What somebody looks like: made of blocks, looking to -Z. `on` says what a piece hangs on: the part, where the middle
-- of what it belongs to is, and how big all is.
local LIGHT, DARK, GOLD = Color3.new(1, 1, 1), Color3.fromRGB(34, 32, 44), Color3.fromRGB(255, 205, 60)
local PINK, BALL = Color3.fromRGB(255, 150, 170), Enum.PartType.Ball
local RAINBOW = {}
for i = 0, 5 do
	RAINBOW[i + 1] = Color3.fromHSV(i / 6.5, 0.65, 1)
end
local V = Vector3.new

local function piece(on, size, at, paint, turn, kind)
	local made = Instance.new("Part")
	made.Name = if paint == on.skin then "Skin" else "Piece"
	made.Shape = kind or Enum.PartType.Block
	made.Size = size * on.size
	made.Color = paint
	made.Material = Enum.Material.SmoothPlastic
	made.CanCollide = false
	made.CanTouch = false
	made.CanQuery = false
	made.Massless = true
	made.CFrame = on.frame * CFrame.new(at * on.size) * CFrame.Angles(math.rad((turn or V()).X), math.rad((turn or V()).Y), math.rad((turn or V()).Z))
	local weld = Instance.new("WeldConstraint")
	weld.Part0 = on.part
	weld.Part1 = made
	weld.Parent = made
	made.Parent = on.part
	return made
end

-- Hangs at its upper end: `view` swings it while its owner walks, `phase` says when.
local function limb(on, size, at, paint, phase)
	local made = piece(on, size, at, paint)
	made.Name = if paint == on.skin then "Skin" else "Piece"
	made:FindFirstChildOfClass("WeldConstraint"):Destroy()
	local hip = CFrame.new(0, size.Y * on.size / 2, 0)
	local weld = Instance.new("Weld")
	weld.Part0 = on.part
	weld.Part1 = made
	weld.C0 = on.part.CFrame:ToObjectSpace(made.CFrame * hip)
	weld.C1 = hip
	weld:SetAttribute("Swings", phase)
	game:GetService("CollectionService"):AddTag(weld, "GameLimb")
	weld.Parent = made
end

-- How one stands: size and middle of the trunk, and the middle and size of the head.
local TRUNKS = {
	stands = { V(2.2, 2.4, 1.5), V(0, 2.6, 0), V(0, 4.75, 0), 1 },
	["four legs"] = { V(2.1, 1.9, 4), V(0, 2.5, 0.4), V(0, 3.9, -2.4), 1 },
	tall = { V(2, 2, 4.4), V(0, 3.1, 0.4), V(0, 5.6, -2.6), 0.8 },
	fins = { V(2.2, 2.2, 5), V(0, 2, 0.4), V(0, 2, -1.6), 1.02 },
	ghost = { V(2.6, 3.6, 2.1), V(0, 2.8, 0), V(0, 3.6, 0), 1.05 },
	ball = { V(4, 4, 4), V(0, 2, 0), V(0, 2, 0), 1.8 },
	long = { V(2.2, 2, 2.2), V(0, 1, 0), V(0, 1, 0), 1.1 },
}
local function stance(look)
	local isBoard = look.ride and table.find({ "skateboard", "ski", "carpet" }, look.ride.shape)
	if look.coat or look.ride and not isBoard then
		return "stands"
	elseif TRUNKS[look.body] then
		return look.body
	elseif look.tail == "fin" then
		return "fins"
	elseif not look.face or look.face == "teeth" or look.face == "beak" then
		return "stands"
	end
	return if look.face == "long" and look.ears and look.ears ~= "" then "tall" else "four legs"
end

-- In a truck that is only called a truck sits somebody who can drive it.
local function driverOf(look)
	local ride = look.ride
	return if ride and ride.shape and not ride.color then { color = "f0c39c", coat = "3a6fa8", extra = "hair " .. (look.extra or ""), mood = look.mood } else look
end

-- A hat, a mane or wings: `head` and `body` are what they hang on. "cape=2f6fe0" is a blue one.
local HAIR = Color3.fromRGB(92, 51, 31)
local WORN = {
	hair = HAIR, longhair = HAIR, moustache = HAIR, beard = HAIR, crown = GOLD, wizard = Color3.fromRGB(92, 64, 190), pirate = DARK,
	knight = Color3.fromRGB(184, 194, 209), mask = DARK, fishtail = Color3.fromRGB(51, 199, 173), cape = Color3.fromRGB(230, 41, 56),
	glasses = DARK, scarf = Color3.fromRGB(230, 51, 64), backpack = Color3.fromRGB(51, 128, 230), ribbon = Color3.fromRGB(255, 90, 153),
	dress = Color3.fromRGB(255, 115, 178), shirt = Color3.fromRGB(230, 51, 64), shell = Color3.fromRGB(115, 82, 46), horn = GOLD,
}
local function wornIn(text)
	-- What comes later takes the place of what was there: a lion with a pink mane has one.
	local worn = {}
	for kind, dyed in string.gmatch(text, "(%a+)=?(%x*)") do
		worn[kind] = dyed
	end
	return worn
end
local function wearAll(worn, color, head, body)
	for kind, dyed in worn do
		local paint = if dyed ~= "" then Color3.fromHex(dyed) else WORN[kind] or color:Lerp(LIGHT, 0.35)
		local function top(...)
			return piece(head, ...)
		end
		local function back(...)
			return piece(body, ...)
		end
		if kind == "wings" then
			for _, side in { -1, 1 } do
				back(V(2.8, 1.5, 0.2), V(side * 1.9, 0.9, 1), paint, V(0, side * 25, side * 28))
				back(V(1.8, 1, 0.2), V(side * 1.6, 0, 1), paint:Lerp(LIGHT, 0.4), V(0, side * 25, side * 8))
			end
		elseif kind == "horn" then
			for i = 0, 2 do
				top(V(0.5 - i * 0.14, 0.6, 0.5 - i * 0.14), V(0, 1.25 + i * 0.5, -0.6 - i * 0.12), paint, V(-14, 0, 0))
			end
			for i, hair in { PINK, GOLD, Color3.fromRGB(64, 224, 208), Color3.fromRGB(170, 130, 255) } do
				top(V(0.8, 0.8, 0.8), V(0, 1.5 - i * 0.62, 0.9 + i * 0.14), hair)
			end
		elseif kind == "mane" then
			paint = if dyed ~= "" then paint else color:Lerp(DARK, 0.45)
			top(V(3.2, 3, 1), V(0, 0, 0.35), paint)
			top(V(2.5, 2.4, 1), V(0, 0, 1), paint)
		elseif kind == "stripes" then
			for i = -1, 1 do
				back(V(2.26, 0.3, 1.6), V(0, i * 0.75, 0), DARK)
				top(V(0.25, 0.1, 1.2), V(i * 0.6, 1.02, -0.2), DARK)
			end
		elseif kind == "spots" then
			for i, at in { V(1, 0.5, 0.2), V(-1, -0.2, -0.1), V(0.3, 0.8, 0.7), V(-0.5, -0.6, 0.7) } do
				back(V(0.7, 0.7 + i % 2 * 0.3, 0.7), at * 0.82, DARK)
			end
		elseif kind == "rainbow" then
			for i, hue in RAINBOW do
				back(V(2.3, 0.41, 1.6), V(0, (3.5 - i) * 0.4, 0), hue)
				top(V(0.8, 0.6, 0.7), V(0, 1.6 - i * 0.5, 1.1), hue)
			end
		elseif kind == "sparkles" then
			local glitter = Instance.new("ParticleEmitter")
			glitter.Color = ColorSequence.new(GOLD)
			glitter.LightEmission = 0.7
			glitter.Rate = 14
			glitter.Lifetime = NumberRange.new(0.8, 1.4)
			glitter.Speed = NumberRange.new(1, 3)
			glitter.SpreadAngle = Vector2.new(180, 180)
			glitter.Size = NumberSequence.new(0.5)
			glitter.Parent = body.part
		elseif kind == "hair" or kind == "longhair" then
			top(V(2.4, 0.8, 2.3), V(0, 0.9, 0.1), paint)
			top(V(2.4, 1.7, 0.7), V(0, 0.1, 0.95), paint)
			if kind == "longhair" then
				top(V(2.3, 2.6, 0.6), V(0, -1, 1.05), paint)
			end
		elseif kind == "fishtail" then
			back(V(1.9, 2, 1.6), V(0, -2, 0), paint)
			back(V(3.2, 0.4, 1.4), V(0, -2.8, 0.7), paint:Lerp(LIGHT, 0.25))
		elseif kind == "moustache" or kind == "beard" then
			top(if kind == "beard" then V(1.9, 1.2, 0.5) else V(1.3, 0.25, 0.2), V(0, if kind == "beard" then -0.95 else -0.35, -1.05), paint)
		elseif kind == "dress" then
			back(V(2.4, 0.7, 1.8), V(0, -0.7, 0), paint)
			back(V(3, 1, 2.5), V(0, -1.5, 0), paint)
		elseif kind == "shirt" then
			back(V(2.3, 1.7, 1.6), V(0, 0.4, 0), paint)
		elseif kind == "crown" then
			top(V(1.9, 0.5, 1.9), V(0, 1.2, 0), paint)
			for _, at in { V(-0.75, 1.6, -0.75), V(0.75, 1.6, -0.75), V(-0.75, 1.6, 0.75), V(0.75, 1.6, 0.75) } do
				top(V(0.4, 0.5, 0.4), at, paint)
			end
			top(V(0.4, 0.4, 0.1), V(0, 1.2, -0.97), Color3.fromRGB(230, 40, 70))
		elseif kind == "wizard" then
			top(V(3.2, 0.25, 3.2), V(0, 1.1, 0), paint)
			for i = 0, 3 do
				top(V(1.9 - i * 0.45, 0.7, 1.9 - i * 0.45), V(0, 1.5 + i * 0.6, i * 0.12), paint)
			end
		elseif kind == "pirate" then
			top(V(3.2, 0.8, 1.9), V(0, 1.3, 0), paint)
			top(V(0.6, 0.5, 0.1), V(0, 1.35, -1), LIGHT)
			top(V(0.7, 0.6, 0.1), V(0.5, 0.2, -1.15), DARK)
		elseif kind == "knight" then
			top(V(2.5, 1, 2.4), V(0, 0.95, 0.05), paint)
			top(V(2.5, 1.6, 1.3), V(0, -0.1, 0.6), paint)
			top(V(0.4, 0.9, 1.8), V(0, 1.8, 0.2), Color3.fromRGB(230, 50, 64))
		elseif kind == "helmet" then
			local glass = top(V(3.4, 3.4, 3.4), V(0, 0.1, 0), Color3.fromRGB(190, 235, 255), nil, BALL)
			glass.Transparency = 0.7
			glass:SetAttribute("Clear", 0.7)
			back(V(1.6, 1.8, 0.8), V(0, 0.1, 1.1), Color3.fromRGB(217, 224, 235))
		elseif kind == "mask" then
			top(V(2.28, 0.75, 2.02), V(0, 0.2, 0), paint)
		elseif kind == "cape" then
			back(V(2.3, 3, 0.2), V(0, -0.4, 1.1), paint, V(-9, 0, 0))
		elseif kind == "glasses" then
			for _, side in { -0.55, 0.55 } do
				top(V(0.85, 0.75, 0.1), V(side, 0.2, -1.12), paint)
			end
			top(V(2.28, 0.15, 1.2), V(0, 0.3, -0.5), paint)
		elseif kind == "scarf" then
			back(V(2.4, 0.5, 1.8), V(0, 1.15, 0), paint)
			back(V(0.5, 1.4, 0.2), V(0.6, 0.3, -0.85), paint)
		elseif kind == "backpack" then
			back(V(1.7, 1.8, 0.9), V(0, 0.1, 1.1), paint)
			back(V(1.2, 0.7, 0.3), V(0, -0.3, 1.6), GOLD)
		elseif kind == "ribbon" then
			for _, side in { -0.6, 0.6 } do
				top(V(0.7, 0.7, 0.3), V(side, 1.3, 0), paint, V(0, 0, 45))
			end
			top(V(0.4, 0.4, 0.4), V(0, 1.3, 0), paint:Lerp(LIGHT, 0.4))
		elseif kind == "shell" then
			back(V(2.6, 2.6, 1.2), V(0, 0, 0.8), paint)
			back(V(1.8, 1.8, 0.6), V(0, 0, 1.6), paint:Lerp(LIGHT, 0.2))
		elseif kind == "spikes" then
			for i = 0, 8 do
				back(V(0.4, 0.4, 0.7), V((i % 3 - 1) * 0.7, (i // 3 - 1) * 0.8, 0.95), color:Lerp(DARK, 0.5), V(0, 0, 45))
			end
		end
	end
end

local function ears(look, head, paint)
	local function add(...)
		return piece(head, ...)
	end
	for _, side in { -1, 1 } do
		if look.ears == "pointy" then
			add(V(0.8, 0.8, 0.4), V(side * 0.66, 1.1, 0.1), paint, V(0, 0, 45))
			add(V(0.42, 0.42, 0.1), V(side * 0.66, 1.14, -0.12), PINK, V(0, 0, 45))
		elseif look.ears == "round" then
			add(V(0.95, 0.95, 0.95), V(side * 0.9, 1, 0.1), paint, nil, BALL)
		elseif look.ears == "long" then
			add(V(0.5, 2, 0.4), V(side * 0.5, 1.9, 0.1), paint, V(0, 0, side * -8))
			add(V(0.25, 1.5, 0.1), V(side * 0.5, 1.9, -0.12), PINK, V(0, 0, side * -8))
		elseif look.ears == "floppy" then
			add(V(0.35, 1.5, 0.9), V(side * 1.25, 0.1, 0.1), paint:Lerp(DARK, 0.3), V(0, 0, side * 10))
		elseif look.ears == "big" then
			add(V(1.7, 1.9, 0.3), V(side * 1.7, 0.5, 0.2), paint, V(0, side * 20, 0))
			add(V(1.1, 1.3, 0.1), V(side * 1.65, 0.5, 0.02), PINK, V(0, side * 20, 0))
		elseif look.ears == "horns" then
			add(V(0.36, 1, 0.36), V(side * 0.75, 1.35, 0), Color3.fromRGB(250, 237, 199), V(0, 0, side * -22))
		elseif look.ears == "antennas" then
			add(V(0.16, 1, 0.16), V(side * 0.45, 1.4, 0), DARK, V(0, 0, side * -14))
			add(V(0.45, 0.45, 0.45), V(side * 0.58, 1.9, 0), GOLD, nil, BALL)
		end
	end
end

-- Eyes and all that is in a face, on a head that is about 2 studs wide.
local function face(look, head, paint)
	local light = paint:Lerp(LIGHT, 0.55)
	local function add(...)
		return piece(head, ...)
	end
	for _, side in { -1, 1 } do
		add(V(0.62, 0.7, 0.1), V(side * 0.55, 0.25, -1.03), LIGHT)
		add(V(0.34, 0.46, 0.1), V(side * 0.5, 0.2, -1.08), DARK)
		if look.mood == "cross" then
			add(V(0.85, 0.22, 0.2), V(side * 0.55, 0.66, -1.08), DARK, V(0, 0, side * 20))
		end
	end
	local far = ({ snout = 0.6, fangs = 1, long = 1.5 })[look.face]
	if far then
		add(V(1.3, 0.9, far), V(0, -0.5, -0.9 - far / 2), light)
		add(V(0.5, 0.32, 0.2), V(0, -0.2, -0.95 - far), DARK)
		for _, side in if look.face == "fangs" then { -0.4, 0.4 } else {} do
			add(V(0.22, 0.4, 0.2), V(side, -1.1, -0.7 - far), LIGHT)
		end
	elseif look.face == "pig" then
		add(V(1.2, 0.8, 0.6), V(0, -0.4, -1.2), PINK)
		for _, side in { -0.25, 0.25 } do
			add(V(0.2, 0.35, 0.1), V(side, -0.4, -1.5), DARK)
		end
	elseif look.face == "trunk" then
		for i = 0, 3 do
			add(V(0.75 - i * 0.08, 0.8, 0.7), V(0, -0.4 - i * 0.65, -1.2 - i * i * 0.08), paint)
		end
	elseif look.face == "beak" then
		add(V(1, 0.45, 1), V(0, -0.3, -1.4), Color3.fromRGB(255, 160, 40))
	elseif look.face == "teeth" then
		add(V(1.3, 0.45, 0.1), V(0, -0.5, -1.03), DARK)
		for i = -1, 1 do
			add(V(0.22, 0.24, 0.1), V(i * 0.4, -0.4, -1.08), LIGHT)
		end
	else
		add(V(0.8, 0.16, 0.1), V(0, -0.45, -1.03), DARK)
	end
end

local function tail(look, body, paint)
	local function add(...)
		piece(body, ...)
	end
	if look.tail == "long" then
		add(V(0.35, 0.35, 1.4), V(0, 0.3, 0.5), paint, V(-35, 0, 0))
		add(V(0.35, 1.4, 0.35), V(0, 1.2, 1.1), paint)
	elseif look.tail == "bushy" then
		add(V(0.8, 0.8, 2), V(0, 0.1, 0.8), paint:Lerp(DARK, 0.3), V(40, 0, 0))
	elseif look.tail == "ball" then
		add(V(1, 1, 1), V(0, 0.3, 0.3), LIGHT, nil, BALL)
	elseif look.tail == "spiky" then
		for i = 0, 3 do
			add(V(1.4 - i * 0.3, 1.2 - i * 0.25, 1), V(0, -i * 0.25, 0.3 + i * 0.8), paint)
			add(V(0.2, 0.6, 0.6), V(0, 0.6 - i * 0.35, 0.3 + i * 0.8), paint:Lerp(DARK, 0.35), V(45, 0, 0))
		end
	elseif look.tail == "fan" then
		add(V(1.8, 1.6, 0.25), V(0, 0.5, 0.3), paint:Lerp(LIGHT, 0.25), V(-20, 0, 0))
	end
end

-- Builds all but the trunk: `on.frame` is the place of the feet, `more` what it wears besides.
local function figure(look, on, more)
	local worn = wornIn((look.extra or "") .. " " .. (more or ""))
	local kind = stance(look)
	local trunk = TRUNKS[kind]
	local paint = Color3.fromHex(look.color)
	local coat = Color3.fromHex(look.coat or look.color)
	on.skin = coat
	local lies = kind == "four legs" or kind == "tall"
	local function at(place, size, turn)
		return { part = on.part, skin = coat, frame = on.frame * CFrame.new(place * on.size) * (turn or CFrame.identity), size = on.size * size }
	end
	local head = at(trunk[3], trunk[4])
	local body = at(trunk[2], 1, if lies then CFrame.Angles(-math.pi / 2, 0, 0) else nil)
	if kind ~= "ghost" and kind ~= "ball" and kind ~= "long" then
		piece(head, V(2.2, 2, 2), V(), paint)
	end
	face(look, head, paint)
	ears(look, head, paint)
	local size, middle = trunk[1], trunk[2]
	if lies then
		local long = middle.Y - size.Y / 2 + 0.2
		for _, x in { -1, 1 } do
			for _, z in { -1, 1 } do
				limb(on, V(0.7, long, 0.7), V(x * 0.66, long / 2, middle.Z + z * (size.Z / 2 - 0.5)), coat:Lerp(DARK, 0.15), x * z)
			end
		end
		tail(look, at(middle + V(0, 0.2, size.Z / 2), 1), if worn.horn and look.tail == "bushy" then PINK else paint)
		if kind == "tall" then
			local hair = if #(worn.mane or "") == 6 then Color3.fromHex(worn.mane) else paint:Lerp(DARK, 0.45)
			piece(on, V(1.2, 3, 1.4), V(0, 4.5, -1.8), paint, V(-20, 0, 0))
			if look.tail == "bushy" then
				for i = 0, 4 do
					local isColorful = worn.rainbow or worn.horn and not worn.mane
					piece(on, V(0.6, 1, 0.9), V(0, 6.4 - i * 0.68, -1.7 + i * 0.26), if isColorful then RAINBOW[i + 1] else hair, V(-20, 0, 0))
				end
				worn.mane = nil
			end
		end
	elseif kind == "stands" then
		local isBird = look.face == "beak"
		for _, side in { -1, 1 } do
			limb(on, if isBird then V(0.35, 1.5, 0.5) else V(0.9, 1.5, 1), V(side * 0.58, 0.75, 0), if isBird then GOLD else coat:Lerp(DARK, 0.35), side)
			limb(on, if isBird then V(0.3, 1.7, 1.5) else V(0.7, 2.1, 0.9), V(side * (if isBird then 1.25 else 1.46), 2.75, 0), coat, -side)
		end
		tail(look, at(middle + V(0, -0.6, size.Z / 2), 0.8), paint)
		if look.body == "boxy" then
			piece(on, V(1.3, 0.9, 0.1), V(0, 2.7, -0.78), Color3.fromRGB(51, 242, 191))
		end
	elseif kind == "fins" then
		piece(on, V(0.4, 1.8, 1.4), V(0, 3.6, 0.6), coat:Lerp(DARK, 0.15), V(-25, 0, 0))
		piece(on, V(0.4, 3.2, 1.2), V(0, 2.2, 3.4), coat:Lerp(DARK, 0.15))
		piece(on, V(5, 0.35, 1.3), V(0, 1.6, -0.2), coat:Lerp(DARK, 0.15))
	elseif kind == "long" then
		for i = 1, if on.hasTail then 0 else 4 do
			piece(on, V(1, 1, 1) * (2.1 - i * 0.25), V(math.sin(i * 1.4) * 0.6, 0.9 - i * 0.1, i * 1.5), coat:Lerp(LIGHT, i % 2 * 0.25), nil, BALL)
		end
	end
	wearAll(worn, paint, head, body)
end

-- The trunk of somebody, which all the rest hangs on, lies so far above the feet.
local function trunkOf(look)
	local trunk = TRUNKS[stance(look)]
	return trunk[1], trunk[2], if stance(look) == "ball" then BALL else Enum.PartType.Block
end
