extends "res://play.gd"


func play() -> void:
	var health := add("health")
	var kart := add("vehicle", {}, Vector3(4, 0.2, -4))
	await walk_to(Vector3(2, 0, -4))
	await seconds(0.2)
	await picture()
	await picture("near", kart.position + Vector3.UP * 0.5, 3.5)
	check("offers a seat", button("Drive (E)") != null)
	await hold("interact")
	check("drives", kart.driver, player)

	Input.action_press("move_up")
	await seconds(1)
	await picture("driving")
	await seconds(1)
	check("top speed", snappedf(kart.speed, 0.1), 22.0)
	Input.action_press("move_left")
	await seconds(0.4)
	await picture("curve")
	Input.action_release("move_left")
	Input.action_release("move_up")
	check("the camera turns with it", snappedf(angle_difference(player.yaw, kart.rotation.y), 0.01), 0.0)

	# A lost life takes the driver out of the seat, and leaves nobody frozen.
	health.kill()
	await seconds(1.2)
	check("let go", kart.driver, null)
	check("walks again", player.can_move and player.jump_multiplier == 1)

	player.global_position = Vector3(8, 0, 8)
	kart.global_position = Vector3(10.5, 0.1, 8)
	kart.speed = 0
	await seconds(0.2)
	await click(button("Drive (E)"))
	check("drives after a click", kart.driver, player)
	kart.global_position = Vector3(-20, 0.1, 8)
	await frames(3)
	check("takes the driver along", [kart.driver, player.global_position.x < -19], [player, true])
	kart.global_position = Vector3(10.5, 0.1, 8)
	await frames(3)
	await hold("interact")
	check("gets out", kart.driver, null)
	check("stands to its left", (kart.global_transform.inverse() * player.global_position).snappedf(0.1), Vector3(-2.5, 0, 0))
