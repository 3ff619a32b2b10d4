extends "res://play.gd"


func play() -> void:
	var npc := add("npc_dialogue", {"npc_name": "Captain Kit", "tree": {
		"start": {"text": "My cat is gone! Can you help me find her? She loves the old barn.", "choices": [["Yes, of course!", "yes"], ["Not now", "end"]]},
		"yes": {"text": "Thank you!", "event": "helped", "next": "end"},
		"end": {"text": "Bye!"},
	}}, Vector3(0, 0, -6))
	var told: Array[String] = []
	npc.event.connect(told.append)
	npc.finished.connect(told.append.bind("finished"))
	await walk_to(Vector3(0, 0, -3.5))
	await seconds(0.3)
	check("offers a talk", button("Talk (E)") != null)
	await hold("interact")
	await seconds(1.2)
	await picture()
	check("listens", player.can_move, false)
	var health := add("health")
	var monster := add("enemy_chase", {}, player.position + Vector3(0, 0, 1.2))
	await seconds(1.5)
	check("no monster disturbs a talk", health.health, 100)
	monster.free()
	await hold("interact")
	check("asks for an answer", button("2  Not now") != null)
	await click(button("1  Yes, of course!"))
	await click(button("Next"))
	await hold("interact")
	check("told", told, ["helped", "finished"] as Array[String])
	check("free", player.can_move)

	npc.tree = {}
	await hold("interact")
	check("a simple list", screen_text().contains("Hello there!"))
	await key(KEY_1)
	check("goes on", screen_text().contains("What a lovely day."))
	npc.free()
	check("free when it is gone", player.can_move)
