extends "res://card.gd"


func play() -> void:
	await seconds(0.7)
	await picture("start")
	check("a star on the way", await walk_to(Vector3(8, 0, 17)))
	check("found", screen_text().contains("1/8"))
	player.global_position = Vector3(0, 0.1, -14)
	await seconds(0.3)
	await hold("interact")
	await seconds(0.9)
	check("dances", level.get_child(0).dancing)
	await picture("later")
	await card(player.global_position + Vector3(-4, 2.2, 7), player.global_position + Vector3(0.5, 1.5, -2))
