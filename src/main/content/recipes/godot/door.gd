# @id door
# @title Sliding door that opens when the player comes near
# @tags door, gate, entrance, open, close, house, castle
# @use In main.gd: var door := preload("res://door.gd").new(); door.position = Vector3(0, 0, -12); level.add_child(door). Position = bottom center; you walk through along its Z: turn it with rotation.y. Options: size Vector3(4, 6, 0.5), open_offset Vector3(0, 5.8, 0) (where it slides to), open_time 0.6, sensor_radius 4, color, locked false (true keeps it shut). It is the panel alone: put walls beside it. Signals: opened, closed.
# @file door.gd

@tool
extends Node3D
# A panel that slides away for the player.

signal opened
signal closed

@export var size := Vector3(4, 6, 0.5)
@export var open_offset := Vector3(0, 5.8, 0)
@export var open_time := 0.6
@export var sensor_radius := 4.0
@export var color := Color(0.72, 0.45, 0.25)
@export var locked := false

var is_open := false
var panel := AnimatableBody3D.new()
var slide: Tween


func _ready() -> void:
	_build_panel()
	add_child(panel)


func _physics_process(_delta: float) -> void:
	if Engine.is_editor_hint():
		return
	var wanted := not locked and _is_player_near()
	if wanted != is_open:
		is_open = wanted
		_slide_to(open_offset if is_open else Vector3.ZERO)
		(opened if is_open else closed).emit()


func _is_player_near() -> bool:
	var player: Node3D = get_tree().get_first_node_in_group("player")
	return player != null and global_position.distance_to(player.global_position) < sensor_radius


func _slide_to(place: Vector3) -> void:
	if slide:
		slide.kill()
	# In step with the physics, so that nobody is caught in it.
	slide = create_tween().set_process_mode(Tween.TWEEN_PROCESS_PHYSICS)
	slide.set_trans(Tween.TRANS_SINE).set_ease(Tween.EASE_IN_OUT)
	slide.tween_property(panel, "position", place, open_time)


func _build_panel() -> void:
	var shape := BoxShape3D.new()
	shape.size = size
	var collision := CollisionShape3D.new()
	collision.shape = shape
	collision.position.y = size.y / 2
	panel.add_child(collision)
	var center := Vector3(0, size.y / 2, 0)
	_add_box(size, color, center)
	# Two boards and a light: it reads as a door from both sides.
	for half: float in [-0.25, 0.25]:
		_add_box(Vector3(size.x * 0.82, size.y * 0.38, size.z + 0.1), color.lightened(0.15), center + Vector3.UP * size.y * half)
	_add_box(Vector3(size.x, 0.25, size.z + 0.16), color.darkened(0.35), center)
	_add_box(Vector3(0.3, 0.5, size.z + 0.3), Color(1.0, 0.85, 0.35), Vector3(size.x * 0.34, size.y * 0.45, 0))


func _add_box(extent: Vector3, tint: Color, at: Vector3) -> void:
	var material := StandardMaterial3D.new()
	material.albedo_color = tint
	var box := BoxMesh.new()
	box.size = extent
	box.material = material
	var mesh := MeshInstance3D.new()
	mesh.mesh = box
	mesh.position = at
	panel.add_child(mesh, false, INTERNAL_MODE_BACK)
