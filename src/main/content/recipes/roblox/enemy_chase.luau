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

--+ settings

--+ enemy-script

--+ part

--+ shared

--+ creature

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

--+ install
return install("enemy_chase", build)
