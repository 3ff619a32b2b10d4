extends "res://card.gd"


func play() -> void:
	await seconds(0.7)
	await picture("start")
	check("tells the keys", screen_text().contains("E: hit"))
	await seconds(1.1)
	var zombies := get_tree().get_nodes_in_group("enemy")
	check("they come", zombies.size() > 0)
	for i in zombies.size():
		zombies[i].global_position = player.global_position + Vector3(1.5 * i - 2.2, 0.2, -2.8 - i % 2)
	await seconds(0.2)
	await picture("later")
	await card(player.global_position + Vector3(3.2, 2.1, 0.4), player.global_position + Vector3(-0.6, 1.0, -1.7))
	check("whoever fights wins", await fight())
	await picture("won")


# Goes to the nearest zombie, and strikes about twice a second. Answers whether that was enough.
func fight() -> bool:
	var game := get_tree().get_first_node_in_group("win_lose")
	var won := []
	game.won.connect(won.append.bind(true))
	while not game.finished:
		var zombies := get_tree().get_nodes_in_group("enemy")
		zombies.sort_custom(func(a: Node3D, b: Node3D) -> bool: return a.global_position.distance_to(player.global_position) < b.global_position.distance_to(player.global_position))
		if zombies:
			await walk_to(zombies[0].global_position, 2.0, 0.25)
		if zombies and zombies[0].global_position.distance_to(player.global_position) < 2.6:
			await hold("interact")
			await seconds(0.3)
		else:
			await frames(2)
	return not won.is_empty()
