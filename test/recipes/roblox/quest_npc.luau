local npc = workspace["Captain Kit"]
local function talk()
	studio.press(mia, npc.PrimaryPart.Prompt)
	task.wait(0.2)
end
studio.put(mia, Vector3.new(-6, 0, -6))
talk()
studio.press(mia, "Next")
studio.press(mia, "Next")
check("what to do", studio.screen(mia)[2], "Can you bring me 5 coins?")
studio.press(mia, "Bye!")
talk()
check("not yet", { mia:GetAttribute("BVLQuest_Captain_Kit"), mia.leaderstats.Coins.Value }, { "active", 0 })
mia.leaderstats.Coins.Value = 7
task.wait(0.1)
check("ready", mia:GetAttribute("BVLQuest_Captain_Kit"), "ready")
talk()
talk()
check("paid once", { mia.leaderstats.Coins.Value, mia.leaderstats.Wins.Value,
	mia:GetAttribute("BVLQuest_Captain_Kit") }, { 2, 1, "done" })
