-- @id zombie_spawner
-- @title Zombie horde: waves of zombies that chase players, bigger every wave
-- @tags zombies, zombie, horde, waves, wave, survival, spawner, undead, enemies spawn, survive the night, mobs
-- @use Waves of zombies come out of the ground round Position, more each time. Tools such as a sword defeat them, which pays Reward Coins. workspace:GetAttribute("BVL_Wave") is the wave; a server script can wait for it to change. Their body is ServerStorage.BVL_Zombie. Keep Position away from the spawn, and give players a tool in StarterPack.
-- @config Position:Vector3=0,3,-40 middle of the area, 3 above the ground
-- @config Radius:number=30 of the area
-- @config FirstWave:number=3 zombies of the first wave
-- @config PerWave:number=2 more in each wave
-- @config MaxAlive:number=12 at once
-- @config WavePause:number=6 seconds between waves
-- @config MaxWaves:number=0 0 = endless
-- @config Speed:number=10 players run 16
-- @config Health:number=40 of a zombie
-- @config Damage:number=10 at most once a second
-- @config Reward:number=2 Coins for who defeats one

-- Zombies that come in waves.
local CONFIG = {
	Position = Vector3.new(0, 3, -40),
	Radius = 30,
	FirstWave = 3,
	PerWave = 2,
	MaxAlive = 12,
	WavePause = 6,
	MaxWaves = 0,
	Speed = 10,
	Health = 40,
	Damage = 10,
	Reward = 2,
}

--+ settings

local SERVER = [==[
-- Sends the waves of every part with the tag BVLZombieSpawner; its attributes say how many and how strong.
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")
local template = game:GetService("ServerStorage"):WaitForChild("BVL_Zombie")

--+ each

local function isAlive(zombie)
	local humanoid = zombie:FindFirstChildOfClass("Humanoid")
	return zombie:IsDescendantOf(workspace) and humanoid ~= nil and humanoid.Health > 0
end

each("BVLZombieSpawner", function(spawner)
	local alive = {}
	local function count()
		for i = #alive, 1, -1 do
			if not isAlive(alive[i]) then
				table.remove(alive, i)
			end
		end
		return #alive
	end

	local function rise()
		local zombie = template:Clone()
		local turn, far = math.random() * 2 * math.pi, math.sqrt(math.random()) * spawner:GetAttribute("Radius")
		zombie:PivotTo(CFrame.new(spawner.Position + Vector3.new(math.cos(turn) * far, 2.9, math.sin(turn) * far)))
		local humanoid = zombie:FindFirstChildOfClass("Humanoid")
		humanoid.MaxHealth = spawner:GetAttribute("Health")
		humanoid.Health = humanoid.MaxHealth
		for _, name in { "Damage", "Speed", "Reward" } do
			zombie:SetAttribute(name, spawner:GetAttribute(name))
		end
		zombie:SetAttribute("DetectRange", 500)
		zombie:AddTag("BVLEnemy")
		zombie.Parent = workspace
		table.insert(alive, zombie)
	end

	local wave = 0
	while spawner:IsDescendantOf(workspace) do
		task.wait(spawner:GetAttribute("WavePause"))
		while #Players:GetPlayers() == 0 do
			task.wait(1)
		end
		local last = spawner:GetAttribute("MaxWaves")
		if last > 0 and wave >= last then
			break
		end
		wave += 1
		workspace:SetAttribute("BVL_Wave", wave)
		for _ = 1, spawner:GetAttribute("FirstWave") + spawner:GetAttribute("PerWave") * (wave - 1) do
			while count() >= spawner:GetAttribute("MaxAlive") do
				task.wait(0.5)
			end
			rise()
			task.wait(0.4)
		end
		while count() > 0 do
			task.wait(0.5)
		end
	end
end)
]==]

local SCREEN = [==[
-- Says which wave is coming.
local text = script.Parent.Wave
workspace:GetAttributeChangedSignal("BVL_Wave"):Connect(function()
	local wave = workspace:GetAttribute("BVL_Wave")
	text.Text = `Wave {wave}!`
	text.Visible = true
	task.wait(3)
	if workspace:GetAttribute("BVL_Wave") == wave then
		text.Visible = false
	end
end)
]==]

--+ enemy-script

--+ part

--+ join

--+ shared

--+ screen

--+ creature

-- What the spawner carries as attributes.
local SETTINGS = {
	"Radius", "FirstWave", "PerWave", "MaxAlive", "WavePause", "MaxWaves", "Speed", "Health", "Damage", "Reward",
}

local function build()
	local ServerStorage = game:GetService("ServerStorage")
	local old = ServerStorage:FindFirstChild("BVL_Zombie")
	if old then
		old.Parent = nil
	end
	local zombie, add = creature("Zombie", ServerStorage, Vector3.new(0, 3, 0), math.max(CONFIG.Health, 1), 2)
	zombie.Name = "BVL_Zombie"
	local skin, shirt, trousers = Color3.fromRGB(120, 190, 90), Color3.fromRGB(100, 75, 125), Color3.fromRGB(65, 70, 90)
	local size = Vector3.new
	add("Torso", 0, 0, 0, size(2, 2, 1), shirt)
	add("Head", 0, 1.7, 0, size(1.4, 1.4, 1.4), skin)
	add("Mouth", 0.1, 1.3, -0.7, size(0.7, 0.2, 0.1), Color3.fromRGB(60, 40, 50))
	for _, side in { -1, 1 } do
		add("Eye", 0.32 * side, 1.85, -0.62, size(0.4, 0.4, 0.4), Color3.fromRGB(255, 245, 150), Enum.PartType.Ball)
		add("Arm", 1.4 * side, 0.6, -1, size(0.8, 0.8, 2.6), skin)
		add("Leg", 0.5 * side, -2, 0, size(0.95, 2, 0.95), trousers)
	end

	local ground, grey = CONFIG.Position - Vector3.new(0, 2.9, 0), Color3.fromRGB(140, 145, 155)
	local spawner = part("ZombieSpawner", workspace, size(6, 0.4, 6), ground, Color3.fromRGB(80, 60, 50), {
		Material = Enum.Material.Ground, CanCollide = false,
	})
	-- A gravestone says where they come from.
	part("Stone", spawner, size(2.4, 3, 0.6), ground + Vector3.new(0, 1.5, 2), grey, { Material = Enum.Material.Slate })
	local top = CFrame.new(ground + Vector3.new(0, 3, 2)) * CFrame.Angles(0, math.pi / 2, 0)
	part("Top", spawner, size(0.6, 2.4, 2.4), top, grey, {
		Material = Enum.Material.Slate, Shape = Enum.PartType.Cylinder,
	})
	for _, name in SETTINGS do
		spawner:SetAttribute(name, math.max(CONFIG[name], if name == "MaxAlive" or name == "Health" then 1 else 0))
	end
	join(spawner)
	spawner:AddTag("BVLZombieSpawner")

	local screen = newScreen("BVL_Waves")
	sign("TextLabel", "Wave", screen, "", Color3.fromRGB(90, 150, 60), {
		AnchorPoint = Vector2.new(0.5, 0), Position = UDim2.fromScale(0.5, 0.26), Size = UDim2.fromOffset(300, 72),
		TextSize = 48, Visible = false,
	})
	new("LocalScript", "Show", screen, { Source = SCREEN })
	local ServerScripts = game:GetService("ServerScriptService")
	shared("Script", "BVL_EnemyServer", ServerScripts, ENEMIES)
	shared("Script", "BVL_ZombieWaves", ServerScripts, SERVER)
	return `waves around {CONFIG.Position}`
end

--+ install
return install("zombie_spawner", build)
