extends "res://card.gd"


func play() -> void:
	var game := level.get_child(0)
	await seconds(0.7)
	await picture("start")
	var pad: Node3D = game.places[-1]
	check("at a pad", await walk_to(pad.global_position, 2.0))
	await hold("interact")
	check("built", [game.places[-1].level, game.gold], [1, 70])
	await key(KEY_N)
	check("they come", game.wave, 1)
	await seconds(3)
	await picture("later")
	game.add_gold(2000)
	for place: Node3D in game.places:
		player.global_position = place.global_position + Vector3(0, 0.1, 1.4)
		await frames(2)
		game._build()
		game._next_type()
	player.global_position = game.crystal.global_position + Vector3(3, 0.1, 2)
	while game.enemies or game.queue:
		await seconds(0.5)
	game.wave = 4
	await key(KEY_N)
	await seconds(6)
	check("the fifth wave", game.enemies.size() > 2)
	var blob: Vector3 = game.enemies[1].global_position
	player.global_position = blob + Vector3(2.5, 0.1, 3)
	await frames(3)
	await card(blob + Vector3(4.5, 4, 7), blob + Vector3(-0.5, 0.5, 0))
