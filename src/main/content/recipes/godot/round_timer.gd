# @id round_timer
# @title Round timer: intermission, then a timed round, on repeat
# @tags round, timer, countdown, time, intermission, minigame, race, survival
# @use In main.gd: var round_timer := preload("res://round_timer.gd").new(); add_child(round_timer). Shows "Next round in 5", then "Round: 0:42" at the top left. Options: intermission_seconds 5, round_seconds 60, auto_repeat true. From code: end_round(), in_round, seconds_left. Signals: round_started, round_ended, tick(seconds_left), once a second. Start and stop your minigame with them; for a round with a winner take win_lose.
# @file round_timer.gd

extends CanvasLayer
# A break, a round, a break, a round.

signal round_started
signal round_ended
signal tick(seconds_left: int)

@export var intermission_seconds := 5.0
@export var round_seconds := 60.0
@export var auto_repeat := true

var in_round := false
var running := true
var time := 0.0
var seconds_left := 0
var box: PanelContainer
var label := Label.new()


func _ready() -> void:
	time = intermission_seconds
	box = _hud_box()
	box.add_to_group("hud_left")
	label.add_theme_font_size_override("font_size", 22)
	box.add_child(label)


func _process(delta: float) -> void:
	if running:
		time -= delta
		if time <= 0:
			_next_part()
	var left := ceili(maxf(time, 0))
	if left != seconds_left:
		seconds_left = left
		tick.emit(left)
	if in_round:
		label.text = "Round: %d:%02d" % [left / 60, left % 60]
	else:
		label.text = "Next round in %d" % left if running else "Round over"
	# The last seconds of a round are red.
	label.modulate = Color(1.0, 0.5, 0.4) if in_round and left <= 5 else Color.WHITE
	box.position = Vector2(14, _y_in_stack(box, "hud_left"))


func end_round() -> void:
	if in_round:
		_next_part()


func _next_part() -> void:
	in_round = not in_round
	time = round_seconds if in_round else intermission_seconds
	if in_round:
		round_started.emit()
		return
	running = auto_repeat
	round_ended.emit()


#+ layer_box


#+ y_in_stack
