# Nobody pays twice for what does not add up.
func _has_upgrade(id: String) -> bool:
	var player := get_tree().get_first_node_in_group("player")
	return id == "speed" and player != null and player.has_meta("bought_speed")


# A player who knows upgrades takes this one itself; the built-in one only gets faster.
func _upgrade(id: String) -> void:
	var player := get_tree().get_first_node_in_group("player")
	if player and player.has_method("apply_upgrade"):
		player.apply_upgrade(id)
	elif player and id == "speed":
		# The 2D player has no multiplier.
		var pace := "speed_multiplier" if "speed_multiplier" in player else "speed"
		if pace in player:
			player.set(pace, player.get(pace) * 1.5 / player.get_meta("bought_speed", 1.0))
			player.set_meta("bought_speed", 1.5)


# What was bought for good. It is saved where the coins are.
func _owned() -> Array[String]:
	var cash := get_tree().get_first_node_in_group("cash")
	var nothing: Array[String] = []
	# An older cash.gd keeps coins only.
	return cash.owned if cash and "owned" in cash else nothing
