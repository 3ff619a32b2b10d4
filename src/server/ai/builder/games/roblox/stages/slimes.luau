-- The field of the tower defense: a path, a castle, pads for towers, and the script that runs them.
local POINTS = {
	Vector3.new(-90, 0, -40), Vector3.new(-30, 0, -40), Vector3.new(-30, 0, -90), Vector3.new(30, 0, -90),
	Vector3.new(30, 0, -40), Vector3.new(80, 0, -40), Vector3.new(80, 0, -110), Vector3.new(130, 0, -110),
}
local PADS = {
	Vector3.new(-60, 0, -54), Vector3.new(-16, 0, -55), Vector3.new(-44, 0, -75), Vector3.new(0, 0, -76),
	Vector3.new(16, 0, -60), Vector3.new(55, 0, -54), Vector3.new(66, 0, -80), Vector3.new(105, 0, -96),
}

local SERVER = [==[
-- Slimes walk from point to point to the castle; towers throw foam balls at them.
local Players = game:GetService("Players")
local TweenService = game:GetService("TweenService")
local Debris = game:GetService("Debris")

local TOWER_PRICE = 50
local UPGRADE_PRICE = 100
local START_CASH = 150
local LAST_WAVE = 10
local REACH = 25
local SHOOT_EVERY = 0.8
local SPEED = 9

local field = workspace:WaitForChild("TowerDefense")
local castle = field:WaitForChild("Castle")
local health = castle:WaitForChild("BaseHealth")
local points = {}
for i = 1, #field.Waypoints:GetChildren() do
	points[i] = field.Waypoints["Waypoint" .. i].Position + Vector3.new(0, 2, 0)
end
local slimes = {}
local towers = {}
local wave = 0

local function stat(player, name)
	local stats = player:FindFirstChild("leaderstats")
	return stats and stats:FindFirstChild(name)
end

local function forAll(name, change)
	for _, player in Players:GetPlayers() do
		local value = stat(player, name)
		if value then
			value.Value = change(value.Value)
		end
	end
end

local function tell(text)
	field:SetAttribute("News", text)
	local label = castle.Sign.Words
	label.Text = text
	task.delay(6, function()
		label.Text = `Castle {health.Value}`
	end)
end

local function pop(slime)
	slimes[slime] = nil
	for i = 1, 6 do
		local spark = Instance.new("Part")
		spark.Size = Vector3.one
		spark.Shape = Enum.PartType.Ball
		spark.Material = Enum.Material.Neon
		spark.Color = Color3.fromRGB(190, 255, 170)
		spark.CanCollide = false
		spark.Position = slime.Position
		spark.AssemblyLinearVelocity = CFrame.Angles(0, i, 0) * Vector3.new(0, 20, 14)
		spark.Parent = field
		Debris:AddItem(spark, 0.7)
	end
	slime:Destroy()
end

local function startAgain()
	tell("The slimes got in! Try again")
	for slime in slimes do
		pop(slime)
	end
	for pad, tower in towers do
		tower.model:Destroy()
		pad.Build.ActionText = `Build tower ({TOWER_PRICE} Cash)`
		pad.Build.Enabled = true
	end
	table.clear(towers)
	wave = 0
	health.Value = 100
	forAll("Wave", function() return 0 end)
	forAll("Cash", function() return START_CASH end)
end

local function walk(slime, speed)
	for i = 2, #points do
		local time = (points[i] - slime.Position).Magnitude / speed
		local step = TweenService:Create(slime, TweenInfo.new(time, Enum.EasingStyle.Linear), { Position = points[i] })
		step:Play()
		task.wait(time)
		if not slimes[slime] then
			return
		end
	end
	pop(slime)
	health.Value = math.max(health.Value - 5, 0)
	castle.Sign.Words.Text = `Castle {health.Value}`
	if health.Value == 0 then
		startAgain()
	end
end

local function send(isBoss)
	local size = if isBoss then 9 else 3
	local slime = Instance.new("Part")
	slime.Name = if isBoss then "BossSlime" else "Slime"
	slime.Shape = Enum.PartType.Ball
	slime.Size = Vector3.one * size
	slime.Color = Color3.fromRGB(110, 220, 90)
	slime.Material = Enum.Material.Neon
	slime.Anchored = true
	slime.CanCollide = false
	slime.Position = points[1]
	slime.Parent = field
	local face = Instance.new("BillboardGui")
	face.Size = UDim2.fromScale(size * 0.7, size * 0.4)
	face.StudsOffset = Vector3.new(0, size * 0.1, 0)
	face.AlwaysOnTop = false
	face.Parent = slime
	for _, x in { 0.1, 0.6 } do
		local eye = Instance.new("Frame")
		eye.Size = UDim2.fromScale(0.3, 0.75)
		eye.Position = UDim2.fromScale(x, 0.1)
		eye.BackgroundColor3 = Color3.new(1, 1, 1)
		eye.Parent = face
		local round = Instance.new("UICorner")
		round.CornerRadius = UDim.new(1, 0)
		round.Parent = eye
	end
	slimes[slime] = (3 + wave) * (if isBoss then 10 else 1)
	task.spawn(walk, slime, if isBoss then SPEED * 0.6 else SPEED)
end

local function startWave()
	wave += 1
	local mine = wave
	forAll("Wave", function() return wave end)
	for i = 1, 5 + 2 * wave do
		if wave ~= mine then
			return
		end
		send(wave % 5 == 0 and i == 1)
		task.wait(1.2)
	end
	if mine ~= LAST_WAVE then
		return
	end
	-- The next wave may begin before the last slime of this one is gone.
	local mineLeft = table.clone(slimes)
	while next(mineLeft) do
		task.wait(0.5)
		for slime in mineLeft do
			if not slimes[slime] then
				mineLeft[slime] = nil
			end
		end
	end
	if wave >= LAST_WAVE then
		tell("You saved the castle!")
	end
end

local function nearest(from)
	local found, best = nil, REACH
	for slime in slimes do
		local far = (slime.Position - from).Magnitude
		if far < best then
			found, best = slime, far
		end
	end
	return found
end

local function shoot(from, slime)
	local ball = Instance.new("Part")
	ball.Shape = Enum.PartType.Ball
	ball.Size = Vector3.one
	ball.Material = Enum.Material.Neon
	ball.Color = Color3.fromRGB(255, 160, 60)
	ball.Anchored = true
	ball.CanCollide = false
	ball.Position = from
	ball.Parent = field
	Debris:AddItem(ball, 0.2)
	TweenService:Create(ball, TweenInfo.new(0.15), { Position = slime.Position }):Play()
	slimes[slime] -= 1
	if slimes[slime] <= 0 then
		pop(slime)
		forAll("Cash", function(cash) return cash + 5 end)
	end
end

local function build(pad)
	local model = Instance.new("Model")
	model.Name = "FoamTower"
	for _, piece in { { 6, 4, 0 }, { 4, 5, 4 }, { 5, 2, 9 } } do
		local part = Instance.new("Part")
		part.Anchored = true
		part.Size = Vector3.new(piece[1], piece[2], piece[1])
		part.Position = pad.Position + Vector3.new(0, 0.5 + piece[3] + piece[2] / 2, 0)
		part.Color = Color3.fromRGB(80, 140, 250)
		part.Material = Enum.Material.SmoothPlastic
		part.Parent = model
	end
	model.Parent = field
	return { model = model, level = 1, ready = 0 }
end

for _, pad in field.Pads:GetChildren() do
	pad.Build.Triggered:Connect(function(player)
		local cash = stat(player, "Cash")
		local tower = towers[pad]
		local price = if tower then UPGRADE_PRICE else TOWER_PRICE
		if not cash or cash.Value < price or (tower and tower.level == 2) then
			return
		end
		cash.Value -= price
		if tower then
			tower.level = 2
			for _, part in tower.model:GetChildren() do
				part.Color = Color3.fromRGB(255, 200, 60)
			end
			pad.Build.Enabled = false
		else
			towers[pad] = build(pad)
			pad.Build.ActionText = `Upgrade ({UPGRADE_PRICE} Cash)`
		end
	end)
end

local function welcome(player)
	local stats = player:WaitForChild("leaderstats", 10)
	local cash = stats and stats:WaitForChild("Cash", 10)
	if cash then
		cash.Value += START_CASH
	end
end
Players.PlayerAdded:Connect(welcome)
for _, player in Players:GetPlayers() do
	task.spawn(welcome, player)
end
game:GetService("ServerStorage"):WaitForChild("BVL_RoundStarted").Event:Connect(startWave)

while true do
	task.wait(SHOOT_EVERY / 2)
	for pad, tower in towers do
		tower.ready -= tower.level
		local from = pad.Position + Vector3.new(0, 11, 0)
		local slime = tower.ready <= 0 and nearest(pad.Position)
		if slime then
			tower.ready = 2
			shoot(from, slime)
		end
	end
end
]==]

local old = workspace:FindFirstChild("TowerDefense")
if old then
	old:Destroy()
end
local field = Instance.new("Folder")
field.Name = "TowerDefense"

local function new(class, name, parent)
	local made = Instance.new(class)
	made.Name = name
	made.Parent = parent
	return made
end

local function part(name, size, at, color, parent)
	local made = new("Part", name, parent or field)
	made.Anchored = true
	made.Size = size
	made.CFrame = at
	made.Color = color
	made.Material = Enum.Material.SmoothPlastic
	return made
end

part("Grass", Vector3.new(270, 0.06, 130), CFrame.new(20, 0.03, -75), Color3.fromRGB(110, 180, 90))
local waypoints = new("Folder", "Waypoints", field)
local sand = Color3.fromRGB(214, 184, 130)
for i, at in POINTS do
	local point = part("Waypoint" .. i, Vector3.new(8, 0.2, 8), CFrame.new(at), sand, waypoints)
	point.CanCollide = false
	point.Transparency = 1
	local to = POINTS[i + 1]
	if to then
		local length = (to - at).Magnitude + 8
		part("Path", Vector3.new(8, 0.2, length), CFrame.lookAt((at + to) / 2, to) + Vector3.new(0, 0.1 + i * 0.01, 0), sand)
	end
end

local pads = new("Folder", "Pads", field)
for _, at in PADS do
	local pad = part("TowerPad", Vector3.new(1, 9, 9), CFrame.new(at) * CFrame.Angles(0, 0, math.rad(90)), Color3.fromRGB(150, 160, 175), pads)
	pad.Shape = Enum.PartType.Cylinder
	local prompt = new("ProximityPrompt", "Build", pad)
	prompt.ActionText = "Build tower (50 Cash)"
	prompt.ObjectText = "Foam Tower"
	prompt.HoldDuration = 0.3
	prompt.RequiresLineOfSight = false
	prompt.MaxActivationDistance = 12
end

local castle = new("Model", "Castle", field)
local last = POINTS[#POINTS]
local stone = Color3.fromRGB(170, 175, 195)
part("Keep", Vector3.new(14, 14, 14), CFrame.new(last + Vector3.new(12, 7, 0)), stone, castle)
for _, z in { -9, 9 } do
	part("Tower", Vector3.new(7, 22, 7), CFrame.new(last + Vector3.new(8, 11, z)), stone, castle)
	part("Roof", Vector3.new(9, 3, 9), CFrame.new(last + Vector3.new(8, 23, z)), Color3.fromRGB(220, 80, 90), castle)
end
new("IntValue", "BaseHealth", castle).Value = 100
local sign = new("BillboardGui", "Sign", castle)
sign.Size = UDim2.fromScale(30, 6)
sign.StudsOffset = Vector3.new(0, 18, 0)
sign.Adornee = castle.Keep
sign.AlwaysOnTop = true
local words = new("TextLabel", "Words", sign)
words.Size = UDim2.fromScale(1, 1)
words.BackgroundTransparency = 1
words.TextColor3 = Color3.new(1, 1, 1)
words.TextStrokeTransparency = 0
words.TextScaled = true
words.Font = Enum.Font.FredokaOne
words.Text = "Castle 100"
field.Parent = workspace

local scripts = game:GetService("ServerScriptService")
local server = scripts:FindFirstChild("BVL_Waves") or new("Script", "BVL_Waves", scripts)
server.Source = SERVER
return "Built the path, the castle and 8 pads."
