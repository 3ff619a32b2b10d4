part("Arena", Vector3.new(150, 0.3, 150), Vector3.zero, color(S.GROUND), nil, Enum.Material.SmoothPlastic)
for i = 1, 8 do
	local at = CFrame.Angles(0, i / 8 * math.pi * 2, 0) * Vector3.new(0, 0.3, 38)
	part("Cover", Vector3.new(8, 5, 8), at, color(S.PAINT):Lerp(color(S.GROUND), 0.5))
end
for wave = 1, S.LENGTH do
	for i, look in each(S.ENEMIES) do
		enemy(look, CFrame.Angles(0, (i * S.LENGTH + wave) * 2.4, 0) * Vector3.new(0, 0.3, 60 + wave * 5))
	end
end
local things = each(S.ITEMS)
for i, look in things do
	item(look, CFrame.Angles(0, i / #things * math.pi * 2, 0) * Vector3.new(0, 1.8, 24))
end
sign(S.WEAPON.does:sub(1, 1):upper() .. S.WEAPON.does:sub(2) .. " all the " .. names(S.ENEMIES) .. "!", Vector3.new(-18, 2, -14))
