extends "res://play.gd"


func play() -> void:
	var game := add("obby_game", {}, Vector3.ZERO)
	await seconds(0.5)
	await picture("start")
	await picture("far", Vector3(0, 10, -110), 110.0)
	check("eight stages", [game.course.checkpoint_count(), game.course.parts[-1]], [7, "finish"])
	for stage: int in [1, 2, 3]:
		player.global_position = game.course.checkpoint_spot(stage)
		await seconds(0.3)
	check("told", screen_text().contains("Stage 3!"))
	await picture("stage")
	player.global_position = game.course.checkpoint_spot(3) * Vector3(0, 0, 1) + Vector3(20, 0.1, 0)
	await seconds(0.3)
	check("back from beside the course", player.global_position.distance_to(game.course.checkpoint_spot(3)) < 0.5)
	game.free()

	game = add("obby_game", {}, Vector3.ZERO)
	await seconds(0.3)
	check("goes on at stage 3", [game.course.stage, player.global_position.distance_to(game.course.checkpoint_spot(3)) < 0.5], [3, true])
	player.global_position = game.course.end_position() + Vector3(0, 0.2, 3)
	await seconds(0.3)
	check("finished, and how to go on", screen_text().contains("Press RESTART to run again"))
	await picture("finish")
	await click(button("RESTART (R)"))
	await seconds(0.1)
	check("a new run", [game.course.stage, player.global_position.z > -6], [0, true])
