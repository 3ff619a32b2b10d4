-- @id moving_platform
-- @title Moving platform that carries players back and forth (or up and down)
-- @tags moving platform, platform, elevator, lift, obby, parkour, move, slide
-- @use The part Workspace.<Name> goes from Position to Position + Offset and back, and carries players; Offset 0,20,0 makes a lift. The attributes Offset, TravelTime and Pause change it at any time. To make any part move, give it the tag BVLMover and these attributes.
-- @config Position:Vector3=0,6,-55 centre at the start
-- @config Offset:Vector3=20,0,0 how far and where
-- @config TravelTime:number=3 seconds for one way
-- @config Pause:number=1 seconds at each end
-- @config Size:Vector3=8,1,8 of the platform
-- @config Color:Color3=80,170,255 of the platform
-- @config Name:string=MovingPlatform part name

-- A platform that goes there and back.
local CONFIG = {
	Position = Vector3.new(0, 6, -55),
	Offset = Vector3.new(20, 0, 0),
	TravelTime = 3,
	Pause = 1,
	Size = Vector3.new(8, 1, 8),
	Color = Color3.fromRGB(80, 170, 255),
	Name = "MovingPlatform",
}
for name, value in OVERRIDES do
	CONFIG[name] = value
end

local SERVER = [==[
-- Runs every part with the tag BVLMover; its attributes are Offset, TravelTime and Pause.
local Collection = game:GetService("CollectionService")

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

-- Physics moves it, so that whoever stands on it rides along.
local function drive(part)
	local attachment = Instance.new("Attachment")
	attachment.Parent = part
	local move = Instance.new("AlignPosition")
	move.Mode = Enum.PositionAlignmentMode.OneAttachment
	move.Attachment0 = attachment
	move.Position = part.Position
	move.MaxForce = math.huge
	move.Responsiveness = 200
	move.Parent = part
	local turn = Instance.new("AlignOrientation")
	turn.Mode = Enum.OrientationAlignmentMode.OneAttachment
	turn.Attachment0 = attachment
	turn.CFrame = part.CFrame.Rotation
	turn.MaxTorque = math.huge
	turn.Responsiveness = 200
	turn.Parent = part
	part.Anchored = false
	part:SetNetworkOwner(nil)
	return move, turn
end

each("BVLMover", function(platform)
	local from = platform.Position
	local move = drive(platform)
	local away = false
	task.spawn(function()
		while platform:IsDescendantOf(workspace) do
			away = not away
			local offset = platform:GetAttribute("Offset") or Vector3.new(20, 0, 0)
			local seconds = math.max(platform:GetAttribute("TravelTime") or 3, 0.1)
			move.MaxVelocity = offset.Magnitude / seconds
			move.Position = if away then from + offset else from
			task.wait(seconds + math.max(platform:GetAttribute("Pause") or 1, 0))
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
	local platform = part(CONFIG.Name, workspace, CONFIG.Size, CONFIG.Position, CONFIG.Color)
	local edge = part("Edge", platform, CONFIG.Size * Vector3.new(1, 0.3, 1) + Vector3.new(0.4, 0, 0.4), CONFIG.Position,
		Color3.new(1, 1, 1), { Anchored = false, CanCollide = false, Massless = true, Material = Enum.Material.Neon })
	new("WeldConstraint", "Weld", edge, { Part0 = platform, Part1 = edge })
	platform:SetAttribute("Offset", CONFIG.Offset)
	platform:SetAttribute("TravelTime", CONFIG.TravelTime)
	platform:SetAttribute("Pause", CONFIG.Pause)
	platform:AddTag("BVLMover")
	shared("Script", "BVL_Movers", game:GetService("ServerScriptService"), SERVER)
	return `Workspace.{platform.Name} moves by {CONFIG.Offset}`
end

-- One step of Studio's undo; what fails leaves nothing behind.
local history = game:GetService("ChangeHistoryService")
local asked, recording = pcall(history.TryBeginRecording, history, "Vellumo recipe: moving platform")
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
return if done then `BVL_RECIPE_OK moving_platform {result}` else error(result, 0)
