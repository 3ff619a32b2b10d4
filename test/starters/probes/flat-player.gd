extends "res://probe.gd"
# The built-in 2D player in an empty game: from above, then from the side.

var player: CharacterBody2D


func play() -> void:
	player = get_tree().get_first_node_in_group("player")
	var wall := add_wall(40.0)
	Input.action_press("move_down")
	await frames(30)
	var before := player.position
	await frames(30)
	fact("slides along a slope", player.position.distance_to(before) > 100.0)
	await hold("move_left", 2)
	fact("looks down to the left", player.facing)
	Input.action_release("move_down")
	wall.free()

	var ground := add_wall(0.0)
	player.side_view = true
	player.set_spawn(player.position + Vector2(0, -20))
	await frames(30)
	fact("stands on the ground", player.is_on_floor())
	await hold("jump", 2)
	fact("jumps at", player.velocity.y)
	player.can_move = false
	await frames(90)
	await hold("jump", 2)
	fact("told to stop", player.velocity)
	player.can_move = true
	await hold("move_left", 10)
	fact("faces left", player.body.scale.x)
	await hold("move_up", 2)
	fact("still looks to", player.facing)

	ground.free()
	player.position.y = 4990.0
	await frames(10)
	fact("back after a fall", player.position.distance_to(player.spawn_point) < 50.0)


# Just below the player, turned by so many degrees.
func add_wall(degrees: float) -> StaticBody2D:
	var shape := RectangleShape2D.new()
	shape.size = Vector2(4000, 40)
	var collision := CollisionShape2D.new()
	collision.shape = shape
	var wall := StaticBody2D.new()
	wall.add_child(collision)
	wall.rotation_degrees = degrees
	wall.position = player.position + Vector2.DOWN.rotated(wall.rotation) * 50.0
	main.add_child(wall)
	return wall
