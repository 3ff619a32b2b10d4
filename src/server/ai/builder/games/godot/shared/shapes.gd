@tool
extends RefCounted
# Small building blocks: a coloured shape in one line.

## The colours of what one wears, unless its name tells another: "cape=2f6fe0" is a blue one.
const PAINT := {
	"hair": Color(0.36, 0.2, 0.12),
	"longhair": Color(0.36, 0.2, 0.12),
	"moustache": Color(0.36, 0.2, 0.12),
	"beard": Color(0.36, 0.2, 0.12),
	"crown": Color(1.0, 0.8, 0.2),
	"wizard": Color(0.36, 0.25, 0.75),
	"knight": Color(0.72, 0.76, 0.82),
	"mask": Color(0.14, 0.13, 0.18),
	"fishtail": Color(0.2, 0.78, 0.68),
	"cape": Color(0.9, 0.16, 0.22),
	"glasses": Color(0.14, 0.13, 0.18),
	"scarf": Color(0.9, 0.2, 0.25),
	"backpack": Color(0.2, 0.5, 0.9),
	"ribbon": Color(1.0, 0.35, 0.6),
	"dress": Color(1.0, 0.45, 0.7),
	"shirt": Color(0.9, 0.2, 0.25),
	"shell": Color(0.45, 0.32, 0.18),
}
const HELMETS: Array[String] = ["rocket", "bike", "plane", "tank", "submarine"]


# Who sits in a truck that is only called a truck: somebody who can drive it.
static func driver(look: Dictionary) -> Dictionary:
	if not look.has("ride") or look.ride.has("color"):
		return look
	var shape: String = look.ride.shape
	var person := {"name": look.get("name", ""), "color": "f0c39c", "coat": "3a6fa8", "extra": "helmet" if shape in HELMETS else "hair"}
	if shape == "ufo":
		person.merge({"color": "7fd957", "coat": "7fd957", "extra": "", "ears": "antennas"}, true)
	person.extra = "%s %s" % [person.get("extra", ""), look.get("extra", "")]
	person.mood = look.get("mood", "")
	person.ride = {"shape": shape, "color": look.color, "name": look.get("name", "")}
	return person


# How one is built, whatever one wears: horses and cows have "four legs", fish have "fins".
static func body_of(look: Dictionary) -> String:
	if look.has("coat") or look.has("ride"):
		return ""
	# A snake has links behind its head, a snowball is all round.
	if look.get("body") in ["long", "ball"]:
		return look.body
	if look.get("tail") == "fin":
		return "fins"
	return "four legs" if look.has("ears") and look.get("face") in ["long", "pig", "trunk"] else ""


# "mane=2a2a34" is a black one.
static func mane(look: Dictionary, usual: Color) -> Color:
	var dyed := str(look.get("extra", "")).get_slice("mane=", 1)
	return Color(dyed.left(6)) if "mane=" in str(look.get("extra", "")) else usual


# The colour of a hat or a cape.
static func paint_of(worn: String, usual: Color) -> Color:
	return Color(worn.get_slice("=", 1)) if "=" in worn else PAINT.get(worn, usual)


static func add(parent: Node3D, mesh: Mesh, color: Color, pos := Vector3.ZERO, turn := Vector3.ZERO) -> MeshInstance3D:
	var part := MeshInstance3D.new()
	part.mesh = mesh
	part.material_override = paint(color)
	part.position = pos
	part.rotation_degrees = turn
	parent.add_child(part)
	return part


# Draws all that stands still in `parent` at once, which is far less work than a hundred small shapes.
# What moves by itself stays `apart`.
static func join(parent: Node3D, apart: Array[Node] = []) -> void:
	var parts: Array[MeshInstance3D] = []
	_gather(parent, apart, parts)
	var solid: Array[MeshInstance3D] = []
	var clear: Array[MeshInstance3D] = []
	for part in parts:
		(clear if part.material_override.albedo_color.a < 1.0 else solid).append(part)
	for own in [solid, clear]:
		if own.size() > 1:
			parent.add_child(_joined(parent, own, own == clear))
			for part: MeshInstance3D in own:
				part.free()


static func _gather(node: Node, apart: Array[Node], parts: Array[MeshInstance3D]) -> void:
	for child in node.get_children():
		if child in apart or (child is Node3D and not child.visible):
			continue
		_gather(child, apart, parts)
		var part := child as MeshInstance3D
		var material := part.material_override as StandardMaterial3D if part else null
		var is_plain := material and not material.emission_enabled and not material.vertex_color_use_as_albedo and material.cull_mode == BaseMaterial3D.CULL_BACK
		if is_plain and part.get_child_count() == 0 and part.get_meta_list().is_empty():
			parts.append(part)


static func _joined(parent: Node3D, parts: Array, clear: bool) -> MeshInstance3D:
	var points := PackedVector3Array()
	var normals := PackedVector3Array()
	var colors := PackedColorArray()
	var corners := PackedInt32Array()
	for part: MeshInstance3D in parts:
		var place := part.transform
		var above := part.get_parent()
		while above != parent:
			place = (above as Node3D).transform * place
			above = above.get_parent()
		var arrays := part.mesh.surface_get_arrays(0)
		var first := points.size()
		var own: PackedVector3Array = arrays[Mesh.ARRAY_VERTEX]
		points.append_array(place * own)
		normals.append_array(Transform3D(place.basis.orthonormalized(), Vector3.ZERO) * PackedVector3Array(arrays[Mesh.ARRAY_NORMAL]))
		var color := PackedColorArray()
		color.resize(own.size())
		color.fill(part.material_override.albedo_color)
		colors.append_array(color)
		if arrays[Mesh.ARRAY_INDEX]:
			for corner: int in arrays[Mesh.ARRAY_INDEX]:
				corners.append(first + corner)
		else:
			corners.append_array(PackedInt32Array(range(first, points.size())))
	var all := []
	all.resize(Mesh.ARRAY_MAX)
	all[Mesh.ARRAY_VERTEX] = points
	all[Mesh.ARRAY_NORMAL] = normals
	all[Mesh.ARRAY_COLOR] = colors
	all[Mesh.ARRAY_INDEX] = corners
	var mesh := ArrayMesh.new()
	mesh.add_surface_from_arrays(Mesh.PRIMITIVE_TRIANGLES, all)
	var whole := MeshInstance3D.new()
	whole.mesh = mesh
	whole.material_override = paint(Color.WHITE)
	whole.material_override.vertex_color_use_as_albedo = true
	whole.material_override.vertex_color_is_srgb = true
	if clear:
		whole.material_override.transparency = BaseMaterial3D.TRANSPARENCY_ALPHA_DEPTH_PRE_PASS
	return whole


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
	# Small ones look as round with fewer sides.
	var size := maxf(width, height)
	ball.radial_segments = 14 if size > 0.9 else 10 if size > 0.3 else 6
	ball.rings = ball.radial_segments / 2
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


# A road: its right and left edges in turn, from one end to the other.
static func ribbon(edges: PackedVector3Array) -> ArrayMesh:
	var tool := SurfaceTool.new()
	tool.begin(Mesh.PRIMITIVE_TRIANGLES)
	for i in range(0, edges.size() - 2, 2):
		for corner in [0, 1, 2, 1, 3, 2]:
			tool.set_normal(Vector3.UP)
			tool.add_vertex(edges[i + corner])
	return tool.commit()


static func ring(inner: float, outer: float) -> TorusMesh:
	var mesh := TorusMesh.new()
	mesh.inner_radius = inner
	mesh.outer_radius = outer
	mesh.rings = 18
	mesh.ring_segments = 6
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
