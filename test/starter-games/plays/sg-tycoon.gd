extends "res://card.gd"


func play() -> void:
	var game := level.get_child(0)
	await seconds(0.7)
	await picture("start")
	check("at the plot", await walk_to(game.plot.pad.global_position + Vector3(0, 0, 2)))
	await hold("interact")
	check("claimed", game.plot.claimed)
	check("at the pad", await walk_to(game.plot.pad.global_position))
	await seconds(12)
	check("the first ore", game.bank > 0)
	await picture("later")
	get_tree().get_first_node_in_group("cash").set_coins(6000)
	while game.plot.owned.size() < game.builds.size():
		game.plot.buy_next()
	player.global_position = game.plot.to_global(Vector3(2, 0.2, 4.5))
	await seconds(8)
	await card(game.plot.to_global(Vector3(7, 6, 12)), game.plot.to_global(Vector3(0, 0.5, 0)))
