extends "res://card.gd"


func play() -> void:
	var world := level.get_child(0)
	await seconds(0.7)
	await picture("start")
	await card(Vector3(9, 7, 13) + player.global_position, player.global_position + Vector3(0, 1.5, -6))
	player.rotate_camera(Vector2(0, 60))
	await seconds(0.2)
	var cell: Vector3i = world.aimed
	await hold("interact", 0.05)
	check("mined", world.get_block(cell), "air")
	await key(KEY_8)
	await click(button("PLACE (F)"))
	check("built", world.get_block(cell), "bricks")
	await picture("later")
