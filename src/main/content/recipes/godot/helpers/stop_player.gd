# Monsters leave whoever talks alone.
func _stop_player(talks: bool) -> void:
	var player := get_tree().get_first_node_in_group("player")
	_hold_player(player, talks)
	if player and talks:
		player.add_to_group("talking")
	elif player and player.is_in_group("talking"):
		player.remove_from_group("talking")


func _exit_tree() -> void:
	if talking:
		_stop_player(false)
