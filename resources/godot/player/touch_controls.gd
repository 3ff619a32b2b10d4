extends Control
# The built-in touch controls. LOCKED: every Build restores this file, so do not edit it.
#
# Left part of the screen: a thumbstick that appears where the finger lands. Bottom right: JUMP.
# Left of JUMP: USE, shown when the project has an "interact" input action, which it presses.
# In 3D games a drag anywhere else looks around.
#
# Rename the buttons from your own script:
#   var controls = get_tree().get_first_node_in_group("touch_controls")
#   controls.use_label = "COOK"
#   controls.jump_label = "HOP"
# A button that does nothing in your game gets the label "": then it is not there.
# Tell players at a computer about your keys:
#   controls.show_keys("WASD: walk   E: cook")
#
# Everything presses the same input actions as the keyboard (move_left, move_right, move_up,
# move_down, jump, interact). JUMP and USE also work with a mouse click; on the keyboard JUMP is
# Space and USE is E (in 3D games Enter, too).

const STICK_RADIUS := 90.0
const KNOB_RADIUS := 40.0
const JUMP_RADIUS := 70.0
const USE_RADIUS := 58.0
const LOOK_SPEED := 1.2

var use_label := "USE":
	set(value):
		use_label = value
		queue_redraw()
var jump_label := "JUMP":
	set(value):
		jump_label = value
		queue_redraw()

var jump_finger := -1
var use_finger := -1
var stick_finger := -1
var look_finger := -1
var mouse_button := ""
var touch_seen := false
var stick_center := Vector2.ZERO
var stick := Vector2.ZERO


# The scripts of the level look for these controls before this node is ready.
func _init() -> void:
	add_to_group("touch_controls")


func _ready() -> void:
	mouse_filter = Control.MOUSE_FILTER_IGNORE
	touch_seen = DisplayServer.is_touchscreen_available()
	visible = true


func _notification(what: int) -> void:
	# From now on nobody tells these controls that a finger lifts, and the player would run on.
	var out_of_sight := what == NOTIFICATION_VISIBILITY_CHANGED and not is_visible_in_tree()
	if out_of_sight or what == NOTIFICATION_PAUSED or what == NOTIFICATION_EXIT_TREE:
		_let_go()


## One line at the bottom about the keys, for a while. Whoever touches the screen has buttons.
func show_keys(text: String) -> void:
	if touch_seen:
		return
	var line := Label.new()
	line.text = text
	line.horizontal_alignment = HORIZONTAL_ALIGNMENT_CENTER
	line.add_theme_font_size_override("font_size", 20)
	line.add_theme_constant_override("outline_size", 10)
	line.add_theme_color_override("font_outline_color", Color(0.07, 0.09, 0.16))
	line.set_anchors_and_offsets_preset(PRESET_BOTTOM_WIDE, PRESET_MODE_MINSIZE, 8)
	add_child(line)
	var leave := line.create_tween()
	leave.tween_interval(15.0)
	leave.tween_property(line, "modulate:a", 0.0, 0.5)
	leave.tween_callback(line.queue_free)


func has_jump() -> bool:
	return jump_label != ""


func has_use() -> bool:
	return use_label != "" and InputMap.has_action("interact")


func jump_center() -> Vector2:
	return size - Vector2(150, 150)


func use_center() -> Vector2:
	return size - Vector2(320, 110)


func stick_home() -> Vector2:
	return Vector2(170, size.y - 170)


func button_at(pos: Vector2) -> String:
	if has_jump() and pos.distance_to(jump_center()) < JUMP_RADIUS * 1.15:
		return "jump"
	if has_use() and pos.distance_to(use_center()) < USE_RADIUS * 1.15:
		return "interact"
	return ""


func _input(event: InputEvent) -> void:
	if not is_visible_in_tree():
		return
	if event is InputEventMouseButton:
		# Godot also sends every touch as a mouse click; the touch itself is handled below.
		if event.device != InputEvent.DEVICE_ID_EMULATION and event.button_index == MOUSE_BUTTON_LEFT:
			_click(event)
	elif event is InputEventScreenTouch:
		touch_seen = true
		if event.pressed:
			_finger_down(event.index, event.position)
		else:
			_finger_up(event.index)
		queue_redraw()
	elif event is InputEventScreenDrag:
		if event.index == stick_finger:
			_move_stick(event.position)
			queue_redraw()
		elif event.index == look_finger:
			var player := get_node_or_null("../..")
			if player and player.has_method("rotate_camera"):
				player.rotate_camera(event.relative * LOOK_SPEED)


func _click(event: InputEventMouseButton) -> void:
	if event.pressed:
		var button := button_at(event.position)
		if mouse_button != "" or button == "":
			return
		mouse_button = button
		_press(button, true)
	else:
		if mouse_button == "":
			return
		_press(mouse_button, false)
		mouse_button = ""
	get_viewport().set_input_as_handled()
	queue_redraw()


func _finger_down(index: int, pos: Vector2) -> void:
	if jump_finger == -1 and has_jump() and pos.distance_to(jump_center()) < JUMP_RADIUS * 1.3:
		jump_finger = index
		_press("jump", true)
	elif use_finger == -1 and has_use() and pos.distance_to(use_center()) < USE_RADIUS * 1.3:
		use_finger = index
		_press("interact", true)
	elif stick_finger == -1 and pos.x < size.x * 0.4:
		stick_finger = index
		stick_center = pos
		_move_stick(pos)
	elif look_finger == -1:
		look_finger = index


func _finger_up(index: int) -> void:
	if index == jump_finger:
		jump_finger = -1
		_press("jump", false)
	elif index == use_finger:
		use_finger = -1
		_press("interact", false)
	elif index == stick_finger:
		stick_finger = -1
		_move_stick(stick_center)
	elif index == look_finger:
		look_finger = -1


func _let_go() -> void:
	for finger: int in [jump_finger, use_finger, stick_finger, look_finger]:
		if finger != -1:
			_finger_up(finger)
	if mouse_button != "":
		_press(mouse_button, false)
		mouse_button = ""
	queue_redraw()


# As an event, which scripts that wait in _input or _unhandled_input for the action get, too.
func _press(action: String, pressed: bool) -> void:
	var event := InputEventAction.new()
	event.action = action
	event.pressed = pressed
	Input.parse_input_event(event)


func _move_stick(pos: Vector2) -> void:
	stick = (pos - stick_center).limit_length(STICK_RADIUS) / STICK_RADIUS
	_press_pair("move_left", "move_right", stick.x)
	_press_pair("move_up", "move_down", stick.y)


func _press_pair(negative: String, positive: String, value: float) -> void:
	if value < -0.1:
		Input.action_press(negative, -value)
		Input.action_release(positive)
	elif value > 0.1:
		Input.action_press(positive, value)
		Input.action_release(negative)
	else:
		Input.action_release(negative)
		Input.action_release(positive)


func _draw() -> void:
	if touch_seen:
		var base := stick_center if stick_finger != -1 else stick_home()
		draw_circle(base, STICK_RADIUS, Color(1, 1, 1, 0.18))
		draw_circle(base + stick * STICK_RADIUS, KNOB_RADIUS, Color(1, 1, 1, 0.55))

	if has_jump():
		var jump_held := jump_finger != -1 or mouse_button == "jump"
		_draw_button(jump_center(), JUMP_RADIUS, Color(1, 1, 1, 0.45 if jump_held else 0.25))
		_draw_label(jump_label, jump_center() + Vector2(-70, 9), 140, 26, Color(1, 1, 1, 0.9))

	if has_use():
		var use_held := use_finger != -1 or mouse_button == "interact"
		_draw_button(use_center(), USE_RADIUS, Color(1, 0.85, 0.3, 0.5 if use_held else 0.3))
		_draw_label(use_label, use_center() + Vector2(-58, 8), 116, 22, Color(1, 1, 1, 0.95))


# Buttons and words have a dark edge, or they are lost over snow, sand and clouds.
func _draw_button(center: Vector2, radius: float, color: Color) -> void:
	draw_circle(center, radius, color)
	draw_arc(center, radius, 0.0, TAU, 48, Color(0, 0, 0, 0.3), 3.0, true)


func _draw_label(text: String, baseline: Vector2, width: float, font_size: int, color: Color) -> void:
	draw_string_outline(ThemeDB.fallback_font, baseline, text, HORIZONTAL_ALIGNMENT_CENTER, width, font_size, 8, Color(0, 0, 0, 0.6))
	draw_string(ThemeDB.fallback_font, baseline, text, HORIZONTAL_ALIGNMENT_CENTER, width, font_size, color)
