-- The rules of the game in Workspace.VellumoGame. Its parts carry tags that say what they do.
local Players = game:GetService("Players")
local Tags = game:GetService("CollectionService")
local Tweens = game:GetService("TweenService")
local model = workspace:WaitForChild("VellumoGame")
local S = game:GetService("HttpService"):JSONDecode(model:GetAttribute("Settings"))
S.HERO.ride = rideIn(S, S.HERO)
local POINTS = if S.KIND == "ball" then "Goals" elseif #S.ITEMS == 1 then S.ITEMS[1].plural else "things"

local function playerOf(part)
	return Players:GetPlayerFromCharacter(part.Parent)
end

-- Calls `run`, but not again for the same thing within so many seconds.
local resting = setmetatable({}, { __mode = "k" })
local function seldom(thing, seconds, run, ...)
	if not resting[thing] then
		resting[thing] = true
		task.delay(seconds, function()
			resting[thing] = nil
		end)
		run(...)
	end
end

local function say(player, text, seconds)
	local gui = player:FindFirstChildOfClass("PlayerGui")
	if not gui then
		return
	end
	local screen = gui:FindFirstChild("VellumoNews") or Instance.new("ScreenGui")
	screen.Name = "VellumoNews"
	screen.ResetOnSpawn = false
	local label = screen:FindFirstChildOfClass("TextLabel") or Instance.new("TextLabel")
	label.AnchorPoint = Vector2.new(0.5, 0)
	label.Position = UDim2.fromScale(0.5, 0.12)
	label.Size = UDim2.fromScale(0.6, 0.08)
	label.BackgroundTransparency = 1
	label.TextColor3 = Color3.new(1, 1, 1)
	label.TextStrokeTransparency = 0.3
	label.TextScaled = true
	label.Font = Enum.Font.FredokaOne
	label.Text = text
	label.Parent = screen
	screen.Parent = gui
	task.delay(seconds or 3, function()
		if label.Text == text then
			label.Text = ""
		end
	end)
end

local function add(player, name, amount)
	local stats = player:FindFirstChild("leaderstats")
	local value = stats and stats:FindFirstChild(name)
	if value then
		value.Value += amount
	end
	return value and value.Value or 0
end

-- Who waits for something is pale, and tells in a bubble what it is. Afterwards there is a heart in it.
local function greet(part, waits)
	local label = part.Bubble.TextLabel
	label.Text = if waits then part:GetAttribute("Wants") else "♥"
	label.TextColor3 = Color3.fromHex(if waits then part:GetAttribute("WantsColor") else "ff5a80"):Lerp(Color3.new(), 0.25)
	part.Color = part:GetAttribute("Color"):Lerp(Color3.fromHex("9e9994"), if waits then 0.6 else 0)
	for _, piece in part:GetChildren() do
		if piece.Name == "Skin" then
			piece.Color = part.Color
		end
	end
	part:SetAttribute("Had", if waits then 0 else part:GetAttribute("Times"))
	if part:GetAttribute("Way") == "burns" then
		local fire = part:FindFirstChildOfClass("Fire") or Instance.new("Fire")
		fire.Size = 14
		fire.Enabled = waits
		fire.Parent = part
	end
	for _, piece in { part, table.unpack(part:GetChildren()) } do
		if piece:IsA("BasePart") and part:GetAttribute("Way") == "grows" then
			piece.Transparency = if waits then 0.75 else 0
		elseif piece:IsA("BasePart") and part:GetAttribute("Way") == "falls" then
			piece.Transparency = if waits then 0 else 0.85
		end
	end
end

-- What was collected or beaten is only hidden, so that the game can begin anew.
local function show(part, visible)
	part:SetAttribute("Gone", not visible)
	local arrow = part:FindFirstChild("Arrow")
	if arrow then
		arrow:Destroy()
	end
	if part:GetAttribute("Wants") then
		greet(part, visible)
		return
	end
	part.Transparency = if visible then 0 else 1
	for _, piece in part:GetChildren() do
		if piece:IsA("BasePart") then
			piece.Transparency = if visible then piece:GetAttribute("Clear") or 0 else 1
		end
	end
end

local function left(tag)
	local count = 0
	for _, part in Tags:GetTagged(tag) do
		count += if part:GetAttribute("Gone") then 0 else 1
	end
	return count
end
