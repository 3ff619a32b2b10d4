extends "res://play.gd"


func play() -> void:
	var game := add("hide_seek", {}, Vector3.ZERO)
	await seconds(0.5)
	await picture("start")
	await picture("above", Vector3(0, 0, 0), 38.0)
	player.global_position = game.stations[game.station] + Vector3(0, 0.1, 0.6)
	await seconds(0.2)
	await hold("interact")
	await seconds(1)
	await picture("task")
	await seconds(2.5)
	check("a task is done", game.tasks, 1)

	player.global_position = game.MEETING + Vector3(-2, 0.1, 0)
	await seconds(0.1)
	await click(button("MEETING (E)"))
	await seconds(0.3)
	await picture("vote")
	for member in game.members:
		member.suspects = {}
	check("when the most skip, nobody is out", game._most_votes({"": 4, "Red": 3}), "")
	check("nor with a tie", game._most_votes({"Blue": 3, "Red": 3, "": 1}), "")
	var it: Variant = game._imposter()
	for member in game.members:
		member.suspects = {it.name: 1.0}
	await click(button(it.name))
	await seconds(1)
	check("the result", screen_text().contains("%s was the imposter." % it.name))
	await seconds(3)
	check("won", screen_text().contains("The imposter was found!"))
	await picture("won")
	game.free()

	game = add("hide_seek", {"player_role": "imposter", "bots": 2, "tag_cooldown": 0.0}, Vector3.ZERO)
	await seconds(0.2)
	game.members[1].body.global_position = Vector3(14, 0.1, 14)
	player.global_position = Vector3(13, 0.1, 14)
	await seconds(0.1)
	await picture("imposter")
	await hold("interact")
	check("one of the crew is left", screen_text().contains("YOU WIN!"))
	game.free()

	game = add("hide_seek", {"mode": "hide", "player_role": "seeker", "bots": 2, "count_time": 6.0, "seek_time": 20.0}, Vector3.ZERO)
	await seconds(6.5)
	for bot in game.members.slice(1):
		player.global_position = bot.body.global_position + Vector3(0, 0, 1)
		await seconds(0.2)
		await picture("found")
	check("found", screen_text().contains("Everyone was found!"))
	check("the last number shows", screen_text().contains("Hidden: 0"))
	game.free()

	game = add("hide_seek", {"mode": "hide", "player_role": "hider", "count_time": 5.0, "seek_time": 25.0}, Vector3.ZERO)
	player.global_position = game.hide_spots.pop_back() + Vector3.UP * 0.1
	await seconds(8)
	await picture("hidden")
	game.time_left = 0.1
	await seconds(0.3)
	check("whoever is not found wins", screen_text().contains("Time is up!"))
