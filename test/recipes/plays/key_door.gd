extends "res://play.gd"


func play() -> void:
	var gate := add("key_door", {"key_position": Vector3(5, 1, 4), "keep_key": false}, Vector3(0, 0, -9))
	await seconds(0.3)
	await picture()
	check("no way through yet", await walk_to(Vector3(0, 0, -14), 0.5, 3), false)
	await walk_to(Vector3(5, 0, -5))
	await seconds(0.1)
	check("a key", gate.has_key and screen_text().contains("KEY"))
	await picture("key")
	check("walked through", await walk_to(Vector3(0, 0, -5)) and await walk_to(Vector3(0, 0, -14), 0.5, 4))
	check("used up", gate.has_key or screen_text().contains("KEY"), false)
