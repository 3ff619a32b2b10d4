-- {"DayMinutes": 1, "StartHour": 16}
local lamp = Instance.new("Part", workspace)
lamp.Material = Enum.Material.Wood
local light = Instance.new("PointLight", lamp)
lamp:AddTag("BVLNightLight")
task.wait(0.5)
check("off by day", { light.Enabled, lamp.Material.Name }, { false, "Wood" })
task.wait(20)
check("on at night", { light.Enabled, lamp.Material.Name, workspace:GetAttribute("IsNight") }, { true, "Neon", true })
check("dark", game.Lighting.Brightness < 1, true)
game.Lighting:SetAttribute("DayMinutes", 0.2)
task.wait(6)
check("a faster day", { workspace:GetAttribute("IsNight"), lamp.Material.Name }, { false, "Wood" })
