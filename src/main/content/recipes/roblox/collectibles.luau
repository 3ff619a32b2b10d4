-- @id collectibles
-- @title Collectibles: stars, gems or hearts to find, with a found counter, saved progress and a reward for all
-- @tags collectibles, collectible, collect stars, stars, star, hidden stars, gems to find, hearts, heart pickup, find them all, scavenger hunt, treasure hunt, secret items
-- @use Each player can take each one once. The stat Stat counts them, a counter shows how many are found, and all of them pay Reward. Hearts also heal 25. What was found stays found while the server runs, also for players who leave and come back. Hide them: give Spots, such as [[10,3,5],[-20,8,40]], one position each. Install again for more, or for another Kind with another Stat.
-- @config Kind:string=star star, gem or heart
-- @config Spots:table={} each [x, y, z]; without them a circle
-- @config Count:number=8 1 to 50 on the circle
-- @config Position:Vector3=0,3,0 centre of the circle
-- @config Radius:number=40 of the circle
-- @config Stat:string=Stars stat that counts them
-- @config Reward:number=50 for finding all
-- @config RewardStat:string=Coins stat that gets the reward
-- @config Name:string=Collectibles folder name

-- Stars, gems or hearts to find, each once.
local CONFIG = {
	Kind = "star",
	Spots = {},
	Count = 8,
	Position = Vector3.new(0, 3, 0),
	Radius = 40,
	Stat = "Stars",
	Reward = 50,
	RewardStat = "Coins",
	Name = "Collectibles",
}

--+ settings

local SERVER = [==[
-- Runs every part with the tag BVLCollectible. The player attribute BVLFound_<Kind> lists what was found.
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")

--+ each

--+ player-of

--+ stat

--+ every-player

local function idsOf(player, kind)
	local found = {}
	for id in string.gmatch(player:GetAttribute(`BVLFound_{kind}`) or "", "[^,]+") do
		found[id] = true
	end
	return found
end

-- How many of a kind there are, and how many of these the player has.
local function count(player, kind)
	local found, have, all = idsOf(player, kind), 0, 0
	for _, item in Collection:GetTagged("BVLCollectible") do
		if item:IsDescendantOf(workspace) and item:GetAttribute("Kind") == kind then
			all += 1
			have += if found[item:GetAttribute("Id")] then 1 else 0
		end
	end
	return have, all
end

-- What the player's counter says: "Stars 3/10". The computers of players may not know all of them.
local function tell(player)
	local texts, told = {}, {}
	for _, item in Collection:GetTagged("BVLCollectible") do
		local kind = item:GetAttribute("Kind")
		if item:IsDescendantOf(workspace) and kind and not told[kind] then
			told[kind] = true
			table.insert(texts, string.format("%s %d/%d", item:GetAttribute("Stat") or "Stars", count(player, kind)))
		end
	end
	table.sort(texts)
	player:SetAttribute("BVLCounter", table.concat(texts, "   "))
end

local last = 0
each("BVLCollectible", function(item)
	-- Numbered here, so that copies made in Studio count as well.
	last += 1
	item:SetAttribute("Id", `{last}`)
	item.Touched:Connect(function(hit)
		local player, humanoid = playerOf(hit)
		local kind, id = item:GetAttribute("Kind"), item:GetAttribute("Id")
		if not player or idsOf(player, kind)[id] then
			return
		end
		local before = player:GetAttribute(`BVLFound_{kind}`)
		player:SetAttribute(`BVLFound_{kind}`, if before then `{before},{id}` else id)
		stat(player, item:GetAttribute("Stat") or "Stars").Value += 1
		if kind == "heart" then
			humanoid.Health = math.min(humanoid.Health + 25, humanoid.MaxHealth)
		end
		local have, all = count(player, kind)
		if have == all then
			stat(player, item:GetAttribute("RewardStat") or "Coins").Value += item:GetAttribute("Reward") or 0
		end
		tell(player)
	end)
	for _, player in Players:GetPlayers() do
		stat(player, item:GetAttribute("Stat") or "Stars")
		tell(player)
	end
end)

-- What players had when they left, by user id.
local kept = {}

Players.PlayerRemoving:Connect(function(player)
	kept[player.UserId] = player:GetAttributes()
end)

everyPlayer(function(player)
	for name, value in kept[player.UserId] or {} do
		if string.find(name, "^BVLFound_") then
			player:SetAttribute(name, value)
		end
	end
	for _, item in Collection:GetTagged("BVLCollectible") do
		if item:IsDescendantOf(workspace) then
			local value = stat(player, item:GetAttribute("Stat") or "Stars")
			value.Value = math.max(value.Value, (count(player, item:GetAttribute("Kind"))))
		end
	end
	tell(player)
end)
]==]

local SCREEN = [==[
-- Shows the counter, and hides what this player has found.
local Collection = game:GetService("CollectionService")
local player = game:GetService("Players").LocalPlayer
local counter = script.Parent.Counter

local function hide(item)
	item.Transparency = 1
	for _, inside in item:GetDescendants() do
		if inside:IsA("BasePart") then
			inside.Transparency = 1
		elseif inside:IsA("Light") then
			inside.Enabled = false
		elseif inside:IsA("Sound") then
			inside:Play()
		end
	end
end

local function show()
	counter.Text = player:GetAttribute("BVLCounter") or ""
	counter.Visible = counter.Text ~= ""
	counter.Size = UDim2.fromOffset(60 + 14 * #counter.Text, 42)
	for _, item in Collection:GetTagged("BVLCollectible") do
		local found = player:GetAttribute(`BVLFound_{item:GetAttribute("Kind")}`)
		if found and item.Transparency < 1 and string.find(`,{found},`, `,{item:GetAttribute("Id")},`, 1, true) then
			hide(item)
		end
	end
end

player.AttributeChanged:Connect(show)
-- Some arrive later, as the player comes near.
while true do
	show()
	task.wait(1)
end
]==]

--+ spin-script

--+ part

--+ join

--+ shared

--+ screen

--+ spot

local function spots()
	local found = {}
	for _, spot in CONFIG.Spots do
		table.insert(found, spotOf(spot))
	end
	if #found == 0 then
		local count = math.clamp(math.floor(CONFIG.Count), 1, 50)
		for i = 1, count do
			local turn = i / count * 2 * math.pi
			table.insert(found, CONFIG.Position + Vector3.new(math.cos(turn), 0, math.sin(turn)) * CONFIG.Radius)
		end
	end
	return found
end

-- The part that is touched, and what rides on it to give it its shape.
local LOOKS = {
	star = function(folder, at)
		local color = Color3.fromRGB(255, 215, 50)
		local star = part("Star", folder, Vector3.new(1.7, 1.7, 0.7), at, color)
		return star, color, function(add)
			for i = 0, 4 do
				local point = CFrame.Angles(0, 0, i * math.rad(72)) * CFrame.new(0, 1.25, 0)
				for _, side in { 0, math.pi } do
					local half = CFrame.Angles(0, math.pi / 2 + side, 0) * CFrame.new(0, 0, -0.325)
					add("WedgePart", Vector3.new(0.7, 1.4, 0.65), point * half)
				end
			end
		end
	end,
	gem = function(folder, at)
		local color = Color3.fromRGB(70, 220, 255)
		local turned = CFrame.new(at) * CFrame.Angles(0, 0, math.rad(35.3)) * CFrame.Angles(math.rad(45), 0, 0)
		local gem = part("Gem", folder, Vector3.new(1.8, 1.8, 1.8), turned, color, { Material = Enum.Material.Glass })
		return gem, color, function() end
	end,
	heart = function(folder, at)
		local color = Color3.fromRGB(255, 70, 110)
		local heart = part("Heart", folder, Vector3.new(1.7, 1.7, 0.9), CFrame.new(at) * CFrame.Angles(0, 0, math.rad(45)), color)
		return heart, color, function(add)
			for _, offset in { CFrame.new(0.85, 0, 0), CFrame.new(0, 0.85, 0) } do
				add("Part", Vector3.new(0.9, 1.7, 1.7), offset * CFrame.Angles(0, math.pi / 2, 0), Enum.PartType.Cylinder)
			end
		end
	end,
}

local function build()
	local kind = string.lower(CONFIG.Kind)
	kind = if LOOKS[kind] then kind else "star"
	local folder = new("Folder", CONFIG.Name, workspace)
	local places = spots()
	for _, at in places do
		local item, color, decorate = LOOKS[kind](folder, at)
		decorate(function(class, size, offset, shape)
			local piece = new(class, "Piece", nil, {
				Size = size, CFrame = item.CFrame * offset, Color = color, Material = Enum.Material.SmoothPlastic,
				CanCollide = false, CanTouch = false,
			})
			if shape then
				piece.Shape = shape
			end
			piece.Parent = item
		end)
		item.CanCollide = false
		new("PointLight", "Glow", item, { Color = color, Range = 8 })
		new("Sound", "Ping", item, { SoundId = "rbxasset://sounds/electronicpingshort.wav", Volume = 0.5 })
		item:SetAttribute("Kind", kind)
		item:SetAttribute("Stat", CONFIG.Stat)
		item:SetAttribute("Reward", CONFIG.Reward)
		item:SetAttribute("RewardStat", CONFIG.RewardStat)
		join(item)
		item:AddTag("BVLCollectible")
		item:AddTag("BVLSpin")
	end
	local screen = newScreen("BVL_Collectibles")
	sign("TextLabel", "Counter", screen, "", Color3.fromRGB(60, 50, 95), {
		AnchorPoint = Vector2.new(0.5, 0), Position = UDim2.new(0.5, 0, 0, 108), Size = UDim2.fromOffset(300, 42),
		Visible = false,
	})
	new("LocalScript", "Count", screen, { Source = SCREEN })
	shared("Script", "BVL_Collectibles", game:GetService("ServerScriptService"), SERVER)
	shared("LocalScript", "BVL_Spin", game:GetService("StarterPlayer").StarterPlayerScripts, SPIN)
	return `{#places} {kind}s in Workspace.{folder.Name}`
end

--+ install
return install("collectibles", build)
