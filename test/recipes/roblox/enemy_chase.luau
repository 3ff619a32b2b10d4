-- {"RespawnTime": 4}
local enemy = workspace.Monster
studio.put(mia, Vector3.new(0, 0, -15))
studio.put(tom, Vector3.new(0, 0, 60))
task.wait(1)
local before = mia.Character.Humanoid.Health
for _ = 1, 8 do
	enemy.Humanoid:TakeDamage(3)
	task.wait(0.5)
end
check("who is hit again and again never strikes back", mia.Character.Humanoid.Health >= before, true)
task.wait(3)
local health = mia.Character.Humanoid.Health
check("hurts", health < 100 and health > 50, true)
local creator = Instance.new("ObjectValue", enemy.Humanoid)
creator.Name, creator.Value = "creator", tom
enemy.Humanoid:TakeDamage(50)
task.wait(3)
check("pays", { tom.leaderstats.Coins.Value, workspace:FindFirstChild("Monster") == nil }, { 5, true })
task.wait(4)
check("comes back", workspace.Monster.Humanoid.Health, 50)
