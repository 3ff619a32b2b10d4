extends "res://play.gd"


func play() -> void:
	var kitchen := add("biome_kitchen", {}, Vector3.ZERO)
	var hud := add("score_hud")
	for place: String in kitchen.SPOTS:
		add("coin", {"color": Color(0.78, 0.52, 0.25)}, kitchen.spot(place) + Vector3.UP * 0.9)
	await seconds(0.3)
	await picture()
	await picture("all", Vector3(0, 0, -3), 18)
	for place: String in ["table2", "door", "island", "sink", "stove", "counter", "fridge", "table1"]:
		# Around the island, as a player would.
		if place == "stove":
			await walk_to(Vector3(4, 0, -7.8), 0.5, 3)
		if place == "table1":
			await walk_to(Vector3(-7, 0, -4), 0.5, 3)
		check("way to " + place, await walk_to(kitchen.spot(place), 0.5, 5))
	await frames(5)
	check("all cookies", hud.coins, 8)
