# @id race
# @title Race: start line, numbered checkpoint gates in order, finish line, timer and best times
# @tags race, racing, checkpoints, gates, lap, lap timer, time trial, obby race, finish line
# @use In main.gd: var race := preload("res://race.gd").new(); race.position = Vector3(0, 0, -8); race.gates = [Vector3(0, 0, -20), Vector3(15, 0, -30), Vector3(30, 0, -10)]; level.add_child(race). Position = the start line on the ground; gates are seen from there, and the last one is the finish (for laps the start line itself, Vector3.ZERO). Works on foot and in a kart. Options: laps 1 (all gates so many times; the box at the top right shows "Lap 1/3", the time and the best one), gate_width 8, save_name "race_best" (the best time is saved). Add leaderboard with lower_is_better = true and every time goes there. Signals: started, gate_passed(number), finished(seconds, is_best).
# @file race.gd

extends Node3D
# A race against the clock through numbered gates.

signal started
signal gate_passed(number: int)
signal finished(seconds: float, is_best: bool)

const NEXT := Color(1.0, 0.8, 0.2)
const PASSED := Color(0.3, 0.85, 0.4)
const LATER := Color(0.45, 0.5, 0.62)
const AGAIN := "Go through START to race again"

@export var gates: Array = [Vector3(0, 0, -16), Vector3(12, 0, -26), Vector3(24, 0, -10)]
@export var laps := 1
@export var gate_width := 8.0
@export var save_name := "race_best"

var running := false
var time := 0.0
var best := 0.0
## The next gate's place in gates.
var next := 0
var lap := 1
var paints: Array[StandardMaterial3D] = []
var box: PanelContainer
var clock := Label.new()
var news := Label.new()
var news_fade: Tween


func _ready() -> void:
	add_to_group("race")
	best = _load_best()
	var start := _add_gate(Vector3.ZERO, _toward(0), "START", PASSED)
	start.body_entered.connect(_on_start_touched)
	for i in gates.size():
		var is_last := i == gates.size() - 1
		if is_last and i > 0 and gates[i].length() < 1.0:
			# One arch is both.
			start.body_entered.connect(_on_gate_touched.bind(i))
			paints.append(paints[0])
			break
		var sign := "FINISH" if is_last else str(i + 1)
		_add_gate(gates[i], _toward(i), sign, LATER).body_entered.connect(_on_gate_touched.bind(i))
	_build_hud()


func _process(delta: float) -> void:
	if running:
		time += delta
	clock.text = "%s   Best: %s" % [_clock(time), _clock(best) if best > 0 else "-"]
	if laps > 1:
		clock.text = "Lap %d/%d   %s" % [lap, laps, clock.text]
	if not running and time > 0:
		clock.text = "%s   Best: %s" % [AGAIN, _clock(best)]
	var screen := box.get_viewport_rect().size
	box.position = Vector2(screen.x - box.size.x - 14, _y_in_stack(box, "hud_right"))
	news.position = Vector2((screen.x - news.size.x) / 2, screen.y * 0.3)


func _on_start_touched(body: Node3D) -> void:
	# A course may end where it begins, and nobody loses a lap there.
	var goes_on: bool = running and (lap > 1 or gates[next].length() < gate_width)
	if not body.is_in_group("player") or gates.is_empty() or goes_on:
		return
	running = true
	time = 0.0
	next = 0
	lap = 1
	_show_next()
	_tell("GO!")
	started.emit()


func _on_gate_touched(body: Node3D, index: int) -> void:
	if not running or index != next or not body.is_in_group("player"):
		return
	next += 1
	gate_passed.emit(next)
	if next < gates.size():
		_show_next()
		get_tree().call_group("sound_kit", "play", "coin")
	elif lap < laps:
		lap += 1
		next = 0
		_show_next()
		_tell("LAP %d" % lap)
		get_tree().call_group("sound_kit", "play", "buy")
	else:
		_finish()


func _finish() -> void:
	running = false
	_show_next()
	time = snappedf(time, 0.1)
	var is_best := best == 0 or time < best
	if is_best:
		best = time
		_save_best()
	_tell("%s  %s\n%s" % ["NEW BEST" if is_best else "FINISH", _clock(time), AGAIN], 5.0)
	get_tree().call_group("sound_kit", "play", "win")
	for board in get_tree().get_nodes_in_group("leaderboard"):
		if board.lower_is_better:
			board.submit(time)
	print("Race finished in ", time, " seconds")
	finished.emit(time, is_best)


func _show_next() -> void:
	for i in gates.size():
		var tint := PASSED if i < next else NEXT if i == next and running else LATER
		# The start's own paint comes first.
		paints[i + 1].albedo_color = tint
		paints[i + 1].emission = tint
		paints[i + 1].emission_energy_multiplier = 1.2 if tint == NEXT else 0.25


func _load_best() -> float:
	var file := FileAccess.open("user://%s.txt" % save_name.validate_filename(), FileAccess.READ)
	return maxf(file.get_line().to_float(), 0.0) if file else 0.0


func _save_best() -> void:
	var file := FileAccess.open("user://%s.txt" % save_name.validate_filename(), FileAccess.WRITE)
	if file:
		file.store_line(str(best))


func _clock(seconds: float) -> String:
	return "%d:%04.1f" % [int(seconds) / 60, fmod(seconds, 60.0)]


# The way on which the player comes through a gate.
func _toward(index: int) -> Vector3:
	if gates.is_empty():
		return Vector3.FORWARD
	var from: Vector3 = gates[index - 1] if index > 0 else Vector3.ZERO
	var way: Vector3 = gates[index] - from
	way.y = 0
	return way.normalized() if way.length() > 0.1 else Vector3.FORWARD


func _add_gate(at: Vector3, way: Vector3, sign: String, tint: Color) -> Area3D:
	var gate := Area3D.new()
	gate.position = at
	gate.rotation.y = atan2(-way.x, -way.z)
	add_child(gate)
	var shape := BoxShape3D.new()
	shape.size = Vector3(gate_width, 5, 1.6)
	var collision := CollisionShape3D.new()
	collision.shape = shape
	collision.position.y = 2.5
	gate.add_child(collision)

	var paint := _gate_paint()
	paint.albedo_color = tint
	paint.emission = tint
	paint.emission_energy_multiplier = 0.25
	paints.append(paint)
	for side: float in [-0.5, 0.5]:
		_add_box(gate, Vector3(0.4, 5, 0.4), paint, Vector3(side * gate_width, 2.5, 0))
	_add_box(gate, Vector3(gate_width + 0.4, 1.3, 0.3), paint, Vector3(0, 5, 0))
	_add_box(gate, Vector3(gate_width, 0.02, 0.7), paint, Vector3(0, 0.02, 0))
	for turn: float in [0.0, PI]:
		var label := _add_sign(sign, Vector3(0, 5, 0.2 if turn == 0 else -0.2), gate, 130)
		label.billboard = BaseMaterial3D.BILLBOARD_DISABLED
		label.rotation.y = turn
	return gate


#+ gate_box


#+ sign


func _build_hud() -> void:
	box = _hud_box()
	box.add_to_group("hud_right")
	clock.add_theme_font_size_override("font_size", 22)
	box.add_child(clock)
	news.add_theme_font_size_override("font_size", 56)
	news.add_theme_constant_override("outline_size", 16)
	news.add_theme_color_override("font_outline_color", Color(0.07, 0.09, 0.16))
	news.horizontal_alignment = HORIZONTAL_ALIGNMENT_CENTER
	news.mouse_filter = Control.MOUSE_FILTER_IGNORE
	news.hide()
	box.get_parent().add_child(news)


#+ news


#+ hud_box


#+ y_in_stack
