-- For everybody, also who is there already. Needs Players.
local function everyPlayer(run)
	Players.PlayerAdded:Connect(run)
	for _, player in Players:GetPlayers() do
		task.spawn(run, player)
	end
end
