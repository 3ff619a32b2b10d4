cyl("Barrel", 5, 3.4, V(0, 2.5, 0), 0x8a5a30, "Wood")
for _, height in { 0.7, 2.5, 4.3 } do
	cyl("Band", 0.3, 3.55, V(0, height, 0), 0x4b4f55, "Metal")
end
cyl("Lid", 0.1, 3.2, V(0, 5.03, 0), 0xa87745, "WoodPlanks")
