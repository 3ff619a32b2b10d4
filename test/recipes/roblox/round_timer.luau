-- {"RoundLength": 5, "Intermission": 2, "MinPlayers": 2}
local arena = Instance.new("Part", workspace)
arena.Name, arena.Anchored, arena.Size, arena.Position = "Arena", true, Vector3.new(40, 1, 40), Vector3.new(200, 50, 0)
local rounds = 0
game.ServerStorage.BVL_RoundEnded.Event:Connect(function()
	rounds += 1
end)
repeat
	task.wait()
until game.ReplicatedStorage.BVL_InRound.Value
task.wait(0.5)
check("in the arena", mia.Character:GetPivot().Position.X > 150, true)
check("on every screen", { studio.screen(mia)[1], studio.screen(tom)[1] }, { "Round: 5", "Round: 5" })
workspace:SetAttribute("BVL_EndRound", true)
task.wait(2.5)
check("ended early, and back", { rounds, mia.Character:GetPivot().Position.X < 50 }, { 1, true })
studio.leave(tom)
task.wait(10)
check("too few", studio.screen(mia)[1], "Waiting for 2 players...")
