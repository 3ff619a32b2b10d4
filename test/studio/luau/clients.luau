-- What players do at their own computers: press buttons and keys, and what their screens show.
local Enum = require("types/enums")
local Grid = require("grid")
local Layout = require("layout")
local Objects = require("objects")
local Scheduler = require("scheduler")
local Signals = require("signals")
local Tree = require("tree")
local Vectors = require("types/vectors")

local KEY = Objects.KEY
local methods = Tree.methods
local Clients = {}

local function service(name) return Tree.game:GetService(name) end
local function as(player, run, ...) return Scheduler.callAs({ side = player }, run, ...) end
Clients.as = as

local function plain(kind, members)
	return Objects.new({ kind = "Instance", class = { name = kind, is = { Instance = true } } }, {
		__index = function(_, key)
			if members[key] == nil then
				error(`{key} is not a valid member of {kind}`, 2)
			end
			return members[key]
		end,
	})
end
Clients.plain = plain

local function input(kind, key, state)
	return plain("InputObject", {
		UserInputType = Enum.UserInputType[kind], KeyCode = key or Enum.KeyCode.Unknown,
		UserInputState = state, Position = vector.zero, Delta = vector.zero,
	})
end

-- ---- Screens ----

local function shown(object)
	while object do
		local record = object[KEY]
		if record.class.is.GuiObject and not object.Visible then
			return false
		elseif record.class.is.LayerCollector then
			return object.Enabled
		end
		object = record.parent
	end
	return false
end

local function textOf(object)
	if object:IsA("TextLabel") or object:IsA("TextButton") or object:IsA("TextBox") then
		return object.Text
	end
	return nil
end

local function all(player)
	local found = {}
	for _, object in as(player, function() return player.PlayerGui:GetDescendants() end) do
		if object:IsA("GuiObject") and as(player, shown, object) then
			table.insert(found, object)
		end
	end
	return found
end

-- The texts that a player reads on the screen, in their order.
function Clients.screen(player)
	local texts = {}
	for _, object in all(player) do
		local text = as(player, textOf, object)
		if text and text ~= "" then
			table.insert(texts, text)
		end
	end
	return texts
end

local function holds(button, text)
	if button.Name == text or textOf(button) == text then
		return true
	end
	for _, inside in button:GetDescendants() do
		if textOf(inside) == text then
			return true
		end
	end
	return false
end

local function buttonWith(player, text)
	local names = {}
	for _, object in all(player) do
		if object:IsA("GuiButton") then
			if as(player, holds, object, text) then
				return object
			end
			table.insert(names, as(player, function() return textOf(object) or object.Name end))
		end
	end
	return error(`{player.Name} sees no button "{text}", only: {table.concat(names, ", ")}`, 4)
end

-- ---- Pressing ----

local function near(player, object, reach)
	local part = if object.Parent:IsA("Attachment") then object.Parent.Parent
		elseif object.Parent:IsA("Model") then object.Parent.PrimaryPart or object.Parent:FindFirstChildWhichIsA("BasePart", true)
		else object.Parent
	local box, at = Grid.boxOf(part[KEY]), player.Character.HumanoidRootPart.Position
	local far = vector.magnitude(vector.max(box.low, vector.min(box.high, at)) - at)
	if far > reach then
		error(`{player.Name} is {math.round(far)} studs away from {object:GetFullName()}, which reaches {reach}`, 4)
	end
end

local function both(player, object, event, ...)
	Tree.fireTo(Signals.SERVER, object, event, ...)
	Tree.fireTo(player, object, event, ...)
end

local PRESS = {
	GuiButton = function(player, button)
		if not as(player, shown, button) then
			error(`{player.Name} does not see {button.Name}`, 4)
		elseif not as(player, function() return button.Active and button.Interactable end) then
			return
		end
		local click = input("MouseButton1", nil, Enum.UserInputState.Begin)
		for _, event in { "MouseButton1Down", "MouseButton1Up", "MouseButton1Click" } do
			Tree.fireTo(player, button, event, 0, 0)
		end
		Tree.fireTo(player, button, "Activated", click, 1)
	end,
	ProximityPrompt = function(player, prompt)
		if not prompt.Enabled then
			error(`{prompt:GetFullName()} is not enabled`, 4)
		end
		near(player, prompt, prompt.MaxActivationDistance)
		both(player, prompt, "PromptButtonHoldBegan", player)
		if prompt.HoldDuration > 0 then
			Scheduler.wait(prompt.HoldDuration)
		end
		both(player, prompt, "PromptButtonHoldEnded", player)
		both(player, prompt, "Triggered", player)
		both(player, prompt, "TriggerEnded", player)
	end,
	ClickDetector = function(player, detector)
		near(player, detector, detector.MaxActivationDistance)
		both(player, detector, "MouseClick", player)
	end,
	Tool = function(player, tool)
		if tool.Parent ~= player.Character then
			player.Character.Humanoid:EquipTool(tool)
			Scheduler.wait()
		end
		if tool.Enabled then
			both(player, tool, "Activated")
		end
	end,
}

local function pressKey(player, key)
	local kind = if string.find(key.Name, "^Mouse") then "MouseButton1" else "Keyboard"
	local down, up = input(kind, key, Enum.UserInputState.Begin), input(kind, key, Enum.UserInputState.End)
	local handled = Clients.act(player, key, down)
	Tree.fireTo(player, service("UserInputService"), "InputBegan", down, handled)
	Scheduler.wait()
	Clients.act(player, key, up)
	Tree.fireTo(player, service("UserInputService"), "InputEnded", up, handled)
	if key == Enum.KeyCode.Space then
		player.Character.Humanoid.Jump = true
		Tree.fireTo(player, service("UserInputService"), "JumpRequest")
	end
end

-- What a player presses: a button by its text or name, or itself; a prompt, a click detector, a tool, a key.
function Clients.press(player, what)
	if type(what) == "string" then
		PRESS.GuiButton(player, buttonWith(player, what))
	elseif Objects.typeof(what) == "EnumItem" then
		pressKey(player, what)
	else
		for class, press in PRESS do
			if what:IsA(class) then
				press(player, what)
			end
		end
	end
	Scheduler.wait()
end

-- ---- Keys, mouse and screen sizes for their scripts ----

local actions = {}
local function keysHeld() return {} end
methods.UserInputService = {
	IsKeyDown = function() return false end,
	GetKeysPressed = keysHeld,
	GetMouseLocation = function() return Vectors.Vector2.new(640, 360) end,
	GetMouseDelta = function() return Vectors.Vector2.zero end,
	IsMouseButtonPressed = function() return false end,
	GetGamepadConnected = function() return false end,
	GetLastInputType = function() return Enum.UserInputType.Keyboard end,
	GetFocusedTextBox = function() return nil end,
}
methods.ContextActionService = {
	BindAction = function(_, name, run, _, ...)
		table.insert(actions, 1, {
			name = name, run = run, keys = { ... }, context = Scheduler.context, side = Scheduler.context.side,
		})
	end,
	BindActionAtPriority = function(service, name, run, touch, _, ...)
		methods.ContextActionService.BindAction(service, name, run, touch, ...)
	end,
	UnbindAction = function(_, name)
		for i = #actions, 1, -1 do
			if actions[i].name == name and actions[i].side == Scheduler.context.side then
				table.remove(actions, i)
			end
		end
	end,
	SetTitle = function() end, SetImage = function() end, SetPosition = function() end,
	SetDescription = function() end, GetButton = function() return nil end,
}
function Clients.forget() table.clear(actions) end

-- Runs what a script bound to this key; answers whether it took the key for itself.
function Clients.act(player, key, object)
	for _, action in actions do
		if action.side == player and table.find(action.keys, key) then
			local answer = Scheduler.callAs(action.context, action.run, action.name, object.UserInputState, object)
			return answer ~= Enum.ContextActionResult.Pass
		end
	end
	return false
end

function Clients.mouse(player)
	player[KEY].mouse = player[KEY].mouse or plain("Mouse", {
		Button1Down = Signals.new("Button1Down"), Button1Up = Signals.new("Button1Up"),
		Move = Signals.new("Move"), KeyDown = Signals.new("KeyDown"), X = 640, Y = 360,
		Hit = Tree.workspace.Baseplate.CFrame, Icon = "", ViewSizeX = 1280, ViewSizeY = 720,
	})
	return player[KEY].mouse
end

methods.GuiService = {
	GetGuiInset = function() return Vectors.Vector2.new(0, 36), Vectors.Vector2.zero end,
	IsTenFootInterface = function() return false end,
}
methods.StarterGui = {
	SetCore = function() end, SetCoreGuiEnabled = function() end, GetCoreGuiEnabled = function() return true end,
	GetCore = function() return nil end,
}
local function measured(first)
	return {
		function(object)
			local room = Layout.roomOf(object)
			return if room then Vectors.Vector2.new(room[first], room[first + 1]) else Vectors.Vector2.zero
		end,
	}
end
Tree.computed.GuiObject = { AbsolutePosition = measured(1), AbsoluteSize = measured(3) }
Tree.computed.LayerCollector = {
	AbsoluteSize = { function() return Vectors.Vector2.new(1280, 720) end },
}
methods.GuiObject = {
	TweenPosition = function(object, goal) object.Position = goal end,
	TweenSize = function(object, goal) object.Size = goal end,
}
methods.TextBox = { CaptureFocus = function() end, ReleaseFocus = function() end, IsFocused = function() return false end }

return Clients
