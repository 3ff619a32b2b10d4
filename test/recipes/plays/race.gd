extends "res://play.gd"


func play() -> void:
	var race := add("race", {"gates": [Vector3(0, 0, -8), Vector3(8, 0, -8)] as Array[Vector3]}, Vector3(0, 0, -6))
	var told := []
	race.gate_passed.connect(func(number: int) -> void: told.append(number))
	race.finished.connect(func(seconds: float, is_best: bool) -> void: told.append([seconds > 1, is_best]))
	await walk_to(Vector3(8, 0, -14))
	check("nothing counts before the start", told, [])
	await walk_to(Vector3(10, 0, -2))
	await walk_to(Vector3(0, 0, -3))
	await walk_to(Vector3(0, 0, -8))
	await picture()
	await walk_to(Vector3(0, 0, -14))
	await walk_to(Vector3(8, 0, -14))
	check("gates in order", told, [1, 2, [true, true]])
	await picture("finish")
	check("time kept", is_equal_approx(race._load_best(), race.best))

	race.queue_free()
	var loop := add("race", {"laps": 2, "gates": [Vector3(0, 0, -8), Vector3.ZERO]}, Vector3(12, 0, -6))
	told.clear()
	loop.finished.connect(func(_seconds: float, _is_best: bool) -> void: told.append(loop.lap))
	await walk_to(Vector3(12, 0, -3))
	for lap in 2:
		check("it goes on", told, [])
		await walk_to(Vector3(12, 0, -14))
		await walk_to(Vector3(12, 0, -3))
	check("the line ends the second lap", told, [2])
