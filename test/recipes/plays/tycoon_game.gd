extends "res://play.gd"


func play() -> void:
	var game := add("tycoon_game", {}, Vector3.ZERO)
	await seconds(0.5)
	await picture("start")
	player.global_position = game.plot.pad.global_position + Vector3(0, 0.1, 2.5)
	await seconds(0.2)
	await click(button("Claim (E)"))
	check("got to the pad", await walk_to(game.plot.pad.global_position))
	await seconds(0.5)
	check("the first dropper is free", game.droppers.size(), 1)
	await seconds(10)
	check("ore became money", game.bank > 0)
	await picture("first")
	player.global_position = game.plot.to_global(game.COLLECT_PAD) + Vector3.UP * 0.2
	await seconds(0.2)
	var purse: Node = get_tree().get_first_node_in_group("cash")
	check("collected", [game.bank, purse.coins > 0], [0, true])

	game.rebirth()
	check("not yet", [game.rebirths, screen_text().contains("Rebirth: build everything and get 2000 coins")], [0, true])
	purse.set_coins(6000)
	while game.plot.owned.size() < game.builds.size():
		game.plot.buy_next()
	player.global_position = game.plot.global_position + Vector3(0, 0.2, 12)
	await seconds(8)
	await picture("full")
	var best := 0.0
	for i in 150:
		await frames(1)
		for ore in game.ores:
			best = maxf(best, ore.value)
	check("arches make ore worth more", best, 48.0)
	await click(button("REBIRTH (R)"))
	check("a new beginning", [game.rebirths, game.factor(), game.plot.owned.size(), purse.coins], [1, 1.5, 0, 0])
	await picture("rebirth")
	game.free()
	game = add("tycoon_game", {}, Vector3.ZERO)
	check("saved", [game.rebirths, game.plot.claimed], [1, true])
