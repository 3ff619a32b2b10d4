# The same key opens doors to talks, shops and karts.
func _is_asked_elsewhere() -> bool:
	for other in get_tree().get_nodes_in_group("prompt"):
		if other.is_visible_in_tree() or other.get_meta("distance", INF) < 0:
			return true
	return false
