extends "res://play.gd"


func play() -> void:
	add("health")
	var attack := add("player_attack")
	var monster := add("enemy_chase", {"speed": 0.0, "damage": 0}, Vector3(0, 0, -10))
	var behind := add("enemy_chase", {"speed": 0.0, "damage": 0}, Vector3(9, 0, 0))
	await walk_to(Vector3(0, 0, -8.2), 0.2)
	behind.global_position = player.global_position + Vector3(0, 0, 1.8)
	await hold("interact")
	await picture()
	check("hits what is in front", [monster.hp, behind.hp], [20, 30])
	for i in 2:
		await seconds(0.4)
		await click(attack.button)
	await seconds(0.6)
	check("defeated", is_instance_valid(monster), false)

	var game := add("obby_game", {}, Vector3.ZERO)
	await seconds(0.1)
	check("beside other buttons", attack.button.get_global_rect().intersects(game.thumb_buttons[0].get_global_rect()), false)
