extends CanvasLayer
# What the player reads: points, hearts, the clock, short messages and the card at the end.
# The bottom corners stay free for the touch controls.

const Shapes := preload("res://parts/shapes.gd")
const Pictures := preload("res://parts/pictures.gd")
const INK := Color(0.12, 0.13, 0.24)

signal again

var points: Label
var clock: Label
var news: Label
var hearts: Control
var help: Control
var task: Control
var hearts_left := 0
var news_time := 0.0


func _ready() -> void:
	points = _label(34, Vector2(28, 18), Control.PRESET_TOP_LEFT)
	points.horizontal_alignment = HORIZONTAL_ALIGNMENT_LEFT
	clock = _label(38, Vector2(0, 16), Control.PRESET_CENTER_TOP)
	news = _label(46, Vector2(0, 150), Control.PRESET_CENTER_TOP)
	hearts = Control.new()
	hearts.set_anchors_preset(Control.PRESET_TOP_RIGHT)
	hearts.draw.connect(_draw_hearts)
	add_child(hearts)


func _process(delta: float) -> void:
	if task:
		_place_task()
	news_time -= delta
	news.modulate.a = clampf(news_time * 2.0, 0.0, 1.0)


func say(text: String, seconds := 2.0) -> void:
	news.text = text
	news_time = seconds


# The goal and the keys, until `drop_help`. Of two players each has a line in the colour of the own hero.
func show_help(goal: String, keys: String, colors: Array = []) -> void:
	var card := _card(Control.PRESET_CENTER_BOTTOM)
	help = card.get_parent()
	# It is no part of a picture of the game.
	help.add_to_group("start_card")
	var lines := [_text(goal, 25, INK)]
	if colors.is_empty():
		lines.append(_text(_whole(keys), 18, Color(0.3, 0.33, 0.5)))
	for i in colors.size():
		# Of a white hero only a shade is left, or nobody could read it.
		var color := Color(str(colors[i]))
		lines.append(_text(_whole(keys.get_slice("\n", i)), 21, color.lerp(INK, clampf(color.get_luminance(), 0.3, 0.65))))
	for line in lines:
		line.autowrap_mode = TextServer.AUTOWRAP_WORD_SMART
		line.custom_minimum_size.x = 720 if colors else 430
		card.add_child(line)


# Breaks the line only between two keys, which have more than one blank between them.
func _whole(keys: String) -> String:
	return "   ".join(Array(keys.split("   ")).map(func(key: String) -> String: return key.replace(" ", "\u00a0")))


# Whoever walks off at once can still read it for a moment.
func drop_help() -> void:
	var fade := create_tween()
	fade.tween_interval(5.0)
	fade.tween_property(help, "modulate:a", 0.0, 1.0)
	fade.tween_callback(help.queue_free)


func bump() -> void:
	points.pivot_offset = Vector2(0, points.size.y / 2.0)
	create_tween().tween_property(points, "scale", Vector2.ONE, 0.25).from(Vector2.ONE * 1.25)


# What is asked, in letters that one reads from afar, behind the things that it is about.
func show_task(text: String, things: Array, color: Color) -> void:
	if task:
		task.queue_free()
	var card := _card(Control.PRESET_CENTER_TOP)
	task = card.get_parent()
	_place_task()
	var row := HBoxContainer.new()
	row.add_theme_constant_override("separation", 18)
	card.add_child(row)
	if things:
		row.add_child(Pictures.of(things))
	row.add_child(_text(text, 64, color))


# Below the clock, and the news below both.
func _place_task() -> void:
	task.position.y = 16.0 if clock.text.is_empty() else 70.0
	news.position.y = task.position.y + task.size.y + 6.0


# For a moment all is red.
func flash() -> void:
	var red := ColorRect.new()
	red.color = Color(1.0, 0.15, 0.2, 0.35)
	red.set_anchors_preset(Control.PRESET_FULL_RECT)
	red.mouse_filter = Control.MOUSE_FILTER_IGNORE
	add_child(red)
	var fade := red.create_tween()
	fade.tween_property(red, "color:a", 0.0, 0.4)
	fade.tween_callback(red.queue_free)


func show_hearts(count: int) -> void:
	hearts_left = count
	hearts.queue_redraw()


# Whoever has won gets up to three stars.
func show_end(stars: int, title: String, text: String, button_text: String) -> void:
	for old in [clock, points, task] if task else [clock, points]:
		old.hide()
	news_time = 0.0
	var card := _card(Control.PRESET_CENTER_TOP)
	card.add_child(_text(title, 54, Color(0.13, 0.6, 0.3) if stars > 0 else Color(0.85, 0.3, 0.3)))
	if stars > 0:
		card.add_child(_star_row(stars))
	card.add_child(_text(text, 26, INK))
	await get_tree().create_timer(0.7).timeout
	var button := Button.new()
	button.text = button_text
	button.custom_minimum_size = Vector2(280, 68)
	button.size_flags_horizontal = Control.SIZE_SHRINK_CENTER
	button.add_theme_font_size_override("font_size", 30)
	for state in ["normal", "hover", "pressed", "focus"]:
		var face := _box(Color(0.16, 0.62, 0.95) if state != "hover" else Color(0.25, 0.7, 1.0), 34)
		button.add_theme_stylebox_override(state, face)
	button.pressed.connect(func() -> void: again.emit())
	card.add_child(button)
	button.grab_focus()


func _star_row(count: int) -> Control:
	var row := Control.new()
	row.custom_minimum_size = Vector2(260, 74)
	for i in 3:
		var star := Polygon2D.new()
		for point in Shapes.star_outline(76.0):
			star.polygon += PackedVector2Array([Vector2(point.x, -point.y)])
		star.color = Color(1.0, 0.76, 0.1) if i < count else Color(0.82, 0.84, 0.9)
		row.add_child(star)
		row.resized.connect(func() -> void: star.position = Vector2(row.size.x / 2.0 + (i - 1) * 84.0, 38))
		if i < count:
			star.scale = Vector2.ZERO
			var pop := star.create_tween().set_trans(Tween.TRANS_BACK).set_ease(Tween.EASE_OUT)
			pop.tween_property(star, "scale", Vector2.ONE, 0.4).set_delay(0.3 + i * 0.3)
	return row


func _draw_hearts() -> void:
	for i in hearts_left:
		var middle := Vector2(-46.0 - i * 46.0, 42.0)
		for layer in [[46.0, Color(0, 0, 0, 0.35)], [38.0, Color(1.0, 0.27, 0.36)]]:
			var outline := PackedVector2Array()
			for point in Shapes.heart_outline(layer[0]):
				outline.append(middle + Vector2(point.x, -point.y))
			hearts.draw_colored_polygon(outline, layer[1])


func _label(size: int, at: Vector2, place: Control.LayoutPreset) -> Label:
	var label := _text("", size, Color.WHITE)
	label.add_theme_constant_override("outline_size", 12)
	label.add_theme_color_override("font_outline_color", INK)
	label.set_anchors_preset(place)
	label.grow_horizontal = Control.GROW_DIRECTION_BOTH if place != Control.PRESET_TOP_LEFT else Control.GROW_DIRECTION_END
	label.position += at
	add_child(label)
	return label


func _text(text: String, size: int, color: Color) -> Label:
	var label := Label.new()
	label.text = text
	label.horizontal_alignment = HORIZONTAL_ALIGNMENT_CENTER
	label.add_theme_font_size_override("font_size", size)
	label.add_theme_color_override("font_color", color)
	return label


func _card(place: Control.LayoutPreset) -> VBoxContainer:
	var panel := PanelContainer.new()
	panel.add_theme_stylebox_override("panel", _box(Color(1, 1, 1, 0.93), 26))
	panel.set_anchors_preset(place)
	panel.grow_horizontal = Control.GROW_DIRECTION_BOTH
	var below := place == Control.PRESET_CENTER_BOTTOM
	panel.grow_vertical = Control.GROW_DIRECTION_BEGIN if below else Control.GROW_DIRECTION_END
	panel.position.y += -18.0 if below else 24.0
	add_child(panel)
	var rows := VBoxContainer.new()
	rows.add_theme_constant_override("separation", 10)
	panel.add_child(rows)
	return rows


func _box(color: Color, round_by: int) -> StyleBoxFlat:
	var box := StyleBoxFlat.new()
	box.bg_color = color
	box.set_corner_radius_all(round_by)
	box.shadow_color = Color(INK, 0.3)
	box.shadow_size = 8
	box.set_content_margin_all(18)
	box.content_margin_left = 34
	box.content_margin_right = 34
	return box
