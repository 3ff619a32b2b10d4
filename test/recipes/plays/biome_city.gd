extends "res://play.gd"


func play() -> void:
	var city := add("biome_city", {}, Vector3.ZERO)
	await seconds(0.3)
	await picture()
	await picture("all", Vector3(0, 0, -3), 60)
	for place: String in city.SPOTS:
		player.global_position = city.spot(place) + Vector3.UP * 0.2
		await seconds(0.3)
		check(place + " is free", player.global_position.distance_to(city.spot(place)) < 0.3)
	await walk_to(city.spot("park"), 6.0)
	await picture("park")
