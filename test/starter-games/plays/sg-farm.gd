extends "res://card.gd"


func play() -> void:
	await seconds(0.7)
	await picture("start")
	check("tells the keys", screen_text().contains("Space: jump"))
	check("no button that does nothing", get_tree().get_first_node_in_group("touch_controls").has_use(), false)
	check("the first egg", await walk_to(Vector3(-8, 0, 12), 0.8))
	await seconds(0.6)
	check("found", screen_text().contains("Eggs: 1"))
	await picture("later")
	var eggs := level.get_children().filter(func(node: Node) -> bool: return node.get_script().resource_path.ends_with("coin.gd"))
	check("nine more", eggs.size(), 9)
	player.global_position = Vector3(-8, 0.1, -6)
	await seconds(0.3)
	await walk_to(Vector3(-10.5, 0, -8))
	await seconds(0.6)
	await card(player.global_position + Vector3(3.5, 2.6, 5), player.global_position + Vector3(-1, 1.2, -3))
	for egg: Node3D in eggs:
		player.global_position = egg.global_position - Vector3.UP * 0.9
		await frames(5)
	await seconds(0.5)
	check("all found", screen_text().contains("YOU WIN!"))
	await picture("won")
