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
for name, value in OVERRIDES do
	CONFIG[name] = value
end

local SERVER = [==[
-- Runs every part with the tag BVLCheckpoint; its attribute Stage is its number.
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

-- The player whose living character this part belongs to.
local function playerOf(part)
	local model = part:FindFirstAncestorOfClass("Model")
	local player = model and Players:GetPlayerFromCharacter(model)
	local humanoid = player and model:FindFirstChildOfClass("Humanoid")
	if humanoid and humanoid.Health > 0 then
		return player, humanoid
	end
	return nil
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

local function everyPlayer(run)
	Players.PlayerAdded:Connect(run)
	for _, player in Players:GetPlayers() do
		task.spawn(run, player)
	end
end

-- A new character first stands at its spawn; whatever was touched last says where it goes from there.
local function follow(player)
	local function place(character)
		if character:WaitForChild("HumanoidRootPart", 10) then
			task.wait(0.1)
			local at = player:GetAttribute("BVL_Respawn")
			if at and character.Parent then
				character:PivotTo(CFrame.new(at + Vector3.new(0, 4, 0)))
			end
		end
	end
	player.CharacterAdded:Connect(place)
	if player.Character then
		place(player.Character)
	end
end

each("BVLCheckpoint", function(pad)
	pad.Touched:Connect(function(hit)
		local player = playerOf(hit)
		local number = pad:GetAttribute("Stage") or 1
		if not player or stat(player, "Stage").Value >= number then
			return
		end
		stat(player, "Stage").Value = number
		player:SetAttribute("BVL_Respawn", pad.Position)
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
	stat(player, "Stage")
	follow(player)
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

local function label(on, text, height, color)
	local gui = new("BillboardGui", "Label", on, {
		Size = UDim2.fromScale(8, 1.6), StudsOffsetWorldSpace = Vector3.new(0, height, 0), MaxDistance = 100,
	})
	return new("TextLabel", "Text", gui, {
		Text = text, Size = UDim2.fromScale(1, 1), BackgroundTransparency = 1, TextScaled = true,
		Font = Enum.Font.FredokaOne, TextColor3 = color or Color3.new(1, 1, 1), TextStrokeTransparency = 0,
	})
end

local function build()
	local first = 1
	for _, pad in game:GetService("CollectionService"):GetTagged("BVLCheckpoint") do
		-- Studio's Undo copies of deleted pads do not count.
		if pad:IsDescendantOf(workspace) then
			first = math.max(first, (pad:GetAttribute("Stage") or 0) + 1)
		end
	end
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
		pad:AddTag("BVLCheckpoint")
	end
	shared("Script", "BVL_Checkpoints", game:GetService("ServerScriptService"), SERVER)
	return `stages {first}-{first + count - 1} in Workspace.{folder.Name}`
end

-- One step of Studio's undo; what fails leaves nothing behind.
local history = game:GetService("ChangeHistoryService")
local asked, recording = pcall(history.TryBeginRecording, history, "Vellumo recipe: checkpoint")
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
return if done then `BVL_RECIPE_OK checkpoint {result}` else error(result, 0)
