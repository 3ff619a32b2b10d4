blk("Deck", V(6, 0.6, 8), V(0, 2.8, 0), 0xa87745, "WoodPlanks")
blk("Ramp", V(6, 0.6, 8.6), V(0, 1.4, -8), 0xa87745, "WoodPlanks", V(-19.3, 0, 0))
blk("Ramp", V(6, 0.6, 8.6), V(0, 1.4, 8), 0xa87745, "WoodPlanks", V(19.3, 0, 0))
for _, x in { -3.2, 3.2 } do
	for z = -12, 12, 4 do
		local far = math.abs(z)
		local foot = if far <= 4 then 2.8 else 2.8 * (12 - far) / 8
		blk("Post", V(0.5, 3, 0.5), V(x, foot + 1.5, z), 0x7a4f2b, "Wood")
	end
	blk("Rail", V(0.4, 0.4, 8), V(x, 5.6, 0), 0x8f5f35, "Wood")
	blk("Rail", V(0.4, 0.4, 8.6), V(x, 4.2, -8), 0x8f5f35, "Wood", V(-19.3, 0, 0))
	blk("Rail", V(0.4, 0.4, 8.6), V(x, 4.2, 8), 0x8f5f35, "Wood", V(19.3, 0, 0))
end
