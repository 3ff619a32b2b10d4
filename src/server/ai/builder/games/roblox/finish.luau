for i, look in each(S.FRIENDS) do
	creature(look, 0.6 * (look.size or 1), Vector3.new(i * 3, 1, 8), "GameFriend"):SetAttribute("Order", i)
end

-- What one fights with: the size of what is in the hand, and of its head, and how far ahead that is.
local HANDS = {
	gun = { Vector3.new(0.7, 1, 2.2), Vector3.new(0.5, 0.5, 1), 1.5 },
	cannon = { Vector3.new(1.5, 1.5, 3), Vector3.new(1.9, 1.9, 0.6), 1.6 },
	bow = { Vector3.new(0.3, 4.4, 0.5), Vector3.new(0.1, 4.2, 0.1), -0.6 },
	wand = { Vector3.new(0.3, 0.3, 2.4), Vector3.new(1, 1, 0.4), 1.4 },
	sword = { Vector3.new(0.5, 0.2, 4.4), Vector3.new(1.8, 0.4, 0.4), -1.2 },
	saber = { Vector3.new(0.4, 0.4, 4.4), Vector3.new(0.6, 0.6, 1), -2 },
	hammer = { Vector3.new(0.4, 0.4, 3.4), Vector3.new(2.2, 1.1, 1.1), 1.6 },
	axe = { Vector3.new(0.4, 0.4, 3.4), Vector3.new(0.3, 2, 1.3), 1.3 },
	pillow = { Vector3.new(2.4, 1, 3.2), Vector3.new(2, 1.2, 2.8), 0 },
	glove = { Vector3.new(1.3, 1.3, 1.5), Vector3.new(1, 1, 0.5), -0.9 },
}
if S.WEAPON.does ~= "" then
	local tool = Instance.new("Tool")
	tool.Name = (S.WEAPON.does:gsub(" at$", ""))
	tool.ToolTip = "Click to " .. tool.Name
	tool.CanBeDropped = false
	tool.RequiresHandle = S.WEAPON.held ~= ""
	tool:SetAttribute("VellumoGame", true)
	if tool.RequiresHandle then
		local hand = HANDS[S.WEAPON.held] or { Vector3.one * 1.2, Vector3.one, 0 }
		local paint = color(S.WEAPON.color)
		local handle = part("Handle", hand[1] * S.WEAPON.size, Vector3.zero, paint)
		local ahead = Vector3.new(0, (hand[1].Y - hand[2].Y) / 2, -hand[3]) * S.WEAPON.size
		join(part("Head", hand[2] * S.WEAPON.size, ahead, paint:Lerp(Color3.new(1, 1, 1), 0.4)), handle)
		handle.Anchored = false
		handle.Parent = tool
		tool.GripPos = Vector3.new(0, 0, if S.WEAPON.reach > 0 then hand[1].Z * S.WEAPON.size / 2 - 0.5 else 0)
	end
	tool.Parent = game:GetService("StarterPack")
end
model.Parent = workspace
local goal = Tags:GetTagged("GameGoal")[1]
local arena = if goal then goal.Position - Vector3.yAxis * goal.Size.Y / 2 else Vector3.new(0, 0.3, 0)
for i, look in each(bosses) do
	enemy(look, arena + Vector3.new(i * 5 - 5, 0, -8)):SetAttribute("Arena", arena)
end
-- The rules run on the server, and what only moves for the eye at each player's own computer.
local function install(class, name, source, place)
	local made = place:FindFirstChild(name) or Instance.new(class)
	made.Name = name
	made.Source = source
	made.Parent = place
end
install("Script", "VellumoRules", RULES, game:GetService("ServerScriptService"))
install("LocalScript", "VellumoView", VIEW, game:GetService("StarterPlayer"):FindFirstChildOfClass("StarterPlayerScripts"))
return "Built " .. S.TITLE .. ": " .. #model:GetChildren() .. " things."
