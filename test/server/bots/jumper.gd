extends Node
# Jumps, presses again high in the air, and tells how high that was.

var frame := 0
var top := 0.0


func _physics_process(_delta: float) -> void:
	var player: Node3D = get_tree().get_first_node_in_group("player")
	frame += 1
	if frame in [200, 225]:
		Input.action_press("jump")
	elif frame in [205, 230]:
		Input.action_release("jump")
	if frame > 190:
		top = maxf(top, player.global_position.y)
	if frame == 400:
		print("BOT jumped ", "twice" if top > 3.5 else "once")
		get_tree().quit()
