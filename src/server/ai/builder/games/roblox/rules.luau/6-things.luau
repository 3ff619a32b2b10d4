-- Calls `run(player, part)` when a player touches a part with this tag, at most once a second.
local function touched(tag, run)
	local function watch(part)
		part.Touched:Connect(function(other)
			local player = playerOf(other)
			if player then
				seldom(part, 1, run, player, part)
			end
		end)
	end
	for _, part in Tags:GetTagged(tag) do
		watch(part)
	end
	Tags:GetInstanceAddedSignal(tag):Connect(watch)
end

-- What a player brings to those who wait lies on the player's head.
local loads = setmetatable({}, { __mode = "k" })
local function showLoad(player)
	for _, piece in player.Character:GetChildren() do
		if piece.Name == "Load" then
			piece:Destroy()
		end
	end
	for i, stand in loads[player] do
		local piece = Instance.new("Part")
		piece.Name = "Load"
		piece.Shape = Enum.PartType.Ball
		piece.Size = Vector3.one * 1.2
		piece.Color = stand:GetAttribute("Color")
		wear(player.Character, piece, CFrame.new(0, 1 + i * 1.2, 0))
	end
end
touched("GameStand", function(player, stand)
	local load = { stand, stand }
	for _, other in loads[player] or {} do
		if other ~= stand then
			table.insert(load, other)
		end
	end
	loads[player] = load
	showLoad(player)
end)
local function takeFromLoad(player, name)
	for i, stand in loads[player] or {} do
		if stand.Name == name then
			table.remove(loads[player], i)
			showLoad(player)
			return true
		end
	end
	return false
end

-- Won is a garden in which nothing is left to find or to eat.
function finish(player)
	if S.KIND ~= "collect" or left("GameItem") > 0 then
		return
	elseif growth(S) == "bigger" and left("GameEnemy") > 0 then
		say(player, "Now eat the others, too!")
	else
		win(player)
	end
end

function serve(player, item)
	if item:GetAttribute("Gone") then
		return
	end
	if item:GetAttribute("Brings") and not takeFromLoad(player, item:GetAttribute("Wants")) then
		say(player, "First take " .. item:GetAttribute("Wants") .. " from the stand.")
		return
	end
	add(player, POINTS, 1)
	local had = (item:GetAttribute("Had") or 0) + 1
	item:SetAttribute("Had", had)
	if had < (item:GetAttribute("Times") or 1) then
		say(player, had .. " of " .. item:GetAttribute("Times"))
		return
	end
	local word = praise(player, item.Position, item.Color)
	if word then
		say(player, word)
	end
	show(item, false)
	if left("GameItem") == 1 and S.KIND ~= "race" then
		for _, last in Tags:GetTagged("GameItem") do
			if not last:GetAttribute("Gone") then
				pointTo(last, player)
			end
		end
	end
	-- What lies on the road makes one faster for a moment.
	local humanoid = player.Character:FindFirstChild("Humanoid")
	if S.KIND == "race" and humanoid then
		say(player, "Whoosh!")
		humanoid.WalkSpeed *= 1.5
		task.delay(1.5, function()
			humanoid.WalkSpeed /= 1.5
		end)
	end
	grow(player)
	finish(player)
end
touched("GameItem", serve)

for _, item in Tags:GetTagged("GameItem") do
	show(item, true)
end
for _, enemy in Tags:GetTagged("GameEnemy") do
	show(enemy, not enemy:GetAttribute("Arena"))
end

touched("GameDanger", function(player, danger)
	say(player, "Splash! Watch the " .. S.DANGER.name .. ".")
	hurt(player)
	player.Character.Humanoid.Health = 0
	-- Room to breathe: what has risen sinks below the place where the player begins again.
	local start = if player.RespawnLocation then player.RespawnLocation.Position.Y else 0
	danger.Position = Vector3.new(danger.Position.X, math.max(0.5, math.min(danger.Position.Y, start - 16)), danger.Position.Z)
end)
task.spawn(function()
	while S.DANGER.rises do
		local passed = task.wait(0.1)
		local top = 2 + S.LENGTH * 4 - 12
		for _, danger in Tags:GetTagged("GameDanger") do
			danger.Position = Vector3.new(danger.Position.X, math.min(danger.Position.Y + passed, top), danger.Position.Z)
		end
	end
end)
