extends Node
# In the air one can jump once more.

const POWER := 10.5

var left := false


func _physics_process(_delta: float) -> void:
	var player: CharacterBody3D = get_tree().get_first_node_in_group("player")
	if player.is_on_floor():
		left = true
	elif left and player.can_move and Input.is_action_just_pressed("jump"):
		left = false
		player.velocity.y = POWER * player.jump_multiplier
