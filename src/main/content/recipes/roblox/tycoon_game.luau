-- @id tycoon_game
-- @title Tycoon whole game: claim a plot, droppers, conveyor, upgrader arches, collect pad and rebirth
-- @tags tycoon game, full tycoon, factory tycoon, droppers, ore dropper, upgrader, rebirth, rebirths, collect cash, money factory
-- @use The whole game: players CLAIM a plot, BUY droppers whose ore rides to the collector, COLLECT the money into leaderstats.Coins and REBIRTH for a multiplier. Builds: a list in the order of buying, such as [{"Name":"Dropper","Price":0,"Kind":"dropper","Value":1}], with Kind dropper (ore of Value every 2 s), upgrader (an arch that multiplies by Value) or statue (Value every second). The first is free. The player attribute BVL_Tycoon names the plot. Running it again replaces all plots.
-- @config Position:Vector3=-80,0.5,0 centre of the first plot
-- @config Count:number=4 1 to 8 plots
-- @config RebirthPrice:number=2000 coins for a rebirth
-- @config Builds:table={} each {Name, Price, Kind: dropper, upgrader or statue, Value}; seven unless given
-- @config Color:Color3=60,110,200 of the plots

-- A tycoon with droppers, conveyors and rebirths.
local BUILDS = {
	{ Name = "Dropper", Price = 0, Kind = "dropper", Value = 1 },
	{ Name = "Dropper 2", Price = 25, Kind = "dropper", Value = 2 },
	{ Name = "Upgrader", Price = 60, Kind = "upgrader", Value = 2 },
	{ Name = "Dropper 3", Price = 150, Kind = "dropper", Value = 4 },
	{ Name = "Mega Dropper", Price = 400, Kind = "dropper", Value = 10 },
	{ Name = "Super Upgrader", Price = 700, Kind = "upgrader", Value = 3 },
	{ Name = "Golden Statue", Price = 1200, Kind = "statue", Value = 10 },
}
local CONFIG = {
	Position = Vector3.new(-80, 0.5, 0),
	Count = 4,
	RebirthPrice = 2000,
	Builds = BUILDS,
	Color = Color3.fromRGB(60, 110, 200),
}

--+ settings

local SERVER = [==[
-- Runs every model with the tag BVLTycoonGame. Its folder Builds holds what can be bought, by the attribute Order.
local Debris = game:GetService("Debris")
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")

--+ each

--+ player-of

--+ stat

--+ every-player

each("BVLTycoonGame", function(plot)
	local builds, owner, bought, bank, busy = {}, nil, 0, 0, false
	for _, build in plot.Builds:GetChildren() do
		builds[build:GetAttribute("Order")] = {
			Machine = build.Machine, Buy = build.Buy, Parent = build, Kind = build:GetAttribute("Kind"),
			Price = build:GetAttribute("Price"), Value = build:GetAttribute("Value"),
		}
	end

	local function multiplier()
		return 1 + 0.5 * stat(owner, "Rebirths").Value
	end
	local function write(part, text)
		part.Label.Text.Text = text
	end
	local function show()
		write(plot.Claim, if owner then `{owner.Name}'s tycoon x{multiplier()}` else "CLAIM")
		for i, build in builds do
			build.Machine.Parent = if i <= bought then build.Parent else nil
			build.Buy.Parent = if owner and i == bought + 1 then build.Parent else nil
		end
	end
	local function pay(amount)
		bank += amount
		write(plot.Collector, `Bank {math.floor(bank)}`)
	end
	local function clear()
		bought = 0
		pay(-bank)
		for _, ore in plot.Ores:GetChildren() do
			ore:Destroy()
		end
		show()
	end

	plot.Claim.Touched:Connect(function(hit)
		local player = playerOf(hit)
		if player and not owner and not player:GetAttribute("BVL_Tycoon") then
			owner = player
			player:SetAttribute("BVL_Tycoon", plot.Name)
			show()
		end
	end)
	plot.Collect.Touched:Connect(function(hit)
		if owner and playerOf(hit) == owner and bank >= 1 then
			local coins = math.floor(bank)
			stat(owner, "Coins").Value += coins
			pay(-coins)
		end
	end)
	plot.Rebirth.Touched:Connect(function(hit)
		local price = plot:GetAttribute("RebirthPrice")
		if owner and playerOf(hit) == owner and bought == #builds and stat(owner, "Coins").Value >= price then
			stat(owner, "Coins").Value = 0
			stat(owner, "Rebirths").Value += 1
			clear()
		end
	end)
	for i, build in builds do
		build.Buy.Touched:Connect(function(hit)
			if busy or not owner or i ~= bought + 1 or playerOf(hit) ~= owner or stat(owner, "Coins").Value < build.Price then
				return
			end
			busy = true
			stat(owner, "Coins").Value -= build.Price
			bought = i
			show()
			task.wait(0.4)
			busy = false
		end)
		if build.Kind == "upgrader" then
			local passed = setmetatable({}, { __mode = "k" })
			build.Machine.Gate.Touched:Connect(function(ore)
				if ore.Parent == plot.Ores and not passed[ore] and i <= bought then
					passed[ore] = true
					ore:SetAttribute("Value", ore:GetAttribute("Value") * build.Value)
					ore.Material = Enum.Material.Neon
				end
			end)
		end
	end
	plot.Collector.Touched:Connect(function(ore)
		if ore.Parent == plot.Ores and owner then
			ore.Parent = nil
			pay(ore:GetAttribute("Value") * multiplier())
			ore:Destroy()
		end
	end)
	Players.PlayerRemoving:Connect(function(player)
		if player == owner then
			owner = nil
			clear()
		end
	end)
	plot.Conveyor.AssemblyLinearVelocity = plot.Conveyor.CFrame.LookVector * 8
	show()

	local second = 0
	while plot:IsDescendantOf(workspace) do
		task.wait(1)
		second += 1
		for i = 1, if owner then bought else 0 do
			local build = builds[i]
			if build.Kind == "statue" then
				pay(build.Value * multiplier())
			elseif build.Kind == "dropper" and second % 2 == 0 then
				local ore = Instance.new("Part")
				ore.Name = "Ore"
				ore.Size = Vector3.one * 1.2
				ore.Color = build.Machine.Spout.Color
				ore.Position = build.Machine.Spout.Position - Vector3.new(0, 1.4, 0)
				ore:SetAttribute("Value", build.Value)
				ore.Parent = plot.Ores
				Debris:AddItem(ore, 20)
			end
		end
	end
end)

everyPlayer(function(player)
	stat(player, "Coins")
	stat(player, "Rebirths")
end)
]==]

--+ part

--+ shared

--+ label

local V = Vector3.new
local METAL, GOLD, WHITE = Color3.fromRGB(100, 110, 135), Color3.fromRGB(255, 205, 50), Color3.fromRGB(245, 245, 250)

-- The machines stand along the belt, which runs to +Z: droppers first, then arches. `number` counts those of a kind.
local MACHINES = {
	dropper = function(add, number, order)
		local side = if number % 2 == 1 then -1 else 1
		local z, x = -17 + (number - 1) // 2 * 5 + (if side == 1 then 2.5 else 0), -12 + 4.5 * side
		local color = Color3.fromHSV(order * 0.13 % 1, 0.65, 1)
		add("Leg", V(2, 5, 2), V(x, 2.5, z), METAL)
		add("Tank", V(4, 3.5, 3.6), V(x, 6.5, z), color)
		add("Arm", V(4, 1, 1.4), V(x - 2.5 * side, 6, z), METAL)
		add("Spout", V(1.6, 1.2, 1.6), V(-12, 5.4, z), color)
	end,
	upgrader = function(add, number, order)
		local z, color = math.min(2 + number * 4, 16), Color3.fromHSV(order * 0.13 % 1, 0.7, 1)
		add("Post", V(1, 6, 1), V(-15, 3, z), color)
		add("Post", V(1, 6, 1), V(-9, 3, z), color)
		add("Top", V(7, 1, 1.2), V(-12, 6.2, z), color)
		add("Gate", V(5, 5, 1), V(-12, 3, z), color, { Transparency = 0.6, CanCollide = false, Material = Enum.Material.Neon })
	end,
	statue = function(add, number)
		local x = -1 + number % 3 * 7
		add("Plinth", V(5, 2, 5), V(x, 1, -18), WHITE)
		add("Body", V(2.4, 3.4, 1.6), V(x, 3.7, -18), GOLD)
		add("Head", V(2, 2, 2), V(x, 6.3, -18), GOLD, { Shape = Enum.PartType.Ball })
		add("Arm", V(0.8, 3, 0.8), V(x + 1.6, 5.6, -18), GOLD)
		add("Arm", V(0.8, 3, 0.8), V(x - 1.6, 3.6, -18), GOLD)
	end,
}

--+ field

--+ took

local function buildsOf(list)
	local builds = {}
	for _, build in list do
		if type(field(build, "Name")) == "string" then
			local kind = string.lower(tostring(field(build, "Kind")))
			table.insert(builds, {
				Name = field(build, "Name"), Price = math.max(tonumber(field(build, "Price")) or 0, 0),
				Kind = if MACHINES[kind] then kind else "dropper", Value = tonumber(field(build, "Value")) or 1,
			})
		end
	end
	if #builds == 0 then
		return buildsOf(BUILDS)
	end
	-- Before it works nobody can earn a coin, and after a rebirth neither.
	builds[1].Price = 0
	return builds
end

local function makePlot(number, builds)
	local at = CONFIG.Position + V(0, 0, (number - 1) * 52)
	-- On top of the base.
	local ground = at + V(0, 0.5, 0)
	local plot = new("Model", `Tycoon{number}`, workspace)
	plot.PrimaryPart = part("Base", plot, V(44, 1, 44), at, CONFIG.Color:Lerp(Color3.new(1, 1, 1), 0.45))
	part("Edge", plot, V(45.5, 0.8, 45.5), at - V(0, 0.1, 0), CONFIG.Color)
	part("Conveyor", plot, V(4, 0.6, 38), CFrame.lookAlong(ground + V(-12, 0.3, -1), Vector3.zAxis),
		Color3.fromRGB(50, 52, 62))
	for _, x in { -14.3, -9.7 } do
		part("Rail", plot, V(0.6, 1.2, 38), ground + V(x, 0.6, -1), METAL)
	end
	local collector = part("Collector", plot, V(6, 4, 3), ground + V(-12, 2, 19.5), GOLD)
	label(collector, "Bank 0", 4)
	new("Folder", "Ores", plot)

	local function pad(name, parent, size, x, z, color, text)
		local top = part(name, parent, V(size, 0.3, size), ground + V(x, 0.15, z), color, { Material = Enum.Material.Neon })
		label(top, text, 3.5)
	end
	pad("Claim", plot, 6, 18, 0, Color3.fromRGB(80, 220, 100), "CLAIM")
	pad("Collect", plot, 6, -3, 18, GOLD, "COLLECT")
	pad("Rebirth", plot, 6, 18, 18, Color3.fromRGB(200, 100, 255), `REBIRTH {CONFIG.RebirthPrice}`)

	local folder, counts = new("Folder", "Builds", plot), {}
	for order, build in builds do
		local entry = new("Model", build.Name, folder)
		local machine = new("Model", "Machine", entry)
		counts[build.Kind] = (counts[build.Kind] or 0) + 1
		MACHINES[build.Kind](function(name, size, offset, color, properties)
			part(name, machine, size, ground + offset, color, properties)
		end, counts[build.Kind], order)
		-- In rows of six.
		local x, z = (order - 1) // 6 * 6, -11 + (order - 1) % 6 * 4.6
		pad("Buy", entry, 4, x, z, Color3.fromRGB(255, 160, 60), `{build.Name} {build.Price}`)
		entry:SetAttribute("Order", order)
		for _, name in { "Kind", "Price", "Value" } do
			entry:SetAttribute(name, build[name])
		end
	end
	plot:SetAttribute("RebirthPrice", math.max(CONFIG.RebirthPrice, 0))
	plot:AddTag("BVLTycoonGame")
end

local function build()
	local builds, count = buildsOf(CONFIG.Builds), math.clamp(math.floor(CONFIG.Count), 1, 8)
	for _, plot in game:GetService("CollectionService"):GetTagged("BVLTycoonGame") do
		if plot:IsDescendantOf(workspace) then
			plot.Parent = nil
		end
	end
	for number = 1, count do
		makePlot(number, builds)
	end
	shared("Script", "BVL_TycoonGame", game:GetService("ServerScriptService"), SERVER)
	local took = if OVERRIDES.Builds then took(CONFIG.Builds, builds, { "Price", "Kind", "Value" }) else `{#builds} builds`
	return `{count} tycoon plots, each with {took}`
end

--+ install
return install("tycoon_game", build)
