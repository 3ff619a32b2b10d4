-- {"Count": 3, "Step": [10, 0, 0]}
local pads = workspace.Checkpoints
studio.put(mia, pads.Checkpoint2)
studio.put(mia, pads.Checkpoint1)
check("the highest counts", mia.leaderstats.Stage.Value, 2)
studio.put(mia, Vector3.new(0, 0, 0))
mia.Character.Humanoid.Health = 0
task.wait(7)
check("comes back there", near(mia, pads.Checkpoint2), true)
check("the other one does not", near(tom, Vector3.new(0, 3, 0)), true)
studio.put(tom, Vector3.new(0, 0, 0))
tom.leaderstats.Stage.Value = 3
tom.Character.Humanoid.Health = 0
task.wait(7)
check("a stage that was loaded", near(tom, pads.Checkpoint3), true)
