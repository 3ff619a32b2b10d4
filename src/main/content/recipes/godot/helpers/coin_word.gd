# What the game's counter calls its coins.
func _coin_word() -> String:
	var counter := get_tree().get_first_node_in_group("score_hud")
	var word: Variant = counter.get("label_prefix") if counter else null
	return str(word).to_lower() if word else "coins"
