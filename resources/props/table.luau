blk("Top", V(8, 0.4, 3.4), V(0, 3, 0), 0xa87745, "WoodPlanks")
for _, x in { -3.4, 3.4 } do
	for _, side in { -1, 1 } do
		blk("Leg", V(0.4, 2.8, 0.4), V(x, 1.4, 1.2 * side), 0x7a4f2b, "Wood")
		blk("BenchLeg", V(0.3, 1.55, 0.3), V(x, 0.78, 2.6 * side), 0x7a4f2b, "Wood")
	end
end
for _, z in { -2.6, 2.6 } do
	part("Seat", "Bench", V(8, 0.3, 1.2), V(0, 1.7, z), 0xb98855, "WoodPlanks")
end
