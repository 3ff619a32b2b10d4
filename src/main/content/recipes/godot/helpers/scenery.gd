# A block of the scene. Solid ones stop the player.
func _add_box(extent: Vector3, tint: Color, at: Vector3, solid := false, turn := 0.0) -> MeshInstance3D:
	var box := BoxMesh.new()
	box.size = extent
	box.material = _material(tint)
	var mesh := _add_mesh(box, at)
	mesh.rotation.y = turn
	if solid:
		var shape := BoxShape3D.new()
		shape.size = extent
		_add_solid(shape, at, turn)
	return mesh


func _add_mesh(shape: Mesh, at: Vector3) -> MeshInstance3D:
	var mesh := MeshInstance3D.new()
	mesh.mesh = shape
	mesh.position = at
	add_child(mesh, false, INTERNAL_MODE_BACK)
	return mesh


func _add_solid(shape: Shape3D, at: Vector3, turn := 0.0) -> void:
	var collision := CollisionShape3D.new()
	collision.shape = shape
	collision.position = at
	collision.rotation.y = turn
	ground.add_child(collision)


# One material for each colour: cheap to draw.
func _material(tint: Color) -> StandardMaterial3D:
	if tint not in materials:
		var material := StandardMaterial3D.new()
		material.albedo_color = tint
		material.roughness = 0.9
		materials[tint] = material
	return materials[tint]
