cyl("Trunk", 4, 1.6, V(0, 2, 0), 0x5a3a20, "Wood")
for i, side in { 10, 8, 6, 4, 2.2 } do
	local odd = i % 2 == 1
	local size, at = V(side, 2.6, side), V(0, 2 + 2.5 * i, 0)
	blk("Branches", size, at, if odd then 0x1f5b33 else 0x2a6f3f, "Grass", if odd then V(0, 45, 0) else nil)
end
