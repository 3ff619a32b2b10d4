local CREAM, RED = 0xf3e3c3, 0xb5402f
blk("Floor", V(12, 0.4, 10), V(0, 0.2, 0), 0x9b6b3d, "WoodPlanks")
blk("Wall", V(12, 8, 0.6), V(0, 4.4, 4.7), CREAM)
for _, side in { -1, 1 } do
	blk("Wall", V(0.6, 8, 10), V(5.7 * side, 4.4, 0), CREAM)
	blk("Wall", V(4.5, 8, 0.6), V(3.75 * side, 4.4, -4.7), CREAM)
end
blk("Wall", V(3, 2, 0.6), V(0, 7.4, -4.7), CREAM)
blk("Door", V(3, 6, 0.2), V(0, 3.4, -4.8), 0x7a4f2b, "Wood", nil, { CanCollide = false })
for _, side in { -1, 1 } do
	local pane = { Transparency = 0.3 }
	blk("Window", V(2.2, 2.2, 0.2), V(3.6 * side, 5, -5.05), 0xa9d8f5, "Glass", nil, pane)
	blk("Window", V(0.2, 2.2, 2.2), V(6.05 * side, 5, 0), 0xa9d8f5, "Glass", nil, pane)
end
wdg("Roof", V(13, 4, 6), V(0, 10.4, -3), RED, "Slate")
wdg("Roof", V(13, 4, 6), V(0, 10.4, 3), RED, "Slate", V(0, 180, 0))
blk("Chimney", V(1.4, 3, 1.4), V(3.5, 11.5, 2.5), 0x9c4b38, "Brick")
