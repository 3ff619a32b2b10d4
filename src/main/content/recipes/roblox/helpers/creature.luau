-- A body that walks: pieces on a root, which stands `legs` above the ground. Needs part.
local function creature(name, parent, at, health, legs)
	local model = new("Model", name, parent)
	local root = part("HumanoidRootPart", model, Vector3.new(2, 2, 1), at, Color3.new(1, 1, 1), {
		Anchored = false, Transparency = 1,
	})
	model.PrimaryPart = root
	new("Humanoid", "Humanoid", model, {
		RigType = Enum.HumanoidRigType.R15, HipHeight = legs, RequiresNeck = false, MaxHealth = health, Health = health,
		DisplayName = name,
	})
	return model, function(pieceName, x, y, z, size, color, shape)
		local piece = part(pieceName, model, size, at + Vector3.new(x, y, z), color, {
			Anchored = false, CanCollide = false, Massless = true, Shape = shape or Enum.PartType.Block,
		})
		new("WeldConstraint", "Weld", piece, { Part0 = root, Part1 = piece })
		return piece
	end
end
