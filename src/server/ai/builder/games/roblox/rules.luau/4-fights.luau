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
