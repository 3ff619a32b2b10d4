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


#+ sign
