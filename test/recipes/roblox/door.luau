local door = workspace.Door
local low = door.Position.Y
studio.put(mia, Vector3.new(0, 0, -15))
studio.press(mia, door.Prompt)
task.wait(1)
check("open", door.Position.Y > low + 8, true)
studio.walk(mia, Vector3.new(0, 0, -25))
task.wait(4)
check("closed", door.Position.Y, low)
door:SetAttribute("Locked", true)
studio.press(mia, door.Prompt)
task.wait(1)
check("locked", door.Position.Y, low)
