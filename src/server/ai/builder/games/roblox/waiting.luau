-- In games in which one does something for those who are there, these are the things that lie about elsewhere.
-- Of what stands there: size and place of each piece, and how dark it is.
local STANDING = {
	house = {
		{ Vector3.new(8, 7, 8), Vector3.zero, 0 },
		{ Vector3.new(9.6, 1.5, 9.6), Vector3.yAxis * 7, 0.5 },
		{ Vector3.new(6, 1.5, 6), Vector3.yAxis * 8.5, 0.5 },
		{ Vector3.new(2, 4, 0.4), Vector3.zAxis * -4, 0.7 },
	},
	car = {
		{ Vector3.new(5, 2, 9), Vector3.yAxis, 0 },
		{ Vector3.new(4.4, 1.8, 4.5), Vector3.yAxis * 3, 0.4 },
		{ Vector3.new(5.4, 1.8, 1.8), Vector3.new(0, 0, 2.8), 0.9 },
		{ Vector3.new(5.4, 1.8, 1.8), Vector3.new(0, 0, -2.8), 0.9 },
	},
	tree = { { Vector3.new(6, 6, 6), Vector3.yAxis * 4, 0 }, { Vector3.new(1.4, 4, 1.4), Vector3.zero, 0.7 } },
	plant = { { Vector3.new(2.4, 2, 2.4), Vector3.yAxis * 2, 0 }, { Vector3.new(0.6, 2, 0.6), Vector3.zero, 0.5 } },
}
STANDING.castle = STANDING.house
local OTHER = { { Vector3.one * 3, Vector3.zero, 0 } }

local function waiting(look, at)
	if look.shape == "friend" then
		return creature(look, look.size or 1, at, "GameItem")
	end
	local body
	for i, piece in STANDING[look.shape] or OTHER do
		local paint = color(look.color):Lerp(Color3.new(), piece[3])
		local made = part(look.name, piece[1], at + piece[2], paint, if i == 1 then "GameItem" else nil)
		if body then
			join(made, body)
		end
		body = body or made
	end
	return body
end

local simple = item
local function item(look, at)
	if not look.deed then
		return simple(look, at)
	end
	local body = waiting(look, at * Vector3.new(1, 0, 1))
	local bubble = Instance.new("BillboardGui")
	bubble.Name = "Bubble"
	bubble.Size = UDim2.fromScale(5, 1.8)
	bubble.StudsOffsetWorldSpace = Vector3.new(0, body.Size.Y / 2 + (if look.shape == "friend" then 3 else 5), 0)
	bubble.Parent = body
	local label = Instance.new("TextLabel")
	label.Size = UDim2.fromScale(1, 1)
	label.BackgroundColor3 = Color3.new(1, 1, 1)
	label.TextScaled = true
	label.Font = Enum.Font.FredokaOne
	label.Parent = bubble
	local corner = Instance.new("UICorner")
	corner.CornerRadius = UDim.new(0.5, 0)
	corner.Parent = label
	local sign = look.deed.signs[random:NextInteger(1, #look.deed.signs)]
	body:SetAttribute("Wants", sign.name)
	body:SetAttribute("WantsColor", sign.color)
	body:SetAttribute("Color", body.Color)
	body:SetAttribute("Times", if look.count == 1 then look.deed.times or 1 else 1)
	body:SetAttribute("Brings", look.deed.way == "brings" and S.KIND == "collect")
	body:SetAttribute("Way", look.deed.way)
	return body
end

-- A stand for each thing that is to be brought to somebody, in a row before the start. A maze has no room for it.
local stands = {}
for _, look in S.ITEMS do
	for _, sign in if look.deed and look.deed.way == "brings" and S.KIND == "collect" then look.deed.signs else {} do
		if not table.find(stands, sign.name) then
			table.insert(stands, sign.name)
			local at = Vector3.new(#stands * 7 - 10, 0, -9)
			local stand = part(sign.name, Vector3.new(6, 3, 3), at, Color3.fromHex("b87a47"), "GameStand")
			stand:SetAttribute("Color", color(sign.color))
			join(part("Roof", Vector3.new(7, 0.6, 5), at + Vector3.yAxis * 7, color(sign.color)), stand)
			for _, side in { -2, 0, 2 } do
				local thing = part(sign.name, Vector3.one * 1.4, at + Vector3.new(side, 3, 0), color(sign.color))
				thing.Shape = Enum.PartType.Ball
				join(thing, stand)
				join(part("Post", Vector3.new(0.3, 4, 0.3), at + Vector3.new(side * 1.5, 3, 1.2), Color3.new(1, 1, 1)), stand)
			end
		end
	end
end
