-- Tweens: each property goes from what it is to its goal.
local Enum = require("types/enums")
local Objects = require("objects")
local Scheduler = require("scheduler")
local Signals = require("signals")
local Tree = require("tree")

-- How far along in each style, going in.
local STYLES = {
	Linear = function(t) return t end,
	Sine = function(t) return 1 - math.cos(t * math.pi / 2) end,
	Quad = function(t) return t ^ 2 end,
	Cubic = function(t) return t ^ 3 end,
	Quart = function(t) return t ^ 4 end,
	Quint = function(t) return t ^ 5 end,
	Exponential = function(t) return if t == 0 then 0 else 2 ^ (10 * (t - 1)) end,
	Circular = function(t) return 1 - math.sqrt(1 - t * t) end,
	Back = function(t) return t * t * (2.70158 * t - 1.70158) end,
	Elastic = function(t)
		return if t == 0 or t == 1 then t else -(2 ^ (10 * t - 10)) * math.sin((t * 10 - 10.75) * 2 * math.pi / 3)
	end,
	Bounce = function(t)
		t = 1 - t
		local part = if t < 4 / 11 then 0 elseif t < 8 / 11 then 6 / 11 elseif t < 10 / 11 then 9 / 11 else 10.5 / 11
		local rest = if t < 4 / 11 then 0 elseif t < 8 / 11 then 0.75 elseif t < 10 / 11 then 0.9375 else 0.984375
		return 1 - (7.5625 * (t - part) ^ 2 + rest)
	end,
}
local function eased(info, t)
	local style, direction = STYLES[info.EasingStyle.Name], info.EasingDirection.Name
	if direction == "In" then
		return style(t)
	elseif direction == "Out" then
		return 1 - style(1 - t)
	end
	return if t < 0.5 then style(2 * t) / 2 else 1 - style(2 - 2 * t) / 2
end

local function between(from, to, alpha)
	if type(from) == "number" or type(from) == "vector" then
		return from + (to - from) * alpha
	elseif type(from) == "boolean" then
		return if alpha < 1 then from else to
	end
	return if alpha == 1 then to else from:Lerp(to, alpha)
end
local CAN = { number = true, boolean = true, Vector3 = true, Vector2 = true, CFrame = true, Color3 = true, UDim2 = true, UDim = true }

local events = {
	__index = function(tween, key)
		local record = Objects.record(tween)
		if key == "Completed" or key == "PlaybackState" or key == "Instance" or key == "TweenInfo" then
			return record[key]
		elseif key == "Cancel" or key == "Pause" then
			return function()
				if record.PlaybackState == Enum.PlaybackState.Playing then
					record.run += 1
					record.PlaybackState = Enum.PlaybackState[if key == "Cancel" then "Cancelled" else "Paused"]
					Signals.fire(record.Completed, nil, record.PlaybackState)
				end
			end
		elseif key == "Play" then
			return function() record.play() end
		elseif key == "Destroy" then
			return function() end
		end
		error(`{key} is not a valid member of Tween`, 2)
	end,
}

Tree.methods.TweenService = {
	GetValue = function(_, alpha, style, direction)
		return eased({ EasingStyle = style, EasingDirection = direction }, alpha)
	end,
	Create = function(_, object, info, goals)
		for name, goal in goals do
			local now = object[name]
			if not CAN[Objects.typeof(now)] or Objects.typeof(now) ~= Objects.typeof(goal) then
				error(`TweenService:Create property named '{name}' cannot be tweened due to type mismatch (property is a '{Objects.typeof(now)}', but given type is '{Objects.typeof(goal)}')`, 2)
			end
		end
		local record = {
			kind = "Instance", class = { name = "Tween", is = { Instance = true, Tween = true } }, Instance = object,
			TweenInfo = info, Completed = Signals.new("Completed"), run = 0, PlaybackState = Enum.PlaybackState.Begin,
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
				local from = Scheduler.now
				repeat
					Scheduler.wait()
					if record.run ~= run then
						return false
					end
					local t = if info.Time > 0 then math.min((Scheduler.now - from) / info.Time, 1) else 1
					local alpha = if t == 1 then 1 else eased(info, t)
					for name, goal in goals do
						object[name] = between(start[name], goal, if back then 1 - alpha else alpha)
					end
				until t == 1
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
				Signals.fire(record.Completed, nil, record.PlaybackState)
			end)
		end
		return Objects.new(record, events)
	end,
}
