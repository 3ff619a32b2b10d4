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
