func _big_button(text: String) -> Button:
	var style := StyleBoxFlat.new()
	style.bg_color = Color(1.0, 0.78, 0.2)
	style.border_color = Color(0.75, 0.5, 0.05)
	style.border_width_bottom = 5
	style.set_corner_radius_all(20)
	style.set_content_margin_all(14)
	var button := Button.new()
	button.text = text
	for state: String in ["normal", "hover", "pressed"]:
		button.add_theme_stylebox_override(state, style)
	for state: String in ["font_color", "font_hover_color", "font_pressed_color"]:
		button.add_theme_color_override(state, Color(0.2, 0.13, 0.02))
	button.add_theme_font_size_override("font_size", 28)
	button.custom_minimum_size.x = 260
	button.size_flags_horizontal = Control.SIZE_SHRINK_CENTER
	button.focus_mode = Control.FOCUS_NONE
	return button
