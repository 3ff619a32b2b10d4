-- What the services of a place can do, and the objects that scripts talk through.
local Enum = require("types/enums")
local History = require("history")
local Json = require("json")
local Objects = require("objects")
local Scheduler = require("scheduler")
local Signals = require("signals")
local Tree = require("tree")

local methods = Tree.methods
local Services = { playing = false }

methods.ServiceProvider = {
	FindService = function(game, name) return game:FindFirstChildOfClass(name) end,
	GetService = function(game, name)
		local service = game:FindFirstChildOfClass(name)
		if service then
			return service
		end
		local class = Tree.classes[name]
		if not class or class.creatable or class.base ~= Tree.classes.Instance then
			error(`'{name}' is not a valid Service name`, 2)
		end
		return Tree.new(name, game)
	end,
}
methods.DataModel = {
	BindToClose = function() end,
	IsLoaded = function() return true end,
}
Tree.computed.DataModel = {
	Workspace = { function(game) return game:FindFirstChildOfClass("Workspace") end },
}

methods.RunService = {
	IsRunning = function() return Services.playing end,
	IsRunMode = function() return false end,
	IsEdit = function() return not Services.playing end,
	IsStudio = function() return true end,
	IsServer = function() return true end,
	IsClient = function() return not Services.playing end,
}
local runService
Scheduler.onFrame = function(step)
	runService = runService or Tree.game:GetService("RunService")
	Tree.fire(runService, "Stepped", Scheduler.now, step)
	for _, event in { "PreSimulation", "Heartbeat", "PostSimulation" } do
		Tree.fire(runService, event, step)
	end
end

local function check(done, what)
	if not done then
		error(what, 3)
	end
end

methods.ChangeHistoryService = {
	TryBeginRecording = function(service, name, displayName)
		check(type(name) == "string", "Argument 1 missing or nil")
		local id = if Services.playing then nil else History.begin(name)
		if id then
			Tree.fire(service, "OnRecordingStarted", name, displayName)
		end
		return id
	end,
	FinishRecording = function(service, id, operation)
		check(Objects.typeof(operation) == "EnumItem", "Unable to cast value to FinishRecordingOperation")
		local recording = History.recording
		check(History.finish(id, operation.Name), `There is no recording in progress with the identifier {id}`)
		Tree.fire(service, "OnRecordingFinished", recording.name, nil, recording.id, operation)
	end,
	IsRecordingInProgress = function(_, id)
		return History.recording ~= nil and (id == nil or History.recording.id == id)
	end,
	SetWaypoint = function(_, name)
		if not Services.playing then
			History.cut(name)
		end
	end,
	ResetWaypoints = History.reset,
	SetEnabled = function(_, enabled)
		History.enabled = enabled
		History.reset()
	end,
	GetCanUndo = function() return History.last() ~= nil, History.last() end,
	GetCanRedo = function() return History.next() ~= nil, History.next() end,
	Undo = function(service) Tree.fire(service, "OnUndo", History.undo()) end,
	Redo = function(service) Tree.fire(service, "OnRedo", History.redo()) end,
}

-- The service has methods of its own by the names that every object has.
local own = methods.Instance
methods.CollectionService = {
	GetTagged = function(_, tag)
		local found = {}
		for _, object in Tree.game:GetDescendants() do
			if own.HasTag(object, tag) then
				table.insert(found, object)
			end
		end
		return found
	end,
	GetTags = function(_, object) return own.GetTags(object) end,
	HasTag = function(_, object, tag) return own.HasTag(object, tag) end,
	AddTag = function(_, object, tag) own.AddTag(object, tag) end,
	RemoveTag = function(_, object, tag) own.RemoveTag(object, tag) end,
	GetInstanceAddedSignal = function(_, tag) return Tree.signal(Tree.game, `added {tag}`) end,
	GetInstanceRemovedSignal = function(_, tag) return Tree.signal(Tree.game, `removed {tag}`) end,
}

local selected = {}
methods.Selection = {
	Get = function() return table.clone(selected) end,
	Set = function(service, objects)
		selected = table.clone(objects)
		Tree.fire(service, "SelectionChanged")
	end,
}

methods.HttpService = {
	JSONEncode = function(_, value) return Json.encode(value) end,
	JSONDecode = function(_, text) return Json.decode(text) end,
	GenerateGUID = function(_, wrapped)
		local id = string.gsub("XXXXXXXX-XXXX-4XXX-XXXX-XXXXXXXXXXXX", "X", function()
			return string.format("%X", math.random(0, 15))
		end)
		return if wrapped == false then id else `\{{id}}`
	end,
	UrlEncode = function(_, text)
		return (string.gsub(text, "[^%w_%-%.~]", function(char)
			return string.format("%%%02X", string.byte(char))
		end))
	end,
}

methods.MarketplaceService = {
	UserOwnsGamePassAsync = function() return false end,
	PromptGamePassPurchase = function() end,
	PromptProductPurchase = function() end,
}
methods.Chat = { Chat = function() end }
methods.TextChatService = { DisplayBubble = function() end }
methods.Lighting = {
	GetMinutesAfterMidnight = function(lighting) return lighting.ClockTime * 60 end,
	SetMinutesAfterMidnight = function(lighting, minutes) lighting.ClockTime = minutes / 60 % 24 end,
}
Tree.computed.Lighting = {
	TimeOfDay = {
		function(lighting)
			local time = lighting.ClockTime
			return string.format("%02d:%02d:%02d", time, time * 60 % 60, math.round(time * 3600) % 60)
		end,
		function(lighting, time)
			local hours, minutes, seconds = string.match(time, "^(%d+):?(%d*):?(%d*)$")
			lighting.ClockTime = hours + (tonumber(minutes) or 0) / 60 + (tonumber(seconds) or 0) / 3600
		end,
	},
}

methods.Debris = {
	AddItem = function(_, object, seconds) Scheduler.delay(seconds or 10, object.Destroy, object) end,
}
methods.Teams = {
	GetTeams = function(teams)
		local found = {}
		for _, child in teams:GetChildren() do
			if child:IsA("Team") then
				table.insert(found, child)
			end
		end
		return found
	end,
}

-- ---- Tweens: each property goes from what it is to its goal in even steps ----

local function between(from, to, alpha)
	if type(from) == "number" or type(from) == "vector" then
		return from + (to - from) * alpha
	elseif type(from) == "boolean" then
		return if alpha < 1 then from else to
	end
	return from:Lerp(to, alpha)
end

local tweenEvents = {
	__index = function(tween, key)
		local record = Objects.record(tween)
		if key == "Completed" or key == "PlaybackState" or key == "Instance" or key == "TweenInfo" then
			return record[key]
		elseif key == "Cancel" or key == "Pause" then
			return function()
				record.run += 1
				record.PlaybackState = Enum.PlaybackState[if key == "Cancel" then "Cancelled" else "Paused"]
			end
		elseif key == "Play" then
			return function() record.play() end
		end
		error(`{key} is not a valid member of Tween`, 2)
	end,
}

methods.TweenService = {
	Create = function(_, object, info, goals)
		for name in goals do
			local _ = object[name]
		end
		local record = {
			kind = "Instance", Instance = object, TweenInfo = info,
			Completed = Signals.new("Completed"), run = 0, PlaybackState = Enum.PlaybackState.Begin,
		}
		function record.play()
			record.run += 1
			record.PlaybackState = Enum.PlaybackState.Playing
			local run, start = record.run, {}
			for name in goals do
				start[name] = object[name]
			end
			-- Answers false when another Play, a Pause or a Cancel has taken over.
			local function go(back)
				local passed = 0
				while passed < info.Time do
					passed += Scheduler.wait()
					if record.run ~= run then
						return false
					end
					local alpha = math.min(passed / info.Time, 1)
					for name, goal in goals do
						object[name] = between(start[name], goal, if back then 1 - alpha else alpha)
					end
				end
				return true
			end
			Scheduler.spawn(function()
				local round = 0
				while info.RepeatCount < 0 or round <= info.RepeatCount do
					if info.DelayTime > 0 then
						Scheduler.wait(info.DelayTime)
					end
					if not go(false) or (info.Reverses and not go(true)) then
						return
					end
					round += 1
				end
				record.PlaybackState = Enum.PlaybackState.Completed
				Signals.fire(record.Completed, record.PlaybackState)
			end)
		end
		return Objects.new(record, tweenEvents)
	end,
}

-- ---- What scripts talk through ----

methods.BindableEvent = { Fire = function(event, ...) Tree.fire(event, "Event", ...) end }
methods.BindableFunction = { Invoke = function(bindable, ...) return bindable.OnInvoke(...) end }
methods.BaseRemoteEvent = {
	FireServer = function(event, ...) Tree.fire(event, "OnServerEvent", ...) end,
	FireClient = function(event, _, ...) Tree.fire(event, "OnClientEvent", ...) end,
	FireAllClients = function(event, ...) Tree.fire(event, "OnClientEvent", ...) end,
}
methods.ParticleEmitter = { Emit = function() end, Clear = function() end }
methods.Sound = {
	Play = function(sound) sound.Playing = true end,
	Stop = function(sound) sound.Playing = false end,
}

return Services
