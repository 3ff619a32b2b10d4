-- {"Stages": 2}
local course = workspace.BVL_ObbyGame
check("at the start", { near(mia, course.Start), studio.screen(mia)[1] }, { true, "Run to start the timer" })
studio.put(mia, course.Stage1)
task.wait(3)
check("the timer runs", string.match(studio.screen(mia)[1], "^Stage 1   Time [23]%.%d$") ~= nil, true)
studio.put(mia, course.Sea.Position + Vector3.new(40, 0, 0))
task.wait(0.2)
check("back to the checkpoint, alive", { near(mia, course.Stage1), mia.Character.Humanoid.Health }, { true, 100 })
studio.put(mia, course.Stage2)
task.wait(0.5)
local best = mia.leaderstats.Best.Value
check("the time", { best > 2 and best < 5, studio.screen(mia)[1] }, { true, string.format("Finished in %.1f!", best) })
task.wait(4)
check("the next run", { mia.leaderstats.Stage.Value, near(mia, course.Start), mia.leaderstats.Best.Value },
	{ 0, true, best })
mia.leaderstats.Stage.Value = 1
studio.put(mia, course.Stage2)
task.wait(4)
check("who came back to a saved stage gets to the next run", mia.leaderstats.Stage.Value, 0)
