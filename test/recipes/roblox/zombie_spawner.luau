-- {"FirstWave": 2, "PerWave": 2, "MaxAlive": 3, "MaxWaves": 2, "WavePause": 2, "Position": [0, 3, -150]}
local function zombies()
	local found = {}
	for _, object in workspace:GetChildren() do
		if object:HasTag("BVLEnemy") then
			table.insert(found, object)
		end
	end
	return found
end
task.wait(3)
check("the first wave", { #zombies(), studio.screen(mia)[1] }, { 2, "Wave 1!" })
for _, zombie in zombies() do
	zombie.Humanoid.Health = 0
end
task.wait(7)
check("never too many", { #zombies(), workspace:GetAttribute("BVL_Wave") }, { 3, 2 })
for _ = 1, 10 do
	for _, zombie in zombies() do
		zombie.Humanoid.Health = 0
	end
	task.wait(2)
end
check("the last wave", { #zombies(), workspace:GetAttribute("BVL_Wave") }, { 0, 2 })
