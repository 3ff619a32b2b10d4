-- {"Floors": [0, "attic", 15]}
local platform = workspace.Elevator.Platform
local low = platform.Position.Y
studio.put(mia, platform)
studio.press(mia, platform.Button.Prompt)
task.wait(3)
check("up", { math.round(platform.Position.Y - low), math.round(mia.Character:GetPivot().Position.Y - low) }, { 15, 19 })
workspace.Elevator:SetAttribute("Floor", 1)
task.wait(3)
check("down", math.round(platform.Position.Y - low), 0)
