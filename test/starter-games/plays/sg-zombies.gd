extends "res://card.gd"


func play() -> void:
	await seconds(0.7)
	await picture("start")
	await seconds(5)
	await picture("later")
	var near := func() -> Array: return get_tree().get_nodes_in_group("enemy").filter(func(enemy: Node3D) -> bool: return enemy.global_position.distance_to(player.global_position) < 4)
	for i in 1200:
		if near.call().size() > 0:
			break
		await frames(1)
	check("they come", near.call().size() > 0)
	if near.call():
		var zombie: Vector3 = near.call()[0].global_position
		var way := (player.global_position - zombie).normalized()
		var middle := (player.global_position + zombie) / 2
		await card(middle - way.cross(Vector3.UP) * 4 + way * 1.5 + Vector3.UP * 2, middle + Vector3.UP)
	for i in 20:
		await hold("interact", 0.1)
		await seconds(0.3)
	check("alive", screen_text().contains("GAME OVER"), false)
