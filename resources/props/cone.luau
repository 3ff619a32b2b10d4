blk("Base", V(3, 0.3, 3), V(0, 0.15, 0), 0xff7a1f)
for i, width in { 2.2, 1.9, 1.6, 1.3, 1, 0.7 } do
	local white = i == 3 or i == 4
	cyl("Cone", 0.65, width, V(0, 0.65 * i - 0.025, 0), if white then 0xffffff else 0xff7a1f)
end
