part("Seat", "Seat", V(6, 0.4, 2), V(0, 2, 0), 0xa06c3c, "WoodPlanks")
blk("Back", V(6, 1.6, 0.3), V(0, 3.4, 0.95), 0xa06c3c, "WoodPlanks", V(10, 0, 0))
for _, x in { -2.6, 2.6 } do
	for _, z in { -0.7, 0.7 } do
		blk("Leg", V(0.4, 1.8, 0.4), V(x, 0.9, z), 0x3a3d42, "Metal")
	end
	blk("BackSupport", V(0.3, 1.8, 0.3), V(x, 3, 0.85), 0x3a3d42, "Metal")
end
