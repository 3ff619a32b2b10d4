# Others may hold the player, too (a seat, a talk, a lost life): only the last one to let go frees it.
func _hold_player(player: Node, held: bool) -> void:
	if not player:
		return
	var holders: Dictionary = player.get_meta("holders", {})
	if held and holders.is_empty():
		player.set_meta("free", [player.get("can_move"), player.get("jump_multiplier")])
	if held:
		holders[get_instance_id()] = true
	elif not holders.erase(get_instance_id()):
		return
	player.set_meta("holders", holders)
	var free: Array = player.get_meta("free")
	player.set("can_move", free[0] if holders.is_empty() else false)
	player.set("jump_multiplier", free[1] if holders.is_empty() else 0.0)
