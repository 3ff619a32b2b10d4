func _coin_sign() -> Panel:
	var style := StyleBoxFlat.new()
	style.bg_color = Color(1.0, 0.78, 0.15)
	style.border_color = Color(0.8, 0.55, 0.1)
	style.set_border_width_all(4)
	style.set_corner_radius_all(13)
	var coin := Panel.new()
	coin.custom_minimum_size = Vector2(26, 26)
	coin.size_flags_vertical = Control.SIZE_SHRINK_CENTER
	coin.mouse_filter = Control.MOUSE_FILTER_IGNORE
	coin.add_theme_stylebox_override("panel", style)
	return coin
