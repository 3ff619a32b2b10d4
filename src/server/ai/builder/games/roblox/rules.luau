-- The rules of the game in Workspace.VellumoGame. Its parts carry tags that say what they do.
local Players = game:GetService("Players")
local Tags = game:GetService("CollectionService")
local Tweens = game:GetService("TweenService")
local model = workspace:WaitForChild("VellumoGame")
local S = game:GetService("HttpService"):JSONDecode(model:GetAttribute("Settings"))
S.HERO.ride = rideIn(S, S.HERO)
local POINTS = if S.KIND == "ball" then "Goals" elseif #S.ITEMS == 1 then S.ITEMS[1].plural else "things"

local function playerOf(part)
	return Players:GetPlayerFromCharacter(part.Parent)
end

-- Calls `run`, but not again for the same thing within so many seconds.
local resting = setmetatable({}, { __mode = "k" })
local function seldom(thing, seconds, run, ...)
	if not resting[thing] then
		resting[thing] = true
		task.delay(seconds, function()
			resting[thing] = nil
		end)
		run(...)
	end
end

local function say(player, text, seconds)
	local gui = player:FindFirstChildOfClass("PlayerGui")
	if not gui then
		return
	end
	local screen = gui:FindFirstChild("VellumoNews") or Instance.new("ScreenGui")
	screen.Name = "VellumoNews"
	screen.ResetOnSpawn = false
	local label = screen:FindFirstChildOfClass("TextLabel") or Instance.new("TextLabel")
	label.AnchorPoint = Vector2.new(0.5, 0)
	label.Position = UDim2.fromScale(0.5, 0.12)
	label.Size = UDim2.fromScale(0.6, 0.08)
	label.BackgroundTransparency = 1
	label.TextColor3 = Color3.new(1, 1, 1)
	label.TextStrokeTransparency = 0.3
	label.TextScaled = true
	label.Font = Enum.Font.FredokaOne
	label.Text = text
	label.Parent = screen
	screen.Parent = gui
	task.delay(seconds or 3, function()
		if label.Text == text then
			label.Text = ""
		end
	end)
end

local function add(player, name, amount)
	local stats = player:FindFirstChild("leaderstats")
	local value = stats and stats:FindFirstChild(name)
	if value then
		value.Value += amount
	end
	return value and value.Value or 0
end

-- Who waits for something is pale, and tells in a bubble what it is. Afterwards there is a heart in it.
local function greet(part, waits)
	local label = part.Bubble.TextLabel
	label.Text = if waits then part:GetAttribute("Wants") else "♥"
	label.TextColor3 = Color3.fromHex(if waits then part:GetAttribute("WantsColor") else "ff5a80"):Lerp(Color3.new(), 0.25)
	part.Color = part:GetAttribute("Color"):Lerp(Color3.fromHex("9e9994"), if waits then 0.6 else 0)
	for _, piece in part:GetChildren() do
		if piece.Name == "Skin" then
			piece.Color = part.Color
		end
	end
	part:SetAttribute("Had", if waits then 0 else part:GetAttribute("Times"))
	if part:GetAttribute("Way") == "burns" then
		local fire = part:FindFirstChildOfClass("Fire") or Instance.new("Fire")
		fire.Size = 14
		fire.Enabled = waits
		fire.Parent = part
	end
	for _, piece in { part, table.unpack(part:GetChildren()) } do
		if piece:IsA("BasePart") and part:GetAttribute("Way") == "grows" then
			piece.Transparency = if waits then 0.75 else 0
		elseif piece:IsA("BasePart") and part:GetAttribute("Way") == "falls" then
			piece.Transparency = if waits then 0 else 0.85
		end
	end
end

-- What was collected or beaten is only hidden, so that the game can begin anew.
local function show(part, visible)
	part:SetAttribute("Gone", not visible)
	local arrow = part:FindFirstChild("Arrow")
	if arrow then
		arrow:Destroy()
	end
	if part:GetAttribute("Wants") then
		greet(part, visible)
		return
	end
	part.Transparency = if visible then 0 else 1
	for _, piece in part:GetChildren() do
		if piece:IsA("BasePart") then
			piece.Transparency = if visible then piece:GetAttribute("Clear") or 0 else 1
		end
	end
end

local function left(tag)
	local count = 0
	for _, part in Tags:GetTagged(tag) do
		count += if part:GetAttribute("Gone") then 0 else 1
	end
	return count
end

-- ---- Whoever eats grows ----

local tails = setmetatable({}, { __mode = "k" })
local function sizeOf(player)
	return 0.7 + 1.7 * (player:GetAttribute("Eaten") or 0) / math.max(#Tags:GetTagged("GameItem"), 1)
end

-- Whoever is smaller than the player runs away, and can be eaten, too. In the end all can be.
local function isPrey(player, enemy)
	return enemy:GetAttribute("Runs") or growth(S) == "bigger" and not enemy:GetAttribute("Arena") and (left("GameItem") == 0 or enemy:GetAttribute("Size") < sizeOf(player))
end

-- Shows what the player has eaten: its size, or as many links behind it.
local function showGrowth(player)
	if growth(S) == "bigger" then
		player.Character:ScaleTo(sizeOf(player))
	elseif growth(S) == "longer" then
		local links = tails[player] or {}
		tails[player] = links
		for i = #links + 1, 3 + (player:GetAttribute("Eaten") or 0) do
			local link = Instance.new("Part")
			link.Name = "Link"
			link.Shape = Enum.PartType.Ball
			link.Size = Vector3.one * 2.4
			link.Color = Color3.fromHex(S.HERO.color):Lerp(Color3.new(1, 1, 1), 0.25 * (i % 2))
			link.Anchored = true
			link.CanCollide = false
			link.Position = player.Character:GetPivot() * Vector3.new(0, -1.7, 1.9 * i)
			link.Parent = model
			links[i] = link
		end
	end
end

local function grow(player)
	player:SetAttribute("Eaten", (player:GetAttribute("Eaten") or 0) + 1)
	showGrowth(player)
end

local function cutTail(player)
	player:SetAttribute("Eaten", nil)
	for _, link in tails[player] or {} do
		link:Destroy()
	end
	tails[player] = nil
end
Players.PlayerRemoving:Connect(cutTail)

-- Each link is drawn along by the one before it.
task.spawn(function()
	while growth(S) == "longer" do
		task.wait(0.05)
		for player, links in tails do
			local root = player.Character and player.Character:FindFirstChild("HumanoidRootPart")
			local ahead = root and root.Position - Vector3.yAxis * 1.7
			for _, link in if root then links else {} do
				local way = link.Position - ahead
				if way.Magnitude > 1.9 then
					link.Position = ahead + way.Unit * 1.9
				end
				ahead = link.Position
			end
		end
	end
end)

local win
-- The boss takes some hits, with what one fights with or of the stars that lie there then. After each it stands still for a moment.
local function strike(player, boss)
	local hits = boss:GetAttribute("Hits") - 1
	boss:SetAttribute("Hits", hits)
	resting[boss] = nil
	seldom(boss, 2, say, player, boss.Name .. ": " .. hits .. " more")
	if hits == 0 then
		show(boss, false)
		win(player)
	end
end
local function layStar(boss)
	local star = Instance.new("Part")
	star.Name = "Star"
	star.Shape = Enum.PartType.Ball
	star.Size = Vector3.one * 3
	star.Material = Enum.Material.Neon
	star.Color = Color3.fromHex("ffe14d")
	star.Anchored = true
	star.CanCollide = false
	local angle = boss:GetAttribute("Hits") * 2.2
	star.Position = boss:GetAttribute("Arena") + Vector3.new(math.sin(angle) * 7, 2.5, math.cos(angle) * 7)
	star.Parent = model
	star.Touched:Connect(function(other)
		local player = playerOf(other)
		if player and star.Parent then
			star:Destroy()
			if boss:GetAttribute("Hits") > 0 then
				strike(player, boss)
			end
			if boss:GetAttribute("Hits") > 0 then
				layStar(boss)
			end
		end
	end)
end

-- Whether somebody still has to be beaten. Who was not there yet comes now.
local function bossStands(player)
	local stands = false
	for _, boss in Tags:GetTagged("GameEnemy") do
		if boss:GetAttribute("Arena") and not boss:GetAttribute("Hits") then
			boss:SetAttribute("Hits", 4)
			show(boss, true)
			layStar(boss)
			seldom(boss, 3, say, player, "Here comes the " .. boss.Name .. "! Catch the stars, they hit it.")
		end
		stands = stands or (boss:GetAttribute("Hits") or 0) > 0
	end
	-- It would hide who fights there.
	for _, goal in Tags:GetTagged("GameGoal") do
		goal.Transparency = if stands then 0.9 else 0
	end
	return stands
end

-- Who begins anew plays the next level: at another time of day, with one foe more, and all of them faster.
local start = game:GetService("Lighting").ClockTime
local HOURS = { start, if start == 14 then 17.2 else 8, if start == 0 then 14 else 0 }
local level, added = 1, {}
local function nextLevel()
	level += 1
	game:GetService("Lighting").ClockTime = HOURS[(level - 1) % 3 + 1]
	local foes, places = {}, {}
	for _, foe in Tags:GetTagged("GameEnemy") do
		if foe:GetAttribute("Home") and not foe:GetAttribute("Arena") and not foe:GetAttribute("End") then
			table.insert(foes, foe)
		end
	end
	-- On open ground it comes from another side. Elsewhere one can stand where something lies to be found.
	local isOpen = S.KIND == "collect" or S.KIND == "shoot"
	for _, thing in if isOpen then foes else Tags:GetTagged("GameItem") do
		local at = if isOpen then CFrame.Angles(0, math.random() * 6, 0) * thing:GetAttribute("Home") else thing.Position
		if foes[1] and math.abs(at.Y - foes[1].Position.Y) < 3 then
			table.insert(places, at)
		end
	end
	if #places > 0 and #added < 6 then
		local foe = foes[math.random(#foes)]:Clone()
		local place = places[math.random(#places)]
		foe.Parent = model
		foe.CFrame = CFrame.new(place.X, foe.Position.Y, place.Z)
		foe:SetAttribute("Home", foe.Position)
		show(foe, true)
		table.insert(added, foe)
	end
end

-- Stars for who was hurt seldom.
local function starsOf(player)
	local hurt = player:GetAttribute("Hurt") or 0
	return if hurt == 0 then "★★★" elseif hurt < 3 then "★★☆" else "★☆☆"
end
local function hurt(player)
	player:SetAttribute("Hurt", (player:GetAttribute("Hurt") or 0) + 1)
end

function win(player)
	if player:GetAttribute("Won") or bossStands(player) then
		return
	end
	player:SetAttribute("Won", true)
	add(player, "Wins", 1)
	say(player, starsOf(player) .. " You did it, " .. player.DisplayName .. "!", 5)
	local things = {}
	for _, thing in Tags:GetTagged("GameItem") do
		if thing.Size.Magnitude < 6 then
			table.insert(things, thing)
		end
	end
	feast(player, things, 6)
	task.delay(6, function()
		player:SetAttribute("Won", nil)
		player:SetAttribute("Hurt", nil)
		-- Those who have won together go on together.
		seldom(model, 3, nextLevel)
		player:SetAttribute("Gate", nil)
		player:SetAttribute("Lap", nil)
		player.RespawnLocation = nil
		for _, each in Players:GetPlayers() do
			cutTail(each)
		end
		for _, tag in { "GameItem", "GameEnemy" } do
			for _, part in Tags:GetTagged(tag) do
				show(part, not part:GetAttribute("Arena"))
				part:SetAttribute("Hits", nil)
			end
		end
		player:LoadCharacter()
		say(player, "Level " .. level)
	end)
end

-- What is beaten ends in a puff.
local function puff(at, paint, size)
	local cloud = Instance.new("Part")
	cloud.Shape = Enum.PartType.Ball
	cloud.Anchored = true
	cloud.CanCollide = false
	cloud.Material = Enum.Material.Neon
	cloud.Color = paint
	cloud.Size = Vector3.one * size
	cloud.Position = at
	cloud.Parent = workspace
	Tweens:Create(cloud, TweenInfo.new(0.4), { Size = Vector3.one * size * 3, Transparency = 1 }):Play()
	task.delay(0.5, cloud.Destroy, cloud)
end

-- Set below: what happens to whoever waits for something, and when all is done.
local serve, finish

-- Whoever is beaten in a fight leaves one of the things.
local function leave(at)
	local like = Tags:GetTagged("GameItem")[1]
	if S.KIND ~= "shoot" or not like then
		return
	end
	local thing = like:Clone()
	Tags:RemoveTag(thing, "GameItem")
	show(thing, true)
	thing.CFrame = CFrame.new(at)
	thing.Parent = model
	thing.Touched:Connect(function(other)
		local player = playerOf(other)
		if player and thing.Parent then
			thing:Destroy()
			add(player, POINTS, 1)
		end
	end)
end

local function beat(player, target)
	puff(target.Position, target.Color, 2)
	if Tags:HasTag(target, "GameItem") then
		serve(player, target)
		return
	end
	if target:GetAttribute("Hits") then
		strike(player, target)
		return
	end
	show(target, false)
	leave(target.Position)
	if S.KIND ~= "shoot" then
		finish(player)
	elseif left("GameEnemy") > 0 then
		say(player, left("GameEnemy") .. " left")
	else
		win(player)
	end
end

-- Enemies, and what fire burns down or water puts out, the nearest first.
local function targets(root, reach)
	local found = {}
	for _, tag in { "GameEnemy", "GameItem" } do
		for _, part in Tags:GetTagged(tag) do
			local way = part:GetAttribute("Way")
			local isMeant = tag == "GameEnemy" or way == "falls" or way == "burns" or way == "grows" and S.WEAPON.shape == "drop"
			if isMeant and not part:GetAttribute("Gone") and (part.Position - root.Position).Magnitude < reach then
				table.insert(found, part)
			end
		end
	end
	table.sort(found, function(a, b)
		return (a.Position - root.Position).Magnitude < (b.Position - root.Position).Magnitude
	end)
	return found
end

-- Something that shows for a moment where one hits: it flies to the target, or sweeps before the hero.
local function trace(weapon, size, from, to, seconds)
	local shot = Instance.new("Part")
	shot.Anchored = true
	shot.CanCollide = false
	shot.Material = Enum.Material.Neon
	shot.Color = Color3.fromHex(weapon.color)
	shot.Shape = if size.X == size.Z then Enum.PartType.Ball else Enum.PartType.Block
	shot.Size = size * weapon.size
	shot.CFrame = from
	if weapon.shape == "flame" then
		local fire = Instance.new("Fire")
		fire.Size = 8 * weapon.size
		fire.Color = shot.Color
		fire.Parent = shot
	end
	shot.Parent = workspace
	Tweens:Create(shot, TweenInfo.new(seconds), { CFrame = to }):Play()
	task.delay(seconds, shot.Destroy, shot)
	return shot
end

local SHOTS = { beam = Vector3.new(0.5, 0.5, 7), arrow = Vector3.new(0.4, 0.4, 4), web = Vector3.new(3.4, 3.4, 0.3) }
-- What foes have shot. With a sword one beats it out of the air.
local flying = {}
local function fight(player)
	local weapon = S.WEAPON
	local root = player.Character and player.Character:FindFirstChild("HumanoidRootPart")
	if not root then
		return
	end
	local reach = if weapon.reach > 0 then weapon.reach * 4 * (0.8 + 0.2 * weapon.size) elseif S.KIND == "shoot" then 70 else 40
	local found = targets(root, reach)
	local goal = if found[1] then found[1].Position else root.Position + root.CFrame.LookVector * reach
	local way = CFrame.lookAt(root.Position, Vector3.new(goal.X, root.Position.Y, goal.Z) + root.CFrame.LookVector * 0.01)
	if weapon.reach > 0 then
		local sweep = CFrame.new(0, 0, -reach / 2)
		trace(weapon, Vector3.new(1.2, 0.3, reach), way * CFrame.Angles(0, 0.9, 0) * sweep, way * CFrame.Angles(0, -0.9, 0) * sweep, 0.18)
		for _, target in found do
			beat(player, target)
		end
		for shot in flying do
			if (shot.Position - root.Position).Magnitude < reach then
				shot:Destroy()
			end
		end
		return
	end
	for i = 1, math.max(weapon.count, 1) do
		local target = found[i]
		local to = if target then target.Position else goal
		local seconds = 0.1 + (to - root.Position).Magnitude / 200
		trace(weapon, SHOTS[weapon.shape] or Vector3.one * 1.6, CFrame.lookAt(root.Position, to), CFrame.lookAt(to, to * 2 - root.Position), seconds)
		if target then
			task.delay(seconds, function()
				if not target:GetAttribute("Gone") then
					beat(player, target)
				end
			end)
		end
	end
end

local watched = setmetatable({}, { __mode = "k" })
local function watchTool(tool)
	if tool:IsA("Tool") and tool:GetAttribute("VellumoGame") and not watched[tool] then
		watched[tool] = true
		tool.Activated:Connect(function()
			local player = Players:GetPlayerFromCharacter(tool.Parent)
			if player then
				seldom(tool, 0.3 / S.WEAPON.pace, fight, player)
			end
		end)
		-- It is in the hand from the start.
		local owner = tool:FindFirstAncestorOfClass("Player")
		local humanoid = owner and owner.Character and owner.Character:FindFirstChildOfClass("Humanoid")
		if humanoid then
			task.defer(humanoid.EquipTool, humanoid, tool)
		end
	end
end
local function watchBag(player)
	local bag = player:WaitForChild("Backpack")
	bag.ChildAdded:Connect(watchTool)
	for _, tool in bag:GetChildren() do
		watchTool(tool)
	end
end
-- Who flies rises high with each jump, and glides down slowly.
local ride = S.HERO.ride or {}
local flies = IN_THE_AIR[ride.shape] or string.find((S.HERO.extra or "") .. (ride.extra or ""), "wings")
workspace.Gravity = if flies then 50 else 196.2
local driver = driverOf(S.HERO)

local function wear(character, piece, place)
	piece.CanCollide = false
	piece.Massless = true
	piece.CFrame = character.Head.CFrame * place
	local weld = Instance.new("WeldConstraint")
	weld.Part0 = character.Head
	weld.Part1 = piece
	weld.Parent = piece
	piece.Parent = character
end
-- A cat is no painted person: nothing is seen of the player's own body, which goes on to run and jump.
local function becomeAnimal(character, root, high)
	local function hide(piece)
		local isBody = piece:IsA("BasePart") and piece.Name ~= "Load" or piece:IsA("Decal")
		if isBody and not piece:IsDescendantOf(root) and piece ~= root and not piece:FindFirstAncestorOfClass("Tool") then
			piece.Transparency = 1
		end
	end
	for _, piece in character:GetDescendants() do
		hide(piece)
	end
	character.DescendantAdded:Connect(hide)
	local size, middle, shape = trunkOf(driver)
	local on = { part = root, frame = root.CFrame * CFrame.new(0, -high, 0), size = 0.9, hasTail = growth(S) == "longer" }
	figure(driver, on, S.WEARS)
	piece(on, size, middle, on.skin, nil, shape)
end
local function dress(character)
	local humanoid = character:WaitForChild("Humanoid")
	humanoid.WalkSpeed = 16 * S.HERO_SPEED * (if S.KIND == "race" then 2.4 elseif S.KIND == "jump" and S.DANGER.shape then 1.5 else 1)
	humanoid.UseJumpPower = false
	humanoid.JumpHeight = 7.2 * S.HERO_JUMP * (if flies then 4 else 1)
	local root = character:WaitForChild("HumanoidRootPart")
	while not character:IsDescendantOf(workspace) do
		task.wait()
	end
	local high = if humanoid.HipHeight > 0 then humanoid.HipHeight + root.Size.Y / 2 else 3
	seat(S.HERO, root, high)
	local hour = game:GetService("Lighting").ClockTime
	if hour < 6 or hour > 17 then
		local lamp = Instance.new("PointLight")
		lamp.Color = Color3.fromRGB(255, 225, 180)
		lamp.Range = 30
		lamp.Brightness = 0.6
		lamp.Parent = root
	end
	local head, torso = character:WaitForChild("Head"), character:WaitForChild("UpperTorso", 2) or root
	local paint = Color3.fromHex(driver.color)
	if not driver.coat then
		becomeAnimal(character, root, high)
		return
	end
	for _, limb in character:GetChildren() do
		if limb:IsA("BasePart") then
			local isSkin = limb.Name == "Head" or limb.Name:find("Hand")
			limb.Color = if isSkin then paint else Color3.fromHex(driver.coat)
		end
	end
	local onHead = { part = head, frame = head.CFrame, size = 0.55 }
	ears(driver, onHead, paint)
	-- Whoever brings hair of their own keeps it.
	local worn = driver.extra or ""
	if character:FindFirstChildOfClass("Accessory") then
		worn = string.gsub(worn, "%a*hair=?%x*", "")
	end
	wearAll(wornIn(worn .. " " .. S.WEARS), paint, onHead, { part = torso, frame = torso.CFrame * CFrame.new(0, -0.3, 0), size = 0.9 })
end

local function welcome(player)
	local stats = Instance.new("Folder")
	stats.Name = "leaderstats"
	for _, name in { POINTS, "Wins" } do
		local value = Instance.new("IntValue")
		value.Name = name
		value.Parent = stats
	end
	stats.Parent = player
	local function begin(character)
		dress(character)
		showGrowth(player)
		watchBag(player)
	end
	player.CharacterAdded:Connect(begin)
	if player.Character then
		begin(player.Character)
	end
	local weapon = player.Character and player.Character:FindFirstChildOfClass("Tool") or player.Backpack:FindFirstChildOfClass("Tool")
	local hint = if weapon then ": " .. weapon.ToolTip:lower() .. "!" elseif flies then ": jump, and you glide!" else ""
	say(player, S.TITLE .. hint)
end
Players.PlayerAdded:Connect(welcome)
for _, player in Players:GetPlayers() do
	task.spawn(welcome, player)
end

-- Calls `run(player, part)` when a player touches a part with this tag, at most once a second.
local function touched(tag, run)
	local function watch(part)
		part.Touched:Connect(function(other)
			local player = playerOf(other)
			if player then
				seldom(part, 1, run, player, part)
			end
		end)
	end
	for _, part in Tags:GetTagged(tag) do
		watch(part)
	end
	Tags:GetInstanceAddedSignal(tag):Connect(watch)
end

-- What a player brings to those who wait lies on the player's head.
local loads = setmetatable({}, { __mode = "k" })
local function showLoad(player)
	for _, piece in player.Character:GetChildren() do
		if piece.Name == "Load" then
			piece:Destroy()
		end
	end
	for i, stand in loads[player] do
		local piece = Instance.new("Part")
		piece.Name = "Load"
		piece.Shape = Enum.PartType.Ball
		piece.Size = Vector3.one * 1.2
		piece.Color = stand:GetAttribute("Color")
		wear(player.Character, piece, CFrame.new(0, 1 + i * 1.2, 0))
	end
end
touched("GameStand", function(player, stand)
	local load = { stand, stand }
	for _, other in loads[player] or {} do
		if other ~= stand then
			table.insert(load, other)
		end
	end
	loads[player] = load
	showLoad(player)
end)
local function takeFromLoad(player, name)
	for i, stand in loads[player] or {} do
		if stand.Name == name then
			table.remove(loads[player], i)
			showLoad(player)
			return true
		end
	end
	return false
end

-- Won is a garden in which nothing is left to find or to eat.
function finish(player)
	if S.KIND ~= "collect" or left("GameItem") > 0 then
		return
	elseif growth(S) == "bigger" and left("GameEnemy") > 0 then
		say(player, "Now eat the others, too!")
	else
		win(player)
	end
end

function serve(player, item)
	if item:GetAttribute("Gone") then
		return
	end
	if item:GetAttribute("Brings") and not takeFromLoad(player, item:GetAttribute("Wants")) then
		say(player, "First take " .. item:GetAttribute("Wants") .. " from the stand.")
		return
	end
	add(player, POINTS, 1)
	local had = (item:GetAttribute("Had") or 0) + 1
	item:SetAttribute("Had", had)
	if had < (item:GetAttribute("Times") or 1) then
		say(player, had .. " of " .. item:GetAttribute("Times"))
		return
	end
	local word = praise(player, item.Position, item.Color)
	if word then
		say(player, word)
	end
	show(item, false)
	if left("GameItem") == 1 and S.KIND ~= "race" then
		for _, last in Tags:GetTagged("GameItem") do
			if not last:GetAttribute("Gone") then
				pointTo(last, player)
			end
		end
	end
	-- What lies on the road makes one faster for a moment.
	local humanoid = player.Character:FindFirstChild("Humanoid")
	if S.KIND == "race" and humanoid then
		say(player, "Whoosh!")
		humanoid.WalkSpeed *= 1.5
		task.delay(1.5, function()
			humanoid.WalkSpeed /= 1.5
		end)
	end
	grow(player)
	finish(player)
end
touched("GameItem", serve)

for _, item in Tags:GetTagged("GameItem") do
	show(item, true)
end
for _, enemy in Tags:GetTagged("GameEnemy") do
	show(enemy, not enemy:GetAttribute("Arena"))
end

touched("GameDanger", function(player, danger)
	say(player, "Splash! Watch the " .. S.DANGER.name .. ".")
	hurt(player)
	player.Character.Humanoid.Health = 0
	-- Room to breathe: what has risen sinks below the place where the player begins again.
	local start = if player.RespawnLocation then player.RespawnLocation.Position.Y else 0
	danger.Position = Vector3.new(danger.Position.X, math.max(0.5, math.min(danger.Position.Y, start - 16)), danger.Position.Z)
end)
task.spawn(function()
	while S.DANGER.rises do
		local passed = task.wait(0.1)
		local top = 2 + S.LENGTH * 4 - 12
		for _, danger in Tags:GetTagged("GameDanger") do
			danger.Position = Vector3.new(danger.Position.X, math.min(danger.Position.Y + passed, top), danger.Position.Z)
		end
	end
end)

-- Back for a new run-up.
touched("GameHurdle", function(player, hurdle)
	local root = player.Character:FindFirstChild("HumanoidRootPart")
	if root and root.Position.Y - 3 < hurdle.Position.Y + hurdle.Size.Y / 2 - 0.4 then
		say(player, "Oops! Jump a little earlier.")
		player.Character:PivotTo(root.CFrame - hurdle.CFrame.LookVector * 5)
	end
end)

touched("GameFalling", function(player, thing)
	say(player, "Ouch! Watch the shadows of the " .. thing.Name .. ".")
	hurt(player)
	player.Character.Humanoid:TakeDamage(100 / math.max(S.HEARTS, 1))
end)
-- Down to the ground, where a shadow waits; after a moment it comes from above again.
local function letFall(thing, speed, rest)
	local shade = Instance.new("Part")
	shade.Name = "Shade"
	shade.Anchored = true
	shade.CanCollide = false
	shade.Color = Color3.new()
	shade.Transparency = 0.5
	shade.Parent = model
	while thing.Parent do
		local passed = task.wait(0.05)
		local at = thing.Position
		local high = math.max(at.Y - speed * S.ENEMY_SPEED * passed, 2.5)
		thing.Position = Vector3.new(at.X, high, at.Z)
		shade.Size = Vector3.new(1, 0.02, 1) * math.clamp(5 - high / 12, 1.5, 5)
		shade.Position = Vector3.new(at.X, 0.4, at.Z)
		shade.Transparency = if thing:GetAttribute("Gone") then 1 else 0.5
		if high == 2.5 then
			task.wait(rest)
			local all = Players:GetPlayers()
			local who = all[math.random(math.max(#all, 1))]
			local root = who and who.Character and who.Character:FindFirstChild("HumanoidRootPart")
			local middle = if root then root.Position else Vector3.zero
			local half = S.LENGTH * 1.4
			thing.Position = Vector3.new(math.clamp(middle.X + math.random(-22, 22), -half, half), math.random(36, 56), math.clamp(middle.Z + math.random(-22, 22), -half, half))
		end
	end
end
for _, thing in Tags:GetTagged("GameFalling") do
	task.spawn(letFall, thing, 22, 0.3)
end
for _, thing in Tags:GetTagged("GameItem") do
	if thing:GetAttribute("Falls") then
		task.spawn(letFall, thing, 12, 3)
	end
end

touched("GameCheckpoint", function(player, flag)
	local spawn = flag:FindFirstChildOfClass("SpawnLocation")
	if not spawn then
		spawn = Instance.new("SpawnLocation")
		spawn.Size = Vector3.new(4, 0.2, 4)
		spawn.Position = flag.Position
		spawn.Anchored = true
		spawn.Transparency = 1
		spawn.CanCollide = false
		spawn.Enabled = true
		spawn.Neutral = false
		spawn.Parent = flag
	end
	if player.RespawnLocation ~= spawn then
		player.RespawnLocation = spawn
		say(player, "Saved! You start here again.")
	end
end)

touched("GameGoal", function(player, goal)
	if goal:GetAttribute("NeedsItems") and left("GameItem") > 0 then
		local all = left("GameItem") .. " more " .. POINTS
		say(player, if S.ITEMS[1].deed then all .. " wait for you first." else "Find " .. all .. " first.")
	else
		win(player)
	end
end)

touched("GameGate", function(player, gate)
	local next = (player:GetAttribute("Gate") or 0) + 1
	if gate:GetAttribute("Order") ~= next then
		return
	end
	player:SetAttribute("Gate", next)
	if next == #Tags:GetTagged("GameGate") then
		local lap = (player:GetAttribute("Lap") or 0) + 1
		player:SetAttribute("Gate", 0)
		player:SetAttribute("Lap", lap)
		say(player, "Lap " .. lap .. " of " .. S.LENGTH)
		if lap >= S.LENGTH then
			win(player)
		end
	end
end)

-- Whoever drives far over the grass comes back to the road, turned the right way.
task.spawn(function()
	local roads = Tags:GetTagged("GameRoad")
	while #roads > 0 do
		task.wait(0.5)
		for _, player in Players:GetPlayers() do
			local root = player.Character and player.Character:FindFirstChild("HumanoidRootPart")
			local back, off = nil, math.huge
			for _, road in if root then roads else {} do
				local at = road.CFrame:PointToObjectSpace(root.Position)
				local half = road.Size.Z / 2
				local here = road.CFrame * CFrame.new(0, 4, math.clamp(at.Z, -half, half))
				local aside = (here.Position - root.Position).Magnitude - road.Size.X / 2
				if aside < off then
					back, off = here, aside
				end
			end
			if off > 25 and back then
				player.Character:PivotTo(back)
				say(player, "Back on the road!")
			end
		end
	end
end)

touched("GameEnemy", function(player, enemy)
	if enemy.Transparency == 0 and isPrey(player, enemy) then
		show(enemy, false)
		grow(player)
		finish(player)
	elseif enemy.Transparency == 0 then
		say(player, "Ouch! The " .. enemy.Name .. " got you.")
		hurt(player)
		player.Character.Humanoid:TakeDamage(100 / math.max(S.HEARTS, 1))
	end
end)

local function walk(enemy, goal, far)
	local way = Vector3.new(goal.X - enemy.Position.X, 0, goal.Z - enemy.Position.Z)
	if way.Magnitude > 0.5 and enemy.Transparency == 0 then
		local to = enemy.Position + way.Unit * math.min(way.Magnitude, far)
		enemy.CFrame = CFrame.lookAt(to, to + way)
	end
end

-- Foes show that they have seen somebody, and after a while they are out of breath.
local since, tired = {}, {}
local function tell(foe, text, seconds)
	local sign = Instance.new("BillboardGui")
	sign.Size = UDim2.fromScale(4, 3)
	sign.StudsOffsetWorldSpace = Vector3.yAxis * (foe.Size.Y / 2 + 5)
	local label = Instance.new("TextLabel")
	label.Size = UDim2.fromScale(1, 1)
	label.BackgroundTransparency = 1
	label.TextScaled = true
	label.TextColor3 = Color3.fromHex("ffd23c")
	label.TextStrokeTransparency = 0
	label.Font = Enum.Font.FredokaOne
	label.Text = text
	label.Parent = sign
	sign.Parent = foe
	task.delay(seconds, sign.Destroy, sign)
end
local function hunt(foe, hunts)
	if hunts and not since[foe] then
		since[foe] = os.clock()
		tell(foe, "!", 1)
	elseif not hunts then
		since[foe] = nil
	elseif os.clock() - since[foe] > 7 and S.KIND ~= "shoot" then
		since[foe], tired[foe] = nil, os.clock() + 2
		tell(foe, "Phew!", 2)
	end
end

local walls = RaycastParams.new()
walls.RespectCanCollide = true
-- Whoever has a weapon stops, and what it is about to shoot swells before it. Then it flies so slowly that one can
-- step aside. Only two at once do so, and each needs a rest.
local REST, WARNING = 4, 0.8
local arms, rested, attacks = {}, {}, 0
for _, look in S.ENEMIES do
	arms[look.name] = look.weapon
end
local function fightBack(enemy, root)
	local weapon = arms[enemy.Name]
	local reach = if weapon.reach > 0 then weapon.reach * 4 + 2 else 50
	walls.FilterDescendantsInstances = { root.Parent, enemy }
	local isFree = S.KIND == "shoot" or not workspace:Raycast(enemy.Position, root.Position - enemy.Position, walls)
	local far = (root.Position - enemy.Position).Magnitude
	if attacks > 1 or far > reach or not isFree then
		return
	end
	attacks += 1
	rested[enemy], tired[enemy] = os.clock() + REST, os.clock() + WARNING
	tell(enemy, "!", WARNING)
	local size = if weapon.reach > 0 then Vector3.new(0.6, 0.6, 6) else SHOTS[weapon.shape] or Vector3.one * 2.4
	local from = CFrame.lookAt(enemy.Position, root.Position) * CFrame.new(0, 0, -math.min(far, 3 * (enemy:GetAttribute("Size") or 1)))
	local sign = trace(weapon, size * 0.3, from, from, WARNING)
	Tweens:Create(sign, TweenInfo.new(WARNING), { Size = size * weapon.size * 1.3 }):Play()
	task.wait(WARNING)
	local seconds = reach / 26
	local shot = if enemy.Transparency == 0 then trace(weapon, size, from, from * CFrame.new(0, 0, -reach), seconds) else nil
	while shot and shot.Parent and seconds > 0 do
		flying[shot] = true
		seconds -= task.wait(0.05)
		for _, player in Players:GetPlayers() do
			local body = player.Character and player.Character:FindFirstChild("HumanoidRootPart")
			if body and shot.Parent and (body.Position - shot.Position).Magnitude < 3.2 then
				shot:Destroy()
				seldom(player, 1.5, function()
					say(player, "Ouch! Step aside when the " .. enemy.Name .. " stops.")
					player.Character.Humanoid:TakeDamage(100 / math.max(S.HEARTS, 1))
				end)
			end
		end
	end
	if shot then
		flying[shot] = nil
	end
	attacks -= 1
end

-- Enemies walk to the nearest player that is not too far from their home.
task.spawn(function()
	while true do
		local passed = task.wait(0.05)
		local all = Tags:GetTagged("GameEnemy")
		for _, item in Tags:GetTagged("GameItem") do
			if item:GetAttribute("Runs") then
				table.insert(all, item)
			end
		end
		for _, enemy in all do
			local last = enemy:GetAttribute("End")
			if last then
				-- A car drives on, and comes again from the other side.
				if math.abs(enemy.Position.X - last) < 1 then
					enemy.Position = Vector3.new(-last, enemy.Position.Y, enemy.Position.Z)
				end
				walk(enemy, Vector3.new(last, 0, enemy.Position.Z), 26 * S.ENEMY_SPEED * passed)
				continue
			end
			local home = enemy:GetAttribute("Home")
			local goal, hunted = home, nil
			if enemy:GetAttribute("Arena") and resting[enemy] or (tired[enemy] or 0) > os.clock() then
				continue
			end
			local near = if enemy:GetAttribute("Runs") then 20 elseif S.KIND == "shoot" then 200 elseif S.KIND == "collect" then 45 else 16
			for _, player in Players:GetPlayers() do
				local root = player.Character and player.Character:FindFirstChild("HumanoidRootPart")
				if root and (root.Position - enemy.Position).Magnitude < near then
					near = (root.Position - enemy.Position).Magnitude
					goal, hunted = root.Position, root
					if isPrey(player, enemy) then
						hunted = nil
						local half = Vector3.new(S.LENGTH, 99, S.LENGTH) * 1.4
						goal = (enemy.Position * 2 - goal):Max(-half):Min(half)
					end
				end
			end
			if Tags:HasTag(enemy, "GameEnemy") and not enemy:GetAttribute("Gone") then
				hunt(enemy, goal ~= home)
				if hunted and arms[enemy.Name] and (rested[enemy] or 0) < os.clock() then
					task.spawn(fightBack, enemy, hunted)
				end
			end
			walk(enemy, goal, (if enemy:GetAttribute("Runs") then 6 else 9) * S.ENEMY_SPEED * (0.88 + 0.12 * level) * passed)
		end
	end
end)

task.spawn(function()
	while S.SAYS ~= "" do
		for _, player in Players:GetPlayers() do
			if player.Character and player.Character:FindFirstChild("Head") then
				game:GetService("Chat"):Chat(player.Character.Head, S.SAYS)
			end
		end
		task.wait(8)
	end
end)

-- Friends go along with the nearest player, in a row: straight to their place, or the player's own way round
-- what stands between.
local steps = setmetatable({}, { __mode = "k" })
local function wayFor(friend, place, leader)
	local own = steps[leader] or {}
	steps[leader] = own
	if not own[1] or (own[1] - leader.Position).Magnitude > 3 then
		table.insert(own, 1, leader.Position)
		own[40] = nil
	end
	walls.FilterDescendantsInstances = { leader.Parent }
	for _, step in { place, table.unpack(own, 2) } do
		if not workspace:Raycast(friend.Position, step - friend.Position, walls) then
			return step
		end
	end
	return place
end
task.spawn(function()
	while #Tags:GetTagged("GameFriend") > 0 do
		task.wait(0.05)
		for _, friend in Tags:GetTagged("GameFriend") do
			local leader, near = nil, math.huge
			for _, player in Players:GetPlayers() do
				local root = player.Character and player.Character:FindFirstChild("HumanoidRootPart")
				if root and (root.Position - friend.Position).Magnitude < near then
					leader, near = root, (root.Position - friend.Position).Magnitude
				end
			end
			if leader then
				local behind = leader.CFrame * Vector3.new(1.5, friend:GetAttribute("High") - 3, 2 + 3 * friend:GetAttribute("Order"))
				local to = friend.Position:Lerp(wayFor(friend, behind, leader), 0.15)
				friend.CFrame = CFrame.lookAt(to, to + leader.CFrame.LookVector)
			end
		end
	end
end)

-- Who races against the players keeps to the road, and starts when the first of them does.
task.spawn(function()
	local rivals, gates = Tags:GetTagged("GameRival"), Tags:GetTagged("GameGate")
	table.sort(gates, function(a, b)
		return a:GetAttribute("Order") < b:GetAttribute("Order")
	end)
	local driven, hasBegun = {}, false
	-- The place on the road so many studs from the start, and the lap it is in.
	local function placeAt(far)
		local from, passed = gates[#gates].Position, 0
		while true do
			local to = gates[passed % #gates + 1].Position
			local long = (to - from).Magnitude
			if far <= long then
				return CFrame.lookAt(from, to) * CFrame.new(0, 0, -far), passed // #gates
			end
			far -= long
			from = to
			passed += 1
		end
	end
	while #rivals > 0 do
		local passed = task.wait(0.05)
		local isOver = false
		for _, player in Players:GetPlayers() do
			local root = player.Character and player.Character:FindFirstChild("HumanoidRootPart")
			hasBegun = hasBegun or root ~= nil and root.Position.Magnitude > 12
			isOver = isOver or player:GetAttribute("Won") == true
		end
		for i, rival in rivals do
			local speed = if hasBegun then (26 + i * 1.5) * S.ENEMY_SPEED * (0.94 + 0.06 * level) else 0
			driven[i] = (driven[i] or 6 * i) + speed * passed
			local road, lap = placeAt(driven[i])
			local lane = road * CFrame.new((i % 2 * 2 - 1) * 7 * S.ROOM, 0, 0)
			rival.CFrame = rival.CFrame:Lerp(lane + Vector3.yAxis * (rival:GetAttribute("High") + 0.4 - lane.Y), 0.3)
			if lap >= S.LENGTH and not isOver then
				isOver = true
				for _, player in Players:GetPlayers() do
					say(player, "The " .. rival.Name .. " was faster. Once more!")
					player:SetAttribute("Gate", nil)
					player:SetAttribute("Lap", nil)
					player:LoadCharacter()
				end
			end
		end
		if isOver then
			driven, hasBegun = {}, false
		end
	end
end)
