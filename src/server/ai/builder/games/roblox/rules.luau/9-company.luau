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
