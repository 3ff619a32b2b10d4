extends "res://probe.gd"
# Jump Course: jumps that come a little late or early, and a fall.


func play() -> void:
	var player: CharacterBody2D = main.get_node("Player")
	fact("stands at", player.position)

	player.position = Vector2(1597, 572)
	player.velocity.x = 300.0
	Input.action_press("move_right")
	while player.is_on_floor():
		await frames(1)
	await frames(4)
	await hold("jump", 2)
	fact("jumps just after the ledge", player.velocity.y < -300.0)
	Input.action_release("move_right")

	player.position = Vector2(300, 540)
	player.velocity = Vector2(0, 400)
	await hold("jump", 1)
	await frames(6)
	fact("jumps when pressed just before landing", player.velocity.y < -300.0)

	player.position = Vector2(5000, 1490)
	player.velocity = Vector2.ZERO
	await frames(20)
	fact("back after a fall", player.position.x)
