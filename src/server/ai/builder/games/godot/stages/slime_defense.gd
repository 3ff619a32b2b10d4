extends Node2D
# Slimes walk along the path to your castle. Click the pads to build towers that stop them.

const PATH: PackedVector2Array = [
	Vector2(-40, 180), Vector2(330, 180), Vector2(330, 420), Vector2(140, 420), Vector2(140, 590),
	Vector2(620, 590), Vector2(620, 260), Vector2(900, 260), Vector2(900, 500), Vector2(1150, 500),
]
const PADS: PackedVector2Array = [
	Vector2(230, 300), Vector2(430, 300), Vector2(250, 505), Vector2(420, 505),
	Vector2(520, 400), Vector2(760, 370), Vector2(790, 170), Vector2(1010, 390),
]
const START_COINS := 150
const WAVE_COINS := 25
const TOWER_PRICE := 50
const UPGRADE_PRICE := 100
const SHOOT_EVERY := 0.8
const REACH := 180.0
const SLIME_SPEED := 50.0
const SEND_EVERY := 1.3
const LAST_WAVE := 10
const GREEN := Color(0.4, 0.85, 0.35)

var hearts := 20
var wave := 0
var to_send := 0
var saved := false
var send_wait := 0.0
var slimes: Array[PathFollow2D] = []
var towers: Dictionary = {}  # the tower on each pad, by the pad's number
var score: Node
var rounds: Node
var path := Path2D.new()
var status: Label


func _ready() -> void:
	_draw_world()
	score = preload("res://score_hud.gd").new()
	add_child(score)
	score.add_coins(START_COINS)
	rounds = preload("res://round_timer.gd").new()
	rounds.round_seconds = 30.0
	rounds.round_started.connect(_start_wave)
	add_child(rounds)
	status = _add_label(Vector2(0, 72), 24)
	_show_status()


func _process(delta: float) -> void:
	if to_send > 0:
		send_wait -= delta
		if send_wait <= 0:
			send_wait = SEND_EVERY
			to_send -= 1
			# Every fifth wave ends with a boss.
			_send_slime(wave % 5 == 0 and to_send == 0)
	for slime: PathFollow2D in slimes.duplicate():
		slime.progress += slime.get_meta("speed") * delta
		if slime.progress_ratio >= 1.0:
			_reach_castle(slime)
	for tower: Node2D in towers.values():
		_shoot(tower, delta)


func _unhandled_input(event: InputEvent) -> void:
	if not (event is InputEventMouseButton and event.pressed and event.button_index == MOUSE_BUTTON_LEFT):
		return
	var at: Vector2 = get_canvas_transform().affine_inverse() * event.position
	for i in PADS.size():
		if at.distance_to(PADS[i]) < 42.0:
			_press_pad(i)


func _press_pad(pad: int) -> void:
	if not towers.has(pad):
		if score.spend(TOWER_PRICE):
			towers[pad] = _add_tower(PADS[pad])
		return
	var tower: Node2D = towers[pad]
	if tower.get_meta("level") == 1 and score.spend(UPGRADE_PRICE):
		tower.set_meta("level", 2)
		tower.modulate = Color(1.3, 1.05, 0.4)


func _start_wave() -> void:
	wave += 1
	to_send += 5 + 2 * wave
	if wave > 1:
		score.add_coins(WAVE_COINS)
	send_wait = 0.0
	_show_status()


func _send_slime(boss: bool) -> void:
	var slime := PathFollow2D.new()
	slime.rotates = false
	slime.loop = false
	slime.set_meta("wave", wave)
	slime.set_meta("health", (3 + wave) * (10 if boss else 1))
	slime.set_meta("speed", SLIME_SPEED * (0.6 if boss else 1.0))
	path.add_child(slime)
	var body := _circle(slime, Vector2.ZERO, 18, GREEN)
	for side: float in [-6.0, 6.0]:
		_circle(body, Vector2(side, -4), 5, Color.WHITE)
		_circle(body, Vector2(side + 1, -3), 2.4, Color(0.1, 0.15, 0.1))
	body.scale = Vector2.ONE * (3.0 if boss else 1.0)
	# It wobbles while it slides.
	var wobble := body.create_tween().set_loops()
	wobble.tween_property(body, "scale:y", body.scale.y * 0.85, 0.25)
	wobble.tween_property(body, "scale:y", body.scale.y, 0.25)
	slimes.append(slime)


func _reach_castle(slime: PathFollow2D) -> void:
	_pop(slime)
	hearts -= 1
	_show_status()
	if hearts <= 0:
		_end("The slimes got in! Try again", "Restart")
	else:
		_look_for_win()


# The next wave may begin before the last slime of this one is gone.
func _look_for_win() -> void:
	var all_sent := wave > LAST_WAVE or (wave == LAST_WAVE and to_send == 0)
	if saved or not all_sent or slimes.any(func(slime: PathFollow2D) -> bool: return slime.get_meta("wave") <= LAST_WAVE):
		return
	saved = true
	_end("You saved the castle!", "Go on")


func _shoot(tower: Node2D, delta: float) -> void:
	var wait: float = tower.get_meta("wait") - delta
	if wait <= 0:
		var target := _nearest(tower.position)
		if target:
			wait = SHOOT_EVERY / tower.get_meta("level")
			_throw_ball(tower, target)
	tower.set_meta("wait", maxf(wait, 0.0))


func _nearest(from: Vector2) -> PathFollow2D:
	var found: PathFollow2D = null
	for slime in slimes:
		var far := from.distance_to(slime.position)
		if far < REACH and (found == null or far < from.distance_to(found.position)):
			found = slime
	return found


func _throw_ball(tower: Node2D, target: PathFollow2D) -> void:
	var ball := _circle(self, tower.position + Vector2(0, -22), 7, Color(1.0, 0.6, 0.2))
	var flight := ball.create_tween()
	flight.tween_property(ball, "position", target.position, 0.15)
	flight.tween_callback(_hit.bind(target))
	flight.tween_callback(ball.queue_free)


func _hit(slime: Variant) -> void:
	# Another ball may have been faster.
	if not is_instance_valid(slime) or slime not in slimes:
		return
	slime.set_meta("health", slime.get_meta("health") - 1)
	if slime.get_meta("health") > 0:
		return
	_pop(slime)
	score.add_coins(5)
	_look_for_win()


func _pop(slime: PathFollow2D) -> void:
	slimes.erase(slime)
	for i in 8:
		var spark := _circle(self, slime.position, 5, GREEN.lightened(0.4))
		var fly := spark.create_tween()
		fly.tween_property(spark, "position", slime.position + Vector2(40, 0).rotated(i * TAU / 8), 0.35)
		fly.parallel().tween_property(spark, "scale", Vector2.ZERO, 0.35)
		fly.tween_callback(spark.queue_free)
	slime.queue_free()


func _end(text: String, button_text: String) -> void:
	get_tree().paused = true
	var layer := CanvasLayer.new()
	layer.process_mode = Node.PROCESS_MODE_ALWAYS
	add_child(layer)
	var shade := ColorRect.new()
	shade.color = Color(0.05, 0.1, 0.2, 0.7)
	shade.set_anchors_preset(Control.PRESET_FULL_RECT)
	layer.add_child(shade)
	var column := VBoxContainer.new()
	column.set_anchors_preset(Control.PRESET_FULL_RECT)
	column.alignment = BoxContainer.ALIGNMENT_CENTER
	column.add_theme_constant_override("separation", 30)
	layer.add_child(column)
	var label := Label.new()
	label.text = "%s\nWave %d" % [text, wave]
	label.horizontal_alignment = HORIZONTAL_ALIGNMENT_CENTER
	label.add_theme_font_size_override("font_size", 54)
	column.add_child(label)
	var button := Button.new()
	button.text = button_text
	button.size_flags_horizontal = Control.SIZE_SHRINK_CENTER
	button.add_theme_font_size_override("font_size", 32)
	column.add_child(button)
	button.pressed.connect(func() -> void:
		get_tree().paused = false
		if hearts <= 0:
			get_tree().reload_current_scene()
		else:
			layer.queue_free())


func _show_status() -> void:
	status.text = "Wave %d     Hearts %d" % [wave, maxi(hearts, 0)]


# ---- How it looks ----

func _draw_world() -> void:
	var grass := ColorRect.new()
	grass.color = Color(0.45, 0.72, 0.36)
	grass.size = Vector2(1280, 720)
	grass.mouse_filter = Control.MOUSE_FILTER_IGNORE
	add_child(grass)
	for edge: Array in [[66.0, Color(0.78, 0.66, 0.42)], [54.0, Color(0.93, 0.83, 0.6)]]:
		var road := Line2D.new()
		road.points = PATH
		road.width = edge[0]
		road.default_color = edge[1]
		road.joint_mode = Line2D.LINE_JOINT_ROUND
		add_child(road)
	path.curve = Curve2D.new()
	for point in PATH:
		path.curve.add_point(point)
	add_child(path)
	for at in PADS:
		_circle(self, at, 36, Color(0.35, 0.55, 0.3))
		_circle(self, at, 30, Color(0.62, 0.66, 0.7))
	_add_castle(PATH[PATH.size() - 1])
	_add_label(Vector2(0, 676), 22).text = "Click a pad to build a tower (%d coins). Click the tower again to make it golden (%d)." % [TOWER_PRICE, UPGRADE_PRICE]


func _add_castle(at: Vector2) -> void:
	for block: Array in [
		[Rect2(-10, -70, 110, 110), Color(0.7, 0.72, 0.8)],
		[Rect2(-26, -110, 40, 150), Color(0.6, 0.62, 0.72)],
		[Rect2(76, -110, 40, 150), Color(0.6, 0.62, 0.72)],
		[Rect2(28, -20, 34, 60), Color(0.45, 0.28, 0.16)],
	]:
		_polygon(self, _corners(block[0]), at, block[1])
	for x: float in [-6.0, 96.0]:
		_polygon(self, [Vector2(x - 28, -110), Vector2(x, -155), Vector2(x + 28, -110)], at, Color(0.85, 0.3, 0.35))


func _add_tower(at: Vector2) -> Node2D:
	var tower := Node2D.new()
	tower.position = at
	tower.set_meta("level", 1)
	tower.set_meta("wait", 0.0)
	add_child(tower)
	_polygon(tower, _corners(Rect2(-17, -26, 34, 42)), Vector2.ZERO, Color(0.3, 0.5, 0.9))
	_polygon(tower, _corners(Rect2(-22, -38, 44, 14)), Vector2.ZERO, Color(0.45, 0.65, 1.0))
	_circle(tower, Vector2(0, -24), 8, Color(1.0, 0.6, 0.2))
	tower.scale = Vector2.ONE * 0.2
	tower.create_tween().tween_property(tower, "scale", Vector2.ONE, 0.3).set_trans(Tween.TRANS_BACK).set_ease(Tween.EASE_OUT)
	return tower


func _corners(rect: Rect2) -> PackedVector2Array:
	return [rect.position, rect.position + Vector2(rect.size.x, 0), rect.end, rect.position + Vector2(0, rect.size.y)]


func _circle(parent: Node, at: Vector2, radius: float, color: Color) -> Polygon2D:
	var points: PackedVector2Array = []
	for i in 24:
		points.append(Vector2(radius, 0).rotated(i * TAU / 24))
	return _polygon(parent, points, at, color)


func _polygon(parent: Node, points: PackedVector2Array, at: Vector2, color: Color) -> Polygon2D:
	var shape := Polygon2D.new()
	shape.polygon = points
	shape.position = at
	shape.color = color
	parent.add_child(shape)
	return shape


func _add_label(at: Vector2, font_size: int) -> Label:
	var layer := CanvasLayer.new()
	add_child(layer)
	var label := Label.new()
	label.position = at
	label.size.x = 1280
	label.horizontal_alignment = HORIZONTAL_ALIGNMENT_CENTER
	label.mouse_filter = Control.MOUSE_FILTER_IGNORE
	label.add_theme_font_size_override("font_size", font_size)
	label.add_theme_constant_override("outline_size", 8)
	label.add_theme_color_override("font_outline_color", Color(0.1, 0.25, 0.15))
	layer.add_child(label)
	return label
