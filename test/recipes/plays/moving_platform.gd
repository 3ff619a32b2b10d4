extends "res://play.gd"


func play() -> void:
	var platform := add("moving_platform", {}, Vector3(0, 0.6, -7))
	player.global_position = Vector3(0, 1, -7)
	await seconds(1.2)
	await picture()
	await seconds(1.4)
	check("went there", platform.position.snappedf(0.1), Vector3(8, 0.6, -7))
	check("took the player along", absf(player.global_position.x - 8) < 0.4)
