extends "res://play.gd"


func play() -> void:
	var hud := add("score_hud")
	var shop := add("shop_ui")
	await frames(2)
	await click(button("SHOP"))
	await frames(2)
	await click(button("10 coins"))
	check("too poor", screen_text().contains("You need 10 coins."))
	hud.add_coins(25)
	await click(button("10 coins"))
	await frames(2)
	await picture()
	check("faster", [hud.coins, player.speed_multiplier], [15, 1.5])
	check("once", shop.buy("speed"), false)

	# Where the coins are saved, so is what they bought, also by a shop that was there first.
	for visit in 2:
		hud.free()
		shop.free()
		player.remove_meta("bought_speed")
		player.speed_multiplier = 1.0
		shop = add("shop_ui", {"items": [{"id": "speed", "price": 10}, {"id": "bag", "price": 40, "once": true}]})
		hud = add("cash", {"start_coins": 50, "save_key": "shop"})
		var told := []
		shop.bought.connect(func(id: String) -> void: told.append(id))
		await frames(2)
		check("sold once", shop.buy("speed") and shop.buy("bag"), visit == 0)
		check("there at each play", [told, player.speed_multiplier, hud.coins], [["speed", "bag"], 1.5, 0])
