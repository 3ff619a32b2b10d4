studio.press(mia, "SHOP")
studio.press(mia, "Speed Boost")
task.wait(0.2)
check("no coins, no speed", { mia.Character.Humanoid.WalkSpeed,
	table.find(studio.screen(mia), "You need 10 more Coins!") ~= nil }, { 16, true })
mia.leaderstats.Coins.Value = 40
local answer = studio.as(mia, function()
	return game.ReplicatedStorage.BVL_ShopBuy:InvokeServer("Layout")
end)
check("only what is on the list", { answer, mia.leaderstats.Coins.Value }, { "That is not for sale.", 40 })
studio.press(mia, "Speed Boost")
studio.press(mia, "Super Jump")
task.wait(0.2)
local humanoid = mia.Character.Humanoid
check("bought", { humanoid.WalkSpeed, humanoid.JumpPower, mia.leaderstats.Coins.Value }, { 24, 75, 5 })
humanoid.Health = 0
task.wait(7)
check("kept", mia.Character.Humanoid.WalkSpeed, 24)
