local trader = workspace["Trader Tom"]
studio.put(mia, Vector3.new(6, 0, -6))
studio.press(mia, trader.PrimaryPart.Prompt)
check("no coins", { trader.PrimaryPart.Bubble.Text.Text, mia.leaderstats:FindFirstChild("Gems") },
	{ "Come back with 10 Coins!", nil })
mia.leaderstats.Coins.Value = 25
studio.press(mia, trader.PrimaryPart.Prompt)
check("swapped", { mia.leaderstats.Coins.Value, mia.leaderstats.Gems.Value }, { 15, 1 })
trader:SetAttribute("Kind", "Tool")
trader:SetAttribute("Give", "Sword")
studio.press(mia, trader.PrimaryPart.Prompt)
check("no such tool, no price", mia.leaderstats.Coins.Value, 15)
Instance.new("Tool", game.ServerStorage).Name = "Sword"
studio.press(mia, trader.PrimaryPart.Prompt)
mia.Character.Humanoid.Health = 0
task.wait(7)
check("kept", { mia.leaderstats.Coins.Value, mia.Backpack:FindFirstChild("Sword") ~= nil }, { 5, true })
