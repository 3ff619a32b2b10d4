-- @id checkpoint
-- @title Obby checkpoints: touch one and you respawn there (Stage on the leaderboard)
-- @tags checkpoint, checkpoints, stage, stages, respawn, save point, obby, parkour, flag
-- @use Pads in Workspace.<Name>, centred on Position. Touching a higher stage than before saves it in leaderstats.Stage, and the player respawns there. Install again for more: the numbers go on after the highest. Put the last one before something hard, not in it. To make a checkpoint of any part, give it the tag BVLCheckpoint and the attribute Stage.
-- @config Position:Vector3=0,1,-30 centre of the first pad
-- @config Count:number=1 1 to 50 pads
-- @config Step:Vector3=0,0,-30 from one pad to the next
-- @config Size:Vector3=6,1,6 of a pad
-- @config Color:Color3=60,140,255 of a pad
-- @config Name:string=Checkpoints folder name

-- Pads where players come back after they died.
local CONFIG = {
	Position = Vector3.new(0, 1, -30),
	Count = 1,
	Step = Vector3.new(0, 0, -30),
	Size = Vector3.new(6, 1, 6),
	Color = Color3.fromRGB(60, 140, 255),
	Name = "Checkpoints",
}

--+ settings

local SERVER = [==[
-- Runs every part with the tag BVLCheckpoint; its attribute Stage is its number.
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")

--+ each

--+ player-of

--+ stat

--+ every-player

--+ respawn

each("BVLCheckpoint", function(pad)
	pad.Touched:Connect(function(hit)
		local player = playerOf(hit)
		local number = pad:GetAttribute("Stage") or 1
		if not player or stat(player, "Stage").Value >= number then
			return
		end
		player:SetAttribute("BVL_Respawn", pad.Position)
		stat(player, "Stage").Value = number
		local sound = pad:FindFirstChild("Ding")
		if sound then
			sound:Play()
		end
		local material = pad.Material
		pad.Material = Enum.Material.Neon
		task.wait(0.6)
		pad.Material = material
	end)
end)

everyPlayer(function(player)
	follow(player, "BVLCheckpoint")
end)
]==]

--+ part

--+ join

--+ shared

--+ label

--+ last-stage

local function build()
	local first = lastStage() + 1
	local count = math.clamp(math.floor(CONFIG.Count), 1, 50)
	local folder = new("Folder", CONFIG.Name, workspace)
	for i = 1, count do
		local at = CONFIG.Position + CONFIG.Step * (i - 1)
		local pad = part(`Checkpoint{first + i - 1}`, folder, CONFIG.Size, at, CONFIG.Color)
		local corner = at + Vector3.new(CONFIG.Size.X / 2 - 0.4, CONFIG.Size.Y / 2, CONFIG.Size.Z / 2 - 0.4)
		part("Pole", pad, Vector3.new(0.3, 6, 0.3), corner + Vector3.new(0, 3, 0), Color3.fromRGB(240, 240, 245), {
			CanCollide = false,
		})
		part("Flag", pad, Vector3.new(2.2, 1.5, 0.2), corner + Vector3.new(-1.2, 5.2, 0), CONFIG.Color, {
			CanCollide = false,
		})
		label(pad, `{first + i - 1}`, 7)
		new("Sound", "Ding", pad, { SoundId = "rbxasset://sounds/electronicpingshort.wav", Volume = 0.5 })
		pad:SetAttribute("Stage", first + i - 1)
		join(pad)
		pad:AddTag("BVLCheckpoint")
	end
	shared("Script", "BVL_Checkpoints", game:GetService("ServerScriptService"), SERVER)
	return `stages {first}-{first + count - 1} in Workspace.{folder.Name}`
end

--+ install
return install("checkpoint", build)
