extends "res://play.gd"


func play() -> void:
	var meter := add("score_combo")
	var hud := add("score_hud")
	var monster := add("enemy_chase", {}, Vector3(0, 0, -30))
	await seconds(0.6)
	for i in 4:
		meter.add(10)
	check("the fourth counts twice", meter.score, 50)
	hud.add_coins(1)
	monster.take_hit(99)
	check("coins and enemies, too", meter.score, 50 + 20 + 100)
	await seconds(0.2)
	await picture()
	await seconds(2.5)
	check("lost", meter.combo, 0)
	var board := add("leaderboard")
	check("best of all", meter.submit(), 1)
	board.free()
