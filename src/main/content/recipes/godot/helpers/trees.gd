# All trees are drawn at once, however many there are.
func _add_trees(places: PackedVector3Array) -> void:
	var trunk := CylinderMesh.new()
	trunk.top_radius = 0.2
	trunk.bottom_radius = 0.32
	trunk.height = 2.4
	trunk.radial_segments = 8
	trunk.material = _material(Color(0.42, 0.28, 0.17))
	_add_many(trunk, places, Vector3.UP * 1.2)
	for i in 3:
		var crown := CylinderMesh.new()
		crown.top_radius = 0.0
		crown.bottom_radius = 1.9 - i * 0.45
		crown.height = 2.2
		crown.radial_segments = 9
		crown.material = _material(Color(0.16, 0.42, 0.2).lightened(i * 0.09))
		# Thin right before the camera, so that nobody plays behind a tree.
		crown.material.distance_fade_mode = BaseMaterial3D.DISTANCE_FADE_PIXEL_DITHER
		crown.material.distance_fade_min_distance = 3.0
		crown.material.distance_fade_max_distance = 9.0
		_add_many(crown, places, Vector3.UP * (2.7 + i * 1.2))
	for place in places:
		var shape := CylinderShape3D.new()
		shape.radius = 0.4
		shape.height = 3.0
		_add_solid(shape, place + Vector3.UP * 1.5)


func _add_many(mesh: Mesh, places: PackedVector3Array, lift: Vector3) -> void:
	var many := MultiMesh.new()
	many.transform_format = MultiMesh.TRANSFORM_3D
	many.mesh = mesh
	many.instance_count = places.size()
	for i in places.size():
		# Never two of the same height.
		var size := 0.85 + 0.4 * fposmod(sin(i * 12.9) * 43.7, 1.0)
		many.set_instance_transform(i, Transform3D(Basis().scaled(Vector3.ONE * size), places[i] + lift * size))
	var field := MultiMeshInstance3D.new()
	field.multimesh = many
	add_child(field, false, INTERNAL_MODE_BACK)
