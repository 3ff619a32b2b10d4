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
