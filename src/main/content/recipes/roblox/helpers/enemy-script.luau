local ENEMIES = [==[
-- Runs every model with the tag BVLEnemy: it needs a Humanoid and a HumanoidRootPart. Its attributes are Damage,
-- Speed, DetectRange, Reward and RespawnTime.
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")

--+ each

--+ stat

local function nearest(from, range)
	local found, best = nil, range
	for _, player in Players:GetPlayers() do
		local character = player.Character
		local humanoid = character and character:FindFirstChildOfClass("Humanoid")
		if humanoid and humanoid.Health > 0 and humanoid.RootPart then
			local far = (humanoid.RootPart.Position - from).Magnitude
			if far < best then
				found, best = player, far
			end
		end
	end
	return found, best
end

-- Tools name their owner in the humanoid; for others it is whoever stands near with a tool in the hand.
local function whoDefeated(humanoid, at)
	local creator = humanoid:FindFirstChild("creator")
	if creator and creator:IsA("ObjectValue") and creator.Value and creator.Value:IsA("Player") then
		return creator.Value
	end
	local player = nearest(at, 60)
	return if player and player.Character:FindFirstChildOfClass("Tool") then player else nil
end

each("BVLEnemy", function(enemy)
	local humanoid, root = enemy:FindFirstChildOfClass("Humanoid"), enemy:FindFirstChild("HumanoidRootPart")
	if not humanoid or not root then
		return
	end
	local home, again = enemy.Parent, enemy:GetAttribute("RespawnTime") or 0
	local template = if again > 0 then enemy:Clone() else nil
	root:SetNetworkOwner(nil)
	local reach = enemy:GetExtentsSize().X / 2 + 2
	local hurt, at, stuck = {}, root.Position, 0
	local health, struck = humanoid.Health, 0

	while humanoid.Health > 0 and root:IsDescendantOf(workspace) do
		humanoid.WalkSpeed = enemy:GetAttribute("Speed") or 14
		-- Whoever was just hit does not strike back at once.
		if humanoid.Health < health then
			struck = os.clock()
		end
		health = humanoid.Health
		local player, far = nearest(root.Position, enemy:GetAttribute("DetectRange") or 60)
		if player then
			local target = player.Character.HumanoidRootPart.Position
			humanoid:MoveTo(target)
			if far < reach and os.clock() - math.max(hurt[player] or 0, struck) >= 1 then
				hurt[player] = os.clock()
				player.Character:FindFirstChildOfClass("Humanoid"):TakeDamage(enemy:GetAttribute("Damage") or 10)
			end
			-- Something low is in the way.
			stuck = if far > reach and (root.Position - at).Magnitude < 0.5 then stuck + 1 else 0
			if stuck >= 2 then
				humanoid.Jump = true
			end
		end
		at = root.Position
		task.wait(0.2)
	end

	if humanoid.Health <= 0 then
		local player = whoDefeated(humanoid, at)
		if player then
			stat(player, "Coins").Value += enemy:GetAttribute("Reward") or 0
		end
		task.wait(1.5)
	end
	enemy:Destroy()
	if template then
		task.wait(again)
		template.Parent = home
	end
end)
]==]
