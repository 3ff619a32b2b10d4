local function trim(size, at, turn)
	blk("Trim", size, at, 0x7a4f2b, "Wood", turn)
end
blk("Crate", V(4, 4, 4), V(0, 2, 0), 0xc08d55, "WoodPlanks")
for _, side in { -1.85, 1.85 } do
	for _, other in { -1.85, 1.85 } do
		trim(V(0.5, 4.1, 0.5), V(side, 2, other))
	end
	for _, height in { 0.25, 3.85 } do
		trim(V(4.1, 0.5, 0.5), V(0, height, side))
		trim(V(0.5, 0.5, 4.1), V(side, height, 0))
	end
end
blk("Brace", V(5.2, 0.5, 0.2), V(0, 2, -2.02), 0x7a4f2b, "Wood", V(0, 0, 45))
