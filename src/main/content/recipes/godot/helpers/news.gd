# A few big words that fade away.
func _tell(text: String, seconds := 1.4) -> void:
	if news_fade:
		news_fade.kill()
	news.text = text
	news.reset_size()
	news.modulate.a = 1.0
	news.show()
	news_fade = create_tween()
	news_fade.tween_interval(seconds)
	news_fade.tween_property(news, "modulate:a", 0.0, 0.4)
	news_fade.tween_callback(news.hide)
