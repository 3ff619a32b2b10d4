extends "res://play.gd"


func play() -> void:
	var hud := add("score_hud", {"label_prefix": "Stars"})
	hud.add_coins(hud.best + 5)
	var best: int = hud.best
	check("pays", hud.spend(4))
	check("never more than there is", hud.spend(best), false)
	check("shown", screen_text().contains("Stars: %d   Best: %d" % [best - 4, best]))
	await picture()
	hud.free()
	hud = add("score_hud")
	check("starts at", hud.coins, 0)
	check("best is kept", hud.best, best)
