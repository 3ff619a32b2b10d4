# @id kill_brick
# @title Kill brick / lava: touching it sends the player back to the spawn
# @tags kill brick, lava, trap, spikes, danger, obby, hazard, respawn
# @use In main.gd: var kill_brick := preload("res://kill_brick.gd").new(); kill_brick.position = Vector3(0, 0, -10); level.add_child(kill_brick). Position = bottom center. Options: size Vector3(4, 0.5, 4), color, glow true. The player returns to the last checkpoint; for a floor that only hurts take damage_zone. Signal: touched_player.
# @file kill_brick.gd

@tool
extends Area3D
# A glowing brick that nobody may touch.

signal touched_player

@export var size := Vector3(4, 0.5, 4)
@export var color := Color(1.0, 0.2, 0.1)
@export var glow := true

var paint := StandardMaterial3D.new()
var time := 0.0


func _ready() -> void:
	paint.albedo_color = color
	paint.emission_enabled = glow
	paint.emission = color
	var box := BoxMesh.new()
	box.size = size
	box.material = paint
	var mesh := MeshInstance3D.new()
	mesh.mesh = box
	mesh.position.y = size.y / 2
	add_child(mesh)
	if Engine.is_editor_hint():
		return
	# A little larger than it looks: who only brushes it has touched it.
	var shape := BoxShape3D.new()
	shape.size = size + Vector3.ONE * 0.1
	var collision := CollisionShape3D.new()
	collision.shape = shape
	collision.position.y = size.y / 2
	add_child(collision)
	body_entered.connect(_on_body_entered)


func _process(delta: float) -> void:
	time += delta
	paint.emission_energy_multiplier = 0.7 + 0.4 * sin(time * 4.0)


func _on_body_entered(body: Node3D) -> void:
	if body.is_in_group("player") and body.has_method("respawn"):
		get_tree().call_group("sound_kit", "play", "hurt")
		body.respawn()
		touched_player.emit()
