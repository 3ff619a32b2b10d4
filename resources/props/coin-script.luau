-- Spins, counts for the player who takes it, and comes back.
local Players = game:GetService("Players")
local coin = script.Parent
local taken = false

local function child(parent, class, name)
	local found = parent:FindFirstChild(name)
	if not found then
		found = Instance.new(class)
		found.Name = name
		found.Parent = parent
	end
	return found
end

coin.Touched:Connect(function(hit)
	local player = Players:GetPlayerFromCharacter(hit.Parent)
	if taken or not player then
		return
	end
	taken = true
	child(child(player, "Folder", "leaderstats"), "IntValue", "Coins").Value += 1
	coin.Transparency = 1
	task.wait(5)
	coin.Transparency = 0
	taken = false
end)

while coin.Parent do
	coin.CFrame = CFrame.new(coin.Position) * CFrame.Angles(0, math.rad(4), 0) * coin.CFrame.Rotation
	task.wait(1 / 30)
end
