for _, x in { -2.4, 2.4 } do
	blk("Post", V(0.5, 5, 0.5), V(x, 2.5, 0.3), 0x7a4f2b, "Wood")
end
label(blk("Board", V(6, 3, 0.4), V(0, 5, 0), 0xd9b27c, "WoodPlanks"), "Front", "Welcome!")
