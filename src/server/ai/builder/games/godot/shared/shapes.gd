@tool
extends RefCounted
# Small building blocks: a coloured shape in one line.


static func add(parent: Node3D, mesh: Mesh, color: Color, pos := Vector3.ZERO, turn := Vector3.ZERO) -> MeshInstance3D:
	var part := MeshInstance3D.new()
	part.mesh = mesh
	part.material_override = paint(color)
	part.position = pos
	part.rotation_degrees = turn
	parent.add_child(part)
	return part


static func paint(color: Color, glow := 0.0) -> StandardMaterial3D:
	var material := StandardMaterial3D.new()
	material.albedo_color = color
	material.roughness = 0.85
	if color.a < 1.0:
		material.transparency = BaseMaterial3D.TRANSPARENCY_ALPHA
	if glow > 0.0:
		material.emission_enabled = true
		material.emission = color
		material.emission_energy_multiplier = glow
	return material


# An egg: a ball of this width, height and depth.
static func egg(width: float, height: float, depth: float) -> ArrayMesh:
	var ball := SphereMesh.new()
	ball.radius = 0.5
	ball.height = 1.0
	ball.radial_segments = 20
	ball.rings = 10
	return stretched(ball, Vector3(width, height, depth))


static func ball(size: float) -> ArrayMesh:
	return egg(size, size, size)


static func box(width: float, height: float, depth: float) -> BoxMesh:
	var mesh := BoxMesh.new()
	mesh.size = Vector3(width, height, depth)
	return mesh


# A cone when `top` is 0, a pillar when both ends are as wide.
static func cone(bottom: float, height: float, top := 0.0, sides := 14) -> CylinderMesh:
	var mesh := CylinderMesh.new()
	mesh.bottom_radius = bottom
	mesh.top_radius = top
	mesh.height = height
	mesh.radial_segments = sides
	mesh.rings = 1
	return mesh


static func ring(inner: float, outer: float) -> TorusMesh:
	var mesh := TorusMesh.new()
	mesh.inner_radius = inner
	mesh.outer_radius = outer
	mesh.rings = 24
	mesh.ring_segments = 10
	return mesh


# A flat star or heart: its outline, clockwise, made `depth` thick.
static func cut_out(outline: PackedVector2Array, depth: float) -> ArrayMesh:
	var tool := SurfaceTool.new()
	tool.begin(Mesh.PRIMITIVE_TRIANGLES)
	tool.set_smooth_group(-1)
	var near := Vector3(0, 0, depth / 2.0)
	var corners := Geometry2D.triangulate_polygon(outline)
	for i in range(0, corners.size(), 3):
		var a := _flat(outline[corners[i]])
		var b := _flat(outline[corners[i + 1]])
		var c := _flat(outline[corners[i + 2]])
		if (b - a).cross(c - a).z > 0.0:
			var swapped := b
			b = c
			c = swapped
		for point: Vector3 in [a + near, b + near, c + near, a - near, c - near, b - near]:
			tool.add_vertex(point)
	for i in outline.size():
		var a := _flat(outline[i])
		var b := _flat(outline[(i + 1) % outline.size()])
		for point: Vector3 in [a + near, a - near, b - near, a + near, b - near, b + near]:
			tool.add_vertex(point)
	tool.generate_normals()
	return tool.commit()


static func _flat(point: Vector2) -> Vector3:
	return Vector3(point.x, point.y, 0)


static func star_outline(size: float) -> PackedVector2Array:
	var outline := PackedVector2Array()
	for i in 10:
		var reach := size * (0.5 if i % 2 == 0 else 0.22)
		outline.append(Vector2.UP.rotated(i * TAU / 10.0) * reach * Vector2(1, -1))
	return outline


static func heart_outline(size: float) -> PackedVector2Array:
	var outline := PackedVector2Array()
	for i in 24:
		var t := i * TAU / 24.0
		var x := 16.0 * pow(sin(t), 3.0)
		var y := 13.0 * cos(t) - 5.0 * cos(2.0 * t) - 2.0 * cos(3.0 * t) - cos(4.0 * t)
		outline.append(Vector2(x, y) * size / 34.0)
	return outline


static func stretched(mesh: PrimitiveMesh, by: Vector3) -> ArrayMesh:
	var arrays := mesh.get_mesh_arrays()
	var points: PackedVector3Array = arrays[Mesh.ARRAY_VERTEX]
	var normals: PackedVector3Array = arrays[Mesh.ARRAY_NORMAL]
	for i in points.size():
		points[i] *= by
		normals[i] = (normals[i] / by).normalized()
	arrays[Mesh.ARRAY_VERTEX] = points
	arrays[Mesh.ARRAY_NORMAL] = normals
	arrays[Mesh.ARRAY_TANGENT] = null
	var result := ArrayMesh.new()
	result.add_surface_from_arrays(Mesh.PRIMITIVE_TRIANGLES, arrays)
	return result
