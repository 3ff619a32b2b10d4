extends "res://play.gd"


func play() -> void:
	var pet := add("pet", {"pet_name": "Biscuit"}, Vector3(0, 0, 3))
	add("pet", {"side": -1.2, "color": Color(0.6, 0.65, 0.75)}, Vector3(0, 0, 3))
	await walk_to(Vector3(-6, 0, -12))
	await seconds(1)
	await picture()
	await picture("near", pet.global_position + Vector3.UP * 0.5, 3.0)
	var away: float = pet.global_position.distance_to(player.global_position)
	check("behind its owner", away > 2 and away < 4)
	player.global_position = Vector3(60, 0, 0)
	await frames(3)
	check("never lost", pet.global_position.distance_to(player.global_position) < 4)
