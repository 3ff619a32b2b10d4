extends "res://player_bot.gd"
# One plays on while the other one stands still with a key held, and must not be lost on the way.

var farthest := 0.0


func _physics_process(delta: float) -> void:
	super(delta)
	if not began:
		return
	Input.action_press("interact_2")
	var far: float = game.second.body.position.distance_to(player.position) / game.leash
	farthest = farthest + delta if far > 1.0 else 0.0
	if farthest > 1.0:
		print("BOT lost the other one on the way")
