-- {"Kind": "poison", "Tick": 1}
local humanoid = mia.Character.Humanoid
studio.put(mia, workspace.Lava)
task.wait(2.5)
check("hurt a few times", humanoid.Health < 75 and humanoid.Health > 30, true)
workspace.Lava:SetAttribute("InstantKill", true)
task.wait(1.5)
check("at once", humanoid.Health, 0)
