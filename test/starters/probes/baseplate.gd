extends "res://probe.gd"
# The 3D Baseplate, with keys, fingers and a mouse.

var player: CharacterBody3D
var controls: Control
var uses_heard := 0


func play() -> void:
	player = get_tree().get_first_node_in_group("player")
	controls = get_tree().get_first_node_in_group("touch_controls")
	fact("stands at", player.global_position)

	await walking()
	await jumping()
	await touching()

	player.global_position.y = -51.0
	await frames(2)
	fact("after a fall", player.global_position)
	player.zoom_by(-100)
	player.rotate_camera(Vector2(0, -1000))
	fact("nearest zoom", player.spring_arm.spring_length)
	fact("highest look", player.pitch)
	player.spawn_point = Vector3(0, 0, 6)
	player.respawn()
	player.zoom_by(100)
	await frames(5)
	fact("looks up from", player.camera.global_position.y)
	await hold("move_up", 60)
	fact("back on the pad", player.global_position.y)

	# A script under Level does this in its _ready, before the player and the main scene are ready.
	var builder := Node3D.new()
	builder.ready.connect(func() -> void:
		main.add_part("Early", Vector3.ONE, Vector3.ONE, Color.RED)
		main.get_node("Player").rotate_camera(Vector2(0, 100))
		main.get_node("Player").zoom_by(2))
	builder.add_child(walker(Vector3(0, 0, 3)))
	await restart(builder)
	fact("built early", main.has_node("Level/Early"))
	fact("sees early from", main.get_node("Player").camera.position.z)

	main.add_part("Wall", Vector3(4, 2, 1), Vector3(0, 1, -10), Color.RED)
	main.add_part("Crate", Vector3.ONE, Vector3(8, 5, 0), Color.RED, false)
	await frames(120)
	main.add_child(walker(Vector3(0, 0, 5)))
	await frames(3)
	fact("sees past walkers from", main.get_node("Player").camera.position.z)
	main.add_part("Behind", Vector3(8, 9, 1), Vector3(0, 4.5, 5), Color.RED)
	await frames(3)
	fact("a wall brings the camera nearer", main.get_node("Player").camera.position.z < 11)
	fact("wall at", main.get_node("Level/Wall").position)
	fact("crate at height", main.get_node("Level/Crate").position.y)


func walker(at: Vector3) -> CharacterBody3D:
	var body := CharacterBody3D.new()
	var collision := CollisionShape3D.new()
	collision.shape = BoxShape3D.new()
	collision.shape.size = Vector3(4, 20, 1)
	body.add_child(collision)
	body.position = at
	return body


# What games do when the player has lost, here with a thumb that is still on the stick.
func restart(in_level: Node) -> void:
	touch(0, Vector2(200, 500), true)
	drag(0, Vector2(200, 410))
	main.free()
	await frames(1)
	fact("runs on after a restart", Input.is_action_pressed("move_up"))
	main = load("res://main.tscn").instantiate()
	main.get_node("Level").add_child(in_level)
	get_tree().root.add_child(main)
	await frames(2)


func walking() -> void:
	Input.action_press("move_right")
	Input.action_press("sprint")
	await frames(30)
	fact("runs at", player.velocity)
	fact("looks to", -player.get_node("Model").global_basis.z)
	player.can_move = false
	await frames(30)
	fact("told to stop", player.velocity)
	player.can_move = true
	Input.action_release("move_right")
	Input.action_release("sprint")


func jumping() -> void:
	var ground := player.global_position.y
	var highest := 0.0
	Input.action_press("jump")
	for i in 30:
		await frames(1)
		highest = maxf(highest, player.global_position.y - ground)
	Input.action_release("jump")
	fact("jumps", highest)
	await frames(30)


func touching() -> void:
	touch(0, Vector2(200, 500), true)
	drag(0, Vector2(200, 455))
	await frames(1)
	fact("half a stick up", Input.get_action_strength("move_up"))
	touch(1, controls.jump_center(), true)
	touch(2, Vector2(900, 200), true)
	drag(2, Vector2(910, 200))
	await frames(1)
	fact("second finger jumps", Input.is_action_pressed("jump"))
	fact("third finger looks", player.yaw)
	for finger in 3:
		touch(finger, Vector2.ZERO, false)
	await frames(1)
	fact("lifted", Input.is_action_pressed("move_up") or Input.is_action_pressed("jump"))

	touch(0, controls.jump_center(), true)
	await frames(1)
	get_tree().paused = true
	touch(0, Vector2.ZERO, false)
	get_tree().paused = false
	await frames(1)
	fact("jumps on after a pause", Input.is_action_pressed("jump"))

	click(controls.use_center(), InputEvent.DEVICE_ID_EMULATION)
	await frames(1)
	fact("a touch is no click", Input.is_action_pressed("interact"))
	click(controls.use_center(), 0)
	await frames(1)
	fact("a click uses", Input.is_action_pressed("interact"))
	click(controls.use_center(), 0, false)
	touch(0, controls.use_center(), true)
	touch(0, Vector2.ZERO, false)
	await frames(1)
	fact("scripts hear of clicks and touches", uses_heard)

	var own := Button.new()
	own.action_mode = BaseButton.ACTION_MODE_BUTTON_PRESS
	own.position = controls.jump_center()
	own.pressed.connect(func() -> void: fact("a click reaches what lies below", controls.jump_label == ""))
	main.add_child(own)
	click(own.position + Vector2.ONE, 0)
	click(own.position + Vector2.ONE, 0, false)
	controls.jump_label = ""
	click(own.position + Vector2.ONE, 0)
	own.free()


func _unhandled_input(event: InputEvent) -> void:
	if event.is_action_pressed("interact"):
		uses_heard += 1


func touch(finger: int, at: Vector2, pressed: bool) -> void:
	var event := InputEventScreenTouch.new()
	event.index = finger
	event.position = at
	event.pressed = pressed
	get_viewport().push_input(event)


func drag(finger: int, to: Vector2) -> void:
	var event := InputEventScreenDrag.new()
	event.index = finger
	event.position = to
	event.relative = Vector2(10, 0)
	get_viewport().push_input(event)


func click(at: Vector2, device: int, pressed := true) -> void:
	var event := InputEventMouseButton.new()
	event.device = device
	event.button_index = MOUSE_BUTTON_LEFT
	event.position = at
	event.pressed = pressed
	get_viewport().push_input(event)
