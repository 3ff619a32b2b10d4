# The end screen of win_lose, or one of its own where the game has none.
func _end(won: bool, reason: String, banner: String) -> void:
	over = true
	if won:
		get_tree().call_group("cash", "add_coins", win_coins)
	var judge := get_tree().get_first_node_in_group("win_lose")
	if judge and won:
		judge.win(reason)
	elif judge:
		judge.lose(reason)
	else:
		get_tree().call_group("sound_kit", "play", "win" if won else "lose")
		_show_end(banner, Color(1.0, 0.82, 0.25) if won else Color(1.0, 0.5, 0.45))


func _show_end(banner: String, tint: Color) -> void:
	if news:
		news.hide()
	var shade := ColorRect.new()
	shade.color = Color(0.04, 0.05, 0.1, 0.55)
	shade.set_anchors_and_offsets_preset(Control.PRESET_FULL_RECT)
	var column := VBoxContainer.new()
	column.set_anchors_and_offsets_preset(Control.PRESET_FULL_RECT)
	column.alignment = BoxContainer.ALIGNMENT_CENTER
	column.add_theme_constant_override("separation", 24)
	shade.add_child(column)
	var layer := CanvasLayer.new()
	layer.layer = 2
	add_child(layer)
	layer.add_child(shade)
	var line := Label.new()
	line.text = banner
	line.horizontal_alignment = HORIZONTAL_ALIGNMENT_CENTER
	line.add_theme_font_size_override("font_size", 58)
	line.add_theme_color_override("font_color", tint)
	line.add_theme_color_override("font_outline_color", Color(0.05, 0.06, 0.12))
	line.add_theme_constant_override("outline_size", 20)
	column.add_child(line)
	var again := _big_button("Play again")
	again.pressed.connect(func() -> void: get_tree().reload_current_scene())
	column.add_child(again)
	shade.modulate.a = 0.0
	create_tween().tween_property(shade, "modulate:a", 1.0, 0.35)
