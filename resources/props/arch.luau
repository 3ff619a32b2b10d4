for _, x in { -4, 4 } do
	blk("Pillar", V(2, 10, 2), V(x, 5, 0), 0x6a4a9c, "Slate")
	ball("Orb", 1.4, V(x, 12.7, 0), 0x5ff2ff, "Neon")
end
blk("Top", V(10, 2, 2), V(0, 11, 0), 0x6a4a9c, "Slate")
local veil = { Transparency = 0.35, CanCollide = false }
local portal = blk("Portal", V(6, 10, 0.4), V(0, 5, 0), 0xa45cff, "Neon", nil, veil)
light(portal, 14, 0xa45cff, 2)
