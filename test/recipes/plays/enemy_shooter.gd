extends "res://play.gd"


func play() -> void:
	var health := add("health")
	var shooter := add("enemy_shooter", {}, Vector3(0, 0, -12))
	await seconds(1.4)
	await picture()
	await picture("near", shooter.global_position + Vector3.UP, 4.0)
	await seconds(4)
	check("hits who stands still", health.health < 100)
	check("keeps away", absf(shooter.global_position.distance_to(player.global_position) - 7) < 2.5)
	main.add_part("Wall", Vector3(60, 6, 1), Vector3(0, 3, 4), Color.GRAY)
	player.global_position = Vector3(0, 0, 7)
	await seconds(1)
	var safe: int = health.health
	await seconds(4)
	check("walls stop its shots", health.health, safe)
	shooter.take_hit(99)
	await seconds(0.6)
	check("gone with all its shots", is_instance_valid(shooter), false)
