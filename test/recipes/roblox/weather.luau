-- {"Kind": "cycle", "CycleTime": 5}
local function rains()
	return studio.as(mia, function()
		return workspace.BVL_Cloud.ParticleEmitter.Enabled
	end)
end
check("begins with rain", { workspace:GetAttribute("BVLWeather"), rains() }, { "rain", true })
task.wait(5)
check("changes", { workspace:GetAttribute("BVLWeather"), rains() }, { "fog", false })
workspace:SetAttribute("BVLWeather", "frogs")
task.wait(0.1)
check("unknown", workspace:GetAttribute("BVLWeather"), "rain")
workspace:SetAttribute("BVLWeather", "storm")
task.wait(15)
check("stays", workspace:GetAttribute("BVLWeather"), "storm")
