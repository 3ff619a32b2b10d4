# A few big words that fade away.
func _tell(text: String, seconds := 1.6) -> void:
	if not news:
		news = Label.new()
		news.set_anchors_and_offsets_preset(Control.PRESET_TOP_WIDE)
		news.offset_top = 150
		news.horizontal_alignment = HORIZONTAL_ALIGNMENT_CENTER
		news.add_theme_font_size_override("font_size", 46)
		news.add_theme_constant_override("outline_size", 16)
		news.add_theme_color_override("font_outline_color", Color(0.07, 0.09, 0.16))
		news.mouse_filter = Control.MOUSE_FILTER_IGNORE
		var layer := CanvasLayer.new()
		add_child(layer)
		layer.add_child(news)
	if news_fade:
		news_fade.kill()
	news.text = text
	news.modulate.a = 1.0
	news_fade = create_tween()
	news_fade.tween_interval(seconds)
	news_fade.tween_property(news, "modulate:a", 0.0, 0.4)
