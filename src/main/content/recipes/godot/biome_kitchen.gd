# @id biome_kitchen
# @title Kitchen or restaurant: tiled floor, counters, stove, fridge, sink, an island and tables
# @tags kitchen, restaurant, cafe, diner, bakery, cooking game, chef, pizza place, cook, biome kitchen
# @use In main.gd: var kitchen := preload("res://biome_kitchen.gd").new(); level.add_child(kitchen). Leave it at the origin: it stands around the spawn. kitchen.spot(name) gives the floor in front of "stove", "fridge", "sink", "counter", "island", "table1", "table2" and "door", as a position under level: put coins, people and prompts there. Options: wall_color, tile_color, cloth_color.
# @file biome_kitchen.gd

extends Node3D
# A kitchen as large as a house, with room for a game.

const SPOTS := {
	"fridge": Vector3(-9, 0, -7.6),
	"counter": Vector3(-4.5, 0, -7.6),
	"stove": Vector3(0, 0, -7.9),
	"sink": Vector3(5, 0, -7.6),
	"island": Vector3(4.2, 0, -5),
	"table1": Vector3(-6, 0, 5.5),
	"table2": Vector3(6, 0, 5.5),
	"door": Vector3(10.2, 0, 0),
}
const STEEL := Color(0.75, 0.78, 0.83)
const WOOD := Color(0.66, 0.45, 0.27)

## That of the walls, and so of the kitchen.
@export var wall_color := Color(0.98, 0.88, 0.68)
## That of the floor.
@export var tile_color := Color(0.93, 0.94, 0.96)
@export var cloth_color := Color(0.9, 0.3, 0.3)

var ground := StaticBody3D.new()
var materials := {}


func _ready() -> void:
	add_child(ground)
	_build_room()
	_build_back_row()
	_build_island()
	for x: float in [-8.5, 8.5]:
		_build_table(Vector3(x, 0, 5.5))


## A place in the kitchen, seen from its parent.
func spot(place: String) -> Vector3:
	return transform * SPOTS.get(place, Vector3.ZERO)


func _build_room() -> void:
	for x in range(-6, 6):
		for z in range(-5, 6):
			if (x + z) % 2 == 0:
				_add_box(Vector3(2, 0.01, 2), Color(0.45, 0.68, 0.72), Vector3(x * 2 + 1, 0.035, z * 2 - 1))
	_add_box(Vector3(24, 0.03, 22), tile_color, Vector3(0, 0.015, 0))
	_add_box(Vector3(24.6, 5, 0.4), wall_color, Vector3(0, 2.5, -11.2), true)
	_add_box(Vector3(0.4, 5, 22), wall_color, Vector3(-12.2, 2.5, 0), true)
	# The door stands open in the right wall.
	_add_box(Vector3(0.4, 5, 9), wall_color, Vector3(12.2, 2.5, -6.5), true)
	_add_box(Vector3(0.4, 5, 9), wall_color, Vector3(12.2, 2.5, 6.5), true)
	_add_box(Vector3(0.4, 1.4, 4), wall_color, Vector3(12.2, 4.3, 0), true)
	_add_box(Vector3(0.16, 3.5, 1.9), Color(0.3, 0.55, 0.5), Vector3(13.2, 1.75, -1.9), true, 1.3)
	# Low at the front, for the camera.
	_add_box(Vector3(24.6, 1, 0.4), wall_color, Vector3(0, 0.5, 11.2), true)
	for x: float in [-6.5, 6.5]:
		_add_box(Vector3(3.4, 2, 0.1), Color(0.6, 0.85, 1.0), Vector3(x, 3.5, -10.98))
		_add_box(Vector3(0.12, 2, 0.14), Color.WHITE, Vector3(x, 3.5, -10.95))
		_add_box(Vector3(3.7, 0.16, 0.3), Color.WHITE, Vector3(x, 2.45, -10.9))


func _build_back_row() -> void:
	_add_box(Vector3(2.2, 4, 1.8), Color(0.85, 0.93, 0.95), Vector3(-9, 2, -10), true)
	_add_box(Vector3(2.2, 0.06, 0.05), Color(0.5, 0.58, 0.62), Vector3(-9, 2.7, -9.08))
	for y: float in [1.9, 3.2]:
		_add_box(Vector3(0.12, 0.8, 0.12), STEEL, Vector3(-8.15, y, -9.03))
	_add_cabinet(-4.5, 5.4)
	_add_cabinet(5, 6.4)
	# A board with bread on the counter, and a sink with its tap.
	_add_box(Vector3(1.4, 0.08, 0.8), WOOD, Vector3(-5, 1.36, -10))
	for i in 3:
		_add_box(Vector3(0.28, 0.25, 0.4), Color(0.87, 0.62, 0.32), Vector3(-5.4 + i * 0.38, 1.52, -10))
	_add_box(Vector3(1.7, 0.06, 1.0), STEEL.darkened(0.35), Vector3(5, 1.34, -9.95))
	_add_box(Vector3(0.12, 0.7, 0.12), STEEL, Vector3(5, 1.65, -10.6))
	_add_box(Vector3(0.12, 0.12, 0.5), STEEL, Vector3(5, 1.98, -10.4))
	_build_stove()


func _add_cabinet(x: float, width: float) -> void:
	_add_box(Vector3(width, 1.2, 1.6), Color(0.35, 0.6, 0.62), Vector3(x, 0.6, -10.1), true)
	_add_box(Vector3(width + 0.1, 0.12, 1.75), Color(0.97, 0.96, 0.93), Vector3(x, 1.26, -10.05))
	var doors := int(width / 1.3)
	for i in doors:
		var place := x + (i + 0.5 - doors / 2.0) * width / doors
		_add_box(Vector3(width / doors - 0.15, 0.9, 0.05), Color(0.42, 0.68, 0.7), Vector3(place, 0.6, -9.28))
		_add_box(Vector3(0.3, 0.06, 0.08), STEEL, Vector3(place, 0.95, -9.23))


func _build_stove() -> void:
	_add_box(Vector3(2.6, 1.25, 1.7), STEEL, Vector3(0, 0.62, -10.1), true)
	_add_box(Vector3(1.9, 0.6, 0.06), Color(0.12, 0.13, 0.16), Vector3(0, 0.55, -9.23))
	_add_box(Vector3(2.0, 0.08, 0.12), STEEL.darkened(0.3), Vector3(0, 0.98, -9.18))
	for i in 4:
		var plate := CylinderMesh.new()
		plate.top_radius = 0.36
		plate.bottom_radius = 0.36
		plate.height = 0.05
		plate.material = _material(Color(1.0, 0.35, 0.15) if i == 0 else Color(0.15, 0.15, 0.18))
		_add_mesh(plate, Vector3(-0.6 + (i % 2) * 1.2, 1.27, -10.5 + (i >> 1) * 0.8))
	var pot := CylinderMesh.new()
	pot.top_radius = 0.4
	pot.bottom_radius = 0.36
	pot.height = 0.55
	pot.material = _material(Color(0.85, 0.25, 0.25))
	_add_mesh(pot, Vector3(-0.6, 1.55, -10.5))
	_add_box(Vector3(2.6, 0.9, 1.3), STEEL, Vector3(0, 4.2, -10.3))


func _build_island() -> void:
	_add_box(Vector3(4.6, 1.1, 1.5), Color(0.95, 0.6, 0.35), Vector3(0, 0.55, -5), true)
	_add_box(Vector3(5, 0.14, 1.9), WOOD.lightened(0.2), Vector3(0, 1.17, -5))
	var colors: Array[Color] = [Color.TOMATO, Color.YELLOW_GREEN, Color.ORANGE]
	for i in 3:
		var fruit := SphereMesh.new()
		fruit.radius = 0.2
		fruit.height = 0.4
		fruit.material = _material(colors[i])
		_add_mesh(fruit, Vector3(-1.2 + i * 0.35, 1.42, -5 + (i % 2) * 0.25))


func _build_table(at: Vector3) -> void:
	_add_box(Vector3(2.6, 0.12, 2.6), WOOD, at + Vector3.UP * 1.0, true)
	_add_box(Vector3(1.7, 0.03, 2.62), cloth_color, at + Vector3.UP * 1.08)
	_add_box(Vector3(0.4, 1.0, 0.4), WOOD.darkened(0.3), at + Vector3.UP * 0.5, true)
	var plate := CylinderMesh.new()
	plate.top_radius = 0.42
	plate.bottom_radius = 0.3
	plate.height = 0.07
	plate.material = _material(Color.WHITE)
	for z: float in [-0.75, 0.75]:
		_add_mesh(plate, at + Vector3(0, 1.14, z))
		_add_box(Vector3(1.0, 0.14, 0.8), WOOD.darkened(0.15), at + Vector3(0, 0.6, z * 2.6), true)
		_add_box(Vector3(1.0, 1.1, 0.14), WOOD.darkened(0.15), at + Vector3(0, 1.15, z * 3.1), true)
		_add_box(Vector3(0.3, 0.6, 0.3), WOOD.darkened(0.4), at + Vector3(0, 0.3, z * 2.6))


#+ scenery
