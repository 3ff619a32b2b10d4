-- {"RandomCount": 7, "Seed": 3}
local course = workspace.Obby
studio.put(mia, course.Checkpoint)
mia.Character.Humanoid.Health = 0
task.wait(7)
check("back to the checkpoint", near(mia, course.Checkpoint), true)
studio.put(mia, course.Finish)
task.wait(3)
check("a win", { mia.leaderstats.Wins.Value, mia.leaderstats.Stage.Value, near(mia, course.Start) }, { 1, 0, true })
