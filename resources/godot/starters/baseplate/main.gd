@tool
extends Node3D
# The 3D Baseplate. main.tscn holds the sky, the Sun, the 512 x 512 grid Baseplate,
# the SpawnLocation and the Player.
#
# Put your game's own things (parts, enemies, pickups) under the Level node.
# add_part() makes a solid block, like a Part in Roblox:
#   add_part("Wall", Vector3(4, 2, 1), Vector3(0, 1, -10), Color.RED)
#
# This script also runs inside the Godot editor; gameplay is skipped there.

@onready var level: Node3D = $Level


func _ready() -> void:
	if Engine.is_editor_hint():
		return
	var spawn: Node3D = $SpawnLocation
	var player = $Player
	player.set_spawn(spawn.global_position + Vector3(0, 0.25, 0))


# An anchored part never moves; the others fall and can be pushed.
func add_part(pname: String, size: Vector3, pos: Vector3, color: Color, anchored := true) -> PhysicsBody3D:
	var part: PhysicsBody3D = StaticBody3D.new() if anchored else RigidBody3D.new()
	part.name = pname
	part.position = pos

	var material := StandardMaterial3D.new()
	material.albedo_color = color
	var box := BoxMesh.new()
	box.size = size
	box.material = material
	var mesh := MeshInstance3D.new()
	mesh.name = "Mesh"
	mesh.mesh = box
	part.add_child(mesh)

	var shape := BoxShape3D.new()
	shape.size = size
	var collision := CollisionShape3D.new()
	collision.name = "Collision"
	collision.shape = shape
	part.add_child(collision)

	if is_node_ready():
		level.add_child(part)
	else:
		# Asked by the _ready of something under Level, which comes before this scene's own.
		$Level.add_child.call_deferred(part)
	return part
