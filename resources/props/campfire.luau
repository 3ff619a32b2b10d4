for i = 0, 7 do
	local angle = math.rad(45 * i)
	ball("Stone", 1.2, V(2 * math.cos(angle), 0.4, 2 * math.sin(angle)), 0x80848a, "Slate")
end
for i, height in { 0.35, 0.6, 0.85 } do
	cyl("Log", 3.4, 0.6, V(0, height, 0), 0x6b4526, "Wood", V(0, 60 * (i - 1), 0))
end
local embers = blk("Embers", V(1.4, 0.3, 1.4), V(0, 0.5, 0), 0xff7a1f, "Neon", nil, { CanCollide = false })
local fire = Instance.new("Fire")
fire.Size, fire.Heat = 5, 9
fire.Parent = embers
light(embers, 16, 0xff9a3c, 2)
