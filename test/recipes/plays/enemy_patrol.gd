extends "res://play.gd"


func play() -> void:
	var guard := add("enemy_patrol", {"points": [Vector3.ZERO, Vector3(-6, 0, 0)] as Array[Vector3]}, Vector3(3, 0, -9))
	await seconds(1.5)
	await picture("near", guard.global_position + Vector3.UP, 4.0)
	check("on its way, and blind to the side", guard.global_position.x < 2.5 and not guard.chasing)
	player.global_position = guard.global_position + Vector3(-6, 0, 0)
	await seconds(0.2)
	check("sees what is ahead", guard.chasing)
