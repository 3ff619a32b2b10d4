func _add_shape(mesh: PrimitiveMesh, tint: Color, at: Vector3, to: Node3D = self) -> MeshInstance3D:
	mesh.material = _paint(tint)
	var part := MeshInstance3D.new()
	part.mesh = mesh
	part.position = at
	to.add_child(part, false, INTERNAL_MODE_BACK)
	return part


# One material for each colour: many parts share it.
func _paint(tint: Color, glow := 0.0) -> StandardMaterial3D:
	var key := [tint, glow]
	if key not in paints:
		var material := StandardMaterial3D.new()
		material.albedo_color = tint
		material.roughness = 0.8
		if tint.a < 1:
			material.transparency = BaseMaterial3D.TRANSPARENCY_ALPHA
		if glow > 0:
			material.emission_enabled = true
			material.emission = tint
			material.emission_energy_multiplier = glow
		paints[key] = material
	return paints[key]


func _box(extent: Vector3) -> BoxMesh:
	var mesh := BoxMesh.new()
	mesh.size = extent
	return mesh


func _ball(radius: float) -> SphereMesh:
	var mesh := SphereMesh.new()
	mesh.radius = radius
	mesh.height = radius * 2
	mesh.radial_segments = 16
	mesh.rings = 8
	return mesh


func _pole(bottom: float, top: float, height: float) -> CylinderMesh:
	var mesh := CylinderMesh.new()
	mesh.bottom_radius = bottom
	mesh.top_radius = top
	mesh.height = height
	mesh.radial_segments = 16
	mesh.rings = 1
	return mesh
