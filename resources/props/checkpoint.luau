local pad = blk("CheckpointPad", V(8, 0.6, 8), V(0, 0.3, 0), 0x3ddc6b, "Neon")
addScript(pad, "Checkpoint", SOURCE)
cyl("Pole", 8, 0.4, V(3.4, 4.6, 3.4), 0xc3c8ce, "Metal")
blk("Flag", V(3, 2, 0.15), V(1.8, 7.4, 3.4), 0x2fbf5a, "Fabric")
