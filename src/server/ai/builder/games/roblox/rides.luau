-- With all that it eats a snake gets longer, and a train, too. Everybody else gets bigger.
local function growth(S)
	local isLong = S.HERO.body == "long" or (S.HERO.ride or {}).shape == "train"
	return if not S.GROWS then "" elseif isLong then "longer" else "bigger"
end

-- Dogs run against dogs. Who is not of one kind meets in karts.
local function rideIn(S, look)
	local isOnFoot = S.KIND ~= "race" or S.DANGER.shape or S.HERO.runs or S.ENEMIES[1] and S.ENEMIES[1].name == S.HERO.name
	if look.ride or isOnFoot and look == S.HERO then
		return look.ride
	end
	return S.HERO.ride or if isOnFoot then nil else { shape = "kart", color = if look == S.HERO then S.PAINT else look.color }
end

-- What somebody sits in, stands on or rides, welded to `root`, whose middle is `high` above the ground.
local IN_THE_AIR = { plane = true, helicopter = true, rocket = true, ufo = true, airship = true, carpet = true }
local function seat(look, root, high)
	local ride = look.ride or {}
	local shape = ride.shape or "mount"
	local paint = Color3.fromHex(ride.color or look.color)
	local light = paint:Lerp(Color3.new(1, 1, 1), 0.45)
	local dark = Color3.fromRGB(34, 34, 44)
	local function add(x, y, z, at, tint, kind)
		local piece = Instance.new("Part")
		piece.Name = "Ride"
		piece.Shape = kind or Enum.PartType.Block
		piece.Size = Vector3.new(x, y, z)
		piece.Color = tint or paint
		piece.Material = Enum.Material.SmoothPlastic
		piece.CanCollide = false
		piece.Massless = true
		piece.CFrame = root.CFrame * CFrame.new(at + Vector3.new(0, 3 - high, 0))
		local weld = Instance.new("WeldConstraint")
		weld.Part0 = root
		weld.Part1 = piece
		weld.Parent = piece
		piece.Parent = root
	end
	if not look.ride then
		return
	end
	if shape == "skateboard" or shape == "ski" or shape == "carpet" then
		add(if shape == "carpet" then 6 else 2.4, 0.3, 8, Vector3.new(0, -2.8, 0))
	elseif shape == "mount" then
		local size, middle = trunkOf(ride)
		local scale = 2.9 / (middle.Y + size.Y / 2)
		local on = { part = root, frame = root.CFrame * CFrame.new(0, -high, 0.2), size = scale }
		figure(ride, on)
		piece(on, size, middle, paint).Name = "Ride"
		piece(on, Vector3.new(size.X + 0.2, 0.3, 1.8), middle + Vector3.yAxis * size.Y / 2, Color3.fromRGB(190, 50, 64))
	elseif shape == "airship" then
		add(4.5, 2.4, 4.5, Vector3.new(0, -1.6, 0), Color3.fromRGB(184, 128, 72))
		add(13, 13, 13, Vector3.new(0, 11, 0), paint, Enum.PartType.Ball)
	elseif shape == "ufo" then
		add(12, 1.6, 12, Vector3.new(0, -1.8, 0))
		add(8, 2.6, 8, Vector3.new(0, -1.8, 0), light)
	elseif shape == "helicopter" then
		add(4, 2.6, 6, Vector3.new(0, -1.6, 0))
		add(0.8, 0.8, 7, Vector3.new(0, -1.2, 6))
		add(14, 0.2, 0.8, Vector3.new(0, 4.2, 0.6), dark)
		add(0.8, 0.2, 14, Vector3.new(0, 4.2, 0.6), dark)
	elseif shape == "plane" or shape == "rocket" or shape == "submarine" then
		add(3.4, 2.6, 11, Vector3.new(0, -1.6, 1))
		add(if shape == "plane" then 16 else 7, 0.4, 2.6, Vector3.new(0, -1.4, if shape == "plane" then 0 else 5), light)
		add(0.4, 3.6, 2, Vector3.new(0, 0.6, 5.5), light)
		if shape == "rocket" then
			add(2, 2, 3, Vector3.new(0, -1.6, 8), Color3.fromRGB(255, 150, 40))
		end
	elseif shape == "boat" then
		add(5, 2, 10, Vector3.new(0, -2, 0))
		add(0.4, 9, 0.4, Vector3.new(0, 3.4, 2.6), Color3.fromRGB(130, 84, 50))
		add(0.2, 6, 5, Vector3.new(0, 4.6, 5.2), Color3.new(1, 1, 1))
	else
		local isThin = shape == "bike" or shape == "wheelchair"
		add(if isThin then 1.2 else 5, 1.8, if isThin then 5 else 9, Vector3.new(0, -1.6, 0))
		if shape == "truck" or shape == "bus" or shape == "train" then
			add(5.2, if shape == "bus" then 2.6 else 5, 7, Vector3.new(0, if shape == "bus" then -0.8 else 0.2, 6), light)
		elseif shape == "tank" then
			add(0.8, 0.8, 7, Vector3.new(0, -0.2, -5))
		end
		for _, x in if isThin then { 0 } else { -2.6, 2.6 } do
			for _, z in if shape == "truck" or shape == "bus" or shape == "train" then { -3, 4, 8 } else { -3, 3 } do
				add(0.9, 2, 2, Vector3.new(x, -2, z), dark, Enum.PartType.Cylinder)
			end
		end
	end
end
