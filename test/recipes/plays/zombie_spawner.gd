extends "res://play.gd"


func play() -> void:
	var spawner := add("zombie_spawner", {"first_wave": 2, "per_wave": 1, "max_waves": 2, "wave_pause": 0.5})
	var game := add("win_lose", {"goal": "enemies"})
	var told := []
	spawner.wave_started.connect(func(n: int) -> void: told.append(n))
	spawner.all_waves_cleared.connect(told.append.bind("all"))
	await seconds(3)
	await picture()
	for wave in 2:
		check("not over yet", game.finished, false)
		for zombie in get_tree().get_nodes_in_group("enemy"):
			zombie.take_hit(99)
		await seconds(2)
	check("waves", told, [1, 2, "all"])
	check("won", game.finished)
