-- @id enemy_chase
-- @title Enemy that chases the nearest player and hurts them on touch (monster NPC)
-- @tags enemy, enemies, monster, chase, chaser, chases me, npc enemy, bad guy, villain, zombie, ai enemy, mob, attack
-- @use Monsters that run after the nearest player and hurt on touch; tools such as a sword defeat them, which pays Reward Coins. They come back where they stood. The attributes Damage, Speed, DetectRange, Reward and RespawnTime of a monster change it at any time. Any model with a Humanoid, a HumanoidRootPart and the tag BVLEnemy does the same. A tool of your own puts an ObjectValue named creator, with the player, into the Humanoid that it hits.
-- @config Name:string=Monster model name
-- @config Position:Vector3=0,3,-30 middle of the body, 3 above the ground
-- @config Count:number=1 1 to 20
-- @config Color:Color3=190,50,60 of the fur
-- @config Health:number=50 what it can take
-- @config Speed:number=14 players run 16
-- @config DetectRange:number=60 how far it sees
-- @config Damage:number=10 at most once a second
-- @config RespawnTime:number=8 seconds until it is back, 0 = never
-- @config Reward:number=5 Coins for who defeats it

-- Monsters that chase players.
local CONFIG = {
	Name = "Monster",
	Position = Vector3.new(0, 3, -30),
	Count = 1,
	Color = Color3.fromRGB(190, 50, 60),
	Health = 50,
	Speed = 14,
	DetectRange = 60,
	Damage = 10,
	RespawnTime = 8,
	Reward = 5,
}
for name, value in OVERRIDES do
	CONFIG[name] = value
end

local ENEMIES = [==[
-- Runs every model with the tag BVLEnemy: it needs a Humanoid and a HumanoidRootPart. Its attributes are Damage,
-- Speed, DetectRange, Reward and RespawnTime.
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")

-- For every object with the tag that hangs in Workspace, now and later: Studio's Undo copies carry it too.
local function each(tag, run)
	local running = setmetatable({}, { __mode = "k" })
	local function begin(object)
		if not running[object] and object:IsDescendantOf(workspace) then
			running[object] = true
			object:SetAttribute("BVL_Running", true)
			run(object)
		end
	end
	Collection:GetInstanceAddedSignal(tag):Connect(begin)
	for _, object in Collection:GetTagged(tag) do
		task.spawn(begin, object)
	end
end

local function stat(player, name)
	local stats = player:FindFirstChild("leaderstats")
	if not stats then
		stats = Instance.new("Folder")
		stats.Name = "leaderstats"
		stats.Parent = player
	end
	local value = stats:FindFirstChild(name)
	if not value then
		value = Instance.new("IntValue")
		value.Name = name
		value.Parent = stats
	end
	return value
end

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

	while humanoid.Health > 0 and root:IsDescendantOf(workspace) do
		humanoid.WalkSpeed = enemy:GetAttribute("Speed") or 14
		local player, far = nearest(root.Position, enemy:GetAttribute("DetectRange") or 60)
		if player then
			local target = player.Character.HumanoidRootPart.Position
			humanoid:MoveTo(target)
			if far < reach and os.clock() - (hurt[player] or 0) >= 1 then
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

local made = {}
local function new(class, name, parent, properties)
	local object = Instance.new(class)
	table.insert(made, object)
	object.Name = name
	for property, value in properties or {} do
		object[property] = value
	end
	object.Parent = parent
	return object
end
local function part(name, parent, size, at, color, properties)
	local block = new("Part", name, nil, { Anchored = true, Size = size, Color = color })
	block.CFrame = if typeof(at) == "CFrame" then at else CFrame.new(at)
	block.Material = Enum.Material.SmoothPlastic
	for property, value in properties or {} do
		block[property] = value
	end
	block.Parent = parent
	return block
end

-- What all recipes of a kind use together: the one that is there, or a new one.
local function shared(class, name, parent, source)
	local object = parent:FindFirstChild(name) or new(class, name, parent)
	if source then
		object.Source = source
	end
	return object
end

-- A body that walks: pieces on a root, which stands `legs` above the ground.
local function creature(name, parent, at, health, legs)
	local model = new("Model", name, parent)
	local root = part("HumanoidRootPart", model, Vector3.new(2, 2, 1), at, Color3.new(1, 1, 1), {
		Anchored = false, Transparency = 1,
	})
	model.PrimaryPart = root
	new("Humanoid", "Humanoid", model, {
		RigType = Enum.HumanoidRigType.R15, HipHeight = legs, RequiresNeck = false, MaxHealth = health, Health = health,
		DisplayName = name,
	})
	return model, function(pieceName, x, y, z, size, color, shape)
		local piece = part(pieceName, model, size, at + Vector3.new(x, y, z), color, {
			Anchored = false, CanCollide = false, Massless = true, Shape = shape or Enum.PartType.Block,
		})
		new("WeldConstraint", "Weld", piece, { Part0 = root, Part1 = piece })
		return piece
	end
end

local function monster(at)
	local model, add = creature(CONFIG.Name, workspace, at, math.max(CONFIG.Health, 1), 1.4)
	local fur, white, dark = CONFIG.Color, Color3.new(1, 1, 1), Color3.fromRGB(40, 25, 40)
	local ball, block = Enum.PartType.Ball, Vector3.new
	add("Head", 0, 0.4, 0, block(3.6, 3.6, 3.6), fur, ball)
	add("Mouth", 0, -0.2, -1.62, block(1.7, 0.6, 0.3), dark)
	add("Tooth", -0.4, -0.02, -1.75, block(0.3, 0.3, 0.2), white)
	add("Tooth", 0.4, -0.02, -1.75, block(0.3, 0.3, 0.2), white)
	for _, side in { -1, 1 } do
		add("Eye", 0.65 * side, 1.1, -1.35, block(0.95, 0.95, 0.95), white, ball)
		add("Pupil", 0.6 * side, 1.1, -1.75, block(0.4, 0.4, 0.4), dark, ball)
		add("Horn", 1 * side, 2.2, 0, block(0.45, 1, 0.45), Color3.fromRGB(255, 225, 150))
		add("Arm", 1.95 * side, 0, -0.3, block(0.8, 0.8, 0.8), fur, ball)
		add("Foot", 0.8 * side, -2, -0.2, block(1.1, 0.8, 1.5), fur)
	end
	return model
end

local function build()
	local count = math.clamp(math.floor(CONFIG.Count), 1, 20)
	for i = 1, count do
		-- Side by side, five in a row.
		local enemy = monster(CONFIG.Position + Vector3.new((i - 1) % 5 * 6, 0, -((i - 1) // 5) * 6))
		for _, name in { "Damage", "Speed", "DetectRange", "Reward", "RespawnTime" } do
			enemy:SetAttribute(name, CONFIG[name])
		end
		enemy:AddTag("BVLEnemy")
	end
	shared("Script", "BVL_EnemyServer", game:GetService("ServerScriptService"), ENEMIES)
	return `{count} x {CONFIG.Name} at {CONFIG.Position}`
end

-- One step of Studio's undo; what fails leaves nothing behind.
local history = game:GetService("ChangeHistoryService")
local asked, recording = pcall(history.TryBeginRecording, history, "Vellumo recipe: enemy chase")
local done, result = pcall(build)
if not done then
	for _, object in made do
		pcall(object.Destroy, object)
	end
end
if asked and recording then
	local operation = if done then Enum.FinishRecordingOperation.Commit else Enum.FinishRecordingOperation.Cancel
	pcall(history.FinishRecording, history, recording, operation)
end
return if done then `BVL_RECIPE_OK enemy_chase {result}` else error(result, 0)
