-- {"Kind": "fall"}
local platform = workspace.Platform
studio.put(mia, platform)
task.wait(1.5)
check("drops", { platform.CanCollide, mia.Character:GetPivot().Position.Y < 5 }, { false, true })
task.wait(4)
check("back", { platform.CanCollide, platform.Position.Y }, { true, 5 })
for _, kind in { "slide", "spin", "bounce", "blink", "conveyor" } do
	local other = game.ServerStorage:FindFirstChild(kind) or platform:Clone()
	other.Name, other.Position = kind, Vector3.new(40, 5, 40)
	other:SetAttribute("Kind", kind)
	other.Parent = workspace
	studio.put(tom, other)
	local before = tom.Character:GetPivot()
	local moved, turned = 0, 0
	for _ = 1, 40 do
		task.wait(0.1)
		local now = tom.Character:GetPivot()
		moved = math.max(moved, (now.Position - before.Position).Magnitude)
		turned = math.max(turned, math.abs(other.CFrame.LookVector.X))
	end
	check(kind, if kind == "spin" then turned > 0.9 else moved > 3, true)
	other:Destroy()
end
