-- {"Bots": 3, "RoundTime": 20, "Taggers": 9}
local arena = workspace.BVL_TagGame
repeat
	task.wait()
until string.find(arena:GetAttribute("Status"), "Running")
local its = 0
for _, object in workspace:GetDescendants() do
	its += if object.Name == "BVL_It" then 1 else 0
end
check("all but one", its, 4)
check("brought in", { near(mia, arena.Floor, 60), near(tom, arena.Floor, 60) }, { true, true })
repeat
	task.wait(0.1)
until string.find(arena:GetAttribute("Status"), "win")
check("one side wins", mia.leaderstats.Wins.Value + tom.leaderstats.Wins.Value > 0, true)
for _, bot in arena.Bots:GetChildren() do
	bot:Destroy()
end
studio.leave(tom)
task.wait(15)
check("alone", studio.screen(mia)[1], "Waiting for players...")
