for x = -8, 8, 4 do
	blk("Post", V(0.8, 4, 0.8), V(x, 2, 0), 0x9b6b3d, "WoodPlanks")
end
for _, height in { 1.4, 3 } do
	blk("Rail", V(16.8, 0.6, 0.4), V(0, height, 0), 0xb07d4a, "WoodPlanks")
end
