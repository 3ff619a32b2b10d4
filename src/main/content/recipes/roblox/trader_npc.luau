-- @id trader_npc
-- @title Trader NPC: walk up, press E (or tap Trade) and swap Coins for something (server-checked)
-- @tags trader, trade, trading, npc, merchant, shopkeeper, shop npc, vendor, sell, buy
-- @use Somebody at Position (feet) who swaps Cost of CostStat for a reward: Kind Stat adds Amount to the stat Give, Tool gives the tool named Give from ServerStorage, Pet switches to the pet named Give (recipe pet), WalkSpeed sets the speed to Amount. All settings are attributes of the model. Install as many as wanted, each with another Name and Position.
-- @config Name:string= who it is (Trader Tom unless given)
-- @config Position:Vector3=10,0,-10 where the feet stand
-- @config Color:Color3=140,75,215 of the shirt
-- @config Prompt:string=Trade text of the button
-- @config CostStat:string=Coins stat that pays
-- @config Cost:number=10 what one trade costs
-- @config Kind:string=Stat Stat, Tool, Pet or WalkSpeed
-- @config Give:string=Gems the stat, tool or pet
-- @config Amount:number=1 how many, or the speed

-- Somebody who swaps one thing for another.
local CONFIG = {
	Name = "Trader Tom",
	Position = Vector3.new(10, 0, -10),
	Color = Color3.fromRGB(140, 75, 215),
	Prompt = "Trade",
	CostStat = "Coins",
	Cost = 10,
	Kind = "Stat",
	Give = "Gems",
	Amount = 1,
}
for name, value in OVERRIDES do
	CONFIG[name] = value
end

local SERVER = [==[
-- Runs every model with the tag BVLTrader; its attributes say what it swaps.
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

local function everyPlayer(run)
	Players.PlayerAdded:Connect(run)
	for _, player in Players:GetPlayers() do
		task.spawn(run, player)
	end
end

-- What a bought thing does. Speed and jumps last beyond a new character, as tools do.
local function apply(player)
	local humanoid = player.Character and player.Character:FindFirstChildOfClass("Humanoid")
	local speed, jump = player:GetAttribute("BVL_WalkSpeed"), player:GetAttribute("BVL_JumpPower")
	if humanoid and speed then
		humanoid.WalkSpeed = speed
	end
	if humanoid and jump then
		humanoid.UseJumpPower = true
		humanoid.JumpPower = jump
	end
end

local function giveTool(player, name)
	local tool = game:GetService("ServerStorage"):FindFirstChild(name)
	if not tool or not tool:IsA("Tool") then
		return false
	end
	tool:Clone().Parent = player.Backpack
	tool:Clone().Parent = player.StarterGear
	return true
end

local KINDS = {
	Stat = function(player, trader)
		stat(player, trader:GetAttribute("Give")).Value += trader:GetAttribute("Amount")
		return true
	end,
	Tool = function(player, trader)
		return giveTool(player, trader:GetAttribute("Give"))
	end,
	Pet = function(player, trader)
		player:SetAttribute("BVL_Pet", trader:GetAttribute("Give"))
		return true
	end,
	WalkSpeed = function(player, trader)
		player:SetAttribute("BVL_WalkSpeed", math.clamp(trader:GetAttribute("Amount"), 1, 100))
		apply(player)
		return true
	end,
}

local function trade(player, trader)
	local cost, money = math.max(trader:GetAttribute("Cost"), 0), stat(player, trader:GetAttribute("CostStat"))
	if money.Value < cost then
		return `Come back with {cost} {money.Name}!`
	elseif not (KINDS[trader:GetAttribute("Kind")] or KINDS.Stat)(player, trader) then
		return "I have none left."
	end
	money.Value -= cost
	return "Thank you!"
end

each("BVLTrader", function(trader)
	local prompt = trader:FindFirstChildWhichIsA("ProximityPrompt", true)
	local bubble = trader:FindFirstChild("Bubble", true)
	local said = 0
	prompt.Triggered:Connect(function(player)
		said += 1
		local now = said
		bubble.Text.Text = trade(player, trader)
		bubble.Enabled = true
		task.wait(3)
		if said == now then
			bubble.Enabled = false
		end
	end)
end)

everyPlayer(function(player)
	player.CharacterAdded:Connect(function(character)
		character:WaitForChild("Humanoid", 10)
		apply(player)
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

local function label(on, text, height, color)
	local gui = new("BillboardGui", "Label", on, {
		Size = UDim2.fromScale(8, 1.6), StudsOffsetWorldSpace = Vector3.new(0, height, 0), MaxDistance = 100,
	})
	return new("TextLabel", "Text", gui, {
		Text = text, Size = UDim2.fromScale(1, 1), BackgroundTransparency = 1, TextScaled = true,
		Font = Enum.Font.FredokaOne, TextColor3 = color or Color3.new(1, 1, 1), TextStrokeTransparency = 0,
	})
end

local function prompt(on, action, object, reach)
	return new("ProximityPrompt", "Prompt", on, {
		ActionText = action, ObjectText = object, MaxActivationDistance = reach or 12, RequiresLineOfSight = false,
	})
end

-- Somebody who stands there and looks to the middle of the place.
local function person(name, feet, shirt)
	local model = new("Model", name, workspace)
	local middle = Vector3.new(0, feet.Y, 0)
	local ground = if (middle - feet).Magnitude > 1 then CFrame.lookAt(feet, middle) else CFrame.new(feet)
	local skin, dark = Color3.fromRGB(255, 214, 170), Color3.fromRGB(45, 50, 65)
	local function limb(limbName, x, y, z, size, color, shape)
		return part(limbName, model, size, ground * CFrame.new(x, y, z), color, { Shape = shape })
	end
	model.PrimaryPart = limb("HumanoidRootPart", 0, 3, 0, Vector3.new(2, 2, 1), shirt)
	limb("Head", 0, 4.7, 0, Vector3.new(1.5, 1.5, 1.5), skin, Enum.PartType.Ball)
	limb("Hair", 0, 5.2, 0.12, Vector3.new(1.5, 0.9, 1.5), Color3.fromRGB(95, 60, 35), Enum.PartType.Ball)
	limb("Smile", 0, 4.4, -0.7, Vector3.new(0.5, 0.1, 0.1), Color3.fromRGB(150, 60, 50))
	for _, side in { -1, 1 } do
		limb("Eye", 0.3 * side, 4.8, -0.68, Vector3.new(0.2, 0.3, 0.2), dark, Enum.PartType.Ball)
		limb("Arm", 1.4 * side, 3.05, 0, Vector3.new(0.8, 1.9, 0.9), skin)
		limb("Leg", 0.5 * side, 1, 0, Vector3.new(0.95, 2, 0.95), dark)
	end
	label(model.Head, name, 2)
	return model
end

local function build()
	local trader = person(CONFIG.Name, CONFIG.Position, CONFIG.Color)
	prompt(trader.PrimaryPart, CONFIG.Prompt, `{CONFIG.Cost} {CONFIG.CostStat}`)
	local bubble = new("BillboardGui", "Bubble", trader.PrimaryPart, {
		Size = UDim2.fromScale(9, 2.2), StudsOffsetWorldSpace = Vector3.new(0, 6, 0), Enabled = false, MaxDistance = 60,
	})
	local text = new("TextLabel", "Text", bubble, {
		Size = UDim2.fromScale(1, 1), TextScaled = true, Font = Enum.Font.FredokaOne, Text = "", BorderSizePixel = 0,
		BackgroundColor3 = Color3.new(1, 1, 1), TextColor3 = Color3.fromRGB(50, 45, 80),
	})
	new("UICorner", "Corner", text, { CornerRadius = UDim.new(0.3, 0) })
	for _, name in { "CostStat", "Cost", "Kind", "Give", "Amount" } do
		trader:SetAttribute(name, CONFIG[name])
	end
	trader:AddTag("BVLTrader")
	shared("Script", "BVL_Traders", game:GetService("ServerScriptService"), SERVER)
	return `Workspace.{trader.Name} at {CONFIG.Position}`
end

-- One step of Studio's undo; what fails leaves nothing behind.
local history = game:GetService("ChangeHistoryService")
local asked, recording = pcall(history.TryBeginRecording, history, "Vellumo recipe: trader npc")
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
return if done then `BVL_RECIPE_OK trader_npc {result}` else error(result, 0)
