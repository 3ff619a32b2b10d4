-- {"Kind": "heart", "Spots": [[20, 3, 0], [1, "a", 2], [0, 3, 30], 7], "Stat": "Hearts"}
local hearts = workspace.Collectibles:GetChildren()
check("two good spots", #hearts, 2)
mia.Character.Humanoid.Health = 50
studio.put(mia, hearts[1])
studio.put(mia, hearts[1])
task.wait(0.2)
check("once each", { mia.leaderstats.Hearts.Value, mia.Character.Humanoid.Health >= 75 }, { 1, true })
check("on the screen", { studio.screen(mia)[1], studio.screen(tom)[1] }, { "Hearts 1/2", "Hearts 0/2" })
studio.put(tom, hearts[1])
check("for everybody", tom.leaderstats.Hearts.Value, 1)
studio.put(mia, hearts[2])
check("all of them", mia.leaderstats.Coins.Value, 50)
