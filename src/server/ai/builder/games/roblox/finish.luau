paintSky()
model.Parent = workspace
local rules = game:GetService("ServerScriptService"):FindFirstChild("VellumoRules") or Instance.new("Script")
rules.Name = "VellumoRules"
rules.Source = RULES
rules.Parent = game:GetService("ServerScriptService")
return "Built " .. S.TITLE .. ": " .. #model:GetChildren() .. " things."
