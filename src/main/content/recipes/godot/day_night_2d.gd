# @id day_night_2d
# @title 2D day and night cycle: the whole screen tints to sunset and night
# @tags day night 2d, day, night, cycle, time, sky, 2d, platformer
# @use For 2D games. In main.gd: var day_night_2d := preload("res://day_night_2d.gd").new(); add_child(day_night_2d). Options: day_length 90 (seconds of a whole day), start_hour 8, show_clock true (top right). Lamps that you add to the group "night_light" show only at night. From code: hour (0 to 24), is_night(). Signals: night_started, day_started.
# @file day_night_2d.gd

extends Node
# Tints a flat game through the day. The screen's boxes and buttons keep their colours.

signal night_started
signal day_started

const SUNRISE := 6.0
const SUNSET := 18.0

@export var day_length := 90.0
@export_range(0, 24) var start_hour := 8.0
@export var show_clock := true

var hour := 8.0
var was_night := false
var tints: Array[CanvasModulate] = []
var colors := Gradient.new()
var clock: PanelContainer
var clock_text := Label.new()


func _ready() -> void:
	add_to_group("day_night")
	hour = fposmod(start_hour, 24.0)
	was_night = is_night()
	# From midnight to midnight.
	colors.offsets = [0.0, 0.2, 0.26, 0.34, 0.66, 0.74, 0.82, 1.0]
	colors.colors = [
		Color(0.28, 0.34, 0.62), Color(0.3, 0.36, 0.65), Color(1.0, 0.75, 0.6), Color.WHITE,
		Color.WHITE, Color(1.0, 0.68, 0.45), Color(0.42, 0.38, 0.68), Color(0.28, 0.34, 0.62),
	]
	_add_tint(self)
	if show_clock:
		_add_clock()
	# The game's main scene may be under way still.
	_tint_backgrounds.call_deferred()


func _process(delta: float) -> void:
	hour = fposmod(hour + delta * 24.0 / maxf(day_length, 1.0), 24.0)
	for tint in tints:
		tint.color = colors.sample(hour / 24.0)
	if is_night() != was_night:
		was_night = is_night()
		(night_started if was_night else day_started).emit()
	for light in get_tree().get_nodes_in_group("night_light"):
		light.visible = was_night
	if clock:
		clock_text.text = "%d:%02d" % [int(hour), int(fmod(hour, 1.0) * 6) * 10]
		var x := clock.get_viewport_rect().size.x - clock.size.x - 14
		clock.position = Vector2(x, _y_in_stack(clock, "hud_right"))


func is_night() -> bool:
	return hour < SUNRISE or hour >= SUNSET


func _add_tint(to: Node) -> void:
	var tint := CanvasModulate.new()
	to.add_child(tint)
	tints.append(tint)


# A sky behind the game has a layer of its own, which takes a tint of its own.
func _tint_backgrounds() -> void:
	var main := get_tree().current_scene
	if not main:
		return
	for found: CanvasLayer in main.find_children("*", "CanvasLayer", true, false):
		if found.layer < 0:
			_add_tint(found)


# Those in other layers stay behind when it leaves.
func _exit_tree() -> void:
	for tint in tints:
		if is_instance_valid(tint):
			tint.queue_free()


func _add_clock() -> void:
	clock = _hud_box()
	clock.add_to_group("hud_right")
	clock_text.add_theme_font_size_override("font_size", 20)
	clock_text.custom_minimum_size.x = 58
	clock_text.horizontal_alignment = HORIZONTAL_ALIGNMENT_CENTER
	clock.add_child(clock_text)


#+ hud_box


#+ y_in_stack
