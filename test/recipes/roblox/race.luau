-- {"Gates": [{"x": 0, "y": 0, "z": -40}, [30, 0, -80]], "Finish": [0, 0, -120]}
local race = workspace.BVL_Race
studio.put(mia, race.START.Line)
task.wait(1)
studio.put(mia, race.Gate2.Line)
studio.put(mia, race.FINISH.Line)
check("in order", mia:GetAttribute("BVL_RaceBest"), nil)
for _, gate in { race.Gate1, race.Gate2, race.FINISH } do
	studio.walk(mia, gate.Line)
end
local time = mia.leaderstats.Best.Value
check("the time", { time > 5 and time < 60, race:GetAttribute("Record") }, { true, time })
check("the board", race.Board.Screen.Text.Text, string.format("TOP 5\n1. Mia  %.2f s", time))
