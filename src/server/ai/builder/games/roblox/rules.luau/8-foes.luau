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
