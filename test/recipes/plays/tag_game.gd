extends "res://play.gd"


func play() -> void:
	var game := add("tag_game", {"seed_value": 2, "count_time": 1.0, "round_time": 12.0, "bot_speed": 0.4}, Vector3.ZERO)
	await seconds(0.5)
	await picture("start")
	var counting: CharacterBody3D = game.members.filter(func(member) -> bool: return member.is_it)[0].body
	var place := counting.global_position
	await hold("move_up", 0.3)
	check("before GO only the runners run", [player.global_position.z < 11.5, counting.global_position.is_equal_approx(place)], [true, true])
	await seconds(3.0)
	await picture("chase")
	game.pause = 0.0
	var it: Variant = game.members.filter(func(member) -> bool: return member.is_it)[0]
	player.global_position = it.body.global_position + Vector3(0.5, 0, 0)
	await frames(3)
	check("a touch makes the player IT", game.you.is_it)
	var friend: CharacterBody3D = game.members[1].body
	player.global_position = friend.global_position + Vector3(0.5, 0, 0)
	await frames(3)
	check("but IT does not go back at once", game.you.is_it)
	game.pause = 100.0
	await seconds(9.5)
	check("whoever is IT at the end loses", screen_text().contains("YOU LOSE"))
	await picture("lost")
	game.free()

	game = add("tag_game", {"mode": "freeze", "seed_value": 2, "count_time": 0.1, "player_role": "tagger", "bots": 2, "bot_speed": 0.1}, Vector3.ZERO)
	await seconds(1)
	for i: int in [1, 2]:
		player.global_position = game.members[i].body.global_position + Vector3(0.8, 0, 0)
		await frames(3)
		if i == 1:
			await picture("ice")
	check("everybody frozen wins for the tagger", screen_text().contains("YOU WIN!"))
	check("the last number shows", screen_text().contains("Free: 0/2"))
	await picture("won")
