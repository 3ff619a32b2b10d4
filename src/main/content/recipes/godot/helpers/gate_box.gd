func _add_box(to: Node3D, extent: Vector3, material: Material, at: Vector3) -> void:
	var mesh := BoxMesh.new()
	mesh.size = extent
	mesh.material = material
	var part := MeshInstance3D.new()
	part.mesh = mesh
	part.position = at
	to.add_child(part, false, INTERNAL_MODE_BACK)


# Thin right before the camera, which passes below the beam.
func _gate_paint() -> StandardMaterial3D:
	var paint := StandardMaterial3D.new()
	paint.emission_enabled = true
	paint.distance_fade_mode = BaseMaterial3D.DISTANCE_FADE_PIXEL_DITHER
	paint.distance_fade_min_distance = 4.0
	paint.distance_fade_max_distance = 9.0
	return paint
