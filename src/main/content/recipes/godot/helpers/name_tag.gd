func _add_name(text: String, height := 2.55) -> void:
	_add_sign(text, Vector3.UP * height, self, 42)


#+ sign
