-- What only moves for the eye: coins turn, and whoever walks swings arms and legs.
local Tags = game:GetService("CollectionService")
local player = game:GetService("Players").LocalPlayer

-- Of everybody: where they were, how far they have walked, and how fast they go now, from 0 to 1.
local places, walked, paces = {}, {}, {}
local rest = setmetatable({}, { __mode = "k" })
game:GetService("RunService").Heartbeat:Connect(function(passed)
	for _, thing in Tags:GetTagged("GameSpins") do
		if not thing:GetAttribute("Gone") then
			thing.CFrame = CFrame.new(thing.Position) * CFrame.Angles(0, passed * 2, 0) * thing.CFrame.Rotation
		end
	end
	local seen = {}
	for _, weld in Tags:GetTagged("GameLimb") do
		local owner = weld.Part0
		if owner and not seen[owner] then
			seen[owner] = true
			local way = (owner.Position - (places[owner] or owner.Position)) * Vector3.new(1, 0, 1)
			places[owner] = owner.Position
			walked[owner] = (walked[owner] or 0) + math.min(way.Magnitude, 2)
			paces[owner] = math.clamp((paces[owner] or 0) + (if way.Magnitude > 0.01 then 6 else -3) * passed, 0, 1)
		end
		if owner and paces[owner] > 0 then
			rest[weld] = rest[weld] or weld.C0
			weld.C0 = rest[weld] * CFrame.Angles(math.sin(walked[owner] * 0.9) * 0.7 * paces[owner] * weld:GetAttribute("Swings"), 0, 0)
		end
	end
	for owner in places do
		if not seen[owner] then
			places[owner], walked[owner], paces[owner] = nil, nil, nil
		end
	end
end)

-- The hero waves first, and dances after a win.
local function show(emote)
	local animate = player.Character and player.Character:FindFirstChild("Animate")
	local play = animate and animate:FindFirstChild("PlayEmote")
	if play then
		pcall(play.Invoke, play, emote)
	end
end
player:GetAttributeChangedSignal("Won"):Connect(function()
	if player:GetAttribute("Won") then
		show("dance")
	end
end)
player.CharacterAdded:Connect(function()
	task.delay(1.5, show, "wave")
end)
task.delay(1.5, show, "wave")
