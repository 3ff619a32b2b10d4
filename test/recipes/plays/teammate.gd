extends "res://play.gd"


func play() -> void:
	var sam := add("teammate", {}, Vector3(0, 0, 3))
	await walk_to(Vector3(0, 0, -6))
	await seconds(1)
	await picture()
	check("follows", sam.global_position.distance_to(player.global_position) < 4)
	var monster := add("enemy_chase", {"speed": 0.0}, Vector3(0, 0, -14))
	await seconds(3.6)
	check("fights", is_instance_valid(monster), false)
