-- Brings a player's new character to the attribute BVL_Respawn, a position. It stands at its spawn first.
local function follow(player)
	local function place(character)
		if character:WaitForChild("HumanoidRootPart", 10) then
			task.wait(0.1)
			local at = player:GetAttribute("BVL_Respawn")
			if at and character.Parent then
				character:PivotTo(CFrame.new(at + Vector3.new(0, 4, 0)))
			end
		end
	end
	player.CharacterAdded:Connect(place)
	if player.Character then
		place(player.Character)
	end
end
