extends "res://play.gd"


func play() -> void:
	var forest := add("biome_forest", {}, Vector3.ZERO)
	await seconds(0.3)
	await picture()
	check("way to the camp", await walk_to(forest.spot("path")) and await walk_to(Vector3(-5, 0, -22)) and await walk_to(forest.spot("camp")))
	await picture("camp")
	check("way into the cave", await walk_to(Vector3(-5, 0, -22)) and await walk_to(forest.spot("path")) and await walk_to(Vector3(11, 0, -22)) and await walk_to(Vector3(17, 0, -27)) and await walk_to(forest.spot("cave")))
	await picture("cave", forest.spot("cave") + Vector3(0, 2, 4), 16)
