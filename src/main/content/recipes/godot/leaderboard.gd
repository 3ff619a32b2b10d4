# @id leaderboard
# @title Leaderboard: top 5 best scores or fastest times, saved on this computer
# @tags leaderboard, leaderstats, high score, highscore, best, top, ranking, scores, times
# @use In main.gd: var leaderboard := preload("res://leaderboard.gd").new(); add_child(leaderboard). A TOP 5 button at the top left opens the list. Options: title "Top Scores", max_entries 5, lower_is_better false (true for times, shown as 0:12.3), save_name "leaderboard" (one for each list of the game). From code: submit(value, who = "You") gives the rank, 1 for the best, 0 when it is not in the list. race, race_laps and obby courses submit their times by themselves when lower_is_better is true. Signal: new_record(rank, value).
# @file leaderboard.gd

extends CanvasLayer
# The best results so far, and a button that shows them.

signal new_record(rank: int, value: float)

const MEDALS: Array[Color] = [Color(1.0, 0.8, 0.25), Color(0.8, 0.84, 0.9), Color(0.85, 0.55, 0.3)]

@export var title := "Top Scores"
@export var max_entries := 5
@export var lower_is_better := false
@export var save_name := "leaderboard"

## Each has a value and who.
var entries: Array[Dictionary] = []
var button: Button
var panel: PanelContainer
var rows := VBoxContainer.new()


func _ready() -> void:
	add_to_group("leaderboard")
	_load()
	button = _hud_button("TOP %d" % max_entries)
	button.add_to_group("hud_left")
	button.pressed.connect(_toggle)
	_build_panel()


func _process(_delta: float) -> void:
	button.position = Vector2(14, _y_in_stack(button, "hud_left"))
	if panel.visible:
		panel.reset_size()
		panel.position = (panel.get_viewport_rect().size - panel.size) * Vector2(0.5, 0.4)


## Answers the rank of this result; 0 when it is not among the best.
func submit(value: float, who := "You") -> int:
	var rank := 1
	for entry in entries:
		var is_better: bool = value < entry.value if lower_is_better else value > entry.value
		if is_better:
			break
		rank += 1
	if rank > max_entries:
		return 0
	entries.insert(rank - 1, {"value": value, "who": who})
	entries = entries.slice(0, max_entries)
	_save()
	_show_entries()
	new_record.emit(rank, value)
	return rank


func _toggle() -> void:
	panel.visible = not panel.visible
	_show_entries()
	get_tree().call_group("sound_kit", "play", "click")


func _load() -> void:
	var file := FileAccess.open(_path(), FileAccess.READ)
	var saved: Variant = JSON.parse_string(file.get_as_text()) if file else null
	if saved is not Array:
		return
	for entry: Variant in saved.slice(0, max_entries):
		if entry is Dictionary and entry.get("value") is float:
			entries.append({"value": entry.value, "who": str(entry.get("who", "You"))})


func _save() -> void:
	var file := FileAccess.open(_path(), FileAccess.WRITE)
	if file:
		file.store_string(JSON.stringify(entries))


func _path() -> String:
	return "user://%s.json" % save_name.validate_filename()


func _text(value: float) -> String:
	if not lower_is_better:
		return str(roundi(value))
	return "%d:%04.1f" % [int(value) / 60, fmod(value, 60.0)]


func _build_panel() -> void:
	panel = _hud_box()
	panel.hide()
	rows.custom_minimum_size.x = 320
	rows.add_theme_constant_override("separation", 10)
	panel.add_child(rows)


func _show_entries() -> void:
	for row in rows.get_children():
		row.queue_free()
	_add_row(title, "", Color.WHITE, 30)
	for i in max_entries:
		var tint := MEDALS[i] if i < MEDALS.size() else Color(0.75, 0.78, 0.85)
		if i < entries.size():
			_add_row("%d.  %s" % [i + 1, entries[i].who], _text(entries[i].value), tint, 24)
		else:
			_add_row("%d." % (i + 1), "-", Color(1, 1, 1, 0.35), 24)


func _add_row(left: String, right: String, tint: Color, font_size: int) -> void:
	var row := HBoxContainer.new()
	for text: String in [left, right]:
		var label := Label.new()
		label.text = text
		label.add_theme_font_size_override("font_size", font_size)
		label.add_theme_color_override("font_color", tint)
		row.add_child(label)
	row.get_child(0).size_flags_horizontal = Control.SIZE_EXPAND_FILL
	rows.add_child(row)


#+ hud_button


#+ layer_box


#+ y_in_stack
