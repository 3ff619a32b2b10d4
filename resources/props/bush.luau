ball("Bush", 5, V(0, 2.2, 0), 0x4c9a3f, "Grass")
ball("Bush", 4, V(2.4, 1.8, 0.8), 0x3f8a35, "Grass")
ball("Bush", 4, V(-2.3, 1.8, -0.6), 0x5bab4a, "Grass")
for _, at in { V(0.8, 3.6, -1.6), V(-1.6, 2.6, -2.2), V(2.6, 2.6, -1), V(-0.6, 1.6, -2.4) } do
	ball("Berry", 0.7, at, 0xd93636)
end
