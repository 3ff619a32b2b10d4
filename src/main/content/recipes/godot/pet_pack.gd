# @id pet_pack
# @title Pet pack: a dog, cat, bunny, chick, slime or dragon that follows you; several run in a row
# @tags pet pack, puppy, kitten, bunny, rabbit, chick, chicken, slime pet, baby dragon, animals that follow
# @use In main.gd: var pet_pack := preload("res://pet_pack.gd").new(); pet_pack.kind = "bunny"; pet_pack.pet_name = "Hoppel"; level.add_child(pet_pack). It finds the player by itself; add one for each pet, and they run in a row. Options: kind "dog", "cat", "bunny", "chick", "slime" or "dragon", pet_name "" (no tag), size 1, color (each kind has its own). From code: teleport_to_player().
# @file pet_pack.gd

extends Node3D
# One of many small animals that run in a row behind the player.

const COLORS := {
	"dog": Color(0.85, 0.6, 0.35),
	"cat": Color(0.95, 0.6, 0.25),
	"bunny": Color(0.95, 0.93, 0.95),
	"chick": Color(1.0, 0.85, 0.25),
	"slime": Color(0.4, 0.9, 0.55),
	"dragon": Color(0.85, 0.3, 0.35),
}
const GAP := 1.3
const SPEED := 6.5
const LOST := 22.0

@export_enum("dog", "cat", "bunny", "chick", "slime", "dragon") var kind := "dog"
@export var pet_name := ""
@export var size := 1.0
## Red below 0 means the colour of its kind.
@export var color := Color(-1, 0, 0)

var time := randf() * 5
var model := Node3D.new()
var wings: Array[Node3D] = []


func _ready() -> void:
	add_to_group("pets")
	if kind not in COLORS:
		kind = "dog"
	if color.r < 0:
		color = COLORS[kind]
	add_child(model, false, INTERNAL_MODE_BACK)
	_build_model()
	if pet_name != "":
		_add_name(pet_name, 1.6 * size + 0.4)


func _physics_process(delta: float) -> void:
	time += delta
	var player: Node3D = get_tree().get_first_node_in_group("player")
	if not player:
		return
	var way := _place_beside(player) - global_position
	if way.length() > LOST:
		teleport_to_player()
		return
	var flat := Vector3(way.x, 0, way.z)
	var runs := flat.length() > 0.4
	if runs:
		var pace := SPEED * clampf(flat.length() * 0.8, 0.4, 3.0)
		global_position += flat.normalized() * minf(pace * delta, flat.length())
		rotation.y = lerp_angle(rotation.y, atan2(-way.x, -way.z), minf(9 * delta, 1.0))
	global_position.y = lerpf(global_position.y, player.global_position.y, minf(8 * delta, 1.0))
	_bounce(runs)


func teleport_to_player() -> void:
	var player: Node3D = get_tree().get_first_node_in_group("player")
	if player:
		global_position = player.global_position + Vector3(randf_range(-1, 1), 0, 1.5)


# In a row behind the player, from the middle to both sides: nobody runs before the camera.
func _place_beside(player: Node3D) -> Vector3:
	var index := 0
	for pet in get_tree().get_nodes_in_group("pets"):
		if pet == self:
			break
		index += 1 if pet.get_script() == get_script() else 0
	var body: Node3D = player.get_node_or_null("Model")
	var look := (body if body else player).global_basis
	var side := (index / 2 + 1) * GAP * (1.0 if index % 2 == 0 else -1.0)
	# A friend at the player's side needs the room there.
	for mate in get_tree().get_nodes_in_group("teammate"):
		side += GAP * signf(side) if signf(mate.side) == signf(side) else 0.0
	return player.global_position + look.z * 1.6 + look.x * side


func _bounce(runs: bool) -> void:
	var hop := absf(sin(time * (10.0 if runs else 3.0)))
	var high := {"bunny": 0.7, "slime": 0.5, "dragon": 0.25}.get(kind, 0.3) as float
	model.position.y = hop * high * size * (1.0 if runs else 0.15) + (0.5 * size if kind == "dragon" else 0.0)
	var squash := (hop - 0.5) * (0.35 if kind == "slime" else 0.12)
	model.scale = Vector3(1 - squash * 0.5, 1 + squash, 1 - squash * 0.5) * size
	for i in wings.size():
		wings[i].rotation.z = sin(time * 12) * 0.6 * (1 if i == 0 else -1)


func _build_model() -> void:
	var fur := _paint(color)
	var light := _paint(color.lightened(0.45))
	var dark := _paint(color.darkened(0.35))
	var orange := _paint(Color(1.0, 0.55, 0.15))
	if kind == "slime":
		_ball(fur, Vector3(0, 0.42, 0), Vector3(1.05, 0.85, 1.05))
		_ball(light, Vector3(-0.2, 0.62, -0.2), Vector3(0.25, 0.15, 0.2))
		_add_face(Vector3(0, 0.45, -0.46))
		return
	var upright := kind == "chick"
	_ball(fur, Vector3(0, 0.36, 0.1), Vector3(0.62, 0.56, 0.58 if upright else 0.85))
	_ball(fur, Vector3(0, 0.76, -0.2), Vector3(0.62, 0.56, 0.56))
	_ball(light, Vector3(0, 0.32, -0.16), Vector3(0.44, 0.4, 0.4))
	_add_face(Vector3(0, 0.78, -0.46))
	for side: float in [-1.0, 1.0]:
		_ball(orange if upright else light, Vector3(0.17 * side, 0.07, -0.08), Vector3(0.17, 0.14, 0.24))
		if not upright:
			_ball(light, Vector3(0.17 * side, 0.07, 0.34), Vector3(0.17, 0.14, 0.22))
		match kind:
			"dog":
				_ball(dark, Vector3(0.3 * side, 0.84, -0.16), Vector3(0.15, 0.36, 0.22)).rotation.z = 0.3 * side
			"cat":
				_cone(dark, Vector3(0.19 * side, 1.08, -0.18), 0.11, 0.24)
			"bunny":
				_ball(fur, Vector3(0.13 * side, 1.25, -0.12), Vector3(0.15, 0.62, 0.12)).rotation.z = -0.12 * side
			"chick":
				_ball(dark, Vector3(0.32 * side, 0.4, 0.1), Vector3(0.12, 0.3, 0.36))
			"dragon":
				_cone(light, Vector3(0.15 * side, 1.08, -0.1), 0.06, 0.24)
				_add_wing(side, dark)
	match kind:
		"dog":
			_ball(dark, Vector3(0, 0.55, 0.58), Vector3(0.12, 0.34, 0.14)).rotation.x = 0.5
		"cat":
			_ball(fur, Vector3(0, 0.62, 0.58), Vector3(0.11, 0.66, 0.11)).rotation.x = 0.25
		"bunny":
			_ball(light, Vector3(0, 0.42, 0.54), Vector3(0.24, 0.24, 0.24))
		"chick":
			_cone(orange, Vector3(0, 0.72, -0.56), 0.08, 0.18).rotation.x = -PI / 2
		"dragon":
			_cone(fur, Vector3(0, 0.34, 0.72), 0.16, 0.6).rotation.x = PI / 2
			for i in 3:
				_cone(light, Vector3(0, 0.72 - i * 0.06, 0.12 + i * 0.22), 0.07, 0.18)


func _add_face(at: Vector3) -> void:
	var black := _paint(Color(0.08, 0.07, 0.1))
	var white := _paint(Color.WHITE)
	for side: float in [-1.0, 1.0]:
		_ball(black, at + Vector3(0.14 * side, 0.04, 0), Vector3(0.12, 0.16, 0.07))
		_ball(white, at + Vector3(0.14 * side + 0.025, 0.08, -0.035), Vector3(0.045, 0.05, 0.03))
	_ball(_paint(Color(0.95, 0.5, 0.55)), at + Vector3(0, -0.06, -0.03), Vector3(0.08, 0.05, 0.05))


func _add_wing(side: float, material: Material) -> void:
	var wing := Node3D.new()
	wing.position = Vector3(0.22 * side, 0.55, 0.15)
	model.add_child(wing)
	wings.append(wing)
	_ball(material, Vector3(0.32 * side, 0.05, 0), Vector3(0.62, 0.07, 0.36), wing)


func _ball(material: Material, at: Vector3, stretch: Vector3, to := model) -> MeshInstance3D:
	var ball := SphereMesh.new()
	ball.radial_segments = 16
	ball.rings = 8
	ball.material = material
	return _add_mesh(ball, at, stretch, to)


func _cone(material: Material, at: Vector3, radius: float, height: float) -> MeshInstance3D:
	var cone := CylinderMesh.new()
	cone.top_radius = 0.0
	cone.bottom_radius = radius
	cone.height = height
	cone.radial_segments = 8
	cone.material = material
	return _add_mesh(cone, at, Vector3.ONE, model)


func _add_mesh(shape: Mesh, at: Vector3, stretch: Vector3, to: Node3D) -> MeshInstance3D:
	var mesh := MeshInstance3D.new()
	mesh.mesh = shape
	mesh.position = at
	mesh.scale = stretch
	to.add_child(mesh)
	return mesh


func _paint(tint: Color) -> StandardMaterial3D:
	var material := StandardMaterial3D.new()
	material.albedo_color = tint
	material.roughness = 0.85
	return material


#+ name_tag
