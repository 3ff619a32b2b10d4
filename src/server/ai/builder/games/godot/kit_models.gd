extends Node3D
# Things out of the catalog of 3D models. They stand round the place where the player starts.

## The name of each, its file, and how many there are; then its size beside the usual one, and its colour.
const MODELS := [
]

## The longest side of a thing, in metres: nobody would see a cupcake of its real size.
const SMALLEST := 1.4
const LARGEST := 9.0


func _ready() -> void:
	# Many games make their ground only when they start.
	for i in 4:
		await get_tree().physics_frame
	var player := get_tree().get_first_node_in_group("player") as Node3D
	if player == null:
		return
	for row: Array in MODELS:
		for i: int in row[2]:
			var thing := _make(row[1])
			thing.name = row[0]
			if row.size() > 4 and row[4] != "":
				_paint(thing, Color(row[4]))
			_place(thing, player.global_position, row[3] if row.size() > 3 else 1.0)
			await get_tree().physics_frame


func _make(path: String) -> Node3D:
	var thing := StaticBody3D.new()
	var source: Resource = load(path)
	if source is PackedScene:
		thing.add_child(source.instantiate())
	else:
		var block := MeshInstance3D.new()
		block.mesh = BoxMesh.new()
		block.position.y = 0.5
		var surface := StandardMaterial3D.new()
		surface.albedo_texture = source
		surface.uv1_scale = Vector3(3, 2, 1)
		block.material_override = surface
		thing.add_child(block)
	add_child(thing)
	return thing


# The largest piece, and all that has the same colour.
func _paint(thing: Node3D, color: Color) -> void:
	var main: MeshInstance3D = null
	var meshes := thing.find_children("*", "MeshInstance3D", true, false)
	for mesh: MeshInstance3D in meshes:
		if main == null or mesh.get_aabb().get_volume() > main.get_aabb().get_volume():
			main = mesh
	if main == null:
		return
	var old := main.get_active_material(0) as BaseMaterial3D
	for mesh: MeshInstance3D in meshes:
		for i in mesh.mesh.get_surface_count():
			var surface := mesh.get_active_material(i) as BaseMaterial3D
			if old and surface and surface.albedo_color.is_equal_approx(old.albedo_color):
				var painted: BaseMaterial3D = surface.duplicate()
				painted.albedo_color = color
				mesh.set_surface_override_material(i, painted)


func _place(thing: StaticBody3D, start: Vector3, share: float) -> void:
	var bounds := _bounds(thing)
	var longest := bounds.get_longest_axis_size()
	var size := share * clampf(longest, SMALLEST, LARGEST) / maxf(longest, 0.01)
	for child: Node3D in thing.get_children():
		child.scale *= size
		child.position *= size
	bounds = AABB(bounds.position * size, bounds.size * size)

	var reach := maxf(bounds.size.x, bounds.size.z) / 2.0
	var spot := start + Vector3(2.0 + reach, 0, 0)
	for i in 36:
		# Beside the way ahead on both sides, then further out.
		var angle := deg_to_rad([-40, 40, -75, 75, -110, 110][i % 6])
		var way := (3.0 + reach + 1.5 * floorf(i / 6.0)) * Vector3.FORWARD.rotated(Vector3.UP, angle)
		var ground := _ground(start + way)
		if absf(ground.y - start.y) < 1.6 and _is_free(ground, bounds.size):
			spot = ground
			break
	thing.global_position = spot
	thing.look_at(Vector3(start.x, spot.y, start.z), Vector3.UP, true)
	_make_solid(thing, bounds, longest * size > 2.5)


func _ground(at: Vector3) -> Vector3:
	var ray := PhysicsRayQueryParameters3D.create(at + Vector3.UP * 3.0, at + Vector3.DOWN * 3.0)
	var hit := get_world_3d().direct_space_state.intersect_ray(ray)
	# Nothing stands on what this script has put there before.
	var is_ground: bool = not hit.is_empty() and not is_ancestor_of(hit.collider)
	return hit.position if is_ground else Vector3.DOWN * 1000.0


func _is_free(ground: Vector3, size: Vector3) -> bool:
	var query := PhysicsShapeQueryParameters3D.new()
	var box := BoxShape3D.new()
	box.size = Vector3(size.x, maxf(size.y - 0.2, 0.2), size.z)
	query.shape = box
	query.transform.origin = ground + Vector3.UP * (0.2 + box.size.y / 2.0)
	return get_world_3d().direct_space_state.intersect_shape(query, 1).is_empty()


# What can be climbed gets its own shape; a box is enough for everything else.
func _make_solid(thing: StaticBody3D, bounds: AABB, is_large: bool) -> void:
	if is_large:
		for mesh: MeshInstance3D in thing.find_children("*", "MeshInstance3D", true, false):
			mesh.create_trimesh_collision()
		return
	var shape := CollisionShape3D.new()
	shape.shape = BoxShape3D.new()
	shape.shape.size = bounds.size
	shape.position = bounds.get_center()
	thing.add_child(shape)


func _bounds(thing: Node3D) -> AABB:
	var all := AABB()
	for mesh: MeshInstance3D in thing.find_children("*", "MeshInstance3D", true, false):
		var own := thing.global_transform.affine_inverse() * mesh.global_transform * mesh.get_aabb()
		all = all.merge(own) if all.has_volume() else own
	return all
