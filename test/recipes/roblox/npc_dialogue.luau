local heard
game.ServerStorage.BVL_DialogueEvent.Event:Connect(function(player, npc, event)
	heard = `{player} {npc} {event}`
end)
local npc = workspace["Mayor Pip"]
studio.put(mia, Vector3.new(6, 0, -6))
studio.press(mia, npc.PrimaryPart.Prompt)
task.wait(0.2)
studio.as(mia, function()
	game.ReplicatedStorage.BVL_Dialogue:FireServer(7)
	game.ReplicatedStorage.BVL_Dialogue:FireServer("work")
end)
task.wait(0.2)
check("no such answer", mia:GetAttribute("BVLQuest_lost_stars"), nil)
studio.press(mia, "Any work for me?")
task.wait(0.2)
check("a quest", { mia:GetAttribute("BVLQuest_lost_stars"), heard }, { "active", "Mia Mayor Pip quest_given" })
studio.press(mia, "Bye!")
check("the end", #studio.screen(mia), 0)
