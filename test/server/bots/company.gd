extends "res://player_bot.gd"
# Looks after its friends while it plays.


func search_maze() -> void:
	super()
	for friend: Node3D in game.friends:
		var point := PhysicsPointQueryParameters3D.new()
		point.position = friend.global_position + Vector3(0, 0.6, 0)
		point.exclude = [player.get_rid()]
		if player.get_world_3d().direct_space_state.intersect_point(point):
			print("BOT sees a friend in a hedge")
