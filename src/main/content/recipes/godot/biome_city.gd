# @id biome_city
# @title City block: streets with zebra crossings, shops, towers and a park
# @tags city, town, street, streets, downtown, skyscraper, skyscrapers, urban, road, roads, biome city
# @use In main.gd: var city := preload("res://biome_city.gd").new(); level.add_child(city). Leave it at the origin: the spawn is on its square. city.spot(name) gives a free place at "park", "shops" (before them), "corner" (a street corner) and "street", as a position under level: put people, cars and coins there. Options: seed_value 2 (other towers). Its street lamps shine at night with day_night, without it after get_tree().call_group("night_light", "show"). A sports_car has room on every street.
# @file biome_city.gd

extends Node3D
# One block of a city: streets all around, and things to see between them.

const SPOTS := {
	"park": Vector3(-20, 0, 0),
	"shops": Vector3(0, 0, -11),
	"corner": Vector3(31, 0, -31),
	"street": Vector3(35, 0, 0),
}
## The middle of the streets, and how wide they are.
const STREET := 35.0
const WIDTH := 9.0
const PAVEMENT := Color(0.64, 0.57, 0.47)
## Brick, sandstone, plaster and glass.
const WALLS: Array[Color] = [
	Color(0.72, 0.42, 0.33), Color(0.82, 0.68, 0.5), Color(0.86, 0.8, 0.7), Color(0.45, 0.58, 0.7), Color(0.6, 0.5, 0.55),
]

@export var seed_value := 2

var ground := StaticBody3D.new()
var materials := {}


func _ready() -> void:
	add_child(ground)
	var inner := STREET * 2 - WIDTH
	_add_box(Vector3(inner, 0.03, inner), PAVEMENT, Vector3(0, 0.015, 0))
	for i in range(-7, 8):
		_add_box(Vector3(inner, 0.01, 0.06), PAVEMENT.darkened(0.2), Vector3(0, 0.032, i * 4))
		_add_box(Vector3(0.06, 0.01, inner), PAVEMENT.darkened(0.2), Vector3(i * 4, 0.032, 0))
	_build_streets()
	_build_shops()
	_build_fountain(Vector3(14, 0, 0))
	_build_park(SPOTS.park)
	_build_towers()
	for x: float in [-29.0, 29.0]:
		for z: float in [-25.0, -8.0, 8.0, 25.0]:
			_add_lamp(Vector3(x, 0, z))


## A place in the city, seen from its parent.
func spot(place: String) -> Vector3:
	return transform * SPOTS.get(place, Vector3.ZERO)


func _build_streets() -> void:
	for i in 4:
		var turn := i * PI / 2
		var middle := Vector3(0, 0.02, STREET).rotated(Vector3.UP, turn)
		_add_box(Vector3(STREET * 2 + WIDTH, 0.02, WIDTH), Color(0.22, 0.23, 0.28), middle + Vector3.UP * 0.002 * i, false, turn)
		for dash in 14:
			var place := Vector3((dash - 6.5) * 4.2, 0.04, STREET).rotated(Vector3.UP, turn)
			_add_box(Vector3(2.0, 0.01, 0.22), Color(0.95, 0.95, 0.9), place, false, turn)
		for bar in 6:
			var place := Vector3(-26.5, 0.045, STREET + (bar - 2.5) * 1.3).rotated(Vector3.UP, turn)
			_add_box(Vector3(2.6, 0.01, 0.65), Color.WHITE, place, false, turn)


func _build_shops() -> void:
	var tints: Array[Color] = [Color(0.95, 0.55, 0.5), Color(0.5, 0.75, 0.9), Color(0.95, 0.8, 0.45), Color(0.6, 0.8, 0.55)]
	var signs: Array[String] = ["TOYS", "BOOKS", "PIZZA", "FLOWERS"]
	for i in 4:
		var at := Vector3(i * 7.5 - 11.25, 0, -18)
		var high := 5.0 + i % 2
		_add_box(Vector3(7.3, high, 7), tints[i], at + Vector3.UP * high / 2, true)
		_add_box(Vector3(7.5, 0.35, 7.2), tints[i].darkened(0.35), at + Vector3.UP * high)
		_add_box(Vector3(3.6, 2.0, 0.1), Color(0.55, 0.8, 0.95), at + Vector3(-1.3, 1.6, 3.52))
		_add_box(Vector3(1.5, 2.8, 0.12), tints[i].darkened(0.5), at + Vector3(2.2, 1.4, 3.52))
		for stripe in 7:
			var cloth := _add_box(Vector3(1.0, 0.08, 1.5), Color.WHITE if stripe % 2 == 0 else tints[i].darkened(0.15), at + Vector3(stripe - 3, 3.05, 4.15))
			cloth.rotation.x = 0.35
		var label := Label3D.new()
		label.text = signs[i]
		label.font_size = 110
		label.outline_size = 24
		label.pixel_size = 0.008
		label.position = at + Vector3(0, 4.1, 3.6)
		add_child(label, false, INTERNAL_MODE_BACK)


func _build_fountain(at: Vector3) -> void:
	for part: Array in [[3.2, 0.7, PAVEMENT.lightened(0.35)], [2.8, 0.74, Color(0.35, 0.7, 0.95)], [0.5, 2.0, PAVEMENT.lightened(0.35)], [1.2, 2.1, Color(0.35, 0.7, 0.95)]]:
		var ring := CylinderMesh.new()
		ring.top_radius = part[0]
		ring.bottom_radius = part[0] * (1.0 if part[1] < 2.1 else 0.3)
		ring.height = part[1] if part[1] < 2.1 else 0.4
		ring.material = _material(part[2])
		_add_mesh(ring, at + Vector3.UP * (ring.height / 2 if part[1] < 2.1 else 2.0))
	var shape := CylinderShape3D.new()
	shape.radius = 3.2
	shape.height = 1.4
	_add_solid(shape, at + Vector3.UP * 0.7)


func _build_park(at: Vector3) -> void:
	_add_box(Vector3(15, 0.03, 20), Color(0.4, 0.65, 0.3), at + Vector3.UP * 0.035)
	_add_box(Vector3(15, 0.02, 2.4), Color(0.85, 0.75, 0.55), at + Vector3.UP * 0.05)
	_add_trees([
		at + Vector3(-5, 0, -7), at + Vector3(0, 0, -8), at + Vector3(5, 0, -6),
		at + Vector3(-5, 0, 7), at + Vector3(1, 0, 8), at + Vector3(5.5, 0, 6),
	])
	for z: float in [-2.6, 2.6]:
		_add_box(Vector3(2.6, 0.16, 0.7), Color(0.6, 0.4, 0.22), at + Vector3(0, 0.55, z), true)
		_add_box(Vector3(2.6, 0.7, 0.12), Color(0.6, 0.4, 0.22), at + Vector3(0, 1.0, z * 1.13), true)
		for x: float in [-1.0, 1.0]:
			_add_box(Vector3(0.14, 0.55, 0.6), Color(0.25, 0.26, 0.3), at + Vector3(x, 0.27, z))


# Around the streets, with lights in some windows.
func _build_towers() -> void:
	var random := RandomNumberGenerator.new()
	random.seed = seed_value
	var windows := PackedVector3Array()
	for i in 4:
		for k in 6:
			var high := random.randf_range(10, 30)
			var at := Vector3((k - 2.5) * 13, 0, STREET + WIDTH / 2 + 9).rotated(Vector3.UP, i * PI / 2)
			var tint := WALLS[random.randi_range(0, WALLS.size() - 1)].darkened(random.randf_range(0.0, 0.2))
			_add_box(Vector3(11, high, 11), tint, at + Vector3.UP * high / 2, true)
			_add_box(Vector3(8, 1.2, 8), tint.darkened(0.3), at + Vector3.UP * (high + 0.6))
			for y in int(high / 3) - 1:
				for x in 4:
					windows.append(at + Vector3((x - 1.5) * 2.5, y * 3 + 3, -5.53).rotated(Vector3.UP, i * PI / 2))
	var glass := BoxMesh.new()
	glass.size = Vector3(1.4, 1.5, 1.4)
	glass.material = _material(Color(1.0, 0.93, 0.65))
	var many := MultiMesh.new()
	many.transform_format = MultiMesh.TRANSFORM_3D
	many.mesh = glass
	many.instance_count = windows.size()
	for i in windows.size():
		# They sit in the wall: only a little looks out.
		var inward := Vector3(signf(windows[i].x), 0, 0) if absf(windows[i].x) > absf(windows[i].z) else Vector3(0, 0, signf(windows[i].z))
		many.set_instance_transform(i, Transform3D(Basis(), windows[i] + inward * 0.65))
	var field := MultiMeshInstance3D.new()
	field.multimesh = many
	add_child(field, false, INTERNAL_MODE_BACK)


func _add_lamp(at: Vector3) -> void:
	_add_box(Vector3(0.16, 4.6, 0.16), Color(0.25, 0.27, 0.32), at + Vector3.UP * 2.3, true)
	_add_box(Vector3(0.7, 0.25, 0.7), Color(1.0, 0.95, 0.75), at + Vector3.UP * 4.6)
	var light := OmniLight3D.new()
	light.light_color = Color(1.0, 0.9, 0.65)
	light.omni_range = 11
	light.position = at + Vector3.UP * 4.2
	light.add_to_group("night_light")
	light.hide()
	add_child(light, false, INTERNAL_MODE_BACK)


#+ trees


#+ scenery
