	-- On the ground before the camera, facing it.
	pcall(function()
		local camera = workspace.CurrentCamera
		local look = camera.CFrame.LookVector
		local flat = V(look.X, 0, look.Z)
		flat = if flat.Magnitude < 0.01 then V(0, 0, -1) else flat.Unit
		local target = camera.CFrame.Position + flat * math.clamp(radius * 1.6 + 8, 12, 80)
		local params = RaycastParams.new()
		params.FilterDescendantsInstances = { model }
		local hit = workspace:Raycast(target + V(0, 300, 0), V(0, -1000, 0), params)
		local spot = V(target.X, if hit then hit.Position.Y else 0, target.Z)
		pivot, where = CFrame.lookAt(spot, spot - flat), "camera"
	end)
	for _, object in model:GetDescendants() do
		if object:IsA("BasePart") then
			object.CFrame = pivot * object.CFrame
		end
	end
	pcall(function()
		model.WorldPivot = pivot
	end)
	model.Parent = workspace
	pcall(function()
		game:GetService("Selection"):Set({ model })
	end)
