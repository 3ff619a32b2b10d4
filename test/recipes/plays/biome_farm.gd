extends "res://play.gd"


func play() -> void:
	var farm := add("biome_farm", {}, Vector3.ZERO)
	var hud := add("score_hud")
	var eggs: Array[Vector3] = [
		farm.spot("plot"), Vector3(15, 0, -16), farm.spot("field") + Vector3(6, 0, -4), farm.spot("field"),
		farm.spot("barn") + Vector3(4, 0, 6), Vector3(-14, 0, -10), farm.spot("pond") + Vector3(0, 0, 5),
		Vector3(-8, 0, 12), farm.spot("gate") + Vector3(3, 0, -3), farm.spot("shop") + Vector3(-3, 0, 2),
	]
	for egg in eggs:
		add("coin", {}, Vector3(egg.x, 1, egg.z))
	await seconds(0.3)
	await picture()
	await picture("all", Vector3(0, 0, -3), 42)
	for egg in eggs:
		check("way to %s" % egg, await walk_to(egg, 0.5, 8))
	await frames(5)
	check("all eggs", hud.coins, 10)
