extends "res://play.gd"


func play() -> void:
	var world := add("block_world", {"guided_goals": true}, Vector3.ZERO)
	await seconds(0.5)
	await picture("start")
	check("makes its own day", get_tree().get_nodes_in_group("day_night").size(), 1)
	player.rotate_camera(Vector2(0, 60))
	await seconds(0.2)
	var cell: Vector3i = world.aimed
	await hold("interact", 0.05)
	check("mined", [world.get_block(cell), world.items], ["air", {"dirt": 1}])
	await key(KEY_2)
	await click(button("PLACE (F)"))
	check("placed", world.items, {"dirt": 0})
	await hold("bw_mine", 1.5)
	await picture("dug")
	await seconds(1.1)
	var changed: Dictionary = world.edits.duplicate()
	world.give("wood", 3)
	await key(KEY_C)
	await picture("crafts")
	world.craft("planks")
	check("crafted", [world.items.wood, world.items.planks], [2, 4])
	world.free()
	await frames(2)

	world = add("block_world", {}, Vector3.ZERO)
	check("still gone after a restart", world.edits == changed and changed.size() > 3)
	world.free()
	world = add("block_world", {"seed_value": 8, "world_size": 9, "height": 40}, Vector3.ZERO)
	check("another island begins fresh", [world.edits.size(), world.width, world.height], [0, 64, 24])
	world.free()

	world = add("block_world", {"starter_village": true, "save_key": "../village"}, Vector3.ZERO)
	await seconds(0.5)
	await picture("village")
	await picture("above", world.global_position + Vector3(0, 8, -4), 34.0)
	player.global_position = world.chest.global_position + Vector3(0, 0.1, 1.5)
	await seconds(0.2)
	await hold("interact")
	check("the chest's tools", [world.tool, world.chest_claimed], ["pickaxe", true])
	player.global_position = Vector3(60, 1, 0)
	await seconds(1)
	check("back from the sea", player.global_position.length() < 20)


func mid_game() -> void:
	add("block_world", {"starter_village": true}, Vector3.ZERO)
	await seconds(2)
