local platform = workspace.MovingPlatform
while platform.Position.X > 1 do
	task.wait()
end
studio.put(mia, platform)
task.wait(5)
check("there", platform.Position.X > 5, true)
check("carries", near(mia, platform), true)
