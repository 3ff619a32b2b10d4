# @id biome_forest
# @title Forest: tall trees, a winding path, a camp with tents and a fire, and a cave
# @tags forest, woods, trees, camping, camp, wilderness, jungle, nature, biome forest
# @use In main.gd: var forest := preload("res://biome_forest.gd").new(); level.add_child(forest). Leave it at the origin: it stands around the spawn, which stays a clearing. forest.spot(name) gives a free place at "camp" (its fire burns at -18, 0, -23), "cave" (its inside) and "path" (half way), as a position under level: put people, treasure and enemies there. Options: trees 70, seed_value 4 (another forest). The fire shines at night with day_night, without it after get_tree().call_group("night_light", "show").
# @file biome_forest.gd

extends Node3D
# A forest with something at the end of its path.

const CAMP := Vector3(-18, 0, -23)
const SPOTS := {"camp": Vector3(-13, 0, -22), "cave": Vector3(17, 0, -33), "path": Vector3(3, 0, -16)}
const PATH: Array[Vector3] = [Vector3(0, 0, 2), Vector3(3, 0, -16), Vector3(-5, 0, -22), Vector3(-13, 0, -22)]
const BRANCH: Array[Vector3] = [Vector3(3, 0, -16), Vector3(11, 0, -22), Vector3(17, 0, -28)]
const HALF := 38.0

## 0 for none.
@export var trees := 70
@export var seed_value := 4

var ground := StaticBody3D.new()
var materials := {}


func _ready() -> void:
	add_child(ground)
	_add_box(Vector3(HALF * 2, 0.02, HALF * 2), Color(0.27, 0.46, 0.22), Vector3(0, 0.01, 0))
	for way: Array[Vector3] in [PATH, BRANCH]:
		for i in way.size() - 1:
			_add_path(way[i], way[i + 1], 0.022 + 0.004 * i)
	_plant()
	_build_camp(CAMP)
	_build_cave(SPOTS.cave)


## A place in the forest, seen from its parent.
func spot(place: String) -> Vector3:
	return transform * SPOTS.get(place, Vector3.ZERO)


func _add_path(from: Vector3, to: Vector3, height: float) -> void:
	var way := to - from
	_add_box(Vector3(2.6, 0.02, way.length() + 2), Color(0.6, 0.47, 0.3), (from + to) / 2 + Vector3.UP * height, false, atan2(way.x, way.z))


# Everywhere but on the path, at the spawn and where something else stands.
func _plant() -> void:
	var random := RandomNumberGenerator.new()
	random.seed = seed_value
	var places := PackedVector3Array()
	var bushes := PackedVector3Array()
	for i in trees * 4:
		var place := Vector3(random.randf_range(-HALF, HALF), 0, random.randf_range(-HALF, HALF))
		if not _is_free(place):
			continue
		if places.size() < trees:
			places.append(place)
		elif bushes.size() < trees:
			bushes.append(place)
	_add_trees(places)
	var bush := SphereMesh.new()
	bush.radius = 0.7
	bush.height = 1.0
	bush.radial_segments = 10
	bush.rings = 5
	bush.material = _material(Color(0.3, 0.55, 0.25))
	_add_many(bush, bushes, Vector3.UP * 0.3)


func _is_free(place: Vector3) -> bool:
	if place.length() < 8 or place.distance_to(CAMP) < 9 or place.distance_to(SPOTS.cave) < 8:
		return false
	for way: Array[Vector3] in [PATH, BRANCH]:
		for i in way.size() - 1:
			if Geometry3D.get_closest_point_to_segment(place, way[i], way[i + 1]).distance_to(place) < 3.2:
				return false
	return true


func _build_camp(at: Vector3) -> void:
	var tints: Array[Color] = [Color(0.95, 0.55, 0.2), Color(0.25, 0.55, 0.85)]
	for i in 2:
		var tent := PrismMesh.new()
		tent.size = Vector3(3.2, 2.3, 3.6)
		tent.material = _material(tints[i])
		var place := at + Vector3(-2.5 + i * 5.0, 1.15, -3.6)
		var mesh := _add_mesh(tent, place)
		mesh.rotation.y = 0.5 - i
		_add_solid(tent.create_convex_shape(), place, mesh.rotation.y)
		var entry := PrismMesh.new()
		entry.size = Vector3(1.3, 1.7, 0.1)
		entry.material = _material(Color(0.12, 0.1, 0.12))
		var door := _add_mesh(entry, place + Vector3(0, -0.3, 1.8).rotated(Vector3.UP, mesh.rotation.y))
		door.rotation.y = mesh.rotation.y
	for i in 3:
		_add_box(Vector3(0.3, 0.3, 1.7), Color(0.45, 0.3, 0.18), at + Vector3(0, 0.2, 0), false, i * TAU / 6)
		_add_box(Vector3(2.0, 0.5, 0.5), Color(0.5, 0.35, 0.2), at + Vector3.BACK.rotated(Vector3.UP, i * 1.5 - 1.5) * 2.8 + Vector3.UP * 0.25, true, i * 1.5 - 1.5)
	_add_fire(at)


func _add_fire(at: Vector3) -> void:
	var glow := StandardMaterial3D.new()
	glow.albedo_color = Color(1.0, 0.6, 0.15)
	glow.shading_mode = BaseMaterial3D.SHADING_MODE_UNSHADED
	var flame := SphereMesh.new()
	flame.radius = 0.2
	flame.height = 0.5
	flame.radial_segments = 7
	flame.rings = 4
	flame.material = glow
	var shrink := Curve.new()
	shrink.add_point(Vector2(0, 1))
	shrink.add_point(Vector2(1, 0))
	var fire := CPUParticles3D.new()
	fire.mesh = flame
	fire.amount = 14
	fire.lifetime = 0.8
	fire.emission_shape = CPUParticles3D.EMISSION_SHAPE_SPHERE
	fire.emission_sphere_radius = 0.3
	fire.gravity = Vector3.UP * 2.5
	fire.scale_amount_curve = shrink
	fire.position = at + Vector3.UP * 0.4
	add_child(fire, false, INTERNAL_MODE_BACK)
	var light := OmniLight3D.new()
	light.light_color = Color(1.0, 0.65, 0.3)
	light.omni_range = 12
	light.light_energy = 2
	light.position = at + Vector3.UP * 1.4
	light.add_to_group("night_light")
	light.hide()
	add_child(light, false, INTERNAL_MODE_BACK)


# Rocks around a room, and one on top.
func _build_cave(at: Vector3) -> void:
	var stone := Color(0.45, 0.46, 0.5)
	_add_box(Vector3(1.6, 4.2, 7), stone, at + Vector3(-3.6, 2.1, 0), true)
	_add_box(Vector3(1.6, 4.6, 7), stone.darkened(0.1), at + Vector3(3.6, 2.3, 0), true)
	_add_box(Vector3(8.4, 4.6, 1.6), stone.darkened(0.2), at + Vector3(0, 2.3, -3.6), true)
	_add_box(Vector3(8.8, 1.4, 8), stone.lightened(0.06), at + Vector3(0, 4.8, -0.2), true)
	_add_box(Vector3(5.5, 1.8, 5), stone, at + Vector3(0.5, 6.1, -0.8), true, 0.4)
	_add_box(Vector3(5.6, 0.02, 6), Color(0.3, 0.28, 0.3), at + Vector3(0, 0.04, 0))
	for i in 4:
		var crystal := CylinderMesh.new()
		crystal.top_radius = 0.0
		crystal.bottom_radius = 0.22
		crystal.height = 1.0 + i % 2 * 0.5
		crystal.radial_segments = 5
		crystal.material = _material([Color(0.4, 0.9, 1.0), Color(0.8, 0.5, 1.0)][i % 2])
		_add_mesh(crystal, at + Vector3(-2.2 + i * 1.45, 0.5, -2.5 + i % 2 * 0.3)).rotation.z = 0.2 - i * 0.13


#+ trees


#+ scenery
