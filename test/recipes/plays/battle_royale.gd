extends "res://play.gd"


func play() -> void:
	var game := add("battle_royale", {"bots": 3, "zone_wait": 4.0, "shrink_time": 10.0}, Vector3.ZERO)
	await seconds(0.5)
	await picture("start")
	var bot: Variant = game.fighters[1]
	bot.body.global_position = player.global_position + Vector3(2, 0, -9)
	await hold("interact", 0.6)
	check("the FIRE button aims by itself", bot.health < 100)
	await picture("fire")
	bot.health = 1.0
	await hold("interact", 1.0)
	check("a bot is out", game.fighters.size(), 3)
	await hold("move_left", 0.3)
	game.you.reload = 0.0
	game.fire()
	check("else straight ahead", game.darts[-1].way.dot(Vector3.LEFT) > 0.9)
	game.you.health = 50.0
	game._take(game.you, game.SHIELD)
	game._hurt(game.you, 60)
	check("the shield goes first", [game.you.shield, game.you.health], [0.0, 40.0])
	player.global_position = Vector3(52, 0.1, 0)
	await seconds(4)
	check("the zone hurts", game.you.health < 40)
	await picture("zone")
	player.global_position = Vector3.ZERO
	game.you.health = 100.0
	var hider: Variant = game.fighters[-1]
	hider.health = 1.0
	hider.body.global_position = Vector3(-52, 0.1, 0)
	await seconds(1)
	check("nobody can wait outside for the end", hider in game.fighters, false)
	for other in game.fighters.slice(1):
		game._hurt(other, 200)
	check("won", screen_text().contains("VICTORY! Last one standing!"))
	await seconds(0.5)
	await picture("won")


func mid_game() -> void:
	var game := add("battle_royale", {}, Vector3.ZERO)
	await seconds(12)
	game.you.health = 100.0
