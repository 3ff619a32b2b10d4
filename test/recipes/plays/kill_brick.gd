extends "res://play.gd"


func play() -> void:
	add("kill_brick", {}, Vector3(0, 0, -8))
	await seconds(0.4)
	await picture()
	check("nobody crosses it", await walk_to(Vector3(0, 0, -12), 0.5, 3), false)
