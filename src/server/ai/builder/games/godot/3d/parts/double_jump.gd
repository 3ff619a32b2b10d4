extends Node
# In the air one can jump once more.

const POWER := 10.5

var left := false
var stood := false


func _physics_process(_delta: float) -> void:
	var player: CharacterBody3D = get_tree().get_first_node_in_group("player")
	var stands := player.is_on_floor()
	if stands:
		left = true
	# The press that has just left the ground is the first jump.
	elif left and not stood and player.can_move and Input.is_action_just_pressed("jump"):
		left = false
		player.velocity.y = POWER * player.jump_multiplier
	stood = stands
