extends "res://play.gd"


func play() -> void:
	add("boost_pad", {}, Vector3(0, 0, -6))
	add("boost_pad", {}, Vector3(0, 0, -12))
	add("boost_pad", {"kind": "jump", "size": Vector2(3, 3)}, Vector3(6, 0, -6))
	var kart := add("vehicle", {}, Vector3(-4, 0.1, -4))
	await seconds(0.2)
	await picture()
	await picture("near", Vector3(3, 0, -6), 8.0)
	Input.action_press("move_up")
	await seconds(1)
	check("two pads are no faster than one", player.speed_multiplier, 2.0)
	check("far away", player.global_position.z < -10)
	Input.action_release("move_up")
	await seconds(1.5)
	check("over", player.speed_multiplier, 1.0)

	player.global_position = Vector3(6, 1, -6)
	Input.action_press("jump")
	var highest := 0.0
	for i in 80:
		await frames(1)
		highest = maxf(highest, player.global_position.y)
	Input.action_release("jump")
	check("high up", highest > 9)

	kart.global_position = Vector3(0, 0.1, -2)
	kart.rotation.y = 0
	kart.enter(player)
	Input.action_press("move_up")
	await seconds(0.6)
	check("karts, too", kart.speed > 22)
	Input.action_release("move_up")
