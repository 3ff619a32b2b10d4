func _hud_button(text: String) -> Button:
	var new_button := Button.new()
	new_button.text = text
	for state: String in ["normal", "hover", "pressed"]:
		var style := StyleBoxFlat.new()
		style.bg_color = Color(0.2, 0.42, 0.85) if state == "normal" else Color(0.3, 0.55, 1.0)
		style.set_corner_radius_all(16)
		style.content_margin_left = 18
		style.content_margin_right = 18
		style.content_margin_top = 8
		style.content_margin_bottom = 8
		new_button.add_theme_stylebox_override(state, style)
	new_button.add_theme_font_size_override("font_size", 20)
	# A key that the game uses must never press it.
	new_button.focus_mode = Control.FOCUS_NONE
	add_child(new_button)
	return new_button
