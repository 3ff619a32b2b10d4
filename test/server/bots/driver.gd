extends Node
# Sits in the car beside the start for a minute while enemies come, then gets out and swings the sword with a click.


func _ready() -> void:
	await get_tree().create_timer(1.0).timeout
	var game := get_tree().root.find_child("Game", true, false)
	var car := get_tree().get_first_node_in_group("vehicle")
	car.enter(game.player)
	Input.action_press("jump")
	for i in 60:
		for enemy: Node3D in game.enemies:
			enemy.goal = game.player.global_position
		await get_tree().create_timer(1.0).timeout
	car.exit_vehicle()
	game.safe_time = 100.0
	game.enemies[0].position = game.player.global_position + game.player.get_node("Model").global_basis.z * -1.5
	var click := InputEventMouseButton.new()
	click.button_index = MOUSE_BUTTON_LEFT
	click.pressed = true
	click.position = Vector2(300, 300)
	Input.parse_input_event(click)
	await get_tree().create_timer(0.5).timeout
	print("BOT drove, hearts %d, enemies %d" % [game.hearts, game.enemies.size()])
	get_tree().quit()
