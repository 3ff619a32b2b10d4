cyl("Base", 1, 7, V(0, 0.5, 0), 0x2f3237, "Metal")
addScript(cyl("Pad", 0.4, 5.6, V(0, 1.2, 0), 0x4dff88, "Neon"), "JumpPad", SOURCE)
