-- @id pet_sim
-- @title Pet collecting whole game: buy eggs, hatch pets by rarity, pets follow you and dig coin piles
-- @tags pet collecting, collect pets, pet collector, hatch eggs, egg hatching, hatch, rarity, rarities, legendary pet, rare pets, coin piles, pet game
-- @use The whole game: Workspace.BVL_PetSim has egg stands to walk into and coin piles that the pets dig. The first egg is free. Eggs: a list such as [{"Name":"Moon Egg","Price":900,"Odds":[0,10,40,35,15]}], with the odds of Common, Uncommon, Rare, Epic and Legendary. The player attribute BVL_PetPower is the strength of the equipped pets. With Save pets and coins are kept in a published game. Running it again replaces it. Add decoration and areas around it.
-- @config Position:Vector3=40,0.5,-40 middle of the egg stands
-- @config Eggs:table={} each {Name, Price, Odds: 5 numbers}; three eggs unless given
-- @config Piles:number=10 coin piles, 0 to 40
-- @config MaxEquipped:number=3 pets that follow, 1 to 8
-- @config Save:boolean=true keeps pets and coins

-- A game of hatching pets that dig for coins.
local EGGS = {
	{ Name = "Basic Egg", Price = 0, Odds = { 70, 25, 5, 0, 0 } },
	{ Name = "Spotted Egg", Price = 60, Odds = { 40, 35, 18, 6, 1 } },
	{ Name = "Golden Egg", Price = 250, Odds = { 10, 30, 35, 20, 5 } },
}
local CONFIG = {
	Position = Vector3.new(40, 0.5, -40),
	Eggs = EGGS,
	Piles = 10,
	MaxEquipped = 3,
	Save = true,
}

--+ settings

local SERVER = [==[
-- Runs Workspace.BVL_PetSim: eggs, pets, coin piles and what is kept of them.
local Http = game:GetService("HttpService")
local RunService = game:GetService("RunService")
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")
local place = workspace:WaitForChild("BVL_PetSim")
local eggs = Http:JSONDecode(place:GetAttribute("Eggs"))

local RARITIES = { "COMMON", "UNCOMMON", "RARE", "EPIC", "LEGENDARY" }
local PREFIXES = { "", "Happy ", "Sky ", "Starry ", "Golden " }
local POWERS, SIZES = { 1, 2, 4, 9, 20 }, { 1.4, 1.6, 1.8, 2.1, 2.5 }
local KINDS = { "Puppy", "Kitty", "Bunny", "Slime", "Dragon", "Fox" }
local COLORS = {
	Puppy = Color3.fromRGB(190, 130, 80), Kitty = Color3.fromRGB(255, 170, 80), Bunny = Color3.fromRGB(250, 220, 230),
	Slime = Color3.fromRGB(100, 230, 120), Dragon = Color3.fromRGB(230, 80, 80), Fox = Color3.fromRGB(255, 120, 50),
}
local GOLD = Color3.fromRGB(255, 205, 50)

--+ each

--+ player-of

--+ stat

--+ every-player

--+ try

-- By player: pets as { r = rarity, kind = kind }, the models that follow, and whether they may be saved.
local all = {}

-- ---- What is kept ----

local store
if place:GetAttribute("Save") and not RunService:IsStudio() then
	local opened, result = pcall(function()
		return game:GetService("DataStoreService"):GetDataStore("BVL_PetSim")
	end)
	store = if opened then result else nil
end

-- Who was not loaded is not saved: an empty list would take the place of all pets. Hatching goes faster than
-- saving, so what is new meanwhile is written next.
local function save(player)
	local own, key = all[player], tostring(player.UserId)
	if not store or not own or not own.loaded then
		return
	end
	own.text = Http:JSONEncode({ pets = own.pets, coins = stat(player, "Coins").Value })
	if own.saving then
		return
	end
	own.saving = true
	repeat
		local text = own.text
		try(function()
			store:SetAsync(key, text)
		end)
	until own.text == text
	own.saving = false
end

local function load(player, own)
	if not store then
		return
	end
	local done, text = try(function()
		return store:GetAsync(tostring(player.UserId))
	end)
	if not done then
		warn(`Could not load the pets of {player.Name}; they will not be saved this visit.`)
		return
	end
	local read, kept = pcall(Http.JSONDecode, Http, text or "{}")
	if not read or type(kept) ~= "table" then
		warn(`Could not read the pets of {player.Name}; they will not be saved this visit.`)
		return
	end
	for _, pet in if type(kept.pets) == "table" then kept.pets else {} do
		if RARITIES[pet.r] and COLORS[pet.kind] then
			table.insert(own.pets, { r = pet.r, kind = pet.kind })
		end
	end
	stat(player, "Coins").Value = math.max(stat(player, "Coins").Value, tonumber(kept.coins) or 0)
	own.loaded = true
end

-- ---- The pets that follow ----

local function makePet(pet, root, offset)
	local ball = Instance.new("Part")
	ball.Name = `{PREFIXES[pet.r]}{pet.kind}`
	ball.Shape = Enum.PartType.Ball
	ball.Size = Vector3.one * SIZES[pet.r]
	ball.Color = if pet.r == 5 then GOLD else COLORS[pet.kind]
	ball.Material = if pet.r >= 4 then Enum.Material.Neon else Enum.Material.SmoothPlastic
	ball.CanCollide, ball.CanQuery, ball.Massless = false, false, true
	ball.CFrame = root.CFrame * CFrame.new(offset)
	for side = -1, 1, 2 do
		for name, look in {
			Eye = { Vector3.new(0.2 * side, 0.12, -0.43), 0.18, Color3.fromRGB(35, 30, 45) },
			Ear = { Vector3.new(0.3 * side, 0.45, 0), 0.3, ball.Color },
		} do
			local piece = Instance.new("Part")
			piece.Name = name
			piece.Shape = Enum.PartType.Ball
			piece.Size = Vector3.one * look[2] * SIZES[pet.r]
			piece.Color = look[3]
			piece.CanCollide, piece.CanQuery, piece.CanTouch, piece.Massless = false, false, false, true
			piece.CFrame = ball.CFrame * CFrame.new(look[1] * SIZES[pet.r])
			local weld = Instance.new("WeldConstraint")
			weld.Part0, weld.Part1 = ball, piece
			weld.Parent = piece
			piece.Parent = ball
		end
	end
	local point, middle = Instance.new("Attachment"), Instance.new("Attachment")
	point.Position, point.Parent, middle.Parent = offset, root, ball
	for class, force in { AlignPosition = "MaxForce", AlignOrientation = "MaxTorque" } do
		local mover = Instance.new(class)
		mover.Attachment0, mover.Attachment1, mover.Responsiveness = middle, point, 12
		mover[force] = math.huge
		mover.Parent = ball
	end
	ball.Parent = workspace
	return { ball = ball, point = point, offset = offset }
end

local function rebuild(player)
	local own = all[player]
	for _, follower in own.followers do
		follower.ball:Destroy()
		follower.point:Destroy()
	end
	own.followers = {}
	table.sort(own.pets, function(a, b)
		return a.r > b.r
	end)
	local count, power = math.min(#own.pets, place:GetAttribute("MaxEquipped")), 0
	local root = player.Character and player.Character:FindFirstChild("HumanoidRootPart")
	for i = 1, count do
		power += POWERS[own.pets[i].r]
		if root then
			-- A fan behind the player, three apart.
			local aside = i - (count + 1) / 2
			table.insert(own.followers, makePet(own.pets[i], root, Vector3.new(3 * aside, 0, 5 - math.abs(aside) * 0.6)))
		end
	end
	player:SetAttribute("BVL_PetPower", power)
end

-- ---- Eggs ----

local function roll(odds)
	local total = 0
	for rarity = 1, 5 do
		total += odds[rarity] or 0
	end
	local left = math.random() * total
	for rarity = 1, 5 do
		local chance = odds[rarity] or 0
		if chance > 0 and left < chance then
			return rarity
		end
		left -= chance
	end
	return 1
end

local function announce(player, text, color)
	local screen, label = Instance.new("ScreenGui"), Instance.new("TextLabel")
	screen.Name = "BVL_Hatched"
	label.Text, label.TextColor3 = text, color
	label.AnchorPoint, label.Position = Vector2.new(0.5, 0.5), UDim2.fromScale(0.5, 0.35)
	label.Size, label.TextScaled = UDim2.fromScale(0.7, 0.14), true
	label.Font, label.BackgroundTransparency, label.TextStrokeTransparency = Enum.Font.FredokaOne, 1, 0
	label.Parent = screen
	screen.Parent = player.PlayerGui
	task.delay(2, screen.Destroy, screen)
end

each("BVLPetSimEgg", function(stand)
	stand.Touched:Connect(function(hit)
		local player = playerOf(hit)
		local own, egg = all[player], eggs[stand:GetAttribute("Egg")]
		if not own or not egg or own.resting or stat(player, "Coins").Value < egg.Price then
			return
		end
		own.resting = true
		stat(player, "Coins").Value -= egg.Price
		local pet = { r = roll(egg.Odds), kind = KINDS[math.random(#KINDS)] }
		table.insert(own.pets, pet)
		announce(player, `{RARITIES[pet.r]} {pet.kind}!`, if pet.r == 5 then GOLD else COLORS[pet.kind])
		rebuild(player)
		task.spawn(save, player)
		task.wait(1.5)
		own.resting = false
	end)
end)

-- ---- Coin piles ----

local piles = {}
local function show(pile, visible)
	for _, part in pile:GetDescendants() do
		if part:IsA("BasePart") then
			part.Transparency = if visible then 0 else 1
		elseif part:IsA("BillboardGui") then
			part.Enabled = visible
		end
	end
	pile.Transparency = if visible then 0 else 1
end

each("BVLPetSimPile", function(pile)
	piles[pile] = pile:GetAttribute("MaxHp")
end)

local function dig(player)
	local power = player:GetAttribute("BVL_PetPower") or 0
	local root = player.Character and player.Character:FindFirstChild("HumanoidRootPart")
	if power == 0 or not root then
		return
	end
	for pile, left in piles do
		if left > 0 and (pile.Position - root.Position).Magnitude <= 8 then
			piles[pile] = left - 1 - power
			if piles[pile] <= 0 then
				stat(player, "Coins").Value += pile:GetAttribute("Pay")
				show(pile, false)
				task.delay(8, function()
					show(pile, true)
					piles[pile] = pile:GetAttribute("MaxHp")
				end)
			end
		end
	end
end

-- ---- Players ----

everyPlayer(function(player)
	local own = { pets = {}, followers = {}, loaded = false, resting = false }
	all[player] = own
	stat(player, "Coins")
	player.CharacterAdded:Connect(function(character)
		if character:WaitForChild("HumanoidRootPart", 10) and all[player] then
			rebuild(player)
		end
	end)
	load(player, own)
	if all[player] then
		rebuild(player)
	end
end)

local saving = 0
local function leave(player)
	local own = all[player]
	if not own then
		return
	end
	saving += 1
	for _, follower in own.followers do
		follower.ball:Destroy()
	end
	save(player)
	all[player] = nil
	while own.saving do
		task.wait(0.1)
	end
	saving -= 1
end
Players.PlayerRemoving:Connect(leave)
game:BindToClose(function()
	for _, player in Players:GetPlayers() do
		task.spawn(leave, player)
	end
	local from = os.clock()
	while saving > 0 and os.clock() - from < 25 do
		task.wait(0.1)
	end
end)

local time = 0
while true do
	for _ = 1, 5 do
		time += task.wait(0.1)
		for _, own in all do
			for i, follower in own.followers do
				follower.point.Position = follower.offset + Vector3.new(0, math.sin(time * 5 + i) * 0.5, 0)
			end
		end
	end
	for _, player in Players:GetPlayers() do
		dig(player)
	end
end
]==]

--+ part

--+ join

--+ shared

--+ label

local V = Vector3.new
local GOLD = Color3.fromRGB(255, 205, 50)

--+ field

--+ took

local function eggsOf(list)
	local eggs = {}
	for _, egg in list do
		if type(field(egg, "Name")) == "string" then
			local given, odds = field(egg, "Odds"), {}
			for rarity = 1, 5 do
				odds[rarity] = math.max(type(given) == "table" and tonumber(given[rarity]) or 0, 0)
			end
			table.insert(eggs, {
				Name = field(egg, "Name"), Price = math.max(tonumber(field(egg, "Price")) or 0, 0), Odds = odds,
			})
		end
	end
	return if #eggs > 0 then eggs else eggsOf(EGGS)
end

local function build()
	local at, eggs = CONFIG.Position, eggsOf(CONFIG.Eggs)
	local old = workspace:FindFirstChild("BVL_PetSim")
	if old then
		old.Parent = nil
	end
	local place = new("Model", "BVL_PetSim", workspace)
	local shells = {
		Color3.fromRGB(250, 245, 235), Color3.fromRGB(130, 205, 255), GOLD, Color3.fromRGB(255, 140, 190),
		Color3.fromRGB(160, 120, 255),
	}
	for i, egg in eggs do
		local spot = at + V((i - (#eggs + 1) / 2) * 10, 0, 0)
		local stand = part("EggStand", place, V(7, 1, 7), spot, Color3.fromRGB(120, 85, 200))
		local shell = shells[(i - 1) % #shells + 1]
		-- An egg: a large ball, and smaller ones to its top.
		for j, size in { 4, 3.7, 3.1, 2.3 } do
			part("Egg", stand, V(size, size, size), spot + V(0, 2 + j * 0.55, 0), shell, {
				Shape = Enum.PartType.Ball, CanCollide = false,
			})
		end
		label(stand, if egg.Price == 0 then `{egg.Name}  FREE` else `{egg.Name}  {egg.Price}`, 7.5)
		stand:SetAttribute("Egg", i)
		join(stand)
		stand:AddTag("BVLPetSimEgg")
	end

	local random, count = Random.new(7), math.clamp(math.floor(CONFIG.Piles), 0, 40)
	for i = 1, count do
		local turn, far = i / count * 2 * math.pi, random:NextNumber(14, 34)
		local big = i % 4 == 0
		local spot = at + V(math.cos(turn) * far, 0, math.sin(turn) * far)
		local size = if big then 1.6 else 1
		local pile = part("CoinPile", place, V(0.8, 4, 4) * size, CFrame.new(spot) * CFrame.Angles(0, 0, math.pi / 2), GOLD, {
			Shape = Enum.PartType.Cylinder, CanCollide = false,
		})
		for j = 1, 6 do
			local at = CFrame.new(spot + V(random:NextNumber(-1, 1), 0.3 + j * 0.28, random:NextNumber(-1, 1)) * size)
			local lean = CFrame.Angles(random:NextNumber(-0.3, 0.3), 0, math.pi / 2 + random:NextNumber(-0.3, 0.3))
			local color = GOLD:Lerp(Color3.fromRGB(255, 150, 30), j % 2 * 0.4)
			part("Coin", pile, V(0.35, 2, 2) * size, at * lean, color, {
				Shape = Enum.PartType.Cylinder, CanCollide = false,
			})
		end
		label(pile, if big then "Big pile 25" else "Coins 5", 4 * size)
		pile:SetAttribute("MaxHp", if big then 40 else 10)
		pile:SetAttribute("Pay", if big then 25 else 5)
		join(pile)
		pile:AddTag("BVLPetSimPile")
	end
	place:SetAttribute("Eggs", game:GetService("HttpService"):JSONEncode(eggs))
	place:SetAttribute("MaxEquipped", math.clamp(math.floor(CONFIG.MaxEquipped), 1, 8))
	place:SetAttribute("Save", CONFIG.Save)
	shared("Script", "BVL_PetSim", game:GetService("ServerScriptService"), SERVER)
	local took = if OVERRIDES.Eggs then took(CONFIG.Eggs, eggs, { "Price" }) else `{#eggs} eggs`
	return `{count} coin piles at {at}, {took}`
end

--+ install
return install("pet_sim", build)
