# @id win_lose
# @title Timed round with a WIN / LOSE screen (survive, collect coins or beat the boss before time runs out)
# @tags win, lose, game over, you win, you lose, victory, defeat, countdown, round, time limit, survive, goal, end screen, restart
# @use In main.gd: var win_lose := preload("res://win_lose.gd").new(); win_lose.goal = "coins"; win_lose.goal_coins = 20; add_child(win_lose). goal is "survive" (until the time is up), "coins" (earn goal_coins in this round), "enemies" (defeat them all) or "manual" (only your code decides). Options: seconds 60 (0 = no limit), lose_on_death true (with health), win_coins 10 (go to the coin counter: 0 when that counts something else), win_text "YOU WIN!", lose_text "GAME OVER". Whole games report to it by themselves. From code: win(reason), lose(reason), time_left, finished. Signals: won, lost, time_up. The end screen stops the game and has a Play again button.
# @file win_lose.gd

extends CanvasLayer
# One round that can be won or lost.

signal won
signal lost
signal time_up

const CONFETTI: Array[Color] = [Color(1, 0.8, 0.2), Color(0.3, 0.8, 1), Color(1, 0.4, 0.5), Color(0.4, 0.9, 0.5)]

@export_enum("survive", "coins", "enemies", "manual") var goal := "survive"
## 0 for as long as one likes.
@export var seconds := 60.0
@export var goal_coins := 20
@export var lose_on_death := true
@export var win_coins := 10
@export var win_text := "YOU WIN!"
@export var lose_text := "GAME OVER"

var time_left := 60.0
var finished := false
## Coins that came in during this round, whatever was there before or was spent.
var earned := 0
var counter: Node
var last_coins := 0
var health: Node
var saw_enemies := false
var box: PanelContainer
var label := Label.new()


func _ready() -> void:
	add_to_group("win_lose")
	process_mode = PROCESS_MODE_ALWAYS
	time_left = seconds
	box = _hud_box()
	box.add_to_group("hud_left")
	label.add_theme_font_size_override("font_size", 22)
	box.add_child(label)
	_watch_coins()
	_watch_health()


func _process(delta: float) -> void:
	box.position = Vector2(14, _y_in_stack(box, "hud_left"))
	if finished or get_tree().paused:
		return
	_watch_coins()
	_watch_health()
	_watch_enemies()
	if seconds > 0 and not finished:
		time_left = maxf(time_left - delta, 0.0)
		if time_left == 0:
			_end_time()
	_show_goal()


func win(reason := "") -> void:
	if finished:
		return
	get_tree().call_group("score_hud", "add_coins", win_coins)
	_finish(win_text, reason, Color(1.0, 0.82, 0.25))
	_throw_confetti()
	won.emit()


func lose(reason := "") -> void:
	if finished:
		return
	_finish(lose_text, reason, Color(1.0, 0.45, 0.4))
	lost.emit()


func _end_time() -> void:
	seconds = 0
	time_up.emit()
	if goal == "survive":
		win("You made it!")
	elif goal != "manual":
		lose("Time is up!")


func _watch_coins() -> void:
	var now := get_tree().get_first_node_in_group("score_hud")
	if now and now != counter:
		last_coins = now.coins
		now.coins_changed.connect(_on_coins_changed)
	counter = now
	if goal == "coins" and earned >= goal_coins:
		win()


func _on_coins_changed(coins: int) -> void:
	earned += maxi(coins - last_coins, 0)
	last_coins = coins


func _watch_health() -> void:
	var now := get_tree().get_first_node_in_group("health")
	if now and now != health:
		now.died.connect(func() -> void: if lose_on_death: lose())
	health = now


func _watch_enemies() -> void:
	var tree := get_tree()
	# A spawner is in the group "more_enemies" for as long as it will send some.
	var some := tree.get_first_node_in_group("enemy") or tree.get_first_node_in_group("more_enemies")
	if goal == "enemies" and saw_enemies and not some:
		win()
	saw_enemies = saw_enemies or some


func _show_goal() -> void:
	var parts: PackedStringArray = []
	if time_left > 0:
		var left := ceili(time_left)
		parts.append("%d:%02d" % [left / 60, left % 60])
	if goal == "coins":
		parts.append("%d/%d %s" % [mini(earned, goal_coins), goal_coins, _coin_word()])
	label.text = "   ".join(parts)
	label.modulate = Color(1.0, 0.5, 0.4) if time_left > 0 and time_left <= 10 else Color.WHITE
	box.visible = not parts.is_empty()


func _finish(headline: String, reason: String, tint: Color) -> void:
	finished = true
	_show_goal()
	get_tree().paused = true
	var shade := ColorRect.new()
	shade.color = Color(0.04, 0.05, 0.1, 0.6)
	shade.set_anchors_preset(Control.PRESET_FULL_RECT)
	add_child(shade)
	var column := VBoxContainer.new()
	column.alignment = BoxContainer.ALIGNMENT_CENTER
	column.add_theme_constant_override("separation", 18)
	column.set_anchors_preset(Control.PRESET_FULL_RECT)
	shade.add_child(column)
	_add_line(column, headline, 92, tint)
	if reason != "":
		_add_line(column, reason, 32, Color.WHITE)
	var again := _big_button("Play again")
	again.pressed.connect(_play_again)
	column.add_child(again)
	shade.modulate.a = 0.0
	create_tween().tween_property(shade, "modulate:a", 1.0, 0.35)


func _play_again() -> void:
	get_tree().paused = false
	get_tree().reload_current_scene()


# Whoever takes the game away, or the screen, must not leave it stopped.
func _exit_tree() -> void:
	if finished:
		get_tree().paused = false


func _add_line(column: VBoxContainer, text: String, font_size: int, tint: Color) -> void:
	var line := Label.new()
	line.text = text
	line.horizontal_alignment = HORIZONTAL_ALIGNMENT_CENTER
	line.add_theme_font_size_override("font_size", font_size)
	line.add_theme_color_override("font_color", tint)
	line.add_theme_color_override("font_outline_color", Color(0.05, 0.06, 0.12))
	line.add_theme_constant_override("outline_size", 20)
	column.add_child(line)


func _throw_confetti() -> void:
	var colors := Gradient.new()
	colors.interpolation_mode = Gradient.GRADIENT_INTERPOLATE_CONSTANT
	colors.offsets = [0.0, 0.25, 0.5, 0.75]
	colors.colors = CONFETTI
	var width := box.get_viewport_rect().size.x
	var rain := CPUParticles2D.new()
	rain.position = Vector2(width / 2, -20)
	rain.amount = 120
	rain.lifetime = 4.0
	rain.emission_shape = CPUParticles2D.EMISSION_SHAPE_RECTANGLE
	rain.emission_rect_extents = Vector2(width / 2, 10)
	rain.direction = Vector2.DOWN
	rain.spread = 25
	rain.gravity = Vector2(0, 120)
	rain.initial_velocity_min = 80
	rain.initial_velocity_max = 200
	rain.angle_max = 360
	rain.scale_amount_min = 7
	rain.scale_amount_max = 13
	rain.color_initial_ramp = colors
	add_child(rain)


#+ coin_word


#+ big_button


#+ layer_box


#+ y_in_stack
