extends "res://play.gd"


func play() -> void:
	var health := add("health")
	player.spawn_point = Vector3(6, 1, 0)
	health.take_damage(10, player.global_position + Vector3.FORWARD)
	health.take_damage(10)
	check("safe for a moment", health.health, 90)
	await frames(6)
	check("pushed away", player.velocity.z > 3 and player.global_position.y > 0.7)
	await seconds(1)
	health.heal(50)
	check("never over the top", health.health, 100)

	health.take_damage(200)
	Input.action_press("move_up")
	Input.action_press("jump")
	await seconds(0.8)
	check("frozen", absf(player.velocity.z) < 0.1 and player.is_on_floor())
	Input.action_release("move_up")
	Input.action_release("jump")
	await seconds(0.3)
	check("at the checkpoint", player.global_position.distance_to(Vector3(6, 0, 0)) < 1.5)
	check("whole again", health.health, 100)
	check("free again", player.can_move and player.jump_multiplier == 1)
