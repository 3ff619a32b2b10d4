
-- ---- What there is to learn: all players together run to the right answers ----
local L = S.LEARN
local tasks, step, level, askedAt = {}, 1, 1, 0
local answers = {}

-- What a picture shows stands here as a sign that everybody has.
local function drawn(names)
	local text = ""
	for _, name in names or {} do
		text ..= L.pictures[name].emoji
	end
	return text
end

local function label(parent, text, paint)
	local made = Instance.new("TextLabel")
	made.Size = UDim2.fromScale(1, 1)
	made.BackgroundTransparency = 1
	made.TextScaled = true
	made.Font = Enum.Font.FredokaOne
	made.TextColor3 = paint
	made.Text = text
	made.Parent = parent
	return made
end

local INK = Color3.fromRGB(31, 33, 61)
local told = {}
local function showTask(text, paint)
	told = { text, paint }
	for _, player in Players:GetPlayers() do
		local gui = player:FindFirstChildOfClass("PlayerGui")
		local screen = gui and (gui:FindFirstChild("VellumoTask") or Instance.new("ScreenGui"))
		if screen then
			screen.Name = "VellumoTask"
			screen.ResetOnSpawn = false
			screen:ClearAllChildren()
			local card = label(screen, drawn(tasks[1].shows) .. "  " .. text, paint)
			card.AnchorPoint = Vector2.new(0.5, 0)
			card.Position = UDim2.fromScale(0.5, 0.01)
			card.Size = UDim2.fromScale(0.4, 0.11)
			card.BackgroundTransparency = 0.05
			card.BackgroundColor3 = Color3.new(1, 1, 1)
			local corner = Instance.new("UICorner")
			corner.CornerRadius = UDim.new(0.3, 0)
			corner.Parent = card
			screen.Parent = gui
		end
	end
end

local function isOpen(at)
	local edge = S.LENGTH * 1.6 - 6
	if math.max(math.abs(at.X), math.abs(at.Z)) > edge then
		return false
	end
	for _, part in model:GetChildren() do
		if (part.Name == "Block" or part.Name == "Sign") and ((part.Position - at) * Vector3.new(1, 0, 1)).Magnitude < 10 then
			return false
		end
	end
	return true
end

-- Side by side before a player, or where else there is room.
local function placesFor(root, count)
	local places
	for turn = 0, 23 do
		places = {}
		for i = 1, count do
			local side = (turn // 2) * (if turn % 2 == 0 then 15 else -15) + (i - (count + 1) / 2) * 26
			local way = CFrame.Angles(0, math.rad(side), 0) * (root.CFrame.LookVector * Vector3.new(1, 0, 1)).Unit
			-- One may be nearer or further than the others, beside a block.
			for _, far in { 26, 20, 33 } do
				local at = root.Position * Vector3.new(1, 0, 1) + way * far
				if isOpen(at) then
					table.insert(places, at + Vector3.yAxis * 3)
					break
				end
			end
		end
		if #places == count then
			break
		end
	end
	for i = #places + 1, count do
		places[i] = Vector3.new(i * 10 - 25, 3, 12)
	end
	return places
end

-- As many as there are things to win, from easy to hard. After each win they are a little harder.
local function chooseTasks()
	local count = 0
	for _, group in S.ITEMS do
		count += group.count
	end
	local easy = math.min(0.15 * (level - 1), 0.45)
	local hard = math.max(math.min(easy + 0.7, 1), math.min(count / #L.tasks, 1))
	local first = math.random()
	for i = 0, count - 1 do
		local reach = easy + (hard - easy) * (i + first) / count
		table.insert(tasks, L.tasks[math.min(1 + math.floor(reach * #L.tasks), #L.tasks)])
	end
end

local ask
local function answer(player, part, right)
	local asked = tasks[1].steps[step]
	local isRight = part.Name == right
	for _, other in answers do
		if other.Name ~= right then
			other:Destroy()
		end
	end
	-- What would have been right stays there for a moment. What went wrong comes again soon.
	showTask((asked[1]:gsub("[?_]", right, 1)), if isRight then Color3.fromHex("1a994d") else Color3.fromHex("e6731a"))
	if isRight then
		local isFast = os.clock() - askedAt < 6
		add(player, POINTS, if isFast then 2 else 1)
		say(player, if isFast then "Fast! 2 " .. POINTS else "Yes!")
		step += 1
		if tasks[1].steps[step] then
			return task.delay(1, ask, player)
		end
		table.remove(tasks, 1)
	else
		say(player, "Nearly! Look, this is right.")
		table.insert(tasks, math.min(4, #tasks + 1), tasks[1])
		table.remove(tasks, 1)
	end
	step = 1
	if #tasks > 0 then
		return task.delay(if isRight then 1 else 2.6, ask, player)
	end
	win(player)
	level += 1
	chooseTasks()
	task.delay(6, ask, player)
end

function ask(player)
	local root = player.Character and player.Character:FindFirstChild("HumanoidRootPart")
	if not root then
		return task.delay(1, ask, Players:GetPlayers()[1] or player)
	end
	for _, part in answers do
		part:Destroy()
	end
	answers = {}
	local asked = tasks[1].steps[step]
	askedAt = os.clock()
	showTask(asked[1], INK)
	local count = if level == 1 then 3 else 4
	local places = placesFor(root, count)
	local isOver = false
	for i = 1, count do
		local part = Instance.new("Part")
		part.Name = asked[i + 1]
		part.Shape = Enum.PartType.Ball
		part.Size = Vector3.one * 4
		part.Position = table.remove(places, math.random(#places))
		part.Anchored = true
		part.CanCollide = false
		part.Material = Enum.Material.Neon
		part.Color = Color3.fromHex(S.ITEMS[1].color)
		local board = Instance.new("BillboardGui")
		board.Size = UDim2.fromScale(9, 7)
		board.StudsOffsetWorldSpace = Vector3.yAxis * 5
		board.AlwaysOnTop = true
		board.Parent = part
		local picture = L.pictures[part.Name]
		local text = label(board, if picture then picture.emoji else part.Name, Color3.new(1, 1, 1))
		text.TextStrokeColor3 = INK
		text.TextStrokeTransparency = 0
		Tags:AddTag(part, "GameAnswer")
		part.Parent = model
		part.Touched:Connect(function(other)
			local who = playerOf(other)
			if who and not isOver then
				isOver = true
				answer(who, part, asked[2])
			end
		end)
		table.insert(answers, part)
	end
end

chooseTasks()
task.spawn(function()
	while #Players:GetPlayers() == 0 do
		task.wait(0.5)
	end
	ask(Players:GetPlayers()[1])
end)
-- Whoever comes later reads it, too.
Players.PlayerAdded:Connect(function(player)
	player:WaitForChild("PlayerGui")
	if told[1] then
		showTask(table.unpack(told))
	end
end)
