extends Node
# What a play can do: add recipes to the Baseplate, move the player, look at the result, take pictures.
# A play is a file of plays/ that extends this one and has a play() of its own.

var recipes: PackedStringArray = []
var job := ""
## The folder for pictures.
var pictures := ""

var main: Node:
	get:
		return get_tree().current_scene
var level: Node3D:
	get:
		return main.get_node("Level")
var player: CharacterBody3D:
	get:
		return get_tree().get_first_node_in_group("player")


func _init() -> void:
	process_mode = PROCESS_MODE_ALWAYS


func play() -> void:
	for id in recipes:
		add(id)
	await frames(60 if recipes.size() == 1 else 20)
	await picture()


# Brings a whole game to its middle, where most is going on: there the benches take its time.
func mid_game() -> void:
	for id in recipes:
		add(id)
	await seconds(10)


# Adds a recipe as a game's main script would: what has a place goes under Level, the rest under Main.
func add(id: String, options := {}, at := Vector3(0, 0, -6)) -> Node:
	var script: GDScript = load("res://%s.gd" % id)
	if not script or not script.can_instantiate():
		printerr("FAILED: %s.gd cannot be loaded" % id)
		return null
	var node: Node = script.new()
	if node is Node3D:
		node.position = at
	for option: String in options:
		if option not in node:
			printerr("FAILED: %s has no option %s" % [id, option])
		node.set(option, options[option])
	(level if node is Node3D else main).add_child(node)
	return node


func check(what: String, got: Variant, wanted: Variant = true) -> void:
	if typeof(got) != typeof(wanted) or got != wanted:
		printerr("FAILED: %s: %s, not %s" % [what, got, wanted])


func frames(count: int) -> void:
	for i in count:
		await get_tree().physics_frame


func seconds(time: float) -> void:
	await frames(roundi(time * 60))


# Holds an action of the game, such as "move_up" or "interact".
func hold(action: String, time := 0.1) -> void:
	Input.action_press(action)
	await seconds(time)
	Input.action_release(action)
	await frames(2)


func key(code: Key) -> void:
	for pressed: bool in [true, false]:
		var event := InputEventKey.new()
		event.keycode = code
		event.physical_keycode = code
		event.pressed = pressed
		Input.parse_input_event(event)
		await frames(2)


# Clicks what a player can see and reach there, which need not be this control.
func click(control: Control) -> void:
	if not control.is_visible_in_tree():
		printerr("FAILED: nobody can click the hidden ", control.get("text"))
	await click_at(control.get_global_rect().get_center())


func click_at(place: Vector2) -> void:
	var motion := InputEventMouseMotion.new()
	motion.position = place
	motion.global_position = place
	get_viewport().push_input(motion, true)
	await frames(1)
	for pressed: bool in [true, false]:
		var event := InputEventMouseButton.new()
		event.position = motion.position
		event.global_position = motion.position
		event.button_index = MOUSE_BUTTON_LEFT
		event.pressed = pressed
		get_viewport().push_input(event, true)
		await frames(2)


# The visible button with this text, or null.
func button(text: String) -> Button:
	for found: Button in main.find_children("*", "Button", true, false):
		if found.text == text and found.is_visible_in_tree():
			return found
	return null


# All visible texts of the screen, one a line.
func screen_text() -> String:
	var texts: PackedStringArray = []
	for found: Control in main.find_children("*", "Control", true, false):
		if found.is_visible_in_tree() and found.get("text"):
			texts.append(found.text)
	return "\n".join(texts)


# Walks like a player, who steps over low edges only. Answers whether it got there.
func walk_to(point: Vector3, near := 0.5, longest := 10.0) -> bool:
	var there := false
	Input.action_press("move_up")
	for i in roundi(longest * 60):
		var way := point - player.global_position
		way.y = 0
		there = way.length() < near
		if there:
			break
		player.yaw = atan2(-way.x, -way.z)
		player.rotate_camera(Vector2.ZERO)
		await frames(1)
	Input.action_release("move_up")
	return there


# Shows the play in a picture, as the player sees it or from near a place. Without a window there is none.
func picture(name := "", place: Variant = null, distance := 5.0) -> void:
	if pictures == "":
		return
	var camera: Camera3D
	if place is Vector3:
		camera = Camera3D.new()
		level.add_child(camera)
		camera.look_at_from_position(place + Vector3(0.5, 0.5, 0.85).normalized() * distance, place)
		camera.make_current()
	RenderingServer.render_loop_enabled = true
	for i in 3:
		await RenderingServer.frame_post_draw
	RenderingServer.render_loop_enabled = false
	var file := job if name == "" else "%s-%s" % [job, name]
	get_viewport().get_texture().get_image().save_png(pictures.path_join(file + ".png"))
	if camera:
		camera.free()
		player.get_node("CameraPivot/SpringArm/Camera").make_current()
	await frames(1)


# Boxes of the screen's edges never cover each other, nor buttons the controls under the thumbs.
func check_screen() -> void:
	var boxes: Array[Node] = []
	for group: String in ["hud_left", "hud_top", "hud_under_top", "hud_right"]:
		boxes.append_array(get_tree().get_nodes_in_group(group).filter(_is_shown))
	for i in boxes.size():
		for other: Control in boxes.slice(i + 1):
			if boxes[i].get_global_rect().intersects(other.get_global_rect()):
				printerr("FAILED: two boxes cover each other: ", boxes[i].get_groups(), other.get_groups())
	var controls: Control = get_tree().get_first_node_in_group("touch_controls")
	if not controls:
		return
	var thumbs := {
		"JUMP": [controls.jump_center(), 80.0],
		"USE": [controls.use_center(), 66.0],
		"the stick": [controls.stick_home(), 90.0],
	}
	for found: Button in main.find_children("*", "Button", true, false).filter(_is_shown):
		for thumb: String in thumbs:
			var center: Vector2 = thumbs[thumb][0]
			var rect := found.get_global_rect()
			if center.distance_to(center.clamp(rect.position, rect.end)) < thumbs[thumb][1]:
				printerr("FAILED: the button %s covers %s" % [found.text, thumb])


func _is_shown(control: Control) -> bool:
	return control.is_visible_in_tree()
