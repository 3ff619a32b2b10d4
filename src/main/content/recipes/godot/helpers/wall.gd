func _add_wall(extent: Vector3, tint: Color, at: Vector3, to: Node3D = self) -> StaticBody3D:
	var body := StaticBody3D.new()
	body.position = at
	to.add_child(body, false, INTERNAL_MODE_BACK)
	_add_shape(_box(extent), tint, Vector3.ZERO, body)
	var shape := BoxShape3D.new()
	shape.size = extent
	var collision := CollisionShape3D.new()
	collision.shape = shape
	body.add_child(collision)
	return body


func _add_sign(text: String, at: Vector3, to: Node3D = self, font_size := 64) -> Label3D:
	var label := Label3D.new()
	label.text = text
	label.font_size = font_size
	label.outline_size = font_size / 4
	label.pixel_size = 0.008
	label.billboard = BaseMaterial3D.BILLBOARD_ENABLED
	label.position = at
	to.add_child(label, false, INTERNAL_MODE_BACK)
	return label
