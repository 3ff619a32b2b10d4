-- {"MaxHealth": 150, "Regen": false}
local humanoid = mia.Character.Humanoid
check("full", { humanoid.Health, humanoid.MaxHealth, studio.screen(mia)[1] }, { 150, 150, "150" })
humanoid.Health = 90
task.wait(5)
check("stays", { humanoid.Health, studio.screen(mia)[1], studio.screen(tom)[1] }, { 90, "90", "150" })
humanoid.Health = 0
task.wait(7)
check("full again", { mia.Character.Humanoid.Health, studio.screen(mia)[1] }, { 150, "150" })
