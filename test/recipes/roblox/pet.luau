local function pets()
	local found = {}
	for _, object in workspace:GetChildren() do
		if object.Name == "Buddy" then
			table.insert(found, object)
		end
	end
	return found
end
check("one each", #pets(), 2)
studio.walk(mia, Vector3.new(60, 0, 40))
task.wait(2)
local far = math.huge
for _, pet in pets() do
	far = math.min(far, (pet:GetPivot().Position - mia.Character:GetPivot().Position).Magnitude)
end
check("follows", far < 7, true)
mia:SetAttribute("BVL_NoPet", true)
tom.Character.Humanoid.Health = 0
task.wait(8)
check("one at home, one is back", #pets(), 1)
