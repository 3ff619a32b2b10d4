part("Spawn", "SpawnPad", V(10, 1, 10), V(0, 0.5, 0), 0x3a8dff, nil, nil, { Neutral = true })
for _, side in { -5.25, 5.25 } do
	blk("Border", V(11, 1.2, 0.5), V(0, 0.6, side), 0xffffff)
	blk("Border", V(0.5, 1.2, 10), V(side, 0.6, 0), 0xffffff)
end
