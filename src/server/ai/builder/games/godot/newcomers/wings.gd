extends Node
# Wings for the player: whoever holds the jump key rises, and sinks slowly afterwards.

const Features := preload("res://parts/features.gd")
const HIGHEST := 16.0
const LIFT := 6.0
const SINK := -3.0

var player: CharacterBody3D


func _ready() -> void:
	player = get_tree().get_first_node_in_group("player")
	Features.extra(player.get_node("Model"), null, "wings", Color.WHITE)


func _physics_process(delta: float) -> void:
	if player.is_on_floor() or not player.can_move:
		return
	if not Input.is_action_pressed("jump"):
		player.velocity.y = maxf(player.velocity.y, SINK)
	elif player.global_position.y < player.spawn_point.y + HIGHEST:
		player.velocity.y = move_toward(player.velocity.y, LIFT, 70.0 * delta)
	else:
		player.velocity.y = minf(player.velocity.y, 0.0)
