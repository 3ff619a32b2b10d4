extends "res://card.gd"


func play() -> void:
	var game := level.get_child(0)
	await seconds(0.7)
	await picture("start")
	# Whoever only runs and jumps gets up the first stairs.
	Input.action_press("jump")
	await walk_to(Vector3(0, 0, -22), 0.5, 6.0)
	check("up the stairs", player.global_position.y > 2 and player.global_position.z < -12)
	Input.action_release("jump")
	await picture("later")
	player.global_position = game.course.checkpoint_spot(3)
	await seconds(0.4)
	check("a stage further", screen_text().contains("Stage 4/6"))
	Input.action_press("jump")
	await hold("move_up", 0.35)
	await card(player.global_position + Vector3(7, 4.5, 5), player.global_position + Vector3(-0.5, -0.5, -4))
	Input.action_release("jump")
