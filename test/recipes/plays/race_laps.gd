extends "res://play.gd"


func play() -> void:
	var race := add("race_laps", {
		"laps": 2,
		"gates": [Vector3(0, 0, -16), Vector3(16, 0, -16), Vector3(16, 0, 0)] as Array[Vector3],
		"boosts": [Vector3(0, 0, -8), Vector3(16, 0, -8)] as Array[Vector3],
	}, Vector3(0, 0, -6))
	await seconds(0.2)
	await picture()
	await picture("all", Vector3(8, 0, -14), 34)
	var told := []
	race.lap_done.connect(func(lap: int, seconds: float) -> void: told.append([lap, seconds > 2]))
	race.finished.connect(func(_seconds: float) -> void: told.append("finish"))
	await walk_to(Vector3(0, 0, -7))
	for lap in 2:
		for stop: Vector3 in [Vector3(0, 0, -22), Vector3(16, 0, -22), Vector3(16, 0, -6), Vector3(0, 0, -6)]:
			await walk_to(stop, 1.5)
	await frames(5)
	check("two laps", told, [[1, true], [2, true], "finish"])
	check("how to go on", screen_text().contains("Go through START to race again"))
	await picture("finish")
