
-- ---- The ball, who is after it, and the way into a goal ----
local middle, half = model:GetAttribute("Middle"), model:GetAttribute("Half")
local balls, pins, foes = Tags:GetTagged("GameBall"), Tags:GetTagged("GamePin"), Tags:GetTagged("GameFoe")
-- Of each ball: who had it last, until when nobody can take it, or no foe, how high it was, and whether it is out.
local owner, resting, safe, height, isOut = {}, {}, {}, {}, {}
local goals, lost = 0, 0

local function flat(v)
	return Vector3.new(v.X, 0, v.Z)
end
-- Where one aims at this end: -1 is the players' aim, 1 that of whoever plays against them.
local function aim(side)
	return middle + (if S.TARGET == "hoop" then Vector3.new(0, 11, side * (half.Z - 5)) else Vector3.new(0, 2, side * (half.Z + 4)))
end
local function tellAll(text)
	for _, player in Players:GetPlayers() do
		say(player, text)
	end
end

-- Along the ground, or in a high curve that ends in the hoop.
local function shoot(ball, to, speed)
	resting[ball] = os.clock() + 0.5
	local way = to - ball.Position
	if S.TARGET == "hoop" then
		local seconds = 0.7 + flat(way).Magnitude / 140
		ball.AssemblyLinearVelocity = way / seconds + Vector3.new(0, workspace.Gravity * seconds / 2, 0)
	else
		ball.AssemblyLinearVelocity = flat(way).Unit * speed + Vector3.new(0, if S.TARGET == "pins" then 0 else 16, 0)
	end
end

local function bringBack(ball)
	isOut[ball] = false
	ball.AssemblyLinearVelocity = Vector3.zero
	ball.CFrame = CFrame.new(middle + Vector3.new(0, 8, if S.TARGET == "pins" then half.Z - 14 else 0))
end

local function takeOut(ball)
	isOut[ball] = true
	task.delay(1.2, bringBack, ball)
end

local function score(ball, isOurs)
	takeOut(ball)
	if isOurs then
		goals += 1
		tellAll((if owner[ball] then owner[ball].DisplayName .. " scored! " else "") .. goals .. " of " .. S.LENGTH)
		if owner[ball] then
			add(owner[ball], POINTS, 1)
		end
	else
		lost += 1
		tellAll("They scored! " .. lost .. " of " .. S.HEARTS)
	end
	if goals >= S.LENGTH or lost >= S.HEARTS then
		for _, player in Players:GetPlayers() do
			if isOurs then
				win(player)
			else
				say(player, "They win this one. Once more!")
			end
		end
		goals, lost = 0, 0
	end
end

for _, ball in balls do
	ball:SetNetworkOwner(nil)
	ball.ProximityPrompt.Triggered:Connect(function(player)
		local ahead = flat(player.Character.HumanoidRootPart.CFrame.LookVector).Unit
		local to = aim(-1)
		owner[ball] = player
		if S.TARGET == "pins" then
			shoot(ball, ball.Position - Vector3.zAxis, 70)
		elseif ahead:Dot(flat(to - ball.Position).Unit) < 0.4 then
			shoot(ball, ball.Position + ahead * 30, 50)
		elseif S.TARGET == "hoop" then
			local far = math.max(0, flat(to - ball.Position).Magnitude - 20) * 0.12
			shoot(ball, to + Vector3.new(math.random() - 0.5, 0, math.random() - 0.5) * far)
		else
			-- Into the corner that one looks at.
			shoot(ball, to + Vector3.new(math.clamp(ahead.X * 14, -8, 8), 0, 0), 75)
		end
	end)
end

-- Whoever runs with the ball has it a step ahead.
local function lead(ball)
	for _, player in Players:GetPlayers() do
		local root = player.Character and player.Character:FindFirstChild("HumanoidRootPart")
		if root and flat(root.Position - ball.Position).Magnitude < 6 then
			safe[ball] = if owner[ball] then safe[ball] else os.clock() + 2
			owner[ball] = player
			-- Not how fast the character is: it may stand on the ball.
			local humanoid = player.Character.Humanoid
			local way = flat(humanoid.MoveDirection * humanoid.WalkSpeed + (root.Position + root.CFrame.LookVector * 4.5 - ball.Position) * 6)
			ball.AssemblyLinearVelocity = way + Vector3.new(0, ball.AssemblyLinearVelocity.Y, 0)
			return
		end
	end
end

local function play(i, foe, passed)
	local ball = balls[i % #balls + 1]
	local off = ball.Position - middle
	local keeps = S.TARGET == "pins" or (S.TARGET == "goal" and i == 1)
	local behind = if S.TARGET == "goal" then i - 2 else i - 1
	local goal = if keeps
		then middle + Vector3.new(math.clamp(off.X * 0.6, -8, 8), 0, (if S.TARGET == "pins" then 18 else 3) - half.Z)
		else ball.Position + Vector3.new(behind % 2 * 7, 0, -8 * behind)
	walk(foe, goal, 9 * S.ENEMY_SPEED * passed)
	if isOut[ball] or os.clock() < math.max(resting[ball] or 0, safe[ball] or 0) or off.Y > 8 or flat(ball.Position - foe.Position).Magnitude > 2 + foe.Size.X / 2 then
		return
	end
	owner[ball] = nil
	if keeps or half.Z - off.Z < 25 then
		shoot(ball, aim(1) + Vector3.new((math.random() - 0.5) * (if S.TARGET == "hoop" then 14 else 52), 0, 0), if keeps then 60 else 45)
	else
		shoot(ball, ball.Position + Vector3.new(math.random(-7, 7), 0, 18), 22)
	end
end

-- What hits a pin throws it over, and that one hits others.
local function knock(ball)
	local standing = 0
	for _, pin in pins do
		for _, other in if pin.Anchored then { ball, table.unpack(pins) } else {} do
			local way = flat(pin.Position - other.Position)
			if not other.Anchored and way.Magnitude < 2.6 * S.ROOM and flat(other.AssemblyLinearVelocity).Magnitude > 4 then
				pin:SetAttribute("Home", pin.CFrame)
				pin.Anchored, pin.CanCollide = false, true
				pin.AssemblyLinearVelocity = way.Unit * 24 + Vector3.new(0, 16, 0)
				break
			end
		end
		standing += if pin.Anchored then 1 else 0
	end
	return standing
end
local function setPins()
	for _, pin in pins do
		pin.Anchored, pin.CanCollide = true, false
		pin.CFrame = pin:GetAttribute("Home") or pin.CFrame
	end
end

local function watch(ball)
	local off, before = ball.Position - middle, height[ball] or 0
	height[ball] = off.Y
	local isRolled = S.TARGET == "pins" and off.Z < half.Z - 20
	local isFree = not isRolled and os.clock() > (resting[ball] or 0)
	ball.ProximityPrompt.Enabled = isFree and not isOut[ball]
	if isOut[ball] then
		return
	elseif isRolled and (ball.AssemblyLinearVelocity.Magnitude < 2 or off.Z < 5 - half.Z) then
		if knock(ball) == 0 then
			score(ball, true)
			task.delay(1.2, setPins)
		else
			takeOut(ball)
		end
		return
	elseif off.Y < 7 and isFree then
		lead(ball)
	end
	for side = -1, 1, 2 do
		local isIn = if S.TARGET == "hoop"
			then before >= 11 and off.Y < 11 and flat(ball.Position - aim(side)).Magnitude < 3 * S.ROOM
			else S.TARGET == "goal" and off.Z * side > half.Z and math.abs(off.X) < 10 * S.ROOM
		if isIn then
			score(ball, side == -1)
			return
		end
	end
	if math.abs(off.X) > half.X + 3 or math.abs(off.Z) > half.Z + 8 or off.Y < -5 then
		bringBack(ball)
	end
end

task.spawn(function()
	while true do
		local passed = task.wait()
		for _, ball in balls do
			watch(ball)
			knock(ball)
		end
		-- Nobody comes before the first player has the ball.
		for i, foe in if next(owner) or goals + lost > 0 then foes else {} do
			play(i, foe, passed)
		end
	end
end)
