-- @id kill_brick
-- @title Kill brick / lava: touching it resets the player
-- @tags kill brick, killbrick, lava, trap, spikes, danger, obby, hazard, acid
-- @use The part Workspace.<Name>, centred on Position: whoever touches it starts again at the spawn or the last checkpoint. Install again for more. To make any part deadly, give it the tag BVLKillBrick.
-- @config Position:Vector3=0,0.5,-40 centre
-- @config Size:Vector3=12,1,6 of the part
-- @config Color:Color3=255,60,30 of the glow
-- @config Name:string=Lava part name

-- A glowing part that nobody may touch.
local CONFIG = {
	Position = Vector3.new(0, 0.5, -40),
	Size = Vector3.new(12, 1, 6),
	Color = Color3.fromRGB(255, 60, 30),
	Name = "Lava",
}
for name, value in OVERRIDES do
	CONFIG[name] = value
end

local SERVER = [==[
-- Runs every part with the tag BVLKillBrick.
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

each("BVLKillBrick", function(brick)
	brick.Touched:Connect(function(hit)
		local _, humanoid = playerOf(hit)
		if humanoid then
			humanoid.Health = 0
		end
	end)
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

local function build()
	local brick = part(CONFIG.Name, workspace, CONFIG.Size, CONFIG.Position, CONFIG.Color, {
		Material = Enum.Material.Neon,
	})
	new("PointLight", "Glow", brick, { Color = CONFIG.Color, Range = 14, Brightness = 1.5 })
	brick:AddTag("BVLKillBrick")
	shared("Script", "BVL_KillBricks", game:GetService("ServerScriptService"), SERVER)
	return `Workspace.{brick.Name} at {brick.Position}`
end

-- One step of Studio's undo; what fails leaves nothing behind.
local history = game:GetService("ChangeHistoryService")
local asked, recording = pcall(history.TryBeginRecording, history, "Vellumo recipe: kill brick")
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
return if done then `BVL_RECIPE_OK kill_brick {result}` else error(result, 0)
