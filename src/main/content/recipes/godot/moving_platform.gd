# @id moving_platform
# @title Moving platform that carries the player back and forth
# @tags moving platform, platform, elevator, lift, obby, parkour, move
# @use In main.gd: var moving_platform := preload("res://moving_platform.gd").new(); moving_platform.position = Vector3(0, 1, -10); level.add_child(moving_platform). Position = center where it starts. Options: offset Vector3(8, 0, 0) (where it goes, from there), travel_time 2.5, pause_time 0.5 at both ends, size Vector3(4, 0.5, 4), color. It carries the player.
# @file moving_platform.gd

@tool
extends AnimatableBody3D
# A platform that goes there and back, and takes along who stands on it.

@export var offset := Vector3(8, 0, 0)
@export var travel_time := 2.5
@export var pause_time := 0.5
@export var size := Vector3(4, 0.5, 4)
@export var color := Color(0.25, 0.6, 0.95)


func _ready() -> void:
	_add_box(size, color, Vector3.ZERO)
	_add_box(Vector3(size.x - 0.5, 0.06, size.z - 0.5), color.lightened(0.3), Vector3(0, size.y / 2, 0))
	_add_box(Vector3(size.x * 0.5, 0.25, size.z * 0.5), color.darkened(0.5), Vector3(0, -size.y / 2 - 0.1, 0))
	if Engine.is_editor_hint():
		return
	var shape := BoxShape3D.new()
	shape.size = size
	var collision := CollisionShape3D.new()
	collision.shape = shape
	add_child(collision)
	var start := position
	var travel := create_tween().set_loops().set_process_mode(Tween.TWEEN_PROCESS_PHYSICS)
	travel.set_trans(Tween.TRANS_SINE).set_ease(Tween.EASE_IN_OUT)
	travel.tween_property(self, "position", start + offset, maxf(travel_time, 0.1))
	travel.tween_interval(pause_time)
	travel.tween_property(self, "position", start, maxf(travel_time, 0.1))
	travel.tween_interval(pause_time)


func _add_box(extent: Vector3, tint: Color, at: Vector3) -> void:
	var material := StandardMaterial3D.new()
	material.albedo_color = tint
	var box := BoxMesh.new()
	box.size = extent
	box.material = material
	var mesh := MeshInstance3D.new()
	mesh.mesh = box
	mesh.position = at
	add_child(mesh, false, INTERNAL_MODE_BACK)
