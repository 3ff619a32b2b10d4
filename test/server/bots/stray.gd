extends Node
# Drives straight on for a while, wherever the road leads.


func _physics_process(_delta: float) -> void:
	var game := get_tree().root.find_child("Game", true, false)
	if game == null or not game.playing:
		return
	Input.action_press("move_up")
	var curve: Resource = game.track.curve if "curve" in game.track else game.track
	var off: float = curve.get_closest_point(game.player.position).distance_to(game.player.position)
	if game.time > 20.0:
		print("BOT is still near the road")
		get_tree().quit()
	elif off > curve.get_baked_length() / 12.0:
		print("BOT is lost")
		get_tree().quit()
