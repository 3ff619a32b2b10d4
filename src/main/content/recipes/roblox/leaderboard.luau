-- @id leaderboard
-- @title Leaderboard (leaderstats) with optional saving between visits
-- @tags leaderboard, leaderstats, stats, score, points, coins, wins, save, data, high score
-- @use leaderstats with these whole-number stats for every player; Save keeps them between visits, with the speed and jumps that a shop sold and with all attributes of the player that begin with "Bought". Installed again it adds stats, and goes on saving those that it has. Change a stat on the server only: player.leaderstats.Coins.Value += 1. In Studio saving works once the place is published and Experience Settings > Security allows Studio access to API services.
-- @config Stats:table={"Coins","Wins"} names in the order shown
-- @config Save:boolean=true false = starts at 0 each visit
-- @config StoreName:string=BVL_PlayerStats data store

-- The list of players with their stats.
local CONFIG = {
	Stats = { "Coins", "Wins" },
	Save = true,
	StoreName = "BVL_PlayerStats",
}

--+ settings

local SERVER = [==[
-- Makes the stats, loads them when a player comes and saves them. The attributes are Stats, Save and StoreName.
local Players = game:GetService("Players")

--+ stat

--+ every-player

--+ give

-- What was bought for good is kept with the coins that it cost.
local function isBought(name, value)
	local isSold = name == "BVL_WalkSpeed" or name == "BVL_JumpPower" or string.sub(name, 1, 6) == "Bought"
	return isSold and table.find({ "number", "boolean", "string" }, type(value)) ~= nil
end

local names = string.split(script:GetAttribute("Stats") or "Coins", ",")
local saves = script:GetAttribute("Save") == true
local store
if saves then
	local opened, result = pcall(function()
		return game:GetService("DataStoreService"):GetDataStore(script:GetAttribute("StoreName") or "BVL_PlayerStats")
	end)
	store = if opened then result else nil
end

--+ try

-- Only who is in here was loaded: saving anybody else would write zeros over what is kept. Holds the newest
-- record, so that a late second try does not bring back an older one.
local loaded = {}

local function load(player)
	local done, record = false, nil
	if store then
		done, record = try(function()
			return store:GetAsync(`Player_{player.UserId}`)
		end)
	end
	if not done then
		warn(`Could not load stats for {player.Name}; they will not be saved this visit.`)
		return
	end
	for _, name in names do
		local kept = type(record) == "table" and record[name]
		if type(kept) == "number" then
			local value = stat(player, name)
			value.Value = math.max(value.Value, kept)
		end
	end
	for name, kept in if type(record) == "table" then record else {} do
		if isBought(name, kept) and player:GetAttribute(name) == nil then
			player:SetAttribute(name, kept)
		end
	end
	apply(player)
	if player.Parent then
		loaded[player] = {}
	end
end

local function save(player)
	local own = loaded[player]
	if not own then
		return
	end
	own.record = {}
	for _, name in names do
		own.record[name] = stat(player, name).Value
	end
	for name, value in player:GetAttributes() do
		if isBought(name, value) then
			own.record[name] = value
		end
	end
	try(function()
		store:SetAsync(`Player_{player.UserId}`, own.record)
	end)
end

everyPlayer(function(player)
	for _, name in names do
		stat(player, name)
	end
	if saves then
		load(player)
	end
end)

local saving = 0
local function saveLast(player)
	saving += 1
	save(player)
	loaded[player] = nil
	saving -= 1
end
Players.PlayerRemoving:Connect(saveLast)

game:BindToClose(function()
	for _, player in Players:GetPlayers() do
		task.spawn(saveLast, player)
	end
	local from = os.clock()
	while saving > 0 and os.clock() - from < 25 do
		task.wait(0.1)
	end
end)

while saves do
	task.wait(120)
	for _, player in Players:GetPlayers() do
		task.spawn(save, player)
	end
end
]==]

--+ new

--+ shared

local function build()
	local names = {}
	for _, name in CONFIG.Stats do
		-- A comma parts the names in the attribute.
		name = if type(name) == "string" then string.match(string.gsub(name, ",", " "), "^%s*(.-)%s*$") else ""
		if name ~= "" and not table.find(names, name) then
			table.insert(names, name)
		end
	end
	if #names == 0 then
		names = { "Coins", "Wins" }
	end
	-- What was kept so far is kept on, also when this was only called for one stat more.
	local old = game:GetService("ServerScriptService"):FindFirstChild("BVL_Leaderboard")
	if old then
		for _, name in string.split(old:GetAttribute("Stats") or "", ",") do
			if name ~= "" and not table.find(names, name) then
				table.insert(names, name)
			end
		end
		for _, setting in { "Save", "StoreName" } do
			if OVERRIDES[setting] == nil and old:GetAttribute(setting) ~= nil then
				CONFIG[setting] = old:GetAttribute(setting)
			end
		end
	end
	local server = shared("Script", "BVL_Leaderboard", game:GetService("ServerScriptService"), SERVER)
	server:SetAttribute("Stats", table.concat(names, ","))
	server:SetAttribute("Save", CONFIG.Save)
	server:SetAttribute("StoreName", CONFIG.StoreName)
	return `stats={table.concat(names, ",")} save={CONFIG.Save}`
end

--+ install
return install("leaderboard", build)
