wdg("Ramp", V(8, 4, 12), V(0, 2, 0), 0xff8a2a)
blk("Platform", V(8, 4, 4), V(0, 2, 8), 0xff8a2a)
for _, x in { -3.6, 3.6 } do
	wdg("Stripe", V(0.6, 4.05, 12.05), V(x, 2.02, 0), 0xffffff)
end
