func _add_name(text: String) -> void:
	var label := Label3D.new()
	label.text = text
	label.position.y = 2.55
	label.billboard = BaseMaterial3D.BILLBOARD_ENABLED
	label.font_size = 48
	label.outline_size = 14
	label.pixel_size = 0.007
	add_child(label)
