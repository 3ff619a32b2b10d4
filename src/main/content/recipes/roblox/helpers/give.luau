-- What a bought thing does. Speed and jumps last beyond a new character, as tools do.
local function apply(player)
	local humanoid = player.Character and player.Character:FindFirstChildOfClass("Humanoid")
	local speed, jump = player:GetAttribute("BVL_WalkSpeed"), player:GetAttribute("BVL_JumpPower")
	if humanoid and speed then
		humanoid.WalkSpeed = speed
	end
	if humanoid and jump then
		humanoid.UseJumpPower = true
		humanoid.JumpPower = jump
	end
end

local function giveTool(player, name)
	local tool = game:GetService("ServerStorage"):FindFirstChild(name)
	if not tool or not tool:IsA("Tool") then
		return false
	end
	tool:Clone().Parent = player.Backpack
	tool:Clone().Parent = player.StarterGear
	return true
end
