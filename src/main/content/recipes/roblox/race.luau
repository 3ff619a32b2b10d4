-- @id race
-- @title Race: start line, numbered checkpoint gates in order, finish line, timer, Best time and a top-5 board
-- @tags race, racing, checkpoints, gates, lap, timer, time trial, obby race, finish line
-- @use Workspace.BVL_Race: players run or drive through START, the gates in order (the next one glows) and FINISH. The server takes the time: leaderstats.Best in seconds, the player attribute BVL_RaceBest, the attribute Record of Workspace.BVL_Race, and a TOP 5 board beside the finish. Gates and Finish are seen from Position, and lie on the ground. Running it again replaces the race.
-- @config Position:Vector3=0,0,-30 ground under START
-- @config Gates:table={{0,0,-60},{40,0,-120}} each [x, y, z]; seen from the start
-- @config Finish:Vector3=0,0,-180 seen from the start
-- @config Width:number=24 of each gate
-- @config Color:Color3=30,200,255 of the gates

-- A race against the clock.
local CONFIG = {
	Position = Vector3.new(0, 0, -30),
	Gates = { Vector3.new(0, 0, -60), Vector3.new(40, 0, -120) },
	Finish = Vector3.new(0, 0, -180),
	Width = 24,
	Color = Color3.fromRGB(30, 200, 255),
}

--+ settings

local SERVER = [==[
-- Takes the times of Workspace.BVL_Race. Gate 0 is the start, the last one the finish.
local Players = game:GetService("Players")
local race = workspace:WaitForChild("BVL_Race")
local last = race:GetAttribute("Gates") + 1

--+ player-of

-- The best time of each player of this server, by name.
local best = {}

local function showBoard()
	local names = {}
	for name in best do
		table.insert(names, name)
	end
	table.sort(names, function(a, b)
		return best[a] < best[b]
	end)
	local lines = { "TOP 5" }
	for i = 1, math.min(#names, 5) do
		table.insert(lines, string.format("%d. %s  %.2f s", i, names[i], best[names[i]]))
	end
	if #names == 0 then
		table.insert(lines, "No times yet!")
	else
		race:SetAttribute("Record", best[names[1]])
	end
	race.Board.Screen.Text.Text = table.concat(lines, "\n")
end

local function finish(player)
	local time = math.floor((workspace:GetServerTimeNow() - player:GetAttribute("BVL_RaceStart")) * 100) / 100
	player:SetAttribute("BVL_RaceStart", nil)
	player:SetAttribute("BVL_RaceGate", nil)
	player:SetAttribute("BVL_RaceTime", time)
	if time < (best[player.Name] or math.huge) then
		best[player.Name] = time
		player:SetAttribute("BVL_RaceBest", time)
		local stats = player:FindFirstChild("leaderstats") or Instance.new("Folder")
		stats.Name = "leaderstats"
		stats.Parent = player
		local value = stats:FindFirstChild("Best") or Instance.new("NumberValue")
		value.Name = "Best"
		value.Value = time
		value.Parent = stats
		showBoard()
	end
end

for _, gate in race:GetChildren() do
	local number = gate:GetAttribute("Gate")
	if number then
		gate.Trigger.Touched:Connect(function(hit)
			local player = playerOf(hit)
			if not player then
				return
			elseif number == 0 then
				player:SetAttribute("BVL_RaceTime", nil)
				player:SetAttribute("BVL_RaceStart", workspace:GetServerTimeNow())
				player:SetAttribute("BVL_RaceGate", 1)
			elseif player:GetAttribute("BVL_RaceGate") == number then
				if number == last then
					finish(player)
				else
					player:SetAttribute("BVL_RaceGate", number + 1)
				end
			end
		end)
	end
end
showBoard()
]==]

local CLIENT = [==[
-- Shows this player's time, and lets the next gate glow.
local Players = game:GetService("Players")
local player = Players.LocalPlayer
local race = workspace:WaitForChild("BVL_Race", 30)

--+ hud

local text = hud("BVL_RaceHUD", 1, Color3.fromRGB(30, 130, 190))

local function light()
	for _, gate in race:GetChildren() do
		local banner = gate:FindFirstChild("Banner")
		if banner then
			local isNext = gate:GetAttribute("Gate") == (player:GetAttribute("BVL_RaceGate") or 0)
			banner.Material = if isNext then Enum.Material.Neon else Enum.Material.SmoothPlastic
		end
	end
end
player:GetAttributeChangedSignal("BVL_RaceGate"):Connect(light)
if race then
	light()
end

player:GetAttributeChangedSignal("BVL_RaceTime"):Connect(function()
	local time = player:GetAttribute("BVL_RaceTime")
	if not time then
		return
	end
	text.Text = string.format("FINISH!  %.2f s", time)
	task.wait(4)
	if not player:GetAttribute("BVL_RaceStart") then
		text.Text = ""
	end
end)
while true do
	task.wait(0.1)
	local start = player:GetAttribute("BVL_RaceStart")
	if start then
		text.Text = string.format("%.1f s", math.max(workspace:GetServerTimeNow() - start, 0))
	end
end
]==]

--+ part

--+ shared

--+ spot

local function write(on, face, text, size)
	local gui = new("SurfaceGui", "Screen", on, {
		Face = face, SizingMode = Enum.SurfaceGuiSizingMode.PixelsPerStud, PixelsPerStud = 20,
	})
	new("TextLabel", "Text", gui, {
		Text = text, Size = UDim2.fromScale(1, 1), BackgroundTransparency = 1, TextColor3 = Color3.new(1, 1, 1),
		Font = Enum.Font.FredokaOne, TextScaled = size == nil, TextSize = size or 8,
	})
end

local function build()
	local spots = { Vector3.zero }
	for _, gate in CONFIG.Gates do
		table.insert(spots, spotOf(gate))
	end
	table.insert(spots, CONFIG.Finish)
	local old = workspace:FindFirstChild("BVL_Race")
	if old then
		old.Parent = nil
	end
	-- Players see all of it from anywhere, also where Roblox streams the place in.
	local race = new("Model", "BVL_Race", workspace, { ModelStreamingMode = Enum.ModelStreamingMode.Persistent })
	local width, white = math.clamp(CONFIG.Width, 6, 200), Color3.fromRGB(245, 245, 250)
	local green, red = Color3.fromRGB(70, 200, 90), Color3.fromRGB(240, 70, 80)
	local frame
	for i, spot in spots do
		-- Across the way from the one before to the one after.
		local way = ((spots[i + 1] or spot) - (spots[i - 1] or spot)) * Vector3.new(1, 0, 1)
		local at = CONFIG.Position + spot
		frame = if way.Magnitude > 0.1 then CFrame.lookAlong(at, way) else CFrame.new(at)
		local name = if i == 1 then "START" elseif i == #spots then "FINISH" else `{i - 1}`
		local color = if i == 1 then green elseif i == #spots then red else CONFIG.Color
		local gate = new("Model", if tonumber(name) then `Gate{name}` else name, race)
		for _, side in { -1, 1 } do
			part("Post", gate, Vector3.new(1.2, 14, 1.2), frame * CFrame.new(width / 2 * side, 7, 0), white)
		end
		local banner = part("Banner", gate, Vector3.new(width + 1.2, 3.5, 1), frame * CFrame.new(0, 13, 0), color)
		write(banner, Enum.NormalId.Front, name)
		write(banner, Enum.NormalId.Back, name)
		part("Line", gate, Vector3.new(width, 0.1, 2), frame * CFrame.new(0, 0.05, 0), color, {
			CanCollide = false, CanTouch = false,
		})
		part("Trigger", gate, Vector3.new(width, 14, 4), frame * CFrame.new(0, 7, 0), color, {
			Transparency = 1, CanCollide = false, CanQuery = false,
		})
		gate:SetAttribute("Gate", i - 1)
	end
	-- Read from the side of the start.
	local board = part("Board", race, Vector3.new(12, 9, 0.6), frame * CFrame.new(width / 2 + 9, 6.5, 0),
		Color3.fromRGB(35, 45, 75))
	write(board, Enum.NormalId.Back, "TOP 5\nNo times yet!", 28)
	part("Foot", board, Vector3.new(1, 2, 0.6), frame * CFrame.new(width / 2 + 9, 1, 0), white)
	race:SetAttribute("Gates", #spots - 2)
	shared("Script", "BVL_RaceServer", game:GetService("ServerScriptService"), SERVER)
	shared("LocalScript", "BVL_RaceHUD", game:GetService("StarterPlayer").StarterPlayerScripts, CLIENT)
	return `Workspace.BVL_Race with {#spots - 2} gates`
end

--+ install
return install("race", build)
