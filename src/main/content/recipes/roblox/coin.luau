-- @id coin
-- @title Spinning coins that add to leaderstats.Coins and come back after a while
-- @tags coin, coins, collect, pickup, gem, money, score, treasure
-- @use Coins in Workspace.<Name>. Touching one adds its Value to leaderstats.Coins, made if missing; shop_ui, trader_npc and plot_claim spend them. Install again for more coins elsewhere. To make a coin of any part, give it the tag BVLCoin and the attributes Value and RespawnTime.
-- @config Position:Vector3=0,3,-10 middle of the line or circle
-- @config Count:number=10 1 to 100 coins
-- @config Layout:string=line line (along X) or circle
-- @config Spacing:number=6 between two coins, or the circle's radius
-- @config Value:number=1 coins for one touch
-- @config RespawnTime:number=10 seconds until it is back, 0 = never
-- @config Color:Color3=255,205,40 of the coins
-- @config Name:string=Coins folder name

-- Spinning coins for leaderstats.Coins.
local CONFIG = {
	Position = Vector3.new(0, 3, -10),
	Count = 10,
	Layout = "line",
	Spacing = 6,
	Value = 1,
	RespawnTime = 10,
	Color = Color3.fromRGB(255, 205, 40),
	Name = "Coins",
}

--+ settings

local SERVER = [==[
-- Runs every part with the tag BVLCoin; its attributes are Value and RespawnTime.
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")

--+ each

--+ player-of

--+ stat

--+ every-player

each("BVLCoin", function(coin)
	local look = coin.Transparency
	coin.Touched:Connect(function(hit)
		local player = playerOf(hit)
		if not player or not coin.CanTouch then
			return
		end
		coin.CanTouch = false
		stat(player, "Coins").Value += coin:GetAttribute("Value") or 1
		coin.Transparency = 1
		local sound = coin:FindFirstChild("Ping")
		if sound then
			sound:Play()
		end
		local pause = coin:GetAttribute("RespawnTime") or 10
		if pause > 0 then
			task.wait(pause)
			coin.Transparency = look
			coin.CanTouch = true
		end
	end)
end)

everyPlayer(function(player)
	stat(player, "Coins")
end)
]==]

--+ spin-script

--+ part

--+ shared

local function build()
	local count = math.clamp(math.floor(CONFIG.Count), 1, 100)
	local isCircle = string.lower(CONFIG.Layout) == "circle"
	local folder = new("Folder", CONFIG.Name, workspace)
	for i = 1, count do
		local turn = i / count * 2 * math.pi
		local offset = if isCircle
			then Vector3.new(math.cos(turn), 0, math.sin(turn)) * CONFIG.Spacing
			else Vector3.new((i - (count + 1) / 2) * CONFIG.Spacing, 0, 0)
		local upright = CFrame.new(CONFIG.Position + offset) * CFrame.Angles(0, math.pi / 2, 0)
		local coin = part("Coin", folder, Vector3.new(0.4, 3, 3), upright, CONFIG.Color, {
			Shape = Enum.PartType.Cylinder, CanCollide = false, Reflectance = 0.15,
		})
		new("Sound", "Ping", coin, { SoundId = "rbxasset://sounds/electronicpingshort.wav", Volume = 0.5 })
		coin:SetAttribute("Value", CONFIG.Value)
		coin:SetAttribute("RespawnTime", CONFIG.RespawnTime)
		coin:AddTag("BVLCoin")
		coin:AddTag("BVLSpin")
	end
	shared("Script", "BVL_Coins", game:GetService("ServerScriptService"), SERVER)
	shared("LocalScript", "BVL_Spin", game:GetService("StarterPlayer").StarterPlayerScripts, SPIN)
	return `count={count} in Workspace.{folder.Name}, a {if isCircle then "circle" else "line"}`
end

--+ install
return install("coin", build)
