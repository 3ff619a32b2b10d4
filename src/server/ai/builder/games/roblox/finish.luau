paintSky()
for i, look in each(S.FRIENDS) do
	creature(look, 0.6 * (look.size or 1), Vector3.new(i * 3, 1, 8), "GameFriend"):SetAttribute("Order", i)
end
model.Parent = workspace
local goal = Tags:GetTagged("GameGoal")[1]
local arena = if goal then goal.Position - Vector3.yAxis * goal.Size.Y / 2 else Vector3.new(0, 0.3, 0)
for i, look in each(bosses) do
	enemy(look, arena + Vector3.new(i * 5 - 5, 0, -8)):SetAttribute("Arena", arena)
end
local rules = game:GetService("ServerScriptService"):FindFirstChild("VellumoRules") or Instance.new("Script")
rules.Name = "VellumoRules"
rules.Source = RULES
rules.Parent = game:GetService("ServerScriptService")
return "Built " .. S.TITLE .. ": " .. #model:GetChildren() .. " things."
