-- Who touches the pad comes back here from then on.
local Players = game:GetService("Players")
local pad = script.Parent
local own = pad.Color

pad.Touched:Connect(function(hit)
	local player = Players:GetPlayerFromCharacter(hit.Parent)
	local spot = pad.Position + Vector3.new(0, 4, 0)
	if not player or player:GetAttribute("CheckpointPos") == spot then
		return
	end
	player:SetAttribute("CheckpointPos", spot)
	pad.Color = Color3.fromRGB(255, 220, 60)
	task.wait(0.4)
	pad.Color = own
end)

-- One of all the checkpoints looks after the players.
if shared.BVLCheckpointHooked then
	return
end
shared.BVLCheckpointHooked = true

local function follow(player)
	player.CharacterAdded:Connect(function(character)
		local spot = player:GetAttribute("CheckpointPos")
		if typeof(spot) == "Vector3" and character:WaitForChild("HumanoidRootPart", 5) then
			task.wait()
			character:PivotTo(CFrame.new(spot))
		end
	end)
end
Players.PlayerAdded:Connect(follow)
for _, player in Players:GetPlayers() do
	follow(player)
end
