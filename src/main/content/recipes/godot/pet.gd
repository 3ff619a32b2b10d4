# @id pet
# @title Pet that follows you around (bouncy, with a name tag)
# @tags pet, pets, follow, buddy, companion, dog, cat, animal, egg
# @use In main.gd: var pet := preload("res://pet.gd").new(); pet.pet_name = "Biscuit"; level.add_child(pet). It looks like a small dog; for a cat, bunny, chick, slime or dragon take pet_pack. For any other look write a script of your own that extends "res://pet.gd" with func _build_model() -> void: that adds parts, feet at y = 0 and face at -Z: _add_ball(_paint(Color.GOLD), Vector3(0, 0.5, 0), Vector3(0.8, 0.8, 1)) is a ball by its centre and size, and model.add_child(mesh) takes any other. It finds the player by itself. Options: pet_name "Buddy", color, size 0.7, follow_distance 2.5, speed 6, side 1.2 (how far beside you it runs; give a second pet -1.2). From code: set_owner_node(node) lets it follow something else.
# @file pet.gd

extends Node3D
# A small round friend that bounces along behind its owner.

## So far away it comes back in one jump.
const LOST := 25.0

@export var pet_name := "Buddy"
@export var color := Color(0.95, 0.7, 0.4)
@export var size := 0.7
@export var follow_distance := 2.5
@export var speed := 6.0
@export var side := 1.2

var owner_node: Node3D
## Where its owner is heading.
var heading := Vector3.FORWARD
var last_place := Vector3.INF
var time := 0.0
var model := Node3D.new()
var tail := Node3D.new()


func _ready() -> void:
	add_to_group("pets")
	model.scale = Vector3.ONE * size
	add_child(model, false, INTERNAL_MODE_BACK)
	_build_model()
	_add_name(pet_name, 1.9 * size + 0.25)


func _physics_process(delta: float) -> void:
	time += delta
	tail.rotation.y = sin(time * 14) * 0.6
	var leader := owner_node if is_instance_valid(owner_node) else get_tree().get_first_node_in_group("player") as Node3D
	if not leader:
		return
	var moved := leader.global_position - last_place
	moved.y = 0
	if last_place != Vector3.INF and moved.length() > 0.02:
		heading = heading.slerp(moved.normalized(), minf(4 * delta, 1.0)).normalized()
	last_place = leader.global_position

	var beside := heading.cross(Vector3.UP) * side
	var goal := leader.global_position - heading * follow_distance + beside
	var way := goal - global_position
	if way.length() > LOST:
		global_position = goal
	# It hurries when it falls behind.
	var pace := speed * maxf(1.0, way.length() / 3.0)
	global_position = global_position.move_toward(goal, pace * delta)
	way.y = 0
	var runs := way.length() > 0.25
	var looks := way if runs else heading
	rotation.y = lerp_angle(rotation.y, atan2(-looks.x, -looks.z), minf(8 * delta, 1.0))
	var bounce := absf(sin(time * (9.0 if runs else 3.0)))
	model.position.y = bounce * (0.45 if runs else 0.1) * size
	model.scale = Vector3(1.06 - bounce * 0.08, 0.92 + bounce * 0.12, 1.06 - bounce * 0.08) * size


func set_owner_node(node: Node3D) -> void:
	owner_node = node
	last_place = Vector3.INF


func _build_model() -> void:
	var fur := _paint(color)
	var light := _paint(color.lightened(0.5))
	var dark := _paint(color.darkened(0.4))
	var black := _paint(Color(0.1, 0.08, 0.08))
	_add_ball(fur, Vector3(0, 0.5, 0.1), Vector3(0.95, 0.85, 1.1))
	_add_ball(fur, Vector3(0, 0.95, -0.4), Vector3(0.85, 0.78, 0.78))
	_add_ball(light, Vector3(0, 0.82, -0.74), Vector3(0.42, 0.32, 0.34))
	_add_ball(black, Vector3(0, 0.9, -0.9), Vector3(0.15, 0.11, 0.1))
	for turn: float in [-1.0, 1.0]:
		_add_ball(black, Vector3(0.2 * turn, 1.06, -0.72), Vector3(0.12, 0.17, 0.1))
		_add_ball(dark, Vector3(0.4 * turn, 1.1, -0.32), Vector3(0.2, 0.5, 0.32)).rotation.z = 0.35 * turn
		for z: float in [-0.2, 0.42]:
			_add_ball(light, Vector3(0.28 * turn, 0.12, z), Vector3(0.26, 0.26, 0.32))
	tail.position = Vector3(0, 0.7, 0.58)
	model.add_child(tail)
	_add_ball(dark, Vector3(0, 0.12, 0.14), Vector3(0.18, 0.2, 0.5), tail).rotation.x = 0.7


func _add_ball(material: Material, at: Vector3, stretch: Vector3, to := model) -> MeshInstance3D:
	var ball := SphereMesh.new()
	ball.radial_segments = 18
	ball.rings = 9
	ball.material = material
	var mesh := MeshInstance3D.new()
	mesh.mesh = ball
	mesh.position = at
	mesh.scale = stretch
	to.add_child(mesh)
	return mesh


func _paint(tint: Color) -> StandardMaterial3D:
	var material := StandardMaterial3D.new()
	material.albedo_color = tint
	material.roughness = 0.9
	return material


#+ name_tag
