-- What the services of a place can do, and the objects that scripts talk through.
local Clients = require("clients")
local Data = require("data")
local Enum = require("types/enums")
local History = require("history")
local Json = require("json")
local Objects = require("objects")
local Physics = require("physics")
local Scheduler = require("scheduler")
local Signals = require("signals")
local Tree = require("tree")
local Vectors = require("types/vectors")

local methods = Tree.methods
-- `playing` is a playtest, on a published server when `Data.published` too; `closing` holds what has to
-- run at its end.
local Services = { playing = false, closing = {} }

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
	BindToClose = function(_, run) table.insert(Services.closing, { run = run, context = Scheduler.context }) end,
	IsLoaded = function() return true end,
}
Tree.computed.DataModel = {
	Workspace = { function(game) return game:FindFirstChildOfClass("Workspace") end },
}

local bound = {}
methods.RunService = {
	IsRunning = function() return Services.playing end,
	IsRunMode = function() return false end,
	IsEdit = function() return not Services.playing end,
	IsStudio = function() return not Services.live end,
	IsServer = function() return Scheduler.context.side == nil end,
	IsClient = function() return Scheduler.context.side ~= nil or not Services.playing end,
	BindToRenderStep = function(_, name, _, run)
		if not Scheduler.context.side then
			error("RunService:BindToRenderStep can only be called from a local script", 2)
		end
		bound[`{name} {Scheduler.context.side}`] = { run = run, context = Scheduler.context }
	end,
	UnbindFromRenderStep = function(_, name) bound[`{name} {Scheduler.context.side}`] = nil end,
}
for _, event in { "RenderStepped", "PreRender", "PreAnimation" } do
	Tree.signalRules[event] = function(_, signal)
		signal.check = function(side)
			if not side and Services.playing then
				error(`{event} event can only be used from local scripts`, 4)
			end
		end
	end
end
local place, service
Scheduler.onFrame = function(step)
	if place ~= Tree.game then
		place, service = Tree.game, Tree.game:GetService("RunService")
	end
	for name, each in bound do
		if each.context.ended then
			bound[name] = nil
		else
			Scheduler.callAs(each.context, Scheduler.spawn, each.run, step)
		end
	end
	if service[Objects.KEY].signals then
		Tree.fire(service, "RenderStepped", step)
		Tree.fire(service, "PreRender", step)
		Tree.fire(service, "PreAnimation", step)
		Tree.fire(service, "Stepped", Scheduler.now, step)
		Tree.fire(service, "PreSimulation", step)
		Tree.fire(service, "PostSimulation", step)
		Tree.fire(service, "Heartbeat", step)
	end
	if Services.playing and Scheduler.frame % Physics.EVERY == 0 then
		Physics.step()
	end
end
function Services.forget()
	table.clear(bound)
	Services.closing = {}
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
	GetTagged = function(_, tag) return Tree.tagged(tag) end,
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

methods.ParticleEmitter = { Emit = function() end, Clear = function() end }
methods.Sound = {
	Play = function(sound)
		sound.Playing = true
		Tree.fire(sound, "Played", sound.SoundId)
	end,
	Stop = function(sound) sound.Playing = false end,
	Pause = function(sound) sound.Playing = false end,
	Resume = function(sound) sound.Playing = true end,
}
-- Every sound that does not loop is over after a second.
Tree.computed.Sound = {
	IsPlaying = { function(sound) return Tree.get(sound, "Playing") end },
	Playing = {
		function(sound) return Tree.get(sound, "Playing") end,
		function(sound, playing)
			Tree.set(sound, "Playing", playing)
			if playing and not sound.Looped then
				Scheduler.delay(1, function()
					if sound.Playing then
						Tree.set(sound, "Playing", false)
						Tree.fire(sound, "Ended", sound.SoundId)
					end
				end)
			end
		end,
	},
}
methods.SoundService = { PlayLocalSound = function(_, sound) sound:Play() end }
methods.Animator = {
	LoadAnimation = function(_, animation)
		return Clients.plain("AnimationTrack", {
			Animation = animation, Play = function() end, Stop = function() end, AdjustSpeed = function() end,
			AdjustWeight = function() end, IsPlaying = false, Length = 1, Stopped = Signals.new("Stopped"),
			Looped = false, Priority = Enum.AnimationPriority.Action, Destroy = function() end,
			KeyframeReached = Signals.new("KeyframeReached"), Ended = Signals.new("Ended"),
		})
	end,
	GetPlayingAnimationTracks = function() return {} end,
}
methods.AnimationController = { LoadAnimation = methods.Animator.LoadAnimation }
methods.Highlight = {}
methods.PhysicsService = {
	RegisterCollisionGroup = function() end, CollisionGroupSetCollidable = function() end,
	IsCollisionGroupRegistered = function() return true end,
}
methods.BadgeService = {
	AwardBadge = function() return false end, UserHasBadgeAsync = function() return false end,
}
methods.TextService = {
	GetTextSize = function(_, text, size) return Vectors.Vector2.new(#text * size / 2, size) end,
	FilterStringAsync = function(_, text)
		local same = function() return text end
		return Clients.plain("TextFilterResult", {
			GetNonChatStringForBroadcastAsync = same, GetNonChatStringForUserAsync = same, GetChatForUserAsync = same,
		})
	end,
}

return Services
