# A few big words that fade away.
func _tell(text: String) -> void:
	news.text = text
	news.reset_size()
	news.modulate.a = 1.0
	news.show()
	var fade := create_tween()
	fade.tween_interval(1.4)
	fade.tween_property(news, "modulate:a", 0.0, 0.4)
	fade.tween_callback(news.hide)
