local GOLD, LYING = 0xf0bf3c, V(0, 0, 0)
blk("Box", V(4, 2.4, 2.8), V(0, 1.2, 0), 0x8a5a30, "WoodPlanks")
-- A hair shorter than the box, or the sides of the two would flicker.
cyl("Lid", 3.98, 2.8, V(0, 2.4, 0), 0x9c6737, "WoodPlanks", LYING)
for _, x in { -1.4, 1.4 } do
	blk("Band", V(0.4, 2.5, 2.9), V(x, 1.25, 0), GOLD, "Metal")
	cyl("LidBand", 0.42, 2.9, V(x, 2.4, 0), GOLD, "Metal", LYING)
end
blk("Lock", V(0.8, 0.9, 0.3), V(0, 2.3, -1.5), GOLD, "Metal")
