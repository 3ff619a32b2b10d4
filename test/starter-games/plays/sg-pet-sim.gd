extends "res://card.gd"


func play() -> void:
	var game := level.get_child(0)
	await seconds(0.7)
	await picture("start")
	check("at the egg", await walk_to(game.stands[0].global_position + Vector3(0, 0, 2)))
	await hold("interact")
	await seconds(2.5)
	check("the first pet", game.pets.size(), 1)
	await picture("later")
	for odds: Array in [[0, 1, 0, 0, 0], [0, 0, 0, 0, 1]]:
		game._keep(game._roll(odds))
	game._refresh()
	await walk_to(Vector3(2.5, 0, -5))
	await walk_to(Vector3(2.5, 0, -8.5))
	await seconds(0.3)
	await card(player.global_position + Vector3(-2, 2.8, 6.5), player.global_position + Vector3(-0.5, 0.8, -1))
