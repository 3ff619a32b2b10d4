-- @id plot_claim
-- @title Tycoon plot: claim a plot, buy droppers and upgrades with Coins, earn income every second
-- @tags tycoon, plot, plots, claim, claim plot, base, owner, income, dropper, upgrade, money maker, factory, build your base
-- @use Plots in a row along Z. The green CLAIM pad makes a plot the player's; the yellow BUY pad buys the next of Builds with leaderstats.Coins, and all that is built pays every second. Builds: a list such as [{"Name":"Lemonade Stand","Price":0,"Income":2}]; the first should cost 0. Build models of your own go into the folder Builds of a plot, under the same names. The player attribute BVL_Plot names the plot. For a whole game with conveyors use tycoon_game.
-- @config Position:Vector3=-60,0.5,0 centre of the first plot
-- @config Count:number=4 1 to 8 plots
-- @config Size:number=40 width of a plot
-- @config Color:Color3=80,150,240 of the plots
-- @config Builds:table={{Name="Dropper",Price=0,Income=1},{Name="Conveyor",Price=25,Income=3},{Name="Factory",Price=100,Income=8},{Name="Tower",Price=400,Income=25}} each {Name, Price, Income}; in the order of buying

-- Plots that players claim and build on.
local BUILDS = {
	{ Name = "Dropper", Price = 0, Income = 1 },
	{ Name = "Conveyor", Price = 25, Income = 3 },
	{ Name = "Factory", Price = 100, Income = 8 },
	{ Name = "Tower", Price = 400, Income = 25 },
}
local CONFIG = {
	Position = Vector3.new(-60, 0.5, 0),
	Count = 4,
	Size = 40,
	Color = Color3.fromRGB(80, 150, 240),
	Builds = BUILDS,
}

--+ settings

local SERVER = [==[
-- Runs every model with the tag BVLPlot. Its attribute Builds lists name, price and income, in order.
local Http = game:GetService("HttpService")
local Collection = game:GetService("CollectionService")
local Players = game:GetService("Players")

--+ each

--+ player-of

--+ stat

--+ every-player

each("BVLPlot", function(plot)
	local builds = Http:JSONDecode(plot:GetAttribute("Builds"))
	local models, owner, built, busy = {}, nil, 0, false
	for i, build in builds do
		models[i] = plot.Builds:FindFirstChild(build.Name)
		-- The next one may have the same name. What is built comes back at once.
		if models[i] then
			models[i].Parent = nil
		end
	end

	local function show()
		plot.Sign.Label.Text.Text = if owner then `{owner.Name}'s plot` else "Free plot"
		plot.Claim.Transparency = if owner then 1 else 0
		plot.Claim.Label.Enabled = owner == nil
		local coming = owner and builds[built + 1]
		plot.Buy.Transparency = if coming then 0 else 1
		plot.Buy.Label.Enabled = coming ~= nil
		if coming then
			plot.Buy.Label.Text.Text = `BUY {coming.Name}  {coming.Price}`
		end
		for i, model in models do
			model.Parent = if i <= built then plot.Builds else nil
		end
	end

	plot.Claim.Touched:Connect(function(hit)
		local player = playerOf(hit)
		if player and not owner and not player:GetAttribute("BVL_Plot") then
			owner = player
			player:SetAttribute("BVL_Plot", plot.Name)
			show()
		end
	end)
	local function buy(hit)
		local coming = builds[built + 1]
		if busy or not coming or not owner or playerOf(hit) ~= owner then
			return
		end
		local coins = stat(owner, "Coins")
		if coins.Value >= coming.Price then
			busy = true
			coins.Value -= coming.Price
			built += 1
			show()
			task.wait(0.5)
			busy = false
		end
	end
	plot.Buy.Touched:Connect(buy)
	Players.PlayerRemoving:Connect(function(player)
		if player == owner then
			owner, built = nil, 0
			show()
		end
	end)
	show()

	task.spawn(function()
		while plot:IsDescendantOf(workspace) do
			task.wait(1)
			local income = 0
			for i = 1, built do
				income += builds[i].Income
			end
			if owner and income > 0 then
				stat(owner, "Coins").Value += income
				-- Who stands there and waits for the coins touches it no second time.
				for _, part in workspace:GetPartBoundsInBox(plot.Buy.CFrame, plot.Buy.Size + Vector3.yAxis) do
					task.spawn(buy, part)
				end
			end
		end
	end)
end)

everyPlayer(function(player)
	stat(player, "Coins")
end)
]==]

--+ part

--+ shared

--+ label

local METAL, YELLOW = Color3.fromRGB(105, 115, 140), Color3.fromRGB(255, 200, 60)

-- What the builds look like; those with other names are houses in different colours.
local LOOKS = {
	Dropper = function(add)
		add("Leg", 0, 2.5, 0, Vector3.new(1.5, 5, 1.5), METAL)
		add("Box", 0, 6, -1, Vector3.new(4, 3, 5), YELLOW)
		add("Spout", 0, 4.2, -3, Vector3.new(1.6, 1, 1.6), METAL)
	end,
	Conveyor = function(add)
		add("Belt", 0, 1, 0, Vector3.new(4, 0.6, 9), Color3.fromRGB(50, 52, 62))
		for _, side in { -1, 1 } do
			add("Rail", 2.2 * side, 1.2, 0, Vector3.new(0.5, 1.2, 9), YELLOW)
		end
		for z = -1, 1 do
			add("Crate", 0, 2, 3 * z, Vector3.new(1.5, 1.5, 1.5), Color3.fromRGB(190, 130, 75))
		end
	end,
	Factory = function(add)
		add("Hall", 0, 3, 0, Vector3.new(8, 6, 8), Color3.fromRGB(225, 110, 80))
		add("Roof", 0, 6.3, 0, Vector3.new(8.8, 0.6, 8.8), METAL)
		add("Door", 0, 2, -4.1, Vector3.new(3, 4, 0.3), Color3.fromRGB(60, 62, 80))
		add("Chimney", 2.5, 9, 2, Vector3.new(1.5, 5, 1.5), Color3.fromRGB(150, 70, 55))
	end,
	Tower = function(add)
		for floor = 0, 3 do
			local blue = Color3.fromRGB(80 + 30 * floor, 150 + 20 * floor, 235)
			add("Floor", 0, 2.5 + 5 * floor, 0, Vector3.new(7 - floor, 5, 7 - floor), blue)
		end
		add("Top", 0, 21.5, 0, Vector3.new(1.5, 3, 1.5), YELLOW)
	end,
}

local function house(add, number)
	add("Walls", 0, 2.5, 0, Vector3.new(7, 5, 7), Color3.fromHSV(number * 0.17 % 1, 0.55, 0.95))
	add("Roof", 0, 5.6, 0, Vector3.new(8, 1.2, 8), Color3.fromHSV((number * 0.17 + 0.5) % 1, 0.6, 0.8))
	add("Door", 0, 1.8, -3.6, Vector3.new(2, 3.6, 0.3), Color3.fromRGB(90, 65, 50))
end

--+ field

--+ took

local function buildsOf(list)
	local builds = {}
	for _, build in list do
		if type(field(build, "Name")) == "string" then
			table.insert(builds, {
				Name = field(build, "Name"), Price = math.max(tonumber(field(build, "Price")) or 0, 0),
				Income = math.max(tonumber(field(build, "Income")) or 1, 0),
			})
		end
	end
	return if #builds > 0 then builds else buildsOf(BUILDS)
end

local function makePlot(number, builds)
	local size = math.clamp(CONFIG.Size, 24, 200)
	local at = CONFIG.Position + Vector3.new(0, 0, (number - 1) * (size + 8))
	local plot = new("Model", "Plot", workspace)
	plot.PrimaryPart = part("Base", plot, Vector3.new(size, 1, size), at, CONFIG.Color:Lerp(Color3.new(1, 1, 1), 0.35))
	part("Edge", plot, Vector3.new(size + 1.5, 0.8, size + 1.5), at - Vector3.new(0, 0.1, 0), CONFIG.Color)
	-- The pads lie at the side of the middle of the place.
	local front = size / 2 - 4
	local function pad(name, z, color, text)
		local top = part(name, plot, Vector3.new(5, 0.4, 5), at + Vector3.new(front, 0.7, z), color, {
			Material = Enum.Material.Neon,
		})
		label(top, text, 4)
	end
	pad("Claim", -5, Color3.fromRGB(80, 220, 100), "CLAIM")
	pad("Buy", 5, YELLOW, "BUY")
	local post = part("Sign", plot, Vector3.new(0.8, 8, 0.8), at + Vector3.new(front, 4.5, 2 - size / 2), METAL)
	label(post, "Free plot", 5)
	local folder = new("Folder", "Builds", plot)
	local columns = math.max(math.ceil(math.sqrt(#builds)), 1)
	for i, build in builds do
		local spot = at + Vector3.new(
			-size / 2 + 6 + (i - 1) % columns * (size - 18) / columns, 0.5,
			-size / 2 + 6 + (i - 1) // columns * (size - 6) / columns)
		local model = new("Model", build.Name, folder);
		(LOOKS[build.Name] or house)(function(name, x, y, z, pieceSize, color)
			part(name, model, pieceSize, spot + Vector3.new(x, y, z), color)
		end, i)
	end
	plot:SetAttribute("Builds", game:GetService("HttpService"):JSONEncode(builds))
	plot:AddTag("BVLPlot")
	return plot
end

local function build()
	local builds, count = buildsOf(CONFIG.Builds), math.clamp(math.floor(CONFIG.Count), 1, 8)
	-- Names that no earlier install gave.
	local last = 0
	for _, plot in game:GetService("CollectionService"):GetTagged("BVLPlot") do
		last = math.max(last, if plot:IsDescendantOf(workspace) then tonumber(string.match(plot.Name, "%d+$")) or 0 else 0)
	end
	for number = 1, count do
		makePlot(number, builds).Name = `Plot{last + number}`
	end
	shared("Script", "BVL_Plots", game:GetService("ServerScriptService"), SERVER)
	local took = if OVERRIDES.Builds then took(CONFIG.Builds, builds, { "Price", "Income" }) else `{#builds} builds`
	return `{count} plots from {CONFIG.Position}, each with {took}`
end

--+ install
return install("plot_claim", build)
