-- Brings a player's new character to the attribute BVL_Respawn, a position. It stands at its spawn first.
-- Needs Collection and stat.
local function follow(player, tag)
	local stage = stat(player, "Stage")
	-- The stage may have been loaded from an earlier visit.
	local function remember()
		for _, pad in Collection:GetTagged(tag) do
			if pad:GetAttribute("Stage") == stage.Value and pad:IsDescendantOf(workspace)
				and not player:GetAttribute("BVL_Respawn") then
				player:SetAttribute("BVL_Respawn", pad.Position)
			end
		end
	end
	stage.Changed:Connect(remember)
	remember()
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
