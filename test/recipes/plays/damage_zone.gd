extends "res://play.gd"


func play() -> void:
	add("damage_zone", {}, Vector3(0, 0, -9))
	add("damage_zone", {"kind": "spikes"}, Vector3(8, 0, -9))
	var poison := add("damage_zone", {"kind": "poison"}, Vector3(-8, 0, -9))
	await seconds(1)
	await picture()
	await picture("near", Vector3(0, 0, -9), 12.0)
	check("nobody crosses it without health", await walk_to(Vector3(0, 0, -14), 0.5, 4), false)

	var health := add("health")
	await walk_to(Vector3(-5, 0, -3))
	await walk_to(poison.position)
	await seconds(1)
	check("hurts again and again", health.health < 70 and health.health > 0)
	poison.instant_kill = true
	await seconds(0.6)
	check("sent back", player.global_position.distance_to(Vector3.ZERO) < 2)
