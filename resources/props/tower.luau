cyl("Tower", 20, 8, V(0, 10, 0), 0x9a9da2, "Cobblestone")
cyl("Top", 1, 9.5, V(0, 20.5, 0), 0x85888d, "Cobblestone")
for i = 0, 7 do
	local angle = math.rad(45 * i)
	local at = V(4.2 * math.cos(angle), 21.8, 4.2 * math.sin(angle))
	blk("Battlement", V(1.6, 1.6, 1.2), at, 0x85888d, "Cobblestone", V(0, 90 - 45 * i, 0))
end
blk("Door", V(2.6, 4.5, 0.4), V(0, 2.25, -3.95), 0x7a4f2b, "Wood")
blk("Window", V(0.7, 2.2, 0.4), V(0, 12, -3.95), 0x23262b)
cyl("FlagPole", 4, 0.3, V(0, 23, 0), 0x5c6067, "Metal")
blk("Flag", V(2.6, 1.6, 0.15), V(1.4, 24.1, 0), 0xd93636, "Fabric")
