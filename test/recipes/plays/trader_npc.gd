extends "res://play.gd"


func play() -> void:
	var hud := add("score_hud")
	var trader := add("trader_npc", {}, Vector3(0, 0, -6))
	hud.add_coins(25)
	await walk_to(Vector3(0, 0, -3.5))
	await seconds(0.2)
	await hold("interact")
	await seconds(0.4)
	await picture()
	await click(button("Speed Boost   10 coins"))
	await click(button("Speed Boost   10 coins"))
	check("pays once", [hud.coins, player.speed_multiplier], [15, 1.5])
	await walk_to(Vector3(0, 0, 4))
	check("closed", trader.trading, false)
