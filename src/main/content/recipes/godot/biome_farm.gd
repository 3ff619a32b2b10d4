# @id biome_farm
# @title Farm: fields, a red barn, a fence with a gate, a pond, a free plot and a farm shop
# @tags farm, farming, ranch, barn, countryside, harvest, farmer, farm game, fields, biome farm
# @use In main.gd: var farm := preload("res://biome_farm.gd").new(); level.add_child(farm). Leave it at the origin: it stands around the spawn. farm.spot(name) gives a free place at "barn", "field", "gate", "pond", "plot" (bare soil for your own things) and "shop", as a position under level: put coins, animals and people there, and at "shop" a shop_npc with rotation.y = PI, which then looks toward the spawn. Options: crop_color, barn_color.
# @file biome_farm.gd

extends Node3D
# A farm with a place for everything.

const SPOTS := {
	"barn": Vector3(-14, 0, -16.5),
	"field": Vector3(10, 0, -22),
	"gate": Vector3(0, 0, 18),
	"pond": Vector3(-18, 0, 4),
	"plot": Vector3(15, 0, 0),
	"shop": Vector3(15, 0, 10),
}
const HALF := 28.0
const WOOD := Color(0.62, 0.43, 0.26)
const SOIL := Color(0.42, 0.28, 0.18)

## That of the corn.
@export var crop_color := Color(0.95, 0.75, 0.25)
@export var barn_color := Color(0.78, 0.2, 0.18)

var ground := StaticBody3D.new()
var materials := {}


func _ready() -> void:
	add_child(ground)
	_add_box(Vector3(HALF * 2, 0.02, HALF * 2), Color(0.45, 0.68, 0.3), Vector3(0, 0.01, 0))
	_build_paths()
	_build_fence()
	_build_barn(Vector3(-14, 0, -22))
	_build_field(SPOTS.field, Vector2(14, 9), true)
	_build_field(SPOTS.plot, Vector2(7, 6), false)
	_build_pond(SPOTS.pond)
	_build_shop(Vector3(15, 0, 15))
	_add_trees([
		Vector3(-24, 0, -8), Vector3(-25, 0, -14), Vector3(-23, 0, 16), Vector3(-16, 0, 23), Vector3(-8, 0, 24),
		Vector3(24, 0, 20), Vector3(25, 0, 7), Vector3(25, 0, -8), Vector3(2, 0, -26), Vector3(-4, 0, -25),
	])


## A place on the farm, seen from its parent.
func spot(place: String) -> Vector3:
	return transform * SPOTS.get(place, Vector3.ZERO)


func _build_paths() -> void:
	var sand := Color(0.84, 0.72, 0.5)
	_add_box(Vector3(3, 0.02, HALF + 10), sand, Vector3(0, 0.025, 9))
	_add_box(Vector3(16, 0.02, 2.5), sand, Vector3(-7, 0.03, -9))
	_add_box(Vector3(2.5, 0.02, 9), sand, Vector3(-14, 0.035, -13))
	_add_box(Vector3(14, 0.02, 2.5), sand, Vector3(7.5, 0.03, 10.5))


func _build_fence() -> void:
	for side: float in [-1.0, 1.0]:
		_add_rails(Vector3(side * HALF, 0, 0), HALF * 2, PI / 2)
		_add_rails(Vector3(side * (HALF / 2 + 1.5), 0, HALF), HALF - 3, 0)
		_add_box(Vector3(0.5, 3, 0.5), WOOD, Vector3(side * 3, 1.5, HALF), true)
	_add_rails(Vector3(0, 0, -HALF), HALF * 2, 0)
	_add_box(Vector3(7, 0.5, 0.4), WOOD.lightened(0.2), Vector3(0, 3.1, HALF))


func _add_rails(at: Vector3, length: float, turn: float) -> void:
	for y: float in [0.55, 1.05]:
		_add_box(Vector3(length, 0.14, 0.1), Color(0.95, 0.93, 0.88), at + Vector3.UP * y, false, turn)
	var along := Vector3.RIGHT.rotated(Vector3.UP, turn)
	var posts := int(length / 4)
	for i in posts + 1:
		_add_box(Vector3(0.2, 1.3, 0.2), Color(0.9, 0.88, 0.82), at + along * (i - posts / 2.0) * length / posts + Vector3.UP * 0.65)
	var shape := BoxShape3D.new()
	shape.size = Vector3(length, 3, 0.3)
	_add_solid(shape, at + Vector3.UP * 1.5, turn)


func _build_barn(at: Vector3) -> void:
	_add_box(Vector3(9, 4.4, 7), barn_color, at + Vector3.UP * 2.2, true)
	var roof := PrismMesh.new()
	roof.size = Vector3(10, 3, 7.8)
	roof.material = _material(Color(0.3, 0.3, 0.35))
	_add_mesh(roof, at + Vector3.UP * 5.9)
	# White boards make it a barn.
	var front := at + Vector3(0, 0, 3.55)
	_add_box(Vector3(3.4, 3.2, 0.1), barn_color.darkened(0.35), front + Vector3.UP * 1.6)
	for x: float in [-1.7, 0.0, 1.7]:
		_add_box(Vector3(0.2, 3.2, 0.16), Color.WHITE, front + Vector3(x, 1.6, 0))
	_add_box(Vector3(3.6, 0.2, 0.16), Color.WHITE, front + Vector3.UP * 3.2)
	for side: float in [-1.0, 1.0]:
		var board := _add_box(Vector3(0.16, 3.4, 0.14), Color.WHITE, front + Vector3(0.85 * side, 1.6, 0))
		board.rotation.z = 0.5 * side
	_add_box(Vector3(1.5, 1.2, 0.14), Color.WHITE, front + Vector3.UP * 5.4)
	_add_box(Vector3(1.1, 0.8, 0.18), Color(0.2, 0.18, 0.2), front + Vector3.UP * 5.4)
	for i in 3:
		var bale := CylinderMesh.new()
		bale.top_radius = 0.7
		bale.bottom_radius = 0.7
		bale.height = 1.3
		bale.material = _material(Color(0.93, 0.78, 0.38))
		var place: Vector3 = at + [Vector3(5.6, 0.7, 1.5), Vector3(5.6, 0.7, 0.0), Vector3(5.6, 1.9, 0.75)][i]
		_add_mesh(bale, place).rotation.z = PI / 2
	_add_box(Vector3(1.4, 1.3, 2.9), Color(0.93, 0.78, 0.38), at + Vector3(5.6, 0.65, 0.75), true)


func _build_field(at: Vector3, size: Vector2, has_crops: bool) -> void:
	_add_box(Vector3(size.x, 0.03, size.y), SOIL, at + Vector3.UP * 0.03)
	var rows := int(size.y / 1.2)
	var places := PackedVector3Array()
	for row in rows:
		var z := (row + 0.5 - rows / 2.0) * 1.2
		_add_box(Vector3(size.x - 0.4, 0.09, 0.6), SOIL.lightened(0.12), at + Vector3(0, 0.05, z))
		for i in int(size.x / 0.8) if has_crops else 0:
			places.append(at + Vector3((i + 0.5) * 0.8 - size.x / 2, 0, z))
	if places.is_empty():
		return
	var stalk := CylinderMesh.new()
	stalk.top_radius = 0.03
	stalk.bottom_radius = 0.05
	stalk.height = 0.8
	stalk.radial_segments = 5
	stalk.material = _material(Color(0.4, 0.65, 0.25))
	_add_many(stalk, places, Vector3.UP * 0.4)
	var ear := SphereMesh.new()
	ear.radius = 0.13
	ear.height = 0.5
	ear.radial_segments = 6
	ear.rings = 4
	ear.material = _material(crop_color)
	_add_many(ear, places, Vector3.UP * 0.95)


# Flat, so that nobody falls in.
func _build_pond(at: Vector3) -> void:
	for ring: Array in [[4.9, Color(0.82, 0.72, 0.5), 0.03], [4.4, Color(0.25, 0.6, 0.85), 0.04], [3.0, Color(0.2, 0.5, 0.8), 0.05]]:
		var disc := CylinderMesh.new()
		disc.top_radius = ring[0]
		disc.bottom_radius = ring[0]
		disc.height = 0.02
		disc.radial_segments = 40
		disc.material = _material(ring[1])
		_add_mesh(disc, at + Vector3.UP * ring[2])
	for i in 5:
		_add_box(Vector3(0.08, 1.2, 0.08), Color(0.35, 0.55, 0.25), at + Vector3(-3.8 + i * 0.25, 0.6, -1.5 - i % 2 * 0.4))


func _build_shop(at: Vector3) -> void:
	_add_box(Vector3(5, 3, 2.6), Color(0.95, 0.85, 0.65), at + Vector3.UP * 1.5, true)
	_add_box(Vector3(3.4, 1.3, 0.1), Color(0.25, 0.2, 0.2), at + Vector3(0, 1.8, -1.32))
	_add_box(Vector3(3.8, 0.16, 0.9), WOOD, at + Vector3(0, 1.1, -1.6))
	for i in 8:
		var stripe := _add_box(Vector3(0.65, 0.1, 2.0), Color.WHITE if i % 2 == 0 else Color(0.3, 0.65, 0.4), at + Vector3(i * 0.65 - 2.28, 2.95, -1.9))
		stripe.rotation.x = -0.3
	_add_box(Vector3(5.5, 0.25, 3.1), WOOD.darkened(0.2), at + Vector3.UP * 3.1)


#+ trees


#+ scenery
