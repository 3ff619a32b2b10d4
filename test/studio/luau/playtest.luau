-- A playtest: a copy of the place in which scripts run and players are. Nothing of it stays.
local Bodies = require("bodies")
local Clients = require("clients")
local CFrame = require("types/cframe")
local Data = require("data")
local Grid = require("grid")
local History = require("history")
local Objects = require("objects")
local Physics = require("physics")
local Players = require("players")
local Report = require("report")
local Scheduler = require("scheduler")
local Scripts = require("scripts")
local Services = require("services")
local Tree = require("tree")
local wayOnFoot = require("paths")

local KEY = Objects.KEY
-- How long a server waits for what was bound to its end.
local LAST_SECONDS = 30

-- `onChange` hears of another place being the open one.
local Playtest = { onChange = nil, views = {} }
local edited, resumeEditing

local function open(game)
	Tree.use(game)
	Tree.forgetTags()
	Grid.use(Tree.workspace)
	Bodies.use(Tree.workspace)
	Playtest.onChange()
end

function Playtest.isOn() return edited ~= nil end

-- `published` plays on a server of Roblox instead of in Studio.
function Playtest.start(published)
	History.cut()
	edited, resumeEditing = Tree.game, Scheduler.fresh()
	local copy = Tree.copy(edited, true)
	Data.published = published or edited.PlaceId ~= 0
	if Data.published and edited.PlaceId == 0 then
		copy[KEY].properties.PlaceId, copy[KEY].properties.GameId = 1, 1
	end
	Tree.plays, Services.playing, Services.live = true, true, published
	math.randomseed(1)
	Scripts.reset()
	open(copy)
	Physics.use()
	Scripts.begin()
	Scheduler.settle()
end

function Playtest.stop()
	-- What was bound to the end still finds the players, who leave meanwhile.
	local left = 0
	for _, closing in Services.closing do
		left += 1
		Scheduler.callAs(closing.context, Scheduler.spawn, function()
			closing.run()
			left -= 1
		end)
	end
	for _, player in Scripts.players() do
		Tree.fire(Tree.game:GetService("Players"), "PlayerRemoving", player)
	end
	Scheduler.settle()
	local from = Scheduler.now
	while left > 0 and Scheduler.now - from < LAST_SECONDS do
		Scheduler.advance(1 / 60)
	end
	resumeEditing()
	Tree.plays, Services.playing, Services.live = false, false, false
	Data.failing, Data.slow = nil, 0
	Services.forget()
	Clients.forget()
	Players.forget()
	open(edited)
	edited = nil
end

-- ---- What a test does with the players, as `studio` ----

local function placeOf(target)
	if type(target) == "vector" then
		return target
	end
	local box = if target:IsA("BasePart") then target elseif target:IsA("Model") then nil else
		error(`{target} is neither a position nor a part nor a model`, 3)
	if box then
		return box.Position + vector.create(0, Grid.boxOf(box[KEY]).high.Y - box.Position.Y, 0)
	end
	return target:GetPivot().Position
end

local function humanoidOf(player)
	local humanoid = player.Character and player.Character:FindFirstChildOfClass("Humanoid")
	return if humanoid and humanoid.Health > 0 then humanoid else error(`{player.Name} is not alive`, 3)
end

local function walk(player, target)
	local goal = placeOf(target)
	local root = humanoidOf(player).RootPart
	local way = wayOnFoot(root.Position, goal)
	if not way then
		error(`{player.Name} finds no way on foot from {root.Position} to {goal}`, 2)
	end
	for i = 2, #way do
		local humanoid = humanoidOf(player)
		if way[i].Action.Name == "Jump" then
			humanoid.Jump = true
		end
		repeat
			humanoid:MoveTo(way[i].Position)
		until humanoid.MoveToFinished:Wait() or humanoid.Health <= 0
	end
end

Playtest.studio = table.freeze({
	-- Objects of any class, and properties that are read-only to scripts, such as PlaceId.
	new = Tree.new, set = Tree.set, fire = Tree.fire,
	join = Players.join, leave = Players.leave,
	-- Runs a function at a player's own computer.
	as = Clients.as,
	press = Clients.press, screen = Clients.screen,
	-- Walks there round what stands in the way, or stands there at once.
	walk = walk,
	put = function(player, target)
		local root = humanoidOf(player).RootPart
		root.AssemblyLinearVelocity = vector.zero
		player.Character:PivotTo(root.CFrame.Rotation + placeOf(target) + vector.create(0, 3, 0))
		Scheduler.wait(0.1)
	end,
	touch = function(part, other)
		Tree.fire(part, "Touched", other)
		Tree.fire(other, "Touched", part)
		Scheduler.wait()
	end,
	-- Takes a picture, which the answer brings as a view: of a player's own screen, or from a point to another.
	look = function(from, to)
		local view
		if type(from) == "vector" then
			view = Report.view(CFrame.lookAt(from, to))
		else
			view = Clients.as(from, Report.playerView, from, { 1280, 720 })
		end
		table.insert(Playtest.views, view)
	end,
	say = function(player, text) Tree.fire(player, "Chatted", text) end,
	drive = function(seat, throttle, steer)
		for name, value in { Throttle = math.sign(throttle), ThrottleFloat = throttle, Steer = math.sign(steer), SteerFloat = steer } do
			Tree.set(seat, name, value)
		end
	end,
	-- The data of a published place: what a store holds, and how the service behaves.
	saved = Data.read, save = Data.write,
	data = function(how) Data.failing, Data.slow = how.fails, how.slow or 0 end,
})

-- ---- What Studio's tools do in a playtest that one of them started ----

local function me() return Scripts.players()[1] or error("No player is there.", 0) end
local function find(path)
	local object = Tree.game
	for name in string.gmatch(string.gsub(string.gsub(path, "^game%.", ""), "^LocalPlayer", `Players.{me().Name}`), "[^%.]+") do
		object = object and Clients.as(me(), object.FindFirstChild, object, name)
	end
	return object or error(`There is nothing at {path}`, 0)
end

Playtest.tools = {
	character_navigation = function(args)
		walk(me(), if args.instance_path then find(args.instance_path) else vector.create(args.x, args.y, args.z))
		return `The character is at {me().Character:GetPivot().Position}`
	end,
	user_keyboard_input = function(args)
		for _, action in args.actions do
			if action.action == "keyPress" or action.action == "keyDown" then
				Clients.press(me(), require("types/enums").KeyCode[action.key_code])
			elseif action.action == "textInput" then
				local box = find(action.instance_path)
				Clients.as(me(), function() box.Text = action.text_inputs end)
				Tree.fireTo(me(), box, "FocusLost", true)
			end
			Scheduler.wait((action.wait_time_ms or 0) / 1000)
		end
		return "Done"
	end,
	user_mouse_input = function(args)
		local over
		for _, action in args.actions do
			if action.instance_path then
				over = find(action.instance_path)
			end
			if action.action == "mouseButtonClick" then
				Clients.press(me(), over or error("This Studio clicks on what instance_path names.", 0))
			end
			Scheduler.wait((action.wait_time_ms or 0) / 1000)
		end
		return "Done"
	end,
}
return Playtest
