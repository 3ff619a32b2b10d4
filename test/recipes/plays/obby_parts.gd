extends "res://play.gd"


func play() -> void:
	add("sound_kit")
	var course := add("obby_parts", {}, Vector3(0, 0, -6))
	await seconds(0.2)
	await picture("start")
	await picture("far", Vector3(0, 8, -60), 60.0)
	check("two checkpoints", course.checkpoint_count(), 2)
	Input.action_press("jump")
	check("up the steps", await walk_to(Vector3(0, 0, -14), 1.0))
	Input.action_release("jump")
	await seconds(1)
	check("on the platform", snappedf(player.global_position.y, 0.1), 2.1)

	player.global_position = course.checkpoint_spot(1)
	await seconds(0.3)
	check("the first checkpoint", [course.stage, player.spawn_point], [1, course.checkpoint_spot(1)])
	await picture("checkpoint")
	player.global_position = course.checkpoint_spot(1) + Vector3(2.9, 0.5, -8)
	await seconds(1)
	check("lava sends back", player.global_position.distance_to(course.checkpoint_spot(1)) < 0.5)

	player.global_position = course.checkpoint_spot(2) + Vector3(0, 0, -1)
	await hold("move_up", 2.5)
	check("up the truss", player.global_position.y > course.checkpoint_spot(2).y + 7)
	await picture("truss")
	player.global_position = course.end_position() + Vector3(0, 0.2, 3)
	await seconds(0.2)
	check("finished", course.done and course.time > 2)
	await picture("finish")
	course.reset_run()
	check("a new run", [course.stage, course.done, course.time], [0, false, 0.0])
