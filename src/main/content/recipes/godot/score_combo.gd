# @id score_combo
# @title Score and combo meter: points with a x2 x3 x5 combo multiplier, popping +points and a saved best score
# @tags combo, combos, combo meter, multiplier, score multiplier, points, score ui, score counter, best score, streak, chain, arcade score, style points
# @use In main.gd: var score_combo := preload("res://score_combo.gd").new(); add_child(score_combo). Shows SCORE and BEST at the top right. Call add(points) for whatever the player does well: several in a row, each within combo_window 2.5 seconds, count two to five times. Options: auto true (also scores coins, defeated enemies, collectibles, checkpoints and laps by itself). From code: score, best, submit() (puts the score into the leaderboard). Signals: score_changed(score), combo_changed(combo, multiplier), combo_lost(combo).
# @file score_combo.gd

extends CanvasLayer
# Points, and more points for doing things quickly one after the other.

signal score_changed(score: int)
signal combo_changed(combo: int, multiplier: int)
signal combo_lost(combo: int)

const SAVE := "user://bvl_score_combo.save"
## So many in a row are worth two, three, four and five times.
const STEPS: Array[int] = [3, 6, 10, 15]
## What other recipes tell, by group and signal, and the points for it.
const EVENTS := [
	["enemy", "defeated", 50],
	["collectibles", "collected", 25],
	["checkpoint", "reached", 50],
	["race", "lap_done", 100],
]
const COIN_POINTS := 10

@export var combo_window := 2.5
@export var auto := true

var score := 0
var best := 0
var combo := 0
var time_left := 0.0
var heard := {}
var coins := 0
var look_wait := 0.0
var box: PanelContainer
var score_text := Label.new()
var best_text := Label.new()
var combo_text := Label.new()
var bar := ProgressBar.new()


func _ready() -> void:
	add_to_group("score_combo")
	var file := FileAccess.open(SAVE, FileAccess.READ)
	best = maxi(file.get_line().to_int(), 0) if file else 0
	_build_hud()
	_show_score()


func _process(delta: float) -> void:
	if combo > 0:
		time_left -= delta
		if time_left <= 0:
			var lost := combo
			combo = 0
			combo_lost.emit(lost)
			combo_changed.emit(0, 1)
	look_wait -= delta
	if auto and look_wait <= 0:
		look_wait = 0.5
		_listen()
	combo_text.text = "COMBO x%d" % multiplier()
	combo_text.visible = multiplier() > 1
	bar.value = time_left / combo_window
	bar.visible = combo > 0
	box.position = Vector2(box.get_viewport_rect().size.x - box.size.x - 14, _y_in_stack(box, "hud_right"))


func add(points: int) -> void:
	var gained := points * multiplier()
	score += gained
	combo += 1
	time_left = combo_window
	if score > best:
		best = score
		var file := FileAccess.open(SAVE, FileAccess.WRITE)
		if file:
			file.store_line(str(best))
	_show_score()
	_pop("+%d" % gained)
	score_changed.emit(score)
	combo_changed.emit(combo, multiplier())


func multiplier() -> int:
	return 1 + STEPS.filter(func(step: int) -> bool: return combo >= step).size()


## Answers the rank in the leaderboard; 0 when there is none, or the score is not in it.
func submit() -> int:
	var board := get_tree().get_first_node_in_group("leaderboard")
	return board.submit(score) if board else 0


# Other recipes may come and go at any time.
func _listen() -> void:
	for event: Array in EVENTS:
		for node in get_tree().get_nodes_in_group(event[0]):
			if node.get_instance_id() not in heard and node.has_signal(event[1]):
				heard[node.get_instance_id()] = true
				var score_it := add.bind(event[2])
				var extra := _arguments(node, event[1])
				node.connect(event[1], score_it.unbind(extra) if extra > 0 else score_it)
	var counter := get_tree().get_first_node_in_group("score_hud")
	if counter and counter.get_instance_id() not in heard:
		heard[counter.get_instance_id()] = true
		coins = counter.coins
		counter.coins_changed.connect(_on_coins_changed)


func _arguments(node: Node, signal_name: String) -> int:
	for found in node.get_signal_list():
		if found.name == signal_name:
			return found.args.size()
	return 0


func _on_coins_changed(now: int) -> void:
	if now > coins and not get_tree().has_meta("idle_income"):
		add((now - coins) * COIN_POINTS)
	coins = now


func _show_score() -> void:
	score_text.text = "SCORE %d" % score
	best_text.text = "BEST %d" % best


# The points fly up from the score.
func _pop(text: String) -> void:
	var label := Label.new()
	label.text = text
	label.add_theme_font_size_override("font_size", 30)
	label.add_theme_color_override("font_color", Color(1.0, 0.85, 0.3))
	label.add_theme_color_override("font_outline_color", Color(0.07, 0.09, 0.16))
	label.add_theme_constant_override("outline_size", 10)
	label.position = box.position + Vector2(-90, 20)
	add_child(label)
	var fly := label.create_tween()
	fly.tween_property(label, "position:y", label.position.y + 46, 0.7).set_ease(Tween.EASE_OUT)
	fly.parallel().tween_property(label, "modulate:a", 0.0, 0.7).set_ease(Tween.EASE_IN)
	fly.tween_callback(label.queue_free)


func _build_hud() -> void:
	box = _hud_box()
	box.add_to_group("hud_right")
	var column := VBoxContainer.new()
	column.add_theme_constant_override("separation", 0)
	box.add_child(column)
	for line: Array in [[score_text, 26, Color.WHITE], [best_text, 17, Color(0.75, 0.8, 0.9)], [combo_text, 22, Color(1.0, 0.85, 0.3)]]:
		line[0].add_theme_font_size_override("font_size", line[1])
		line[0].add_theme_color_override("font_color", line[2])
		line[0].horizontal_alignment = HORIZONTAL_ALIGNMENT_RIGHT
		column.add_child(line[0])
	for state: String in ["background", "fill"]:
		var style := StyleBoxFlat.new()
		style.bg_color = Color(1.0, 0.7, 0.2) if state == "fill" else Color(1, 1, 1, 0.15)
		style.set_corner_radius_all(4)
		bar.add_theme_stylebox_override(state, style)
	bar.max_value = 1.0
	bar.step = 0.01
	bar.show_percentage = false
	bar.custom_minimum_size = Vector2(150, 8)
	bar.mouse_filter = Control.MOUSE_FILTER_IGNORE
	column.add_child(bar)


#+ layer_box


#+ y_in_stack
