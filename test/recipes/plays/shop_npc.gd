extends "res://play.gd"


func play() -> void:
	var cash := add("cash", {"save_key": "shop"})
	var bag := add("inventory", {"save_key": "shop"})
	var mia := add("shop_npc", {}, Vector3(0, 0, -8))
	cash.set_coins(6)
	bag.add("carrot", 3)
	await walk_to(Vector3(0, 0, -4.2))
	await seconds(0.2)
	await picture("stall")
	await hold("interact")
	await picture()
	await click(button("5 coins"))
	await frames(2)
	await click(button("12 coins"))
	check("one was enough", [cash.coins, bag.count("carrot_seeds"), bag.count("pumpkin_seeds")], [1, 1, 0])
	await frames(2)
	await click(button("+24 coins"))
	check("all sold", [cash.coins, bag.count("carrot")], [25, 0])
	check("nothing left to sell", mia.sell("carrot"), false)
	await hold("interact")
	check("closed", mia.open, false)
