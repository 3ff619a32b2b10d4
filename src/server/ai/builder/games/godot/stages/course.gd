extends Node2D
# The course: platforms, lava, checkpoints and coins, up to the golden finish.

const COINS := 20
## The first of them hang over the ground, where everybody sees them.
const GROUND_COINS := 6
## Where each platform begins, and how wide it is.
const PLATFORMS: Array[Vector3] = [
	Vector3(1540, 560, 170), Vector3(1810, 510, 150), Vector3(2070, 450, 260), Vector3(2450, 450, 130),
	Vector3(2700, 390, 130), Vector3(2950, 330, 260), Vector3(3560, 330, 150), Vector3(3840, 270, 120),
	Vector3(4080, 330, 110), Vector3(4300, 270, 260), Vector3(4690, 210, 110), Vector3(4930, 150, 110),
	Vector3(5170, 210, 120), Vector3(5420, 150, 110), Vector3(6030, 90, 340),
]
## The platforms with a flag.
const FLAGS := [2, 5, 9]
const MOVING: Array[Vector2] = [Vector2(3270, 340), Vector2(5680, 130)]
const BOUNCY: Array[Vector2] = [Vector2(2250, 450), Vector2(4480, 270)]
const LAVA_Y := 640.0

var time := 0.0
var coins := 0
var running := true
var player: CharacterBody2D
var level: Node2D
var clock: Label


func _ready() -> void:
	level = get_parent()
	player = level.get_node("Player")
	# Room for the course below and above the ground.
	player.get_node("Camera2D").limit_bottom = 720
	_add_area(Rect2(1600, LAVA_Y, 5000, 120), Color(1.0, 0.35, 0.1)).body_entered.connect(_fall)
	for i in PLATFORMS.size():
		var at := PLATFORMS[i]
		var is_last := i == PLATFORMS.size() - 1
		var color := Color(1.0, 0.8, 0.2) if is_last else Color.from_hsv(i / 15.0, 0.55, 0.9)
		level.add_platform("Platform%d" % (i + 1), Rect2(at.x, at.y, at.z, 24), color)
		if i in FLAGS or is_last:
			_add_flag(Vector2(at.x + at.z * 0.6, at.y), is_last)
	for at in MOVING:
		_add_moving(at)
	for at in BOUNCY:
		_add_area(Rect2(at.x, at.y - 12, 60, 12), Color(1.0, 0.4, 0.7)).body_entered.connect(_bounce)
	for i in GROUND_COINS:
		_add_coin(Vector2(420 + i * 80, 545 - sin(i * PI / (GROUND_COINS - 1)) * 90))
	for i in COINS - GROUND_COINS:
		var at := PLATFORMS[i]
		_add_coin(Vector2(at.x + at.z * 0.3, at.y - 50))
	for i in 16:
		_add_cloud(Vector2(i * 420 - 100, 90 + i % 3 * 70))
	_add_screen()


func _process(delta: float) -> void:
	if running:
		time += delta
	clock.text = "Coins %d/%d     %s" % [coins, COINS, _time_text()]


func _time_text() -> String:
	return "%02d:%04.1f" % [int(time) / 60, fmod(time, 60.0)]


func _fall(body: Node2D) -> void:
	if body == player:
		player.position = player.spawn_point
		player.velocity = Vector2.ZERO


func _bounce(body: Node2D) -> void:
	if body == player:
		player.velocity.y = -1000.0


func _add_flag(at: Vector2, is_finish: bool) -> void:
	var height := 130.0 if is_finish else 80.0
	var pole := Line2D.new()
	pole.points = [at, at - Vector2(0, height)]
	pole.width = 6
	pole.default_color = Color(0.95, 0.95, 1.0)
	add_child(pole)
	var cloth := _polygon([Vector2(0, 0), Vector2(60, 20), Vector2(0, 40)], at - Vector2(0, height), Color(0.9, 0.3, 0.3))
	var area := _add_area(Rect2(at.x - 25, at.y - height, 50, height), Color.TRANSPARENT)
	area.body_entered.connect(func(body: Node2D) -> void:
		if body != player:
			return
		cloth.color = Color(0.3, 0.85, 0.4)
		player.spawn_point = at - Vector2(0, 40)
		if is_finish and running:
			_finish.call_deferred())


func _add_moving(at: Vector2) -> void:
	var platform := AnimatableBody2D.new()
	platform.position = at
	platform.add_child(_shape(Vector2(150, 20)))
	add_child(platform)
	_polygon([Vector2(-75, -10), Vector2(75, -10), Vector2(75, 10), Vector2(-75, 10)], Vector2.ZERO, Color.WHITE).reparent(platform, false)
	var ride := platform.create_tween().set_loops().set_process_mode(Tween.TWEEN_PROCESS_PHYSICS).set_trans(Tween.TRANS_SINE)
	ride.tween_property(platform, "position:x", at.x + 150, 2.5)
	ride.tween_property(platform, "position:x", at.x, 2.5)


func _add_coin(at: Vector2) -> void:
	var area := _add_area(Rect2(at - Vector2(18, 18), Vector2(36, 36)), Color.TRANSPARENT)
	var points: PackedVector2Array = []
	for i in 20:
		points.append(Vector2(15, 0).rotated(i * TAU / 20))
	var coin := _polygon(points, at, Color(1.0, 0.8, 0.2))
	var spin := coin.create_tween().set_loops()
	spin.tween_property(coin, "scale:x", 0.15, 0.4)
	spin.tween_property(coin, "scale:x", 1.0, 0.4)
	area.body_entered.connect(func(body: Node2D) -> void:
		if body != player:
			return
		coins += 1
		area.queue_free()
		spin.kill()
		var pop := coin.create_tween()
		pop.tween_property(coin, "scale", Vector2.ONE * 1.7, 0.1)
		pop.tween_property(coin, "scale", Vector2.ZERO, 0.12)
		pop.tween_callback(coin.queue_free))


func _add_cloud(at: Vector2) -> void:
	for puff: Vector3 in [Vector3(-42, 8, 26), Vector3(0, -6, 38), Vector3(44, 6, 28)]:
		var points: PackedVector2Array = []
		for i in 20:
			points.append(Vector2(puff.z, 0).rotated(i * TAU / 20))
		_polygon(points, at + Vector2(puff.x, puff.y), Color(1, 1, 1, 0.8)).z_index = -1


func _finish() -> void:
	running = false
	var layer := CanvasLayer.new()
	add_child(layer)
	var panel := PanelContainer.new()
	panel.set_anchors_and_offsets_preset(Control.PRESET_CENTER)
	panel.grow_horizontal = Control.GROW_DIRECTION_BOTH
	panel.grow_vertical = Control.GROW_DIRECTION_BOTH
	layer.add_child(panel)
	var column := VBoxContainer.new()
	column.add_theme_constant_override("separation", 20)
	panel.add_child(column)
	var label := Label.new()
	label.text = "  You did it!  \n%s\n%d of %d coins" % [_time_text(), coins, COINS]
	label.horizontal_alignment = HORIZONTAL_ALIGNMENT_CENTER
	label.add_theme_font_size_override("font_size", 48)
	column.add_child(label)
	var again := _button("Play again", 32)
	again.pressed.connect(func() -> void: get_tree().reload_current_scene())
	column.add_child(again)


func _add_screen() -> void:
	var layer := CanvasLayer.new()
	add_child(layer)
	clock = Label.new()
	clock.position = Vector2(24, 16)
	clock.add_theme_font_size_override("font_size", 32)
	clock.add_theme_constant_override("outline_size", 8)
	clock.add_theme_color_override("font_outline_color", Color(0.1, 0.2, 0.4))
	layer.add_child(clock)
	if not DisplayServer.is_touchscreen_available():
		return
	for key: Array in [["<", "move_left", 30.0], [">", "move_right", 170.0], ["JUMP", "jump", 1100.0]]:
		var button := _button(key[0], 36)
		button.position = Vector2(key[2], 580)
		button.custom_minimum_size = Vector2(120, 110)
		button.button_down.connect(func() -> void: Input.action_press(key[1]))
		button.button_up.connect(func() -> void: Input.action_release(key[1]))
		layer.add_child(button)


func _button(text: String, font_size: int) -> Button:
	var button := Button.new()
	button.text = text
	button.focus_mode = Control.FOCUS_NONE
	button.add_theme_font_size_override("font_size", font_size)
	return button


func _add_area(rect: Rect2, color: Color) -> Area2D:
	var area := Area2D.new()
	area.position = rect.get_center()
	area.add_child(_shape(rect.size))
	add_child(area)
	var look := ColorRect.new()
	look.color = color
	look.size = rect.size
	look.position = -rect.size / 2
	area.add_child(look)
	return area


func _shape(size: Vector2) -> CollisionShape2D:
	var box := RectangleShape2D.new()
	box.size = size
	var shape := CollisionShape2D.new()
	shape.shape = box
	return shape


func _polygon(points: PackedVector2Array, at: Vector2, color: Color) -> Polygon2D:
	var shape := Polygon2D.new()
	shape.polygon = points
	shape.position = at
	shape.color = color
	add_child(shape)
	return shape
