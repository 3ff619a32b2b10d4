extends "res://play.gd"


func play() -> void:
	var first := add("checkpoint", {}, Vector3(0, 0, -7))
	add("checkpoint", {"stage": 2}, Vector3(0, 0, -13))
	var stages: Array[int] = []
	for pad in level.get_children():
		pad.reached.connect(stages.append)
	await walk_to(Vector3(0, 0, -13))
	await seconds(0.7)
	check("walked onto it", player.global_position.y > 0.25)
	await picture()
	await picture("near", Vector3(0, 0.5, -10), 10.0)
	player.respawn()
	await frames(20)
	check("back at the second", player.global_position.distance_to(Vector3(0, 0.3, -13)) < 0.5)
	await walk_to(first.position)
	player.respawn()
	await frames(20)
	check("the last one counts", player.global_position.distance_to(Vector3(0, 0.3, -7)) < 0.5)
	check("told once each", stages, [1, 2] as Array[int])
