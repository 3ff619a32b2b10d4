extends Node3D
# A kart race over 3 laps. The road, the gates and the clock are made by race_laps.gd.

const START := Vector3(9, 0, -2)
## Seen from the start; the road leads through them and back.
const GATES: Array[Vector3] = [
	Vector3(0, 0, -34),
	Vector3(16, 0, -50),
	Vector3(40, 0, -50),
	Vector3(56, 0, -34),
	Vector3(56, 0, 6),
	Vector3(40, 0, 22),
	Vector3(16, 0, 22),
]
const TREES := 22


func _ready() -> void:
	var race := preload("res://race_laps.gd").new()
	race.position = START
	race.gates = GATES
	race.boosts = [Vector3(56, 0, -14), Vector3(0, 0, -18)] as Array[Vector3]
	race.gate_width = 10.0
	add_child(race)

	var kart := preload("res://vehicle.gd").new()
	kart.position = START + Vector3(-2.5, 0.2, 2.5)
	add_child(kart)

	for i in TREES:
		var angle := i * TAU / TREES
		_add_tree(START + Vector3(28 + cos(angle) * (15 + i % 3 * 2), 0, -14 + sin(angle) * (20 + i % 4)))


func _add_tree(at: Vector3) -> void:
	var trunk := CylinderMesh.new()
	trunk.top_radius = 0.3
	trunk.bottom_radius = 0.4
	trunk.height = 2.0
	_add_mesh(trunk, Color(0.5, 0.33, 0.2), at + Vector3(0, 1, 0))
	var crown := SphereMesh.new()
	crown.radius = 1.6
	crown.height = 3.0
	_add_mesh(crown, Color(0.25, 0.65, 0.3), at + Vector3(0, 3, 0))


func _add_mesh(mesh: PrimitiveMesh, color: Color, at: Vector3) -> void:
	var material := StandardMaterial3D.new()
	material.albedo_color = color
	mesh.material = material
	var node := MeshInstance3D.new()
	node.mesh = mesh
	node.position = at
	add_child(node, false, INTERNAL_MODE_BACK)
