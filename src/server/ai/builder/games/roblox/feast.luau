-- What one hears and sees when something goes well.
local COLORS = { Color3.fromRGB(255, 205, 60), Color3.fromRGB(255, 105, 180), Color3.fromRGB(64, 224, 208), Color3.fromRGB(120, 220, 80) }

local function ping(place, pitch)
	local sound = Instance.new("Sound")
	sound.SoundId = "rbxasset://sounds/electronicpingshort.wav"
	sound.PlaybackSpeed = pitch
	sound.Parent = place
	sound:Play()
	task.delay(2, sound.Destroy, sound)
end

local function confetti(place, paint, speed)
	local bits = Instance.new("ParticleEmitter")
	bits.Color = ColorSequence.new(paint)
	bits.Size = NumberSequence.new(0.5)
	bits.Lifetime = NumberRange.new(1, 2.5)
	bits.Speed = NumberRange.new(speed / 2, speed)
	bits.SpreadAngle = Vector2.new(180, 180)
	bits.Acceleration = Vector3.new(0, -14, 0)
	bits.RotSpeed = NumberRange.new(-200, 200)
	bits.LightEmission = 0.3
	bits.Rate = 0
	bits.Parent = place
	return bits
end

-- A few sparks where something was found, a higher sound for each one in a row, and a word for many.
local found = setmetatable({}, { __mode = "k" })
local function praise(player, at, paint)
	local last = found[player] or { time = 0, row = 0 }
	local now = os.clock()
	found[player] = { time = now, row = if now - last.time < 3 then last.row + 1 else 1 }
	local spot = Instance.new("Attachment")
	spot.Parent = workspace.Terrain
	spot.WorldPosition = at
	confetti(spot, paint, 14):Emit(12)
	task.delay(3, spot.Destroy, spot)
	ping(player.Character.PrimaryPart, 1 + math.min(found[player].row, 12) * 0.08)
	return if found[player].row % 4 == 1 and found[player].row > 1 then found[player].row .. " in a row!" else nil
end

-- The last thing is easy to see from afar, and a ray leads there.
local function pointTo(thing, player)
	if thing:FindFirstChild("Arrow") then
		return
	end
	local arrow = Instance.new("BillboardGui")
	arrow.Name = "Arrow"
	arrow.Size = UDim2.fromScale(5, 5)
	arrow.StudsOffsetWorldSpace = Vector3.yAxis * 6
	arrow.AlwaysOnTop = true
	local label = Instance.new("TextLabel")
	label.Size = UDim2.fromScale(1, 1)
	label.BackgroundTransparency = 1
	label.TextScaled = true
	label.TextColor3 = COLORS[1]
	label.TextStrokeTransparency = 0
	label.Text = "▼"
	label.Parent = arrow
	local from, to = Instance.new("Attachment"), Instance.new("Attachment")
	from.Parent, to.Parent = player.Character.PrimaryPart, thing
	local ray = Instance.new("Beam")
	ray.Attachment0, ray.Attachment1 = from, to
	ray.Color = ColorSequence.new(COLORS[1])
	ray.Width0, ray.Width1 = 0.4, 0.8
	ray.FaceCamera = true
	ray.LightEmission = 0.6
	ray.Parent = thing
	arrow.Destroying:Once(function()
		ray:Destroy()
		from:Destroy()
		to:Destroy()
	end)
	arrow.Parent = thing
end

-- Confetti falls, and what was found dances round the hero: `view` turns it.
local function feast(player, things, seconds)
	local root = player.Character and player.Character.PrimaryPart
	if not root then
		return
	end
	local stage = Instance.new("Part")
	stage.Name = "Feast"
	stage.Anchored = true
	stage.CanCollide = false
	stage.CanTouch = false
	stage.Transparency = 1
	stage.Size = Vector3.new(16, 1, 16)
	stage.Position = root.Position
	game:GetService("CollectionService"):AddTag(stage, "GameSpins")
	stage.Parent = workspace
	local high = Instance.new("Attachment")
	high.Position = Vector3.yAxis * 9
	high.Parent = stage
	for _, paint in COLORS do
		confetti(high, paint, 16).Rate = 22
	end
	local count = math.min(#things, 10)
	for i = 1, count do
		local dancer = things[i]:Clone()
		for _, tag in dancer:GetTags() do
			dancer:RemoveTag(tag)
		end
		dancer.Anchored = false
		dancer.CanTouch = false
		dancer.Massless = true
		for _, piece in { dancer, table.unpack(dancer:GetChildren()) } do
			if piece:IsA("BasePart") then
				piece.Transparency = piece:GetAttribute("Clear") or 0
			end
		end
		dancer.Parent = stage
		dancer.CFrame = stage.CFrame * CFrame.Angles(0, i / count * math.pi * 2, 0) * CFrame.new(0, 0.5, 7)
		local weld = Instance.new("Weld")
		weld.Part0, weld.Part1 = stage, dancer
		weld.C0 = stage.CFrame:ToObjectSpace(dancer.CFrame)
		weld.Parent = dancer
	end
	for i = 0, 5 do
		task.delay(i * 0.16, ping, stage, 1 + i * 0.15)
	end
	task.delay(seconds, stage.Destroy, stage)
end
