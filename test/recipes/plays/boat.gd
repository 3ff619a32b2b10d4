extends "res://play.gd"


func play() -> void:
	var boat := add("boat", {"water_size": Vector2(20, 20)}, Vector3(0, 0, -15))
	await seconds(0.2)
	await picture()
	check("waded to it", await walk_to(boat.position, 3.0))
	check("slowly", player.speed_multiplier, 0.5)
	await seconds(0.1)
	await hold("interact")
	check("aboard", boat.driver, player)
	Input.action_press("move_up")
	await seconds(1)
	await picture("sailing")
	await picture("near", boat.position + Vector3.UP, 7.0)
	await seconds(4)
	Input.action_release("move_up")
	check("stays on the lake", boat.position.z > -25 + 2)
	await hold("interact")
	await seconds(0.5)
	check("out on dry land", player.global_position.z < -25)
	check("fast again", player.speed_multiplier, 1.0)
