-- @id npc_dialogue
-- @title NPC conversation with choices: a character you talk to, branching answers, and quests or events from the talk
-- @tags npc conversation, conversation, branching choices, dialogue choices, talking npc, story npc, chat with npc, choices, story choices
-- @use Somebody at Position (feet) with a Talk button. Tree holds the nodes by id, beginning with "start": {"start":{"text":"Hi!","choices":[["Any work?","job"],["Bye!","end"]]},"job":{"text":"Find my hat.","quest":"hat","event":"hat_wanted"}}. A node without choices ends the talk. quest sets the player attribute BVLQuest_<quest> to "active"; event fires ServerStorage.BVL_DialogueEvent with player, NPC name and event. For a plain talk give Lines instead: ["Hello!","Nice day."].
-- @config Name:string= who it is (Mayor Pip unless given)
-- @config Position:Vector3=10,0,-10 where the feet stand
-- @config Color:Color3=90,140,255 of the shirt
-- @config Tree:table={} nodes by id (a welcome with a quest unless given)
-- @config Lines:table={} texts, used when Tree is empty

-- Somebody to talk with, who lets players choose their answers.
local CONFIG = {
	Name = "Mayor Pip",
	Position = Vector3.new(10, 0, -10),
	Color = Color3.fromRGB(90, 140, 255),
	Tree = {},
	Lines = {},
}
for name, value in OVERRIDES do
	CONFIG[name] = value
end

local WELCOME = {
	start = {
		text = "Welcome to our town! What brings you here?",
		choices = { { "Any work for me?", "work" }, { "Just looking around.", "bye" } },
	},
	work = {
		text = "Oh yes! Some stars fell from the sky last night. Can you find them?",
		quest = "lost_stars",
		event = "quest_given",
	},
	bye = { text = "Have a lovely day!" },
}

local SERVER = [==[
-- Runs every model with the tag BVLTalkNPC. Its attribute Tree holds the talk; players only send a number.
local Http = game:GetService("HttpService")
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")
local remote = game:GetService("ReplicatedStorage"):WaitForChild("BVL_Dialogue")
local told = game:GetService("ServerStorage"):WaitForChild("BVL_DialogueEvent")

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

-- Who talks: with whom, and the choices that are open.
local talks = {}

local function say(player, npc, tree, id)
	local node = tree[id]
	if type(node) ~= "table" then
		talks[player] = nil
		remote:FireClient(player, nil)
		return
	end
	if node.quest then
		player:SetAttribute(`BVLQuest_{string.gsub(tostring(node.quest), "[^%w_]", "_")}`, "active")
	end
	if node.event then
		told:Fire(player, npc.Name, node.event)
	end
	local texts, ways = {}, {}
	for _, choice in if type(node.choices) == "table" then node.choices else {} do
		if type(choice) == "table" and choice[1] then
			table.insert(texts, tostring(choice[1]))
			table.insert(ways, tostring(choice[2]))
		end
	end
	talks[player] = if #ways > 0 then { npc = npc, tree = tree, ways = ways } else nil
	remote:FireClient(player, npc.Name, node.text or "...", if #texts > 0 then texts else nil)
end

each("BVLTalkNPC", function(npc)
	local tree = Http:JSONDecode(npc:GetAttribute("Tree"))
	npc:FindFirstChildWhichIsA("ProximityPrompt", true).Triggered:Connect(function(player)
		say(player, npc, tree, "start")
	end)
end)

remote.OnServerEvent:Connect(function(player, number)
	local talk = talks[player]
	local way = talk and talk.ways[number]
	if way then
		say(player, talk.npc, talk.tree, way)
	end
end)

Players.PlayerRemoving:Connect(function(player)
	talks[player] = nil
end)

-- Whoever walks away has ended the talk.
while task.wait(1) do
	for player, talk in talks do
		if player:DistanceFromCharacter(talk.npc:GetPivot().Position) > 25 then
			talks[player] = nil
			remote:FireClient(player, nil)
		end
	end
end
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

local function treeOf()
	if next(CONFIG.Tree) ~= nil then
		return CONFIG.Tree
	elseif #CONFIG.Lines == 0 then
		return WELCOME
	end
	return { start = { text = CONFIG.Lines } }
end

local function build()
	local npc = person(CONFIG.Name, CONFIG.Position, CONFIG.Color)
	prompt(npc.PrimaryPart, "Talk", CONFIG.Name)
	npc:SetAttribute("Tree", game:GetService("HttpService"):JSONEncode(treeOf()))
	npc:AddTag("BVLTalkNPC")
	shared("RemoteEvent", "BVL_Dialogue", game:GetService("ReplicatedStorage"))
	shared("BindableEvent", "BVL_DialogueEvent", game:GetService("ServerStorage"))
	shared("LocalScript", "BVL_Talk", game:GetService("StarterPlayer").StarterPlayerScripts, TALK)
	shared("Script", "BVL_Dialogues", game:GetService("ServerScriptService"), SERVER)
	return `Workspace.{npc.Name} at {CONFIG.Position}`
end

-- One step of Studio's undo; what fails leaves nothing behind.
local history = game:GetService("ChangeHistoryService")
local asked, recording = pcall(history.TryBeginRecording, history, "Vellumo recipe: npc dialogue")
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
return if done then `BVL_RECIPE_OK npc_dialogue {result}` else error(result, 0)
