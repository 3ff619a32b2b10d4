# @id checkpoint
# @title Checkpoint pad: touching it moves the player's respawn point here
# @tags checkpoint, save point, respawn, obby, parkour, stage, flag
# @use In main.gd: var checkpoint := preload("res://checkpoint.gd").new(); checkpoint.position = Vector3(0, 0, -20); checkpoint.stage = 1; level.add_child(checkpoint). Position = bottom center; it is solid, so it can also hang in the air. Options: stage 1 (the number on it), size Vector3(4, 0.3, 4), color, reached_color (green). The pad touched last counts. Signal: reached(stage), at the first touch.
# @file checkpoint.gd

@tool
extends Area3D
# A pad with a flag: from now on the player comes back here.

signal reached(stage: int)

@export var stage := 1
@export var size := Vector3(4, 0.3, 4)
@export var color := Color(0.55, 0.6, 0.72)
@export var reached_color := Color(0.25, 0.85, 0.35)

var is_reached := false
var paint := StandardMaterial3D.new()
var flag: MeshInstance3D


func _ready() -> void:
	paint.albedo_color = color
	paint.emission_enabled = true
	paint.emission = color * 0.3
	_build_pad()
	_build_flag()
	if Engine.is_editor_hint():
		return
	add_to_group("checkpoint")
	_add_solid()
	var box := BoxShape3D.new()
	box.size = Vector3(size.x, 1.2, size.z)
	var collision := CollisionShape3D.new()
	collision.shape = box
	collision.position.y = size.y + 0.5
	add_child(collision)
	body_entered.connect(_on_body_entered)


func _on_body_entered(body: Node3D) -> void:
	if not body.is_in_group("player"):
		return
	var place := global_transform * Vector3(0, size.y + 0.3, 0)
	if "spawn_point" in body:
		body.spawn_point = place
	elif body.has_method("set_spawn"):
		body.set_spawn(place)
	if is_reached:
		return
	is_reached = true
	var change := create_tween().set_parallel()
	change.tween_property(paint, "albedo_color", reached_color, 0.3)
	change.tween_property(paint, "emission", reached_color * 0.5, 0.3)
	change.tween_property(flag, "position:y", size.y + 2.45, 0.5).set_trans(Tween.TRANS_BACK).set_ease(Tween.EASE_OUT)
	reached.emit(stage)


func _build_pad() -> void:
	var stone := StandardMaterial3D.new()
	stone.albedo_color = Color(0.2, 0.22, 0.3)
	_add_box(Vector3(size.x, size.y * 0.5, size.z), stone, Vector3(0, size.y * 0.25, 0))
	_add_box(Vector3(size.x - 0.7, size.y, size.z - 0.7), paint, Vector3(0, size.y * 0.5, 0))
	var number := Label3D.new()
	number.text = str(stage)
	number.font_size = 160
	number.outline_size = 24
	number.pixel_size = 0.009
	number.position.y = size.y + 0.02
	number.rotation.x = -PI / 2
	add_child(number)


func _build_flag() -> void:
	var pole := StandardMaterial3D.new()
	pole.albedo_color = Color(0.92, 0.93, 0.96)
	var corner := Vector3(size.x * 0.5 - 0.3, size.y, 0.3 - size.z * 0.5)
	_add_box(Vector3(0.1, 2.9, 0.1), pole, corner + Vector3.UP * 1.45)
	flag = _add_box(Vector3(0.9, 0.55, 0.06), paint, corner + Vector3(-0.5, 0.9, 0))


func _add_box(extent: Vector3, material: Material, at: Vector3) -> MeshInstance3D:
	var box := BoxMesh.new()
	box.size = extent
	box.material = material
	var mesh := MeshInstance3D.new()
	mesh.mesh = box
	mesh.position = at
	add_child(mesh, false, INTERNAL_MODE_BACK)
	return mesh


# Its sides slope, so that the player walks onto it.
func _add_solid() -> void:
	var points := PackedVector3Array()
	for x: float in [-0.5, 0.5]:
		for z: float in [-0.5, 0.5]:
			points.append(Vector3(x * size.x, 0, z * size.z))
			points.append(Vector3(x * (size.x - size.y * 3), size.y, z * (size.z - size.y * 3)))
	var hull := ConvexPolygonShape3D.new()
	hull.points = points
	var collision := CollisionShape3D.new()
	collision.shape = hull
	var body := StaticBody3D.new()
	body.add_child(collision)
	add_child(body)
