func _add_box(to: Node3D, extent: Vector3, material: Material, at: Vector3) -> void:
	var mesh := BoxMesh.new()
	mesh.size = extent
	mesh.material = material
	var part := MeshInstance3D.new()
	part.mesh = mesh
	part.position = at
	to.add_child(part, false, INTERNAL_MODE_BACK)
