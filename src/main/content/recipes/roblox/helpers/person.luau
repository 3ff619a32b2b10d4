-- Somebody who stands there and looks to the middle of the place. Needs part and label.
local function person(name, feet, shirt)
	local model = new("Model", name, workspace)
	local middle = Vector3.new(0, feet.Y, 0)
	local ground = if (middle - feet).Magnitude > 1 then CFrame.lookAt(feet, middle) else CFrame.new(feet)
	local skin, dark = Color3.fromRGB(255, 214, 170), Color3.fromRGB(45, 50, 65)
	local function limb(limbName, x, y, z, size, color, shape)
		return part(limbName, model, size, ground * CFrame.new(x, y, z), color, { Shape = shape })
	end
	model.PrimaryPart = limb("HumanoidRootPart", 0, 3, 0, Vector3.new(2, 2, 1), shirt)
	limb("Head", 0, 4.7, 0, Vector3.new(1.5, 1.5, 1.5), skin, Enum.PartType.Ball)
	limb("Hair", 0, 5.2, 0.12, Vector3.new(1.5, 0.9, 1.5), Color3.fromRGB(95, 60, 35), Enum.PartType.Ball)
	limb("Smile", 0, 4.4, -0.7, Vector3.new(0.5, 0.1, 0.1), Color3.fromRGB(150, 60, 50))
	for _, side in { -1, 1 } do
		limb("Eye", 0.3 * side, 4.8, -0.68, Vector3.new(0.2, 0.3, 0.2), dark, Enum.PartType.Ball)
		limb("Arm", 1.4 * side, 3.05, 0, Vector3.new(0.8, 1.9, 0.9), skin)
		limb("Leg", 0.5 * side, 1, 0, Vector3.new(0.95, 2, 0.95), dark)
	end
	label(model.Head, name, 2)
	return model
end
