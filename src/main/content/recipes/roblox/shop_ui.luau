-- @id shop_ui
-- @title Shop: a SHOP button opens a phone-friendly menu; buy upgrades with Coins (server-checked)
-- @tags shop, store, buy, upgrade, upgrades, gui, ui, menu, items, coins, speed, jump
-- @use A SHOP button at the top right opens the menu; the server checks leaderstats.Coins, takes the price and gives the item. Items: a list such as [{"Name":"Speed Boost","Price":10,"Kind":"WalkSpeed","Amount":24}]. Kind: WalkSpeed (1 to 100), JumpPower (1 to 200; normal is 50) or Tool (a tool of that name in ServerStorage). Running it again replaces the list. Players need a way to earn Coins, such as coin.
-- @config Title:string=Shop title of the menu
-- @config Items:table={} each {Name, Price, Kind: WalkSpeed, JumpPower or Tool, Amount}; Speed Boost and Super Jump unless given

-- A shop that players open with a button.
local ITEMS = {
	{ Name = "Speed Boost", Price = 10, Kind = "WalkSpeed", Amount = 24 },
	{ Name = "Super Jump", Price = 25, Kind = "JumpPower", Amount = 75 },
}
local CONFIG = {
	Title = "Shop",
	Items = ITEMS,
}

--+ settings

local SERVER = [==[
-- Sells what lies in ReplicatedStorage.BVL_ShopItems. The player only says what to buy.
local Players = game:GetService("Players")
local ReplicatedStorage = game:GetService("ReplicatedStorage")
local items = ReplicatedStorage:WaitForChild("BVL_ShopItems")

--+ stat

--+ every-player

--+ give

-- Answers why it could not, if so.
local function deliver(player, item)
	local kind, amount = item:GetAttribute("Kind"), item:GetAttribute("Amount") or 0
	if kind == "Tool" then
		return if giveTool(player, item.Name) then nil else "Sold out!"
	end
	local jumps = kind == "JumpPower"
	local name, value = if jumps then "BVL_JumpPower" else "BVL_WalkSpeed", math.clamp(amount, 1, if jumps then 200 else 100)
	-- A second press would take the coins for nothing.
	if player:GetAttribute(name) == value then
		return "You have that already!"
	end
	player:SetAttribute(name, value)
	apply(player)
	return nil
end

ReplicatedStorage:WaitForChild("BVL_ShopBuy").OnServerInvoke = function(player, name)
	local item = type(name) == "string" and items:FindFirstChild(name)
	if not item then
		return "That is not for sale."
	end
	local coins, price = stat(player, "Coins"), math.max(item:GetAttribute("Price") or 0, 0)
	if coins.Value < price then
		return `You need {price - coins.Value} more Coins!`
	end
	local problem = deliver(player, item)
	if not problem then
		coins.Value -= price
	end
	return problem or `You got {item.Name}!`
end

everyPlayer(function(player)
	stat(player, "Coins")
	player.CharacterAdded:Connect(function(character)
		character:WaitForChild("Humanoid", 10)
		apply(player)
	end)
end)
]==]

local SCREEN = [==[
-- Opens the menu, with a button for each item.
local ReplicatedStorage = game:GetService("ReplicatedStorage")
local items = ReplicatedStorage:WaitForChild("BVL_ShopItems")
local buy = ReplicatedStorage:WaitForChild("BVL_ShopBuy")
local screen = script.Parent
local menu, template = screen.Menu, screen.Menu.List.Item

local function fill()
	for _, old in menu.List:GetChildren() do
		if old:IsA("TextButton") and old ~= template then
			old:Destroy()
		end
	end
	for _, item in items:GetChildren() do
		local button = template:Clone()
		button.Name = item.Name
		button.Text = `{item.Name}   {item:GetAttribute("Price") or 0} Coins`
		button.LayoutOrder = item:GetAttribute("Price") or 0
		button.Visible = true
		button.Activated:Connect(function()
			menu.Answer.Text = buy:InvokeServer(item.Name)
		end)
		button.Parent = menu.List
	end
end

screen.Open.Activated:Connect(function()
	menu.Answer.Text = ""
	menu.Visible = not menu.Visible
end)
menu.Close.Activated:Connect(function()
	menu.Visible = false
end)
items.ChildAdded:Connect(fill)
items.ChildRemoved:Connect(fill)
fill()
]==]

--+ new

--+ shared

--+ screen

--+ field

--+ took

local KINDS = { walkspeed = "WalkSpeed", jumppower = "JumpPower", tool = "Tool" }

local function itemsOf(list)
	local items = {}
	for _, item in list do
		if type(field(item, "Name")) == "string" then
			local kind = KINDS[string.lower(tostring(field(item, "Kind")))] or "WalkSpeed"
			table.insert(items, {
				Name = field(item, "Name"), Price = math.max(tonumber(field(item, "Price")) or 0, 0), Kind = kind,
				Amount = if kind == "Tool" then nil else tonumber(field(item, "Amount")) or 24,
			})
		end
	end
	return if #items > 0 then items else itemsOf(ITEMS)
end

local function build()
	local ReplicatedStorage = game:GetService("ReplicatedStorage")
	local old = ReplicatedStorage:FindFirstChild("BVL_ShopItems")
	if old then
		old.Parent = nil
	end
	local folder = new("Folder", "BVL_ShopItems", ReplicatedStorage)
	local items = itemsOf(CONFIG.Items)
	for _, item in items do
		local entry = new("Configuration", item.Name, folder)
		for _, name in { "Price", "Kind", "Amount" } do
			entry:SetAttribute(name, item[name])
		end
	end

	local screen = newScreen("BVL_Shop")
	local purple, green = Color3.fromRGB(120, 80, 230), Color3.fromRGB(60, 190, 100)
	-- Below Roblox's own list of players.
	sign("TextButton", "Open", screen, "SHOP", purple, {
		AnchorPoint = Vector2.new(1, 0), Position = UDim2.new(1, -16, 0.24, 0), Size = UDim2.fromOffset(120, 52),
	})
	local menu = new("Frame", "Menu", screen, {
		AnchorPoint = Vector2.new(0.5, 0.5), Position = UDim2.fromScale(0.5, 0.5), Size = UDim2.fromScale(0.8, 0.8),
		BackgroundColor3 = Color3.fromRGB(40, 40, 70), BorderSizePixel = 0, Visible = false,
	})
	new("UISizeConstraint", "Limits", menu, { MaxSize = Vector2.new(460, 420) })
	new("UICorner", "Corner", menu, { CornerRadius = UDim.new(0, 18) })
	sign("TextLabel", "Title", menu, CONFIG.Title, purple, {
		Size = UDim2.new(1, 0, 0, 56), TextSize = 32,
	})
	sign("TextButton", "Close", menu, "X", Color3.fromRGB(235, 75, 85), {
		AnchorPoint = Vector2.new(1, 0), Position = UDim2.new(1, -6, 0, 6), Size = UDim2.fromOffset(44, 44),
	})
	local list = new("ScrollingFrame", "List", menu, {
		Position = UDim2.fromOffset(16, 68), Size = UDim2.new(1, -32, 1, -124), BackgroundTransparency = 1,
		BorderSizePixel = 0, CanvasSize = UDim2.new(), AutomaticCanvasSize = Enum.AutomaticSize.Y, ScrollBarThickness = 8,
	})
	new("UIListLayout", "Layout", list, { Padding = UDim.new(0, 8), SortOrder = Enum.SortOrder.LayoutOrder })
	sign("TextButton", "Item", list, "", green, { Size = UDim2.new(1, -10, 0, 56), Visible = false })
	sign("TextLabel", "Answer", menu, "", purple, {
		AnchorPoint = Vector2.new(0, 1), Position = UDim2.new(0, 0, 1, -8), Size = UDim2.new(1, 0, 0, 40),
		BackgroundTransparency = 1, TextColor3 = Color3.fromRGB(255, 225, 120),
	})
	new("LocalScript", "Show", screen, { Source = SCREEN })
	shared("RemoteFunction", "BVL_ShopBuy", ReplicatedStorage)
	shared("Script", "BVL_ShopServer", game:GetService("ServerScriptService"), SERVER)
	return if OVERRIDES.Items then `items: {took(CONFIG.Items, items, { "Price", "Kind", "Amount" })}` else `items={#items}`
end

--+ install
return install("shop_ui", build)
