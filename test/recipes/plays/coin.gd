extends "res://play.gd"


func play() -> void:
	var coin := add("coin", {"respawn_time": 0.5}, Vector3(0, 1, -5))
	add("coin", {}, Vector3(2, 1, -5))
	add("coin", {"color": Color(0.78, 0.52, 0.25)}, Vector3(-2, 1, -5))
	# Whatever other plays collected before.
	FileAccess.open("user://bvl_best_score.cfg", FileAccess.WRITE).close()
	add("score_hud")
	await seconds(0.5)
	await picture()
	check("got there", await walk_to(coin.position))
	await frames(5)
	check("counted", screen_text().contains("Coins: 1   Best: 1"))
	await walk_to(Vector3.ZERO)
	await walk_to(coin.position)
	await frames(5)
	check("came back", screen_text().contains("Coins: 2   Best: 2"))
