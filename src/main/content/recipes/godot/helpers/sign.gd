# Words in the air. Right before the camera they are hidden, or they would fill the picture.
func _add_sign(text: String, at: Vector3, to: Node3D = self, font_size := 64) -> Label3D:
	var label := Label3D.new()
	label.text = text
	label.font_size = font_size
	label.outline_size = font_size / 4
	label.pixel_size = 0.008
	label.billboard = BaseMaterial3D.BILLBOARD_ENABLED
	label.visibility_range_begin = minf(font_size * 0.08, 7.0)
	label.position = at
	to.add_child(label, false, INTERNAL_MODE_BACK)
	return label
