-- @id trader_npc
-- @title Trader NPC: walk up, press E (or tap Trade) and swap Coins for something (server-checked)
-- @tags trader, trade, trading, npc, merchant, shopkeeper, shop npc, vendor, sell, buy
-- @use Somebody at Position (feet) who swaps Cost of CostStat for a reward: Kind Stat adds Amount to the stat Give, Tool gives the tool named Give from ServerStorage, Pet switches to the pet named Give (recipe pet), WalkSpeed sets the speed to Amount (24 unless given). All settings are attributes of the model. Install as many as wanted, each with another Name and Position.
-- @config Name:string= who it is (Trader Tom unless given)
-- @config Position:Vector3=10,0,-10 where the feet stand
-- @config Color:Color3=140,75,215 of the shirt
-- @config Prompt:string=Trade text of the button
-- @config CostStat:string=Coins stat that pays
-- @config Cost:number=10 what one trade costs
-- @config Kind:string=Stat Stat, Tool, Pet or WalkSpeed
-- @config Give:string=Gems the stat, tool or pet
-- @config Amount:number=1 how many, or the speed

-- Somebody who swaps one thing for another.
local CONFIG = {
	Name = "Trader Tom",
	Position = Vector3.new(10, 0, -10),
	Color = Color3.fromRGB(140, 75, 215),
	Prompt = "Trade",
	CostStat = "Coins",
	Cost = 10,
	Kind = "Stat",
	Give = "Gems",
	Amount = 1,
}

--+ settings

local SERVER = [==[
-- Runs every model with the tag BVLTrader; its attributes say what it swaps.
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")

--+ each

--+ stat

--+ every-player

--+ give

local KINDS = {
	Stat = function(player, trader)
		stat(player, trader:GetAttribute("Give")).Value += trader:GetAttribute("Amount")
		return true
	end,
	Tool = function(player, trader)
		return giveTool(player, trader:GetAttribute("Give"))
	end,
	Pet = function(player, trader)
		local pets = game:GetService("ServerStorage"):FindFirstChild("BVL_Pets")
		if pets and not pets:FindFirstChild(trader:GetAttribute("Give")) then
			return false
		end
		player:SetAttribute("BVL_Pet", trader:GetAttribute("Give"))
		return true
	end,
	WalkSpeed = function(player, trader)
		player:SetAttribute("BVL_WalkSpeed", math.clamp(trader:GetAttribute("Amount"), 1, 100))
		apply(player)
		return true
	end,
}

local function trade(player, trader)
	local cost, money = math.max(trader:GetAttribute("Cost"), 0), stat(player, trader:GetAttribute("CostStat"))
	if money.Value < cost then
		return `Come back with {cost} {money.Name}!`
	elseif not (KINDS[trader:GetAttribute("Kind")] or KINDS.Stat)(player, trader) then
		return "I have none left."
	end
	money.Value -= cost
	return "Thank you!"
end

each("BVLTrader", function(trader)
	local prompt = trader:FindFirstChildWhichIsA("ProximityPrompt", true)
	local bubble = trader:FindFirstChild("Bubble", true)
	local said = 0
	prompt.Triggered:Connect(function(player)
		said += 1
		local now = said
		bubble.Text.Text = trade(player, trader)
		bubble.Enabled = true
		task.wait(3)
		if said == now then
			bubble.Enabled = false
		end
	end)
end)

everyPlayer(function(player)
	player.CharacterAdded:Connect(function(character)
		character:WaitForChild("Humanoid", 10)
		apply(player)
	end)
end)
]==]

--+ part

--+ shared

--+ label

--+ prompt

--+ person

-- The AI may write tool, Tool or TOOL.
local function kindOf(text)
	for _, kind in { "Tool", "Pet", "WalkSpeed" } do
		if string.lower(text) == string.lower(kind) then
			return kind
		end
	end
	return "Stat"
end

local function build()
	CONFIG.Kind = kindOf(CONFIG.Kind)
	-- One gem is a reward; one stud per second is a trap.
	if CONFIG.Kind == "WalkSpeed" and not OVERRIDES.Amount then
		CONFIG.Amount = 24
	end
	local trader = person(CONFIG.Name, CONFIG.Position, CONFIG.Color)
	prompt(trader.PrimaryPart, CONFIG.Prompt, `{CONFIG.Cost} {CONFIG.CostStat}`)
	local bubble = new("BillboardGui", "Bubble", trader.PrimaryPart, {
		Size = UDim2.fromScale(9, 2.2), StudsOffsetWorldSpace = Vector3.new(0, 6, 0), Enabled = false, MaxDistance = 60,
	})
	local text = new("TextLabel", "Text", bubble, {
		Size = UDim2.fromScale(1, 1), TextScaled = true, Font = Enum.Font.FredokaOne, Text = "", BorderSizePixel = 0,
		BackgroundColor3 = Color3.new(1, 1, 1), TextColor3 = Color3.fromRGB(50, 45, 80),
	})
	new("UICorner", "Corner", text, { CornerRadius = UDim.new(0.3, 0) })
	for _, name in { "CostStat", "Cost", "Kind", "Give", "Amount" } do
		trader:SetAttribute(name, CONFIG[name])
	end
	trader:AddTag("BVLTrader")
	shared("Script", "BVL_Traders", game:GetService("ServerScriptService"), SERVER)
	return `Workspace.{trader.Name} at {CONFIG.Position}, gives {CONFIG.Give} ({CONFIG.Kind})`
end

--+ install
return install("trader_npc", build)
