extends "res://play.gd"


func play() -> void:
	var door := add("door", {}, Vector3(0, 0, -9))
	await seconds(0.3)
	await picture()
	check("walked through", await walk_to(Vector3(0, 0, -16), 0.5, 4))
	check("closes behind", door.is_open, false)
	door.locked = true
	await seconds(0.7)
	check("stays shut when locked", await walk_to(Vector3.ZERO, 0.5, 3), false)
