-- @id round_timer
-- @title Round system: intermission countdown, timed round, status text on every screen
-- @tags round, rounds, timer, countdown, time, intermission, minigame, race, survival, match
-- @use Rounds for ever: a pause, then a round, counted down at the top centre of the screen. Players go to the part named ArenaPart when there is one, and respawn in the lobby afterwards. Server scripts listen to game.ServerStorage.BVL_RoundStarted.Event and BVL_RoundEnded.Event, read ReplicatedStorage.BVL_InRound.Value, and end a round early with workspace:SetAttribute("BVL_EndRound", true). Install it once.
-- @config RoundLength:number=60 seconds of a round
-- @config Intermission:number=10 seconds between rounds
-- @config MinPlayers:number=1 how many a round needs
-- @config ArenaPart:string=Arena part that players are moved to; empty: they stay

-- Rounds with a countdown on every screen.
local CONFIG = {
	RoundLength = 60,
	Intermission = 10,
	MinPlayers = 1,
	ArenaPart = "Arena",
}
-- An empty ArenaPart has a meaning of its own.
for name, value in OVERRIDES do
	CONFIG[name] = value
end

local SERVER = [==[
-- Counts the rounds down. The attributes are RoundLength, Intermission, MinPlayers and ArenaPart.
local Players = game:GetService("Players")
local ReplicatedStorage = game:GetService("ReplicatedStorage")
local ServerStorage = game:GetService("ServerStorage")
local status = ReplicatedStorage:WaitForChild("BVL_RoundStatus")
local inRound = ReplicatedStorage:WaitForChild("BVL_InRound")

local function wait(seconds, words, ends)
	for left = seconds, 1, -1 do
		status.Value = `{words}: {left}`
		task.wait(1)
		if ends() then
			return false
		end
	end
	return true
end

local function tooFew()
	return #Players:GetPlayers() < script:GetAttribute("MinPlayers")
end
local function over()
	return workspace:GetAttribute("BVL_EndRound") == true or #Players:GetPlayers() == 0
end

local function toArena()
	local name = script:GetAttribute("ArenaPart")
	local arena = name ~= "" and workspace:FindFirstChild(name, true)
	if not arena or not arena:IsA("BasePart") then
		return {}
	end
	local moved = Players:GetPlayers()
	for i, player in moved do
		if player.Character then
			-- In a ring, so that nobody stands in somebody else.
			local turn = i / #moved * 2 * math.pi
			local far = math.min(arena.Size.X, arena.Size.Z) / 3
			local at = arena.Position + Vector3.new(math.cos(turn) * far, arena.Size.Y / 2 + 4, math.sin(turn) * far)
			player.Character:PivotTo(CFrame.new(at))
		end
	end
	return moved
end

while true do
	while tooFew() do
		status.Value = `Waiting for {script:GetAttribute("MinPlayers")} players...`
		task.wait(1)
	end
	if wait(script:GetAttribute("Intermission"), "Next round", tooFew) then
		workspace:SetAttribute("BVL_EndRound", nil)
		local moved = toArena()
		inRound.Value = true
		ServerStorage.BVL_RoundStarted:Fire()
		wait(script:GetAttribute("RoundLength"), "Round", over)
		inRound.Value = false
		ServerStorage.BVL_RoundEnded:Fire()
		status.Value = "Round over!"
		for _, player in moved do
			if player.Parent then
				task.spawn(player.LoadCharacter, player)
			end
		end
		task.wait(1)
	end
end
]==]

local SCREEN = [==[
-- Shows how the round stands.
local status = game:GetService("ReplicatedStorage"):WaitForChild("BVL_RoundStatus")
local function show()
	script.Parent.Status.Text = status.Value
end
status.Changed:Connect(show)
show()
]==]

--+ new

--+ shared

--+ screen

local function build()
	local length, pause = math.max(math.floor(CONFIG.RoundLength), 1), math.max(math.floor(CONFIG.Intermission), 1)
	local ReplicatedStorage, ServerStorage = game:GetService("ReplicatedStorage"), game:GetService("ServerStorage")
	shared("StringValue", "BVL_RoundStatus", ReplicatedStorage).Value = "Waiting..."
	shared("BoolValue", "BVL_InRound", ReplicatedStorage).Value = false
	shared("BindableEvent", "BVL_RoundStarted", ServerStorage)
	shared("BindableEvent", "BVL_RoundEnded", ServerStorage)
	local screen = newScreen("BVL_RoundGui")
	sign("TextLabel", "Status", screen, "Waiting...", Color3.fromRGB(45, 95, 200), {
		AnchorPoint = Vector2.new(0.5, 0), Position = UDim2.new(0.5, 0, 0, 8), Size = UDim2.fromOffset(330, 42),
	})
	new("LocalScript", "Show", screen, { Source = SCREEN })
	local server = shared("Script", "BVL_RoundTimer", game:GetService("ServerScriptService"), SERVER)
	server:SetAttribute("RoundLength", length)
	server:SetAttribute("Intermission", pause)
	server:SetAttribute("MinPlayers", math.max(math.floor(CONFIG.MinPlayers), 1))
	server:SetAttribute("ArenaPart", CONFIG.ArenaPart)
	return `round={length}s intermission={pause}s`
end

--+ install
return install("round_timer", build)
