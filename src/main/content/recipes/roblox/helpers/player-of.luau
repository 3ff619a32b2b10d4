-- The player whose living character this part belongs to, and its humanoid. Needs Players.
local function playerOf(part)
	local model = part:FindFirstAncestorOfClass("Model")
	local player = model and Players:GetPlayerFromCharacter(model)
	local humanoid = player and model:FindFirstChildOfClass("Humanoid")
	if humanoid and humanoid.Health > 0 then
		return player, humanoid
	end
	return nil
end
