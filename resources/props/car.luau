local LYING = V(0, 0, 0)
blk("Body", V(5, 1.6, 10), V(0, 1.8, 0), 0xd93636)
blk("Cabin", V(4.4, 1.6, 5), V(0, 3.4, 0.8), 0xd93636)
blk("Windshield", V(4.2, 1.3, 0.2), V(0, 3.4, -1.75), 0x9fd3f2, "Glass", nil, { Transparency = 0.2 })
blk("RearWindow", V(4.2, 1.3, 0.2), V(0, 3.4, 3.35), 0x9fd3f2, "Glass", nil, { Transparency = 0.2 })
for _, x in { -2.6, 2.6 } do
	for _, z in { -3.2, 3.2 } do
		cyl("Wheel", 0.8, 2.2, V(x, 1.1, z), 0x1d1f23, nil, LYING)
		cyl("Hub", 0.9, 1, V(x, 1.1, z), 0xc3c8ce, "Metal", LYING)
	end
end
for _, x in { -1.612, 1.612 } do
	blk("Headlight", V(1, 0.5, 0.2), V(x, 2.1, -5.05), 0xfff4c9, "Neon")
	blk("Taillight", V(1, 0.5, 0.2), V(x, 2.1, 5.05), 0xff2b2b, "Neon")
end
