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
	local praise = if S.PRAISE and S.PRAISE ~= "" then " " .. S.PRAISE else ""
	say(player, starsOf(player) .. " You did it, " .. player.DisplayName .. "!" .. praise, 5)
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
