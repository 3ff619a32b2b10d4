paintSky()
for i, look in each(S.FRIENDS) do
	creature(look, 0.6 * (look.size or 1), Vector3.new(i * 3, 1, 8), "GameFriend"):SetAttribute("Order", i)
end
model.Parent = workspace
local rules = game:GetService("ServerScriptService"):FindFirstChild("VellumoRules") or Instance.new("Script")
rules.Name = "VellumoRules"
rules.Source = RULES
rules.Parent = game:GetService("ServerScriptService")
return "Built " .. S.TITLE .. ": " .. #model:GetChildren() .. " things."
