-- @id quest_npc
-- @title Quest NPC: talk (press E or tap), read the story in a dialogue box, bring Coins, get a reward
-- @tags quest, quests, npc, dialogue, dialog, talk, story, mission, task, villager
-- @use Somebody at Position (feet) with a Talk button. The first talk shows Lines and starts the quest; whoever comes back with Goal of QuestStat gives them and gets the reward. The player attribute BVLQuest_<name, with _ for blanks> is "active", "ready" or "done". Any server script can show lines: game.ReplicatedStorage.BVL_Dialogue:FireClient(player, "Captain Kit", {"Hello!"}). Players need a way to get the stat, such as coin.
-- @config Name:string= who it is (Captain Kit unless given)
-- @config Position:Vector3=-10,0,-10 where the feet stand
-- @config Color:Color3=50,180,100 of the shirt
-- @config Lines:table={} what the first talk says
-- @config Goal:number=5 how many to bring
-- @config QuestStat:string=Coins what to bring
-- @config Reward:number=1 how many to get
-- @config RewardStat:string=Wins what to get
-- @config DoneLine:string= the thanks

-- Somebody who asks for help, and thanks for it.
local CONFIG = {
	Name = "Captain Kit",
	Position = Vector3.new(-10, 0, -10),
	Color = Color3.fromRGB(50, 180, 100),
	Lines = { "Hi there, hero!", "I lost my shiny coins all over the place.", "Can you bring me 5 coins?" },
	Goal = 5,
	QuestStat = "Coins",
	Reward = 1,
	RewardStat = "Wins",
	DoneLine = "You did it! Here is your reward!",
}
for name, value in OVERRIDES do
	CONFIG[name] = value
end

local SERVER = [==[
-- Runs every model with the tag BVLQuestNPC; its attributes say what it wants and gives.
local Http = game:GetService("HttpService")
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")
local remote = game:GetService("ReplicatedStorage"):WaitForChild("BVL_Dialogue")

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

each("BVLQuestNPC", function(npc)
	local quest = `BVLQuest_{string.gsub(npc.Name, "[^%w_]", "_")}`
	local lines = Http:JSONDecode(npc:GetAttribute("Lines"))

	-- "ready" as soon as there is enough, so that a sign or an arrow can say so.
	local function review(player)
		local state = player:GetAttribute(quest)
		if state == "active" or state == "ready" then
			local enough = stat(player, npc:GetAttribute("QuestStat")).Value >= npc:GetAttribute("Goal")
			player:SetAttribute(quest, if enough then "ready" else "active")
		end
	end

	npc:FindFirstChildWhichIsA("ProximityPrompt", true).Triggered:Connect(function(player)
		local state = player:GetAttribute(quest)
		if not state then
			player:SetAttribute(quest, "active")
			remote:FireClient(player, npc.Name, lines)
			local value = stat(player, npc:GetAttribute("QuestStat"))
			value.Changed:Connect(function()
				review(player)
			end)
			review(player)
			return
		end
		review(player)
		local goal, what = npc:GetAttribute("Goal"), npc:GetAttribute("QuestStat")
		if player:GetAttribute(quest) == "ready" then
			player:SetAttribute(quest, "done")
			stat(player, what).Value -= goal
			stat(player, npc:GetAttribute("RewardStat")).Value += npc:GetAttribute("Reward")
			remote:FireClient(player, npc.Name, npc:GetAttribute("DoneLine"))
		elseif state == "done" then
			remote:FireClient(player, npc.Name, "Thank you again, hero!")
		else
			remote:FireClient(player, npc.Name, `You have {stat(player, what).Value} of {goal} {what}. Keep going!`)
		end
	end)
end)
]==]

local TALK = [==[
-- The box in which people talk. The server sends a name, one or more lines, and the answers to choose from.
local Players = game:GetService("Players")
local remote = game:GetService("ReplicatedStorage"):WaitForChild("BVL_Dialogue")

local function make(class, parent, properties)
	local object = Instance.new(class)
	for property, value in properties do
		object[property] = value
	end
	object.Parent = parent
	return object
end
local function round(object)
	make("UICorner", object, { CornerRadius = UDim.new(0, 16) })
	return object
end

local screen = make("ScreenGui", Players.LocalPlayer:WaitForChild("PlayerGui"), { Name = "BVL_Talk", ResetOnSpawn = false })
local box = round(make("Frame", screen, {
	AnchorPoint = Vector2.new(0.5, 1), Position = UDim2.new(0.5, 0, 1, -72), Size = UDim2.fromScale(0.7, 0),
	BackgroundColor3 = Color3.fromRGB(40, 40, 70), BorderSizePixel = 0, Visible = false,
}))
make("UISizeConstraint", box, { MaxSize = Vector2.new(620, 600) })
make("UIListLayout", box, { Padding = UDim.new(0, 8), SortOrder = Enum.SortOrder.LayoutOrder })
make("UIPadding", box, {
	PaddingTop = UDim.new(0, 12), PaddingBottom = UDim.new(0, 12), PaddingLeft = UDim.new(0, 16), PaddingRight = UDim.new(0, 16),
})

local function write(class, text, height, color, order)
	return make(class, box, {
		Text = text, Size = UDim2.new(1, 0, 0, height), LayoutOrder = order, TextWrapped = true, BorderSizePixel = 0,
		Font = Enum.Font.FredokaOne, TextSize = 24, TextColor3 = color, BackgroundTransparency = 1,
	})
end
local title = write("TextLabel", "", 28, Color3.fromRGB(255, 215, 90), 1)
local line = write("TextLabel", "", 64, Color3.new(1, 1, 1), 2)

local buttons = {}
local function offer(text, run)
	local button = round(write("TextButton", text, 46, Color3.new(1, 1, 1), 3 + #buttons))
	button.BackgroundTransparency = 0
	button.BackgroundColor3 = Color3.fromRGB(95, 105, 230)
	button.Activated:Connect(run)
	table.insert(buttons, button)
end

local function show(name, lines, choices, at)
	for _, button in buttons do
		button:Destroy()
	end
	buttons = {}
	lines = if type(lines) == "table" then lines else { lines }
	box.Visible = name ~= nil and lines[at] ~= nil
	if not box.Visible then
		return
	end
	title.Text, line.Text = name, tostring(lines[at])
	if at < #lines then
		offer("Next", function()
			show(name, lines, choices, at + 1)
		end)
	elseif choices then
		for i, choice in choices do
			offer(choice, function()
				remote:FireServer(i)
			end)
		end
	else
		offer("Bye!", function()
			show(nil)
		end)
	end
	box.Size = UDim2.new(0.7, 0, 0, 132 + 54 * #buttons)
end
remote.OnClientEvent:Connect(function(name, lines, choices)
	show(name, lines, choices, 1)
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
	local npc = person(CONFIG.Name, CONFIG.Position, CONFIG.Color)
	prompt(npc.PrimaryPart, "Talk", CONFIG.Name)
	local sign = label(npc.Head, "!", 3.6, Color3.fromRGB(255, 215, 50))
	sign.Parent.Name = "Mark"
	npc:SetAttribute("Lines", game:GetService("HttpService"):JSONEncode(CONFIG.Lines))
	for _, name in { "Goal", "QuestStat", "Reward", "RewardStat", "DoneLine" } do
		npc:SetAttribute(name, CONFIG[name])
	end
	npc:AddTag("BVLQuestNPC")
	shared("RemoteEvent", "BVL_Dialogue", game:GetService("ReplicatedStorage"))
	shared("LocalScript", "BVL_Talk", game:GetService("StarterPlayer").StarterPlayerScripts, TALK)
	shared("Script", "BVL_Quests", game:GetService("ServerScriptService"), SERVER)
	return `Workspace.{npc.Name} at {CONFIG.Position}`
end

-- One step of Studio's undo; what fails leaves nothing behind.
local history = game:GetService("ChangeHistoryService")
local asked, recording = pcall(history.TryBeginRecording, history, "Vellumo recipe: quest npc")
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
return if done then `BVL_RECIPE_OK quest_npc {result}` else error(result, 0)
