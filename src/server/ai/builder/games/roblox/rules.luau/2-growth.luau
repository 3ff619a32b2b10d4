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
