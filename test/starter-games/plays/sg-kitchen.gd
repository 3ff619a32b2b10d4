extends "res://card.gd"


func play() -> void:
	var kitchen := level.get_child(0)
	await seconds(0.7)
	await picture("start")
	player.global_position = Vector3(2.2, 0.3, -2.6)
	await seconds(0.3)
	await card(Vector3(4.6, 2.8, 1.2), Vector3(0.6, 0.9, -5))
	check("the first cookie", await walk_to(kitchen.spot("table1"), 0.8))
	await frames(5)
	check("eaten", screen_text().contains("Cookies: 1"))
	await picture("later")
	for place: String in ["stove", "fridge", "sink", "counter", "island", "table2", "door"]:
		player.global_position = kitchen.spot(place) + Vector3(0, 0.1, 0)
		await frames(5)
	await seconds(0.5)
	check("all eaten", screen_text().contains("YOU WIN!"))
	await picture("won")
