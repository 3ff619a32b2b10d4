local kart = workspace.Kart
local from = kart:GetPivot().Position
studio.put(mia, kart.Seat)
task.wait(0.5)
check("sits", kart.Seat.Occupant == mia.Character.Humanoid, true)
studio.drive(kart.Seat, 1, 0)
task.wait(3)
local now = kart:GetPivot().Position
check("ahead", now.Z < from.Z - 60 and math.abs(now.X - from.X) < 2, true)
studio.drive(kart.Seat, 1, 1)
task.wait(0.6)
check("to the right", kart:GetPivot().LookVector.X > 0.5, true)
studio.press(mia, Enum.KeyCode.Space)
task.wait(4)
local stopped = kart:GetPivot().Position
task.wait(1)
check("stands", (kart:GetPivot().Position - stopped).Magnitude < 0.5, true)
studio.put(tom, kart.Seat)
kart:PivotTo(CFrame.new(5000, 0, 0))
task.wait(5)
check("back from off the map, with its driver", { (kart:GetPivot().Position - from).Magnitude < 1,
	kart.Seat.Occupant == tom.Character.Humanoid }, { true, true })
