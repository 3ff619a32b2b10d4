-- A number of the player's leaderstats, made if it is missing.
local function stat(player, name)
	local stats = player:FindFirstChild("leaderstats")
	if not stats then
		stats = Instance.new("Folder")
		stats.Name = "leaderstats"
		stats.Parent = player
		-- A script of the game's own makes its folder without a look, and must find its stats there: ours join them.
		player.ChildAdded:Connect(function(own)
			if own.Name ~= "leaderstats" or own == stats or not stats.Parent then
				return
			end
			stats.Name = "BVL_Stats"
			task.wait()
			for _, value in stats:GetChildren() do
				local same = own:FindFirstChild(value.Name)
				if same then
					same.Value += value.Value
				else
					value.Parent = own
				end
			end
			stats:Destroy()
		end)
	end
	local value = stats:FindFirstChild(name)
	if not value then
		value = Instance.new("IntValue")
		value.Name = name
		value.Parent = stats
	end
	return value
end
