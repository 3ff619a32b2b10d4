extends "res://play.gd"


func play() -> void:
	var hud := add("score_hud")
	var hunt := add("collectibles", {}, Vector3.ZERO)
	add("collectibles", {"kind": "gem", "spots": [Vector3(-3, 1, -6)] as Array[Vector3]}, Vector3.ZERO)
	add("collectibles", {"kind": "heart", "spots": [Vector3(3, 1, -6)] as Array[Vector3]}, Vector3.ZERO)
	await seconds(0.6)
	await picture()
	await picture("near", Vector3(0, 1, -6), 6)
	var before := []
	for spot: Vector3 in hunt.spots.slice(0, 2):
		await walk_to(spot)
	await frames(3)
	check("counted", screen_text().contains("2/3"))
	before = hunt.found.duplicate()
	hunt.free()
	hunt = add("collectibles", {}, Vector3.ZERO)
	check("stays found", hunt.found, before)
	var coins: int = hud.coins
	await walk_to(hunt.spots[2])
	await frames(3)
	check("reward", hud.coins, coins + 25)
	hunt.reset()
	check("all over again", hunt.items.size(), 3)

	var carrots := add("collectibles", {"kind": "carrot", "color": Color.ORANGE, "spots": [player.global_position + Vector3(3, 1, 0)]}, Vector3.ZERO)
	var told := []
	carrots.collected.connect(func(kind: String, _index: int) -> void: told.append(kind))
	await walk_to(carrots.spots[0])
	await frames(3)
	check("a kind of the game's own", told, ["carrot"])
