ball("Bottom", 4, V(0, 2, 0), 0xf7fbff, "Snow")
ball("Middle", 3, V(0, 5.2, 0), 0xf7fbff, "Snow")
ball("Head", 2.2, V(0, 7.6, 0), 0xf7fbff, "Snow")
cyl("Nose", 1, 0.35, V(0, 7.6, -1.4), 0xf08a24, nil, V(0, 90, 0))
for _, x in { -0.4, 0.4 } do
	ball("Eye", 0.3, V(x, 7.9, -1), 0x1b1b1b)
end
for _, height in { 5.7, 5, 4.3 } do
	ball("Button", 0.35, V(0, height, -1.45), 0x1b1b1b)
end
cyl("HatBrim", 0.2, 2.2, V(0, 8.6, 0), 0x1b1b1b)
cyl("Hat", 1.4, 1.4, V(0, 9.4, 0), 0x1b1b1b)
for _, side in { 1, -1 } do
	blk("Arm", V(3, 0.2, 0.2), V(2.6 * side, 5.8, 0), 0x6b4526, "Wood", V(0, 0, 25 * side))
end
