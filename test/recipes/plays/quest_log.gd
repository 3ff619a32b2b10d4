extends "res://play.gd"


func play() -> void:
	var hud := add("score_hud")
	var npc := add("npc_dialogue", {"lines": ["Hi!"] as Array[String]}, Vector3(0, 0, 8))
	var monster := add("enemy_chase", {}, Vector3(30, 0, -30))
	var quests: Array[Dictionary] = [
		{"id": "coins", "title": "Collect coins", "kind": "collect", "count": 3, "reward": 20, "next": "hill"},
		{"id": "hill", "title": "Go to the hill", "kind": "reach", "position": Vector3(0, 0, -14), "next": "monster"},
		{"id": "monster", "title": "Beat the Monster", "kind": "defeat", "enemy": "Monster", "next": "talk"},
		{"id": "talk", "title": "Tell the Villager", "kind": "talk", "npc": "Villager"},
	]
	var quest_log := add("quest_log", {"quests": quests})
	await seconds(0.6)
	hud.add_coins(2)
	await frames(2)
	check("shown", screen_text().contains("Collect coins   2/3"))
	quest_log.free()
	quest_log = add("quest_log", {"quests": quests})
	await seconds(0.1)
	hud.add_coins(1)
	await seconds(0.6)
	check("goes on where it was", quest_log.active.keys(), ["hill"])
	check("reward", hud.coins, 23)
	await picture()
	await walk_to(Vector3(0, 0, -12))
	monster.take_hit(99)
	npc.start()
	await hold("interact")
	check("all done", quest_log.done, ["coins", "hill", "monster", "talk"] as Array[String])
